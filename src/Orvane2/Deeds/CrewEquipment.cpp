#include <algorithm>

#include "Orvane2/Api/CrewOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Item.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2::Deeds {

using SharedModel::Character, SharedModel::CharacterLayout, SharedModel::Ship;

// What somebody wears, to put it back on.
struct Outfit {
    int CharacterId;
    std::vector<SharedModel::ItemLayout> Items;
    std::shared_ptr<SharedModel::CharacterLookJson> Look;

    static std::vector<Outfit> Of(const Ship& ship) {
        std::vector<Outfit> outfits;
        for (const std::shared_ptr<Character>& member : SharedModel::Each(ship.Characters)) {
            const CharacterLayout* const worn = ship.GetCharacterLayout(member->Id);
            if (!worn) continue;
            const auto& look = member->CharacterLookJson;
            outfits.push_back({member->Id, worn->ItemLayouts,
                               look ? std::make_shared<SharedModel::CharacterLookJson>(*look) : nullptr});
        }
        return outfits;
    }
    void PutOn(const Ship& ship) const {
        Character* const member = ship.GetCharacter(CharacterId);
        CharacterLayout* const worn = ship.GetCharacterLayout(CharacterId);
        if (!member || !worn) return;
        worn->ItemLayouts = Items;
        member->CharacterLookJson = Look;
        member->RaiseVersion();
    }
};

// 0 for whoever is ashore.
static int RoomOf(int characterId) {
    const SharedModel::RoomLayout* const place = PlayersShip().GetCharacterRoomLayout(characterId);
    return place ? place->Id : 0;
}

Engine::Operation<bool> EquipItem(int characterId, int itemId) {
    Ship& ship = PlayersShip();
    Character* const member = ship.GetCharacter(characterId);
    SharedModel::Item* const item = ship.GetItem(itemId);
    if (!member || !item) co_return false;
    std::vector<Outfit> before = Outfit::Of(ship);
    const SharedModel::EquipItemResult result = SharedModel::CharacterBLL::EquipItem(ship, *item, *member);
    if (!result.IsSuccess()) {
        TenvoEngine::AlertController::ShowErrorAlert("Character Equip Item", result.ErrorMessage);
        co_return false;
    }
    const Character* const changed[] = {result.Character, result.EquipedCharacter};
    std::erase_if(before, [&](const Outfit& outfit) {
        return std::ranges::none_of(changed,
                                    [&](const Character* one) { return one && one->Id == outfit.CharacterId; });
    });
    std::set<int> rooms;
    for (const Character* const one : changed) {
        if (!one) continue;
        one->RaiseVersion();
        rooms.insert(RoomOf(one->Id));
    }
    co_return co_await UndoIfRefused(
        CharacterEquipItem(characterId, itemId),
        [before = std::move(before)](Ship& now) {
            for (const Outfit& outfit : before) outfit.PutOn(now);
        },
        std::move(rooms));
}

Engine::Operation<bool> UnequipItem(int characterId, int itemId) {
    Ship& ship = PlayersShip();
    Character* const member = ship.GetCharacter(characterId);
    const std::vector<Outfit> before = Outfit::Of(ship);
    if (!member || !SharedModel::CharacterBLL::UnequipItem(ship, itemId, *member)) co_return false;
    const auto own = std::ranges::find(before, characterId, &Outfit::CharacterId);
    member->RaiseVersion();
    co_return co_await UndoIfRefused(CharacterRemoveItem(characterId, itemId),
                                     [outfit = *own](Ship& now) { outfit.PutOn(now); }, {RoomOf(characterId)});
}

}  // namespace Orvane2::Deeds
