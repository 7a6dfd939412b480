#pragma once
#include "Orvane2/Menus/Openers.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace Orvane2 {

class LadderTabController;

// The quay: talk, fleet, friends, mail and market are a house each. What is in a house stands in its own template.
class SocialMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "SocialMenuPanel";

    Engine::Handle<LadderTabController> tabPanelController;

    void SelectTab(SocialTabEnum tab);
    void OpenChat(bool focus);  // of everybody, ready to write where that is asked
    void OnWake() override;
    void OnStart() override;
    void CloseMenu() override;
    COMPONENT

private:
    void UpdateMailContent();
};

void OpenTalkWith(int friendUserId);

}  // namespace Orvane2
