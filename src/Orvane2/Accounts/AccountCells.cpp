#include "Orvane2/Accounts/AccountCells.h"

#include <fmt/format.h>

#include "Core/Strings.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/AccountOperations.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using SharedModel::Translate;
using TenvoEngine::BaseScrollCellController;

DESCRIBE_COMPONENT(AccountSelectCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(userProfileController, selectedAccountObjects, accountSelectButton, accountValidContent,
            accountInvalidContent)
END

DESCRIBE_COMPONENT(AccountSwitchCellController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(MissionAccountSelectCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(missionAccountName, missionShipDesignLevel)
END

DESCRIBE_COMPONENT(MissionAccountSelectCellController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(AccountInfoInputCell, Engine::Component)
    MEMBERS(infoInput, ErrorContainerCanvasGroup, ErrorText, CanShowError)
    ACTION(OnValueChange)
END

DESCRIBE_COMPONENT(CodeInputController, Engine::Component)
    MEMBERS(verificationCodeFields)
END

// ---- The accounts of a person ----

void AccountSelectCell::UpdateUi(const LinkedAccount& account, int) {
    accountValidContent->SetActive(account != nullptr);
    accountInvalidContent->SetActive(!account);
    const bool playsNow = account && account->UserId == Player().Id;
    for (const auto& mark : selectedAccountObjects) mark->SetActive(playsNow);
    accountSelectButton->SetInteractable(!playsNow);
    if (account) userProfileController->UpdateUI(account);
}

void AccountSwitchCellController::CellClicked(BaseScrollCellController& cell) {
    if (AccountSelectAction) AccountSelectAction(dynamic_cast<AccountSelectCell&>(cell).Data());
}

// ---- The accounts that a code unlocks ----

void MissionAccountSelectCell::UpdateUi(const LinkedAccount& account, int) {
    missionAccountName->SetText(account->Username);
    if (const auto* const ship = SharedModel::ShipDesign::FindById(account->ShipDesignId))
        missionShipDesignLevel->SetText(fmt::format("{} : {}", ship->ShipDesignName.Value(), ship->ShipLevel));
}

Engine::Routine PlayOnAs(SharedModel::Text jwt, std::string_view title) {
    const std::string name(title);
    const auto answer = co_await LoginUserJwt(std::move(jwt));
    if (answer.IsSuccess) TenvoEngine::GameSceneController::ReloadGame();
    else TellFailure(name, answer.Message);
}

void MissionAccountSelectCellController::CellClicked(BaseScrollCellController& cell) {
    BasicDataDrivenPanel::CellClicked(cell);
    PlayOnAs(dynamic_cast<MissionAccountSelectCell&>(cell).Data()->Jwt, "Mission Account Switch");
}

// ---- An e-mail address ----

void AccountInfoInputCell::OnValueChange(std::string) {
    _check.Stop();
    _check = Check();
}

Engine::Routine AccountInfoInputCell::Check() {
    SetInfoError(false, "");
    EmailInputCheckFinish(false);
    co_await Engine::Wait(1);
    const bool isValid = IsValidEmail(Text());
    SetInfoError(!isValid, Translate("Email invalid."));
    EmailInputCheckFinish(isValid);
}

void AccountInfoInputCell::SetInfoError(bool shows, std::string_view message) {
    if (!CanShowError) return;
    ErrorContainerCanvasGroup->SetAlpha(shows ? 1 : 0);
    if (shows) ErrorText->SetText(std::string(message.substr(0, message.find("\n\n"))));  // without its details
}

// ---- A code ----

void CodeInputController::OnStart() {
    for (size_t i = 0; i < verificationCodeFields.size(); ++i) {
        Engine::TextField& field = *verificationCodeFields[i];
        field.Began.Add([this, &field] {  // what is there is typed anew
            field.SetValue("", false);
            _kept.clear();
        });
        field.Changed.Add([this, i](const std::string&) { OnCodeEntered(i); });
    }
}

void CodeInputController::Begin() {
    for (const auto& field : verificationCodeFields) field->SetValue("", false);
    CodeValidAction(false);
    verificationCodeFields.front()->Select();
}

std::string CodeInputController::FullCodeText() const {
    std::string code;
    for (const auto& field : verificationCodeFields) code += field->Value();
    return code;
}

// Each field has one letter or digit. A code that was pasted goes on in the next ones. Whoever corrects one sign need
// not type the others anew: what the next field holds stays until something else is typed there.
void CodeInputController::OnCodeEntered(size_t index) {
    Engine::TextField& entered = *verificationCodeFields[index];
    const bool isTyped = entered.EndReason != Engine::TextEndReason::Cancelled;
    std::string signs = Core::Upper(entered.Value());
    std::erase_if(signs, [](char each) { return !Core::IsDigit(each) && (each < 'A' || each > 'Z'); });
    if (signs.size() > _kept.size() && signs.starts_with(_kept)) signs.erase(0, _kept.size());
    entered.SetValue("", false);
    for (const char sign : signs)
        if (index < verificationCodeFields.size()) verificationCodeFields[index++]->SetValue({sign}, false);
    if (index == verificationCodeFields.size()) {
        entered.Deselect();
    } else if (isTyped && !signs.empty()) {
        Engine::TextField& next = *verificationCodeFields[index];
        const std::string kept = next.Value();
        next.Select();
        next.SetValue(_kept = kept, false);
    }
    CodeValidAction(
        std::ranges::none_of(verificationCodeFields, [](const auto& each) { return each->Value().empty(); }));
}

}  // namespace Orvane2
