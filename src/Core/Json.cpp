#include "Core/Json.h"

#include <simdjson.h>

#include <charconv>
#include <cmath>
#include <cstring>

#include "Core/Numbers.h"
#include "Core/Record.h"
#include "Core/Strings.h"

// The reader walks over simdjson's on-demand documents: the value at hand is `_state->Value`, and taking it moves on.
// simdjson reads a few bytes past the end of a text, which is why the text is copied where its page ends too early.
namespace Core {

using namespace simdjson;

struct JsonReader::State {
    ondemand::parser Parser;
    std::string Copy;
    const char* Start = nullptr;
    size_t Length = 0;
    int64_t Skipped = 0;  // bytes of the given text before Start, less those that were put there
    bool IsScalar = false;
    bool IsOpen = false;
    ondemand::document Document;
    ondemand::value Root;
    ondemand::value* Value = &Root;  // in place: a copy would cost more than most values
    int Depth = 0;
};

namespace {

constexpr int DeepestNesting = 100;

[[maybe_unused]] bool HasRoomBehind(std::string_view text) {
#if defined(__has_feature)
#if __has_feature(address_sanitizer)
    return false;
#endif
#endif
    constexpr size_t page = 4096;
    return (reinterpret_cast<uintptr_t>(text.data() + text.size()) & (page - 1)) + SIMDJSON_PADDING <= page;
}

struct DepthGuard {
    DepthGuard(JsonReader& reader, int& depth) : _depth(depth) {
        if (++_depth > DeepestNesting) reader.Fail("nested too deeply");
    }
    ~DepthGuard() { --_depth; }
    int& _depth;
};

[[noreturn]] void Fail(JsonReader& reader, error_code error, const char* expected) {
    const bool wrongType = error == INCORRECT_TYPE || error == NUMBER_ERROR || error == N_ATOM_ERROR ||
                           error == T_ATOM_ERROR || error == F_ATOM_ERROR;
    reader.Fail(wrongType ? std::string("expected ") + expected : std::string(error_message(error)));
}

// Lives as long as the result: copies of such small things cost more than what is done with them.
template <class T>
T&& Take(JsonReader& reader, simdjson_result<T>&& result, const char* expected) {
    if (result.error()) Fail(reader, result.error(), expected);
    return std::move(result).value_unsafe();
}

// The value at hand for a reader of texts, numbers and words, which may not touch an object or a list.
ondemand::value& ScalarAtHand(JsonReader& reader, ondemand::value& value, const char* expected) {
    const char first = reader.Peek();
    if (first == '{' || first == '[') reader.Fail(std::string("expected ") + expected);
    return value;
}

// Most texts hold no escapes, and are read where they lie.
std::string_view TextAtHand(JsonReader& reader, ondemand::value& value, const char* expected) {
    ScalarAtHand(reader, value, expected);
    const std::string_view token = TrimEnd(value.raw_json_token());
    const bool isPlain = token.size() >= 2 && token.front() == '"' && !memchr(token.data(), '\\', token.size());
    if (!isPlain) return Take(reader, value.get_string(), expected);
    Take(reader, value.get_raw_json_string(), expected);
    return token.substr(1, token.size() - 2);
}

// The key of a member; escapes in keys are rare and cost a copy.
std::string_view KeyOf(JsonReader& reader, ondemand::field& field) {
    const char* const start = field.key().raw();
    const char* end = start;
    while (*end != '"' && *end != '\\') ++end;
    if (*end == '"') return {start, static_cast<size_t>(end - start)};
    return Take(reader, field.unescaped_key(), "a key");
}

// Keys mostly arrive in the order of the table, without some. Gives null for one that is not among the next members.
const Member* MemberNear(size_t& next, const RecordType& type, const char* key, size_t length) {
    constexpr size_t near = 4;
    const std::vector<Member>& members = type.Members();
    for (size_t i = next; i < std::min(next + near, members.size()); ++i) {
        const std::string_view known = members[i].Key;
        if (known.size() < length && key[known.size()] == '"' && !memcmp(key, known.data(), known.size()))
            return next = i + 1, &members[i];
    }
    return nullptr;
}

}  // namespace

JsonReader::JsonReader(std::string_view text) : _state(std::make_unique<State>()) {
    constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";
    State& state = *_state;
    if (text.starts_with(byteOrderMark)) {
        state.Skipped = byteOrderMark.size();
        text.remove_prefix(byteOrderMark.size());
    }
    const std::string_view trimmed = TrimStart(text);
    state.IsScalar = trimmed.empty() || (trimmed[0] != '{' && trimmed[0] != '[');
    if (state.IsScalar || !HasRoomBehind(text)) {
        state.Copy.reserve(text.size() + 2 + SIMDJSON_PADDING);  // first: long texts are copied once
        if (state.IsScalar) state.Copy.append("[").append(text).append("]"), --state.Skipped;
        else state.Copy = text;
        text = state.Copy;
    }
    state.Start = text.data();
    state.Length = text.size();
    const padded_string_view padded(text.data(), text.size(), text.size() + SIMDJSON_PADDING);
    state.Document = Take(*this, state.Parser.iterate(padded), "a value");
    state.IsOpen = true;
    if (!state.IsScalar) {
        state.Root = Take(*this, state.Document.get_value(), "a value");
        return;
    }
    ondemand::array list = Take(*this, state.Document.get_array(), "a value");
    ondemand::array_iterator first = Take(*this, list.begin(), "a value");
    if (!(first != Take(*this, list.end(), "a value"))) Fail("expected a value");
    state.Root = Take(*this, *first, "a value");
}

JsonReader::~JsonReader() = default;

void JsonReader::Fail(std::string_view message) {
    const char* place = nullptr;
    const bool known = _state->IsOpen && _state->Document.current_location().get(place) == SUCCESS;
    throw JsonError(std::string(message), "", known ? place - _state->Start + _state->Skipped : -1);
}

void JsonReader::End() {
    const char* place = nullptr;
    const bool more = _state->Document.current_location().get(place) == SUCCESS;
    const bool ended = _state->IsScalar ? more && place == _state->Start + _state->Length - 1 : !more;
    if (!ended) Fail("more text after the end of the value");
}

char JsonReader::Peek() {
    const std::string_view token = _state->Value->raw_json_token();
    const char first = token.empty() ? '\0' : token[0];  // a text can end where a value should stand
    return IsDigit(first) || first == '-' ? '0' : first;
}

std::string_view JsonReader::Token() { return TrimEnd(_state->Value->raw_json_token()); }

bool JsonReader::ReadNull() { return Peek() == 'n' && Take(*this, _state->Value->is_null(), "null"); }

bool JsonReader::ReadBool() {
    return Take(*this, ScalarAtHand(*this, *_state->Value, "true or false").get_bool(), "true or false");
}

int64_t JsonReader::ReadInt64() {
    int64_t value;
    if (ScalarAtHand(*this, *_state->Value, "a whole number").get_int64().get(value) == SUCCESS) return value;
    // Some writers put a point behind whole numbers.
    const double fraction = Take(*this, _state->Value->get_double(), "a whole number");
    if (fraction != std::floor(fraction)) Fail("expected a whole number");
    if (std::fabs(fraction) > 9e15) Fail("number out of range");
    return static_cast<int64_t>(fraction);
}

int JsonReader::ReadInt32() {
    const int64_t value = ReadInt64();
    if (value != static_cast<int>(value)) Fail("number out of range");
    return static_cast<int>(value);
}

double JsonReader::ReadDouble() {
    return Take(*this, ScalarAtHand(*this, *_state->Value, "a number").get_double(), "a number");
}

void JsonReader::ReadText(Text& text) {
    // In files written by hand, a text that holds JSON may stand as the object or the list itself.
    if (IsStrict && Peek() == '{') {
        ondemand::object object = Take(*this, _state->Value->get_object(), "a text");
        text.Edit().assign(Take(*this, object.raw_json(), "a text"));
        return;
    }
    if (IsStrict && Peek() == '[') {
        ondemand::array list = Take(*this, _state->Value->get_array(), "a text");
        text.Edit().assign(Take(*this, list.raw_json(), "a text"));
        return;
    }
    if (ReadNull()) {
        text = Text();
        return;
    }
    text.Edit() = std::string(TextAtHand(*this, *_state->Value, "a text"));  // takes no more memory than it needs
}

std::string JsonReader::ReadText() {
    Text text;
    ReadText(text);
    return std::move(text.Edit());
}

DateTime JsonReader::ReadDate() {
    const std::optional<DateTime> date = DateTime::TryParseIso(TextAtHand(*this, *_state->Value, "a date"));
    if (!date) Fail("expected a date");
    return *date;
}

void JsonReader::ReadObject(void (*member)(void*, std::string_view), void* context) {
    const DepthGuard depth(*this, _state->Depth);
    ondemand::object object = Take(*this, _state->Value->get_object(), "an object");
    for (auto&& result : object) {
        ondemand::field&& field = Take(*this, std::move(result), "a member");
        const std::string key(KeyOf(*this, field));
        _state->Value = &field.value();
        try {
            member(context, key);
        } catch (const JsonError& error) {
            throw error.Within(key);
        }
    }
}

void JsonReader::ReadList(void (*element)(void*), void* context) {
    const DepthGuard depth(*this, _state->Depth);
    ondemand::array list = Take(*this, _state->Value->get_array(), "a list");
    int index = 0;
    for (auto&& result : list) {
        ondemand::value&& value = Take(*this, std::move(result), "an element");
        _state->Value = &value;
        try {
            element(context);
        } catch (const JsonError& error) {
            throw error.Within(std::to_string(index));
        }
        ++index;
    }
}

// The plain kinds are read in place; the others go through the operations of their type.
void JsonReader::ReadMember(const ValueType& type, void* value) {
    if (!type.IsNull && type.Kind != ValueKind::List && type.Kind != ValueKind::Map && ReadNull()) return;
    if (!type.Get && !type.Enum) {
        switch (type.Kind) {
            case ValueKind::Int32: *static_cast<int*>(value) = ReadInt32(); return;
            case ValueKind::Bool: *static_cast<bool*>(value) = ReadBool(); return;
            case ValueKind::Double: *static_cast<double*>(value) = ReadDouble(); return;
            case ValueKind::Text: ReadText(*static_cast<Text*>(value)); return;
            case ValueKind::Date: *static_cast<DateTime*>(value) = ReadDate(); return;
            default: break;
        }
    }
    type.Read(value, *this);
}

void JsonReader::ReadRecord(const RecordType& type, void* record) {
    const DepthGuard depth(*this, _state->Depth);
    ondemand::object object = Take(*this, _state->Value->get_object(), "an object");
    const char* const end = _state->Start + _state->Length;
    size_t next = 0;
    for (auto&& result : object) {
        ondemand::field&& field = Take(*this, std::move(result), "a member");
        const char* const key = field.key().raw();
        const Member* member = MemberNear(next, type, key, static_cast<size_t>(end - key));
        if (!member) {
            const std::string_view name = KeyOf(*this, field);  // one with escapes can be read only once
            member = type.FindKey(name, next);
            if (!member && IsStrict) Fail("has no member " + std::string(name));
        }
        if (!member || member->Has(NoRead)) continue;
        _state->Value = &field.value();
        try {
            ReadMember(*member->Type, member->In(record));
        } catch (const JsonError& error) {
            throw error.Within(member->Key);
        }
    }
    type.Traits().AfterRead(record);
}

void JsonWriter::Key(std::string_view key) {
    if (Out.back() != '{') Out += ',';
    Write(key);
    Out += ':';
}

void JsonWriter::Write(int64_t value) {
    char buffer[24];
    Out.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
}

template <class T>
static void WriteFraction(std::string& out, T value) {
    if (!std::isfinite(value)) {
        out += std::isnan(value) ? "\"NaN\"" : value > 0 ? "\"Infinity\"" : "\"-Infinity\"";
        return;
    }
    char buffer[32];
    const std::string_view digits(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr - buffer);
    out += digits;
    if (digits.find_first_of(".e") == std::string_view::npos) out += ".0";
}

void JsonWriter::Write(double value) { WriteFraction(Out, value); }
void JsonWriter::Write(float value) { WriteFraction(Out, value); }

void JsonWriter::Write(std::string_view value) {
    Out += '"';
    size_t done = 0;
    for (size_t i = 0; i < value.size(); ++i) {
        const auto c = static_cast<unsigned char>(value[i]);
        if (c >= 0x20 && c != '"' && c != '\\') continue;
        Out.append(value, done, i - done);
        done = i + 1;
        switch (c) {
            case '\n': Out += "\\n"; break;
            case '\r': Out += "\\r"; break;
            case '\t': Out += "\\t"; break;
            case '\b': Out += "\\b"; break;
            case '\f': Out += "\\f"; break;
            case '"':
            case '\\': (Out += '\\') += value[i]; break;
            default: Out += "\\u00", Out += "01"[c >> 4], Out += "0123456789abcdef"[c & 15];
        }
    }
    Out.append(value, done);
    Out += '"';
}

void JsonWriter::Write(DateTime value) { (Out += '"') += value.ToIso(_options & LongDates), Out += '"'; }

void JsonWriter::WriteRecord(const RecordType& type, const void* record) {
    BeginObject();
    for (const Member& member : type.Members()) {
        if (member.Has(NoWrite) || (member.Has(Secret) && _options & WithoutSecrets)) continue;
        const void* value = member.In(record);
        const bool isNull = member.Type->IsNull && member.Type->IsNull(value);
        if ((isNull && !(_options & WithNulls)) || (member.Has(OmitDefault) && member.Type->IsDefault(value))) continue;
        if (Out.back() != '{') Out += ',';
        Out += member.Quoted;
        member.Type->Write(value, *this);
    }
    EndObject();
}

}  // namespace Core
