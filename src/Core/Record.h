#pragma once
#include <initializer_list>
#include <memory>
#include <optional>
#include <set>
#include <type_traits>
#include <vector>

#include "Core/Clock.h"
#include "Core/Enum.h"
#include "Core/Json.h"
#include "Core/OrderedMap.h"

// Member tables. A record is a plain struct with RECORD as its last line; its source file lists the members once:
//
//     DESCRIBE(Item, BaseModel)               // the members of BaseModel come first
//         MEMBERS(Quantity, ItemDesignId)
//         MEMBER(Token, Secret, Key("tk"))    // one member with its marks
//         PROPERTY(ShipName)                  // written by ShipName(), read by SetShipName(value)
//     END
//
// That one table drives JSON in both directions, CopyFrom, query strings, template files, logs and dumps. A row may
// name an inherited member to move it or to change its marks. A record with an AfterRead() has it called when its text
// was read. The rows are type-erased: an offset and one set of operations for each type of member.
#define RECORD                                                                \
    static const Core::RecordType& Type();                                    \
    void OwnTable() const {}                                                  \
    void CopyFrom(const auto* other) {                                        \
        const std::remove_pointer_t<decltype(this)>* from = other;            \
        if (from) Core::CopyRecord(Type(), this, from), Core::Changed(*this); \
    }                                                                         \
    std::string ToJson() const { return Core::WriteJson(Core::TableOf(*this), this); }

