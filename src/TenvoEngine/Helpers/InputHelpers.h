#pragma once
#include "Engine/Platform/Input.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace TenvoEngine {

// Three quick taps bring a hidden interface back.
class TapDetector : public Engine::Component {
public:
    static constexpr Stored<bool> IsCanvasShown{SaveManager::Saves, "EnableUiCanvas", true};
    inline static Core::Event<> OnTripleTap;
    float tapCooldown = 0.3f;  // the longest time from one tap to the next
    void Update() override;
    COMPONENT

private:
    int tapCount = 0;
    double lastTapTime = -1e9;
};

// A button that was clicked keeps no selection.
class UIButtonDeselector : public SingletonBehaviour<UIButtonDeselector> {
public:
    void Update() override;
    COMPONENT
};

struct KeyAction {
    Engine::Key key = Engine::Key::None;
    Engine::Signal<> action;
    RECORD
};

// Binds keys to actions.
class KeyActionController : public Engine::Component {
public:
    std::vector<KeyAction> keyActions;
    void Update() override;
    COMPONENT
};

// Holds the game at one of a few frame rates.
class FPSLimiter : public Engine::Component {
public:
    std::vector<int> availableFPS{5, 15, 30, 60, 120};
    int currentFPSIndex = 0;
    static FPSLimiter* Instance() { return _instance.TryGet(); }
    void SetFPS(int index);
    void OnWake() override;
    COMPONENT

private:
    inline static Engine::Handle<FPSLimiter> _instance;
};

}  // namespace TenvoEngine
