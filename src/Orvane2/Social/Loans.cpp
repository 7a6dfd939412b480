#include "Orvane2/Social/Loans.h"

#include <fmt/format.h>

#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Helpers/Times.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Widgets/PopUpUiController.h"
#include "Orvane2/Widgets/RarityUIController.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using SharedModel::Character, SharedModel::Translate;

DESCRIBE_COMPONENT(FleetPopupCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(content, empty, icon, person, rarity, title, timeText, progressBar)
END

DESCRIBE_COMPONENT(FleetPopupScrollController, TenvoEngine::BasicDataDrivenPanel)
    MEMBERS(viewType)
END

DESCRIBE_COMPONENT(FleetBench, Engine::Component)
    MEMBERS(lists, noCouncil)
END

static constexpr int LevelColor = 14;

void FleetPopupCellController::UpdateUi(const std::shared_ptr<Character>& character, int) {
    _countdown.Stop();
    content->SetActive(character != nullptr);
    if (empty) empty->SetActive(!character);
    if (!character) return;
    if (icon) icon->Show(character);
    if (person && person->CharacterModel() != character) {
        person->Show(character);
        person->CharacterAtlasController()->SetSkeletonAnimation("Idle_Sitting", {});
    }
    if (rarity) rarity->SetRarityColor(character->Design().Rarity);
    if (title)
        title->SetText(Translate(character->Design().CharacterDesignName) + " " +
                       SharedModel::Services().Texts->Colour(LevelText(character->Level), LevelColor));
    if (timeText) _countdown = ScheduleToUpdateTime();
}

// A larger window shows the times again.
void FleetPopupCellController::OnEnable() {
    _countdown.Stop();
    if (timeText && Data()) _countdown = ScheduleToUpdateTime();
}

Engine::Routine FleetPopupCellController::ScheduleToUpdateTime() {
    for (;;) {
        const auto [timeLeft, partOver] = LoanOf(*Data());
        timeText->SetText(timeLeft);
        progressBar->SetFillAmount(partOver);
        if (Data()->DeploymentExpired()) co_return;
        co_await Engine::Wait(1);
    }
}

void FleetPopupScrollController::ShowLoans(Engine::Label* count) {
    const SharedModel::Ship& ship = PlayersShip();
    int lent = 0, most = 0;
    const bool isMember = SharedModel::IsFleetMember(Player().AllianceMembership);  // whoever has applied looks on
    if (isMember && ship.HasRoomOfType(SharedModel::RoomType::Council)) ship.CanDonateCrewToAlliance(lent, most);
    SharedModel::ShipQueries::Crew crew =
        viewType == FleetPopupViewType::Donation ? ship.CharactersDonatedToAlliance() : ship.BorrowedCharacters();
    if (count) count->SetText(fmt::format("{}/{}", crew.size(), most));
    if (static_cast<int>(crew.size()) < most) crew.push_back(nullptr);
    UpdateData(std::move(crew));
}

void FleetPopupScrollController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    if (dynamic_cast<FleetPopupCellController&>(cell).Data()) return;
    const FleetPopupViewType type = viewType;
    if (auto* const popUps = Object().GetInParents<PopUpUiController>()) popUps->ClosePopup();
    OpenFleetCharacterDisplayPanel(type);
}

void FleetBench::OnStart() {
    _shown.AddTracker(DataController::Instance()->Ship(), [this] { UpdateUI(); });
    _shown.AddTracker(DataController::Instance()->User(), [this] { UpdateUI(); });  // who has applied may be let in
    UpdateUI();
}

void FleetBench::UpdateUI() {
    noCouncil->SetActive(!PlayersShip().HasRoomOfType(SharedModel::RoomType::Council));
    for (const auto& list : lists) list->ShowLoans();
}

}  // namespace Orvane2
