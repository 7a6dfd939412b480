#include "Orvane2/Ships/ShieldBattleEntity.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "Engine/Effects/EffectPool.h"
#include "Orvane2/Effects/BattleEffectPool.h"
#include "Orvane2/Services/Sounds.h"

namespace Orvane2 {

using Engine::Vector2;
using Engine::Vector3;

DESCRIBE_COMPONENT(ShieldBattleEntity, Engine::Component)
    MEMBERS(forceFieldEntity)
END

void ShieldBattleEntity::ActivateShield() {
    if (_activated) return;
    _activated = true;
    _curShieldTween.Stop();
    forceFieldEntity->SetFill(0);
    forceFieldEntity->Object().SetActive(true);
}

void ShieldBattleEntity::FillTo(float fill) {
    constexpr double Duration = 0.35;
    _curShieldTween.Stop();
    _curShieldTween = Engine::Tween::Value(
                          forceFieldEntity->CurTransparent(), fill, Duration,
                          [this](float now) { forceFieldEntity->SetFill(now); }, &Object())
                          .Ease(Engine::Easing::Linear);
}

void ShieldBattleEntity::ShieldBreak() {
    if (_shieldBreak) return;
    _shieldBreak = true;
    FillTo(0);
    Engine::EffectPool::PlayOnce("Effects/ShieldBreak", Object());
    Others().Sounds->Play(AudioType::ShieldDown);
}

void ShieldBattleEntity::ShieldRecover() {
    if (!_shieldBreak) return;
    _shieldBreak = false;
    FillTo(_shipSideAlpha);
    Others().Sounds->Play(AudioType::ShieldUp);
}

void ShieldBattleEntity::SetShieldScale(Vector2 size) {
    _size = size;
    forceFieldEntity->field->SetSize(size);
}

void ShieldBattleEntity::SetShieldFade(float alpha) {
    if (std::exchange(_shipSideAlpha, alpha) == alpha || _shieldBreak) return;
    _curShieldTween.Stop();
    forceFieldEntity->SetFill(alpha);
}

std::optional<ShieldBattleEntity::Hit> ShieldBattleEntity::Meet(Vector3 from, Vector3 to) const {
    const Vector2 half = _size * 0.5f;
    if (half.x <= 0 || half.y <= 0) return std::nullopt;
    // Seen in units of its half axes the field is a circle.
    const Vector3 start = Object().ToLocal(from), end = Object().ToLocal(to);
    const Vector2 begin = Vector2(start) / half, way = Vector2(end) / half - begin;
    const float a = glm::dot(way, way), b = glm::dot(begin, way), c = glm::dot(begin, begin) - 1;
    const float root = b * b - a * c;
    if (c < 0 || a <= 0 || root < 0) return std::nullopt;
    const float part = (-b - std::sqrt(root)) / a;
    if (part < 0 || part > 1) return std::nullopt;
    const Vector3 place = start + (end - start) * part;
    const Vector3 outward(Vector2(place) / (half * half), 0);
    return Hit{Object().ToWorld(place), glm::normalize(Object().ToWorld(outward) - Object().ToWorld(Vector3(0)))};
}

void ShieldBattleEntity::ApplyHitImpact(const Hit& hit, const SharedModel::MissileDesign* shot) {
    constexpr float Flat = 0.42f;
    forceFieldEntity->ApplyImpact(hit.Point, hit.Normal);
    Engine::EffectPool::PlayOnce("Effects/ShieldHit", Object(), Object().ToLocal(hit.Point), {Flat, 1, 1});
    BattleEffectPool::PlayMissileImpact(shot, Object(), hit.Point, -hit.Normal, BattleEffectPool::Ground::Shield);
}

}  // namespace Orvane2
