#pragma once
#include <optional>

#include "Engine/Template.h"
#include "Engine/Tween.h"
#include "Orvane2/Ships/ForcefieldImpact.h"

namespace SharedModel {
struct MissileDesign;
}

namespace Orvane2 {

// The shield around a ship in a battle.
class ShieldBattleEntity : public Engine::Component {
public:
    Engine::Handle<ForcefieldImpact> forceFieldEntity;

    void ActivateShield();  // it is seen from now on
    bool Activated() const { return _activated; }
    bool Holds() const { return _activated && !_shieldBreak; }
    void ShieldBreak();
    void ShieldRecover();
    void SetShieldScale(Engine::Vector2 size);  // of the whole field
    void SetShieldFade(float alpha);            // it is seen as far as the hull is closed

    struct Hit {
        Engine::Vector3 Point{0}, Normal{0};
    };
    // Where a way through the world enters the field; none where it passes by or begins inside.
    std::optional<Hit> Meet(Engine::Vector3 from, Engine::Vector3 to) const;
    void ApplyHitImpact(const Hit& hit, const SharedModel::MissileDesign* shot);
    COMPONENT

private:
    void FillTo(float fill);

    Engine::Vector2 _size{0};
    bool _shieldBreak = true, _activated = false;
    float _shipSideAlpha = 1;
    Engine::Tween _curShieldTween;
};

}  // namespace Orvane2
