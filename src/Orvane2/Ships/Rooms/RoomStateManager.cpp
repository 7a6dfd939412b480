#include "Orvane2/Ships/Rooms/RoomStateManager.h"

#include <algorithm>

#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Ships/Rooms/RoomAnimationController.h"
#include "Orvane2/Ships/ShipBaseEntity.h"

namespace Orvane2 {

DESCRIBE(RoomLook)
    MEMBERS(RoomState, Light, Flicker, VisualEffects)
END

DESCRIBE_COMPONENT(RoomStateManager, Engine::Component)
    MEMBERS(VFXStates, damage)
END

DESCRIBE_COMPONENT(StorageRoomStateManager, Engine::Component)
END

void RoomStateManager::SetModel(Engine::Object& model) {
    _model = &model;
    const Engine::Rectangle room = Object().Rectangle();
    damage->SetSize({room.Width, room.Height});
    Show();
}

void RoomStateManager::UpdateState(SharedModel::RoomState state, bool hasPower, bool beginsAnew) {
    if (state == _currentState && hasPower == _hasPower && !beginsAnew) return;
    _currentState = state, _hasPower = hasPower;
    Show();
}

void RoomStateManager::Show() {
    constexpr float WithoutPower = 0.12f;
    const auto look = std::ranges::find(VFXStates, _currentState, &RoomLook::RoomState);
    for (const RoomLook& other : VFXStates)
        for (const auto& effect : other.VisualEffects)
            effect->SetActive(look != VFXStates.end() &&
                              std::ranges::find(look->VisualEffects, effect) != look->VisualEffects.end());
    if (!_model) return;
    _model->GetOrAdd<RoomAnimationController>().Play(_hasPower ? _currentState : SharedModel::RoomState{});
    auto* const lamp = _model->Get<Engine::Lamp>();
    if (!lamp) return;
    lamp->Light = look != VFXStates.end() ? look->Light : 1;
    if (!_hasPower) lamp->Light = std::min(lamp->Light, WithoutPower);
    lamp->Flicker = look != VFXStates.end() ? look->Flicker : 0;
}

void StorageRoomStateManager::Follow(ShipBaseEntity& ship, SharedModel::ItemType resource) {
    for (const char* const part : {"fill1", "fill2", "fill3"}) Engine::Object::Create(part, &Object());
    const auto update = [this, &ship, resource] { UpdateStorage(ship.StorageFill(resource)); };
    _stock = Core::Subscription(ship.StorageChanged, [update, resource](SharedModel::ItemType changed) {
        if (changed == resource) update();
    });
    update();
}

void StorageRoomStateManager::UpdateStorage(float fraction) {
    for (const auto& part : Object().Children()) part->SetScale({1, fraction, 1});
}

}  // namespace Orvane2
