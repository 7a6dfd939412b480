#include "Orvane2/Ships/Rooms/RoomUI.h"

#include <fmt/format.h>

#include <algorithm>

#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Ships/ShipGrid.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAsset.h"
#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using Engine::Vector2;
using SharedModel::RoomDesign, SharedModel::RoomDesignAsset;

DESCRIBE_COMPONENT(RoomSizeSign, Engine::Graphic)
    MEMBER(_cellSize, Key("CellSize"))
    MEMBER(_gap, Key("Gap"))
END

DESCRIBE_COMPONENT(RoomUI, Engine::Component)
    MEMBERS(roomImage, roomExterior, picture, cellSize, roomTypeIcon, roomSizeIcon, roomSizeText, roomName, roomLevel,
            roomDesc, roomQuantity, lockUiContainer, selectionFrame, barUIController)
END

// ---- Pictures ----

static Vector2 SizeOf(const RoomDesign& design) {
    return Vector2(std::max(design.Columns, 1), std::max(design.Rows, 1)) * ShipGridCell::GridWidth;
}

// One that a host's world does not draw looks as it does on board.
void ShowRoom(Engine::LayeredImage& image, const RoomDesign& design) {
    const Asset* const interior = design.AssetDesign();
    image.SetPicture(interior ? interior->AssetDesignName.Value() : GetDefaultRoomPlaceHolderName(design),
                     SizeOf(design));
}

void ShowRoomExterior(Engine::LayeredImage& image, const RoomDesign& design) {
    const auto& assets = RoomDesignAsset::GetRoomDesignAssetWithRoomDesignId(design.Id);
    const auto outside =
        std::ranges::find(assets, SharedModel::RoomAssetType::Exterior, &RoomDesignAsset::RoomAssetType);
    image.SetPicture(outside == assets.end() ? "" : PictureOf(Asset::FindById((*outside)->AssetId)),
                     Vector2(ShipGridCell::GridWidth));
}

const std::shared_ptr<Engine::Material>& Moonlight() {
    static const auto moonlight = std::make_shared<Engine::Material>(Engine::Material{
        "Effects", {{TenvoEngine::ShaderController::SaturationFloat, Engine::Vector4(0)}}, {}, {0.6f, 0.74f, 1.3f, 1}});
    return moonlight;
}

// ---- RoomSizeSign ----

void RoomSizeSign::SetCells(int columns, int rows) {
    _columns = columns, _rows = rows;
    Object().AskForLayout();
}

void RoomSizeSign::Paint(Engine::Painter& painter) const {
    const Engine::Rectangle& place = Object().Rectangle();
    const float top = place.Center().y + RoomFor(Engine::Axis::Y).Preferred / 2;
    for (int row = 0; row < _rows; ++row)
        for (int column = 0; column < _columns; ++column)
            painter.Fill({place.X + static_cast<float>(column) * (_cellSize + _gap),
                          top - _cellSize - static_cast<float>(row) * (_cellSize + _gap), _cellSize, _cellSize},
                         Tinted(_color), _cellSize / 5);
}

Engine::Room RoomSizeSign::RoomFor(Engine::Axis axis) const {
    const auto cells = static_cast<float>(axis == Engine::Axis::X ? _columns : _rows);
    const float size = cells * (_cellSize + _gap) - _gap;
    return {size, size, 0};
}

// ---- RoomUI ----

void RoomUI::UpdateProfileView(const RoomDesign& design) {
    _currentRoomDesign = &design;
    const bool hasShortName = !design.RoomShortName.IsNullOrEmpty();
    const auto write = [](const Engine::Handle<Engine::Label>& label, std::string text) {
        if (label) label->SetText(std::move(text));
    };
    if (roomImage) ShowRoom(*roomImage, design);
    if (picture) picture->SetSize(Vector2(design.Columns, design.Rows) * cellSize);
    if (roomExterior) ShowRoomExterior(*roomExterior, design);
    if (roomTypeIcon) {
        roomTypeIcon->Object().SetActive(hasShortName);
        LoadAsset(*roomTypeIcon, Asset::FindById(design.LogoAssetId));
    }
    if (roomSizeIcon) roomSizeIcon->SetCells(design.Columns, design.Rows);
    write(roomSizeText, fmt::format("{} × {}", design.Columns, design.Rows));
    ShowFullTitle(false);
    write(roomLevel, LevelText(design.Level));
    write(roomDesc, design.RoomDescription.Value());
    const int lamps = static_cast<int>(design.MaxHp() / 100);
    if (barUIController) {
        barUIController->Object().SetActive(hasShortName);
        barUIController->UpdatePowerBar(static_cast<float>(lamps), lamps, false);
    }
    ShowLight();
}

// The level stands beside it.
void RoomUI::ShowFullTitle(bool full) {
    if (!roomName || !_currentRoomDesign) return;
    roomName->SetText(full ? _currentRoomDesign->RoomNameOnly() : _currentRoomDesign->RoomShortName.Value());
}

void RoomUI::SetLockState(bool locked) {
    _isLocked = locked;
    if (lockUiContainer) lockUiContainer->SetActive(locked);
    if (roomQuantity) roomQuantity->Object().SetActive(!locked);
    ShowLight();
}

void RoomUI::UpdateRoomAvailableQuantity(int current, int maximum) {
    _isMaxState = current == maximum;  // a host may allow fewer than before
    if (roomQuantity)
        roomQuantity->SetText(_isMaxState ? SharedModel::Translate("MAX") : fmt::format("{}/{}", current, maximum));
    ShowLight();
}

void RoomUI::SetSelected(bool selected) {
    _isSelected = selected;
    if (selectionFrame) selectionFrame->SetActive(selected);
    ShowLight();
}

// What is chosen glows, and what the player has enough of is dim.
void RoomUI::ShowLight() {
    constexpr float Glowing = 1, Quiet = 0.85f, Dim = 0.3f, Moon = 0.4f;
    for (const auto& image : {roomImage, roomExterior}) {
        if (!image) continue;
        image->SetMaterial(_isLocked ? Moonlight() : nullptr);
        image->SetLight(_isLocked ? Moon : _isSelected || !selectionFrame ? Glowing : _isMaxState ? Dim : Quiet);
    }
}

}  // namespace Orvane2
