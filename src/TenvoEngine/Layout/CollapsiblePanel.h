#pragma once
#include <limits>

#include "Engine/Animator.h"
#include "Engine/Canvas/Layout.h"
#include "TenvoEngine/Widgets/Toggles.h"

// Sections that the player folds away.
namespace TenvoEngine {

// Shows its content up to a part of the screen, or folds it to a few rows, and remembers which of both the player
// wanted.
class CollapsiblePanel : public Engine::Component {
public:
    std::string collapsiblePanelId;  // the kind of panel, for the memory; without one there is none
    Engine::Handle<Engine::LayoutElement> viewport;
    Engine::Handle<Engine::Object> content, toggleContainer;
    Engine::Handle<SpriteToggle> toggle;
    Engine::Handle<Engine::Animator> arrowAnimator;  // "enabled" while closed
    float animationDuration = 0.3f;
    float CollapsedMinHeight = 0;
    float expandedMaxHeight = std::numeric_limits<float>::max();
    bool hideIfMinHeight = false;  // hides the toggle when there is nothing to fold
    bool shouldAnimateOnRectChange = true;

    bool IsOpen() const { return isOpen; }
    void SetIsOpen(bool open);  // without remembering it
    void Toggle();
    void Open() { Choose(true); }
    void Close() { Choose(false); }
    void SetCollapsiblePanelId(std::string id);
    void SetMaxExpandedHeight(float height);
    void RefreshCollapsiblePanel(bool animate);
    void OnWake() override { LoadState(); }
    void OnStart() override;
    COMPONENT

private:
    void Choose(bool open);
    void LoadState();
    void SetHeight(float height);
    void LimitHeight();

    bool isOpen = false;
    bool _wasLaidOut = false;
    Engine::Tween _animation;
};

// Says what a touch on its panel's toggle will do.
class StatSectionCollapsiblePanelController : public Engine::Component {
public:
    std::string showing, hidden;  // the texts of the closed and of the open panel
    Engine::Handle<Engine::Label> sectionText;
    Engine::Handle<CollapsiblePanel> panel;
    void Toggle();
    void OnStart() override { ShowText(); }
    COMPONENT

private:
    void ShowText();
};

ENUM(CollapseDirection, Horizontal = 0, Vertical = 1)
ENUM(CollapseToggleState, Open = 0, Close = 1)

// Folds a mask to nothing along one side and back to the size of what lies behind it.
class CollapseLayout : public Engine::Component {
public:
    Engine::Signal<> OnCollapseStart, OnCollapseEnd;
    CollapseDirection collapseDirection = CollapseDirection::Horizontal;
    float animationDuration = 0.25f;
    Engine::Handle<MultiUIStateControllerEx> toggleStateUi;  // folds in its state 0
    Engine::Handle<Engine::Object> mask, targetRect;

    CollapseToggleState ToggleState() const { return _toggleState; }
    void OnToggle();
    COMPONENT

private:
    void Fold(int state);
    Engine::Tween _collapseAnimation;
    CollapseToggleState _toggleState = CollapseToggleState::Close;
};

// A panel at the lower edge that opens and closes.
class BottomExpandablePanelUI : public Engine::Component {
public:
    static constexpr std::string_view OPEN = "Open", EXPAND = "expand";  // states of the two animators
    Engine::Handle<Engine::Animator> expandAnimator, expandArrowAnimator;
    Engine::Handle<SpriteToggle> expandButton;

    bool IsOpening() const { return _isOpening; }
    void UpdateUI();
    void ExpandButtonClick();
    void OnWake() override;
    COMPONENT

protected:
    virtual void UpdateExtraUI() {}

private:
    bool _isOpening = true;
};

}  // namespace TenvoEngine
