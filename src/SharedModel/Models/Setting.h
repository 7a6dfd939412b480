/*
 * Holds the server's settings as one flat record: news, the running sale, the table versions,
 * feature switches, the limited catalog and the tuning numbers of the game. Readers fetch the
 * record through GetLatest, which can give null, and listen to OnSettingUpdateDelegate to learn of
 * a change. Because each answer replaces the whole object, a pointer kept from before goes on
 * showing the old values and must be fetched again. Setting.cpp lists the fields for the record
 * machinery, so the two must change together.
 */
#pragma once
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

// The numbers are written out, so entries can be moved without changing their values.
ENUM(DailyRewardType, Korrin = 0, Mineral = 1, Gas = 2, Item = 3, Crew = 4)
ENUM(SaleType, None = 0, Character = 1, Bonus = 2, Room = 3, Item = 4, Ship = 5, FleetGift = 6)

// The server's settings. The client holds one, replaced whole by each answer, and reads only the bundle version, the
// boost, the highest ship level, the matchmaking timeout and the debug switch.
struct Setting : BaseModel {
    int ServerSettingVersion = 2;
    Text News = "";
    // The initialiser runs for each Setting that is built, so the clock is asked at construction
    // and not once for the whole program.
    DateTime NewsUpdateDate = Core::Clock::RecordTime();
    // Optional, so that an unset background can be told from the id 0.
    std::optional<int> BackgroundId;
    Text MaintenanceMessage = "";
    DateTime ReplayAvailableDate = Core::Clock::RecordTime();
    Text AllianceBadgeSpriteIds = "";
    SharedModel::DailyRewardType DailyRewardType = SharedModel::DailyRewardType::Korrin;
    int DailyRewardArgument = 0;
    std::optional<int> CommonCrewId, HeroCrewId;
    // The same news in other languages, one field for each. Setting.cpp lists these under
    // LOCAL_MEMBERS, while News itself is an ordinary member.
    Text NewsZH = "", NewsRU = "", NewsFR = "", NewsDE = "", NewsES = "", NewsJA = "", NewsKO = "", NewsZHhant = "",
         NewsTR = "", NewsAR = "", NewsVI = "", NewsIT = "", NewsPT = "";

    // KorrinSaleBonus needs both dates; with one missing it treats the sale as not running.
    std::optional<DateTime> SaleStartDate, SaleEndDate;
    SharedModel::SaleType SaleType = SharedModel::SaleType::None;
    int SaleArgument = 0;
    int SaleItemMask = 0;  // a bit for each cell on sale
    bool SaleOnceOnly = false;
    // KorrinSaleBonus returns this number unscaled for a cell on sale.
    int SaleQuantity = 0;
    Text SaleTitle = "";
    Text SaleTitleZH = "", SaleTitleRU = "", SaleTitleFR = "", SaleTitleDE = "", SaleTitleES = "", SaleTitleJA = "",
         SaleTitleKO = "", SaleTitleZHhant = "", SaleTitleTR = "", SaleTitleAR = "", SaleTitleVI = "", SaleTitleIT = "",
         SaleTitlePT = "";

