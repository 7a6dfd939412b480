#include "Orvane2/Ships/Rooms/Room3dOverlay.h"

#include <fmt/format.h>

#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Ships/ShipGrid.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "TenvoEngine/Widgets/DivisionBars.h"

namespace Orvane2 {

using Flag = Room3dOverlayFlag;
using SharedModel::RoomDesign;

DESCRIBE_COMPONENT(Room3dOverlay, Engine::Component)
    MEMBERS(roomIcon, roomTitle, roomHpBar, constructionBanner, fadeOverlay, oxygenWarningIcon, airlessDusk,
            upgradeIcon, roomHighlightSelection, divisionBarSpriteController, aimTargetEffectEnemyTemplate,
            aimTargetEffectPlayerTemplate, roomHighlightFlashSelection)
END

void Room3dOverlay::SetUi(const RoomDesign& design, int flags) {
    const bool isOther = std::exchange(_roomDesign, &design) != &design;
    const int changed = isOther ? ~0 : flags ^ _flags;
    _flags = flags;

    const bool isTrap = design.RoomType == SharedModel::RoomType::Trap;
    constexpr int Selected = Flag::SelectionGreenHighlight | Flag::SelectionRedHighlight;
    constexpr int Aimed = Flag::AimTargetEnemyEffect | Flag::AimTargetPlayerEffect;
    if (changed & Flag::RoomTitle) UpdateTitle(design);
    if (changed & Flag::RoomIcon) UpdateRoomIcon(design);
    if (changed & Flag::RoomHpBar) UpdateHpBar(design.MaxHp(), design.MaxHp());
    constructionBanner->SetActive(flags & Flag::ConstructionBanner && !design.IsSingleGrid());
    if (changed & Flag::FadeOverlay) fadeOverlay->SetActive(flags & Flag::FadeOverlay);
    if (changed & Flag::OxygenWarningIcon) UpdateOxygenWarningIcon(design);
    upgradeIcon->SetActive(flags & Flag::UpgradableIcon && !isTrap);
    roomHighlightSelection->SetActive(flags & Selected);
    if (changed & Selected && roomHighlightFlashSelection) {
        ShowFrame(flags & Selected, roomHighlightFlashSelection, _flashSelection);
        if (_flashSelection) _flashSelection->SetColor(Engine::Color::Parse("Paper").value_or(Engine::Color()));
    }
    ShowFrame(flags & Aimed,
              flags & Flag::AimTargetEnemyEffect ? aimTargetEffectEnemyTemplate : aimTargetEffectPlayerTemplate,
              _aimFrame);
    ShowFrame(flags & Flag::AimTargetIndicator, aimTargetEffectEnemyTemplate, _aimIndicator);
    if (changed & (Flag::DimAimTargetIndicator | Aimed) && _aimFrame)
        _aimFrame->EnableDimTheme(flags & Flag::DimAimTargetIndicator);
}

void Room3dOverlay::UpdateTitle(const RoomDesign& design) {
    const bool isShown =
        _flags & Flag::RoomTitle && design.RoomType != SharedModel::RoomType::Trap && !design.IsSingleGrid();
    roomTitle->Object().SetActive(isShown);
    if (isShown) roomTitle->SetText(fmt::format("{}:{}", design.RoomShortName.Value(), design.Level));
}

void Room3dOverlay::UpdateRoomIcon(const RoomDesign& design) {
    const bool isShown = _flags & Flag::RoomIcon && !design.IsSingleGrid();
    roomIcon->Object().SetActive(isShown);
    const Asset* const logo = Asset::FindById(design.LogoAssetId.value_or(0));
    if (isShown && logo) LoadAsset(*roomIcon, logo);
}

void Room3dOverlay::UpdateHpBar(double currentHp, double maxHp) {
    const bool isShown = _flags & Flag::RoomHpBar;
    roomHpBar->SetActive(isShown);
    if (isShown)
        divisionBarSpriteController->UpdatePowerBar(static_cast<float>(currentHp / 100), static_cast<int>(maxHp / 100),
                                                    false);
}

// From the upper right corner: a small room has it in its middle.
void Room3dOverlay::UpdateOxygenWarningIcon(const RoomDesign& design) {
    constexpr float Half = ShipGridCell::GridHalfWidth;
    for (const auto& sign : {oxygenWarningIcon, airlessDusk}) sign->SetActive(_flags & Flag::OxygenWarningIcon);
    oxygenWarningIcon->SetPosition(design.IsSingleGrid() ? Engine::Vector3(-Half, -Half, 0)
                                                         : Engine::Vector3(-7, -13.5f, 0));
}

// There is one frame of each role, of the kind that was wanted first.
void Room3dOverlay::ShowFrame(bool show, const Engine::TemplateLink& kind,
                              Engine::Handle<RoomBattleAimTargetEffect>& frame) {
    if (show && !frame) frame = &kind->Instantiate<RoomBattleAimTargetEffect>(&Object());
    if (frame) frame->Object().SetActive(show);
}

}  // namespace Orvane2
