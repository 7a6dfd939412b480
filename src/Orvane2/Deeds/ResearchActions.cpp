#include "Orvane2/Deeds/ResearchActions.h"

#include <algorithm>

#include "Core/Format.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/ResearchOperations.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/DesignIndex.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2::Deeds {

using SharedModel::ParseObject;
using SharedModel::Research;
using SharedModel::ResearchDesign;
using SharedModel::ResearchManager;
using SharedModel::ResearchState;
using SharedModel::RoomType;
using SharedModel::Translate;
using TenvoEngine::NotificationType;

const SharedModel::RoomDesign* Laboratory() {
    const SharedModel::Ship& ship = PlayersShip();
    const auto* const picked = dynamic_cast<const RoomEntity*>(Selection::Picked());
    const SharedModel::Room* const room = picked ? ship.GetRoom(picked->RoomId) : nullptr;
    if (room && room->RoomType() == RoomType::Research && ship.IsBuilt(*room)) return room->RoomDesign();
    return ship.BestLaboratory();
}

int LaboratoryLevel() { return SharedModel::OrBlank(Laboratory()).Level; }

// ---- How it stands ----

// Rooms and what opens their next level have the same sign.
const SharedModel::RoomDesign* RoomOpenedBy(const ResearchDesign& research) {
    static SharedModel::DesignIndex bySign(&SharedModel::RoomDesign::LogoAssetId);
    const auto& rooms = bySign.All(research.IconAssetId);
    const auto same = std::ranges::find(rooms, research.Level.value_or(1), &SharedModel::RoomDesign::Level);
    return same != rooms.end() ? *same : rooms.empty() ? nullptr : rooms.front();
}

static double TimeRemaining(const Research& research) {
    return research.ResearchState == ResearchState::Researching ? std::max(research.ResearchTimeRemaining(), 0.0) : 0;
}

ResearchCellState StateOfResearch(const ResearchDesign& design) {
    const std::shared_ptr<Research> own = ResearchManager::GetResearch(design.Id);
    if (own && TimeRemaining(*own) > 0) return ResearchCellState::Researching;
    if (own && own->ResearchState != ResearchState::None) return ResearchCellState::Complete;
    return ResearchManager::AvailableForResearch(design, LaboratoryLevel()) ? ResearchCellState::Available
                                                                            : ResearchCellState::Locked;
}

int ResearchTimeRemaining(const ResearchDesign& design) {
    const std::shared_ptr<Research> own = ResearchManager::GetResearch(design.Id);
    return own ? static_cast<int>(TimeRemaining(*own)) : 0;
}

int ResearchRushCost(const ResearchDesign& design) {
    return Player().GetKorrinNeededToSpeedUp(ResearchTimeRemaining(design));
}

// ---- What the player does ----

static void Tell(NotificationType type, const std::any& payload = {}) {
    TenvoEngine::NotificationController::Instance()->SendNotification(type, payload);
    PlayersShip().RaiseVersion();
}

// Nobody is asked for a second price before the server has answered.
static bool isAsking = false;

Engine::Operation<bool> UpgradeResearch(const ResearchDesign& design) {
    const auto running = ResearchManager::GetFirstResearchingResearch();
    if (isAsking || (running && TimeRemaining(*running) > 0)) {
        TenvoEngine::AlertController::ShowBasicAlert("Research In Progress",
                                                     "There is currently a research in progress. Try again later "
                                                     "once the research is completed.");
        co_return false;
    }
    constexpr int NamePreset = 13;
    const std::string name = ColorHelper::ColorUiString(design.ResearchName.Value(), NamePreset);
    const SharedModel::PurchaseResult purchase =
        co_await AgreeOnPrice(design.CostParseObject(), "Start Research",
                              Core::FormatText(Translate("Are you sure to start research for {0}"), name));
    if (!purchase.IsSuccess) co_return false;
    const Asking asking(isAsking);
    const auto answer = co_await AddResearchByPoint(design.Id, Reserve(purchase), purchase.UseConversion);
    if (!answer.IsSuccess) co_return false;
    Others().Sounds->Play(AudioType::ResearchBegin);
    Tell(NotificationType::ResearchAdd);
    co_return true;
}

Engine::Operation<bool> RushResearch(const ResearchDesign& design) {
    if (isAsking) co_return false;
    const SharedModel::PurchaseResult purchase =
        co_await AgreeOnPrice(ParseObject().AddKorrin(ResearchRushCost(design)), "Rush research?",
                              "Are you sure to rush the current research?");
    if (!purchase.IsSuccess || !ResearchTimeRemaining(design)) co_return false;
    const Asking asking(isAsking);
    const auto answer = co_await SpeedUpResearchUsingCredit(design.Id, Reserve(purchase));
    if (!answer.IsSuccess) co_return false;
    Others().Sounds->Play(AudioType::ResearchComplete);
    Tell(NotificationType::ResearchComplete, &design);
    co_return true;
}

}  // namespace Orvane2::Deeds
