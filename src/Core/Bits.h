#pragma once
#include "Core/Record.h"

// One row of a member table, for a number whose bits are members of an enumeration. It is written as a number; files
// may name the bits: "RequirePower, RequireTarget".
#define BITS(name, Names) {#name, offsetof(Self, name), &Core::BitsOf<Names>, {}},

namespace Core {

template <class E>
inline constexpr ValueType BitsOf = [] {
    ValueType type = ValueTypeOf<int>;
    type.Read = [](void* value, JsonReader& reader) { *static_cast<int*>(value) = ReadEnum(TypeOf(E{}), reader); };
    type.Enum = []() -> const EnumType& { return TypeOf(E{}); };
    return type;
}();

}  // namespace Core
