#include "Orvane2/Alerts/GameAlerts.h"

#include "Core/Format.h"
#include "Engine/Schedule.h"
#include "Orvane2/Alerts/Prizes.h"
#include "Orvane2/Helpers/TripHelper.h"
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/KorrinHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using namespace TenvoEngine;
using Engine::Operation, Engine::Pending, Engine::Routine;
using SharedModel::ParseObject, SharedModel::Translate;

DESCRIBE_COMPONENT(RewardDisplayAlert, Alert)
    MEMBERS(rewardPanelTitle, rewards)
END

DESCRIBE_COMPONENT(LeagueSplashJoinAlert, Alert)
    MEMBERS(leagueNameText, leagueSubNameText, leagueSeasonIdText, leagueDateTimeText, leagueDescriptionText,
            matchCostUI, matchRewardCostUIController, itemBasicGroupViewController, laterButton, joinText, sail)
    ACTION(OnJoinButtonClicked)
END

// The first of both that says something.
static std::string Wording(std::string_view own, std::string_view usual) {
    return Translate(own.empty() ? usual : own);
}

// ---- What is missing ----

static std::shared_ptr<SharedModel::Ship> PlayersShip() { return SharedModel::Services().Client->Ship(); }

static int PlayersKorrin() { return PlayersShip() ? PlayersShip()->TotalKorrin() : 0; }

static ParseObject MissingOf(const ParseObject& cost) { return PlayersShip() ? PlayersShip()->MissingFor(cost) : cost; }

static int KorrinFor(const ParseObject& missing) {
    const auto user = SharedModel::Services().Client->User();
    return SharedModel::KorrinHelper::NeedKorrinFor(missing, user ? user->CurrentVipDesign() : nullptr);
}

static ParseObject Korrin(int amount) { return ParseObject().AddKorrin(amount); }

Operation<bool> ShowBuyKorrinAlert(int korrinCost, std::string title, std::string message) {
    const bool goesToBank = co_await AlertController::Ask([&](SimpleAlert& alert) {
        AddTitleElement(alert, Wording(title, "Not enough korrin"));
        AddDescriptionElement(alert,
                              Wording(message, "You don't have enough korrin! Would you like to visit the bank?"));
        AddCostRewardElement(alert, Translate("You need:"), Korrin(korrinCost - PlayersKorrin()));
        AddDismissActionElement(alert, Translate("No"));
        AddOptionActionElement(alert, Translate("Go to Bank"));
    });
    if (goesToBank) {
        if (auto* scene = GameSceneController::CurrentUIController())
            scene->OpenMenuPanel({"BankMenuPanel", "BankMenuPanel"}, [](MenuPanel&) {}, true);
        AlertController::HideAllAlerts();
    }
    co_return goesToBank;
}

// Korrin for resources; where there is too little of it, the way leads to the bank and the answer is no.
static Operation<bool> OfferConversion(std::string title, ParseObject price, ParseObject needed, ParseObject gained) {
    const bool wantsIt = co_await AlertController::Ask([&](SimpleAlert& alert) {
        AddTitleElement(alert, Translate(title));
        AddCostRewardElement(alert, Translate("You need:"), needed);
        AddDescriptionElement(alert, Core::FormatText(Translate("Do you want to convert {0} into {1}?"),
                                                      price.ToString(), gained.ToString()));
        AddDismissActionElement(alert, Translate("Cancel"));
        AddCostRewardActionElement(alert, Translate("Convert"), price);
    });
    const bool canPay = PlayersKorrin() >= price.Korrin();
    if (wantsIt && !canPay) ShowNotEnoughResourcesAlert(price);
    co_return canPay&& wantsIt;
}

Operation<bool> ShowNotEnoughResourcesAlert(ParseObject cost, std::string message,
                                            std::vector<int> convertibleItemDesignIds) {
    if (cost.Korrin() > PlayersKorrin()) {
        co_await ShowBuyKorrinAlert(cost.Korrin());
        co_return false;
    }
    const ParseObject missing = MissingOf(cost);
    if (!convertibleItemDesignIds.empty() && cost.CanConvert(convertibleItemDesignIds))
        co_return co_await OfferConversion("Not Enough Resources", Korrin(KorrinFor(missing)), missing, missing);
    co_await AlertController::Tell([&](SimpleAlert& alert) {
        AddTitleElement(alert, Translate("Not Enough Resources"));
        AddDescriptionElement(alert, Wording(message, "You don't have enough resources to do this!"));
        AddCostRewardElement(alert, Translate("You need:"), missing);
        AddDismissActionElement(alert, Translate("Ok"));
    });
    co_return false;
}

