/*
 * Moves design tables between a server response and the tables in force. A single list names the
 * tables, and both functions walk it with a visitor that takes the design type from the type of
 * the table. DesignCache installs first and merges afterwards. The other way round, unchanged
 * tables would be installed again: their records would get a second OnInstall(), and another table
 * of each type would stay in memory.
 */
#include "SharedModel/DesignManagers/DesignInstallation.h"

#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/Animation.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/AssetPackVersionDesign.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/ChallengeDesign.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterLevelDesign.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Models/Designs/CollectionDesign.h"
#include "SharedModel/Models/Designs/ConditionType.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/CraftRecipeDesign.h"
#include "SharedModel/Models/Designs/DivisionDesign.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Designs/FactionDesign.h"
#include "SharedModel/Models/Designs/ItemCategoryDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ItemDesignAction.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/NewsDesign.h"
#include "SharedModel/Models/Designs/NpcDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/Race.h"
#include "SharedModel/Models/Designs/RandomDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RewardDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAsset.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Designs/RoomSkinDesign.h"
#include "SharedModel/Models/Designs/SeasonDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Designs/SituationDesign.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"
#include "SharedModel/Models/Designs/VipDesign.h"

namespace SharedModel {

// The order in which tables come into force. The skins of rooms and the blocks of the interface are not installed.
template <class Response, class Visit>
static void ForEachTable(Response& response, Visit visit) {
    // The fold over the comma operator runs from left to right, so the order of the arguments is
    // the order of the visits. Taking the tables by auto& lets the same list serve a const
    // response and one that is to be filled.
    const auto each = [&](auto&... tables) { (visit(tables), ...); };
    // A new design table has to be added here, or it is neither installed nor completed for the
    // cache. While one table is installed, those after it still have their former contents, which
    // matters to an OnInstall() that looks into another table. Two entries of the same design type
    // would not add up: the later one would replace the earlier.
    each(response.Backgrounds, response.ShipDesigns, response.RoomDesigns, response.CharacterDesigns,
         response.CharacterDesignActions, response.ItemDesigns, response.CraftDesigns, response.MissileDesigns,
         response.StarSystems, response.StarSystemLinks, response.NewsDesigns, response.AchievementDesigns,
         response.RoomDesignPurchases, response.RoomDesignAssets, response.MissionDesigns, response.Animations,
         response.ResearchDesigns, response.TrainingDesigns, response.ChallengeDesigns, response.RewardDesigns,
         response.DivisionDesigns, response.CollectionDesigns, response.DrawDesigns, response.PromotionDesigns,
         response.SituationDesigns, response.TaskDesigns, response.ActionTypes, response.ConditionTypes,
         response.ItemDesignActions, response.SeasonDesigns, response.Assets, response.CharacterTraitDesigns,
         response.CharacterStatDesigns, response.AbilityDesigns, response.Planets, response.ShipSkinDesigns,
         response.PlanetTraits, response.RoomComboDesigns, response.NpcDesigns, response.Races,
         response.ItemCategoryDesigns, response.VipDesigns, response.RandomDesigns, response.ShipDesignAssets,
         response.TrainingActionDesigns, response.FactionDesigns, response.AddressableVersionDesigns,
         response.LeagueDesigns, response.CharacterLevelDesigns, response.CraftRecipeDesigns);
}

void PopulateDesigns(const ListAllDesignsByTypeResponse& response) {
    // Only the shared pointer is copied, so the response and the table in force then hold the same
    // map. Each table with content raises the generation by one: a response with three filled
    // tables raises it by three, and one with none leaves values computed from designs valid.
    ForEachTable(response, []<class T>(const DesignMap<T>& table) { T::PopulateDesigns(table); });
}

// Makes a partial response complete, so that the file written from it can restore all listed
// tables at the next start.
void MergeWithCurrentDesigns(ListAllDesignsByTypeResponse& response) {
    ForEachTable(response, []<class T>(DesignMap<T>& table) {
        // An empty table counts as unchanged, just like a missing one, which agrees with
        // PopulateDesigns. The map is copied but its records are shared: if 40 designs are in
        // force and the response has none, it gets a new map with the same 40 records, and adding
        // to or removing from that map does not touch the table in force.
        if (!table || table->empty()) table = std::make_shared<OrderedMap<int, std::shared_ptr<T>>>(T::AllDesigns());
    });
}

}  // namespace SharedModel
