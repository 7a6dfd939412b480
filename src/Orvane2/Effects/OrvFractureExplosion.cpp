/*
 * Tears a layered picture into ragged pieces that drift apart and turn while their embers die
 * down. Prepare samples where the picture is solid, spreads middles over those points and cuts out
 * a piece around each. StartFractureExplosion takes over the look of the picture, hides it and
 * sets the clock to 0; a negative time means that nothing runs. Update moves the clock, and Paint
 * works out each piece's position from that time alone, so the pieces themselves never change
 * while they fly.
 */
#include "Orvane2/Effects/OrvFractureExplosion.h"

#include <algorithm>
#include <cmath>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "Core/Random.h"
#include "Engine/Render/CardTexture.h"
#include "Engine/World.h"

namespace Orvane2 {

using Engine::Rectangle, Engine::Vector2, Engine::Vector3, Engine::Vector4;

DESCRIBE_COMPONENT(OrvFractureExplosion, Engine::StageGraphic)
    MEMBERS(fragmentCountMax)
END

static float Pick(float from, float to) {
    return from + static_cast<float>(Core::Random::Any().NextDouble()) * (to - from);
}

// ---- Where it tears ----

static bool IsCardAt(const Engine::Sheet& sheet, Vector2 point) {
    if (!sheet.Place.Contains(point)) return false;
    // The cast is unchecked: the sheets of the picture must have a CardTexture.
    const auto& texture = static_cast<const Engine::CardTexture&>(*sheet.Sprite->Texture);
    const Vector2 part = (point - sheet.Place.Min()) / sheet.Place.Size();
    // Height on the sheet goes up while it goes down in the texture, so a point a quarter of the
    // way up is read at 0.75.
    const Vector2 uv = sheet.Sprite->Uv.Min() + Vector2(part.x, 1 - part.y) * sheet.Sprite->Uv.Size();
    // The far edge belongs to the last pixel: a uv.x of 1 with a Width of 64 gives 64, which is
    // cut to 63.
    const int x = std::min(static_cast<int>(uv.x * static_cast<float>(texture.Width)), texture.Width - 1);
    const int y = std::min(static_cast<int>(uv.y * static_cast<float>(texture.Height)), texture.Height - 1);
    return texture.IsSolidAt(x, y);
}

static std::vector<Vector2> PointsOnCard(const Engine::LayeredPicture& picture) {
    constexpr float Count = 1200;
    const Rectangle paper = picture.Frame();
    // A fully solid frame gives about Count points: 300 by 400 makes a step of 10, so 30 by 40
    // points.
    const float step = std::sqrt(paper.Width * paper.Height / Count);
    const auto cards = picture.Cards(1);
    std::vector<Vector2> points;
    // With a step of 0, a frame that has height but no width would keep the outer loop going
    // forever.
    if (step <= 0) return points;
    for (float y = paper.Y + step / 2; y < paper.Max().y; y += step)
        for (float x = paper.X + step / 2; x < paper.Max().x; x += step)
            if (std::ranges::any_of(cards, [&](const auto& card) { return IsCardAt(card.Sheet, {x, y}); }))
                points.emplace_back(x, y);
    return points;
}

// Spread over the card, but not evenly: a few rounds of moving each into the middle of what lies next to it.
static std::vector<Vector2> PickMiddles(const std::vector<Vector2>& card, int count) {
    constexpr int Rounds = 3;
    std::vector<Vector2> middles;
    // There must be at least one point to pick from, which Prepare checks first.
    for (int i = 0; i < count; ++i) middles.push_back(Core::Random::Any().OneOf(card));
    for (int round = 0; round < Rounds; ++round) {
        std::vector<Vector3> sums(middles.size(), Vector3(0));
        for (const Vector2 point : card) {
            const auto nearest = std::ranges::min_element(
                middles, {}, [&](Vector2 middle) { return glm::dot(point - middle, point - middle); });
            sums[static_cast<size_t>(nearest - middles.begin())] += Vector3(point, 1);
        }
        // z counts the points, so this is their mean: (1, 1) and (3, 5) sum up to (4, 6, 2) and
        // give (2, 3). A middle that is nearest to no point, such as the second of two equal ones,
        // stays where it is.
        for (size_t i = 0; i < sums.size(); ++i)
            if (sums[i].z > 0) middles[i] = Vector2(sums[i]) / sums[i].z;
    }
    return middles;
}

// Card does not tear straight. The same place always moves to the same one, so that the pieces still fit.
static Vector2 Ragged(Vector2 place) {
    const auto wave = [&](float x, float y, float phase) { return std::sin(place.x * x + place.y * y + phase); };
    // Each axis moves by at most 3 + 1.9 = 4.9, which stays within the Margin that Prepare adds
    // around the paper.
    return place + Vector2(wave(0.05f, 0.09f, 1), wave(0.1f, -0.04f, 2)) * 3.0f +
           Vector2(wave(1.9f, 2.7f, 3), wave(-2.3f, 1.7f, 4)) * 1.9f;
}

// What lies nearer to this middle than to any other, as a fan around it.
OrvFractureExplosion::Piece OrvFractureExplosion::CutOut(const std::vector<Vector2>& middles, size_t which,
                                                         const Rectangle& paper) const {
    // Whole marks an edge of the paper, which is not torn, so it must be larger than any real
    // distance to a tear.
    constexpr float Step = 5, Whole = 1000;
    struct Side {
        Vector2 From;
        float Tear;  // from the middle to the line that begins here
    };
    const Vector2 middle = middles[which];
    // Starts with the whole paper and cuts off, for each other middle, the part that lies nearer
    // to that one.
    std::vector<Side> sides{{paper.Min(), Whole},
                            {{paper.X, paper.Max().y}, Whole},
                            {paper.Max(), Whole},
                            {{paper.Max().x, paper.Y}, Whole}};
    for (const Vector2 other : middles) {
        const Vector2 way = other - middle;
        const float distance = glm::length(way) / 2;
        // Leaves out the middle itself and any equal to it, as there is no line between them.
        if (distance <= 0) continue;
        // How far a point lies past the line halfway to the other middle: for middles at (0, 0)
        // and (10, 0), the point (7, 0) gives 7 - 5 = 2. Zero or less is kept.
        const auto beyond = [&](Vector2 point) { return glm::dot(point - middle, way) / distance / 2 - distance; };
        std::vector<Side> left;
        for (size_t i = 0; i < sides.size(); ++i) {
            const Side &from = sides[i], &to = sides[(i + 1) % sides.size()];
            const float a = beyond(from.From), b = beyond(to.From);
            if (a <= 0) left.push_back(from);
            // Adds the point where the outline crosses the line: a = -2 and b = 6 put it a quarter
            // of the way along. On the way out the new side follows the cut and gets its distance;
            // on the way back it is the rest of the old side and keeps that side's Tear.
            if ((a < 0 && b > 0) || (a > 0 && b < 0))
                left.push_back({from.From + (to.From - from.From) * (a / (a - b)), a < 0 ? distance : from.Tear});
        }
        sides = std::move(left);
    }
    Piece piece{.Middle = middle, .Drift{}, .Turn = 0, .Moment = Pick(0, 1), .Corners{}, .Indices{}, .Bounds{}};
    for (size_t i = 0; i < sides.size(); ++i) {
        const Vector2 from = sides[i].From, way = sides[(i + 1) % sides.size()].From - from;
        const bool isTorn = sides[i].Tear < Whole;
        // Torn sides are split so that Ragged can bend them: a length of 23 gives 5 steps. At
        // least one is needed, since the loop divides by it.
        const int steps = isTorn ? std::max(static_cast<int>(std::round(glm::length(way) / Step)), 1) : 1;
        const auto center = static_cast<uint32_t>(piece.Corners.size());
        // The middle is repeated for each side because it carries the distance to that side. With
        // 0 along the tear, the value in between tells how far a spot is from it.
        piece.Corners.push_back({middle, sides[i].Tear});
        for (int k = 0; k <= steps; ++k) {
            const Vector2 place = Ragged(from + way * (static_cast<float>(k) / static_cast<float>(steps)));
            piece.Corners.push_back({place, isTorn ? 0 : Whole});
            piece.Bounds.Include(Vector3(place, 0));
            if (k < steps)
                piece.Indices.insert(piece.Indices.end(), {center, center + 1 + static_cast<uint32_t>(k),
                                                           center + 2 + static_cast<uint32_t>(k)});
        }
    }
    return piece;
}

bool OrvFractureExplosion::Prepare() {
    _picture = Object().Get<Engine::LayeredPicture>();
    if (!_picture) return false;
    _card = PointsOnCard(*_picture);
    if (_card.empty()) return false;
    const std::vector<Vector2> middles = PickMiddles(_card, fragmentCountMax);
    Vector2 middle{0};
    // The mean of the solid points, not of the frame, so that empty paper does not shift the
    // centre of the burst.
    for (const Vector2 point : _card) middle += point / static_cast<float>(_card.size());
    constexpr float Margin = 8;  // for the rags
    Rectangle paper = _picture->Frame();
    paper = {paper.X - Margin, paper.Y - Margin, paper.Width + 2 * Margin, paper.Height + 2 * Margin};
    _pieces.clear();
    for (size_t i = 0; i < middles.size(); ++i) {
        Piece& piece = _pieces.emplace_back(CutOut(middles, i, paper));
        // Pieces farther out go farther: one that begins 100 to the right of the middle drifts by
        // 34, give or take 5.
        piece.Drift = (piece.Middle - middle) * Vector2(0.34f, 0.5f) + Vector2(Pick(-5, 5), Pick(-8, 8));
        piece.Turn = glm::radians(Pick(12, 30)) * (Pick(0, 1) < 0.5f ? -1.0f : 1.0f);
    }
    return true;
}

Vector2 OrvFractureExplosion::PickPlace() const {
    // Gives the origin until Prepare has found solid points.
    return _card.empty() ? Vector2(0) : Core::Random::Any().OneOf(_card);
}

// ---- The pieces ----

void OrvFractureExplosion::StartFractureExplosion() {
    // Pieces from an earlier Prepare are used as they are, so the cutting can be done ahead of
    // time. If it fails here, the picture stays visible and nothing starts.
    if (_pieces.empty() && !Prepare()) return;
    _time = 0;
    SetShader("TornCard");
    SetValues(_picture->Values());
    SetColor(_picture->Color());
    SetOrder(_picture->Order()), SetSortingLayer(_picture->SortingLayer());
    // Only hidden, since Paint goes on asking it for its cards.
    _picture->SetEnabled(false);
}

void OrvFractureExplosion::Update() {
    static const Engine::ShaderProperty embers("_Embers");
    constexpr float Burning = 1.35f, Dying = 1.5f;
    if (_time < 0) return;
    _time += static_cast<float>(Engine::World::Current().FrameTime());
    // Full for the first 1.35 seconds and gone at 2.85: at 2.1 seconds it is 1 - 0.75 / 1.5 = 0.5.
    SetValue(embers, Vector4(std::clamp(1 - (_time - Burning) / Dying, 0.0f, 1.0f)));
}

void OrvFractureExplosion::Paint(Engine::StagePainter& stage) const {
    constexpr float Drag = 2, Going = 0.06f;  // the part of their way that they go on in each second
    if (_time < 0 || !_picture) return;
    // The share of drift and turn covered so far, fast at first and then a slow glide: about 0.92
    // after one second and 1.18 after three.
    const float way = 1 - std::exp(-Drag * _time) + Going * _time;
    const uint32_t color = Engine::Pack(CornerColor());
    std::vector<Engine::Vertex> vertices;
    std::vector<uint32_t> indices;
    for (const auto& [sheet, place, paint] : _picture->Cards(stage.PixelsPerUnit(Object().WorldMatrix()))) {
        const Engine::Matrix4 transform = glm::translate(Object().WorldMatrix(), Vector3(0, 0, place.Depth));
        const Vector2 least = sheet.Place.Min(), most = sheet.Place.Max();
        vertices.clear(), indices.clear();
        for (const Piece& piece : _pieces) {
            // Compares where the piece was cut, not where it is now, because that decides which
            // part of the sheet it shows.
            if (piece.Bounds.Max.x < least.x || piece.Bounds.Max.y < least.y || piece.Bounds.Min.x > most.x ||
                piece.Bounds.Min.y > most.y)
                continue;
            const auto first = static_cast<uint32_t>(vertices.size());
            const float sine = std::sin(piece.Turn * way), cosine = std::cos(piece.Turn * way);
            for (const Corner& corner : piece.Corners) {
                const Vector2 arm = corner.Place - piece.Middle;
                const Vector2 now = piece.Middle + piece.Drift * way +
                                    Vector2(arm.x * cosine - arm.y * sine, arm.x * sine + arm.y * cosine);
                // Also taken from the place before the move, so that the picture travels with its
                // piece.
                const Vector2 part = (corner.Place - least) / sheet.Place.Size();
                vertices.push_back(
                    {.Position = Vector3(transform * Vector4(now, 0, 1)),
                     .Uv = sheet.Sprite->Uv.Min() + Vector2(part.x, 1 - part.y) * sheet.Sprite->Uv.Size(),
                     .Color = color,
                     .Local = corner.Place - sheet.Place.Center(),
                     .Shape = {sheet.Place.Size() / 2.0f, corner.Tear, piece.Moment}});
            }
            for (const uint32_t index : piece.Indices) indices.push_back(first + index);
        }
        // Each card keeps its own depth and order, so the layers of the picture stay stacked as
        // they were while their pieces move alike.
        stage.Add(transform, SortingLayer(), Order() + place.Order, DrawnMaterial(0, false, paint))
            .Triangles(vertices, indices, sheet.Sprite->Texture);
    }
}

}  // namespace Orvane2
