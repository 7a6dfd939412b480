#include "Orvane2/Effects/RoomComboEffectController.h"

#include <fmt/format.h>

#include <cmath>

#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"

namespace Orvane2 {

using Engine::Vector2, Engine::Vector3;
using SharedModel::BonusType;

DESCRIBE_COMPONENT(RoomComboEffectController, Engine::Component)
    MEMBERS(comboBonusText, iconImage, arrows, canvasGroup, autoDestroy, autoDisable, destroyTime, disableTime)
END

void RoomComboEffectController::StartEffect(Vector2 size, RoomComboEffectDirection direction,
                                            const Bonuses& roomTotalBonus) {
    constexpr Vector2 Ways[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}};
    constexpr float Edge = 6, Step = 5;  // between two arrows
    constexpr double FadeTime = 0.4, StepTime = 0.5;
    Object().SetSize(size);
    const Vector2 way = Ways[static_cast<size_t>(direction)], start = way * (Edge - size / 2.0f);
    arrows->SetRotation(Engine::Quaternion(Vector3(0, 0, std::atan2(way.y, way.x))));
    arrows->SetPosition({start, 0});
    _flow.Stop();
    _flow = Engine::Tween::Position(*arrows, {start + way * Step, 0}, StepTime).Ease(Engine::Easing::Linear).Loop();
    _roomTotalBonus = roomTotalBonus;
    UpdateUI();

    // An earlier end would hide what has begun anew.
    _end.Stop();
    canvasGroup->SetAlpha(1);
    if (!autoDestroy && !autoDisable) return;
    const double time = autoDestroy ? destroyTime : disableTime;
    _end = Engine::Tween::Value(1, 0, FadeTime, [this](float alpha) { canvasGroup->SetAlpha(alpha); }, &Object());
    _end.Delay(time - FadeTime).OnComplete([this] { autoDestroy ? Object().Destroy() : Object().SetActive(false); });
}

void RoomComboEffectController::UpdateUI() {
    constexpr double Least = 0.01;
    const double* const value = _roomTotalBonus.Find(GetNextAvailableBonusType());
    if (!value || *value < Least) return;
    comboBonusText->SetText(fmt::format("{}%", std::nearbyint(*value)));
    SharedModel::RoomComboDesign kind;
    kind.BonusType = _currentBonusType;
    LoadAsset(*iconImage, ConfigAsset<AssetConfig>().GetAssetDesignByRoomCoboDesign(kind));
}

// After the present one, and from the first one again.
BonusType RoomComboEffectController::GetNextAvailableBonusType() {
    constexpr int Types = static_cast<int>(BonusType::MANUFACTURE) + 1;
    for (int step = 1; step <= Types; ++step) {
        const auto type = static_cast<BonusType>((static_cast<int>(_currentBonusType) + step) % Types);
        if (_roomTotalBonus.Contains(type)) return _currentBonusType = type;
    }
    return BonusType::NONE;
}

}  // namespace Orvane2
