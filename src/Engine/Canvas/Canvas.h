#pragma once
#include "Engine/Canvas/Layout.h"

namespace Engine {

// The root of a flat picture over the whole screen. Its units are pixels at a height of 1080; larger screens show more
// pixels for each, and so do small dense ones: only on the smallest phones are 44 units smaller than a thumb. Of
// several canvases, higher orders lie on top.
class Canvas : public Component {
public:
    int Order = 0;
    float ReferenceHeight = 1080;

    float ScaleFactor() const { return Object().Placement().Scale.x; }
    void SetScaleFactor(float pixelsPerUnit);  // whatever the screen
    // The nearest one above.
    static Canvas* Of(const Engine::Object& object) { return object.GetInParents<Canvas>(); }

    // In pixels. The window sets it; tests may.
    static void SetScreen(Vector2 pixels);
    static Vector2 Screen();
    static void SetDensity(float pixelsPerInch);  // 0 where it is not known
    static float Density();
    // Pixels for each unit, where nobody has set a scale.
    static float UsualScale(float referenceHeight = 1080);
    // Without what a notch or rounded corners may cover. Margins: left, bottom, right, top.
    static Rectangle SafeArea();
    static void SetUnsafeMargins(Vector4 pixels);
    // From the lowest to the highest.
    static const std::vector<Canvas*>& All();
    // Lays out and draws what changed since the last call, on those in the world too.
    static void LayOutAll();
    static void DrawAll(std::vector<const DrawList*>& lists);

    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    void Fit();
    float _fixedScale = 0;
    CanvasLayout _layout;
    DrawList _list;
    int64_t _drawnAt = -1;
};

// Fades and locks everything below.
class CanvasGroup : public Component {
public:
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    bool IsInteractable = true;
    bool BlocksTouches = true;
    // Raised whenever one of them fades: what stands in the world keeps what it was told.
    static int64_t Changes() { return _changes; }
    void OnEnable() override { ++_changes; }
    void OnDisable() override { ++_changes; }
    COMPONENT

private:
    inline static int64_t _changes = 0;
    float _alpha = 1;
};

// Nothing below is drawn or touched outside its rectangle.
class Mask : public Component {
public:
    COMPONENT
};

// Draws an object and what is below, in the order of the tree; grown about its place where the picture is too small.
void DrawTree(const Object& root, Painter& painter, float growth = 1);

// The rectangle in pixels of the screen that surrounds an object.
Rectangle ScreenBounds(const Object& object);

}  // namespace Engine
