#pragma once
#include "Engine/Canvas/Layout.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// What adapts the interface to the screen: to its notch and its corners, its edges and its size.
namespace TenvoEngine {

// Keeps its rectangle inside the safe area of the screen. A side that does not conform reaches the edge.
class SafeArea : public Engine::Component {
public:
    bool ConformLeft = true, ConformTop = true, ConformRight = true, ConformBottom = true;

    void OnStart() override;
    void Update() override;
    COMPONENT

protected:
    // Called when the safe area, the scale of the overlay canvas or the screen has changed.
    virtual void ApplySafeArea(Engine::Rectangle safeArea);  // in pixels
    Engine::Rectangle OpenToEdges(Engine::Rectangle safeArea) const;

    float _scaleFactor = 0;

private:
    Engine::Rectangle _safeArea;
    Engine::Vector2 _resolution{0};
};

// Stretches its rectangle out of a safe parent to the edges: for backgrounds.
class InvertedSafeArea : public SafeArea {
public:
    bool InverseTop = false, InverseBottom = false, InverseLeft = false, InverseRight = false;
    COMPONENT

protected:
    void ApplySafeArea(Engine::Rectangle safeArea) override;
};

// Makes the unsafe margins the padding of a layout: its list runs under the notch, its rows do not.
class SafeAreaPadding : public SafeArea {
public:
    Engine::Handle<Engine::LayoutGroup> layoutGroup;
    Engine::Padding extraPadding;
    COMPONENT

protected:
    void ApplySafeArea(Engine::Rectangle safeArea) override;
};

// Pins its object at a distance from the left or the lower edge of the screen.
class ScreenSpaceAnchor : public Engine::Component {
public:
    bool anchorX = false, anchorY = false;
    float anchorXInset = 0, anchorYInset = 0;
    void OnStart() override;
    void LateUpdate() override;
    COMPONENT

private:
    float _canvasScale = 1;
};

// Switches to look 1 where its rectangle is smaller than that on either side, and back to look 0. Where only the width
// is too small, and hardly more than the height, it is the upright look. What is magnified fills the rectangle; in all
// looks but 0 it is drawn for phones between two sizes, and grows where there is more room, or shrinks where there is
// less.
class CompactLook : public Engine::Component {
public:
    Engine::Vector2 leastSize{0};
    int upright = 1;
    Engine::Handle<MultiUIStateController> looks;
    Engine::Handle<Engine::Object> magnified;
    Engine::Vector2 leastPhone{667, 375}, phone{840, 420};
    void Show(bool anew = false);  // anew, where something else has changed what it shows
    void OnStart() override { Show(); }
    void OnRectangleChanged() override { Show(); }
    COMPONENT
};

// Hides its object on small screens.
class ScreenSpaceChecker : public Engine::Component {
public:
    bool checkWidth = false, checkHeight = false;
    float minScreenWidth = 0, minScreenHeight = 0;  // in pixels; the object needs more
    void OnEnable() override;
    COMPONENT
};

ENUM(Orientation, Portrait = 0, Landscape = 1)

// Scales its canvas with the screen in fixed steps, so that pictures stay sharp.
class CanvasResolutionSetting : public Engine::Component {
public:
    float defaultModifier = 0.5f;  // how much of the screen's growth the interface follows
    Engine::Vector2 currentRes{0}, newRes{0};
    float refWidth = 480, refHeight = 320;
    Orientation refOrientation = Orientation::Portrait;
    bool editorMode = true;  // the orientation tells which side counts, not the shape of the screen

    virtual void UpdateScaling();
    void EvaluateMultipler(float& multiplier) const;
    void OnEnable() override;
    void Update() override;
    COMPONENT

protected:
    float MultiplierByOrientation() const;
    static float ScaleFor(float multiplier);

private:
    float Multiplier(float side, float reference) const;
};

// The same for phones that are very wide and dense, where everything would come out too large.
class CanvasResolutionSettingEx : public CanvasResolutionSetting {
public:
    int AcceptableLowDpi = 320;
    void UpdateScaling() override;
    COMPONENT
};

// Gives the object the shape of its picture.
class AspectRatioAutoAdjust : public Engine::Component {
public:
    Engine::AspectMode fitMode = Engine::AspectMode::EnvelopeParent;
    void OnStart() override;
    COMPONENT
};

}  // namespace TenvoEngine
