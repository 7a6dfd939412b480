#pragma once
#include "Engine/Template.h"
#include "Orvane2/Ships/ShipGrid.h"

namespace Orvane2 {

// Draws the cells of a hull: flat with their frames, and as a field of cubes.
class TGridCreation : public Engine::Component {
public:
    Engine::Handle<ShipGridCells> paper, frames;  // all cells, and those that are open
    Engine::Handle<Engine::Object> cubeContainer;
    Engine::TemplateLink cube;

    // Throws for a hull whose mask does not tell of all cells, and leaves what is there.
    void LoadGridWithShipDesign(const SharedModel::ShipDesign& design, bool createGridModel);
    COMPONENT
};

}  // namespace Orvane2
