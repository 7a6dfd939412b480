#pragma once
#include "Engine/Stage/Sprites.h"

namespace SharedModel {
struct ShipDesign;
}

namespace Orvane2::GridMeshGenerator {

// A copy of the template on each open cell of a hull, around the middle of its grid. Without one it is a square.
std::shared_ptr<const Engine::Mesh> GenerateGridMesh(const SharedModel::ShipDesign& design,
                                                     const Engine::Mesh* cube = nullptr);

}  // namespace Orvane2::GridMeshGenerator
