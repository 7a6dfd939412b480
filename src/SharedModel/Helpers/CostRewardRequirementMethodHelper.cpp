#include "SharedModel/Helpers/CostRewardRequirementMethodHelper.h"

#include <algorithm>

#include "Core/Strings.h"
#include "SharedModel/DesignManagers/CharacterManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"

namespace SharedModel {

using Helper = CostRewardRequirementMethodHelper;

std::string Helper::StandarlizeRequirementString(std::string_view requirement) {
    std::string text = Core::Lower(requirement);
    for (const auto& [spelling, standard] :
         {std::pair{" and ", "&&"}, {" or ", "||"}, {" ", ""}, {"=>", ">="}, {"=<", "<="}})
        text = Core::ReplaceAll(text, spelling, standard);
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '=') continue;
        const bool isPart = (i && Core::Contains("=<>!", text.substr(i - 1, 1))) || text.substr(i + 1, 1) == "=";
        if (!isPart) text.insert(i++, 1, '=');
    }
    return text;
}

Helper::LogicalExpression Helper::ParseLogicalExpression(std::string_view text) {
    LogicalExpression result;
    size_t start = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        const std::string_view pair = text.substr(i, 2);
        const size_t length = pair == "&&" || pair == "||" ? 2 : text[i] == '(' || text[i] == ')' ? 1 : 0;
        if (!length) continue;
        const std::string_view clause = Core::Trim(text.substr(start, i - start));
        result.Clauses.emplace_back(clause.empty() ? " " : clause);
        result.Connectors.emplace_back(text.substr(i, length));
        start = i + length;
        i = start - 1;
    }
    if (start < text.size()) result.Clauses.emplace_back(Core::Trim(text.substr(start)));
    return result;
}

template <class T>
static std::shared_ptr<T> FindIn(const std::vector<std::shared_ptr<T>>& list, int id, int T::* designId) {
    const auto found = std::ranges::find(list, id, designId);
    return found == list.end() ? nullptr : *found;
}
template <class T>
static std::shared_ptr<T> FindIn(const OrderedMap<int, std::shared_ptr<T>>& records, int id, int T::* designId) {
    for (const auto& [recordId, record] : records)
        if (record && (*record).*designId == id) return record;
    return nullptr;
}
static std::shared_ptr<Ship> CurrentShip() { return Services().Client->Ship(); }

std::shared_ptr<Item> Helper::GetItem(int itemDesignId) {
    const auto ship = CurrentShip();
    return ship && ship->Items ? FindIn(*ship->Items, itemDesignId, &Item::ItemDesignId) : nullptr;
}

std::vector<std::shared_ptr<Character>> Helper::ListCharactersOnBoard() {
    return CharacterManager::GetDeployedCharacter();
}

std::shared_ptr<UserMission> Helper::GetUserMission(int missionDesignId) {
    const auto ship = CurrentShip();
    return ship ? FindIn(ship->UserMissions, missionDesignId, &UserMission::MissionDesignId) : nullptr;
}

std::shared_ptr<ORVTask> Helper::GetUserTask(int taskDesignId) {
    const auto ship = CurrentShip();
    return ship ? FindIn(ship->UserTasks, taskDesignId, &ORVTask::TaskDesignId) : nullptr;
}

// ---- Named, but read by nobody ----

std::shared_ptr<Item> Helper::GetUserKorrin(const ORVUser& user) { return user.Korrin(); }

}  // namespace SharedModel
