#include "Orvane2/Galaxy/GmMissionFlags.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "Engine/Canvas/Sides.h"
#include "Engine/Rotation.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmLabels.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Widgets/ButtonLock.h"
#include "SharedModel/DesignManagers/MissionDesignManager.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/UserMission.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Vector2, Engine::Vector3;
using SharedModel::MissionDesignManager;
using TenvoEngine::NotificationController, TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(GmMissionIndicatorUi, Engine::Component)
    MEMBERS(missionTypeStateController, missionTitle, cloths, pole, title)
    ACTION(IndicatorClicked)
END

DESCRIBE_COMPONENT(GmOffScreenIndicatorController, Engine::Component)
    MEMBERS(arrowIcon, canvasGroup, planet, missionTypeStateController)
    ACTION(OnClickIndicator)
END

DESCRIBE_COMPONENT(GmMissionCard, Engine::Component)
    MEMBERS(missionContentView, card, line, deltaDistance)
    ACTION(OnDiscardPanelClicked)
END

DESCRIBE_COMPONENT(GmStarMissionsUi, TenvoEngine::TenvoBehaviour)
    MEMBERS(star, flag, count)
END

DESCRIBE(GmFlagPlace)
    MEMBERS(InStarSystem, InPlanetView, AtHome)
END

DESCRIBE_COMPONENT(GmPlanetNodeUi, GmCanvasObject)
    MEMBERS(planetNameTxt, missionIndicatorContainer, touch, gmMissionIndicatorPref, gmIndicatorOffScreenPref,
            flagPlaces)
    ACTION(OnPlanetSelect)
END

// ---- A flag ----

void GmMissionIndicatorUi::InitialiseWithMission(const SharedModel::MissionDesign& mission) {
    _missionDesign = &mission;
    missionTitle->SetText(mission.MissionTitle);
    missionTypeStateController->UpdateUIState(mission.IsSinglePlay ? 1 : 0, true);
    SetChosen(false);
    if (mission.IsBattleTraining())
        AddGuideRequireObject(Object(), TutorialGuideActionType::SelectBattleTrainingMission, TargetPosition::Right,
                              {.IndicatorFollowObject = true});
}

void GmMissionIndicatorUi::IndicatorClicked() {
    Select();
    NotificationController::Instance()->SendNotification(NotificationType::SystemMissionIndicatorClicked,
                                                         _missionDesign);
}

void GmMissionIndicatorUi::SetChosen(bool chosen) {
    for (const auto& cloth : cloths) cloth->SetColor(*Engine::Color::Parse(chosen ? "Paper" : "Glass"));
}

void GmMissionIndicatorUi::ShowTitle(bool show) { missionTitle->Object().SetActive(show); }

void GmMissionIndicatorUi::UpdateOffsetPosition(float degrees, double seconds) {
    _curPositionTween.Stop();
    _curPositionTween =
        Engine::Tween::Value(_degrees, degrees, seconds, [this](float now) { _degrees = now; }, &Object());
}

// On a small planet the poles stand farther apart, or their flags would cover each other.
void GmMissionIndicatorUi::StandAround(Vector2 middle, float radius) {
    constexpr float Roomy = 50, Least = 26;
    constexpr Engine::Rectangle Cloth{-30, -4, 60, 24};  // from the middle of the flag
    const float reach = std::max(radius, Least), side = _degrees < 0 ? -1 : 1;
    float angle = glm::radians(std::abs(_degrees));
    if (reach < Roomy) angle = std::max(angle, std::asin(std::min(std::sin(angle) * Roomy / reach, 1.0f)));
    const Vector2 onEdge = middle + reach * Vector2(side * std::sin(angle), std::cos(angle));
    if (GmController::Instance()->curGmViewState == GalaxyViewState::Ship) {
        pole->Stand({onEdge, middle - Vector2(18, 24)});  // on its face, where a bar covers the edge
    } else {
        const Vector2 left(-reach - Roomy, -reach / 2), right(reach, -reach / 2);  // beside it, where the edge is taken
        pole->Stand({onEdge, middle + (side < 0 ? left : right), middle + (side < 0 ? right : left)});
    }
    title->Stand({title->Beside(Cloth, {side, 0}), title->Beside(Cloth, {-side, 0})});
}

