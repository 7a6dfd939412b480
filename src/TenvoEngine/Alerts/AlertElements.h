#pragma once
#include "TenvoEngine/Alerts/Alert.h"
#include "TenvoEngine/Layout/CollapsiblePanel.h"
#include "TenvoEngine/Layout/InputAdjust.h"
#include "TenvoEngine/Widgets/Costs.h"

// What an alert is filled with. Each Add… function puts a copy of an element's template into the alert; its texts are
// shown as they are given.
namespace TenvoEngine {

class TextAlertElement : public Engine::Component {
public:
    Engine::Handle<Engine::Label> text;
    void SetText(std::string_view content) { text->SetText(std::string(content)); }
    void SetTextColor(Engine::Color color) { text->SetColor(color); }
    COMPONENT
};

// A long text that the player unfolds.
class CollapsibleTextAlertElement : public TextAlertElement {
public:
    Engine::Handle<Engine::Label> collapsibleToggleText;
    Engine::Handle<CollapsiblePanel> collapsiblePanel;
    COMPONENT
};

class CopyLinkAlertElement : public TextAlertElement {
public:
    void CopyLinkToClipboard();
    COMPONENT
};

// What something costs or brings.
class CostRewardAlertElement : public TextAlertElement {
public:
    Engine::Handle<ResourcesCostUIController> costRewardCellController;
    COMPONENT
};

// A text field with a button beside it.
class InputAlertElement : public Engine::Component {
public:
    using Action = std::function<void(InputAlertElement&, const std::string&)>;  // with the entered text
    Engine::Handle<Engine::TextField> inputField;
    Engine::Handle<Engine::Label> inputPlaceholder, actionButtonText;
    Engine::Handle<Engine::Button> actionButton;
    Action Pressed;

    void SetActionButtonState(bool interactable) { actionButton->SetInteractable(interactable); }
    void ActionButtonPressed();
    COMPONENT
};

// A text field that stays above the keyboard on the screen.
class AdvancedInputAlertElement : public Engine::Component {
public:
    Engine::Handle<AInputAdjustParentController> inputAdjustController;
    Engine::Handle<Engine::Label> titleTxt;
    const std::string& InputText() const { return inputAdjustController->InputText(); }
    COMPONENT
};

// The reasons for which a player can be reported.
class ReportAlertElement : public Engine::Component {
public:
    std::vector<std::string> ChosenReasons() const;
    int GetTotalReason() const { return static_cast<int>(ChosenReasons().size()); }
    COMPONENT
};

// A button at the lower edge.
class GenericAlertActionElement : public Engine::Component {
public:
    Engine::Handle<Engine::Label> labelText;
    std::function<void()> AlertAction;
    void SetLabelText(std::string_view label) { labelText->SetText(std::string(label)); }
    void InvokeAction();
    COMPONENT
};

// A button with its price in it.
class CostRewardAlertActionElement : public GenericAlertActionElement {
public:
    Engine::Handle<ResourcesCostUIController> costRewardCellController;
    COMPONENT
};

TextAlertElement& AddTitleElement(Alert& alert, std::string_view text);
TextAlertElement& AddDescriptionElement(Alert& alert, std::string_view text);
CostRewardAlertElement& AddCostRewardElement(Alert& alert, std::string_view label,
                                             const SharedModel::ParseObject& cost);
// Whether it is open is remembered under the id.
CollapsibleTextAlertElement& AddCollapsibleTextElement(Alert& alert, std::string_view content, std::string_view toggle,
                                                       std::string_view collapsibleId);
CopyLinkAlertElement& AddCopyLinkElement(Alert& alert, std::string_view link);
InputAlertElement& AddInputAlertElement(Alert& alert, std::string_view buttonText, std::string_view placeholder,
                                        InputAlertElement::Action action);
AdvancedInputAlertElement& AddAdvancedInputAlertElement(Alert& alert, std::string_view title,
                                                        std::string_view placeholder);
ReportAlertElement& AddReportReasonElement(Alert& alert);

// A button that turns the alert away and then runs its action. With `overrideDismissAction` the action belongs to the
// alert: it runs once, however the player turns it away.
GenericAlertActionElement& AddDismissActionElement(Alert& alert, std::string_view label,
                                                   std::function<void()> action = {},
                                                   bool overrideDismissAction = false);
// The button that the alert is about, one that destroys, and one with its price in it. An action decides itself whether
// the alert goes; without one the button answers yes.
GenericAlertActionElement& AddOptionActionElement(Alert& alert, std::string_view label,
                                                  std::function<void()> action = {});
GenericAlertActionElement& AddDestructiveOptionActionElement(Alert& alert, std::string_view label,
                                                             std::function<void()> action = {});
// With `showAffordState` the price also tells whether the player can pay it.
CostRewardAlertActionElement& AddCostRewardActionElement(Alert& alert, std::string_view label,
                                                         const SharedModel::ParseObject& cost,
                                                         std::function<void()> action = {},
                                                         bool showAffordState = true);

// The same answer, which clicks when the player gives it, also by turning the question away.
Engine::Pending<bool> Heard(Engine::Pending<bool> answer);

}  // namespace TenvoEngine
