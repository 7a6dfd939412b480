/*
 * Builds a walkable mesh from colliders and leads agents over it. NavigationMesh::Build gathers
 * the triangles of the colliders below its object, lets Recast turn them into polygons and hands
 * these to Detour, which answers the queries. Agents ask the mesh that was enabled last for a
 * path, keep its corners and use them up frame by frame in Update. The mesh is a picture of the
 * colliders at the time of Build: when they move or change, the walkable area stays as it was
 * until Build runs again.
 */
#include "Engine/Navigation/Navigation.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/geometric.hpp>

#include "Core/Log.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Stage/Sprites.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE_COMPONENT(NavigationMesh, Component)
    MEMBERS(AgentRadius, AgentHeight, MaxSlope, MaxStep)
    ACTION(Build)
END

DESCRIBE_COMPONENT(NavigationAgent, Component)
    MEMBERS(Speed, Acceleration, StoppingDistance)
END

// ---- The ground ----

namespace {

// Lets a unique_ptr give memory back through the library's own free function, so that every early
// return releases what was allocated.
template <class T, void (*Free)(T*)>
struct FreeWith {
    void operator()(T* made) const { Free(made); }
};
template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, FreeWith<T, Free>>;

// Adds what a collider looks like from outside, in the world.
void AddTriangles(const Collider& collider, Mesh& mesh) {
    const Matrix4& matrix = collider.Object().WorldMatrix();
    // The mesh already holds other colliders, so the indices of this one are shifted by the
    // corners that came before.
    const auto first = static_cast<uint32_t>(mesh.Corners.size());
    const size_t firstIndex = mesh.Indices.size();
    const auto add = [&](Vector3 corner) { mesh.Corners.emplace_back(matrix * Vector4(corner, 1)); };
    if (const std::shared_ptr<const Mesh> own = collider.Triangles()) {
        std::ranges::for_each(own->Corners, add);
        for (const uint32_t index : own->Indices) mesh.Indices.push_back(first + index);
    } else {
        // Two triangles for each side, in the numbering of Box::Corner, where bit 0 picks the
        // greater x, bit 1 y and bit 2 z. They run counter-clockwise seen from outside; Recast
        // tells floors from ceilings by that.
        constexpr std::array<uint32_t, 36> Sides{0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 1, 4, 1, 5, 4,
                                                 2, 6, 3, 3, 6, 7, 0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5};
        const Box box = collider.LocalBounds();
        for (int i = 0; i < 8; ++i) add(box.Corner(i));
        for (const uint32_t index : Sides) mesh.Indices.push_back(first + index);
    }
    // A negative determinant means that the transform mirrors and so reverses the order of the
    // corners. Swapping two indices of each triangle turns it back; otherwise floors would face
    // down and not count as walkable.
    if (glm::determinant(matrix) < 0)  // the outside of a mirrored one stays outside
        for (size_t i = firstIndex; i < mesh.Indices.size(); i += 3) std::swap(mesh.Indices[i], mesh.Indices[i + 1]);
}

// Where an agent of this size can stand and go; null where it can nowhere.
Owned<rcPolyMesh, rcFreePolyMesh> WalkablePolygons(const Mesh& mesh, const NavigationMesh& agent) {
    // The grid follows the agent's size. A radius of 0.6 gives cells of 0.2 and steps of 0.1; a
    // height of 1.75 is then rounded up to 18 steps and a MaxStep of 0.35 down to 3, so that
    // rounding never lets an agent through where it does not fit.
    constexpr int CellsInRadius = 3;
    const float cell = agent.AgentRadius / CellsInRadius, step = cell / 2;
    const int height = static_cast<int>(std::ceil(agent.AgentHeight / step)),
              climb = static_cast<int>(agent.MaxStep / step);
    const int corners = static_cast<int>(mesh.Corners.size()), triangles = static_cast<int>(mesh.Indices.size() / 3);
    const std::vector<int> indices(mesh.Indices.begin(), mesh.Indices.end());
    const Box bounds = mesh.Bounds();
    int width = 0, depth = 0;
    rcCalcGridSize(&bounds.Min.x, &bounds.Max.x, cell, &width, &depth);

    rcContext context(false);
    const Owned<rcHeightfield, rcFreeHeightField> field(rcAllocHeightfield());
    const Owned<rcCompactHeightfield, rcFreeCompactHeightfield> open(rcAllocCompactHeightfield());
    const Owned<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
    Owned<rcPolyMesh, rcFreePolyMesh> polygons(rcAllocPolyMesh());
    // Starts at zero, which means not walkable; the next call marks the triangles that are no
    // steeper than MaxSlope.
    std::vector<unsigned char> areas(triangles);
    rcMarkWalkableTriangles(&context, agent.MaxSlope, &mesh.Corners[0].x, corners, indices.data(), triangles,
                            areas.data());
    bool isDone = rcCreateHeightfield(&context, *field, width, depth, &bounds.Min.x, &bounds.Max.x, cell, step) &&
                  rcRasterizeTriangles(&context, &mesh.Corners[0].x, corners, indices.data(), areas.data(), triangles,
                                       *field, climb);
    // The order matters: the first filter can make low obstacles walkable, and the two after it
    // take away ledges and places without headroom, also among those.
    rcFilterLowHangingWalkableObstacles(&context, climb, *field);
    rcFilterLedgeSpans(&context, height, climb, *field);
    rcFilterWalkableLowHeightSpans(&context, height, *field);
    // Each stage needs the result of the one before, so the chain ends at the first failure.
    // Eroding by the radius in cells keeps the mesh away from walls, and an agent can then be
    // treated as a point. Detour takes no more than 6 corners per polygon. A result without
    // polygons counts as a failure.
    isDone = isDone && rcBuildCompactHeightfield(&context, height, climb, *field, *open) &&
             rcErodeWalkableArea(&context, CellsInRadius, *open) && rcBuildDistanceField(&context, *open) &&
             rcBuildRegions(&context, *open, 0, 8, 20) && rcBuildContours(&context, *open, 1.3f, 0, *contours) &&
             rcBuildPolyMesh(&context, *contours, 6, *polygons) && polygons->npolys > 0;
    if (!isDone) return nullptr;
    // The default query filter passes only polygons that have some flag set, and Recast leaves the
    // flags at zero.
    std::fill_n(polygons->flags, polygons->npolys, 1);
    return polygons;
}

}  // namespace