Operation<bool> ShowFillingResourcesAlert(ParseObject fillingCost, ParseObject resource) {
    return OfferConversion("Filling Resources", fillingCost, fillingCost, resource);
}

// ---- What a decision costs or brings ----

Operation<bool> ShowConfirmedResources(ParseObject cost, std::string title, std::string description) {
    if (cost.Quantity() == 0) co_return true;
    co_return co_await Heard(AlertController::Ask([&](SimpleAlert& alert) {
        AddTitleElement(alert, Translate(title));
        AddDescriptionElement(alert, Translate(description));
        AddDismissActionElement(alert, Translate("Cancel"));
        AddCostRewardActionElement(alert, Translate("Confirm"), cost);
    }));
}

Pending<bool> AskAbout(const ParseObject& resources, std::string_view label, std::string_view title,
                       std::string_view description, std::string_view yes, std::string_view no) {
    return AlertController::Ask([&](SimpleAlert& alert) {
        AddTitleElement(alert, Translate(title));
        AddDescriptionElement(alert, Translate(description));
        AddCostRewardElement(alert, Translate(label), resources);
        AddDismissActionElement(alert, Translate(no));
        AddOptionActionElement(alert, Translate(yes));
    });
}

Operation<bool> ShowCancelWithRefundCost(ParseObject refund, std::string title, std::string description) {
    if (refund.Quantity() == 0) co_return true;
    co_return co_await Heard(AskAbout(refund, "Your refund:", title, description, "Continue"));
}

Pending<bool> ShowDiscardResourcesAlert(const ParseObject& cost, std::string_view title, std::string_view description) {
    return AskAbout(cost, "You discard:", title, description);
}

Pending<bool> ShowConfirmIngredient(const ParseObject& cost) {
    return AskAbout(cost, "Including:", "Fabricate Item", "Do you want to use these materials for fabricating item?");
}

Pending<bool> ShowVIPWelcomeAlert() {
    return AlertController::AnswerOf(AlertController::ShowAlert<SimpleAlert>("SimpleAlert", [](SimpleAlert& alert) {
        AddTitleElement(alert, Translate("Thanks for becoming") + " " + Translate("A VIP Member"));
        AddDescriptionElement(
            alert,
            Translate("You will now receive extra gems with your daily prize collection. Income will be permanently "
                      "doubled without ads. Members only items are now available in stores.") +
                "\n\n" + Translate("Thanks for your support and see you on the Leaderboard!"));
        AddDismissActionElement(alert, Translate("Ok"));
    }));
}

Pending<bool> ShowRewardCapacityAlert() {
    return AlertController::ShowBinaryDismissOptionAlert(
        [](SimpleAlert& alert) {
            AddTitleElement(alert, Translate("Collect Reward"));
            AddDescriptionElement(
                alert, Translate("You do not have enough capacity to hold all of this if you collect it and anything "
                                 "excess will be sent to your mail, do you wish to collect anyway?"));
        },
        AlertType::Error, "Yes", "No", false);
}

void ShowAmmoCapacityReachingLimit() {
    AlertController::ShowBasicAlert("Armory Capacity Limit",
                                    "Armory capacity is full, please upgrade your armory to increase capacity.");
}

// ---- Rewards ----

Pending<bool> ShowRewardDisplayAlert(std::string_view title, const ParseObject& reward) {
    if (reward.Quantity() <= 0) return AlertController::AnswerOf(nullptr);
    return AlertController::AnswerOf(
        AlertController::ShowAlert<RewardDisplayAlert>("RewardDisplayAlert", [&](RewardDisplayAlert& alert) {
            alert.rewardPanelTitle->SetText(std::string(title));
            alert.Reward = reward;
        }));
}

void RewardDisplayAlert::ShowAlert() {
    Alert::ShowAlert();
    rewards->Get<IRewardCards>()->ShowReward(Reward);
    Theme::PlaySound("League");
    Engine::Schedule::CallLater(1, [] { Theme::PlaySound("RewardUnlock"); }, {.Owner = &Object()});
}

// ---- Leagues ----

