#pragma once
#include <memory>
#include <vector>

namespace SharedModel {

struct MissionDesign;
struct UserMission;

// The missions on offer to the signed-in player.
struct MissionDesignManager {
    using Missions = std::vector<const MissionDesign*>;

    static Missions GetMissionDesignByPlanetId(int planetId);
    static Missions GetMissionDesignByStarSystemId(int starSystemId);
    // For the list beside the galaxy map: what is not completed yet, missions for a single play first.
    static Missions GetCurrentUserMissionDesigns();
    static Missions OrderByIsSinglePlay(Missions missionDesigns);

    // Whether the mission is visible and, if it is a daily one, has an attempt left.
    static bool MeetUserRequirement(const MissionDesign& missionDesign, std::shared_ptr<UserMission>& userMission);
    static Missions MeetUserRequirement(const Missions& missionDesigns);
    // Whether any mission, daily or not, has an attempt left too.
    static bool IsMissionPlayable(const MissionDesign& missionDesign);

    // ---- Named, but read by nobody ----
    static constexpr int MaximumMissionDisplayPerPlanet = 4;
};

}  // namespace SharedModel
