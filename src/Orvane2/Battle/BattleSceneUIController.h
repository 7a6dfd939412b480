#pragma once
#include "Orvane2/Battle/BattleSceneController.h"

namespace Orvane2 {

// The display of a battle. What it consists of stands below it and looks after itself.
class BattleSceneUIController : public GameScreen {
public:
    Engine::Handle<Engine::CanvasGroup> hud;             // everything that can be pressed while they fight
    Engine::Handle<Engine::Object> ownView, enemyView;  // the cameras' places before either ship

    static BattleSceneUIController* Instance();  // null in other scenes
    template <class T>
    static T* Part() {
        BattleSceneUIController* const battle = Instance();
        return battle ? battle->Object().Parent()->GetInChildren<T>(true) : nullptr;
    }

    bool IsViewingOwnShip() const { return ownView->IsActive(); }
    void SwitchShipBtOnClick();

    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
