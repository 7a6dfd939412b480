#include "Orvane2/Battle/MissileEntity.h"

#include "Engine/Schedule.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace Orvane2 {

using Engine::Tween, Engine::Vector3;
using SharedModel::Point;

DESCRIBE(MissileEntityBase, GameEntity)
    MEMBERS(missileFlyAnimationCurve)
END
DESCRIBE_COMPONENT(MissileEntity, MissileEntityBase)
    MEMBERS(model, missileEntityTrail, hit)
END
DESCRIBE(LaserEntityBase, MissileEntityBase)
    MEMBERS(laser, sparkEffect, hitEffect)
END
DESCRIBE_COMPONENT(LaserImmediateEntity, LaserEntityBase)
END
DESCRIBE_COMPONENT(LaserLinearEntity, LaserEntityBase)
    MEMBERS(projectileTrailLength)
END

MissileEntityBase& CreateMissileG0(const SharedModel::Missile& missile, Engine::Object& layer,
                                   ShipBattleEntity* target) {
    const std::string name(GetMissileTemplate(missile.MissileType, missile.FlightType));
    MissileEntityBase& view = Engine::TemplateLink(name)->Instantiate<MissileEntityBase>(&layer);
    view.Initialise(missile, target);
    return view;
}

void MissileEntityBase::Initialise(const SharedModel::Missile& missile, ShipBattleEntity* target) {
    _target = target;
    _design = missile.MissileDesign;
    _isHeldUp = !TraitsOf(missile.MissileType).IsRocket;
    _path.FireCenter = missile.StartLocation;
    if (missile.TargetCraft) _path.Origin = missile.StartLocation;  // it may be as far from the battle's
    else if (missile.TargetRoom) _path.TargetCenter = missile.TargetRoom->CenterPoint().value_or(Point());
}

void MissileEntityBase::Shot(Vector3 from, Vector3 to, std::function<void()> endAction) {
    _path.Start = from, _path.End = to;
    _shotEndAction = std::move(endAction);
}

void MissileEntityBase::Chase(Vector3 craft, const Point& position) {
    _path.End = craft;
    _path.TargetCenter = position;
}

// A shield is drawn further out than where the battle stops what it holds up.
Vector3 MissileEntityBase::CalculateMissileLerpPosition(const Point& position) const {
    const Vector3 place = _path.At(Engine::Ease(missileFlyAnimationCurve, _path.Progress(position)));
    const ShieldBattleEntity* const shield =
        _isHeldUp && _target && _target->ShipModel()->Shield > 0 ? _target->ShieldObject() : nullptr;
    const auto met = shield ? shield->Meet(_path.Start, place) : std::nullopt;
    return met ? met->Point : place;
}

void MissileEntityBase::RunEndAction() {
    if (!_canTriggerEndAction) return;
    _canTriggerEndAction = false;
    if (_shotEndAction) _shotEndAction();
}

void MissileEntityBase::TriggerEndAction() {
    RunEndAction();
    DestroyMissile();
}

// ---- Things that fly ----

void MissileEntity::Initialise(const SharedModel::Missile& missile, ShipBattleEntity* target) {
    MissileEntityBase::Initialise(missile, target);
    model->SetPicture(PictureOf(SharedModel::OrBlank(missile.MissileDesign).MissileModelAsset()));
    _strikesAtOnce = missile.FlightType == SharedModel::FlightType::Immediate;
}

void MissileEntity::Shot(Vector3 from, Vector3 to, std::function<void()> endAction) {
    MissileEntityBase::Shot(from, to, std::move(endAction));
    Object().SetWorldPosition(from);
    LookAhead();
    if (missileEntityTrail) missileEntityTrail->Clear();
}

// A craft may lead it astray.
void MissileEntity::LookAhead() {
    const Vector3 way = _path.End - _path.Start;
    Object().SetWorldRotation(Facing(way));
    Object().SetScale({1, way.x < 0 ? -1 : 1, 1});  // fish swim with their belly down
}

void MissileEntity::UpdateBattleEntityPosition(const Point& position) {
    LookAhead();
    Object().SetWorldPosition(CalculateMissileLerpPosition(position));
}

