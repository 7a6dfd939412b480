#include "Orvane2/Orders/AiOrderEditor.h"

#include <fmt/format.h>

#include <algorithm>
#include <tuple>

#include "Orvane2/Assets/Assets.h"
#include "SharedModel/ModelServices.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::ActionType, SharedModel::ConditionType, SharedModel::Translate;
using TenvoEngine::AlertController, TenvoEngine::Theme;

DESCRIBE_COMPONENT(AICommandEditorCellController, TenvoEngine::GenericGridDataDrivenCellController)
    MEMBERS(aiCommandTitle, aiCommandSubTitle, aiCommandIcon, frame)
END

DESCRIBE_COMPONENT(AICommandChoices, TenvoEngine::GridDataDrivenPanel)
END

DESCRIBE_COMPONENT(AICommandHalf, Engine::Component)
    MEMBERS(icon, title, description)
END

DESCRIBE_COMPONENT(AIMenuPanelEditor, TenvoEngine::MenuPanel)
    MEMBERS(steps, aiEditStateController, line, choices, aiStepConfirmButton, title, aiDesc, condition, action)
    ACTION(TabClicked)
    ACTION(ConfirmAISelection)
    ACTION(ConfirmAICommand)
END

// ---- How a choice reads ----

static AIButtonType TypeFor(SharedModel::ConditionTypeCategory category) {
    using enum SharedModel::ConditionTypeCategory;
    switch (category) {
        case YourShip:
        case YourRoom:
        case YourCharacter:
        case YourCraft: return AIButtonType::YourShip;
        case EnemyShip:
        case EnemyRoom:
        case EnemyCharacter:
        case EnemyCraft: return AIButtonType::EnemyShip;
        default: return AIButtonType::Default;
    }
}

static std::string ValueText(const ConditionType& condition) {
    static constexpr const char* Formats[] = {"> {}",  "< {}",  "= {}",   "> {}%", "< {}%",
                                              "= {}%", "!= {}", ">= {}%", "<= {}%"};
    const auto comparison = static_cast<size_t>(condition.ConditionTypeComparison);  // as the host sent it
    return fmt::format(fmt::runtime(comparison < std::size(Formats) ? Formats[comparison] : "{}"),
                       condition.ConditionTypeParameterValue);
}

static std::string PostfixOf(const ConditionType& condition) {
    using enum SharedModel::ConditionTypeParameter;
    if (condition.ConditionTypeParameter == Hp) return Translate("HP") + " " + ValueText(condition);
    if (condition.ConditionTypeParameter == Shield) return Translate("Shield") + " " + ValueText(condition);
    return "";
}

static std::string PostfixOf(const ActionType& action) {
    using enum SharedModel::ActionTypeParameterRelativity;
    const auto relativity = action.ActionTypeParameterRelativity;
    const int value = action.ActionTypeParameterValue;
    if (action.ActionTypeCategory != SharedModel::ActionTypeCategory::SetPower) return "";
    if (relativity != Absolute && relativity != Relative) return "";
    return (relativity == Relative && value > 0 ? "+" : "") + std::to_string(value);
}

template <class Design>
static AICommandChoice ChoiceOf(const Design& design, AIButtonType type, const SharedModel::Text& name,
                                const SharedModel::Text& description, bool hasPrefix) {
    return {.Id = design.Id,
            .Type = type,
            .Title = hasPrefix ? design.PrefixDescription.Value() : name.Value(),
            .SubTitle = hasPrefix ? PostfixOf(design) : "",
            .Description = description.Value(),
            .Icon = Asset::FindById(design.IconAssetId.value_or(0))};
}

AICommandChoice ChoiceOf(const ConditionType& condition) {
    return ChoiceOf(condition, TypeFor(condition.ConditionTypeCategory), condition.ConditionTypeName,
                    condition.ConditionTypeDescription, !condition.PrefixDescription.IsNull());
}

AICommandChoice ChoiceOf(const ActionType& action) {
    const bool isAim = action.ActionTypeCategory == SharedModel::ActionTypeCategory::Target;
    return ChoiceOf(action, isAim ? TypeFor(action.ConditionTypeCategory) : AIButtonType::Default,
                    action.ActionTypeName, action.ActionTypeDescription, !action.PrefixDescription.IsNullOrEmpty());
}

static Engine::Color ColorOf(AIButtonType type) {
    return *Engine::Color::Parse(type == AIButtonType::YourShip    ? "Moss"
                                 : type == AIButtonType::EnemyShip ? "Coral"
                                                                   : "Paper");
}

void ShowIcon(Engine::Image& icon, const AICommandChoice& choice) {
    LoadAsset(icon, choice.Icon);
    icon.SetColor(ColorOf(choice.Type));
}

void AICommandEditorCellController::UpdateCell(const TenvoEngine::Item& item, int index) {
    GenericGridDataDrivenCellController::UpdateCell(item, index);
    const auto& choice = item.As<AICommandChoice>();
    aiCommandTitle->SetText(choice.Title);
    aiCommandSubTitle->SetText(choice.SubTitle);
    aiCommandSubTitle->Object().SetActive(!choice.SubTitle.empty());
    ShowIcon(*aiCommandIcon, choice);
}

void AICommandHalf::Show(const ConditionType& condition) {
    ShowIcon(*icon, ChoiceOf(condition));
    title->SetText(condition.ConditionTypeName);
    description->SetText(condition.ConditionTypeDescription);
}

void AICommandHalf::Show(const ActionType& action) {
    ShowIcon(*icon, ChoiceOf(action));
    title->SetText(action.ActionTypeName);
    description->SetText(action.ActionTypeDescription);
}

