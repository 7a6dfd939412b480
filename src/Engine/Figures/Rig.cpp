/*
 * Turns a pose into frames, the small places that carry the paper of a figure. The constructor
 * lays out the carriers in one list of rest points, and the index of a point there is also the
 * index of its frame. Place then goes through the bones in the file's order, so that each finds
 * the arc of the one it is on, then through the limbs, which need the arcs and the frames of the
 * bones. Last it may shift everything to hang from one point. Angles in a pose are degrees and
 * become radians here.
 */
#include "Engine/Figures/Rig.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace Engine {

// Where a bone that bends has its frames, as parts of its length. The first one is the hem of what hangs below.
static constexpr float BendAt[] = {-0.3f, 0, 0.33f, 0.67f, 1};
// A limb is straight but for its joint, which is a curve between -1 and 1. Those are as far from it as this part of the
// limb. Next to them its inner side widens from the crease.
static constexpr float JointAt[] = {-1.7f, -1, -0.5f, 0, 0.5f, 1, 1.7f};
// The outermost joint frames lie 1.7 * 0.11 = 0.187 of the length from the middle, so a drawn limb
// has them at 0.313 and 0.687 of its way down.
static constexpr float JointReach = 0.11f;
// Paper gives a little before it tears.
static constexpr float MostStretch = 1.12f;

// A channel below 0 is one that the file does not name. It reads as `otherwise`, so bones need no
// channel for what they never do.
static float Read(const Pose& pose, int channel, float otherwise = 0) {
    return channel < 0 ? otherwise : pose.Numbers[channel];
}

// Looking along an angle: 0 is upright, forwards is positive.
static Vector2 UpAt(float angle) { return {std::sin(angle), std::cos(angle)}; }
// A quarter turn clockwise: upright (0, 1) gives (1, 0).
static Vector2 RightOf(Vector2 up) { return {up.y, -up.x}; }

// ---- What the file says ----

Rig::Rig(const FigureFile& file, const Channels& channels)
    : _air(channels.FindNumber("air")), _pin(channels.FindNumber("pin")) {
    // Place keeps its arcs in an array of this fixed size.
    if (file.Bones.size() > MostBones) throw Core::FormatError("there are too many bones");
    // Appends the rest points of one carrier and gives its index. First counts in _rest and in the
    // frames alike, so both must keep the same order.
    const auto carrier = [&](const std::string& name, auto&& rest, int count) {
        _carriers.push_back({name, static_cast<int>(_rest.size()), count});
        for (int i = 0; i < count; ++i) _rest.push_back(rest(i));
        return static_cast<int>(_carriers.size()) - 1;
    };
    // Only a name that is not empty has to be there. A misspelt channel thus fails while loading
    // and not in a pose.
    const auto channel = [&](const std::string& name) {
        const int index = channels.FindNumber(name);
        if (index < 0 && !name.empty()) throw Core::FormatError("the pose \"stand\" lacks \"" + name + '"');
        return index;
    };
    // Searches only the bones read so far. A bone must therefore come after the one it is on,
    // which lets Place do with a single pass.
    const auto bone = [&](const std::string& name) {
        for (size_t i = 0; i < _bones.size(); ++i)
            if (_carriers[_bones[i].Carrier].Name == name) return static_cast<int>(i);
        if (!name.empty()) throw Core::FormatError("there is no bone \"" + name + "\" yet");
        return -1;
    };
    for (const auto& [name, row] : file.Bones) {
        // A bone of length 10 that bends has its rest points at -3, 0, 3.3, 6.7 and 10 above its
        // start; a stiff one has just its start.
        const auto rest = [&](int i) { return row.At + Vector2(0, row.Bend.empty() ? 0 : BendAt[i] * row.Long); };
        const int on = bone(row.On);
        _bones.push_back({on, channel(row.MoveX), channel(row.MoveY), channel(row.Turn), channel(row.Bend),
                          channel(row.Hem), channel(row.Stretch),
                          carrier(name, rest, row.Bend.empty() ? 1 : std::size(BendAt)), row.At, row.Long, row.Follow});
    }
    for (const auto& [name, row] : file.Limbs) {
        if (row.On.empty()) throw Core::FormatError("the limb " + name + " is on no bone");
        const auto joint = [&](int i) { return row.At - Vector2(0, (0.5f + JointAt[i] * JointReach) * row.Long); };
        const auto number = [&](const std::string& control, const char* part) {
            return control.empty() ? -1 : channel(control + part);
        };
        // The foot's three channels come from one name. If one of them were lacking, channel()
        // would throw, so a limb with Foot >= 0 has Height and Pitch as well.
        _limbs.push_back({bone(row.On), number(row.Swing, ".0"), number(row.Swing, ".1"), channel(row.Grip),
                          channel(row.Twist), number(row.Stand, ".0"), number(row.Stand, ".1"), number(row.Stand, ".2"),
                          carrier(name, joint, std::size(JointAt)),
                          carrier(
                              row.End, [&](int) { return row.At - Vector2(0, row.Long); }, 1),
                          row.At, row.Long, row.Heel, row.Ball});
        if (!row.Stand.empty()) _leg = row.Long;
    }
}

