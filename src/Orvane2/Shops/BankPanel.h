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
    bool operator==(const BankBundle&) const = default;
};

// One of them on the counter. The one that is chosen is lit.
class BankBundleCellController : public TenvoEngine::GenericBasicDataDrivenCellController<BankBundle> {
public:
    Engine::Handle<Engine::Image> bundlePicture;
    Engine::Handle<Engine::Object> shine;
    Core::OrderedMap<std::string, std::string> bundlePictures;  // by the names of the packs
    COMPONENT

protected:
    void UpdateUi(const BankBundle& bundle, int) override;
    void EnableSelectionUi(bool selected) override;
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
    Engine::Handle<Engine::Label> bundleTitle, bonusTitle;
    Engine::Handle<ItemRewardViewController> rewardViewController;
    Engine::Handle<Engine::Object> offerUi, emptyUi;  // what can be taken; when to come back
    Engine::Handle<Engine::Label> nextOne;
    Engine::Handle<Engine::Object> loadingPanelUi;  // while the server decides
    Engine::Handle<Engine::Button> forceRegisterIAPButton;

    void ShowChosen();
    void AskToTake();  // whoever has tapped a pack
    void Take();
    void VipButtonClicked();
    void OpenRegisterPanel();
    void OnStart() override;
    COMPONENT

private:
    void ShowBundles();
    Engine::Routine FollowTheTime();
    void PurchaseStart(BankBundle bundle);
    void Register(std::function<void()> registered);
    static Engine::Routine Pay(BankBundle bundle);
};

}  // namespace Orvane2
