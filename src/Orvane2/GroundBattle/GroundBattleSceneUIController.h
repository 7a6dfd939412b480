#pragma once
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/GroundBattle/GroundBattleSceneController.h"
#include "Orvane2/Menus/ProfileEquipment.h"

// The display of a battle on the ground.
namespace Orvane2 {

// One of the crew after the battle: on their feet, or carried home.
class GroundBattleCrewResult : public Engine::Component {
public:
    Engine::Handle<CharacterEntityUI> person;
    Engine::Handle<Engine::Label> characterName, xpLabel;
    void Show(std::shared_ptr<SharedModel::Character> character, bool isAlive, int xp);
    COMPONENT
};

// What came of the battle. The last tap leads home, as soon as the server has answered.
class GroundBattleEndScreen : public Engine::Component {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> resultUIStateController;  // by ResultPanelType
    Engine::Handle<Engine::Object> crew;
    Engine::TemplateLink crewTemplate;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> rewards;
    Engine::Handle<Engine::Label> tapToContinueLabel;

    void DisplayEndScreen(ResultPanelType result);
    void OnFinalised(bool isCounted);
    void EndScreenFinalTap();
    COMPONENT

private:
    void CharacterSetup(int xp);
    bool _isFinalised = false, _isLoadingMainScene = false;
};

// The picked crew member: what they are good at, what they wear, and where they are to stand.
class CrewUIController : public Engine::Component {
public:
    Engine::Handle<CharacterEntityUI> person;
    Engine::Handle<Engine::Label> characterNameLabel, characterLevelLabel;
    Engine::Handle<RarityUIController> characterRarityUIController;
    Engine::Handle<StatsScreen> statsScreen;
    Engine::Handle<EquipmentCellController> characterEquipmentController;

    void OnLeftPositionButtonClick();   // back
    void OnRightPositionButtonClick();  // forward
    void OnStart() override;
    COMPONENT

private:
    void UpdateCrewUI();
    std::shared_ptr<SharedModel::Character> _character;
    Core::Subscription _picked;
};

class GroundBattleSceneUIController : public GameScreen {
public:
    Engine::Handle<Engine::CanvasGroup> groundBattleUICanvasGroup, groundBattleResultCanvasGroup;
    Engine::Handle<GroundBattleEndScreen> groundBattleEndScreen;

    static GroundBattleSceneUIController* Instance();  // null in other scenes
    void ShowEndScreen(ResultPanelType result);
    void OnStart() override;
    COMPONENT
};

}  // namespace Orvane2