// The pointer goes into the rig's own list, which only the constructor fills. Null when no carrier
// has the name.
const Rig::Carrier* Rig::Find(std::string_view name) const {
    const auto found = std::ranges::find(_carriers, name, &Carrier::Name);
    return found == _carriers.end() ? nullptr : &*found;
}

// Sizes are pushed in the order of the carriers, so a carrier's index finds its size. Leg is the
// drawn length times the build's: 10 drawn and a size of 1.2 give a Leg of 12 and a Rise of 2.
// Without a leg it is 1, which leaves movements in plain units, and nothing rises.
Rig::Build::Build(const BuildRow& row, const Rig& rig, const Channels& channels) : Manner(row, channels) {
    for (const Carrier& carrier : rig._carriers) Sizes.push_back(MeantFor(row.Sizes, carrier.Name, Vector2(1)));
    Leg = rig._leg > 0 ? rig._leg : 1;
    for (const Limb& limb : rig._limbs)
        if (limb.Foot >= 0) Leg = limb.Long * Sizes[limb.Carrier].y;
    Rise = rig._leg > 0 ? Leg - rig._leg : 0;
}

// ---- A moment ----

Frame Rig::Arc::At(float part) const {
    // Below its start it hangs the other way, like the hem of a coat.
    const float bend = part < 0 ? Hem : Bend, end = Turn + bend * part;
    // The place is the sum of all directions from the start to here, an integral with a closed
    // form. For a Turn of 0 and a Bend of 90 degrees the end lies at (1 - 0, 1 - 0) / 1.571, so
    // 0.64 of the length forwards and as much up. That form divides by the bend; a nearly straight
    // bone takes the direction halfway instead.
    const Vector2 up = UpAt(end);
    Vector2 way = UpAt(Turn + bend * part / 2) * part;
    if (std::abs(bend) > 1e-3f) way = (Vector2(std::cos(Turn), -std::sin(Turn)) - Vector2(up.y, -up.x)) / bend;
    return {Start + way * (Long * Size.y), RightOf(up) * Size.x, up * Size.y};
}

// Finds where a drawn point of a bone has gone. On a bone with a length its height chooses the
// part of the arc, 0.25 for a point 5 above the start of a bone of 20, and only its distance aside
// is added after that. The bone's arc must be filled in already.
Frame Rig::FrameOn(const Arc* bones, int bone, Vector2 rest) const {
    if (bone < 0) return {rest};
    const Bone& on = _bones[bone];
    Frame frame = bones[bone].At(on.Long > 0 ? (rest.y - on.At.y) / on.Long : 0);
    frame.Point = frame.Place({rest.x - on.At.x, on.Long > 0 ? 0 : rest.y - on.At.y});
    return frame;
}