// ---- One outside the picture ----

void GmOffScreenIndicatorController::Init(GmMissionIndicatorUi& target, Engine::Object& path, GalaxyViewState view) {
    _targetReference = &target;
    _spline = &path;
    _targetGmViewState = view;
    const SharedModel::MissionDesign& mission = target.MissionDesign();
    planet->Show(mission.PlanetModel());
    missionTypeStateController->UpdateUIState(mission.IsSinglePlay ? 1 : 0, true);
}

void GmOffScreenIndicatorController::OnClickIndicator() {
    NotificationController::Instance()->SendNotification(NotificationType::SystemMissionClicked,
                                                         &_targetReference->MissionDesign());
}

float GmOffScreenIndicatorController::GetPercentageAlongSpline(Vector2 point, const SplineConfig& config) {
    const auto along = [](Vector2 range, float part) {
        return Engine::Lerp(range.x, range.y, std::clamp(part, 0.0f, 1.0f));
    };
    const bool isUpperLeft = point.x < point.y, isLowerLeft = point.x < 1 - point.y;
    if (isUpperLeft) return isLowerLeft ? along(config.leftPercent, point.y) : along(config.bottomPercent, 1 - point.x);
    return isLowerLeft ? along(config.topPercent, 1 - point.x) : along(config.rightPercent, point.y);
}

// From the lower left corner up and around; each side is a quarter.
static Vector2 PointAlong(const Engine::Rectangle& path, float part) {
    const float side = part * 4;
    if (side < 1) return path.Min() + Vector2(0, side) * path.Size();
    if (side < 2) return path.Min() + Vector2(side - 1, 1) * path.Size();
    if (side < 3) return path.Min() + Vector2(1, 3 - side) * path.Size();
    return path.Min() + Vector2(4 - side, 0) * path.Size();
}

void GmOffScreenIndicatorController::LateUpdate() {
    if (!_targetReference || !_spline) return;
    const GmController& map = *GmController::Instance();
    const Engine::Object& glass = *_spline->Parent();
    const Vector2 target = glass.ToLocal(_targetReference->Object().WorldPosition());
    const Engine::Rectangle& screen = glass.Rectangle();
    const bool isWanted = map.curGmViewState == _targetGmViewState && !screen.Contains(target);
    const float speed = 4 / map.gmGeneralConfig.offScreenIndicatorFadeDuration;
    canvasGroup->SetAlpha(NextAlpha(canvasGroup->Alpha(), isWanted ? 1 : 0, speed));
    canvasGroup->BlocksTouches = isWanted;
    if (!isWanted) return;

    const Vector2 seen = glm::clamp((target - screen.Min()) / screen.Size(), Vector2(0), Vector2(1));
    const float part = GetPercentageAlongSpline(seen, map.gmGeneralConfig.gmMissionSplineConfig);
    MoveTo(Object(), PointAlong(_spline->Rectangle(), part));
    const Vector2 way = target - Vector2(glass.ToLocal(Object().WorldPosition()));
    arrowIcon->SetRotation(Engine::FromAngles({0, 0, glm::degrees(std::atan2(way.y, way.x))}));
}

// ---- The open card ----

static int AttemptsAt(const SharedModel::MissionDesign& mission) {
    const auto* const held = DataController::Instance()->GetUserMissionByMissionDesignId(mission.Id);
    return held ? held->AttemptsToday() : 0;
}

void GmMissionCard::Show(GmMissionIndicatorUi& flag) {
    Close();
    _flag = &flag;
    _attempts = AttemptsAt(flag.MissionDesign());
    flag.SetChosen(true);
    missionContentView->UpdateUi(flag.MissionDesign());
    Object().SetActive(true);
    NotificationController::Instance()->SendNotification(NotificationType::PlanetMissionContentShow, &flag);
}

void GmMissionCard::Close() {
    if (!Object().IsActiveSelf()) return;
    Object().SetActive(false);
    if (_flag) _flag->SetChosen(false);
    _flag = {};
    NotificationController::Instance()->SendNotification(NotificationType::PlanetMissionContentClose);
}

