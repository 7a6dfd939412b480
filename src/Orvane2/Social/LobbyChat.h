#pragma once
#include "Orvane2/Social/ChatWindow.h"
#include "Orvane2/Social/SocialMenuPanel.h"

// The same where the player has no ship yet: in the hall of the Copper Kettle.
namespace Orvane2 {

class LobbySocialMenuPanel : public SocialMenuPanel {
public:
    static constexpr const char* TemplatePath = "LobbySocialMenuPanel";
    void OnStart() override {}  // there is no market yet
    void CloseMenu() override { MenuPanelFullScreen::CloseMenu(); }
    COMPONENT
};

class LobbySocialPublicController : public SocialPublicController {
public:
    void OpenSocialMenuPanel(bool focus) override;
    COMPONENT
};

}  // namespace Orvane2
