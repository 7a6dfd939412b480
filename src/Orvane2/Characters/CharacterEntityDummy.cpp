#include "Orvane2/Characters/CharacterEntityDummy.h"

#include "Engine/Stage/Stage.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Effects/ShaderAnimationController.h"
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
    copy.StopAllAnimations();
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
    CharacterEntityDummy& copy = Of(original, *original.Object().Parent());
    copy.Object().SetPosition(original.Object().Placement().Position);
    copy.Object().Get<ShaderAnimationController>()->Run();
    return copy;
}

}  // namespace Orvane2
