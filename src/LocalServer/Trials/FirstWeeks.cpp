#include "LocalServer/Trials/FirstWeeks.h"

#include "Core/Random.h"
#include "LocalServer/Battles.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Matchmaking.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Newcomers.h"
#include "LocalServer/Opponents.h"
#include "LocalServer/Settle.h"
#include "LocalServer/Speaker.h"
#include "LocalServer/Trials/Housekeeping.h"
#include "LocalServer/Trials/TrialWorld.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

namespace LocalServer {

DESCRIBE(StepTally, FightTally)
    MEMBERS(Name, Seconds, Dark)
END

namespace {

constexpr int StormGlass = 8, Lift = 7;

// What has become of a ship since the last step.
struct Step {
    const char* Name;
    int ShipLevel;
    std::vector<int> Rooms = {};  // that were built, by their first level
    int RoomLevel = 1;            // of all rooms, where the hull allows it
    int CrewLevel = 1;
    int Stored = 0;  // a kind of room that the captain does without
};

// Most build a little of everything. The others begin like them.
const std::vector<std::vector<Step>> Captains = {
    {{"As given", 1},
     {"After an hour", 1, {6}},
     {"Hull 2, bare", 2, {}, 1, 4},
     {"Hull 2, half full", 2, {5, 42, 2, 34}, 1, 6},
     {"Hull 2, full", 2, {5, 36, 8, 6, 45, 2, 4, 24, 17, 17}, 2, 10},
     {"Hull 3, bare", 3, {}, 2, 12},
     {"Hull 3, full", 3, {5, 36, 45, 42, 34, 20, 2, 2, 23, 24, 17, 17}, 3, 18}},
    {{"As given", 1}, {"Hull 2, all shields", 2, {6, 5, 8, 5, 4, 17, 17, 17, 17}, 2, 8}},
    {{"As given", 1}, {"Hull 2, no shields", 2, {6, 5, 42, 36, 34, 5, 45}, 1, 8, StormGlass}},
    {{"As given", 1}, {"Hull 2, all crew", 2, {6, 2, 5, 10, 23, 24}, 2, 12}}};

class Captain {
public:
    Captain(TrialWorld& world, const std::string& assets, const ShipDesign& hull)
        : _world(world), _player(AddPlayer(*world, assets + "/accounts/newcomer.json")) {
        MoveAboard(_player, assets + "/accounts/newcomer.json", hull);
    }

    void Reach(const Step& step) {
        Ship& ship = _player.Ship();
        while (ship.ShipLevel() < step.ShipLevel) MoveIntoNextHull();
        for (const std::shared_ptr<Room>& room : Each(ship.Rooms))
            if (room->Design().RootRoomDesignId == step.Stored) StoreRoom(_player, *room);
        for (const int kind : step.Rooms)
            if (ship.CountRoomsByRootRoomDesignAndLevel(kind, 0, true) <
                RoomDesignPurchase::TotalQuantity(kind, ship.ShipLevel()))
                Build(*RoomDesign::FindById(kind));
        for (const std::shared_ptr<Room>& room : Each(ship.Rooms)) Upgrade(*room, step.RoomLevel);
        HireForAllBeds();
        for (const std::shared_ptr<Character>& member : Each(ship.Characters))
            member->GrowTo(std::max(member->Level, step.CrewLevel));
    }

    void Fight(StepTally& tally) {
        const SpeakerScope speaks(_player);
        Realm& realm = *_world;
        Ship& ship = _player.Ship();
        ship.Hp = ship.FullHp();  // they mend it first
        BattleBook& book = Search(_player, FindOpponent(_player)).Book;
        Watch(*book.Battle, BeginAttack(realm, book), tally);
        realm.Commit();  // its end reads the ships from the disk
        _world.PassTime(300);
        tally.Count(Conclude(realm, book, _player.Id()).OutcomeType);
        book.AwaitedUserIds.clear();
        realm.Commit();
    }

private:
    void MoveIntoNextHull() {
        Ship& ship = _player.Ship();
        for (const ShipDesign* hull : ShipDesign::AllDesignsList())
            if (hull->RequiredShipDesignId == ship.ShipDesignId) ship.UpgradeShipDesignId = hull->Id;
        MoveIntoUpgrade(_player);
        const RoomDesign& lift = *RoomDesign::FindById(Lift);
        while (const auto place = PlaceFor(lift, ship)) Put(lift, place->first, place->second);
    }

