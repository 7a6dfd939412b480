#include "Orvane2/Story/MissionManager.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "Core/Json.h"
#include "Engine/Schedule.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/MissionOperations.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Assets/PreloadingAlert.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/GroundBattle/CharacterSelectPanel.h"
#include "Orvane2/Opponents/MatchMaking.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Sound/SoundManager.h"
#include "Orvane2/Texts/ServerTexts.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using SharedModel::MissionDesign, SharedModel::MissionDesignType, SharedModel::StoryNode, SharedModel::StoryNodeType;
using SharedModel::Translate, SharedModel::UserMission;
using TenvoEngine::GameSceneController;

DESCRIBE_COMPONENT(MissionManager, TenvoEngine::SingletonBase)
END

static constexpr const char* CancelOptionId = "CancelOption";

bool MissionManager::IsWayOut(const SharedModel::StoryLinkage& option) { return option.NextNodeId == CancelOptionId; }
static SharedModel::StoryLinkage WayOut() { return {.NextNodeId = CancelOptionId, .OptionTitle = "Leave for now."}; }

static bool IsAtHome() {
    const GameScene* const scene = GameScene::Current();
    return scene && scene->IsHome();
}

// A duel that begins would cut the story off.
static bool IsLookingForOpponent() {
    using TenvoEngine::MenuPanelController;
    return MenuPanelController::IsMenuPanelOpen() &&
           dynamic_cast<const MatchMakingMenuPanel*>(MenuPanelController::GetVisibleMenuPanel());
}

// Whoever has gone elsewhere before the server answered finds the story open in the list of missions.
static bool IsThereToListen() { return IsAtHome() && !IsLookingForOpponent(); }

void MissionManager::SingletonAwake() {
    Others().Story = {std::shared_ptr<void>(), this};
    _sceneLoaded = {Engine::World::Current().SceneLoaded, [this](Engine::Object&) {
                        if (IsAtHome()) {
                            _state = MissionState::Idle;  // however the story was left
                            RecallEnd();
                        }
                        TellWhatWaits();
                    }};
}

void MissionManager::OnDestroy() {
    if (Others().Story.get() == this) Others().Story = std::make_shared<Story>();
}

// ---- What has not been read yet ----

// The server tells each part of a story once, and goes on from its last words. So this device keeps what the player has
// not read yet, also while the game is closed.
static std::string KeyOfUntold(const MissionDesign& design) {
    return fmt::format("{}/{}", SharedModel::KeyOfPlayer("UntoldStory"), design.Id);
}

static std::vector<std::shared_ptr<StoryNode>> Untold(const MissionDesign& design) {
    const auto kept =
        Core::FromJson<SharedModel::MissionBasicResponse>(TenvoEngine::SaveManager::GetString(KeyOfUntold(design)));
    return kept ? kept->StoryNodes : std::vector<std::shared_ptr<StoryNode>>();
}

static void KeepUntold(const MissionDesign& design, std::vector<std::shared_ptr<StoryNode>> nodes) {
    if (nodes.empty()) return TenvoEngine::SaveManager::DeleteKey(KeyOfUntold(design));
    SharedModel::MissionBasicResponse kept;
    kept.StoryNodes = std::move(nodes);
    TenvoEngine::SaveManager::SetString(KeyOfUntold(design), kept.ToJson());
}

// A story that is over stands in no list any more, from which the player could go on with it.
void MissionManager::RecallEnd() {
    for (const auto& [id, mission] : PlayersShip().UserMissions) {
        const MissionDesign* const design = mission->MissionDesign();
        const Nodes untold = design && _cacheNodeList.empty() ? Untold(*design) : Nodes();
        if (untold.empty() || !untold.back()->IsEnd()) continue;
        _cacheMissionDesign = design;
        _cacheNodeList = untold;
    }
}

// ---- A mission begins ----

std::vector<std::shared_ptr<StoryNode>> StoryOf(const MissionDesign& design) {
    std::vector<std::shared_ptr<StoryNode>> story;
    const auto tell = [&](const StoryNode* node) {
        TranslateTexts(*story.emplace_back(std::make_shared<StoryNode>(*node)));
    };
    const StoryNode* const first = design.FirstNode();
    if (!first) return story;
    tell(first);
    SharedModel::Text error;
    const auto next = design.NextNode(PlayersShip(), nullptr, first, {}, error);
    for (const StoryNode* const node : next.value_or(MissionDesign::Nodes())) tell(node);
    return story;
}