// ---- The panel ----

void AIMenuPanelEditor::Open(const OrdersOwner& owner, std::optional<int> index, AIEditState state) {
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<AIMenuPanelEditor>(
        [&](AIMenuPanelEditor& panel) {
            panel._owner = owner;
            panel._index = index;
            if (index) {
                panel._before = *OrdersOf(owner);
                const SharedModel::AILayout& order = panel._before.at(static_cast<size_t>(*index));
                panel._condition = order.ConditionType();
                panel._action = order.ActionType();
            }
            panel.title->SetText(owner.Name());
            panel.UpdateUIState(panel._condition ? state : AIEditState::Condition);
        });
}

void AIMenuPanelEditor::Create(const OrdersOwner& owner) { Open(owner, {}, AIEditState::Condition); }

void AIMenuPanelEditor::Edit(const OrdersOwner& owner, int index, AIEditState state) { Open(owner, index, state); }

void AIMenuPanelEditor::OnWake() {
    MenuPanel::OnWake();
    choices->OnCellSelectedEvent.Add([this](const AICommandChoice& choice) { ChoiceClicked(choice); });
}

void AIMenuPanelEditor::Enter(AIEditState state, std::string_view needsCondition, std::string_view needsBoth) {
    if (state == AIEditState::Action && !_condition)
        AlertController::ShowBasicAlert("Condition Missing", needsCondition);
    else if (state == AIEditState::Confirm && !(_condition && _action))
        AlertController::ShowBasicAlert("AI Warning", needsBoth);
    else UpdateUIState(state);
}

void AIMenuPanelEditor::TabClicked(int state) {
    Theme::PlaySound("RoomSelection");
    Enter(static_cast<AIEditState>(state), "You need to set up a Condition first!",
          "You need to set up both a Condition and an Action.");
}

void AIMenuPanelEditor::ConfirmAISelection() {
    Enter(_state == AIEditState::Condition ? AIEditState::Action : AIEditState::Confirm,
          "You need to set up Condition first!", "You need to set up both Condition and Action.");
}

void AIMenuPanelEditor::UpdateUIState(AIEditState state) {
    _state = state;
    steps->ChangeTab(static_cast<int>(state));
    aiEditStateController->UpdateUIState(static_cast<int>(state), true);
    if (state == AIEditState::Confirm) {
        condition->Show(*_condition);
        action->Show(*_action);
    } else {
        ShowChoices();
    }
}

// By whom they are about, then by kind.
static std::vector<AICommandChoice> Sorted(std::vector<const ConditionType*> conditions) {
    std::ranges::stable_sort(conditions, {}, [](const ConditionType* one) {
        return std::tuple(TypeFor(one->ConditionTypeCategory), one->ConditionTypeCategory, one->RoomType,
                          one->ConditionTypeParameter, one->OrderIndex);
    });
    std::vector<AICommandChoice> choices;
    for (const ConditionType* const one : conditions) choices.push_back(ChoiceOf(*one));
    return choices;
}

static std::vector<AICommandChoice> Sorted(std::vector<const ActionType*> actions) {
    std::ranges::stable_sort(actions, {}, [](const ActionType* one) {
        const AIButtonType type = ChoiceOf(*one).Type;
        const auto kind = type == AIButtonType::Default ? static_cast<int>(one->ActionTypeCategory) : 0;
        return std::tuple(type, kind, one->ConditionTypeCategory, one->OrderIndex);
    });
    std::vector<AICommandChoice> choices;
    for (const ActionType* const one : actions) choices.push_back(ChoiceOf(*one));
    return choices;
}

void AIMenuPanelEditor::ShowChoices() {
    const bool isCondition = _state == AIEditState::Condition;
    std::vector<AICommandChoice> rows =
        isCondition ? Sorted(ConditionsFor(_owner)) : Sorted(ActionsFor(_owner, *_condition));
    const int chosen = isCondition ? (_condition ? _condition->Id : 0) : _action ? _action->Id : 0;
    const auto found = std::ranges::find(rows, chosen, &AICommandChoice::Id);
    Describe(found == rows.end() ? AICommandChoice{.Description = Translate("Select your AI command!")} : *found);
    choices->CurSelectedIndex = found == rows.end() ? -1 : static_cast<int>(found - rows.begin());
    choices->UpdateData(std::move(rows));
    choices->JumpToDataIndex(choices->CurSelectedIndex);
}

void AIMenuPanelEditor::ChoiceClicked(const AICommandChoice& choice) {
    if (_state == AIEditState::Action) {
        _action = ActionType::FindById(choice.Id);
    } else {
        _condition = ConditionType::FindById(choice.Id);
        if (!std::ranges::count(ActionsFor(_owner, *_condition), _action)) _action = nullptr;  // it fits no more
    }
    Describe(choice);
}

void AIMenuPanelEditor::Describe(const AICommandChoice& choice) {
    aiDesc->SetText(choice.Description);
    aiStepConfirmButton->SetInteractable(_condition || _action);
    line->SetColor(choice.Type == AIButtonType::Default ? *Engine::Color::Parse("Rail") : ColorOf(choice.Type));
}

// The owner may have left the ship meanwhile, and the order may be gone.
void AIMenuPanelEditor::ConfirmAICommand() {
    Theme::PlaySound("Click");
    if (OrdersOf(_owner)) {
        if (!_index) AddOrder(_owner, _condition->Id, _action->Id);
        else if (const auto place = PlaceNow(_owner, _before, *_index))
            EditOrder(_owner, *place, _condition->Id, _action->Id);
    }
    OnGoBackClick();
}

}  // namespace Orvane2
