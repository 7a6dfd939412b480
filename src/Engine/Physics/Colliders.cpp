/*
 * Keeps the list of enabled colliders, meets rays with them and makes the shapes that Bullet uses.
 * A ray is brought into the space of a collider and cut down to its box, and only what is left is
 * asked of the mesh, if there is one. Rays and steps share one Solid per collider: Solid::Of
 * brings its triangle tree up to date, and Refresh must follow before its Bullet object is used.
 */
#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "Engine/Physics/Solid.h"

namespace Engine {

DESCRIBE(Collider, Component)
    MEMBERS(IsTrigger, Entered, Left)
END

DESCRIBE_COMPONENT(BoxCollider, Collider)
    MEMBERS(Center, Size)
END

DESCRIBE_COMPONENT(MeshCollider, Collider)
END

static std::vector<Collider*> colliders;
const std::vector<Collider*>& ActiveColliders() { return colliders; }

Collider::Collider() = default;
Collider::~Collider() = default;
void Collider::OnEnable() { colliders.push_back(this); }
void Collider::OnDisable() {
    std::erase(colliders, this);
    // The solid is kept for later, but its memory of what was inside goes, so a trigger enabled
    // again tells of everything in it anew.
    if (_solid) _solid->Leave(), _solid->Inside.clear();
}

Box BoxCollider::LocalBounds() const {
    // A negative Size counts like a positive one: Center 1 and Size -4 reach from -1 to 3. Only
    // when all three are 0 does the object's own extent count, and Center is then ignored.
    if (Size != Vector3(0)) return {Center - glm::abs(Size) * 0.5f, Center + glm::abs(Size) * 0.5f};
    const StageGraphic* const graphic = Object().Get<StageGraphic>();
    return graphic ? graphic->LocalBounds() : Box::Flat(Object().Rectangle());
}

std::shared_ptr<const Mesh> MeshCollider::Triangles() const {
    // A mesh that was set goes before that of the renderer.
    const MeshRenderer* const renderer = _mesh ? nullptr : Object().Get<MeshRenderer>();
    return renderer ? renderer->Mesh() : _mesh;
}

Box MeshCollider::LocalBounds() const {
    // Of compares the mesh first, so these bounds belong to the one in use now.
    const MeshTree* const tree = Solid::Of(*this).Tree.get();
    return tree ? tree->Bounds : Box{};
}

// ---- Rays: each collider is asked in its own space, so that no list of places can be out of date ----

Passage::Passage(Vector3 origin, Vector3 direction, float length, const Box& box)
    : Origin(origin), Direction(direction), To(length) {
    // Each axis narrows the passage to the part between two sides. From x = -3 with direction 1, a
    // box from -1 to 1 is entered at 2 and left at 4. The side entered last gives the normal, and
    // on a tie the later axis does.
    for (int axis = 0; axis < 3; ++axis) {
        const float toMin = box.Min[axis] - origin[axis], toMax = box.Max[axis] - origin[axis], speed = direction[axis];
        // Along the sides there is nothing to divide by: the ray lies between them all the way or
        // misses, and then its end is put before its start.
        if (speed == 0) {
            if (toMin > 0 || toMax < 0) To = -1;
            continue;
        }
        const float from = (speed > 0 ? toMin : toMax) / speed;
        if (from >= From) From = from, Normal = Vector3(0), Normal[axis] = -speed;
        To = std::min(To, (speed > 0 ? toMax : toMin) / speed);
    }
}

// MeshTree takes the address of the first corner, so there has to be one.
static bool HasMesh(const std::shared_ptr<const Mesh>& mesh) {
    return mesh && !mesh->Corners.empty() && mesh->Indices.size() >= 3;
}

// Bullet reads the mesh's own arrays in place, so Source has to live as long as the tree. Indices
// beyond the last full three are left out.
MeshTree::MeshTree(std::shared_ptr<const Mesh> mesh)
    : Source(std::move(mesh)),
      Bounds(Source->Bounds()),
      Triangles(static_cast<int>(Source->Indices.size() / 3),
                reinterpret_cast<int*>(const_cast<uint32_t*>(Source->Indices.data())), 3 * sizeof(uint32_t),
                static_cast<int>(Source->Corners.size()), const_cast<float*>(&Source->Corners[0].x), sizeof(Vector3)),
      Shape(&Triangles, true) {}

float MeshTree::Meet(const Passage& passage, Vector3& normal) {
    struct Nearest : btTriangleRaycastCallback {
        using btTriangleRaycastCallback::btTriangleRaycastCallback;
        btVector3 Normal{0, 0, 0};
        // Bullet takes the returned part as its new limit and from then on reports only nearer
        // triangles, so the last normal kept is that of the nearest.
        btScalar reportHit(const btVector3& normal, btScalar part, int, int) override { return Normal = normal, part; }
    };
    // A little more than the passage, for triangles that lie in the sides of the box.
    const float margin = (passage.To - passage.From) * 0.01f + 0.01f / glm::length(passage.Direction);
    // With From 2, To 4 and a direction of length 1 the margin is 0.03: the ray is asked from 1.97
    // over a length of 2.06, and a hit halfway lies at 3. Even an endless ray is short here, as
    // the box has cut it.
    const float from = std::max(passage.From - margin, 0.0f), length = passage.To + margin - from;
    Nearest nearest(ToBullet(passage.Origin + passage.Direction * from),
                    ToBullet(passage.Origin + passage.Direction * (from + length)));
    Shape.performRaycast(&nearest, nearest.m_from, nearest.m_to);
    normal = FromBullet(nearest.Normal);
    return nearest.m_hitFraction < 1 ? from + length * nearest.m_hitFraction : INFINITY;
}

std::optional<RayHit> Collider::Cast(const Ray& ray, float length) const {
    const Matrix4& toWorld = Object().WorldMatrix();
    const Box bounds = LocalBounds();
    // A matrix that flattens the object has no inverse.
    if (bounds.IsEmpty() || ray.Direction == Vector3(0) || glm::determinant(toWorld) == 0) return {};
    const Matrix4 toLocal = glm::inverse(toWorld);
    // The direction is not normalized after the change of space, so distances hold in both. At
    // scale 2, a side 4 away in the world is 2 away here, with a direction of length 0.5, which is
    // again 4.
    const Passage passage(Vector3(toLocal * Vector4(ray.Origin, 1)), Vector3(toLocal * Vector4(ray.Direction, 0)),
                          length, bounds);
    if (passage.IsEmpty()) return {};
    Vector3 normal = passage.Normal;
    // No normal means that no side was entered, as for a ray that begins inside. The box is not
    // met then, but a mesh is still asked and replaces both values.
    float distance = normal == Vector3(0) ? INFINITY : passage.From;
    if (MeshTree* const tree = Solid::Of(*this).Tree.get()) distance = tree->Meet(passage, normal);
    // Also drops hits that the margin of Meet found beyond the length. Has to come before the
    // normal is normalized, as it may be zero without a hit.
    if (distance > length || distance == INFINITY) return {};
    // Multiplying from the left applies the transposed inverse, which keeps the normal upright on
    // its surface under uneven scale.
    normal = glm::normalize(normal * glm::mat3(toLocal));
    return RayHit{ray.Origin + ray.Direction * distance, glm::dot(normal, ray.Direction) > 0 ? -normal : normal,
                  distance, const_cast<Collider*>(this)};
}

std::optional<RayHit> Physics::Cast(const Ray& ray, float length, LayerMask layers) {
    std::optional<RayHit> nearest;
    for (const Collider* collider : colliders) {
        if (collider->IsTrigger || !layers.Has(collider->Object().Layer())) continue;
        // The length shrinks to the nearest hit so far, so any later hit is at least as near.
        if (const std::optional<RayHit> hit = collider->Cast(ray, nearest ? nearest->Distance : length)) nearest = hit;
    }
    return nearest;
}

// ---- Shapes ----

RigidPlace::RigidPlace(const Matrix4& matrix) {
    glm::mat3 turn(matrix);
    for (int axis = 0; axis < 3; ++axis) {
        Scale[axis] = glm::length(turn[axis]);
        // A rotation cannot mirror, so the sign goes into the scale of X: lengths 2, 3, 1 with a
        // negative determinant give -2, 3, 1. It is asked before the first axis is divided.
        if (axis == 0 && glm::determinant(turn) < 0) Scale.x = -Scale.x;
        if (Scale[axis] != 0) turn[axis] /= Scale[axis];
    }
    const Quaternion rotation = glm::normalize(glm::quat_cast(turn));
    // Bullet takes W last.
    Place = btTransform({rotation.x, rotation.y, rotation.z, rotation.w}, ToBullet(matrix[3]));
}

Solid& Solid::Of(const Collider& collider) {
    if (!collider._solid) collider._solid = std::make_unique<Solid>();
    Solid& solid = *collider._solid;
    const std::shared_ptr<const Mesh> mesh = collider.Triangles();
    if (mesh != (solid.Tree ? solid.Tree->Source : nullptr)) {
        // Taken apart from the outside in: the world points to the object, its shape may point
        // into the tree. Without a shape, Refresh makes a new one.
        solid.Leave();
        solid.Shape = nullptr;
        solid.Tree = HasMesh(mesh) ? std::make_unique<MeshTree>(mesh) : nullptr;
    }
    return solid;
}

bool Solid::Refresh(const Collider& collider, bool mayBeHollow) {
    const RigidPlace now(collider.Object().WorldMatrix());
    const Box bounds = collider.LocalBounds();
    // Scale is read back from a matrix and wavers a little as an object turns. A thousandth of its
    // length is let pass, or shapes would be rebuilt for nothing.
    const auto differs = [](Vector3 a, Vector3 b) { return glm::distance(a, b) > glm::length(a) * 1e-3f; };
    const bool isNew = !Shape || differs(now.Scale, _scale) || !(bounds == _bounds) || mayBeHollow != _isHollow;
    if (isNew) {
        // An object must not be in the world while its shape is exchanged. Step enters it again.
        Leave();
        _scale = now.Scale, _bounds = bounds, _isHollow = mayBeHollow;
        Shape = MakeShape();
        Object.setCollisionShape(Shape.get());
    }
    btTransform place = now.Place;
    // With a Center of 1 on X and scale 2 the box lies 2 along the turned X axis. Meshes keep
    // their own origin.
    if (!Tree) place.setOrigin(place * ToBullet(bounds.Center() * now.Scale));  // boxes lie around their middle
    const bool hasMoved = !(place == Object.getWorldTransform());
    Object.setWorldTransform(place);
    return isNew || hasMoved;
}

std::unique_ptr<btCollisionShape> Solid::MakeShape() const {
    // Bullet wants half the size, which is kept at 0.01 or more: a flat rectangle of 3 by 2
    // becomes 1.5, 1, 0.01.
    if (!Tree) return std::make_unique<btBoxShape>(ToBullet(glm::max(_bounds.Size() * glm::abs(_scale) * 0.5f, 0.01f)));
    // The wrapper only adds the scale, so the tree is shared with rays and need not be built
    // again.
    if (_isHollow) return std::make_unique<btScaledBvhTriangleMeshShape>(&Tree->Shape, ToBullet(_scale));
    const std::vector<Vector3>& corners = Tree->Source->Corners;
    auto hull = std::make_unique<btConvexHullShape>(&corners[0].x, static_cast<int>(corners.size()), sizeof(Vector3));
    hull->setLocalScaling(ToBullet(_scale));
    return hull;
}

void Solid::Enter(btDynamicsWorld& world) {
    if (_world) return;
    _world = &world;
    // Things that stand are not paired with each other, only with what moves.
    world.addCollisionObject(&Object, btBroadphaseProxy::StaticFilter,
                             btBroadphaseProxy::AllFilter ^ btBroadphaseProxy::StaticFilter);
}

void Solid::Leave() {
    // Does nothing when it is in no world, so it can be called before every change.
    if (_world) std::exchange(_world, nullptr)->removeCollisionObject(&Object);
}

}  // namespace Engine
