#pragma once
#include <initializer_list>

#include "Core/Record.h"

namespace Engine {

// The number of a layer, from 0 to 31. A name gets its number at its first use; "Default" is 0.
int LayerNumber(std::string_view name);

// A choice of layers, for what cameras see and rays meet. Files list their names.
struct LayerMask {
    int Bits = ~0;

    constexpr LayerMask(int bits = ~0) : Bits(bits) {}
    static LayerMask Of(std::initializer_list<std::string_view> names);
    constexpr bool Has(int layer) const { return Bits >> layer & 1; }
    bool operator==(const LayerMask&) const = default;
};

}  // namespace Engine

namespace Core {

template <>
struct ValueOps<Engine::LayerMask> {
    static constexpr ValueKind Kind = ValueKind::Other;
    static void Read(Engine::LayerMask& value, JsonReader& reader);
    static void Write(const Engine::LayerMask& value, JsonWriter& writer) { writer.Write(value.Bits); }
    static bool IsDefault(const Engine::LayerMask& value) { return value == Engine::LayerMask{}; }
};

}  // namespace Core
