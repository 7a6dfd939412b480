#include "Orvane2/Widgets/AssetViews.h"

#include <fmt/format.h>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Orvane2/Assets/AssetPackConfig.h"
#include "Orvane2/Assets/AssetPackController.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

using SharedModel::AssetType, SharedModel::DateTimeHelper, SharedModel::Translate;

DESCRIBE_COMPONENT(AssetEntity, Engine::Component)
    MEMBERS(assetImage)
END

DESCRIBE_COMPONENT(AssetLoadingIndicatorView, Engine::Component)
    MEMBERS(AssetKey, loadingProgressText)
END

DESCRIBE_COMPONENT(TimeStampView, Engine::Component)
    MEMBERS(timeText)
END

DESCRIBE_COMPONENT(BannerView, Engine::Component)
    MEMBERS(bannerBackground)
END

DESCRIBE_COMPONENT(UiSelection, Engine::Component)
    MEMBERS(iconSelected, quantityText, capacityText)
END

DESCRIBE_COMPONENT(VersionTextHelper, Engine::Component)
    MEMBERS(versionText, assetVersionText, curEnvironmentText)
END

// ---- Times ----

void TimeStampView::UpdateUI(SharedModel::DateTime date, TimeStampViewType viewType) {
    constexpr int lastYear = 2200;  // what lies beyond was never set
    if (date.Year() > lastYear) {
        Core::LogWarning(fmt::format("TimeStampView.UpdateUI() - Invalid date time: {} - {} - {} with > 200 years",
                                     DateTimeHelper::ToUtcString(date), Core::EnumName(viewType), Object().Name));
        return Object().SetActive(false);
    }
    const std::string time = date.ToLocal().ToString("HH:mm");
    switch (viewType) {
        case TimeStampViewType::None: return UpdateUIWithString(time);
        case TimeStampViewType::StartIn: return UpdateUIWithString(Core::FormatText(Translate("Starts in {0}"), time));
        case TimeStampViewType::EndIn:
        case TimeStampViewType::Past: _told = {date, viewType}, OnEnable();
    }
}

void TimeStampView::UpdateUIWithString(std::string text) {
    _aging.Stop();
    _told.reset();
    timeText->SetText(std::move(text));
}

// Time has passed while it was out of sight.
void TimeStampView::OnEnable() {
    _aging.Stop();
    if (_told) _aging = _told->second == TimeStampViewType::Past ? Age(_told->first) : CountDown(_told->first);
}

Engine::Routine TimeStampView::Age(SharedModel::DateTime date) {
    constexpr double minute = 60;
    for (;; co_await Engine::Wait(minute))
        timeText->SetText(SharedModel::SharedManager::ConvertTimeToChatDateString(
            Core::ClampToInt32(-DateTimeHelper::ToSeconds(date)), true));
}

Engine::Routine TimeStampView::CountDown(SharedModel::DateTime end) {
    for (; DateTimeHelper::ToSeconds(end) > 0; co_await Engine::Wait(1))
        timeText->SetText(Core::FormatText(Translate("Ends in {0}"), DateTimeHelper::ToReadableDateString(end)));
    timeText->SetText(Translate("Ended"));
}

void TimeStampView::UpdateRemainTime(double seconds) {
    UpdateUIWithString(DateTimeHelper::ToReadableDateString(seconds));
}

// ---- UiSelection ----

void UiSelection::Show(Core::Text picture, bool nativeSize) {
    if (!_iconSelectedDefaultSprite) _iconSelectedDefaultSprite = iconSelected->Picture();
    iconSelected->Object().SetActive(true);
    iconSelected->SetPicture(std::move(picture));
    if (nativeSize) iconSelected->SetNativeSize();
}

void UiSelection::ResetIconSprite() { Show(_iconSelectedDefaultSprite.value_or(iconSelected->Picture()), false); }

void UiSelection::UpdateUiWithAsset(std::optional<int> assetId, bool nativeSize) {
    if (assetId) Show(PictureOf(Asset::FindById(*assetId)), nativeSize);
    else ResetIconSprite();
}

void UiSelection::UpdateQuantity(int quantity) {
    const std::string text = std::to_string(quantity);
    quantityText->SetText(quantity < 1 ? "<color=Coral>" + text + "</color>" : text);
}

void UiSelection::UpdateCapacity(int capacity) {
    capacityText->SetText(capacity < 1 ? "" : "/" + std::to_string(capacity));
}

void UiSelection::UpdateQuantityAndCapacity(int quantity, int capacity) {
    UpdateQuantity(quantity);
    UpdateCapacity(capacity);
}

// ---- Versions ----

void VersionTextHelper::UpdateUI() {
    versionText->SetText(fmt::format("{}{}.{}", Translate("versionSymbol"), VERSION, BUILD_NUMBER));
    assetVersionText->SetText(Translate("Asset") + ": " + AssetPackConfig::AssetPackBundleVersion());
    curEnvironmentText->SetText("Env: " + std::string(Core::EnumName(Configuration::CurrentServer())));
}

// ---- Named, but read by nobody ----

void UiSelection::ClearQuantity() {
    quantityText->SetText("");
    capacityText->SetText("");
}

void AssetEntity::LoadAsset(const Asset* asset) {
    Clean();
    const AssetType type = asset ? asset->AssetType : AssetType::None;
    assetImage->Object().SetActive(type == AssetType::Sprite);
    if (type == AssetType::Sprite) Orvane2::LoadAsset(*assetImage, asset, true);
    if (type == AssetType::EngineModel) _loading = ShowModel(asset);
}

Engine::Routine AssetEntity::ShowModel(const Asset* asset) {
    const std::shared_ptr<Model> model = co_await LoadAssetByAssetDesign<Model>(asset);
    Engine::Object& shown = PlaceIn(Object(), *model);
    shown.SetLayer(Object().Layer());
    _assetModel = &shown;
}

void AssetEntity::Clean() {
    _loading.Stop();
    if (_assetModel) _assetModel->Destroy();
}

void AssetLoadingIndicatorView::OnWake() {
    if (AssetPackController* const loader = AssetPackController::Instance())
        _progress = {loader->OnDownLoadAssetProgress, [this](const AssetPackController::Download& download) {
                         if (download.Megabytes > 0)
                             UpdateProgress(static_cast<float>(100 * download.MegabytesDone / download.Megabytes));
                     }};
}

void AssetLoadingIndicatorView::UpdateProgress(float percent) {
    loadingProgressText->SetText(fmt::format("{}%", Core::RoundHalfEven(percent)));
}

}  // namespace Orvane2
