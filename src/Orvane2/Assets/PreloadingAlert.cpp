#include "Orvane2/Assets/PreloadingAlert.h"

#include <fmt/format.h>

#include "Orvane2/Assets/AssetPackController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"

namespace Orvane2 {

using TenvoEngine::AlertController, TenvoEngine::SimpleAlert, TenvoEngine::TextAlertElement;

static std::string LineFor(const AssetPackController::Download& download) {
    std::string line = fmt::format("Downloaded:{}/{}", download.FilesDone, download.Files);
    if (FeatureManager::Flags.EnableShowDebugInfo) line += " " + download.MegabytesText();
    return line;
}

Engine::Operation<bool> ShowPreloadingAlert(std::string title, std::vector<const SharedModel::Asset*> assets) {
    if (AssetPackController::GetDownloadSizeAssets(assets) == 0) co_return true;
    Engine::Handle<TextAlertElement> line;
    const Engine::Handle<SimpleAlert> alert =
        AlertController::ShowAlert<SimpleAlert>("SimpleAlert", [&](SimpleAlert& alert) {
            alert.UserDismissible = false;
            AddTitleElement(alert, title);
            line = &AddDescriptionElement(alert, "");
        });
    AssetPackController& loader = *AssetPackController::Instance();
    const Core::Subscription progress(loader.OnDownLoadAssetProgress, [line](const auto& download) {
        if (line) line->SetText(LineFor(download));
    });
    Engine::Operation<AssetPackController::Result> loading = loader.PreloadAssets(std::move(assets));
    // Somebody else hides it when the game begins anew: then nobody waits for what it was about.
    if (alert) alert->CloseAction = [loading] { loading.Stop(); };
    const AssetPackController::Result result = co_await loading;
    if (alert) alert->HideAlert();
    co_return result.IsSuccess;
}

}  // namespace Orvane2
