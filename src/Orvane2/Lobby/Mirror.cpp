#include "Orvane2/Lobby/Mirror.h"

#include "Orvane2/Characters/CharacterAtlasController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(MirrorImage, Engine::Component)
    MEMBERS(look, captainsClothes)
END

void MirrorImage::OnStart() {
    auto& figure = *Object().Get<CharacterAtlasController>();
    for (const int id : captainsClothes)
        if (const auto* const trait = SharedModel::CharacterTraitDesign::FindById(id))
            figure.AddOverrideTrait(trait->CharacterTraitType, id);
    figure.InitCharacter(look);
    figure.Figure().AnimationState().Set(0, "Salute_hold", true);
}

void MirrorImage::Show(const SharedModel::CharacterLookJson& own) {
    auto& figure = *Object().Get<CharacterAtlasController>();
    figure.InitCharacter(own);
    if (figure.GetPlayingAnimation("Salute_hold", 0)) figure.Figure().AnimationState().Set(0, "Idle_Stand", true);
}

void MirrorImage::Salute() {
    Engine::AnimationState& moves = Object().Get<CharacterAtlasController>()->Figure().AnimationState();
    moves.Set(0, "Salute", false);
    moves.Add(0, "Idle_Stand", true, 0);
}

}  // namespace Orvane2
