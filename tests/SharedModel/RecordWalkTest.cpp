#include <gtest/gtest.h>

#include "Core/SampleRecord.h"

// Every record of the game goes through this test by having a member table.
namespace {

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
