#pragma once
#include "Engine/Object.h"
#include "TenvoEngine/Lists/ItemList.h"

// Every list, grid and table of the game is a scroll panel: it asks its source for the items, filters them, and shows a
// cell for each one in sight. What the panels do stands in plain classes that know no item's type. A screen derives
// from the thin template that gives them one:
//
//     class MailList : public GenericBasicDataDrivenController<Mail> {
//         COMPONENT
//     };
//     class MailCell : public GenericBasicDataDrivenCellController<Mail> {
//         void UpdateUi(const Mail& mail, int index) override { sender->SetText(mail.Sender); }
//         ...
//     };
//
//     mails->UpdateData(user.Mails);
namespace TenvoEngine {

class ScrollPanel;

struct IScrollPanelDataSource {
    virtual ~IScrollPanelDataSource() = default;
    virtual ItemList GetData(ScrollPanel& panel) = 0;  // may be no list at all
};

// Says which items of a list are shown. The base shows all.
class FilterControllerBase : public Engine::Component {
public:
    std::function<void()> FiltersChangedDelegate;  // reloads the panel that used the filter last
    void TellFiltersChanged() const;
    virtual ItemList RunFilter(const ItemList& items) { return items; }
    COMPONENT
};

// On the root of a cell's template.
class BaseScrollCellController : public Engine::Component {
public:
    using SimpleClickedDelegate = std::function<void(BaseScrollCellController&)>;
    SimpleClickedDelegate ClickedDelegate;  // set by the panel
    bool interactable = true;               // or else it ignores clicks

    virtual void UpdateCell(const Item& item, int index) {}
    virtual void CellClicked();
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

// What all panels share.
class ScrollPanel : public Engine::Component {
public:
    Engine::Handle<Engine::Object> emptyUi;  // shown while the list is empty
    Engine::Handle<FilterControllerBase> filterController;
    Engine::Handle<IScrollPanelDataSource> dataSource;

    bool Initialized() const { return _init; }  // has started; nothing is shown before
    // Call it after the data changed. False, and no change, when there is nothing to ask or no list.
    virtual bool SafeReloadData();
    virtual void ReloadData();
    virtual ItemList ProcessFilters(const ItemList& items);

    void OnStart() override { _init = true; }
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    virtual void ReloadCells(const ItemList& items) = 0;  // that passed the filter

private:
    bool _init = false;
};

// In this template and in those that derive from it, Panel is the class that does the work.
template <class T, class Panel>
class BaseScrollPanelController : public Panel {
public:
    bool CheckFilter(const T& item) { return this->ProcessFilters(std::vector{item}).Count() > 0; }
};

}  // namespace TenvoEngine
