#include "Orvane2/Deeds/CrewActions.h"

#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/CrewOperations.h"
#include "Orvane2/Api/ItemOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Characters/CharacterEntityMain.h"
#include "Orvane2/Deeds/Flights.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2::Deeds {

using SharedModel::RoomLayout;
using SharedModel::Ship;
using TenvoEngine::AlertController;

// ---- Crew ----

std::shared_ptr<SharedModel::Character> CrewMember(int id) {
    const auto& crew = SharedModel::Each(PlayersShip().Characters);
    const auto found = std::ranges::find(crew, id, &SharedModel::Character::Id);
    return found == crew.end() ? nullptr : *found;
}

void StoreCharacter(int characterId) {
    Ship& ship = PlayersShip();
    const SharedModel::Character* const character = ship.GetCharacter(characterId);
    const RoomLayout* const place = ship.GetCharacterRoomLayout(characterId);
    if (!character || !place || IsForbidden(&SharedModel::AlliancePermissions::canDeployCrew)) return;
    if (character->IsBorrowedCrew()) {
        AlertController::ShowBasicAlert("Borrowed Crew", "You can't remove borrowed crew.");
        return;
    }
    if (!SharedModel::CharacterBLL::CanSpareOne(ship) && !SharedModel::Services().Client->StationLogin()) {
        AlertController::ShowBasicAlert(
            "Oops", "You need to keep at least one character on your ship to keep it safe and running!");
        return;
    }
    Selection::Pick(nullptr);
    TenvoEngine::Theme::PlaySound("Rooms_removed");
    ShipMainEntity* const shown = ShipMainEntity::OnStage();
    if (CharacterEntityBase* const view = shown ? shown->GetCharacterEntity(characterId) : nullptr) {
        RoomEntity& room = *view->TargetRoomEntity();
        view->SetTargetRoomEntity(nullptr);
        room.ReorderCrewPositions();  // the others close up
        FlyToInventory(*view, 0.5);
    }
    const int roomId = place->Id;
    ship.MoveCharacterLayout(roomId, Inventory, characterId);
    UndoIfRefused(MoveCharacter(roomId, Inventory, characterId),
                  [=](Ship& now) { now.MoveCharacterLayout(Inventory, roomId, characterId); }, {roomId});
}

void CarryStoredCharacter(const std::shared_ptr<SharedModel::Character>& character) {
    if (IsForbidden(&SharedModel::AlliancePermissions::canDeployCrew)) return;
    ShipMainEntity& ship = *ShipMainEntity::OnStage();
    CharacterEntityBase& view =
        CharacterController::InitCharacter(CharacterEntityType::MainSceneCharacter, character, ship, nullptr);
    ship.RemoveCharacterEntity(character->Id);  // it is one of the crew when a room has taken it
    dynamic_cast<CharacterEntityMain&>(view).Carry();
}

// ---- Modules ----

void MoveModule(int fromRoomId, int toRoomId, int itemId) {
    Ship& ship = PlayersShip();
    if (!ship.MoveItemLayout(fromRoomId, toRoomId, itemId)) return;
    if (toRoomId == Inventory) TenvoEngine::Theme::PlaySound("Rooms_removed");
    if (const SharedModel::Item* const item = ship.GetItem(itemId)) item->RaiseVersion();
    UndoIfRefused(MoveItemToRoom(fromRoomId, toRoomId, itemId),
                  [=](Ship& now) { now.MoveItemLayout(toRoomId, fromRoomId, itemId); }, {fromRoomId, toRoomId});
}

Engine::Routine RepairModule(int roomId, int itemId) {
    const std::shared_ptr<Ship> ship = DataController::Instance()->Ship();
    const SharedModel::Item* const item = ship->GetItem(itemId);
    if (!item) co_return;
    const SharedModel::ParseObject cost = SharedModel::OrBlank(item->ItemDesign()).ManufactureCostObject();
    Others().Sounds->Play(AudioType::RoomRepair);
    const SharedModel::PurchaseResult purchase =
        co_await AgreeOnPrice(cost, "Repair Module", "Are you sure you want to repair this module?");
    const int designId = ship->GetItem(itemId) ? ship->GetItem(itemId)->ItemDesignId : 0;
    if (!purchase.IsSuccess || !ship->RemoveItemFromRoomLayout(roomId, itemId)) co_return;
    co_await UndoIfRefused(RepairBrokenModules(roomId, itemId, 1, Reserve(purchase), purchase.UseConversion),
                           [=](Ship& now) { now.AddItemToRoomLayout(roomId, itemId, designId); });
}

}  // namespace Orvane2::Deeds
