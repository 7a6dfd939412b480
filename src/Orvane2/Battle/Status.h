#pragma once
#include "Engine/Canvas/Graphic.h"
#include "TenvoEngine/Widgets/DivisionBars.h"

// The upper edge of a battle: how both ships stand, and how long it lasts.
namespace SharedModel {
struct Ship;
}

namespace Orvane2 {

class CharacterHead;

// Who fights on one side.
class BattleCaptain : public Engine::Component {
public:
    bool isEnemy = false;
    Engine::Handle<CharacterHead> captain;
    Engine::Handle<Engine::Label> nameText;

    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    void ShowName();
    bool _isAway = false;
};

// The edge of the picture turns red, in slow breaths, while little is left of the own ship.
class LowHpEffectController : public Engine::Component {
public:
    float minHpPercent = 0, maxHpPercent = 0.3f;  // between which it shows, as parts of the whole hull
    Engine::Handle<Engine::Image> lowHpEffect;

    void UpdateHp(float part);
    void OnWake() override { lowHpEffect->SetMaterial(_material); }
    void OnEnable() override;
    void Update() override;
    COMPONENT

private:
    const std::shared_ptr<Engine::Material> _material = std::make_shared<Engine::Material>(Engine::Material{"Edge"});
    double _since = 0;
};

// What is left of one ship.
class ShipStatus : public Engine::Component {
public:
    bool isEnemy = false;
    Engine::Handle<Engine::Label> hullText, mostHullText, shieldText, evasionText;
    Engine::Handle<TenvoEngine::DivisionBarUI> hullBar;
    Engine::Handle<Engine::Object> defence;  // its shield, if it has any
    Engine::Handle<Engine::Image> shieldBar;
    Engine::Handle<LowHpEffectController> lowHpEffect;  // of the own ship

    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    void ShowHull();
    void ShowDefence();

    const SharedModel::Ship* _ship = nullptr;
    double _hull = -1, _lost = 0, _shield = -1;  // as they are shown
    int _frame = -1;
};

// What is left of the time. The fuse burns down with it.
class BattleClock : public Engine::Component {
public:
    Engine::Handle<Engine::Label> timeText;
    Engine::Handle<Engine::Object> fuse;

    void Update() override;
    COMPONENT

private:
    int _seconds = -1;
};

}  // namespace Orvane2
