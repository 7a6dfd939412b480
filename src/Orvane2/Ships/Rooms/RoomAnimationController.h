#pragma once
#include "Engine/Object.h"
#include "SharedModel/Models/Room/RoomBattle.h"

namespace Orvane2 {

// How a part of a room's picture moves in one state of the room: a wheel turns, a barrel jumps back.
struct RoomAnimationData {
    std::string Room, Part;  // how the picture's name begins, and the name of its moving group
    SharedModel::RoomState State = SharedModel::RoomState::Idle;
    float Duration = 1;                    // of one pass, in seconds
    std::vector<float> Curve;              // how far it is on the way, in even steps; softly without
    Engine::Vector3 PullBack{0};           // where it is at 1,
    float Turns = 0;                       // how far it has turned there
    Engine::Vector3 TargetScale{1};        // and how large it is
    bool Loops = true, IsPingPong = true;  // to and fro, or from the start again
    RECORD
};

struct RoomAnimationConfig {
    std::vector<RoomAnimationData> Parts;
    RECORD
};

// On the picture of a room: moves its parts as its state asks.
class RoomAnimationController : public Engine::Component {
public:
    bool isAlwaysIdle = false;                // whatever is no room, and moves all the same
    void Play(SharedModel::RoomState state);  // from the start, with everything else at rest
    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    struct Moving {
        const RoomAnimationData* Data;
        Engine::Handle<Engine::Object> Part;
    };
    std::vector<Moving> _moving;
    float _time = 0;
};

}  // namespace Orvane2
