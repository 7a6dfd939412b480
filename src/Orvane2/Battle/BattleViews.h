#pragma once
#include "Engine/Canvas/Layout.h"
#include "Engine/Stage/CameraView.h"
#include "Orvane2/Cameras/BattleCameras.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace Orvane2 {

class ShipBattleEntity;

// What is seen of a battle: one ship large and the other one in a small picture, or both side by side.
class BattleViews : public Engine::Component {
public:
    Engine::Handle<Engine::CameraView> miniCamView;
    Engine::Handle<Engine::LayoutElement> miniCamSize;
    Engine::Handle<Engine::Object> openButtons, splitScreenButtonContainer, oneShipButton;
    Engine::Handle<TenvoEngine::MultiUIStateController> looks;  // wide; on phones
    // What the display covers of the screen beside the own ship: left, bottom, right, top.
    Engine::Vector4 wideEdges{0}, phoneEdges{0};

    // Without a glide and for good: the player only watches how it leaves.
    void WatchEscape(ShipBattleEntity& ship);
    // It breaks up once the whole of it is in sight.
    void ShowShipExplosion(ShipBattleEntity& ship);

    void SwitchShip();
    void ToggleSplitScreen();
    void OpenMiniCam() { ShowMiniCam(true); }
    void CloseMiniCam();

    void OnStart() override;
    void OnRectangleChanged() override;
    COMPONENT

private:
    void LookAtShips();
    void ShowMiniCam(bool isOpen);
    void Refresh();
    Engine::Tween StepBack(ShipBattleEntity& ship);

    Engine::Handle<BattleSplitScreenController> _cameras;
    bool _isMiniCamOpen = true;
};

}  // namespace Orvane2
