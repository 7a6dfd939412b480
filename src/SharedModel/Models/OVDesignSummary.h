#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// The version of each design table that someone holds. The server sends the tables whose versions differ from its own.
struct OVDesignSummary {
    Text LanguageKey;
    int AbilityDesignVersion = 0;
    int CharacterStatDesignVersion = 0;
    int BackgroundVersion = 0;
    int ShipDesignVersion = 0;
    int RoomDesignVersion = 0;
    int CharacterDesignVersion = 0;
    int CharacterDesignActionVersion = 0;
    int ItemDesignVersion = 0;
    int CraftDesignVersion = 0;
    int MissileDesignVersion = 0;
    int StarSystemVersion = 0;
    int StarSystemLinkVersion = 0;
    int NewsDesignVersion = 0;
    int LeagueDesignVersion = 0;
    int AchievementDesignVersion = 0;
    int RoomDesignPurchaseVersion = 0;
    int MissionDesignVersion = 0;
    int AnimationVersion = 0;
    int ResearchDesignVersion = 0;
    int TrainingDesignVersion = 0;
    int ChallengeDesignVersion = 0;
    int RewardDesignVersion = 0;
    int DivisionDesignVersion = 0;
    int CollectionDesignVersion = 0;
    int DrawDesignVersion = 0;
    int PromotionDesignVersion = 0;
    int SituationDesignVersion = 0;
    int TaskDesignVersion = 0;
    int ActionTypeVersion = 0;
    int ConditionTypeVersion = 0;
    int ItemDesignActionVersion = 0;
    int SeasonDesignVersion = 0;
    int AssetVersion = 0;
    int RoomDesignAssetVersion = 0;
    int CharacterTraitDesignVersion = 0;
    int RandomDesignVersion = 0;
    int ShipDesignAssetVersion = 0;
    int PlanetTraitVersion = 0;
    int PlanetVersion = 0;
    int ShipSkinDesignVersion = 0;
    int RoomSkinDesignVersion = 0;
    int ItemCategoryDesignVersion = 0;
    Text AddressableBundleVersion = "0";
    int RoomComboDesignVersion = 0;
    int NpcDesignVersion = 0;
    int RaceVersion = 0;
    int VipDesignVersion = 0;
    int TrainingActionDesignVersion = 0;
    int UiBlockDesignVersion = 0;
    int FactionDesignVersion = 0;
    int AddressableVersionDesignVersion = 0;
    int CharacterLevelDesignVersion = 0;
    int CraftRecipeDesignVersion = 0;

    // A line for each version that is worth a log.
    std::string ToString() const;
    // The summary as the design request's query carries it.
    std::string ToUrlParameters() const;
    RECORD
};

}  // namespace SharedModel
