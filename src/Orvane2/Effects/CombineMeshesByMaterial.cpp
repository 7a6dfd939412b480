/*
 * On start, sorts the mesh renderers into groups that look alike and bakes each group into one
 * mesh on a new child. Corners are baked in the space of this object, so the whole still moves
 * with it. The old renderers are disabled, not removed.
 */
#include "Orvane2/Effects/CombineMeshesByMaterial.h"

#include <algorithm>
#include <glm/matrix.hpp>

#include "Core/Log.h"
#include "Engine/Stage/Sprites.h"

namespace Orvane2 {

using Engine::Mesh, Engine::MeshRenderer, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(CombineMeshesByMaterial, Engine::Component)
END

static bool LookAlike(const MeshRenderer& one, const MeshRenderer& other) {
    return one.Material() == other.Material() && one.Texture() == other.Texture() && one.Color() == other.Color() &&
           one.Order() == other.Order() && one.SortingLayer() == other.SortingLayer();
}

static void Append(Mesh& whole, const Mesh& part, const Engine::Matrix4& place) {
    // A part's indices count from its own first corner, so they are shifted by the corners already
    // there: after two squares of 4, the next part begins at 8.
    const auto first = static_cast<uint32_t>(whole.Corners.size());
    for (size_t i = 0; i < part.Corners.size(); ++i) {
        whole.Corners.emplace_back(place * Engine::Vector4(part.Corners[i], 1));
        // A part without Uvs or Locals still adds one of each per corner, or those of later parts
        // would slip to the wrong corners.
        whole.Uvs.push_back(i < part.Uvs.size() ? part.Uvs[i] : Vector2(-1));
        whole.Locals.push_back(i < part.Locals.size() ? part.Locals[i] : Vector2(part.Corners[i]));
    }
    // A mirroring placement has a negative determinant and reverses the winding, so the last two
    // corners of each triangle are swapped: 0 1 2 becomes 0 2 1.
    const bool isMirrored = glm::determinant(place) < 0;  // the front stays the front
    for (size_t i = 0; i + 2 < part.Indices.size(); i += 3)
        for (const size_t corner : {i, i + (isMirrored ? 2 : 1), i + (isMirrored ? 1 : 2)})
            whole.Indices.push_back(first + part.Indices[corner]);
}

void CombineMeshesByMaterial::OnStart() {
    std::vector<std::vector<MeshRenderer*>> kinds;
    for (const auto& renderer : Object().GetAllInChildren<MeshRenderer>()) {
        if (!renderer->Mesh()) {
            Core::LogWarning("MeshFilter with no mesh: " + renderer->Object().Name);
            continue;
        }
        // Comparing with the first of a kind is enough, since all in it equal that one.
        const auto alike =
            std::ranges::find_if(kinds, [&](const auto& kind) { return LookAlike(*kind[0], *renderer); });
        (alike == kinds.end() ? kinds.emplace_back() : *alike).push_back(&*renderer);
    }
    const Engine::Matrix4 toHere = glm::inverse(Object().WorldMatrix());
    for (const std::vector<MeshRenderer*>& kind : kinds) {
        const auto whole = std::make_shared<Mesh>();
        for (MeshRenderer* const renderer : kind) {
            Append(*whole, *renderer->Mesh(), toHere * renderer->Object().WorldMatrix());
            renderer->SetEnabled(false);
        }
        auto& combined = Engine::Object::Create("CombinedMesh", &Object()).Add<MeshRenderer>();
        combined.SetMesh(whole);
        combined.SetTexture(kind[0]->Texture());
        combined.SetColor(kind[0]->Color());
        combined.SetOrder(kind[0]->Order()), combined.SetSortingLayer(kind[0]->SortingLayer());
        if (kind[0]->Material()) combined.SetMaterial(kind[0]->Material());
    }
}

}  // namespace Orvane2
