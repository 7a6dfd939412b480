#include "LocalServer/Opponents.h"

#include <algorithm>

#include "Core/Files.h"
#include "Core/Random.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Newcomers.h"
#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

namespace LocalServer {

DESCRIBE(OpponentPlan)
    MEMBERS(Name, Guns, Rooms, Ammunition, Boarders, Paint, WeakestGrade)
END

DESCRIBE(OpponentHull)
    MEMBERS(ShipDesignId, LowestTrophy, HighestTrophy, Minerals, Gas, CrewLevel, WeakestGrade, OtherGuns, SpareRooms)
END

DESCRIBE(OpponentGrade)
    MEMBERS(PowerOfGuns, LevelsBehind, HasShield, IsFilled)
END

DESCRIBE(Opponents)
    MEMBERS(Hulls, Grades, Plans, FirstRooms, LastRooms, Crew, CrewOrders, BoarderOrders)
END

std::shared_ptr<Opponents> Opponents::Read(const std::string& assets) {
    return Core::FromJson<Opponents>(Core::ReadFile(assets + "/opponents.json"));
}

void LoadGun(Ship& ship, const Room& room, const std::vector<int>& wanted) {
    const RoomDesign& design = room.Design();
    const auto fits = [&](const ItemDesign& item) {
        if (!design.CanEquipItems()) return design.MissileDesignId && item.MissileDesignId == design.MissileDesignId;
        return item.ItemType == design.ManufactureType && item.Rank == design.ItemRank &&
               item.MinShipLevel <= ship.ShipLevel();
    };
    const ItemDesign* chosen = nullptr;
    for (const int id : wanted)
        if (const ItemDesign* item = ItemDesign::FindById(id); !chosen && item && fits(*item)) chosen = item;
    for (const ItemDesign* item : ItemDesign::AllDesignsList())
        if (!chosen && fits(*item)) chosen = item;
    if (chosen)
        ship.FindRoomLayout(room.Id)->AmmoLayout->AddAmmo(chosen->Id, design.Capacity / std::max(chosen->ItemSpace, 1));
}

namespace {

// One shaft of lifts goes through all decks. Each deck is two cells high and grows from the shaft outwards without
// gaps, so that everybody can go everywhere.
class Shipyard {
public:
    Shipyard(Player& player, const Opponents& opponents, const OpponentPlan& plan, const OpponentHull& hull,
             const OpponentGrade& grade)
        : _player(player), _ship(player.Ship()), _opponents(opponents), _plan(plan), _hull(hull), _grade(grade) {}

    void Build() {
        LayKeel();
        for (const int kind : _opponents.FirstRooms) Add(kind);
        Arm();
        for (const int kind : _plan.Rooms)
            if (_grade.HasShield || OrBlank(RoomDesign::FindById(kind)).RoomType != RoomType::Shield) Add(kind);
        AddAll(_opponents.LastRooms);
        if (_grade.IsFilled) AddAll(_hull.SpareRooms), FillCells();
        Man();
    }

private:
    static constexpr int DeckHeight = 2;
    // Half a deck, and the cell of it next to the rooms that stand already.
    struct Wing {
        int Row, Column, Direction;
    };

    int Level() const { return _ship.ShipLevel(); }

    // The best that the hull and the grade allow, null where there is none.
    const RoomDesign* DesignOf(int kind) const {
        const RoomDesign* best = RoomDesign::FindById(kind);
        if (!best || best->MinShipLevel > Level()) return nullptr;
        for (const RoomDesign* design : RoomDesign::AllDesignsList())
            if (design->RootRoomDesignId == kind && design->Level > best->Level &&
                design->MinShipLevel <= Level() - _grade.LevelsBehind)
                best = design;
        return best;
    }

    int AllowedOf(int kind) const { return RoomDesignPurchase::TotalQuantity(kind, Level()); }

    bool IsAllowedOneMore(int kind) const {
        return _ship.CountRoomsByRootRoomDesignAndLevel(kind, 0, true) < AllowedOf(kind);
    }

