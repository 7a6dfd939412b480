#include "SharedModel/Models/LiveOps.h"

#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

DESCRIBE(LiveOps, BaseModel)
    MEMBERS(News, NewsUpdateDate, DailyRewardArgument, DailyRewardType, CommonCrewId, HeroCrewId, SaleStartDate,
            SaleEndDate, SaleType, SaleArgument, SaleItemMask, SaleOnceOnly, SaleQuantity, DailyItemRewards,
            LimitedCatalogType, LimitedCatalogArgument, LimitedCatalogQuantity, LimitedCatalogExpiryDate,
            LimitedCatalogCurrencyType, LimitedCatalogCurrencyAmount, LimitedCatalogMaxTotal, CargoItems, CargoPrices,
            SaleTitle, LimitedCatalogRestockQuantity, SupportTaskRanDate, LastUpdatedAt, ApprovalFlags, MigrationTags,
            DailySaleItems, DailySalePrices, WinStreakRequirementCount, WinStreakPrizeString)
    LOCAL_MEMBERS(NewsZH, NewsRU, NewsFR, NewsDE, NewsES, NewsJA, NewsKO, NewsZHhant, NewsTR, NewsAR, NewsVI, NewsIT,
                  NewsPT, TournamentNews, TournamentNewsAR, TournamentNewsDE, TournamentNewsES, TournamentNewsFR,
                  TournamentNewsIT, TournamentNewsJA, TournamentNewsKO, TournamentNewsPT, TournamentNewsRU,
                  TournamentNewsTR, TournamentNewsVI, TournamentNewsZH, TournamentNewsZHhant, SaleTitleAR, SaleTitleDE,
                  SaleTitleES, SaleTitleFR, SaleTitleIT, SaleTitleJA, SaleTitleKO, SaleTitlePT, SaleTitleRU,
                  SaleTitleTR, SaleTitleVI, SaleTitleZH, SaleTitleZHhant)
END

}  // namespace SharedModel
