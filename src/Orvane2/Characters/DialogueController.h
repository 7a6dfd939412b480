#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Tween.h"
#include "TenvoEngine/Widgets/Typewriter.h"

namespace Orvane2 {

// A speech bubble over somebody: their name, and what they say.
class DialogueControllerBase : public Engine::Component {
public:
    Engine::Handle<Engine::Label> nameText;
    Engine::Handle<TenvoEngine::Typewriter> msgText;
    float mostWidth = 220;  // longer lines are broken

    bool IsShowingMsg() const { return _isShowingMsg; }
    virtual void SetName(std::string name) { nameText->SetText(std::move(name)); }
    virtual void SetMsg(std::string message);  // whole, at once
    void SetMultiMsg(std::string message);     // letter by letter
    void DismissDialogue();
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    virtual void PlayDialogueAni(bool enable) = 0;

private:
    bool _isShowingMsg = false;
};

// Appears softly with the first words, and goes as softly.
class DialogueControllerNPC : public DialogueControllerBase {
public:
    Engine::Handle<Engine::CanvasGroup> canvasGroup;
    double fadeInTime = 0.2, fadeOutTime = 0.5;
    void OnWake() override { canvasGroup->SetAlpha(0); }
    COMPONENT

protected:
    void PlayDialogueAni(bool enable) override;

private:
    Engine::Tween _fade;
};

// Of somebody who stands before the flag of their people: one sees either their words or the flag.
class DialogueControllerLobbyNPC : public DialogueControllerNPC {
public:
    Engine::Handle<Engine::CanvasGroup> factionBannerCanvasGroup;
    COMPONENT

protected:
    void PlayDialogueAni(bool enable) override;

private:
    Engine::Tween _bannerFade;
};

// A slip of paper that unfolds with what somebody says, and folds when one has read it. It stays on the screen when its
// speaker stands at the edge.
class CharacterDialogueBox : public DialogueControllerBase {
public:
    Engine::Handle<Engine::Object> paper;
    double messageDisplayAnimTime = 0.2, messageDisplayTime = 5;
    void SetMsg(std::string message) override;
    void OnWake() override { paper->SetActive(false); }
    void LateUpdate() override;
    void OnDisable() override;
    COMPONENT

protected:
    void PlayDialogueAni(bool enable) override;

private:
    Engine::Routine FoldLater();

    Engine::Routine _display;
    Engine::Tween _fold;
};

// Over a player: while they are silent one reads their name alone, also at the edge of the screen.
class DialogueControllerPlayer : public CharacterDialogueBox {
public:
    Engine::Handle<Engine::Label> nameOnlyText;
    void SetName(std::string name) override;
    void ShowName(bool show);               // or only what they say
    void MarkAsOwn();                       // the only name in bold
    Engine::Rectangle PlaceOfName() const;  // right over them, in pixels of the screen
    void RaiseName(float pixels);           // from there
    void LateUpdate() override;
    COMPONENT

protected:
    void PlayDialogueAni(bool enable) override;

private:
    void MeasureName();

    bool _isNameShown = true;
};

// ---- Named, but read by nobody ----

// Ends what somebody says when the player leaves the trigger on its object.
class RadiusDialogueDismiss : public Engine::Component {
public:
    Engine::Handle<DialogueControllerBase> dialogueController;
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
