/*
 * Keeps the open menu panels in one static list, lowest first, and builds, shows, hides and closes
 * them by way of it. Opening checks the permission and the duplicates, instantiates the template
 * in its container, pushes the panel and then shows it. Going back closes the top panel and, if
 * that is a sub-panel, first brings back the one below. Hiding works by alpha alone, so a hidden
 * panel keeps its place on the stack. Loops over the panels run on a copied list of handles, so a
 * panel that closes meanwhile does not disturb them.
 */
#include "TenvoEngine/Panels/MenuPanelController.h"

#include <algorithm>
#include <ranges>

#include "Core/Log.h"
#include "Engine/Animator.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Sides.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace TenvoEngine {

using Engine::Handle, Engine::Object;

// What cannot be seen is not touched either.
static void SetAlpha(const MenuPanel& panel, float alpha) {
    // The group is added on first use, so a template needs none of its own.
    auto& group = panel.Object().GetOrAdd<Engine::CanvasGroup>();
    group.SetAlpha(alpha);
    group.BlocksTouches = alpha > 0;
}

// ---- The stack ----

std::vector<HierarchyController::Element>& HierarchyController::Present() {
    // Each access first drops the entries whose panel is gone. The reference stays good because
    // the list is static, but a later call may erase entries, so hold no iterator across one.
    static std::vector<Element> hierarchy;
    std::erase_if(hierarchy, [](const Element& element) { return !element.second; });
    return hierarchy;
}

void HierarchyController::AddToHierarchy(std::string name, MenuPanel& panel) {
    // The new panel is not on the list while the loop runs, so it keeps the focus it just got.
    // Pushed first, it would lose it again.
    panel.SetIsFocused(true);
    for (const Handle<MenuPanel>& other : GetHierarchyElements<MenuPanel>())
        if (other && other->IsFocused()) other->SetIsFocused(false);
    Present().emplace_back(std::move(name), &panel);
}

void HierarchyController::RemoveFromHierarchy(MenuPanel& panel) {
    panel.SetIsFocused(false);
    std::vector<Element>& hierarchy = Present();
    const auto found = std::ranges::find(hierarchy, Handle<MenuPanel>(&panel), &Element::second);
    if (found != hierarchy.end()) {
        // Erased before the panel is told, so RemovedFromHierarchy finds the stack without it. A
        // panel that was not on the stack gets no such call.
        hierarchy.erase(found);
        panel.RemovedFromHierarchy();
    }
    if (MenuPanel* top = GetTopHierarchyElement()) top->SetIsFocused(true);
}

void HierarchyController::RemoveTopHierarchyElement() {
    if (MenuPanel* top = GetTopHierarchyElement()) RemoveFromHierarchy(*top);
}

bool HierarchyController::HierarchyContainsKey(std::string_view name) {
    return std::ranges::any_of(Present(), [&](const Element& element) { return element.first == name; });
}

MenuPanel* HierarchyController::GetTopHierarchyElement() {
    return Present().empty() ? nullptr : Present().back().second.TryGet();
}

Core::Text HierarchyController::GetTopHierarchyName() {
    return Present().empty() ? Core::Text() : Core::Text(Present().back().first);
}

// ---- Opening ----

MenuPanel* MenuPanelController::OpenMenuPanel(const MenuPanelClass& panel, MenuPanelContainer& container,
                                              bool allowDuplicate) {
    if (!AllowMenuPanelOpening) return nullptr;
    if (!panel.TemplatePath) {
        Core::LogError("Tried to present MenuPanel:" + std::string(panel.Name) +
                       " without a MenuPanelAttribute defined.");
        return nullptr;
    }
    // The key is the template path, not the class name, so two classes that share a template count
    // as duplicates.
    if (!allowDuplicate && HierarchyController::HierarchyContainsKey(panel.TemplatePath)) return nullptr;
    MenuPanel* const opened = CreateMenuPanel(panel, container);
    if (!opened) return nullptr;
    opened->Object().SetActive(true);
    opened->ShowMenu();
    return opened;
}

// A class that the engine knows by name goes to LoadOrMake along with the path; for others the
// path alone must do. A TemplatePath of "Shop" becomes "MenuPanelPrefabs/Shop".
static const Engine::Template* TemplateOf(const MenuPanelClass& panel) {
    const std::string path = "MenuPanelPrefabs/" + std::string(panel.TemplatePath);
    const Engine::ComponentClass* const component = Engine::FindComponentClass(panel.Name);
    return component ? Engine::Template::LoadOrMake(path, *component) : Engine::Template::Load(path);
}

