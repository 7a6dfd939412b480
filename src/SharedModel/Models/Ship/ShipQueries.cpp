#include "SharedModel/Models/Ship/ShipQueries.h"

#include <algorithm>
#include <unordered_set>

#include "Core/Format.h"
#include "Core/Log.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/BLLs/DigBLL.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/DroneResourceData.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// ---- Construction drones ----

int ShipQueries::HighestResearched(ResearchDesignType type) const {
    int highest = 0;
    for (const std::shared_ptr<Research>& research : Each(Self().Researches)) {
        const ResearchDesign* const design = research->ResearchDesign();
        if (research->ResearchState == ResearchState::Completed && design && design->ResearchDesignType == type)
            highest = std::max(highest, design->Argument);
    }
    return highest;
}

int ShipQueries::GetTotalDroneCount() const {
    const bool hasRoom = Self().ShipLevel() >= ResearchDesign::ShipLevelForDrones;
    return std::max(hasRoom ? HighestResearched(ResearchDesignType::ConcurrentConstruction) : 0, 1);
}

int ShipQueries::TotalDroneInUse() const {
    int drones = 0;
    for (const Room* room : ActiveRoomLayoutsToRooms()) drones += Self().FindRoomLayout(room->Id)->HasBuilders();
    return drones + static_cast<int>(std::ranges::count_if(DigBLL::Digs(Self()),
                                                           [](const auto& dig) { return !DigBLL::IsOver(*dig); }));
}

void ShipQueries::GetRoomsUnderConstruction(std::vector<Room*>& buildingRooms,
                                            std::vector<Room*>& upgradingRooms) const {
    buildingRooms.clear(), upgradingRooms.clear();
    for (Room* room : ActiveRoomLayoutsToRooms()) {
        const RoomLayout& layout = *Self().FindRoomLayout(room->Id);
        if (!layout.ConstructionEndDate) continue;
        if (layout.RoomLayoutStatus == RoomStatus::Building) buildingRooms.push_back(room);
        if (layout.RoomLayoutStatus == RoomStatus::Upgrading) upgradingRooms.push_back(room);
    }
}

static const Asset* DroneIcon() { return Asset::FindById(Services().Assets->AssetId("DroneIconAsset")); }

static DroneResourceData GetDigData(const ORVTask& dig) {
    return {.TitleText = Translate("Digging"),
            .OperationStartTime = dig.AcceptDate,
            .OperationEndTime = DigBLL::EndOf(dig),
            .IconSpriteAsset = DroneIcon()};
}

std::vector<DroneResourceData> ShipQueries::GetDroidResourcesData() {
    std::vector<Room*> building, upgrading;
    std::vector<std::shared_ptr<ORVTask>> digs;
    if (const std::shared_ptr<Ship> ship = Services().Client->Ship()) {
        ship->GetRoomsUnderConstruction(building, upgrading);
        digs = DigBLL::Digs(*ship);
        std::erase_if(digs, [](const auto& dig) { return DigBLL::IsOver(*dig); });
    }
    const auto next = [](std::vector<Room*>& rooms, const char* title) {
        const DroneResourceData row = GetDroneInProgressData(*rooms.back(), title);
        rooms.pop_back();
        return row;
    };
    std::vector<DroneResourceData> rows;
    const int owned = ResearchDesign::GetCurrentDroneCount(), most = ResearchDesign::GetHighestDroneResearchCount();
    for (int i = 0; i < most; ++i) {
        if (i > owned) rows.push_back({.CellStatus = PopupItemCellStatus::Vacant});
        else if (i == owned) rows.push_back({.CellStatus = PopupItemCellStatus::VacantBuy});
        else if (!building.empty()) rows.push_back(next(building, "Building"));
        else if (!upgrading.empty()) rows.push_back(next(upgrading, "Upgrading"));
        else if (!digs.empty()) rows.push_back(GetDigData(*digs.back())), digs.pop_back();
        else rows.push_back({.CellStatus = PopupItemCellStatus::Standby, .IconSpriteAsset = DroneIcon()});
    }
    return rows;
}

