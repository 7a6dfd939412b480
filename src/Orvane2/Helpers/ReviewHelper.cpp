#include "Orvane2/Helpers/ReviewHelper.h"

#include <fmt/format.h>
#include <sys/utsname.h>

#include <algorithm>

#include "Core/Codec.h"
#include "Engine/Platform/Desktop.h"
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using namespace TenvoEngine;
using SharedModel::Translate;

DESCRIBE(ReviewAlertConfig)
    MEMBERS(reviewTitle, reviewDescription, reviewConfirmTitle, reviewCancelTitle)
END

DESCRIBE(ReviewConfig)
    MEMBERS(reviewId, reviewAtshipLevel, reviewAlerts)
END

DESCRIBE_COMPONENT(ReviewHelper, SingletonBase)
    MEMBERS(reviewConfigs, supportEmail)
END

// ---- Reviews ----

static constexpr Stored<std::vector<int>> CompletedReviewConfigs(SaveManager::Saves, "CompletedReviewConfigs", {});

static void Remember(int reviewId) {
    std::vector<int> completed = CompletedReviewConfigs;
    if (std::ranges::find(completed, reviewId) != completed.end()) return;
    completed.push_back(reviewId);
    CompletedReviewConfigs = completed;
}

void ReviewHelper::ShowReviewPrompt(int shipLevel) {
    std::ranges::stable_sort(reviewConfigs, {}, &ReviewConfig::reviewAtshipLevel);
    const std::vector<int> completed = CompletedReviewConfigs;
    const auto next = std::ranges::find_if(reviewConfigs, [&](const ReviewConfig& review) {
        return review.reviewAtshipLevel <= shipLevel &&
               std::ranges::find(completed, review.reviewId) == completed.end();
    });
    if (next == reviewConfigs.end() || std::ranges::find(_shown, next->reviewId) != _shown.end()) return;
    _shown.push_back(next->reviewId);
    Ask(*next);
}

// Who turns a question away instead of answering it is asked again another day.
Engine::Routine ReviewHelper::Ask(ReviewConfig review) {
    for (const ReviewAlertConfig& question : review.reviewAlerts) {
        const bool likesIt = co_await AlertController::Ask([&](SimpleAlert& alert) {
            AddTitleElement(alert, Translate(question.reviewTitle));
            AddDescriptionElement(alert, Translate(question.reviewDescription));
            AddDismissActionElement(alert, Translate(question.reviewCancelTitle),
                                    [id = review.reviewId] { Remember(id); });
            AddOptionActionElement(alert, Translate(question.reviewConfirmTitle));
        });
        if (!likesIt) co_return;
        Remember(review.reviewId);
    }
    Engine::Desktop::OpenUrl(Configuration::AppStoreLink());
}

// ---- Letters ----

std::string ReviewHelper::SupportEmailAddress(SupportEmailType type) const {
    constexpr std::string_view topics[] = {"Account Support", "Game Feedback", "Bug Report"};
    utsname device{};
    uname(&device);
    const auto user = SharedModel::Services().Client->User();
    const std::string subject =
        fmt::format("Orvane II v{} ({})", VERSION, Translate(topics[static_cast<size_t>(type)]));
    const std::string body =
        fmt::format("{}\n\n\n\n________\n{}\n________\nBuild Number: \nUserName: {}\nModel: {}\nOS: {} {}\n________",
                    Translate("Please enter your message here and attach relevant screenshots if possible"),
                    Translate("Please Do Not Modify This"), user ? user->UserName.Value() : "", device.machine,
                    device.sysname, device.release);
    return "mailto:" + supportEmail + "?subject=" + Core::PercentEncode(subject) + "&body=" + Core::PercentEncode(body);
}

// ---- Named, but read by nobody ----

void ReviewHelper::ToggleSupportEmail(SupportEmailType type) { Engine::Desktop::OpenUrl(SupportEmailAddress(type)); }

Engine::Routine ReviewHelper::AskForFeedback() {
    const bool writes = co_await AlertController::Ask([](SimpleAlert& alert) {
        AddTitleElement(alert, Translate("Feedback"));
        AddDescriptionElement(alert, Translate("Email us your feedback so we can improve the game?"));
        AddDismissActionElement(alert, Translate("No"));
        AddOptionActionElement(alert, Translate("Yes"));
    });
    if (writes) ToggleSupportEmail(SupportEmailType::Feedback);
}

void ReviewHelper::PromptEmail() { AskForFeedback(); }

}  // namespace Orvane2
