#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace Engine {

// The name of a value that shaders read, in a form that is found at once: equal names are one text, which is never
// searched again. Make it once, where the program starts or a file is read.
class ShaderProperty {
public:
    explicit ShaderProperty(std::string_view name = "");
    const std::string& Name() const { return *_name; }
    explicit operator std::string_view() const { return *_name; }
    bool operator==(const ShaderProperty&) const = default;

private:
    const std::string* _name;
};

}  // namespace Engine

template <>
struct std::hash<Engine::ShaderProperty> {
    size_t operator()(Engine::ShaderProperty property) const { return hash<const void*>()(&property.Name()); }
};
