#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Routine.h"

// The space in which a battle is fought, and what it does to both ships.
namespace Orvane2 {

// On the sky of the scene: shows the one of the battle.
class SkyboxLoader : public Engine::Component {
public:
    Core::Text materialAssetKey;  // where the battle names none

    void OnStart() override;
    COMPONENT

private:
    void ChangeSkybox();
};

// Tells what strikes both ships from outside, and at a touch what that does. In calm space there is nothing to tell.
class BattleWeather : public Engine::Component {
public:
    Engine::Handle<Engine::Image> sign;
    Engine::Handle<Engine::Label> nameText;

    void Explain();
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
