#pragma once
#include "Orvane2/Story/StoryDialogueController.h"

namespace Orvane2 {

// Tells sentences, one with each tap: what panels of stories and of the guide have in common, beside being components.
class MissionPanelControllerBase {
public:
    using StoryEnd = std::function<void(const std::string& lastSentence)>;
    StoryEnd StoryEndAutoDelegate;    // the last sentence is written, where no tap ends it
    StoryEnd StoryEndManualDelegate;  // a tap after the last sentence
    Engine::Handle<StoryDialogueController> DialogueController;

    virtual ~MissionPanelControllerBase() = default;
    void StartStory(std::vector<std::string> sentences);
    virtual void OnPointerClick();  // shows the whole sentence, or goes on
    virtual void NextString();
    virtual void BeforeEachSentence() {}
    void AnimateString(const std::string& sentence);
    bool IsTyping() const { return DialogueController && DialogueController->contentText->IsWriting(); }

protected:
    bool _manualEndStoryRequired = true;

private:
    bool IsLast() const { return currentStringArrayIndex + 1 >= static_cast<int>(phaseStories.size()); }
    std::string LastSentence() const { return phaseStories.empty() ? "" : phaseStories.back(); }
    void SentenceIsWritten();

    std::vector<std::string> phaseStories;
    int currentStringArrayIndex = -1;
    std::string currentTargetString;
    Engine::Handle<TenvoEngine::Typewriter> _listensTo;
};

}  // namespace Orvane2
