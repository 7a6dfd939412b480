#include "Orvane2/Characters/CharacterController.h"

#include <fmt/format.h>

#include "Core/Random.h"
#include "Engine/Template.h"
#include "Orvane2/Api/CrewOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2::CharacterController {

static CharacterEntityBase& Create(CharacterEntityType type, const SharedModel::Character& character,
                                   Engine::Object& parent) {
    static constexpr std::string_view templates[] = {"Main",    "Battle", "Lobby", "UI",
                                                     "Inspect", "Draw",   "Dummy", "GroundBattle"};
    const std::string name = "Characters/" + std::string(templates[static_cast<size_t>(type) - 1]);
    CharacterEntityBase& view = Engine::TemplateLink(name)->Instantiate<CharacterEntityBase>(&parent);
    using enum CharacterEntityType;
    const bool isInCrowd = type <= LobbySceneCharacter || type == InspectCharacter || type == DummyCharacter;
    if (isInCrowd && FeatureManager::Flags.EnableScaleDownCrews) view.Object().SetScale(Engine::Vector3(0.8f));
    view.Object().Name = fmt::format("{}-{}-{}", character.CharacterName.Value(), character.Level, character.Id);
    return view;
}

CharacterEntityBase& InitCharacter(CharacterEntityType type, std::shared_ptr<SharedModel::Character> character,
                                   ShipBaseEntity& ship, RoomEntity* room) {
    CharacterEntityBase& view = Create(type, *character, *ship.characterLayer);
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
    for (CharacterEntityBase* const before : ship.CharacterEntities()) before->Object().Destroy();
    const SharedModel::Ship& record = *ship.ShipModel();
    for (const std::shared_ptr<SharedModel::Character>& character : SharedModel::Each(record.Characters))
        if (const SharedModel::RoomLayout* const place = record.GetCharacterRoomLayout(character->Id))
            if (RoomEntity* const room = ship.GetRoomEntity(place->Id)) InitCharacter(type, character, ship, room);
}

void EnterRoom(CharacterEntityBase& character, RoomEntity& room) {
    character.SetTargetRoomEntity(&room);
    character.UpdateCharacterFacing(Core::Random::Any().Next(2) == 0);
    room.ReorderCrewPositions();
    character.UpdateCharacterHp();
}

void MoveCharacterToRoom(CharacterEntityBase& character, RoomEntity& room) {
    constexpr int inventory = -1;
    const RoomEntity* const before = character.TargetRoomEntity();
    const int fromRoomId = before ? before->RoomId : inventory, id = character.CharacterModel()->Id;
    if (!room.shipEntity->ShipModel()->MoveCharacterLayout(fromRoomId, room.RoomId, id)) return;
    EnterRoom(character, room);
    Others().Sounds->Speak(character.CharacterModel()->Design(), true);
    UndoIfRefused(MoveCharacter(fromRoomId, room.RoomId, id),
                  [=, toRoomId = room.RoomId](SharedModel::Ship& ship) {
                      const SharedModel::RoomLayout* const present = ship.GetCharacterRoomLayout(id);
                      const bool hasMovedOn = !present || present->Id != toRoomId;
                      if (!hasMovedOn) ship.MoveCharacterLayout(toRoomId, fromRoomId, id);
                  },
                  {fromRoomId, room.RoomId});
}

}  // namespace Orvane2::CharacterController
