#include "Orvane2/Social/LobbyChat.h"

#include "Orvane2/Session/GameScene.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(LobbySocialMenuPanel, SocialMenuPanel)
END

DESCRIBE_COMPONENT(LobbySocialPublicController, SocialPublicController)
END

void LobbySocialPublicController::OpenSocialMenuPanel(bool focus) {
    GameScreen::Current()->OpenMenuPanel<LobbySocialMenuPanel>(
        [focus](LobbySocialMenuPanel& panel) { panel.OpenChat(focus); });
}

}  // namespace Orvane2
