#pragma once
#include "Orvane2/Battle/EndScreen.h"
#include "Orvane2/Crew/ProfileEquipment.h"
#include "Orvane2/GroundBattle/GroundBattleSceneController.h"

// The display of a battle on the ground.
namespace Orvane2 {

// The end of the battle, told like that of ships. The last tap leads home, as soon as the server has answered.
class GroundBattleEndScreen : public BattleEndScreen {
public:
    void OnStart() override;
    COMPONENT

protected:
    bool CanLeave() const override { return _isCounted.has_value(); }

private:
    Engine::Routine DisplayEndScreen(ResultPanelType result);
    void ShowSpoils(ResultPanelType result, ResultsAnimationController& crew, ResultsAnimationController& loot);
    std::optional<bool> _isCounted;  // by the server; unknown until it has answered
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

// Tells for a moment that a wave of enemies is beaten, while the next one comes.
class GroundBattleLevelClearScreen : public Engine::Component {
public:
    Engine::Handle<Engine::CanvasGroup> banner;
    Engine::Handle<Engine::Label> text;
    void OnStart() override;
    COMPONENT

private:
    Engine::Tween _visit;
};

class GroundBattleSceneUIController : public GameScreen {
public:
    Engine::Handle<Engine::CanvasGroup> hud;           // everything that can be pressed while they fight
    Engine::Handle<Engine::Object> view;               // the camera's place,
    Engine::Vector3 farPlace{0}, nearPlace{0};         // which is nearer on small screens
    static GroundBattleSceneUIController* Instance();  // null in other scenes
    Engine::Routine OnRetreatClicked();
    void OnRectangleChanged() override;
    COMPONENT
};

}  // namespace Orvane2
