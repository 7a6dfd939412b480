#pragma once
#include "Engine/Figures/SkeletonRenderer.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Models/User/UserTypes.h"

namespace SharedModel {
struct Character;
struct CharacterDesign;
}  // namespace SharedModel

namespace Orvane2 {

struct CharacterAnimationConfig;

// Dresses the figure on its object by the traits of a look, and moves it. Somebody without any trait wears the figure's
// own plain parts.
class CharacterAtlasController : public Engine::Component {
public:
    bool HeadOnly = false;

    void Show(SharedModel::Character& character);
    void ShowLook(SharedModel::Character& character);              // that of its record, which it gets if it has none
    void SetFigureOf(const SharedModel::CharacterDesign& design);  // and its build, one of its tags; before the look
    const SharedModel::CharacterLookJson& CharacterLook() const { return _look; }
    void InitCharacter(const SharedModel::CharacterLookJson& look);
    // Worn over the look until it is removed: the face of the dead.
    void AddOverrideTrait(SharedModel::CharacterTraitType type, int traitId);
    void RemoveOverrideTrait(SharedModel::CharacterTraitType type);

    Engine::Figure& Figure() const;
    void SetOutlineEnable(bool enable);  // a line of light around it, in the world
    void SetEffect(Engine::ShaderProperty effect,
                   float strength);  // one of the shader Effects, in the world; 0 ends it
    void SetSkeletonAnimation(std::string_view name, const CharacterAnimationConfig& config);
    void AddSkeletonAnimation(std::string_view name, const CharacterAnimationConfig& config);  // after the present one
    void SetPace(float speed);  // its steps become as fast as it moves, so that no foot slides
    void StopAnimation(int track) { Figure().AnimationState().SetEmpty(track, 0); }
    bool GetPlayingAnimation(std::string_view name, int track) const;
    float GetCurrentAnimationDuration(int track) const;
    COMPONENT

    // ---- Named, but read by nobody ----
    // No id takes the trait off.
    void UpdateCharacterByTraitDesignId(SharedModel::CharacterTraitType type, std::optional<int> traitId);

private:
    void Dress();
    SharedModel::CharacterLookJson _look, _override;
};

}  // namespace Orvane2
