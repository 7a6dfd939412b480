#pragma once
#include <fuzzer/FuzzedDataProvider.h>

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>

#include "Core/Record.h"
#include "Core/Strings.h"

// The text library forgets the font features of a text.
extern "C" const char* __lsan_default_suppressions() { return "leak:libraqm"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

// What the programs of this folder share. Each makes of the bytes that it is given what a stranger, a host or a broken
// disk could send, and ends where that leads to a crash, to an error that nobody expects or to a broken promise.
namespace Fuzz {

using Input = FuzzedDataProvider;

inline void Promise(bool isKept, std::string_view promise, std::string_view about = "") {
    if (isKept) return;
    std::fprintf(stderr, "BROKEN: %.*s\n%.*s\n", static_cast<int>(promise.size()), promise.data(),
                 static_cast<int>(about.size()), about.data());
    std::abort();
}

// Whether a text could be read. An error that readers have for others is none here.
bool Reads(const auto& read) {
    try {
        read();
        return true;
    } catch (const Core::FormatError&) {
    } catch (const Core::ArgumentError&) {
    } catch (const Core::NotImplementedError&) {
    }
    return false;
}

// Whoever makes somebody answer what was not heard before has come further, and such input is kept, too. So code that
// answers need not be followed, which takes long to compile.
__attribute__((section("__libfuzzer_extra_counters"))) static uint8_t Answers[1 << 14];
inline void Note(std::string_view answer) {
    Answers[static_cast<uint32_t>(Core::StableHash(answer)) % sizeof Answers] = 1;
}

// A file that is wrong in a few places: for as long as there is input, something is changed, left out or written twice.
inline std::string Damaged(std::string file, Input& input) {
    while (input.remaining_bytes() && !file.empty()) {
        const size_t at = input.ConsumeIntegralInRange<size_t>(0, file.size() - 1);
        const size_t length = input.ConsumeIntegralInRange<size_t>(0, 60);
        switch (input.ConsumeIntegralInRange(0, 4)) {
            case 0: file[at] = input.ConsumeIntegral<char>(); break;
            case 1: file.erase(at, length); break;
            case 2:
                file.insert(at, file.substr(input.ConsumeIntegralInRange<size_t>(0, file.size() - 1), length));
                break;
            case 3: file.insert(at, input.ConsumeRandomLengthString(length)); break;
            default: {  // another value for a member
                const size_t value = file.find(": ", at), end = file.find_first_of(",}\n", value);
                if (end == file.npos) break;
                file.replace(value + 2, end - value - 2,
                             input.PickValueInArray({"null", "0", "-1", "1e30", "2147483647", "-2147483648", "0.001",
                                                     "\"\"", "\"..\"", "[]", "{}", "[{}]", "true", "[1, 2, 3, 4]"}));
            }
        }
    }
    return file;
}

// Writes records of any type, with values that come from the input.
class RecordWriter {
public:
    explicit RecordWriter(Input& input) : In(input) {}
    virtual ~RecordWriter() = default;

    std::string Write(const Core::RecordType& type) {
        Core::JsonWriter writer;
        WriteRecord(type, writer, 0);
        return std::move(writer.Out);
    }

protected:
    // What a member holds, for those who know better.
    virtual bool Has(const Core::Member&) { return In.ConsumeBool(); }
    virtual int NumberFor(std::string_view) {
        static constexpr int odd[] = {0, -1, 100, 1000, 65535, 1'000'000, 21'474'837, INT32_MAX, INT32_MIN};
        return In.ConsumeBool() ? In.PickValueInArray(odd) : In.ConsumeIntegral<int8_t>();
    }
    virtual std::string TextFor(std::string_view) { return In.ConsumeRandomLengthString(20); }
    virtual std::string AnyDate() {
        return In.PickValueInArray(
            {"2026-01-01T00:00:00Z", "0001-01-01T00:00:00", "9999-12-31T23:59:59", "2026-01-01T00:00:00+14:00"});
    }

    Input& In;

private:
    void WriteRecord(const Core::RecordType& type, Core::JsonWriter& writer, int depth) {
        writer.BeginObject();
        for (const Core::Member& member : type.Members()) {
            if (member.Has(Core::NoRead) || !Has(member)) continue;
            writer.Key(member.Key);
            WriteValue(*member.Type, member.Name, writer, depth);
        }
        writer.EndObject();
    }

    void WriteValue(const Core::ValueType& type, std::string_view name, Core::JsonWriter& writer, int depth) {
        using Kind = Core::ValueKind;
        constexpr int deepest = 6;
        const int count = depth < deepest ? In.ConsumeIntegralInRange(0, 3) : 0;
        if (type.Get) return count ? WriteValue(*type.Element, name, writer, depth) : writer.WriteNull();
        switch (type.Kind) {
            case Kind::Bool: return writer.Write(In.ConsumeBool());
            case Kind::Int32:
            case Kind::Int64:
            case Kind::UInt16: return writer.Write(NumberFor(name));
            case Kind::Float:
            case Kind::Double:
                return writer.Write(In.PickValueInArray<double>({0, 1, -1, 0.5, 99.9, 1e30, -1e30, 1e-30, NAN}));
            case Kind::Date: return writer.Write(AnyDate());
            case Kind::Enum: {
                const auto& entries = type.Enum().Entries();
                if (entries.empty() || !count) return writer.Write(NumberFor(name));
                return writer.Write(entries[In.ConsumeIntegralInRange<size_t>(0, entries.size() - 1)].Value);
            }
            case Kind::Text: return writer.Write(TextFor(name));
            case Kind::Record: return WriteRecord(type.Record(), writer, depth + 1);
            case Kind::List:
                writer.BeginList();
                for (int i = 0; i < count; ++i) writer.Element(), WriteValue(*type.Element, name, writer, depth + 1);
                return writer.EndList();
            case Kind::Map:
                writer.BeginObject();
                for (int i = 0; i < count; ++i) {
                    writer.Key(std::to_string(NumberFor(name)));
                    WriteValue(*type.Element, name, writer, depth + 1);
                }
                return writer.EndObject();
            default: type.Element ? WriteValue(*type.Element, name, writer, depth) : writer.WriteNull();
        }
    }
};

// The ids of all that exists, by what requests and orders call them: that of a Room is a "RoomId".
class Ids {
public:
    // Of what stands in the lists and maps of a record.
    void Learn(const Core::RecordType& type, const void* record) {
        for (const Core::Member& member : type.Members()) Look(*member.Type, const_cast<void*>(member.In(record)));
    }
    void Add(std::string_view type, int id) {
        if (type.starts_with("ORV")) type.remove_prefix(3);
        _ids[std::string(type) + "Id"].push_back(id);
    }
    // One that fits, whatever the name has before and behind it: a ToRoomId, a CharacterIdToTrain.
    std::optional<int> Pick(std::string_view name, Input& input) const {
        const size_t end = name.find("Id");
        if (end == name.npos) return {};
        for (name = name.substr(0, end + 2); name != "Id";
             name.remove_prefix(name.find_first_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ", 1)))
            if (const auto found = _ids.find(name); found != _ids.end())
                return found->second[input.ConsumeIntegralInRange<size_t>(0, found->second.size() - 1)];
        return {};
    }

private:
    void Look(const Core::ValueType& type, void* value) {
        if (type.ForEach) {
            std::pair inside{this, type.Element};
            type.ForEach(
                value,
                [](void* context, void* element) {
                    const auto [self, elementType] = *static_cast<decltype(inside)*>(context);
                    self->Look(*elementType, element);
                },
                &inside);
        } else if (type.Record) {
            if (const Core::Member* const id = type.Record().FindName("Id"))
                Add(type.Record().Name(), *static_cast<int*>(id->In(value)));
        }
    }

    std::map<std::string, std::vector<int>, std::less<>> _ids;
};

// Mostly names what exists.
class SensibleWriter : public RecordWriter {
public:
    SensibleWriter(Input& input, const Ids& ids) : RecordWriter(input), _ids(ids) {}

protected:
    int NumberFor(std::string_view name) override {
        const std::optional<int> id = _ids.Pick(name, In);
        return id && In.ConsumeIntegralInRange(0, 9) ? *id : RecordWriter::NumberFor(name);
    }

private:
    const Ids& _ids;
};

}  // namespace Fuzz
