#include "Orvane2/Lobby/DrinkMenu.h"

#include <fmt/format.h>

#include "Engine/Platform/Desktop.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Lobby/CharacterDrawScene.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Texts/PackagedTexts.h"
#include "SharedModel/Helpers/DrawHelper.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using SharedModel::DrawDesign, SharedModel::DrawHelper;

DESCRIBE_COMPONENT(DrinkMenuScrollCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(drawTitle, drawDescription, drawStarCount, drawRarityController, drawCostController)
    MEMBERS(buttonLockUIState, costStripesUIController, glass, backgroundGradient)
END
DESCRIBE_COMPONENT(DrinkMenuScrollPanelController, TenvoEngine::BasicDataDrivenPanel)
    MEMBERS(gridLayoutGroup, leastWidth)
END
DESCRIBE_COMPONENT(CharacterDrawDrinkMenuPanel, TenvoEngine::MenuPanel)
    ACTION(OnInfoButtonClick)
END

// How far those who come can get: one star more than the number of their rarity.
static std::string StarsOf(const DrawDesign& draw) {
    const int least = draw.MinCrewRarity + 1, most = draw.MaxCrewRarity + 1;
    if (draw.MaxCrewRarity >= static_cast<int>(SharedModel::CharacterDesign::MaxRarity))
        return fmt::format("{}+", least);
    return least == most ? std::to_string(least) : fmt::format("{}-{}", least, most);
}

void DrinkMenuScrollCell::UpdateUi(const DrawDesign* const& draw, int) {
    constexpr int GuidesDrink = 1, Plain = 2;
    const SharedModel::Ship& ship = PlayersShip();
    drawTitle->SetText(draw->DrawName);
    drawDescription->SetText(draw->DrawDescription);
    drawStarCount->SetText(StarsOf(*draw));
    const auto rarity = static_cast<SharedModel::Rarity>(draw->MinCrewRarity);
    drawRarityController->SetRarityColor(rarity);
    if (draw->MinCrewRarity > Plain) backgroundGradient->SetColor(ORVColor::MainColor(rarity).WithAlpha(0.3f));
    static const TenvoEngine::ResourcesCostUIConfig Price{.UserResourceSufficentCheck = true};
    drawCostController->UpdateUI(DrawHelper::CalculateCost(ship, *draw), &Price);
    costStripesUIController->UpdateUIState(draw->OrderIndex, true);
    ShowLock();
    if (draw->Id == GuidesDrink && !Object().Get<GuideRequireObject>())
        AddGuideRequireObject(Object(), TutorialGuideActionType::SelectDrawDrink, TargetPosition::Right,
                              GuideRequireObjectConfig::UIConfig);
}

void DrinkMenuScrollCell::ShowLock() {
    const bool isLocked = DrawHelper::MissingResearch(PlayersShip(), *Data());
    buttonLockUIState->UpdateUIState(isLocked ? 1 : 0, true);
    if (!isLocked) return _ship.Cleanup();
    _ship.AddTracker(DataController::Instance()->Ship(), [this] { ShowLock(); });  // it may end in a menu above
}

void DrinkMenuScrollPanelController::OnStart() {
    GenericBasicDataDrivenController::OnStart();
    OnRectangleChanged();
    std::vector<const DrawDesign*> drinks = DrawDesign::AllDesignsList();
    std::ranges::stable_sort(drinks, std::greater(), &DrawDesign::OrderIndex);
    UpdateData(std::move(drinks));
    Others().Guide->PlayerActionIn(TutorialGuideActionType::SelectStarbar);
}

void DrinkMenuScrollPanelController::OnRectangleChanged() {
    const Engine::Vector2 room = gridLayoutGroup->Object().Rectangle().Size();
    const int count = static_cast<int>(DrawDesign::AllDesignsList().size()), rows = room.x < leastWidth ? 2 : 1;
    gridLayoutGroup->Columns = (count + rows - 1) / rows;
    const Engine::Vector2 cells(gridLayoutGroup->Columns, rows);
    gridLayoutGroup->CellSize = (room + gridLayoutGroup->Spacing) / cells - gridLayoutGroup->Spacing;
    gridLayoutGroup->Refresh();
}

void DrinkMenuScrollPanelController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    if (!_order.IsRunning()) _order = Order(&dynamic_cast<DrinkMenuScrollCell&>(cell));
}

// One drink at a time: when somebody comes, the menu closes.
Engine::Routine DrinkMenuScrollPanelController::Order(Engine::Handle<DrinkMenuScrollCell> cell) {
    if (auto* const mark = cell->Object().Get<GuideRequireObject>()) mark->HideGuide();
    const bool hasCome = co_await CharacterDrawSceneController::Instance()->DrawCharacter(
        *cell->Data(), ScreenBounds(*cell->glass).Center(),
        [panel = Engine::Handle<DrinkMenuScrollPanelController>(this)] {
            if (panel) panel->UpdateButtonsInteractable(false);
        });
    if (!hasCome) UpdateButtonsInteractable(true);
}

void DrinkMenuScrollPanelController::UpdateButtonsInteractable(bool interactable) {
    for (const auto& cell : allCells) cell->GetInChildren<Engine::Button>()->SetInteractable(interactable);
}

void CharacterDrawDrinkMenuPanel::HandleClose() { GameScene::Current()->LoadNextScene("MainScene"); }

void CharacterDrawDrinkMenuPanel::OnInfoButtonClick() {
    Engine::Desktop::OpenUrl(
        fmt::format("{}{}?language={}", Configuration::ApiUrl(), DrawHelper::RatesPage, PackagedTexts::Language()));
}

}  // namespace Orvane2
