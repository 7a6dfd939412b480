/*
 * Merges the effects of the enabled components into one shared material through which the world is
 * drawn. OnEnable() and OnDisable() keep up the list that Lens() walks, and each call builds the
 * values anew, so the returned pointer shows what the latest call found.
 */
#include "Engine/Stage/PostEffects.h"

#include <cmath>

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
    static const ShaderProperty motionBlur("_MotionBlur"), lastPicture("Before");
    static Material lens{"Lens"};
    lens.Values.clear();
    for (const PostEffects* const own : enabled)
        for (const auto& [name, effect] : own->Effects) {
            if (!effect.IsActive || effect.Strength == 0) continue;
            // Colour goes into x, y and z, strength into w. Magnitude decides, so -0.8 beats 0.5;
            // on a tie the component enabled first wins.
            Vector4& strongest = lens.Values[ShaderProperty("_" + name)];
            if (std::abs(effect.Strength) > std::abs(strongest.w))
                strongest = {effect.Color.R, effect.Color.G, effect.Color.B, effect.Strength};
        }
    // Only this one needs the last picture. A new one holds nothing of what was seen long ago.
    std::shared_ptr<Texture>& before = lens.Textures[lastPicture];
    if (lens.Values.Get(motionBlur).w <= 0) before = nullptr;
    else if (!before) before = std::make_shared<Texture>(1, 1);
    return lens.Values.empty() ? nullptr : &lens;
}

}  // namespace Engine
