#pragma once
#include <deque>
#include <functional>
#include <optional>

#include "Orvane2/Characters/CharacterEntityGroundBattle.h"
#include "SharedModel/GroundBattleLogic/GroundBattleView.h"

namespace Orvane2 {

class GroundBattleSceneController;

// Plays on the stage what the battle tells. A frame of the battle runs at once, while it takes time to see what happens
// in it: so each thing becomes a step, with what was true at that moment, and all steps are played before the next
// frame. For the same reason people on the stage have records of their own, which follow those of the battle.
class GroundBattleSceneView : public SharedModel::GroundBattleView {
public:
    explicit GroundBattleSceneView(GroundBattleSceneController& scene) : _scene(scene) {}

    // Plays up to the next pause, and tells how long that is. Nothing when all has been shown.
    std::optional<float> Play();
    void Pause(float seconds) {
        _steps.push_back([seconds] { return seconds; });
    }
    void DropSteps() { _steps.clear(); }  // of a battle that the player has left
    CharacterEntityGroundBattle* GetCharacterEntity(int characterId) const;

    void GenerateCharacter(const SharedModel::GroundBattlePlayer& player) override;
    float UpdateCharacterPosition(const SharedModel::Character& character, int position, float duration) override;
    float UpdateCharacterPosition(const SharedModel::Character& attacker, const SharedModel::Character& target,
                                  float duration) override;
    float UpdateCharacterAni(const SharedModel::Character& character,
                             SharedModel::CharacterMovementStatus status) override;
    void CharacterFireProjectile(const SharedModel::Character& attacker, const SharedModel::Character& target,
                                 float flightTime, float delay) override;
    void CharacterPlayTakeDamageAnimation(const SharedModel::Character& character, bool rangedAttack,
                                          SharedModel::CharacterStatType damageType, int damage) override;
    void CharacterDodge(const SharedModel::Character& character) override;
    void UpdateCharacterDead(const SharedModel::Character& character) override;

private:
    struct Actor {
        const SharedModel::Character* Record = nullptr;  // the battle's
        std::shared_ptr<SharedModel::Character> Shown;
        Engine::Handle<CharacterEntityGroundBattle> View;
        void ShowHp(int hp) const;
    };
    using Step = std::function<float()>;  // gives the pause after it
    template <class Act>                  // what the view of somebody does, with a pause or without one
    void Tell(const SharedModel::Character& character, Act act);

    // On their feet, to a place of the stage.
    static void Run(CharacterEntityGroundBattle& view, Engine::Object& place, Engine::Vector3 offset, double time);
    void BringOnStage(const SharedModel::GroundBattlePlayer& player);
    Engine::Object& PlaceOf(const SharedModel::Character& record, int positionIndex) const;
    void SelectFirstAlive() const;

    GroundBattleSceneController& _scene;
    Core::OrderedMap<int, Actor> _actors;  // everybody who came on stage, also the dead
    std::deque<Step> _steps;
};

}  // namespace Orvane2
