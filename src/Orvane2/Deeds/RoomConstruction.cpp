#include <fmt/format.h>

#include "Core/Format.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Deeds/AmmoActions.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Deeds/RearmModels.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/ReserveManager.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2::Deeds {

using SharedModel::ParseObject;
using SharedModel::Room;
using SharedModel::RoomLayout;
using SharedModel::RoomStatus;
using SharedModel::Ship;
using TenvoEngine::AlertController;

static bool IsInConstruction(int roomId) {
    const RoomLayout* const place = PlayersShip().FindRoomLayout(roomId);
    return place && place->HasBuilders();
}

// No second request for a room whose first one is on its way.
class RoomLock {
public:
    explicit RoomLock(int roomId) : _roomId(roomId) { Set(true); }
    RoomLock(const RoomLock&) = delete;
    ~RoomLock() { Set(false); }

private:
    void Set(bool locked) const {
        const DataController* const data = DataController::Instance();
        Room* const room = data && data->Ship() ? data->Ship()->GetRoom(_roomId) : nullptr;
        if (!room) return;
        room->SetLocked(locked);
        room->RaiseVersion();
    }
    int _roomId;
};

// Ends the construction, when the player agrees to its price.
static Engine::Routine FinishNow(int roomId, std::string title, std::string question) {
    if (IsForbidden(&SharedModel::AlliancePermissions::canSpeedUpBuild)) co_return;
    const std::shared_ptr<Ship> ship = DataController::Instance()->Ship();
    const Room* const room = ship->GetRoom(roomId);
    if (!room || room->Locked()) co_return;
    const SharedModel::PurchaseResult purchase =
        co_await AgreeOnPrice(room->SpeedUpRemainTimeConstruction(), title, question);
    if (!purchase.IsSuccess || !IsInConstruction(roomId)) co_return;  // it was finished meanwhile
    const RoomLock lock(roomId);
    const auto answer = co_await SpeedUpRoomConstructionUsingCredits(roomId, Reserve(purchase));
    if (!answer.IsSuccess) co_return;
    TenvoEngine::Theme::PlaySound("SpeedUp");
    ship->SetRoomLayoutStatus(roomId, RoomStatus::Normal, {});
    ship->RaiseVersion();
}

Engine::Operation<bool> FreeADrone() {
    if (PlayersShip().HasFreeDrone()) co_return true;
    const RoomEntity* const first = ShipMainEntity::OnStage()->GetRoomWithShortestConstructionTime();
    if (!first) {
        AlertController::ShowBasicAlert("Construction Limit Reached",
                                        "Your drone is still digging. It comes home by itself, and builds again then.");
        co_return false;
    }
    const int roomId = first->RoomId;
    const ParseObject cost = first->Room->SpeedUpRemainTimeConstruction();
    const std::string question =
        Core::FormatText(SharedModel::Translate("You have reached the maximum number of concurrent constructions "
                                                "allowed. Do you wish to spend {0} korrin to complete the "
                                                "construction of {1}?"),
                         cost.Korrin(), first->RoomDesign()->RoomFullNameWithLevel());
    co_await FinishNow(roomId, "Construction Limit Reached", question);
    co_return false;
}

static std::optional<SharedModel::DateTime> EndOfWork(Ship& ship, int roomId) {
    const RoomLayout* const place = ship.FindRoomLayout(roomId);
    return place ? place->ConstructionEndDate : std::nullopt;
}

Engine::Operation<bool> StartRoomUpgrade(int roomId, const SharedModel::RoomDesign& design, ParseObject cost,
                                         bool useConversion) {
    Room* const room = PlayersShip().GetRoom(roomId);
    if (!room || room->Locked() || IsInConstruction(roomId)) co_return false;
    std::vector<int> reservations = ReserveManager::Instance()->ReserveOutgoingObjectsValue(
        cost, fmt::format("UpgradeRoom-{}", roomId), ReleaseMode::OnAnyAPIState);
    const RoomLock lock(roomId);
    room->UpgradeRoomDesignId = design.Id;
    PlayersShip().UpgradeAndValidateRoomLayout(*room);
    const auto end = EndOfWork(PlayersShip(), roomId);
    Others().Sounds->Play(AudioType::RoomUpgradeConfirm);
    Others().Guide->PlayerActionIn(SharedModel::TutorialGuideActionType::UpgradeRoom);
    if (auto* const shown = ShipMainEntity::OnStage())
        Selection::Pick(shown->GetRoomEntity(roomId));  // with what can be done about it now
    co_return co_await UndoIfRefused(UpgradeRoom(roomId, design.Id, std::move(reservations), useConversion),
                                     [roomId, end](Ship& ship) {
                                         const auto now = EndOfWork(ship, roomId);
                                         if (now && now != end) return;  // another device was faster
                                         ship.SetRoomLayoutStatus(roomId, RoomStatus::Normal, {});
                                         if (Room* const refused = ship.GetRoom(roomId))
                                             refused->UpgradeRoomDesignId = {};
                                     },
                                     {roomId});
}

