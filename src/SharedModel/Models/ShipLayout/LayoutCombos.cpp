#include "SharedModel/Models/ShipLayout/LayoutCombos.h"

#include <algorithm>
#include <span>

#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

// A combo design names the rooms that gain by its tag 1 and what they must stand beside by its tag 2: rooms, the hull's
// edge ("space") or free cells ("none"). The search below takes a room, walks over the designs that concern it, and
// keeps each place at which the room would fit and complete a combo.
namespace SharedModel {

static constexpr std::string_view Edge = "space", FreeCells = "none", Armor = "armor";

namespace {

struct Block {
    int Row, Column, Rows, Columns;

    bool Contains(GridCell cell) const {
        return cell.Row >= Row && cell.Row < Row + Rows && cell.Column >= Column && cell.Column < Column + Columns;
    }
    bool Touches(const Block& other) const {
        return Row < other.Row + other.Rows && other.Row < Row + Rows && Column < other.Column + other.Columns &&
               other.Column < Column + Columns;
    }
    std::vector<GridCell> Cells() const { return LayoutRecord::BuildLayoutCoordinates(Row, Column, Rows, Columns); }
};

// The cells of the hull, free or taken.
class Grid {
public:
    Grid(const ShipDesign& hull, const std::vector<GridCell>& used) {
        const std::vector<GridCell> cells = hull.LayoutCoordinates();
        for (GridCell cell : cells) Rows = std::max(Rows, cell.Row + 1), Columns = std::max(Columns, cell.Column + 1);
        _cells.resize(static_cast<size_t>(Rows) * Columns, Outside);
        for (GridCell cell : cells) _cells[At(cell)] = Free;
        for (GridCell cell : used)
            if (IsHull(cell)) _cells[At(cell)] = Taken;
    }
    bool IsHull(GridCell cell) const { return StateOf(cell) != Outside; }
    bool IsFree(GridCell cell) const { return StateOf(cell) == Free; }
    bool Fits(const Block& block, ActivationType activation) const {
        for (int row = block.Row; row < block.Row + block.Rows; ++row)
            for (int column = block.Column; column < block.Column + block.Columns; ++column)
                if (!(activation == ActivationType::Any ? IsHull({row, column}) : IsFree({row, column}))) return false;
        return true;
    }

    int Rows = 0, Columns = 0;

private:
    enum State : char { Outside, Free, Taken };
    size_t At(GridCell cell) const { return static_cast<size_t>(cell.Row) * Columns + cell.Column; }
    State StateOf(GridCell cell) const {
        const bool isInside = cell.Row >= 0 && cell.Row < Rows && cell.Column >= 0 && cell.Column < Columns;
        return isInside ? _cells[At(cell)] : Outside;
    }
    std::vector<State> _cells;
};

class ComboSearch {
public:
    ComboSearch(const LayoutRecord& layout, const Room& room, const List<Room>& rooms,
                std::optional<Block> footprint = {})
        : _layout(layout), _room(room), _size(room.Design()), _rooms(rooms), _footprint(footprint) {}

    // The combos by which the room gains.
    void FindGains(bool exceptOwnTriggers) {
        for (const RoomComboDesign* combo : RoomComboDesign::AllDesignsList()) {
            if (!IsFor(*combo, _size.Tags, exceptOwnTriggers)) continue;
            if (!NeedsRoom(*combo)) FindPlacesWithoutTrigger(*combo);
            else
                for (const std::shared_ptr<Room>& other : Each(_rooms))
                    if (combo->IsRoomTag2Contained(other->Design().Tags)) AddNeighbours(*combo, *other, false);
        }
    }

    // The combos by which others gain from the room.
    void FindTriggers() {
        for (const RoomComboDesign* combo : RoomComboDesign::AllDesignsList()) {
            if (!combo->IsRoomTag2Contained(_size.Tags)) continue;
            if (!NeedsRoom(*combo) && !combo->IsRoomTag1Contained(_size.Tags)) continue;
            for (const std::shared_ptr<Room>& other : Each(_rooms))
                if (IsFor(*combo, other->Design().Tags, false)) AddNeighbours(*combo, *other, true);
        }
    }

    LayoutCombos::Highlights Found;

private:
    static bool NeedsRoom(const RoomComboDesign& combo) {
        return !combo.IsRoomTag2Contained(Edge) && !combo.IsRoomTag2Contained(FreeCells);
    }
    // Combos for all rooms leave out those that trigger them.
    static bool IsFor(const RoomComboDesign& combo, const Text& tags, bool exceptTriggers) {
        const bool isNamed = combo.IsRoomTag1Contained(tags);
        if (!isNamed && !combo.IsRoomTag1Contained(RoomTags::AllRoom)) return false;
        return (isNamed && !exceptTriggers) || !combo.IsRoomTag2Contained(tags);
    }

