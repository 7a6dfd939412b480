#include "Orvane2/Lobby/LobbyShipSelectPanel.h"

#include <utility>

#include "Core/Strings.h"
#include "Engine/Canvas/Sides.h"
#include "Orvane2/Cameras/CameraControllerTarget.h"
#include "Orvane2/Lobby/LobbyCameras.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/BLLs/ShipSkinBLL.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/Race.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Theme.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace Orvane2 {

using SharedModel::Asset, SharedModel::Race, SharedModel::ShipSkinDesign, SharedModel::Translate;

DESCRIBE_COMPONENT(ShipSelectSkinPanelCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(shipSkinIcon, shipSkinName, frame)
END

DESCRIBE_COMPONENT(ShipSelectSkinController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(LobbyShipSelectPanel, TenvoEngine::MenuPanel)
    MEMBERS(shipFactionTitle, shipFactionDescription, shipFactionIcon, skinScrollController, side, top, bottom)
    ACTION(OnShipConfirmClick)
END

// ---- Paints ----

void ShipSelectSkinPanelCell::UpdateUi(const ShipSkinDesign* const& skin, int) {
    shipSkinName->SetText(Translate(skin->Name));
    TenvoEngine::ShowAssetPicture(*shipSkinIcon, Asset::FindById(skin->IconAssetId));
}

void ShipSelectSkinController::AssignShipData(const Race& people) {
    std::vector<const ShipSkinDesign*> paints;
    for (const ShipSkinDesign* const skin : ShipSkinDesign::AllDesignsList())
        if (SharedModel::ShipSkinBLL::IsFirstPaint(*skin, people)) paints.push_back(skin);
    const auto isFirst = [](const ShipSkinDesign* skin) { return Core::Contains(skin->Tags.Value(), "default"); };
    std::ranges::stable_partition(paints, isFirst);
    CurSelectedIndex = !paints.empty() && isFirst(paints.front()) ? 0 : -1;
    UpdateData(std::move(paints));
    if (CurSelectedIndex < 0) return;
    TenvoEngine::Theme::PlaySound("Click");  // as for those that the player touches
    ShipSkinUpdateDelegate(*SelectedShipSkinDesign());
}

const ShipSkinDesign* ShipSelectSkinController::SelectedShipSkinDesign() const {
    return CurSelectedIndex < 0 ? nullptr : CellDatas()[static_cast<size_t>(CurSelectedIndex)];
}

void ShipSelectSkinController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    TenvoEngine::Theme::PlaySound("Click");
    GenericBasicDataDrivenController::CellClicked(cell);
    ShipSkinUpdateDelegate(*SelectedShipSkinDesign());
}

// ---- The panel ----

void LobbyShipSelectPanel::SetShipSelected(ShipBaseEntity& ship) {
    const Race* const people = SharedModel::OrBlank(ship.ShipModel()->ShipDesign()).CurrentRace();
    if (!people) return;
    shipFactionTitle->SetText(Translate(people->RaceName));
    shipFactionDescription->SetText(
        Translate(people->Description.IsNullOrEmpty() ? people->RaceName : people->Description));
    TenvoEngine::ShowAssetPicture(*shipFactionIcon, people->IconAsset());
    skinScrollController->ShipSkinUpdateDelegate = [ship = Engine::Handle<ShipBaseEntity>(&ship)](const auto& skin) {
        ship->UpdateShipSkin(&skin, true);
    };
    skinScrollController->AssignShipData(*people);
}

const ShipSkinDesign* LobbyShipSelectPanel::SelectedShipSkinDesign() const {
    return skinScrollController->SelectedShipSkinDesign();
}

// The ship has what the panel leaves free, but for the one who stands beside it, and it stands low: the sky needs room
// too.
void LobbyShipSelectPanel::Update() {
    constexpr float Speaker = 0.15f, Sky = 0.19f;
    MenuPanel::Update();
    const Engine::Rectangle& screen = Object().Rectangle();
    Engine::Vector4 edges(0, bottom->Rectangle().Height, 0, top->Rectangle().Height);
    if (side->IsActive()) edges = {side->Rectangle().Width, 0, 0, screen.Height * Sky};
    edges.z = (screen.Width - edges.x) * Speaker;
    if (Engine::IsMirrored(Object())) edges.z += std::exchange(edges.x, 0);  // the speaker stays at the right
    LobbySceneController::Instance()->CameraController().shipCamera->displayEdges = edges;
}

void LobbyShipSelectPanel::HandleClose() {
    CancelDelegate();
    CloseMenu();
}

}  // namespace Orvane2
