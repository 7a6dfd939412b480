#include "Engine/Render/ShaderProperty.h"

#include <set>

namespace Engine {

ShaderProperty::ShaderProperty(std::string_view name) {
    static std::set<std::string, std::less<>> known;  // whose texts stay where they are
    const auto found = known.find(name);
    _name = &*(found == known.end() ? known.emplace(name).first : found);
}

}  // namespace Engine
