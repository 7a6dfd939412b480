#include "SharedModel/GameLogic/AICandidates.h"

#include <algorithm>
#include <cmath>

#include "Core/Numbers.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

using Category = ConditionTypeCategory;
using Parameter = ConditionTypeParameter;

// Those who are in a room or on their way to it: the crew of its own ship, or of the other one.
static const CrewById& CrewAt(const Room& room, bool ofTheShip) {
    return ofTheShip ? room.YourBothCurrentTargetCharacters : room.EnemyBothCurrentTargetCharacters;
}

// ---- Conditions ----

namespace {

// One question: who asks, about what, and the condition that it must meet.
struct Question {
    const GameState& State;
    const Ship& MyShip;
    const Ship& OpponentShip;
    const ConditionType& Condition;
    const Room* OwnRoom;
    const Character* Asker;

    int Value() const { return Condition.ConditionTypeParameterValue; }
    bool Compare(double current, int value) const {
        return GameState::CompareConditionParameter(Condition, current, value);
    }

    bool IsShip(const Ship& ship) const {
        switch (Condition.ConditionTypeParameter) {
            case Parameter::Hp:
                return Compare(std::trunc(ship.Hp * 100),
                               Core::FloorToInt((ship.ShipDesign() ? ship.ShipDesign()->Hp : 0) * 100.0 * Value()));
            case Parameter::Shield:
                if (ship.MaxShield() == 0 && Value() == 100) return false;
                return Compare(std::trunc(ship.Shield * 100), Value() * ship.MaxShield());
            case Parameter::CloakingDuration: return Compare(ship.AvailableCloak, Value());
            default: return false;
        }
    }

    bool IsHp(const Room* room, bool rounds = false) const {
        if (!room || room->OriginalRoomHp == 0) return false;
        const bool isBeingBuilt = room->RoomLayout && room->RoomLayout->RoomLayoutStatus == RoomStatus::Building;
        if (room->RoomType() == RoomType::Reactor && isBeingBuilt) return false;
        const double wanted = room->OriginalRoomHp * 100.0 * Value();
        return Compare(room->BattleSystemPower * 100.0,
                       rounds ? Core::ConvertDoubleToInt(wanted) : Core::FloorToInt(wanted));
    }

    static double Effect(const Room& room, Parameter parameter) {
        return parameter == Parameter::FireDamage ? room.Fire : room.EMP;
    }
    bool IsOnFireOrEMP(const Room* room) const {
        const double effect = room ? Effect(*room, Condition.ConditionTypeParameter) : 0;
        return effect > 0 && Compare(effect, Value());
    }
    bool IsOnFireOrEMP(const Ship& ship) const {
        return std::ranges::any_of(*ship.Rooms, [&](const auto& room) { return IsOnFireOrEMP(room.get()); });
    }

    // The asker does not count itself.
    int CountOthers(const CrewById& crew) const {
        return static_cast<int>(crew.size()) - (Asker && crew.Contains(Asker->Id));
    }
    // "More than so many" is the only question that can be asked about people in a room.
    bool IsCount(const Room* room, bool friendly) const {
        const ConditionTypeComparison comparison = Condition.ConditionTypeComparison;
        if (comparison != ConditionTypeComparison::Higher && comparison != ConditionTypeComparison::HigherPercentage)
            return false;
        if (!room) return false;
        const bool own = friendly == (!Asker || Asker->ShipId == room->ShipId);
        const CrewById& crew = CrewAt(*room, own);
        return !crew.empty() && Compare(CountOthers(crew), Value());
    }
    bool IsTargetCount(const Room& target, bool friendly) const {
        const int ownShip = OwnRoom ? OwnRoom->ShipId : Asker->ShipId;
        const bool own = friendly == (ownShip == target.ShipId);
        return Compare(CountOthers(CrewAt(target, own)), Value());
    }
    bool HasCrew(const Ship& ship, bool ofTheShip) const {
        if (!ofTheShip && !ship.GamePlayer->IsBoarded()) return false;
        return std::ranges::any_of(*ship.Rooms,
                                   [&](const auto& room) { return CountOthers(CrewAt(*room, ofTheShip)) > 0; });
    }

