#pragma once
#include "Engine/Stage/Sprites.h"
#include "Engine/Tween.h"
#include "Orvane2/Ships/Carriable.h"
#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {
struct Item;
struct RoomLayout;
}  // namespace SharedModel

namespace Orvane2 {

class RoomEntity;

enum class ModuleEntityType { Main, Battle, Inventory };

// A module in its slot in a room: sacks of sand, a sprinkler, a watchdog.
class ModuleEntityBase : public GameEntity {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::SpriteRenderer> model;

    // Its object stands in its slot by then, or in no room. Kinds call this one first and then do their own.
    virtual void Initialize(std::shared_ptr<SharedModel::Item> item, RoomEntity* room);
    const std::shared_ptr<SharedModel::Item>& ItemModel() const { return _item; }
    SharedModel::ModuleType ModuleType() const;
    RoomEntity* ModuleRoomEntity() const { return _moduleRoomEntity.TryGet(); }
    SharedModel::RoomLayout* TargetRoomLayout() const;  // null in the inventory

    void SetHighlight(bool show);
    void PlayAnimation();  // a turret looks around
    void StopAnimation();

    // How broken it looks, from 0 to 4.
    static constexpr float NORMAL_STATE = 0, DESTROY_STATE = 4;
    void UpdateModuleDisplayState(float state);
    float DisplayState() const { return _displayState; }
    virtual void UpdateModuleHpState();

    // ---- What a battle tells it ----
    virtual void Trigger() {}
    virtual void TakeDamage(double battleHp) {}  // what it has left
    virtual void Shoot() {}
    virtual void Explode() {}  // traps and bombs
    COMPONENT

protected:
    virtual void UpdateModuleLocalTransform();

    std::shared_ptr<SharedModel::Item> _item;
    Engine::Handle<RoomEntity> _moduleRoomEntity;

private:
    float _displayState = NORMAL_STATE;
    Engine::Tween _tweenRotate;
};

// One aboard the player's own ship, which can be picked and carried to another room.
class ModuleEntityMain : public ModuleEntityBase, public Carriable {
public:
    void SetSelected(bool selected) override;
    COMPONENT

private:
    GameEntity& Picked() override { return *this; }
    bool CanBeCarried() const override { return TargetRoomLayout(); }
    bool DragLetsGoOfOthers() const override { return true; }
    void Carry(Engine::Vector2 grip) override;
};

// One that lies on the pointer while it is brought from the inventory.
class ModuleEntityInventory : public ModuleEntityBase {
public:
    COMPONENT

protected:
    void UpdateModuleLocalTransform() override;
};

// Makes the view of a module from the template of its kind.
ModuleEntityBase& CreateModuleByType(ModuleEntityType type, Engine::Object* container);

}  // namespace Orvane2