void LeagueSplashJoinAlert::Init(const SharedModel::LeagueSeason& season, bool asks) {
    const SharedModel::LeagueDesign& design = SharedModel::OrBlank(season.LeagueDesign());
    const auto [name, subName] = season.SeparateDisplayName();
    leagueNameText->SetText(name);
    leagueSubNameText->SetText(subName);
    leagueSeasonIdText->SetText("- " + std::to_string(season.Id));
    const double left = (season.EndDate - SharedModel::SharedManager::CurrentTime()).TotalSeconds();
    leagueDateTimeText->SetText(Core::FormatText(
        Translate("End in: {0}"), SharedModel::DateTimeHelper::ToReadableDateString(std::max(left, 0.0))));
    leagueDescriptionText->SetText(design.Description);
    matchCostUI->UpdateUI(design.MatchCostObject(), &ResourcesCostUIConfig::FreeLabelTextConfig);
    matchRewardCostUIController->UpdateUI(ParseObject::Parse(design.BattleRewardBonus));
    itemBasicGroupViewController->UpdateItemGroupViewWithParseObjects(design.FinalPriceObjects());
    laterButton->SetActive(asks);
    joinText->SetText(Translate(asks ? "Join" : "Ok"));
}

void LeagueSplashJoinAlert::ShowAlert() {
    constexpr double hoisting = 0.25;
    Alert::ShowAlert();
    sail->SetScale({1, 0.6f, 1});
    Engine::Tween::Scale(*sail, Engine::Vector3(1), hoisting).Ease(Engine::Easing::StrongOut);
}

Pending<bool> ShowLeagueJoinAlert(const SharedModel::LeagueSeason& season, bool asks) {
    const auto* const alert = AlertController::ShowAlert<LeagueSplashJoinAlert>(
        "LeagueSplashJoinAlert", [&](LeagueSplashJoinAlert& alert) { alert.Init(season, asks); });
    Theme::PlaySound("RewardReveal");
    return AlertController::AnswerOf(alert);
}

// ---- Others ----

void ShowSettingsPanel() { AlertController::ShowAlert<TenvoEngine::AlertEx>("OptionsMenuPanel"); }

void TellFailure(std::string_view title, std::string_view message) {
    AlertController::ShowErrorAlert(title, message.substr(0, message.find("\n\n")));  // without its details
}

Pending<bool> ShowSuggestTravelToPlanet(int planetDesignId) {
    const auto& planet = SharedModel::OrBlank(SharedModel::Planet::FindById(planetDesignId));
    return AskForTravel(planet, "You must be on {0}",
                        Core::FormatText(Translate("Do you want to travel to {0}?"), planet.PlanetName));
}

void ShowRequireResearchAlert(const SharedModel::ResearchDesign& research) {
    AlertController::ShowBasicAlert(
        "Oops", Core::FormatText(Translate("You need to complete research of <color=yellow>{0}</color>"),
                                 research.ResearchName));
}

// ---- The model ----

static Routine Tell(Operation<bool> answer, std::function<void(bool)> done) { done(co_await answer); }

void ShowAlertsOfTheModel() {
    struct ModelAlerts : SharedModel::Alerts {
        void Basic(std::string_view title, std::string_view message) override {
            AlertController::ShowBasicAlert(title, message);
        }
        void Reward(const ParseObject& reward, std::string_view title) override {
            ShowRewardDisplayAlert(title, reward);
        }
        void NotEnoughResources(const ParseObject& cost, const ParseObject&, const std::vector<int>& convertible,
                                std::function<void(bool)> done) override {
            Tell(ShowNotEnoughResourcesAlert(cost, "", convertible), std::move(done));
        }
    };
    SharedModel::Services().Alerts = std::make_shared<ModelAlerts>();
}

// ---- Named, but read by nobody ----

Pending<bool> ShowSwitchServer() {
    return AlertController::Ask([](SimpleAlert& alert) {
        AddTitleElement(alert, Translate("Development target server"));
        AddDescriptionElement(alert, Translate("Do you want to switch to development target server?"));
        for (const auto server : {Configuration::Server::Dev, Configuration::Server::Staging})
            AddOptionActionElement(alert, Core::EnumName(server), [&alert, server] {
                Configuration::SetOverrideConfigServer(server);
                alert.DismissAlert();
            });
    });
}

void ShowBadInternetAlert(std::string_view detail) {
    AlertController::ReloadGameAfter(AlertController::ShowCollapsibleErrorAlert(
        "Bad Internet", "Connect to server failed. Please try again later!", detail));
}

}  // namespace Orvane2
