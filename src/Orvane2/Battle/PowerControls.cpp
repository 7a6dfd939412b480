#include "Orvane2/Battle/PowerControls.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Engine/World.h"
#include "Orvane2/Battle/RoomCells.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Sounds.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using SharedModel::Room;
using TenvoEngine::NotificationController, TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(PowerBar, TenvoEngine::DivisionBarUIController)
    MEMBERS(damagedPowerColor)
END

DESCRIBE_COMPONENT(PowerControls, TenvoEngine::TenvoBehaviour)
    MEMBERS(bar, freeText, allText)
END

DESCRIBE_COMPONENT(PowerButton, Engine::Component)
    MEMBERS(by, powerHoldTime)
END

// ---- PowerBar ----

void PowerBar::Show(const Lamps& lamps) {
    const bool blinks = lamps.Lit != lamps.Ordered;
    if (std::exchange(_lamps, lamps) == lamps && !blinks) return;
    UpdatePowerBar(static_cast<float>(lamps.Lit), lamps.All, false);
}

Engine::Color PowerBar::GetTargetCellColor(Engine::Object& cell, float) {
    constexpr double BlinkSpeed = 10;
    const int index = cell.SiblingIndex();
    const auto [from, to] = std::minmax(_lamps.Lit, _lamps.Ordered);
    if (index >= from && index < to) {
        const double time = Engine::World::Current().Time();
        return Lerp(noPowerColor, powerColor, static_cast<float>(std::sin(BlinkSpeed * time) + 1) / 2);
    }
    return index < _lamps.Lit ? powerColor : index < _lamps.Whole ? noPowerColor : damagedPowerColor;
}

// ---- PowerControls ----

int LastFrameOfOrder() {
    constexpr int Answer = 5 * SharedModel::FramesPerSecond;
    const BattleSceneController& scene = *BattleSceneController::Instance();
    return scene.BattleFrameHandler().CurrentFrame() + (scene.IsDuel() ? Answer : 2);
}

static const SharedModel::Ship& OwnShip() { return *BattleSceneController::Instance()->CurrentUserPlayer().Ship(); }

int PowerControls::FreePower() const {
    int free = OwnShip().PowerLeft();
    for (const Order& order : _orders) {
        const int more = order.Power - static_cast<int>(order.Room->AssignedPower);
        free -= order.Room->EMP > 0 ? std::max(more, 0) : more;  // a shocked room gives nothing back yet
    }
    return free;
}

int PowerControls::PowerOf(const Room& room) const {
    const auto order = std::ranges::find(_orders, &room, &Order::Room);
    return order == _orders.end() ? static_cast<int>(room.AssignedPower) : order->Power;
}

static int Capacity(const Room& room) { return room.BattleSystemPower / 100; }

// What was ordered may be more than a hit has left it.
bool PowerControls::CanStep(const Room& room, int by) const {
    const int power = PowerOf(room);
    if (by < 0) return power > 0;
    const bool hasItStill = room.EMP > 0 && power < static_cast<int>(room.AssignedPower);
    return power < Capacity(room) && (hasItStill || FreePower() > 0);
}

void PowerControls::Step(const Room& room, int by) {
    const int power = std::min(PowerOf(room) + by, Capacity(room));
    const bool isPossible = CanStep(room, by);
    if (isPossible) {
        std::erase_if(_orders, [&](const Order& order) { return order.Room == &room; });
        _orders.push_back({&room, power, LastFrameOfOrder()});
        BattleSceneController::Instance()->SetRoomPowerAction(room.Id, power);
    }
    Others().Sounds->Play(!isPossible ? AudioType::BattleEnergyAllocDenied
                          : by > 0    ? AudioType::BattleEnergyAllocIncrease
                                      : AudioType::BattleEnergyAllocDecrease);
    if (FreePower() < 1) NotificationController::Instance()->SendNotification(NotificationType::BattleOutOfPower);
}

void PowerControls::Update() {
    const int frame = BattleSceneController::Instance()->GameState().FrameNumber;
    for (Order& order : _orders)  // a shocked room obeys later
        if (order.Room->EMP > 0) order.LastFrame = std::max(order.LastFrame, frame + 3);
    std::erase_if(_orders, [&](const Order& order) {
        return frame >= order.LastFrame || order.Room->AssignedPower == order.Power;
    });
    if (frame < 1) return;  // no boiler has begun
    const SharedModel::Ship& ship = OwnShip();
    const int available = ship.AvailablePower(), left = ship.PowerLeft();
    bar->Show({left, FreePower(), available, std::max(available, ship.OriginalTotalPower())});
    freeText->SetText(std::to_string(std::max(left, 0)));
    allText->SetText(fmt::format("/{}", available));
}

std::span<const NotificationType> PowerControls::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::BattleOutOfPower};
    return types;
}

void PowerControls::OnNotificationReceived(NotificationType, const std::any&) {
    Engine::Tween::Pulse(freeText->Object(), 1.5f, 0.25);
}

// ---- PowerButton ----

const Room& PowerButton::Target() const { return Object().GetInParents<RoomCell>()->Room(); }

void PowerButton::Update() {
    const bool canStep = Object().GetInParents<PowerControls>()->CanStep(Target(), by);
    Object().Get<Engine::Button>()->SetInteractable(canStep);
}

unsigned PowerButton::HandledActions() const {
    using enum Engine::PointerAction;
    return Down | Up | Drag;
}

void PowerButton::OnPointer(Engine::PointerAction action, Engine::PointerEvent&) {
    if (action == Engine::PointerAction::Drag) return;  // a finger that wanders holds it all the same
    _hold.Stop();
    if (action != Engine::PointerAction::Down) return;
    Object().GetInParents<PowerControls>()->Step(Target(), by);
    if (auto* const mark = Object().Get<GuideRequireObject>()) mark->PlayerActionIn();
    _hold = Hold();
}

Engine::Routine PowerButton::Hold() {
    co_await Engine::Wait(powerHoldTime);
    for (auto* const controls = Object().GetInParents<PowerControls>();;) {
        if (controls->CanStep(Target(), by)) controls->Step(Target(), by);
        co_await Engine::NextFrame();
    }
}

}  // namespace Orvane2
