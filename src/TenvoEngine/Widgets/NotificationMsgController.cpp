#include "TenvoEngine/Widgets/NotificationMsgController.h"

#include "Engine/Canvas/Sides.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Theme.h"

namespace TenvoEngine {

DESCRIBE_COMPONENT(NotificationMsgController, Engine::Component)
    MEMBERS(displayTime, animateTime, messageText, notificationViewRect)
    ACTION(OnMessageClicked)
END

void NotificationMsgController::OnStart() {
    if (Engine::IsMirrored(Object())) {
        Object().SetAnchors({0, 1}, {0, 1});
        Object().SetPivot({0, 1});
    }
    if (!_slide.IsRunning()) Clear();
}

float NotificationMsgController::Away() const {
    const float width = notificationViewRect->Rectangle().Width;
    return Engine::IsMirrored(Object()) ? -width : width;
}

void NotificationMsgController::Clear() {
    _slide.Stop();
    _anchorTween.Stop();
    notificationViewRect->SetPosition({Away(), notificationViewRect->Placement().Position.y, 0});
}

void NotificationMsgController::ShowMessage(std::string text, std::optional<float> duration,
                                            std::function<void()> onTap) {
    messageText->SetText(std::move(text));
    Clear();
    _onTapAction = std::move(onTap);
    _slide = Slide(duration.value_or(displayTime));
}

Engine::Tween NotificationMsgController::MoveTo(float x) {
    return Engine::Tween::Position(*notificationViewRect, {x, notificationViewRect->Placement().Position.y, 0},
                                   animateTime);
}

Engine::Routine NotificationMsgController::Slide(float duration) {
    _anchorTween = MoveTo(0);
    co_await Engine::Wait(duration);
    _anchorTween.Stop();
    _anchorTween = MoveTo(Away());
}

void NotificationMsgController::OnMessageClicked() {
    Clear();
    Theme::PlaySound("Tap");
    TryInvoke(std::exchange(_onTapAction, {}));
}

}  // namespace TenvoEngine
