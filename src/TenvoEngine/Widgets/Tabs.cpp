/*
 * Switches between contents by their buttons, and keeps a mark and paired buttons in step. A press
 * goes through TabPressed to the virtual ChangeTab, which hides the other contents and records the
 * selection. The highlighting variant adds a closed state on top: the base still remembers the
 * last tab then, while _currentTab is -1. TabMark does not get told of changes; it reads the
 * selection from the controller above it each frame.
 */
#include "TenvoEngine/Widgets/Tabs.h"

#include <fmt/format.h>

#include "Core/Log.h"
#include "TenvoEngine/Theme.h"

namespace TenvoEngine {

using Engine::Button, Engine::Handle;

DESCRIBE_COMPONENT(TabPanelController, Engine::Component)
    MEMBERS(tabButtons, tabContent)
    ACTION(TabPressed)
END

DESCRIBE_COMPONENT(HighlightTabPanelController, TabPanelController)
    MEMBERS(panel, canDeselectAllTabs, OnTabPressed)
END

DESCRIBE_COMPONENT(TabMark, Engine::Component)
    MEMBERS(SlideTime)
END

DESCRIBE_COMPONENT(UIReverseTabController, Engine::Component)
    MEMBERS(tabBtnReferences, tabBbtn)
END

// ---- TabPanelController ----

void TabPanelController::OnStart() {
    if (!_overrideDefault && !tabButtons.empty()) ChangeTab(0);
}

void TabPanelController::ChangeTab(int index) {
    // Both lookups come first because at() throws for a bad index, and nothing has changed by
    // then. It also means that tabContent needs an entry for each button, though that entry may be
    // empty.
    const Handle<Button> button = tabButtons.at(static_cast<size_t>(index));
    const Handle<Engine::Object> content = tabContent.at(static_cast<size_t>(index));
    _overrideDefault = true;
    // The content at this index is spared, so choosing the open tab again does not switch it off
    // and on.
    DeselectAllTabs(index);
    _selectedTab = index, _selectedButton = button, _selectedContent = content;
    if (_selectedButton) _selectedButton->SetInteractable(false);
    if (_selectedContent) _selectedContent->SetActive(true);
}

void TabPanelController::DeselectAllTabs(int index) {
    for (const Handle<Button>& button : tabButtons)
        if (button) button->SetInteractable(true);
    for (int i = 0; const Handle<Engine::Object>& content : tabContent)
        if (i++ != index && content) content->SetActive(false);
}

bool TabPanelController::IsTab(int index, const char* what) const {
    const int count = static_cast<int>(tabButtons.size());
    if (index >= 0 && index < count) return true;
    Core::LogError(fmt::format("TabOutOfBounds: Tried to {} tab at index {} when TabCount is {}", what, index, count));
    return false;
}

void TabPanelController::EnableTab(int index) {
    if (IsTab(index, "enable")) tabButtons[static_cast<size_t>(index)]->Object().SetActive(true);
}

void TabPanelController::DisableTab(int index) {
    if (!IsTab(index, "disable")) return;
    // The selection moves to a neighbour before the button goes: from tab 2 to 1, from tab 0 to 1.
    // A lone tab keeps its content open.
    if (index == _selectedTab) {
        if (index > 0) ChangeTab(index - 1);
        else if (tabButtons.size() >= 2) ChangeTab(1);
    }
    tabButtons[static_cast<size_t>(index)]->Object().SetActive(false);
}

void TabPanelController::DisableAllTabs() {
    for (const Handle<Button>& button : tabButtons)
        if (button) button->Object().SetActive(false);
}

// ---- HighlightTabPanelController ----

static void SetState(const Button& button, UIStateType type) {
    // A multi-state controller takes precedence and gets 1 for highlighted, 0 for anything else.
    // The two-state one takes the type itself.
    if (auto* states = button.Object().Get<MultiUIStateControllerEx>())
        states->UpdateUIState(type == UIStateType::Highlight ? 1 : 0);
    else if (auto* two = button.Object().Get<UIStateController>()) two->UpdateUIState(type);
}

// Replaces the base start, so the first tab is not opened by itself.
void HighlightTabPanelController::OnStart() {
    if (canDeselectAllTabs) DeselectAllTabs();
}

void HighlightTabPanelController::DeselectAllTabs() {
    // The base keeps its selected button after closing, so its look has to be reset here.
    if (SelectedButton()) SetState(*SelectedButton(), UIStateType::Normal);
    DeselectAllTabs(-1);
    // No tab has this index, so the next press opens a tab, even the one just closed.
    _currentTab = -1;
    if (panel) panel->SetActive(false);
}

void HighlightTabPanelController::ChangeTab(int index) {
    TabPanelController::ChangeTab(index);
    // The base locks the chosen button. Here it must stay usable, since a second press closes the
    // tab.
    if (SelectedButton()) SelectedButton()->SetInteractable(true);
}

void HighlightTabPanelController::TabPressed(int index) {
    Theme::PlaySound("RoomSelection");
    SetTabButtonState(UIStateType::Normal);
    TabPanelController::TabPressed(index);
    // ChangeTab has already run, so SelectedTab is the pressed one and _currentTab the one open
    // before. Pressing 2 from -1 opens it and stores 2; pressing 2 again finds them equal and
    // closes it; a third press opens it once more. OnTabPressed is raised in either case.
    if (canDeselectAllTabs && SelectedTab() == _currentTab) {
        DeselectAllTabs();
    } else {
        _currentTab = SelectedTab();
        if (SelectedButton()) SetState(*SelectedButton(), UIStateType::Highlight);
        if (panel) panel->SetActive(true);
    }
    OnTabPressed(index);
}

void HighlightTabPanelController::SetTabButtonState(UIStateType type) {
    for (const Handle<Button>& button : tabButtons)
        if (button) SetState(*button, type);
}

// ---- UIReverseTabController ----

void TabMark::LateUpdate() {
    const auto* tabs = Object().GetInParents<TabPanelController>();
    Engine::Button* button = tabs ? tabs->SelectedButton() : nullptr;
    // Positions are relative to the parent, so mark and button can only be compared under the same
    // one.
    if (!button || button->Object().Parent() != Object().Parent()) return;
    const Engine::Object* content = tabs->SelectedContent();
    const bool isOpen = !content || content->IsActiveSelf();  // some tabs can all be closed
    if (auto* line = Object().Get<Engine::Graphic>(); line && line->IsEnabled() != isOpen) line->SetEnabled(isOpen);
    const Engine::Placement& now = Object().Placement();
    if (_button != button) {
        // Where the mark stands now becomes the start, even in the middle of a slide, so it does
        // not jump. For the first button _part is 1, and the mark is placed without sliding.
        _from = {now.Position.x, now.Size.x};
        _slide.Stop();
        _part = _button ? 0 : 1;
        if (_button) _slide = Engine::Tween::Value(0, 1, SlideTime, [this](float part) { _part = part; }, &Object());
        _button = button;
    }
    // The button may grow or move meanwhile: texts change, and so do windows.
    const Engine::Rectangle& place = button->Object().Rectangle();
    // The rectangle is in the button's own space: at position 100 with an X of -40, the left edge
    // is 60.
    const float left = button->Object().Placement().Position.x + place.X;
    // x is the left edge and y the width. Halfway from (0, 80) to (100, 120) gives (50, 100).
    const Engine::Vector2 at = glm::mix(_from, Engine::Vector2(left, place.Width), _part);
    if (Engine::NearlyEqual(at, Engine::Vector2(now.Position.x, now.Size.x))) return;
    Object().SetPosition({at.x, now.Position.y, 0});
    Object().SetSize({at.y, now.Size.y});
}

void UIReverseTabController::EnableTabBtnAtIndex(int index, bool show) {
    if (index < 0 || index >= static_cast<int>(tabBtnReferences.size())) return;
    for (const auto* buttons : {&tabBtnReferences, &tabBbtn})
        if (index < static_cast<int>(buttons->size()) && buttons->at(static_cast<size_t>(index)))
            buttons->at(static_cast<size_t>(index))->SetActive(show);
}

}  // namespace TenvoEngine
