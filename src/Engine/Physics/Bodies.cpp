/*
 * Keeps Bullet's bodies in line with the objects of the scene. Physics::Step refreshes the solid
 * of each active collider, lets each BodyState copy its owner's place and fields into Bullet, runs
 * one step, reads the velocities back and tells the triggers last. Physics::Show then moves the
 * objects between the last two results. Colliders must be refreshed before bodies, whose compound
 * shapes point to shapes that the solids own. The list of enabled bodies and the one Bullet world
 * are shared by all of this.
 */
#include <algorithm>
#include <glm/gtc/quaternion.hpp>
#include <glm/vector_relational.hpp>

#include "Engine/Physics/Solid.h"
#include "Engine/World.h"

// Objects and the fields of bodies are what counts: each step tells Bullet what others changed, and takes over what
// came of it.
namespace Engine {

DESCRIBE_COMPONENT(RigidBody, Component)
    MEMBERS(Mass, HasGravity, IsKinematic, IsFrozen, KeepsRotation, Velocity, AngularVelocity)
END

static std::vector<RigidBody*> bodies;

namespace {

struct Simulation {
    btDefaultCollisionConfiguration Settings;
    btCollisionDispatcher Dispatcher{&Settings};
    btDbvtBroadphase Pairs;
    btSequentialImpulseConstraintSolver Solver;
    // Holds pointers to the four members above, so it has to stay below them: built last,
    // destroyed first.
    btDiscreteDynamicsWorld World{&Dispatcher, &Pairs, &Solver, &Settings};
    int Standing = 0;  // colliders that stood in the way of bodies at the last step
};

Simulation& All() {
    static Simulation simulation;
    return simulation;
}

// Neither object has to be in the world for this, which is how triggers and the capsule of
// FindAround are tested.
bool Touch(btCollisionObject& a, btCollisionObject& b) {
    struct Any : btCollisionWorld::ContactResultCallback {
        bool IsFound = false;
        btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper*, int, int,
                                 const btCollisionObjectWrapper*, int, int) override {
            IsFound |= point.getDistance() <= 0;
            return 0;
        }
    } any;
    All().World.contactPairTest(&a, &b, any);
    return any.IsFound;
}

bool Overlap(const Box& a, const Box& b) {
    // Boxes that merely share a side overlap too, so the exact test still gets to decide about
    // them.
    return glm::all(glm::lessThanEqual(a.Min, b.Max)) && glm::all(glm::lessThanEqual(b.Min, a.Max));
}

// The nearest active body wins, beginning at the collider's own object. An inactive one is passed
// over and the search goes on above it.
const RigidBody* BodyOf(const Collider& collider) {
    for (const Object* object = &collider.Object(); object; object = object->Parent())
        if (const RigidBody* body = object->Get<RigidBody>(); body && body->IsActive()) return body;
    return nullptr;
}

// A collider during one step.
struct Known {
    Engine::Collider* Collider;
    Engine::Solid* Solid;
    const RigidBody* Body;
    // Taken in Step before Bullet moves anything, so triggers are judged by the places that
    // objects had when the step began.
    Box Bounds;
};

}  // namespace

// ---- Bodies ----

// The body that Bullet moves. Its origin is the middle of its colliders, about which it tumbles.
struct BodyState {
    ~BodyState() { Leave(); }
    void Leave() {
        // The world keeps a bare pointer to the body, so it has to be taken out before it is
        // freed.
        if (Body) All().World.removeRigidBody(Body.get());
        Body = nullptr;
    }
    void Make(const Matrix4& matrix, const std::vector<const Solid*>& parts, btScalar mass);
    void Follow(const Matrix4& matrix);
    void Refresh(RigidBody& owner, const std::vector<Known>& known);
    void Take(RigidBody& owner);
    void Show(Object& object, float part);

    // Owned by the solids. Kept to notice when a part was added, removed or given another shape.
    std::vector<btCollisionShape*> Shapes;
    std::unique_ptr<btCompoundShape> Whole;
    std::unique_ptr<btRigidBody> Body;
    btTransform FromObject;   // to the middle
    btTransform Before, Now;  // at the last two steps
    Matrix4 Shown{0};         // the place that its object has, unless somebody moved it
};

