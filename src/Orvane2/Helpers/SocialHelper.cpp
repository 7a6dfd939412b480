#include "Orvane2/Helpers/SocialHelper.h"

#include "Core/Format.h"
#include "Core/Strings.h"
#include "Engine/Text/AsTyped.h"
#include "Orvane2/Api/ChatOperations.h"
#include "Orvane2/Api/FriendOperations.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2::SocialHelper {

using namespace TenvoEngine;
using Engine::Operation;
using SharedModel::Translate;

Operation<bool> ShowFriendRequestAlert(Screen screen, std::optional<int> userId, std::string userName,
                                       std::function<void()> answered) {
    if (!userId) co_return false;
    const std::string name = Engine::AsTyped(userName);
    const bool isSure = co_await AlertController::ShowConfirmedAlert(
        "Sending friend request", Core::FormatText(Translate("Request to add {0} as a friend?"), name));
    if (answered) answered();
    if (!isSure) co_return false;
    const auto answer = co_await AddFriend(*userId);
    if (!answer.IsSuccess || !screen) co_return answer.IsSuccess;
    const auto& link = answer.Response->Friend;
    if (link && link->Friend && link->Friend->FriendType == SharedModel::FriendType::Friend) {  // they had asked, too
        AlertController::ShowBasicAlert("Friend Request Accepted", "You have accepted the friend request.");
        co_return true;
    }
    AlertController::ShowBasicAlert("Friend request sent",
                                    Core::FormatText(Translate("Friend request sent to {0} successfully."),
                                                     SharedModel::Services().Texts->Colour(name, 0)));
    co_return true;
}

Operation<bool> ShowBlockAlert(Screen screen, int userId) {
    const bool isSure = co_await AlertController::ShowConfirmedAlert(
        "Block",
        "Blocking this user will prevent you from seeing their messages in both public and private chats. They will "
        "also no longer be able to message you directly. This action is permanent unless you choose to unblock them "
        "later.");
    if (!isSure) co_return false;
    const auto answer = co_await BlockUser(userId);
    if (!screen) co_return answer.IsSuccess;
    AlertController::ShowBasicAlert(
        "Block", answer.IsSuccess ? "User has been blocked."
                                  : Core::FormatText(Translate("Failed to block user: {0}"), answer.Message));
    co_return answer.IsSuccess;
}

// The alert stays until there is a reason. Null when the player thinks better of it.
static Operation<Core::Text> AskForReasons(std::string userName) {
    const auto reasons = std::make_shared<std::string>();
    const bool isSure = co_await AlertController::Ask([&](SimpleAlert& alert) {
        const std::string name = SharedModel::Services().Texts->Colour(Engine::AsTyped(userName), 0);
        AddTitleElement(alert, Core::FormatText(Translate("Report {0}"), name));
        AddDescriptionElement(alert, Translate("Select a reason for reporting this user."));
        const ReportAlertElement& choice = AddReportReasonElement(alert);
        AddDismissActionElement(alert, Translate("Cancel"));
        AddOptionActionElement(alert, Translate("Report"), [&alert, &choice, reasons] {
            *reasons = Core::Join(choice.ChosenReasons(), ", ");
            if (!reasons->empty()) alert.HideWithAnswer(true);
            else AlertController::ShowBasicAlert("Ops", "Please select a reason for reporting.");
        });
    });
    Theme::PlaySound("error");
    co_return isSure ? Core::Text(*reasons) : Core::Text();
}

Operation<bool> ShowReportUserAlert(Screen screen, std::optional<int> userId, std::string userName) {
    if (!userId) co_return false;
    const Core::Text reasons = co_await AskForReasons(userName);
    if (reasons.IsNull()) co_return false;
    const auto answer = co_await ReportUser(*userId, reasons);
    if (!screen) co_return true;
    if (answer.IsSuccess)
        AlertController::ShowBasicAlert("Reported", "User has been reported. Action will be taken if necessary.");
    else
        AlertController::ShowBasicAlert("Report",
                                        Core::FormatText(Translate("Failed to report user: {0}"), answer.Message));
    co_return true;
}

static Engine::Routine ReportMessage(int messageId) {
    if ((co_await ReportAbuseMessage(messageId)).IsSuccess)
        AlertController::ShowBasicAlert("Reported", "User has been reported. Action will be taken if necessary.");
}

Operation<bool> ShowReportMessageAlert(int messageId, std::string userName) {
    if ((co_await AskForReasons(userName)).IsNull()) co_return false;
    ReportMessage(messageId);
    co_return true;
}

}  // namespace Orvane2::SocialHelper
