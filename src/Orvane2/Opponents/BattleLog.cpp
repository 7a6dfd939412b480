#include "Orvane2/Opponents/BattleLog.h"

#include <algorithm>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Opponents/MatchMaking.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/HullPicture.h"
#include "Orvane2/Social/UserProfileController.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Layout/GridSizing.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using Engine::Routine;
using SharedModel::DateTimeHelper, SharedModel::ShipGroupType, SharedModel::Translate;

DESCRIBE_COMPONENT(LadderStarlogCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(resultState, opponentProfileController, batResultCostUIController, batLogTimeStamp, battleTypeTxt, ownShip,
            otherShip, replay)
    ACTION(OnReplayClicked)
END

DESCRIBE_COMPONENT(LadderStarlogScrollviewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(LadderStarlogController, Engine::Component)
    MEMBERS(recentStarlogScrollController, whileAwayStarlogScrollController, lastLoginStarlogScrollController,
            emptyView, lastHourText)
END

// ---- What a battle was for the player ----

std::optional<LadderStarlogCellData> EvaluateBattleLog(std::shared_ptr<SharedModel::Battle> battle, int userId) {
    const auto& ships = SharedModel::Each(battle->BattleShips);
    const auto isOwn = [&](const auto& ship) { return ship->UserId == userId; };
    const auto own = std::ranges::find_if(ships, isOwn), other = std::ranges::find_if_not(ships, isOwn);
    if (own == ships.end()) {
        Core::LogError("A battle in the log has no ship of the player");
        return {};
    }
    LadderStarlogCellData entry{.Battle = battle,
                                .CurrentUserShipGroupType = static_cast<ShipGroupType>((*own)->GroupIndex)};
    entry.StarlogState = ResultFor(entry.CurrentUserShipGroupType, battle->OutcomeType);
    if (entry.StarlogState == ResultPanelType::Win) entry.ResultReward = (*own)->WinRewards;
    if (entry.StarlogState == ResultPanelType::Defeat) entry.ResultReward = (*own)->LoseRewards;
    if (other != ships.end() && (*other)->UserId) {
        entry.PartialOpponentUser = std::make_shared<SharedModel::ORVSharedUser>();
        entry.PartialOpponentUser->UserId = *(*other)->UserId;
        entry.PartialOpponentUser->UserName = (*other)->UserName;
        entry.PartialOpponentUser->AllianceName = (*other)->AllianceName;
    }
    return entry;
}

// In a duel both sides do.
static bool HasAttacked(const LadderStarlogCellData& entry) {
    return entry.CurrentUserShipGroupType == ShipGroupType::Attacking ||
           entry.Battle->BattleType == SharedModel::BattleType::OnlinePVP;
}

static void PutLatestFirst(std::vector<LadderStarlogCellData>& entries) {
    std::ranges::stable_sort(entries, std::greater(), [](const auto& entry) { return entry.Battle->BattleEndDate; });
}

Engine::Operation<std::vector<LadderStarlogCellData>> QueryBattlesSinceLogin() {
    const auto all = co_await DataController::Instance()->QueryBattleHistory();
    std::vector<LadderStarlogCellData> since;
    if (!all) co_return since;
    for (const auto& battle : *all)
        if (battle->BattleEndDate > DataController::Instance()->ClientLastLoginDate)
            if (const auto entry = EvaluateBattleLog(battle, Player().Id)) since.push_back(*entry);
    co_return since;
}

static double SecondsSince(const LadderStarlogCellData& entry) {
    return (DateTimeHelper::UtcNow() - entry.Battle->BattleEndDate).TotalSeconds();
}

// ---- A row ----

static constexpr double Minute = 60;

static std::string Ago(double seconds) {
    return Core::FormatText(Translate("{0} ago"), DateTimeHelper::ToReadableDateString(std::floor(seconds)));
}

void LadderStarlogCellController::UpdateUi(const LadderStarlogCellData& entry, int) {
    resultState->UpdateUIState(static_cast<int>(entry.StarlogState), true);
    ShowStake(*batResultCostUIController, entry.ResultReward, entry.StarlogState == ResultPanelType::Win, true);
    // The newspaper tells that a battle without a winner brought no trophies; the log says nothing.
    if (entry.StarlogState == ResultPanelType::Draw && Object().GetInParents<LadderStarlogController>())
        batResultCostUIController->Object().SetActive(false);
    battleTypeTxt->SetText(Translate(HasAttacked(entry) ? "Attack On" : "Defense Against"));
    _aging.Stop();
    _aging = Age();
    if (entry.PartialOpponentUser) opponentProfileController->UpdateUI(entry.PartialOpponentUser);
    const bool isOld = entry.Battle->RulesOfBattle != SharedModel::RulesOfBattle;
    replay->SetReason(isOld ? Translate("The rules of battle have changed since. Newer battles can be watched.") : "");
    // The row may have shown another battle.
    if (std::exchange(_battleId, entry.Battle->Id) != entry.Battle->Id)
        for (const auto& ship : {ownShip, otherShip}) ShowHull(*ship, nullptr);
    _sides.Stop();
    _sides = ShowSides();
}

Routine LadderStarlogCellController::Age() {
    for (;; co_await Engine::Wait(Minute)) {
        const double seconds = SecondsSince(CurData);
        batLogTimeStamp->SetText(seconds < Minute ? Translate("Just now") : Ago(seconds));
    }
}

// The battle's ships tell more than its record: both hulls, the loser's without a lamp, and the captain's face.
Routine LadderStarlogCellController::ShowSides() {
    constexpr Engine::Color Moonlit{0.36f, 0.44f, 0.66f, 1};
    const auto answer = co_await QueryBattleShipDetail(CurData.Battle->Id);
    if (!answer.IsSuccess) co_return;
    const int userId = Player().Id;
    bool hasOpponent = false;  // the first of several stands for them
    for (const auto& side : answer.Response->BattleShipDetails) {
        if (!side->Ship || !side->User) continue;
        const bool isOwn = side->User->Id == userId;
        if (!isOwn && std::exchange(hasOpponent, true)) continue;
        Engine::LayeredImage& ship = isOwn ? *ownShip : *otherShip;
        ShowHull(ship, *side->Ship);
        const bool hasLost = CurData.StarlogState == (isOwn ? ResultPanelType::Defeat : ResultPanelType::Win);
        ship.SetLight(hasLost ? 0 : 1);
        ship.SetColor(hasLost ? Moonlit : Engine::Color{});
        if (!isOwn) opponentProfileController->UpdateUI(*side);
    }
}

void LadderStarlogCellController::OnReplayClicked() {
    if (replay->Reason().empty()) DoPvP(CurData.Battle, false);
    else TenvoEngine::Hint::Show(replay->Object(), replay->Reason());
}

void LadderStarlogScrollviewController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    dynamic_cast<LadderStarlogCellController&>(cell).OnReplayClicked();
}

// ---- The list ----

static int BattlesOf(const SharedModel::ORVUser& user) {
    return user.PVPAttackWins + user.PVPAttackLosses + user.PVPAttackDraws + user.PVPDefenceWins +
           user.PVPDefenceLosses + user.PVPDefenceDraws;
}

Routine LadderStarlogController::Fill() {
    const auto known = co_await DataController::Instance()->QueryBattleHistory();
    if (!known) co_return;
    Show(*known);
    // Others may have attacked since the player came home, and while somebody reads.
    for (;;) {
        const int fought = BattlesOf(Player());
        if (const auto battles = co_await DataController::Instance()->QueryBattleHistory(true)) Show(*battles);
        co_await Engine::Until([fought] {
            const auto& user = DataController::Instance()->User();  // none while the game begins anew
            return user && BattlesOf(*user) != fought;
        });
    }
}

Routine LadderStarlogController::TellLastLogin() {
    for (;; co_await Engine::Wait(Minute)) {
        const double seconds =
            (DateTimeHelper::UtcNow() - DataController::Instance()->ClientLastLoginDate).TotalSeconds();
        lastHourText->SetText(Core::FormatText(Translate("Last sign-in {0}"), Ago(seconds)));
    }
}

void LadderStarlogController::Show(const std::vector<std::shared_ptr<SharedModel::Battle>>& battles) {
    constexpr double Day = 24 * 3600;
    std::vector<LadderStarlogCellData> away, recent, earlier;
    for (const auto& battle : battles)
        if (const auto entry = EvaluateBattleLog(battle, Player().Id)) {
            const bool wasAttacked =
                entry->CurrentUserShipGroupType == ShipGroupType::Defending && !HasAttacked(*entry);
            (SecondsSince(*entry) >= Day ? earlier : wasAttacked ? away : recent).push_back(*entry);
        }
    const size_t count = away.size() + recent.size() + earlier.size();
    emptyView->SetActive(count == 0);
    const auto show = [&](LadderStarlogScrollviewController& section, std::vector<LadderStarlogCellData>& entries) {
        PutLatestFirst(entries);
        section.Object().SetActive(!entries.empty());
        section.UpdateData(std::move(entries));
    };
    show(*whileAwayStarlogScrollController, away);
    show(*recentStarlogScrollController, recent);
    show(*lastLoginStarlogScrollController, earlier);
    _isAlone = count == 1;
    StretchRows();
}

// A battle that is alone is drawn larger: it would be lost on a page with room for more. A small phone has none.
void LadderStarlogController::StretchRows() {
    for (const auto& section :
         {whileAwayStarlogScrollController, recentStarlogScrollController, lastLoginStarlogScrollController}) {
        auto& grid = *section->Object().GetInChildren<TenvoEngine::GridCellStretcher>(true);
        const bool hasRoom = Object().Rectangle().Width > 2.2f * grid.leastCell.x;  // for two beside each other
        const bool grows = _isAlone && hasRoom;
        grid.mostColumns = grows ? 2 : 3;
        grid.keepsHeight = !grows;
        grid.Refresh();
    }
}

}  // namespace Orvane2
