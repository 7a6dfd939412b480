#include "Orvane2/Assets/AssetPackController.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "Core/Files.h"
#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Engine/Object.h"
#include "Engine/Render/Pictures.h"
#include "Orvane2/Assets/AssetPackConfig.h"
#include "Orvane2/Assets/AssetRepair.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Texts/LocalizationString.h"
#include "SharedModel/DesignManagers/AssetManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using Engine::AssetCatalog, Engine::AssetFile, Engine::AssetFiles, Engine::Operation, Engine::Routine;
using SharedModel::Asset, SharedModel::DownloadType, SharedModel::Translate;
using TenvoEngine::AlertController, TenvoEngine::AlertType;

DESCRIBE_COMPONENT(AssetPackController, TenvoEngine::SingletonBase)
END

// ---- Start-up ----

// A player's own server reads the same folder as the game.
static bool IsHostOnThisMachine() {
    return Configuration::ApiUrl() == Configuration::GetAPIURL(Configuration::Server::Localhost);
}

static void TellOfMissingCatalog(const std::string& address) {
    const std::string title = LocalizationString::ErrorLoadingAssetCatalogTitle();
    const std::string text =
        Core::FormatText(LocalizationString::ErrorAssetVersionShortDesc(), AssetPackConfig::AssetPackBundleVersion());
    AlertController::ReloadGameAfter(
        FeatureManager::Flags.EnableShowDebugInfo
            ? AlertController::ShowCollapsibleAlert(title, text, "Detail", "There is no asset catalog at " + address,
                                                    AlertType::Error)
            : AlertController::ShowErrorAlert(title, text));
}

static void TellOfMissingVersion() {
    AlertController::ReloadGameAfter(AlertController::ShowBasicAlert(
        Core::FormatText(Translate("Could not find bundle for version {0}"), VERSION),
        Core::FormatText(Translate("Failed to get the target bundle version for version {0}. Please try again!"),
                         VERSION),
        AlertType::Error));
}

void AssetPackController::Reload() {
    _isReady = false;
    _init.Stop();
    _init = InitAssetPack();
}

static Operation<std::shared_ptr<AssetCatalog>> FetchCatalog(std::string address) {
    const Engine::HttpResponse answer = co_await Engine::Send({.Url = address + "/catalog_default.json"});
    const auto catalog = answer.IsSuccess() ? AssetPackConfig::TryReadCatalog(answer.Body) : nullptr;
    if (catalog) Engine::World::Guard("The catalog is not kept", [&] { AssetPackConfig::KeepCatalog(answer.Body); });
    co_return catalog;
}

Routine AssetPackController::InitAssetPack() {
    if (IsHostOnThisMachine()) {
        AssetFiles::UseFolder("content");
    } else {
        if (AssetPackConfig::AssetPackBundleVersion().empty()) co_return TellOfMissingVersion();
        const std::string address = AssetPackConfig::Address();
        // Hosts change their files. Where this one does not tell, what it had last time must do.
        std::shared_ptr<AssetCatalog> catalog = co_await FetchCatalog(address);
        const bool isNew = catalog != nullptr;
        if (!isNew) catalog = AssetPackConfig::KeptCatalog();
        if (!catalog) co_return TellOfMissingCatalog(address);
        AssetFiles::UseHost(catalog, address, AssetPackConfig::FilesFolder());
        if (isNew) AssetFiles::RemoveOldFiles();
    }
    _isReady = true;
}

// ---- Downloads ----

std::string AssetPackController::Download::MegabytesText() const {
    const auto rounded = [](double value) { return Core::FormatNumber(Core::RoundHalfEven(value, 1), "0.#"); };
    return fmt::format("<color=Glass>({}/{}Mb)</color>", rounded(MegabytesDone), rounded(Megabytes));
}

int64_t AssetPackController::GetDownloadSize(const Asset* asset) {
    int64_t size = 0;
    const std::shared_ptr<const AssetCatalog> catalog = AssetFiles::Catalog();
    if (asset)
        for (const AssetFile* const file : catalog->FindAll(asset->AssetDesignName))
            size += AssetFiles::MissingBytes(*file);
    return size;
}

int64_t AssetPackController::GetDownloadSizeAssets(const std::vector<const Asset*>& assets) {
    int64_t size = 0;
    for (const Asset* const asset : assets) size += GetDownloadSize(asset);
    return size;
}

// People, models, the icons of all screens, the paper below dark texts, the sky at home and what tells how shots sound:
// nobody waits for them later.
static bool IsAlwaysNeeded(const AssetFile& file) {
    return file.Kind() == "figures" || file.Kind() == "models" || file.HasLabel("icons") || file.HasLabel("shots") ||
           file.Key().ends_with("Paper") || file.Key() == "SkyOpenNight";
}

