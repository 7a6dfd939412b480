#pragma once
#include "Engine/Canvas/LayeredImage.h"
#include "Engine/Canvas/Layout.h"
#include "SharedModel/Models/RoomTypes.h"
#include "TenvoEngine/Widgets/DivisionBars.h"

namespace SharedModel {
struct RoomDesign;
}

// Rooms on canvases: their picture, their size, and the card that has both.
namespace Orvane2 {

// The picture of a room as it stands on a ship, or of what it shows outside. It is emptied where there is none.
void ShowRoom(Engine::LayeredImage& image, const SharedModel::RoomDesign& design);
void ShowRoomExterior(Engine::LayeredImage& image, const SharedModel::RoomDesign& design);
// By the light of the moon: for what the player cannot have yet.
const std::shared_ptr<Engine::Material>& Moonlight();

// The cells that a room takes, as little squares.
class RoomSizeSign : public Engine::Graphic, public Engine::ILayoutItem {
public:
    void SetCells(int columns, int rows);
    void Paint(Engine::Painter& painter) const override;
    Engine::Room RoomFor(Engine::Axis axis) const override;
    COMPONENT

private:
    float _cellSize = 8, _gap = 2;
    int _columns = 1, _rows = 1;
};

// What a card shows of a room. One that lacks a part leaves it out.
class RoomUI : public Engine::Component {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::LayeredImage> roomImage, roomExterior;
    Engine::Handle<Engine::Object> picture;  // holds the former, and becomes as large as its cells:
    float cellSize = 0;
    Engine::Handle<Engine::Image> roomTypeIcon;
    Engine::Handle<RoomSizeSign> roomSizeIcon;
    Engine::Handle<Engine::Label> roomSizeText, roomName, roomLevel, roomDesc, roomQuantity;
    Engine::Handle<Engine::Object> lockUiContainer, selectionFrame;
    Engine::Handle<TenvoEngine::DivisionBarUIController> barUIController;  // a lamp for each hundred hit points

    void UpdateProfileView(const SharedModel::RoomDesign& design);
    void ShowFullTitle(bool full);
    void SetLockState(bool locked);
    bool IsMaxState() const { return _isMaxState; }
    void UpdateRoomAvailableQuantity(int current, int maximum);  // of the player, and how many they may have
    void SetSelected(bool selected);
    COMPONENT

private:
    void ShowLight();
    const SharedModel::RoomDesign* _currentRoomDesign = nullptr;
    bool _isMaxState = false, _isLocked = false, _isSelected = false;
};

}  // namespace Orvane2
