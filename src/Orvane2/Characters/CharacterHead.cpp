#include "Orvane2/Characters/CharacterHead.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <numbers>

#include "Engine/Render/Drawing.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace Orvane2 {

using Engine::Vector2;
using Engine::Vector3;
using Engine::Vertex;

DESCRIBE_COMPONENT(CharacterHead, Engine::Graphic)
    MEMBER(_ground, Key("Ground"))
    MEMBER(_lineColor, Key("LineColor"))
    MEMBER(_lineWidth, Key("LineWidth"))
    MEMBER(_isSquare, Key("IsSquare"))
END

void CharacterHead::OnWake() {
    PriorityOptimisation = true;
    SkinOptimised.Add([this] { Changed(); });
}

void CharacterHead::Show(std::shared_ptr<SharedModel::Character> character) {
    _character = std::move(character);
    _record.Cleanup();
    _record.AddTracker(_character, [this] {
        if (_character->CharacterLookJson) Dress();
    });
    Dress();
}

void CharacterHead::Show(const SharedModel::CharacterDesign& design) {
    const auto anybody = std::make_shared<SharedModel::Character>();
    anybody->CharacterDesignId = design.Id;
    Show(anybody);
}

void CharacterHead::SetLine(Engine::Color color) {
    _lineColor = color;
    Changed();
}

// In a battle each blow changes their record. Whoever is dressed anew does not show until their clothes are packed.
void CharacterHead::Dress() {
    if (_character) {
        CharacterAtlasController& clothes = *Object().Get<CharacterAtlasController>();
        const auto& look = _character->CharacterLookJson;
        const bool isSameKind =
            std::exchange(_dressedAs, _character->CharacterDesignId) == _character->CharacterDesignId;
        if (!isSameKind || !look || Core::ToJson(*look) != Core::ToJson(clothes.CharacterLook()))
            clothes.Show(*_character);
    }
    Object().Find("Nobody")->SetActive(!_character);
    Changed();
}

// The drawings of its clothes come when they are ready.
void CharacterHead::Update() {
    if (std::exchange(_drawings, Engine::Drawing::Changes()) != _drawings) Changed();
}

// ---- The picture ----

// Cuts away what lies outside: each triangle loses what is beyond the sides of the window, of which a round one has
// many.
class Window {
public:
    Window(Vector2 center, Vector2 reach, bool isRound) : _center(center), _leastReach(std::min(reach.x, reach.y)) {
        const int sides = isRound ? 40 : 4;
        for (int side = 0; side < sides; ++side) {
            const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(side) / static_cast<float>(sides);
            _sides.push_back({{std::cos(angle), std::sin(angle)}, side % 2 && !isRound ? reach.y : reach.x});
        }
    }

    void Draw(Engine::Painter& painter, const Engine::Skeleton::Shapes& shapes) {
        for (size_t i = 0; i + 2 < shapes.Indices.size(); i += 3)
            Add(shapes.Vertices[shapes.Indices[i]], shapes.Vertices[shapes.Indices[i + 1]],
                shapes.Vertices[shapes.Indices[i + 2]]);
        if (!_indices.empty()) painter.Triangles(_vertices, _indices, shapes.Texture);
    }

private:
    struct Side {
        Vector2 Outwards;
        float Reach;
    };

    void Add(const Vertex& a, const Vertex& b, const Vertex& c) {
        _shape.assign({a, b, c});
        const auto isInside = [this](const Vertex& corner) {
            return glm::distance(Vector2(corner.Position), _center) <= _leastReach * 0.99f;
        };
        if (!std::ranges::all_of(_shape, isInside))
            for (const Side& side : _sides)
                if (!_shape.empty()) Cut(side);
        const auto first = static_cast<uint32_t>(_vertices.size());
        _vertices.insert(_vertices.end(), _shape.begin(), _shape.end());
        for (uint32_t i = 2; i < _shape.size(); ++i)
            for (const uint32_t corner : {0u, i - 1, i}) _indices.push_back(first + corner);
    }

