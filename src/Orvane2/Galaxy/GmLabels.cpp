#include "Orvane2/Galaxy/GmLabels.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <glm/geometric.hpp>

#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmMarkers.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using Engine::Rectangle, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(GmLabel, Engine::Component)
    MEMBERS(isPanel, weight)
END

DESCRIBE_COMPONENT(GmLabels, Engine::Component)
END

Rectangle WithoutAir(const Rectangle& frame) {
    constexpr float Air = 0.15f;
    return {frame.X + Air * frame.Width, frame.Y, (1 - 2 * Air) * frame.Width, (1 - Air) * frame.Height};
}

// ---- One of them ----

static std::vector<GmLabel*> labels;

// Where a view leaves out its name, the picture is still there.
void GmLabel::OnEnable() {
    if (!std::ranges::count(labels, this)) labels.push_back(this);
}
void GmLabel::OnDestroy() { std::erase(labels, this); }

void GmLabel::Stand(std::vector<Vector2> places) {
    _places = std::move(places);
    const int last = static_cast<int>(_places.size()) - 1;
    MoveTo(Object(), _places[std::clamp(_place, 0, last)]);
}

Vector2 GmLabel::Beside(const Rectangle& thing, Vector2 side) const {
    const Vector2 size = Object().Rectangle().Size();
    return thing.Center() + side * (thing.Size() + size) / 2.0f + (Object().Placement().Pivot - 0.5f) * size;
}

void GmLabel::StandBeside(const Rectangle& picture) {
    static constexpr Vector2 sides[] = {{0, -1},    {1, -0.5f},  {-1, -0.5f}, {0, 1},
                                        {0.7f, -1}, {-0.7f, -1}, {0.7f, 1},   {-0.7f, 1}};
    std::vector<Vector2> places;
    for (const Vector2 side : sides) places.push_back(Beside(picture, side));
    _picture = picture;
    Stand(std::move(places));
}

// A name that is longer than its picture moves in from the edge of the screen.
void GmLabel::StandBelow(const Rectangle& frame) {
    constexpr float Edge = 8;
    _picture = WithoutAir(frame);
    Vector2 place = Beside(frame, {0, -1});
    const Engine::Object& marker = *Object().Parent();
    const Rectangle& own = Object().Rectangle();
    const float begin = marker.Placement().Position.x + place.x + own.X, end = begin + own.Width,
                glass = marker.Parent()->Rectangle().Width, most = std::max(own.Width - frame.Width, 0.0f) / 2;
    place.x += std::clamp(Edge - begin, 0.0f, most) - std::clamp(end + Edge - glass, 0.0f, most);
    Stand({place});
}

Rectangle GmLabel::Seen(const Rectangle& ofParent) const {
    const Engine::Box pixels = Engine::Box::Flat(ofParent).Moved(Object().Parent()->WorldMatrix());
    return {pixels.Min.x, pixels.Min.y, pixels.Size().x, pixels.Size().y};
}

Rectangle GmLabel::At(size_t place) const {
    if (!IsMovable()) return ScreenBounds(Object());
    const Rectangle& own = Object().Rectangle();
    const Vector2 corner = _places[place] + own.Min();
    return Seen({corner.x, corner.y, own.Width, own.Height});
}

// It does not slide over others to another place.
void GmLabel::Choose(int place) {
    if (std::exchange(_place, place) == place) return;
    Object().GetOrAdd<Engine::CanvasGroup>().SetAlpha(0);
    if (place != Nowhere) MoveTo(Object(), _places[place]);
}

void GmLabel::Fade(bool isWanted) {
    auto& group = Object().GetOrAdd<Engine::CanvasGroup>();
    const bool isSeen = isWanted && _place != Nowhere;
    const float alpha = NextAlpha(group.Alpha(), isSeen, 12);
    if (group.Alpha() != alpha) group.SetAlpha(alpha);
    group.BlocksTouches = isSeen;
}

bool GmLabel::IsOnMap() const {
    constexpr float Trace = 0.05f;
    if (!Object().Parent()->IsActive()) return false;
    float alpha = 1;
    for (const Engine::Object* object = IsMovable() ? Object().Parent() : &Object(); object; object = object->Parent())
        if (const auto* const group = object->Get<Engine::CanvasGroup>()) alpha *= group->Alpha();
    return alpha > Trace;
}

