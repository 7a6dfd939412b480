/*
 * Expands one list of properties twice, into the constants and into the names offered to tools, so
 * both keep the same order.
 */
#include "TenvoEngine/Effects/ShaderController.h"

namespace TenvoEngine {

#define SHADER_PROPERTY(name, text) const Engine::ShaderProperty ShaderController::name{text};
#include "TenvoEngine/Effects/ShaderProperties.inc"
#undef SHADER_PROPERTY

const std::vector<std::string> ShaderController::ShaderKeys = [] {
    std::vector<std::string> names{
#define SHADER_PROPERTY(name, text) text,
#include "TenvoEngine/Effects/ShaderProperties.inc"
#undef SHADER_PROPERTY
    };
    // Cuts from the end, so a new property that tools should offer belongs before the last three.
    names.resize(names.size() - 3);
    return names;
}();

}  // namespace TenvoEngine
