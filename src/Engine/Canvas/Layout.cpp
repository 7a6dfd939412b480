/*
 * Gives the rectangles of a canvas their sizes and places. CanvasLayout::Follow starts a pass when
 * the change count or the size of the canvas differs from the last time, and the pass goes down
 * the tree twice, first for widths and then for heights. At each object the fitters set its own
 * size before its group places the children, so a child finds its parent already measured. Wishes
 * are gathered the other way: RoomOf asks the components of an object, and a stack among them may
 * ask its children in turn.
 */
#include "Engine/Canvas/Layout.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

#include "Engine/Canvas/Sides.h"

namespace Engine {

DESCRIBE_COMPONENT(LayoutElement, Component)
    MEMBERS(IgnoresLayout, MinWidth, MinHeight, PreferredWidth, PreferredHeight, FlexibleWidth, FlexibleHeight,
            Priority)
END

DESCRIBE(Padding)
    MEMBERS(Left, Right, Top, Bottom)
END

DESCRIBE(LayoutGroup, Component)
    MEMBERS(Padding, Alignment)
END

DESCRIBE_COMPONENT(StackLayout, LayoutGroup)
    MEMBERS(Spacing, IsVertical, IsReversed, ControlsWidth, ControlsHeight, ExpandsWidth, ExpandsHeight)
END

DESCRIBE_COMPONENT(GridLayout, LayoutGroup)
    MEMBERS(CellSize, Spacing, FillsColumns, Columns, Rows)
END

DESCRIBE_COMPONENT(ContentFitter, Component)
    MEMBERS(Horizontal, Vertical)
END

DESCRIBE_COMPONENT(ParentFitter, Component)
    MEMBERS(Margin, Most)
END

DESCRIBE_COMPONENT(AspectFitter, Component)
    MEMBERS(Mode, Ratio)
END

Room LayoutElement::RoomFor(Axis axis) const {
    return axis == Axis::X ? Room{MinWidth, PreferredWidth, FlexibleWidth}
                           : Room{MinHeight, PreferredHeight, FlexibleHeight};
}

// Priority is settled separately for the least, preferred and flexible size. If a label prefers 80
// at priority 0 and a LayoutElement says 120 at priority 1, the result is 120, while a least width
// of -1 in that element leaves the label's own in force.
Room RoomOf(const Object& object, Axis axis) {
    Room total;
    // The highest priority that says something counts; among equals the largest.
    int priorities[3] = {INT32_MIN, INT32_MIN, INT32_MIN};
    for (const auto& component : object.Components()) {
        const auto* item = dynamic_cast<const ILayoutItem*>(component.get());
        if (!item || !component->IsEnabled()) continue;
        const Room room = item->RoomFor(axis);
        const int priority = item->LayoutPriority();
        const auto take = [&](int which, float& best, float value) {
            if (value < 0 || priority < priorities[which]) return;
            best = priority > priorities[which] ? value : std::max(best, value);
            priorities[which] = priority;
        };
        take(0, total.Min, room.Min);
        take(1, total.Preferred, room.Preferred);
        take(2, total.Flexible, room.Flexible);
    }
    // The preferred size is never below the least, which the sharing out in rows relies on.
    total.Preferred = std::max(total.Preferred, total.Min);
    return total;
}

std::vector<Object*> LayoutGroup::Items() const {
    std::vector<Engine::Object*> items;
    for (const auto& child : Object().Children()) {
        if (!child->IsActiveSelf() || !child->Placement().HasRectangle) continue;
        const LayoutElement* element = child->Get<LayoutElement>();
        if (!element || !element->IgnoresLayout) items.push_back(child.get());
    }
    return items;
}

float LayoutGroup::AlignmentAt(Axis axis) const {
    const int place = static_cast<int>(Alignment);
    // The alignments are numbered in rows of three, so MiddleRight, 5, gives 2 / 2 = 1 across and
    // 1 / 2 = 0.5 down. 0 is the left or upper end, 1 the other.
    return static_cast<float>(axis == Axis::X ? place % 3 : place / 3) / 2;
}

// Turns a distance from the upper left corner into anchors, pivot and position, for one axis only;
// the other axis keeps its values.
void LayoutGroup::Place(Engine::Object& item, Axis axis, float from, float size) {
    const Engine::Object& group = *item.Parent();
    // In a mirrored group the distance is counted from the right: in a width of 300, an item of 50
    // at 10 goes to 240.
    if (axis == Axis::X && IsMirrored(group)) from = group.Rectangle().Width - from - size;
    const int i = static_cast<int>(axis);
    Placement place = item.Placement();
    const float anchor = axis == Axis::X ? 0 : 1;
    const float pivot = place.Pivot[i];
    // Positions grow upwards while the distance grows downwards. An item 40 high at 10 with its
    // pivot in the middle stands at -30.
    const float position = axis == Axis::X ? from + size * pivot : -from - size * (1 - pivot);
    // An item that already stands there, but for a hundredth, is not written again.
    if (place.AnchorMin[i] == anchor && place.AnchorMax[i] == anchor && std::fabs(place.Size[i] - size) < 0.01f &&
        std::fabs(place.Position[i] - position) < 0.01f)
        return;
    place.AnchorMin[i] = place.AnchorMax[i] = anchor;
    place.Size[i] = size;
    place.Position[i] = position;
    item.SetPlacement(place);
}

static float SizeAt(const Object& item, Axis axis) {
    const Placement& place = item.Placement();
    const int i = static_cast<int>(axis);
    // Between parted anchors the stored size is only what is added to the stretch, so the real one
    // is read from the rectangle.
    return place.AnchorMin[i] == place.AnchorMax[i] ? place.Size[i] : item.Rectangle().Size()[i];
}

// ---- Rows and columns ----

Room StackLayout::RoomFor(Axis axis) const {
    const bool along = (axis == Axis::Y) == IsVertical;
    const bool controls = axis == Axis::X ? ControlsWidth : ControlsHeight;
    Room total;
    const auto items = Items();
    for (const Engine::Object* item : items) {
        const Room room = controls ? RoomOf(*item, axis) : Room{SizeAt(*item, axis), SizeAt(*item, axis), 0};
        // Along the stack sizes add up; across it the largest counts.
        const auto add = [&](float& sum, float part) { sum = along ? sum + part : std::max(sum, part); };
        add(total.Min, room.Min), add(total.Preferred, room.Preferred), add(total.Flexible, room.Flexible);
    }
    // Three items that want 40 each, with a spacing of 10 and a padding of 5 at both ends, come to
    // 150. An empty stack has no gaps, and the count less one would wrap round there.
    const float around =
        PaddingAt(axis) + (along && !items.empty() ? Spacing * static_cast<float>(items.size() - 1) : 0);
    total.Min += around, total.Preferred += around;
    return total;
}

// The size that none may exceed so that all together save so much.
static float LargestSize(const std::vector<Room>& rooms, float saving) {
    // Halves the range until the limit is close enough. Sizes of 100, 60 and 20 that must save 50
    // get a limit of 55, and the smallest stays whole. The lower end is returned because it saves
    // enough wherever that is possible; where the least sizes forbid it, the limit falls to about
    // 0 and each item keeps its least size.
    float low = 0, high = 0;
    for (const Room& room : rooms) high = std::max(high, room.Preferred);
    for (int i = 0; i < 24; ++i) {
        const float middle = (low + high) / 2;
        float saved = 0;
        for (const Room& room : rooms) saved += room.Preferred - std::max(std::min(room.Preferred, middle), room.Min);
        (saved < saving ? high : low) = middle;
    }
    return low;
}

void StackLayout::Arrange(Axis axis) {
    const bool along = (axis == Axis::Y) == IsVertical;
    const bool controls = axis == Axis::X ? ControlsWidth : ControlsHeight,
               expands = axis == Axis::X ? ExpandsWidth : ExpandsHeight;
    const float start = axis == Axis::X ? Padding.Left : Padding.Top;
    // Divides the present rectangle, so the stack's own size has to be settled before this call.
    const float inside = Object().Rectangle().Size()[static_cast<int>(axis)] - PaddingAt(axis);
    std::vector<Engine::Object*> items = Items();
    if (IsReversed) std::reverse(items.begin(), items.end());

    if (!along) {
        for (Engine::Object* item : items) {
            const Room room = RoomOf(*item, axis);
            const bool fills = expands || room.Flexible > 0;
            // Across the stack, an item whose size is not controlled keeps it, one that is
            // flexible or expanded fills the inside, and another gets what it prefers as far as
            // that fits.
            const float size = !controls ? SizeAt(*item, axis) : fills ? inside : std::min(room.Preferred, inside);
            Place(*item, axis, start + (inside - size) * AlignmentAt(axis), size);
        }
        return;
    }
    // Where there is too little room, the largest give way first, down to their least sizes, so that short texts stay
    // whole. What is left over goes to the flexible ones.
    std::vector<Room> rooms;
    // Stands in the same order as the items, reversed or not, since both are read by one index
    // below.
    for (const Engine::Object* item : items)
        rooms.push_back(controls ? RoomOf(*item, axis) : Room{SizeAt(*item, axis), SizeAt(*item, axis), 0});
    const Room total = RoomFor(axis);
    // The total of RoomFor includes the padding, so it is added back before the two are compared.
    const float available = inside + PaddingAt(axis);
    const float most = total.Preferred > available ? LargestSize(rooms, total.Preferred - available) : INFINITY;
    const float left = std::max(available - total.Preferred, 0.0f);
    const float flexible = expands ? std::max(total.Flexible, static_cast<float>(items.size())) : total.Flexible;
    // Alignment matters only while nobody takes what is left over; otherwise the items begin at
    // the padding.
    float at = start + (controls && flexible > 0 ? 0 : left * AlignmentAt(axis));
    for (size_t i = 0; i < items.size(); ++i) {
        const Room& room = rooms[i];
        // With 60 left over, flexible sizes of 1 and 2 get 20 and 40. Without flexible items the
        // share is 0, which also avoids a division by 0.
        const float share =
            !controls || flexible <= 0 ? 0 : (expands ? std::max(room.Flexible, 1.0f) : room.Flexible) / flexible;
        // The least size wins over the limit, so items may reach beyond the stack when even their
        // least sizes do not fit.
        const float size = std::max(std::min(room.Preferred, most), room.Min) + left * share;
        Place(*items[i], axis, at, size);
        at += size + Spacing;
    }
}

// ---- Grids ----

int GridLayout::CellsInLine() const {
    const int own = FillsColumns ? Rows : Columns, lines = FillsColumns ? Columns : Rows;
    if (own > 0) return own;
    // Rounded up, so that all items find a place: 7 items in 3 rows need 3 columns.
    if (lines > 0) return std::max(1, (static_cast<int>(Items().size()) + lines - 1) / lines);
    const int i = FillsColumns ? 1 : 0;
    const float inside = Object().Rectangle().Size()[i] - PaddingAt(FillsColumns ? Axis::Y : Axis::X);
    // One gap is added because a line has one gap fewer than cells: 320 wide with cells of 100 and
    // gaps of 10 gives 330 / 110 = 3. The hundredth keeps rounding from losing a cell that just
    // fits, and the divisor is kept from being 0.
    return std::max(1, static_cast<int>((inside + Spacing[i] + 0.01f) / std::max(CellSize[i] + Spacing[i], 1.0f)));
}

Room GridLayout::RoomFor(Axis axis) const {
    // A line is counted no longer than there are items, so a few of them do not ask for a whole
    // row.
    const int count = static_cast<int>(Items().size()), line = std::min(CellsInLine(), std::max(count, 1));
    const bool along = (axis == Axis::Y) == FillsColumns;
    const int cells = along ? line : (count + line - 1) / line;
    const int i = static_cast<int>(axis);
    const float size =
        PaddingAt(axis) + static_cast<float>(cells) * (CellSize[i] + Spacing[i]) - (cells ? Spacing[i] : 0);
    // Where neither count is fixed, a shorter line only makes more lines, so the least size along
    // it is 0.
    return {along && Columns == 0 && Rows == 0 ? 0 : size, size, 0};
}

void GridLayout::Arrange(Axis axis) {
    const int line = CellsInLine(), i = static_cast<int>(axis);
    const bool along = (axis == Axis::Y) == FillsColumns;
    const float start = axis == Axis::X ? Padding.Left : Padding.Top;
    const float left = Object().Rectangle().Size()[i] - RoomFor(axis).Preferred;
    int index = 0;
    for (Engine::Object* item : Items()) {
        const int cell = along ? index % line : index / line;
        Place(*item, axis,
              start + std::max(left, 0.0f) * AlignmentAt(axis) + static_cast<float>(cell) * (CellSize[i] + Spacing[i]),
              CellSize[i]);
        ++index;
    }
}

// ---- Fitters ----

static void SetSizeAt(Object& object, Axis axis, float wanted) {
    const int i = static_cast<int>(axis);
    Placement place = object.Placement();
    // What the anchors give without the stored size. A rectangle of 300 with a size of -20 has 320
    // from them, so a wish for 200 is stored as -120.
    const float stretched = object.Rectangle().Size()[i] - place.Size[i];
    if (std::fabs(place.Size[i] - (wanted - stretched)) < 0.01f) return;
    place.Size[i] = wanted - stretched;
    object.SetPlacement(place);
}

// For each axis the content goes first; the parent is asked only where the ContentFitter leaves
// that axis free or is absent.
static void Fit(Object& object, Axis axis) {
    const int i = static_cast<int>(axis);
    const ContentFitter* content = object.Get<ContentFitter>();
    const FitMode mode = !content ? FitMode::Free : axis == Axis::X ? content->Horizontal : content->Vertical;
    if (mode != FitMode::Free) {
        const Room room = RoomOf(object, axis);
        return SetSizeAt(object, axis, mode == FitMode::Min ? room.Min : room.Preferred);
    }
    const ParentFitter* fitter = object.Get<ParentFitter>();
    if (!fitter || !object.Parent()) return;
    // The margin counts at both ends, and one wider than the parent gives 0 instead of a negative
    // size.
    const float room = std::max(object.Parent()->Rectangle().Size()[i] - 2 * fitter->Margin[i], 0.0f);
    SetSizeAt(object, axis, fitter->Most[i] > 0 ? std::min(room, fitter->Most[i]) : room);
}

void AspectFitter::Fit() {
    if (Ratio <= 0) return;
    const Vector2 own = Object().Rectangle().Size();
    Vector2 size = own;
    if (Mode == AspectMode::WidthControlsHeight) size.y = own.x / Ratio;
    else if (Mode == AspectMode::HeightControlsWidth) size.x = own.y * Ratio;
    else if (Object().Parent()) {
        const Vector2 parent = Object().Parent()->Rectangle().Size();
        const bool isWider = parent.x / std::max(parent.y, 1e-6f) > Ratio;
        // In a parent of 200 by 100 with a ratio of 1, FitInParent follows the height and gives
        // 100 by 100, EnvelopeParent follows the width and gives 200 by 200.
        const bool heightCounts = isWider == (Mode == AspectMode::FitInParent);
        size = heightCounts ? Vector2(parent.y * Ratio, parent.y) : Vector2(parent.x, parent.x / Ratio);
    }
    // Only the difference is added, so that what comes from the anchors is not counted twice.
    if (glm::length(size - own) > 0.01f) Object().SetSize(Object().Placement().Size + size - own);
}

// Most components leave rectangles alone. Their classes are remembered: to cast each of them in each frame would cost
// more than all the rest.
static bool LaysOut(const std::unique_ptr<Component>& component) {
    static std::unordered_map<const ComponentClass*, bool> known;
    // The answer is worked out from the first component of a class and then holds for all others
    // of it.
    const auto [place, isNew] = known.try_emplace(&component->Class());
    if (isNew) {
        const Component* const first = component.get();
        place->second = dynamic_cast<const LayoutGroup*>(first) || dynamic_cast<const ContentFitter*>(first) ||
                        dynamic_cast<const ParentFitter*>(first) || dynamic_cast<const AspectFitter*>(first);
    }
    return place->second;
}

// Widths come first, from the top down, since heights of texts follow from them.
static void LayOut(Object& object, Axis axis) {
    // An inactive object is left out with all that lies below it.
    if (!object.IsActive()) return;
    if (std::ranges::any_of(object.Components(), LaysOut)) {
        // The order matters: the ratio works on the size just fitted, and the group then divides
        // the final one among the children.
        Fit(object, axis);
        if (AspectFitter* aspect = object.Get<AspectFitter>(); aspect && aspect->IsEnabled()) aspect->Fit();
        if (LayoutGroup* group = object.Get<LayoutGroup>(); group && group->IsEnabled()) group->Arrange(axis);
    }
    for (const auto& child : object.Children()) LayOut(*child, axis);
}

void LayOut(Object& root) {
    LayOut(root, Axis::X);
    LayOut(root, Axis::Y);
}

void CanvasLayout::Follow(Object& canvas) {
    const int64_t change = canvas.LayoutChange();
    const Vector2 size = canvas.Rectangle().Size();  // of one in the world, it may follow from what lies on no canvas
    if (change == _change && size == _size) return;
    // The values from before the pass are kept, so if the pass itself moves the count, the next
    // call lays out once more.
    _change = change, _size = size;
    LayOut(canvas);
}

}  // namespace Engine
