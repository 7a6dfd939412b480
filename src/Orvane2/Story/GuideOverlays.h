#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Graphic.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Template.h"

// What the guide lays over the screen beside its narrator. All places are those of its panel's object.
namespace Orvane2 {

Engine::Rectangle Between(Engine::Vector2 min, Engine::Vector2 max);
Engine::Rectangle Union(const Engine::Rectangle& a, const Engine::Rectangle& b);

// Night over the whole screen, but for one gap or two. Only what lies there can be touched, and the ways back, which
// stay dark.
class GuideBlockerController : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::Image>> nights;  // one for each gap, below a mask that keeps it in its half
    Engine::Handle<Engine::Object> sheets;              // these take the touches
    Engine::TemplateLink sheet;

    void UpdateBlocker(std::vector<Engine::Rectangle> gaps, std::vector<Engine::Rectangle> waysBack = {});
    COMPONENT

private:
    std::vector<Engine::Rectangle> _gaps, _waysBack;
    Engine::Rectangle _screen;
    bool _isLaid = false;
};

// Shows the player's next touch: a paper hand that taps, or draws along a row of lamps from one place to another. It is
// told in each frame where to, and is there at once: never where the last step was.
class InputGuideController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> hand, lamps;
    Engine::Handle<Engine::Image> ring;
    Engine::Color lit, dark;

    // It points at a corner or an edge from outside, where it hides nothing, and keeps away from the flame.
    void ShowTap(const Engine::Rectangle& target, Engine::Vector2 flame, const Engine::Rectangle& screen);
    void StartInputGuide(Engine::Vector2 from, Engine::Vector2 to);
    void StopInputGuide() { Object().SetActive(false); }
    void OnEnable() override;
    COMPONENT

private:
    void Move();

    Engine::Vector2 _from{0}, _to{0};
    Engine::Vector2 _finger{0}, _away{0};  // of a tap: where it points, and the way from there to the hand
    bool _isDrag = false;
    double _start = 0;
};

}  // namespace Orvane2