Engine::Routine MissionManager::AcceptMission(const MissionDesign* design) {
    if (_isAnswering) {  // in a story that was left: what follows there may concern this one
        co_await Engine::Until([this] { return !_isAnswering; });
        if (!IsThereToListen()) co_return;
    }
    UserMission* const held = DataController::Instance()->GetUserMissionByMissionDesignId(design->Id);
    const bool isRunning = held && !held->IsFinished && design->AvailableTo > SharedModel::SharedManager::CurrentTime();
    if (held && !isRunning) {
        UserMission anew = *held;  // the record changes when the server has answered
        anew.TryResetDailyAttempt();
        SharedModel::Text reason;
        if (!anew.CanReAccept(reason)) co_return TellFailure("Error", TranslateFilled(reason.Value()));
    }
    if (isRunning) Open(design);
    else Accept(design);
}

Engine::Routine MissionManager::Accept(const MissionDesign* design) {
    if (design->MissionDesignType == MissionDesignType::ResourceMining) {
        _currentMissionDesign = design;
        co_return StartStory(StoryOf(*design));
    }
    if (_isAsking) co_return;
    const Asking asking(_isAsking);
    const auto answer = co_await Orvane2::AcceptMission(design->Id);
    if (!answer.IsSuccess) co_return;
    if (IsThereToListen()) StartStory(design, *answer.Response);
    else KeepUntold(*design, answer.Response->StoryNodes);
}

// Where it stands now.
Engine::Routine MissionManager::Open(const MissionDesign* design) {
    if (design->MissionDesignType == MissionDesignType::Guidance) {
        co_await Engine::NextFrame();                        // whoever asked closes all menus first
        if (!DataController::Instance()->Ship()) co_return;  // the game starts again
        co_return Others().Guide->StartGuide(*design);
    }
    const UserMission* const held = DataController::Instance()->GetUserMissionByMissionDesignId(design->Id);
    if (!held || _isAsking) co_return;
    const Asking asking(_isAsking);
    const auto answer = co_await Orvane2::QueryMission(design->Id, held->Id);
    if (answer.IsSuccess && IsThereToListen()) StartStory(design, *answer.Response);
}

// ---- One after the other ----

static std::string KeyOfToldTasks() { return SharedModel::KeyOfPlayer("DisplayedPreMission"); }

static std::vector<int> ToldTasks() {
    std::vector<int> told;
    const std::string stored = TenvoEngine::SaveManager::GetString(KeyOfToldTasks(), "[]").Value();
    Core::JsonReader reader(stored);
    reader.ReadList([&] { told.push_back(reader.ReadInt32()); });
    return told;
}

void MissionManager::QueryPreMission(int taskId, const MissionDesign& mission) {
    const std::vector<int> told = ToldTasks();
    if (std::ranges::find(told, taskId) != told.end()) return;
    _preMission = {taskId, &mission};
    TellWhatWaits(0);
}

// The rest of a story comes first. What precedes a task is asked for once, also where the server refuses it.
Engine::Routine MissionManager::TellWhatWaits(double afterSeconds) {
    co_await Engine::Wait(afterSeconds);
    co_await Engine::Until([this] {
        const GmController* const map = GmController::Instance();
        return (!map || !map->floatingWarpSmoothstep->IsInTransitionState()) && !IsLookingForOpponent() &&
               !_isAnswering;
    });
    if (!IsAtHome() || _isAsking || _state != MissionState::Idle) co_return;
    if (!_cacheNodeList.empty()) {
        _currentMissionDesign = _cacheMissionDesign;
        co_return StartStory(std::exchange(_cacheNodeList, {}));
    }
    const auto [taskId, mission] = std::exchange(_preMission, {});
    if (!mission) co_return;
    std::vector<int> told = ToldTasks();
    told.push_back(taskId);
    TenvoEngine::SaveManager::SetString(KeyOfToldTasks(), fmt::format("[{}]", fmt::join(told, ",")));
    const bool isGuide = mission->MissionDesignType == MissionDesignType::Guidance;
    const bool isHeld = DataController::Instance()->GetUserMissionByMissionDesignId(mission->Id);
    if (isGuide || isHeld) Open(mission);
    else Accept(mission);
}

// ---- From node to node ----

void MissionManager::StartStory(const MissionDesign* design, const SharedModel::MissionBasicResponse& response) {
    _currentMissionDesign = design;
    _missionBattle = response.MissionBattleData;
    _missionGroundBattle = response.GroundBattleData;
    StartStory(response.StoryNodes);
}

