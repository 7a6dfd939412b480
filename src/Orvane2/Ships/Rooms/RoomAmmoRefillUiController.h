#pragma once
#include "Engine/Canvas/Graphic.h"

namespace SharedModel {
struct ICostReward;
}

namespace TenvoEngine {
class ResourcesCostUIController;
}

namespace Orvane2 {

// What the button over a room with ammunition does.
enum class RoomButtonDisplayState { None, AmmoRefill, RefillSingleAmmo, Rush, RushSingle };

// That button, with its price. How far the work is stands on the room's progress bar.
class RoomAmmoRefillUiController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> button;
    Engine::Handle<Engine::Label> actionTitle;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> resourcesCost;
    Core::Event<> ClickAction;

    void UpdateState(RoomButtonDisplayState state);
    void UpdateUi(const std::string& title, const SharedModel::ICostReward& cost);
    void RearmClicked() { ClickAction(); }
    COMPONENT
};

}  // namespace Orvane2
