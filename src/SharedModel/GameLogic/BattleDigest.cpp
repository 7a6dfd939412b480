/*
 * Boils the state of a battle down to one line of hashes and finds where two such lines part.
 * BattleDigest::Of leads a Walk over the objects in a fixed order; each Tell overload names the
 * members that count, and every value goes into the hash of its object and into that of its member
 * name. The objects' hashes then make up the hash of the whole. ToString writes the line, and
 * DifferenceFrom reads a stored one by the same layout, so a change to members, their order or the
 * walk makes lines stored earlier differ.
 */
#include "SharedModel/GameLogic/BattleDigest.h"

#include <algorithm>
#include <bit>

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/GameLogic/GameState.h"
#include "SharedModel/GroundBattleLogic/GroundBattleState.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Lift.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

namespace {

// Order matters: mixing A and then B gives another result than B and then A. The shift binds
// tighter than the xor, so the last line folds the high bits, where a multiplication gathers its
// changes, back into the low ones.
uint64_t Mix(uint64_t hash, uint64_t value) {
    hash = (hash ^ value) * 0x9E3779B97F4A7C15;
    return hash ^ hash >> 29;
}

// Turns a value into 64 bits by the first branch that fits its type. Containers, pairs and
// optionals call it again for what they hold, so nested ones work too. Pointers go by id because
// addresses change from run to run, and the 1 added keeps an object with id 0 apart from null.
template <class T>
uint64_t HashOf(const T& value) {
    // The raw bits, not the number: 0.0 and -0.0 compare equal but hash differently. The test is
    // for exactly double; a float would reach the last branch and lose its fraction.
    if constexpr (std::is_same_v<T, double>) return std::bit_cast<uint64_t>(value);
    else if constexpr (std::is_pointer_v<T>) return value ? static_cast<uint64_t>(value->Id) + 1 : 0;  // by their ids
    else if constexpr (std::is_same_v<T, Point>) return Mix(HashOf(value.X), HashOf(value.Y));
    else if constexpr (std::is_same_v<T, PathFinding::Position>) return Mix(HashOf(value.X), HashOf(value.Y));
    else if constexpr (requires { value.has_value(); }) return value ? Mix(1, HashOf(*value)) : 0;
    else if constexpr (requires { value.first; }) return Mix(HashOf(value.first), HashOf(value.second));
    else if constexpr (requires { value.begin(); }) {
        // Starting from the size lets the length count as well as the elements.
        uint64_t hash = value.size();
        for (const auto& element : value) hash = Mix(hash, HashOf(element));
        return hash;
    } else {
        return static_cast<uint64_t>(value);
    }
}

// Keeps two sets of running hashes: _object for the object at hand, and _members with one entry
// for each column of the digest. _members and _digest.Members grow together and share their
// indexes.
class Walk {
public:
    explicit Walk(BattleDigest& digest) : _digest(digest) {}

