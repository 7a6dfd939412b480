#include "Orvane2/Items/CraftingPanel.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Format.h"
#include "Core/Strings.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/ItemOperations.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Items/ItemPanels.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Opponents/MatchMaking.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Constant.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Theme.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using SharedModel::CraftRecipeDesign, SharedModel::ItemDesign, SharedModel::ParseObject;
using TenvoEngine::Theme;

DESCRIBE_COMPONENT(ItemRecipeCellController, TenvoEngine::GenericGridDataDrivenCellController)
    MEMBERS(itemBasicView, frame)
END

DESCRIBE_COMPONENT(ItemRecipeScrollController, TenvoEngine::GridDataDrivenPanel)
END

DESCRIBE_COMPONENT(ProfileSourceTagInfoPopup, PopUpUiAbstract)
    MEMBERS(itemBasicView, sources)
END

DESCRIBE_COMPONENT(FabricateMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(tabs, weaponRecipeScrollController, gearRecipeScrollController, recipeView, itemDetailsView, ingredients,
            sliderBarController, selectedMaterialBtn, selectedMaterialText, fabricateBtn)
    ACTION(OnSelectedMaterialClicked)
    ACTION(OnFabricateClicked)
END

// What nobody wears and no room holds can be used up.
static int SpareOf(int itemDesignId) {
    int count = 0;
    for (const auto& item : SharedModel::Each(PlayersShip().Items))
        if (item->ItemDesignId == itemDesignId) count += std::max(item->QuantityAvailable(), 0);
    return count;
}

void ItemRecipeCellController::UpdateCell(const TenvoEngine::Item& item, int index) {
    GenericGridDataDrivenCellController::UpdateCell(item, index);
    _recipe = item.As<const CraftRecipeDesign*>();
    UpdateUI();
}

void ItemRecipeCellController::UpdateUI() {
    const ItemDesign& made = *_recipe->RewardItemDesign();
    itemBasicView->UpdateItemViewWithQuantity(&made, PlayersShip().GetItemQuantityByItemDesignId(made.Id));
}

void ItemRecipeScrollController::OnEnable() {
    const auto step = [this](float alpha) { gridLayoutGroup->Object().Get<Engine::CanvasGroup>()->SetAlpha(alpha); };
    Engine::Tween::Value(0, 1, 0.5, step, &Object());
}

// ---- Which recipes ----

void FabricateMenuPanel::InitWithItem(const ItemDesign& ingredient) { _ingredientItem = &ingredient; }

// Until the server has answered, the same things are not offered a second time.
static bool isCrafting = false;

void FabricateMenuPanel::OnStart() {
    for (const auto& list : {weaponRecipeScrollController, gearRecipeScrollController})
        list->OnCellSelectedEvent.Add([this](const CraftRecipeDesign* recipe) {
            Theme::PlaySound("Rooms_removed");
            UpdateUiWithRecipe(*recipe);
        });
    sliderBarController->OnSliderValueChanged.Add(
        [this](int count) { fabricateBtn->SetInteractable(count > 0 && !isCrafting); });
    ShowRecipes();
    if (isCrafting) AwaitAnswer();  // to what was begun before the player came back
}

static bool IsMadeBy(const CraftRecipeDesign& recipe, FabricateMenuType type) {
    using enum SharedModel::ItemSubType;
    static constexpr SharedModel::ItemSubType gear[] = {EquipmentAccessory, EquipmentBody, EquipmentDrone,
                                                        EquipmentHead,      EquipmentLeg,  EquipmentPet};
    const ItemDesign* const made = recipe.RewardItemDesign();
    if (!made) return false;
    return type == FabricateMenuType::Weapon ? made->ItemSubType == EquipmentWeapon
                                             : std::ranges::find(gear, made->ItemSubType) != std::end(gear);
}

// The simplest first.
FabricateMenuPanel::Recipes FabricateMenuPanel::RecipesOf(FabricateMenuType type) const {
    Recipes recipes = _ingredientItem ? CraftRecipeDesign::ListByIngredient(_ingredientItem->Id)
                                      : CraftRecipeDesign::AllDesignsList();
    std::erase_if(recipes, [&](const CraftRecipeDesign* recipe) { return !IsMadeBy(*recipe, type); });
    std::ranges::stable_sort(recipes, {}, [](const CraftRecipeDesign* recipe) {
        return std::pair(recipe->RewardItemDesign()->Rarity, recipe->Ingredient().Quantity());
    });
    return recipes;
}

void FabricateMenuPanel::ShowRecipes() {
    selectedMaterialBtn->Object().SetActive(_ingredientItem);
    if (_ingredientItem) selectedMaterialText->SetText(SharedModel::Translate(_ingredientItem->ItemDesignName));
    const Recipes weapons = RecipesOf(FabricateMenuType::Weapon), gear = RecipesOf(FabricateMenuType::Armour);
    recipeView->SetActive(!weapons.empty() || !gear.empty());
    const int tab =
        static_cast<int>(weapons.empty() && !gear.empty() ? FabricateMenuType::Armour : FabricateMenuType::Weapon);
    if (tabs->SelectedTab() == tab) tabs->ChangeTab(tab);  // at first none of them is marked
    else tabs->TabPressed(tab);
    weaponRecipeScrollController->SetCurSelectedIndex(0);
    gearRecipeScrollController->SetCurSelectedIndex(weapons.empty() ? 0 : -1);
    weaponRecipeScrollController->UpdateData(weapons);
    gearRecipeScrollController->UpdateData(gear);
}

void FabricateMenuPanel::OnSelectedMaterialClicked() {
    Theme::PlaySound("RoomSelection");
    _ingredientItem = nullptr;
    ShowRecipes();
}

// ---- The chosen one ----

void FabricateMenuPanel::UpdateUiWithRecipe(const CraftRecipeDesign& recipe) {
    _curTargetRecipeDesign = &recipe;
    itemDetailsView->UpdateItemBasicInfo(recipe.RewardItemDesign());
    ingredients->DestroyChildren();
    int most = 9999;  // at once
    std::string missing;
    for (const ParseObject& ingredient : recipe.Ingredients()) {
        const int have = SpareOf(ingredient.ResourceId()), need = ingredient.Quantity();
        most = std::min(most, need > 0 ? have / need : 0);
        if (have < need)
            missing += fmt::format("{}{} {}", missing.empty() ? "" : SharedModel::Translate(", "), need - have,
                                   ItemDesign::FindById(ingredient.ResourceId())->ItemDesignName.Value());
        const std::string owned = std::to_string(have);
        auto& slot = Engine::TemplateLink("Items/Ingredient")->Instantiate<ItemBasicView>(ingredients.TryGet());
        slot.UpdateItemViewWithQuantityString(
            ItemDesign::FindById(ingredient.ResourceId()),
            (have < need ? ColorHelper::ColorString(owned, *Engine::Color::Parse("Coral")) : owned) + "/" +
                std::to_string(need));
        slot.Object().Get<Engine::Button>()->Clicked.Add([this, &slot] { OnIngredientItemClicked(slot); });
    }
    sliderBarController->UpdateUi(most, most, 0, false);
    fabricateBtn->Object().Get<TenvoEngine::DisabledReason>()->SetReason(
        missing.empty() ? "" : Core::FormatText(SharedModel::Translate("Still missing: {0}"), missing));
    if (isCrafting) fabricateBtn->SetInteractable(false);
}

void FabricateMenuPanel::OnIngredientItemClicked(const ItemBasicView& slot) {
    auto* const popUp = Object().Get<PopUpUiController>()->ShowPopUpOption<ProfileSourceTagInfoPopup>(
        slot.Object().WorldPosition(), &slot.Object(), PopUpPanelAnchor::Left, true);
    if (popUp) popUp->UpdateUi(*slot.CurItemDesign());
}

// Some sources are a touch away. From the shops the player comes back to the workbench.
static void GoToSource(PopUpUiController& popUps, std::string_view source) {
    popUps.ClosePopup();
    Others().Guide->HideGuide();
    if (source == "Brightstall") OpenShops();
    else if (auto* const battles = GameScreen::Part<BattleEntrance>()) battles->OnPvPClicked();
}

void ProfileSourceTagInfoPopup::UpdateUi(const ItemDesign& design) {
    itemBasicView->UpdateItemBasicInfo(&design);
    const auto& shortcuts = SharedModel::Constant::SupportSourceTags;
    for (const std::string_view tag : Core::SplitKeepEmpty(design.Tags, ',')) {
        if (tag.empty()) continue;
        const bool isShortcut = std::ranges::find(shortcuts, tag) != shortcuts.end();
        Engine::Object& shown =
            Engine::TemplateLink(isShortcut ? "Common/Button" : "Common/Text")->Instantiate(sources.TryGet());
        Engine::Label& title = *shown.GetInChildren<Engine::Label>(true);
        title.Object().SetActive(true);
        title.SetText(SharedModel::Translate(tag));
        if (isShortcut)
            shown.Get<Engine::Button>()->Clicked.Add(
                [this, source = std::string(tag)] { GoToSource(*Object().GetInParents<PopUpUiController>(), source); });
    }
}

// To its end, also where the player leaves the workbench and comes back.
static Engine::Routine Craft(int recipeId, int count) {
    const Asking asking(isCrafting);
    co_await CraftingItem(recipeId, count);
}

Engine::Routine FabricateMenuPanel::OnFabricateClicked() {
    const int count = sliderBarController->CurrentValue();
    const CraftRecipeDesign* const recipe = _curTargetRecipeDesign;
    if (!recipe || count < 1 || !co_await ShowConfirmIngredient(recipe->Ingredient() * count)) co_return;
    Craft(recipe->Id, count);
    fabricateBtn->SetInteractable(false);
    AwaitAnswer();
}

Engine::Routine FabricateMenuPanel::AwaitAnswer() {
    co_await Engine::Until([] { return !isCrafting; });
    if (_curTargetRecipeDesign) UpdateUiWithRecipe(*_curTargetRecipeDesign);
}

// Whoever comes back from a shop has more.
void FabricateMenuPanel::OnMenuPanelFocus(bool focused) {
    if (focused && _curTargetRecipeDesign) UpdateUiWithRecipe(*_curTargetRecipeDesign);
}

void OpenCrafting(const ItemDesign* ingredient) {
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<FabricateMenuPanel>(
        [&](FabricateMenuPanel& panel) {
            if (ingredient) panel.InitWithItem(*ingredient);
        });
}

}  // namespace Orvane2
