#include "Orvane2/Deeds/ShipActions.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Format.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/ItemOperations.h"
#include "Orvane2/Api/ResearchOperations.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Effects/ParticleManager.h"
#include "Orvane2/Helpers/EnumExtensions.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Widgets/PopUpUiController.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/KorrinHelper.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2::Deeds {

using SharedModel::ParseObject;
using SharedModel::PurchaseResult;
using SharedModel::ResourceType;
using SharedModel::Ship;
using SharedModel::Translate;
using TenvoEngine::AlertController;

static ParseObject Korrin(int amount) { return ParseObject().AddKorrin(amount); }

// ---- Stores ----

// Without what is on its way already.
static int MissingIn(ResourceType store) {
    const Ship& ship = PlayersShip();
    return std::max(store == ResourceType::Gas ? ship.TotalGasStorage() - ship.TotalGas()
                                               : ship.TotalMineralStorage() - ship.TotalMinerals(),
                    0);
}

Offer FillOffer(ResourceType store) {
    const int missing = MissingIn(store);
    if (!missing) return {};
    return {true, SharedModel::KorrinHelper::NeedKorrinForGas(missing, Player().CurrentVipDesign())};
}

Engine::Routine FillStore(ResourceType store, Engine::Vector3 from) {
    constexpr int Drops = 25;
    const Offer offer = FillOffer(store);
    if (!offer.IsOpen) co_return;
    SharedModel::ParseEntity bought(ToCurrencyType(store), MissingIn(store));
    if (!co_await ShowFillingResourcesAlert(Korrin(offer.Korrin), ParseObject(bought))) co_return;
    bought.count = std::min(bought.count, MissingIn(store));  // something may have come in meanwhile
    if (!bought.count) co_return;
    std::vector<int> reservations = SharedModel::ParseObjectExtension::ToReserveObjectsIncoming(
        ParseObject(bought), fmt::format("Fill-{}", Core::EnumName(store)),
        SharedModel::Reservations::Release::OnAnyAPIState);
    ParticleManager::CreateUIResourceCollectionEffect(store, Drops, from);
    co_await ConvertKorrinToItem(bought.designId, bought.count, std::move(reservations));
}

// ---- The hull ----

Offer RepairOffer() {
    const double seconds = PlayersShip().SecondsToRepair();
    return {seconds > 0, Player().GetKorrinNeededToSpeedUp(seconds)};
}

Engine::Routine RepairHull() {
    const Offer offer = RepairOffer();
    if (!offer.IsOpen) co_return;
    const std::string question =
        Core::FormatText(Translate("You need {0} korrin to speed up the repair time."), offer.Korrin);
    const PurchaseResult purchase = co_await AgreeOnPrice(Korrin(offer.Korrin), "Speed up ship's hp", question);
    if (!purchase.IsSuccess || !RepairOffer().IsOpen) co_return;  // it was repaired meanwhile
    Ship& ship = PlayersShip();
    const double before = ship.Hp;
    ship.Hp = ship.FullHp();
    co_await UndoIfRefused(SpeedUpShipHp(Reserve(purchase)), [before](Ship& now) { now.Hp = before; });
}

// ---- The hyperspace core ----

int SecondsToCharge() {
    const SharedModel::Room* const core = PlayersShip().HyperspaceRoom();
    return core ? core->SecondsToFill() : 0;
}

Offer ChargeOffer() {
    const int seconds = SecondsToCharge();
    if (!seconds) return {};
    return {true, SharedModel::KorrinHelper::GetKorrinNeededForTime(seconds, Player().CurrentVipDesign())};
}

Engine::Routine ChargeFtl() {
    static bool isAsking = false;  // nobody is asked for a second price before the server has answered
    const Offer offer = ChargeOffer();
    if (!offer.IsOpen || isAsking) co_return;
    const PurchaseResult purchase =
        co_await AgreeOnPrice(Korrin(offer.Korrin), "Rush FTL", "Are you sure to Rush FTL?");
    const SharedModel::Room* const core = PlayersShip().HyperspaceRoom();
    if (!purchase.IsSuccess || !core || !SecondsToCharge()) co_return;
    const Asking asking(isAsking);
    co_await SpeedUpRoomManufactureUsingCredits(core->Id, Reserve(purchase));
}

// ---- Drones ----

// The request does not say which one it buys: a second one must wait for its own price, also after another device.
static bool isBuyingDrone = false;

Engine::Routine BuyDrone() {
    if (isBuyingDrone) co_return;
    const SharedModel::ResearchDesign* const next = SharedModel::ResearchDesign::GetNextDroneResearchDesign();
    if (!next) {
        AlertController::ShowBasicAlert("Purchase Drone", "You have already purchased the maximum amount of drones");
        co_return;
    }
    const ParseObject price = next->CostParseObject();
    if (price.Korrin() > PlayersShip().TotalKorrin()) {
        if (!co_await ShowBuyKorrinAlert(price.Korrin())) co_return;
        if (auto* const popUps = GameScreen::Part<PopUpUiController>()) popUps->ClosePopup();  // they are in the bank
        co_return;
    }
    if (!CanPay(price) || !co_await AskAbout(price, "Cost:", "", "Buy construction drone?", "Yes", "No") ||
        isBuyingDrone || next != SharedModel::ResearchDesign::GetNextDroneResearchDesign() || !CanPay(price))
        co_return;
    const Asking asking(isBuyingDrone);
    if (!(co_await ResearchConstructionDrone(Reserve({true, price, false, false}))).IsSuccess) co_return;
    if (auto* const ship = ShipMainEntity::OnStage()) ship->DroneEntityController()->UpdateDrones();
}

// ---- Another hull ----

Engine::Operation<bool> PurchaseShip(SharedModel::ParseObject cost, bool useConversion,
                                     const SharedModel::ShipDesign& design) {
    SharedModel::Ship& ship = PlayersShip();
    const bool isAgreed = design.ShipLevel == ship.ShipLevel()
                              ? (co_await TransformShip(design.Id, useConversion)).IsSuccess
                              : (co_await UpgradeShip(std::move(cost), design.Id, useConversion)).IsSuccess;
    if (isAgreed) {
        ship.UpgradeShipDesignId = design.Id;
        ship.UpgradeStartDate = SharedModel::SharedManager::CurrentTime();
        ship.RaiseVersion();
        Others().Sounds->Play(AudioType::ShipUpgradeBegin);
        constexpr float SeesTheYard = 0.2f;
        auto* const camera = GameScreen::Part<CameraControllerMain>();
        if (camera && camera->PanMode()) camera->ZoomCamera(CameraControllerRig::FarthestPan + SeesTheYard);
    }
    co_return isAgreed;
}

}  // namespace Orvane2::Deeds