void Rig::Place(const Pose& pose, const Build& build, std::span<Frame> frames) const {
    Arc bones[MostBones];
    for (size_t i = 0; i < _bones.size(); ++i) {
        const Bone& bone = _bones[i];
        Arc& arc = bones[i];
        const Frame base = FrameOn(bones, bone.On, bone.At);
        // On another bone the move goes along that bone's axes. A bone on none counts it in leg
        // lengths, so a build with longer legs goes farther.
        const Vector2 move(Read(pose, bone.MoveX), Read(pose, bone.MoveY));
        if (bone.On >= 0) arc.Start = base.Place(move);
        else arc.Start = bone.At + Vector2(0, build.Rise) + (move + Vector2(0, Read(pose, _air))) * build.Leg;
        // The angle at the far end of the bone below, wherever this one sits on it. Follow says
        // how much of it is taken over.
        const float above = bone.On < 0 ? 0 : bones[bone.On].Turn + bones[bone.On].Bend;
        const float stretch = Read(pose, bone.Stretch, 1);
        arc.Turn = above * bone.Follow + glm::radians(Read(pose, bone.Turn));
        arc.Bend = glm::radians(Read(pose, bone.Bend));
        // The hem frame is at -0.3, so it turns 0.3 * 0.8 = 0.24 of the way towards the hem's own
        // angle. With a Turn of 30 degrees and a hem at 0 it stands at 22.8.
        arc.Hem = (arc.Turn - glm::radians(Read(pose, bone.Hem))) * 0.8f;
        arc.Long = bone.Long;
        // What gets longer gets narrower, which keeps the area: a stretch of 1.25 makes it 0.8 as
        // wide.
        arc.Size = build.Sizes[bone.Carrier] * Vector2(1 / stretch, stretch);
        const Carrier& carrier = _carriers[bone.Carrier];
        if (carrier.Count == 1) frames[carrier.First] = arc.At(0);
        else
            for (int k = 0; k < carrier.Count; ++k) frames[carrier.First + k] = arc.At(BendAt[k]);
    }
    // Only now, as a hand may hold any bone, also one that comes late in the file.
    for (size_t i = 0; i < _limbs.size(); ++i) PlaceLimb(_limbs[i], static_cast<int>(i), pose, build, bones, frames);

    // Held up by one point: the rest swings below it.
    const float pinned = Read(pose, _pin);
    if (pinned <= 0) return;
    const Bone& pin = _bones[pose.Pin];
    const Vector2 to(0, pin.At.y + build.Rise + Read(pose, _air) * build.Leg);
    const Vector2 shift = (to - frames[_carriers[pin.Carrier].First].Point) * pinned;
    // Frames behind those of the rig are the caller's and stay where they are.
    for (Frame& frame : frames.first(_rest.size())) frame.Point += shift;
}

// The joint between two bones of equal length from a to b; b comes nearer when it is out of reach.
static Vector2 JointBetween(Vector2 a, Vector2& b, float length, float side) {
    // Half the distance, the length of a bone and the way out to the joint form a right triangle:
    // for a length of 5 and a distance of 8 the joint stands out by 3. At a distance of 12 the
    // bones stretch to 1.12, reach 11.2, and b is drawn in to there. The lower limit keeps two
    // equal points from dividing by zero.
    const Vector2 way = b - a;
    const float far = std::max(glm::length(way), 1e-3f);
    const Vector2 along = way / far;
    const float stretch = std::clamp(far / (2 * length), 1.0f, MostStretch);
    const float reach = std::min(far, 2 * length * stretch), half = reach / 2;
    b = a + along * reach;
    const float out = std::sqrt(std::max(0.0f, length * length * stretch * stretch - half * half));
    return a + along * half + RightOf(along) * (out * side);
}

// Two straight halves and a part of a circle between them.
void Rig::BendJoint(Vector2 start, Vector2 joint, Vector2 end, const Limb& limb, float width, std::span<Frame> frames) {
    const float upper = std::max(glm::distance(start, joint), 1e-3f),
                lower = std::max(glm::distance(joint, end), 1e-3f);
    // The cross product tells to which side the limb turns, the dot product how straight it is.
    const Vector2 before = (joint - start) / upper, after = (end - joint) / lower;
    const float drawn = limb.Long / 2, reach = JointReach * (upper + lower);
    const float turn = before.x * after.y - before.y * after.x, along = glm::dot(before, after);
    const float side = turn < 0 ? -1.0f : 1.0f;  // on which the crease is
    // The circle touches both halves at `reach` from the joint. At a right angle its radius equals
    // `reach`; the straighter the limb, the larger it gets.
    const float radius = reach * (1 + along) / std::max(std::abs(turn), 1e-3f);
    const Vector2 center = joint - before * reach - RightOf(before) * (radius * side);
    for (size_t i = 0; i < std::size(JointAt); ++i) {
        const float at = JointAt[i], part = std::clamp((at + 1) / 2, 0.0f, 1.0f);
        Vector2 way = glm::mix(before, after, part);
        way /= std::max(glm::length(way), 1e-3f);
        // The way runs down the limb while paper is drawn upright, so both axes are turned round.
        const Vector2 right = -RightOf(way);
        Frame& frame = frames[i];
        frame = {joint + (at < 0 ? before : after) * (at * reach), right * width,
                 way * (-glm::mix(upper, lower, part) / drawn)};
        // A limb within about 2.6 degrees of straight keeps its frames on the line, as the circle
        // would be huge. The outermost frames lie beyond the curve and stay on their halves.
        if (along > 0.999f || std::abs(at) > 1) continue;
        // The center of the circle is the crease. Measured in the frame's own width it lies at
        // radius / width on the inner side, and there the paper has to end.
        frame.Point = center - right * (radius * side);
        // Not all of the way: triangles without any width would show.
        (side > 0 ? frame.Reach.y : frame.Reach.x) = side * radius / width * 0.98f;
    }
}

