#include "Orvane2/Social/FleetChat.h"

#include <algorithm>

#include "Core/Format.h"
#include "Engine/Text/Letters.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/AllianceManager.h"
#include "Orvane2/Social/UserProfileController.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Layout/InputAdjust.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(SocialFleetController, TenvoEngine::TenvoBehaviour)
    MEMBERS(fleetStateController, inputAdjustController, fleetChatScrollViewController, fleetProfile)
    ACTION(OnFleetJoinClick)
    ACTION(OnFleetInfoClicked)
END

std::span<const NotificationType> SocialFleetController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::AllianceUpdate, NotificationType::FriendUpdate};
    return types;
}

void SocialFleetController::OnNotificationReceived(NotificationType type, const std::any&) {
    if (type != NotificationType::FriendUpdate || _blocked != MessageManager::BlockedUsers()) Refresh();
}

void SocialFleetController::OnWake() {
    inputAdjustController->OnInputFieldSendClicked.Add([this](const std::string& words) { Send(words); });
    _lines = {AllianceManager::AllianceMessageReceived,
              [this](const ChatLine& line) { AllianceMessageReceived(line); }};
}

void SocialFleetController::OnEnable() {
    TenvoBehaviour::OnEnable();
    Refresh();
}

void SocialFleetController::Refresh() {
    _blocked = MessageManager::BlockedUsers();
    _onTheirWay.clear();
    const SharedModel::ORVUser& user = Player();
    const bool isMember = user.Alliance && IsFleetMember(user.AllianceMembership);
    fleetStateController->UpdateUIState(isMember ? 1 : user.AllianceId ? 2 : 0, true);
    if (!isMember) return;
    fleetProfile->UpdateUI(*user.Alliance);
    fleetChatScrollViewController->UpdateUI(AllianceManager::Instance()->CurrentAllianceMessage());
}

// The player's own lines stand there since they were sent. Whoever reads older ones is left alone.
void SocialFleetController::AllianceMessageReceived(const ChatLine& line) {
    const auto own = line->SenderUserId == Player().Id ? std::ranges::find(_onTheirWay, line->ChatMessage.Value())
                                                       : _onTheirWay.end();
    SocialPublicScrollViewController& talk = *fleetChatScrollViewController;
    if (own == _onTheirWay.end()) talk.InsertData(line, talk.scrollList->IsAtEnd());
    else _onTheirWay.erase(own);
}

void SocialFleetController::Send(const std::string& words) {
    const ChatLine line = MessageManager::Instance()->SendChatMessageToChannel(
        SharedModel::ChannelNameHelper::AllianceChannelName(Player().AllianceId.value_or(0)), words,
        [self = Engine::Handle<SocialFleetController>(this), words](bool isAgreed) {
            if (!isAgreed && self) self->TakeBack(words);
        });
    if (!line) return;
    fleetChatScrollViewController->InsertData(line);
    _onTheirWay.push_back(Engine::InOneLine(words));
}

void SocialFleetController::TakeBack(const std::string& words) {
    Refresh();
    if (inputAdjustController->InputText().empty()) inputAdjustController->textInputField->SetValue(words);
}

static bool HasCouncil() { return PlayersShip().HasRoomOfType(SharedModel::RoomType::Council); }

void SocialFleetController::OnFleetJoinClick() {
    TenvoEngine::Theme::PlaySound("Click");
    if (HasCouncil()) TenvoEngine::MenuPanelController::CloseAllMenuPanels();
    OpenFleetCreateOrJoinPanel();
}

void SocialFleetController::OnFleetInfoClicked() {
    TenvoEngine::Theme::PlaySound("Click");
    if (!HasCouncil()) {
        const std::string room = SharedModel::Services().Texts->Colour(SharedModel::Translate("Fleet Council"), 0);
        TenvoEngine::AlertController::ShowBasicAlert(
            "Fleet",
            Core::FormatText(SharedModel::Translate("You need to have a {0} room ({1}) to view Fleet information."),
                             room, SharedModel::Translate("Ship level 4")));
        return;
    }
    TenvoEngine::MenuPanelController::CloseAllMenuPanels();
    OpenFleetCommandMenuPanel();
}

}  // namespace Orvane2