    // Most rooms have no combo anywhere near, and then nobody needs the grid.
    const Grid& Cells() { return _grid ? *_grid : _grid.emplace(MakeGrid(_room.Id)); }
    Grid MakeGrid(int ignoreRoomId) const {
        return Grid(OrBlank(_layout.ShipDesign()), _layout.BuildUsedLayout(ignoreRoomId, _rooms));
    }

    // Steps from the other room to this one, which then has the other one on its left, right, top, bottom or corners.
    static std::span<const GridCell> StepsFor(DirectionType direction) {
        static constexpr GridCell steps[] = {{0, 1}, {0, -1}, {1, 0}, {-1, 0}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};
        const std::span<const GridCell> all(steps);
        switch (direction) {
            case DirectionType::LEFT: return all.subspan(0, 1);
            case DirectionType::RIGHT: return all.subspan(1, 1);
            case DirectionType::LEFT_AND_RIGHT: return all.subspan(0, 2);
            case DirectionType::TOP: return all.subspan(2, 1);
            case DirectionType::BOTTOM: return all.subspan(3, 1);
            case DirectionType::TOP_AND_BOTTOM: return all.subspan(2, 2);
            case DirectionType::PLUS: return all.subspan(0, 4);
            case DirectionType::EDGE_OR_CROSS: return all.subspan(4, 4);
            case DirectionType::ALL_DIRECTION: return all;
            default: return {};
        }
    }

    void AddNeighbours(const RoomComboDesign& combo, const Room& other, bool isTrigger) {
        const RoomLayout* const place = _layout.GetRoomLayout(other.Id);
        if (!place) return;
        const RoomDesign& size = other.Design();
        const RoomDesign& stride = isTrigger ? _size : size;
        const bool byCell = combo.ActivationType == ActivationType::Any;
        const int rows = byCell ? 1 : stride.Rows, columns = byCell ? 1 : stride.Columns;
        for (GridCell step : StepsFor(combo.DirectionType)) {
            if (isTrigger) step = {-step.Row, -step.Column};
            const int down = step.Column ? std::min(rows, 2) : rows;  // less where only the corners meet
            const Block block{place->Row + step.Row * down, place->Column + step.Column * columns, size.Rows,
                              size.Columns};
            Add(combo, block, *place, size, other.Id, isTrigger);
        }
    }

    // The hull's edge and free cells are no room that triggers the combo; the room itself stands for it. Combos for all
    // rooms do not know them.
    void FindPlacesWithoutTrigger(const RoomComboDesign& combo) {
        if (!combo.IsRoomTag1Contained(_size.Tags)) return;
        const bool isEdge = combo.IsRoomTag2Contained(Edge);
        const auto find = [&](const Room& partner) {
            static const RoomLayout nowhere;
            const RoomLayout* const place = _layout.GetRoomLayout(partner.Id);
            isEdge ? AddEdges(combo, place ? *place : nowhere) : AddFreeCells(combo, place ? *place : nowhere);
        };
        find(_room);
        for (const std::shared_ptr<Room>& partner : Each(_rooms))
            if (partner->Id == _room.Id || combo.IsRoomTag2Contained(partner->Design().Tags)) find(*partner);
    }

    void AddEdges(const RoomComboDesign& combo, const RoomLayout& place) {
        enum Side { Right, Left, Top, Bottom };
        static constexpr Side sides[] = {Right, Left, Top, Bottom};
        const auto [first, count] = [&]() -> std::pair<int, int> {
            switch (combo.DirectionType) {
                case DirectionType::RIGHT: return {0, 1};
                case DirectionType::LEFT: return {1, 1};
                case DirectionType::LEFT_AND_RIGHT: return {0, 2};
                case DirectionType::TOP: return {2, 1};
                case DirectionType::BOTTOM: return {3, 1};
                case DirectionType::TOP_AND_BOTTOM: return {2, 2};
                case DirectionType::PLUS: return {0, 4};
                default: return {0, 0};
            }
        }();
        const bool isOneFlank = count == 1 && first < 2;
        for (Side side : std::span(sides).subspan(first, count)) {
            const bool isFlank = side == Right || side == Left, fromEnd = side == Right || side == Bottom;
            const std::vector<GridCell> edge = EdgeCells(isFlank, fromEnd);
            for (size_t i = 0; i < edge.size(); ++i) {
                Block block{edge[i].Row, edge[i].Column, _size.Rows, _size.Columns};
                if (side == Right) block.Column -= _size.Columns - 1;
                if (side == Bottom) block.Row -= _size.Rows - 1;
                // Where the last row ends elsewhere than the one above, the room stands a row higher.
                const int before = i ? edge[i - 1].Column : OutermostColumn(edge, fromEnd);
                if (isOneFlank && i + 1 == edge.size() && edge[i].Column != before) --block.Row;
                Add(combo, block, place, _size, {}, false);
            }
        }
    }
    static int OutermostColumn(const std::vector<GridCell>& edge, bool isGreatest) {
        const auto [least, greatest] = std::ranges::minmax_element(edge, {}, &GridCell::Column);
        return isGreatest ? greatest->Column : least->Column;
    }
    // The first or last cell of the hull in each row, or in each column.
    std::vector<GridCell> EdgeCells(bool ofRows, bool fromEnd) {
        std::vector<GridCell> edge;
        const int lines = ofRows ? Cells().Rows : Cells().Columns, length = ofRows ? Cells().Columns : Cells().Rows;
        for (int line = 0; line < lines; ++line)
            for (int i = 0; i < length; ++i) {
                const int at = fromEnd ? length - 1 - i : i;
                const GridCell cell = ofRows ? GridCell{line, at} : GridCell{at, line};
                if (!Cells().IsHull(cell)) continue;
                edge.push_back(cell);
                break;
            }
        return edge;
    }

