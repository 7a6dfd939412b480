/*
 * Keeps what one figure wears and where its frames are, and makes triangles of both. Changes of
 * looks only clear _isPacked; the old sheet is drawn on until Pack makes a new one. Place lets the
 * rig fill the first frames and then moves what hangs, whose frames follow in the same list and
 * whose number the sheet tells. Draw only reads: it carries the corners of the sheet with the
 * frames of the last Place.
 */
#include "Engine/Figures/Skeleton.h"

#include <glm/geometric.hpp>

namespace Engine {

// The data comes first because the build and the sizes of the lists are read from it. Rig::Place
// does not write the one frame behind its own, which starts at 0 and upright. Standing once fills
// the frames and looks, so that a figure can be asked about before its first movement.
Skeleton::Skeleton(std::shared_ptr<const SkeletonData> data)
    : _data(std::move(data)),
      _build(&_data->FindBuild("")),
      _slots(_data->Slots.size()),
      _frames(_data->Rig().Rest().size() + 1) {
    SetSlotsToSetupPose();
    Place(_data->Channels().Stand, 0, {});
}

// ---- Looks ----

void Skeleton::SetSkin(std::shared_ptr<const Engine::Skin> skin) {
    _skin = std::move(skin);
    // Goes over every slot, so attachments that were set one by one are lost.
    for (size_t i = 0; i < _slots.size(); ++i)
        _slots[i].Attachment = _skin ? _skin->Find(static_cast<int>(i), _data->Slots[i].Name) : nullptr;
    _isPacked = false;
}

void Skeleton::SetSlotsToSetupPose() {
    _order.clear();
    for (size_t i = 0; i < _slots.size(); ++i) {
        _slots[i].Color = {};
        _order.push_back(static_cast<int>(i));
    }
    // Puts the same skin on again for the sake of its attachments. The parameter is a copy, so
    // moving it into _skin is no trouble.
    SetSkin(_skin);
}

const std::shared_ptr<const Attachment>& Skeleton::AttachmentOf(int slot) const {
    // The result is a reference, so "none" needs an object that outlives the call.
    static const std::shared_ptr<const Attachment> none;
    return slot < 0 ? none : _slots[slot].Attachment;
}

void Skeleton::SetAttachment(int slot, std::shared_ptr<const Attachment> attachment) {
    if (slot < 0) return;
    _slots[slot].Attachment = std::move(attachment);
    _isPacked = false;
}

void Skeleton::SetSlotColor(int slot, Color color) {
    // Setting the same colour again must not cost another packing.
    if (slot < 0 || color == _slots[slot].Color) return;
    _slots[slot].Color = color;
    _isPacked = false;
}

// ---- The moment ----

void Skeleton::Place(const Pose& pose, float seconds, Vector2 moved) {
    // The rig goes first, as trails hang from its frames. Without a sheet there are no trails to
    // place yet.
    _data->Rig().Place(pose, *_build, _frames);
    _looks = pose.Looks;
    if (_sheet) PlaceTrails(seconds, moved);
}

// The result is in units and seen from the figure's origin, mirrored when it looks to the left.
// Trails have no names here; only carriers of the rig are found.
std::optional<Frame> Skeleton::FindFrame(std::string_view bone) const {
    const Rig::Carrier* const carrier = _data->Rig().Find(bone);
    if (!carrier) return std::nullopt;
    Frame frame = _frames[carrier->First];
    const float size = _data->Scale, side = ScaleX * size;
    for (Vector2* part : {&frame.Point, &frame.Right, &frame.Up}) *part *= Vector2(side, size);
    return frame;
}

Box Skeleton::Bounds() const {
    // No part reaches farther from its frame.
    static constexpr float reach = 7;
    Vector2 min(INFINITY), max(-INFINITY);
    // Only the frames of the rig count, not those behind them.
    for (const Frame& frame : std::span(_frames).first(_data->Rig().Rest().size()))
        min = glm::min(min, frame.Point), max = glm::max(max, frame.Point);
    min -= reach, max += reach;
    const float size = _data->Scale, side = std::abs(ScaleX) * size;
    // Mirroring swaps the ends: 2 to 5 becomes -5 to -2.
    if (ScaleX < 0) std::swap(min.x, max.x), min.x *= -1, max.x *= -1;
    return Box::Flat({min.x * side, min.y * size, (max.x - min.x) * side, (max.y - min.y) * size});
}

// Travel is in leg lengths, so the build's leg and the scale make units of it, and the build's
// gain for the foot widens it as it does the steps. Dividing by the duration gives the speed; a
// Time of 2 halves it.
float Skeleton::Stride(const Animation& animation) const {
    const Movement& movement = *animation.Movement;
    const int step = _data->Channels().FindNumber("foot_L.0");
    const float gain = step < 0 ? 1 : _build->Manner.Gains[step];
    return movement.Travel * gain * _build->Leg * _data->Scale * Animation::FramesPerSecond / movement.Frames /
           _build->Manner.Time;
}

// ---- What hangs ----

static constexpr float StepsPerSecond = 96;
// Twelve steps cover 0.125 seconds. After a longer pause cloth moves only that much.
static constexpr int MostSteps = 12;
// These hold for one step, so another number of steps per second would change how everything
// hangs.
static constexpr float KeptSpeed = 0.9f, Gravity = 0.03f, Pull = 0.35f;

// The axes are mixed as they are and may get a little shorter on the way. Reach is left out
// because Hang does not need it.
static Frame Between(const Frame& a, const Frame& b, float part) {
    return {glm::mix(a.Point, b.Point, part), glm::mix(a.Right, b.Right, part), glm::mix(a.Up, b.Up, part)};
}

// A way of length 1 that turns off another one by no more than cloth does without a fold.
static Vector2 Unfolded(Vector2 way, Vector2 from) {
    static constexpr float least = 0.5f, aside = 0.866f;  // cosine and sine of 60 degrees
    // Up to 60 degrees the way is kept. Beyond that it stops at 60 on the side it turned to: after
    // (0, -1), a way of (1, 0) becomes (0.866, -0.5).
    if (glm::dot(way, from) >= least) return way;
    const Vector2 side(-from.y, from.x);
    return from * least + side * (glm::dot(way, side) < 0 ? -aside : aside);
}

// A way of length 1 that ends no lower than the floor: what would go through it lies down on it.
static Vector2 AboveFloor(Vector2 way, float height, float length) {
    // From a height of 1 a piece of length 2 may go down by half its length at most, so (0, -1)
    // becomes (0.866, -0.5). The limit of 1 keeps the root real for a start far below the floor.
    const float lowest = std::min(-height / length, 1.0f);
    if (way.y >= lowest) return way;
    return {std::copysign(std::sqrt(1 - lowest * lowest), way.x), lowest};
}

// Every point keeps its speed, falls, is drawn to its rest, and stays as far from the one before it. All places count
// from the figure, which moves on.
static void Hang(const FigureSheet::Trail& trail, const Frame& on, Vector2 moved, std::vector<Vector2>& points,
                 std::vector<Vector2>& pointsBefore) {
    const Vector2 way = on.Right * trail.Way.x + on.Up * trail.Way.y;
    const float length = glm::length(way);
    Vector2 last = way / length;
    // The first point is fixed to what it hangs from and has no speed of its own.
    points[0] = pointsBefore[0] = on.Place(trail.Pivot);
    for (size_t i = 1; i < points.size(); ++i) {
        // Older places were told from where the figure stood before, so its own move is taken off.
        // That is what makes cloth trail behind.
        const Vector2 start = points[i - 1], point = points[i] - moved, before = pointsBefore[i] - moved;
        // The pull fades along the trail: by 1 for the first point, 1.5 for the second, 2 for the
        // third.
        const float pull = Pull * trail.Stiff / (0.5f + static_cast<float>(i) / 2);
        // The speed is not stored: it is the distance to the place before. Whatever the limits
        // below change thus also changes the speed in the next step.
        Vector2 next = point + (point - before) * KeptSpeed + (start + way - point) * pull;
        next.y -= Gravity * trail.Weight;
        const Vector2 free = (next - start) / std::max(glm::distance(next, start), 1e-3f);
        last = Unfolded(AboveFloor(free, start.y, length), last);
        points[i] = start + last * length, pointsBefore[i] = point;
    }
}

void Skeleton::PlaceTrails(float seconds, Vector2 moved) {
    const std::vector<FigureSheet::Trail>& trails = _sheet->Trails;
    // Has to come before any reference into the frames is taken, since growing may move them.
    _frames.resize(static_cast<size_t>(_sheet->FrameCount));
    _hanging.resize(trails.size());
    // A 60th of a second gives 2 steps, and any time above 0 at least one. Without time there are
    // none: points stay and only their frames are made again.
    const int steps =
        seconds > 0 ? std::clamp(static_cast<int>(std::lround(seconds * StepsPerSecond)), 1, MostSteps) : 0;
    for (size_t i = 0; i < trails.size(); ++i) {
        const FigureSheet::Trail& trail = trails[i];
        const size_t count = static_cast<size_t>(trail.Bones) + 1;
        auto& [points, before, on] = _hanging[i];
        const Frame& now = _frames[trail.On];
        // The first time, or when a new sheet gives the trail another number of bones, it starts
        // straight along its rest and without speed.
        if (points.size() != count) {
            points.clear();
            for (size_t k = 0; k < count; ++k)
                points.push_back(now.Place(trail.Pivot + trail.Way * static_cast<float>(k)));
            before = points, on = now;
        }
        // The anchor and the move are spread evenly over the steps, so a quick turn does not jerk
        // the cloth.
        for (int step = 1; step <= steps; ++step)
            Hang(trail, Between(on, now, static_cast<float>(step) / static_cast<float>(steps)),
                 moved / static_cast<float>(steps), points, before);
        on = now;
        const Vector2 rest = glm::normalize(trail.Way);
        for (size_t k = 0; k < count; ++k) {
            // Inner points look from the one before to the one after, the ends along their only
            // piece. That turns the frames smoothly along the trail.
            const Vector2 way = points[std::min(k + 1, count - 1)] - points[std::max<size_t>(k, 1) - 1];
            const Vector2 along = way / std::max(glm::length(way), 1e-3f);
            // Cosine and sine of the turn from the drawn direction to the present one. If (0, -1)
            // now points to (1, 0), Right is (0, 1) and Up (-1, 0).
            const Vector2 right(glm::dot(rest, along), rest.x * along.y - rest.y * along.x);
            _frames[static_cast<size_t>(trail.FirstFrame) + k] = {points[k], right, {-right.y, right.x}};
        }
    }
}

// ---- The picture ----

bool Skeleton::IsPacked(float pixelsPerUnit) const {
    // Only Pack sets _isPacked, and it leaves a sheet behind, so the sheet is not asked before
    // there is one.
    return _isPacked && !_sheet->IsOutdated(pixelsPerUnit * _data->Scale);
}

void Skeleton::Pack(float pixelsPerUnit) {
    FigureSheet sheet(*_data, _slots, _order, pixelsPerUnit * _data->Scale);
    _isPacked = true;
    // While the new sheet waits, one that is there already goes on being shown. The very first is
    // taken even so.
    if (_sheet && sheet.IsWaiting()) return _sheet->StandInFor(sheet);
    _sheet = std::move(sheet);
    // The new sheet may number its frames differently, and Draw looks them up by those numbers. No
    // time passes, so nothing swings.
    PlaceTrails(0, {});
}

// The result lives in static memory: the next call for any figure overwrites it, so it must be
// used up before. For the same reason two threads must not draw at once.
const Skeleton::Shapes& Skeleton::Draw(const Matrix4& transform, uint32_t color) const {
    static Shapes shapes;
    static std::vector<std::array<Vector3, 3>> moved;
    const float size = _data->Scale;
    // Room for everything first; the loops write by index, and the end cuts off what was left out.
    shapes.Vertices.resize(_sheet ? _sheet->Corners.size() : 0);
    shapes.Indices.resize(_sheet ? _sheet->Indices.size() : 0);
    if (!_sheet) return shapes;
    shapes.Texture = _sheet->Texture;
    uint32_t corners = 0, indices = 0;  // so many are drawn

    const Vector3 x = Vector3(transform[0]) * (ScaleX * size), y = Vector3(transform[1]) * size, start(transform[3]);
    // Each frame is transformed once, and its corners then only add up three vectors.
    moved.resize(_frames.size());
    for (size_t i = 0; i < _frames.size(); ++i) {
        const Frame& frame = _frames[i];
        moved[i] = {start + x * frame.Point.x + y * frame.Point.y, x * frame.Right.x + y * frame.Right.y,
                    x * frame.Up.x + y * frame.Up.y};
    }
    for (const FigureSheet::Piece& piece : _sheet->Pieces) {
        // Bit n of a slot's looks tells whether it has the look n. With bits 0 and 2 set, 2 is
        // shown as asked, while 1 falls back to 0.
        const uint8_t asked = _looks[piece.Slot], look = _sheet->Looks[piece.Slot] >> asked & 1 ? asked : 0;
        if (piece.Look != look && piece.Look != FigureSheet::Always) continue;
        const uint32_t base = corners;
        for (uint32_t i = piece.FirstCorner; i < piece.EndCorner; ++i) {
            const FigureSheet::Corner& corner = _sheet->Corners[i];
            const auto& [point, right, up] = moved[corner.Frame];
            const Vector2 reach = _frames[corner.Frame].Reach;
            const float aside = std::min(std::max(corner.Local.x, reach.x), reach.y);
            // What lies beyond the crease is cut off, not pressed together.
            const Vector2 cut((aside - corner.Local.x) * piece.UvPerUnit, 0);
            shapes.Vertices[corners++] = {.Position = point + right * aside + up * corner.Local.y,
                                          .Uv = corner.Uv + cut,
                                          .Color = color,
                                          .Local = corner.Rest - piece.Center,
                                          .Shape = {piece.HalfSize, 0, 0}};
        }
        // A piece's indices count from its own first corner, and pieces may have been skipped, so
        // they are moved to where its corners landed.
        for (uint32_t i = piece.FirstIndex; i < piece.EndIndex; ++i)
            shapes.Indices[indices++] = base + _sheet->Indices[i];
    }
    shapes.Vertices.resize(corners), shapes.Indices.resize(indices);
    return shapes;
}

}  // namespace Engine
