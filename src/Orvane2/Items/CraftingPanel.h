#pragma once
#include "Orvane2/Items/ItemCards.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Widgets/PopUpUiController.h"
#include "SharedModel/Models/Designs/CraftRecipeDesign.h"
#include "TenvoEngine/Lists/GenericGridDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/Bars.h"
#include "TenvoEngine/Widgets/Tabs.h"

// Several things become a better one.
namespace Orvane2 {

class ItemRecipeCellController : public TenvoEngine::GenericGridDataDrivenCellController, public IMainSceneUIElement {
public:
    Engine::Handle<ItemBasicView> itemBasicView;
    Engine::Handle<Engine::Object> frame;
    void UpdateCell(const TenvoEngine::Item& item, int index) override;
    void UpdateUI() override;
    COMPONENT

protected:
    void EnableSelectionUi(bool selected) override { frame->SetActive(selected); }

private:
    const SharedModel::CraftRecipeDesign* _recipe = nullptr;
};

class ItemRecipeScrollController
    : public TenvoEngine::GenericGridDataDrivenController<const SharedModel::CraftRecipeDesign*> {
public:
    void OnEnable() override;
    COMPONENT
};

// What an ingredient is, and where to find more of it.
class ProfileSourceTagInfoPopup : public PopUpUiAbstract {
public:
    static constexpr const char* TemplatePath = "ProfileSourceTagInfoPopup";
    Engine::Handle<ItemBasicView> itemBasicView;
    Engine::Handle<Engine::Object> sources;
    void UpdateUi(const SharedModel::ItemDesign& design);
    COMPONENT
};

ENUM(FabricateMenuType, Weapon = 0, Armour = 1)

class FabricateMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "FabricateMenuPanel";
    Engine::Handle<TenvoEngine::HighlightTabPanelController> tabs;  // by FabricateMenuType
    Engine::Handle<ItemRecipeScrollController> weaponRecipeScrollController, gearRecipeScrollController;
    Engine::Handle<Engine::Object> recipeView;  // all that belongs to the chosen recipe
    Engine::Handle<ItemBasicView> itemDetailsView;
    Engine::Handle<Engine::Object> ingredients;
    Engine::Handle<TenvoEngine::UiSliderBarController> sliderBarController;
    Engine::Handle<Engine::Button> selectedMaterialBtn, fabricateBtn;
    Engine::Handle<Engine::Label> selectedMaterialText;

    void InitWithItem(const SharedModel::ItemDesign& ingredient);  // shows only the recipes that use it
    void OnSelectedMaterialClicked();
    Engine::Routine OnFabricateClicked();
    void OnStart() override;
    void OnMenuPanelFocus(bool focused) override;
    COMPONENT

private:
    using Recipes = std::vector<const SharedModel::CraftRecipeDesign*>;
    Recipes RecipesOf(FabricateMenuType type) const;
    void ShowRecipes();
    void UpdateUiWithRecipe(const SharedModel::CraftRecipeDesign& recipe);
    void OnIngredientItemClicked(const ItemBasicView& slot);
    Engine::Routine AwaitAnswer();

    const SharedModel::ItemDesign* _ingredientItem = nullptr;
    const SharedModel::CraftRecipeDesign* _curTargetRecipeDesign = nullptr;
};

}  // namespace Orvane2
