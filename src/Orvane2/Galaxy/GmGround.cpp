#include "Orvane2/Galaxy/GmGround.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>
#include <random>

#include "Engine/Object.h"

namespace Orvane2 {

using Engine::Color, Engine::Rectangle, Engine::Texture, Engine::Vector2;

DESCRIBE_COMPONENT(GmGround, Engine::Component)
END

namespace {

constexpr float Margin = 450, Widest = 190;  // around the stars; how far from a hole the highest sheet still ends
constexpr float FineCell = 5, CoarseCell = 20;

struct Hole {
    Vector2 Middle;
    float Radius;
};

// Cells of a picture that lies on the chart, from its upper left corner.
template <class Change>
void ForCellsAround(const Texture& picture, const Rectangle& chart, Vector2 middle, float reach, Change change) {
    const Vector2 cell = chart.Size() / Vector2(picture.Width, picture.Height);
    const auto from = glm::max(glm::ivec2((middle - reach - chart.Min()) / cell), 0);
    const auto to =
        glm::min(glm::ivec2((middle + reach - chart.Min()) / cell), glm::ivec2(picture.Width, picture.Height) - 1);
    for (int y = from.y; y <= to.y; ++y)
        for (int x = from.x; x <= to.x; ++x)
            change(static_cast<size_t>(y) * picture.Width + x,
                   glm::distance(middle, chart.Min() + (Vector2(x, y) + 0.5f) * cell));
}

// Torn by hand: a round hole, and smaller ones that overlap its edge.
void TearAround(const GmGround::Lamp& lamp, std::vector<Hole>& holes) {
    const float radius = 78 + 90 * lamp.Burns;
    std::minstd_rand dice(static_cast<unsigned>(std::abs(lamp.Place.x * 7 + lamp.Place.y)) + 1);
    const auto roll = [&](float from, float to) {
        return from + (to - from) * static_cast<float>(dice() % 1000) / 1000;
    };
    holes.push_back({lamp.Place, radius * 0.8f});
    constexpr int Around = 11;
    for (int i = 0; i < Around; ++i) {
        const float turn = 2 * std::numbers::pi_v<float> * (static_cast<float>(i) + roll(0, 0.5f)) / Around;
        holes.push_back(
            {lamp.Place + Vector2(std::sin(turn), std::cos(turn)) * radius * 0.62f, radius * roll(0.34f, 0.52f)});
    }
}
void TearAlong(const GmGround::Way& way, std::vector<Hole>& holes) {
    const int count = static_cast<int>(glm::distance(way.From, way.To) / 16);
    for (int i = 3; i < count - 2; ++i) {
        const float step = static_cast<float>(i);
        holes.push_back({glm::mix(way.From, way.To, step / static_cast<float>(count)),
                         46 + 7 * std::sin(step * 0.9f) + 4 * std::sin(step * 2.3f)});
    }
}

// How far each cell lies from the nearest edge: whole units, and the rest.
void DrawHoles(Texture& picture, const Rectangle& chart, const std::vector<Hole>& holes) {
    std::vector<float> outside(static_cast<size_t>(picture.Width) * picture.Height, Widest);
    for (const Hole& hole : holes)
        ForCellsAround(picture, chart, hole.Middle, hole.Radius + Widest, [&](size_t cell, float distance) {
            outside[cell] = std::min(outside[cell], distance - hole.Radius);
        });
    std::vector<uint8_t> bytes;
    bytes.reserve(outside.size() * 4);
    for (const float units : outside) {
        const float shown = std::clamp(units + 64, 0.0f, 255.0f), whole = std::floor(shown);
        bytes.insert(bytes.end(), {static_cast<uint8_t>(whole), static_cast<uint8_t>((shown - whole) * 255), 0, 255});
    }
    picture.Write(0, 0, picture.Width, picture.Height, bytes);
}

void DrawLights(Texture& picture, const Rectangle& chart, const std::vector<GmGround::Lamp>& lamps) {
    std::vector<Engine::Vector3> light(static_cast<size_t>(picture.Width) * picture.Height, Engine::Vector3(0));
    static const std::vector<float> fading{0.5f, 0.4f, 0.26f, 0.17f, 0.12f, 0.08f, 0.04f, 0.01f, 0};
    for (const GmGround::Lamp& lamp : lamps) {
        if (lamp.Burns <= 0) continue;
        const float reach = 260 * (0.45f + 0.55f * lamp.Burns), strength = 0.3f + 0.6f * lamp.Burns;
        ForCellsAround(picture, chart, lamp.Place, reach, [&](size_t cell, float distance) {
            const float part = std::min(distance / reach, 1.0f);
            // What is far from a flame is lit by its last, violet light.
            const Color color = Lerp(lamp.Light, {0.34f, 0.2f, 0.4f}, std::min(part * 1.3f, 1.0f));
            const Engine::Vector3 added =
                Engine::Vector3(color.R, color.G, color.B) * strength * Engine::Along(fading, part, 0.0f);
            light[cell] += (1.0f - light[cell]) * added;
        });
    }
    std::vector<uint8_t> bytes;
    bytes.reserve(light.size() * 4);
    for (const Engine::Vector3& color : light)
        for (const float part : {color.r, color.g, color.b, 1.0f})
            bytes.push_back(static_cast<uint8_t>(part * 255 + 0.5f));
    picture.Write(0, 0, picture.Width, picture.Height, bytes);
}

}  // namespace

void GmGround::LayOut(const std::vector<Lamp>& lamps) {
    Vector2 min(INFINITY), max(-INFINITY);
    for (const Lamp& lamp : lamps) min = glm::min(min, lamp.Place), max = glm::max(max, lamp.Place);
    const Vector2 corner = min - Margin, size = max - min + 2 * Margin;
    const Rectangle chart{corner.x, corner.y, size.x, size.y};
    if (chart == _chart) return;
    _chart = chart;
    const auto picture = [&](float cell) {
        return std::make_shared<Texture>(static_cast<int>(size.x / cell), static_cast<int>(size.y / cell));
    };
    for (Sheets* const sheets : {&_now, &_before}) *sheets = {picture(FineCell), picture(CoarseCell)};
    auto& renderer = Object().GetOrAdd<Engine::MeshRenderer>();
    // It goes on around the chart, as far as one can see.
    Engine::Mesh ground{.Indices = {0, 1, 2, 0, 2, 3}};
    for (const Vector2 uv : {Vector2(-1, -1), {-1, 2}, {2, 2}, {2, -1}}) {
        const Vector2 place = corner + uv * size;
        ground.Corners.emplace_back(place.x, 0, place.y);
        ground.Uvs.push_back(uv), ground.Locals.push_back(place);
    }
    renderer.SetMesh(std::make_shared<Engine::Mesh>(std::move(ground)));
    _material = std::make_shared<Engine::Material>(Engine::Material{.Shader = "Night"});
    renderer.SetMaterial(_material);
}

void GmGround::Open(const std::vector<Lamp>& lamps, const std::vector<Way>& ways, double seconds) {
    if (lamps.empty()) return;
    LayOut(lamps);
    std::swap(_now, _before);
    std::vector<Hole> holes;
    for (const Lamp& lamp : lamps)
        if (lamp.Burns > 0) TearAround(lamp, holes);
    for (const Way& way : ways) TearAlong(way, holes);
    DrawHoles(*_now.Holes, _chart, holes);
    DrawLights(*_now.Lights, _chart, lamps);
    _material->Textures.Set(Engine::ShaderProperty("_Holes"), _now.Holes);
    _material->Textures.Set(Engine::ShaderProperty("_Lights"), _now.Lights);
    _material->Textures.Set(Engine::ShaderProperty("_HolesBefore"), _before.Holes);
    _material->Textures.Set(Engine::ShaderProperty("_LightsBefore"), _before.Lights);
    const auto slide = [this](float part) {
        _material->Values.Set(Engine::ShaderProperty("_Opened"), Engine::Vector4(part));
        Engine::StageGraphic::Changed();
    };
    _sliding.Stop();
    slide(seconds > 0 ? 0 : 1);
    if (seconds > 0) _sliding = Engine::Tween::Value(0, 1, seconds, slide, &Object());
}

}  // namespace Orvane2