void GmMissionCard::OnDiscardPanelClicked() {
    TenvoEngine::Theme::PlaySound("RoomSelection");
    Close();
}

// It stays beside its flag, and within the screen: above and on the right there are bars and buttons. Whoever reads
// from the right has the list of tasks there.
void GmMissionCard::LateUpdate() {
    const int attempts = _flag ? AttemptsAt(_flag->MissionDesign()) : 0;
    if (!_flag || attempts > _attempts) return Close();  // its mission is over
    _attempts = attempts;                                // fewer on a new day
    const Engine::Rectangle& screen = Object().Rectangle();
    const Vector2 flag = Vector2(Object().ToLocal(_flag->Object().WorldPosition())) - screen.Min();
    constexpr Vector2 Edge(16);
    const Vector2 upperEdge = Engine::IsMirrored(Object()) ? Vector2(16, 280) : Vector2(88, 76);
    const Vector2 size = card->Rectangle().Size(), most = screen.Size() - size - upperEdge;
    const Vector2 place = glm::clamp(flag + deltaDistance, Edge, glm::max(most, Edge));
    MoveTo(*card, place);

    const Vector2 cloth = flag + Vector2(44, 34);
    line->SetActive(place.x > cloth.x && place.y + size.y > cloth.y);
    MoveTo(*line, cloth);
    line->SetSize({place.x - cloth.x, line->Placement().Size.y});
}

// ---- Around a star ----

std::span<const NotificationType> GmStarMissionsUi::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::UserMissionDataUpdate,
                                                 NotificationType::GalaxyPreStateChange};
    return types;
}

void GmStarMissionsUi::OnNotificationReceived(NotificationType, const std::any&) {
    const int starSystemId = star->StarNode()->StarSystem().Id;
    const size_t missions = MissionDesignManager::GetMissionDesignByStarSystemId(starSystemId).size();
    flag->SetActive(missions > 0);
    count->SetText(std::to_string(missions));
}

// ---- The name of a planet, and its flags ----

void GmPlanetNodeUi::SetGmPlanetNode(GmPlanetNode& node) {
    _gmPlanetNode = &node;
    node.gmPlanetNodeUi = this;
    planetNameTxt->SetText(Titled(node.Planet().Id, node.Planet().PlanetName.Value()));
    missionIndicatorContainer->Object().SetParent(GmController::Instance()->gmUiController->missionFlags.TryGet());
    OnEnable();
}

void GmPlanetNodeUi::OnPlanetSelect() {
    TenvoEngine::Theme::PlaySound("Tap");
    GmController::Instance()->PlanetClicked(*_gmPlanetNode);
}

bool GmPlanetNodeUi::Has(const GmMissionIndicatorUi* flag) const {
    return flag && std::ranges::any_of(_indicators, [&](const auto& one) { return one == flag; });
}

void GmPlanetNodeUi::UpdateOrRefreshUserMission() {
    MissionDesignManager::Missions missions = MissionDesignManager::OrderByIsSinglePlay(
        MissionDesignManager::GetMissionDesignByPlanetId(_gmPlanetNode->Planet().Id));
    missions.resize(std::min(missions.size(), flagPlaces.size()));
    const auto shows = [](const auto& flag, const auto* mission) { return &flag->MissionDesign() == mission; };
    if (!std::ranges::equal(_indicators, missions, shows)) CreateMissionIndicatorAroundPlanet(missions);
}

