#include "SharedModel/Models/OVDesignSummary.h"

#include "Core/Codec.h"
#include "Core/Strings.h"

namespace SharedModel {

DESCRIBE(OVDesignSummary)
    MEMBERS(LanguageKey, AbilityDesignVersion, CharacterStatDesignVersion, BackgroundVersion, ShipDesignVersion,
            RoomDesignVersion, CharacterDesignVersion, CharacterDesignActionVersion, ItemDesignVersion,
            CraftDesignVersion, MissileDesignVersion, StarSystemVersion, StarSystemLinkVersion, NewsDesignVersion,
            LeagueDesignVersion, AchievementDesignVersion, RoomDesignPurchaseVersion, MissionDesignVersion,
            AnimationVersion, ResearchDesignVersion, TrainingDesignVersion, ChallengeDesignVersion, RewardDesignVersion,
            DivisionDesignVersion, CollectionDesignVersion, DrawDesignVersion, PromotionDesignVersion,
            SituationDesignVersion, TaskDesignVersion, ActionTypeVersion, ConditionTypeVersion, ItemDesignActionVersion,
            SeasonDesignVersion, AssetVersion, RoomDesignAssetVersion, CharacterTraitDesignVersion, RandomDesignVersion,
            ShipDesignAssetVersion, PlanetTraitVersion, PlanetVersion, ShipSkinDesignVersion, RoomSkinDesignVersion,
            ItemCategoryDesignVersion, AddressableBundleVersion, RoomComboDesignVersion, NpcDesignVersion, RaceVersion,
            VipDesignVersion, TrainingActionDesignVersion, UiBlockDesignVersion, FactionDesignVersion,
            AddressableVersionDesignVersion, CharacterLevelDesignVersion, CraftRecipeDesignVersion)
END

static int VersionOf(const OVDesignSummary& summary, std::string_view name) {
    return *static_cast<const int*>(OVDesignSummary::Type().FindName(name)->In(&summary));
}

std::string OVDesignSummary::ToString() const {
    static constexpr std::string_view shown[] = {"BackgroundVersion",
                                                 "ShipDesignVersion",
                                                 "RoomDesignVersion",
                                                 "CharacterDesignVersion",
                                                 "CharacterDesignActionVersion",
                                                 "ItemDesignVersion",
                                                 "CraftDesignVersion",
                                                 "MissileDesignVersion",
                                                 "StarSystemVersion",
                                                 "StarSystemLinkVersion",
                                                 "NewsDesignVersion",
                                                 "LeagueDesignVersion",
                                                 "AchievementDesignVersion",
                                                 "RoomDesignPurchaseVersion",
                                                 "MissionDesignVersion",
                                                 "AnimationVersion",
                                                 "ResearchDesignVersion",
                                                 "TrainingDesignVersion",
                                                 "ChallengeDesignVersion",
                                                 "RewardDesignVersion",
                                                 "DivisionDesignVersion",
                                                 "CollectionDesignVersion",
                                                 "DrawDesignVersion",
                                                 "PromotionDesignVersion",
                                                 "SituationDesignVersion",
                                                 "TaskDesignVersion",
                                                 "ActionTypeVersion",
                                                 "ConditionTypeVersion",
                                                 "ItemDesignActionVersion",
                                                 "SeasonDesignVersion",
                                                 "AssetVersion",
                                                 "RoomDesignAssetVersion",
                                                 "CharacterTraitDesignVersion",
                                                 "FactionDesignVersion",
                                                 "CharacterLevelDesignVersion"};
    std::string text = "Version Summary: ";
    for (std::string_view name : shown)
        text += "\n" + std::string(name) + ": " + std::to_string(VersionOf(*this, name));
    return text;
}

std::string OVDesignSummary::ToUrlParameters() const {
    // The server reads the version of the collections under the name of the divisions, and does without five others.
    static constexpr std::string_view sent[] = {"backgroundVersion",
                                                "shipDesignVersion",
                                                "roomDesignVersion",
                                                "characterDesignVersion",
                                                "characterDesignActionVersion",
                                                "itemDesignVersion",
                                                "craftDesignVersion",
                                                "missileDesignVersion",
                                                "starSystemVersion",
                                                "starSystemLinkVersion",
                                                "newsDesignVersion",
                                                "leagueDesignVersion",
                                                "achievementDesignVersion",
                                                "roomDesignPurchaseVersion",
                                                "missionDesignVersion",
                                                "animationVersion",
                                                "researchDesignVersion",
                                                "trainingDesignVersion",
                                                "challengeDesignVersion",
                                                "rewardDesignVersion",
                                                "divisionDesignVersion",
                                                "drawDesignVersion",
                                                "promotionDesignVersion",
                                                "situationDesignVersion",
                                                "taskDesignVersion",
                                                "actionTypeVersion",
                                                "conditionTypeVersion",
                                                "itemDesignActionVersion",
                                                "seasonDesignVersion",
                                                "assetVersion",
                                                "roomDesignAssetVersion",
                                                "characterTraitDesignVersion",
                                                "abilityDesignVersion",
                                                "characterStatDesignVersion",
                                                "randomDesignVersion",
                                                "shipDesignAssetVersion",
                                                "planetTraitVersion",
                                                "planetVersion",
                                                "shipSkinDesignVersion",
                                                "roomSkinDesignVersion",
                                                "itemCategoryDesignVersion",
                                                "addressableBundleVersion",
                                                "roomComboDesignVersion",
                                                "npcDesignVersion",
                                                "raceVersion",
                                                "vipDesignVersion",
                                                "trainingActionDesignVersion",
                                                "factionDesignVersion"};
    std::string query = "languageKey=" + Core::PercentEncode(LanguageKey.Value());
    for (std::string_view key : sent) {
        std::string name(key);
        name[0] = Core::UpperChar(name[0]);
        if (key == "divisionDesignVersion") name = "CollectionDesignVersion";
        const std::string value = key == "addressableBundleVersion"
                                      ? Core::PercentEncode(AddressableBundleVersion.Value())
                                      : std::to_string(VersionOf(*this, name));
        ((query += '&') += key) += '=' + value;
    }
    return query;
}

}  // namespace SharedModel
