#pragma once
#include <vector>

#include "Engine/Render/ShaderProperty.h"

namespace TenvoEngine {

// The values that effects set on materials, each by a name of its own: ShaderController::BurnFadeRange. What they do is
// told by the shaders in content/shaders/.
struct ShaderController {
#define SHADER_PROPERTY(name, text) static const Engine::ShaderProperty name;
#include "TenvoEngine/Effects/ShaderProperties.inc"
#undef SHADER_PROPERTY
    // What tools let one choose from: all but the last three, which belong to shaders of their own.
    static const std::vector<std::string> ShaderKeys;
};

}  // namespace TenvoEngine
