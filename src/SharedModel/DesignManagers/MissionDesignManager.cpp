#include "SharedModel/DesignManagers/MissionDesignManager.h"

#include <algorithm>

#include "Core/Log.h"
#include "SharedModel/DesignIndex.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/UserMission.h"

namespace SharedModel {

using Missions = MissionDesignManager::Missions;

static const Missions& MissionsOf(const Planet& planet) {
    static DesignIndex byPlanet(&MissionDesign::PlanetId);
    return byPlanet.All(planet.Id);
}

Missions MissionDesignManager::GetMissionDesignByPlanetId(int planetId) {
    if (const Planet* const planet = Planet::FindById(planetId)) return MeetUserRequirement(MissionsOf(*planet));
    Core::LogError("Failed to add mission design planet to dictionary0 " + std::to_string(planetId));
    return {};
}

Missions MissionDesignManager::GetMissionDesignByStarSystemId(int starSystemId) {
    if (!StarSystem::FindById(starSystemId)) {
        Core::LogError("Failed to add mission design to star dictionary0 " + std::to_string(starSystemId));
        return {};
    }
    Missions missions;
    for (const Planet* planet : Planet::GetPlanetByStarSystemId(starSystemId))
        missions.insert(missions.end(), MissionsOf(*planet).begin(), MissionsOf(*planet).end());
    return MeetUserRequirement(missions);
}

Missions MissionDesignManager::GetCurrentUserMissionDesigns() {
    return OrderByIsSinglePlay(MeetUserRequirement(MissionDesign::AllDesignsList()));
}

Missions MissionDesignManager::OrderByIsSinglePlay(Missions missionDesigns) {
    std::ranges::stable_partition(missionDesigns, &MissionDesign::IsSinglePlay);
    return missionDesigns;
}

bool MissionDesignManager::MeetUserRequirement(const MissionDesign& missionDesign,
                                               std::shared_ptr<UserMission>& userMission) {
    userMission = nullptr;
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship) return false;
    const auto found = std::ranges::find_if(ship->UserMissions, [&](const auto& entry) {
        return entry.second && entry.second->MissionDesignId == missionDesign.Id;
    });
    if (found != ship->UserMissions.end()) userMission = found->second;
    if (missionDesign.MissionDesignType == MissionDesignType::Daily && userMission &&
        userMission->AttemptsToday() >= missionDesign.MaxAttemptsPerDay)
        return false;
    return MissionDesign::IsVisibleToUser(*ship, missionDesign, userMission.get());
}

Missions MissionDesignManager::MeetUserRequirement(const Missions& missionDesigns) {
    Missions met;
    std::shared_ptr<UserMission> userMission;
    for (const MissionDesign* design : missionDesigns)
        if (MeetUserRequirement(*design, userMission)) met.push_back(design);
    return met;
}

// ---- Named, but read by nobody ----

bool MissionDesignManager::IsMissionPlayable(const MissionDesign& missionDesign) {
    std::shared_ptr<UserMission> userMission;
    return MeetUserRequirement(missionDesign, userMission) &&
           (!userMission || missionDesign.MaxAttemptsPerDay < 1 ||  // as often as one likes
            userMission->AttemptsToday() < missionDesign.MaxAttemptsPerDay);
}

}  // namespace SharedModel