void MissionManager::StartStory(Nodes nodes) {
    if (nodes.empty()) return LoseThread();
    if (_currentMissionDesign) {
        const Nodes untold = Untold(*_currentMissionDesign);
        if (!untold.empty() && untold.back()->NodeId == nodes.front()->NodeId) {
            nodes.erase(nodes.begin());
            nodes.insert(nodes.begin(), untold.begin(), untold.end());
        }
        KeepUntold(*_currentMissionDesign, nodes);
        const UserMission* const held =
            DataController::Instance()->GetUserMissionByMissionDesignId(_currentMissionDesign->Id);
        if (held) ForgetEndOfBattle(held->CurrentMissionBattleId.value_or(0));
    }
    for (const auto& node : nodes) TranslateTexts(*node);
    _nodesList.assign(nodes.begin(), nodes.end());
    const bool isFirst = std::exchange(_state, MissionState::Dialogue) != MissionState::Dialogue;
    SoundManager::Instance()->PlayStoryMusic();
    if (_panel) _panel->SetBackgroundImage(nodes.front()->BackgroundAssetId);
    RunNextNode(isFirst);
}

void MissionManager::RunNextNode(bool isFirst) {
    if (_nodesList.empty()) return EndMission();
    _currentStoryNode = std::move(_nodesList.front());
    _nodesList.pop_front();
    StoryNode& node = *_currentStoryNode;
    if (node.StoryNodeType == StoryNodeType::MissionBattleLose && !node.NodeLinkages.empty()) {
        node.NodeLinkages.push_back(WayOut());  // who lost may try again, or not
        node.StoryNodeType = StoryNodeType::Option;
    }
    if (const auto guide = node.GuideMissionDesignId) _cacheGuide = MissionDesign::FindById(*guide);
    if (!_panel)
        GameSceneController::CurrentUIController()->OpenMenuPanel<StoryPanelController>(
            [this](StoryPanelController& panel) {
                _panel = &panel;
                panel.CloseAction = [this] {
                    if (_panel) Leave();
                };
            });
    if (!_panel) return EndMission();
    ClosePartyPanel();
    _panel->StartStoryDialogue(_currentMissionDesign, _currentStoryNode, isFirst);
}

void MissionManager::MissionStoryFinished() {
    if (!_currentStoryNode || !_panel) return;
    if (_currentMissionDesign) {
        Nodes untold = Untold(*_currentMissionDesign);
        std::erase_if(untold, [&](const auto& node) { return node->NodeId == _currentStoryNode->NodeId; });
        KeepUntold(*_currentMissionDesign, untold);
    }
    // What the last answer has cost is gone before the next one is chosen.
    const bool asks = _currentStoryNode->StoryNodeType == StoryNodeType::Option;
    if (asks || !_currentStoryNode->RewardString.IsNullOrEmpty()) ConsumeImpactedUserData();
    switch (_currentStoryNode->StoryNodeType) {
        case StoryNodeType::Option:
            if (_currentStoryNode->NodeLinkages.empty()) break;
            return Ask();
        case StoryNodeType::MissionBattleShipId:
        case StoryNodeType::MissionBattleRandomByShipDesignConfig:
        case StoryNodeType::MissionBattleRandomByPlayerLevelConfig: return StartMissionShipBattle();
        case StoryNodeType::GroundBattleWave: return StartMissionGroundWaveBattle();
        case StoryNodeType::GroundBattleEntryForMission: return StartMissionGroundBattle();
        default: break;
    }
    _panel->DisplayClickContinue(_nodesList.empty() ? "Sail on" : "Go on", [this] { RunNextNode(); });
}

// Nobody is held by a question whose answers are all closed.
void MissionManager::Ask() {
    std::vector<SharedModel::StoryLinkage>& answers = _currentStoryNode->NodeLinkages;
    const auto isOpen = [&](const auto& answer) { return IsWayOut(answer) || answer.IsOpen(answers, PlayersShip()); };
    if (std::ranges::none_of(answers, isOpen)) answers.push_back(WayOut());
    _panel->DisplayOptions(answers);
}

template <class Response>
static void TellRefusal(const Answer<Response>& answer) {
    const std::string reason = answer.Response ? TranslateFilled(answer.Response->ErrorMessage.Value()) : "";
    TellFailure("Choose Option", fmt::format("response.ErrorMessage: {} Message: {}", reason, answer.Message));
}

