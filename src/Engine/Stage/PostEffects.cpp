#include "Engine/Stage/PostEffects.h"

namespace Engine {

DESCRIBE(PostEffect)
    MEMBERS(IsActive, Strength, Color)
END

DESCRIBE_COMPONENT(PostEffects, Component)
    MEMBER(Effects)
END

static std::vector<PostEffects*> enabled;

void PostEffects::OnEnable() { enabled.push_back(this); }
void PostEffects::OnDisable() { std::erase(enabled, this); }

const Material* PostEffects::Lens() {
    if (enabled.empty()) return nullptr;
    PostEffects& own = *enabled.back();
    bool isNeeded = false;
    for (const auto& [name, effect] : own.Effects) {
        const float strength = effect.IsActive ? effect.Strength : 0;
        isNeeded |= strength != 0;
        own._lens.Values.Set("_" + name, {effect.Color.R, effect.Color.G, effect.Color.B, strength});
    }
    // Only this one needs the last picture. A new one holds nothing of what was seen long ago.
    std::shared_ptr<Texture>& before = own._lens.Textures["Before"];
    if (own._lens.Values["_MotionBlur"].w <= 0) before = nullptr;
    else if (!before) before = std::make_shared<Texture>(1, 1);
    return isNeeded ? &own._lens : nullptr;
}

}  // namespace Engine
