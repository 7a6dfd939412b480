#include "Orvane2/Ships/ShipBattleEntity.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/ext/quaternion_trigonometric.hpp>

#include "Core/Random.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Session/Outside.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipEffectsController.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using Engine::Vector2;
using Engine::Vector3;
using Engine::Vector4;

DESCRIBE_COMPONENT(ShipBattleEntity, ShipBaseEntity)
    MEMBERS(battleLabelSpawnPoint, shipShakeVfx, shieldTemplate)
END

Vector3 ShipBattleEntity::Position() const { return {Vector2(Object().WorldPosition()), 0}; }

void ShipBattleEntity::LoadRoom() { LoadRooms(RoomEntityType::BattleRoom); }

// ---- The shield ----

// With what stands around its cells. The drawing tells it as soon as it is there.
Vector2 ShipBattleEntity::HullSize() const {
    const Vector2 cells(Width(), Height());
    return glm::max(cells + Vector2(100, 60), Vector2(model->LocalBounds().Size()));
}

void ShipBattleEntity::LoadShipModel() {
    ShipBaseEntity::LoadShipModel();
    const bool hasShield = std::ranges::any_of(SharedModel::Each(_shipModel->Rooms), [](const auto& room) {
        return room->RoomType() == SharedModel::RoomType::Shield;
    });
    if (hasShield && !_shieldObject) _shieldObject = &shieldTemplate->Instantiate<ShieldBattleEntity>(&Object());
}

void ShipBattleEntity::ActivateShield() {
    constexpr Vector2 Around(1.12f, 1.4f);
    if (!_shieldObject || _shipModel->MaxShieldPure() <= 0) return;
    _shieldObject->SetShieldScale(HullSize() * Around);
    _shieldObject->ActivateShield();
    RefreshShieldState();
}

void ShipBattleEntity::SetShieldFade(float fadePercent) {
    if (_shieldObject) _shieldObject->SetShieldFade(fadePercent);
}

void ShipBattleEntity::RefreshShieldState() {
    if (!_shieldObject || !_shieldObject->Activated()) return;
    if (_shipModel->Shield >= 100) _shieldObject->ShieldRecover();  // a whole point
    else _shieldObject->ShieldBreak();
}

void ShipBattleEntity::OnShipModelUpdated() {
    ShipBaseEntity::OnShipModelUpdated();
    RefreshShieldState();
}

void ShipBattleEntity::ShipShieldHit(Vector3 from, Vector3 to) {
    const auto hit = _shieldObject ? _shieldObject->Meet(from, to) : std::nullopt;
    if (!hit) return;
    _shieldObject->ApplyHitImpact(*hit);
    Others().Sounds->Play(AudioType::ShieldHit);
}

// ---- What befalls the hull ----

void ShipBattleEntity::PlayShipShakeVfx(float intensity) {
    if (shipShakeVfx) shipShakeVfx->Play(intensity);
}

void ShipBattleEntity::EnableVulnerableEffect(bool enable) {
    model->SetShader("Effects");
    model->SetValue("_SineGlowColor", {0.93f, 0.42f, 0.31f, 1});
    model->SetValue("_SineGlowFade", Vector4(enable ? 1 : 0));
}

Engine::Routine ShipBattleEntity::StartExplosion() {
    constexpr int Bursts = 9;
    constexpr double Between = 0.14, BurningTime = 1.6;
    for (const auto& inside : {roomLayer, characterLayer, Engine::Handle<Engine::Object>(&gridEntity->Object())})
        inside->SetActive(false);
    SetSideAlpha(1);
    if (_shieldObject) _shieldObject->Object().SetActive(false);
    ShipEffectsController()->EngineBoostEffect(0, 1);
    // What stands on the outside comes loose.
    for (const auto& weapon : exteriorLayer->Children()) {
        const auto stray = [] { return static_cast<float>(Core::Random::Any().NextDouble()) - 0.5f; };
        Engine::Tween::Position(*weapon, weapon->Placement().Position + Vector3(stray() * 200, stray() * 120 + 40, 0),
                                4);
        Engine::Tween::Rotation(*weapon, glm::angleAxis(stray() * 6, Vector3(0, 0, 1)), 4);
    }
    const Vector2 half = Vector2(Width(), Height()) * 0.5f;
    for (int i = 0; i < Bursts; ++i) {
        const float part = static_cast<float>(i) / (Bursts - 1) * 2 - 1;
        const auto height = static_cast<float>(Core::Random::Any().NextDouble() * 1.4 - 0.7);
        Engine::Template::Load("Effects/Explosion")
            ->Instantiate(&Object())
            .SetPosition({-part * half.x, height * half.y, -2});
        PlayShipShakeVfx(1);
        co_await Engine::Wait(Between);
    }
    for (const char* const sheet : {"interior", "exterior"}) model->SetPaint(sheet, nullptr);
    model->SetShader("Effects");
    model->SetValue("_FullGlowDissolveEdgeColor", {6, 2.4f, 0.6f, 0});
    Engine::Tween::Rotation(model->Object(), glm::angleAxis(-0.12f, Vector3(0, 0, 1)), BurningTime);
    co_await Engine::Tween::Value(
        1, 0, BurningTime, [this](float left) { model->SetValue("_FullGlowDissolveFade", Vector4(left)); }, &Object());
    model->Object().SetActive(false);
}

}  // namespace Orvane2