// A flag that still flies stays where it is: somebody may read its card.
void GmPlanetNodeUi::CreateMissionIndicatorAroundPlanet(const MissionDesignManager::Missions& missions) {
    const auto before = std::exchange(_indicators, {});
    const auto hoist = [this](const SharedModel::MissionDesign& mission) -> GmMissionIndicatorUi& {
        auto& flag = gmMissionIndicatorPref->Instantiate<GmMissionIndicatorUi>(&missionIndicatorContainer->Object());
        flag.InitialiseWithMission(mission);
        flag.OnIndicatorClicked.Add([this](GmMissionIndicatorUi& clicked) { OnIndicatorClicked(clicked); });
        return flag;
    };
    for (const SharedModel::MissionDesign* const mission : missions) {
        const auto shows = [mission](const auto& flag) { return &flag->MissionDesign() == mission; };
        const auto same = std::ranges::find_if(before, shows);
        GmMissionIndicatorUi& flag = same == before.end() ? hoist(*mission) : **same;
        flag.Object().SetSiblingIndex(0);  // where there is little room, the first one lies over the others
        _indicators.emplace_back(&flag);
    }
    for (const auto& flag : before)
        if (!Has(flag.TryGet())) flag->Object().Destroy();
    if (_curOffScreenIndicator) _curOffScreenIndicator->Object().Destroy();
    PlaceIndicators(0);
    if (missions.empty()) return;
    Engine::Object& path = *GmController::Instance()->gmUiController->gmMissionIndicatorSpline;
    _curOffScreenIndicator = &gmIndicatorOffScreenPref->Instantiate<GmOffScreenIndicatorController>(&path);
    _curOffScreenIndicator->Init(*_indicators.front(), path, GalaxyViewState::StarSystem);
}

void GmPlanetNodeUi::OnIndicatorClicked(GmMissionIndicatorUi& flag) {
    GmController::Instance()->gmUiController->missionCard->Show(flag);
    TenvoEngine::Theme::PlaySound("Click");
    Others().Guide->PlayerActionIn(TutorialGuideActionType::SelectBattleTrainingMission);
}

void GmPlanetNodeUi::OnMissionExpandCloseClicked() {
    GmMissionCard& card = *GmController::Instance()->gmUiController->missionCard;
    if (Has(card.Flag())) card.Close();
}

void GmPlanetNodeUi::HighlightMissionIndicatorUi(int missionDesignId) {
    for (const auto& flag : _indicators)
        if (flag->MissionDesign().Id == missionDesignId) Engine::Tween::Pulse(flag->Object(), 1.3f, 0.15);
}

void GmPlanetNodeUi::SetFocusMissionIndicator(int missionDesignId) {
    for (const auto& flag : std::vector(_indicators))
        if (flag && flag->MissionDesign().Id == missionDesignId) flag->Select();
}

// ---- Where they hang ----

// The planet that one looks at from near, where it is another one.
const GmPlanetNode* GmPlanetNodeUi::PlanetBefore() const {
    const GmController& map = *GmController::Instance();
    const bool isNear = map.curGmViewState == GalaxyViewState::Planet;
    const GmPlanetNode* const seen = isNear ? map.CurSelectedGmPlanetNode() : nullptr;
    return _gmPlanetNode == seen ? nullptr : seen;
}

float GmPlanetNodeUi::PlaceOf(size_t flag) const {
    if (PlanetBefore()) return flagPlaces[flag].InStarSystem;
    switch (GmController::Instance()->curGmViewState) {
        case GalaxyViewState::Planet: return flagPlaces[flag].InPlanetView;
        case GalaxyViewState::Ship: return flagPlaces[flag].AtHome;
        default: return flagPlaces[flag].InStarSystem;
    }
}

void GmPlanetNodeUi::PlaceIndicators(double seconds) {
    for (size_t i = 0; i < _indicators.size(); ++i) _indicators[i]->UpdateOffsetPosition(PlaceOf(i), seconds);
}

void GmPlanetNodeUi::UpdateOrRefreshIndicatorUiPosition() { PlaceIndicators(0.5); }