bool GmLabel::IsShown() const { return IsActive() && IsOnMap() && (!IsMovable() || _place != Nowhere); }

// ---- All of them ----

static Vector2 PlaceOn(const ShipMainEntity& ship, Vector2 onScreen) {
    const Engine::Ray ray = MainSceneController::Instance()->mainCamera->ScreenPointToRay(onScreen);
    const float distance = (ship.Object().WorldPosition().z - ray.Origin.z) / ray.Direction.z;
    return ship.gridEntity->Object().ToLocal(ray.Origin + ray.Direction * distance);
}

// In a menu it may be another ship that stands there.
static bool IsBehindShip(Vector2 onScreen) {
    const ShipMainEntity* const ship = ShipMainEntity::OnStage();
    if (!ship) return false;
    if (TenvoEngine::MenuPanelController::IsMenuPanelOpen()) return true;
    const Vector2 place = PlaceOn(*ship, onScreen);
    ShipGridEntity& grid = *ship->gridEntity;
    constexpr float Wall = 2 * ShipGridCell::GridWidth;  // of the hull around its cells; one sees past masts and fins
    return std::ranges::any_of(grid.GridMap().Cells(), [&](const ShipGridCell& cell) {
        return cell.IsActive() && glm::distance(place, cell.LocalPosition) < Wall;
    });
}

// Which reach far beyond the cells of some ships, but not above or below them.
static bool IsOnBowOrStern(Vector2 onScreen) {
    const ShipMainEntity* const ship = ShipMainEntity::OnStage();
    const Vector2 place = ship ? PlaceOn(*ship, onScreen) : Vector2(0);
    return ship && std::abs(place.y) < ship->Height() / 2 && ship->HullFrame().Contains(place);
}

static bool IsAtHome() { return GmController::Instance()->curGmViewState == GalaxyViewState::Ship; }

// Whoever comes home flies on to the ship, which then covers more of the sky.
bool GmLabels::IsCameraAtRest() {
    const auto* const camera = GameScreen::Part<CameraControllerMain>();
    const float zoom = camera ? camera->Zoom() : 0;
    return std::exchange(_zoom, zoom) == zoom &&
           GmController::Instance()->gmViewModeAction == ViewModeAction::PostState;
}

void GmLabels::LateUpdate() {
    if (std::exchange(_seen, Engine::Object::Changes()) != Engine::Object::Changes()) GiveWay();
    const bool isAtRest = IsCameraAtRest();
    for (GmLabel* const label : labels)
        if (label->IsActive() && label->IsMovable())
            label->Fade(!IsAtHome() || (isAtRest && !IsBehindShip(ScreenBounds(label->Object()).Center())));
}

static Rectangle OnScreen(const Engine::Camera& camera, const Engine::Object& thing, const Rectangle& frame) {
    const auto seen = [&](Vector2 corner) { return Vector2(camera.WorldToScreenPoint(thing.ToWorld({corner, 0}))); };
    const Vector2 low = seen(frame.Min()), size = seen(frame.Max()) - low;
    return {low.x, low.y, size.x, size.y};
}

// Of what has no name of its own on the map.
static Rectangle OnScreen(const Engine::LayeredPicture& picture) {
    return OnScreen(*GmController::Instance()->gmCamera, picture.Object(), WithoutAir(picture.Frame()));
}

static bool Covers(const Rectangle& a, const Rectangle& b) {
    return a.X < b.Max().x && b.X < a.Max().x && a.Y < b.Max().y && b.Y < a.Max().y;
}

// What no name should lie on. A planet's name may lie on the small ships around it.
struct Picture {
    const GmLabel* Name;
    Rectangle Place;
    bool IsShip;
};

static std::vector<Picture> PicturesOnMap() {
    const GmController& map = *GmController::Instance();
    std::vector<Picture> pictures;
    if (const GmStarNode* const star = map.CurSelectedGmStarNode();
        star && map.curGmViewState == GalaxyViewState::StarSystem)
        pictures.push_back({nullptr, OnScreen(*star->star), false});
    if (const GmShipNode& own = *map.CurShipNode(); own.Object().IsActive())
        pictures.push_back({nullptr, OnScreen(*own.Object().GetInChildren<Engine::LayeredPicture>()), true});
    return pictures;
}

