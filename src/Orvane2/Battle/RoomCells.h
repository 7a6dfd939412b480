#pragma once
#include "Engine/Canvas/LayeredImage.h"
#include "Engine/Canvas/Layout.h"
#include "Orvane2/Battle/Aiming.h"
#include "Orvane2/Battle/PowerControls.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/Models/ParseObject.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// The player's powered rooms, as windows into them.
namespace Orvane2 {

class BattleItemGridPanelController;
class RoomBattleEntity;
class UiSelection;

// Its picture, or that of any ammunition where it has none.
void ShowAmmunition(UiSelection& slot, int itemDesignId);

// One room: what it loads, fires and needs. A tap picks it, and a drag up or down gives it power or takes some.
class RoomCell : public Engine::Component, public Engine::IPointerHandler {
public:
    // ---- Of the template ----
    Engine::Vector2 openSize{0}, foldedSize{0};  // of its window
    Engine::Handle<Engine::LayoutElement> window;
    Engine::Handle<Engine::LayeredImage> picture;
    Engine::Handle<Engine::Image> frame, reload;
    Engine::Handle<Engine::Object> reloadTrack, hit, runsItself, upgrading, noAir;
    Engine::Handle<PowerBar> power;
    Engine::Handle<Engine::Label> title;
    Engine::Handle<UiSelection> ammo;
    Engine::Handle<BattleTargetCellController> aim;  // dimmed while it cannot be aimed
    bool isSmall = false;                            // and has its aim beside it, while it is picked
    Engine::Handle<Engine::Object> keys;             // for its power, while it is picked
    bool keepsKeys = false;                          // or always
    Engine::Handle<BattleItemGridPanelController> shelf;
    Engine::Color quietFrame, readyFrame, brokenFrame, pickedFrame;

    void Show(const std::shared_ptr<SharedModel::Room>& room);
    const SharedModel::Room& Room() const { return *_room; }
    int RoomId() const;
    bool IsAtWork() const;  // and can be picked, also by those who only watch
    bool IsUsable() const;  // by this player, now
    bool IsPicked() const;
    void SetFolded(bool folded);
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
    bool HasTargets() const;   // as weapons have, but for the way into the other ship
    void MarkForGuide();
    void DragPower(float height);
    void EndDrag();

    std::shared_ptr<SharedModel::Room> _room;
    Engine::Handle<RoomBattleEntity> _entity;
    std::optional<PowerDrag> _drag;
    bool _isFolded = false, _isEmpty = false;
    int _shownReload = -1, _shownAmmo = 0;
    SharedModel::ParseEntities _loaded;  // as the battle began
};

ENUM(CollapsiblePanelType, WEAPON = 0, OPERATION = 1)

// Stands before the cells of all weapons, or of all other rooms. A tap folds them to slits, which the game remembers.
class RoomCellGroup : public Engine::Component {
public:
    Engine::Handle<Engine::Label> containerName, containerCount;
    Engine::Handle<Engine::Image> sign;
    Engine::Handle<TenvoEngine::MultiUIStateController> multiUIStateController;  // folded; open

    void Show(CollapsiblePanelType type, std::vector<Engine::Handle<RoomCell>> cells);
    bool Fold();  // as the player wants it; false where they were so
    void TogglePanelCollapse();
    COMPONENT

private:
    CollapsiblePanelType _type{};
    std::vector<Engine::Handle<RoomCell>> _cells;
    std::optional<bool> _isFolded;
};

// All of them in a row, cut into pages where it is too long. The page of the one that is picked is shown.
class BattleActionPanelController : public Engine::Component {
public:
    Engine::TemplateLink groupTemplate, cellTemplate;
    Engine::Handle<Engine::Object>
        turning;  // the buttons from page to page; the keys of a picked room need their place

    static BattleActionPanelController* OnScreen();  // phones have one of their own

    RoomCell* GetRoomSelectionCell(int roomId) const;  // null for a room without power, and for those of others
    RoomCell* PickedCell() const { return _picked.TryGet(); }

    void OnStart() override;
    void Update() override;
    void OnRectangleChanged() override { CutPages(); }
    COMPONENT

private:
    void AddGroup(CollapsiblePanelType type);
    void CutPages();
    void ShowPicked();
    std::vector<Engine::Handle<RoomCellGroup>> _groups;
    std::vector<Engine::Handle<Engine::Object>> _away;  // until their page has room for them again
    Engine::Handle<GameEntity> _seen;                   // as the player's choice
    Engine::Handle<RoomCell> _picked;
};

}  // namespace Orvane2
