#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Widgets/RarityUIController.h"

namespace SharedModel {
struct Character;
}

namespace Orvane2 {

// The small bar above somebody's head.
class CharacterUIBar : public Engine::Component {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::Label> characterLevel;
    Engine::Handle<Engine::Image> barFillImage;
    Engine::Handle<RarityUIController> rarityUIController;

    void Init(std::shared_ptr<SharedModel::Character> character);
    void UpdateTargetCharacter(std::shared_ptr<SharedModel::Character> character) { _character = std::move(character); }
    virtual void UpdateBarValue();
    COMPONENT

protected:
    std::shared_ptr<SharedModel::Character> _character;
};

enum class BarUIState { XPBar, HealthBar, None };

// At home it shows the experience, and the health of those who are not well.
class MainCharacterUIBar : public CharacterUIBar {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::Image> hpBarFillImage, losingHealthIcon;
    Engine::Handle<Engine::Object> levelUpIndicator;
    float stateTransitionTime = 0.3f;

    Orvane2::BarUIState BarUIState() const { return _state; }
    void SetHealthBarState(Orvane2::BarUIState state, bool animation);
    void SetLosingHealthIconEnable(bool enable, bool animation);  // in place of the level
    void UpdateBarValue() override;
    COMPONENT

private:
    void Show(Engine::Graphic& part, bool isShown, bool animation);
    Orvane2::BarUIState _state = BarUIState::None;
};

// In a battle it shows the hit points, in the colours of friend or foe.
class BattleCharacterUIBar : public CharacterUIBar {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::Label> valueText;
    Engine::Color allyHealthBarColor, enemyHealthBarColor;

    bool IsOfFriend = false;
    void UpdateBarFlip(bool flip);  // where the view is mirrored, its text stays readable
    void UpdateBarValue() override;
    void LateUpdate() override;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    static void MakeRoomForNumbers();
    Engine::Object& Writing() const { return *characterLevel->Object().Parent(); }
};

}  // namespace Orvane2
