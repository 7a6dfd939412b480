#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Engine/Routine.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace Orvane2 {

class CharacterEntityUI;

// The book at the door, in which newcomers write their name.
class LobbyNameInputPanelController : public Engine::Component {
public:
    Engine::Handle<Engine::TextField> userNameInput;
    Engine::Handle<Engine::Label> userNameErrorText;
    Engine::Handle<Engine::Button> userNameConfirmBt, loginAccountButton;
    Engine::Handle<Engine::Object> nameConfirmIcon;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> errorStateController;  // 1 with an error
    Engine::Handle<CharacterEntityUI> keeper;                                    // holds the book
    int keeperDesignId = 0;

    void SetUserName(std::string text);  // as it stands in the book now
    void OnEditEnd();
    void ConfirmUsername() { Confirm(); }
    void OnLoginExistingAccountClick() { ShowAccounts(); }
    void OnStart() override;
    COMPONENT

private:
    Engine::Routine WaitingInputName(std::string text);
    Engine::Routine Confirm();
    Engine::Routine ShowAccounts();

    Engine::Routine _waitNameInput;
    std::string _userName;  // the last one that can be taken
    bool _isConfirming = false;
};

}  // namespace Orvane2
