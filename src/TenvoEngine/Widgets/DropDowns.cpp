#include "TenvoEngine/Widgets/DropDowns.h"

#include <algorithm>

#include "Engine/Text/InterfaceText.h"

namespace TenvoEngine {

DESCRIBE(DropdownItem)
    MEMBERS(ItemName, ItemId, Image, IsDisabled)
END

DESCRIBE_COMPONENT(DropdownScrollListCell, GenericBasicDataDrivenCellController<DropdownItem>)
    MEMBERS(dropdownCellLabel, icon, frame)
END

DESCRIBE_COMPONENT(DropdownScrollListController, GenericBasicDataDrivenController<DropdownItem>)
END

DESCRIBE_COMPONENT(GenericDropdownController, Engine::Component)
    MEMBERS(dropdownScrollList, dropdownLabel, flyout, ItemSelect)
    ACTION(SetDropdownListShow)
    ACTION(ToggleDropdownListShow)
END

DESCRIBE_COMPONENT(DropDownListEx, GenericDropdownController)
    MEMBERS(Items, SelectFirstItemOnStart, icon, OnSelectionChanged)
    ACTION(Select)
END

static void ShowPicture(const Engine::Handle<Engine::Image>& image, const Core::Text& picture) {
    if (!image) return;
    image->Object().SetActive(!picture.IsNullOrEmpty());
    image->SetPicture(picture);
}

// ---- The list ----

void DropdownScrollListCell::UpdateUi(const DropdownItem& item, int) {
    dropdownCellLabel->SetText(item.ItemName);
    ShowPicture(icon, item.Image);
    if (auto* const control = Object().Get<Engine::Control>()) control->SetInteractable(!item.IsDisabled);
}

void DropdownScrollListCell::EnableSelectionUi(bool selected) {
    if (frame) frame->SetActive(selected);
}

void DropdownScrollListController::CellClicked(BaseScrollCellController& cell) {
    GenericBasicDataDrivenController::CellClicked(cell);
    if (const auto* const clicked = dynamic_cast<DropdownScrollListCell*>(&cell)) {
        const DropdownItem item = clicked->Data();  // the cell may get another one meanwhile
        OnCellSelect(item);
    }
}

// ---- GenericDropdownController ----

void GenericDropdownController::OnWake() {
    dropdownScrollList->OnCellSelect.Add([self = Engine::Handle<GenericDropdownController>(this)](const auto&) {
        if (self) self->Choose(self->dropdownScrollList->CurSelectedIndex);
    });
}

void GenericDropdownController::UpdateData(std::vector<DropdownItem> items) {
    dropdownScrollList->UpdateData(std::move(items));
}

void GenericDropdownController::SelectItem(const DropdownItem& item) {
    const auto found = std::ranges::find(Data(), item);
    if (found != Data().end()) Choose(static_cast<int>(found - Data().begin()));
}

void GenericDropdownController::Choose(int index) {
    const DropdownItem item = Data()[static_cast<size_t>(index)];
    if (std::exchange(dropdownScrollList->CurSelectedIndex, index) != index) dropdownScrollList->SafeReloadData();
    dropdownLabel->SetText(item.ItemName);
    ItemSelect(item);
}

// ---- DropDownListEx ----

void DropDownListEx::OnWake() {
    GenericDropdownController::OnWake();
    dropdownScrollList->OnCellSelect.Add([flyout = flyout](const auto&) {
        if (flyout) flyout->Close();
    });
    for (DropdownItem& item : Items) item.ItemName = Engine::InterfaceText(item.ItemName).Value();
    if (!Items.empty()) UpdateData(std::move(Items));
}

void DropDownListEx::OnStart() {
    if (SelectFirstItemOnStart && _selectedIndex < 0) Select(0);
}

const DropdownItem* DropDownListEx::SelectedItem() const {
    const bool exists = _selectedIndex >= 0 && _selectedIndex < static_cast<int>(Data().size());
    return exists ? &Data()[static_cast<size_t>(_selectedIndex)] : nullptr;
}

void DropDownListEx::Select(int index) {
    if (index >= 0 && index < static_cast<int>(Data().size())) Choose(index);
}

void DropDownListEx::AddItem(DropdownItem item) {
    std::vector<DropdownItem> items(Data().begin(), Data().end());
    items.push_back(std::move(item));
    UpdateData(std::move(items));
}

void DropDownListEx::RemoveItem(const DropdownItem& item) {
    std::vector<DropdownItem> items(Data().begin(), Data().end());
    if (const auto found = std::ranges::find(items, item); found != items.end()) items.erase(found);
    UpdateData(std::move(items));
}

void DropDownListEx::Choose(int index) {
    const bool isNew = std::exchange(_selectedIndex, index) != index;
    ShowPicture(icon, SelectedItem()->Image);
    GenericDropdownController::Choose(index);
    if (isNew) OnSelectionChanged(index);
}

}  // namespace TenvoEngine
