#include "Orvane2/Api/FileStore.h"

#include "Core/Codec.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/Net/Http.h"
#include "Engine/Workers.h"
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/Helpers/BattleFile.h"
#include "SharedModel/Models/Battle.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using SharedModel::Battle, SharedModel::BattleFile;
using TenvoEngine::AlertController;

static std::string AddressOf(std::string_view path) {
    return Configuration::AssetDownloadUrl() + std::string(Core::EnumName(Configuration::CurrentServer())) +
           std::string(path);
}

std::string UserProfileFullImageUrl(std::string_view fileName) {
    const bool leadsAway = fileName.find_first_of("/\\") != std::string_view::npos || Core::Contains(fileName, "..");
    return fileName.empty() || leadsAway ? "" : AddressOf("/Profiles/" + Core::PercentEncode(fileName));
}

Engine::Operation<BattleFile::Details> DownloadBattleDetail(std::shared_ptr<Battle> battle) {
    Engine::HttpResponse file =
        co_await Engine::Send({.Url = AddressOf("/tblBattles/tblBattles-" + battle->ModelId() + ".json")});
    constexpr int NotFound = 404;
    if (file.Status == NotFound) co_return {};
    if (!file.IsSuccess()) {
        const std::string reason = file.Status ? "HTTP error " + std::to_string(file.Status) : file.Error;
        AlertController::ReloadGameAfter(AlertController::ShowErrorAlert("Oops", reason));
        co_await AlertController::AnswerOf(nullptr);  // nobody goes on
    }
    const std::optional<BattleFile::Details> details = co_await Engine::Workers::Compute<BattleFile::Details>(
        [text = std::move(file.Body), date = battle->BattleDate] { return BattleFile::Read(text, date); });
    co_return details.value_or(BattleFile::Details());
}

}  // namespace Orvane2
