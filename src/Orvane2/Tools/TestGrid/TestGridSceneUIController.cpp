/*
 * Runs the test grid: the menus open selection lists, whose entries call back into UpdateGrid,
 * UpdateShip or UpdateAssetDesign. The first shows the cells of a hull and remembers it for
 * switching between flat and cubes and for the export. The other two load a drawing in a routine,
 * and _loading and _currentAsset see to it that a new choice replaces the former one. Exports go
 * through the same grid on screen, one hull at a time.
 */
#include "Orvane2/Tools/TestGrid/TestGridSceneUIController.h"

#include <fmt/format.h>

#include "Core/Log.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Effects/FactureHelper.h"
#include "Orvane2/Tools/TestGrid/SelectionLists.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/DataHandler.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using SharedModel::AssetType, SharedModel::ShipDesign;
using TenvoEngine::MenuPanelController;

DESCRIBE_COMPONENT(TestGridSceneUIController, ToolScreen)
    MEMBERS(tGridCreation, shipDesignSelectionTitle, GRID_MODE_TEXT, shipBaseEntity, assetContainer)
    ACTION(GridSelectionClicked)
    ACTION(ShipSelectionClicked)
    ACTION(DesignSelectionClicked)
    ACTION(BuildGridModelClick)
    ACTION(ExportGridModelClicked)
    ACTION(ExportAllGridModelClicked)
END

void TestGridSceneUIController::GridSelectionClicked() { OpenMenuPanel<GridSelectionMenuPanel>({}, true); }
void TestGridSceneUIController::ShipSelectionClicked() { OpenMenuPanel<ShipSelectionMenuPanel>({}, true); }
void TestGridSceneUIController::DesignSelectionClicked() { OpenMenuPanel<DesignSelectionMenuPanel>({}, true); }

// ---- Cells ----

void TestGridSceneUIController::UpdateGrid(const ShipDesign& hull) {
    MenuPanelController::CloseAllMenuPanels();
    // A newly chosen hull starts flat, whatever mode the last one was in.
    ShowGrid(hull, 0);
    shipDesignSelectionTitle->SetText(
        fmt::format("{} Col: {} Row: {}", hull.ShipDesignName.Value(), hull.Columns, hull.Rows));
}

void TestGridSceneUIController::BuildGridModelClick() {
    // Switches 0 to 1 and 1 to 0 for the same hull; before a hull is chosen the click does
    // nothing.
    if (_currentSelectDesign) ShowGrid(*_currentSelectDesign, 1 - GRID_MODE);
}

void TestGridSceneUIController::ShowGrid(const ShipDesign& hull, int mode) {
    // This may throw, so it comes first: the text, the hull and the mode then still fit the grid
    // that is shown.
    tGridCreation->LoadGridWithShipDesign(hull, mode == 1);
    // The text names the mode that the next click leads to, not the present one.
    GRID_MODE_TEXT->SetText(mode == 1 ? "2D Grid" : "3D Grid");
    _currentSelectDesign = &hull;
    GRID_MODE = mode;
}

// ---- The cubes, for other programs ----

// As a text that all programs for models read. They look at it from the other side.
static std::string ToObj(const Engine::Mesh& mesh) {
    std::string text;
    // Negating z mirrors the model, which would turn its faces inside out, so the faces below swap
    // their last two corners. The format counts from 1: the triangle 0, 1, 2 becomes "f 1 3 2".
    for (const Engine::Vector3& corner : mesh.Corners)
        text += fmt::format("v {} {} {}\n", corner.x, corner.y, -corner.z);
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3)
        text += fmt::format("f {} {} {}\n", mesh.Indices[i] + 1, mesh.Indices[i + 2] + 1, mesh.Indices[i + 1] + 1);
    return text;
}