    // The server's version of each table.
    int FileVersion = 2, SpriteVersion = 2, CharacterDesignVersion = 2, CharacterPartVersion = 2, AnimationVersion = 2,
        RoomDesignVersion = 2, MissileDesignVersion = 2, ResearchDesignVersion = 2, RoomDesignSpriteVersion = 2,
        AchievementDesignVersion = 2, ConditionTypeVersion = 2, CraftDesignVersion = 2, ItemDesignVersion = 2,
        ActionTypeVersion = 2, RoomDesignPurchaseVersion = 2, ShipDesignVersion = 2, BackgroundVersion = 2,
        MissionDesignVersion = 2, TrainingDesignVersion = 2, ChallengeDesignVersion = 2,
        CharacterDesignActionVersion = 2, RewardDesignVersion = 2, DivisionDesignVersion = 2,
        CollectionDesignVersion = 2, DrawDesignVersion = 2, AbilityDesignVersion = 2, VipDesignVersion = 2,
        StarSystemVersion = 2, StarSystemLinkVersion = 2, PlanetVersion = 2, PromotionDesignVersion = 2,
        SituationDesignVersion = 2, TaskDesignVersion = 2, NewsDesignVersion = 2, ItemDesignActionVersion = 2,
        ClientTranslationVersion = 2, SeasonDesignVersion = 2, AssetVersion = 2, RoomDesignAssetVersion = 2,
        CharacterTraitDesignVersion = 2, CharacterStatDesignVersion = 2, RandomDesignVersion = 2,
        ShipDesignAssetVersion = 2, PlanetTraitVersion = 2, ShipSkinDesignVersion = 2, RoomSkinDesignVersion = 2,
        ItemCategoryDesignVersion = 2, RoomComboDesignVersion = 2, NpcDesignVersion = 2, RaceVersion = 2,
        TrainingActionDesignVersion = 2, UiBlockDesignVersion = 2, FactionDesignVersion = 2,
        AddressableVersionDesignVersion = 2, LeagueDesignVersion = 2, CharacterLevelDesignVersion = 2,
        CraftRecipeDesignVersion = 2;
    // Text, unlike the table versions above, so it has to be parsed before it can be compared as a
    // number; CurrentAssetBundleVersion does that.
    Text AddressableBundleVersion = "";

    // Sums of FeatureFlag bits: 6 is FeatureFlagRoomRearm (2) with FeatureFlagShopTopbar (4). Test
    // single bits, not the whole number.
    int FeatureMask = 0, AFeatureMask = 0, BFeatureMask = 0;
    // A sum of SettingFlags bits: 34 is ChinaMode (2) with SyncServer (32).
    int Flags = 0;
    bool IsDebug = false;
    Text ProductionServer = "";
    DateTime ABTestingStartDate = Core::Clock::RecordTime();
    int ABTestingRollout = 0;

    Text DailyItemRewards = "";
    // Shares its enum with the sale above, so a kind added to SaleType becomes possible here too.
    SharedModel::SaleType LimitedCatalogType = SharedModel::SaleType::None;
    int LimitedCatalogArgument = 0;
    int LimitedCatalogQuantity = 0;
    DateTime LimitedCatalogExpiryDate = Core::Clock::RecordTime();
    // The empty braces value-initialise the field; without them an enum would start with an
    // undefined value.
    CurrencyType LimitedCatalogCurrencyType{};
    int LimitedCatalogCurrencyAmount = 0;
    int LimitedCatalogMaxTotal = 0;
    int LimitedCatalogRestockQuantity = 0;
    Text CargoItems = "", CargoPrices = "";

    // The store account. None of it ever leaves the server.
    Text GooglePlayToken;
    // Setting.cpp marks this and the token above with NoJson and Secret. A further credential
    // added here should carry the same marks.
    Text GooglePlayRefreshToken = "";
    DateTime GooglePlayExpiryDate = Core::Clock::RecordTime();

    DateTime SupportTaskRanDate = Core::Clock::RecordTime();
    int TournamentFinalDuration = 0;
    int TournamentBonusScore = 0;
    // Unlike News, the untranslated text is under LOCAL_MEMBERS as well, together with its
    // translations.
    Text TournamentNews = "";
    Text TournamentNewsZH = "", TournamentNewsRU = "", TournamentNewsFR = "", TournamentNewsDE = "",
         TournamentNewsES = "", TournamentNewsJA = "", TournamentNewsKO = "", TournamentNewsZHhant = "",
         TournamentNewsTR = "", TournamentNewsAR = "", TournamentNewsVI = "", TournamentNewsIT = "",
         TournamentNewsPT = "";

