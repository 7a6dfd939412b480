#pragma once
#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Net/Http.h"
#include "Engine/Tween.h"
#include "SharedModel/Models/Point.h"

namespace TenvoEngine {

// ---- Edges: how far a rectangle's sides lie from its anchors ----

// Of the lower left and the upper right corner.
struct Edges {
    Engine::Vector2 Min, Max;
};
Edges EdgesOf(const Engine::Object& rectangle);
void SetEdges(Engine::Object& rectangle, const Edges& edges);
// Inwards from the anchor.
void Left(Engine::Object& rectangle, float value);
void Right(Engine::Object& rectangle, float value);
void Bottom(Engine::Object& rectangle, float value);
void Top(Engine::Object& rectangle, float value);
void TopBotRightLeft(Engine::Object& rectangle, float value);
// The whole size, whatever its anchors are.
void SetRectangleSize(Engine::Object& rectangle, Engine::Vector2 size);

// In the world. Nothing is drawn anew for an object that stands there already.
void MoveTo(Engine::Object& object, Engine::Vector3 position);

Engine::Vector2 GetWorldCenter(const Engine::Object& rectangle);
Engine::Vector3 Center(std::span<const Engine::Vector3> points);  // zero for none
std::vector<Engine::Vector2> ToVector2Array(std::span<const Engine::Vector3> points);
Engine::Vector3 ToV3(const SharedModel::EngineVector3& position);
SharedModel::EngineVector3 ToEngineV3(Engine::Vector3 position);

// ---- Looks ----

// Grows to `scale` and back, half of the time each.
void Pulse(Engine::Object& object, float scale, double duration);
Engine::Tween FadeColor(Engine::Graphic& graphic, Engine::Color to, double duration);  // evenly
Engine::Tween FadeAway(Engine::Object& object, double duration);                       // with all that is in it
void PulseColor(Engine::Image& image, Engine::Color pulse, Engine::Color end, double duration);
void SetSprite(Engine::Image& image, std::shared_ptr<Engine::Sprite> sprite, bool nativeSize = false,
               Engine::ImageKind kind = Engine::ImageKind::Simple, bool isBar = false);
void SetPlaceholderText(Engine::TextField& field, std::string_view text);
// Sets the least and the preferred size.
void Size(Engine::LayoutElement& element, float width, float height);

// ---- Objects ----

// All but those with the tag "DoNotDestroy".
void DestroyChildSceneObjects(Engine::Object& parent);
// The same; those that are spared leave the parent.
void PureDestroyChildren(Engine::Object& parent);
std::vector<Engine::Handle<Engine::Object>> GetAllChildren(const Engine::Object& parent);

// Puts everything below on the layer, and the object itself unless only its children are meant.
void MakeG0AsSameLayer(Engine::Object& object, int layer, bool childrenOnly = false);
// The same, so many times every 0.1 s, for things that are still being loaded; 0 does it at once. A new call ends the
// passes of the last one.
void SetSceneObjectLayerRecursively(Engine::Object& target, int layer, int passes);
// A component of the same class on another object, with the same fields, but without callbacks.
Engine::Component& CopyComponent(Engine::Object& destination, const Engine::Component& component);

inline bool HasError(const Engine::HttpResponse& response) { return !response.IsSuccess(); }
// Runs a callback whose failure must stop nothing; the log tells of it.
void TryInvoke(const std::function<void()>& action);

}  // namespace TenvoEngine
