#include "Orvane2/Social/SocialMenuPanel.h"

#include "Orvane2/Api/MarketOperations.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Social/ChatWindow.h"
#include "Orvane2/Social/LadderTabs.h"
#include "Orvane2/Social/SaleManager.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(SocialMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(tabPanelController)
END

void OpenSpecificSocialPanel(SocialTabEnum tab) {
    GameScreen::Current()->OpenMenuPanel<SocialMenuPanel>([tab](SocialMenuPanel& panel) { panel.SelectTab(tab); });
}

void SocialMenuPanel::SelectTab(SocialTabEnum tab) { tabPanelController->ChangeTab(static_cast<int>(tab)); }

void SocialMenuPanel::OpenChat(bool focus) {
    SelectTab(SocialTabEnum::Public);
    if (focus) tabPanelController->SelectedContent()->GetInChildren<SocialPublicController>(true)->FocusChatField();
}

void SocialMenuPanel::OnStart() {
    if (!tabPanelController->SelectedButton()) SelectTab(SocialTabEnum::Public);
    SaleManager::Instance()->RefreshSales();
    Others().Badges->RefreshBadge(BadgeType::NewFriendChatMsg);
}

void SocialMenuPanel::CloseMenu() {
    MenuPanelFullScreen::CloseMenu();
    TenvoEngine::NotificationController::Instance()->SendNotification(TenvoEngine::NotificationType::SocialPanelClose);
    UnsubscribeFromMarketFeed();
}

}  // namespace Orvane2
