#pragma once
#include "Engine/Effects/Feedback.h"
#include "Orvane2/Ships/ShieldBattleEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"

namespace Orvane2 {

// One ship of a battle, on either side.
class ShipBattleEntity : public ShipBaseEntity {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::Object> battleLabelSpawnPoint;  // where numbers rise when it is hit
    Engine::Handle<Engine::FeedbackPlayer> shipShakeVfx;
    Engine::TemplateLink shieldTemplate;
    Engine::Handle<Engine::Object> shipVulnerableEffect;  // the glow of a ship without power

    Engine::Vector3 Position() const override;  // in the world, without its depth

    // ---- The shield; a ship without a room for one has none ----
    ShieldBattleEntity* ShieldObject() const { return _shieldObject.TryGet(); }
    void ActivateShield();  // once the battle begins
    void ShipShieldHit(const SharedModel::MissileDesign* shot, Engine::Vector3 from, Engine::Vector3 to);

    void PlayShipShakeVfx(float intensity);
    void EnableVulnerableEffect(bool enable);
    void Update() override;  // in its fog it pales, and its shield with the hull
    void LateUpdate() override;
    // The ship breaks up: what is inside goes out, and the closed hull tears apart.
    Engine::Routine StartExplosion();
    COMPONENT

protected:
    void LoadShipModel() override;
    void LoadRoom() override;
    void LoadCharacter() override;
    void OnShipModelUpdated() override;

private:
    void RefreshShieldState();
    Engine::Handle<ShieldBattleEntity> _shieldObject;
    bool _isInFog = false, _isBreakingUp = false;
    Core::Subscription _bursts;
};

}  // namespace Orvane2