Engine::Operation<std::string> TestGridSceneUIController::ExportGridModel(const ShipDesign& hull) {
    // Sets the title and closes the menus, but leaves the grid flat; the second call then builds
    // the cubes.
    UpdateGrid(hull);
    ShowGrid(hull, 1);
    co_await Engine::NextFrame();  // now they are one mesh
    // Front is the "Field" object, which exists only because the cubes were asked for above.
    const Engine::Object& field = *tGridCreation->cubeContainer->Children().front();
    // The joined mesh is told from a single cube by its size: 10 open cells have 240 corners
    // against 24. If no renderer is found, the file is written empty.
    const auto* const model = VertexHelper::GetChildMeshRendererWithMostVertices(field);
    const std::string file = fmt::format("{}/GridModels/{}.obj", TenvoEngine::SaveManager::persistentDataPath(),
                                         tGridCreation->cubeContainer->Name);
    TenvoEngine::DataHandler::SaveText(file, model ? ToObj(*FactureHelper::GetMesh(model->Object())) : "");
    co_return file;
}

Engine::Routine TestGridSceneUIController::Export() {
    if (_currentSelectDesign)
        TenvoEngine::AlertController::ShowBasicAlert("Export", co_await ExportGridModel(*_currentSelectDesign));
}

Engine::Routine TestGridSceneUIController::ScheduleToMakeFBX() {
    std::string last;
    // Works on a copy of the list, because each export waits for a frame and the list could change
    // in the meantime, which would break the loop.
    for (const ShipDesign* const hull : std::vector(ShipDesign::AllDesignsList())) {
        Core::Log(Core::LogLevel::Info, "Go to next: " + hull->ShipDesignName.Value());
        last = co_await ExportGridModel(*hull);
    }
    // Shows the path of the last file only; it is empty if there were no hulls.
    TenvoEngine::AlertController::ShowBasicAlert("Export all", last);
}

// ---- Drawings ----

void TestGridSceneUIController::CleanCurrentAsset() {
    // Stopped first, so that a load still under way cannot put its model in after the old one is
    // gone.
    _loading.Stop();
    if (_currentAsset) _currentAsset->Destroy();
}

// The parent and the text are taken by value, since the routine goes on after its caller has
// returned.
Engine::Routine TestGridSceneUIController::Show(const Asset* asset, Engine::Handle<Engine::Object> parent,
                                                std::string whyNot) {
    const std::shared_ptr<Model> model = co_await LoadAssetByAssetDesign<Model>(asset);
    // A failed load is recognised by the default holder that comes back in place of a model.
    if (model != GetDefaultAssetHolder<Model>()) _currentAsset = &PlaceIn(*parent, *model);
    else TenvoEngine::AlertController::ShowBasicAlert("Can't load asset", whyNot);
}

void TestGridSceneUIController::UpdateShip(const ShipDesign& hull) {
    MenuPanelController::CloseAllMenuPanels();
    CleanCurrentAsset();
    const Asset* const asset = hull.AssetDesign();
    // The drawing begins at the corner of its first cell, and its side is open.
    constexpr float Cell = ShipGridCell::GridWidth;
    // Moves from the middle of the hull to the middle of its upper left cell: 5 columns and 3 rows
    // give 2 cells to the left and 1 up.
    shipBaseEntity->SetPosition(Engine::Vector3(1 - hull.Columns, hull.Rows - 1, 0) * (Cell / 2));
    // The routine is kept so that the next choice can stop it.
    _loading = Show(asset, shipBaseEntity, WhyMissing(asset->AssetDesignName));
}

void TestGridSceneUIController::UpdateAssetDesign(const Asset& asset) {
    MenuPanelController::CloseAllMenuPanels();
    CleanCurrentAsset();
    const std::string& name = asset.AssetDesignName.Value();
    // For other types of asset the old drawing is cleared and nothing is loaded.
    if (asset.AssetType == AssetType::Sprite) _loading = Show(&asset, assetContainer, WhyMissing(name));
    if (asset.AssetType == AssetType::EngineModel)
        _loading =
            Show(&asset, assetContainer, "No asset found with this asset design. Plz double check data of !" + name);
}

}  // namespace Orvane2
