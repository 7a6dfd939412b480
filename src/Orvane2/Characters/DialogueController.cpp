#include "Orvane2/Characters/DialogueController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(DialogueControllerBase, Engine::Component)
    MEMBERS(nameText, msgText)
END

void DialogueControllerBase::SetMsg(Core::Text message) {
    if (!std::exchange(_isShowingMsg, true)) PlayDialogueAni(true);
    msgText->SetText(std::move(message));
}

void DialogueControllerBase::DismissDialogue() {
    if (std::exchange(_isShowingMsg, false)) PlayDialogueAni(false);
}

}  // namespace Orvane2
