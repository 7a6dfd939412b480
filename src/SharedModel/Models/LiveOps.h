#pragma once
#include "SharedModel/Models/Setting.h"

namespace SharedModel {

// One day's news, sales, offers and prizes, as the server plans them. Members named as in Setting mean the same.
struct LiveOps : BaseModel {
    Text News = "";
    DateTime NewsUpdateDate = Core::Clock::RecordTime();
    int DailyRewardArgument = 0;
    SharedModel::DailyRewardType DailyRewardType = SharedModel::DailyRewardType::Korrin;
    std::optional<int> CommonCrewId, HeroCrewId;
    Text NewsZH = "", NewsRU = "", NewsFR = "", NewsDE = "", NewsES = "", NewsJA = "", NewsKO = "", NewsZHhant = "",
         NewsTR = "", NewsAR = "", NewsVI = "", NewsIT = "", NewsPT = "";
    std::optional<DateTime> SaleStartDate, SaleEndDate;
    SharedModel::SaleType SaleType = SharedModel::SaleType::None;
    int SaleArgument = 0;
    int SaleItemMask = 0;
    bool SaleOnceOnly = false;
    int SaleQuantity = 0;
    Text DailyItemRewards = "";
    SharedModel::SaleType LimitedCatalogType = SharedModel::SaleType::None;
    int LimitedCatalogArgument = 0;
    int LimitedCatalogQuantity = 0;
    DateTime LimitedCatalogExpiryDate = Core::Clock::RecordTime();
    CurrencyType LimitedCatalogCurrencyType{};
    int LimitedCatalogCurrencyAmount = 0;
    int LimitedCatalogMaxTotal = 0;
    Text CargoItems = "", CargoPrices = "";
    Text TournamentNews = "";
    Text TournamentNewsAR = "", TournamentNewsDE = "", TournamentNewsES = "", TournamentNewsFR = "",
         TournamentNewsIT = "", TournamentNewsJA = "", TournamentNewsKO = "", TournamentNewsPT = "",
         TournamentNewsRU = "", TournamentNewsTR = "", TournamentNewsVI = "", TournamentNewsZH = "",
         TournamentNewsZHhant = "";
    Text SaleTitle = "";
    Text SaleTitleAR = "", SaleTitleDE = "", SaleTitleES = "", SaleTitleFR = "", SaleTitleIT = "", SaleTitleJA = "",
         SaleTitleKO = "", SaleTitlePT = "", SaleTitleRU = "", SaleTitleTR = "", SaleTitleVI = "", SaleTitleZH = "",
         SaleTitleZHhant = "";
    int LimitedCatalogRestockQuantity = 0;
    DateTime SupportTaskRanDate = Core::Clock::RecordTime();
    DateTime LastUpdatedAt = Core::Clock::RecordTime();
    ApprovalStatus ApprovalFlags = ApprovalStatus::NONE;
    Text MigrationTags = "";
    Text DailySaleItems, DailySalePrices;  // costs that belong together by their place
    int WinStreakRequirementCount = 0;     // wins in a row
    Text WinStreakPrizeString = "";
    RECORD
};

}  // namespace SharedModel
