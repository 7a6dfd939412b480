/*
 * Gives layer names their numbers and builds masks in which layer n is bit n. The numbers follow
 * the order of first use, so they can differ between runs.
 */
#include "Engine/Layers.h"

#include <algorithm>
#include <stdexcept>

namespace Engine {

int LayerNumber(std::string_view name) {
    static std::vector<std::string> names{"Default"};
    const auto known = std::ranges::find(names, name);
    if (known != names.end()) return static_cast<int>(known - names.begin());
    // A mask has 32 bits; names already known are still found when the table is full.
    if (names.size() == 32) throw std::length_error("There are too many layers for " + std::string(name));
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

LayerMask LayerMask::Of(std::initializer_list<std::string_view> names) {
    LayerMask mask(0);
    for (const std::string_view name : names) mask.Bits |= 1 << LayerNumber(name);
    return mask;
}

}  // namespace Engine

void Core::ValueOps<Engine::LayerMask>::Read(Engine::LayerMask& value, JsonReader& reader) {
    // A bare number is taken as the bits themselves.
    if (reader.Peek() != '[') return static_cast<void>(value.Bits = reader.ReadInt32());
    value.Bits = 0;
    reader.ReadList([&] { value.Bits |= 1 << Engine::LayerNumber(reader.ReadText()); });
}
