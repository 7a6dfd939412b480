#pragma once
#include "SharedModel/Models/ParseObject.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Widgets/Costs.h"

// The questions and messages that only this game has. They are awaited like those of AlertController.
namespace SharedModel {
struct LeagueSeason;
struct ResearchDesign;
}  // namespace SharedModel

namespace Orvane2 {

// What the model tells and asks the player comes up as alerts from now on.
void ShowAlertsOfTheModel();

// ---- Resources ----

// What is missing for a cost. True when the player pays it in korrin, which some of the items allow.
Engine::Operation<bool> ShowNotEnoughResourcesAlert(SharedModel::ParseObject cost, std::string message = "",
                                                    std::vector<int> convertibleItemDesignIds = {});
// True when the player went to the bank.
Engine::Operation<bool> ShowBuyKorrinAlert(int korrinCost, std::string title = "", std::string message = "");
Engine::Operation<bool> ShowFillingResourcesAlert(SharedModel::ParseObject fillingCost,
                                                  SharedModel::ParseObject resource);
// With what it is about below it: a price, or what is lost or comes back.
Engine::Pending<bool> AskAbout(const SharedModel::ParseObject& resources, std::string_view label,
                               std::string_view title, std::string_view description, std::string_view yes = "Confirm",
                               std::string_view no = "Cancel");
// What costs nothing, or brings nothing back, needs no question.
Engine::Operation<bool> ShowConfirmedResources(SharedModel::ParseObject cost, std::string title,
                                               std::string description);
Engine::Operation<bool> ShowCancelWithRefundCost(SharedModel::ParseObject refund, std::string title,
                                                 std::string description);
Engine::Pending<bool> ShowDiscardResourcesAlert(const SharedModel::ParseObject& cost, std::string_view title,
                                                std::string_view description);
Engine::Pending<bool> ShowConfirmIngredient(const SharedModel::ParseObject& cost);
Engine::Pending<bool> ShowRewardCapacityAlert();
void ShowAmmoCapacityReachingLimit();

// A reward with some ceremony; an empty one is not worth it. Answers once the player has seen it.
Engine::Pending<bool> ShowVIPWelcomeAlert();
Engine::Pending<bool> ShowRewardDisplayAlert(std::string_view title, const SharedModel::ParseObject& reward);

// Shows what is in a reward. The menus have the cards for it.
class IRewardCards {
public:
    virtual void ShowReward(const SharedModel::ParseObject& reward) = 0;

protected:
    ~IRewardCards() = default;
};

class RewardDisplayAlert : public TenvoEngine::Alert {
public:
    Engine::Handle<Engine::Label> rewardPanelTitle;
    Engine::Handle<Engine::Object> rewards;  // with its cards
    SharedModel::ParseObject Reward;
    void ShowAlert() override;
    COMPONENT
};

// ---- Others ----

void ShowSettingsPanel();

// What a season of a league asks for and gives. True when the player wants to join it; who is in it already is not
// asked.
Engine::Pending<bool> ShowLeagueJoinAlert(const SharedModel::LeagueSeason& season, bool asks = true);

class ItemBasicGroupViewController;

class LeagueSplashJoinAlert : public TenvoEngine::Alert {
public:
    Engine::Handle<Engine::Label> leagueNameText, leagueSubNameText, leagueSeasonIdText, leagueDateTimeText,
        leagueDescriptionText, joinText;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> matchCostUI, matchRewardCostUIController;
    Engine::Handle<ItemBasicGroupViewController> itemBasicGroupViewController;  // for the first three
    Engine::Handle<Engine::Object> laterButton, sail;                           // which is hoisted
    void Init(const SharedModel::LeagueSeason& season, bool asks);
    void ShowAlert() override;
    void OnJoinButtonClicked() { HideWithAnswer(true); }
    COMPONENT
};

void TellFailure(std::string_view title, std::string_view message);  // in the words of the server
Engine::Pending<bool> ShowSuggestTravelToPlanet(int planetDesignId);
void ShowRequireResearchAlert(const SharedModel::ResearchDesign& research);

// ---- Named, but read by nobody ----
// For testers: answers when the alert has gone, whatever they chose.
Engine::Pending<bool> ShowSwitchServer();
void ShowBadInternetAlert(std::string_view detail);  // the game starts anew afterwards

}  // namespace Orvane2