    Room& Put(const RoomDesign& design, int column, int row) {
        auto record = std::make_shared<Room>();
        record->RoomDesignId = design.Id;
        Room& room = _player.Add(record);
        bool isNewOnBoard, isStored;
        _player.Ship().MoveAndValidateRoomLayout(room.Id, column, row, isNewOnBoard, isStored);
        LoadGun(_player.Ship(), room);
        return room;
    }

    void Build(const RoomDesign& design) {
        if (const auto place = PlaceFor(design, _player.Ship())) Put(design, place->first, place->second);
    }

    void Upgrade(Room& room, int level) {
        while (room.Design().Level < level) {
            const RoomDesign* const next = room.Design().NextUpgradeRoomDesign();
            if (!next || next->MinShipLevel > _player.Ship().ShipLevel()) return;
            room.RoomDesignId = next->Id;
            _player.Touch(room);
        }
    }

    // Somebody for each gun first, then for all others.
    void HireForAllBeds() {
        constexpr int runner = 5, stoker = 4;
        Ship& ship = _player.Ship();
        for (const bool isForGuns : {true, false})
            for (const std::shared_ptr<Room>& room : Each(ship.Rooms)) {
                const RoomLayout* const place = ship.FindRoomLayout(room->Id);
                const RoomDesign& design = room->Design();
                if (!place || !place->CharacterLayouts.empty() ||
                    design.MaxSystemPower + design.MaxPowerGenerated < 1 ||
                    isForGuns != (room->RoomType() == RoomType::Weapon) ||
                    std::ssize(*ship.Characters) >= ship.CrewCapacity())
                    continue;
                Character& member = Hire(_player, *CharacterDesign::FindById(isForGuns ? runner : stoker));
                ship.MoveCharacterLayout(0, room->Id, member.Id);
            }
    }

    void Watch(const Battle& battle, const BattleDetails& details, StepTally& tally) {
        GameLogic logic(Core::FromJson<Battle>(battle.ToJson()), details);
        const GameState& state = logic.State();
        const Ship& own = *state.AttackingPlayers.front()->Ship();
        std::map<int, double> dark;  // by gun
        logic.Run([&] {
            for (const std::shared_ptr<Room>& room : *own.Rooms) {
                constexpr int hitPoint = 100;
                if (IsGun(*room) && room->BattleSystemPower >= hitPoint && room->AssignedPower <= 0)
                    dark[room->Id] += 1.0 / Battle::FramesPerSecond;
            }
        });
        double longest = 0;
        for (const auto& [id, seconds] : dark) longest = std::max(longest, seconds);
        tally.Dark += longest;
        tally.Seconds += static_cast<double>(state.FrameNumber) / Battle::FramesPerSecond;
    }

    TrialWorld& _world;
    Player& _player;
};

void Add(std::vector<StepTally>& tallies, const StepTally& more) {
    const auto known = std::ranges::find(tallies, more.Name, &StepTally::Name);
    if (known == tallies.end()) return tallies.push_back(more);
    known->FightTally::Add(more);
    known->Seconds += more.Seconds;
    known->Dark += more.Dark;
}

// All captains of a world are of one people.
void Live(int seed, const std::string& assets, std::vector<StepTally>& tallies) {
    constexpr int fights = 10;  // on each step
    TrialWorld world(assets);
    Core::Random::Any() = Core::Random(static_cast<uint64_t>(seed));
    InviteNeighbours(*world, assets);
    const std::vector<const ShipDesign*> hulls = FirstHulls();
    for (const std::vector<Step>& steps : Captains) {
        Captain captain(world, assets, *hulls[static_cast<size_t>(seed) % hulls.size()]);
        for (const Step& step : steps) {
            captain.Reach(step);
            StepTally tally;
            tally.Name = step.Name;
            for (int fight = 0; fight < fights; ++fight) captain.Fight(tally);
            Add(tallies, tally);
        }
    }
}

}  // namespace

std::vector<StepTally> LiveFirstWeeks(int worlds, const std::string& assets) {
    constexpr int processes = 4;
    std::vector<StepTally> whole;
    const auto live = [&](int share) {
        std::vector<StepTally> tallies;
        for (int world = share; world < worlds; world += processes) Live(world + 1, assets, tallies);
        return Core::ToJson(tallies);
    };
    for (const std::string& text : InProcesses(std::min(worlds, processes), live)) {
        std::vector<StepTally> part;
        Core::ReadJson(text, part);
        for (const StepTally& tally : part) Add(whole, tally);
    }
    return whole;
}

}  // namespace LocalServer
