#pragma once
#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Battle/EndAnimation.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Widgets/DropdownController.h"
#include "Orvane2/Widgets/RarityUIController.h"

// What a battle brought: to the crew, into the hold, and to boast of.
namespace Orvane2 {

// What a side gains or loses by the result; a draw changes nothing.
SharedModel::ParseObject SpoilsOf(const SharedModel::BattleShip& side, ResultPanelType result);

// One of the crew, who comes in and learns from what happened.
class BattleResultCharacterCell : public Engine::Component {
public:
    Engine::Handle<CharacterEntityUI> characterEntity;
    Engine::Handle<Engine::CanvasGroup> characterAlphaCanvasGroup;
    Engine::Handle<Engine::Label> levelText;
    Engine::Handle<Engine::Image> barFillCurrentXP, barFillGainedXP;  // the first one lies over the other
    Engine::Handle<Engine::Object> levelUpReady;
    Engine::Handle<RarityUIController> rarityUIController;  // of those who live

    void AssignCharacter(const std::shared_ptr<SharedModel::Character>& character, bool isAlive);
    void AssignEnterAnimation(ResultsAnimationController& step, double startTime, ResultPanelType result);
    void AssignXpGain(ResultsAnimationController& step, double startTime, int xpGain);
    COMPONENT

private:
    void Pose(ResultPanelType result);
    bool _isAlive = true;
};

// All of them, as large as there is room for.
class BattleCharacterScrollPanelController : public Engine::Component {
public:
    Engine::Handle<Engine::GridLayout> cells;
    Engine::Handle<Engine::Object> benches;  // one for each line
    Engine::TemplateLink characterCellTemplate;
    Engine::Handle<Engine::CanvasGroup> xpLabel;

    // Those who fell learn only where the rules of the battle say so.
    using People = std::vector<std::shared_ptr<SharedModel::Character>>;
    void DisplayCharacters(const People& alive, const People& dead, ResultPanelType result, int xpGain,
                           bool addXpToDead, ResultsAnimationController& step);
    void OnRectangleChanged() override;
    COMPONENT
};

// Something won, in its wrapping, or something lost.
class BattleEndResourceCell : public Engine::Component {
public:
    Engine::Handle<Engine::Object> card, showDisplay, hidingDisplay;
    Engine::Handle<ResourceCostUIRarity> resource;
    Engine::Handle<Engine::CanvasGroup> flashCanvasGroup;

    void UpdateCellRewardDisplay(const SharedModel::ICostReward& reward, bool negativeQuantity);
    void ShowHidingDisplay(bool show);
    void VictoryRevealAnimation(ResultsAnimationController& step, double startTime);
    COMPONENT
};

class BattleEndResourceCellController : public Engine::Component {
public:
    Engine::TemplateLink cellTemplate;
    void DisplayEndResources(const SharedModel::ParseObject& resources, ResultPanelType result,
                             ResultsAnimationController& step);
    void CountUpToDouble();  // all but what people learned and the trophies
    COMPONENT

private:
    std::vector<std::pair<Engine::Handle<Engine::Label>, int>> _goods;
};

// How quickly a battle was won: a star for every milestone that was not reached yet. Beside them, whether it was one of
// several victories in a row.
class EndTimeRankingController : public Engine::Component {
public:
    Engine::Handle<Engine::Label> timeCounter, winStreak;
    Engine::Handle<CharacterStarsController> stars;
    std::vector<int> timeElapsedMilestones;  // seconds, one for each star
    void AssignRanking(int timeElapsed, ResultsAnimationController& step);
    void UpdateWinStreak(int wins);
    COMPONENT
};

}  // namespace Orvane2
