#pragma once
#include "Orvane2/Tools/TestGrid/TGridCreation.h"
#include "Orvane2/Tools/ToolScene.h"

namespace SharedModel {
struct Asset;
}

namespace Orvane2 {

// Looks at the cells of any hull, and at any drawing of a hull or other asset over them.
class TestGridSceneUIController : public ToolScreen {
public:
    Engine::Handle<TGridCreation> tGridCreation;
    Engine::Handle<Engine::Label> shipDesignSelectionTitle, GRID_MODE_TEXT;
    Engine::Handle<Engine::Object> shipBaseEntity, assetContainer;

    void UpdateGrid(const SharedModel::ShipDesign& hull);
    // Of a ship and another asset, only what was chosen last shows.
    void UpdateShip(const SharedModel::ShipDesign& hull);
    void UpdateAssetDesign(const SharedModel::Asset& asset);
    void CleanCurrentAsset();

    void GridSelectionClicked();
    void ShipSelectionClicked();
    void DesignSelectionClicked();
    void BuildGridModelClick();
    void ExportGridModelClicked() { Export(); }
    void ExportAllGridModelClicked() { ScheduleToMakeFBX(); }
    COMPONENT

private:
    Engine::Operation<std::string> ExportGridModel(const SharedModel::ShipDesign& hull);  // tells the file
    Engine::Routine Export();
    Engine::Routine ScheduleToMakeFBX();  // exports all
    void ShowGrid(const SharedModel::ShipDesign& hull, int mode);
    Engine::Routine Show(const SharedModel::Asset* asset, Engine::Handle<Engine::Object> parent, std::string whyNot);

    const SharedModel::ShipDesign* _currentSelectDesign = nullptr;
    int GRID_MODE = 0;  // flat; 1: with cubes
    Engine::Handle<Engine::Object> _currentAsset;
    Engine::Routine _loading;
};

}  // namespace Orvane2
