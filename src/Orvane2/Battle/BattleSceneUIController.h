#pragma once
#include "Orvane2/Battle/BattleSceneController.h"

namespace Orvane2 {

// The display of a battle. What it consists of stands below it and looks after itself.
class BattleSceneUIController : public GameScreen {
public:
    Engine::Handle<Engine::CanvasGroup> hud;  // everything that can be pressed while they fight

    static BattleSceneUIController* Instance();  // null in other scenes

    // While both ships are shown side by side, it is the own one.
    bool IsViewingOwnShip() const { return _isViewingOwnShip; }
    void SwitchShipBtOnClick();
    Core::Event<> ShipSwitched;

    void OnStart() override;
    COMPONENT

private:
    bool _isViewingOwnShip = true;
};

}  // namespace Orvane2
