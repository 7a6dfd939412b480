#pragma once
#include "Core/Event.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Effects/Lines.h"
#include "Engine/Routine.h"
#include "Orvane2/Ships/GameEntity.h"
#include "Orvane2/Ships/IBattleAim.h"
#include "Orvane2/Widgets/SelectionMenu.h"

namespace Orvane2 {

// Whom the player has picked of their ship can be aimed: a weapon at a room of the enemy, somebody of the crew at any
// room. The next room that is tapped is the target, or the one on which a drag from their cell ends, or from somebody
// of the crew, in every picture of the ships.
class BattleAim : public Engine::Component, public IBattleAim {
public:
    Engine::Handle<Engine::LineGraphic> line;  // from the cell or the person where the drag began to the pointer
    Engine::Handle<Engine::Object> reticle;

    bool CanAim(const GameEntity& source) const override;
    void AimPickedAt(RoomBattleEntity& room) override;
    void Drag(GameEntity& source, Engine::Vector2 from) override { Follow(&source, from); }

    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    Engine::Routine Follow(Engine::Handle<GameEntity> source, Engine::Vector2 from);
    void ShowLine(bool isShown);
    Core::Subscription _picked;
};

// On a picture that shows one of the ships: a tap on a room in it is one on the room.
class BtMinicamRayCaster : public Engine::Component, public Engine::IPointerHandler {
public:
    unsigned HandledActions() const override { return static_cast<unsigned>(Engine::PointerAction::Click); }
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    COMPONENT
};

ENUM(BattleTargetAimType, Room = 0, Character = 1)

// On the cell of a room or of somebody of the crew: a tap picks them on the ship, and a drag aims them. A second tap
// lets go, but a room that was picked by other ways is aimed by the first one.
class BattleTargetCellController : public Engine::Component, public Engine::IPointerHandler {
public:
    Engine::Handle<Engine::Object> highlight;  // while IsOn()

    void RegisterAimTargetController(BattleTargetAimType aimType, int aimObjectId);
    GameEntity* Aimed() const;  // null where they are not in sight any more
    bool IsPicked() const;
    bool IsOn() const;  // lit: it aims, or its person is picked

    void OnDisable() override { _isAiming = false; }
    unsigned HandledActions() const override;
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    void Update() override;
    COMPONENT

private:
    BattleTargetAimType _aimType{};
    int _aimObjectId = 0;
    bool _isAiming = false;  // since it was touched
};

// Who may pass the doors of the picked room. A captain learns to set it by a research. Once the room is out of sight it
// has to be picked anew.
class SelectionMenuBattle : public Engine::Component {
public:
    Engine::Handle<Engine::Object> roomMenuPanel;
    std::vector<Engine::Handle<SelectionMenuItem>> MenuItems;  // by the state of the doors, from Open on

    void OnRoomSelectionClicked(int doorState);
    void Update() override;
    COMPONENT

private:
    Engine::Handle<GameEntity> _seen;  // as the player's choice
    bool _isOpen = false;
};

}  // namespace Orvane2
