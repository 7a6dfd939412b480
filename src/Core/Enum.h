#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Declares an enumeration together with the table of its names:
//     ENUM(Rarity, None = -1, Common, Elite)
// Values are decimal numbers, names told earlier in the list, or shifts such as 1 << 3.
#define ENUM(Name, ...)                                        \
    enum class Name : int { __VA_ARGS__ };                     \
    inline const Core::EnumType& TypeOf(Name) {                \
        static const Core::EnumType type(#Name, #__VA_ARGS__); \
        return type;                                           \
    }

namespace Core {

// The names of one enumeration. A value without a name stays a valid value: servers may know more than we do.
class EnumType {
public:
    struct Entry {
        std::string Name;
        int Value;
    };

    EnumType(std::string_view name, std::string_view declaration);

    std::string_view Name() const { return _name; }
    // In ascending order of value; names that share a value stand in declared order.
    const std::vector<Entry>& Entries() const { return _entries; }
    // The first name of the value, or its digits where it has none.
    std::string NameOf(int value) const;
    bool IsDefined(int value) const;
    // The value of a name in any letter case, of a number, or of a comma-separated list of names (joined bit by bit).
    std::optional<int> Parse(std::string_view text) const;
    // Null for anything but one name, in any letter case.
    const Entry* Find(std::string_view name) const;

private:
    std::string _name;
    std::vector<Entry> _entries;
};

template <class E>
std::string EnumName(E value) {
    return TypeOf(value).NameOf(static_cast<int>(value));
}

// True when the text names a member of E or is the number of one; `result` then also holds a number that has no member.
template <class E>
bool TryParseEnum(std::string_view text, E& result) {
    const std::optional<int> value = TypeOf(E{}).Parse(text);
    result = static_cast<E>(value.value_or(0));
    return value && TypeOf(E{}).IsDefined(*value);
}

template <class E>
std::vector<E> EnumValues() {
    std::vector<E> values;
    for (const EnumType::Entry& entry : TypeOf(E{}).Entries())
        if (values.empty() || values.back() != static_cast<E>(entry.Value))
            values.push_back(static_cast<E>(entry.Value));
    return values;
}

}  // namespace Core
