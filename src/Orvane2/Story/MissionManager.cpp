#include "Orvane2/Story/MissionManager.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "Core/Json.h"
#include "Engine/Schedule.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/MissionOperations.h"
#include "Orvane2/GroundBattle/CharacterSelectPanel.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using SharedModel::MissionDesign, SharedModel::MissionDesignType, SharedModel::StoryNode, SharedModel::StoryNodeType;
using SharedModel::Translate, SharedModel::UserMission;
using TenvoEngine::GameSceneController;

DESCRIBE_COMPONENT(MissionManager, TenvoEngine::SingletonBase)
END

static constexpr const char* CancelOptionId = "CancelOption";

void MissionManager::SingletonAwake() {
    Others().Story = {std::shared_ptr<void>(), this};
    _sceneLoaded = {Engine::World::Current().SceneLoaded, [this](Engine::Object&) {
                        constexpr double Arrival = 1;  // the player sees their ship first
                        if (!_cacheNodeList.empty() && GameScene::Current()->IsHome())
                            Engine::Schedule::CallLater(Arrival, [this] { RunCachedStoryNodeList(); },
                                                        {.Owner = &Object()});
                    }};
}

void MissionManager::OnDestroy() {
    if (Others().Story.get() == this) Others().Story = std::make_shared<Story>();
}

// ---- A mission begins ----

std::vector<std::shared_ptr<StoryNode>> StoryOf(const MissionDesign& design) {
    std::vector<std::shared_ptr<StoryNode>> story;
    const auto tell = [&](const StoryNode* node) { story.push_back(std::make_shared<StoryNode>(*node)); };
    const StoryNode* const first = design.FirstNode();
    if (!first) return story;
    tell(first);
    SharedModel::Text error;
    const auto next = design.NextNode(PlayersShip(), nullptr, first, {}, error);
    for (const StoryNode* const node : next.value_or(MissionDesign::Nodes())) tell(node);
    return story;
}

Engine::Routine MissionManager::AcceptMission(const MissionDesign* design) {
    if (_isAsking) co_return;
    if (UserMission* const held = DataController::Instance()->GetUserMissionByMissionDesignId(design->Id)) {
        if (!held->IsFinished && design->AvailableTo > SharedModel::SharedManager::CurrentTime()) {
            OpenMission(design);
            co_return;
        }
        held->TryResetDailyAttempt();
        SharedModel::Text reason;
        if (!held->CanReAccept(reason)) co_return TellFailure("Error", reason.Value());
    }
    if (design->MissionDesignType == MissionDesignType::ResourceMining) {
        _currentMissionDesign = design;
        co_return StartStory(StoryOf(*design));
    }
    const Asking asking(_isAsking);
    const auto answer = co_await Orvane2::AcceptMission(design->Id);
    if (answer.IsSuccess) StartStory(design, *answer.Response);
}

void MissionManager::QueryPreMission(int taskId, const MissionDesign& mission) {
    const std::string key = fmt::format("DisplayedPreMission{}", Player().Id);
    std::vector<int> told;
    const std::string stored = TenvoEngine::SaveManager::GetString(key, "[]").Value();
    Core::JsonReader reader(stored);
    reader.ReadList([&] { told.push_back(reader.ReadInt32()); });
    if (std::ranges::find(told, taskId) != told.end()) return;
    told.push_back(taskId);
    TenvoEngine::SaveManager::SetString(key, fmt::format("[{}]", fmt::join(told, ",")));
    QueryMission(mission);
}

// Where it stands now. Guides know of no server.
Engine::Routine MissionManager::OpenMission(const MissionDesign* design) {
    if (design->MissionDesignType == MissionDesignType::Guidance) {
        co_await Engine::NextFrame();  // whoever asked closes all menus first
        co_return Others().Guide->StartGuide(*design);
    }
    const UserMission* const held = DataController::Instance()->GetUserMissionByMissionDesignId(design->Id);
    if (!held) co_return;
    const auto answer = co_await Orvane2::QueryMission(design->Id, held->Id);
    if (answer.IsSuccess) StartStory(design, *answer.Response);
}

void MissionManager::StartStory(const MissionDesign* design, const SharedModel::MissionBasicResponse& response) {
    _currentMissionDesign = design;
    _missionBattle = response.MissionBattleData;
    _missionGroundBattle = response.GroundBattleData;
    StartStory(response.StoryNodes);
}

// ---- From node to node ----

void MissionManager::StartStory(const Nodes& nodes) {
    _state = MissionState::Dialogue;
    _nodesList.assign(nodes.begin(), nodes.end());
    RunNextNode();
}

void MissionManager::RunNextNode() {
    if (_nodesList.empty()) return EndMission();
    _currentStoryNode = std::move(_nodesList.front());
    _nodesList.pop_front();
    // Who lost may try again, or not.
    if (StoryNode& node = *_currentStoryNode;
        node.StoryNodeType == StoryNodeType::MissionBattleLose && !node.NodeLinkages.empty()) {
        node.NodeLinkages.push_back({.NextNodeId = CancelOptionId, .OptionTitle = "Leave for now."});
        node.StoryNodeType = StoryNodeType::Option;
    }
    if (const auto guide = _currentStoryNode->GuideMissionDesignId) _cacheGuide = MissionDesign::FindById(*guide);
    if (!_panel)
        GameSceneController::CurrentUIController()->OpenMenuPanel<StoryPanelController>(
            [this](StoryPanelController& panel) { _panel = &panel; });
    if (_panel) _panel->StartStoryDialogue(_currentStoryNode);
}

