#pragma once
#include "Core/Strings.h"
#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Social/UserProfileController.h"
#include "SharedModel/Apis/LoginMessages.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"

// What the screens around accounts are made of.
namespace Orvane2 {

using LinkedAccount = std::shared_ptr<SharedModel::LoginUserInfo>;

// Begins the game anew as the account of that token. It goes on when the screen has closed meanwhile.
Engine::Routine PlayOnAs(SharedModel::Text jwt, std::string_view title);

// ---- The accounts of a person, with the free places for more of them ----

// One place. It is free when there is no account.
class AccountSelectCell : public TenvoEngine::GenericBasicDataDrivenCellController<LinkedAccount> {
public:
    Engine::Handle<UUserProfileController> userProfileController;
    std::vector<Engine::Handle<Engine::Object>> selectedAccountObjects;  // mark the account that plays now
    Engine::Handle<Engine::Button> accountSelectButton;
    Engine::Handle<Engine::Object> accountValidContent, accountInvalidContent;
    COMPONENT

protected:
    void UpdateUi(const LinkedAccount& account, int index) override;
};

class AccountSwitchCellController : public TenvoEngine::GenericBasicDataDrivenController<LinkedAccount> {
public:
    std::function<void(const LinkedAccount&)> AccountSelectAction;
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

// ---- The accounts that a code by e-mail unlocks: a tap plays on with one ----

class MissionAccountSelectCell : public TenvoEngine::GenericBasicDataDrivenCellController<LinkedAccount> {
public:
    Engine::Handle<Engine::Label> missionAccountName, missionShipDesignLevel;
    COMPONENT

protected:
    void UpdateUi(const LinkedAccount& account, int index) override;
};

class MissionAccountSelectCellController : public TenvoEngine::GenericBasicDataDrivenController<LinkedAccount> {
public:
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

// ---- What the player types ----

// An e-mail address. It is checked once the player pauses.
class AccountInfoInputCell : public Engine::Component {
public:
    Engine::Handle<Engine::TextField> infoInput;
    Engine::Handle<Engine::CanvasGroup> ErrorContainerCanvasGroup;  // a frame around the field, and what is wrong
    Engine::Handle<Engine::Label> ErrorText;
    bool CanShowError = true;
    // Whether the address can be used; false while it changes.
    std::function<void(bool)> EmailInputCheckFinish = [](bool) {};

    std::string Text() const { return std::string(Core::Trim(infoInput->Value())); }  // phones add a blank
    void OnValueChange(std::string text);
    void SetInfoError(bool shows, std::string_view message);
    COMPONENT

private:
    Engine::Routine Check();
    Engine::Routine _check;
};

// A code in several fields.
class CodeInputController : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::TextField>> verificationCodeFields;  // in the order of reading
    std::function<void(bool)> CodeValidAction = [](bool) {};                // whether every field has something in it

    std::string FullCodeText() const;
    void Begin();  // with empty fields
    void OnStart() override;
    COMPONENT

private:
    void OnCodeEntered(size_t field);
    std::string _kept;  // what the present field held already when typing led there
};

}  // namespace Orvane2
