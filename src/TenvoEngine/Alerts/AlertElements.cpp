#include "TenvoEngine/Alerts/AlertElements.h"

#include "Engine/Platform/Desktop.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Theme.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(TextAlertElement, Engine::Component)
    MEMBERS(text)
END

DESCRIBE_COMPONENT(CollapsibleTextAlertElement, TextAlertElement)
    MEMBERS(collapsibleToggleText, collapsiblePanel)
END

DESCRIBE_COMPONENT(CopyLinkAlertElement, TextAlertElement)
    ACTION(CopyLinkToClipboard)
END

DESCRIBE_COMPONENT(CostRewardAlertElement, TextAlertElement)
    MEMBERS(costRewardCellController)
END

DESCRIBE_COMPONENT(InputAlertElement, Engine::Component)
    MEMBERS(inputField, inputPlaceholder, actionButtonText, actionButton)
    ACTION(ActionButtonPressed)
END

DESCRIBE_COMPONENT(AdvancedInputAlertElement, Engine::Component)
    MEMBERS(inputAdjustController, titleTxt)
END

DESCRIBE_COMPONENT(ReportAlertElement, Engine::Component)
END

DESCRIBE_COMPONENT(GenericAlertActionElement, Engine::Component)
    MEMBERS(labelText)
    ACTION(InvokeAction)
END

DESCRIBE_COMPONENT(CostRewardAlertActionElement, GenericAlertActionElement)
    MEMBERS(costRewardCellController)
END

// ---- Content ----

TextAlertElement& AddTitleElement(Alert& alert, std::string_view text) {
    auto* const simple = dynamic_cast<SimpleAlert*>(&alert);
    TextAlertElement& title = simple ? *simple->alertTitle : alert.AddElement<TextAlertElement>("TitleAlertElement");
    title.SetText(text);
    return title;
}

TextAlertElement& AddDescriptionElement(Alert& alert, std::string_view text) {
    auto& element = alert.AddElement<TextAlertElement>("DescriptionAlertElement");
    element.SetText(text);
    return element;
}

CollapsibleTextAlertElement& AddCollapsibleTextElement(Alert& alert, std::string_view content, std::string_view toggle,
                                                       std::string_view collapsibleId) {
    auto& element = alert.AddElement<CollapsibleTextAlertElement>("CollapsibleTextAlertElement");
    element.SetText(content);
    element.collapsibleToggleText->SetText(std::string(toggle));
    element.collapsiblePanel->SetCollapsiblePanelId(std::string(collapsibleId));
    return element;
}

CopyLinkAlertElement& AddCopyLinkElement(Alert& alert, std::string_view link) {
    auto& element = alert.AddElement<CopyLinkAlertElement>("CopyLinkAlertElement");
    element.SetText(link);
    return element;
}

void CopyLinkAlertElement::CopyLinkToClipboard() { Engine::Desktop::SetClipboard(std::string(text->Text())); }

CostRewardAlertElement& AddCostRewardElement(Alert& alert, std::string_view label,
                                             const SharedModel::ParseObject& cost) {
    auto& element = alert.AddElement<CostRewardAlertElement>("CostRewardAlertElement");
    element.SetText(label);
    element.text->Object().SetActive(!label.empty());
    element.costRewardCellController->UpdateUI(cost);
    return element;
}

InputAlertElement& AddInputAlertElement(Alert& alert, std::string_view buttonText, std::string_view placeholder,
                                        InputAlertElement::Action action) {
    auto& element = alert.AddElement<InputAlertElement>("InputAlertElement");
    element.actionButtonText->SetText(std::string(buttonText));
    element.inputPlaceholder->SetText(std::string(placeholder));
    element.Pressed = std::move(action);
    return element;
}

void InputAlertElement::ActionButtonPressed() {
    const Action pressed = Pressed;  // it may close the alert, and this element with it
    if (pressed) pressed(*this, inputField->Value());
}

AdvancedInputAlertElement& AddAdvancedInputAlertElement(Alert& alert, std::string_view title,
                                                        std::string_view placeholder) {
    auto& element = alert.AddElement<AdvancedInputAlertElement>("AdvancedInputElement");
    element.titleTxt->SetText(std::string(title));
    SetPlaceholderText(*element.inputAdjustController->textInputField, placeholder);
    element.inputAdjustController->TargetParent = &alert.Object();
    alert.Object().SetPosition({0, 0, 0});
    return element;
}

ReportAlertElement& AddReportReasonElement(Alert& alert) {
    return alert.AddElement<ReportAlertElement>("ReportReasonElement");
}

std::vector<std::string> ReportAlertElement::ChosenReasons() const {
    std::vector<std::string> reasons;
    for (const auto& toggle : Object().GetAllInChildren<Engine::Toggle>())
        if (toggle->IsOn()) reasons.emplace_back(toggle->Object().GetInChildren<Engine::Label>()->Text());
    return reasons;
}

// ---- Buttons ----

void GenericAlertActionElement::InvokeAction() {
    const std::function<void()> action = AlertAction;  // it may close the alert, and this button with it
    action();
}

template <class T = GenericAlertActionElement>
static T& AddButton(Alert& alert, std::string_view name, std::string_view label, std::function<void()> action) {
    T& button = alert.AddActionElement<T>(name);
    button.SetLabelText(label);
    if (action) button.AlertAction = std::move(action);
    else button.AlertAction = [&alert] { alert.HideWithAnswer(true); };
    return button;
}

GenericAlertActionElement& AddDismissActionElement(Alert& alert, std::string_view label, std::function<void()> action,
                                                   bool overrideDismissAction) {
    if (overrideDismissAction) alert.DismissAction = std::exchange(action, {});
    return AddButton(alert, "DismissAlertActionElement", label, [&alert, action = std::move(action)] {
        alert.DismissAlert();
        if (action) action();
    });
}

GenericAlertActionElement& AddOptionActionElement(Alert& alert, std::string_view label, std::function<void()> action) {
    return AddButton(alert, "OptionAlertActionElement", label, std::move(action));
}

GenericAlertActionElement& AddDestructiveOptionActionElement(Alert& alert, std::string_view label,
                                                             std::function<void()> action) {
    return AddButton(alert, "DestructiveOptionAlertActionElement", label, std::move(action));
}

CostRewardAlertActionElement& AddCostRewardActionElement(Alert& alert, std::string_view label,
                                                         const SharedModel::ParseObject& cost,
                                                         std::function<void()> action, bool showAffordState) {
    auto& button =
        AddButton<CostRewardAlertActionElement>(alert, "CostRewardAlertActionElement", label, std::move(action));
    button.costRewardCellController->UpdateUI(cost, showAffordState ? &ResourcesCostUIConfig::ResoucesCheck : nullptr);
    return button;
}

static Engine::Routine ClickAfter(Engine::Pending<bool> answer) {
    co_await answer;
    Theme::PlaySound("Click");
}

Engine::Pending<bool> Heard(Engine::Pending<bool> answer) {
    ClickAfter(answer);
    return answer;
}

}  // namespace TenvoEngine