    bool IsRoom(const Room* room, bool rounds = false) const {
        switch (Condition.ConditionTypeParameter) {
            case Parameter::Hp: return IsHp(room, rounds);
            case Parameter::FriendlyCount: return IsCount(room, true);
            case Parameter::EnemyCount: return IsCount(room, false);
            case Parameter::EMPDamage:
            case Parameter::FireDamage: return IsOnFireOrEMP(room);
            default: return false;
        }
    }

    bool IsRoomOfShip(const Ship& ship, bool isOwn) const {
        switch (Condition.ConditionTypeParameter) {
            case Parameter::Hp: return ship.CheckRoomHpAgainstAPercentage(Condition, Value(), Condition.RoomType);
            case Parameter::FriendlyCount: return HasCrew(ship, isOwn);
            case Parameter::EnemyCount: return HasCrew(ship, !isOwn);
            case Parameter::EMPDamage:
            case Parameter::FireDamage: return IsOnFireOrEMP(ship);
            default: return false;
        }
    }

    bool IsCurrent() const {
        if (Condition.ConditionTypeParameter == Parameter::Hp && !OwnRoom)
            return Asker && Compare(Asker->BattleCharacterHp * 100.0, Core::FloorToInt(Asker->Hp() * 100 * Value()));
        return IsRoom(OwnRoom);
    }

    bool IsTargetRoom() const {
        if (!OwnRoom == !Asker) return false;
        const int targetId = OwnRoom ? OwnRoom->TargetRoomId() : Asker->TargetRoomId();
        const Room* target = State.ArmTraps(targetId ? State.GetRoom(targetId) : nullptr);
        if (!target) return false;
        switch (Condition.ConditionTypeParameter) {
            case Parameter::FriendlyCount: return IsTargetCount(*target, true);
            case Parameter::EnemyCount: return IsTargetCount(*target, false);
            default: return IsRoom(target);
        }
    }

    bool IsCraftCount(const Ship& ship) const {
        return Compare(static_cast<double>(std::ranges::count(State.Crafts, ship.Id, &Craft::ShipId)), Value());
    }

    bool Holds() const {
        switch (Condition.ConditionTypeCategory) {
            case Category::YourShip: return IsShip(MyShip);
            case Category::EnemyShip: return IsShip(OpponentShip);
            case Category::YourRoom: return IsRoomOfShip(MyShip, true);
            case Category::EnemyRoom: return IsRoomOfShip(OpponentShip, false);
            case Category::None: return true;
            case Category::Current: return IsCurrent();
            case Category::EnemyCraft: return IsCraftCount(OpponentShip);
            case Category::YourCraft: return IsCraftCount(MyShip);
            case Category::TargetRoom: return IsTargetRoom();
            case Category::CurrentRoom:
                if (Condition.ConditionTypeParameter == Parameter::PoweredRoom)
                    return OwnRoom && OwnRoom->IsPoweredRoom();
                return IsRoom(OwnRoom ? OwnRoom : Asker ? Asker->CurrentGridRoom : nullptr, true);
            case Category::OriginRoom: return IsRoom(OwnRoom ? OwnRoom : Asker ? Asker->OriginalRoom : nullptr);
            case Category::YourCharacter:
            case Category::EnemyCharacter: return false;
        }
        return false;
    }
};

}  // namespace

bool AICandidates::Holds(const GameState& state, const Ship& myShip, const Ship& opponentShip,
                         const ConditionType& condition, const Room* room, const Character* character) {
    return Question{state, myShip, opponentShip, condition, room, character}.Holds();
}

// ---- Targets ----

// A breached room is gone for good.
static bool IsWanted(const Room& room, const ActionType& action) {
    return room.DisableCount < 1 && (room.Design().TargetTags & action.TargetTag) != 0;
}

static RoomList WantedRooms(const Ship& ship, const ActionType& action) {
    RoomList rooms;
    for (const std::shared_ptr<Room>& room : Each(ship.RoomsWithHp))
        if (IsWanted(*room, action)) rooms.push_back(room.get());
    return rooms;
}

