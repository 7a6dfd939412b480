#include "Orvane2/Ships/HullPicture.h"

#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Ships/ShipGrid.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

namespace Orvane2 {

void ShowHull(Engine::LayeredImage& image, const SharedModel::ShipDesign* design) {
    if (!design) return image.SetPicture("", Engine::Vector2(1));
    image.SetPicture(PictureOf(design->AssetDesign()),
                     Engine::Vector2(design->Columns, design->Rows) * ShipGridCell::GridWidth);
}

}  // namespace Orvane2
