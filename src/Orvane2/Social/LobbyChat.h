#pragma once
#include "Orvane2/Social/ChatWindow.h"
#include "Orvane2/Social/SocialMenuPanel.h"

// The same where the player has no ship yet: in the hall of the Copper Kettle.
namespace Orvane2 {

class LobbySocialMenuPanel : public SocialMenuPanel {
public:
    static constexpr const char* TemplatePath = "LobbySocialMenuPanel";
    COMPONENT
};

class LobbySocialPublicController : public SocialPublicController {
public:
    void OpenSocialMenuPanel(bool focus) override;
    COMPONENT
};

}  // namespace Orvane2