bool AICandidates::IsCandidate(const Room* room, const GamePlayer& opponent, const ActionType& action) {
    if (!room || room->GamePlayer != &opponent) return false;
    if (action.RoomType != RoomType::None) return GameState::IsOfTypeAndHasHp(*room, action.RoomType);
    return room->IsInPlay && action.ConditionTypeCategory == Category::EnemyShip && IsWanted(*room, action);
}

// A wanted room that works and has a place, be it the one that the boarder holds already.
static bool IsForBoarder(const Character* boarder, const Room& room, const ActionType& action) {
    const bool isItsTarget = boarder && boarder->TargetRoomId() == room.Id;
    const bool needsPower = action.ConditionTypeCategory == Category::EnemyShip;
    return (!needsPower || room.IsPoweredRoom()) && room.OriginalRoomHp >= 1 &&
           room.TotalEnemyCharactersInRoomIncludingWhoSetTarget() + !isItsTarget <= room.Design().Columns &&
           IsWanted(room, action);
}

bool AICandidates::IsCandidate(const Room* room, const Character& character, const GamePlayer& opponent,
                               const ActionType& action) {
    if (!room || room->GamePlayer != &opponent || !room->IsInPlay || action.RoomType != RoomType::None ||
        (action.ConditionTypeCategory != Category::EnemyShip && action.ConditionTypeCategory != Category::YourShip))
        return false;
    return IsForBoarder(&character, *room, action);
}

RoomList AICandidates::ListRoomsForBoarder(const Character* boarder, const Ship& ship, const ActionType& action) {
    RoomList rooms;
    for (const std::shared_ptr<Room>& room : Each(ship.RoomsWithHp))
        if (IsForBoarder(boarder, *room, action)) rooms.push_back(room.get());
    return rooms;
}

template <class Predicate>
static RoomList SortedRooms(const Ship& ship, Predicate predicate) {
    RoomList rooms;
    for (const std::shared_ptr<Room>& room : *ship.Rooms)  // in a battle they stand by their ids
        if (room->CanBeTargeted() && predicate(*room)) rooms.push_back(room.get());
    return rooms;
}

static RoomList OneRoom(Room* room) { return room && room->DisableCount <= 0 ? RoomList{room} : RoomList(); }

// The rooms of a ship that a room's condition speaks of.
static RoomList RoomsOfCondition(const Ship& myShip, const Ship& opponentShip, const ConditionType& condition) {
    const bool isOwn = condition.ConditionTypeCategory == Category::YourRoom;
    const Ship& ship = isOwn ? myShip : opponentShip;
    if (condition.ConditionTypeParameter == Parameter::Hp)
        return ship.ListSatisfiedRoomHpForConditionRoomForRoom(condition, condition.ConditionTypeParameterValue,
                                                               condition.RoomType);
    return SortedRooms(ship, [&](const Room& room) {
        if (room.ProtectRoomFrame > 0 || room.DisableCount > 0) return false;
        switch (condition.ConditionTypeParameter) {
            case Parameter::FriendlyCount: return !CrewAt(room, isOwn).empty();
            case Parameter::EnemyCount: return !CrewAt(room, !isOwn).empty();
            case Parameter::FireDamage: return room.Fire > 0;
            case Parameter::EMPDamage: return room.EMP > 0;
            default: return false;
        }
    });
}

static RoomList RoomsOfCondition(const Ship& myShip, const Ship& opponentShip, const ConditionType& condition,
                                 const Character& character) {
    const bool isOwn = condition.ConditionTypeCategory == Category::YourRoom;
    const Ship& ship = isOwn ? myShip : opponentShip;
    if (condition.ConditionTypeParameter == Parameter::Hp)
        return ship.ListSatisfiedRoomHpForConditionRoomForCharacter(
            condition, character, condition.ConditionTypeParameterValue, condition.RoomType);
    const auto hasOthers = [&](const CrewById& crew) { return crew.size() > (crew.Contains(character.Id) ? 1u : 0u); };
    return SortedRooms(ship, [&](const Room& room) {
        if (room.DisableCount > 0 || (!isOwn && room.ProtectRoomFrame > 0)) return false;
        switch (condition.ConditionTypeParameter) {
            case Parameter::FriendlyCount: return hasOthers(CrewAt(room, isOwn));
            case Parameter::EnemyCount: return hasOthers(CrewAt(room, !isOwn));
            case Parameter::FireDamage: return room.Fire > 0;
            case Parameter::EMPDamage: return room.EMP > 0;
            default: return false;
        }
    });
}

