#pragma once
#include "Engine/Math.h"

namespace Engine {

// Turns as three angles in degrees: a thing rolls about its Z, then pitches about X (above 0 it looks down), then yaws
// about Y (above 0 it looks to the right).
Quaternion FromAngles(Vector3 degrees);
Vector3 AnglesOf(Quaternion rotation);  // each from 0 to 360

// Glides to a target that may move, without overshooting: a step of so many seconds. It gets there in about `time`; the
// velocity is kept for the next call.
Vector4 SmoothDamp(Vector4 from, Vector4 to, Vector4& velocity, float time, float seconds);
Quaternion SmoothDamp(Quaternion from, Quaternion to, Vector4& velocity, float time, float seconds);

}  // namespace Engine
