#include "Orvane2/Characters/CharacterController.h"

#include <fmt/format.h>

#include "Engine/Template.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2::CharacterController {

static CharacterEntityBase& Create(CharacterEntityType type, const SharedModel::Character& character,
                                   Engine::Object& parent) {
    static constexpr std::string_view templates[] = {"Main", "Battle", "Lobby",  "UI",      "Inspect",     "Draw",
                                                     "Head", "Dummy",  "UIFeet", "Capture", "GroundBattle"};
    const std::string name = "Characters/" + std::string(templates[static_cast<size_t>(type) - 1]);
    CharacterEntityBase& view = Engine::Template::Load(name)->Instantiate<CharacterEntityBase>(&parent);
    view.Object().Name = fmt::format("{}-{}-{}", character.CharacterName.Value(), character.Level, character.Id);
    return view;
}

CharacterEntityBase& InitCharacter(CharacterEntityType type, std::shared_ptr<SharedModel::Character> character,
                                   ShipBaseEntity& ship, RoomEntity* room) {
    CharacterEntityBase& view = Create(type, *character, *ship.characterLayer);
    if (room) room->friendlyCharactersInRoom.push_back(&view);
    view.InitializeByCharacterData(std::move(character), &ship, room);
    return view;
}

CharacterEntityBase& InitCharacter(CharacterEntityType type, std::shared_ptr<SharedModel::Character> character,
                                   Engine::Object& parent) {
    CharacterEntityBase& view = Create(type, *character, parent);
    view.InitializeByCharacterData(std::move(character));
    return view;
}

void InitOnboardCharactersForShip(CharacterEntityType type, ShipBaseEntity& ship) {
    const SharedModel::Ship& record = *ship.ShipModel();
    for (const std::shared_ptr<SharedModel::Character>& character : SharedModel::Each(record.Characters))
        if (const SharedModel::RoomLayout* const place = record.GetCharacterRoomLayout(character->Id))
            if (RoomEntity* const room = ship.GetRoomEntity(place->Id)) InitCharacter(type, character, ship, room);
}

}  // namespace Orvane2::CharacterController
