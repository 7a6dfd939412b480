#include "Orvane2/Story/StoryPanel.h"

#include "Orvane2/Helpers/TaskHelpers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Story/MissionManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using SharedModel::CharacterDesign, SharedModel::StoryNode, SharedModel::StoryNodeType, SharedModel::Translate;

DESCRIBE_COMPONENT(StoryPanelController, TenvoEngine::MenuPanel)
    MEMBERS(speaker, nameText, dialogueText, rewards, dialogueOptions, continueSign, optionTemplate)
    ACTION(OnPointerClick)
END

void StoryPanelController::StartStoryDialogue(std::shared_ptr<const StoryNode> node) {
    constexpr int DefaultConversationNPC = 190;
    _node = std::move(node);
    _sentences = _node->StoryList();
    _told = 0;
    const CharacterDesign* npc = CharacterDesign::FindById(_node->NpcDesignId);
    if (!npc && _node->NpcDesignId > 0) npc = CharacterDesign::FindById(DefaultConversationNPC);
    speaker->Object().SetActive(npc);
    nameText->Object().SetActive(npc);
    if (npc) speaker->Show(*npc), nameText->SetText(npc->CharacterDesignName);
    NextString();
}

void StoryPanelController::NextString() {
    dialogueText->SetText(_told < _sentences.size() ? _sentences[_told] : "");
    ++_told;
    const bool isLast = _told >= _sentences.size(),
               asks = isLast && _node->StoryNodeType == StoryNodeType::Option && !_node->NodeLinkages.empty();
    dialogueOptions->DestroyChildren();
    dialogueOptions->SetActive(asks);
    continueSign->SetActive(!asks);
    const auto parts = SharedModel::ParseObject::Parse(_node->RewardString).GetAllCostRewards();
    rewards->Object().SetActive(isLast && !parts.empty());
    rewards->UpdateRewards(parts, &TenvoEngine::ResourcesCostUIConfig::BonusStyle);
    if (asks) DisplayOptions();
}

void StoryPanelController::DisplayOptions() {
    const SharedModel::Ship& ship = PlayersShip();
    for (const SharedModel::StoryLinkage& linkage : _node->NodeLinkages) {
        if (!ship.CheckRequirementString(linkage.VisibleString)) continue;
        Engine::Object& option = optionTemplate->Instantiate(dialogueOptions.TryGet());
        option.GetInChildren<Engine::Label>()->SetText(Translate(linkage.OptionTitle));
        if (!PlayerCanChooseOption(linkage))
            option.Get<TenvoEngine::DisabledReason>()->SetReason(Translate("You cannot afford this."));
        option.Get<Engine::Button>()->Clicked.Add([linkage] { MissionManager::Instance()->SelectOption(linkage); });
    }
}

void StoryPanelController::OnPointerClick() {
    if (!_node || dialogueOptions->IsActive()) return;
    if (_told < _sentences.size()) NextString();
    else MissionManager::Instance()->MissionStoryFinished();
}

}  // namespace Orvane2