// Query refers to Mesh and is declared after it, so it is destroyed first.
struct NavigationMesh::Ground {
    std::vector<Handle<Collider>> Colliders;
    Owned<dtNavMesh, dtFreeNavMesh> Mesh;
    Owned<dtNavMeshQuery, dtFreeNavMeshQuery> Query;
    dtQueryFilter Filter;

    bool Take(const rcPolyMesh& polygons, const NavigationMesh& agent) {
        dtNavMeshCreateParams parameters{};
        parameters.verts = polygons.verts, parameters.vertCount = polygons.nverts;
        parameters.polys = polygons.polys, parameters.polyCount = polygons.npolys, parameters.nvp = polygons.nvp;
        parameters.polyAreas = polygons.areas, parameters.polyFlags = polygons.flags;
        std::copy_n(polygons.bmin, 3, parameters.bmin), std::copy_n(polygons.bmax, 3, parameters.bmax);
        parameters.walkableHeight = agent.AgentHeight, parameters.walkableRadius = agent.AgentRadius;
        parameters.walkableClimb = agent.MaxStep;
        parameters.cs = polygons.cs, parameters.ch = polygons.ch;
        parameters.buildBvTree = true;
        unsigned char* data = nullptr;
        int size = 0;
        Mesh.reset(dtAllocNavMesh());
        Query.reset(dtAllocNavMeshQuery());
        // With DT_TILE_FREE_DATA the mesh takes over `data` and frees it at its own end.
        return dtCreateNavMeshData(&parameters, &data, &size) &&
               dtStatusSucceed(Mesh->init(data, size, DT_TILE_FREE_DATA)) &&
               dtStatusSucceed(Query->init(Mesh.get(), 2048));
    }