void MissionManager::MissionStoryFinished() {
    if (!_currentStoryNode) return;
    switch (_currentStoryNode->StoryNodeType) {
        case StoryNodeType::MissionBattleShipId:
        case StoryNodeType::MissionBattleRandomByShipDesignConfig:
        case StoryNodeType::MissionBattleRandomByPlayerLevelConfig: return StartMissionShipBattle();
        case StoryNodeType::GroundBattleWave: return StartMissionGroundWaveBattle();
        case StoryNodeType::GroundBattleEntryForMission: return StartMissionGroundBattle();
        default: break;
    }
    if (!_currentStoryNode->RewardString.IsNullOrEmpty()) ConsumeImpactedUserData();
    RunNextNode();
}

Engine::Routine MissionManager::SelectOption(SharedModel::StoryLinkage option, std::vector<int> selectedCharacterIds) {
    if (_isAsking) co_return;
    if (!_currentMissionDesign || option.NextNodeId == CancelOptionId) co_return EndMission();
    if (!_nodesList.empty()) co_return RunNextNode();
    ConsumeImpactedUserData();
    const Asking asking(_isAsking);
    const MissionDesign* const design = _currentMissionDesign;
    const StoryNode* const target = design->GetNode(option.NextNodeId);
    if (target && target->StoryNodeType == StoryNodeType::DeployMiningDrone) {
        const int here = PlayersShip().CurrentPlanetId;
        const auto answer = co_await AcceptMiningResourceTask(design->PlanetId.value_or(here));
        if (answer.IsSuccess) EndMission();
        co_return;
    }
    if (design->MissionDesignType == MissionDesignType::ResourceMining) {
        if (!target) co_return EndMission();
        co_return StartStory({std::make_shared<StoryNode>(*target)});
    }
    const UserMission* const held = DataController::Instance()->GetUserMissionByMissionDesignId(design->Id);
    const auto answer = co_await SendSelectedOption(design->Id, option.NextNodeId, held ? held->Id : 0,
                                                    std::move(selectedCharacterIds));
    if (!answer.IsSuccess) {
        if (!_panel) EndMission();  // the party was sent from a panel that is closed
        co_return;
    }
    _pendingImpactedUserData = answer.Response->ImpactedUserData;
    StartStory(design, *answer.Response);
}

void MissionManager::ConsumeImpactedUserData() {
    if (const auto changed = std::exchange(_pendingImpactedUserData, nullptr))
        DataController::Instance()->UserImpactComesIn(changed, false);
}

void MissionManager::ClosePanel() {
    if (_panel) _panel->CloseMenu();
    _panel = nullptr;
}

void MissionManager::EndMission() {
    ConsumeImpactedUserData();
    ClosePanel();
    _currentMissionDesign = nullptr;
    _currentStoryNode = nullptr;
    _nodesList.clear();
    _missionBattle = _missionGroundBattle = nullptr;
    _state = MissionState::Idle;
}

void MissionManager::ClearMissionData() {
    _pendingImpactedUserData = nullptr;  // of the account that is left
    _cacheNodeList.clear();
    _cacheGuide = nullptr;
    EndMission();
}

// ---- Battles ----

void MissionManager::StartMissionShipBattle() {
    if (!_missionBattle) return;
    DataController::Instance()->PrepareBattle(std::exchange(_missionBattle, nullptr),
                                              SharedModel::BattleSceneMode::BattlePvP);
    EnterBattle("BattleScene");
}

void MissionManager::StartMissionGroundWaveBattle() {
    if (!_missionGroundBattle) return;
    DataController::Instance()->GroundBattleResponse = std::exchange(_missionGroundBattle, nullptr);
    EnterBattle("GroundBattleScene");
}

void MissionManager::EnterBattle(std::string_view scene) {
    ConsumeImpactedUserData();
    ClosePanel();
    _state = MissionState::Battle;
    GameSceneController::CurrentSceneController()->LoadNextScene(scene);
}

// The player picks who goes; the battle comes with the answer.
void MissionManager::StartMissionGroundBattle() {
    SharedModel::Text error;
    const auto entry = _currentStoryNode->GetConfig<SharedModel::GroundBattleEntryConfig>(error);
    if (_currentStoryNode->NodeLinkages.empty()) return EndMission();
    const SharedModel::StoryLinkage way = _currentStoryNode->NodeLinkages.front();
    ClosePanel();
    GameSceneController::CurrentUIController()->OpenMenuPanel<GroundBattleCharacterSelectPanel>(
        [&](GroundBattleCharacterSelectPanel& panel) {
            panel.Init(_currentMissionDesign->MissionDescription, entry.CharacterCount);
            panel.DeployAction = [this, way](std::vector<int> crew) { SelectOption(way, std::move(crew)); };
            panel.CloseAction = [this] { EndMission(); };
        },
        true);
}

void MissionManager::StoreStoryNodeFromFinaliseBattle(const Nodes& nodes) {
    _cacheNodeList = nodes;
    _state = MissionState::Idle;
}

void MissionManager::RunCachedGuide() {
    if (const MissionDesign* const guide = std::exchange(_cacheGuide, nullptr)) Others().Guide->StartGuide(*guide);
}

void MissionManager::RunCachedStoryNodeList() {
    if (_currentMissionDesign && !_cacheNodeList.empty()) StartStory(std::exchange(_cacheNodeList, {}));
}

}  // namespace Orvane2
