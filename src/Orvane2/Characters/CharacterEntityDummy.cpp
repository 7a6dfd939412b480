#include "Orvane2/Characters/CharacterEntityDummy.h"

#include <algorithm>

#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterController.h"
#include "SharedModel/Models/Character/Character.h"

namespace Orvane2 {

using Engine::Vector4;

DESCRIBE_COMPONENT(CharacterEntityDummy, CharacterEntityBase)
    MEMBERS(delayRing)
END

// The copy has a record of its own, so that it changes with nobody.
CharacterEntityDummy& CharacterEntityDummy::Of(const CharacterEntityBase& original, Engine::Object& parent) {
    const auto record = std::make_shared<SharedModel::Character>();
    record->CharacterDesignId = original.CharacterModel()->CharacterDesignId;
    record->CharacterLookJson =
        std::make_shared<SharedModel::CharacterLookJson>(original.CharacterAtlasController()->CharacterLook());
    auto& copy = dynamic_cast<CharacterEntityDummy&>(
        CharacterController::InitCharacter(CharacterEntityType::DummyCharacter, record, parent));
    copy.UpdateCharacterFacing(original.IsFacingLeft());
    return copy;
}

void CharacterEntityDummy::ShowPathEffect(bool isShown) {
    auto& figure = *_atlas->Object().Get<Engine::StageGraphic>();
    figure.SetShader("Effects");
    figure.SetValue("_StrongTintTint", {0, 1, 1, 1});
    for (const char* const effect : {"_StrongTintFade", "_HologramFade"}) figure.SetValue(effect, Vector4(isShown));
}

CharacterEntityDummy& CharacterEntityDummy::LeaveBehind(const CharacterEntityBase& original) {
    constexpr double Pause = 1, Dissolving = 0.5;
    CharacterEntityDummy& copy = Of(original, *original.Object().Parent());
    copy.Object().SetPosition(original.Object().Placement().Position);
    copy.StopAllAnimations();
    auto& figure = *copy._atlas->Object().Get<Engine::StageGraphic>();
    figure.SetShader("Effects");
    figure.SetValue("_GlitchFade", Vector4(1));
    figure.SetValue("_FullGlowDissolveEdgeColor", {0.69f, 7.38f, 11.98f, 0});
    Engine::Tween::Value(
        1, 0, Dissolving, [&figure](float left) { figure.SetValue("_FullGlowDissolveFade", Vector4(left)); },
        &copy.Object())
        .Delay(Pause)
        .OnComplete([object = Engine::Handle<Engine::Object>(&copy.Object())] { object->Destroy(); });
    return copy;
}

// ---- The ring ----

void CharacterEntityDummy::StartDelayAction() {
    _elapsedUnconfirmed = 0;
    ConfirmedTimeRemaining.reset();
    delayRing->Object().SetActive(true);
    delayRing->SetValue("_Arc2", Vector4(0));
}

void CharacterEntityDummy::DelayActionUpdate(float elapsed) {
    if (!ConfirmedTimeRemaining) _elapsedUnconfirmed = elapsed;
    const float total =
        ConfirmedTimeRemaining ? _elapsedUnconfirmed + *ConfirmedTimeRemaining : AnimationTime.value_or(0);
    delayRing->SetValue("_Arc2", Vector4(total > 0 ? 360 * std::min(elapsed / total, 1.0f) : 360));
}

}  // namespace Orvane2
