#pragma once
#include "TenvoEngine/Panels/MenuPanel.h"

namespace TenvoEngine {

// The open panels from the lowest to the top, each under the name of its template. The top one has the focus. Panels
// whose objects are gone have left without a word.
class HierarchyController {
public:
    static void AddToHierarchy(std::string name, MenuPanel& panel);
    static void RemoveFromHierarchy(MenuPanel& panel);
    static void RemoveTopHierarchyElement();
    template <class T>
    static std::vector<Engine::Handle<T>> GetHierarchyElements() {
        std::vector<Engine::Handle<T>> found;
        for (const auto& [name, panel] : Present())
            if (T* match = dynamic_cast<T*>(panel.TryGet())) found.push_back(match);
        return found;
    }
    static int NumberOfElementsInHierarchy() { return static_cast<int>(Present().size()); }
    static bool HierarchyContainsKey(std::string_view name);
    static MenuPanel* GetTopHierarchyElement();
    static Core::Text GetTopHierarchyName();  // absent when there is none

private:
    using Element = std::pair<std::string, Engine::Handle<MenuPanel>>;
    static std::vector<Element>& Present();
};

// Opens, closes and hides panels, and tells the scene which one is visible.
class MenuPanelController {
public:
    inline static bool AllowMenuPanelOpening = true;

    // Null when nothing opened: panels are not allowed now, the class has no template, or one of its name is open
    // already and no second one was wanted.
    static MenuPanel* OpenMenuPanel(const MenuPanelClass& panel, MenuPanelContainer& container, bool allowDuplicate);
    template <class T>
    static T* OpenMenuPanel(MenuPanelContainer& container, bool allowDuplicate = false) {
        return dynamic_cast<T*>(OpenMenuPanel(ClassOf<T>(), container, allowDuplicate));
    }
    template <class T>
    static T* ReplaceWithMenuPanel(MenuPanelContainer& container, bool allowDuplicate = false) {
        if (!AllowMenuPanelOpening) return nullptr;
        for (const auto& panel : HierarchyController::GetHierarchyElements<MenuPanel>())
            if (panel) panel->CloseMenu();
        return OpenMenuPanel<T>(container, allowDuplicate);
    }
    // Puts it on the stack without showing it.
    static MenuPanel* CreateMenuPanel(const MenuPanelClass& panel, MenuPanelContainer& container);

    template <class T>
    static void CloseMenuPanel() {
        for (const auto& panel : HierarchyController::GetHierarchyElements<T>())
            if (panel) panel->CloseMenu();
    }
    static void CloseAllMenuPanels(AnimationMode mode);
    static void CloseAllMenuPanels();  // as the lowest one closes
    static void GoBack();

    template <class T>
    static T* GetOpenMenuPanelOfType() {
        const auto open = HierarchyController::GetHierarchyElements<T>();
        return open.empty() ? nullptr : open.front().TryGet();
    }
    static bool IsMenuPanelOpen();
    static bool IsLastMenuPanel() { return HierarchyController::NumberOfElementsInHierarchy() < 2; }
    static MenuPanel* GetVisibleMenuPanel() { return HierarchyController::GetTopHierarchyElement(); }
    static MenuPanel* GetRootMenuPanel() { return GetOpenMenuPanelOfType<MenuPanel>(); }
    static bool IsChildMenuPanel(const MenuPanel& panel);
    static int CurrentFullScreenMenuPanelCount();
    static bool IsWorldCovered();  // the topmost full-screen panel lets nothing through

    // Hides what lies below a panel that covers everything, and the parents of sub-panels.
    static void CalculateCulling(const MenuPanel& panel);

private:
    template <class T>
    static MenuPanelClass ClassOf() {
        return {Engine::ComponentClassOf<T>.Name(), T::TemplatePath};
    }
};

}  // namespace TenvoEngine
