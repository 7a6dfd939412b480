/*
 * Builds one picture and one list of triangles from what the slots wear. The constructor runs it
 * all: Collect picks pictures from the atlases in drawing order, Pack copies them into a common
 * picture, then RowOf finds the frames that carry each part and Cut makes its triangles. Pack has
 * to come before Cut, which reads the places that Pack gave out. While a worn atlas still owes its
 * first pictures, Collect hands on nothing and the sheet stays empty; IsOutdated tells when a new
 * one is needed.
 */
#include "Engine/Figures/FigureSheet.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/mat3x3.hpp>

#include "Engine/Render/Atlas.h"

namespace Engine {

// The textures of all figures. Those that are forgotten live on for as long as somebody wears them.
static TexturePages& Pages() {
    static TexturePages pages(2);
    return pages;
}

static float SizeFor(float pixelsPerUnit) { return Drawing::SizeFor(pixelsPerUnit, Drawing::Parts::SmallGroups); }

// Lives only while the constructor runs: Picture points into the sheets of an atlas, Hangs into
// the skeleton's data. Size and Corner are 0 until Pack fills them in.
struct FigureSheet::Part {
    int Slot;
    uint8_t Look;
    const Sheet* Picture;
    Engine::Color Color;
    const TrailRow* Hangs;          // null for what lies on its bone
    glm::ivec2 Size{0}, Corner{0};  // in the common picture, with a clear edge
};

// FrameCount starts with the rig's frames and one for the floor; RowOf adds those of the trails.
// The count of changes is taken before the pictures are asked for, so that a change counted
// meanwhile still outdates a sheet that is not final.
FigureSheet::FigureSheet(const SkeletonData& data, std::span<const SlotState> slots, std::span<const int> order,
                         float pixelsPerUnit)
    : FrameCount(static_cast<int>(data.Rig().Rest().size()) + 1),
      Looks(slots.size()),
      _wanted(SizeFor(pixelsPerUnit)),
      _changes(Drawing::Changes()) {
    std::vector<Part> parts;
    Collect(data, slots, order, parts);
    if (!parts.empty()) Pack(parts);
    for (const Part& part : parts) Cut(part, RowOf(data, part));
}

bool FigureSheet::IsOutdated(float pixelsPerUnit) const {
    return _wanted != SizeFor(pixelsPerUnit) || (!_isFinal && _changes != Drawing::Changes());
}

// Afterwards IsOutdated answers here as it does for the waiting sheet, while picture and triangles
// stay those of this one.
void FigureSheet::StandInFor(const FigureSheet& waiting) {
    _wanted = waiting._wanted, _changes = waiting._changes, _isFinal = false;
}

// ---- What is worn ----

void FigureSheet::Collect(const SkeletonData& data, std::span<const SlotState> slots, std::span<const int> order,
                          std::vector<Part>& parts) {
    // A trail is filed under the slot it hangs behind, which may come earlier or later in the
    // order; so all are gathered first and joined below.
    std::vector<std::vector<Part>> trails(slots.size()), own(slots.size());
    bool isWaiting = false;  // all are asked for, also when the first one is not there yet
    for (const int slot : order) {
        const Attachment* const worn = slots[slot].Attachment.get();
        if (!worn || !worn->Atlas) continue;
        const std::vector<Sheet>& sheets = worn->Atlas->Sheets(_wanted);
        if (!worn->Atlas->IsDrawn(_wanted)) _isFinal = false;
        isWaiting |= sheets.empty() && !worn->Atlas->IsDrawn(_wanted);
        for (const Sheet& sheet : sheets) {
            if (!sheet.Name.starts_with(worn->Region)) continue;
            std::string_view ending = std::string_view(sheet.Name).substr(worn->Region.size());
            // For a Region "hand", the names "hand" and "hand-fist" belong to it, "handle" does
            // not.
            if (!ending.empty() && ending.front() != '-') continue;
            ending.remove_prefix(std::min<size_t>(1, ending.size()));
            const TrailRow* const hangs = data.Trails.Find(std::string(ending));
            const int look = hangs ? Always : data.Channels().FindWord(ending);
            if (!ending.empty() && look == 0) continue;  // no movement asks for it
            // One bit for each look, so it has to be below 64 here; trails carry Always, 255, and
            // must not get this far.
            if (!hangs) Looks[slot] |= uint64_t{1} << look;
            (hangs ? trails[data.Slots[slot].Behind] : own[slot])
                .push_back({slot, static_cast<uint8_t>(look), &sheet, slots[slot].Color, hangs});
        }
    }
    if (isWaiting) return;
    for (const int slot : order)
        for (const auto* list : {&trails[slot], &own[slot]}) parts.insert(parts.end(), list->begin(), list->end());
}

// ---- One picture ----

// Around every part there is room for a line, in pixels.
int FigureSheet::Edge() const { return std::max(1, static_cast<int>(std::ceil(_wanted * 0.35f))); }

// Turns the hue, then multiplies saturation and brightness; what is equally bright stays so.
static glm::mat3 Recolouring(Color color) {
    const float angle = color.R * 2 * static_cast<float>(M_PI), cos = std::cos(angle), sin = std::sin(angle);
    const Vector3 light(0.213f, 0.715f, 0.072f);
    const glm::mat3 gray(Vector3(light.x), Vector3(light.y), Vector3(light.z)), one(1);
    const glm::mat3 turn(Vector3(-0.213f, 0.143f, -0.787f), Vector3(-0.715f, 0.140f, 0.715f),
                         Vector3(0.928f, -0.283f, 0.072f));
    const glm::mat3 hue = gray + (one - gray) * cos + turn * sin;
    // Applied from right to left: hue, saturation, brightness. A saturation of 0 leaves only gray.
    return (gray + (one - gray) * color.G) * hue * color.B;
}

Color Recoloured(Color color, Color change) {
    const Vector3 result = glm::clamp(Recolouring(change) * Vector3(color.R, color.G, color.B), 0.0f, 1.0f);
    return {result.r, result.g, result.b, color.A};
}

// Width and height include the edge on both sides; toWidth is the row length of the common
// picture, where "to" points at the part's first pixel.
static void Copy(const Sheet& sheet, Color color, int edge, uint8_t* to, int width, int height, int toWidth) {
    const Texture& texture = *sheet.Sprite->Texture;
    const Vector2 size(texture.Width, texture.Height);
    const glm::ivec2 corner(sheet.Sprite->Uv.Min() * size + 0.5f);
    const bool isPlain = color.R == std::floor(color.R) && color.G == 1 && color.B == 1;
    const glm::mat3 recolour = Recolouring(color);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // The clear edge has the colours beside it, so that parts fade out softly however they are turned.
            const int fromX = std::clamp(x - edge, 0, width - 1 - 2 * edge),
                      fromY = std::clamp(y - edge, 0, height - 1 - 2 * edge);
            // With an edge of 2 and a width of 10, x = 0 reads column 0 and x = 9 reads column 5;
            // both were clamped, so both are edge.
            const bool isEdge = fromX != x - edge || fromY != y - edge;
            const uint8_t* from =
                &texture.Pixels[(static_cast<size_t>(corner.y + fromY) * texture.Width + corner.x + fromX) * 4];
            uint8_t* const pixel = to + (static_cast<size_t>(y) * toWidth + x) * 4;
            std::copy_n(from, 3, pixel);
            if (!isPlain) {
                const Vector3 part = recolour * Vector3(from[0], from[1], from[2]);
                for (int i = 0; i < 3; ++i) pixel[i] = static_cast<uint8_t>(std::clamp(part[i] + 0.5f, 0.0f, 255.0f));
            }
            pixel[3] = isEdge ? 0 : from[3];
        }
}

