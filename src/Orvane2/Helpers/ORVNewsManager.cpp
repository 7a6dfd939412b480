#include "Orvane2/Helpers/ORVNewsManager.h"

#include <optional>

#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/NewsDesign.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2::ORVNewsManager {

using Core::DateTime, SharedModel::DateTimeHelper, TenvoEngine::SaveManager;

static constexpr const char *NewsDay = "NewsDay", *LastNewsDate = "LastNewsDate";

// When the newest news that are valid now came out.
static std::optional<DateTime> NewestNews() {
    std::optional<DateTime> newest;
    for (const SharedModel::NewsDesign* const news : SharedModel::NewsDesign::AllDesignsList())
        if (news->IsCurrent() && (!newest || *newest < news->FromDate)) newest = news->FromDate;
    return newest;
}

bool ShouldShowNews() {
    const auto last = DateTime::TryParseIso(SaveManager::GetString(LastNewsDate));
    const std::optional<DateTime> newest = NewestNews();
    if (!newest) return false;
    if (SaveManager::GetString(NewsDay) != DateTimeHelper::ToUtcDayId(DateTimeHelper::UtcNow())) return true;
    return !last || *last < *newest;
}

void KeepAsRead() {
    const DateTime now = DateTimeHelper::UtcNow();
    SaveManager::SetString(NewsDay, DateTimeHelper::ToUtcDayId(now));
    if (NewestNews()) SaveManager::SetString(LastNewsDate, DateTimeHelper::ToUtcString(now));
}

void ShowNews() {
    if (auto* const scene = TenvoEngine::GameSceneController::CurrentUIController())
        scene->OpenMenuPanel(
            {"LaunchWelcomeMenuPanel", "LaunchWelcomeMenuPanel"}, [](TenvoEngine::MenuPanel&) {}, true);
    KeepAsRead();
}

void InitNews() {
    if (ShouldShowNews()) ShowNews();
}

}  // namespace Orvane2::ORVNewsManager
