#include "Orvane2/Characters/CharacterEntityDummy.h"

#include "Engine/Stage/Stage.h"
#include "Engine/Tween.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterController.h"
#include "SharedModel/Models/Character/Character.h"
#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using Engine::Vector4;
using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(CharacterEntityDummy, CharacterEntityBase)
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
    figure.SetValue(ShaderController::StrongTintTintColor, {0, 1, 1, 1});
    for (const Engine::ShaderProperty effect : {ShaderController::StrongTintFadeRange, ShaderController::HologramFade})
        figure.SetValue(effect, Vector4(isShown));
}

void CharacterEntityDummy::ShowBlackAndWhite() {
    auto& figure = *_atlas->Object().Get<Engine::StageGraphic>();
    figure.SetValue(ShaderController::SaturationFloat, Vector4(0));
}

CharacterEntityDummy& CharacterEntityDummy::LeaveBehind(const CharacterEntityBase& original) {
    constexpr double Pause = 1, Dissolving = 0.5;
    CharacterEntityDummy& copy = Of(original, *original.Object().Parent());
    copy.Object().SetPosition(original.Object().Placement().Position);
    copy.StopAllAnimations();
    auto& figure = *copy._atlas->Object().Get<Engine::StageGraphic>();
    figure.SetValue(ShaderController::GlitchFade, Vector4(1));
    figure.SetValue(ShaderController::FullGlowDissolveEdgeColorColor, {0.69f, 7.38f, 11.98f, 0});
    Engine::Tween::Value(
        1, 0, Dissolving,
        [&figure](float left) { figure.SetValue(ShaderController::FullGlowDissolveFade, Vector4(left)); },
        &copy.Object())
        .Delay(Pause)
        .OnComplete([object = Engine::Handle<Engine::Object>(&copy.Object())] { object->Destroy(); });
    return copy;
}

}  // namespace Orvane2