void GmLabels::GiveWay() const {
    enum Trouble { None, OnPicture, BelowPanel, OnLabel };
    constexpr float Air = 6;  // that a new place needs, so that nobody goes to and fro
    const Rectangle screen = ScreenBounds(Object());
    const float unit = Object().WorldMatrix()[0][0];
    const bool isAtHome = IsAtHome();  // where bars cover whatever lies below them

    std::vector<GmLabel*> order;
    std::vector<Rectangle> panels, taken;
    std::vector<Picture> pictures = PicturesOnMap();
    for (GmLabel* const label : labels) {
        if (!label->IsOnMap()) continue;
        if (label->_picture.Width > 0) pictures.push_back({label, label->Seen(label->_picture), label->IsCaptain()});
        if (!label->IsActive()) continue;
        if (label->IsMovable()) order.push_back(label);
        else (label->isPanel ? panels : taken).push_back(label->At(0));
    }
    // The time that a new hull still takes hangs below the ship.
    const ShipMainEntity* const ship = isAtHome ? ShipMainEntity::OnStage() : nullptr;
    if (ship && ship->upgradeProgressBar->IsActive()) {
        const Engine::Object& bar = ship->upgradeProgressBar->Object();
        panels.push_back(OnScreen(*MainSceneController::Instance()->mainCamera, bar, bar.Rectangle()));
    }
    std::ranges::stable_sort(order, std::greater(), &GmLabel::weight);

    const auto troubleAt = [&](const GmLabel& label, int number, float air) {
        const bool isFlag = label.weight >= GmWeight::Flag;  // it stays with its planet
        if (isFlag) air = std::min(air, unit);
        Rectangle place = label.At(number);
        if (number != label._place)
            place = {place.X - air, place.Y - air, place.Width + 2 * air, place.Height + 2 * air};
        const auto isCovered = [&](const Rectangle& other) { return Covers(place, other); };
        if (std::ranges::any_of(taken, isCovered)) return OnLabel;
        if (isFlag && !isAtHome) return None;
        const bool isWhole = screen.Contains(place.Min()) && screen.Contains(place.Max());
        if (!isWhole || std::ranges::any_of(panels, isCovered)) return BelowPanel;
        if (isAtHome && label._picture.Width > 0 &&
            (IsBehindShip(place.Center()) || (!label.IsCaptain() && IsOnBowOrStern(place.Center()))))
            return BelowPanel;
        const auto isOnPicture = [&](const Picture& other) {
            return other.Name != &label && (label.IsCaptain() || !other.IsShip) && isCovered(other.Place);
        };
        return label._picture.Width > 0 && std::ranges::any_of(pictures, isOnPicture) ? OnPicture : None;
    };
    // Its name would seem to be that of something else.
    const auto isOutOfSight = [&](const GmLabel& label) {
        if (label._picture.Width <= 0) return false;
        if (!screen.Contains(Vector2(label.Object().Parent()->WorldPosition()))) return true;
        const Rectangle own = label.Seen(label._picture);
        return label.IsCaptain() && std::ranges::any_of(pictures, [&](const Picture& other) {
                   return other.Place.Width > own.Width && other.Place.Contains(own.Center());
               });
    };
    for (GmLabel* const label : order) {
        const bool isImportant = !isAtHome && label->weight >= GmWeight::Selected;
        Trouble least = isImportant ? OnLabel : OnPicture;
        int best = GmLabel::Nowhere;
        const auto look = [&](float air) {
            for (int i = 0; i < std::ssize(label->_places); ++i)
                if (const Trouble trouble = troubleAt(*label, i, air); trouble < least) least = trouble, best = i;
        };
        if (!isOutOfSight(*label)) {
            look(Air * unit);
            if (isImportant && best == GmLabel::Nowhere) look(0);
        }
        label->Choose(best);
        if (best != GmLabel::Nowhere) taken.push_back(label->At(best));
    }
}

}  // namespace Orvane2
