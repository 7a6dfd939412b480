#pragma once
#include "Engine/Canvas/Canvas.h"
#include "TenvoEngine/Controller/SceneInterfaces.h"

namespace TenvoEngine {

// The canvas of the present scene that lies over everything, or null.
Engine::Object* OverlayCanvas();
float OverlayScale();  // its pixels for each unit; 1 without one

// Where things of the world stand on the scene's camera canvas, from the lower left anchor of whatever shall mark them.
// Zero when the scene has no such canvas or camera.
namespace CanvasExtension {

Engine::Vector3 ViewportToCanvasPosition(const Engine::Object& canvas, Engine::Vector3 viewport,
                                         Engine::Vector2 anchorMin);
Engine::Vector3 WorldToCanvasPosition(const Engine::Object& canvas, Engine::Vector3 world, Engine::Vector2 anchorMin);
Engine::Vector3 ToCanvasWorldPoint(Engine::Vector3 world, Engine::Vector2 anchorMin);
// The same for a rectangle on the overlay canvas.
Engine::Vector3 ToCanvasWorldPoint(const Engine::Object& rectangle);
// Where a point of the screen lies on a canvas, also on one that stands in the world.
Engine::Vector3 ConvertScreenToCanvasPosition(Engine::Vector2 screen, const Engine::Object& canvas);

}  // namespace CanvasExtension

}  // namespace TenvoEngine
