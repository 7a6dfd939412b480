#pragma once
#include "Engine/Figures/Movement.h"

// From a pose to places. A figure is carried by frames: small pieces of paper that each move, turn and stretch as a
// whole. A stiff bone has one, one that bends has several, and every corner of a part goes with one of them.
namespace Engine {

struct Frame {
    Vector2 Point{0}, Right{1, 0}, Up{0, 1};
    // How far it reaches to the left and right. Paper ends in the crease of an elbow.
    Vector2 Reach{-INFINITY, INFINITY};
    Vector2 Place(Vector2 local) const { return Point + Right * local.x + Up * local.y; }
};

class Rig {
public:
    Rig(const FigureFile& file, const Channels& channels);

    // The frames that carry a bone, a limb, or the hand or foot at its end.
    struct Carrier {
        std::string Name;
        int First = 0, Count = 1;
    };
    const Carrier* Find(std::string_view name) const;
    // Where the frames are while somebody stands straight, as the parts are drawn. They are not turned then.
    const std::vector<Vector2>& Rest() const { return _rest; }

    // How large the parts of a build are, as width and length.
    struct Build {
        Build(const BuildRow& row, const Rig& rig, const Channels& channels);
        Engine::Manner Manner;
        std::vector<Vector2> Sizes;  // by carrier
        float Leg, Rise;             // how long a leg is, and how much longer than the drawn one
    };
    void Place(const Pose& pose, const Build& build, std::span<Frame> frames) const;

private:
    // A bone at a moment: it starts at its frame and bends evenly.
    struct Arc {
        Vector2 Start{0}, Size{1};
        float Turn = 0, Bend = 0, Hem = 0;  // in radians, forwards is positive
        float Long = 0;
        Frame At(float part) const;  // 0 at its start, 1 at its end
    };
    struct Bone {
        int On, MoveX, MoveY, Turn, Bend, Hem, Stretch, Carrier;
        Vector2 At;
        float Long, Follow;
    };
    struct Limb {
        int On, Swing, Elbow, Grip, Twist, Foot, Height, Pitch, Carrier, End;
        Vector2 At;
        float Long, Heel, Ball;
    };
    Frame FrameOn(const Arc* bones, int bone, Vector2 rest) const;
    static void BendJoint(Vector2 start, Vector2 joint, Vector2 end, const Limb& limb, float width,
                          std::span<Frame> frames);
    void PlaceLimb(const Limb& limb, int index, const Pose& pose, const Build& build, const Arc* bones,
                   std::span<Frame> frames) const;

    std::vector<Bone> _bones;
    std::vector<Limb> _limbs;
    std::vector<Carrier> _carriers;
    std::vector<Vector2> _rest;
    int _air, _pin;
    float _leg = 0;
    static constexpr int MostBones = 64;
};

}  // namespace Engine