    void Cut(const Side& side) {
        const auto depth = [&](const Vertex& corner) {
            return side.Reach - glm::dot(Vector2(corner.Position) - _center, side.Outwards);
        };
        const auto isKept = [&](const Vertex& corner) { return depth(corner) >= 0; };
        if (std::ranges::all_of(_shape, isKept)) return;  // as most sides leave it
        _kept.clear();
        for (size_t i = 0; i < _shape.size(); ++i) {
            const Vertex &from = _shape[i], &to = _shape[(i + 1) % _shape.size()];
            const float start = depth(from), end = depth(to);
            if (start >= 0) _kept.push_back(from);
            if ((start >= 0) != (end >= 0)) _kept.push_back(Between(from, to, start / (start - end)));
        }
        std::swap(_shape, _kept);
    }

    static Vertex Between(const Vertex& from, const Vertex& to, float part) {
        Vertex middle = from;
        middle.Position = glm::mix(from.Position, to.Position, part);
        middle.Uv = glm::mix(from.Uv, to.Uv, part);
        middle.Local = glm::mix(from.Local, to.Local, part);
        return middle;
    }

    Vector2 _center;
    float _leastReach;
    std::vector<Side> _sides;
    std::vector<Vertex> _shape, _kept;  // the triangle that is cut, and what a side leaves of it
    std::vector<Vertex> _vertices;
    std::vector<uint32_t> _indices;
};

void CharacterHead::Paint(Engine::Painter& painter) const {
    // The middle of what shows, from the neck, and from there to the edge: a face, or on a portrait the shoulders, too.
    const Vector2 Middle(0.9f, _isSquare ? 2.6f : 3.6f);
    const float Reach = _isSquare ? 5.6f : 4.9f;
    const Engine::Rectangle& place = Object().Rectangle();
    const bool isRound = !_isSquare;
    const Vector2 reach = (isRound ? Vector2(std::min(place.Width, place.Height)) : place.Size()) / 2.0f;
    const float radius = reach.x, corners = isRound ? radius : 0;
    painter.Fill(place, Tinted(_ground), corners);
    const std::optional<Engine::Frame> neck =
        _character && HasFigure() ? Skeleton().FindFrame("head") : std::optional<Engine::Frame>();
    if (neck && radius > 0) {
        const float size = radius / (Reach * glm::length(neck->Up));
        const Vector2 toMiddle = place.Center() - neck->Place(Middle) * size;
        const Engine::Matrix4 toFeet = glm::translate(painter.Transform, Vector3(toMiddle, 0));
        const Engine::Matrix4 transform = glm::scale(toFeet, {size, size, 1});
        const float pixels = glm::length(Vector3(transform[0]));
        const Vector2 center(painter.Transform * Engine::Vector4(place.Center(), 0, 1));
        Window(center, pixels / size * (reach - _lineWidth / 2), isRound)
            .Draw(painter, Figure::Draw(transform, pixels, Engine::Pack(Tinted(Color()), painter.Alpha)));
    }
    if (_lineWidth > 0) painter.Outline(place, Tinted(_lineColor), _lineWidth, corners);
}

std::shared_ptr<SharedModel::Character> LeaderOf(const SharedModel::Ship& ship) {
    std::vector<std::shared_ptr<SharedModel::Character>> crew = SharedModel::Each(ship.Characters);
    crew.insert(crew.end(), ship.DeadCharacters.begin(), ship.DeadCharacters.end());  // in a battle
    const auto captain = std::ranges::find_if(crew, [](const auto& member) { return member->IsCaptain(); });
    if (captain != crew.end()) return *captain;
    return crew.empty() ? nullptr : crew.front();
}

std::shared_ptr<SharedModel::Character> LeaderOf(const SharedModel::IUserProfile& player) {
    if (const SharedModel::Ship* const ship = player.GetShip()) return LeaderOf(*ship);
    const auto* const summary = dynamic_cast<const SharedModel::ORVSharedUserBase*>(&player);
    if (!summary) return nullptr;
    if (summary->CharacterModel || !summary->CaptainDesignId) return summary->CharacterModel;
    const auto captain = std::make_shared<SharedModel::Character>();
    captain->CharacterDesignId = summary->CaptainDesignId;
    captain->CharacterLookJson = summary->CharacterLookJson;
    return captain;
}

}  // namespace Orvane2