    // Gives 0 when no polygon lies within `reach` of the point on each axis; `nearest` is then of
    // no use.
    dtPolyRef Find(Vector3 point, Vector3 reach, Vector3& nearest) const {
        dtPolyRef found = 0;
        Query->findNearestPoly(&point.x, &reach.x, &Filter, &found, &nearest.x);
        return found;
    }
    // The mesh is a little coarse: the height comes from the colliders.
    Vector3 Lower(Vector3 point, float reach) const {
        // The ray starts `reach` above the point and ends as far below: for height 5 and reach 1
        // it runs from 6 to 4. The nearest hit is the highest surface. Colliders destroyed since
        // Build are skipped, and without a hit the point stays as it is.
        const Ray down{point + Vector3(0, reach, 0), {0, -1, 0}};
        std::optional<RayHit> top;
        for (const Handle<Collider>& collider : Colliders)
            if (const std::optional<RayHit> hit = collider ? collider->Cast(down, 2 * reach) : std::nullopt)
                if (!top || hit->Distance < top->Distance) top = hit;
        return top ? top->Point : point;
    }
};

// The last one enabled serves all agents; when it is disabled, the one before it takes over again.
static std::vector<const NavigationMesh*> grounds;  // the active ones
static const NavigationMesh* Ground() { return grounds.empty() ? nullptr : grounds.back(); }

// Constructor and destructor are defined here because Ground is complete only in this place.
NavigationMesh::NavigationMesh() = default;
NavigationMesh::~NavigationMesh() = default;
void NavigationMesh::OnEnable() { grounds.push_back(this); }
void NavigationMesh::OnDisable() { std::erase(grounds, this); }
void NavigationMesh::OnStart() { Build(); }

void NavigationMesh::Build() {
    // Dropped first, so after a failed build there is no ground at all, and searches find nothing
    // instead of using the old one.
    _ground = nullptr;
    auto ground = std::make_unique<Ground>();
    Mesh mesh;
    for (const Handle<Collider>& collider : Object().GetAllInChildren<Collider>())
        if (collider->IsActive() && !collider->IsTrigger)
            AddTriangles(*collider, mesh), ground->Colliders.push_back(collider);
    // WalkablePolygons takes the address of the first corner, so it must not get an empty mesh.
    const auto polygons = mesh.Indices.empty() ? nullptr : WalkablePolygons(mesh, *this);
    if (!polygons || !ground->Take(*polygons, *this))
        return Core::LogError(Object().Path() + ": there is no ground to walk on");
    _ground = std::move(ground);
}

std::optional<Vector3> NavigationMesh::FindNear(Vector3 point) const {
    Vector3 nearest;
    // Half sizes of the search box: four radii to each side and two heights up and down.
    const Vector3 reach(4 * AgentRadius, 2 * AgentHeight, 4 * AgentRadius);
    if (!_ground || !_ground->Find(point, reach, nearest)) return {};
    return _ground->Lower(nearest, AgentHeight / 2);
}

