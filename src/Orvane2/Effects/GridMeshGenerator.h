#pragma once
#include "Engine/Stage/Sprites.h"

namespace SharedModel {
struct ShipDesign;
}

namespace Orvane2::GridMeshGenerator {

// A square on each open cell of a hull, around the middle of its grid.
std::shared_ptr<const Engine::Mesh> GenerateGridMesh(const SharedModel::ShipDesign& design);

}  // namespace Orvane2::GridMeshGenerator
