#include "Orvane2/Assets/AssetRepair.h"

#include "Orvane2/Assets/AssetPackConfig.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Texts/LocalizationString.h"
#include "SharedModel/ModelServices.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using Engine::Routine, SharedModel::Translate, TenvoEngine::AlertController, TenvoEngine::AlertType;
using Kind = Engine::AssetFiles::Failure::Kind;

DESCRIBE_COMPONENT(AssetCorruptionFixSceneController, Engine::Component)
    MEMBERS(barFill, percentText)
END

static int brokenAssets = 0;  // since the program began, also from before a repair

static std::string TitleFor(const Engine::AssetFiles::Failure& failure) {
    switch (failure.What) {
        case Kind::NotThere:
        case Kind::Broken: return LocalizationString::ErrorAssetVersionTitle();
        case Kind::NoRoom: return Translate("Oops!");
        default:
            return failure.IsTimeOut ? LocalizationString::ErrorTimeOutTitle()
                                     : LocalizationString::ErrorAssetPackNetworkIssue();
    }
}

static std::string SentenceFor(const Engine::AssetFiles::Failure& failure) {
    switch (failure.What) {
        case Kind::NoSize: return Translate("Get download size time out.");
        case Kind::NotThere: return Translate("This requires update to latest version.");
        case Kind::Broken: return Translate("Assets may be corrupted.");
        case Kind::NoRoom: return Translate("There is no room for the game's files on this device.");
        default:
            return Translate(failure.IsTimeOut ? "Loading asset time out."
                                               : "There's a connection issue. Please try again.");
    }
}

// Once the player has seen an alert: all anew, over the repair where that helps.
static Routine MendAfter(Engine::Pending<bool> seen, bool withRepair) {
    co_await seen;
    if (withRepair) co_return PurelyRefreshAssetPackBundle();
    AssetPackConfig::ForgetCatalog();
    TenvoEngine::GameSceneController::ReloadGame();
}

void TellOfBrokenAssets(const Engine::AssetFiles::Failure& failure) {
    const bool isOutdated = failure.What == Kind::NotThere, isBroken = isOutdated || failure.What == Kind::Broken;
    MendAfter(AlertController::ShowBasicAlert(TitleFor(failure), SentenceFor(failure),
                                              isOutdated ? AlertType::Normal : AlertType::Error),
              isBroken);
}

void TellOfBrokenScene() {
    MendAfter(AlertController::ShowBasicAlert(LocalizationString::ErrorLoadingSceneAsset(),
                                              "Scene assets are corrupted.", AlertType::Error),
              true);
}

void TellOfFullDisk() {
    static std::optional<Engine::Pending<bool>> seen;
    if (seen && !seen->IsGivenUp()) return;  // another scene may have hidden it
    seen = AlertController::ShowBasicAlert("Oops!", SentenceFor({Kind::NoRoom, ""}), AlertType::Error);
}

void ErrorLoadingAsset(const Engine::AssetFiles::Failure& failure) {
    constexpr int patience = 2;
    if (failure.What == Kind::NoRoom) return TellOfFullDisk();
    if (failure.What == Kind::NoAnswer) return;  // whoever needs the file asks again
    if (++brokenAssets > patience) TellOfBrokenAssets(failure);
}

// ---- Repair ----

static Routine RepairIf(Engine::Pending<bool> wanted) {
    if (co_await wanted) PurelyRefreshAssetPackBundle();
}

void FixBundleCorruption() {
    RepairIf(AlertController::ShowBinaryDismissOptionAlert(
        [](TenvoEngine::SimpleAlert& alert) {
            AddTitleElement(alert, Translate("<color=#FF0000>Fix Corrupted Asset Cache</color>"));
            AddDescriptionElement(alert,
                                  Translate("This will check and fix corrupted asset cache. Do you want to proceed?"));
        },
        AlertType::Normal, "Confirm", "No"));
}

void PurelyRefreshAssetPackBundle() {
    TenvoEngine::MenuPanelController::CloseAllMenuPanels();
    AlertController::HideAllAlerts();
    LoadGameScene("AssetCorruptionFixScene");
}

void AssetCorruptionFixSceneController::Show(int percent) {
    percentText->SetText(std::to_string(percent) + "%");
    barFill->SetFillPercentage(static_cast<float>(percent) / 100);
}

// Slow enough to be read.
Routine AssetCorruptionFixSceneController::ScheduleToPurelyRefreshAssetPackBundle() {
    Show(0);
    co_await Engine::Wait(1);
    Show(25);
    co_await Engine::NextFrame();
    AssetPackConfig::ForgetCatalog();
    Show(50);
    co_await Engine::NextFrame();
    AssetPackConfig::ClearCache();
    Show(75);
    co_await Engine::Wait(0.5);
    Show(100);
    co_await Engine::Wait(0.5);
    ConnectionController::Instance()->Restart();
}

}  // namespace Orvane2
