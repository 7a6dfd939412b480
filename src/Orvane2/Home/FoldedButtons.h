#pragma once
#include "Core/Event.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Layout.h"
#include "Engine/Tween.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace Orvane2 {

class InventoryMenuPanel;

struct ButtonGroup {
    Engine::Handle<Engine::GridLayout> buttons;
    int columns = 1, phoneColumns = 1;
    RECORD
};

// On a small screen buttons stand at both sides without their names, and the ship has the whole height between them.
// Whoever looks at rooms from near by has all of it for them: the buttons fold into one, which brings them back until
// the player has seen the whole ship again.
class FoldedButtons : public Engine::Component {
public:
    Engine::Handle<Engine::CanvasGroup> buttons;
    Engine::Handle<Engine::Object> menu;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> looks;  // 1 on a small screen
    Engine::Handle<InventoryMenuPanel> shelf;
    std::vector<ButtonGroup> groups;
    Engine::Vector4 wideEdges{0}, phoneEdges{0};  // what the display covers then, as the camera wants it

    void Unfold() { Fold(false); }
    void OnStart() override;
    void OnRectangleChanged() override;
    void Update() override;
    COMPONENT

private:
    void Fold(bool fold);
    void CloseShelf();
    Core::Subscription _picked;
    bool _isPhone = false, _isNear = false;
    Engine::Tween _fade;
};

}  // namespace Orvane2
