#pragma once
#include "Engine/Canvas/Graphic.h"

namespace Orvane2 {

// A speech bubble over somebody: their name, and what they say.
class DialogueControllerBase : public Engine::Component {
public:
    Engine::Handle<Engine::Label> nameText, msgText;

    bool IsShowingMsg() const { return _isShowingMsg; }
    virtual void SetName(Core::Text name) { nameText->SetText(std::move(name)); }
    virtual void SetMsg(Core::Text message);
    virtual void DismissDialogue();
    COMPONENT

protected:
    virtual void PlayDialogueAni(bool enable) { Object().SetActive(enable); }

private:
    bool _isShowingMsg = false;
};

}  // namespace Orvane2
