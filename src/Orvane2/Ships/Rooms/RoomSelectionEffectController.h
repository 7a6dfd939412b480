#pragma once
#include "Orvane2/Ships/Rooms/FadeSpriteAnimator.h"

namespace Orvane2 {

class RoomEntity;

enum class RoomSelectionEffectState { None, Idle, Moving };

// The frame around the room that is selected, dragged or pointed at.
class RoomSelectionEffectController : public Engine::Component {
public:
    Engine::Handle<FadeSpriteAnimator> fadeSpriteAnimator;
    Engine::Handle<Engine::Object> selectionHighlight, selectionHighlightOuter;  // the second only while it rests

    void HighlightRoomEntity(const RoomEntity* room, RoomSelectionEffectState state, FadeSpriteStyleEnum style);
    void UpdateActiveState(RoomSelectionEffectState state);
    void UpdateSelectionEffect(const Engine::Object& target);  // makes it as large
    void SetPosition(Engine::Vector3 position);
    // How far it is lifted towards the viewer. It sinks back softly.
    void AnimateZ(float z);
    void Reset();
    COMPONENT

private:
    void Lift(float z);

    Engine::Vector3 _position{0};  // without the lift
    float _lift = 0;
    Engine::Tween _sinking;
};

}  // namespace Orvane2
