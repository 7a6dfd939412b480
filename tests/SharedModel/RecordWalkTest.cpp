#include <gtest/gtest.h>

#include "Core/Record.h"

// Every record of the game goes through this test by having a member table.
namespace {

void WriteSample(const Core::ValueType& type, Core::JsonWriter& writer, int depth);

// An object that holds a value other than the default for every member that is both read and written.
void WriteSampleRecord(const Core::RecordType& record, Core::JsonWriter& writer, int depth) {
    writer.BeginObject();
    for (const Core::Member& member : record.Members()) {
        if (member.Flags & Core::NoJson.Flags || member.Type->Kind >= Core::ValueKind::Action) continue;
        const bool isRecord =
            member.Type->Record || (member.Type->Element && member.Type->Element->Kind == Core::ValueKind::Record);
        if (isRecord && depth == 0) continue;
        writer.Key(member.Key);
        WriteSample(*member.Type, writer, depth - 1);
    }
    writer.EndObject();
}

void WriteSample(const Core::ValueType& type, Core::JsonWriter& writer, int depth) {
    if (type.Get) return WriteSample(*type.Element, writer, depth);
    switch (type.Kind) {
        case Core::ValueKind::Bool: return writer.Write(true);
        case Core::ValueKind::Int32:
        case Core::ValueKind::Int64:
        case Core::ValueKind::UInt16:
        case Core::ValueKind::Enum: return writer.Write(3);
        case Core::ValueKind::Float:
        case Core::ValueKind::Double: return writer.Write(2.5);
        case Core::ValueKind::Text: return writer.Write("lamp");
        case Core::ValueKind::Date: return writer.Write("2026-12-23T03:53:49.5Z");
        case Core::ValueKind::Record: return WriteSampleRecord(type.Record(), writer, depth);
        case Core::ValueKind::List:
            writer.BeginList();
            if (depth > 0 && type.Element->Kind < Core::ValueKind::Action) WriteSample(*type.Element, writer, depth);
            return writer.EndList();
        case Core::ValueKind::Map: writer.BeginObject(); return writer.EndObject();
        default: return writer.WriteNull();
    }
}

// The text of a record without the members that carry the mark.
std::string TextOf(const Core::RecordType& type, const void* record, Core::MemberMark without) {
    std::string text;
    for (const Core::Member& member : type.Members()) {
        if (member.Flags & (Core::NoJson.Flags | without.Flags)) continue;
        Core::JsonWriter writer(Core::JsonWriter::WithNulls);
        member.Type->Write(member.In(record), writer);
        text += member.Quoted + writer.Out + "\n";
    }
    return text;
}

TEST(EveryRecord, ComesBackFromItsTextAndCopiesWhole) {
    for (const Core::RecordType* type : Core::RecordType::All()) {
        const std::shared_ptr<void> read = type->Traits().Make(), copy = type->Traits().Make();
        if (!read) continue;
        Core::JsonWriter sample;
        WriteSampleRecord(*type, sample, 2);
        Core::JsonReader reader(sample.Out);
        reader.ReadRecord(*type, read.get());
        for (const Core::Member& member : type->Members()) {
            if (member.Flags & Core::NoJson.Flags || member.Type->Kind >= Core::ValueKind::Action) continue;
            Core::JsonWriter expected, actual;
            if (member.Type->Kind == Core::ValueKind::Record || member.Type->Element) continue;
            WriteSample(*member.Type, expected, 1);
            member.Type->Write(member.In(read.get()), actual);
            if (member.Type->Kind != Core::ValueKind::Date)
                EXPECT_EQ(actual.Out, expected.Out) << type->Name() << "." << member.Name;
        }
        Core::CopyRecord(*type, copy.get(), read.get());
        EXPECT_EQ(TextOf(*type, copy.get(), Core::NoCopy), TextOf(*type, read.get(), Core::NoCopy)) << type->Name();
    }
}

}  // namespace
