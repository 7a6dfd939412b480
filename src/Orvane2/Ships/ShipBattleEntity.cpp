#include "Orvane2/Ships/ShipBattleEntity.h"

#include <algorithm>
#include <glm/ext/quaternion_trigonometric.hpp>

#include "Core/Random.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Effects/ShipFractureExplosion.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipEffectsController.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Vector2;
using Engine::Vector3;

DESCRIBE_COMPONENT(ShipBattleEntity, ShipBaseEntity)
    MEMBERS(battleLabelSpawnPoint, shipShakeVfx, shieldTemplate, shipVulnerableEffect)
END

Vector3 ShipBattleEntity::Position() const { return {Vector2(Object().WorldPosition()), 0}; }

void ShipBattleEntity::LoadRoom() {
    // Nobody builds meanwhile.
    gridEntity->EnableGridBlockPlaceHolder(false);
    gridEntity->EnableGridRendrer(false);
    LoadRooms(RoomEntityType::BattleRoom);
}
void ShipBattleEntity::LoadCharacter() {
    CharacterController::InitOnboardCharactersForShip(CharacterEntityType::BattleSceneCharacter, *this);
}

// ---- The shield ----

void ShipBattleEntity::LoadShipModel() {
    ShipBaseEntity::LoadShipModel();
    const bool hasShield = std::ranges::any_of(SharedModel::Each(_shipModel->Rooms), [](const auto& room) {
        return room->RoomType() == SharedModel::RoomType::Shield;
    });
    if (hasShield && !_shieldObject) _shieldObject = &shieldTemplate->Instantiate<ShieldBattleEntity>(&Object());
}

void ShipBattleEntity::ActivateShield() {
    constexpr Vector2 Around(1.15f, 1.3f), Deck(220, 100);  // room for what stands around the cells
    if (!_shieldObject || _shipModel->MaxShieldPure() <= 0) return;
    _shieldObject->SetShieldScale((Vector2(Width(), Height()) + Deck) * Around);
    _shieldObject->ActivateShield();
    RefreshShieldState();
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

void ShipBattleEntity::ShipShieldHit(const SharedModel::MissileDesign* shot, Vector3 from, Vector3 to) {
    const auto hit = _shieldObject ? _shieldObject->Meet(from, to) : std::nullopt;
    if (!hit) return;
    _shieldObject->ApplyHitImpact(*hit, shot);
    Others().Sounds->Play(AudioType::ShieldHit);
}

// ---- What befalls the hull ----

void ShipBattleEntity::PlayShipShakeVfx(float intensity) {
    if (shipShakeVfx) shipShakeVfx->Play(intensity);
}

void ShipBattleEntity::EnableVulnerableEffect(bool enable) {
    if (enable && !shipVulnerableEffect->IsActiveSelf()) TenvoEngine::Theme::PlaySound("engine");
    shipVulnerableEffect->SetActive(enable);
}

void ShipBattleEntity::Update() {
    constexpr float Pale = 0.3f;
    constexpr double FadeTime = 0.6;
    if (_shieldObject) _shieldObject->SetShieldFade(SideAlpha());
    const bool isInFog = _shipModel->AvailableCloak > 0 && _shipModel->Hp > 0;
    if (std::exchange(_isInFog, isInFog) == isInFog) return;
    const auto show = [this](float alpha) {
        model->SetColor(model->Color().WithAlpha(alpha));
        SetSideAlpha(SideAlpha());
    };
    Engine::Tween::Value(model->Color().A, isInFog ? Pale : 1, FadeTime, show, &Object());
}

// Cameras would open it for whoever comes nearer, and show nothing of its end.
void ShipBattleEntity::LateUpdate() {
    if (_isBreakingUp && SideAlpha() < 1) SetSideAlpha(1);
}

Engine::Routine ShipBattleEntity::StartExplosion() {
    _isBreakingUp = true;
    for (const auto& alive :
         {roomLayer, characterLayer, Engine::Handle<Engine::Object>(&gridEntity->Object()), shipVulnerableEffect})
        alive->SetActive(false);
    SetSideAlpha(1);
    if (_shieldObject) _shieldObject->Object().SetActive(false);
    ShipEffectsController()->EngineBoostEffect(0, 1);
    auto& explosion = *model->Object().Get<ShipFractureExplosion>();
    _bursts = {explosion.HasBurst, [this] { PlayShipShakeVfx(1); }};
    // What stands on the outside comes loose.
    constexpr double DriftTime = 6;
    for (const auto& weapon : exteriorLayer->Children()) {
        const auto stray = [] { return static_cast<float>(Core::Random::Any().NextDouble()) - 0.5f; };
        Engine::Tween::Position(*weapon, weapon->Placement().Position + Vector3(stray() * 200, stray() * 120 + 40, 0),
                                DriftTime);
        Engine::Tween::Rotation(*weapon, glm::angleAxis(stray() * 6, Vector3(0, 0, 1)), DriftTime);
    }
    co_await explosion.StartExplosion(SharedModel::OrBlank(_shipModel->ShipDesign()).ShipLevel);
}

}  // namespace Orvane2
