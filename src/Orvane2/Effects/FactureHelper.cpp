/*
 * Answers what an object and its children are drawn with: meshes, active renderers and materials.
 * These are plain queries without state, and the renderers they return still belong to their
 * objects.
 */
#include "Orvane2/Effects/FactureHelper.h"

#include "Core/Log.h"
#include "Engine/Figures/SkeletonRenderer.h"
#include "Engine/Stage/LayeredPicture.h"

namespace Orvane2 {

using Engine::MeshRenderer, Engine::StageGraphic;

std::shared_ptr<const Engine::Mesh> FactureHelper::GetMesh(const Engine::Object& object) {
    const auto* const renderer = object.Get<MeshRenderer>();
    if (renderer && renderer->Mesh()) return renderer->Mesh();
    Core::LogError(object.Path() + " has no mesh.");
    return nullptr;
}

template <class T>
static void AddAll(const Engine::Object& object, std::vector<StageGraphic*>& renderers) {
    for (const auto& renderer : object.GetAllInChildren<T>())
        if (renderer->IsActive()) renderers.push_back(&*renderer);
}

std::vector<StageGraphic*> FactureHelper::GetAllRenderers(const Engine::Object& object) {
    std::vector<StageGraphic*> renderers;
    // The order of these calls is the order of the result, and it matters to whoever takes the
    // first match: GetFirstAvailableShareMaterial finds the material of a layered picture before
    // that of a mesh.
    AddAll<Engine::LayeredPicture>(object, renderers);
    AddAll<Engine::SpriteRenderer>(object, renderers);
    AddAll<MeshRenderer>(object, renderers);
    AddAll<Engine::SkeletonRenderer>(object, renderers);
    return renderers;
}

MeshRenderer* VertexHelper::GetChildMeshRendererWithMostVertices(const Engine::Object& object) {
    MeshRenderer* largest = nullptr;
    for (const auto& child : object.Children()) {
        auto* const renderer = child->Get<MeshRenderer>();
        if (!renderer || !renderer->Mesh()) continue;
        // Only a strictly larger mesh replaces the one found, so the first of equals wins:
        // children with 4, 8 and 8 corners give the second. The check above makes sure that the
        // largest one has a mesh to compare with.
        if (!largest || renderer->Mesh()->Corners.size() > largest->Mesh()->Corners.size()) largest = renderer;
    }
    return largest;
}

// ---- Named, but read by nobody ----

std::shared_ptr<Engine::Material> FactureHelper::GetFirstAvailableShareMaterial(
    const std::vector<StageGraphic*>& renderers) {
    for (const StageGraphic* const renderer : renderers)
        if (renderer->Material()) return renderer->Material();
    return nullptr;
}

}  // namespace Orvane2
