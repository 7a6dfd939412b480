/*
 * Builds one flat mesh with a square for each cell of a ship's mask that is not '0'. The mask is
 * read row by row from the top left, and the grid is centred on the origin.
 */
#include "Orvane2/Effects/GridMeshGenerator.h"

#include "Orvane2/Ships/ShipGrid.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

namespace Orvane2 {

using Engine::Vector3;

static void AddCube(Engine::Mesh& mesh, Vector3 position, const Engine::Mesh& cube) {
    const auto first = static_cast<uint32_t>(mesh.Corners.size());
    for (const Vector3& corner : cube.Corners) mesh.Corners.push_back(corner + position);
    for (const uint32_t index : cube.Indices) mesh.Indices.push_back(first + index);
    mesh.Uvs.insert(mesh.Uvs.end(), cube.Uvs.begin(), cube.Uvs.end());
}

std::shared_ptr<const Engine::Mesh> GridMeshGenerator::GenerateGridMesh(const SharedModel::ShipDesign& design) {
    constexpr float Half = ShipGridCell::GridHalfWidth;
    static const Engine::Mesh square{
        .Corners = {{-Half, -Half, 0}, {-Half, Half, 0}, {Half, Half, 0}, {Half, -Half, 0}},
        .Uvs = {{0, 1}, {0, 0}, {1, 0}, {1, 1}},
        .Indices = {0, 1, 2, 0, 2, 3},
        .Locals = {}};
    const auto mesh = std::make_shared<Engine::Mesh>();
    const std::string& mask = design.Mask.Value();
    // A mask shorter than the grid ends the loop early, and what goes beyond the grid is ignored.
    // With no columns the loop does not run, so nothing is divided by 0.
    for (int i = 0; i < std::min(design.Columns * design.Rows, static_cast<int>(mask.size())); ++i) {
        if (mask[i] == '0') continue;
        const int column = i % design.Columns, row = i / design.Columns;
        // The middle of the cell, counted in half cells: 4 columns give -3, -1, 1 and 3. Rows
        // count down while y goes up, so 2 rows give 1 and then -1.
        const Vector3 position(column * 2 + 1 - design.Columns, design.Rows - row * 2 - 1, 0);
        AddCube(*mesh, position * Half, square);
    }
    return mesh;
}

}  // namespace Orvane2
