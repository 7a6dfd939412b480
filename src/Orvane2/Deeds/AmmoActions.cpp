#include "Orvane2/Deeds/AmmoActions.h"

#include <fmt/format.h>

#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Deeds/RearmModels.h"
#include "Orvane2/Effects/ParticleManager.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Ships/Stock.h"
#include "SharedModel/DesignManagers/RoomManager.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2::Deeds {

using SharedModel::AmmoLayout;
using SharedModel::Item;
using SharedModel::ParseObject;
using SharedModel::Room;
using SharedModel::RoomLayout;
using SharedModel::Ship;
using TenvoEngine::NotificationType;

static void Tell(NotificationType type) { TenvoEngine::NotificationController::Instance()->SendNotification(type); }

double AmmoTimeRemaining(int roomId) {
    const RoomLayout* const place = PlayersShip().FindRoomLayout(roomId);
    return place && place->AmmoLayout ? place->AmmoLayout->TimeRemaining() : 0;
}

int AmmoRushCost(const Room& room, double seconds) {
    return room.HasFreeDailyAmmoRush() ? 0 : Player().GetKorrinNeededToSpeedUp(seconds);
}

int AmmoRushCost(int roomId) {
    const Room* const room = PlayersShip().GetRoom(roomId);
    return room ? AmmoRushCost(*room, AmmoTimeRemaining(roomId)) : 0;
}

static void ShowRush(int roomId) {
    constexpr float WholeWidth = 50, BelowMiddle = 20;
    ShipMainEntity* const ship = ShipMainEntity::OnStage();
    const RoomEntity* const room = ship ? ship->GetRoomEntity(roomId) : nullptr;
    if (room && ParticleManager::Instance())
        ParticleManager::Instance()->CreateParticleEffectType(ParticleType::RushRoomAmmo, room->Object(),
                                                              {0, -BelowMiddle, 0}, {room->Width() / WholeWidth, 1, 1});
}

Engine::Operation<bool> RushAmmoQueue(int roomId, std::optional<RushQuestion> question) {
    const std::shared_ptr<Ship> ship = DataController::Instance()->Ship();
    const ParseObject price = ParseObject().AddKorrin(AmmoRushCost(roomId));
    const SharedModel::PurchaseResult purchase =
        question ? co_await AgreeOnPrice(price, question->Title, question->Text) : co_await PrePurchase(price, true);
    if (!purchase.IsSuccess || AmmoTimeRemaining(roomId) <= 0) co_return false;  // it was built meanwhile
    std::vector<int> reservations = Reserve(purchase);
    Room& room = *ship->GetRoom(roomId);
    const auto freeRushBefore = room.FreeDailyAmmoRushUpdatedAt;
    const std::optional<AmmoLayout> before = ship->FindRoomLayout(roomId)->AmmoLayout;
    room.IsFreeDailyAmmoRushValid();  // it is used up now
    ship->FindRoomLayout(roomId)->AmmoLayout->ForceBuiltAmmo();
    TenvoEngine::Theme::PlaySound("SpeedUp");
    ShowRush(roomId);
    Tell(NotificationType::AmmoRushComplete);
    const bool isAgreed = co_await UndoIfRefused(RushAmmo(roomId, std::move(reservations)), [=](Ship& now) {
        if (RoomLayout* const place = now.FindRoomLayout(roomId)) place->AmmoLayout = before;
        if (Room* const same = now.GetRoom(roomId)) same->FreeDailyAmmoRushUpdatedAt = freeRushBefore;
    });
    if (!isAgreed) Tell(NotificationType::AmmoUpdate);
    co_return isAgreed;
}

// ---- Rearming ----

