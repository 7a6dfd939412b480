#pragma once
#include "Engine/Template.h"
#include "Orvane2/Ships/Rooms/RoomBattleAimTargetEffect.h"

namespace SharedModel {
struct RoomDesign;
}

namespace TenvoEngine {
class DivisionBarSpriteController;
}

namespace Orvane2 {

// What can lie over a room. Sets of them are sums of their bits: RoomTitle | RoomIcon.
struct Room3dOverlayFlag {
    enum : int {
        None = 0,
        RoomTitle = 1,
        RoomIcon = 2,
        RoomHpBar = 4,
        ConstructionBanner = 8,
        FadeOverlay = 16,
        OxygenWarningIcon = 32,
        AimTargetEnemyEffect = 64,
        UpgradableIcon = 128,
        AimTargetIndicator = 256,
        SelectionGreenHighlight = 512,
        SelectionRedHighlight = 1024,
        AimTargetPlayerEffect = 2048,
        DimAimTargetIndicator = 4096
    };
};

// The signs over a room: its name, its state, and what is aimed at or selected. They lie on the room's rectangle.
class Room3dOverlay : public Engine::Component {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::Image> roomIcon;
    Engine::Handle<Engine::Label> roomTitle;
    Engine::Handle<Engine::Object> roomHpBar, constructionBanner, fadeOverlay, oxygenWarningIcon, airlessDusk,
        upgradeIcon, roomHighlightSelection;
    Engine::Handle<TenvoEngine::DivisionBarSpriteController> divisionBarSpriteController;
    Engine::TemplateLink aimTargetEffectEnemyTemplate, aimTargetEffectPlayerTemplate,
        roomHighlightFlashSelection;  // the last one may be missing

    // Shows exactly these. What stays the same is left alone, unless the room has another design.
    void SetUi(const SharedModel::RoomDesign& design, int flags);
    void AddUi(const SharedModel::RoomDesign& design, int flags) { EnableUi(design, flags, true); }
    void RemoveUi(const SharedModel::RoomDesign& design, int flags) { EnableUi(design, flags, false); }
    void EnableUi(const SharedModel::RoomDesign& design, int flags, bool enable) {
        SetUi(design, enable ? _flags | flags : _flags & ~flags);
    }
    int Flags() const { return _flags; }

    // In hundredths, while the bar is shown. It is full until somebody tells.
    void UpdateHpBar(double currentHp, double maxHp);
    COMPONENT

private:
    void UpdateTitle(const SharedModel::RoomDesign& design);
    void UpdateRoomIcon(const SharedModel::RoomDesign& design);
    void UpdateOxygenWarningIcon(const SharedModel::RoomDesign& design);
    void ShowFrame(bool show, const Engine::TemplateLink& kind, Engine::Handle<RoomBattleAimTargetEffect>& frame);

    int _flags = 0;
    const SharedModel::RoomDesign* _roomDesign = nullptr;
    Engine::Handle<RoomBattleAimTargetEffect> _aimFrame, _aimIndicator, _flashSelection;
};

}  // namespace Orvane2
