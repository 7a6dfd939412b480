#include "Orvane2/Api/RoomOperations.h"

#include <algorithm>

#include "Orvane2/Api/ResourceEvents.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using namespace SharedModel;

// ---- Building ----

static void RemoveStandIn(Ship& ship, int roomId) {
    ship.RemoveRoomLayout(roomId);
    if (const Room* const room = ship.GetRoom(roomId)) ship.RemoveRoomHolder(*room);
    ship.RaiseVersion();
}

AnswerTo<BuyRoomRequest> BuyRoom(int standInId, int roomDesignId, int column, int row, std::vector<int> reservations) {
    const DataController& data = *DataController::Instance();
    const bool isTutorial = roomDesignId == Constant::MINING_LASER_ROOT_DESIGN_ID &&
                            !data.HasTaskCompleted(Constant::TUTORIAL_BUILD_MINING_LASER_TASKDESIGNID);
    UserResourcesTracker resources(data.Ship());

    BuyRoomRequest request;
    request.RoomDesignId = roomDesignId;
    request.Row = row;
    request.Column = column;
    request.ConstructionStartDate = DateTimeHelper::UtcNow();
    request.UseKorrinConvert = true;
    auto answer =
        co_await Send(std::move(request), {.Reservations = std::move(reservations), .ForceRestartOnError = true});
    RemoveStandIn(*data.Ship(), standInId);
    if (!answer.IsSuccess) co_return answer;
    if (RoomDesign::FindById(roomDesignId)) LogUserResourceChange("build_room", resources);
    if (isTutorial) LogUserResourceChange("tutorial_build_mining_laser", resources);
    co_return answer;
}

AnswerTo<UpgradeRoomRequest> UpgradeRoom(int roomId, int upgradeRoomDesignId, std::vector<int> reservations,
                                         bool useConversion) {
    const DataController& data = *DataController::Instance();
    const bool isTutorial = !data.HasTaskCompleted(Constant::TUTORIAL_UPGRADE_BEDROOM_TASKDESIGNID);
    UserResourcesTracker resources(data.Ship());

    UpgradeRoomRequest request;
    request.RoomId = roomId;
    request.UpgradeRoomDesignId = upgradeRoomDesignId;
    request.UseKorrinConvert = useConversion;
    auto answer = co_await Send(std::move(request), {.Reservations = std::move(reservations)});
    if (answer.IsSuccess) {
        data.Ship()->RaiseVersion();
        if (isTutorial) LogUserResourceChange("tutorial_upgrade_bedroom", resources);
    }
    co_return answer;
}

AnswerTo<CancelRoomUpgradeRequest> CancelRoomUpgrade(int roomId) {
    CancelRoomUpgradeRequest request;
    request.RoomId = roomId;
    return Send(std::move(request));
}

AnswerTo<SpeedUpRoomConstructionUsingCreditsRequest> SpeedUpRoomConstructionUsingCredits(
    int roomId, std::vector<int> reservations) {
    SpeedUpRoomConstructionUsingCreditsRequest request;
    request.RoomId = roomId;
    return Send(std::move(request), {.Reservations = std::move(reservations)});
}

AnswerTo<RefreshRoomStateRequest> RefreshRoomState(int roomId) {
    RefreshRoomStateRequest request;
    request.RoomId = roomId;
    return Send(std::move(request));
}

AnswerTo<MoveRoomRequest> MoveRoom(int roomId, int row, int column, bool wasStored) {
    MoveRoomRequest request;
    request.RoomId = roomId;
    request.Row = row;
    request.Column = column;
    return Send(std::move(request), {.ForceRestartOnError = wasStored});
}

AnswerTo<SwapRoomRequest> SwapRoom(int roomId, int newRoomId) {
    SwapRoomRequest request;
    request.RoomId = roomId;
    request.NewRoomId = newRoomId;
    return Send(std::move(request));
}

AnswerTo<RemoveRoomRequest> RemoveRoom(int shipId, int roomId) {
    RemoveRoomRequest request;
    request.ShipId = shipId;
    request.RoomId = roomId;
    return Send(std::move(request), {.ForceRestartOnError = true});
}

// ---- Resources ----

AnswerTo<CollectResourcesRequest> CollectResources(int roomId) {
    CollectResourcesRequest request;
    request.RoomId = roomId;
    return Send(std::move(request));
}

AnswerTo<CollectAllRoomResourcesRequest> CollectAllResources() { return Send(CollectAllRoomResourcesRequest()); }

AnswerTo<CollectAllRoomResourcesByTypeRequest> CollectAllResourcesOfType(ItemType type) {
    CollectAllRoomResourcesByTypeRequest request;
    request.ManufactureType = type;
    return Send(std::move(request));
}

AnswerTo<SpeedUpRoomManufactureUsingCreditsRequest> SpeedUpRoomManufactureUsingCredits(int roomId,
                                                                                       std::vector<int> reservations) {
    SpeedUpRoomManufactureUsingCreditsRequest request;
    request.RoomId = roomId;
    return Send(std::move(request), {.Reservations = std::move(reservations)});
}

AnswerTo<RefillRequest> RefillRoom(int roomId, bool useConversion) {
    RefillRequest request;
    request.RoomId = roomId;
    request.UseKorrinConvert = useConversion;
    return Send(std::move(request));
}

// ---- Ammunition ----

AnswerTo<BuyMissileRequest> BuyAmmo(int roomId, Text wanted, std::vector<int> reservations, bool useConversion) {
    BuyMissileRequest request;
    request.RoomId = roomId;
    request.ItemDesignString = std::move(wanted);
    request.UseKorrinConvert = useConversion;
    return Send(std::move(request), {.Reservations = std::move(reservations)});
}

AnswerTo<CancelMissileRequest> DeleteAmmo(int roomId, Text remaining, std::vector<int> reservations) {
    CancelMissileRequest request;
    request.RoomId = roomId;
    request.ItemDesignString = std::move(remaining);
    return Send(std::move(request), {.Reservations = std::move(reservations)});
}

AnswerTo<SpeedUpBuildingMissilesUsingCreditsRequest> RushAmmo(int roomId, std::vector<int> reservations) {
    SpeedUpBuildingMissilesUsingCreditsRequest request;
    request.RoomId = roomId;
    return Send(std::move(request), {.Reservations = std::move(reservations)});
}

AnswerTo<RearmAmmoRequest> RearmAmmo(int roomId, bool useConversion) {
    RearmAmmoRequest request;
    request.RoomId = roomId;
    request.UseKorrinConvert = useConversion;
    return Send(std::move(request));
}

AnswerTo<RearmAllAmmoRequest> RearmAllAmmo(bool useConversion) {
    RearmAllAmmoRequest request;
    request.UseKorrinConvert = useConversion;
    return Send(std::move(request));
}

// ---- Named, but read by nobody ----

AnswerTo<SpeedUpRoomCapacityUsingCreditsRequest> SpeedUpRoomCapacityUsingCredits(int roomId) {
    SpeedUpRoomCapacityUsingCreditsRequest request;
    request.RoomId = roomId;
    return Send(std::move(request));
}

}  // namespace Orvane2