void BodyState::Make(const Matrix4& matrix, const std::vector<const Solid*>& parts, btScalar mass) {
    // The old body points to the old compound, so it goes before that is replaced.
    Leave();
    btVector3 middle(0, 0, 0);
    for (const Solid* part : parts) {
        btVector3 min, max;
        part->Shape->getAabb(part->Object.getWorldTransform(), min, max);
        // The average of the middles of the parts' boxes, whatever their size. With two parts
        // around x = 0 and x = 4 the sums are 0 and 8, each is divided by 4, and the middle is 2.
        middle += (min + max) / (2 * static_cast<btScalar>(parts.size()));
    }
    const btTransform place = RigidPlace(matrix).Place;
    FromObject.setIdentity();
    // Without parts the body turns about the origin of its object.
    if (!parts.empty()) FromObject.setOrigin(place.inverse() * middle);
    Before = Now = place * FromObject;
    Shown = matrix;

    Whole = std::make_unique<btCompoundShape>();
    // Parts are placed relative to the middle. Their scale is already in their shapes, so a place
    // without scale is enough.
    for (const Solid* part : parts)
        Whole->addChildShape(Now.inverse() * part->Object.getWorldTransform(), part->Shape.get());
    btVector3 inertia(0, 0, 0);
    if (mass > 0 && !parts.empty()) Whole->calculateLocalInertia(mass, inertia);
    btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, Whole.get(), inertia);
    info.m_startWorldTransform = Now;
    Body = std::make_unique<btRigidBody>(info);
    // Has to be set before the body is added, or else Bullet gives it the gravity of the world.
    // Refresh sets each body's own.
    Body->setFlags(BT_DISABLE_WORLD_GRAVITY);
    // Bullet marks a body without mass as static. A kinematic one may be moved from outside, and
    // must not fall asleep while it is.
    if (mass == 0) {
        Body->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
        Body->setActivationState(DISABLE_DEACTIVATION);
    }
    All().World.addRigidBody(Body.get());
}

// Takes over how others moved the object, or what it belongs to, since it was shown.
void BodyState::Follow(const Matrix4& matrix) {
    // Shown is a copy of the object's own matrix, so an exact comparison finds any move by others,
    // also one of a parent.
    if (matrix == Shown) return;
    // Both steps are shifted by the same move, so the object does not glide over from its old
    // place. If it was shown at x = 2 with Now at 2.1 and is put at 10, Now becomes 10.1. A
    // kinematic body goes exactly to its object instead.
    const btTransform place = RigidPlace(matrix).Place, move = place * RigidPlace(Shown).Place.inverse();
    Before = move * Before;
    Now = Body->isKinematicObject() ? place * FromObject : move * Now;
    Body->setWorldTransform(Now);
    Body->activate();
    Shown = matrix;
}

void BodyState::Refresh(RigidBody& owner, const std::vector<Known>& known) {
    std::vector<const Solid*> parts;
    std::vector<btCollisionShape*> shapes;
    for (const Known& collider : known)
        if (collider.Body == &owner && !collider.Collider->IsTrigger)
            parts.push_back(collider.Solid), shapes.push_back(collider.Solid->Shape.get());
    // What others move has no mass for Bullet.
    const btScalar mass = owner.IsKinematic ? 0 : std::max(owner.Mass, 1e-3f);
    const Matrix4& matrix = owner.Object().WorldMatrix();
    // A Mass below 0.001 counts as 0.001, so that 0 stands for kinematic alone. A body made anew
    // starts at rest and gets its velocity back from the owner's fields below.
    if (!Body || shapes != Shapes || mass != Body->getMass()) Make(matrix, parts, mass);
    Shapes = std::move(shapes);
    Follow(matrix);

    // The fields are wiped too, so a body that is released starts from rest.
    if (owner.IsFrozen) owner.Velocity = Vector3(0);
    if (owner.IsFrozen || owner.KeepsRotation) owner.AngularVelocity = Vector3(0);
    Body->setLinearFactor(owner.IsFrozen ? btVector3(0, 0, 0) : btVector3(1, 1, 1));
    Body->setAngularFactor(owner.IsFrozen || owner.KeepsRotation ? 0 : 1);
    // Set at each step, so a change of Physics::Gravity or HasGravity counts from the next one.
    Body->setGravity(ToBullet(owner.HasGravity ? Physics::Gravity : Vector3(0)));
    // Take left the fields equal to Bullet's values, so a difference means that somebody set them
    // or that the body is new. Writing and waking without one would keep the body from ever
    // falling asleep.
    const bool isAsBefore = owner.Velocity == FromBullet(Body->getLinearVelocity()) &&
                            owner.AngularVelocity == FromBullet(Body->getAngularVelocity());
    if (owner.IsKinematic || isAsBefore) return;
    Body->setLinearVelocity(ToBullet(owner.Velocity));
    Body->setAngularVelocity(ToBullet(owner.AngularVelocity));
    Body->activate();
}