    // Starts a row for the object, lets Tell fill _object and keeps bits 40 to 55 of it as the
    // row's short hash. The whole 64 bits go into the digest's Hash, which can therefore differ
    // where the short ones agree. Returns itself so that calls can be chained.
    template <class T>
    Walk& operator()(std::string_view kind, int id, const T& object) {
        _digest.Objects.push_back({std::string(kind) + " " + std::to_string(id), 0});
        _object = 1;
        Tell(object);
        _digest.Objects.back().Hash = static_cast<uint16_t>(_object >> 40);
        _digest.Hash = Mix(_digest.Hash, _object);
        return *this;
    }
    // Call it once, after the last object: until then the hashes of the members stand at 0 in the
    // digest.
    void End() {
        for (size_t i = 0; i < _members.size(); ++i) _digest.Members[i].Hash = static_cast<uint16_t>(_members[i] >> 40);
    }

private:
    // Columns go by name alone, so Progress of a room and Progress of a craft share one. A name
    // not met before gets a new column at the end, which makes the order of the columns that of
    // first meeting.
    template <class T>
    void Member(const char* name, const T& value) {
        const uint64_t hash = HashOf(value);
        _object = Mix(_object, hash);
        size_t i = 0;
        while (i < _digest.Members.size() && _digest.Members[i].Name != name) ++i;
        if (i == _digest.Members.size()) _digest.Members.push_back({name, 0}), _members.push_back(1);
        _members[i] = Mix(_members[i], hash);
    }

// The text of the argument becomes the column's name and is also pasted behind "object.", so calls
// such as GameRand.State() work as well as fields. Each Tell must therefore call its parameter
// object.
#define TELL_MEMBER(name) Member(#name, object.name);
#define TELL(...) CORE_FOR_EACH(TELL_MEMBER, __VA_ARGS__)
    void Tell(const GameState& object) { TELL(FrameNumber, GameRand.State(), IsEscape, RoomDamageLeft()) }
    void Tell(const GroundBattleState& object) { TELL(FrameNumber, GameRand.State(), IsEscape) }
    void Tell(const Battle& object) {
        TELL(OutcomeType, FrameNumberBattleEnds, CurrentMissileId, CurrentStationMissileId, CurrentCraftId)
    }
    void Tell(const GamePlayer& object) {
        TELL(EscapeAtFrame, NextGenerateObjectId, NeedRebalanceOxygen, IsRoomPowerAIActive)
    }
    void Tell(const GroundBattlePlayer& object) {
        TELL(CurrentOnStageCharacters, PendingWaveCharacters, DeadCharacters, Fire, FireGoneAtFrame)
    }
    void Tell(const Ship& object) { TELL(Hp, Shield, AvailableCloak, IsVulnerable, ActivePoweredRoomIds, TopLeftPoint) }
    void Tell(const Room& object) {
        TELL(BattleSystemPower, OriginalRoomHp, AssignedPower, PowerGenerated, TargetPowerSetByUser, RoomFunctional,
             DisableCount, ProtectRoomFrame, CapacityUsed, Progress, CooldownTime, RushAbilityToFrame, CurrentCapacity,
             TargetRoom, TargetCraft, DesignatedTargetRoom, VolleyLeft, LastShootingFrame, MissileDesignId,
             CraftDesignId, AndroidItemDesignId, EquippedAttackModuleItemDesignId, InBattleAmmoCount(), BattleCrafts,
             AndroidCharacters, Fire, EMP, Oxygen, Items, ExplodeModuleTriggeredFrame, ItemsExploded,
             YourCurrentCharacters, EnemyCurrentCharacters, YourTargetCharacters, EnemyTargetCharacters,
             YourBothCurrentTargetCharacters, EnemyBothCurrentTargetCharacters, UsingTeleportCharacters,
             BackUsingTeleportCharacters, IsTargetAIActive, IsSetItemAIActive, IsDoorAIActive, RunRoomAction,
             OriginalDoorState)
    }
    void Tell(const Character& object) {
        TELL(BattleCharacterHp, Stamina, InvulnerabilityFrame, BloodlustFrame, FreezeFrame, Bio, Emp, Freeze,
             FrameCharacterDied, X, Y, XInGrid, YInGrid, CurrentOnShip, CurrentGridRoom, NextGridRoom, TargetRoomId(),
             Path, PathAfterTeleport, TeleportToGrid, DesignatedRoomId, CharacterMovementStatus, IsBoardingLift,
             IsAlreadyWalked, ShouldChangeTargetBecauseOtherCrewChangesTarget, FrameToAction, ThisActionReloadFrame,
             IsAttackFrame, FrameCharacterUsedAbility, IsTargetAIActive)
        if (!object.GroundBattlePlayer) return;
        // Only characters with a GroundBattlePlayer get here; a battle without them has no columns
        // for these four.
        TELL(GroundBattlePositionIndex, CurrentStatus().Volley, CollectionEnhancementValue, IsChangePositionAIActive)
    }
    void Tell(const Item& object) { TELL(BattleHp, ActionFrame, ModuleShouldBeRemoved, Quantity) }
    void Tell(const Door& object) { TELL(CurrentPhysicalDoorState, CurrentSettingDoorState) }
    void Tell(const Lift& object) {
        TELL(Characters, RoomId, XInGrid, YInGrid, XInPixels, YInPixels, LiftStatus, Speed, HackedFrame)
    }
    void Tell(const Missile& object) {
        TELL(CurrentPosition, TargetRoom, TargetCraft, FireFrame, RawPhysicalDamage, Speed, FrameCost)
    }
    void Tell(const Craft& object) {
        TELL(BattleHp, Progress, CurrentPosition, TargetRoom, ReachTargetRoom, ArrivedFrame)
    }
#undef TELL
#undef TELL_MEMBER

    BattleDigest& _digest;
    uint64_t _object = 1;
    std::vector<uint64_t> _members;
};

}  // namespace