RoomList AICandidates::ListCandidateRoomsByActionTypeKey(const GameState& state, Room& room, const GamePlayer& opponent,
                                                         const AILayout& command) {
    const ActionType& action = *command.ActionType();
    const Ship &own = *room.GamePlayer->Ship(), &other = *opponent.Ship();
    if (action.ConditionTypeCategory == Category::YourShip) return WantedRooms(own, action);
    if (action.ConditionTypeCategory == Category::EnemyShip) return WantedRooms(other, action);
    if (action.ConditionTypeCategory != Category::None) return {};
    if (action.ActionTypeKey == "TargetCurrentTarget") room.RunRoomAction = room.TargetRoomId() > 0;
    if (action.ActionTypeKey != ActionTypeKeys::TargetConditionRoom) return {};

    const ConditionType* condition = command.ConditionType();
    if (!condition) return {};
    switch (condition->ConditionTypeCategory) {
        case Category::YourRoom:
        case Category::EnemyRoom: return RoomsOfCondition(own, other, *condition);
        case Category::TargetRoom:
            if (!CheckActionCondition(state, own, other, *condition, &room, nullptr) || !room.TargetRoomId()) return {};
            return OneRoom(state.ArmTraps(room.TargetRoom));
        case Category::CurrentRoom:
        case Category::OriginRoom:
            return CheckActionCondition(state, own, other, *condition, &room, nullptr) ? OneRoom(&room) : RoomList();
        default: return {};
    }
}

static bool IsPassage(const Room& room) {
    return room.RoomType() == RoomType::Lift || room.RoomType() == RoomType::Corridor;
}

RoomList AICandidates::ListCandidateRoomsByActionTypeKey(const GameState& state, Character& character,
                                                         const GamePlayer& opponent, const AILayout& command) {
    const ActionType& action = *command.ActionType();
    const Ship &own = *character.GamePlayer->Ship(), &other = *opponent.Ship();
    Room* const here = character.CurrentGridRoom;
    switch (action.ConditionTypeCategory) {
        case Category::YourShip:
        case Category::EnemyShip: return ListRoomsForBoarder(&character, other, action);
        case Category::CurrentRoom:
            if (here && !IsPassage(*here)) return {here};
            if (here) character.IsRunCharacterTargetActionFinished = false;
            return {};
        case Category::OriginRoom: return character.OriginalRoom ? RoomList{character.OriginalRoom} : RoomList();
        case Category::None: break;
        default: return {};
    }
    if (action.ActionTypeKey == "TargetCurrentTarget") character.IsRunCharacterTargetActionFinished = true;
    const ConditionType* condition = command.ConditionType();
    if (action.ActionTypeKey != ActionTypeKeys::TargetConditionRoom || !here || !condition) return {};
    const auto holds = [&] { return CheckActionCondition(state, own, other, *condition, nullptr, &character); };
    switch (condition->ConditionTypeCategory) {
        case Category::YourRoom:
        case Category::EnemyRoom: return RoomsOfCondition(own, other, *condition, character);
        case Category::TargetRoom:
            if (!holds() || !character.TargetRoomId()) return {};
            return OneRoom(state.ArmTraps(state.GetTargetRoom(character)));
        case Category::OriginRoom: return holds() ? OneRoom(character.OriginalRoom) : RoomList();
        case Category::CurrentRoom: return holds() && !IsPassage(*here) ? OneRoom(here) : RoomList();
        default: return {};
    }
}

}  // namespace SharedModel
