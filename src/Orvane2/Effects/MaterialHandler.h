#pragma once
#include "Engine/Stage/Stage.h"

namespace Orvane2 {

// Draws a thing of the world once more with each material that is added, over what it looks like, and takes them away
// again. Several may work on the same thing.
//
//     _light = MaterialHandler(hull).AddMaterial(light);
//     _light.ResetMaterial();
class MaterialHandler {
public:
    MaterialHandler() = default;
    explicit MaterialHandler(const Engine::Object& target) : _renderer(target.Get<Engine::StageGraphic>()) {}
    Engine::StageGraphic* Renderer() const { return _renderer.TryGet(); }
    MaterialHandler& AddMaterial(std::shared_ptr<Engine::Material> material);
    MaterialHandler& ResetMaterial();

private:
    Engine::Handle<Engine::StageGraphic> _renderer;
    std::vector<std::shared_ptr<Engine::Material>> _addedMaterials;
};

}  // namespace Orvane2
