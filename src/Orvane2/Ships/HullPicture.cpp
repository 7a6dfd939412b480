#include "Orvane2/Ships/HullPicture.h"

#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Ships/ShipGrid.h"
#include "Orvane2/Ships/ShipSkins.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

void ShowHull(Engine::LayeredImage& image, const SharedModel::ShipDesign* design) {
    if (!design) return image.SetPicture("", Engine::Vector2(1));
    image.SetPicture(PictureOf(design->AssetDesign()),
                     Engine::Vector2(design->Columns, design->Rows) * ShipGridCell::GridWidth);
}

void ShowHull(Engine::LayeredImage& image, const SharedModel::Ship& ship) {
    ShowHull(image, ship.ShipDesign());
    image.SetPaint(SkinMaterial(SkinOf(ship), TileableObjectType::ShipExterior));
}

}  // namespace Orvane2