namespace {

// The stacks that pay, and the ammunition of all rooms, as they were.
struct BeforeRearming {
    explicit BeforeRearming(const Ship& ship) : Owned(ship) {
        for (const auto& [roomId, place] : ship.ActiveLayout()->RoomLayouts())
            Ammo.emplace_back(roomId, place->AmmoLayout);
    }
    void Restore(Ship& ship) const {
        for (const auto& [roomId, ammo] : Ammo)
            if (RoomLayout* const place = ship.FindRoomLayout(roomId)) place->AmmoLayout = ammo;
    }
    Stock Owned;
    std::vector<std::pair<int, std::optional<AmmoLayout>>> Ammo;
};

}  // namespace

static std::shared_ptr<Item> Shared(const Ship& ship, const Item* stack) {
    for (const auto& item : SharedModel::Each(ship.Items))
        if (item.get() == stack) return item;
    return nullptr;
}

// Runs one of the layout's ways to rearm here, and then asks the server for the same.
template <class Rearm, class Request>
static Engine::Operation<bool> RearmFor(ParseObject cost, Rearm rearm, Request request) {
    const SharedModel::PurchaseResult purchase = co_await PrePurchase(cost, true);
    if (!purchase.IsSuccess) co_return false;
    Ship& ship = PlayersShip();
    const BeforeRearming before(ship);
    const auto korrin = purchase.UseConversion ? Shared(ship, ship.KorrinOvItem()) : nullptr;
    const auto rearmed = rearm(ship, Shared(ship, ship.GasOvItem()), Shared(ship, ship.MineralOvItem()), korrin);
    if (!rearmed.IsSuccess()) {
        before.Restore(ship);  // some rooms may be done
        TenvoEngine::AlertController::ShowBasicAlert("Oops", rearmed.ErrorMessage.Value(),
                                                     TenvoEngine::AlertType::Error);
        co_return false;
    }
    Others().Sounds->Play(AudioType::MissileRearm);
    Tell(NotificationType::RearmAmmoUpdate);
    const bool isAgreed =
        co_await UndoIfRefused(request(purchase.UseConversion), [before, giveBack = before.Owned.Undo()](Ship& now) {
            giveBack();
            before.Restore(now);
        });
    if (!isAgreed) Tell(NotificationType::RearmAmmoUpdate);
    co_return isAgreed;
}

// A room with ammunition of its own kind buys what it lacks.
static Engine::Operation<bool> FillUp(int roomId, RearmAmmoDataModel wanted) {
    Engine::Pending<bool> bought;
    SharedModel::RoomManager::BuyAmmoWithPrePurchase(
        *wanted.ItemDesign, *std::ranges::find(*PlayersShip().Rooms, roomId, &Room::Id), wanted.MissingQuantity(),
        [bought](bool isBought) { bought.Complete(isBought); });
    if (!co_await bought) co_return false;
    Others().Sounds->Play(AudioType::MissileRearm);
    Tell(NotificationType::RearmAmmoUpdate);
    co_return true;
}

Engine::Operation<bool> RearmRoom(int roomId) {
    const auto row = RearmDataModel::GetRearmDataModelForRoomId(PlayersShip(), roomId);
    if (!row || row->MissingQuantity() < 1) co_return false;
    if (row->RearmAmmoDataModels[0].SingleAmmo) co_return co_await FillUp(roomId, row->RearmAmmoDataModels[0]);
    co_return co_await RearmFor(
        row->RearmCostObject,
        [roomId](Ship& ship, auto gas, auto mineral, auto korrin) {
            return ship.ActiveLayout()->RearmAmmoByRoom(roomId, gas, mineral, ship, korrin);
        },
        [roomId](bool useConversion) { return RearmAmmo(roomId, useConversion); });
}

Engine::Operation<bool> RearmAllRooms() {
    ParseObject cost;
    for (const RearmDataModel& row : RearmDataModel::GetAll(PlayersShip())) cost.Add(row.RearmCostObject);
    co_return co_await RearmFor(
        cost,
        [](Ship& ship, auto gas, auto mineral, auto korrin) {
            return ship.ActiveLayout()->RearmAllAmmo(gas, mineral, korrin, ship);
        },
        [](bool useConversion) { return RearmAllAmmo(useConversion); });
}

}  // namespace Orvane2::Deeds
