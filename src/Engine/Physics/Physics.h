#pragma once
#include "Engine/Layers.h"
#include "Engine/Object.h"

// What can be touched in the world, and bodies that fall. Rays see the world as it is at that moment: whatever was
// moved, added or switched just before the call counts. Bodies and triggers go on in steps of World::FixedStep.
namespace Engine {

class Collider;
struct Mesh;

struct RayHit {
    Vector3 Point{0};
    Vector3 Normal{0};  // towards the side from which the ray came
    float Distance = 0;
    Handle<Engine::Collider> Collider;
};

// The base of what rays hit, pointers touch and bodies fall upon.
class Collider : public Component {
public:
    // Rays and bodies pass through a trigger. It tells which colliders of bodies enter and leave it; one that is part
    // of a body itself tells of all others.
    bool IsTrigger = false;
    Signal<Collider&> Entered, Left;

    Collider();
    ~Collider() override;
    // Where a ray meets this one alone, whether or not it is active. One that begins inside a box does not meet it.
    std::optional<RayHit> Cast(const Ray& ray, float length = INFINITY) const;
    virtual Box LocalBounds() const = 0;
    virtual std::shared_ptr<const Mesh> Triangles() const { return nullptr; }  // null for a box
    Box WorldBounds() const { return LocalBounds().Moved(Object().WorldMatrix()); }

    void OnEnable() override;
    void OnDisable() override;
    static const Core::RecordType& Type();

private:
    friend struct Solid;
    mutable std::unique_ptr<struct Solid> _solid;
};

class BoxCollider : public Collider {
public:
    Vector3 Center{0};
    Vector3 Size{0};  // 0 is as large as what its object shows, or its rectangle

    Box LocalBounds() const override;
    COMPONENT
};

// The triangles of a mesh, from both sides. Bodies have no hollows: theirs is filled.
class MeshCollider : public Collider {
public:
    // Null stands for what the renderer on its object shows.
    void SetMesh(std::shared_ptr<const Mesh> mesh) { _mesh = std::move(mesh); }

    Box LocalBounds() const override;
    std::shared_ptr<const Mesh> Triangles() const override;
    COMPONENT

private:
    std::shared_ptr<const Mesh> _mesh;
};

// Lets its object fall, tumble and bounce, with the colliders on it and below.
class RigidBody : public Component {
public:
    float Mass = 1;
    bool HasGravity = true;
    bool IsKinematic = false;    // moved by others alone; it pushes, and triggers feel it
    bool IsFrozen = false;       // stays where it is until this is taken back
    bool KeepsRotation = false;  // moves without turning
    Vector3 Velocity{0};         // in units a second
    Vector3 AngularVelocity{0};  // in radians a second, about the axes of the world

    void AddImpulse(Vector3 impulse);

    RigidBody();
    ~RigidBody() override;
    void OnDisable() override;
    void OnEnable() override;
    COMPONENT

private:
    friend class Physics;
    std::unique_ptr<struct BodyState> _state;
};

class Physics {
public:
    inline static Vector3 Gravity{0, -9.81f, 0};

    // The nearest active collider on the given layers that is no trigger.
    static std::optional<RayHit> Cast(const Ray& ray, float length = INFINITY, LayerMask layers = {});
    // All of them that a capsule between two points touches.
    static std::vector<Handle<Collider>> FindAround(Vector3 from, Vector3 to, float radius, LayerMask layers = {});

    // Called by the world: one step of World::FixedStep, and bodies shown a part of a step after the last but one.
    static void Step();
    static void Show(float part);
};

}  // namespace Engine
