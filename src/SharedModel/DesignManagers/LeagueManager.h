#pragma once

namespace SharedModel {

struct LeagueManager {
    // The last league season that this player was shown, kept on the device.
    static int LastOrLatestUserSeasonId();
    static void SetLastOrLatestUserSeasonId(int seasonId);
};

}  // namespace SharedModel