Engine::Routine MissionManager::SelectOption(SharedModel::StoryLinkage option, std::vector<int> selectedCharacterIds) {
    if (!_currentMissionDesign || IsWayOut(option)) co_return Leave();
    if (!_nodesList.empty()) co_return RunNextNode();
    if (_isAnswering) co_return;
    ConsumeImpactedUserData();
    const Asking answering(_isAnswering);
    const MissionDesign* const design = _currentMissionDesign;
    const StoryNode* const target = design->GetNode(option.NextNodeId);
    if (!target) co_return LoseThread();
    if (target->StoryNodeType == StoryNodeType::DeployMiningDrone) {
        const int here = PlayersShip().CurrentPlanetId;
        const auto answer = co_await AcceptMiningResourceTask(design->PlanetId.value_or(here));
        if (!answer.IsSuccess) TellRefusal(answer);
        if (_currentMissionDesign != design) co_return;  // the player has left meanwhile
        if (answer.IsSuccess) co_return EndMission();
        co_return _panel->FreeOptions();
    }
    if (design->MissionDesignType == MissionDesignType::ResourceMining)
        co_return StartStory({std::make_shared<StoryNode>(*target)});
    const UserMission* const held = DataController::Instance()->GetUserMissionByMissionDesignId(design->Id);
    const int heldId = held ? held->Id : 0;  // the mission may be dropped elsewhere meanwhile
    const auto answer =
        co_await SendSelectedOption(design->Id, option.NextNodeId, heldId, std::move(selectedCharacterIds));
    if (answer.IsSuccess) DataController::Instance()->HoldBack(answer.Response->ImpactedUserData);
    else TellRefusal(answer);
    if (_currentMissionDesign != design) {  // the player has left meanwhile, and does not care for an end
        const Nodes next = answer.IsSuccess ? answer.Response->StoryNodes : Nodes();
        if (!next.empty() && !next.back()->IsEnd()) KeepUntold(*design, next);
        co_return ConsumeImpactedUserData();
    }
    if (answer.IsSuccess && IsThereToListen()) co_return StartStory(design, *answer.Response);
    // The story may have ended elsewhere, or gone on. Where it stands still, another answer can be given.
    const UserMission* const left = DataController::Instance()->GetUserMissionByMissionDesignId(design->Id);
    const bool isOver = !left || left->IsFinished;
    if ((!_panel && !_partyPanel) || isOver) co_return EndMission();
    const auto now = co_await Orvane2::QueryMission(design->Id, heldId, {.ShowsErrors = false});
    const bool hasMoved = now.IsSuccess && _currentStoryNode && !now.Response->StoryNodes.empty() &&
                          now.Response->StoryNodes.front()->NodeId != _currentStoryNode->NodeId;
    if (!_panel && !_partyPanel) co_return;
    if (hasMoved) StartStory(design, *now.Response);
    else if (_panel) _panel->FreeOptions();
}

void MissionManager::ConsumeImpactedUserData() { DataController::Instance()->ShowHeldBack(); }

void MissionManager::ClosePanel() {
    if (const auto panel = std::exchange(_panel, nullptr)) panel->CloseMenu();
    ClosePartyPanel();
}

void MissionManager::ClosePartyPanel() {
    if (const auto panel = std::exchange(_partyPanel, nullptr)) panel->CloseMenu();
}

void MissionManager::LoseThread() {
    TellFailure("Oops", Translate("This story has lost its thread."));
    EndMission();
}

// The story waits where it is. Another battle that comes first has nothing to do with its guide.
void MissionManager::Leave() {
    if (ConnectionController::Instance()->IsRestarting()) return;  // the player has not left: the game begins anew
    const StoryNode* const last = _nodesList.empty() ? _currentStoryNode.get() : _nodesList.back().get();
    if (_currentMissionDesign && last && last->IsEnd()) KeepUntold(*_currentMissionDesign, {});  // they do not care
    _cacheGuide = nullptr;
    EndMission();
}

void MissionManager::EndMission() {
    ConsumeImpactedUserData();
    ClosePanel();
    _currentMissionDesign = nullptr;
    _currentStoryNode = nullptr;
    _nodesList.clear();
    _missionBattle = _missionGroundBattle = nullptr;
    if (_state == MissionState::Dialogue && IsAtHome()) SoundManager::Instance()->PlayGalaxyMusic();
    _state = MissionState::Idle;
    if (!_cacheNodeList.empty() || _preMission.second) TellWhatWaits();
}

void MissionManager::ClearMissionData() {
    DataController::Instance()->HoldBack(nullptr);  // of the account that is left
    _cacheNodeList.clear();
    _preMission = {};
    _cacheGuide = nullptr;
    _state = MissionState::Idle;
    EndMission();
}

