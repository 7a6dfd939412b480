#include "Orvane2/Story/GuidePanelController.h"

#include <algorithm>
#include <glm/common.hpp>

#include "Engine/Physics/Physics.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/World.h"
#include "Orvane2/Cameras/CameraControllerRig.h"
#include "Orvane2/Services/Galaxy.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Sound/SoundManager.h"
#include "TenvoEngine/Lists/InSight.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace Orvane2 {

using Engine::Rectangle, Engine::Vector2;

DESCRIBE_COMPONENT(GuidePanelController, Engine::Component)
    MEMBERS(DialogueController, guideBlockerController, inputGuideController, frames)
    ACTION(OnPointerClick)
END

static GuideDialogueController& Box(const GuidePanelController& panel) {
    return dynamic_cast<GuideDialogueController&>(*panel.DialogueController);
}

static CameraControllerRig* Rig() {
    return dynamic_cast<CameraControllerRig*>(TenvoEngine::GameSceneControllerExtension::CurrentCameraController());
}

// He puts out every lamp of the ships but those of the targets, also where nobody looks now.
static void CoverLamps(float part, const GuidePanelController::Targets& targets = {}) {
    for (const auto& root : Engine::World::Current().Roots())
        for (const auto& lamp : root->GetAllInChildren<Engine::Lamp>(true)) {
            const auto isLit = [&](const auto& target) { return lamp->Object().IsChildOf(target->Object()); };
            lamp->Cover = std::ranges::any_of(targets, isLit) ? 0 : part;
        }
}

// The one that the player looks through, which another page may change.
void GuidePanelController::HoldCamera(CameraControllerRig* rig) {
    if (_heldCamera == rig) return;
    if (_heldCamera) _heldCamera->EnableCameraMove(true, Object());
    _heldCamera = rig;
    if (rig) rig->EnableCameraMove(false, Object());
}

// ---- A step ----

void GuidePanelController::Block() {
    Object().SetActive(true);
    if (!std::exchange(_isShown, true)) {
        if (auto* const sounds = SoundManager::Instance()) sounds->PlayLampOutSound();
        CoverLamps(1);
        DialogueController->DisplayText("");  // in place of his last words
        guideBlockerController->UpdateBlocker({});
        Box(*this).UpdateTarget({}, TargetPosition::None);
    }
    _isAboutLight = true;
    guideBlockerController->Object().SetActive(true);
}

void GuidePanelController::StartGuide(const SharedModel::StoryNode& step, bool manualEndStoryRequired) {
    _manualEndStoryRequired = manualEndStoryRequired;
    Block();
    Box(*this).SetLeaving(false);
    _isAboutLight = false;
    StartStory(step.StoryList());
}

void GuidePanelController::Hide() {
    if (!std::exchange(_isShown, false)) return;
    ResetGuideUI();
    CoverLamps(0);
    HoldCamera(nullptr);
    guideBlockerController->Object().SetActive(false);
    Box(*this).SetLeaving(true);
}

void GuidePanelController::ResetGuideUI() {
    for (const auto& target : std::exchange(_targets, {}))
        if (target && target->OnDeHighlight) target->OnDeHighlight();
    for (const auto& list : std::exchange(_frozenLists, {}))
        if (list) list->SetEnabled(true);
    inputGuideController->StopInputGuide();
}

// ---- What is lit ----

void GuidePanelController::UpdateTargetObjects(Targets targets) {
    if (targets == _targets) return;
    ResetGuideUI();
    _targets = std::move(targets);
    _isAboutLight = true;
    if (auto* const sounds = SoundManager::Instance(); sounds && !_targets.empty()) sounds->PlayFlameSound();
    for (const auto& target : _targets) {
        if (target->OnHighlight) target->OnHighlight();
        if (_targets.size() > 1) continue;  // one wants to see all before one chooses
        for (Engine::ScrollView* const list : TenvoEngine::ListsAround(target->Object())) {
            if (!list->IsEnabled()) continue;
            list->StopMovement();
            list->SetEnabled(false);
            _frozenLists.push_back(list);
        }
    }
    CoverLamps(1, _targets);
}

Rectangle GuidePanelController::PlaceOf(const Engine::Object& object) const {
    constexpr float Padding = 6;
    Rectangle own = object.Rectangle();
    float depth = 0;
    // People are touched where they stand, and they stand before their room.
    if (const auto* const body = object.Get<Engine::Collider>()) {
        const Engine::Box box = body->LocalBounds();
        own = {box.Min.x, box.Min.y, box.Size().x, box.Size().y};
        depth = box.Center().z;
    }
    const Engine::Camera* const camera =
        Engine::Canvas::Of(object) ? nullptr : GameScene::Current()->GetCamera(TenvoEngine::CameraType::Main);
    Vector2 min(INFINITY), max(-INFINITY);
    for (const Vector2 corner : {own.Min(), own.Max(), Vector2(own.X, own.Max().y), Vector2(own.Max().x, own.Y)}) {
        const Engine::Vector3 world = object.ToWorld({corner, depth});
        const Vector2 place(Object().ToLocal({Vector2(camera ? camera->WorldToScreenPoint(world) : world), 0}));
        min = glm::min(min, place), max = glm::max(max, place);
    }
    return Between(min - Padding, max + Padding);
}

