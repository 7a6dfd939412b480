#pragma once
#include <span>

#include "Engine/Render/Painter.h"

// Pictures that are found by a rule of their own; those of faces wait for the stories.
namespace SharedModel {
struct AbilityDesign;
struct Asset;
struct CharacterTraitDesign;
enum class EmotionAnimationType : int;
}  // namespace SharedModel

namespace Orvane2 {

namespace SpriteHelper {

bool GetSpriteEmpty(const Engine::Sprite& sprite);  // nothing of it can be seen

// ---- Named, but read by nobody ----
int GetIDFromSpriteName(std::string_view prefix, std::string_view spriteName);        // 12 for "flag12"; -1 for others
std::shared_ptr<Engine::Sprite> GetSprite(std::shared_ptr<Engine::Texture> texture);  // all of it

}  // namespace SpriteHelper

// The face for an emotion among a figure's skins, or else its idle one, or any; null for no emotion.
const std::string* GetEmotionSkin(std::span<const std::string> skins, SharedModel::EmotionAnimationType emotion);

const SharedModel::Asset* GetAbilityIcon(const SharedModel::AbilityDesign& ability);
// The picture of something to wear; absent where it has none.
Core::Text TryGetIcon(const SharedModel::CharacterTraitDesign& trait);
Core::Text TryGetIconByTraitId(std::optional<int> traitDesignId);

}  // namespace Orvane2
