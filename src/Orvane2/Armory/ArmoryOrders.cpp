#include "Orvane2/Armory/ArmoryOrders.h"

#include <algorithm>

#include "Engine/World.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/ReserveManager.h"
#include "SharedModel/DesignManagers/RoomManager.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using SharedModel::AmmoLayout, SharedModel::ItemDesign, SharedModel::ParseObject, SharedModel::RoomManager;

DESCRIBE_COMPONENT(ArmoryOrders, Engine::Component)
END

ArmoryOrders& ArmoryOrders::OfScene() { return GameScene::Current()->Object().GetOrAdd<ArmoryOrders>(); }

AmmoLayout ArmoryOrders::AmmoOf(const SharedModel::Room& room) const {
    const SharedModel::RoomLayout* const place = room.UserRoomLayout();
    AmmoLayout ammo = place ? place->AmmoLayout.value_or(AmmoLayout()) : AmmoLayout();
    for (const Order& order : _orders) {
        if (order.Room.get() != &room) continue;
        if (order.Count > 0) ammo.AddManufactureAmmo(order.Design->Id, order.Count);
        else ammo.DeleteAmmo(*order.Design, -order.Count);
    }
    return ammo;
}

void ArmoryOrders::Add(std::shared_ptr<SharedModel::Room> room, const ItemDesign& design, int count,
                       bool useConversion) {
    constexpr double StackingReleaseDuration = 0.8;
    _pauseEnd = Engine::World::Current().Time() + StackingReleaseDuration;
    const Order added{std::move(room), &design, count, useConversion};
    const auto waiting =
        std::ranges::find_if(_orders, [&](const Order& order) { return !order.IsSent && order.IsSameKind(added); });
    if (waiting == _orders.end()) {
        _orders.push_back(added);
    } else {
        waiting->Count += count;
        waiting->UseConversion |= useConversion;
        if (waiting->Count == 0) _orders.erase(waiting);
    }
    Changed();
    if (!_sending.IsRunning()) _sending = SendAll();
}

// The costs of what waits are set aside, and what it brings back counts already.
void ArmoryOrders::Changed() {
    ParseObject costs, refunds;
    for (const Order& order : _orders)
        if (!order.IsSent)
            (order.Count > 0 ? costs : refunds).Add(order.Design->ManufactureCostObject() * std::abs(order.Count));
    ReserveManager& reserves = *ReserveManager::Instance();
    reserves.ReleaseResource(_reservations);
    _reservations = reserves.ReserveOutgoingObjectsValue(costs, "BuyAmmo", ReleaseMode::None);
    for (const int group : reserves.ReserveInComingObjectsValue(refunds, "DeleteAmmo-stack", ReleaseMode::None))
        _reservations.push_back(group);
    PlayersShip().RaiseVersion();
}

void ArmoryOrders::OnDestroy() {
    if (ReserveManager* const reserves = ReserveManager::Instance()) reserves->ReleaseResource(_reservations);
}

Engine::Routine ArmoryOrders::SendNow() {
    _pauseEnd = 0;
    return _sending;
}

Engine::Pending<bool> ArmoryOrders::Order::Send() const {
    Engine::Pending<bool> answered;
    const auto answer = [answered](bool isAgreed) { answered.Complete(isAgreed); };
    if (Count < 0) RoomManager::DeleteAmmo(*Design, *Room, -Count, answer);
    else
        RoomManager::BuyAmmoWithReversePurchase(*Design, *Room, Count, Design->ManufactureCostObject() * Count,
                                                UseConversion, answer);
    return answered;
}

Engine::Routine ArmoryOrders::SendAll() {
    while (!_orders.empty()) {
        // What goes comes first: it makes room, and pays, for what is bought.
        Order& next = *std::ranges::min_element(_orders, {}, &Order::Count);
        next.IsSent = true;
        const Order sent = next;
        Changed();
        const bool isAgreed = co_await sent.Send();
        // What was tapped on top of a refused order goes with it.
        std::erase_if(_orders,
                      [&](const Order& order) { return order.IsSent || (!isAgreed && order.IsSameKind(sent)); });
        Changed();
        co_await Engine::Until([this] { return Engine::World::Current().Time() >= _pauseEnd; });
    }
}

}  // namespace Orvane2
