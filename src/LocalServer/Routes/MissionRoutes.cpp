#include "LocalServer/Objectives.h"
#include "LocalServer/Routes.h"
#include "LocalServer/Story.h"
#include "SharedModel/Models/Designs/MissionDesign.h"

namespace LocalServer {

static std::shared_ptr<UserMission> MissionOf(Player& player, int missionDesignId) {
    for (const auto& [id, mission] : player.Ship().UserMissions)
        if (mission->MissionDesignId == missionDesignId) return mission;
    return nullptr;
}

// A story that was begun goes on where it stands, until it has come to its end. Only then does it count for the day.
static UserMission& Accept(Player& player, const MissionDesign& design) {
    const std::shared_ptr<UserMission> held = MissionOf(player, design.Id);
    if (held && !held->IsFinished) return *held;
    Require(MissionDesign::IsVisibleToUser(player.Ship(), design, held.get()) &&
                design.IsShipStartingConditionValid(player.Ship(), true),
            "This mission is not open to you.");
    if (held) {
        Text reason;
        held->TryResetDailyAttempt();
        Require(held->CanReAccept(reason), reason);
    }
    UserMission& mission = held ? *held : player.Add(std::make_shared<UserMission>());
    mission.AttemptTimesToday = mission.AttemptsToday();
    mission.MissionDesignId = design.Id;
    mission.CurrentMissionEventId = {};
    mission.AcceptDate = Core::Clock::UtcNow();
    mission.IsFinished = false;
    return player.Touch(mission);
}

static UserMission& Running(Call& call, int userMissionId) {
    UserMission& mission = Found(call.Ship().UserMissions.Get(userMissionId).get(), "You have no such mission.");
    Require(!mission.IsFinished, "This mission is over.");
    return mission;
}

// The attempts of a day would be forgotten with the mission, and what the one that was begun today has paid until now.
static bool IsCounted(const UserMission& mission) {
    const MissionDesign* const design = mission.MissionDesign();
    if (!design || design->MaxAttemptsPerDay < 1 || mission.AcceptDate.Date() != Core::Clock::UtcNow().Date())
        return false;
    const Text& place = mission.CurrentMissionEventId;
    const bool isUnderWay = !place.IsNullOrEmpty() && place != design->FirstMissionEventId;
    return mission.AttemptTimesToday > 0 || isUnderWay;
}

void ServeMissions(Router& router) {
    router.Serve<AcceptMissionRequest>([](Call& call, const auto& request, auto& response) {
        const MissionDesign& design =
            Found(MissionDesign::FindById(request.MissionDesignId), "There is no such mission.");
        const Ship& ship = call.Ship();
        const bool isThere = !design.PlanetId || (ship.CurrentPlanetId == design.PlanetId && !ship.IsTravelling());
        Require(isThere, "Your ship is not at the place of this mission.");
        UserMission& mission = Accept(call.Me(), design);
        const bool isNew = mission.CurrentMissionEventId.IsNullOrEmpty();
        GoOn(call.Me(), mission, isNew ? design.FirstMissionEventId : mission.CurrentMissionEventId, {}, response);
    });
    router.Serve<QueryMissionDetailRequest>([](Call& call, const auto& request, auto& response) {
        UserMission& mission = Running(call, request.UserMissionId);
        GoOn(call.Me(), mission, mission.CurrentMissionEventId, {}, response);
    });
    router.Serve<ChooseOptionRequest>([](Call& call, const auto& request, auto& response) {
        Require(!request.NextNodeId.IsNullOrEmpty(), "Which way?");
        UserMission& mission = Running(call, request.UserMissionId);
        GoOn(call.Me(), mission, mission.CurrentMissionEventId, request.NextNodeId, response,
             request.SelectedCharacterIds);
    });
    router.Serve<DropMissionRequest>([](Call& call, const auto& request, auto&) {
        UserMission& mission = Found(MissionOf(call.Me(), request.MissionDesignId).get(), "You have no such mission.");
        Require(!IsCounted(mission), "This mission stays with you until tomorrow.");
        Drop(call.Me(), mission);
    });
    router.Serve<DropAllMissionRequest>([](Call& call, const auto&, auto&) {
        const auto missions = call.Ship().UserMissions;
        for (const auto& [id, mission] : missions)
            if (!IsCounted(*mission)) Drop(call.Me(), *mission);
    });
}

}  // namespace LocalServer
