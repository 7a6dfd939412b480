#include "Orvane2/Opponents/LaunchWindow.h"

#include "SharedModel/Models/Designs/NewsDesign.h"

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
    std::vector<LadderStarlogCellData> missed = co_await QueryMissedBattles();
    battles->SetActive(!missed.empty());
    battleNoticeScrollController->UpdateData(std::move(missed));
}

}  // namespace Orvane2
