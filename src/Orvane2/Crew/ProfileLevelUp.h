#pragma once
#include "Orvane2/Crew/ProfileStats.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "TenvoEngine/Widgets/Bars.h"
#include "TenvoEngine/Widgets/Costs.h"

// Experience, and what it brings: at each new level the player chooses one of a few bonuses.
namespace Orvane2 {

// What the next level costs: its gas, less what research saves.
SharedModel::ParseObject LevelUpCost(const SharedModel::Character& character);
// Why there is no next level now, as a player reads it; nothing where there is one.
std::string WhatBlocksLevelUp(const SharedModel::Character& character);

class XPBarController : public Engine::Component {
public:
    Engine::Handle<Engine::Label> levelText, xpValue;
    Engine::Handle<TenvoEngine::BarFill> xpBar;
    Engine::Handle<Engine::Button> levelUpButton;
    Engine::Handle<Engine::Label> blocked;  // in place of the button
    Engine::Handle<TenvoEngine::ResourcesCostUIController> resourceCostController;
    void AssignCharacter(const SharedModel::Character& character);
    COMPONENT
};

// ---- The choice ----

// A stat, or points for the whole ship.
struct StatChoice {
    const SharedModel::CharacterStatDesign* Design = nullptr;
    int Points = 1;
};

class StatSelectionCell : public TenvoEngine::GenericBasicDataDrivenCellController<StatChoice> {
public:
    Engine::Handle<Engine::Label> statTitle, statDescription;
    Engine::Handle<Engine::Image> statIcon;
    Engine::Handle<Engine::Object> frame;
    COMPONENT

protected:
    void UpdateUi(const StatChoice& choice, int index) override;
    void EnableSelectionUi(bool selected) override { frame->SetActive(selected); }
};

class StatSelectionCellController : public TenvoEngine::GenericBasicDataDrivenController<StatChoice> {
public:
    Core::Event<> ChoiceChanged;
    const SharedModel::CharacterStatDesign* CurrentSelectedStatDesign() const;  // null before there is one
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

// While it is open the cost is set aside; leaving gives it back.
class ProfileLevelUpScreen : public Engine::Component {
public:
    Engine::Handle<StatSelectionCellController> statSelectionCellController;
    Engine::Handle<Engine::Label> title, levelUpDescription;
    Engine::Handle<StatsScreen> statsScreen;
    Engine::Handle<Engine::Button> confirmButton;
    std::function<void()> LevelledUp;

    void AssignCharacter(std::shared_ptr<SharedModel::Character> character, const SharedModel::ParseObject& cost);
    Engine::Routine OnConfirmPress();
    void OnWake() override;
    void OnDisable() override;
    COMPONENT

private:
    void ShowChoice();
    void SetCostAside();
    Engine::Routine AwaitAnswer();

    std::shared_ptr<SharedModel::Character> _character;
    SharedModel::ParseObject _cost;
    std::vector<int> _reserved;
    ModelUpdateTracker _changes{*this};
};

}  // namespace Orvane2