    void AddFreeCells(const RoomComboDesign& combo, const RoomLayout& place) {
        // Where the room stands within a block that is one row or one column larger: the free cells are on its left,
        // right, top or bottom. For all four sides together the rule looks only at the block with one more row.
        static constexpr GridCell corners[] = {{0, 1}, {0, 0}, {1, 0}, {0, 0}, {0, 1}, {0, 0}};
        const auto [first, count, isWider] = [&]() -> std::tuple<int, int, bool> {
            switch (combo.DirectionType) {
                case DirectionType::LEFT: return {0, 1, true};
                case DirectionType::RIGHT: return {1, 1, true};
                case DirectionType::LEFT_AND_RIGHT: return {0, 2, true};
                case DirectionType::TOP: return {2, 1, false};
                case DirectionType::BOTTOM: return {3, 1, false};
                case DirectionType::TOP_AND_BOTTOM: return {2, 2, false};
                case DirectionType::PLUS: return {2, 4, false};
                default: return {0, 0, false};
            }
        }();
        if (!count || !combo.ActivationType) return;
        std::optional<Grid> withoutPartner;
        const Grid& grid = place.Id == _room.Id ? Cells() : withoutPartner.emplace(MakeGrid(place.Id));
        for (int row = 0; row < grid.Rows; ++row)
            for (int column = 0; column < grid.Columns; ++column) {
                const Block larger{row, column, _size.Rows + !isWider, _size.Columns + isWider};
                if (!IsInReach({row, column, _size.Rows + 1, _size.Columns + 1}) ||
                    !grid.Fits(larger, *combo.ActivationType))
                    continue;
                for (GridCell corner : std::span(corners).subspan(first, count))
                    Add(combo, {row + corner.Row, column + corner.Column, _size.Rows, _size.Columns}, place, _size, {},
                        false);
            }
    }

    bool IsInReach(const Block& block) const { return !_footprint || block.Touches(*_footprint); }

    void Add(const RoomComboDesign& combo, const Block& block, const RoomLayout& affected, const RoomDesign& trigger,
             std::optional<int> triggerRoomId, bool isTrigger) {
        // A room of one cell may stand on any cell of the block.
        if (_size.IsSingleGrid() && block.Rows * block.Columns > 1) {
            for (GridCell cell : block.Cells())
                Add(combo, {cell.Row, cell.Column, 1, 1}, affected, trigger, triggerRoomId, isTrigger);
            return;
        }
        if (!combo.ActivationType || !IsInReach(block) || !Cells().Fits(block, *combo.ActivationType)) return;
        ComboEffectHighlight& highlight = Found.emplace_back();
        highlight.RoomComboDesign = &combo;
        highlight.BonusValue = combo.BonusValue;
        highlight.Coordinates = block.Cells();
        std::erase_if(highlight.Coordinates, [&](GridCell cell) { return !Cells().IsFree(cell); });
        highlight.AffectedCoordinates =
            LayoutRecord::BuildLayoutCoordinates(affected.Row, affected.Column, trigger.Rows, trigger.Columns);
        highlight.TriggerRoomDesign = &trigger;
        highlight.TriggerRoomId = triggerRoomId;
        highlight.AffectedRoomId = affected.Id;
        highlight.IsRevert = isTrigger;
    }