Operation<AssetFiles::Failure> AssetPackController::Fetch(std::vector<const Asset*> assets, bool isFirst) {
    const std::shared_ptr<const AssetCatalog> catalog = AssetFiles::Catalog();
    std::set<const AssetFile*> wanted;  // each once
    if (isFirst)
        for (const AssetFile& file : catalog->Files())
            if (IsAlwaysNeeded(file)) wanted.insert(&file);
    for (const Asset* const asset : assets)
        if (asset)
            for (const AssetFile* const file : catalog->FindAll(asset->AssetDesignName)) wanted.insert(file);
    std::vector<AssetFile> files;
    for (const AssetFile* const file : wanted) files.push_back(*file);
    if (files.empty())
        co_return AssetFiles::Failure{AssetFiles::Failure::Kind::NotThere,
                                      "Can't find any preload asset resource locations."};
    // The host tells how much there is with the first of what it sends, so that is asked for first.
    std::ranges::stable_partition(files, [](const AssetFile& file) { return AssetFiles::MissingBytes(file) > 0; });
    const auto isSizeKnown = std::make_shared<bool>();
    Operation<AssetFiles::Failure> download =
        AssetFiles::Fetch(std::move(files), [this, isSizeKnown](const AssetFiles::Progress& progress) {
            constexpr double megabyte = 1024 * 1024;
            *isSizeKnown |= progress.BytesDone > 0 || progress.Bytes == 0;
            OnDownLoadAssetProgress(
                {progress.Files, progress.FilesDone, progress.BytesDone / megabyte, progress.Bytes / megabyte});
        });
    constexpr double patience = 15;
    const double start = Engine::World::Current().Time();
    while (!*isSizeKnown && !download.IsComplete()) {
        if (Engine::World::Current().Time() - start >= patience) {
            download.Stop();
            co_return AssetFiles::Failure{AssetFiles::Failure::Kind::NoSize,
                                          "Get size of assets for downloading timeout!", true};
        }
        co_await Engine::NextFrame();
    }
    co_return co_await download;
}

Operation<AssetPackController::Result> AssetPackController::PreloadPrimaryAsset() {
    std::vector<const Asset*> assets;
    for (const Asset* const asset : Asset::AllDesignsList())
        if (asset->DownloadType == DownloadType::Download && asset->AssetLabel != "room|preload")
            assets.push_back(asset);
    const bool isSignedIn = SharedModel::Services().Client->User() != nullptr;
    for (const Asset* const asset : isSignedIn ? SharedModel::AssetManager::GetPreloadAssets()
                                               : ToAssetList(SharedModel::Services().Assets->GetPreloadAssetIdSet()))
        assets.push_back(asset);
    return PreloadAssets(std::move(assets), true);
}

Operation<AssetPackController::Result> AssetPackController::PreloadAssets(std::vector<const Asset*> assets,
                                                                          bool isFirst) {
    const AssetFiles::Failure failure = co_await Fetch(std::move(assets), isFirst);
    if (failure) TellOfBrokenAssets(failure);
    co_return Result{!failure, failure.Reason};
}

Routine AssetPackController::LoadScene(const Asset* scene) {
    if (GetDownloadSize(scene) > 0) co_await PreloadAssets({scene});
    const std::string name = scene ? scene->AssetDesignName.Value() : "";
    if (!co_await LoadGameScene(name)) TellOfBrokenScene();
}

// ---- Pictures of the web ----

Operation<std::shared_ptr<Engine::Sprite>> AssetPackController::LoadSprite(std::string url, bool isKept,
                                                                           bool forceReload) {
    if (!Configuration::IsAddress(url)) co_return nullptr;
    if (forceReload) _downloadedSprite.Erase(url);
    if (const auto* const known = _downloadedSprite.Find(url)) co_return *known;
    const std::string kept = TenvoEngine::SaveManager::persistentDataPath() + "/" + AssetFile::HashOf(url) + ".png";
    std::optional<std::string> file = isKept && !forceReload ? Core::TryReadFile(kept) : std::nullopt;
    if (!file) {
        // Everybody who asks meanwhile waits for the same answer.
        if (!_spriteSaver.Contains(url)) _spriteSaver.Set(url, Engine::Send({.Url = url, .SizeLimit = 8 << 20}));
        Engine::Pending<Engine::HttpResponse> download = *_spriteSaver.Find(url);
        const Engine::HttpResponse answer = co_await download;
        _spriteSaver.Erase(url);
        if (const auto* const known = _downloadedSprite.Find(url)) co_return *known;
        if (!answer.IsSuccess()) co_return nullptr;
        file = answer.Body;
        if (isKept) Engine::World::Guard("A picture is not kept", [&] { Core::WriteFile(kept, *file); });
    }
    const std::shared_ptr<Engine::Sprite> sprite = Engine::Pictures::Decode(url, *file);
    if (sprite) _downloadedSprite.Set(url, sprite);
    co_return sprite;
}

// ---- Named, but read by nobody ----

Operation<AssetPackController::Result> AssetPackController::PreloadAssetsWithIndicator(
    std::vector<const Asset*> assets, Engine::Handle<Engine::Object> indicator) {
    Result result{true, ""};
    if (GetDownloadSizeAssets(assets) > 0) {
        if (indicator) indicator->SetActive(true);
        result = co_await PreloadAssets(std::move(assets));
    }
    if (indicator) indicator->SetActive(false);
    co_return result;
}

}  // namespace Orvane2
