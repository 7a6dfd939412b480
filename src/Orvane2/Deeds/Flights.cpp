#include "Orvane2/Deeds/Flights.h"

#include <map>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Tween.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Effects/ParticleManager.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Rooms/ExteriorWeaponEntity.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2::Deeds {

static Engine::Object* InventoryButton() {
    GameScreen* const display = GameScreen::Current();
    return display ? display->Object().Find("InventoryButton") : nullptr;
}

// By the ids of what they show. Those that have landed are gone.
static std::map<int, Engine::Handle<Engine::Object>> flights;

bool IsFlyingToInventory(int id) {
    const auto flight = flights.find(id);
    return flight != flights.end() && flight->second;
}

void FlyToInventory(GameEntity& view, double seconds) {
    constexpr float SmallSize = 0.2f, Pulse = 1.15f;
    ShipMainEntity& ship = *ShipMainEntity::OnStage();
    if (view.Selected()) Selection::Pick(nullptr);
    Engine::Object& object = view.Object();
    if (auto* const room = dynamic_cast<RoomEntity*>(&view)) {
        flights[room->RoomId] = &object;
        ship.RemoveRoomEntity(room->RoomId);
        if (room->exterior) room->exterior->Object().Destroy();  // or it would fly over a ship that closes
    }
    if (auto* const person = dynamic_cast<CharacterEntityBase*>(&view)) {
        flights[person->CharacterModel()->Id] = &object;
        person->EnableWanderAround(false);
        person->UpdateState(CharacterState::Dragging);
        ship.RemoveCharacterEntity(person->CharacterModel()->Id);
    }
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
            PlayersShip().RaiseVersion();  // the shelf has it now
        });
}

void FlyToStores(const SharedModel::ParseObject& reward, Engine::Vector3 from) {
    for (const SharedModel::ParseEntity& part : reward.Items) {
        const auto* const currency = SharedModel::FindCurrency(&SharedModel::CurrencyItem::DesignId, part.designId);
        if (currency && part.count > 0)
            ParticleManager::CreateUIResourceCollectionEffect(currency->ResourceType,
                                                              ParticleManager::DropsFor(part.count), from);
    }
}

}  // namespace Orvane2::Deeds
