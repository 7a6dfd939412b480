#include "Orvane2/Shops/BankPanel.h"

#include <algorithm>

#include "Core/Format.h"
#include "Orvane2/Accounts/AccountPanels.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/ShopOperations.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Shops/VipPanel.h"
#include "SharedModel/Helpers/IapRecommendationSystem.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/VipDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Routine;
using SharedModel::ParseObject, SharedModel::PromotionDesign, SharedModel::Translate;
using TenvoEngine::AlertController, TenvoEngine::GameSceneController, TenvoEngine::SimpleAlert;

DESCRIBE_COMPONENT(BankBundleCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(bundleTitle, bonusTitle, priceTxt, bundlePicture, bundlePictures, rewardViewController)
END

DESCRIBE_COMPONENT(BankBundleScrollController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(BankMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(bundles, loadingPanelUi, emptyUi, forceRegisterIAPButton)
    ACTION(VipButtonClicked)
    ACTION(OpenRegisterPanel)
END

// Whoever has an account beyond this device keeps what was bought.
static bool IsRegistered() { return !Player().GetTenvoId().IsNullOrEmpty() || Player().CanAccessMissionAccounts(); }

static ParseObject ExtraOf(const BankBundle& bundle) {
    ParseObject extra;
    Player().TryBonusIapReward(bundle.Bonus, ParseObject::Parse(bundle.Pack->RewardString), extra);
    return extra;
}
static ParseObject RewardOf(const BankBundle& bundle) {
    return ParseObject::Parse(bundle.Pack->RewardString) + ExtraOf(bundle);
}

// ---- The packs ----

void BankBundleCellController::UpdateUi(const BankBundle& bundle, int) {
    const std::string& name = bundle.Pack->Name.Value();
    bundleTitle->SetText(Core::FormatText(Translate("{0} Pack"), name));
    const std::string* const picture = bundlePictures.Find(name);
    bundlePicture->Object().SetActive(picture);
    if (picture) bundlePicture->SetPicture(*picture);
    bonusTitle->SetText(bundle.Bonus ? Translate(bundle.Bonus->Name) : "");
    priceTxt->SetText(Translate("Free"));
    rewardViewController->UpdateItemUsingParseObject(ParseObject::Parse(bundle.Pack->RewardString), ExtraOf(bundle));
}

void BankBundleScrollController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    GenericBasicDataDrivenController::CellClicked(cell);
    Object().GetInParents<BankMenuPanel>()->Purchase(dynamic_cast<BankBundleCellController&>(cell).Data());
}

void BankMenuPanel::OnStart() {
    ShowBundles();
    forceRegisterIAPButton->Object().SetActive(FeatureManager::Flags.EnableForceRegisterForIAP && !IsRegistered());
}

void BankMenuPanel::ShowBundles() {
    const SharedModel::Ship& ship = PlayersShip();
    std::vector<BankBundle> offered;
    for (const auto& [pack, bonus] : SharedModel::IapRecommendationSystem::RecommendBonuses(
             PromotionDesign::IapDesigns(), PromotionDesign::BonusDesigns(), ship))
        if (ship.CheckRequirementString(pack->RequirementString.Value())) offered.push_back({pack, bonus});
    std::ranges::stable_sort(offered, {}, [](const BankBundle& bundle) { return bundle.Pack->OrderIndex; });
    emptyUi->SetActive(offered.empty());
    bundles->Object().SetActive(!offered.empty());
    bundles->UpdateData(std::move(offered));
}

// ---- Purchases ----

Routine BankMenuPanel::Purchase(BankBundle bundle) {
    TenvoEngine::Theme::PlaySound("RoomSelection");
    const bool isSure = co_await AlertController::Ask([&](SimpleAlert& alert) {
        AddTitleElement(alert, Core::FormatText(Translate("{0} pack"), bundle.Pack->Name));
        AddDescriptionElement(alert, Translate("Are you sure you want to purchase this pack?"));
        AddCostRewardElement(alert, Translate("Receive items:") + " ", ParseObject::Parse(bundle.Pack->RewardString));
        AddDismissActionElement(alert, Translate("Cancel"));
        AddOptionActionElement(alert, Translate("Free"));
    });
    if (!isSure) co_return;
    if (IsRegistered()) {
        Pay(bundle);
        co_return;
    }
    AlertController::ShowOptionAlert([&](SimpleAlert& alert) {
        AddTitleElement(alert, ColorHelper::ColorString(Translate("Alert"), *Engine::Color::Parse("Coral")));
        AddDescriptionElement(
            alert, Translate("You are purchasing consumable soft currency linked to your ship. We strongly recommend "
                             "you register your account before making the purchase. This allows you to login to your "
                             "account in the future on different devices or if the game is reinstalled."));
        const auto pay = [panel = Engine::Handle<BankMenuPanel>(this), bundle] {
            if (panel) panel->Pay(bundle);
        };
        if (!FeatureManager::Flags.EnableForceRegisterForIAP) AddDismissActionElement(alert, Translate("Skip"), pay);
        AddOptionActionElement(alert, Translate("Register"), [&alert, pay] {
            alert.DismissAlert();
            GameSceneController::CurrentUIController()->OpenMenuPanel<AccountRegistrationPanel>(
                [&](AccountRegistrationPanel& panel) {
                    panel.SetCanRegister(true);
                    panel.OnAccountRegisteredSuccessfully = pay;
                },
                true);
        });
    });
}

Routine BankMenuPanel::Pay(BankBundle bundle) {
    const int pointsBefore = Player().PurchaseRewardPoints;
    const SharedModel::VipDesign* const tierBefore = Player().CurrentVipDesign();
    const bool wasVip = Player().IsVip();
    const ParseObject received = RewardOf(bundle);
    loadingPanelUi->SetActive(true);
    const auto answer = co_await PurchasePack(bundle.Pack->Id);
    loadingPanelUi->SetActive(false);
    if (!answer.IsSuccess) co_return;
    ShowBundles();
    co_await ShowRewardDisplayAlert(bundle.Pack->Name, received);
    if (!wasVip && Player().IsVip()) co_await ShowVIPWelcomeAlert();
    if (Player().CurrentVipDesign() != tierBefore)
        VipProgressMenuPanel::ShowVipProgressMenuPanel(pointsBefore, Player().PurchaseRewardPoints);
}

void BankMenuPanel::OpenRegisterPanel() {
    GameSceneController::CurrentUIController()->OpenMenuPanel<AccountRegistrationPanel>(
        [this](AccountRegistrationPanel& panel) {
            panel.SetCanRegister(true);
            panel.OnAccountRegisteredSuccessfully = [button = forceRegisterIAPButton] {
                if (button) button->Object().SetActive(false);
            };
        },
        true);
}

void BankMenuPanel::VipButtonClicked() {
    VipProgressMenuPanel::ShowVipProgressMenuPanel(Player().PurchaseRewardPoints, Player().PurchaseRewardPoints);
}

void OpenBankMenuPanel() { GameSceneController::CurrentUIController()->OpenMenuPanel<BankMenuPanel>(); }

}  // namespace Orvane2
