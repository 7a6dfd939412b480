#pragma once
#include "Core/Event.h"
#include "Engine/Canvas/Graphic.h"
#include "Engine/Routine.h"
#include "SharedModel/BaseModel.h"

// Small views of assets, times and versions.
namespace SharedModel {
struct Asset;
}

namespace Orvane2 {

ENUM(TimeStampViewType, None = 0, StartIn = 1, EndIn = 2, Past = 3)

class TimeStampView : public Engine::Component {
public:
    Engine::Handle<Engine::Label> timeText;
    void UpdateUI(SharedModel::DateTime date, TimeStampViewType viewType);
    void UpdateRemainTime(double seconds);
    void UpdateUIWithString(std::string text);
    void OnEnable() override;
    COMPONENT

private:
    Engine::Routine Age(SharedModel::DateTime date);
    Engine::Routine CountDown(SharedModel::DateTime end);
    Engine::Routine _aging;
    std::optional<std::pair<SharedModel::DateTime, TimeStampViewType>> _told;  // of what changes by itself
};

// A slot: what is in it, how much, and how much fits.
class UiSelection : public Engine::Component {
public:
    Engine::Handle<Engine::Image> iconSelected;
    Engine::Handle<Engine::Label> quantityText, capacityText;

    void UpdateUiWithAsset(std::optional<int> assetId, bool nativeSize = false);  // none empties the slot
    void ResetIconSprite();                                                       // to what the template shows
    void UpdateQuantity(int quantity);
    void UpdateCapacity(int capacity);
    void UpdateQuantityAndCapacity(int quantity, int capacity);
    COMPONENT

    // ---- Named, but read by nobody ----
    void UpdateUiWithNonIcon() { iconSelected->Object().SetActive(false); }
    void ClearQuantity();

private:
    void Show(Core::Text picture, bool nativeSize);
    std::optional<Core::Text> _iconSelectedDefaultSprite;
};

// Which game this is, and which server it talks to.
class VersionTextHelper : public Engine::Component {
public:
    Engine::Handle<Engine::Label> versionText, assetVersionText, curEnvironmentText;
    void UpdateUI();
    void OnEnable() override { UpdateUI(); }
    COMPONENT
};

// ---- Named, but read by nobody ----

// Shows an asset as a picture, or as a model that stands below its object.
class AssetEntity : public Engine::Component {
public:
    Engine::Handle<Engine::Image> assetImage;
    void LoadAsset(const SharedModel::Asset* asset);
    void Clean();  // takes the model away
    COMPONENT

private:
    Engine::Routine ShowModel(const SharedModel::Asset* asset);
    Engine::Routine _loading;
    Engine::Handle<Engine::Object> _assetModel;
};

// How much of a download is there.
class AssetLoadingIndicatorView : public Engine::Component {
public:
    std::string AssetKey;
    Engine::Handle<Engine::Label> loadingProgressText;
    void UpdateProgress(float percent);  // from 0 to 100
    void OnWake() override;
    COMPONENT

private:
    Core::Subscription _progress;
};

class BannerView : public Engine::Component {
public:
    Engine::Handle<Engine::Image> bannerBackground;
    COMPONENT
};

}  // namespace Orvane2
