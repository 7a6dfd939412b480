#include "Orvane2/Social/LadderMenuPanel.h"

#include <algorithm>

#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/LadderTabs.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(LadderMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(tabPanelController)
END

void LadderMenuPanel::SelectTab(LadderTabs tab) { tabPanelController->TabPressed(static_cast<int>(tab)); }

void LadderMenuPanel::OnStart() {
    if (tabPanelController->SelectedButton()) return;  // whoever opened it has chosen
    constexpr auto opens = Guide::Action::OpenAchievementPanel;
    const SharedModel::TaskGuideBlock* const step = Others().Guide->CurrentTaskGuideBlock();
    const bool hasTask = std::ranges::any_of(PlayersShip().UserTasks, [](const auto& entry) {
        return entry.second->TaskStatus == SharedModel::TaskStatus::OnGoing;
    });
    const bool isGuided = step && step->GuideActionType == opens;
    SelectTab(isGuided ? LadderTabs::Achievement : hasTask ? LadderTabs::Objectives : LadderTabs::Leaderboard);
    if (isGuided) Others().Guide->PlayerActionIn(opens);
}

}  // namespace Orvane2
