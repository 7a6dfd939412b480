#include "SharedModel/Models/Designs/LeagueDesign.h"

#include "Core/Strings.h"

namespace SharedModel {

DESCRIBE(LeagueDesign, DesignRecord)
    MEMBERS(Name, Description, OrderIndex, OwnerShipType, JoinType, LeagueType, JoinCost, LeagueMatchType, MatchCost,
            RankingType, BattleRewardBonus, MaxUserCount, HighestTrophy, Duration, OneTimeStartDate, Tag,
            RequirementString, Prizes, LogoAssetId, ProfileAssetId, MetadataJson)
    // Unlisted: _joinCost, _matchCost, _prizes
END

const ParseObject& LeagueDesign::JoinCostObject() const {
    if (!_joinCost) _joinCost = ParseObject::Parse(JoinCost);
    return *_joinCost;
}

const ParseObject& LeagueDesign::MatchCostObject() const {
    if (!_matchCost) _matchCost = ParseObject::Parse(MatchCost);
    return *_matchCost;
}

const std::vector<ParseObject>* LeagueDesign::FinalPriceObjects() const {
    if (Prizes.IsNull()) return nullptr;
    if (!_prizes) {
        std::vector<ParseObject> prizes;
        for (std::string_view prize : Core::SplitKeepEmpty(Prizes, ',')) prizes.push_back(ParseObject::Parse(prize));
        _prizes = std::move(prizes);
    }
    return &*_prizes;
}

}  // namespace SharedModel
