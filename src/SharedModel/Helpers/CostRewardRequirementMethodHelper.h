#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Character;
struct Item;
struct ORVTask;
struct ORVUser;
struct Room;
struct UserMission;

// Requirement texts as texts, and what of the signed-in player they ask for.
struct CostRewardRequirementMethodHelper {
    // Lower case, without blanks, with "==", ">=", "<=", "&&" and "||": "Korrin => 5 AND isVip" gives
    // "korrin>=5&&isvip".
    static std::string StandarlizeRequirementString(std::string_view requirement);

    // The clauses of a text and the connectors && || ( ) between them. Clause i stands before connector i, and is a
    // blank where nothing does.
    struct LogicalExpression {
        std::vector<std::string> Clauses, Connectors;
    };
    static LogicalExpression ParseLogicalExpression(std::string_view text);

    // The signed-in player's records; null where there is none.
    static std::shared_ptr<Item> GetItem(int itemDesignId);
    static std::vector<std::shared_ptr<Character>> ListCharactersOnBoard();
    static std::shared_ptr<UserMission> GetUserMission(int missionDesignId);
    static std::shared_ptr<ORVTask> GetUserTask(int taskDesignId);

    // ---- Named, but read by nobody ----
    static std::shared_ptr<Item> GetUserKorrin(const ORVUser& user);
};

}  // namespace SharedModel