    int RewardPointPercentage = 0;
    int MaxDailyDraws = 0;
    int RewardVideoTimeReduction = 0;
    Text LootModifiers = "";
    int PrestigeTopCharacterDesignId = 0;
    int ProBonoLimit = 0;
    // These two share a line but not their treatment: PurgePeriod is listed under LOCAL_MEMBERS,
    // GracePeriod under MEMBERS.
    int PurgePeriod = 0, GracePeriod = 0;
    std::optional<int> BattleBackgroundId;
    int BoostMultiplier = 0;  // of production while a boost runs
    int BoostDuration = 0, MaxBoostDuration = 0;
    int TaskRerollCost = 0;
    int RushTierCost = 0;
    int TaskRerollMaxCount = 0;
    int LegendaryLootPercentage = 0;
    int LegendaryBattleCount = 0;
    // A number in spite of its name, while LegendaryRewardsText below is really text.
    int LegendaryRulesText = 0;
    Text LegendaryRewardsText = "";
    int LegendaryTrophyIn = 0, LegendaryTrophyOut = 0, LegendaryDovesAmount = 0;
    Text LegendaryResultTrophyModifiers = "";
    // Without an initialiser it starts as a default-built Text, not as one made from a literal
    // like its neighbours.
    Text LegendaryResultRewardModifiers;
    int OnlineMatchmakingTimeout = 0;  // seconds
    int MaximumShipLevel = 0;
    Text CreateAllianceCostString = "";
    int KorrinPerConstructionDrone = 0;
    int MaximumConstructionDrone = 0;

    // Versions of the client.
    Text IOSMinimumVersion = "", IOSRecommendedVersion = "", AndroidMinimumVersion = "", AndroidRecommendedVersion = "",
         MacMinimumVersion = "", MacRecommendedVersion = "", SteamMinimumVersion = "", SteamRecommendedVersion = "";
    // Listed one by one with NoCopy in Setting.cpp, unlike the platform limits above, which are
    // local members.
    Text CurrentAndroidVersion, MinimumVersion, MinimumClientVersion, RecommendedVersion;

    DateTime LastUpdatedAt = Core::Clock::RecordTime();
    Text MigrationTags = "";
    ApprovalStatus ApprovalFlags = ApprovalStatus::NONE;

    // The settings in force; null before the first answer of the server.
    static std::shared_ptr<Setting> GetLatest();
    // Raised after new settings came into force.
    inline static Core::Event<> OnSettingUpdateDelegate;
    // Goes with the DESCRIBE block for Setting in Setting.cpp.
    RECORD

    // ---- Named, but read by nobody ----
    // 0 where the version is no number.
    int CurrentAssetBundleVersion() const;
    // What a purchase in that cell of the shop gives on top while the sale runs.
    int KorrinSaleBonus(int cellMaskIndex) const;
};

// ---- Named, but read by nobody ----
// The bits of Setting::Flags.
ENUM(SettingFlags, None = 0, IMACFullScreenSettingFlag = 1, ChinaMode = 2, UseOneSignal = 4,
     UseAppServicesMessaging = 8, UseRedis = 16, SyncServer = 32, NewTournamentChanges = 64, DownloadAllDesigns = 128,
     UseHeartbeatWebsocket = 256, UseShipSnapshot = 512, UseRedisCompression = 1024, UseConcurrencyRedLock = 2048,
     UseMarketSnipingDelay = 4096, UseLiveOps = 8192, UseHistoryCache = 16384, LegendaryLeague = 32768)
// The bits of the feature masks.
ENUM(FeatureFlag, FeatureFlagNone = 0, FeatureFlagGalaxy = 1, FeatureFlagRoomRearm = 2, FeatureFlagShopTopbar = 4,
     FeatureFlagAttribution = 8, FeatureFlagBranch = 16)
ENUM(ABTestingFlag, ABTestingFlagA = 1, ABTestingFlagB = 2)

}  // namespace SharedModel
