#pragma once
#include "Engine/Platform/Input.h"
#include "Orvane2/Characters/DialogueController.h"

namespace Orvane2 {

// The steps from the door of the lobby to a ship.
ENUM(OnBoardingPhase, InputUserName = 0, CharacterCustomisation = 1, SelectShip = 2, Finish = 3)

// A dialogue that goes on with keys too.
struct IDialogueKeyboardInputHandler {
    virtual ~IDialogueKeyboardInputHandler() = default;
    virtual std::vector<Engine::Key> DetectingKeys() const = 0;
    virtual void ContinueDialogue() = 0;
    void UpdateDialogueKeyDetect() {  // in each frame
        if (GetPressDetectingKeys()) ContinueDialogue();
    }
    bool GetPressDetectingKeys() const;  // one of them was let go
};

// Tells newcomers what comes next, one sentence with each tap anywhere.
class TutorialPanelController : public Engine::Component, public IDialogueKeyboardInputHandler {
public:
    Engine::Handle<DialogueControllerNPC> tutorialDialogueController;
    Engine::Handle<Engine::Object> speaker;  // in the world; the words stay over their head, and on the screen
    std::function<void(const std::string& lastSentence)> StoryEndManualDelegate;  // a tap after the last one

    OnBoardingPhase CurrentOnBoardingPhase() const { return _currentPhase; }
    // What is said in a phase, from now on the present one. Nobody says it yet.
    std::vector<std::string> SetOnboardingPhase(OnBoardingPhase phase);
    std::vector<std::string> NextOnBoardingPhaseText();
    void NextOnBoardingPhase();  // and its first sentence
    // Goes on after as many sentences as were said of the last ones.
    void NextString(std::vector<std::string> sentences);
    Engine::Routine StartOnBoardingProcess();  // the present phase from its beginning, after a breath
    void DisableTutorialDialogue() { tutorialDialogueController->DismissDialogue(); }

    void OnPointerClick() { ContinueDialogue(); }
    std::vector<Engine::Key> DetectingKeys() const override { return {Engine::Key::Enter, Engine::Key::Space}; }
    void ContinueDialogue() override;
    void Update() override { UpdateDialogueKeyDetect(); }
    void LateUpdate() override;
    COMPONENT

private:
    OnBoardingPhase _currentPhase = OnBoardingPhase::InputUserName;
    std::vector<std::string> phaseStories;
    int currentStringArrayIndex = 0;
};

}  // namespace Orvane2
