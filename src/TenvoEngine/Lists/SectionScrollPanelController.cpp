/*
 * Builds a list whose cells are grouped under headers. A reload empties the panel, makes a header
 * and a container for each section, then shows every item and moves its cell into the container
 * that SectionOf picks. Containers are found by their place in sectionContainers, so they must be
 * added in section order before the first cell is shown.
 */
#include "TenvoEngine/Lists/SectionScrollPanelController.h"

namespace TenvoEngine {

using Engine::Vector2;

DESCRIBE_COMPONENT(ListHeader, Engine::Component)
END

DESCRIBE_COMPONENT(ListHeaderControllerBase, Engine::Component)
END

DESCRIBE(SectionScrollCellController, BaseScrollCellController)
END

DESCRIBE(SectionScrollPanel, BasicScrollPanel)
    MEMBERS(listHeaderController, sectionContainerTemplate, headerType, padding, space)
END

DESCRIBE(SectionLayoutPanel, BasicScrollPanel)
    MEMBER(sectionTitle)
END

void SectionScrollPanel::ReloadCells(const ItemList& items) {
    ClearAllCells();
    if (listHeaderController) listHeaderController->ClearHeaders();
    sectionContainers.clear();
    for (int i = 0, count = NumberOfSections(); i < count; ++i) AddSection(i);
    ForEach(items, [&](int i) {
        const Engine::Handle<Engine::Object> cell = &ShowItem(items[i], true);
        // SectionOf must give an index from 0 to NumberOfSections() - 1, as at() throws on any
        // other.
        if (cell) cell->SetParent(sectionContainers.at(static_cast<size_t>(SectionOf(items[i]))).TryGet(), true);
    });
}

void SectionScrollPanel::AddSection(int index) {
    if (listHeaderController)
        listHeaderController->AddHeader(
            -1, index, HeaderTitleAtSectionIndex(index), {}, headerType,
            [panel = Engine::Handle<SectionScrollPanel>(this)](ListHeader& header, int headerIndex) {
                // The action may be called after the panel is gone, so it holds a handle and then
                // does nothing.
                if (panel) panel->ExtraActionForEachHeader(header, headerIndex);
            });
    Engine::Object& container = sectionContainerTemplate->Instantiate(contentContainer.TryGet());
    const bool isSpaceChanged = !Engine::NearlyEqual(space, Vector2(0));
    if (auto* group = container.Get<Engine::LayoutGroup>(); group && IsPaddingChanged()) group->Padding = padding;
    if (auto* grid = container.Get<Engine::GridLayout>()) {
        grid->CellSize = CellSize();
        if (isSpaceChanged) grid->Spacing = space;
    }
    // A stack has one direction, so of the space just x counts here.
    if (auto* stack = container.Get<Engine::StackLayout>(); stack && isSpaceChanged) stack->Spacing = space.x;
    sectionContainers.push_back(&container);
}

Engine::Object* SectionScrollPanel::AddExtraCellForSectionContainer(int index) {
    // An index without a section gives null instead of throwing.
    return index >= 0 && index < static_cast<int>(sectionContainers.size())
               ? sectionContainers[static_cast<size_t>(index)].TryGet()
               : nullptr;
}

void SectionLayoutPanel::OnStart() {
    BasicScrollPanel::OnStart();
    SafeReloadData();
}

}  // namespace TenvoEngine
