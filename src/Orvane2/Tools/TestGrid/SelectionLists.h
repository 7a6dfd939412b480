/*
 * Separates what a row does from how a list works: the entry holds the text, the sort key and the
 * call to make on the scene. TSelectionController fills, filters and reports through the virtual
 * Entries, so a new list needs little more than an override of it. The panel classes add only the
 * path of their template.
 */
#pragma once
#include "TenvoEngine/Lists/GenericDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

// What the test grid can show: three long lists, which can be searched. They differ only in their entries.
namespace Orvane2 {

// A declaration is enough, since the scene appears here only as a reference in a function type.
class TestGridSceneUIController;

struct TSelectionData {
    std::string Name, Caption;
    // Compared number first, then text: level 3 comes before level 10, which a comparison as text
    // would reverse. Entries that all have 0 are sorted by the text alone.
    std::pair<int, std::string> Order;  // of what a search found
    std::function<void(TestGridSceneUIController&)> Choose;
};

class TSelectionCellController : public TenvoEngine::GenericDataDrivenCellController<TSelectionData> {
public:
    Engine::Handle<Engine::Label> caption;
    COMPONENT

protected:
    void UpdateUi(const TSelectionData& entry) override { caption->SetText(entry.Caption); }
};

class TSelectionController : public TenvoEngine::GenericDataDrivenController<TSelectionData> {
public:
    Engine::Handle<Engine::TextField> inputField;
    void OnValueChange();
    void OnStart() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    // Called at the start and again for each change of the search text, so it must return the
    // whole list, unfiltered.
    virtual std::vector<TSelectionData> Entries() const = 0;
    Engine::RowView* GetCellView(int index) override;
    void TellSelected(const TenvoEngine::Item& item) override;
};

class TGridSelectionController : public TSelectionController {
public:
    COMPONENT

protected:
    std::vector<TSelectionData> Entries() const override;  // all hulls
};

class TShipModelSelectionController : public TSelectionController {
public:
    COMPONENT

protected:
    std::vector<TSelectionData> Entries() const override;  // each drawing of a hull once
};

class TDesignSelectionController : public TSelectionController {
public:
    COMPONENT

protected:
    std::vector<TSelectionData> Entries() const override;  // all assets
};

class GridSelectionMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "Tools/GridSelectionMenuPanel";
    COMPONENT
};

class ShipSelectionMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "Tools/ShipSelectionMenuPanel";
    COMPONENT
};

class DesignSelectionMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "Tools/DesignSelectionMenuPanel";
    COMPONENT
};

}  // namespace Orvane2
