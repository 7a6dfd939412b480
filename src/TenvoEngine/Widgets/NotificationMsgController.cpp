/*
 * Shows one short message at a time, sliding it in, keeping it clear of buttons and sliding it out
 * again. ShowMessage resets whatever is running, picks a height and starts the Slide routine,
 * which owns the timing and looks for a new height when the screen changes. The horizontal way
 * belongs to notificationViewRect, the height to the component's own object.
 */
#include "TenvoEngine/Widgets/NotificationMsgController.h"

#include <algorithm>
#include <glm/common.hpp>

#include "Engine/Canvas/Pointer.h"
#include "Engine/Canvas/Sides.h"
#include "Engine/Canvas/Widgets.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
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
    // A message may have been shown before the start, and clearing would cut it off.
    if (!_slide.IsRunning()) Clear();
}

float NotificationMsgController::Away() const {
    const float width = notificationViewRect->Rectangle().Width;
    return Engine::IsMirrored(Object()) ? -width : width;
}

// Leaves _onTapAction alone, so that OnMessageClicked can clear first and still call it.
void NotificationMsgController::Clear() {
    _slide.Stop();
    _anchorTween.Stop();
    notificationViewRect->SetPosition({Away(), notificationViewRect->Placement().Position.y, 0});
}

// What is larger than the message can still be touched beside it.
static bool LiesOn(const Engine::Rectangle& message, const Engine::Button& button) {
    const Engine::Rectangle place = Engine::ScreenBounds(button.Object());
    const Engine::Vector2 low = glm::max(message.Min(), place.Min()), high = glm::min(message.Max(), place.Max());
    if (low.x >= high.x || low.y >= high.y || (low == message.Min() && high == message.Max())) return false;
    // The middle of the overlap stands for all of it. If something else is touched there, this
    // button is covered and does not count.
    const Engine::Object* const touched = Engine::Pointers::At((low + high) / 2.0f);
    return touched && touched->GetInParents<Engine::Button>() == &button;
}

// The upper half of the screen has room for it, or it stays at the top.
void NotificationMsgController::FindPlace() {
    const Engine::Vector2 beside(Object().Placement().Position);
    // Kept from the first call, so that later searches start from the original height and not from
    // where the last one ended.
    if (!_highest) _highest = beside.y;
    const auto moveDown = [&](float way) { Object().SetPosition({beside.x, *_highest - way, 0}); };
    moveDown(0);
    auto& group = notificationViewRect->GetOrAdd<Engine::CanvasGroup>();
    group.BlocksTouches = false;  // what lies below it counts
    const Engine::Rectangle top = Engine::ScreenBounds(Object());
    // Steps are in canvas units, bounds in screen pixels. A height of 80 that covers 160 pixels
    // gives 2, so each step of 20 units is 40 pixels.
    const float height = Object().Rectangle().Height, pixels = top.Height / std::max(height, 1.0f);
    const auto buttons = Object().GetInParents<Engine::Canvas>()->Object().GetAllInChildren<Engine::Button>();
    const auto isFree = [&](float way) {
        const Engine::Rectangle place{top.X, top.Y - way * pixels, top.Width, top.Height};
        return std::ranges::none_of(buttons, [&](const auto& button) { return LiesOn(place, *button); });
    };
    float way = 0;
    while (!isFree(way) && way * pixels < Engine::Canvas::Screen().y / 2) way += height / 4;
    // The loop also ends when the limit is reached, so the last place is tested again. On a screen
    // 1000 high, with steps of 40 pixels, that place is 520 down.
    moveDown(isFree(way) ? way : 0);
    group.BlocksTouches = true;
}

void NotificationMsgController::ShowMessage(std::string text, std::optional<float> duration,
                                            std::function<void()> onTap) {
    messageText->SetText(std::move(text));
    // The old routine has to stop before the new search, or it could move the message later and
    // send it away too early.
    Clear();
    FindPlace();
    _onTapAction = std::move(onTap);
    _slide = Slide(duration.value_or(displayTime));
}

Engine::Tween NotificationMsgController::MoveTo(float x) {
    return Engine::Tween::Position(*notificationViewRect, {x, notificationViewRect->Placement().Position.y, 0},
                                   animateTime);
}

// A window that opens meanwhile, or a phone that is turned, has its buttons elsewhere.
Engine::Routine NotificationMsgController::Slide(float duration) {
    constexpr float Glance = 0.25f;
    const auto view = [] { return std::pair(MenuPanelController::GetVisibleMenuPanel(), Engine::Canvas::Screen()); };
    _anchorTween = MoveTo(0);
    auto seen = view();
    // Waits in short looks: 0.6 seconds become 0.25, 0.25 and 0.1. A duration of zero or less
    // skips the loop, and the message turns back at once.
    for (bool wasNew = false; duration > 0; duration -= Glance) {
        co_await Engine::Wait(std::min(duration, Glance));
        // exchange returns the former view, while the right side refers to the updated one, so
        // this compares the last look with the present.
        const bool isNew = std::exchange(seen, view()) != seen;
        if (isNew || wasNew) FindPlace();  // once more when it has come to rest
        wasNew = isNew;
    }
    _anchorTween.Stop();
    _anchorTween = MoveTo(Away());
}

void NotificationMsgController::OnMessageClicked() {
    Clear();
    Theme::PlaySound("Tap");
    // The action is taken out before it runs. It may show a message with an action of its own,
    // which must not be wiped afterwards, and it cannot run twice.
    TryInvoke(std::exchange(_onTapAction, {}));
}

}  // namespace TenvoEngine