    void LayKeel() {
        constexpr int lift = 7;
        const ShipDesign& hull = *_ship.ShipDesign();
        _shaft = hull.Columns / 2 - 1;
        for (int row = 0; row < hull.Rows; ++row) Put(*DesignOf(lift), _shaft, row);
        for (int row = 0; row < hull.Rows; row += DeckHeight)
            for (const int direction : {-1, 1}) _wings.push_back({row, _shaft + direction, direction});
    }

    Room& Put(const RoomDesign& design, int column, int row) {
        auto record = std::make_shared<Room>();
        record->RoomDesignId = design.Id;
        if (design.ManufactureRate > 0) record->ManufactureStartDate = Core::Clock::UtcNow();
        Room& room = _player.Add(record);
        bool isNewOnBoard, isStored;
        Require(_ship.MoveAndValidateRoomLayout(room.Id, column, row, isNewOnBoard, isStored), "A room does not fit.");
        return room;
    }

    // As near to the shaft as it fits.
    bool Add(int kind) {
        const RoomDesign* const design = DesignOf(kind);
        if (!design || design->Rows > DeckHeight || !IsAllowedOneMore(kind)) return false;
        Wing* nearest = nullptr;
        int place = 0;
        const auto distance = [&](const Wing& wing) { return std::abs(wing.Column - _shaft); };
        for (Wing& wing : _wings) {
            const int column = wing.Direction > 0 ? wing.Column : wing.Column - design->Columns + 1;
            if ((nearest && distance(wing) >= distance(*nearest)) ||
                !_ship.CanPlaceIntoShip(design->Id, column, wing.Row + DeckHeight - design->Rows))
                continue;
            nearest = &wing;
            place = column;
        }
        if (!nearest) return false;
        Room& room = Put(*design, place, nearest->Row + DeckHeight - design->Rows);
        nearest->Column += nearest->Direction * design->Columns;
        LoadGun(_ship, room, _plan.Ammunition);
        return true;
    }

    void AddAll(const std::vector<int>& kinds) {
        for (const int kind : kinds)
            while (Add(kind)) {
            }
    }

    // Passages lie on the floors, and what protects the ship above them.
    void FillCells() {
        constexpr int wall = 16, plate = 17, passage = 19;
        const ShipDesign& hull = *_ship.ShipDesign();
        for (int row = 0; row < hull.Rows; ++row)
            for (int column = 0; column < hull.Columns; ++column)
                for (const int kind : row % DeckHeight ? std::vector{passage} : std::vector{plate, wall})
                    if (const RoomDesign& design = *DesignOf(kind);
                        IsAllowedOneMore(kind) && _ship.CanPlaceIntoShip(design.Id, column, row))
                        Put(design, column, row);
    }

    void Arm() {
        constexpr int boiler = 5;
        int power = AllowedOf(boiler) * DesignOf(boiler)->MaxPowerGenerated * _grade.PowerOfGuns / 100;
        for (const std::vector<int>* kinds : {&_plan.Guns, &_hull.OtherGuns})
            for (bool isArmed = true; isArmed;) {
                isArmed = false;
                for (const int kind : *kinds) {
                    const RoomDesign* const design = DesignOf(kind);
                    if (!design || design->MaxSystemPower > power || !Add(kind)) continue;
                    power -= design->MaxSystemPower;
                    isArmed = true;
                }
            }
    }

    Character& Enlist(int designId, const std::vector<AILayout>& orders) {
        Character& member = Hire(_player, Found(CharacterDesign::FindById(designId), "There is no such crew."));
        member.GrowTo(_hull.CrewLevel);
        member.PreviousCharacterLayoutJson->AILayouts = orders;
        return member;
    }

