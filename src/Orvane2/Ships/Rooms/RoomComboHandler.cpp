#include "Orvane2/Ships/Rooms/RoomComboHandler.h"

#include <fmt/format.h>

#include <cmath>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Template.h"
#include "Engine/Tween.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {

using Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(RoomComboEffectController, Engine::Component)
    MEMBERS(comboBonusText, iconImage, arrow, canvasGroup)
END

// ---- One room ----

void RoomComboEffectController::StartEffect(const Bonuses& bonuses, Vector2 way) {
    std::string text;
    for (const auto& [type, value] : bonuses)
        if (value >= 0.01) text += fmt::format("{}+{}%", text.empty() ? "" : " ", std::nearbyint(value));
    comboBonusText->SetText(text);
    SharedModel::RoomComboDesign kind;
    if (!bonuses.empty()) kind.BonusType = bonuses.begin()->first;
    LoadAsset(*iconImage, ConfigAsset<AssetConfig>().GetAssetDesignByRoomCoboDesign(kind));
    arrow->SetActive(way != Vector2(0));
    arrow->SetRotation(Engine::Quaternion(Vector3(0, 0, std::atan2(way.y, way.x))));
}

void RoomComboEffectController::Shine() {
    constexpr double Time = 1.2;
    Engine::Tween::Value(
        1, 0, Time, [this](float alpha) { canvasGroup->SetAlpha(alpha); }, &Object())
        .OnComplete([this] { Object().Destroy(); });
}

// ---- All of them ----

RoomComboHandler::~RoomComboHandler() {
    for (const auto& effect : _effects)
        if (effect) effect->Shine();
}

void RoomComboHandler::ShowAt(ShipBaseEntity& ship, RoomEntity& room, const ShipGridCell* cell) {
    for (const auto& effect : _effects)
        if (effect) effect->Object().Destroy();
    _effects.clear();
    if (!cell) return;
    const auto gains = ship.ShipModel()->GetTotalRoomComboAffected(cell->Row, cell->Column, *room.Room);
    for (const auto& [roomId, bonuses] : gains) {
        const bool isCarried = roomId == room.Room->Id;
        RoomEntity* const gaining = isCarried ? &room : ship.GetRoomEntity(roomId);
        if (!gaining || bonuses.empty()) continue;
        const SharedModel::RoomLayout* const place = isCarried ? nullptr : gaining->RoomLayout();
        const Vector2 way = place ? Vector2(cell->Column - place->Column, place->Row - cell->Row) : Vector2(0);
        auto& effect =
            Engine::TemplateLink("Ships/Rooms/Combo")->Instantiate<RoomComboEffectController>(&gaining->Object());
        effect.StartEffect(bonuses, way);
        _effects.push_back(&effect);
    }
}

}  // namespace Orvane2