void GmPlanetNodeUi::LateUpdate() {
    RefreshVisualDisplay();
    if (!_gmPlanetNode) return;
    const Vector2 place = OnGlass(_gmPlanetNode->body->WorldPosition());
    const float radius = RadiusOnGlass(*_gmPlanetNode);

    constexpr float Thumb = 22;
    MoveTo(*touch, place - Vector2(Object().Placement().Position));
    const float reach = std::max(radius, Thumb);
    if (std::abs(touch->Placement().Size.x / 2 - reach) > 1) touch->SetSize(Vector2(2 * reach));
    const float up = place.y + radius - Object().Placement().Position.y;
    name->weight = Weight();
    name->StandBeside({-radius, 0, 2 * radius, std::max(up, 0.0f)});

    if (_indicators.empty()) return;
    // Planets of other stars lie behind the camera, where left and right are swapped.
    const GmStarNode* const star = GmController::Instance()->CurSelectedGmStarNode();
    const bool isOfStar = star && star->StarSystem().Id == _gmPlanetNode->Planet().StarSystemId;
    _curOffScreenIndicator->Object().SetActive(isOfStar && _gmPlanetNode->Object().IsActive());
    // Behind the planet that one looks at, they would seem to be its own.
    const GmPlanetNode* const before = PlanetBefore();
    const bool isHidden =
        before && glm::distance(place, OnGlass(before->body->WorldPosition())) < radius + RadiusOnGlass(*before);
    const float alpha = isHidden ? 0 : Alpha();
    if (missionIndicatorContainer->Alpha() != alpha) missionIndicatorContainer->SetAlpha(alpha);
    // Whoever has a room in hand touches the sky behind them.
    missionIndicatorContainer->BlocksTouches = canvasGroup->BlocksTouches && !isHidden && !PointerTaken::IsSo();
    for (const auto& flag : _indicators) {
        flag->pole->weight = before ? GmWeight::Beside : GmWeight::Flag;
        flag->StandAround(place, radius);
    }
}

float GmPlanetNodeUi::Weight() const {
    const SharedModel::Planet& planet = _gmPlanetNode->Planet();
    if (planet.Id == PlayersShip().CurrentPlanetId) return GmWeight::Here;
    return _indicators.empty() ? static_cast<float>(planet.Radius) / 100 : GmWeight::Mission;
}

// At home, those of other planets would be in the way.
void GmPlanetNodeUi::ShowIndicators() {
    const GmController& map = *GmController::Instance();
    const bool isAtHome = map.curGmViewState == GalaxyViewState::Ship;
    planetNameTxt->Object().SetActive(map.curGmViewState != GalaxyViewState::Planet);
    touch->SetActive(!isAtHome);
    const GmMissionIndicatorUi* const open = map.gmUiController->missionCard->Flag();
    const GmPlanetNode* const only = isAtHome ? map.GetCurrentDepartPlanetNode() : nullptr;
    missionIndicatorContainer->Object().SetActive(open ? Has(open) : !only || _gmPlanetNode == only);
    for (const auto& flag : _indicators) {
        flag->ShowTitle(!open);
        flag->Object().Get<ButtonLock>()->SetEnabled(isAtHome);
    }
}

// ---- What they hear of ----

void GmPlanetNodeUi::OnEnable() {
    if (!_gmPlanetNode) return;
    NotificationController::Instance()->RegisterNotification(*this);
    UpdateOrRefreshUserMission();
    ShowIndicators();
}
void GmPlanetNodeUi::OnDisable() {
    if (auto* const bus = NotificationController::Instance()) bus->UnregisterNotification(*this);
    if (missionIndicatorContainer) missionIndicatorContainer->Object().SetActive(false);
}
void GmPlanetNodeUi::OnDestroy() {
    if (missionIndicatorContainer) missionIndicatorContainer->Object().Destroy();
}

std::span<const NotificationType> GmPlanetNodeUi::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {
        NotificationType::UserMissionDataUpdate, NotificationType::PlanetMissionContentShow,
        NotificationType::PlanetMissionContentClose, NotificationType::GalaxyPreStateChange,
        NotificationType::SystemMissionClicked};
    return types;
}

void GmPlanetNodeUi::OnNotificationReceived(NotificationType type, const std::any& payload) {
    switch (type) {
        case NotificationType::PlanetMissionContentShow:
        case NotificationType::PlanetMissionContentClose: return ShowIndicators();
        case NotificationType::SystemMissionClicked: {  // its row is chosen, and so is its flag
            const auto* const chosen = std::any_cast<const SharedModel::MissionDesign*>(payload);
            for (const auto& flag : _indicators) flag->SetChosen(&flag->MissionDesign() == chosen);
            return;
        }
        case NotificationType::GalaxyPreStateChange:
            UpdateOrRefreshUserMission();
            PlaceIndicators(0.5);
            return ShowIndicators();
        default: UpdateOrRefreshUserMission(); ShowIndicators();
    }
}

}  // namespace Orvane2
