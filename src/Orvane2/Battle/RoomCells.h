#pragma once
#include "Engine/Canvas/LayeredImage.h"
#include "Engine/Canvas/Layout.h"
#include "Orvane2/Battle/Aiming.h"
#include "Orvane2/Battle/PowerControls.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Models/ParseObject.h"

// The player's powered rooms, as a strip of windows into them.
namespace Orvane2 {

class RoomBattleEntity;

// One room: what it loads, fires and needs. A tap picks it. A drag to the side scrolls the strip, one up or down gives
// it power or takes some.
class RoomCell : public Engine::Component, public Engine::IPointerHandler {
public:
    // ---- Of the template ----
    Engine::Vector2 openSize{0}, foldedSize{0}, lowSize{0}, pickedSize{0};  // of its window; low is folded, too
    Engine::Handle<Engine::LayoutElement> window;
    Engine::Handle<Engine::LayeredImage> picture;
    Engine::Handle<Engine::Image> frame, reload;
    Engine::Handle<Engine::Object> reloadTrack, hit, runsItself, upgrading, noAir;
    Engine::Handle<PowerBar> power;
    Engine::Handle<Engine::Label> title, ammo;
    Engine::Handle<BattleTargetCellController> aim;  // while it can be aimed
    bool isSmall = false;                            // and leaves out what can wait until it is picked
    Engine::Handle<Engine::Object> keys;             // for its power, while it is picked
    bool keepsKeys = false;                          // or always
    Engine::Color quietFrame, readyFrame, brokenFrame, pickedFrame;

    void Show(const std::shared_ptr<SharedModel::Room>& room);
    const SharedModel::Room& Room() const { return *_room; }
    int RoomId() const;
    bool IsAtWork() const;  // and can be picked, also by those who only watch
    bool IsUsable() const;  // by this player, now
    bool IsPicked() const;
    bool CanBeAimed() const;
    void SetFolded(bool folded) { _isFolded = folded; }
    void SetLow(bool low) { _isLow = low; }
    float OwnWidth() const { return _isFolded ? foldedSize.x : openSize.x; }
    void CellClicked();
    void PlayDamageEffect();  // a shot has hit the room

    void Update() override;
    void OnDisable() override { EndDrag(); }
    unsigned HandledActions() const override;
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    COMPONENT

private:
    struct PowerDrag {
        float Height;  // of the pointer at the last step
        double NextStep = 0;
        PointerTaken Taken{};
    };
    void ShowPower();
    void ShowReload();
    void ShowAmmo();
    void ShowLook();
    bool IsShortOfAir() const;
    bool IsUpgrading() const;  // and does nothing until that is done
    void TellWhyNot() const;
    void MarkForGuide();
    void BeginDrag(Engine::Vector2 start, Engine::Vector2 way);
    void DragPower(float height);
    void EndDrag();

    std::shared_ptr<SharedModel::Room> _room;
    Engine::Handle<RoomBattleEntity> _entity;
    std::optional<PowerDrag> _drag;
    bool _scrolls = false, _isFolded = false, _isLow = false, _isEmpty = false;
    int _shownReload = -1;
    SharedModel::ParseEntities _loaded;  // as the battle began
};

// The cells of a strip, in columns of a height: low ones stand above each other.
class RoomCellColumns : public Engine::LayoutGroup {
public:
    float Height = 0, Spacing = 0;
    Engine::Room RoomFor(Engine::Axis axis) const override;
    void Arrange(Engine::Axis axis) override;
    COMPONENT

private:
    using Column = std::vector<Engine::Object*>;
    std::vector<Column> Columns() const;
    float SizeOf(const Column& column, Engine::Axis axis) const;
};

ENUM(CollapsiblePanelType, WEAPON = 0, OPERATION = 1)

// The cells of all weapons, or of all other rooms. A tap on its head folds them to slits, which the game remembers.
class RoomCellGroup : public Engine::Component {
public:
    CollapsiblePanelType type = CollapsiblePanelType::WEAPON;
    Engine::TemplateLink cellTemplate;
    Engine::Handle<RoomCellColumns> content;
    Engine::Handle<Engine::Label> containerName, containerCount;

    void TogglePanelCollapse();
    float LengthInOneRow() const;
    void SetLow(bool low);
    void OnStart() override;
    COMPONENT

private:
    void Fold();
};

// Finds the cells, and brings the one that is picked into sight.
class BattleActionPanelController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> strip;  // where folded cells are low if there is no room for all of them in one row

    RoomCell* GetRoomSelectionCell(int roomId) const;  // null for a room without power, and for those of others
    RoomCell* PickedCell() const { return _picked.TryGet(); }
    void FitCells();
    void Update() override;
    void OnRectangleChanged() override { FitCells(); }
    COMPONENT

private:
    Engine::Handle<GameEntity> _seen;  // as the player's choice
    Engine::Handle<RoomCell> _picked;
};

}  // namespace Orvane2
