#pragma once
#include "Orvane2/Items/ItemCards.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

// Packs of korrin and things. In a store they would cost money; here one is free each day.
namespace SharedModel {
struct PromotionDesign;
}

namespace Orvane2 {

struct BankBundle {
    const SharedModel::PromotionDesign* Pack = nullptr;
    const SharedModel::PromotionDesign* Bonus = nullptr;  // null where nothing comes on top
};

class BankBundleCellController : public TenvoEngine::GenericBasicDataDrivenCellController<BankBundle> {
public:
    Engine::Handle<Engine::Label> bundleTitle, bonusTitle, priceTxt;
    Engine::Handle<Engine::Image> bundlePicture;
    Core::OrderedMap<std::string, std::string> bundlePictures;  // by the names of the packs
    Engine::Handle<ItemRewardViewController> rewardViewController;
    COMPONENT

protected:
    void UpdateUi(const BankBundle& bundle, int) override;
};

class BankBundleScrollController : public TenvoEngine::GenericBasicDataDrivenController<BankBundle> {
public:
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

class BankMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "BankMenuPanel";
    Engine::Handle<BankBundleScrollController> bundles;
    Engine::Handle<Engine::Object> loadingPanelUi;  // while the server decides
    Engine::Handle<Engine::Object> emptyUi;         // tells when to come back
    Engine::Handle<Engine::Button> forceRegisterIAPButton;

    Engine::Routine Purchase(BankBundle bundle);  // asks first
    void VipButtonClicked();
    void OpenRegisterPanel();
    void OnStart() override;
    COMPONENT

private:
    void ShowBundles();
    Engine::Routine Pay(BankBundle bundle);
};

}  // namespace Orvane2
