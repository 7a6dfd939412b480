#include "TenvoEngine/Widgets/Hint.h"

#include <algorithm>

#include "Engine/Canvas/Layout.h"
#include "Engine/Template.h"
#include "Engine/Text/InterfaceText.h"
#include "Engine/World.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Theme.h"

namespace TenvoEngine {

using Engine::Rectangle, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(Hint, Engine::Component)
    MEMBERS(Text, MostWidth, ShownTime, FadeTime)
END

DESCRIBE_COMPONENT(DisabledReason, Engine::Component)
    MEMBER(_reason, Key("Reason"))
END

DESCRIBE_COMPONENT(Spinner, Engine::Component)
    MEMBERS(DegreesPerSecond)
END

void Hint::Show(const Engine::Object& beside, std::string text) {
    static Engine::Handle<Hint> shown;
    if (shown) shown->Object().Destroy();
    const Engine::Canvas* canvas = Engine::Canvas::Of(beside);
    const Engine::Template* look = Engine::Template::Load("Common/Hint");
    if (!canvas || !look) return;
    Hint& hint = look->Instantiate<Hint>(&canvas->Object());
    shown = &hint;
    hint.Text->SetText(std::move(text));
    hint.StandBeside(beside);
    hint.ComeAndGo();
}

void Hint::StandBeside(const Engine::Object& object) {
    constexpr float gap = 4;
    const Engine::Object& canvas = *Object().Parent();
    Object().SetSize({std::min(Engine::RoomOf(Object(), Engine::Axis::X).Preferred, MostWidth), 0});
    Engine::LayOut(Object());
    const Vector2 half = Object().Rectangle().Size() / 2.0f, end = canvas.Rectangle().Max() - half - gap;
    const Rectangle& place = object.Rectangle();
    const auto onCanvas = [&](float y) { return canvas.ToLocal(object.ToWorld({place.Center().x, y, 0})); };
    const Vector3 above = onCanvas(place.Max().y), below = onCanvas(place.Y);
    Vector3 at = above + Vector3(0, half.y + gap, 0);
    if (at.y > end.y) at.y = below.y - half.y - gap;
    at.x = std::clamp(at.x, std::min(-end.x, end.x), std::max(-end.x, end.x));
    Object().SetPosition(at);
}

Engine::Routine Hint::ComeAndGo() {
    Engine::CanvasGroup& group = Object().GetOrAdd<Engine::CanvasGroup>();
    const auto fade = [&group](float alpha) { group.SetAlpha(alpha); };
    co_await Engine::Tween::Value(0, 1, FadeTime, fade, &Object());
    for (double left = ShownTime; left > 0 && !Engine::Input::IsPointerDown();
         left -= Engine::World::Current().FrameTime())
        co_await Engine::NextFrame();
    co_await Engine::Tween::Value(1, 0, FadeTime, fade, &Object());
    Object().Destroy();
}

void DisabledReason::OnWake() {
    if (!_reason.empty()) SetReason(Engine::InterfaceText(_reason).Value());
}

void DisabledReason::SetReason(std::string reason) {
    _reason = std::move(reason);
    if (auto* control = Object().Get<Engine::Control>()) control->SetInteractable(_reason.empty());
}

// Whose own words say it already needs no others, which would lie over its neighbours.
void DisabledReason::OnPointer(Engine::PointerAction, Engine::PointerEvent&) {
    if (_reason.empty()) return;
    if (!Title.empty()) return void(AlertController::ShowBasicAlert(Title, _reason));
    Theme::PlaySound("error");
    const auto saysIt = [this](const auto& label) { return label->Text() == _reason; };
    if (!std::ranges::any_of(Object().GetAllInChildren<Engine::Label>(), saysIt)) Hint::Show(Object(), _reason);
}

void Spinner::Update() {
    const float turn = DegreesPerSecond * static_cast<float>(Engine::World::Current().FrameTime());
    const Engine::Quaternion step(glm::radians(Vector3(0, 0, turn)));
    Object().SetRotation(Object().Placement().Rotation * step);
}

}  // namespace TenvoEngine
