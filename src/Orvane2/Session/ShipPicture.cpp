/*
 * Builds a ship from flat drawings, the hull first and then a part for each room that has both a
 * place in the active layout and a picture. Show removes the earlier parts and reads the hull's
 * extent into _hull; Place then maps areas in drawing units onto the object. Place divides by the
 * hull's width, so Show stops before the first part if that isn't positive.
 */
#include "Orvane2/Session/ShipPicture.h"

#include <cstdio>
#include <set>

#include "Core/Files.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Rectangle, Engine::Vector2;

DESCRIBE_COMPONENT(ShipPicture, Engine::Component)
END

static constexpr float CellSize = 25;

// What a drawing covers, in its own units; Y runs down.
static Rectangle ViewOf(std::string_view picture) {
    const std::optional<std::string> svg = Core::TryReadFile("content/art/" + std::string(picture) + ".svg");
    const size_t at = svg ? svg->find("viewBox=\"") : std::string::npos;
    Rectangle view;
    // The four numbers must be parted by white space: at a comma the scan stops, and the fields
    // after it keep their defaults.
    if (at != std::string::npos)
        std::sscanf(svg->c_str() + at, "viewBox=\"%f %f %f %f", &view.X, &view.Y, &view.Width, &view.Height);
    return view;
}

void ShipPicture::Show(const Ship& ship) {
    Object().DestroyChildren();
    const Asset* const hull = OrBlank(ship.ShipDesign()).AssetDesign();
    const std::shared_ptr<ShipLayout> layout = ship.ActiveLayout();
    if (!hull || !layout) return;
    _hull = ViewOf(hull->AssetDesignName);
    if (_hull.Width <= 0) return;
    Place(_hull).SetPicture(hull->AssetDesignName);
    std::set<int> shafts;
    for (const auto& room : Each(ship.Rooms)) {
        const std::shared_ptr<RoomLayout> place = layout->RoomLayouts().Get(room->Id);
        const RoomDesign* const design = room->RoomDesign();
        const Asset* const picture = design ? design->AssetDesign() : nullptr;
        if (!place || !picture) continue;
        const Vector2 corner = Vector2(place->Column, place->Row) * CellSize;
        // The cage of a lift waits at the top; below it the shaft is dark.
        if (design->RoomType == RoomType::Lift && !shafts.insert(place->Column).second) {
            // The insertion fails for a column that already had a lift, so the first one in the
            // order of ship.Rooms gets the picture. Later ones become a strip 23 units wide, one
            // unit in from each side of the cell.
            Place({corner.x + 1, corner.y, CellSize - 2, CellSize}).SetColor(*Engine::Color::Parse("Ink"));
            continue;
        }
        // The drawing's own origin is kept and only shifted: at column 4 the corner is 100, so a
        // view that begins at -5 starts at 95 and overhangs its cell.
        Rectangle view = ViewOf(picture->AssetDesignName);
        view.X += corner.x;
        view.Y += corner.y;
        Place(view).SetPicture(picture->AssetDesignName);
    }
}

Engine::Image& ShipPicture::Place(const Rectangle& area) {
    // One scale serves both axes, which keeps the proportions. An object 500 wide and a hull 250
    // wide give 2; with the hull starting at -10, an area at 100 lands at (100 + 10) * 2 = 220.
    const float scale = Object().Rectangle().Width / _hull.Width;
    Engine::Object& part = Engine::Object::Create("Part", &Object());
    Engine::Placement placement;
    placement.HasRectangle = true;
    placement.AnchorMin = placement.AnchorMax = placement.Pivot = {0, 1};
    placement.Size = area.Size() * scale;
    // Positions count from the top left corner, and Y is negated because the drawings count it
    // downwards.
    placement.Position = {(area.X - _hull.X) * scale, -(area.Y - _hull.Y) * scale, 0};
    part.SetPlacement(placement);
    Engine::Image& image = part.Add<Engine::Image>();
    image.SetTouchable(false);
    return image;
}

}  // namespace Orvane2
