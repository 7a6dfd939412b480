#pragma once
#include <btBulletDynamicsCommon.h>

#include "Engine/Physics/Physics.h"
#include "Engine/Stage/Sprites.h"

// How this folder speaks with Bullet.
namespace Engine {

inline btVector3 ToBullet(Vector3 vector) { return {vector.x, vector.y, vector.z}; }
inline Vector3 FromBullet(const btVector3& vector) { return {vector.x(), vector.y(), vector.z()}; }

// The place of an object in the two parts that Bullet can take. A mirrored one has a scale below 0 along X.
struct RigidPlace {
    btTransform Place;
    Vector3 Scale;
    explicit RigidPlace(const Matrix4& matrix);
};

// The part of a ray that lies in a box, below an object. Along it, a number is the same distance as in the world.
struct Passage {
    Vector3 Origin, Direction;
    float From = 0, To;
    Vector3 Normal{0};  // of the side through which it enters; none where the ray begins inside

    Passage(Vector3 origin, Vector3 direction, float length, const Box& box);
    bool IsEmpty() const { return !(From <= To); }
};

// A mesh with a tree of its triangles, which reads the numbers where they are.
struct MeshTree {
    explicit MeshTree(std::shared_ptr<const Mesh> mesh);
    // How far along a ray it is met; infinite for a miss.
    float Meet(const Passage& passage, Vector3& normal);

    std::shared_ptr<const Mesh> Source;
    Box Bounds;
    btTriangleIndexVertexArray Triangles;
    btBvhTriangleMeshShape Shape;
};

// What Bullet knows of a collider.
struct Solid {
    static Solid& Of(const Collider& collider);  // as it is now, without its shape
    // Brings place and shape up to date, and tells whether they changed. Only what never moves by itself may be hollow.
    bool Refresh(const Collider& collider, bool mayBeHollow);

    // In the way of bodies, or not any more.
    void Enter(btDynamicsWorld& world);
    void Leave();

    std::unique_ptr<MeshTree> Tree;  // null for a box
    std::unique_ptr<btCollisionShape> Shape;
    btCollisionObject Object;
    std::vector<Handle<Collider>> Inside;  // what a trigger told of
    ~Solid() { Leave(); }

private:
    std::unique_ptr<btCollisionShape> MakeShape() const;
    // From which the shape was made.
    Box _bounds;
    Vector3 _scale{0};
    bool _isHollow = false;
    btDynamicsWorld* _world = nullptr;
};

const std::vector<Collider*>& ActiveColliders();

}  // namespace Engine
