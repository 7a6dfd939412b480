#include "Orvane2/Helpers/SpriteHelper.h"

#include <algorithm>
#include <cmath>

#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Models/Story/StoryNode.h"

namespace Orvane2 {

using SharedModel::EmotionAnimationType;

const std::string* GetEmotionSkin(std::span<const std::string> skins, EmotionAnimationType emotion) {
    if (skins.empty() || emotion == EmotionAnimationType::None) return nullptr;
    for (const EmotionAnimationType wanted : {emotion, EmotionAnimationType::Idle})
        for (const std::string& skin : skins)
            if (Core::Contains(skin, Core::EnumName(wanted))) return &skin;
    return &skins.front();
}

const SharedModel::Asset* GetAbilityIcon(const SharedModel::AbilityDesign& ability) {
    const auto* const own = SharedModel::Asset::FindById(ability.IconAssetId);
    return own ? own : ConfigAsset<AssetConfig>().AbilitySpriteAsset;
}

Core::Text TryGetIcon(const SharedModel::CharacterTraitDesign& trait) {
    const bool exists = !trait.IconAssetPath.IsNullOrEmpty() && IsAssetExistOrValid(trait.IconAssetPath);
    return exists ? Core::Text(PictureOf(trait.IconAssetPath)) : Core::Text();
}

Core::Text TryGetIconByTraitId(std::optional<int> traitDesignId) {
    const auto* const trait = SharedModel::CharacterTraitDesign::FindById(traitDesignId);
    return trait ? TryGetIcon(*trait) : Core::Text();
}

// Others may share its texture.
bool SpriteHelper::GetSpriteEmpty(const Engine::Sprite& sprite) {
    const Engine::Texture& texture = *sprite.Texture;
    const auto pixel = [](float part, int size) { return std::lround(part * static_cast<float>(size)); };
    const Engine::Rectangle& place = sprite.Uv;
    for (long y = pixel(place.Y, texture.Height); y < pixel(place.Max().y, texture.Height); ++y)
        for (long x = pixel(place.X, texture.Width); x < pixel(place.Max().x, texture.Width); ++x)
            if (texture.Pixels[static_cast<size_t>(y * texture.Width + x) * 4 + 3]) return false;
    return true;
}

// ---- Named, but read by nobody ----

int SpriteHelper::GetIDFromSpriteName(std::string_view prefix, std::string_view spriteName) {
    return spriteName.starts_with(prefix) ? Core::TryParseInt(spriteName.substr(prefix.size())).value_or(-1) : -1;
}

std::shared_ptr<Engine::Sprite> SpriteHelper::GetSprite(std::shared_ptr<Engine::Texture> texture) {
    auto sprite = std::make_shared<Engine::Sprite>();
    sprite->PixelSize = {texture->Width, texture->Height};
    sprite->Texture = std::move(texture);
    return sprite;
}

}  // namespace Orvane2
