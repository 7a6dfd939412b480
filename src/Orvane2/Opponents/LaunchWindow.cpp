#include "Orvane2/Opponents/LaunchWindow.h"

#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/NewsDesign.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using SharedModel::NewsDesign;

DESCRIBE_COMPONENT(AlertScrollCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(alertTitle, alertContent, woodcut)
END

DESCRIBE_COMPONENT(NewsAlertScrollController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(LaunchWelcomeMenuPanel, TenvoEngine::MenuPanel)
    MEMBERS(newsAlertScrollController, battleNoticeScrollController, battles)
END

void AlertScrollCell::UpdateUi(const NewsDesign* const& news, int) {
    alertTitle->SetText(news->Title);
    alertContent->SetText(news->Description);
    woodcut->Object().SetActive(!news->Woodcut.IsNullOrEmpty());
    woodcut->SetPicture(news->Woodcut);
}

void LaunchWelcomeMenuPanel::OnStart() {
    MenuPanel::OnStart();
    std::vector<const NewsDesign*> current;
    for (const NewsDesign* const news : NewsDesign::AllDesignsList())
        if (news->IsCurrent()) current.push_back(news);
    newsAlertScrollController->UpdateData(std::move(current));
    ShowBattles();
}

Engine::Routine LaunchWelcomeMenuPanel::ShowBattles() {
    const auto all = co_await DataController::Instance()->QueryBattleHistory();
    if (!all) co_return;
    std::vector<LadderStarlogCellData> missed;
    for (const auto& battle : *all)
        if (battle->BattleEndDate > DataController::Instance()->ClientLastLoginDate)
            if (const auto entry = EvaluateBattleLog(battle, Player().Id)) missed.push_back(*entry);
    battles->SetActive(!missed.empty());
    battleNoticeScrollController->UpdateData(std::move(missed));
}

}  // namespace Orvane2