#define DESCRIBE(RecordName, ...)                                                                                  \
    static const Core::RecordRegistration CORE_JOIN(registration, __LINE__){&RecordName::Type};                    \
    const Core::RecordType& RecordName::Type() {                                                                   \
        using Self = RecordName;                                                                                   \
        using Core::Key, Core::NoJson, Core::NoRead, Core::NoWrite, Core::NoCopy, Core::OmitDefault, Core::Secret; \
        static const Core::RecordType type(#RecordName, Core::RecordTraitsOf<Self>,                                \
                                           Core::BaseRowsOf<Self __VA_OPT__(, ) __VA_ARGS__>(), {
#define MEMBER(name, ...) {#name, offsetof(Self, name), &Core::ValueTypeOf<decltype(Self::name)>, {__VA_ARGS__}},
#define MEMBERS(...) CORE_FOR_EACH(MEMBER, __VA_ARGS__)
// Members that are copied but never written or read.
#define LOCAL_MEMBERS(...) CORE_FOR_EACH(LOCAL_MEMBER, __VA_ARGS__)
#define LOCAL_MEMBER(name) MEMBER(name, NoJson)
#define PROPERTY(name, ...) \
    {#name, 0, &Core::PropertyTypeOf<Self, &Self::name, &Self::Set##name>, {Core::NoCopy __VA_OPT__(, ) __VA_ARGS__}},
#define END      \
    });          \
    return type; \
    }

#define CORE_JOIN(a, b) CORE_JOIN_(a, b)
#define CORE_JOIN_(a, b) a##b
// Calls a macro for each argument, 256 at most.
#define CORE_FOR_EACH(macro, ...) __VA_OPT__(CORE_EXPAND(CORE_EACH(macro, __VA_ARGS__)))
#define CORE_EACH(macro, first, ...) macro(first) __VA_OPT__(CORE_EACH_AGAIN CORE_PARENTHESES(macro, __VA_ARGS__))
#define CORE_EACH_AGAIN() CORE_EACH
#define CORE_PARENTHESES ()
#define CORE_EXPAND(...) CORE_EXPAND3(CORE_EXPAND3(CORE_EXPAND3(CORE_EXPAND3(__VA_ARGS__))))
#define CORE_EXPAND3(...) CORE_EXPAND2(CORE_EXPAND2(CORE_EXPAND2(CORE_EXPAND2(__VA_ARGS__))))
#define CORE_EXPAND2(...) CORE_EXPAND1(CORE_EXPAND1(CORE_EXPAND1(CORE_EXPAND1(__VA_ARGS__))))
#define CORE_EXPAND1(...) CORE_EXPAND0(CORE_EXPAND0(CORE_EXPAND0(CORE_EXPAND0(__VA_ARGS__))))
#define CORE_EXPAND0(...) __VA_ARGS__

namespace Core {

enum class ValueKind : uint8_t {
    Bool,
    Int32,
    Int64,
    UInt16,
    Float,
    Double,
    Text,
    Date,
    Enum,
    Record,
    List,
    Map,
    Action,     // nothing stored: an operation that a file may name
    Reference,  // points at something that the reader's owner knows how to find
    Other
};

// The operations of one type of member.
struct ValueType {
    ValueKind Kind;
    void (*Read)(void* value, JsonReader& reader);
    void (*Write)(const void* value, JsonWriter& writer);
    void (*Copy)(void* to, const void* from);
    bool (*IsNull)(const void* value);     // null where the type knows no absence
    bool (*IsDefault)(const void* value);  // absent, zero or empty
    const ValueType* Element = nullptr;    // of a list or map, or the value behind an optional or a pointer
    const RecordType& (*Record)() = nullptr;
    const EnumType& (*Enum)() = nullptr;
    const void* (*Get)(const void* value) = nullptr;  // from an optional or pointer to its value, null when absent
    // Calls visit(context, element) for each element of a list or map, and for the value of an optional or a pointer.
    void (*ForEach)(void* value, void (*visit)(void* context, void* element), void* context) = nullptr;
};

struct MemberMark {
    unsigned Flags = 0;
    const char* JsonKey = nullptr;
};
inline constexpr MemberMark NoRead{1}, NoWrite{2}, NoJson{3}, NoCopy{4};
inline constexpr MemberMark OmitDefault{8};  // left out of the text when absent, zero or empty
inline constexpr MemberMark Secret{16};      // never in a log, an alert or a dump
constexpr MemberMark Key(const char* key) { return {0, key}; }

// One member as its row tells it.
struct Member {
    Member(const char* name, size_t offset, const ValueType* type, std::initializer_list<MemberMark> marks);

    bool Has(MemberMark mark) const { return (Flags & mark.Flags) == mark.Flags; }
    void* In(void* record) const { return static_cast<char*>(record) + Offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + Offset; }

    std::string_view Name;
    std::string_view Key;
    std::string Quoted;  // the key as it is written: "Id":
    size_t Offset;
    const ValueType* Type;
    unsigned Flags = 0;
};

struct RecordTraits {
    size_t Size;
    std::shared_ptr<void> (*Make)();
    void (*AfterRead)(void* record);
};

// The member table of one record type.
class RecordType {
public:
    RecordType(const char* name, const RecordTraits& traits, std::vector<Member> inherited,
               std::vector<Member> members);

    std::string_view Name() const { return _name; }
    const std::vector<Member>& Members() const { return _members; }
    const RecordTraits& Traits() const { return _traits; }
    // By exact key first, then ignoring letter case. `next` says which member to try first and moves on: keys mostly
    // arrive in the order of the table.
    const Member* FindKey(std::string_view key, size_t& next) const;
    const Member* FindName(std::string_view name) const;

    // Every described type of the program.
    static std::vector<const RecordType*> All();

private:
    std::string _name;
    RecordTraits _traits;
    std::vector<Member> _members;
    std::vector<uint16_t> _slots;  // open hash of the keys; 0 is empty
};

struct RecordRegistration {
    explicit RecordRegistration(const RecordType& (*type)());
};

void CopyRecord(const RecordType& type, void* to, const void* from);
std::string WriteJson(const RecordType& type, const void* record, int options = JsonWriter::Plain);

// The table of what a record really is, where it can tell: one that is known by its base overrides ActualType().
template <class T>
const RecordType& TableOf(const T& record) {
    if constexpr (requires { record.ActualType(); }) return record.ActualType();
    else return T::Type();
}

// Tells a versioned record that its values changed.
template <class T>
void Changed(T& record) {
    if constexpr (requires { record.RaiseVersion(); }) record.RaiseVersion();
}

template <class T>
concept Described = requires { &T::OwnTable; };

// ---- The types that members can have ----

template <class T>
struct ValueOps;

template <class T>
constexpr ValueType MakeValueType() {
    using Ops = ValueOps<T>;
    ValueType type{Ops::Kind,
                   [](void* value, JsonReader& reader) { Ops::Read(*static_cast<T*>(value), reader); },
                   [](const void* value, JsonWriter& writer) { Ops::Write(*static_cast<const T*>(value), writer); },
                   [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
                   nullptr,
                   [](const void* value) { return Ops::IsDefault(*static_cast<const T*>(value)); }};
    if constexpr (requires { Ops::IsNull; })
        type.IsNull = [](const void* value) { return Ops::IsNull(*static_cast<const T*>(value)); };
    if constexpr (requires { Ops::Element; }) type.Element = Ops::Element;
    if constexpr (requires { Ops::Get; })
        type.Get = [](const void* value) -> const void* { return Ops::Get(*static_cast<const T*>(value)); };
    if constexpr (requires(T& value) { Ops::ForEach(value, [](auto&) {}); })
        type.ForEach = [](void* value, void (*visit)(void*, void*), void* context) {
            Ops::ForEach(*static_cast<T*>(value), [&](const auto& element) {
                visit(context, const_cast<void*>(static_cast<const void*>(&element)));
            });
        };
    if constexpr (Described<T>) type.Record = &T::Type;
    if constexpr (std::is_enum_v<T>) type.Enum = []() -> const EnumType& { return TypeOf(T{}); };
    return type;
}

template <class T>
inline constexpr ValueType ValueTypeOf = MakeValueType<T>();

template <class T, ValueKind K>
struct PlainOps {
    static constexpr ValueKind Kind = K;
    static void Write(const T& value, JsonWriter& writer) { writer.Write(value); }
    static bool IsDefault(const T& value) { return value == T{}; }
};
template <>
struct ValueOps<bool> : PlainOps<bool, ValueKind::Bool> {
    static void Read(bool& value, JsonReader& reader) { value = reader.ReadBool(); }
};
template <>
struct ValueOps<int> : PlainOps<int, ValueKind::Int32> {
    static void Read(int& value, JsonReader& reader) { value = reader.ReadInt32(); }
};
template <>
struct ValueOps<int64_t> : PlainOps<int64_t, ValueKind::Int64> {
    static void Read(int64_t& value, JsonReader& reader) { value = reader.ReadInt64(); }
};
template <>
struct ValueOps<uint16_t> : PlainOps<uint16_t, ValueKind::UInt16> {
    static void Read(uint16_t& value, JsonReader& reader) {
        const int number = reader.ReadInt32();
        if (number < 0 || number > 0xFFFF) reader.Fail("number out of range");
        value = static_cast<uint16_t>(number);
    }
};
template <>
struct ValueOps<float> : PlainOps<float, ValueKind::Float> {
    static void Read(float& value, JsonReader& reader) { value = static_cast<float>(reader.ReadDouble()); }
};
template <>
struct ValueOps<double> : PlainOps<double, ValueKind::Double> {
    static void Read(double& value, JsonReader& reader) { value = reader.ReadDouble(); }
};
template <>
struct ValueOps<DateTime> : PlainOps<DateTime, ValueKind::Date> {
    static void Read(DateTime& value, JsonReader& reader) { value = reader.ReadDate(); }
};
template <>
struct ValueOps<Text> {
    static constexpr ValueKind Kind = ValueKind::Text;
    static void Read(Text& value, JsonReader& reader) { reader.ReadText(value); }
    static void Write(const Text& value, JsonWriter& writer) {
        value.IsNull() ? writer.WriteNull() : writer.Write(std::string_view(value));
    }
    static bool IsNull(const Text& value) { return value.IsNull(); }
    static bool IsDefault(const Text& value) { return value.IsNull(); }
};

// A text outside records, where absence has no meaning.
template <>
struct ValueOps<std::string> : PlainOps<std::string, ValueKind::Other> {
    static void Read(std::string& value, JsonReader& reader) { value = reader.ReadText(); }
};

// Enumerations are written as numbers; names are read too.
int ReadEnum(const EnumType& type, JsonReader& reader);
template <class T>
    requires std::is_enum_v<T>
struct ValueOps<T> {
    static constexpr ValueKind Kind = ValueKind::Enum;
    static void Read(T& value, JsonReader& reader) { value = static_cast<T>(ReadEnum(TypeOf(T{}), reader)); }
    static void Write(const T& value, JsonWriter& writer) { writer.Write(static_cast<int>(value)); }
    static bool IsDefault(const T& value) { return value == T{}; }
};

template <Described T>
struct ValueOps<T> {
    static_assert(std::is_same_v<decltype(&T::OwnTable), void (T::*)() const>,
                  "the record lacks RECORD as its last line");
    static constexpr ValueKind Kind = ValueKind::Record;
    static void Read(T& value, JsonReader& reader) { reader.ReadRecord(T::Type(), &value); }
    static void Write(const T& value, JsonWriter& writer) { writer.WriteRecord(T::Type(), &value); }
    static bool IsDefault(const T&) { return false; }
};

// An optional value or a pointer: null is absence. A pointer's record that is there already takes the values read.
template <class Holder, class T>
struct HolderOps {
    static constexpr ValueKind Kind = ValueTypeOf<T>.Kind;
    static constexpr const ValueType* Element = &ValueTypeOf<T>;
    static void Write(const Holder& value, JsonWriter& writer) {
        value ? ValueOps<T>::Write(*value, writer) : writer.WriteNull();
    }
    static bool IsNull(const Holder& value) { return !value; }
    static bool IsDefault(const Holder& value) { return !value; }
    static const void* Get(const Holder& value) { return value ? &*value : nullptr; }
    static void ForEach(Holder& value, auto visit) {
        if (value) visit(*value);
    }
};
template <class T>
struct ValueOps<std::optional<T>> : HolderOps<std::optional<T>, T> {
    static void Read(std::optional<T>& value, JsonReader& reader) {
        if (reader.ReadNull()) return value.reset();
        ValueOps<T>::Read(value ? *value : value.emplace(), reader);
    }
};
template <class T>
struct ValueOps<std::shared_ptr<T>> : HolderOps<std::shared_ptr<T>, T> {
    static void Read(std::shared_ptr<T>& value, JsonReader& reader) {
        if (reader.ReadNull()) return value.reset();
        if (!value) value = std::make_shared<T>();
        ValueOps<T>::Read(*value, reader);
    }
};

// A record in a list or a map from outside is there or left out: nobody who goes through one meets a null.
template <class T>
bool IsMissing(const T&) {
    return false;
}
template <class T>
bool IsMissing(const std::shared_ptr<T>& element) {
    return !element;
}

// Lists and sets; the entries read join those that are there.
template <class List, class T>
struct ListOps {
    static constexpr ValueKind Kind = ValueKind::List;
    static constexpr const ValueType* Element = &ValueTypeOf<T>;
    static void Read(List& list, JsonReader& reader) {
        if (reader.ReadNull()) return list.clear();
        reader.ReadList([&] {
            T element{};
            ValueOps<T>::Read(element, reader);
            if (!IsMissing(element)) list.insert(list.end(), std::move(element));
        });
    }
    static void Write(const List& list, JsonWriter& writer) {
        writer.BeginList();
        for (const T& element : list) {
            writer.Element();
            ValueOps<T>::Write(element, writer);
        }
        writer.EndList();
    }
    static bool IsDefault(const List& list) { return list.empty(); }
    static void ForEach(List& list, auto visit) {
        for (auto& element : list) visit(element);
    }
};
template <class T>
struct ValueOps<std::vector<T>> : ListOps<std::vector<T>, T> {};
template <class T>
struct ValueOps<std::set<T>> : ListOps<std::set<T>, T> {};

// Maps are objects whose keys are the map keys as text.
int ReadMapNumber(std::string_view key, const EnumType* names, JsonReader& reader);

template <class K, class V>
struct ValueOps<OrderedMap<K, V>> {
    static constexpr ValueKind Kind = ValueKind::Map;
    static constexpr const ValueType* Element = &ValueTypeOf<V>;
    static K ParseKey(std::string_view key, JsonReader& reader) {
        if constexpr (std::is_enum_v<K>) return static_cast<K>(ReadMapNumber(key, &TypeOf(K{}), reader));
        else if constexpr (std::is_integral_v<K>) return ReadMapNumber(key, nullptr, reader);
        else return K(key);
    }
    static std::string KeyText(const K& key) {
        if constexpr (std::is_enum_v<K>) return EnumName(key);
        else if constexpr (std::is_integral_v<K>) return std::to_string(key);
        else return std::string(std::string_view(key));
    }
    static void Read(OrderedMap<K, V>& map, JsonReader& reader) {
        if (reader.ReadNull()) return map.clear();
        reader.ReadObject([&](std::string_view key) {
            const K parsed = ParseKey(key, reader);
            V value{};
            ValueOps<V>::Read(value, reader);
            if (!IsMissing(value)) map.Set(parsed, std::move(value));
        });
    }
    static void Write(const OrderedMap<K, V>& map, JsonWriter& writer) {
        writer.BeginObject();
        for (const auto& [key, value] : map) {
            writer.Key(KeyText(key));
            ValueOps<V>::Write(value, writer);
        }
        writer.EndObject();
    }
    static bool IsDefault(const OrderedMap<K, V>& map) { return map.empty(); }
    static void ForEach(OrderedMap<K, V>& map, auto visit) {
        for (auto& [key, value] : map) visit(value);
    }
};

// A member that is written through its getter and read through its setter.
template <class Self, auto Get, auto Set>
struct PropertyOps;
template <class Self, class Owner, class V, class R, class Argument, V (Owner::*Get)() const, R (Owner::*Set)(Argument)>
struct PropertyOps<Self, Get, Set> {
    using Value = std::remove_cvref_t<V>;
    static void Read(void* record, JsonReader& reader) {
        Value value{};
        ValueOps<Value>::Read(value, reader);
        (static_cast<Self*>(record)->*Set)(std::move(value));
    }
    static void Write(const void* record, JsonWriter& writer) {
        ValueOps<Value>::Write((static_cast<const Self*>(record)->*Get)(), writer);
    }
    static bool IsDefault(const void* record) {
        return ValueOps<Value>::IsDefault((static_cast<const Self*>(record)->*Get)());
    }
    static bool IsNull(const void* record) { return ValueTypeOf<Value>.IsNull && IsDefault(record); }
    static constexpr ValueType Type{ValueKind::Other, Read, Write, nullptr, IsNull, IsDefault, &ValueTypeOf<Value>};
};
template <class Self, auto Get, auto Set>
inline constexpr const ValueType& PropertyTypeOf = PropertyOps<Self, Get, Set>::Type;

// ---- What DESCRIBE needs ----

template <class T>
inline constexpr RecordTraits RecordTraitsOf{sizeof(T),
                                             []() -> std::shared_ptr<void> {
                                                 if constexpr (std::is_default_constructible_v<T>)
                                                     return std::make_shared<T>();
                                                 else return nullptr;
                                             },
                                             [](void* record) {
                                                 if constexpr (requires(T& self) { self.AfterRead(); })
                                                     static_cast<T*>(record)->AfterRead();
                                             }};

template <class T, class Base>
size_t OffsetOfBase() {
    T* const somewhere = reinterpret_cast<T*>(65536);
    return static_cast<size_t>(reinterpret_cast<char*>(static_cast<Base*>(somewhere)) -
                               reinterpret_cast<char*>(somewhere));
}
std::vector<Member> RowsAt(const RecordType& base, size_t offset);

template <class T, class... Bases>
std::vector<Member> BaseRowsOf() {
    std::vector<Member> rows;
    for (const std::vector<Member>& more :
         std::initializer_list<std::vector<Member>>{RowsAt(Bases::Type(), OffsetOfBase<T, Bases>())...})
        rows.insert(rows.end(), more.begin(), more.end());
    return rows;
}

// ---- Texts ----

// Reads a value of any described type; an error says where the text is wrong.
template <class T>
void ReadJson(std::string_view text, T& value) {
    const RecordTimeScope oneTime;
    JsonReader reader(text);
    ValueOps<T>::Read(value, reader);
    reader.End();
}
// Null for an empty text or a null.
template <class T>
std::shared_ptr<T> FromJson(std::string_view text) {
    std::shared_ptr<T> value;
    if (!text.empty()) ReadJson(text, value);
    return value;
}
// Never fails: a text that cannot be read gives a new T.
template <class T>
std::shared_ptr<T> TryParseJson(std::string_view text) {
    try {
        if (!text.empty()) return FromJson<T>(text);
    } catch (const FormatError&) {
    }
    return std::make_shared<T>();
}
// The value of any type that a member can have, as a text.
template <class T>
std::string ToJson(const T& value, int options = JsonWriter::Plain) {
    JsonWriter writer(options);
    ValueOps<T>::Write(value, writer);
    return std::move(writer.Out);
}

}  // namespace Core