DroneResourceData ShipQueries::GetDroneInProgressData(Room& constructionRoom, std::string_view titleConcat) {
    const RoomDesign& design = constructionRoom.Design();
    const RoomLayout* const layout = constructionRoom.UserRoomLayout();
    DroneResourceData row;
    row.TitleText = Translate(design.RoomShortName) + " - " + Translate(titleConcat);
    if (layout) row.OperationEndTime = layout->ConstructionEndDate;
    const RoomDesign* const made = constructionRoom.UpgradeToRoomDesign();
    if (row.OperationEndTime && made)
        row.OperationStartTime = row.OperationEndTime->AddSeconds(-constructionRoom.SecondsToBecome(*made));
    row.IconSpriteAsset = DroneIcon();
    if (layout) row.SpeedupCost = constructionRoom.SpeedUpRemainTimeConstruction();
    row.SourceRoom = &constructionRoom;
    return row;
}

// ---- Assets ----

static void AddPurchasableRooms(const Ship& ship, const ORVUser& user, AssetIdSet& assets) {
    Core::Log(Core::LogLevel::Info, Core::FormatText("GetDownloadRoomDesignAsset: -shipLevel: {0}", ship.ShipLevel()));
    Core::Log(Core::LogLevel::Info, Core::FormatText("GetDownloadRoomDesignAsset: -roomDesignPurchasesTotal: {0}",
                                                     static_cast<int>(RoomDesignPurchase::AllDesignsList().size())));
    std::unordered_set<int> handled;
    for (const RoomDesignPurchase* purchase : RoomDesignPurchase::AllDesignsList()) {
        if (purchase->Level > ship.ShipLevel() || handled.contains(purchase->RoomDesignId) || !purchase->IsFor(&user) ||
            !ExpressionHelper::EvaluateExpression(user, purchase->RequirementString))
            continue;
        handled.insert(purchase->RoomDesignId);
        const RoomDesign* const design = purchase->RoomDesign();
        if (!design) continue;
        assets.Add(design->GetPreloadAssetIdSet());
        for (const RoomDesign* next : design->NextDesignsOnOffer(ship.ShipLevel()))
            assets.Add(next->GetPreloadAssetIdSet());
    }
}

AssetIdSet ShipQueries::GetPreloadAssetIdSet() const {
    const Ship& ship = Self();
    AssetIdSet assets;
    if (const ShipDesign* const design = ship.ShipDesign()) assets.Add(design->GetPreloadAssetIdSet());
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    if (user && Services().Client->Ship().get() == &ship) AddPurchasableRooms(ship, *user, assets);
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms)) assets.Add(room->GetPreloadAssetIdSet());
    for (const std::shared_ptr<Character>& character : Each(ship.Characters))
        assets.Add(character->GetPreloadAssetIdSet());
    if (std::ranges::any_of(Each(ship.Rooms), [](const auto& room) { return room->RoomType() == RoomType::Shield; }))
        assets.Add(Services().Assets->AssetId("TemplateShieldEntity"));
    if (const StarSystem* const system = StarSystem::FindById(ship.StarSystemId))
        assets.Add(system->GetPreloadAssetIdSet());
    return assets;
}

// ---- Tasks ----

bool ShipQueries::CanProgressTaskBasicCheck(const ORVTask& task) const {
    const TaskDesign* const design = task.TaskDesign();
    const DateTime now = DateTimeHelper::UtcNow();
    return design && design->AvailableFrom <= now && now <= design->AvailableTo &&
           Self().CheckRequirementString(design->ProgressableString);
}

bool ShipQueries::CanProgressTask(const ORVTask& task, std::string_view argument, ObjectiveType objectiveType) const {
    return CanProgressTaskBasicCheck(task) && task.TaskDesign()->CanProgress(objectiveType, argument);
}

// ---- Counts ----

std::vector<Room*> ShipQueries::ActiveRoomLayoutsToRooms() const {
    std::vector<Room*> rooms;
    for (const std::shared_ptr<Room>& room : Each(Self().Rooms))
        if (Self().FindRoomLayout(room->Id)) rooms.push_back(room.get());
    return rooms;
}

