#include "Orvane2/Shops/BankPanel.h"

#include <algorithm>

#include "Core/Format.h"
#include "Orvane2/Accounts/AccountPanels.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/ShopOperations.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Shops/VipPanel.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/Expression.h"
#include "SharedModel/Helpers/IapRecommendationSystem.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/VipDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Routine;
using SharedModel::Expression, SharedModel::ParseObject, SharedModel::PromotionDesign, SharedModel::Translate;
using TenvoEngine::AlertController, TenvoEngine::GameSceneController, TenvoEngine::SimpleAlert;

DESCRIBE_COMPONENT(BankBundleCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(bundlePicture, shine, bundlePictures)
END

DESCRIBE_COMPONENT(BankBundleScrollController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(BankMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(bundles, bundleTitle, bonusTitle, rewardViewController, offerUi, emptyUi, nextOne, loadingPanelUi)
    MEMBERS(forceRegisterIAPButton)
    ACTION(Take)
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
    const std::string* const picture = bundlePictures.Find(bundle.Pack->Name.Value());
    bundlePicture->Object().SetActive(picture);
    if (picture) bundlePicture->SetPicture(*picture);
}

void BankBundleCellController::EnableSelectionUi(bool selected) {
    shine->SetActive(selected);
    bundlePicture->SetColor(*Engine::Color::Parse(selected ? "white" : "#6F86BC"));
}

void BankBundleScrollController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    GenericBasicDataDrivenController::CellClicked(cell);
    TenvoEngine::Theme::PlaySound("RoomSelection");
    BankMenuPanel& bank = *Object().GetInParents<BankMenuPanel>();
    bank.ShowChosen();
    bank.AskToTake();
}

static bool isPaying = false;  // also for whoever has left the bank meanwhile, and is back

void BankMenuPanel::OnStart() {
    ShowBundles();
    FollowTheTime();
    loadingPanelUi->SetActive(isPaying);
    forceRegisterIAPButton->Object().SetActive(FeatureManager::Flags.EnableForceRegisterForIAP && !IsRegistered());
}

// To the player, now.
static std::vector<BankBundle> BundlesOnOffer() {
    const SharedModel::Ship& ship = PlayersShip();
    std::vector<BankBundle> offered;
    for (const auto& [pack, bonus] : SharedModel::IapRecommendationSystem::RecommendBonuses(
             PromotionDesign::IapDesigns(), PromotionDesign::BonusDesigns(), ship))
        if (ship.CheckRequirementString(pack->RequirementString.Value())) offered.push_back({pack, bonus});
    std::ranges::stable_sort(offered, {}, [](const BankBundle& bundle) { return bundle.Pack->OrderIndex; });
    return offered;
}

// The packs themselves say how long one waits after the last.
static SharedModel::DateTime NextGift() {
    constexpr std::string_view LastPurchase = SharedModel::CostRewardKeywords::LastPurchaseHours;
    double hours = 0;
    for (const PromotionDesign* const pack : PromotionDesign::IapDesigns())
        for (const auto* const wait : Expression::Parse(pack->RequirementString.Value())->Comparisons(LastPurchase))
            hours = std::max(hours, wait->Inputs[1].Value);
    return Player().LastPurchaseDate.value_or(SharedModel::DateTimeHelper::UtcNow()).AddHours(hours);
}

// The next gift comes, or another device takes this one, also while somebody looks.
Routine BankMenuPanel::FollowTheTime() {
    for (;; co_await Engine::Wait(1)) {
        if (!std::ranges::equal(bundles->CellDatas(), BundlesOnOffer())) ShowBundles();
        nextOne->SetText(Core::FormatText(Translate("The next one is ready in {0}."),
                                          SharedModel::DateTimeHelper::ToReadableDateString(NextGift())));
    }
}

void BankMenuPanel::ShowBundles() {
    std::vector<BankBundle> offered = BundlesOnOffer();
    emptyUi->SetActive(offered.empty());
    offerUi->SetActive(!offered.empty());
    bundles->CurSelectedIndex = 0;
    bundles->UpdateData(std::move(offered));
    ShowChosen();
}

static const BankBundle* ChosenOf(const BankBundleScrollController& bundles) {
    const std::span<const BankBundle> offered = bundles.CellDatas();
    return offered.empty() ? nullptr : &offered[static_cast<size_t>(bundles.CurSelectedIndex)];
}

void BankMenuPanel::ShowChosen() {
    const BankBundle* const chosen = ChosenOf(*bundles);
    if (!chosen) return;
    bundleTitle->SetText(Core::FormatText(Translate("{0} Pack"), Translate(chosen->Pack->Name)));
    bonusTitle->SetText(chosen->Bonus ? Translate(chosen->Bonus->Name) : "");
    rewardViewController->UpdateItemUsingParseObject(ParseObject::Parse(chosen->Pack->RewardString), ExtraOf(*chosen));
}

// ---- Purchases ----

void BankMenuPanel::AskToTake() {
    AlertController::ShowOptionAlert(
        [panel = Engine::Handle<BankMenuPanel>(this), bundle = *ChosenOf(*bundles)](SimpleAlert& alert) {
            AddTitleElement(alert, Core::FormatText(Translate("{0} pack"), Translate(bundle.Pack->Name)));
            AddDescriptionElement(alert, Translate("Are you sure you want to purchase this pack?"));
            AddCostRewardElement(alert, Translate("Receive items:"), ParseObject::Parse(bundle.Pack->RewardString));
            AddDismissActionElement(alert, Translate("Cancel"));
            AddOptionActionElement(alert, Translate("Free"), [panel, bundle, &alert] {
                alert.HideWithAnswer(true);
                if (panel) panel->PurchaseStart(bundle);
            });
        });
}

void BankMenuPanel::Take() {
    if (const BankBundle* const chosen = ChosenOf(*bundles)) PurchaseStart(*chosen);
}

// Whoever has no account beyond this device is advised to get one first; the host may insist on it.
void BankMenuPanel::PurchaseStart(BankBundle bundle) {
    if (isPaying) return;
    const auto pay = [panel = Engine::Handle<BankMenuPanel>(this), bundle] {
        if (panel) Pay(bundle);
    };
    if (IsRegistered()) return pay();
    AlertController::ShowOptionAlert([&](SimpleAlert& alert) {
        AddTitleElement(alert, ColorHelper::ColorString(Translate("Alert"), *Engine::Color::Parse("Coral")));
        AddDescriptionElement(
            alert, Translate("You are purchasing consumable soft currency linked to your ship. We strongly recommend "
                             "you register your account before making the purchase. This allows you to login to your "
                             "account in the future on different devices or if the game is reinstalled."));
        if (!FeatureManager::Flags.EnableForceRegisterForIAP) AddDismissActionElement(alert, Translate("Skip"), pay);
        AddOptionActionElement(alert, Translate("Register"),
                               [panel = Engine::Handle<BankMenuPanel>(this), &alert, pay] {
                                   alert.HideWithAnswer(true);
                                   if (panel) panel->Register(pay);
                               });
    });
}

static Engine::Operation<bool> Purchase(int packId) {
    const Asking asking(isPaying);
    co_return (co_await PurchasePack(packId)).IsSuccess;
}

// Who has left the bank meanwhile sees what they got, too.
Routine BankMenuPanel::Pay(BankBundle bundle) {
    const auto showState = [](bool isBought) {
        auto* const panel = TenvoEngine::MenuPanelController::GetOpenMenuPanelOfType<BankMenuPanel>();
        if (!panel) return;
        panel->loadingPanelUi->SetActive(isPaying);
        if (isBought) panel->ShowBundles();
    };
    const int pointsBefore = Player().PurchaseRewardPoints;
    const SharedModel::VipDesign* const tierBefore = Player().CurrentVipDesign();
    const bool wasVip = Player().IsVip();
    const ParseObject received = RewardOf(bundle);
    Engine::Operation<bool> purchase = Purchase(bundle.Pack->Id);
    showState(false);
    const bool isBought = co_await purchase;
    showState(isBought);
    if (!isBought) co_return;
    co_await ShowRewardDisplayAlert(bundle.Pack->Title, received);
    if (!wasVip && Player().IsVip()) co_await ShowVIPWelcomeAlert();
    if (Player().CurrentVipDesign() != tierBefore)
        VipProgressMenuPanel::ShowVipProgressMenuPanel(pointsBefore, Player().PurchaseRewardPoints);
}

void BankMenuPanel::Register(std::function<void()> registered) {
    GameSceneController::CurrentUIController()->OpenMenuPanel<AccountRegistrationPanel>(
        [&](AccountRegistrationPanel& panel) {
            panel.SetCanRegister(true);
            panel.SetPanelState(AccountPanelState::Registration);
            panel.OnAccountRegisteredSuccessfully = std::move(registered);
        },
        true);
}

void BankMenuPanel::OpenRegisterPanel() {
    Register([button = forceRegisterIAPButton] {
        if (button) button->Object().SetActive(false);
    });
}

void BankMenuPanel::VipButtonClicked() {
    VipProgressMenuPanel::ShowVipProgressMenuPanel(Player().PurchaseRewardPoints, Player().PurchaseRewardPoints);
}

// ---- Named, but read by nobody ----

void OpenBankMenuPanel() { GameSceneController::CurrentUIController()->OpenMenuPanel<BankMenuPanel>(); }

}  // namespace Orvane2
