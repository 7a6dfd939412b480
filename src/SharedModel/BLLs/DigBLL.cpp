#include "SharedModel/BLLs/DigBLL.h"

#include "SharedModel/Constant.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

std::vector<std::shared_ptr<ORVTask>> DigBLL::Digs(const Ship& ship) {
    std::vector<std::shared_ptr<ORVTask>> digs;
    for (const auto& [id, task] : ship.UserTasks)
        if (task->TaskStatus == TaskStatus::OnGoing &&
            OrBlank(task->TaskDesign()).TaskCategory == TaskCategory::MiningResource)
            digs.push_back(task);
    return digs;
}

DateTime DigBLL::EndOf(const ORVTask& dig) {
    return dig.AcceptDate.AddMinutes(Constant::MiningResourceTimeNeededInMinutes);
}

bool DigBLL::IsOver(const ORVTask& dig) { return EndOf(dig) <= DateTimeHelper::UtcNow(); }

}  // namespace SharedModel
