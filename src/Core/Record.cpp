#include "Core/Record.h"

#include <algorithm>
#include <cstring>

#include "Core/Numbers.h"
#include "Core/Strings.h"

namespace Core {

Member::Member(const char* name, size_t offset, const ValueType* type, std::initializer_list<MemberMark> marks)
    : Name(name), Key(name), Offset(offset), Type(type) {
    for (const MemberMark& mark : marks) {
        Flags |= mark.Flags;
        if (mark.JsonKey) Key = mark.JsonKey;
    }
    Quoted = "\"" + std::string(Key) + "\":";
}

static uint64_t HashKey(std::string_view key) {
    uint64_t first = 0, last = 0;
    const size_t length = std::min<size_t>(key.size(), 8);
    std::memcpy(&first, key.data(), length);
    std::memcpy(&last, key.data() + key.size() - length, length);
    return ((first ^ (last << 7 | last >> 57) ^ key.size()) * 0x9E3779B97F4A7C15ull) >> 40;
}

RecordType::RecordType(const char* name, const RecordTraits& traits, std::vector<Member> inherited,
                       std::vector<Member> members)
    : _name(name), _traits(traits), _members(std::move(inherited)) {
    for (Member& member : members) {
        std::erase_if(_members, [&](const Member& earlier) { return earlier.Name == member.Name; });
        _members.push_back(std::move(member));
    }
    size_t size = 16;
    while (size < _members.size() * 3) size *= 2;
    _slots.resize(size);
    for (size_t i = 0; i < _members.size(); ++i) {
        if (_members[i].Has(NoRead)) continue;
        size_t slot = HashKey(_members[i].Key) & (size - 1);
        while (_slots[slot]) slot = (slot + 1) & (size - 1);
        _slots[slot] = static_cast<uint16_t>(i + 1);
    }
}

const Member* RecordType::FindKey(std::string_view key, size_t& next) const {
    if (next < _members.size() && _members[next].Key == key) return &_members[next++];
    const size_t mask = _slots.size() - 1;
    for (size_t slot = HashKey(key) & mask; _slots[slot]; slot = (slot + 1) & mask) {
        if (_members[_slots[slot] - 1].Key != key) continue;
        next = _slots[slot];
        return &_members[next - 1];
    }
    for (const Member& member : _members)
        if (!member.Has(NoRead) && EqualsIgnoreCase(member.Key, key)) return &member;
    return nullptr;
}

const Member* RecordType::FindName(std::string_view name) const {
    for (const Member& member : _members)
        if (member.Name == name) return &member;
    return nullptr;
}

static std::vector<const RecordType& (*)()>& Registered() {
    static std::vector<const RecordType& (*)()> types;
    return types;
}

RecordRegistration::RecordRegistration(const RecordType& (*type)()) { Registered().push_back(type); }

std::vector<const RecordType*> RecordType::All() {
    std::vector<const RecordType*> types;
    for (auto type : Registered()) types.push_back(&type());
    return types;
}

std::vector<Member> RowsAt(const RecordType& base, size_t offset) {
    std::vector<Member> rows = base.Members();
    for (Member& row : rows) row.Offset += offset;
    return rows;
}

void CopyRecord(const RecordType& type, void* to, const void* from) {
    for (const Member& member : type.Members())
        if (!member.Has(NoCopy)) member.Type->Copy(member.In(to), member.In(from));
}

std::string WriteJson(const RecordType& type, const void* record, int options) {
    JsonWriter writer(options);
    writer.WriteRecord(type, record);
    return std::move(writer.Out);
}

int ReadEnum(const EnumType& type, JsonReader& reader) {
    if (reader.Peek() != '"') return reader.ReadInt32();
    const std::optional<int> value = type.Parse(reader.ReadText());
    if (!value) reader.Fail("expected a name of " + std::string(type.Name()));
    return *value;
}

int ReadMapNumber(std::string_view key, const EnumType* names, JsonReader& reader) {
    const std::optional<int> number = names ? names->Parse(key) : TryParseInt(key);
    if (!number) reader.Fail("expected a number as key");
    return *number;
}

}  // namespace Core
