/*
 * Fills the three searchable lists from the loaded designs and passes a chosen entry on to the
 * scene. Each Entries override builds rows that carry their own action, so filtering, naming of
 * cells and selection are written once in TSelectionController. The actions hold plain pointers to
 * designs, which must stay loaded as long as the rows are in use.
 */
#include "Orvane2/Tools/TestGrid/SelectionLists.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "Core/Strings.h"
#include "Orvane2/Tools/TestGrid/TestGridSceneUIController.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

namespace Orvane2 {

using SharedModel::Asset, SharedModel::ShipDesign;

DESCRIBE_COMPONENT(TSelectionCellController, TenvoEngine::EnhancedScrollCell)
    MEMBERS(caption)
END

DESCRIBE(TSelectionController, TenvoEngine::RowDataDrivenPanel)
    MEMBERS(inputField)
    ACTION(OnValueChange)
END

DESCRIBE_COMPONENT(TGridSelectionController, TSelectionController)
END
DESCRIBE_COMPONENT(TShipModelSelectionController, TSelectionController)
END
DESCRIBE_COMPONENT(TDesignSelectionController, TSelectionController)
END

DESCRIBE_COMPONENT(GridSelectionMenuPanel, TenvoEngine::MenuPanel)
END
DESCRIBE_COMPONENT(ShipSelectionMenuPanel, TenvoEngine::MenuPanel)
END
DESCRIBE_COMPONENT(DesignSelectionMenuPanel, TenvoEngine::MenuPanel)
END

// ---- What all three do ----

void TSelectionController::OnStart() {
    GenericDataDrivenController::OnStart();
    // The first filling keeps the order of the design list; sorting by Order starts with the first
    // change of the search text.
    UpdateData(Entries());
}

void TSelectionController::OnValueChange() {
    // Starts from the full list each time, so that shortening the query brings entries back.
    std::vector<TSelectionData> found = Entries();
    // The search looks at Name and not at Caption: the "lv 3" that a hull shows in its row is not
    // searched.
    std::erase_if(found, [query = inputField->Value()](const TSelectionData& entry) {
        return !Core::ContainsIgnoreCase(entry.Name, query);
    });
    // Stable, so hulls of the same level stay in the order of the design list.
    std::ranges::stable_sort(found, {}, &TSelectionData::Order);
    UpdateData(std::move(found));
}

Engine::RowView* TSelectionController::GetCellView(int index) {
    Engine::RowView* const view = GenericDataDrivenController::GetCellView(index);
    // The base may give no view, and then there is nothing to name.
    if (view) view->Object().Name = fmt::format("{}[dataIndex: {}]", CellDatas()[index].Name, index);
    return view;
}

void TSelectionController::TellSelected(const TenvoEngine::Item& item) {
    // The scene is looked up among the parents, so the list must sit somewhere below a
    // TestGridSceneUIController.
    item.As<TSelectionData>().Choose(*Object().GetInParents<TestGridSceneUIController>());
}

// ---- Entries ----

std::vector<TSelectionData> TGridSelectionController::Entries() const {
    std::vector<TSelectionData> entries;
    for (const ShipDesign* const hull : ShipDesign::AllDesignsList()) {
        const std::string& name = hull->ShipDesignName.Value();
        entries.push_back({name,
                           fmt::format("{} lv {}", name, hull->ShipLevel),
                           {hull->ShipLevel, ""},
                           [hull](TestGridSceneUIController& scene) { scene.UpdateGrid(*hull); }});
    }
    return entries;
}

std::vector<TSelectionData> TShipModelSelectionController::Entries() const {
    std::vector<TSelectionData> entries;
    // With null already known, hulls without an asset are skipped by the same test as repeated
    // ones.
    std::set<const Asset*> known{nullptr};
    for (const ShipDesign* const hull : ShipDesign::AllDesignsList()) {
        const Asset* const asset = hull->AssetDesign();
        if (!known.insert(asset).second) continue;
        const std::string& name = asset->AssetDesignName.Value();
        // The first hull with this drawing stands for all that share it, and UpdateShip places the
        // drawing by the columns and rows of that hull.
        entries.push_back({name, name, {0, Core::Lower(name)}, [hull](TestGridSceneUIController& scene) {
                               scene.UpdateShip(*hull);
                           }});
    }
    return entries;
}

std::vector<TSelectionData> TDesignSelectionController::Entries() const {
    std::vector<TSelectionData> entries;
    for (const Asset* const asset : Asset::AllDesignsList()) {
        const std::string& name = asset->AssetDesignName.Value();
        entries.push_back({name, name, {0, Core::Lower(name)}, [asset](TestGridSceneUIController& scene) {
                               scene.UpdateAssetDesign(*asset);
                           }});
    }
    return entries;
}

}  // namespace Orvane2
