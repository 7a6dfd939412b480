#pragma once
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Widgets/Flyout.h"

// A choice of one thing out of a few that have names.
namespace TenvoEngine {

struct DropdownItem {
    std::string ItemName, ItemId;
    Core::Text Image;  // the path of a picture
    bool IsDisabled = false;
    bool operator==(const DropdownItem&) const = default;
    RECORD
};

class DropdownScrollListCell : public GenericBasicDataDrivenCellController<DropdownItem> {
public:
    Engine::Handle<Engine::Label> dropdownCellLabel;
    Engine::Handle<Engine::Image> icon;
    Engine::Handle<Engine::Object> frame;  // around the chosen one
    COMPONENT

protected:
    void UpdateUi(const DropdownItem& item, int index) override;
    void EnableSelectionUi(bool selected) override;
};

class DropdownScrollListController : public GenericBasicDataDrivenController<DropdownItem> {
public:
    Core::Event<const DropdownItem&> OnCellSelect;
    void CellClicked(BaseScrollCellController& cell) override;
    COMPONENT
};

// A label with a list. The list stays open after a choice: those who hear of the choice may close it.
class GenericDropdownController : public Engine::Component {
public:
    Engine::Handle<DropdownScrollListController> dropdownScrollList;
    Engine::Handle<Engine::Label> dropdownLabel;
    Engine::Handle<Flyout> flyout;
    Engine::Signal<const DropdownItem&> ItemSelect;

    void UpdateData(std::vector<DropdownItem> items);
    void SelectItem(const DropdownItem& item);  // nothing when the list lacks it
    void SetDropdownListShow(bool show) { flyout->Show(show); }
    void ToggleDropdownListShow() { flyout->Toggle(); }

    void OnWake() override;
    COMPONENT

protected:
    std::span<const DropdownItem> Data() const { return dropdownScrollList->CellDatas(); }
    virtual void Choose(int index);
};

// The same with a face that shows the picture of the choice. It tells of changes by their index, and closes with each
// choice.
class DropDownListEx : public GenericDropdownController {
public:
    std::vector<DropdownItem> Items;  // that a template gives
    bool SelectFirstItemOnStart = false;
    Engine::Handle<Engine::Image> icon;
    Engine::Signal<int> OnSelectionChanged;

    const DropdownItem* SelectedItem() const;  // null before the first choice
    void Select(int index);
    void AddItem(DropdownItem item);
    void RemoveItem(const DropdownItem& item);
    void RefreshItems(std::vector<DropdownItem> items) { UpdateData(std::move(items)); }
    void ResetItems() { UpdateData({}); }

    void OnWake() override;
    void OnStart() override;
    COMPONENT

protected:
    void Choose(int index) override;

private:
    int _selectedIndex = -1;
};

}  // namespace TenvoEngine
