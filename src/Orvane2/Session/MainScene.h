#pragma once
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/ModelUpdateTracker.h"

namespace Orvane2 {

class ShipBaseEntity;

// At home: who the player is, their ship, and what they own.
class MainSceneUIController : public GameScreen {
public:
    Engine::Handle<Engine::Label> accountName, shipName, gas, mineral, korrin;
    Engine::Handle<Engine::Object> ship;

    void UpdateUI() override;
    void OnStart() override;
    void OnDisable() override { _shown.Cleanup(); }
    COMPONENT

private:
    void ShowWhole(const ShipBaseEntity& shown) const;
    ModelUpdateTracker _shown;
};

}  // namespace Orvane2