// In rows, the highest first: the parts of a figure leave few holes that way.
void FigureSheet::Pack(std::vector<Part>& parts) {
    // Pointers are sorted, so parts keep their drawing order, which Pieces take over; the vector
    // must not grow while they are in use.
    std::vector<Part*> sorted;
    int area = 0, widest = 0;
    for (Part& part : parts) {
        part.Size = glm::ivec2(part.Picture->Sprite->PixelSize) + 2 * Edge();
        area += part.Size.x * part.Size.y, widest = std::max(widest, part.Size.x);
        sorted.push_back(&part);
    }
    std::ranges::stable_sort(sorted, [](const Part* a, const Part* b) { return a->Size.y > b->Size.y; });
    // About a square, a tenth wider: an area of 10000 gives some 110 pixels, plus the clear
    // column. It is never narrower than the widest part, so each part fits into a new row.
    const int width = 1 + std::max(widest, static_cast<int>(std::sqrt(static_cast<float>(area)) * 1.1f));
    // The first column stays clear: a place left of the picture would count as plain colour.
    glm::ivec2 at(1, 0);
    int height = 0;
    for (Part* part : sorted) {
        if (at.x + part->Size.x > width) at = {1, height};
        part->Corner = at;
        at.x += part->Size.x;
        height = std::max(height, at.y + part->Size.y);
    }
    std::vector<uint8_t> pixels(static_cast<size_t>(width) * height * 4);
    for (const Part& part : parts)
        Copy(*part.Picture, part.Color, Edge(),
             &pixels[(static_cast<size_t>(part.Corner.y) * width + part.Corner.x) * 4], part.Size.x, part.Size.y,
             width);
    const std::shared_ptr<Sprite> sprite = Pages().Add("figure", width, height, pixels);
    Texture = sprite->Texture;
    _place = sprite->Uv;
    _size = {width, height};
}

// ---- Triangles ----

namespace {

// The part of a polygon where side(point) is not below 0.
template <class Side>
std::vector<Vector2> Clipped(const std::vector<Vector2>& polygon, Side side) {
    // Walks round the polygon and adds a point where an edge crosses the line: sides of 1 and -3
    // cross a quarter of the way. A corner exactly on the line is kept once, without a second
    // point.
    std::vector<Vector2> result;
    for (size_t i = 0; i < polygon.size(); ++i) {
        const Vector2 a = polygon[i], b = polygon[(i + 1) % polygon.size()];
        const float atA = side(a), atB = side(b);
        if (atA >= 0) result.push_back(a);
        if ((atA > 0 && atB < 0) || (atA < 0 && atB > 0)) result.push_back(glm::mix(a, b, atA / (atA - atB)));
    }
    return result;
}

}  // namespace

