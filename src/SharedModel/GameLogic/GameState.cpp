#include "SharedModel/GameLogic/GameState.h"

#include <algorithm>
#include <cmath>

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/GameLogic/BattleShipRoomComboHelper.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Lift.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

static GameState::PlayerGroup ByShipId(GameState::PlayerGroup group) {
    std::ranges::stable_sort(group, {}, [](const auto& player) { return player->Ship()->Id; });
    return group;
}

GameState::GameState(std::shared_ptr<SharedModel::Battle> battle, PlayerGroup attackers, PlayerGroup defenders,
                     int gameSeed)
    : GameStateBase(std::move(battle), gameSeed) {
    if (!Battle->Commands.IsNullOrEmpty()) Core::ReadJson(Battle->Commands, UserCommands);
    Enter(attackers, ShipGroupType::Attacking);
    Enter(defenders, ShipGroupType::Defending);
    // Attackers go by the id of their ships and defenders as they were given; the other way round in the lists of
    // sides.
    PlayersInGroup = {ByShipId(attackers), defenders};
    AttackingPlayers = std::move(attackers);
    DefendingPlayers = ByShipId(std::move(defenders));
    BattleLayoutHelper = {PlayersInGroup.front(), PlayersInGroup.back()};
}

GameState::GameState() = default;
GameState::~GameState() = default;

void GameState::Enter(const PlayerGroup& group, ShipGroupType type) {
    for (const std::shared_ptr<GamePlayer>& player : group) {
        player->GroupType = type;
        player->State = this;
        Ship& ship = *player->Ship();
        for (const std::shared_ptr<Room>& room : *ship.Rooms) AllRooms.Add(room->Id, room.get());
        ship.UpdateShipHp(Battle->BattleDate);  // what was repaired since its last fight
        ship.InBattleEventRecord = std::make_shared<SharedModel::InBattleEventRecord>();
        ship.IsInBattle = true;
    }
}

Missile& GameState::NewMissile() { return *_allMissiles.emplace_back(std::make_unique<Missile>()); }
Craft& GameState::NewCraft() { return *_allCrafts.emplace_back(std::make_unique<Craft>()); }
Item& GameState::NewItem() { return *_allItems.emplace_back(std::make_unique<Item>()); }

// ---- The end ----

bool GameState::IsEnd() const {
    return IsEscape || std::ranges::any_of(PlayersInGroup, AreAllDead) || FrameNumber >= MaxFrameLimit();
}

bool GameState::HasFled(const GamePlayer& side) const {
    return IsEscape && side.IsProcessingEscape() && FrameNumber >= side.EscapeAtFrame;
}

static const GameState::PlayerGroup* GroupWith(OutcomeType outcome, const GameState::PlayerGroup& ifAttackerWon,
                                               const GameState::PlayerGroup& ifDefenderWon) {
    if (outcome == OutcomeType::AttackerWon) return &ifAttackerWon;
    return outcome == OutcomeType::DefenderWon ? &ifDefenderWon : nullptr;
}

const GameState::PlayerGroup* GameState::Winners() const {
    return GroupWith(Battle->OutcomeType, AttackingPlayers, DefendingPlayers);
}

bool GameState::ShouldAddXpToDeadCharacters() const {
    return Battle->BattleType == BattleType::Mission && std::ranges::any_of(GamePlayers, [](const auto& entry) {
               return entry.second->User() && entry.second->User()->Id == 125;
           });
}

bool GameState::HasHazard() const { return OrBlank(Battle->Background).HazardType != HazardType::None; }

// An initial hazard waits for a frame 0 that no battle runs.
bool GameState::IsHazardFrame() const {
    const SharedModel::Background& background = OrBlank(Battle->Background);
    if (background.HazardCategory == HazardCategory::Initial) return FrameNumber == 0;
    const int interval = Battle->HazardIntervalFrame >= 1 ? Battle->HazardIntervalFrame : 800;
    return background.HazardCategory == HazardCategory::Interval && FrameNumber >= 1 && FrameNumber % interval == 0;
}

// ---- Groups ----

bool GameState::AreAllDead(const PlayerGroup& players) {
    return std::ranges::all_of(players, [](const auto& player) { return player->Ship()->Hp <= 0; });
}

std::string GameState::GroupName(const PlayerGroup& players) {
    std::vector<std::string> names;
    for (const auto& player : players) names.push_back(player->UserName().Value());
    return Core::Join(names, ",");
}

