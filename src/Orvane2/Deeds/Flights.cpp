#include "Orvane2/Deeds/Flights.h"

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Tween.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Effects/ParticleManager.h"
#include "Orvane2/Helpers/EnumExtensions.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/ParseObject.h"

namespace Orvane2::Deeds {

static Engine::Object* InventoryButton() {
    GameScreen* const display = GameScreen::Current();
    return display ? display->Object().Find("InventoryButton") : nullptr;
}

void FlyToInventory(GameEntity& view, double seconds) {
    constexpr float SmallSize = 0.2f, Pulse = 1.15f;
    ShipMainEntity& ship = *ShipMainEntity::OnStage();
    if (view.Selected()) Selection::Pick(nullptr);
    if (auto* const room = dynamic_cast<RoomEntity*>(&view)) ship.RemoveRoomEntity(room->RoomId);
    if (auto* const person = dynamic_cast<CharacterEntityBase*>(&view)) {
        person->EnableWanderAround(false);
        person->UpdateState(CharacterState::Dragging);
        ship.RemoveCharacterEntity(person->CharacterModel()->Id);
    }
    Engine::Object& object = view.Object();
    Engine::SetSortingLayer(object, 1);
    const Engine::Handle<Engine::Object> button = InventoryButton();
    if (!button) return object.Destroy();
    const Engine::Vector2 target = Engine::Pointers::PointOn(*object.Parent(), Engine::ScreenBounds(*button).Center());
    Engine::Tween::Scale(object, Engine::Vector3(SmallSize), seconds);
    Engine::Tween::Position(object, Engine::Vector3(target, 0), seconds)
        .Ease(Engine::Easing::In)
        .OnComplete([object = Engine::Handle<Engine::Object>(&object), button] {
            if (object) object->Destroy();
            if (button) Engine::Tween::Pulse(*button, Pulse, 0.15);
        });
}

void FlyToStores(const SharedModel::ParseObject& reward, Engine::Vector3 from) {
    for (const SharedModel::OVResourceGroup& part : reward.GetOVResourceItems())
        if (part.quantity > 0)
            ParticleManager::CreateUIResourceCollectionEffect(ToResourceType(part.resourceType),
                                                              ParticleManager::DropsFor(part.quantity), from);
}

}  // namespace Orvane2::Deeds
