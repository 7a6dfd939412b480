#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Canvas/Layout.h"
#include "TenvoEngine/Lists/BasicScrollPanelController.h"

namespace TenvoEngine {

ENUM(HeaderType, Static = 0, Sticky = 1)

class ListHeader : public Engine::Component {
public:
    COMPONENT
};

// Makes and removes the headers of a list, and calls the action for each header that it made.
class ListHeaderControllerBase : public Engine::Component {
public:
    using HeaderAction = std::function<void(ListHeader&, int index)>;
    virtual void AddHeader(int index, int sectionIndex, std::string_view title, std::string_view secondTitle,
                           HeaderType type, const HeaderAction& action) {}
    virtual void ClearHeaders() {}
    COMPONENT
};

class SectionScrollCellController : public BaseScrollCellController {
public:
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

// Shows its cells in sections with headers, which are made anew with every reload.
class SectionScrollPanel : public BasicScrollPanel {
public:
    Engine::Handle<ListHeaderControllerBase> listHeaderController;
    Engine::TemplateLink sectionContainerTemplate;
    TenvoEngine::HeaderType headerType = HeaderType::Static;
    Engine::Padding padding;   // of the sections' layouts; all zero leaves that of the template
    Engine::Vector2 space{0};  // and so does this
    std::vector<Engine::Handle<Engine::Object>> sectionContainers;

    virtual int NumberOfSections() { return 0; }
    virtual std::string HeaderTitleAtSectionIndex(int index) { return {}; }
    virtual void ExtraActionForEachHeader(ListHeader& header, int index) {}
    virtual Engine::Vector2 CellSize() { return {92, 132.5f}; }
    virtual Engine::Object* AddExtraCellForSectionContainer(int index);
    bool IsPaddingChanged() const { return padding != Engine::Padding(); }
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    void ReloadCells(const ItemList& items) override;
    virtual int SectionOf(const Item& item) = 0;

private:
    void AddSection(int index);
};

template <class T>
class SectionScrollPanelController : public BasicScrollPanelController<T, SectionScrollPanel> {
public:
    virtual int SectionIndexForModel(const T& item) { return 0; }

private:
    int SectionOf(const Item& item) final { return SectionIndexForModel(item.As<T>()); }
};

// One titled section that holds its items itself.
class SectionLayoutPanel : public BasicScrollPanel, public IScrollPanelDataSource {
public:
    Engine::Handle<Engine::Label> sectionTitle;
    ItemList GetData(ScrollPanel&) override { return _viewModelDataCollection; }
    void OnWake() override { dataSource = this; }
    void OnStart() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    ItemList _viewModelDataCollection = ItemList::Empty();
};

template <class T>
class SectionLayout : public BasicScrollPanelController<T, SectionLayoutPanel> {
public:
    // The items show with the next reload.
    void Initialise(std::string_view title, std::vector<T> items) {
        this->sectionTitle->SetText(std::string(title));
        this->_viewModelDataCollection = std::move(items);
    }
    void UpdateUI(std::vector<T> items) {
        this->_viewModelDataCollection = std::move(items);
        this->SafeReloadData();
    }
};

}  // namespace TenvoEngine
