#pragma once
#include "Engine/Object.h"
#include "Engine/Tween.h"

namespace Engine {

ENUM(AnimatedValue, Position = 0, Scale = 1, Size = 2, Rotation = 3, Alpha = 4)

// One thing that moves while a state is entered, and back while it is left. Alpha needs a CanvasGroup.
struct AnimatedMove {
    Handle<Object> Target;  // the animator's own object, unless told otherwise
    AnimatedValue What = AnimatedValue::Alpha;
    Vector3 Off{0}, On{1};  // for one number, the first counts
    double Duration = 0.22, Delay = 0;
    Easing Ease = Easing::Out;
    RECORD
};

struct AnimatedState {
    std::vector<AnimatedMove> Moves;
    Signal<> Entered, Left;  // when all moves have ended
    RECORD
};

// Moves between states that are on or off, by name. A file tells what moves:
//     "Animator": {"States": {"PanelOpen": {"Moves": [{"What": "Scale", "Off": 0.9}, {"What": "Alpha", "Off": 0}],
//     "Entered": "OpenAnimationFinished"}}}
class Animator : public Component {
public:
    Core::OrderedMap<std::string, AnimatedState> States;

    // A state that no file describes is kept all the same.
    void Set(std::string_view state, bool on, bool atOnce = false);
    void Finish();  // whatever moves is at its end now
    bool Get(std::string_view state) const { return _on.Get(std::string(state)); }
    COMPONENT

private:
    Core::OrderedMap<std::string, bool> _on;
    Core::OrderedMap<std::string, std::vector<Tween>> _moving;
};

}  // namespace Engine
