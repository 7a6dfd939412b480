#pragma once
#include "Engine/Canvas/Pointer.h"
#include "Engine/Effects/Feedback.h"
#include "Engine/Stage/Sprites.h"
#include "Engine/Tween.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"

namespace Orvane2 {

enum class CharacterEntityGroundBattleFeedbackType { DamageTaken, Die, Dodge };
// What the player can do with them at the moment.
enum class GroundBattleEffectType { Default, CharacterSelect, CharacterOption, CharacterItem };

// Somebody in a battle on the ground. They go from one place of the stage to another; a ring at their feet shows when
// it is their turn.
class CharacterEntityGroundBattle : public CharacterEntityBattle, public Engine::IPointerHandler {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::StageGraphic> characterSelectIcon, characterTargetFrame, characterSelectShadow;
    Engine::Handle<Engine::SpriteRenderer> progressSprite;
    Engine::Handle<Engine::FeedbackPlayer> damageFeedback, dieFeedback, dodgeFeedback;
    Engine::Handle<Engine::Object> projectileSpawnPoint, projectileTargetPoint;
    Engine::TemplateLink projectileTemplate;

    // To a place below another object; the tween ends there.
    Engine::Tween UpdateCharacterGroundBattlePosition(Engine::Object& container, bool animate, Engine::Vector3 offset,
                                                      double duration);
    Engine::Tween RunCharacterProjectileToTarget(const CharacterEntityGroundBattle& target, double flyTime,
                                                 double delay);
    void UpdateDisplayDamage(std::string text);
    void PlayCharacterFeedback(CharacterEntityGroundBattleFeedbackType type);
    void UpdateEffectState(GroundBattleEffectType type);

    void SetSelected(bool selected) override;
    void UpdateCharacterStateByHp() override;
    unsigned HandledActions() const override { return static_cast<unsigned>(Engine::PointerAction::Click); }
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    void Update() override;
    COMPONENT

protected:
    void LoadCharacter() override;

private:
    void ShowProgress(float part);
    Engine::Tween _move;
};

}  // namespace Orvane2
