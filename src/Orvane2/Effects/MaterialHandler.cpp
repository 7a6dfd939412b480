/*
 * Puts materials on a renderer's list and remembers them, so that a reset takes away its own and
 * leaves those of others.
 */
#include "Orvane2/Effects/MaterialHandler.h"

#include <algorithm>

namespace Orvane2 {

MaterialHandler& MaterialHandler::AddMaterial(std::shared_ptr<Engine::Material> material) {
    if (!_renderer) return *this;
    std::vector<std::shared_ptr<Engine::Material>> all = _renderer->Materials();
    if (all.empty()) all.emplace_back();  // what it looks like by itself
    all.push_back(material);
    _renderer->SetMaterials(std::move(all));
    _addedMaterials.push_back(std::move(material));
    return *this;
}

MaterialHandler& MaterialHandler::ResetMaterial() {
    if (!_renderer || _addedMaterials.empty()) return *this;
    std::vector<std::shared_ptr<Engine::Material>> left = _renderer->Materials();
    // One entry goes for each one added, so the same material added by another handler stays. The
    // exchange empties the memory, and a second reset does nothing.
    for (const auto& added : std::exchange(_addedMaterials, {}))
        if (const auto found = std::ranges::find(left, added); found != left.end()) left.erase(found);
    // A lone null only stands for the plain look, which an empty list gives as well.
    if (left.size() == 1 && !left.front()) left.clear();
    _renderer->SetMaterials(std::move(left));
    return *this;
}

}  // namespace Orvane2