static int LargestOf(const GameState::PlayerGroup& players, int ShipDesign::* size) {
    int largest = 0;
    for (const auto& player : players)
        if (const ShipDesign* design = player->Ship()->ShipDesign()) largest = std::max(largest, design->*size);
    return largest;
}

// ---- Look-ups ----

Room* GameState::GetTargetRoom(const Character& character) const {
    // Most stand where they want to be, which spares the search.
    Room* const here = character.CurrentGridRoom;
    return here && here->Id == character.TargetRoomId() ? here : GetRoom(character.TargetRoomId());
}

Ship* GameState::GetShipById(int shipId) const {
    for (const auto& [key, player] : GamePlayers)
        if (player->Ship()->Id == shipId) return player->Ship();
    return nullptr;
}

Room* GameState::GetTeleportRoomOfShip(int shipId) const {
    const Ship* ship = GetShipById(shipId);
    return ship ? ship->TeleportRoom : nullptr;
}

const GameState::PlayerGroup* GameState::GetOpponentGroup(int shipId) const {
    for (const PlayerGroup& group : PlayersInGroup)
        if (std::ranges::none_of(group, [&](const auto& player) { return player->Ship()->Id == shipId; }))
            return &group;
    return nullptr;
}

GamePlayer* GameState::GetOpponentPlayerToAttack(const GamePlayer& player) const {
    const PlayerGroup* opponents = GetOpponentGroup(player.Ship()->Id);
    return opponents && !opponents->empty() ? opponents->front().get() : nullptr;
}

GamePlayer* GameState::GetPlayerToAttackFromGroup(ShipGroupType group) const {
    for (const PlayerGroup& players : PlayersInGroup)
        if (std::ranges::any_of(players, [&](const auto& player) { return player->GroupType != group; }))
            return players[0].get();
    return nullptr;
}

std::optional<Point> GameState::TargetPointPhase1OfPlayer(const GamePlayer& player) {
    const std::optional<Point> center = player.Ship()->CenterPoint();
    return center ? std::optional(Point(center->X, center->Y - player.Ship()->Height())) : std::nullopt;
}

Lift* GameState::GetLiftThatHasCharacter(const Character& character) {
    if (!character.CurrentOnShip) return nullptr;
    for (const std::shared_ptr<Lift>& lift : character.CurrentOnShip->Lifts)
        for (const Character* passenger : lift->Characters)
            if (passenger->Id == character.Id) return lift.get();
    return nullptr;
}

Lift* GameState::GetLiftBasedOnPickupTarget(const Character& character, int x, int y) {
    if (!character.CurrentOnShip) return nullptr;
    for (const std::shared_ptr<Lift>& lift : character.CurrentOnShip->Lifts)
        for (const Point& track : lift->Tracks)
            if (std::fabs(track.X - x) < 0.001 && std::fabs(track.Y - y) < 0.001) return lift.get();
    return nullptr;
}

bool GameState::CheckCharacterVerticallyInCenterGrid(const Character& character) {
    const Room* room = character.CurrentGridRoom;
    if (!room || !room->GamePlayer || !room->GamePlayer->Ship()->ShipDesign()) return false;
    const int rows = room->GamePlayer->Ship()->ShipDesign()->Rows;
    return character.YCoordinateShipRelative() ==
           (rows - character.YInGrid - 1) * Battle::GridWidth + Battle::HalfGridWidth;
}

int GameState::DetermineCurrentAndNextGridRoom(Character& character) {
    const PathFinding::Path& path = character.Path;
    const auto place = std::ranges::find(path, PathFinding::Position{character.XInGrid, character.YInGrid});
    if (place == path.end()) return -1;
    const Ship& ship = *character.CurrentOnShip;
    character.CurrentGridRoom = ship.GetRoom(character.XInGrid, character.YInGrid);
    const int previousId = character.NextGridRoom ? character.NextGridRoom->Id : 0;
    const auto next = place + 1;
    character.NextGridRoom = next == path.end() ? character.CurrentGridRoom : ship.GetRoom(next->X, next->Y);
    if (!character.NextGridRoom || character.NextGridRoom->Id != previousId)
        Log.LogDebug(FrameNumber, "Character {0} NextGridRoom changed to {1}", character.Id,
                     character.NextGridRoom ? character.NextGridRoom->ModelId() : "");
    return static_cast<int>(place - path.begin());
}

