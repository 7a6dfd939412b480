#include <gtest/gtest.h>

#include <cstring>
#include <filesystem>
#include <map>

#include "Core/Files.h"
#include "Core/SampleRecord.h"
#include "Core/Strings.h"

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

// The data members that the body of a struct declares. A function has its parenthesis before any value.
std::vector<std::string> MembersIn(std::string_view body) {
    static const std::set<std::string> others = {"static", "using", "friend", "template", "struct", "enum", "operator"};
    std::vector<std::string> names, found;
    std::string word;
    int depth = 0;
    bool isWordOver = false, isValue = false, isOther = false;
    for (size_t i = 0; i < body.size(); ++i) {
        const char c = body[i];
        if (body.substr(i, 2) == "//") i = std::min(body.find('\n', i), body.size());
        if (std::isalnum(c) || c == '_') {
            if (std::exchange(isWordOver, false)) word.clear();
            if (depth == 0 && !isValue) word += c;
            continue;
        }
        isOther |= others.contains(word) || (c == '(' && depth == 0 && !isValue);
        isWordOver = true;
        if (std::isspace(c)) continue;
        if (depth == 0 && !isValue && !word.empty() && std::strchr("=;,{[", c)) found.push_back(word);
        if (depth == 0 && std::strchr("=,", c)) isValue = c == '=';
        if (std::strchr("({[", c) || (c == '<' && !isValue)) ++depth;
        if (std::strchr(")}]", c) || (c == '>' && !isValue)) --depth;
        word.clear();
        if (depth != 0 || !(c == ';' || (c == '}' && isOther))) continue;
        if (!isOther) names.insert(names.end(), found.begin(), found.end());
        found.clear(), isValue = isOther = false;
    }
    return names;
}

// Calls visit(name, rest) for each part of the text that begins so, up to its end.
void ForEachPart(std::string_view text, std::string_view begin, std::string_view end, auto visit) {
    for (size_t at = text.find(begin); at != std::string_view::npos; at = text.find(begin, at)) {
        at += begin.size();
        const size_t name = std::min(text.find_first_of(" ,);", at), text.size());
        visit(std::string(text.substr(at, name - at)), text.substr(name, text.find(end, name) - name));
    }
}

// A member that somebody added and forgot in the table would be neither sent, saved nor copied, and nothing would say
// so.
TEST(EveryRecord, HasAllItsMembersInItsTable) {
    std::map<std::string, std::string> tables;
    std::string headers;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
        if (!entry.is_regular_file()) continue;
        const std::string text = Core::ReadFile(entry.path().string());
        if (entry.path().extension() == ".h") headers += text;
        else ForEachPart(text, "\nDESCRIBE(", "\nEND", [&](auto name, auto rows) { tables[name] = rows; });
    }
    int records = 0;
    ForEachPart(headers, "\nstruct ", "\n};", [&](const std::string& name, std::string_view rest) {
        if (rest.starts_with(';') || !Core::Contains(rest, "\n    RECORD") || !tables.contains(name)) return;
        ++records;
        std::string rows = tables[name];
        for (char& c : rows)
            if (!std::isalnum(c) && c != '_') c = ' ';
        for (const std::string& member : MembersIn(rest.substr(rest.find('{') + 1)))
            EXPECT_TRUE(Core::Contains(rows + " ", " " + member + " ") ||
                        Core::Contains(tables[name], "Unlisted: all others"))
                << name << "::" << member << " stands in no row of its table. If that is on purpose, say so there: "
                << "// Unlisted: " << member;
    });
    EXPECT_GT(records, 600);
}

}  // namespace
