#pragma once
#include "Engine/Object.h"

namespace Engine {

// A bar that moves to its value at a speed.
class ProgressBar : public Component {
public:
    float Most = 100;   // when it is full
    float Speed = 100;  // in a second
    Handle<Engine::Object> Fill;

    float Value() const { return _value; }
    void SetValue(float value) { _value = value; }
    void SetShownValue(float value);  // from where it moves on

    void OnEnable() override { SetShownValue(_shown); }
    void Update() override;
    COMPONENT

private:
    float _value = 0, _shown = 0;
};

}  // namespace Engine
