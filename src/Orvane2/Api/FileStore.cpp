#include "Orvane2/Api/FileStore.h"

#include "Core/Codec.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/Net/Http.h"
#include "Engine/Workers.h"
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/BrotliHelper.h"
#include "SharedModel/Models/Battle.h"

namespace Orvane2 {

using SharedModel::Battle, SharedModel::BattleShipDetail;
using BattleDetails = std::vector<std::shared_ptr<BattleShipDetail>>;

static std::string AddressOf(std::string_view path) {
    return Configuration::AssetDownloadUrl() + std::string(Core::EnumName(Configuration::CurrentServer())) +
           std::string(path);
}

std::string UserProfileFullImageUrl(std::string_view fileName) {
    const bool leadsAway = fileName.find_first_of("/\\") != std::string_view::npos || Core::Contains(fileName, "..");
    return leadsAway ? "" : AddressOf("/Profiles/" + Core::PercentEncode(fileName));
}

// Stored files are always compressed: anything else is a page of somebody in between. What has no date of its own gets
// that of the battle, so that the hour of reading plays no part.
static BattleDetails ReadDetails(std::string_view text, Core::DateTime date) {
    bool wasCompressed;
    const std::string json = SharedModel::BrotliHelper::DecompressToStringFromBase64String(text, wasCompressed);
    if (!wasCompressed) throw Core::FormatError("Data Decompress by Brotli is FAILED");
    const Core::RecordTimeScope time(date);
    BattleDetails details;
    Core::ReadJson(json, details);
    return details;
}

Engine::Operation<BattleDetails> DownloadBattleDetail(std::shared_ptr<Battle> battle) {
    Engine::HttpResponse file =
        co_await Engine::Send({.Url = AddressOf("/tblBattles/tblBattles-" + battle->ModelId() + ".json")});
    if (!file.IsSuccess()) co_return {};
    const std::optional<BattleDetails> details = co_await Engine::Workers::Compute<BattleDetails>(
        [text = std::move(file.Body), date = battle->BattleDate] { return ReadDetails(text, date); });
    co_return details.value_or(BattleDetails());
}

}  // namespace Orvane2
