#pragma once
#include "Orvane2/Social/ChatLines.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace TenvoEngine {
class AInputAdjustController;
}

namespace Orvane2 {

class UFleetProfileController;

// The chat of the player's fleet. Whoever has only applied waits outside.
class SocialFleetController : public TenvoEngine::TenvoBehaviour {
public:
    Engine::Handle<TenvoEngine::MultiUIStateController> fleetStateController;  // 0 no fleet, 1 its chat, 2 applied
    Engine::Handle<TenvoEngine::AInputAdjustController> inputAdjustController;
    Engine::Handle<SocialPublicScrollViewController> fleetChatScrollViewController;
    Engine::Handle<UFleetProfileController> fleetProfile;

    void OnFleetJoinClick();
    void OnFleetInfoClicked();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnWake() override;
    void OnEnable() override;
    COMPONENT

private:
    void Refresh();
    void AllianceMessageReceived(const ChatLine& line);
    void Send(const std::string& words);
    void TakeBack(const std::string& words);  // which the server has refused

    std::set<int> _blocked;                // whose lines were left out
    std::vector<std::string> _onTheirWay;  // the player's own words that stand here and will be told by the server
    Core::Subscription _lines;
};

}  // namespace Orvane2
