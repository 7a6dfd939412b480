#include "Orvane2/Opponents/LaunchWindow.h"

#include "Core/Format.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/HullPicture.h"
#include "Orvane2/Ships/NewHull.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/NewsDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using SharedModel::NewsDesign;

DESCRIBE_COMPONENT(AlertScrollCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(alertTitle, alertContent, woodcut)
END

DESCRIBE_COMPONENT(NewsAlertScrollController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(LaunchWelcomeMenuPanel, TenvoEngine::MenuPanel)
    MEMBERS(newsAlertScrollController, battleNoticeScrollController, battles, newShip, newShipPicture, newShipName)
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
    ShowNewShip();
    ShowBattles();
}

void LaunchWelcomeMenuPanel::ShowNewShip() {
    const bool isNew = HasUnseenHull();
    newShip->SetActive(isNew);
    battles->SetActive(isNew);
    if (!isNew) return;
    const SharedModel::Ship& ship = PlayersShip();
    ShowHull(*newShipPicture, ship);
    newShipName->SetText(Core::FormatText(SharedModel::Translate("Your new ship is ready: {0}."),
                                          SharedModel::OrBlank(ship.ShipDesign()).ShipDesignName));
}

Engine::Routine LaunchWelcomeMenuPanel::ShowBattles() {
    std::vector<LadderStarlogCellData> fought = co_await QueryBattlesSinceLogin();
    if (!fought.empty()) battles->SetActive(true);
    battleNoticeScrollController->UpdateData(std::move(fought));
}

}  // namespace Orvane2
