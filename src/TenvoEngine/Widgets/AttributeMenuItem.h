#pragma once
#include "Engine/Canvas/Canvas.h"

namespace TenvoEngine {

// A property with its value: as a bar with a text, which can also show what an upgrade would bring, or as a text alone.
class AttributeMenuItem : public Engine::Component {
public:
    Engine::Handle<Engine::Label> titleText, barText, centerText;
    Engine::Handle<Engine::Object> barFrame, centerTitleG0;
    Engine::Handle<Engine::Image> currentBar, upgradeBar;

    void SetActiveBar(bool active) { barFrame->SetActive(active); }
    void SetTextOnly(bool textOnly);
    void SetCurrentBarProgress(float part) { currentBar->SetFillAmount(part); }
    void SetCurrentBarReverseProgress(float part) { SetCurrentBarProgress(1 - part); }
    void SetCurrentUpgradeBarProgress(float part);
    COMPONENT
};

}  // namespace TenvoEngine
