#pragma once
#include <span>
#include <vector>

#include "Engine/Object.h"
#include "Engine/Platform/Input.h"

namespace Orvane2 {

// The fingers on the screen, the mouse among them, and what they do together. All cameras that a player moves read them
// here.
class DzInputManagerEx {
public:
    static constexpr int MOUSE_FINGER_INDEX = -1;     // while a button is held: one for each
    static constexpr int HOVER_FINGER_INDEX = -1337;  // the mouse, pressed or not

    struct Finger {
        int Index = 0;
        int Button = 0;                 // of the mouse; 0 is the left one
        bool Down = false, Up = false;  // since this frame
        bool Cancelled = false;         // it did not end by the player's will
        bool StartedOverGui = false;
        bool StartedOverList = false;              // which follows it, also where its row has gone meanwhile
        Engine::Handle<Engine::Object> StartedOn;  // the topmost thing
        float Age = 0;
        Engine::Vector2 StartScreenPosition{0}, ScreenPosition{0};
        Engine::Vector2 ScreenPositionOld{0}, ScreenPositionOldOld{0}, ScreenPositionOldOldOld{0};  // frame by frame

        // ---- Named, but read by nobody ----
        // Between the last frames, on a smooth curve.
        Engine::Vector2 GetSmoothScreenPosition(float part) const;
        float SmoothScreenPositionDelta() const;
    };
    static const std::vector<Finger>& Fingers();  // those that went up in this frame, too
    static std::vector<Finger> GetFingers(bool ignoreStartedOverGui, bool ignoreHover, bool ignoreOtherButtons = true);
    // What hangs on the glass only to name things behind it has a layer of its own, and is none.
    static bool PointOverGui(Engine::Vector2 place);
    static bool PointOverList(Engine::Vector2 place);
    // Whoever holds a list moves the list alone, whatever the other hand does.
    static bool IsListHeld();

    // ---- Together ----

    static float ScaleFactor();  // from pixels to points, of which each screen has 200 to the inch
    static Engine::Vector2 GetAveragePosition(std::span<const Finger> fingers);
    static Engine::Vector2 GetAverageOldPosition(std::span<const Finger> fingers);
    static Engine::Vector2 GetAveragePullScaled(std::span<const Finger> fingers);
    static Engine::Vector2 GetAverageDeltaScaled(std::span<const Finger> fingers);
    static float GetAverageZoomValue(std::span<const Finger> fingers);  // pixels by which they part
    static float GetAverageTwistRadians(std::span<const Finger> fingers);

    enum class AxisGesture { HorizontalDrag, VerticalDrag, Twist, HorizontalPull, VerticalPull, Zoom };

    // One number for what fingers, any button of the mouse, and keys ask for. Fingers may begin anywhere.
    struct Axis {
        int FingerCount = 1;  // no more, no less
        bool FingerInvert = false;
        AxisGesture FingerGesture = AxisGesture::HorizontalDrag;
        float FingerSensitivity = 1;
        Engine::Key KeyNegative = Engine::Key::None, KeyPositive = Engine::Key::None;
        Engine::Key KeyNegativeAlt = Engine::Key::None, KeyPositiveAlt = Engine::Key::None;
        float KeySensitivity = 100;

        float GetValue(float seconds) const;
    };

    // A finger, the mouse or a key that starts something. Keys belong to the hovering finger.
    struct Trigger {
        bool UseFinger = true, UseMouse = true;
        Engine::Key UseKey = Engine::Key::None;

        bool IsDown(const Finger& finger) const;

        // ---- Named, but read by nobody ----
        bool WentDown(const Finger& finger) const;
        bool WentUp(const Finger& finger, bool useAnyFinger = false) const;

    private:
        bool Uses(const Finger& finger) const;
    };

    // A curve through b and c, which a and d bend.
    static Engine::Vector2 Hermite(Engine::Vector2 a, Engine::Vector2 b, Engine::Vector2 c, Engine::Vector2 d,
                                   float part);
};

}  // namespace Orvane2
