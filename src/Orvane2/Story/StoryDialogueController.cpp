#include "Orvane2/Story/StoryDialogueController.h"

#include "SharedModel/Models/Designs/CharacterDesign.h"

namespace Orvane2 {

DESCRIBE(StoryDialogueController, Engine::Component)
    MEMBERS(contentText, npcNameText)
END

void StoryDialogueController::SetSpeaker(const SharedModel::CharacterDesign* speaker,
                                         SharedModel::EmotionAnimationType) {
    if (speaker && npcNameText) npcNameText->SetText(speaker->CharacterDesignName);
}

void StoryDialogueController::DisplayText(const std::string& text) {
    contentText->Write(text);
    contentText->ShowAll();
}

void StoryDialogueController::ResetUIPosition() {
    UpdateUIByPosition(TargetPosition::None);
    Object().SetPosition({0, 0, 0});
}

}  // namespace Orvane2
