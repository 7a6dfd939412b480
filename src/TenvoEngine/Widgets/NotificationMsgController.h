#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Tween.h"

namespace TenvoEngine {

// A message that slides in from the edge where lines end and leaves by itself. It comes as high as it can without lying
// on what one may want to touch. A new one takes the place of the last; a tap sends it away and leads to what it speaks
// of.
class NotificationMsgController : public Engine::Component {
public:
    float displayTime = 2, animateTime = 0.5f;  // the first counts from the start of its way in
    Engine::Handle<Engine::Label> messageText;
    Engine::Handle<Engine::Object> notificationViewRect;

    void ShowMessage(std::string text, std::optional<float> duration = {}, std::function<void()> onTap = {});
    void Clear();
    void OnMessageClicked();
    void OnStart() override;
    COMPONENT

private:
    Engine::Routine Slide(float duration);
    void FindPlace();
    float Away() const;
    Engine::Tween MoveTo(float x);

    Engine::Routine _slide;
    Engine::Tween _anchorTween;
    std::function<void()> _onTapAction;
    std::optional<float> _highest;
};

}  // namespace TenvoEngine