// Rows follow the order of the walk, and DifferenceFrom names the first that differs. Every player
// needs a ship here, as it is dereferenced unasked.
BattleDigest BattleDigest::Of(GameState& state) {
    BattleDigest digest;
    digest.Frame = state.FrameNumber;
    Walk walk(digest);
    walk("GameState", 0, state)("Battle", state.Battle->Id, *state.Battle);
    for (const auto& [key, player] : state.GamePlayers) {
        const Ship& ship = *player->Ship();
        walk("GamePlayer", key, *player)("Ship", ship.Id, ship);
        for (const auto& room : *ship.Rooms) {
            walk("Room", room->Id, *room);
            for (const Item* item : room->Items) walk("Item", item->Id, *item);
        }
        for (const auto& character : *ship.Characters) walk("Character", character->Id, *character);
        for (const auto& item : *ship.Items) walk("Item", item->Id, *item);
        // Doors are told apart by their key, which goes into the kind; the number is 0 for each.
        for (const auto& [doorId, door] : ship.Doors) walk("Door between rooms " + doorId + ", number", 0, *door);
        for (const auto& lift : ship.Lifts) walk("Lift", lift->LiftId, *lift);
    }
    for (const Craft* craft : state.Crafts) walk("Craft", craft->Id, *craft);
    for (const Missile* missile : state.Missiles) walk("Missile", missile->Id, *missile);
    walk.End();
    return digest;
}

// Here the crew comes from the waves of GroundBattleCharacters, and no ships, rooms or items are
// walked.
BattleDigest BattleDigest::Of(GroundBattleState& state) {
    BattleDigest digest;
    digest.Frame = state.FrameNumber;
    Walk walk(digest);
    walk("GameState", 0, state)("Battle", state.Battle->Id, *state.Battle);
    for (const auto& [key, player] : state.GamePlayers) {
        walk("GroundBattlePlayer", key, *player);
        for (const auto& wave : *player->BattleShipDetail->GroundBattleCharacters)
            for (const auto& character : wave) walk("Character", character->Id, *character);
    }
    walk.End();
    return digest;
}

// Four digits for each part and nothing between them, so part i starts at character 4 * i.
// DifferenceFrom relies on this.
static std::string HexOf(const std::vector<BattleDigest::Part>& parts) {
    std::string text;
    for (const BattleDigest::Part& part : parts) text += Core::FormatNumber(int64_t{part.Hash}, "X4");
    return text;
}

std::string BattleDigest::ToString() const {
    return std::to_string(Frame) + " " + Core::FormatNumber(static_cast<int64_t>(Hash), "X16") + " " + HexOf(Objects) +
           " " + HexOf(Members);
}

// Split at spaces, a line has the frame in column 0, the whole hash in 1, the objects in 2 and the
// members in 3.
std::string BattleDigest::DifferenceFrom(std::string_view line) const {
    const std::string own = ToString();
    if (own == line) return "";
    const auto here = Core::SplitKeepEmpty(own, ' '), there = Core::SplitKeepEmpty(line, ' ');
    // Gives the name of the first part whose four digits differ; part 2, for example, is read from
    // characters 8 to 11. If the other line has fewer parts, the search stops at the first one
    // missing, since an empty piece differs from four digits. The answer is "?" when the column is
    // missing or all own parts agree, as when only the whole hash differs.
    const auto first = [&](const std::vector<Part>& parts, size_t column) -> std::string {
        if (there.size() <= column) return "?";
        for (size_t i = 0; i < parts.size(); ++i)
            if (there[column].compare(i * 4, 4, here[column], i * 4, 4) != 0) return parts[i].Name;
        return "?";
    };
    return "frame " + std::to_string(Frame) + ": " + first(Objects, 2) + ", " + first(Members, 3);
}

std::string TextOf(const BattleCourse& course) {
    std::vector<std::string> lines;
    for (const BattleDigest& digest : course) lines.push_back(digest.ToString());
    return Core::Join(lines, "\n");
}

std::string DifferenceBetween(const BattleCourse& course, std::string_view text) {
    // Trimmed first, so that a line break at the end of the text does not count as one more line.
    const std::vector<std::string_view> lines = Core::SplitKeepEmpty(Core::TrimEnd(text), '\n');
    for (size_t i = 0; i < std::min(course.size(), lines.size()); ++i)
        if (std::string difference = course[i].DifferenceFrom(lines[i]); !difference.empty()) return difference;
    // All lines that both have agree, so only the lengths can still differ. With 3 digests against
    // 5 lines the course ends too early, and the frame named is that of its last digest.
    if (course.size() == lines.size()) return "";
    return "frame " + std::to_string(course.back().Frame) + ": " +
           (course.size() < lines.size() ? "it ends too early" : "it goes on too long");
}

}  // namespace SharedModel