    // Where the crew stands, in the order in which it is filled: somebody mends each gun and each boiler, then the guns
    // get more hands, somebody mends the greenhouse, then come all other rooms. Two cells hold air for one.
    std::vector<int> Posts() const {
        std::vector<int> posts;
        const auto fill = [&](int place, auto... types) {
            for (const RoomType type : {types...})
                for (const std::shared_ptr<Room>& room : Each(_ship.Rooms))
                    if (room->RoomType() == type && place < room->Design().Columns * room->Design().Rows / 2)
                        posts.push_back(room->Id);
        };
        fill(0, RoomType::Weapon, RoomType::Reactor);
        fill(1, RoomType::Weapon);
        fill(2, RoomType::Weapon);
        fill(0, RoomType::Oxygen);
        for (int place = 0; place < 4; ++place)
            for (const std::shared_ptr<Room>& room : Each(_ship.Rooms)) {
                const RoomDesign& design = room->Design();
                if (design.MaxSystemPower > 0 && place < design.Columns * design.Rows / 2 &&
                    room->RoomType() != RoomType::Teleport && std::ranges::count(posts, room->Id) <= place)
                    posts.push_back(room->Id);
            }
        return posts;
    }

    // As many as there are beds and posts. Boarders wait at the side door.
    void Man() {
        int beds = _ship.CrewCapacity();
        for (const std::shared_ptr<Room>& room : Each(_ship.Rooms))
            if (room->RoomType() == RoomType::Teleport)
                for (const int designId : _plan.Boarders) {
                    _ship.MoveCharacterLayout(0, room->Id, Enlist(designId, _opponents.BoarderOrders).Id);
                    --beds;
                }
        size_t next = 0;
        for (const int post : Posts())
            if (beds-- > 0)
                _ship.MoveCharacterLayout(
                    0, post, Enlist(_opponents.Crew[next++ % _opponents.Crew.size()], _opponents.CrewOrders).Id);
        const auto& crew = Each(_ship.Characters);
        if (!crew.empty()) Promote(*crew[static_cast<size_t>(_player.Id()) % crew.size()]);
    }

    // Anybody commands. Others see that face, so it is like no other.
    void Promote(Character& member) {
        constexpr int captain = 2;
        member.Flags |= captain;
        const GenderType gender = _player.Id() % 2 ? GenderType::Female : GenderType::Male;
        for (const CharacterTraitType type : Core::EnumValues<CharacterTraitType>()) {
            CharacterDesignTraitHelper::Traits offered;
            for (const CharacterTraitDesign* trait : CharacterTraitDesign::AllDesignsList())
                if (trait->CharacterTraitType == type && CharacterDesignTraitHelper::IsOffered(*trait, gender))
                    offered.push_back(trait);
            if (!offered.empty())
                CharacterDesignTraitHelper::InsertToCharacterLookJson(*member.CharacterLookJson,
                                                                      *Core::Random::Any().OneOf(offered));
        }
    }

    Player& _player;
    Ship& _ship;
    const Opponents& _opponents;
    const OpponentPlan& _plan;
    const OpponentHull& _hull;
    const OpponentGrade& _grade;
    int _shaft = 0;  // its column
    std::vector<Wing> _wings;
};

}  // namespace

void Outfit(Player& player, const Opponents& opponents, const OpponentPlan& plan, const OpponentHull& hull,
            const OpponentGrade& grade) {
    ClearShip(player);
    Ship& ship = player.Touch(player.Ship());
    ship.SetShipDesign(Found(ShipDesign::FindById(hull.ShipDesignId), "There is no such hull."));
    player.Touch(player.User()).CurrentShipDesignId = hull.ShipDesignId;
    auto layout = std::make_shared<ShipLayout>();
    layout->Name = plan.Name;
    layout->ShipDesignId = hull.ShipDesignId;
    layout->CurrentShipSkinDesignId = plan.Paint;
    player.Add(layout);
    ship.SetActiveLayout(layout);
    Shipyard(player, opponents, plan, hull, grade).Build();
    for (const CurrencyItem& currency : CurrencyItems) StackOf(player, currency.DesignId);  // also of nothing
    StackOf(player, Constant::MINERAL_ITEM_DESIGN_ID).Quantity = hull.Minerals;
    StackOf(player, Constant::GAS_ITEM_DESIGN_ID).Quantity = hull.Gas;
    ship.Hp = ship.FullHp();
    ship.UpdateDate = Core::Clock::UtcNow();
    player.Touch(*layout);
}

}  // namespace LocalServer
