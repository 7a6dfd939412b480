/*
 * Gives shared names to fixed numbers and texts, grouped by topic. Everything in the namespace is
 * inline constexpr, so all files that include it share one definition, constant expressions can
 * use the values, and nothing has to be initialised at run time. Two tutorial task ids stand under
 * two names each, and nothing in the code ties the pairs together.
 */
#pragma once
#include <array>
#include <string_view>

#include "Core/Enum.h"

namespace SharedModel {

// The values are written out, so the names can be reordered without changing them. They are not
// the order of unlocking: STAR_EQUIPMENT_UNLOCK_ORDER below begins with headress (6) and armor
// (0).
ENUM(EquipmentTag, armor = 0, drone = 1, pet = 2, shoes = 3, pants = 4, weapon = 5, headress = 6, accessory = 7)

// The numbers of the game that rules, server and client call by name. Ids are those of the design tables.
namespace Constant {
// fleets and drones
inline constexpr int DefaultWorkingDroneCount = 1;
// Computed doubles seldom agree to the last bit: 0.1 + 0.2 misses 0.3 by about
// 0.00000000000000006, which is far within this gap.
inline constexpr double DoubleEqualMinGap = 0.00001;
// stats, ships, captains
inline constexpr int RESEARCH_POINT_STAT_DESIGN_ID = 20, TRAINING_POINT_STAT_DESIGN_ID = 21;
// The satellite's 233 is the id of a design; SatelliteShipId below, 125, is another number and not
// interchangeable with it.
inline constexpr int ScanShipKorrinCost = 2, PLAYER_SATELLITE_SHIP_DESIGN_ID = 233;
// The male design has the higher number, although it is named first.
inline constexpr int PLAYER_BASE_CAPTAIN_MALE_DESIGN_ID = 494, PLAYER_BASE_CAPTAIN_FEMALE_DESIGN_ID = 493;
// names
inline constexpr int UsernameLength = 12, FleetNameLength = 20;
// crew
inline constexpr int WIDTH_PIXELS = 25;
// At this rate one whole point takes ten seconds.
inline constexpr double CHARACTER_RECOVERY_PER_SECOND = 0.1;
// loot
inline constexpr double GAS_STORAGE_LOOT_PERCENTAGE = 0.1, MINERAL_STORAGE_LOOT_PERCENTAGE = 0.1,
                        GAS_COLLECTOR_LOOT_PERCENTAGE = 0.5, MINERAL_COLLECTOR_LOOT_PERCENTAGE = 0.5;
// ids, sales, ammunition
inline constexpr int RESERVED_ID_LIMIT = 1000000, SALE_EXPIRY_DAY = 2;
inline constexpr std::string_view NO_AMMO_TAGS = "noammo";
// The size is part of the type: a third tag does not compile until the 2 is raised, and with one
// tag removed the second place would hold an empty text.
inline constexpr std::array<std::string_view, 2> SupportSourceTags = {"Brightstall", "PVP Battle"};
// the items that are currencies
inline constexpr int GAS_ITEM_DESIGN_ID = 2, MINERAL_ITEM_DESIGN_ID = 3, KORRIN_ITEM_DESIGN_ID = 1420,
                     DOVE_ITEM_DESIGN_ID = 1421, RESEARCHPOINT_ITEM_DESIGN_ID = 1456, TRAINING_ITEM_DESIGN_ID = 1457;
inline constexpr int DEFAULT_ITEM_PROFILE_IMAGE_ASSET_ID = 1698;
// the first design of a chain of room upgrades
inline constexpr int BEDROOM_ROOT_DESIGN_ID = 2, MINING_LASER_ROOT_DESIGN_ID = 6, OXYGEN_ROOT_DESIGN_ID = 660,
                     ENGINE_ROOT_DESIGN_ID = 4, REACTOR_ROOT_DESIGN_ID = 5;
// tutorial
inline constexpr int TUTORIAL_BUILD_MINING_LASER_TASKDESIGNID = 2694, TUTORIAL_COLLECT_MINERALS_TASKDESIGNID = 2724,
                     TUTORIAL_FINISH_BATTLE_TRAINING_TASKDESIGNID = 2725, TUTORIAL_LEVEL_UP_CREW_TASKDESIGNID = 2726,
                     TUTORIAL_HIRE_NEW_CREW_TASKDESIGNID = 2727, TUTORIAL_UPGRADE_BEDROOM_TASKDESIGNID = 2760,
                     TUTORIAL_ASSIGN_CREW_TO_ROOM_TASKDESIGNID = 2761, TUTORIAL_PVP_TASKDESIGNID = 2762,
                     TUTORIAL_UPGRADE_SHIP_TASKDESIGNID = 2763;
// The time is in minutes, unlike the constants below that count seconds: 210 minutes are three and
// a half hours, or 12600 seconds.
inline constexpr int MiningResourceTaskDesignId = 2809, MiningResourceTimeNeededInMinutes = 210;
// Gray (571) comes before Zelvari (572) here, but the faction ids below have Zelvari as 3 and Gray
// as 4. A leader's id therefore cannot be worked out from the faction's id by adding an offset.
inline constexpr int PirateFactionLeaderCharacterDesignId = 1, FederationFactionLeaderCharacterDesignId = 570,
                     GrayFactionLeaderCharacterDesignId = 571, ZelvariFactionLeaderCharacterDesignId = 572;

// ---- Named, but read by nobody: a change here changes nothing ----
inline constexpr int PRESTIGE_RESEARCH_DESIGN_ID = 65, COMMON_DRAW_DESIGN_ID = 1;
inline constexpr int DefaultFleetMaxMemberCount = 5, MinShipLevelForSeason = 3;
inline constexpr double DEFAULT_MODIFIER = 1.0;
inline constexpr std::string_view LIVE_OPS_BROADCAST_KEY = "LIVE_OPS_BROADCAST_KEY";
// Days and milliseconds stand side by side here; 10000 ms are ten seconds.
inline constexpr int LIVE_OPS_GENERATION_DAY_IN_ADVANCE = 3, LIVE_OPS_GENERATION_BUFFER_MS = 10000,
                     HISTORY_GENERATION_BUFFER_MS = 10000;
inline constexpr int FirstPvPShipId = 142, SatelliteShipId = 125, RandomMissionShipHolderUserId = 125,
                     RandomMissionShipHolderShipId = 125;
inline constexpr int PIRATE_FACTIONDESIGNID = 1, FEDERATION_FACTIONDESIGNID = 2, ZELVARI_FACTIONDESIGNID = 3,
                     GRAY_FACTIONDESIGNID = 4;
inline constexpr int ACHIEVEMENT_GUIDE_UPGRADE_SHIP_DESIGNID = 4, MAXIMUM_CHARACTER_NUMBER = 200, HERO_BONUS_CHANCE = 2,
                     MAX_CHARACTER_LEVEL = 40, NUMBER_OF_CHARACTER_DRAWS = 20,
                     NUMBER_OF_CHARACTER_DRAWS_WITH_SUBSCRIPTION = 50;
inline constexpr int BEARER_LENGTH = 7;
inline constexpr std::string_view TO_CLIENT_RESPONSE_KEY = "ServerResponse", TO_SERVER_REQUEST_KEY = "ClientRequest";
// The buffer of 90 seconds equals three intervals of 30, but it is a number of its own and does
// not follow when the interval or the retries change.
inline constexpr int BUFFER_INTERVAL_HEARTBEAT_SECONDS = 90, BUFFER_RETRY_INTERVAL_TIMES = 3,
                     INTERVAL_HEARTBEAT_SECONDS = 30, LOBBY_USER_EXPIRY_LIMIT_SECONDS = 300;
inline constexpr int MAX_FREE_KORRIN_PER_DAY = 120;
inline constexpr int MINUTE_IN_SECONDS = 60, ONE_HOUR_IN_SECONDS = 3600, DAY_IN_SECONDS = 86400;
inline constexpr int FREE_ROOM_UPGRADE_SECONDS_BUFFER = 300, FREE_AMMO_BUILDING_SECONDS_BUFFER = 300;
inline constexpr int MATCHMAKING_DURATION_SECONDS = 30, DEFAULT_MAXIMUM_ROOM_UPGRADE = 1;
// Trousers stand twice; shoes and pets are not unlocked by stars.
inline constexpr std::array STAR_EQUIPMENT_UNLOCK_ORDER = {
    EquipmentTag::headress, EquipmentTag::armor,     EquipmentTag::pants, EquipmentTag::weapon,
    EquipmentTag::drone,    EquipmentTag::accessory, EquipmentTag::pants};
inline constexpr std::string_view MINERAL_ITEM_DESIGN = "Mineral", GAS_ITEM_DESIGN = "Gas";
// The first two repeat TUTORIAL_BUILD_MINING_LASER_TASKDESIGNID and
// TUTORIAL_UPGRADE_BEDROOM_TASKDESIGNID as plain numbers, so a change to one name does not reach
// the other.
inline constexpr int FIRST_TUTORIAL_TASKDESIGNID = 2694, UPGRADE_BEDROOM_TUTORIAL_TASKDESIGNID = 2760,
                     BATTLE_TUTORIAL_DESIGNID_PIRATE = 75, BATTLE_TUTORIAL_DESIGNID_FED = 186,
                     BATTLE_TUTORIAL_DESIGNID_ZEL = 187, BATTLE_TUTORIAL_DESIGNID_GRAY = 188;
}  // namespace Constant

}  // namespace SharedModel
