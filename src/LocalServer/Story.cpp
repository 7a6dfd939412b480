#include "LocalServer/Story.h"

#include "Core/Strings.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Matchmaking.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Profiles.h"
#include "SharedModel/Models/Designs/MissionConfig.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Story/StoryNode.h"

namespace LocalServer {

using Nodes = std::vector<std::shared_ptr<StoryNode>>;

// ---- Battles ----

template <class Config>
static Config ConfigOf(const StoryNode& node) {
    Text error;
    const Config config = node.GetConfig<Config>(error);
    Require(error.IsNull(), error);
    return config;
}

static void ForgetOpenBattle(Realm& realm, const UserMission& mission) {
    BattleBook* const left = realm.Battles.Find(mission.CurrentMissionBattleId.value_or(0));
    if (left && !left->IsOver()) ForgetBattle(realm, *left);
}

// It takes the place of the one before: whoever left in the middle of a battle finds the story before it.
static std::shared_ptr<OfflineMatchMakingResponse> Announce(Realm& realm, const OpenedBattle& opened,
                                                            UserMission& mission, const StoryNode& node) {
    ForgetOpenBattle(realm, mission);
    opened.Book.UserMissionId = mission.Id;
    opened.Book.NodeId = node.NodeId;
    mission.CurrentMissionBattleId = opened.Book.Id;
    auto announced = std::make_shared<OfflineMatchMakingResponse>();
    opened.Announce(*announced);
    announced->ImpactedUserData = nullptr;
    return announced;
}

static std::shared_ptr<Battle> MissionBattle(BattleType type, const MissionConfigBase& config,
                                             const UserMission& mission) {
    auto battle = std::make_shared<Battle>();
    battle->BattleType = type;
    battle->FrameLimit = config.FrameLimit;
    battle->UserMissionId = mission.Id;
    return battle;
}

// Somebody's ship, under the name that the story has for it. In some stories the player has to aim by hand.
static BattleDetails DetailsAgainst(Player& player, Player& owner, const Text& name, const MissionConfigBase& config) {
    const std::shared_ptr<ShipLayout> own = player.Ship().ActiveLayout();
    const bool before = std::exchange(own->DisablePlayerMissionInBattle, config.DisablePlayerAi);
    const BattleDetails details = MakeDetails(player, owner);
    own->DisablePlayerMissionInBattle = before;
    BattleShipDetail& enemy = *details.back();
    enemy.User->UserName = enemy.BattleShip->UserName = name;
    enemy.BattleShip->AllianceName = nullptr;
    enemy.BattleShip->AllianceId = enemy.User->AllianceId = {};
    return details;
}

static std::shared_ptr<OfflineMatchMakingResponse> BattleWithShip(Player& player, UserMission& mission,
                                                                  const StoryNode& node) {
    const auto config = ConfigOf<MissionShipIdConfig>(node);
    Player& owner = Found(player.Realm().FindPlayerOfShip(config.EnemyShipId), "Nobody has seen this ship.");
    const BattleDetails details = DetailsAgainst(player, owner, node.Title, config);
    Realm& realm = player.Realm();
    return Announce(realm, OpenBattle(realm, MissionBattle(BattleType::Mission, config, mission), details), mission,
                    node);
}

// Against a neighbour who is as strong as the story asks.
static std::shared_ptr<OfflineMatchMakingResponse> BattleWithNeighbour(
    Player& player, UserMission& mission, const StoryNode& node, Player& neighbour,
    const MissionShipRandomShipDesignConfig& config) {
    const Text& name = config.MissionShipName.IsNullOrEmpty() ? node.Title : config.MissionShipName;
    const BattleDetails details = DetailsAgainst(player, neighbour, name, config);
    Ship& enemy = *details.back()->Ship;
    const double difficulty = config.Difficulty > 0 ? config.Difficulty : 1;
    enemy.Hp = enemy.FullHp() * std::min(difficulty, 1.0);
    for (const std::shared_ptr<Character>& member : Each(enemy.Characters))
        member->GrowTo(static_cast<int>(member->Level * difficulty));
    Realm& realm = player.Realm();
    return Announce(realm, OpenBattle(realm, MissionBattle(BattleType::Mission, config, mission), details), mission,
                    node);
}

static std::shared_ptr<OfflineMatchMakingResponse> BattleWithHull(Player& player, UserMission& mission,
                                                                  const StoryNode& node) {
    const auto config = ConfigOf<MissionShipRandomShipDesignConfig>(node);
    return BattleWithNeighbour(player, mission, node, FindEqual(player, {.ShipDesignId = config.EnemyShipDesignId}),
                               config);
}

static std::shared_ptr<OfflineMatchMakingResponse> BattleWithEqual(Player& player, UserMission& mission,
                                                                   const StoryNode& node) {
    Player& equal = FindEqual(player);
    const auto config = ConfigOf<MissionShipRandomPlayerLevelConfig>(node).ToShipDesignRandomConfig(
        equal.User().CurrentShipDesignId.value_or(0));
    return BattleWithNeighbour(player, mission, node, equal, config);
}

// Whoever is lent to the fleet fights elsewhere.
static std::vector<std::shared_ptr<Character>> Landing(Ship& ship, const std::vector<int>& crewIds) {
    std::vector<std::shared_ptr<Character>> party;
    for (Character* const member : ship.GetGroundBattleCharacters(crewIds)) {
        member->GroundBattlePositionIndex.reset();  // only a copy stands in the row
        if (member->IsOwnCrewDonatedToFleet()) continue;
        const CharacterLayout* const place = ship.GetCharacterLayout(member->Id);
        party.push_back(Character::GenerateGroundBattleCharacter(*member, static_cast<int>(party.size()),
                                                                 place ? place->AILayouts : std::vector<AILayout>()));
    }
    return party;
}

static std::shared_ptr<OfflineMatchMakingResponse> GroundBattle(Player& player, UserMission& mission,
                                                                const StoryNode& node,
                                                                const std::vector<int>& crewIds) {
    const auto config = ConfigOf<GroundBattleEnemyConfig>(node);
    Player& enemy = Found(player.Realm().FindPlayerOfShip(config.EnemyShipId), "Nobody has seen this ship.");
    const std::vector<std::shared_ptr<Character>> party = Landing(player.Ship(), crewIds);
    const std::set<int> different(crewIds.begin(), crewIds.end());
    Require(!party.empty() && party.size() <= 4 && different.size() == crewIds.size(),
            "Between one and four of your crew can go.");
    const std::vector<std::vector<std::shared_ptr<Character>>> waves = config.GetWavedCharacters(enemy.Ship());
    for (const std::shared_ptr<Character>& member : Each(enemy.Ship().Characters))
        member->GroundBattlePositionIndex.reset();
    const auto side = [](Player& owner, const std::vector<std::vector<std::shared_ptr<Character>>>& members,
                         ShipGroupType group) {
        return BattleShipDetail::CreateGroundBattleDetail(std::make_shared<BattleShip>(owner.Ship(), members, group),
                                                          owner.Ship(), members);
    };
    const BattleDetails details = {side(player, {party}, ShipGroupType::Attacking),
                                   side(enemy, waves, ShipGroupType::Defending)};
    Realm& realm = player.Realm();
    return Announce(realm, OpenBattle(realm, MissionBattle(BattleType::GroundBattle, config, mission), details),
                    mission, node);
}

static bool IsBattle(const StoryNode& node) {
    return node.StoryNodeType == StoryNodeType::MissionBattleShipId ||
           node.StoryNodeType == StoryNodeType::MissionBattleRandomByShipDesignConfig ||
           node.StoryNodeType == StoryNodeType::MissionBattleRandomByPlayerLevelConfig ||
           node.StoryNodeType == StoryNodeType::GroundBattleWave;
}

static void PrepareBattle(Player& player, UserMission& mission, const StoryNode& node, MissionBasicResponse& response,
                          const std::vector<int>& crewIds) {
    Require(!IsBattle(node) || IsFree(player.Realm(), player.Id()), StillInBattle);
    switch (node.StoryNodeType) {
        case StoryNodeType::MissionBattleShipId:
            response.MissionBattleData = BattleWithShip(player, mission, node);
            break;
        case StoryNodeType::MissionBattleRandomByShipDesignConfig:
            response.MissionBattleData = BattleWithHull(player, mission, node);
            break;
        case StoryNodeType::MissionBattleRandomByPlayerLevelConfig:
            response.MissionBattleData = BattleWithEqual(player, mission, node);
            break;
        case StoryNodeType::GroundBattleWave:
            response.GroundBattleData = GroundBattle(player, mission, node, crewIds);
            break;
        default: break;
    }
}

// ---- The walk ----

static void Finish(Player& player, UserMission& mission) {
    const MissionDesign& design = *mission.MissionDesign();
    mission.IsFinished = true;
    mission.AttemptTimesToday = mission.AttemptsToday() + 1;
    mission.AcceptDate = Core::Clock::UtcNow();
    if (player.User().TryMarkMissionAsFinished(design.Id)) player.Touch(player.User());
    Progress(player, ObjectiveType::CompleteMission, design.Id);
    if (design.MissionDesignType == MissionDesignType::Daily) Progress(player, ObjectiveType::CompleteDailyMission);
}

// The nodes to be told. The last one is where the mission stands now; a story without a way on has come to its end. The
// node where it stood before has paid already.
static Nodes Tell(Player& player, UserMission& mission, const MissionDesign::Nodes& nodes, const Text& reward) {
    Nodes told;
    for (const StoryNode* node : nodes) {
        told.push_back(std::make_shared<StoryNode>(*node));
        if (node->NodeId == mission.CurrentMissionEventId) told.back()->RewardString = nullptr;
        else if (!node->RewardString.IsNullOrEmpty()) Receive(player, ParseObject::Parse(node->RewardString));
    }
    if (told.empty()) return told;
    // The game shows what was earned when it has told a node with a reward.
    ParseObject earned = ParseObject::Parse(reward);
    earned.Add(told.front()->RewardString);
    if (!reward.IsNullOrEmpty()) told.front()->RewardString = earned.ToParseString(false);
    const StoryNode& last = *nodes.back();
    const bool isEnd = last.IsEnd();
    const bool isLost = last.StoryNodeType == StoryNodeType::MissionBattleLose;
    mission.CurrentMissionEventId = isEnd ? mission.MissionDesign()->FirstMissionEventId : last.NodeId;
    if (isEnd && !isLost) Finish(player, mission);
    player.Touch(mission);
    return told;
}

static const StoryLinkage* OptionTo(const StoryNode& node, const Text& chosenNodeId) {
    const auto option = std::ranges::find(node.NodeLinkages, chosenNodeId, &StoryLinkage::NextNodeId);
    return option == node.NodeLinkages.end() ? nullptr : &*option;
}

// Where somebody who comes back finds the story. The party of a battle on the ground has gone home meanwhile, so
// another one is picked; and a story that was written anew begins anew.
static const StoryNode* PlaceToGoOn(const MissionDesign& design, const Text& nodeId) {
    const StoryNode* const node = design.GetNode(nodeId);
    if (node && node->StoryNodeType != StoryNodeType::GroundBattleWave) return node;
    if (node)
        for (const auto& [id, entry] : *design.StoryNodes())
            if (entry->StoryNodeType == StoryNodeType::GroundBattleEntryForMission && OptionTo(*entry, nodeId))
                return entry.get();
    return design.FirstNode();
}

void GoOn(Player& player, UserMission& mission, const Text& fromNodeId, const Text& chosenNodeId,
          MissionBasicResponse& response, const std::vector<int>& crewIds) {
    const MissionDesign& design = Found(mission.MissionDesign(), "This mission is not offered any more.");
    const StoryNode* const standing =
        chosenNodeId.IsNull() ? PlaceToGoOn(design, fromNodeId) : design.GetNode(fromNodeId);
    const StoryNode& from = Found(standing, "This story has lost its thread.");
    if (from.StoryNodeType == StoryNodeType::GroundBattleEntryForMission) {
        const int count = ConfigOf<GroundBattleEntryConfig>(from).CharacterCount;
        Require(count < 1 || crewIds.size() <= static_cast<size_t>(count), "Not so many can go.");
    }
    const StoryLinkage* const option = OptionTo(from, chosenNodeId);
    const auto isOpen = [&](const StoryLinkage& way) {
        return way.NextNodeId == chosenNodeId && way.IsOpen(from.NodeLinkages, player.Ship());
    };
    Require(!option || std::ranges::any_of(from.NodeLinkages, isOpen), "This way is closed.");
    Text error;
    MissionDesign::Nodes nodes =
        design.NextNode(player.Ship(), &mission, &from, chosenNodeId, error).value_or(MissionDesign::Nodes());
    Require(error.IsNullOrEmpty() || !nodes.empty() || chosenNodeId.IsNull(), error);
    if (chosenNodeId.IsNull()) nodes.insert(nodes.begin(), &from);
    Require(!nodes.empty(), "This way is closed.");
    response.StoryNodes = Tell(player, mission, nodes, option ? option->RewardString : Text());
    PrepareBattle(player, mission, *nodes.back(), response, crewIds);
}

void Drop(Player& player, UserMission& mission) {
    ForgetOpenBattle(player.Realm(), mission);
    player.Remove(mission);
}

Nodes AfterBattle(Player& player, const BattleBook& book, bool isWon) {
    const std::shared_ptr<UserMission> mission = player.Ship().UserMissions.Get(book.UserMissionId);
    const bool isAwaited = mission && mission->CurrentMissionBattleId == book.Id;
    const MissionDesign* const design = isAwaited ? mission->MissionDesign() : nullptr;
    const StoryNode* const battle = design ? design->GetNode(book.NodeId) : nullptr;
    if (!battle) return {};
    const StoryNode* const next = design->GetNode(isWon ? battle->WinNodeId : battle->LoseNodeId);
    if (!next) return {std::make_shared<StoryNode>(StoryNode::FakeMissionBattleEndNode(isWon))};
    // The answer has no place for another battle. So the story waits before it, and who lost decides whether to try
    // again.
    MissionDesign::Nodes nodes = {next};
    if (next->StoryNodeType != StoryNodeType::MissionBattleLose) {
        Text error;
        for (const StoryNode* node :
             design->NextNode(player.Ship(), mission.get(), next, {}, error).value_or(MissionDesign::Nodes()))
            nodes.push_back(node);
        while (nodes.size() > 1 && IsBattle(*nodes.back())) nodes.pop_back();
    }
    return Tell(player, *mission, nodes, {});
}

}  // namespace LocalServer
