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

static UserMission& Accept(Player& player, const MissionDesign& design) {
    const std::shared_ptr<UserMission> held = MissionOf(player, design.Id);
    Require(MissionDesign::IsVisibleToUser(player.Ship(), design, held.get()), "This mission is not open to you.");
    if (held) {
        Text reason;
        held->TryResetDailyAttempt();
        Require(held->CanReAccept(reason), reason);
    }
    UserMission& mission = held ? *held : player.Add(std::make_shared<UserMission>());
    const DateTime now = Core::Clock::UtcNow();
    mission.AttemptTimesToday = mission.AttemptsToday() + 1;
    mission.MissionDesignId = design.Id;
    mission.AcceptDate = now;
    mission.IsFinished = false;
    return player.Touch(mission);
}

static UserMission& Running(Call& call, int userMissionId) {
    UserMission& mission = Found(call.Ship().UserMissions.Get(userMissionId).get(), "You have no such mission.");
    Require(!mission.IsFinished, "This mission is over.");
    return mission;
}

void ServeMissions(Router& router) {
    router.Serve<AcceptMissionRequest>([](Call& call, const auto& request, auto& response) {
        const MissionDesign& design =
            Found(MissionDesign::FindById(request.MissionDesignId), "There is no such mission.");
        const Ship& ship = call.Ship();
        const bool isThere = !design.PlanetId || (ship.CurrentPlanetId == design.PlanetId && !ship.IsTravelling());
        Require(isThere, "Your ship is not at the place of this mission.");
        UserMission& mission = Accept(call.Me(), design);
        GoOn(call.Me(), mission, design.FirstMissionEventId, {}, response);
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
        call.Me().Remove(Found(MissionOf(call.Me(), request.MissionDesignId).get(), "You have no such mission."));
    });
    router.Serve<DropAllMissionRequest>([](Call& call, const auto&, auto&) {
        const auto missions = call.Ship().UserMissions;
        for (const auto& [id, mission] : missions) call.Me().Remove(*mission);
    });
}

}  // namespace LocalServer