    const LayoutRecord& _layout;
    const Room& _room;
    const RoomDesign& _size;
    const List<Room>& _rooms;
    std::optional<Block> _footprint;  // where the room is tried out; none for every place
    std::optional<Grid> _grid;
};

}  // namespace

static bool IsCompleteAt(const ComboEffectHighlight& highlight, const Block& footprint) {
    const auto isCovered = [&](GridCell cell) { return footprint.Contains(cell); };
    return highlight.RoomComboDesign->ActivationType == ActivationType::All
               ? std::ranges::all_of(highlight.Coordinates, isCovered)
               : std::ranges::any_of(highlight.Coordinates, isCovered);
}

static LayoutCombos::Highlights CombosAt(const LayoutRecord& layout, int row, int column, const Room& room,
                                         const List<Room>& rooms, bool onlyGains) {
    const RoomDesign& design = room.Design();
    const Block footprint{row, column, design.Rows, design.Columns};
    // A room that is tried out somewhere is no neighbour of itself.
    const List<Room> others = MakeList<Room>();
    std::ranges::copy_if(Each(rooms), std::back_inserter(*others),
                         [&](const auto& other) { return other->Id != room.Id; });
    ComboSearch search(layout, room, others, footprint);
    search.FindGains(onlyGains);
    if (!onlyGains) search.FindTriggers();
    std::erase_if(search.Found, [&](const auto& highlight) { return !IsCompleteAt(highlight, footprint); });

    // Whoever stands there already is meant.
    const RoomLayout* const present = layout.GetRoomLayoutFromCoordinate(row, column);
    const Room* const target = present && present->Id != room.Id ? FindById(others, present->Id) : &room;
    if (!target) return search.Found;
    const RoomDesign& size = target->Design();
    for (ComboEffectHighlight& highlight : search.Found) {
        if (highlight.IsRevert) highlight.TriggerRoomDesign = &size;
        else highlight.AffectedCoordinates = Block{row, column, size.Rows, size.Columns}.Cells();
        const RoomComboDesign& combo = *highlight.RoomComboDesign;
        if (combo.IsRoomTag1Contained(Armor) || combo.IsRoomTag2Contained(Armor))
            highlight.BonusValue = highlight.TriggerRoomDesign->Capacity;
    }
    return search.Found;
}

LayoutCombos::Highlights LayoutCombos::GetRoomComboLayoutHighlight(const Room& currentRoom,
                                                                   const List<Room>& roomsOnLayout) const {
    ComboSearch search(Self(), currentRoom, roomsOnLayout);
    search.FindGains(false);
    search.FindTriggers();
    return std::move(search.Found);
}

LayoutCombos::Highlights LayoutCombos::GetRoomComboAffectedHighlight(int row, int column, const Room& room,
                                                                     const List<Room>& roomsOnLayout) const {
    return CombosAt(Self(), row, column, room, roomsOnLayout, false);
}

OrderedMap<int, LayoutCombos::BonusTotals> LayoutCombos::GetTotalRoomComboAffected(
    int row, int column, const Room& room, const List<Room>& roomsOnLayout) const {
    OrderedMap<int, BonusTotals> totals;
    for (const ComboEffectHighlight& highlight : GetRoomComboAffectedHighlight(row, column, room, roomsOnLayout)) {
        const RoomLayout* receiver = nullptr;
        for (GridCell cell : highlight.AffectedCoordinates)
            if (!receiver) receiver = Self().GetRoomLayoutFromCoordinate(cell.Row, cell.Column);
        const int receiverId = receiver ? receiver->Id : room.Id;
        if (receiverId == room.Id || FindById(roomsOnLayout, receiverId))
            totals[receiverId][highlight.RoomComboDesign->BonusType] += highlight.BonusValue;
    }
    return totals;
}

LayoutCombos::Highlights LayoutCombos::GetActivatedRoomComboHighlightsByRoomId(const Room* room,
                                                                               const List<Room>& layoutRooms) const {
    const RoomLayout* const place = room ? Self().GetRoomLayout(room->Id) : nullptr;
    return place ? CombosAt(Self(), place->Row, place->Column, *room, layoutRooms, true) : Highlights();
}

LayoutCombos::BonusTotals LayoutCombos::GetActiveRoomComboTotal(const Highlights& highlights) {
    BonusTotals totals;
    for (const ComboEffectHighlight& highlight : highlights)
        totals[highlight.RoomComboDesign->BonusType] += highlight.BonusValue;
    return totals;
}

LayoutCombos::BonusTotals LayoutCombos::GetActiveRoomComboTotal(int roomId, const List<Room>& layoutRooms) const {
    return GetActiveRoomComboTotal(GetActivatedRoomComboHighlightsByRoomId(FindById(layoutRooms, roomId), layoutRooms));
}

}  // namespace SharedModel
