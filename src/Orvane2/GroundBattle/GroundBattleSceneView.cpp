#include "Orvane2/GroundBattle/GroundBattleSceneView.h"

#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/GroundBattle/GroundBattleSceneController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/GroundBattleLogic/GroundBattlePlayer.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using SharedModel::Character, SharedModel::CharacterMovementStatus, SharedModel::GroundBattlePlayer;

// ---- The steps ----

// Whatever goes wrong on the stage, the battle takes its course.
std::optional<float> GroundBattleSceneView::Play() {
    while (!_steps.empty()) {
        const Step step = std::move(_steps.front());
        _steps.pop_front();
        try {
            if (const float pause = step(); pause > 0) return pause;
        } catch (const std::exception& error) {
            Core::LogError(std::string("A view of a battle: ") + error.what());
        }
    }
    for (const auto& [id, actor] : _actors) {
        actor.Shown->ThisActionReloadFrame = actor.Record->ThisActionReloadFrame;
        actor.Shown->FrameToAction = actor.Record->FrameToAction;
        actor.ShowHp(actor.Record->BattleCharacterHp);
    }
    return {};
}

void GroundBattleSceneView::Actor::ShowHp(int hp) const {
    if (std::exchange(Shown->BattleCharacterHp, hp) != hp) Shown->RaiseVersion();
}

template <class Act>
void GroundBattleSceneView::Tell(const Character& character, Act act) {
    _steps.push_back([this, id = character.Id, hp = character.BattleCharacterHp, act = std::move(act)] {
        const Actor* const actor = _actors.Find(id);
        if (!actor || !actor->View) return 0.0f;
        actor->ShowHp(hp);
        if constexpr (std::is_same_v<std::invoke_result_t<Act, CharacterEntityGroundBattle&>, float>)
            return act(*actor->View);
        else return act(*actor->View), 0.0f;
    });
}

// ---- Who is there ----

CharacterEntityGroundBattle* GroundBattleSceneView::GetCharacterEntity(int characterId) const {
    const Actor* const actor = _actors.Find(characterId);
    return actor ? actor->View.TryGet() : nullptr;
}

void GroundBattleSceneView::GenerateCharacter(const GroundBattlePlayer& player) {
    const int waves = static_cast<int>(player.BattleShipDetail->GroundBattleCharacters->size()),
              beaten = waves - static_cast<int>(player.PendingWaveCharacters.size()) - 1;
    _steps.push_back([=, this, &player] {
        BringOnStage(player);
        if (beaten > 0 && &player == &_scene.CurrentEnemyPlayer()) _scene.WaveBeaten(beaten, waves);
        return 0.0f;
    });
}

void GroundBattleSceneView::BringOnStage(const GroundBattlePlayer& player) {
    const bool isOwn = &player == &_scene.CurrentUserPlayer();
    if (!isOwn && &player != &_scene.CurrentEnemyPlayer()) return;
    for (const Character* const record : player.CurrentOnStageCharacters) {
        if (_actors.Contains(record->Id)) continue;
        const auto shown = std::make_shared<Character>();
        shown->CopyFrom(record);
        shown->GroundBattlePlayer = record->GroundBattlePlayer;
        shown->CharacterLayout = record->CharacterLayout;
        shown->Items = record->Items;
        shown->BattleCharacterHp = record->BattleCharacterHp;
        if (isOwn) shown->OwnerShipId = PlayersShip().Id;  // also those whom a fleet has lent
        auto& view = dynamic_cast<CharacterEntityGroundBattle&>(
            CharacterController::InitCharacter(CharacterEntityType::GroundBattleCharacter, shown,
                                               PlaceOf(*record, record->GroundBattlePositionIndex.value_or(0))));
        _actors.Set(record->Id, {record, shown, &view});
    }
    if (isOwn) SelectFirstAlive();
}

// Whoever is where they shall be stands there. What they are told on the way comes before the end of it.
void GroundBattleSceneView::Run(CharacterEntityGroundBattle& view, Engine::Object& place, Engine::Vector3 offset,
                                double time) {
    constexpr float Step = 1;
    const Engine::Vector3 way = place.ToWorld(offset) - view.Object().WorldPosition();
    Engine::Tween move = view.UpdateCharacterGroundBattlePosition(place, true, offset, time);
    const bool isThrownBack = view.CharacterModel()->BattleCharacterHp < 1;  // by the blow that ended it
    if (isThrownBack) return view.UpdateCharacterStateByHp();
    if (glm::length(way) < Step) return view.UpdateCharacterAnimation(StateAnimationType::Idle);
    view.GoOnAfterHit();
    view.UpdateCharacterFacing(way.x < 0);
    view.UpdateCharacterAnimation(StateAnimationType::Run);
    view.CharacterAtlasController()->SetPace(glm::length(way) / static_cast<float>(time));
    move.OnComplete([&view] {
        if (!view.IsRunning()) return;
        view.UpdateCharacterAnimation(StateAnimationType::Idle);
        view.UpdateAttackingFacing();
    });
}

