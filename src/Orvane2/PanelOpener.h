#pragma once
#include "Engine/Component.h"

namespace Orvane2 {

// Lets templates open a menu panel that needs nothing more: {"Do": "OpenPanel", "With": "ShopMenuPanel"}. Where there
// is none of that name yet, the player is told.
class PanelOpener : public Engine::Component {
public:
    void OpenPanel(const std::string& panel);
    COMPONENT
};

}  // namespace Orvane2