bool GameState::AreInTheSameSide(int room1Id, int room2Id) const {
    const Room *room1 = GetRoom(room1Id), *room2 = GetRoom(room2Id);
    return room1 && room2 && AreInTheSameSide(*room1, *room2);
}

// ---- Rooms ----

Room* GameState::ArmTraps(Room* room) const {
    if (!room || !room->ShouldAssignTriggeredFrame()) return room;
    if (std::ranges::any_of(room->EnemyCurrentCharacters,
                            [](const auto& entry) { return entry.second->BattleCharacterHp > 0; })) {
        room->ExplodeModuleTriggeredFrame = FrameNumber;
        TellView(View, [room](BattleView& view) { view.RoomModuleTriggered(*room, ModuleActionType::Trigger); });
    }
    return room;
}

bool GameState::IsOpenForCharacterLeaving(const Room& currentRoom, const Room& nextRoom, const Character& character) {
    const Door* door = character.CurrentOnShip->GetDoorBetweenRoom(currentRoom.Id, nextRoom.Id);
    if (!door) return currentRoom.RoomType() == RoomType::Teleport && currentRoom.ShipId != nextRoom.ShipId;
    // Whoever could not leave a lift would hold it up for all.
    if (door->CurrentPhysicalDoorState == DoorState::Open || currentRoom.RoomType() == RoomType::Lift) return true;
    return !door->IsShutFor(AreInTheSameSide(character, currentRoom));
}

int GameState::CountComrades(const Character& character, const Room& room) {
    const CrewById& crew = AreInTheSameSide(character, room) ? room.YourTargetCharacters : room.EnemyTargetCharacters;
    return static_cast<int>(crew.size()) - crew.Contains(character.Id);
}

bool GameState::IsFullFor(const Character& character, const Room& room) {
    return CountComrades(character, room) >= room.Design().Columns;
}

bool GameState::IsOfTypeAndHasHp(const Room& room, RoomType roomType) {
    return room.RoomDesign() && room.RoomType() == roomType && room.BattleSystemPower > 0 && room.OriginalRoomHp > 0 &&
           room.ProtectRoomFrame < 1 && room.DisableCount < 1;
}

RoomList GameState::ListSameRoomTypeHaveHp(const Ship& ship, RoomType roomType) {
    RoomList rooms;
    for (const std::shared_ptr<Room>& room : *ship.Rooms)
        if (IsOfTypeAndHasHp(*room, roomType)) rooms.push_back(room.get());
    return rooms;
}

int GameState::CalculateCharacterDamageTo(const Character& attacker, const Room& room) {
    const double chance = GameRand.NextDouble();
    const int raw = attacker.BattlePhysicalDamage();
    const int damage = Core::ConvertDoubleToInt(chance * raw * attacker.BattleLuck() + raw);
    const double defence = room.GamePlayer->RoomComboHelper->GetBonusModifier(room, BonusType::DEFENSE);
    return Core::ConvertDoubleToInt(damage * 100 / defence / 100);
}

// ---- Named, but read by nobody ----

const GameState::PlayerGroup* GameState::Losers() const {
    return GroupWith(Battle->OutcomeType, DefendingPlayers, AttackingPlayers);
}

double GameState::SuccessEscapePercentage(const Ship& ship) const {
    if (ship.OriginalTotalPower() / 3.0 > ship.AvailablePower()) return 0;
    double attackers = 0, defenders = 0;
    for (const auto& [key, player] : GamePlayers) {
        if (player->GroupType == ShipGroupType::Attacking) attackers += player->Ship()->TotalPilotPercentage();
        if (player->GroupType == ShipGroupType::Defending) defenders += player->Ship()->TotalPilotPercentage();
    }
    return attackers * 100 / (attackers + defenders);
}

bool GameState::CanShipSurrender(const Ship& ship) {
    const double percentage = SuccessEscapePercentage(ship);
    return !(percentage <= 0.001) && percentage < GetRandomInt(100);  // without pilots it is no number
}

int GameState::MaxShipColumn(const PlayerGroup& players) { return LargestOf(players, &ShipDesign::Columns); }

int GameState::MaxShipRow(const PlayerGroup& players) { return LargestOf(players, &ShipDesign::Rows); }

bool GameState::AnyHaveCloak(const PlayerGroup& players) {
    return std::ranges::any_of(players, [](const auto& player) { return player->Ship()->AvailableCloak > 0; });
}

}  // namespace SharedModel