std::vector<Vector3> NavigationMesh::FindPath(Vector3 from, Vector3 to) const {
    constexpr int MostCorners = 256;
    const std::optional<Vector3> begin = FindNear(from), end = FindNear(to);
    if (!begin || !end) return {};
    // Both ends were already brought to the mesh and only their height was corrected since, so a
    // smaller box is enough to find their polygons.
    const Vector3 reach(AgentRadius, AgentHeight, AgentRadius);
    Vector3 first, last;
    const dtPolyRef start = _ground->Find(*begin, reach, first), goal = _ground->Find(*end, reach, last);
    std::array<dtPolyRef, MostCorners> polygons;
    std::array<Vector3, MostCorners> corners;
    int count = 0;
    const dtNavMeshQuery& query = *_ground->Query;
    query.findPath(start, goal, &first.x, &last.x, &_ground->Filter, polygons.data(), &count, MostCorners);
    if (count == 0) return {};
    // When the goal cannot be reached, Detour gives the way to the polygon nearest to it. The end
    // is then moved onto that polygon, so the path leads as close as it can.
    if (polygons[count - 1] != goal) query.closestPointOnPoly(polygons[count - 1], &last.x, &last.x, nullptr);
    // `count` goes in as the number of polygons and comes out as the number of corners. With all
    // crossings there is a corner at every polygon edge, not only at turns, so that the heights
    // set below follow the ground on slopes and stairs.
    query.findStraightPath(&first.x, &last.x, polygons.data(), count, &corners[0].x, nullptr, nullptr, &count,
                           MostCorners, DT_STRAIGHTPATH_ALL_CROSSINGS);
    std::vector<Vector3> path(corners.begin(), corners.begin() + count);
    for (Vector3& corner : path) corner = _ground->Lower(corner, AgentHeight / 2);
    return path;
}

// ---- Agents ----

bool NavigationAgent::IsOnMesh() const {
    const NavigationMesh* const ground = Ground();
    const std::optional<Vector3> near = ground ? ground->FindNear(Object().WorldPosition()) : std::nullopt;
    // The distance counts height as well, so an agent high above the mesh is not on it.
    return near && glm::distance(*near, Object().WorldPosition()) <= ground->AgentRadius;
}

bool NavigationAgent::Warp(Vector3 position) {
    // Stops the agent even if no place is found near the position; it then stays where it is.
    Stop();
    const NavigationMesh* const ground = Ground();
    const std::optional<Vector3> near = ground ? ground->FindNear(position) : std::nullopt;
    if (near) Object().SetWorldPosition(*near);
    return near.has_value();
}

bool NavigationAgent::SetDestination(Vector3 destination) {
    const NavigationMesh* const ground = Ground();
    // The new path replaces the old one even when it is empty, so a failed search also ends the
    // walk that was under way.
    _path = ground ? ground->FindPath(Object().WorldPosition(), destination) : std::vector<Vector3>();
    if (_path.empty()) return Stop(), false;
    return true;
}

// Measured along the corners still ahead, not straight to the goal; 0 without a path.
float NavigationAgent::RemainingDistance() const {
    float distance = 0;
    Vector3 from = Object().WorldPosition();
    for (const Vector3& corner : _path) distance += glm::distance(from, corner), from = corner;
    return distance;
}

void NavigationAgent::Update() {
    const auto seconds = static_cast<float>(World::Current().FrameTime());
    if (_path.empty() || seconds <= 0) return;
    // From here on the way ends StoppingDistance before the last corner.
    const float left = std::max(RemainingDistance() - StoppingDistance, 0.0f);
    // Slow enough to come to rest at the end.
    const float speed =
        std::min({Speed, glm::length(_velocity) + Acceleration * seconds, std::sqrt(2 * Acceleration * left)});
    const Vector3 before = Object().WorldPosition();
    Vector3 place = before;
    auto corner = _path.begin();
    // Spends this frame's way corner by corner. With a way of 3 and corners at 2 and 6 on a line,
    // the first is reached, 1 is left, and the agent goes a quarter of the next 4, to 3. As
    // `distance` is greater than `way` where it divides, it is never zero.
    for (float way = std::min(speed * seconds, left); corner != _path.end(); ++corner) {
        const float distance = glm::distance(place, *corner);
        if (distance > way) {
            place += (*corner - place) * (way / distance);
            break;
        }
        place = *corner;
        way -= distance;
    }
    // Corners passed go away; the one being walked to stays first.
    _path.erase(_path.begin(), corner);
    Object().SetWorldPosition(place);
    // Taken from the straight way really made, so cutting across a corner within one frame lowers
    // the speed from which the next one accelerates.
    _velocity = (place - before) / seconds;
    // This step has covered all that was left, so the walk is over.
    if (speed * seconds >= left) Stop();
}

}  // namespace Engine
