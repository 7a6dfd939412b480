#include "LocalServer/Settle.h"

#include "LocalServer/Economy.h"
#include "LocalServer/Mails.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Speaker.h"
#include "SharedModel/BLLs/DigBLL.h"
#include "SharedModel/BLLs/HullBLL.h"
#include "SharedModel/DesignManagers/ItemManager.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Helpers/ExplorationHelper.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Results.h"

namespace LocalServer {

// ---- Research ----

void Complete(Player& player, Research& research) {
    ResearchManager::CompleteResearch(research);
    const auto changed = player.Ship().UpdateWhenResearchIsComplete(research, &player.User());
    player.Touch(research);
    if (changed.User) player.Touch(player.User());
    Progress(player, ObjectiveType::DoResearch, research.ResearchDesignId);
    // A better form of ammunition took the place of the old one in the stocks, in the queues and in the rooms.
    if (ItemManager::GetItemDesignByResearchDesignId(research.ResearchDesignId).Id < 1) return;
    for (const std::shared_ptr<Item>& item : Each(player.Ship().Items)) player.Touch(*item);
    for (const std::shared_ptr<Room>& room : Each(player.Ship().Rooms)) player.Touch(*room);
    player.Touch(*player.Ship().ActiveLayout());
}

static void SettleResearch(Player& player) {
    for (const std::shared_ptr<Research>& research : Each(player.Ship().Researches))
        if (research->ResearchState == ResearchState::Researching && research->ResearchTimeRemaining() <= 0)
            Complete(player, *research);
}

// ---- Rooms ----

// The old design's production counts until the new one takes over.
static void ChangeDesign(Room& room, int roomDesignId, DateTime now) {
    const RoomDesign& before = room.Design();
    if (before.ManufactureRate > 0 && room.ManufactureStartDate) {
        room.Manufactured = room.ManufacturedBy(now);
        room.ManufactureStartDate = now;
    }
    room.RoomDesignId = roomDesignId;
    room.UpgradeRoomDesignId = {};
}

void FinishConstruction(Player& player, RoomLayout& place) {
    const DateTime end = std::min(place.ConstructionEndDate.value_or(Core::Clock::UtcNow()), Core::Clock::UtcNow());
    const bool isUpgrade = place.RoomLayoutStatus == RoomStatus::Upgrading;
    place.RoomLayoutStatus = RoomStatus::Normal;
    place.ConstructionEndDate = {};
    player.Touch(place);
    Room* const room = player.Ship().GetRoom(place.Id);
    if (!room) return;
    if (isUpgrade && room->UpgradeRoomDesignId) {
        player.Touch(player.Ship()).UpdateShipHp();  // before its plates grow
        ChangeDesign(*room, *room->UpgradeRoomDesignId, end);
        place.UpdateBuiltAmmo(room->Design(), Core::Clock::UtcNow());  // what it holds becomes of the new level, too
        Progress(player, ObjectiveType::UpgradeRoomCount);
        Progress(player, ObjectiveType::UpgradeRoomToLevel, room->Design().RootRoomDesignId);
    }
    if (room->Design().ManufactureRate > 0 && !isUpgrade) room->ManufactureStartDate = end;
    room->RoomStatus = RoomStatus::Normal;
    room->ConstructionStartDate = {};
    player.Touch(*room);
}

static void SettleRooms(Player& player) {
    const std::shared_ptr<ShipLayout> layout = player.Ship().ActiveLayout();
    if (!layout) return;
    for (const auto& [roomId, place] : layout->RoomLayouts())
        if (place->HasBuilders() && place->ConstructionTimeElapsed() <= 0) FinishConstruction(player, *place);
}

// ---- Drones that dig ----

// What a drone brings home after its time there: as much from every planet, but not the same.
static ParseObject MinedOn(const Planet& planet, const Ship& ship) {
    const int level = std::max(ship.ShipLevel(), 1);  // prices grow faster than hulls
    const double amount = 750 * level * level;
    double chances = 0;
    for (const PlanetResourceJson& resource : planet.PlanetResources) chances += resource.Chance;
    ParseObject mined;
    for (const PlanetResourceJson& resource : planet.PlanetResources)
        mined.AddItemReward(resource.ItemDesignId, static_cast<int>(amount * resource.Chance / chances));
    return mined;
}

static void SettleDigs(Player& player) {
    for (const std::shared_ptr<ORVTask>& dig : DigBLL::Digs(player.Ship())) {
        if (!DigBLL::IsOver(*dig)) continue;
        const Planet& planet = OrBlank(Planet::FindById(dig->Argument));
        SendMore(player, "Your drone is back, and free to build. This is what it dug up.",
                 MinedOn(planet, player.Ship()))
            .MessageDate = DigBLL::EndOf(*dig);
        player.Remove(*dig);
    }
}

// ---- The hull ----

double SecondsInDock(Player& player) {
    const Ship& ship = player.Ship();
    const int seconds = HullBLL::UpgradeTime(player.User(), ship, OrBlank(ship.UpgradeShipDesign()));
    return (ship.UpgradeStartDate.AddSeconds(seconds) - Core::Clock::UtcNow()).TotalSeconds();
}

// Rooms keep their places as a larger hull grows around them.
static void GrowAround(ShipLayout& layout, const ShipDesign& hull) {
    for (const auto& [roomId, place] : layout.RoomLayouts()) {
        place->Row += hull.UpgradeOffsetRows;
        place->Column += hull.UpgradeOffsetColumns;
    }
}

void StoreRoom(Player& player, Room& room) {
    Ship& ship = player.Ship();
    const std::shared_ptr<RoomLayout> place = ship.ActiveLayout()->RoomLayouts().Get(room.Id);
    Rearrange(player, [&] { return ship.RemoveRoomLayout(room.Id); });
    player.RemovePlace(room.Id);
    player.Touch(room);
    for (const auto& [id, entry] : place->CharacterLayouts)
        if (Character* const member = ship.GetCharacter(id)) player.Touch(*member);
}

void StoreMisfits(Player& player) {
    const Ship& ship = player.Ship();
    for (const std::shared_ptr<RoomLayout>& place : ship.ActiveRoomLayoutsToList()) {
        Room* const room = ship.GetRoom(place->Id);
        if (room && !ship.CanPlaceIntoShip(room->RoomDesignId, place->Column, place->Row, room->Id))
            StoreRoom(player, *room);
    }
}

void MoveIntoUpgrade(Player& player) {
    Ship& ship = player.Touch(player.Ship());
    const ShipDesign& hull = Found(ship.UpgradeShipDesign(), "There is no such hull.");
    const double damage = ship.FullHp() - ship.UpdateShipHp();
    const int previous = ship.ShipDesignId;
    const bool isLarger = hull.ShipLevel > ship.ShipLevel();
    ship.SetShipDesign(hull);
    ship.UpgradeShipDesignId = {};
    ship.Hp = std::max(ship.FullHp() - damage, 0.0);
    for (const std::shared_ptr<ShipLayout>& layout : Each(ship.ShipLayouts)) {
        if (isLarger) GrowAround(*layout, hull);
        layout->ShipDesignId = hull.Id;  // by which the combos of its rooms are found
        player.Touch(*layout);
    }
    StoreMisfits(player);
    ORVUser& user = player.Touch(player.User());
    user.CurrentShipDesignId = hull.Id;
    for (const int known : {previous, hull.Id})
        if (!user.HasUnlockedShipDesign(known)) {
            std::string& list = user.UnlockedShipDesignIds.Edit();
            list += (list.empty() ? "" : ",") + std::to_string(known);
        }
    if (isLarger) Progress(player, ObjectiveType::UpgradeShip, hull.Id);
}

static void SettleHull(Player& player) {
    if (player.Ship().UpgradeShipDesignId && SecondsInDock(player) <= 0) MoveIntoUpgrade(player);
}

// ---- Trips ----

static void SettleTrip(Player& player) {
    Ship& ship = player.Ship();
    if (ship.NextStarSystemId == ship.StarSystemId && ship.FromStarSystemId == ship.StarSystemId) return;
    const int from = ship.FromStarSystemId, next = ship.NextStarSystemId;
    const auto reached = ship.RecalculateFromStarSystemId();
    for (const std::shared_ptr<UserStarSystem>& system : reached.UserStarSystems) player.Touch(*system);
    if (ship.FromStarSystemId == from && ship.NextStarSystemId == next) return;
    player.Touch(ship);
    if (ship.FromStarSystemId == ship.StarSystemId)
        Progress(player, ObjectiveType::TravelSystemCount, ship.StarSystemId);
}

// The home of the player's people counts with the first trip, not with the first day.
static void SettleLamp(Player& player) {
    const Ship& ship = player.Ship();
    const auto& records = Each(ship.UserStarSystems);
    const auto here = std::ranges::find(records, ship.StarSystemId, &UserStarSystem::StarSystemId);
    if (here == records.end() || (*here)->ExplorationPercentage >= 100) return;
    if (ExplorationHelper::IsHome(ship, ship.StarSystemId)) return;
    if (ExplorationHelper::ExploredPercentage(ship, ship.StarSystemId) < 100) return;
    player.Touch(**here).ExplorationPercentage = 100;
    Progress(player, ObjectiveType::ExploreSystemCount);
}

// ---- Crew ----

void SendHome(Player& player, Character& member) {
    if (RoomLayout* const place = player.Ship().GetCharacterRoomLayout(member.Id)) {
        place->CharacterLayouts.Erase(member.Id);
        player.Touch(*place);
    }
    player.Remove(member);
}

static void SettleLentCrew(Player& player) {
    Ship& ship = player.Ship();
    std::vector<Character*> expired;
    for (const std::shared_ptr<Character>& member : Each(ship.Characters))
        if (member->IsBorrowedCrew() && member->DeploymentExpired()) expired.push_back(member.get());
    for (Character* member : expired) SendHome(player, *member);
}

void SettleAir(Player& player) {
    if (!player.TakeNewLayout()) return;
    Ship& ship = player.Ship();
    ship.GenerateConnectedRooms(true);
    std::map<int, bool> hasAir;
    for (const std::shared_ptr<Character>& member : Each(ship.Characters)) {
        const RoomLayout* const place = ship.GetCharacterRoomLayout(member->Id);
        const bool now = hasAir[member->Id] = !place || ship.IsRoomConnectedToOxygen(place->Id, false);
        const auto known = player.HasAir.find(member->Id);
        const bool before = known == player.HasAir.end() || known->second;  // newcomers breathed elsewhere
        if (player.HasAir.empty() || before == now) continue;
        member->UpdateProgress(before);
        player.Touch(*member);
    }
    player.HasAir = std::move(hasAir);
}

void Settle(Player& player) {
    const SpeakerScope scope(player);
    SettleAir(player);
    SettleResearch(player);
    SettleRooms(player);
    SettleDigs(player);
    SettleHull(player);
    SettleTrip(player);
    SettleLamp(player);
    SettleLentCrew(player);
}

void RequireDrone(const Ship& ship) {
    Require(ship.HasFreeDrone(), DigBLL::Digs(ship).empty()
                                     ? "All your drones are at work."
                                     : "Your drone is still digging. It comes home by itself, and builds again then.");
}

}  // namespace LocalServer
