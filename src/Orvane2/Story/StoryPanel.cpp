#include "Orvane2/Story/StoryPanel.h"

#include "Engine/Tween.h"
#include "Orvane2/Effects/ParticleManager.h"
#include "Orvane2/Sound/SoundManager.h"
#include "Orvane2/Story/MissionManager.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/MissionDesign.h"

namespace Orvane2 {

using SharedModel::CharacterDesign, SharedModel::StoryNode, SharedModel::Translate;

DESCRIBE_COMPONENT(StoryPanelController, TenvoEngine::MenuPanel)
    MEMBERS(conversationDialogueController, missionDialogueEffectController, singleOptionClickObject, titleText, result,
            purse, rewards, continueText)
    ACTION(OnPointerClick)
    ACTION(SelectOnlyOption)
END

void StoryPanelController::OnWake() {
    MenuPanel::OnWake();
    DialogueController = conversationDialogueController.TryGet();
    StoryEndManualDelegate = [this](const std::string&) {
        if (const auto action = std::exchange(_waitingClickAction, nullptr)) return action();
        bool& isUnread = conversationDialogueController->contentText->AsksForTap;
        if (std::exchange(isUnread, false)) MissionManager::Instance()->MissionStoryFinished();
    };
}

void StoryPanelController::StartStoryDialogue(const SharedModel::MissionDesign* mission,
                                              std::shared_ptr<const StoryNode> node, bool isFirst) {
    ConversationDialogueController& stage = *conversationDialogueController;
    const bool isNew = !_currentStoryNode;
    _waitingClickAction = nullptr;
    _currentStoryNode = std::move(node);
    _isReading = false;
    titleText->SetText(mission ? mission->MissionTitle : "");
    stage.dialogueOptionController->CleanOptions();
    singleOptionClickObject->Object().SetActive(false);
    result->SetActive(false);
    _flight.Stop();
    missionDialogueEffectController->StopUIEffects();
    const auto begin = [this, of = _currentStoryNode] {
        if (of != _currentStoryNode) return;
        _isReading = true;
        conversationDialogueController->contentText->AsksForTap = true;
        StartStory(of->StoryList());
        for (const SharedModel::UiEffect& effect : of->UiEffects) missionDialogueEffectController->PlayUIEffect(effect);
    };
    const int set = _currentStoryNode->BackgroundAssetId;
    if (!isNew) return stage.SetBackgroundImage(set, begin);
    stage.SetBackgroundImage(set);
    if (isFirst) stage.StartDialogueAnimation();
    begin();
}

const CharacterDesign* StoryPanelController::CurrentNpcDesign() const {
    if (_currentStoryNode->NpcDesignId < 1) return nullptr;
    const CharacterDesign* const design = CharacterDesign::FindById(_currentStoryNode->NpcDesignId);
    return design ? design : CharacterDesign::FindById(SharedModel::FixedIds::OldTern);
}

void StoryPanelController::BeforeEachSentence() {
    conversationDialogueController->SetSpeaker(CurrentNpcDesign(), _currentStoryNode->EmotionAnimationType);
}

void StoryPanelController::DisplayOptions(const std::vector<SharedModel::StoryLinkage>& linkages) {
    StoryDialogueOptionController& options = *conversationDialogueController->dialogueOptionController;
    options.AssignStoryLinks(linkages);
    SoundManager::Instance()->PlayFootlightSound();
    singleOptionClickObject->Object().SetActive(linkages.size() == 1);
    if (linkages.size() == 1) singleOptionClickObject->SetOtherButton(options.StoryOptionButtons().front().TryGet());
}

void StoryPanelController::DisplayClickContinue(std::string_view text, std::function<void()> action) {
    _waitingClickAction = std::move(action);
    result->SetActive(true);
    continueText->SetText(Translate(text));
    const auto gains = GainsOf(_currentStoryNode->RewardString);
    rewards->Object().SetActive(!gains.empty());
    if (gains.empty()) return;
    rewards->UpdateRewards(gains, &TenvoEngine::ResourcesCostUIConfig::BonusStyle);
    _flight = FlyToPurse();
}

// What was earned goes where the player sees how much they have.
Engine::Routine StoryPanelController::FlyToPurse() {
    constexpr double Look = 0.5, Between = 0.12;
    constexpr float Pulse = 1.08f;
    co_await Engine::Wait(Look);
    for (const auto& gain : rewards->Object().GetAllInChildren<TenvoEngine::ResourcesCostUI>()) {
        const Engine::Image& icon = *gain->resourcesImage;
        ParticleManager::Fly({icon.Picture(), icon.Color()}, icon.Object().WorldPosition(), *purse,
                             [purse = purse](Engine::Vector3) {
                                 SoundManager::Instance()->PlayCollectSound();
                                 Engine::Tween::Pulse(*purse, Pulse, 0.15);
                             });
        co_await Engine::Wait(Between);
    }
}

void StoryPanelController::OnPointerClick() {
    if (_isReading) MissionPanelControllerBase::OnPointerClick();
}

}  // namespace Orvane2