int ShipQueries::CountPlacedRoomsOfType(RoomType type) const {
    return static_cast<int>(std::ranges::count(ActiveRoomLayoutsToRooms(), type, &Room::RoomType));
}

int ShipQueries::CountRoomsByRootRoomDesignAndLevel(int rootRoomDesignId, int level, bool includeInventory) const {
    return static_cast<int>(std::ranges::count_if(Each(Self().Rooms), [&](const std::shared_ptr<Room>& room) {
        const RoomDesign* const design = room->RoomDesign();
        return design && design->RootRoomDesignId == rootRoomDesignId && design->Level >= level &&
               (includeInventory || Self().FindRoomLayout(room->Id));
    }));
}

int ShipQueries::CountRoomsFromDesignUp(int roomDesignId, bool includeInventory) const {
    const RoomDesign* const design = RoomDesign::FindById(roomDesignId);
    return design ? CountRoomsByRootRoomDesignAndLevel(design->RootRoomDesignId, design->Level, includeInventory) : 0;
}

int ShipQueries::CountCharactersByCharacterDesign(int characterDesignId) const {
    return static_cast<int>(
        std::ranges::count(Each(Self().Characters), characterDesignId, &Character::CharacterDesignId));
}

// ---- Rooms and items ----

const RoomDesign* ShipQueries::BestLaboratory() const {
    const RoomDesign* best = nullptr;
    for (const std::shared_ptr<Room>& room : Each(Self().Rooms))
        if (room->RoomType() == RoomType::Research && Self().IsBuilt(*room) && (!best || room->Level() > best->Level))
            best = room->RoomDesign();
    return best;
}

bool ShipQueries::HasItemsOfTypeAvailable(ItemSubType itemType) {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship) return false;
    const std::vector<CharacterLayout*> crew = ship->GetCharacterLayouts();
    return std::ranges::any_of(Each(ship->Items), [&](const std::shared_ptr<Item>& item) {
        return OrBlank(item->ItemDesign()).ItemSubType == itemType && item->GetAvailableQuantity(crew) > 0;
    });
}

bool ShipQueries::IsHyperCoreRoomActive() const {
    const Room* const core = Self().HyperspaceRoom();
    return core && Self().FindRoomLayout(core->Id);
}

// ---- Crew lending ----

static ShipQueries::Crew CrewWhere(const Ship& ship, auto condition) {
    ShipQueries::Crew crew;
    std::ranges::copy_if(Each(ship.Characters), std::back_inserter(crew),
                         [&](const auto& character) { return std::invoke(condition, *character); });
    return crew;
}

ShipQueries::Crew ShipQueries::CharactersDonatedToAlliance() const {
    return CrewWhere(Self(), [](const Character& character) {
        return character.IsOwnCrewDonatedToFleet() && !character.DeploymentExpired();
    });
}

ShipQueries::Crew ShipQueries::CharactersCanBeDonatedToAlliance() const {
    return CrewWhere(Self(), [&](const Character& character) { return CharacterBLL::CanBeLent(Self(), character); });
}

ShipQueries::Crew ShipQueries::BorrowedCharacters() const { return CrewWhere(Self(), &Character::IsBorrowedCrew); }

bool ShipQueries::CanDonateCrewToAlliance(int& currentDonated, int& maxDonated) const {
    const auto& rooms = Each(Self().Rooms);
    const auto council = std::ranges::find(rooms, RoomType::Council, &Room::RoomType);
    if (council == rooms.end()) return currentDonated = 0, maxDonated = 2, false;
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    currentDonated = static_cast<int>(CharactersDonatedToAlliance().size());
    maxDonated = (*council)->Design().ManufactureCapacity + (user && user->IsVip());
    return currentDonated < maxDonated;
}

// ---- Named, but read by nobody ----

bool ShipQueries::GetHasLabRoom(Room*& labRoom) {
    labRoom = nullptr;
    if (const std::shared_ptr<Ship> ship = Services().Client->Ship())
        for (const std::shared_ptr<Room>& room : Each(ship->Rooms))
            if (!labRoom && room->RoomType() == RoomType::Research) labRoom = room.get();
    return labRoom;
}

}  // namespace SharedModel