bool GuidePanelController::IsReachable(const GuideRequireObject& target) const {
    const auto* const control = target.Object().Get<Engine::Control>();
    if (control && !control->CanBeUsed()) return false;
    const auto prices = target.Object().GetAllInChildren<TenvoEngine::ResourcesCostUI>();
    if (!std::ranges::all_of(prices, [](const auto& price) { return price->IsPayable(); })) return false;
    const Vector2 pixel(Object().ToWorld({PlaceOf(target.Object()).Center(), 0}));
    auto& group = *Object().Get<Engine::CanvasGroup>();
    group.BlocksTouches = false;
    const Engine::Object* const top = Engine::Pointers::At(pixel);
    group.BlocksTouches = true;
    const bool isOnCanvas = top && Engine::Canvas::Of(*top);
    const Vector2 screen = Engine::Canvas::Screen();
    if (!Rectangle{0, 0, screen.x, screen.y}.Contains(pixel)) return false;
    if (!Engine::Canvas::Of(target.Object()))
        return !isOnCanvas && Others().Galaxy->ViewState() == GalaxyViewState::Ship;
    return isOnCanvas && (top->IsChildOf(target.Object()) || target.Object().IsChildOf(*top));
}

static bool IsGoal(const GuideRequireObject& target) {
    return target.InputGuideObject == InputGuideObject::ShipEmptySpace;
}

// Two only where something goes from one to the other. Of several that are alike, all are lit as one.
std::vector<Rectangle> GuidePanelController::Places() const {
    std::optional<Rectangle> start, end;
    const auto add = [](std::optional<Rectangle>& to, const Rectangle& more) { to = to ? Union(*to, more) : more; };
    for (const auto& target : _targets)
        if (target) add(IsGoal(*target) ? end : start, PlaceOf(target->Object()));
    std::vector<Rectangle> places;
    if (start) places.push_back(*start);
    if (end) places.push_back(*end);
    return places;
}

// Both share one where they meet.
static std::vector<Rectangle> GapsFor(std::vector<Rectangle> places) {
    const auto apart = [&](int axis) {
        return places[0].Max()[axis] <= places[1].Min()[axis] || places[1].Max()[axis] <= places[0].Min()[axis];
    };
    if (places.size() == 2 && !apart(0) && !apart(1)) places = {Union(places[0], places[1])};
    return places;
}

static bool LeadsBack(const Engine::Button& button) {
    constexpr std::string_view names[] = {"Back", "Return", "Close"};
    return std::ranges::find(names, button.Object().Name) != std::end(names) && button.CanBeUsed();
}

// Out of the open page, or of what has opened without one.
std::vector<Rectangle> GuidePanelController::WaysBack() const {
    using TenvoEngine::MenuPanelController;
    const TenvoEngine::MenuPanel* const page =
        MenuPanelController::IsMenuPanelOpen() ? MenuPanelController::GetVisibleMenuPanel() : nullptr;
    const GameScreen* const screen = GameScreen::Current();
    std::vector<Rectangle> ways;
    if (!page && !screen) return ways;
    for (const auto& button : (page ? page->Object() : screen->Object()).GetAllInChildren<Engine::Button>())
        if (LeadsBack(*button)) ways.push_back(PlaceOf(button->Object()));
    return ways;
}

void GuidePanelController::LateUpdate() {
    if (!_isShown && Box(*this).IsAway()) return Object().SetActive(false);
    const std::vector<Rectangle> places = Places(), gaps = GapsFor(places);
    if (_isShown) {
        guideBlockerController->UpdateBlocker(gaps, WaysBack());
        HoldCamera(Rig());
    }
    for (const auto& list : _frozenLists)  // a larger window may leave one behind its end
        if (list) list->SetNormalizedPosition(glm::clamp(list->NormalizedPosition(), 0.0f, 1.0f));
    DialogueController->contentText->AsksForTap = gaps.empty() && !_isAboutLight;
    for (size_t i = 0; i < frames.size(); ++i) {
        frames[i]->SetActive(i < gaps.size());
        if (i >= gaps.size()) continue;
        frames[i]->SetPosition({gaps[i].Center(), 0});
        frames[i]->SetSize(gaps[i].Size());
    }
    const TargetPosition side =
        _targets.empty() || !_targets.front() ? TargetPosition::None : _targets.front()->TargetPosition;
    if (!gaps.empty() || !_isAboutLight) Box(*this).UpdateTarget(gaps, side);
    if (gaps.empty()) return inputGuideController->StopInputGuide();
    const auto middle = [&](bool isGoal) {  // of the first: between several lies something else
        const auto is = [&](const auto& target) { return target && IsGoal(*target) == isGoal; };
        return PlaceOf((*std::ranges::find_if(_targets, is))->Object()).Center();
    };
    if (places.size() == 2) return inputGuideController->StartInputGuide(middle(false), middle(true));
    if (const GuideRequireObject* const first = _targets.front().TryGet())
        inputGuideController->ShowTap(PlaceOf(first->Object()), Box(*this).FlameOnArrival(), Object().Rectangle());
}

}  // namespace Orvane2