MenuPanel* MenuPanelController::CreateMenuPanel(const MenuPanelClass& panelClass, MenuPanelContainer& container) {
    if (!AllowMenuPanelOpening) return nullptr;
    const Engine::Template* const source = TemplateOf(panelClass);
    // Read from the template before anything is instantiated, because shouldRespectSafeArea
    // decides which parent the new panel gets.
    const auto* const prototype = source ? source->Root().Get<MenuPanel>() : nullptr;
    if (!prototype) return nullptr;
    Object* safeArea = nullptr;
    if (prototype->shouldRespectSafeArea && container.safeAreaContainer)
        safeArea = &container.safeAreaContainer->Instantiate(&container.Object());
    auto& panel = source->Instantiate<MenuPanel>(safeArea ? safeArea : &container.Object());
    panel.parentContainer = safeArea;
    panel.Object().Add<Engine::ChangesSides>();

    // Must come before AddToHierarchy. After it, GetVisibleMenuPanel would return the new panel,
    // which would then hide itself.
    if (panel.SubMenuPanel)
        if (const MenuPanel* below = GetVisibleMenuPanel()) {
            // A fade that still runs would show it again.
            if (auto* animator = below->Object().Get<Engine::Animator>()) animator->Finish();
            SetAlpha(*below, 0);
        }
    HierarchyController::AddToHierarchy(panelClass.TemplatePath, panel);
    if (panel.shouldAutoResize) {
        panel.Object().SetScale(Engine::Vector3(1));
        // A panel 800 high starts at y = -800, one whole height away from 0.
        panel.Object().SetPosition({0, -panel.Object().Rectangle().Height, 0});
    }
    return &panel;
}

// ---- Closing ----

void MenuPanelController::CloseAllMenuPanels(AnimationMode mode) {
    for (const Handle<MenuPanel>& panel : HierarchyController::GetHierarchyElements<MenuPanel>()) {
        // Closing one panel may have destroyed another that is still in the copied list.
        if (!panel) continue;
        panel->animationMode = mode;
        panel->CloseMenu();
    }
}

void MenuPanelController::CloseAllMenuPanels() {
    if (const MenuPanel* lowest = GetRootMenuPanel()) CloseAllMenuPanels(lowest->animationMode);
}

void MenuPanelController::GoBack() {
    const auto panels = HierarchyController::GetHierarchyElements<MenuPanel>();
    if (panels.empty()) {
        if (auto* scene = GameSceneController::CurrentUIController())
            scene->UIMenuVisible(false, UIEvent::Closed, nullptr);
        return;
    }
    MenuPanel& top = *panels.back();
    // With the stack [A, B] and B a sub-panel, A at index 0 is brought back. A sub-panel that
    // stands alone has nothing below it and just closes. The flag is set before CloseMenu, so it
    // can be read there.
    top.IsPanelClosedByGoBackFlag = top.SubMenuPanel && panels.size() >= 2;
    if (top.IsPanelClosedByGoBackFlag) {
        MenuPanel& below = *panels[panels.size() - 2];
        SetAlpha(below, 1);
        // It is shown again where it stands.
        const bool resizes = std::exchange(below.shouldAutoResize, false);
        const bool animates = std::exchange(below.shouldUseEngineAnimator, false);
        // Both switches are off only during this call and get their old values back right after
        // it. The top panel is still on the stack here.
        below.ShowMenu();
        below.shouldAutoResize = resizes, below.shouldUseEngineAnimator = animates;
    }
    top.CloseMenu();
}

// ---- Questions ----

bool MenuPanelController::IsMenuPanelOpen() {
    return std::ranges::any_of(HierarchyController::GetHierarchyElements<MenuPanel>(),
                               [](const Handle<MenuPanel>& panel) { return panel->IsShown(); });
}

bool MenuPanelController::IsChildMenuPanel(const MenuPanel& panel) {
    // With [A, B], B is a child and A is not. A panel that stands alone is never one.
    return !IsLastMenuPanel() && GetRootMenuPanel() != &panel;
}

int MenuPanelController::CurrentFullScreenMenuPanelCount() {
    return static_cast<int>(std::ranges::count_if(HierarchyController::GetHierarchyElements<MenuPanel>(),
                                                  [](const Handle<MenuPanel>& panel) { return panel->IsFullScreen; }));
}

bool MenuPanelController::IsWorldCovered() {
    // The first full-screen panel from the top decides alone: if it has no blocker, the answer is
    // false even when a full-screen panel further down has one.
    for (const Handle<MenuPanel>& one : HierarchyController::GetHierarchyElements<MenuPanel>() | std::views::reverse)
        if (one->IsFullScreen) return one->shouldShowBlocker;
    return false;
}

void MenuPanelController::CalculateCulling(const MenuPanel& panel) {
    if (!panel.IsShown() && !GetVisibleMenuPanel()) return;
    // Going down from the top, isCulled sticks once set, while isBelowSubPanel counts for the next
    // panel only. With [A, B, C], where only C is a sub-panel and none culls, C gets 1, B gets 0
    // and A gets 1. If C culls, both A and B get 0.
    bool isCulled = false, isBelowSubPanel = false;
    for (const Handle<MenuPanel>& one : HierarchyController::GetHierarchyElements<MenuPanel>() | std::views::reverse) {
        SetAlpha(*one, isCulled || isBelowSubPanel ? 0 : 1);
        isCulled |= one->shouldTriggerCull;
        isBelowSubPanel = one->SubMenuPanel;
    }
}

}  // namespace TenvoEngine
