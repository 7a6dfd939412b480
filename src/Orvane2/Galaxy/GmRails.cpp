#include "Orvane2/Galaxy/GmRails.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "Engine/Object.h"

namespace Orvane2 {

using Engine::Matrix4, Engine::Vector2, Engine::Vector3, Engine::Vector4;

DESCRIBE_COMPONENT(GmRails, Engine::Component)
END

DESCRIBE_COMPONENT(GmSmallWorlds, Engine::StageGraphic)
END

// ---- GmRails ----

void GmRails::SetOrbits(std::vector<float> radii) {
    std::ranges::sort(radii, std::greater());
    if (radii.empty()) return;
    const float reach = radii.front() + 20;
    auto& renderer = Object().GetOrAdd<Engine::MeshRenderer>();
    renderer.SetMesh(std::make_shared<Engine::Mesh>(
        Engine::Mesh{.Corners = {{-reach, 0, -reach}, {-reach, 0, reach}, {reach, 0, reach}, {reach, 0, -reach}},
                     .Indices = {0, 1, 2, 0, 2, 3},
                     .Locals = {{-reach, -reach}, {-reach, reach}, {reach, reach}, {reach, -reach}}}));
    _materials.clear();
    for (size_t first = 0; first < radii.size(); first += 4) {
        Vector4 orbits(0);
        for (size_t i = first; i < std::min(first + 4, radii.size()); ++i)
            orbits[static_cast<int>(i - first)] = radii[i];
        auto material = std::make_shared<Engine::Material>(Engine::Material{.Shader = "Rails"});
        material->Values.Set(Engine::ShaderProperty("_Orbits"), orbits);
        if (first == 0) material->Values.Set(Engine::ShaderProperty("_Outermost"), Vector4(radii.front()));
        _materials.push_back(std::move(material));
    }
    renderer.SetMaterials(_materials);
}

void GmRails::Set(const char* property, Vector4 value) {
    for (const auto& material : _materials) material->Values.Set(Engine::ShaderProperty(property), value);
    Engine::StageGraphic::Changed();
}

void GmRails::SetThickness(float thickness) { Set("_Thickness", Vector4(thickness)); }

void GmRails::SetExplored(float part, Engine::Color light) {
    Set("_Explored", Vector4(part));
    Set("_Glow", {light.R, light.G, light.B, 1});
}

void GmRails::SetGoal(bool isGoal) { Set("_Goal", Vector4(isGoal)); }

// ---- GmSmallWorlds ----

Engine::Box GmSmallWorlds::LocalBounds() const {
    Engine::Box bounds;
    for (const World& world : _worlds)
        bounds.Include(world.Place - 2 * world.Radius), bounds.Include(world.Place + 2 * world.Radius);
    return bounds;
}

void GmSmallWorlds::Paint(Engine::StagePainter& stage) const {
    const Matrix4& transform = Object().WorldMatrix();
    if (!stage.Sees(LocalBounds(), transform)) return;
    if (!_ball) _ball = Engine::Drawing::Find("MapWorld", Engine::Drawing::Parts::Whole);
    if (!_gate) _gate = Engine::Drawing::Find("MapGate", Engine::Drawing::Parts::Whole);
    const Vector3 ahead = stage.Forward(), right = glm::normalize(glm::cross(Vector3(0, 1, 0), ahead)),
                  up = glm::cross(ahead, right);
    for (const World& world : _worlds) {
        const std::vector<Engine::Sheet>& sheets = (world.IsGate ? _gate : _ball)->At(stage.PixelsPerUnit(transform));
        if (sheets.empty()) continue;
        const Engine::Rectangle& paper = sheets.front().Place;
        const float scale = 2 * world.Radius / paper.Width;
        // The lit side of a ball faces the star, a gate stands upright.
        const Vector2 toStar = world.IsGate
                                   ? Vector2(0, 1)
                                   : -glm::normalize(Vector2(glm::dot(world.Place, right), glm::dot(world.Place, up)));
        const Vector3 top = (right * toStar.x + up * toStar.y) * scale,
                      side = (right * toStar.y - up * toStar.x) * scale;
        const Vector3 place = Vector3(transform * Vector4(world.Place, 1)) + up * world.Radius;
        stage
            .Add({Vector4(side, 0), Vector4(top, 0), Vector4(ahead, 0), Vector4(place, 1)}, SortingLayerAt(place),
                 Order())
            .Draw(*sheets.front().Sprite, {-paper.Width / 2, -paper.Height / 2, paper.Width, paper.Height},
                  world.Color.WithAlpha(CornerColor().A));
    }
}

}  // namespace Orvane2