// In the battle some strike at once; one sees them fly all the same.
void MissileEntity::TriggerEndAction() {
    constexpr double Flight = 0.15;
    if (!std::exchange(_strikesAtOnce, false)) return MissileEntityBase::TriggerEndAction();
    Tween::Value(
        _path.Start, _path.End, Flight, [this](Vector3 place) { Object().SetWorldPosition(place); }, &Object())
        .OnComplete([this] { MissileEntityBase::TriggerEndAction(); });
}

// What it leaves behind may end its way.
void MissileEntity::DestroyMissile() {
    constexpr double BurstTime = 2;
    model->Object().SetActive(false);
    if (hit) hit->Play();
    const double rest = hit ? BurstTime : missileEntityTrail ? missileEntityTrail->Time : 0;
    Engine::Schedule::CallLater(rest, [this] { Object().Destroy(); }, {.Owner = &Object()});
}

// ---- Lasers ----

void LaserEntityBase::CastLaserVfx(Vector3 start, Vector3 end, bool playHit) {
    laser->SetPoints({start, end});
    sparkEffect->Object().SetWorldPosition(start);
    hitEffect->Object().SetWorldPosition(end);
    hitEffect->Object().SetWorldRotation(Facing(start - end));
    if (!sparkEffect->IsPlaying()) sparkEffect->Play();
    if (playHit && !hitEffect->IsPlaying()) hitEffect->Play();
}

void LaserImmediateEntity::Shot(Vector3 from, Vector3 to, std::function<void()> endAction) {
    LaserEntityBase::Shot(from, to, std::move(endAction));
    Fire();
}

Engine::Routine LaserImmediateEntity::Fire() {
    constexpr double Flight = 0.1, Whole = 0.4, Fade = 0.25;
    Vector3 end = _path.End;
    bool meetsShield = false;
    if (ShieldBattleEntity* const shield = _target ? _target->ShieldObject() : nullptr;
        shield && _target->ShipModel()->Shield > 0) {
        const auto met = shield->Meet(_path.Start, _path.End);
        meetsShield = met.has_value();
        if (met) shield->ApplyHitImpact(*met, _design), end = met->Point;
        else _canTriggerEndAction = false;  // it passes the ship by
    }
    const auto reach = [this, meetsShield](Vector3 head) { CastLaserVfx(_path.Start, head, meetsShield); };
    reach(_path.Start);
    co_await Tween::Value(_path.Start, end, Flight, reach, &Object()).Ease(Engine::Easing::Linear);
    RunEndAction();
    co_await Engine::Wait(Whole - Flight);
    sparkEffect->Stop();
    hitEffect->Stop();
    co_await TenvoEngine::FadeAway(Object(), Fade);
    Object().Destroy();
}

void LaserLinearEntity::Initialise(const SharedModel::Missile& missile, ShipBattleEntity* target) {
    LaserEntityBase::Initialise(missile, target);
    _fliesStraight = missile.FlightType == SharedModel::FlightType::Linear;
}

void LaserLinearEntity::Shot(Vector3 from, Vector3 to, std::function<void()> endAction) {
    LaserEntityBase::Shot(from, to, std::move(endAction));
    CastLaserVfx(from, _fliesStraight ? from : to, false);
}

void LaserLinearEntity::UpdateBattleEntityPosition(const Point& position) {
    if (!_fliesStraight) return;
    const Vector3 head = CalculateMissileLerpPosition(position), way = head - _path.Start;
    const float length = glm::length(way);
    const float tail = std::min(length, projectileTrailLength);
    CastLaserVfx(length > 0 ? head - way / length * tail : head, head, false);
}

// The beam shrinks onto its head.
void LaserLinearEntity::DestroyMissile() {
    constexpr double Shrink = 0.25, Fade = 0.5;
    sparkEffect->Stop();
    hitEffect->Play();
    const Vector3 from = laser->Points().front(), to = laser->Points().back();
    Tween::Value(from, to, Shrink, [this](Vector3 tail) { laser->SetPoint(0, tail); }, &Object());
    TenvoEngine::FadeAway(Object(), Fade).OnComplete([this] { Object().Destroy(); });
}

}  // namespace Orvane2
