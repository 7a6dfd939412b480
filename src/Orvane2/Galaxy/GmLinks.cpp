#include "Orvane2/Galaxy/GmLinks.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "Engine/Stage/Sprites.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmNodes.h"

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
            Engine::Material{"Way", {{Engine::ShaderProperty("_Runs"), Engine::Vector4(runs)}}});
    };
    static const std::shared_ptr<Engine::Material> ways[]{make(-1), make(0), make(1)};
    return ways[direction + 1];
}

void GmConnectorLink::SetEnds(Vector3 from, Vector3 to, bool isFromLit, bool isToLit, float fineness) {
    constexpr float Half = 26;  // so far its light falls
    const float length = glm::distance(from, to);
    if (length < 1) return;
    _from = from, _to = to;
    const Vector3 ahead = (to - from) / length, side = glm::cross(Vector3(0, 1, 0), ahead) * (Half / fineness);
    const float run = length * fineness;
    const float lit = static_cast<float>(isFromLit + 2 * isToLit);
    auto& renderer = Object().GetOrAdd<Engine::MeshRenderer>();
    renderer.SetMesh(
        std::make_shared<Engine::Mesh>(Engine::Mesh{.Corners = {from - side, to - side, to + side, from + side},
                                                    .Uvs = {{0, lit}, {1, lit}, {1, lit}, {0, lit}},
                                                    .Indices = {0, 1, 2, 0, 2, 3},
                                                    .Locals = {{0, -Half}, {run, -Half}, {run, Half}, {0, Half}}}));
    if (!renderer.Material()) Run(0);
}

void GmConnectorLink::Run(int direction) {
    _direction = direction;
    auto& renderer = Object().GetOrAdd<Engine::MeshRenderer>();
    renderer.SetMaterial(WayThatRuns(direction));
    renderer.SetSortingLayer(GroundLayer);
    renderer.SetOrder(direction ? 12 : 11);  // over the circles of the stars
}

void GmConnectorLink::ShowSailed(Vector3 ship) {
    if (!_direction) return;
    const Vector3 way = _to - _from;
    const float place = glm::dot(ship - _from, way) / glm::dot(way, way);
    const float sailed = std::clamp(_direction > 0 ? place : 1 - place, 0.0f, 1.0f);
    const Engine::Vector4 runs(_direction, sailed, 0, 0);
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
    _from = start + step, _to = end - step;
    ShowExplored();
}

void GmStarConnectionLink::ShowExplored() {
    SetEnds(_from, _to, _starSystemLinkNode->CanTravelFrom(), _starSystemLinkNode->CanTravelTo());
}

void GmStarConnectionLink::EnableStarLinkAnimation(GmStarNode* from, GmStarNode*, bool enable) {
    const bool isAlong = !from || from->StarSystem().Id == _starSystemLinkNode->FromStarSystemNode();
    Run(!enable ? 0 : isAlong ? 1 : -1);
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
    Object().Get<Engine::MeshRenderer>()->SetMaterial(material);
    _kindling.Stop();
    _kindling = Engine::Tween::Value(0, 1, seconds, show, &Object());
    _kindling.Delay(delay).Ease(Engine::Easing::Linear).OnComplete([this] { Run(0); });
}

// ---- GmPlanetConnectionLink ----

void GmPlanetConnectionLink::SetPlanetLink(GmPlanetNode& from, GmPlanetNode& to) {
    SetEnds(from.Object().WorldPosition(), to.Object().WorldPosition(), true, true, 4);
}

void GmPlanetConnectionLink::SetGateLink(GmPlanetNode& gate, GmStarNode& neighbour) {
    const Vector3 start = gate.Object().WorldPosition(), way = neighbour.Object().WorldPosition() - start;
    const Vector3 end = start + way * std::max(1 - StarReach / glm::length(way), 0.5f);
    SetEnds(start, end, true, neighbour.Explored() >= 1);
}

void GmPlanetConnectionLink::EnableLinkAnimation(bool enable) { Run(enable ? 1 : 0); }

}  // namespace Orvane2