// ---- Battles ----

// The player's other device may have fought it, or opened the story as well: then the server has forgotten this battle,
// and the story goes on from where it stands.
bool MissionManager::IsAwaited(const SharedModel::OfflineMatchMakingResponse& battle) {
    ConsumeImpactedUserData();
    const MissionDesign* const design = _currentMissionDesign;
    const UserMission* const held = DataController::Instance()->GetUserMissionByMissionDesignId(design->Id);
    if (held && held->CurrentMissionBattleId == battle.Battle->Id) return true;
    Leave();
    Open(design);
    return false;
}

void MissionManager::StartMissionShipBattle() {
    if (!_missionBattle) return LoseThread();
    if (!IsAwaited(*_missionBattle)) return;
    SharedModel::AssetIdSet assets;
    for (const auto& side : _missionBattle->BattleShipDetails)
        if (side && side->Ship) assets.Add(side->Ship->GetPreloadAssetIdSet());
    if (!DataController::Instance()->PrepareBattle(std::exchange(_missionBattle, nullptr),
                                                   SharedModel::BattleSceneMode::BattlePvP))
        return LoseThread();
    EnterBattle("BattleScene", ToAssetList(assets));
}

void MissionManager::StartMissionGroundWaveBattle() {
    if (!_missionGroundBattle) return LoseThread();
    if (!IsAwaited(*_missionGroundBattle)) return;
    DataController::Instance()->GroundBattleResponse = std::exchange(_missionGroundBattle, nullptr);
    EnterBattle("GroundBattleScene", {ConfigAsset<AssetConfig>().GroundBattleEnvironmentAsset});
}

Engine::Routine MissionManager::EnterBattle(std::string_view scene, std::vector<const SharedModel::Asset*> assets) {
    ConsumeImpactedUserData();
    _currentStoryNode = nullptr;
    _state = MissionState::Battle;
    co_await ShowPreloadingAlert(Translate("Loading ..."), std::move(assets));
    ClosePanel();
    GameSceneController::CurrentSceneController()->LoadNextScene(scene);
}

// The player picks who goes; the battle comes with the answer.
void MissionManager::StartMissionGroundBattle() {
    SharedModel::Text error;
    const auto entry = _currentStoryNode->GetConfig<SharedModel::GroundBattleEntryConfig>(error);
    if (_currentStoryNode->NodeLinkages.empty()) return LoseThread();
    const SharedModel::StoryLinkage way = _currentStoryNode->NodeLinkages.front();
    ClosePanel();
    GameSceneController::CurrentUIController()->OpenMenuPanel<GroundBattleCharacterSelectPanel>(
        [&](GroundBattleCharacterSelectPanel& panel) {
            _partyPanel = &panel;
            panel.Init(_currentMissionDesign->MissionDescription, entry.CharacterCount);
            panel.DeployAction = [this, way](std::vector<int> crew) { SelectOption(way, std::move(crew)); };
            panel.CloseAction = [this] {
                if (std::exchange(_partyPanel, nullptr)) Leave();
            };
        },
        true);
}

// Battles of others leave what waits.
void MissionManager::StoreStoryNodeFromFinaliseBattle(int battleId, const Nodes& nodes) {
    if (_state == MissionState::Battle) _state = MissionState::Idle;
    for (const auto& [id, mission] : PlayersShip().UserMissions) {
        if (mission->CurrentMissionBattleId != battleId || nodes.empty()) continue;
        _cacheMissionDesign = mission->MissionDesign();
        _cacheNodeList = nodes;
        KeepEndOfBattle(battleId, {});  // the game may be closed before that begins: then its answer comes again
        TellWhatWaits();                // an end that was asked for at home
    }
}

void MissionManager::RunCachedGuide() {
    if (const MissionDesign* const guide = std::exchange(_cacheGuide, nullptr)) Others().Guide->StartGuide(*guide);
}

// ---- Named, but read by nobody ----

Engine::Routine MissionManager::DropMissionForDebugUse(int missionDesignId, std::function<void()> endAction,
                                                       bool dropAllMissions) {
    constexpr int Present = -1;
    if (missionDesignId == Present && _currentMissionDesign) missionDesignId = _currentMissionDesign->Id;
    bool isDropped = false;
    if (dropAllMissions) isDropped = (co_await DropAllMissions()).IsSuccess;
    else isDropped = (co_await DropMission(missionDesignId)).IsSuccess;
    if (isDropped && endAction) endAction();
}

}  // namespace Orvane2
