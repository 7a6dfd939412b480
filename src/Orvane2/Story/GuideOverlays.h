#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Graphic.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Template.h"

// What the guide lays over the screen beside its narrator. All places are those of its panel's object.
namespace Orvane2 {

Engine::Rectangle Between(Engine::Vector2 min, Engine::Vector2 max);
Engine::Rectangle Union(const Engine::Rectangle& a, const Engine::Rectangle& b);

// Night over the whole screen, but for one gap or two: only what lies there can be touched.
class GuideBlockerController : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::Image>> nights;  // one for each gap, below a mask that keeps it in its half
    Engine::Handle<Engine::Object> sheets;              // these take the touches
    Engine::TemplateLink sheet;

    void UpdateBlocker(std::vector<Engine::Rectangle> gaps);
    void ResetBlocker() { UpdateBlocker({}); }
    COMPONENT

private:
    std::vector<Engine::Rectangle> _gaps;
    Engine::Rectangle _screen;
    bool _isLaid = false;
};

// Shows the player's next touch: a paper hand that taps, or draws along a row of lamps from one place to another.
class InputGuideController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> hand, lamps;
    Engine::Handle<Engine::Image> ring;
    Engine::Color lit, dark;

    void ShowTap(Engine::Vector2 at, bool fromTheSide);  // there it hides no name below an icon
    void StartInputGuide(Engine::Vector2 from, Engine::Vector2 to);
    void StopInputGuide() { Object().SetActive(false); }
    void OnEnable() override;
    void Update() override;
    COMPONENT

private:
    void Point(Engine::Vector2 at, float height);

    Engine::Vector2 _from{0}, _to{0};
    bool _isDrag = false, _isFromTheSide = false;
    double _start = 0;
};

}  // namespace Orvane2
