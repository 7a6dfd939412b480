#include "Orvane2/Social/SocialMenuPanel.h"

#include <ranges>

#include "Orvane2/Api/MarketOperations.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Social/ChatWindow.h"
#include "Orvane2/Social/Friends.h"
#include "Orvane2/Social/LadderTabs.h"
#include "Orvane2/Social/Mail.h"
#include "Orvane2/Social/SaleManager.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(SocialMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(tabPanelController)
END

// Where it is open already, what lies over it goes.
void OpenSpecificSocialPanel(SocialTabEnum tab) {
    using TenvoEngine::HierarchyController, TenvoEngine::MenuPanel;
    if (const auto open = HierarchyController::GetHierarchyElements<SocialMenuPanel>(); !open.empty()) {
        for (const auto& panel : HierarchyController::GetHierarchyElements<MenuPanel>() | std::views::reverse) {
            if (panel.TryGet() == open.front().TryGet()) break;
            if (panel) panel->CloseMenu();
        }
        return open.front()->SelectTab(tab);
    }
    GameScreen::Current()->OpenMenuPanel<SocialMenuPanel>([tab](SocialMenuPanel& panel) { panel.SelectTab(tab); });
}

void OpenTalkWith(int friendUserId) {
    OpenSpecificSocialPanel(SocialTabEnum::Friend);
    const auto open = TenvoEngine::HierarchyController::GetHierarchyElements<SocialMenuPanel>();
    for (const auto& [id, entry] : DataController::Instance()->Friends())
        if (entry->Friend->FriendUserId == friendUserId)
            open.front()->Object().GetInChildren<SocialFriendController>(true)->SelectTargetFriend(entry);
}

void SocialMenuPanel::SelectTab(SocialTabEnum tab) { tabPanelController->TabPressed(static_cast<int>(tab)); }

void SocialMenuPanel::OpenChat(bool focus) {
    SelectTab(SocialTabEnum::Public);
    if (focus) tabPanelController->SelectedContent()->GetInChildren<SocialPublicController>(true)->FocusChatField();
}

void SocialMenuPanel::OnWake() {
    MenuPanelFullScreen::OnWake();
    tabPanelController->OnTabIndexPressedAction.Add([this](int tab) {
        if (tab == static_cast<int>(SocialTabEnum::Mail)) UpdateMailContent();
    });
}

void SocialMenuPanel::UpdateMailContent() {
    tabPanelController->SelectedContent()->GetInChildren<SocialMailScrollViewController>(true)->SafeReloadData();
}

void SocialMenuPanel::OnStart() {
    if (!tabPanelController->SelectedButton()) tabPanelController->ChangeTab(0);
    SaleManager::Instance()->RefreshSales();
    Others().Badges->RefreshBadge(BadgeType::NewInviteFriends);
    Others().Badges->RefreshBadge(BadgeType::NewFriendChatMsg);
}

void SocialMenuPanel::CloseMenu() {
    MenuPanelFullScreen::CloseMenu();
    TenvoEngine::NotificationController::Instance()->SendNotification(TenvoEngine::NotificationType::SocialPanelClose);
    UnsubscribeFromMarketFeed();
}

}  // namespace Orvane2
