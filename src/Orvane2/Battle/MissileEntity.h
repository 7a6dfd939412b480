#pragma once
#include "Engine/Effects/Lines.h"
#include "Engine/Effects/Particles.h"
#include "Engine/Stage/Sprites.h"
#include "Engine/Tween.h"
#include "Orvane2/Battle/ShotPath.h"
#include "Orvane2/Ships/GameEntity.h"

namespace SharedModel {
enum class FlightType : int;
struct Missile;
struct MissileDesign;
}  // namespace SharedModel

namespace Orvane2 {

class ShipBattleEntity;

// A shot of a battle on its way from one room to another. The battle moves it and tells when it is over; what the hit
// does then is the end action, which runs once at most.
class MissileEntityBase : public GameEntity {
public:
    Engine::Easing missileFlyAnimationCurve = Engine::Easing::Linear;

    virtual void Initialise(const SharedModel::Missile& missile, ShipBattleEntity* target);
    virtual void Shot(Engine::Vector3 from, Engine::Vector3 to, std::function<void()> endAction);
    void Chase(Engine::Vector3 craft, const SharedModel::Point& position);  // which flies on meanwhile
    virtual void UpdateBattleEntityPosition(const SharedModel::Point&) {}
    virtual void TriggerEndAction();
    void RoomEvadedMissileAnimation() { _canTriggerEndAction = false; }
    static const Core::RecordType& Type();

protected:
    void RunEndAction();
    virtual void DestroyMissile() {}
    Engine::Vector3 CalculateMissileLerpPosition(const SharedModel::Point& position) const;

    ShotPath _path;
    Engine::Handle<ShipBattleEntity> _target;
    const SharedModel::MissileDesign* _design = nullptr;
    bool _canTriggerEndAction = true;

private:
    bool _isHeldUp = true;  // by a shield
    std::function<void()> _shotEndAction;
};

// A thing that flies: a rocket, a rivet, a dumpling.
class MissileEntity : public MissileEntityBase {
public:
    Engine::Handle<Engine::SpriteRenderer> model;
    Engine::Handle<Engine::Trail> missileEntityTrail;
    Engine::Handle<Engine::ParticleSystem> hit;  // bursts where it ends

    void Initialise(const SharedModel::Missile& missile, ShipBattleEntity* target) override;
    void Shot(Engine::Vector3 from, Engine::Vector3 to, std::function<void()> endAction) override;
    void UpdateBattleEntityPosition(const SharedModel::Point& position) override;
    void TriggerEndAction() override;
    COMPONENT

protected:
    void DestroyMissile() override;

private:
    void LookAhead();
    bool _strikesAtOnce = false;
};

// What lasers share: a beam with sparks where it begins and where it strikes.
class LaserEntityBase : public MissileEntityBase {
public:
    Engine::Handle<Engine::LineRenderer> laser;
    Engine::Handle<Engine::ParticleSystem> sparkEffect, hitEffect;
    static const Core::RecordType& Type();

protected:
    void CastLaserVfx(Engine::Vector3 start, Engine::Vector3 end, bool playHit);
};

// Strikes at once.
class LaserImmediateEntity : public LaserEntityBase {
public:
    void Shot(Engine::Vector3 from, Engine::Vector3 to, std::function<void()> endAction) override;
    void TriggerEndAction() override {}  // it ends by itself
    COMPONENT

private:
    Engine::Routine Fire();
};

// A piece of light on its way. Those that do not fly straight stand as a whole beam until their end.
class LaserLinearEntity : public LaserEntityBase {
public:
    float projectileTrailLength = 40;

    void Initialise(const SharedModel::Missile& missile, ShipBattleEntity* target) override;
    void Shot(Engine::Vector3 from, Engine::Vector3 to, std::function<void()> endAction) override;
    void UpdateBattleEntityPosition(const SharedModel::Point& position) override;
    COMPONENT

protected:
    void DestroyMissile() override;

private:
    bool _fliesStraight = true;
};

// Below the layer. The target is the ship that it flies at, whose shield may stop it.
MissileEntityBase& CreateMissileG0(const SharedModel::Missile& missile, Engine::Object& layer,
                                   ShipBattleEntity* target);

}  // namespace Orvane2
