/*
 * Leads a newcomer through the onboarding, one block of sentences for each phase, spoken in a
 * bubble that keeps near the speaker. Taps and released keys both end in ContinueDialogue, which
 * completes the typing, says the next sentence or reports the end of the block. Going on to the
 * next phase is a separate call, and the index of the last sentence said is shared by all these
 * steps.
 */
#include "Orvane2/Lobby/TutorialPanelController.h"

#include <algorithm>

#include "Orvane2/Session/GameScene.h"
#include "SharedModel/ModelServices.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(TutorialPanelController, Engine::Component)
    MEMBERS(tutorialDialogueController, speaker)
    ACTION(OnPointerClick)
END

bool IDialogueKeyboardInputHandler::GetPressDetectingKeys() const {
    // A key counts when it is let go, so holding it does not run through the sentences. Two keys
    // let go in one frame make one step.
    const std::vector<Engine::Key> keys = DetectingKeys();
    return std::ranges::any_of(Engine::Input::Events(), [&](const Engine::InputEvent& event) {
        return event.What == Engine::InputEvent::Kind::KeyUp && std::ranges::find(keys, event.Key) != keys.end();
    });
}

static std::vector<std::string> TutorialPhaseBlock(OnBoardingPhase phase) {
    using enum OnBoardingPhase;
    switch (phase) {
        case InputUserName:
            return {"Hello there cadet. Welcome to the academy.", "So you want to become a Star Captain Ay?",
                    "Well, you’ve come to the right place.", "First thing I need to sign you in is your name. "};
        case CharacterCustomisation:
            return {"Great!", "A couple of faction leaders are recruiting.",
                    "You should make yourself presentable for them,", "head into one of the bathrooms in the back."};
        case SelectShip:
            return {"Wow, you look great!", "Well, that's all, head into one of the dock arms",
                    "and have a chat with the faction leaders."};
        case Finish: break;
    }
    return {};
}

// Finish is not stored: after SelectShip (2) NextOnBoardingPhaseText passes 3 and gets an empty
// block, while the phase stays 2. So its cast cannot run past the enum.
std::vector<std::string> TutorialPanelController::SetOnboardingPhase(OnBoardingPhase phase) {
    if (phase != OnBoardingPhase::Finish) _currentPhase = phase;
    return TutorialPhaseBlock(phase);
}

std::vector<std::string> TutorialPanelController::NextOnBoardingPhaseText() {
    return SetOnboardingPhase(static_cast<OnBoardingPhase>(static_cast<int>(_currentPhase) + 1));
}

void TutorialPanelController::NextOnBoardingPhase() {
    // Before the first sentence, since NextString says the one at index + 1.
    currentStringArrayIndex = -1;
    NextString(NextOnBoardingPhaseText());
}

Engine::Routine TutorialPanelController::StartOnBoardingProcess() {
    constexpr double Breath = 0.5;
    currentStringArrayIndex = -1;
    co_await Engine::Wait(Breath);
    NextString(TutorialPhaseBlock(_currentPhase));
}

// Taken by value, so ContinueDialogue can pass phaseStories itself. At index 1, a new block of
// four goes on with its third sentence; a block of two is kept, but nothing is said.
void TutorialPanelController::NextString(std::vector<std::string> sentences) {
    phaseStories = std::move(sentences);
    if (currentStringArrayIndex + 1 >= static_cast<int>(phaseStories.size())) return;
    tutorialDialogueController->SetMultiMsg(SharedModel::Translate(phaseStories[++currentStringArrayIndex]));
}

void TutorialPanelController::ContinueDialogue() {
    if (!tutorialDialogueController->IsShowingMsg()) return;
    TenvoEngine::Typewriter& words = *tutorialDialogueController->msgText;
    if (words.IsWriting()) return words.ShowAll();
    if (currentStringArrayIndex + 1 < static_cast<int>(phaseStories.size())) return NextString(phaseStories);
    // Each further tap comes here again while the message still shows.
    if (StoryEndManualDelegate) StoryEndManualDelegate(phaseStories.empty() ? "" : phaseStories.back());
}

void TutorialPanelController::LateUpdate() {
    constexpr float Head = 25, Edge = 12, Corner = 20, TailLength = 3;
    Engine::Camera* const camera = GameScene::Current() ? GameScene::Current()->mainCamera.TryGet() : nullptr;
    if (!camera || !speaker) return;
    Engine::Object& words = tutorialDialogueController->Object();
    const float unit = Engine::Canvas::Of(words)->ScaleFactor();
    const Engine::Vector3 head = camera->WorldToScreenPoint(speaker->ToWorld({0, Head, 0}));
    const Engine::Rectangle safe = Engine::Canvas::SafeArea();
    // Half the width and the full height, because the bubble is placed by the middle of its lower
    // edge.
    const Engine::Vector2 margin = unit * (words.Rectangle().Size() * Engine::Vector2(0.5f, 1) + Edge);
    const float x = std::clamp(head.x, safe.X + margin.x, safe.Max().x - margin.x),
                y = std::clamp(head.y, safe.Y + unit * Edge, safe.Max().y - margin.y);
    TenvoEngine::MoveTo(words, {x, y, 0});
    // The tail follows the head but stops short of the rounded corners: at scale 1 and width 200
    // the margin is 112 and the reach 80.
    const float reach = std::max(margin.x - unit * (Edge + Corner), 0.0f);
    TenvoEngine::MoveTo(*words.Find("Tail"), {std::clamp(head.x, x - reach, x + reach), y - unit * TailLength, 0});
}

}  // namespace Orvane2
