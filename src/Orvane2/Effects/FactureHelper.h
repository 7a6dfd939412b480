#pragma once
#include "Engine/Stage/Sprites.h"

// What things of the world are drawn with.
namespace Orvane2 {

namespace FactureHelper {

std::shared_ptr<const Engine::Mesh> GetMesh(const Engine::Object& object);  // null, and a line in the log, without one
// At the object and all that is shown below it: pictures and meshes first, then figures. Lights and particles are none.
std::vector<Engine::StageGraphic*> GetAllRenderers(const Engine::Object& object);

// ---- Named, but read by nobody ----
// Null where all are drawn plainly.
std::shared_ptr<Engine::Material> GetFirstAvailableShareMaterial(const std::vector<Engine::StageGraphic*>& renderers);

}  // namespace FactureHelper

namespace VertexHelper {

// Of the meshes just below an object, the largest one. Null without any.
Engine::MeshRenderer* GetChildMeshRendererWithMostVertices(const Engine::Object& object);

}  // namespace VertexHelper

}  // namespace Orvane2
