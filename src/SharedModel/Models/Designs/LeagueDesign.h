#pragma once
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/User/UserTypes.h"

namespace SharedModel {

ENUM(OwnerShipType, Public = 0, Private = 1)
ENUM(JoinType, Auto = 0, Manual = 1)
ENUM(LeagueMatchType, Passive = 0, Active = 1)
ENUM(RankingType, AbsoluteTrophy = 0, DeltaTrophy = 1, WinLoss = 2, Stars = 3)

// A kind of league that players or fleets join: its costs, its ranking and its prizes.
struct LeagueDesign : DesignBaseModel<LeagueDesign> {
    LeagueDesign() { MigrationTags = nullptr; }

    Text Name = "";
    Text Description = "";
    int OrderIndex = 0;  // the highest comes first
    SharedModel::OwnerShipType OwnerShipType = SharedModel::OwnerShipType::Public;
    SharedModel::JoinType JoinType = SharedModel::JoinType::Auto;
    SharedModel::LeagueType LeagueType{};  // a new one is of neither kind
    Text JoinCost;
    SharedModel::LeagueMatchType LeagueMatchType = SharedModel::LeagueMatchType::Passive;
    Text MatchCost = "";
    SharedModel::RankingType RankingType = SharedModel::RankingType::AbsoluteTrophy;
    Text BattleRewardBonus = "";
    int MaxUserCount = 0;
    int HighestTrophy = 0;
    Text Duration = "";
    std::optional<DateTime> OneTimeStartDate;
    Text Tag;
    Text RequirementString;
    Text Prizes = "";  // costs separated by ","
    int LogoAssetId = 0;
    int ProfileAssetId = 0;
    Text MetadataJson = "";

    // The texts as costs, read once.
    const ParseObject& JoinCostObject() const;
    const ParseObject& MatchCostObject() const;
    // Null where there are no prizes at all; "" is one empty prize.
    const std::vector<ParseObject>* FinalPriceObjects() const;
    RECORD

private:
    mutable std::optional<ParseObject> _joinCost, _matchCost;
    mutable std::optional<std::vector<ParseObject>> _prizes;
};

}  // namespace SharedModel
