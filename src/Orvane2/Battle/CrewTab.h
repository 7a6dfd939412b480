#pragma once
#include "Core/Event.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Template.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Widgets/RingBar.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace Orvane2 {

class BattleTargetCellController;
class CharacterEntityShipBattle;

// Also the numbers of its looks.
ENUM(CharacterAbilityUIState, Useable = 0, Recharging = 1, Unusable = 2, Inactive = 3)

// The special power of somebody of the crew: a button while they are picked, else a small sign on their cell.
class CharacterAbilityUIController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> button;
    Engine::Handle<Engine::Image> abilityFrameIcon, sign;  // the latter can be missing
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> abilityUIStateController;
    Engine::Handle<RingBar> abilityRechargeProgressBar;

    void AssignCharacter(std::shared_ptr<SharedModel::Character> character);
    void Show(bool isPicked);
    CharacterAbilityUIState State() const { return _state; }
    void OnSkillClicked();
    COMPONENT

private:
    CharacterAbilityUIState StateNow() const;
    const char* WhyInVain() const;  // would it be used now, though it is charged; null where it would not
    std::shared_ptr<SharedModel::Character> _character;
    CharacterAbilityUIState _state = CharacterAbilityUIState::Inactive;
};

// Whether somebody on board will soon choke.
bool IsShortOfAir(const SharedModel::Character& character);

// Somebody of the crew: who they are, how they are, and a way to pick and send them.
class BtCharacterCellController : public Engine::Component {
public:
    Engine::Handle<CharacterHead> characterImage;
    Engine::Handle<RingBar> hpProgressGlow;
    Engine::Handle<Engine::Label> hpProgressTxt, characterLevelTxt;
    Engine::Handle<Engine::CanvasGroup> living;  // dimmed for the dead
    Engine::Handle<Engine::Image> trouble;       // why they suffer or stand still, on a plate
    Engine::Handle<BattleTargetCellController> aim;
    Engine::Handle<CharacterAbilityUIController> abilityUIController;
    Engine::Color healthyColor, woundedColor;

    void Show(const std::shared_ptr<SharedModel::Character>& character);
    void Update() override;
    COMPONENT

private:
    void ShowHp();
    void ShowTrouble();
    std::shared_ptr<SharedModel::Character> _character;
    int _shownHp = -1;
    const char* _trouble = nullptr;
};

// Who is picked, above them on the ship, with their special power: one finds them there, small as they are.
class PickedPerson : public Engine::Component {
public:
    Engine::Handle<Engine::Object> place;
    Engine::Handle<CharacterHead> head;
    Engine::Handle<CharacterAbilityUIController> power;

    void OnStart() override;
    void LateUpdate() override;
    COMPONENT

private:
    Engine::Handle<CharacterEntityShipBattle> _person;
    Core::Subscription _picked;
};

// Everybody who came with the player's ship, on pages where they are too many. That of who is picked is shown.
class BtCharacterScrollController : public Engine::Component {
public:
    Engine::TemplateLink cellTemplate;

    void OnStart() override;
    void OnRectangleChanged() override;
    COMPONENT

private:
    void ShowPicked();
    std::vector<Engine::Handle<BtCharacterCellController>> _cells;
    Core::Subscription _picked;
};

// Where there is no room for both, the crew lies in a drawer over the rooms. It follows what the player picks.
class BattleCrewDrawer : public Engine::Component {
public:
    Engine::Handle<Engine::Object> crew, plate, button;  // the button is there on small screens

    void Toggle();
    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    bool _isOpen = false;
    Core::Subscription _picked;
};

}  // namespace Orvane2