// The frames that carry a part: those of its bone, or new ones for what hangs from it.
FigureSheet::Row FigureSheet::RowOf(const SkeletonData& data, const Part& part) {
    const std::vector<Vector2>& rest = data.Rig().Rest();
    const Rig::Carrier* const on = data.Slots[part.Slot].On;
    Row row{static_cast<int>(rest.size()), {Vector2(0)}};  // the floor
    if (on) row = {on->First, {rest.begin() + on->First, rest.begin() + on->First + on->Count}};
    if (!part.Hangs) return row;

    const Vector2 pivot = part.Picture->Pivot;
    const auto nearest =
        std::ranges::min_element(row.Rest, {}, [&](Vector2 frame) { return glm::distance(frame, pivot); });
    const int bones = part.Hangs->Bones;
    // Pivot to centre is half the length, so the bones share twice that: from 10 to a centre of 7
    // with 3 bones, frames stand at 10, 8, 6 and 4. Bones must not be 0.
    const Vector2 way = (part.Picture->Place.Center() - pivot) * (2 / static_cast<float>(bones));
    Trails.push_back({row.First + static_cast<int>(nearest - row.Rest.begin()), FrameCount, bones, pivot - *nearest,
                      way, part.Hangs->Stiff, part.Hangs->Weight});
    // Three bones need four frames, one for each end: a FrameCount of 20 gives 20 to 23 and
    // becomes 24. The trail above has to be stored first, while FrameCount is still its first
    // frame.
    Row hanging{std::exchange(FrameCount, FrameCount + bones + 1), {}};
    for (int i = 0; i <= bones; ++i) hanging.Rest.push_back(pivot + way * static_cast<float>(i));
    return hanging;
}

// A part is cut across wherever the next frame begins; the corners on the cut go with that frame.
void FigureSheet::Cut(const Part& part, const Row& row) {
    const Rectangle& place = part.Picture->Place;
    const Vector2 edge = place.Size() / part.Picture->Sprite->PixelSize * static_cast<float>(Edge());
    const Vector2 min = place.Min() - edge, max = place.Max() + edge, size = max - min;
    const Vector2 way = row.Rest.size() > 1 ? row.Rest.back() - row.Rest.front() : Vector2(0, 1);
    const auto distance = [&](Vector2 from, Vector2 to) { return glm::dot(to - from, way); };

    const size_t firstCorner = Corners.size(), firstIndex = Indices.size();
    const auto corner = [&](Vector2 point) {
        // Slices share the corners on their common cut; only this piece is searched, since indices
        // count from its first corner.
        for (size_t i = firstCorner; i < Corners.size(); ++i)
            if (NearlyEqual(Corners[i].Rest, point)) return static_cast<uint32_t>(i - firstCorner);
        const auto frame =
            std::ranges::min_element(row.Rest, {}, [&](Vector2 other) { return std::abs(distance(other, point)); });
        const Vector2 inside = (point - min) / size;
        // Upwards in the figure is downwards in the picture, hence 1 - inside.y.
        const Vector2 pixel = Vector2(part.Corner) + Vector2(inside.x, 1 - inside.y) * Vector2(part.Size);
        Corners.push_back({row.First + static_cast<int>(frame - row.Rest.begin()), point - *frame,
                           _place.Min() + pixel / _size * _place.Size(), point});
        return static_cast<uint32_t>(Corners.size() - 1 - firstCorner);
    };
    // Three frames make four slices: before the first, two between, and after the last. One frame
    // makes a single, uncut slice.
    const size_t cuts = row.Rest.size() > 1 ? row.Rest.size() : 0;
    for (size_t i = 0; i <= cuts; ++i) {
        std::vector<Vector2> slice{min, {min.x, max.y}, max, {max.x, min.y}};
        if (i > 0) slice = Clipped(slice, [&](Vector2 point) { return distance(row.Rest[i - 1], point); });
        if (i < cuts) slice = Clipped(slice, [&](Vector2 point) { return distance(point, row.Rest[i]); });
        // A fan from the first point: four points give 0, 1, 2 and 0, 2, 3. A slice that was
        // clipped away gives nothing.
        for (size_t k = 2; k < slice.size(); ++k)
            for (const size_t j : {size_t{0}, k - 1, k}) Indices.push_back(corner(slice[j]));
    }
    Pieces.push_back({.Slot = part.Slot,
                      .Look = part.Look,
                      .Center = (min + max) / 2.0f,
                      .HalfSize = size / 2.0f,
                      .UvPerUnit = static_cast<float>(part.Size.x) / _size.x * _place.Width / size.x,
                      .FirstCorner = static_cast<uint32_t>(firstCorner),
                      .EndCorner = static_cast<uint32_t>(Corners.size()),
                      .FirstIndex = static_cast<uint32_t>(firstIndex),
                      .EndIndex = static_cast<uint32_t>(Indices.size())});
}

}  // namespace Engine
