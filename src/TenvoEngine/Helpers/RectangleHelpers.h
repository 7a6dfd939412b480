#pragma once
#include "Engine/Canvas/Widgets.h"

namespace TenvoEngine {

inline constexpr float ReferenceAspectRatio = 16.0f / 9;

// Looks now and then whether a rectangle that moves lies within the screen, and tells so on both axes.
class RectTransformChecker : public Engine::Component {
public:
    Engine::Signal<bool, bool> OnRectTransformUpdateEvent;  // within its width, within its height
    Engine::Handle<Engine::Object> targetRectTransform;
    float checkInterval = 0.5f;
    float delayStart = 5;  // below 0 it waits for Init

    void Init();
    void CheckIfRectTransformIsWithinScreen();
    bool HasRectTransformChanged() const;
    void OnStart() override;
    COMPONENT

private:
    static Engine::Routine Watch(Engine::Handle<RectTransformChecker> self);
    void Remember();
    Engine::Vector2 lastSize{0};
    Engine::Vector3 lastPosition{0};
    Engine::Routine _watch;
};

// Lets a list scroll only while its content is larger than the screen.
class ScrollRectStateChecker : public Engine::Component {
public:
    Engine::Handle<RectTransformChecker> rectTransformChecker;
    Engine::Handle<Engine::ScrollView> scrollRect;
    bool shouldCheckWidth = false, shouldCheckHeight = false;
    float delay = 0.5f;

    void UpdateScrollRectState();
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    bool _isWithinScreenWidth = false, _isWithinScreenHeight = false;
    int _subscription = 0;
};

// Sets the edges of its object once it has started.
class RectTransformDelayResize : public Engine::Component {
public:
    float leftOffset = 0, rightOffset = 0, topOffset = 0, bottomOffset = 0;
    void OnStart() override;
    COMPONENT
};

ENUM(FollowMode, Update = 0, LateUpdate = 1)

// Keeps its object where another one is, and as large.
class RectTransformFollow : public Engine::Component {
public:
    Engine::Handle<Engine::Object> target;
    FollowMode mode = FollowMode::Update;
    void Update() override;
    void LateUpdate() override;
    COMPONENT

private:
    void Follow();
};

// Whether a corner of the element can be seen in the list.
bool IsElementInViewport(const Engine::ScrollView* scrollRect, const Engine::Object* element);
bool IsPointInsideViewport(Engine::Vector2 point, const Engine::Rectangle& viewport);  // edges included

// One colour for all looks of a button but the pressed one.
void SetColorBlock(Engine::Button& button, Engine::Color color);
void SetColorBlockDefault(Engine::Button& button);

}  // namespace TenvoEngine
