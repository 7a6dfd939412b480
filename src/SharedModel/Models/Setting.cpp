/*
 * Lists the fields of Setting for the record machinery and defines the methods that read the
 * settings. GetLatest does not build or cache anything: it asks the client for the settings it
 * holds at that moment. The other two work on the object they are called on, so a caller normally
 * gets the latest settings first and then asks them for the bundle version or for the bonus of a
 * sale.
 */
#include "SharedModel/Models/Setting.h"

#include "Core/Numbers.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

// Keep this list in step with the fields in Setting.h. The groups differ in treatment, so a new
// field must go into the right one: the translated texts and the version limits of each platform
// are under LOCAL_MEMBERS, four client versions carry NoCopy, and the two store tokens carry
// NoJson and Secret. NewsDesignVersion stands among the local ones, apart from the other table
// versions.
DESCRIBE(Setting, BaseModel)
    MEMBERS(ServerSettingVersion, News, NewsUpdateDate, BackgroundId, MaintenanceMessage, ReplayAvailableDate,
            AllianceBadgeSpriteIds, DailyRewardType, DailyRewardArgument, CommonCrewId, HeroCrewId, SaleStartDate,
            SaleEndDate, SaleType, SaleArgument, SaleItemMask, SaleOnceOnly, SaleQuantity, SaleTitle)
    MEMBERS(FileVersion, SpriteVersion, CharacterDesignVersion, CharacterPartVersion, AnimationVersion,
            RoomDesignVersion, MissileDesignVersion, ResearchDesignVersion, RoomDesignSpriteVersion,
            AchievementDesignVersion, ConditionTypeVersion, CraftDesignVersion, ItemDesignVersion, ActionTypeVersion,
            RoomDesignPurchaseVersion, ShipDesignVersion, BackgroundVersion, MissionDesignVersion,
            TrainingDesignVersion, ChallengeDesignVersion, CharacterDesignActionVersion, RewardDesignVersion,
            DivisionDesignVersion, CollectionDesignVersion, DrawDesignVersion, AbilityDesignVersion, VipDesignVersion,
            StarSystemVersion, StarSystemLinkVersion, PlanetVersion, PromotionDesignVersion, SituationDesignVersion,
            TaskDesignVersion, ItemDesignActionVersion, ClientTranslationVersion, SeasonDesignVersion, AssetVersion,
            RoomDesignAssetVersion, CharacterTraitDesignVersion, CharacterStatDesignVersion, RandomDesignVersion,
            ShipDesignAssetVersion, PlanetTraitVersion, ShipSkinDesignVersion, RoomSkinDesignVersion,
            ItemCategoryDesignVersion, RoomComboDesignVersion, NpcDesignVersion, RaceVersion,
            TrainingActionDesignVersion, UiBlockDesignVersion, FactionDesignVersion, AddressableVersionDesignVersion,
            LeagueDesignVersion, CharacterLevelDesignVersion, CraftRecipeDesignVersion, AddressableBundleVersion)
    MEMBERS(FeatureMask, AFeatureMask, BFeatureMask, Flags, IsDebug, ProductionServer, ABTestingStartDate,
            ABTestingRollout, DailyItemRewards, LimitedCatalogType, LimitedCatalogArgument, LimitedCatalogQuantity,
            LimitedCatalogExpiryDate, LimitedCatalogCurrencyType, LimitedCatalogCurrencyAmount, LimitedCatalogMaxTotal,
            LimitedCatalogRestockQuantity, CargoItems, CargoPrices, SupportTaskRanDate, TournamentFinalDuration,
            TournamentBonusScore, RewardPointPercentage, MaxDailyDraws, RewardVideoTimeReduction, LootModifiers,
            PrestigeTopCharacterDesignId, ProBonoLimit, GracePeriod, BattleBackgroundId, BoostMultiplier, BoostDuration,
            MaxBoostDuration, TaskRerollCost, RushTierCost, TaskRerollMaxCount, LegendaryLootPercentage,
            LegendaryBattleCount, LegendaryRulesText, LegendaryRewardsText, LegendaryTrophyIn, LegendaryTrophyOut,
            LegendaryDovesAmount, LegendaryResultTrophyModifiers, LegendaryResultRewardModifiers,
            OnlineMatchmakingTimeout, MaximumShipLevel, CreateAllianceCostString, KorrinPerConstructionDrone,
            MaximumConstructionDrone, LastUpdatedAt, MigrationTags, ApprovalFlags)
    MEMBER(CurrentAndroidVersion, NoCopy)
    MEMBER(MinimumVersion, NoCopy)
    MEMBER(MinimumClientVersion, NoCopy)
    MEMBER(RecommendedVersion, NoCopy)
    LOCAL_MEMBERS(NewsZH, NewsRU, NewsFR, NewsDE, NewsES, NewsJA, NewsKO, NewsZHhant, NewsTR, NewsAR, NewsVI, NewsIT,
                  NewsPT, SaleTitleZH, SaleTitleRU, SaleTitleFR, SaleTitleDE, SaleTitleES, SaleTitleJA, SaleTitleKO,
                  SaleTitleZHhant, SaleTitleTR, SaleTitleAR, SaleTitleVI, SaleTitleIT, SaleTitlePT, TournamentNews,
                  TournamentNewsZH, TournamentNewsRU, TournamentNewsFR, TournamentNewsDE, TournamentNewsES,
                  TournamentNewsJA, TournamentNewsKO, TournamentNewsZHhant, TournamentNewsTR, TournamentNewsAR,
                  TournamentNewsVI, TournamentNewsIT, TournamentNewsPT, NewsDesignVersion, PurgePeriod,
                  IOSMinimumVersion, IOSRecommendedVersion, AndroidMinimumVersion, AndroidRecommendedVersion,
                  MacMinimumVersion, MacRecommendedVersion, SteamMinimumVersion, SteamRecommendedVersion,
                  GooglePlayExpiryDate)
    MEMBER(GooglePlayToken, NoJson, Secret)
    MEMBER(GooglePlayRefreshToken, NoJson, Secret)
END

std::shared_ptr<Setting> Setting::GetLatest() { return Services().Client->CurrentSettings(); }

// ---- Named, but read by nobody ----

int Setting::CurrentAssetBundleVersion() const { return Core::TryParseInt(AddressableBundleVersion).value_or(0); }

// Looks at the dates, the mask and the quantity, but not at SaleType or SaleOnceOnly, so a caller
// to whom these matter must check them itself.
int Setting::KorrinSaleBonus(int cellMaskIndex) const {
    // Read once, so that both ends of the sale are compared with the same moment.
    const DateTime now = DateTimeHelper::UtcNow();
    // The dates are tested before they are read, so a sale that lacks either one is not running.
    // Both ends are excluded: at the exact start or end there is no bonus.
    const bool isRunning = SaleStartDate && SaleEndDate && now > *SaleStartDate && now < *SaleEndDate;
    // Shifts the cell's bit down to the lowest place and tests it. A mask of 5 has bits 0 and 2
    // set, so cells 0 and 2 are on sale and cell 1 is not. The & 31 keeps the shift below the 32
    // bits of the mask, as a longer one would be undefined; cell 33 therefore reads bit 1.
    const bool isOnSale = static_cast<unsigned>(SaleItemMask) >> (cellMaskIndex & 31) & 1;
    return isRunning && isOnSale ? SaleQuantity : 0;
}

}  // namespace SharedModel
