#pragma once
#include <set>

#include "Orvane2/Social/FleetMembers.h"
#include "Orvane2/Social/MessageManager.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace SharedModel {
struct Alliance;
struct UpdateAllianceRequest;
}  // namespace SharedModel

namespace Orvane2 {

class FleetEditView;
class FleetProfileView;

ENUM(FleetPanelView, Profile = 0, Edit = 1)

// The clubhouse of the player's fleet: who is in it, what it says about itself, and the commands of its officers.
class FleetCommandMenuPanel : public TenvoEngine::MenuPanelFullScreen, public TenvoEngine::INotification {
public:
    static constexpr const char* TemplatePath = "FleetInfoMenuPanel";

    Engine::Handle<FleetProfileView> fleetProfileView;
    Engine::Handle<FleetEditView> fleetEditView;
    Engine::Handle<FleetMemberScrollViewController> memberScrollViewController;
    Engine::Handle<TenvoEngine::MultiUIStateController> fleetPanelViewUIController;  // by FleetPanelView
    Engine::Handle<Engine::Object> editBtn;
    Engine::Handle<Engine::Button> leaveBtn;

    void Init(std::shared_ptr<SharedModel::Alliance> fleet) { _curAlliance = std::move(fleet); }
    void Init(int fleetId) { _curAllianceId = fleetId; }
    void OnEditClicked() { SetFleetPanelView(FleetPanelView::Edit); }
    void OnCancelClicked() { SetFleetPanelView(FleetPanelView::Profile); }
    Engine::Routine OnUpdateClicked();
    void OnFlagEditClicked();
    void OnFlagClicked();  // in the profile
    Engine::Routine OnLeaveClicked();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType, const std::any&) override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void CloseMenu() override;
    COMPONENT

private:
    void SetFleetPanelView(FleetPanelView view);
    void UpdateUi();
    void Show(std::shared_ptr<SharedModel::Alliance> fleet);
    Engine::Routine Load(int fleetId);
    Engine::Routine UpdateListAllianceMember();
    void RefreshAllianceMemberView();

    void OnMemberOptionAction(AllianceMemberOption option, const FleetMember& member);
    void ChangeRank(const FleetMember& member, int steps);
    void SendRank();
    Engine::Routine SendRankLater();
    Engine::Routine KickMember(FleetMember member);
    Engine::Routine ApproveMembership(FleetMember member, bool approve);
    void Remove(const FleetMember& member);

    std::shared_ptr<SharedModel::Alliance> _curAlliance;
    std::optional<int> _curAllianceId;  // of one whose record is not here yet
    std::vector<FleetMember> _allianceMembers;
    FleetMember _curTargetUser;  // whose new rank was not sent yet
    SharedModel::AllianceMembership _initialMembership{};
    std::set<int> _answering;  // applicants, until the server has heard of it
    Engine::Routine _rankRoutine, _listRoutine;
    Core::Subscription _notices;
};

}  // namespace Orvane2
