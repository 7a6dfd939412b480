#pragma once
#include "Orvane2/Story/ConversationDialogue.h"
#include "Orvane2/Story/MissionPanelControllerBase.h"
#include "Orvane2/Story/StoryEffects.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace SharedModel {
struct MissionDesign;
}

namespace Orvane2 {

// Tells a step of a mission's story on a stage of paper. At its end the player chooses, or goes on.
class StoryPanelController : public TenvoEngine::MenuPanel, public MissionPanelControllerBase {
public:
    static constexpr const char* TemplatePath = "StoryPanel";

    Engine::Handle<ConversationDialogueController> conversationDialogueController;
    Engine::Handle<MissionDialogueEffectController> missionDialogueEffectController;
    Engine::Handle<MissionButtonSelectController> singleOptionClickObject;
    Engine::Handle<Engine::Label> titleText;
    Engine::Handle<Engine::Object> result, purse;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> rewards;
    Engine::Handle<Engine::Label> continueText;

    // The first node of an act comes with the curtain.
    void StartStoryDialogue(const SharedModel::MissionDesign* mission,
                            std::shared_ptr<const SharedModel::StoryNode> node, bool isFirst);
    void SetBackgroundImage(int assetId) { conversationDialogueController->SetBackgroundImage(assetId); }  // at once
    void DisplayOptions(const std::vector<SharedModel::StoryLinkage>& linkages);
    // Shows what was earned, and waits for a tap.
    void DisplayClickContinue(std::string_view text, std::function<void()> action);
    void FreeOptions() { conversationDialogueController->dialogueOptionController->FreeOptions(); }
    void OnPointerClick() override;
    void BeforeEachSentence() override;
    void OnWake() override;
    void SelectOnlyOption() { conversationDialogueController->dialogueOptionController->SelectFirstOption(); }
    COMPONENT

private:
    const SharedModel::CharacterDesign* CurrentNpcDesign() const;
    Engine::Routine FlyToPurse();

    std::shared_ptr<const SharedModel::StoryNode> _currentStoryNode;
    std::function<void()> _waitingClickAction;
    Engine::Routine _flight;
    bool _isReading = false;  // taps count from the first letter on
};

}  // namespace Orvane2
