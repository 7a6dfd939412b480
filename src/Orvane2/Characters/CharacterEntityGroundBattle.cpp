#include "Orvane2/Characters/CharacterEntityGroundBattle.h"

#include <algorithm>

#include "Engine/Physics/Physics.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/Models/Character/Character.h"
#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using Engine::Color;
namespace FixedIds = SharedModel::FixedIds;
using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(CharacterEntityGroundBattle, CharacterEntityBattle)
    MEMBERS(characterSelectIcon, characterTargetFrame, characterSelectShadow, progressSprite)
    MEMBERS(damageFeedback, dieFeedback, dodgeFeedback)
    MEMBERS(projectileSpawnPoint, projectileTargetPoint, projectileTemplate)
END

void CharacterEntityGroundBattle::LoadCharacter() {
    CharacterEntityBattle::LoadCharacter();
    UpdateEffectState(GroundBattleEffectType::Default);
    UpdateAttackingFacing();
    if (_characterModel->IsOwnedByPlayer()) return;
    for (Engine::FeedbackPlayer* const player : {&*damageFeedback, &*dieFeedback, &*dodgeFeedback})
        if (Engine::Feedback* const knock = player->Find(Engine::FeedbackKind::Move))
            knock->Range.x *= -1, knock->OtherRange.x *= -1;  // the other side is thrown the other way
}

// ---- Their turn ----

void CharacterEntityGroundBattle::ShowProgress(float part) {
    progressSprite->SetValue(ShaderController::SpriteRadialFillArcPoint2, Engine::Vector4(360 * part));
}

void CharacterEntityGroundBattle::Update() {
    if (_characterModel && _characterModel->Side() && IsAlive()) ShowProgress(ActionProgress());
}

void CharacterEntityGroundBattle::UpdateCharacterStateByHp() {
    CharacterEntityBattle::UpdateCharacterStateByHp();
    if (IsAlive()) return;
    Object().Get<Engine::BoxCollider>()->SetEnabled(false);  // a tap reaches whoever stands there next
    ShowProgress(1);
}

// ---- Selection ----

void CharacterEntityGroundBattle::UpdateEffectState(GroundBattleEffectType type) {
    using enum GroundBattleEffectType;
    constexpr Color selected{1, 235 / 255.0f, 4 / 255.0f, 1}, plain{1, 1, 1, 1},
        enemy{0xE0 / 255.0f, 0x02 / 255.0f, 0x54 / 255.0f, 1};
    const auto show = [](Engine::StageGraphic& marker, bool isShown, Color color) {
        marker.Object().SetActive(isShown);
        marker.SetColor(color);
    };
    show(*characterSelectIcon, type != Default, type == CharacterOption ? plain : selected);
    show(*characterTargetFrame, type == CharacterItem, selected);
    show(*characterSelectShadow, type == CharacterSelect, selected);
    const auto showRing = [this](int assetId, Color color) {
        progressSprite->SetColor(color);
        if (const Asset* const ring = Asset::FindById(assetId)) LoadAsset(*progressSprite, ring);
    };
    if (type == CharacterSelect) showRing(FixedIds::GroundBattleRing, selected);
    if (type != Default) return;
    if (_characterModel->IsOwnedByPlayer()) showRing(FixedIds::OwnGroundBattleRing, plain);
    else showRing(FixedIds::GroundBattleRing, enemy);
}

void CharacterEntityGroundBattle::SetSelected(bool selected) {
    CharacterEntityBattle::SetSelected(selected);
    UpdateEffectState(selected ? GroundBattleEffectType::CharacterSelect : GroundBattleEffectType::Default);
}

void CharacterEntityGroundBattle::OnPointer(Engine::PointerAction, Engine::PointerEvent&) {
    if (_characterModel->IsOwnedByPlayer() && Selection::Picked() != this) Selection::Pick(this);
}

// ---- On the stage ----

Engine::Tween CharacterEntityGroundBattle::UpdateCharacterGroundBattlePosition(Engine::Object& container, bool animate,
                                                                               Engine::Vector3 offset,
                                                                               double duration) {
    _move.Stop();  // they may still be on the way back
    Object().SetParent(&container, animate);
    if (animate) return _move = Engine::Tween::Position(Object(), offset, duration).Ease(Engine::Easing::InOut);
    Object().SetPosition({0, 0, 0});
    return {};
}

Engine::Tween CharacterEntityGroundBattle::RunCharacterProjectileToTarget(const CharacterEntityGroundBattle& target,
                                                                          double flyTime, double delay) {
    Engine::Object& projectile = projectileTemplate.TryGet()->Instantiate(Object().Parent());
    projectile.SetActive(false);
    const auto fly = [&projectile, from = projectileSpawnPoint, to = target.projectileTargetPoint](float part) {
        if (from && to) projectile.SetWorldPosition(glm::mix(from->WorldPosition(), to->WorldPosition(), part));
    };
    return Engine::Tween::Value(0, 1, flyTime, fly, &projectile)
        .Delay(delay)
        .Ease(Engine::Easing::Linear)
        .OnStart([&projectile] { projectile.SetActive(true); })
        .OnComplete([&projectile] { projectile.Destroy(); });
}

void CharacterEntityGroundBattle::UpdateDisplayDamage(std::string text) {
    if (Engine::Feedback* const label = damageFeedback->Find(Engine::FeedbackKind::Text)) label->Text = std::move(text);
}

void CharacterEntityGroundBattle::PlayCharacterFeedback(CharacterEntityGroundBattleFeedbackType type) {
    using enum CharacterEntityGroundBattleFeedbackType;
    if (type == Die) damageFeedback->Stop();
    if (type == Dodge && !IsFriend()) return dodgeFeedback->PlayReversed();
    (type == DamageTaken ? damageFeedback : type == Die ? dieFeedback : dodgeFeedback)->Play();
}

}  // namespace Orvane2