void Rig::PlaceLimb(const Limb& limb, int index, const Pose& pose, const Build& build, const Arc* bones,
                    std::span<Frame> frames) const {
    const Vector2 size = build.Sizes[limb.Carrier];
    const float half = limb.Long * size.y / 2;
    Frame start = FrameOn(bones, limb.On, limb.At), end;
    Vector2 joint, to;
    if (limb.Foot >= 0) {
        // The foot rolls over heel and toe; the hip goes with the leg.
        const float x = pose.Numbers[limb.Foot], pitch = glm::radians(pose.Numbers[limb.Pitch]);
        // `ankle` is how high the limb's end is drawn above 0. At a pitch of 0 both uses of `roll`
        // cancel out and the ankle stands straight over its place; otherwise the point at `roll`
        // stays and the ankle turns around it.
        const Vector2 foot = build.Sizes[limb.End], up = UpAt(pitch);
        const float roll = (pitch > 0 ? limb.Ball : limb.Heel) * foot.x, ankle = limb.At.y - limb.Long;
        to = Vector2(x, pose.Numbers[limb.Height] + Read(pose, _air)) * build.Leg + Vector2(roll, 0) -
             RightOf(up) * roll + up * ankle;
        start.Point = {start.Point.x + x * 0.4f, bones[limb.On].Start.y};
        // Halves that are 8% longer keep the knee bent: with the ankle a full leg away it still
        // stands out by 0.41 of a half. The side of -1 sends it forwards.
        joint = JointBetween(start.Point, to, half * 1.08f, -1);
        end = {to, RightOf(up) * foot.x, up * foot.y};
    } else {
        // The shoulder goes with the arm.
        const float turn = Read(pose, limb.Swing), upper = glm::radians(turn);
        // Angles of an arm count from straight down and not from its bone, so a leaning body does
        // not turn the arm.
        const float lower = upper + glm::radians(Read(pose, limb.Elbow));
        // At 90 degrees the shoulder goes 0.9 forwards and 0.62 up, along the axes of its bone.
        start.Point = start.Place({(turn - 8) * 0.011f, 0.62f * (1 - std::cos(upper))});
        joint = start.Point - UpAt(-upper) * half;
        to = joint - UpAt(-lower) * half;
        if (const float grip = Read(pose, limb.Grip); grip > 0) {
            const Vector2 hold = frames[_carriers[_bones[pose.Holds[index]].Carrier].First].Point;
            // A grip of 0.5 leaves the hand halfway between its swing and the hold. The elbow is
            // then found anew, and JointBetween may draw the hand back if the hold is too far.
            to = glm::mix(to, hold, grip);
            joint = JointBetween(start.Point, to, half, 1);
        }
    }
    BendJoint(start.Point, joint, to, limb, size.x, frames.subspan(_carriers[limb.Carrier].First));
    if (limb.Foot < 0) {
        // Needs the final hand and elbow, so it comes after the grip. Without a twist the hand
        // goes on in line with the forearm.
        const Vector2 way = (to - joint) / std::max(glm::distance(joint, to), 1e-3f);
        const float twist = glm::radians(Read(pose, limb.Twist));
        const Vector2 up = RightOf(way) * std::sin(twist) - way * std::cos(twist);
        const Vector2 hand = build.Sizes[limb.End];
        end = {to, RightOf(up) * hand.x, up * hand.y};
    }
    frames[_carriers[limb.End].First] = end;
}

}  // namespace Engine