Engine::Object& GroundBattleSceneView::PlaceOf(const Character& record, int positionIndex) const {
    const GroundBattlePlayer& player = *record.GroundBattlePlayer;
    const auto& places =
        &player == &_scene.CurrentUserPlayer() ? _scene.ownCharacterContainers : _scene.enemyCharacterContainers;
    const auto slot = static_cast<size_t>(player.AvailableGBPositions().at(static_cast<size_t>(positionIndex)));
    return *places.at(slot - 1);
}

void GroundBattleSceneView::SelectFirstAlive() const {
    for (const Character* const record : _scene.CurrentUserPlayer().CurrentOnStageCharacters)
        if (record->BattleCharacterHp > 0)
            if (CharacterEntityGroundBattle* const view = GetCharacterEntity(record->Id)) return Selection::Pick(view);
}

// ---- What they do ----

// The battle tells a place in the row; which one that is on the stage depends on how many they are.
float GroundBattleSceneView::UpdateCharacterPosition(const Character& character, int position, float duration) {
    Tell(character, [this, &character, position, duration](CharacterEntityGroundBattle& view) {
        Run(view, PlaceOf(character, position), {0, 0, 0}, duration);
    });
    return duration;
}

float GroundBattleSceneView::UpdateCharacterPosition(const Character& attacker, const Character& target,
                                                     float duration) {
    constexpr float Reach = 10;
    const int position = target.GroundBattlePositionIndex.value_or(0);
    Tell(attacker, [this, &target, position, duration](CharacterEntityGroundBattle& view) {
        const bool isOwn = target.GroundBattlePlayer == &_scene.CurrentUserPlayer();
        Run(view, PlaceOf(target, position), {isOwn ? Reach : -Reach, 0, 0}, duration);
    });
    return duration;
}

// After a blow they go back to their own place, and nobody waits for that.
float GroundBattleSceneView::UpdateCharacterAni(const Character& character, CharacterMovementStatus status) {
    const int position = character.GroundBattlePositionIndex.value_or(0);
    Tell(character, [this, &character, position, status](CharacterEntityGroundBattle& view) {
        if (status == CharacterMovementStatus::Stand) {
            Run(view, PlaceOf(character, position), {0, 0, 0}, _scene.defaultAnimationDuration);
            return 0.0f;
        }
        view.UpdateCharacterAnimation(status);
        const float length = view.CharacterAtlasController()->GetCurrentAnimationDuration(0);
        return _scene.defaultAnimationDuration + length - length * _scene.characterAnimationSpeed;
    });
    return 0;  // the pause follows from the movement, when it is played
}

void GroundBattleSceneView::CharacterFireProjectile(const Character& attacker, const Character& target,
                                                    float flightTime, float delay) {
    Tell(attacker, [this, id = target.Id, flightTime, delay](CharacterEntityGroundBattle& view) {
        if (const CharacterEntityGroundBattle* const victim = GetCharacterEntity(id))
            view.RunCharacterProjectileToTarget(*victim, flightTime, delay);
    });
}

void GroundBattleSceneView::CharacterPlayTakeDamageAnimation(const Character& character, bool rangedAttack,
                                                             SharedModel::CharacterStatType damageType, int damage) {
    Tell(character, [=](CharacterEntityGroundBattle& view) {
        view.UpdateCharacterDamageAnimation(damageType, rangedAttack);
        if (view.CharacterModel()->BattleCharacterHp < 1) return;
        const double points = static_cast<float>(damage) / 100;  // the battle counts hundredths
        view.UpdateDisplayDamage(Core::ShortestDouble(Core::RoundHalfEven(points, 1)));
        view.PlayCharacterFeedback(CharacterEntityGroundBattleFeedbackType::DamageTaken);
    });
}

void GroundBattleSceneView::CharacterDodge(const Character& character) {
    Tell(character, [](CharacterEntityGroundBattle& view) {
        const auto stand = [&view] { view.UpdateCharacterAnimation(StateAnimationType::Idle); };
        view.UpdateState(CharacterState::DodgeCartwheel, {.AnimationLoop = false, .OnComplete = stand});
        view.PlayCharacterFeedback(CharacterEntityGroundBattleFeedbackType::Dodge);
    });
}

void GroundBattleSceneView::UpdateCharacterDead(const Character& character) {
    Tell(character, [this](CharacterEntityGroundBattle& view) {
        view.UpdateCharacterStateByHp();
        view.PlayCharacterFeedback(CharacterEntityGroundBattleFeedbackType::Die);
        if (Selection::Picked() == &view) SelectFirstAlive();  // whoever falls last stays picked
    });
}

}  // namespace Orvane2
