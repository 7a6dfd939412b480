#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Orvane2/Social/UserProfileController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace Orvane2 {

class PlayerDealings;

// A small card about another player, beside what was touched: OpenPlayerCard() in Menus/Openers.h.
class PlayerInfoPopupMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "PlayerInfoPopupMenuPanel";

    Engine::Handle<Engine::Object> panelContainer;
    Engine::Handle<UPlayerProfileInfoController> userProfileController;
    Engine::Handle<PlayerDealings> dealings;

    void InitPanel(const Engine::Object& beside, const Profile& user);
    Engine::Routine OnViewProfilePress();

    void OnStart() override;
    void LateUpdate() override;
    COMPONENT

private:
    Engine::Routine ShowRank();

    Profile _currentUser;
    Engine::Handle<const Engine::Object> _beside;
};

}  // namespace Orvane2
