#include "Orvane2/Deeds/Flights.h"

#include <algorithm>

#include "Core/Random.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Tween.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Helpers/EnumExtensions.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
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

void FlyToStore(SharedModel::ResourceType store, int drops, Engine::Vector3 from) {
    constexpr double Time = 0.6, Between = 0.02;
    constexpr float Spread = 60, Pulse = 1.15f;
    GameScreen* const screen = GameScreen::Current();
    const Engine::Handle<Engine::Image> icon = screen ? screen->IconOf(store) : nullptr;
    if (!icon) return;
    Engine::Object* const sky = screen->CanvasObjectContainer();
    const Engine::Vector3 start = sky->ToLocal(from);
    const Engine::Vector3 place = sky->ToLocal(icon->Object().WorldPosition());
    const auto aside = [] { return Spread * static_cast<float>(2 * Core::Random::Any().NextDouble() - 1); };
    for (int i = 0; i < drops; ++i) {
        const Engine::Handle<Engine::Object> drop = &Engine::TemplateLink("Common/Icon")->Instantiate(sky);
        drop->Get<Engine::Image>()->SetPicture(icon->Picture());
        drop->Get<Engine::Image>()->SetColor(icon->Color());
        drop->SetPosition(start + Engine::Vector3(aside(), aside(), 0));
        Engine::Tween::Position(*drop, place, Time)
            .Delay(Between * i)
            .Ease(Engine::Easing::In)
            .OnComplete([drop, icon] {
                if (drop) drop->Destroy();
                if (icon) Engine::Tween::Pulse(icon->Object(), Pulse, 0.15);
            });
    }
}

void FlyToStores(const SharedModel::ParseObject& reward, Engine::Vector3 from) {
    for (const SharedModel::OVResourceGroup& part : reward.GetOVResourceItems())
        if (part.quantity > 0)
            FlyToStore(ToResourceType(part.resourceType), std::clamp(part.quantity / 100, 4, 35), from);
}

}  // namespace Orvane2::Deeds
