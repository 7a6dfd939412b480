#include "Orvane2/Story/GuidePanelController.h"

#include <algorithm>
#include <glm/common.hpp>

#include "Engine/Stage/Camera.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/World.h"
#include "Orvane2/Cameras/CameraControllerRig.h"
#include "Orvane2/Session/GameScene.h"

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

// He puts out every lamp of the ships but those of the targets.
static void CoverLamps(float part, const GuidePanelController::Targets& targets = {}) {
    for (const auto& root : Engine::World::Current().Roots())
        for (const auto& lamp : root->GetAllInChildren<Engine::Lamp>()) {
            const auto isLit = [&](const auto& target) { return lamp->Object().IsChildOf(target->Object()); };
            lamp->Cover = std::ranges::any_of(targets, isLit) ? 0 : part;
        }
}

// ---- A step ----

void GuidePanelController::Block() {
    Object().SetActive(true);
    guideBlockerController->ResetBlocker();
    if (auto* const rig = Rig()) rig->EnableCameraMove(false, Object());
}

void GuidePanelController::StartGuide(const SharedModel::StoryNode& step, bool manualEndStoryRequired) {
    _manualEndStoryRequired = manualEndStoryRequired;
    Block();
    DialogueController->Object().SetActive(true);
    StartStory(step.StoryList());
}

void GuidePanelController::Hide() {
    ResetGuideUI();
    CoverLamps(0);
    if (auto* const rig = Rig()) rig->EnableCameraMove(true, Object());
    DialogueController->Object().SetActive(false);
    Object().SetActive(false);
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
    for (const auto& target : _targets) {
        if (target->OnHighlight) target->OnHighlight();
        for (auto* list = target->Object().GetInParents<Engine::ScrollView>(); list;
             list = list->Object().Parent() ? list->Object().Parent()->GetInParents<Engine::ScrollView>() : nullptr) {
            list->StopMovement();
            list->SetEnabled(false);
            _frozenLists.push_back(list);
        }
    }
    CoverLamps(1, _targets);
}

Rectangle GuidePanelController::PlaceOf(const GuideRequireObject& target) const {
    constexpr float Padding = 6;
    const Engine::Object& object = target.Object();
    const Rectangle& own = object.Rectangle();
    const Engine::Camera* const camera =
        Engine::Canvas::Of(object) ? nullptr : GameScene::Current()->GetCamera(TenvoEngine::CameraType::Main);
    Vector2 min(INFINITY), max(-INFINITY);
    for (const Vector2 corner : {own.Min(), own.Max(), Vector2(own.X, own.Max().y), Vector2(own.Max().x, own.Y)}) {
        const Engine::Vector3 world = object.ToWorld({corner, 0});
        const Vector2 place(Object().ToLocal({Vector2(camera ? camera->WorldToScreenPoint(world) : world), 0}));
        min = glm::min(min, place), max = glm::max(max, place);
    }
    return {min.x - Padding, min.y - Padding, max.x - min.x + 2 * Padding, max.y - min.y + 2 * Padding};
}

bool GuidePanelController::IsReachable(const GuideRequireObject& target) const {
    const auto* const control = target.Object().Get<Engine::Control>();
    if (control && !control->CanBeUsed()) return false;
    const Vector2 pixel(Object().ToWorld({PlaceOf(target).Center(), 0}));
    auto& group = *Object().Get<Engine::CanvasGroup>();
    group.BlocksTouches = false;
    const Engine::Object* const top = Engine::Pointers::At(pixel);
    group.BlocksTouches = true;
    const bool isOnCanvas = top && Engine::Canvas::Of(*top);
    const Vector2 screen = Engine::Canvas::Screen();
    if (!Rectangle{0, 0, screen.x, screen.y}.Contains(pixel)) return false;
    if (!Engine::Canvas::Of(target.Object())) return !isOnCanvas;
    return isOnCanvas && (top->IsChildOf(target.Object()) || target.Object().IsChildOf(*top));
}

Rectangle Union(const Rectangle& a, const Rectangle& b) {
    const Vector2 min = glm::min(a.Min(), b.Min()), max = glm::max(a.Max(), b.Max());
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

// Two only where something goes from one to the other. Of several that are alike, all are lit as one.
std::vector<Rectangle> GuidePanelController::Gaps() const {
    std::optional<Rectangle> start, end;
    const auto add = [](std::optional<Rectangle>& to, const Rectangle& more) { to = to ? Union(*to, more) : more; };
    for (const auto& target : _targets)
        if (target) add(target->InputGuideObject == InputGuideObject::ShipEmptySpace ? end : start, PlaceOf(*target));
    if (!start) std::swap(start, end);
    std::vector<Rectangle> gaps;
    if (start) gaps.push_back(*start);
    if (end) gaps.push_back(*end);
    const auto apart = [&](int axis) {
        return gaps[0].Max()[axis] <= gaps[1].Min()[axis] || gaps[1].Max()[axis] <= gaps[0].Min()[axis];
    };
    if (gaps.size() == 2 && !apart(0) && !apart(1)) {
        add(start, *end);
        gaps = {*start};
    }
    return gaps;
}

void GuidePanelController::LateUpdate() {
    const std::vector<Rectangle> gaps = Gaps();
    guideBlockerController->UpdateBlocker(gaps);
    for (size_t i = 0; i < frames.size(); ++i) {
        frames[i]->SetActive(i < gaps.size());
        if (i >= gaps.size()) continue;
        frames[i]->SetPosition({gaps[i].Center(), 0});
        frames[i]->SetSize(gaps[i].Size());
    }
    const TargetPosition side = _targets.empty() || !_targets.front() ? TargetPosition::None : _targets.front()->TargetPosition;
    Box(*this).UpdateTarget(gaps, side);
    if (gaps.empty()) return inputGuideController->StopInputGuide();
    const bool isOnCanvas = _targets.front() && Engine::Canvas::Of(_targets.front()->Object());
    if (gaps.size() == 2) inputGuideController->StartInputGuide(gaps[0].Center(), gaps[1].Center());
    else inputGuideController->ShowTap(gaps[0].Center(), isOnCanvas);
}

}  // namespace Orvane2