void BodyState::Take(RigidBody& owner) {
    // A sleeping body may still hold a little speed; its owner shall read as at rest.
    if (!Body->isActive()) Body->setLinearVelocity({0, 0, 0}), Body->setAngularVelocity({0, 0, 0});
    owner.Velocity = FromBullet(Body->getLinearVelocity());
    owner.AngularVelocity = FromBullet(Body->getAngularVelocity());
    Before = Now;
    Now = Body->getWorldTransform();
}

// Frames come more often than steps: the object stands between the last two.
void BodyState::Show(Object& object, float part) {
    // A kinematic body follows its object, never the other way round. Before the first step there
    // is no body at all.
    if (!Body || Body->isKinematicObject()) return;
    // Moves made since the last frame have to be taken over first, or they would be overwritten
    // below.
    Follow(object.WorldMatrix());
    // With part 0.25, a body that went from x = 2 to x = 4 is shown at 2.5.
    const btTransform middle(Before.getRotation().slerp(Now.getRotation(), part),
                             Before.getOrigin().lerp(Now.getOrigin(), part));
    Matrix4 matrix;
    (middle * FromObject.inverse()).getOpenGLMatrix(&matrix[0][0]);
    // Bullet's places have no scale, so that of the object is put back on each axis before
    // comparing.
    const Vector3 scale = RigidPlace(Shown).Scale;
    bool hasMoved = !NearlyEqual(matrix[3], Shown[3]);
    for (int axis = 0; axis < 3; ++axis) {
        matrix[axis] *= scale[axis];
        hasMoved |= !NearlyEqual(matrix[axis], Shown[axis]);
    }
    if (!hasMoved) return;
    // Taking out the parent's matrix and then the object's own scale leaves the bare rotation.
    // Under a parent scaled by 3, an object scaled by 2 has axes of length 6, then 2, then 1.
    glm::mat3 turn(object.Parent() ? glm::inverse(object.Parent()->WorldMatrix()) * matrix : matrix);
    for (int axis = 0; axis < 3; ++axis) turn[axis] /= object.Placement().Scale[axis];
    object.SetRotation(glm::normalize(glm::quat_cast(turn)));
    object.SetWorldPosition(matrix[3]);
    // Read back instead of using the matrix from above: the smallest rounding between the two
    // would look to Follow like a move by somebody else.
    Shown = object.WorldMatrix();
}

// Defined here because BodyState is only declared in the header, and its owning pointer needs the
// whole type.
RigidBody::RigidBody() = default;
RigidBody::~RigidBody() = default;
void RigidBody::OnEnable() {
    bodies.push_back(this);
    _state = std::make_unique<BodyState>();
}
void RigidBody::OnDisable() {
    std::erase(bodies, this);
    // Destroying the state takes the body out of Bullet. Velocity stays in the fields and counts
    // again once enabled.
    _state = nullptr;
}

void RigidBody::AddImpulse(Vector3 impulse) {
    // An impulse of 6 on a Mass of 2 adds 3 to the velocity. Bullet learns of it at the next step.
    if (!IsKinematic && !IsFrozen) Velocity += impulse / Mass;
}

// ---- Triggers ----

