/*
 * Plays a captain who is at a planet, by sending the requests that a player's game would send.
 * HearStories has a Listener follow each suitable mission of the planet, with its battles and
 * choices, as far as it goes. SendOut sets a drone to mining and then sends the ship to the first
 * place on a ranked list that PlanTrip does not refuse. Both do nothing while the ship travels,
 * and both read the ship through the Sitting again after requests instead of keeping a copy.
 */
#include "LocalServer/Trials/Voyages.h"

#include "Core/Random.h"
#include "LocalServer/Trials/Sitting.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/DesignManagers/MissionDesignManager.h"
#include "SharedModel/Helpers/ExplorationHelper.h"
#include "SharedModel/Models/Designs/MissionConfig.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Ship/TripPlan.h"
#include "SharedModel/Models/Story/StoryNode.h"

namespace LocalServer {

// ---- Stories ----

static const UserMission* HeldMission(const Ship& ship, const MissionDesign& design) {
    // Gives null where the ship has no entry for this mission.
    const auto held = std::ranges::find_if(
        ship.UserMissions, [&](const auto& entry) { return entry.second->MissionDesignId == design.Id; });
    return held == ship.UserMissions.end() ? nullptr : held->second.get();
}

static bool CanBegin(const Ship& ship, const MissionDesign& design) {
    const UserMission* const held = HeldMission(ship, design);
    // A mission that was never taken can be begun, and an unfinished one can be gone on with.
    if (!held || !held->IsFinished) return true;
    // The reset is tried on a copy, so that CanReAccept judges the mission after it while the
    // ship's own entry stays as it is.
    UserMission anew = *held;
    anew.TryResetDailyAttempt();
    Text reason;
    return anew.CanReAccept(reason);
}

// As many of the crew as the story takes, the best first.
static std::vector<int> PartyFor(const Ship& ship, const StoryNode& node) {
    Text error;
    std::vector<std::shared_ptr<Character>> crew = Each(ship.Characters);
    std::erase_if(crew, [](const auto& member) { return !member->IsOwnCrewNotDonated(); });
    // Stable, so members of equal level keep their order.
    std::ranges::stable_sort(crew, std::greater(), &Character::Level);
    const int count = node.GetConfig<GroundBattleEntryConfig>(error).CharacterCount;
    // At least one is wanted, and never more than there are: a count of 3 with two members gives
    // 2, and a count of 0 gives 1. Without the lower bound a negative count would turn into a huge
    // size.
    crew.resize(std::min(crew.size(), static_cast<size_t>(std::max(count, 1))));
    std::vector<int> ids;
    for (const std::shared_ptr<Character>& member : crew) ids.push_back(member->Id);
    return ids;
}

// Follows one mission step by step. _part holds the last answer, GoOn picks the next request from
// it, and an empty _part ends the story.
class Listener {
public:
    Listener(Sitting& sitting, const MissionDesign& design) : _sitting(sitting), _design(design) {}

    void Listen() {
        constexpr int longest = 50;  // steps; somebody may go round in a circle
        const UserMission* const held = HeldMission(_sitting.Ship(), _design);
        // An unfinished mission is taken up where it stands; otherwise it is accepted, for the
        // first time or anew.
        if (held && !held->IsFinished) Query();
        else Go<AcceptMissionRequest>([&](auto& request) { request.MissionDesignId = _design.Id; });
        for (int step = 0; step < longest && _part && GoOn(); ++step);
        // Looked up again, because accepting may have added the entry only now.
        const UserMission* const told = HeldMission(_sitting.Ship(), _design);
        if (told && told->IsFinished) _sitting.Work.Did.push_back(_design.MissionTitle.Value());
    }

private:
    template <class Request>
    void Go(auto fill) {
        // Emptied first, so a refusal or an answer without nodes leaves nothing behind and ends
        // the loop in Listen. For the same reason fill must not read _part.
        _part.reset();
        if (const auto answer = _sitting.Ask<Request>(fill); answer && !answer->StoryNodes.empty()) _part = *answer;
    }
    void Query() {
        Go<QueryMissionDetailRequest>([&](auto& request) {
            request.MissionDesignId = _design.Id;
            request.UserMissionId = HeldMission(_sitting.Ship(), _design)->Id;
        });
    }

    template <class Request>
    void Fight(const OfflineMatchMakingResponse& opened) {
        // Read before _part, from which the battle came, is emptied.
        const int battleId = opened.Battle->Id;
        _part.reset();
        _hasFought = true;
        const auto end = _sitting.Ask<Request>([&](auto& request) { request.BattleId = battleId; });
        if (!end || end->StoryNodes.empty()) return;
        // Only the nodes are carried over. Without battle data in _part, the next step follows the
        // story instead of fighting the same battle again.
        _part.emplace().StoryNodes = end->StoryNodes;
    }

