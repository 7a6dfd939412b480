#pragma once
#include "Engine/Object.h"
#include "Engine/Render/Painter.h"

namespace Engine {

struct PostEffect {
    bool IsActive = true;
    float Strength = 1;
    Engine::Color Color;
    RECORD
};

// What the eye does to the whole picture of the world, before the canvases are laid over it: "ColorAdjustments",
// "Bloom", "ShadowsMidtonesHighlights", "Vignette", "ChromaticAberration" and "MotionBlur", each by its strength and
// colour. Of several that are enabled, the strongest of each counts; what is not active costs nothing.
class PostEffects : public Component {
public:
    Core::OrderedMap<std::string, PostEffect> Effects;

    // What the world is drawn through; null when it is seen as it is.
    static const Material* Lens();
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT
};

}  // namespace Engine