static void TellTriggers(const std::vector<Known>& known) {
    struct News {
        Handle<Collider> Trigger, Other;
        bool HasEntered;
    };
    std::vector<News> news;  // told at the end: listeners may change everything
    for (const Known& trigger : known) {
        if (!trigger.Collider->IsTrigger) continue;
        std::vector<Handle<Collider>> inside;
        // Colliders of the same body are left out. For a trigger without a body that means all
        // others without one, so the ground never enters it.
        for (const Known& other : known)
            if (!other.Collider->IsTrigger && other.Body != trigger.Body && Overlap(trigger.Bounds, other.Bounds) &&
                Touch(trigger.Solid->Object, other.Solid->Object))
                inside.push_back(other.Collider);
        // If A and B were inside and now B and C are, A has left and C has entered. Colliders that
        // are gone by now are not told of.
        const auto tell = [&](const auto& whom, const auto& unless, bool hasEntered) {
            for (const Handle<Collider>& other : whom)
                if (other && std::ranges::find(unless, other) == unless.end())
                    news.push_back({trigger.Collider, other, hasEntered});
        };
        tell(trigger.Solid->Inside, inside, false);
        tell(inside, trigger.Solid->Inside, true);
        trigger.Solid->Inside = std::move(inside);
    }
    // Handles are asked again here, since an earlier listener may have destroyed either side.
    for (const News& entry : news)
        if (entry.Trigger && entry.Other)
            World::Guard(entry.Trigger->Object().Path() + ", trigger",
                         [&] { (entry.HasEntered ? entry.Trigger->Entered : entry.Trigger->Left)(*entry.Other); });
}

// ---- Steps ----

void Physics::Step() {
    // Without an enabled body triggers are not tested either.
    if (bodies.empty()) return;
    std::vector<Known> known;
    int standing = 0;
    bool isGroundNew = false;
    for (Collider* collider : ActiveColliders()) {
        const RigidBody* const body = BodyOf(*collider);
        Solid& solid = Solid::Of(*collider);
        const bool isGround = !body && !collider->IsTrigger;
        // Refresh stands first because every collider needs it, also triggers and parts of bodies,
        // for which the result is then dropped.
        isGroundNew |= solid.Refresh(*collider, isGround) && isGround;
        // Only the ground stands in the world by itself. Parts of bodies are there within their
        // compound, and triggers are tested by hand.
        if (isGround) solid.Enter(All().World), ++standing;
        else solid.Leave();
        known.push_back({collider, &solid, body, collider->WorldBounds()});
    }
    // Whoever lies still is told when the ground has changed.
    if (isGroundNew || std::exchange(All().Standing, standing) != standing)
        for (RigidBody* body : bodies)
            if (body->_state->Body) body->_state->Body->activate();
    for (RigidBody* body : bodies) body->_state->Refresh(*body, known);
    // With 0 substeps Bullet takes exactly one step of the given length and does no blending of
    // its own.
    All().World.stepSimulation(World::FixedStep, 0);
    for (RigidBody* body : bodies) body->_state->Take(*body);
    TellTriggers(known);
}

void Physics::Show(float part) {
    for (RigidBody* body : bodies) body->_state->Show(body->Object(), part);
}

std::vector<Handle<Collider>> Physics::FindAround(Vector3 from, Vector3 to, float radius, LayerMask layers) {
    const float length = glm::distance(from, to);
    // Bullet's height is the distance between the centres of the round ends: points 2 apart with
    // radius 0.5 give a capsule 3 long.
    btCapsuleShape shape(radius, length);  // along Y
    btCollisionObject capsule;
    capsule.setCollisionShape(&shape);
    // Two equal points have no direction. The capsule is then a ball, for which any axis will do.
    const btVector3 axis = length > 0 ? ToBullet((to - from) / length) : btVector3(0, 1, 0);
    capsule.setWorldTransform(btTransform(shortestArcQuat({0, 1, 0}, axis), ToBullet((from + to) * 0.5f)));
    const Box bounds{glm::min(from, to) - radius, glm::max(from, to) + radius};
    std::vector<Handle<Collider>> found;
    for (Collider* collider : ActiveColliders()) {
        if (collider->IsTrigger || !layers.Has(collider->Object().Layer())) continue;
        if (!Overlap(bounds, collider->WorldBounds())) continue;
        Solid& solid = Solid::Of(*collider);
        // Brings in moves since the last step. The choice of hollow or filled has to match that of
        // Step for non-triggers, or the shape would be rebuilt at each change between the two.
        solid.Refresh(*collider, !BodyOf(*collider));
        if (Touch(capsule, solid.Object)) found.push_back(collider);
    }
    return found;
}

}  // namespace Engine