    // False at the end, and where the captain has to come back.
    bool GoOn() {
        // An open battle comes before any node. The comma makes the step count as done, and Listen
        // then sees from _part whether there is more.
        if (const auto battle = _part->MissionBattleData) return Fight<FinalizeBattleRequest>(*battle), true;
        if (const auto battle = _part->GroundBattleData) return Fight<FinalizeGroundBattleRequest>(*battle), true;
        // This pointer keeps the node alive while Go empties _part; Choose still reads the node's
        // linkages by reference after that.
        const std::shared_ptr<StoryNode> node = _part->StoryNodes.back();
        // Whoever lost comes back another time.
        const bool isLost = node->StoryNodeType == StoryNodeType::MissionBattleLose;
        // A battle lost during this visit ends it. One lost on an earlier visit leaves _hasFought
        // false, so the ways out of the lost node are tried below.
        if (node->NodeLinkages.empty() || (isLost && _hasFought)) return false;
        // The entry to a ground battle takes its first way, and is the only choice that sends a
        // party along.
        if (node->StoryNodeType == StoryNodeType::GroundBattleEntryForMission)
            return Choose(node->NodeLinkages.front(), PartyFor(_sitting.Ship(), *node)), true;
        // Here nothing is to be chosen, so the mission is asked for again to learn how it goes on.
        if (node->StoryNodeType != StoryNodeType::Option && !isLost) return Query(), true;
        std::vector<StoryLinkage> open;
        for (const StoryLinkage& way : node->NodeLinkages)
            if (way.IsOpen(node->NodeLinkages, _sitting.Ship())) open.push_back(way);
        // Every way is closed to this ship as it is now.
        if (open.empty()) return false;
        return Choose(Core::Random::Any().OneOf(open), {}), true;
    }

    void Choose(const StoryLinkage& way, std::vector<int> party) {
        Go<ChooseOptionRequest>([&](auto& request) {
            request.MissionDesignId = _design.Id;
            // Relies on the mission being on the ship by now, as HeldMission gives null otherwise.
            request.UserMissionId = HeldMission(_sitting.Ship(), _design)->Id;
            request.NextNodeId = way.NextNodeId;
            request.SelectedCharacterIds = party;
        });
    }

    Sitting& _sitting;
    const MissionDesign& _design;
    std::optional<MissionBasicResponse> _part;  // what was told last
    bool _hasFought = false;
};

void HearStories(Sitting& sitting) {
    if (sitting.Ship().IsTravelling()) return;
    // The ship is checked afresh for each mission, since the story before may have changed what it
    // fulfils. Mining missions are left to Dig.
    for (const MissionDesign* design : MissionDesignManager::GetMissionDesignByPlanetId(sitting.Ship().CurrentPlanetId))
        if (design->MissionDesignType != MissionDesignType::ResourceMining &&
            design->IsShipStartingConditionValid(sitting.Ship(), true) && CanBegin(sitting.Ship(), *design))
            Listener(sitting, *design).Listen();
}

// ---- Under way ----

static void Dig(Sitting& sitting) {
    const int here = sitting.Ship().CurrentPlanetId;
    const auto missions = MissionDesignManager::GetMissionDesignByPlanetId(here);
    const bool isOffered = std::ranges::count(missions, MissionDesignType::ResourceMining,
                                              [](const MissionDesign* design) { return design->MissionDesignType; });
    // A task whose argument is this planet means that digging here is already under way.
    const auto isOnIt = [&](const auto& entry) { return entry.second->Argument == here; };
    if (!isOffered || !sitting.Ship().HasFreeDrone() || std::ranges::any_of(sitting.Ship().UserTasks, isOnIt)) return;
    sitting.Ask<AcceptMiningResourceTaskRequest>([&](auto& request) { request.PlanetId = here; });
}

// First to new stories, then to dark lamps, and at last to what can be told again.
static std::vector<int> PlacesWorthATrip(const Ship& ship) {
    // New missions at planets 5 and 8, an unexplored system with planet 9 and a repeatable mission
    // at 3 give 5, 8, 9, 3. A planet may appear twice, which does no harm, as SendOut stops at the
    // first that will do.
    std::vector<int> places, known;
    for (const MissionDesign* design : MissionDesignManager::GetCurrentUserMissionDesigns())
        if (design->PlanetId && CanBegin(ship, *design))
            (HeldMission(ship, *design) ? known : places).push_back(*design->PlanetId);
    for (const Planet* planet : Planet::AllDesignsList())
        if (planet->PlanetType == PlanetType::Planet &&
            ExplorationHelper::ExploredPercentage(ship, planet->StarSystemId) < 100)
            places.push_back(planet->Id);
    places.insert(places.end(), known.begin(), known.end());
    return places;
}

void SendOut(Sitting& sitting) {
    if (sitting.Ship().IsTravelling()) return;
    Dig(sitting);
    // The plan is checked here before anything is asked, and just one journey is requested,
    // whatever the server answers.
    for (const int place : PlacesWorthATrip(sitting.Ship()))
        if (PlanTrip(sitting.Ship(), place).Refusal.IsNull()) {
            sitting.Ask<GoToRequest>([&](auto& request) { request.TargetPlanetId = place; });
            return;
        }
}

}  // namespace LocalServer