Engine::Routine CancelConstruction(int roomId) {
    constexpr double TooLate = 1;  // second
    const std::shared_ptr<Ship> ship = DataController::Instance()->Ship();
    const Room* const room = ship->GetRoom(roomId);
    if (!room || !IsInConstruction(roomId)) co_return;
    const RoomLayout& site = *ship->FindRoomLayout(roomId);
    if (site.RoomLayoutStatus == RoomStatus::Building && !SharedModel::CharacterBLL::CanSpareCrewIn(*ship, site)) {
        AlertController::ShowBasicAlert(
            "Error", "You need to keep at least one character on your ship to keep it safe and running!");
        co_return;
    }
    if (!co_await ShowCancelWithRefundCost(room->RefundForCancelling(), "Cancel the construction?",
                                           "You will get 50% of the resources back."))
        co_return;
    if (!IsInConstruction(roomId) || ship->GetRoom(roomId)->ConstructionTimeRemaining(*ship) <= TooLate) co_return;
    const RoomLock lock(roomId);
    const std::shared_ptr<RoomLayout> place = ship->ActiveLayout()->RoomLayouts().Get(roomId);
    const RoomStatus before = place->RoomLayoutStatus;
    if (before == RoomStatus::Building) {
        ship->RemoveRoomLayout(roomId);
        Others().Sounds->Play(AudioType::RoomDestroy);
        co_await UndoIfRefused(CancelRoomUpgrade(roomId), [place](Ship& now) { now.AddRoomLayout(place); }, {roomId});
    } else if ((co_await CancelRoomUpgrade(roomId)).IsSuccess) {
        ship->SetRoomLayoutStatus(roomId, RoomStatus::Normal, {});
        ship->RaiseVersion();
    }
}

Engine::Routine RushConstruction(int roomId) {
    const Room* const room = PlayersShip().GetRoom(roomId);
    if (!room || !CanPay(room->SpeedUpRemainTimeConstruction())) return {};
    return FinishNow(roomId, "Warp Speed Ahead, Captain!", "Zoom past the wait with Korrin! Ready for a speedy build?");
}

std::optional<ParseObject> RefillCost(const Room& room) {
    const SharedModel::RoomDesign& design = room.Design();
    const SharedModel::ItemDesign* const kind = design.CheckAndGetSingleAmmoItemDesign();
    if (!kind) return design.RefillCostString.IsNullOrEmpty() ? std::nullopt : std::optional(room.TotalRefillCost());
    if (kind->ManufactureCostObject().Quantity() <= 0) return std::nullopt;
    const auto ammo = RearmDataModel::GetRearmDataModelForRoomId(PlayersShip(), room.Id);
    return ammo ? std::optional(ammo->RearmCostObject) : std::nullopt;
}

Engine::Routine RefillRoomCost(int roomId) {
    const std::shared_ptr<Ship> ship = DataController::Instance()->Ship();
    const Room* const room = ship->GetRoom(roomId);
    const std::optional<ParseObject> cost = room ? RefillCost(*room) : std::nullopt;
    if (!cost) co_return;
    if (cost->Quantity() <= 0) {
        AlertController::ShowBasicAlert("Refill Room", "This room is already full.");
        co_return;
    }
    const bool needsAmmo = room->Design().CheckAndGetSingleAmmoItemDesign();
    if (!co_await ShowConfirmedResources(*cost, "Refill Room", "Are you sure to refill this room?")) co_return;
    if (needsAmmo) {
        RearmRoom(roomId);
        co_return;
    }
    const SharedModel::PurchaseResult purchase = co_await PrePurchase(*cost, false);
    Room* const refilled = ship->GetRoom(roomId);
    if (!purchase.IsSuccess || !refilled) co_return;
    const int before = refilled->CapacityUsed;
    refilled->RefillRoomLocally();
    TenvoEngine::Theme::PlaySound("gas");
    const bool isAgreed = co_await UndoIfRefused(RefillRoom(roomId, purchase.UseConversion), [=](Ship& now) {
        if (Room* const same = now.GetRoom(roomId)) same->CapacityUsed = before;
    });
    auto* const shown = ShipMainEntity::OnStage();
    RoomEntity* const view = shown ? shown->GetRoomEntity(roomId) : nullptr;
    if (isAgreed && view) view->CheckRoomResources();
}

}  // namespace Orvane2::Deeds
