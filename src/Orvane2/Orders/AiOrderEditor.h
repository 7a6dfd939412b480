#pragma once
#include "Orvane2/Orders/AiOrders.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "TenvoEngine/Lists/GenericGridDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Tabs.h"

namespace Orvane2 {

// Whom a choice is about; its colour.
ENUM(AIButtonType, Default = 0, Other = 1, YourShip = 2, EnemyShip = 3)

// A condition or an action as the player sees it.
struct AICommandChoice {
    int Id = 0;
    AIButtonType Type = AIButtonType::Default;
    std::string Title, SubTitle, Description;
    const SharedModel::Asset* Icon = nullptr;
};
AICommandChoice ChoiceOf(const SharedModel::ConditionType& condition);
AICommandChoice ChoiceOf(const SharedModel::ActionType& action);
// In the colour of its type.
void ShowIcon(Engine::Image& icon, const AICommandChoice& choice);

class AICommandEditorCellController : public TenvoEngine::GenericGridDataDrivenCellController {
public:
    Engine::Handle<Engine::Label> aiCommandTitle, aiCommandSubTitle;
    Engine::Handle<Engine::Image> aiCommandIcon;
    Engine::Handle<Engine::Object> frame;
    void UpdateCell(const TenvoEngine::Item& item, int index) override;
    COMPONENT

protected:
    void EnableSelectionUi(bool selected) override { frame->SetActive(selected); }
};

class AICommandChoices : public TenvoEngine::GenericGridDataDrivenController<AICommandChoice> {
public:
    COMPONENT
};

// One half of an order, large: what was chosen, and what it means.
class AICommandHalf : public Engine::Component {
public:
    Engine::Handle<Engine::Image> icon;
    Engine::Handle<Engine::Label> title, description;
    void Show(const SharedModel::ConditionType& condition);
    void Show(const SharedModel::ActionType& action);
    COMPONENT
};

ENUM(AIEditState, Condition = 0, Action = 1, Confirm = 2)

// An order in the making: first its condition, then its action, then a last look at both.
class AIMenuPanelEditor : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "AIMenuPanelEditor";

    // ---- Of the template ----
    Engine::Handle<TenvoEngine::TabPanelController> steps;                        // by AIEditState
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> aiEditStateController;  // by AIEditState
    Engine::Handle<Engine::Image> line;                                           // in the colour of the choice
    Engine::Handle<AICommandChoices> choices;
    Engine::Handle<Engine::Button> aiStepConfirmButton;
    Engine::Handle<Engine::Label> title, aiDesc;
    Engine::Handle<AICommandHalf> condition, action;

    static void Create(const OrdersOwner& owner);
    static void Edit(const OrdersOwner& owner, int index, AIEditState state);

    void TabClicked(int state);
    void ConfirmAISelection();  // to the next step
    void ConfirmAICommand();
    void OnWake() override;
    COMPONENT

private:
    static void Open(const OrdersOwner& owner, std::optional<int> index, AIEditState state);
    // Or tells the player what is missing before that.
    void Enter(AIEditState state, std::string_view needsCondition, std::string_view needsBoth);
    void UpdateUIState(AIEditState state);
    void ShowChoices();
    void ChoiceClicked(const AICommandChoice& choice);
    void Describe(const AICommandChoice& choice);

    OrdersOwner _owner;
    std::optional<int> _index;                   // none for a new order
    std::vector<SharedModel::AILayout> _before;  // the orders among which it had that place
    AIEditState _state = AIEditState::Condition;
    const SharedModel::ConditionType* _condition = nullptr;
    const SharedModel::ActionType* _action = nullptr;
};

}  // namespace Orvane2
