#include "TenvoEngine/Layout/CollapsiblePanel.h"

#include <algorithm>

#include "SharedModel/ModelServices.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Layout/CanvasExtension.h"
#include "TenvoEngine/Layout/RectangleListeners.h"
#include "TenvoEngine/Theme.h"

namespace TenvoEngine {

using Engine::Handle, Engine::Tween, Engine::Vector2;

DESCRIBE_COMPONENT(CollapsiblePanel, Engine::Component)
    MEMBERS(collapsiblePanelId, viewport, content, toggleContainer, toggle, arrowAnimator, isOpen, animationDuration,
            expandedMaxHeight, hideIfMinHeight, shouldAnimateOnRectChange)
    MEMBER(CollapsedMinHeight, Core::Key("collapsedMinHeight"))
    ACTION(Toggle)
    ACTION(Open)
    ACTION(Close)
END

DESCRIBE_COMPONENT(StatSectionCollapsiblePanelController, Engine::Component)
    MEMBERS(showing, hidden, sectionText, panel)
    ACTION(Toggle)
END

DESCRIBE_COMPONENT(CollapseLayout, Engine::Component)
    MEMBERS(OnCollapseStart, OnCollapseEnd, collapseDirection, animationDuration, toggleStateUi, mask, targetRect)
    ACTION(OnToggle)
END

DESCRIBE_COMPONENT(BottomExpandablePanelUI, Engine::Component)
    MEMBERS(expandAnimator, expandArrowAnimator, expandButton)
    ACTION(ExpandButtonClick)
END

// ---- CollapsiblePanel ----

static std::string KeyOf(const std::string& panel) { return "CollapsiblePanelPref_" + panel; }

void CollapsiblePanel::OnStart() {
    if (content)
        RectListener::Add(*content, Object(), [this] {
            // A panel that just appeared stands at its height at once.
            RefreshCollapsiblePanel(shouldAnimateOnRectChange && std::exchange(_wasLaidOut, true));
        });
    if (collapsiblePanelId.empty()) return;
    Engine::LayOut(Object());  // for the height of the content
    RefreshCollapsiblePanel(false);
}

void CollapsiblePanel::LoadState() {
    if (!collapsiblePanelId.empty()) isOpen = SaveManager::GetInt(KeyOf(collapsiblePanelId)) == 1;
}

void CollapsiblePanel::SetCollapsiblePanelId(std::string id) {
    collapsiblePanelId = std::move(id);
    LoadState();
    if (!collapsiblePanelId.empty()) RefreshCollapsiblePanel(false);
}

void CollapsiblePanel::SetIsOpen(bool open) {
    isOpen = open;
    RefreshCollapsiblePanel(true);
}

void CollapsiblePanel::Choose(bool open) {
    if (!collapsiblePanelId.empty()) SaveManager::SetInt(KeyOf(collapsiblePanelId), open);
    SetIsOpen(open);
}

void CollapsiblePanel::Toggle() {
    Choose(!isOpen);
    Theme::PlaySound("RoomSelection");
}

void CollapsiblePanel::SetMaxExpandedHeight(float height) {
    expandedMaxHeight = height;
    RefreshCollapsiblePanel(false);
}

void CollapsiblePanel::SetHeight(float height) {
    viewport->PreferredHeight = height;
    viewport->Refresh();
}

// What was too high once stays lower, also when the window grows again.
void CollapsiblePanel::LimitHeight() {
    const Engine::Object* const canvas = OverlayCanvas();
    const float cap = canvas ? canvas->Rectangle().Height * 0.4f : expandedMaxHeight;
    expandedMaxHeight = expandedMaxHeight < CollapsedMinHeight ? CollapsedMinHeight : std::min(expandedMaxHeight, cap);
}

void CollapsiblePanel::RefreshCollapsiblePanel(bool animate) {
    if (toggle) toggle->SetIsOn(isOpen);
    if (arrowAnimator) arrowAnimator->Set("enabled", !isOpen);
    if (!viewport || !content) return;
    _animation.Stop();
    const float height = content->Rectangle().Height;
    if (toggleContainer) {
        const bool isShort = hideIfMinHeight && height < CollapsedMinHeight;
        toggleContainer->SetActive(!isShort);
        if (isShort) return SetHeight(CollapsedMinHeight);
    }
    LimitHeight();
    const float target = std::min(isOpen ? height : CollapsedMinHeight, expandedMaxHeight);
    if (!animate) return SetHeight(target);
    _animation = Tween::Value(
        viewport->PreferredHeight, target, animationDuration, [this](float now) { SetHeight(now); }, &Object());
}

void StatSectionCollapsiblePanelController::Toggle() {
    panel->Toggle();
    ShowText();
}

void StatSectionCollapsiblePanelController::ShowText() {
    sectionText->SetText(SharedModel::Translate(panel->IsOpen() ? hidden : showing));
}

// ---- CollapseLayout ----

void CollapseLayout::OnToggle() {
    Fold(toggleStateUi->CurrentStateIndex());
    toggleStateUi->SwitchState();
    Theme::PlaySound("Click");
}

void CollapseLayout::Fold(int state) {
    _collapseAnimation.Stop();
    _toggleState = state == 1 ? CollapseToggleState::Close : CollapseToggleState::Open;
    const Vector2 from = mask->Rectangle().Size();
    const Vector2 open = state != 0 ? targetRect->Rectangle().Size() : Vector2(0);
    const Vector2 to =
        collapseDirection == CollapseDirection::Vertical ? Vector2(from.x, open.y) : Vector2(open.x, from.y);
    const auto step = [mask = mask, from, to](float part) { SetRectangleSize(*mask, from + (to - from) * part); };
    _collapseAnimation = Tween::Value(0, 1, animationDuration, step, mask.TryGet())
                             .OnStart([self = Handle<CollapseLayout>(this)] {
                                 if (self) self->OnCollapseStart();
                             })
                             .OnComplete([self = Handle<CollapseLayout>(this)] {
                                 if (self) self->OnCollapseEnd();
                             });
}

// ---- BottomExpandablePanelUI ----

void BottomExpandablePanelUI::OnWake() { UpdateUI(); }

void BottomExpandablePanelUI::UpdateUI() {
    if (expandButton) expandButton->SetIsOn(!_isOpening);
    if (expandArrowAnimator) expandArrowAnimator->Set(EXPAND, _isOpening);
    UpdateExtraUI();
}

void BottomExpandablePanelUI::ExpandButtonClick() {
    _isOpening = !_isOpening;
    if (expandAnimator) expandAnimator->Set(OPEN, _isOpening);
    UpdateUI();
}

}  // namespace TenvoEngine
