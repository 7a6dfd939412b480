/*
 * Converts positions between the screen, the world and the canvases of the current scene. Canvases
 * and cameras are looked up at each call through the scene controller, so nothing is kept across a
 * change of scene. Where one is missing, the conversions return a plain fallback instead of
 * failing.
 */
#include "TenvoEngine/Layout/CanvasExtension.h"

#include "Engine/Stage/Camera.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace TenvoEngine {

using Engine::Object, Engine::Vector2, Engine::Vector3;

// Null without a scene, as with CameraOf below, so callers test the result.
static Object* CanvasOf(CanvasType type) {
    SceneControllerInterface* const scene = GameSceneController::CurrentSceneController();
    return scene ? scene->GetUICanvas(type) : nullptr;
}

static Engine::Camera* CameraOf(CameraType type) {
    SceneControllerInterface* const scene = GameSceneController::CurrentSceneController();
    return scene ? scene->GetCamera(type) : nullptr;
}

Object* OverlayCanvas() { return CanvasOf(CanvasType::Overlay); }

float OverlayScale() {
    const Object* const overlay = OverlayCanvas();
    const auto* const canvas = overlay ? overlay->Get<Engine::Canvas>() : nullptr;
    // A factor of 1 leaves sizes unchanged when multiplied or divided by it.
    return canvas ? canvas->ScaleFactor() : 1;
}

namespace CanvasExtension {

Vector3 ViewportToCanvasPosition(const Object& canvas, Vector3 viewport, Vector2 anchorMin) {
    // Viewport positions run from 0 to 1 and the result counts from the anchor: 0.75 with an
    // anchor at 0.5 on a canvas 800 wide gives 200.
    return Vector3((Vector2(viewport) - anchorMin) * canvas.Rectangle().Size(), 0);
}

Vector3 WorldToCanvasPosition(const Object& canvas, Vector3 world, Vector2 anchorMin) {
    const Engine::Camera* const camera = CameraOf(CameraType::UI);
    return camera ? ViewportToCanvasPosition(canvas, camera->WorldToViewportPoint(world), anchorMin) : Vector3(0);
}

Vector3 ToCanvasWorldPoint(Vector3 world, Vector2 anchorMin) {
    const Object* const canvas = CanvasOf(CanvasType::Camera);
    return canvas ? WorldToCanvasPosition(*canvas, world, anchorMin) : Vector3(0);
}

Vector3 ToCanvasWorldPoint(const Object& rectangle) {
    const Engine::Camera* const camera = CameraOf(CameraType::Main);
    if (!camera) return Vector3(0);
    // The rectangle's world position is read as screen pixels here; its depth is replaced by the
    // near plane, so that the main camera can turn it into a world point.
    const Vector3 screen(Vector2(rectangle.WorldPosition()), camera->NearClip);
    return ToCanvasWorldPoint(camera->ScreenToWorldPoint(screen), rectangle.Placement().AnchorMin);
}

Vector3 ConvertScreenToCanvasPosition(Vector2 screen, const Object& canvas) {
    const Engine::Camera* const camera = CameraOf(CameraType::Main);
    if (!camera || Engine::Canvas::Of(canvas)) return Vector3(screen, 0);
    // Gives the point under the screen position at a distance from the camera, in the canvas's own
    // space, where the canvas is the plane z = 0.
    const auto below = [&](float distance) {
        return canvas.ToLocal(camera->ScreenToWorldPoint(Vector3(screen, distance)));
    };
    const Vector3 near = below(1), far = below(2);
    // Extends the line through both points to z = 0: with near.z 4 and far.z 2 the factor is 4 / 2
    // = 2, and 4 + 2 * (2 - 4) = 0. Equal depths mean the line runs parallel to the canvas and
    // would divide by zero, so the canvas's own position is returned.
    return near.z == far.z ? canvas.WorldPosition() : canvas.ToWorld(near + (far - near) * (near.z / (near.z - far.z)));
}

}  // namespace CanvasExtension

}  // namespace TenvoEngine
