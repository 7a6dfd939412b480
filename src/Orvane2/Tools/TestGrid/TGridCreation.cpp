/*
 * Turns the mask of a hull into two flat layers of cells and, if asked, a field of cubes, one for
 * each open cell. LoadGridWithShipDesign checks the mask, fills the layers, empties the container
 * and only then builds the cubes. They all share one mesh, one texture and one material, which are
 * made anew for each call.
 */
#include "Orvane2/Tools/TestGrid/TGridCreation.h"

#include <fmt/format.h>

#include "Engine/Stage/Sprites.h"
#include "Orvane2/Effects/CombineMeshesByMaterial.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

namespace Orvane2 {

using Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(TGridCreation, Engine::Component)
    MEMBERS(paper, frames, cubeContainer, cube)
END

// Each pair of faces has a pixel of its own in the picture of shades.
static std::shared_ptr<const Engine::Mesh> MakeCube() {
    constexpr float Half = ShipGridCell::GridHalfWidth - 1;  // one sees where the next begins
    constexpr Vector2 corners[] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    Engine::Mesh cube;
    for (int axis = 0; axis < 3; ++axis)
        for (const float side : {-1.0f, 1.0f}) {
            Vector3 face(0), right(0), up(0);
            // The sign in right turns the order of the corners around on the opposite face, so
            // that the triangles of both faces wind the same way seen from outside.
            face[axis] = side, right[(axis + 1) % 3] = -side, up[(axis + 2) % 3] = 1;
            const auto first = static_cast<uint32_t>(cube.Corners.size());
            // Corners are not shared between faces, because each face needs its own place in the
            // picture: 24 corners and 36 indices for a cube.
            for (const Vector2 corner : corners) {
                cube.Corners.push_back((face + right * corner.x + up * corner.y) * Half);
                // Aims at the middle of a pixel, at 1/6, 1/2 or 5/6 of the width, so that
                // neighbouring shades do not mix.
                cube.Uvs.emplace_back((static_cast<float>(axis) + 0.5f) / 3, 0.5f);
            }
            for (const uint32_t index : {0, 1, 2, 0, 2, 3}) cube.Indices.push_back(first + index);
        }
    return std::make_shared<const Engine::Mesh>(std::move(cube));
}

static std::shared_ptr<Engine::Texture> MakeShades() {
    constexpr uint8_t Sides = 120, Top = 190, Front = 255;
    auto shades = std::make_shared<Engine::Texture>(3, 1);
    // The pixels follow the axes of MakeCube: x gets Sides, y gets Top and z gets Front.
    shades->Write(0, 0, 3, 1,
                  std::array<uint8_t, 12>{Sides, Sides, Sides, 255, Top, Top, Top, 255, Front, Front, Front, 255});
    return shades;
}

void TGridCreation::LoadGridWithShipDesign(const SharedModel::ShipDesign& design, bool createGridModel) {
    // Must come before the first change, so that a hull that is refused leaves the former grid
    // standing.
    if (!GridMap::IsWhole(design))
        throw std::invalid_argument(fmt::format("The mask of the hull {} does not tell of all cells.", design.Id));
    GridMap map(design);
    std::vector<Vector2> all, open;
    for (const ShipGridCell& cell : map.Cells()) {
        all.push_back(cell.LocalPosition);
        if (cell.IsActive()) open.push_back(cell.LocalPosition);
    }
    paper->SetCells(std::move(all));
    frames->SetCells(std::move(open));

    cubeContainer->DestroyChildren();
    // ExportGridModel takes its file name from this, as in "GridDesignId-12".
    cubeContainer->Name = fmt::format("GridDesignId-{}", design.Id);
    // In the flat mode the container stays empty, so code that wants the field must ask for the
    // cubes first.
    if (!createGridModel) return;
    Engine::Object& field = Engine::Object::Create("Field", cubeContainer.TryGet());
    field.Add<CombineMeshesByMaterial>();
    const std::shared_ptr<const Engine::Mesh> mesh = MakeCube();
    const std::shared_ptr<Engine::Texture> shades = MakeShades();
    const auto solid = std::make_shared<Engine::Material>(Engine::Material{.IsSolid = true});
    for (const ShipGridCell& cell : map.Cells()) {
        if (!cell.IsActive()) continue;
        auto& one = cube->Instantiate<Engine::MeshRenderer>(&field);
        one.Object().Name = fmt::format("{}-{}", cell.Column, cell.Row);
        one.Object().SetPosition({cell.LocalPosition, 0});
        one.SetMesh(mesh), one.SetTexture(shades), one.SetMaterial(solid);
    }
}

}  // namespace Orvane2
