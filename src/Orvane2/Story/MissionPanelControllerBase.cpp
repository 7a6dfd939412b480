#include "Orvane2/Story/MissionPanelControllerBase.h"

#include "Engine/Audio/AudioSource.h"
#include "Orvane2/Services/Sounds.h"

namespace Orvane2 {

void MissionPanelControllerBase::StartStory(std::vector<std::string> sentences) {
    phaseStories = std::move(sentences);
    currentStringArrayIndex = -1;
    NextString();
}

void MissionPanelControllerBase::NextString() {
    if (IsLast()) return;
    ++currentStringArrayIndex;
    BeforeEachSentence();
    AnimateString(phaseStories[currentStringArrayIndex]);
}

void MissionPanelControllerBase::AnimateString(const std::string& sentence) {
    TenvoEngine::Typewriter& typewriter = *DialogueController->contentText;
    if (_listensTo != &typewriter) {
        _listensTo = &typewriter;
        typewriter.Finished.Add([this] { SentenceIsWritten(); });
    }
    currentTargetString = sentence;
    auto& sound = DialogueController->Object().GetOrAdd<Engine::AudioSource>();
    sound.Stop();
    Others().Sounds->Play(AudioType::UIDialogueContinue, false, &sound);
    DialogueController->StartDisplayText(sentence);
    typewriter.Write(sentence);
}

void MissionPanelControllerBase::SentenceIsWritten() {
    DialogueController->Object().Get<Engine::AudioSource>()->Stop();
    DialogueController->FinishDisplayText(currentTargetString);
    if (IsLast() && !_manualEndStoryRequired && StoryEndAutoDelegate) StoryEndAutoDelegate(LastSentence());
}

void MissionPanelControllerBase::OnPointerClick() {
    if (IsTyping()) {
        DialogueController->contentText->ShowAll();
        DialogueController->FinishDisplayText(currentTargetString);
    } else if (!IsLast()) {
        NextString();
    } else if (StoryEndManualDelegate) {
        StoryEndManualDelegate(LastSentence());
    }
}

}  // namespace Orvane2
