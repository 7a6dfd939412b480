#pragma once
#include <deque>

#include "Core/Event.h"
#include "Orvane2/Services/Story.h"
#include "Orvane2/Story/StoryPanel.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Orvane2 {

class GroundBattleCharacterSelectPanel;

// Of a mission that is the same for everybody: it needs no server.
std::vector<std::shared_ptr<SharedModel::StoryNode>> StoryOf(const SharedModel::MissionDesign& design);

ENUM(MissionState, Idle = 1, Dialogue = 2, Battle = 3)

// Leads the player through a mission: from one story node to the next, into the battles that they call for, and back to
// the story at home. The server decides what follows.
class MissionManager : public TenvoEngine::SingletonBehaviour<MissionManager>, public Story {
public:
    MissionState CurrentState() const { return _state; }
    bool GoesOnAtHome() const override { return !_cacheNodeList.empty(); }

    // From the list of missions: begins one, or goes on with it.
    Engine::Routine AcceptMission(const SharedModel::MissionDesign* design);
    void QueryMission(const SharedModel::MissionDesign& mission) override { Open(&mission); }
    void QueryPreMission(int taskId, const SharedModel::MissionDesign& mission) override;
    Engine::Routine SelectOption(SharedModel::StoryLinkage option, std::vector<int> selectedCharacterIds = {});
    static bool IsWayOut(const SharedModel::StoryLinkage& option);  // "Leave for now."
    void MissionStoryFinished();                                    // the player has read the present node
    void StoreStoryNodeFromFinaliseBattle(int battleId,
                                          const std::vector<std::shared_ptr<SharedModel::StoryNode>>& nodes) override;
    void RunCachedStoryNodeList() override { TellWhatWaits(0); }
    void RunCachedGuide() override;
    void ClearMissionData() override;

    void OnDestroy() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    // For developers: one mission, where -1 is the one that is being told, or all of them.
    Engine::Routine DropMissionForDebugUse(int missionDesignId, std::function<void()> endAction, bool dropAllMissions);

protected:
    void SingletonAwake() override;

private:
    using Nodes = std::vector<std::shared_ptr<SharedModel::StoryNode>>;

    Engine::Routine Open(const SharedModel::MissionDesign* design);
    Engine::Routine Accept(const SharedModel::MissionDesign* design);
    Engine::Routine TellWhatWaits(double afterSeconds = 1);  // the player sees their ship first
    void StartStory(const SharedModel::MissionDesign* design, const SharedModel::MissionBasicResponse& response);
    void StartStory(Nodes nodes);
    void RunNextNode(bool isFirst = false);
    void Ask();
    void RecallEnd();
    bool IsAwaited(const SharedModel::OfflineMatchMakingResponse& battle);
    void StartMissionShipBattle();
    void StartMissionGroundWaveBattle();
    void StartMissionGroundBattle();
    Engine::Routine EnterBattle(std::string_view scene, std::vector<const SharedModel::Asset*> assets);
    void ConsumeImpactedUserData();
    void LoseThread();
    void Leave();
    void EndMission();
    void ClosePanel();
    void ClosePartyPanel();

    MissionState _state = MissionState::Idle;
    bool _isAsking = false, _isAnswering = false;  // the server thinks: about a story, or about an answer in one
    const SharedModel::MissionDesign* _currentMissionDesign = nullptr;
    std::shared_ptr<SharedModel::StoryNode> _currentStoryNode;
    std::deque<std::shared_ptr<SharedModel::StoryNode>> _nodesList;  // still to be told
    std::shared_ptr<SharedModel::OfflineMatchMakingResponse> _missionBattle, _missionGroundBattle;
    // What follows a battle, told at home, and then what comes before a task.
    const SharedModel::MissionDesign* _cacheMissionDesign = nullptr;
    Nodes _cacheNodeList;
    std::pair<int, const SharedModel::MissionDesign*> _preMission;
    const SharedModel::MissionDesign* _cacheGuide = nullptr;  // leads through the battle
    Engine::Handle<StoryPanelController> _panel;
    Engine::Handle<GroundBattleCharacterSelectPanel> _partyPanel;  // in its place, before a battle on the ground
    Core::Subscription _sceneLoaded;
};

}  // namespace Orvane2
