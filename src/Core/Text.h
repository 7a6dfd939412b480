#pragma once
#include <string>
#include <string_view>

namespace Core {

// A text of a record. It can be absent, and absent differs from empty.
class Text {
public:
    Text() = default;
    Text(std::nullptr_t) {}
    Text(const char* value) : _value(value ? value : ""), _present(value != nullptr) {}
    Text(std::string value) : _value(std::move(value)), _present(true) {}
    Text(std::string_view value) : _value(value), _present(true) {}

    bool IsNull() const { return !_present; }
    bool IsNullOrEmpty() const { return _value.empty(); }
    // The text itself, "" where it is absent.
    const std::string& Value() const { return _value; }
    operator std::string_view() const { return _value; }

    // Gives the buffer for writing; the text is present from then on.
    std::string& Edit() { return _present = true, _value; }

    friend bool operator==(const Text& a, const Text& b) { return a._present == b._present && a._value == b._value; }
    friend bool operator==(const Text& a, std::string_view b) { return a._present && a._value == b; }
    friend bool operator==(const Text& a, const std::string& b) { return a == std::string_view(b); }
    friend bool operator==(const Text& a, const char* b) { return b ? a == std::string_view(b) : a.IsNull(); }
    friend bool operator==(const Text& a, std::nullptr_t) { return a.IsNull(); }

private:
    std::string _value;
    bool _present = false;
};

}  // namespace Core
