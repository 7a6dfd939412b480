#include "Orvane2/Galaxy/GmLinks.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "Engine/Stage/Sprites.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Galaxy/GmPlaces.h"

namespace Orvane2 {

using Engine::Vector2, Engine::Vector3;

DESCRIBE(GmConnectorLink, Engine::Component)
END

DESCRIBE_COMPONENT(GmStarConnectionLink, GmConnectorLink)
END

DESCRIBE_COMPONENT(GmPlanetConnectionLink, GmConnectorLink)
END

// Shared, so that all ways are drawn in one go.
static std::shared_ptr<Engine::Material> WayThatRuns(int direction) {
    static const auto make = [](float runs) {
        return std::make_shared<Engine::Material>(
            Engine::Material{"Way", {{Engine::ShaderProperty("_Runs"), Engine::Vector4(runs, 0, 0, 0)}}});
    };
    static const std::shared_ptr<Engine::Material> ways[]{make(-1), make(0), make(1)};
    return ways[direction + 1];
}

void GmConnectorLink::SetPoints(std::vector<Vector3> points, bool isFromLit, bool isToLit, float fineness) {
    constexpr float Half = 26;  // so far its light falls
    const size_t last = points.size() - 1;
    const float lit = static_cast<float>(isFromLit + 2 * isToLit);
    Engine::Mesh mesh;
    float run = 0;
    for (size_t i = 0; i <= last; ++i) {
        const Vector3 ahead = points[std::min(i + 1, last)] - points[std::max<size_t>(i, 1) - 1];
        if (glm::length(ahead) < 0.01f) return;
        const Vector3 side = glm::cross(Vector3(0, 1, 0), glm::normalize(ahead)) * (Half / fineness);
        if (i > 0) run += glm::distance(points[i - 1], points[i]) * fineness;
        for (const float edge : {-1.0f, 1.0f}) {
            mesh.Corners.push_back(points[i] + side * edge);
            mesh.Uvs.emplace_back(static_cast<float>(i) / static_cast<float>(last), lit);
            mesh.Locals.emplace_back(run, Half * edge);
        }
        const auto next = static_cast<uint32_t>(2 * i);
        if (i < last) mesh.Indices.insert(mesh.Indices.end(), {next, next + 2, next + 3, next, next + 3, next + 1});
    }
    _points = std::move(points);
    auto& renderer = Object().GetOrAdd<Engine::MeshRenderer>();
    renderer.SetMesh(std::make_shared<Engine::Mesh>(std::move(mesh)));
    if (!renderer.Material()) Run(0);
}

void GmConnectorLink::Run(int direction) {
    _direction = direction;
    auto& renderer = Object().GetOrAdd<Engine::MeshRenderer>();
    renderer.SetMaterial(WayThatRuns(direction));
    renderer.SetSortingLayer(GroundLayer);
    renderer.SetOrder(direction ? 12 : 11);  // over the circles of the stars
}

void GmConnectorLink::ShowSailed(float part) {
    const Engine::Vector4 runs(_direction, std::clamp(part, 0.0f, 1.0f), 0, 0);
    Object().Get<Engine::MeshRenderer>()->SetMaterial(
        std::make_shared<Engine::Material>(Engine::Material{"Way", {{Engine::ShaderProperty("_Runs"), runs}}}));
}

// Ways end before the circles of a star.
constexpr float StarReach = 88;

// ---- GmStarConnectionLink ----

void GmStarConnectionLink::SetSystemLink(const StarSystemLinkNode& link, GmStarNode& from, GmStarNode& to) {
    _starSystemLinkNode = &link;
    const Vector3 start = from.Object().WorldPosition(), end = to.Object().WorldPosition(), way = end - start;
    const Vector3 step = way * (StarReach / std::max(glm::length(way), 3 * StarReach));
    _points = {start + step, end - step};
    ShowExplored();
}

void GmStarConnectionLink::ShowExplored() {
    SetPoints(_points, _starSystemLinkNode->CanTravelFrom(), _starSystemLinkNode->CanTravelTo());
}

void GmStarConnectionLink::EnableStarLinkAnimation(GmStarNode* from, GmStarNode*, bool enable) {
    const bool isAlong = !from || from->StarSystem().Id == _starSystemLinkNode->FromStarSystemNode();
    Run(!enable ? 0 : isAlong ? 1 : -1);
}

void GmStarConnectionLink::ShowShip(Vector3 ship) {
    const Vector3 from = _points.front(), way = _points.back() - from;
    const float place = glm::dot(ship - from, way) / glm::dot(way, way);
    if (_direction) ShowSailed(_direction > 0 ? place : 1 - place);
}

void GmStarConnectionLink::Kindle(const GmStarNode& star, double delay, double seconds) {
    if (_direction) return;  // the ship's way has another look
    const float end = star.StarSystem().Id == _starSystemLinkNode->FromStarSystemNode() ? 1 : 2;
    const auto material = std::make_shared<Engine::Material>(Engine::Material{.Shader = "Way"});
    const auto show = [material, end](float part) {
        material->Values.Set(Engine::ShaderProperty("_Kindling"), {end, part, 0, 0});
        Engine::StageGraphic::Changed();
    };
    show(0);
    Object().GetOrAdd<Engine::MeshRenderer>().SetMaterial(material);
    _kindling.Stop();
    _kindling = Engine::Tween::Value(0, 1, seconds, show, &Object());
    _kindling.Delay(delay).Ease(Engine::Easing::Linear).OnComplete([this] { Run(0); });
}

// ---- GmPlanetConnectionLink ----

void GmPlanetConnectionLink::SetPlanetLink(const GmOrbitWay& way) {
    constexpr int Steps = 24;
    std::vector<Vector3> points;
    for (int i = 0; i <= Steps; ++i) points.push_back(way.At(static_cast<float>(i) / Steps));
    SetPoints(std::move(points), true, true, 4);
}

void GmPlanetConnectionLink::SetGateLink(GmPlanetNode& gate, GmStarNode& neighbour) {
    const Vector3 start = gate.Object().WorldPosition(), way = neighbour.Object().WorldPosition() - start;
    const Vector3 end = start + way * std::max(1 - StarReach / glm::length(way), 0.5f);
    SetPoints({start, end}, true, neighbour.Explored() >= 1);
}

void GmPlanetConnectionLink::EnableLinkAnimation(bool enable, bool backwards) { Run(!enable ? 0 : backwards ? -1 : 1); }

}  // namespace Orvane2
