#pragma once

namespace SharedModel {

struct LeagueManager {
    // The last league season that the player was shown, kept on the device.
    static int LastOrLatestUserSeasonId();
    static void SetLastOrLatestUserSeasonId(int seasonId);
};

}  // namespace SharedModel
