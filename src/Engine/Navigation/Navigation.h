#pragma once
#include "Engine/Object.h"

// Ground to walk on, and agents that find their way over it.
namespace Engine {

// The ground that the colliders on its object and below make, wherever an agent has room and the slope is not too
// steep. It is made at the start; whoever changes the colliders makes it anew.
class NavigationMesh : public Component {
public:
    float AgentRadius = 0.5f, AgentHeight = 2;
    float MaxSlope = 45;  // in degrees
    float MaxStep = 0.4f;

    void Build();
    // The nearest point of the ground, if there is one within a few sizes of an agent.
    std::optional<Vector3> FindNear(Vector3 point) const;
    // From corner to corner, as near to the destination as the ground leads. Empty when either end is off the ground.
    std::vector<Vector3> FindPath(Vector3 from, Vector3 to) const;

    NavigationMesh();
    ~NavigationMesh() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
    COMPONENT

private:
    struct Ground;
    std::unique_ptr<Ground> _ground;
};

// Walks its object over the ground of the scene. It turns nowhere: a figure shows by itself where it goes.
class NavigationAgent : public Component {
public:
    float Speed = 3.5f;          // in units a second
    float Acceleration = 8;      // in units a second, each second
    float StoppingDistance = 0;  // it may end so far before its destination

    // Puts it on the ground next to a point; false when there is none near.
    bool Warp(Vector3 position);
    // False when there is no ground near it or near the destination.
    bool SetDestination(Vector3 destination);
    void Stop() { _path.clear(), _velocity = Vector3(0); }
    bool IsOnMesh() const;
    bool HasPath() const { return !_path.empty(); }
    float RemainingDistance() const;                // along the path; 0 without one
    Vector3 Velocity() const { return _velocity; }  // exactly zero at rest

    void Update() override;
    void OnDisable() override { Stop(); }
    COMPONENT

private:
    std::vector<Vector3> _path;  // the corners that are left
    Vector3 _velocity{0};
};

}  // namespace Engine
