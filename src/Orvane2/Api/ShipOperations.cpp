#include "Orvane2/Api/ShipOperations.h"

#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Api/ResourceEvents.h"
#include "Orvane2/Session/AnalyticsManager.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using namespace SharedModel;

// ---- The ships of others ----

AnswerTo<InspectShipRequest> LookAtShip(int userId) {
    InspectShipRequest request;
    request.UserId = userId;
    return Send(std::move(request));
}

AnswerTo<InspectShipRequest> InspectShip(int userId) {
    auto answer = co_await LookAtShip(userId);
    const std::shared_ptr<ORVUser> user = answer.IsSuccess ? answer.Response->User : nullptr;
    if (user && user->AllianceId) {
        const auto fleet = co_await GetAlliance(*user->AllianceId);
        user->Alliance = fleet.Response ? fleet.Response->Alliance : nullptr;
    }
    co_return answer;
}

AnswerTo<ScanShipRequest> ScanShip(int userId, std::optional<int> battleId, std::vector<int> reservations) {
    ScanShipRequest request;
    request.InspectedUserId = userId;
    request.BattleId = battleId;
    return Send(std::move(request), {.Reservations = std::move(reservations)});
}

// ---- The player's own ----

Engine::Routine ReadShipAnew() {
    const auto answer = co_await Send(GetCompleteCurrentUserRequest(), {.ShowsErrors = false});
    if (answer.IsSuccess) DataController::Instance()->PopulateUser(answer.Response->User);
}

// ---- The hull ----

AnswerTo<UpgradeShipRequest> UpgradeShip(ParseObject cost, int shipDesignId, bool useConversion) {
    const bool isTutorial = !DataController::Instance()->HasTaskCompleted(Constant::TUTORIAL_UPGRADE_SHIP_TASKDESIGNID);
    UpgradeShipRequest request;
    request.ShipDesignId = shipDesignId;
    request.UseKorrinConvert = useConversion;
    auto answer =
        co_await SendAndReport(std::move(request), isTutorial ? "tutorial_upgrade_ship" : "ship_upgrade_begin",
                               {.PurchaseCost = std::make_shared<ParseObject>(std::move(cost))});
    if (answer.IsSuccess) {
        LastShipUpgrade = shipDesignId;
        const int level = DataController::Instance()->Ship()->ShipLevel();
        AnalyticsManager::LogToAttribution("af_level_achieved", {{"af_level", std::to_string(level)}});
    }
    co_return answer;
}

AnswerTo<TransformShipRequest> TransformShip(int shipDesignId, bool useConversion) {
    TransformShipRequest request;
    request.ShipDesignId = shipDesignId;
    request.UseKorrinConvert = useConversion;
    return Send(std::move(request));
}

AnswerTo<SpeedUpShipUpgradeUsingCreditsRequest> SpeedUpShipUpgradeUsingCredits(int shipId,
                                                                               std::vector<int> reservations) {
    SpeedUpShipUpgradeUsingCreditsRequest request;
    request.ShipId = shipId;
    auto answer = co_await SendAndReport(std::move(request), "ship_upgrade_complete",
                                         {.Reservations = std::move(reservations), .ShowsErrors = false});
    if (answer.IsSuccess) LastShipUpgrade = -1;
    co_return answer;
}

static void ReportShipUpgrade() {
    LogShipEvent("ship_upgrade_complete");
    LastShipUpgrade = -1;
}

AnswerTo<RefreshShipUpgradeRequest> RefreshShipUpgrade() {
    auto answer = co_await Send(RefreshShipUpgradeRequest());
    if (answer.IsSuccess && !PlayersShip().UpgradeShipDesignId) ReportShipUpgrade();  // else it takes a little longer
    co_return answer;
}

void ReportFinishedShipUpgrade() {
    if (LastShipUpgrade > 0 && !PlayersShip().UpgradeShipDesignId) ReportShipUpgrade();
}

AnswerTo<SpeedUpShipHpRequest> SpeedUpShipHp(std::vector<int> reservations) {
    return Send(SpeedUpShipHpRequest(), {.Reservations = std::move(reservations)});
}

// ---- Its looks ----

AnswerTo<BuyShipSkinRequest> BuyShipSkin(int shipSkinDesignId, std::vector<int> reservations) {
    BuyShipSkinRequest request;
    request.ShipSkinDesignId = shipSkinDesignId;
    return Send(std::move(request), {.Reservations = std::move(reservations)});
}

AnswerTo<UpdateShipSkinRequest> UpdateShipSkin(int shipSkinDesignId) {
    UpdateShipSkinRequest request;
    request.ShipId = PlayersShip().Id;
    request.ShipSkinDesignId = shipSkinDesignId;
    return Send(std::move(request));
}

// ---- Layouts ----

AnswerTo<ListShipLayoutRequest> ListShipLayout() { return Send(ListShipLayoutRequest()); }

AnswerTo<BuyShipLayoutRequest> BuyShipLayout() { return Send(BuyShipLayoutRequest()); }

AnswerTo<EditShipLayoutNameRequest> EditShipLayout(int shipLayoutId, Text name) {
    EditShipLayoutNameRequest request;
    request.ShipLayoutId = shipLayoutId;
    request.ShipLayoutName = std::move(name);
    return Send(std::move(request));
}

AnswerTo<SaveShipLayoutRequest> SaveShipLayout(int shipLayoutId) {
    SaveShipLayoutRequest request;
    request.ShipLayoutId = shipLayoutId;
    return Send(std::move(request));
}

AnswerTo<LoadShipLayoutRequest> LoadShipLayout(int shipLayoutId) {
    LoadShipLayoutRequest request;
    request.ShipLayoutId = shipLayoutId;
    return Send(std::move(request));
}

AnswerTo<DeleteShipLayoutRequest> DeleteShipLayout(int shipLayoutId) {
    DeleteShipLayoutRequest request;
    request.ShipLayoutIdToDelete = shipLayoutId;
    return Send(std::move(request));
}

}  // namespace Orvane2
