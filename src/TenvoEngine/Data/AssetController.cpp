#include "TenvoEngine/Data/AssetController.h"

#include <cmath>

#include "Core/Codec.h"
#include "Core/Files.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/Net/Http.h"
#include "Engine/World.h"
#include "TenvoEngine/Data/DataHandler.h"

namespace TenvoEngine {

static std::vector<AssetFile> waiting;
static AssetController::DownloadAssetsDelegate told;

std::string AssetFile::FileExtension() const {
    const size_t point = Filename.rfind('.');
    return point == std::string::npos ? "" : Filename.substr(point);
}

// The time of the last change makes a changed file a new address, so that no cache on the way gives the old one.
static std::string AddressOf(const AssetFile& file) {
    return AssetController::BaseAddress + Core::ReplaceAll(Core::PercentEncode(file.Filename), "%2F", "/") +
           "?p=" + std::to_string(file.DateUpdated.Second()) + std::to_string(file.DateUpdated.Ticks() / 10'000 % 1000);
}

static bool Keep(const AssetFile& file, const Engine::HttpResponse& response) {
    if (!response.IsSuccess() || response.Body.empty()) return false;
    try {
        Core::WriteFile(DataHandler::PathInside(DataHandler::AssetStoragePath(), file.Filename), response.Body);
        return true;
    } catch (const std::exception& error) {
        Core::LogWarning(file.Filename + ": " + error.what());
        return false;
    }
}

static Engine::Routine DownloadOneByOne(int downloadSeed) {
    while (!waiting.empty()) {
        const AssetFile file = std::move(waiting.back());
        waiting.pop_back();
        AssetController::Result result{AddressOf(file), 0, file.Id, false, downloadSeed};
        const auto progress = std::make_shared<double>(0);
        for (int attempt = 0; attempt < 4 && !result.IsSuccess; ++attempt) {
            Engine::HttpRequest request;
            request.Url = result.Address;
            request.Headers = {{"Cache-Control", "max-age=0, no-cache, no-store"}, {"Pragma", "no-cache"}};
            request.OnProgress = [progress](double part) { *progress = part; };
            result.IsSuccess = Keep(file, co_await Engine::Send(std::move(request)));
        }
        result.Percent = result.IsSuccess ? 100 : static_cast<int>(std::ceil(*progress * 100));
        const AssetController::DownloadAssetsDelegate delegate = told;  // it may start other downloads
        if (delegate) Engine::World::Guard("a finished download", [&] { delegate(result); });
    }
}

void AssetController::DownloadAssets(std::vector<AssetFile> files, DownloadAssetsDelegate delegate, int downloadSeed,
                                     int parallelLimit) {
    waiting = std::move(files);
    told = std::move(delegate);
    for (int i = 0; i < parallelLimit; ++i) DownloadOneByOne(downloadSeed);
}

std::string_view AssetController::GetContentType(std::string_view mimeType) {
    static constexpr std::pair<std::string_view, std::string_view> Endings[] = {
        {"Image/png", ".png"}, {"audio/x-wav", ".wav"}, {"audio/wav", ".wav"},
        {"audio/ogg", ".ogg"}, {"audio/mp3", ".mp3"},   {"application/octet-stream", ".caf"}};
    for (const auto& [type, ending] : Endings)
        if (type == mimeType) return ending;
    return "";
}

}  // namespace TenvoEngine
