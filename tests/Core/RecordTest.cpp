#include "Core/Record.h"

#include <gtest/gtest.h>

namespace {

ENUM(Lamp, Dark = 0, Lit = 1, Broken = -1, Signal = 1 << 3)

struct Berth {
    int Deck = 0;
    Core::Text Name;
    RECORD
};

struct Harbour {
    int Id = 0;
    Core::Text Name = "unnamed";
    Core::Text Note;
    Lamp Light = Lamp::Lit;
    std::optional<int> Depth;
    double Tide = 1;
    Core::DateTime Opened;
    std::vector<int> Marks;
    Core::OrderedMap<int, std::shared_ptr<Berth>> Berths;
    std::shared_ptr<Berth> First = std::make_shared<Berth>();
    Core::Text Token;
    int Local = 5;
    int Doubled = 0;

    void AfterRead() { Doubled = Id * 2; }
    RECORD
};

DESCRIBE(Berth)
    MEMBERS(Deck, Name)
END

DESCRIBE(Harbour)
    MEMBERS(Id, Name, Note, Light)
    MEMBER(Depth, Key("dp"))
    MEMBER(Tide)
    MEMBER(Opened, OmitDefault)
    MEMBERS(Marks, Berths, First)
    MEMBER(Token, Secret)
    MEMBER(Local, NoJson)
    MEMBER(Doubled, NoJson, NoCopy)
END

Harbour Read(std::string_view text) {
    Harbour harbour;
    Core::ReadJson(text, harbour);
    return harbour;
}

TEST(Record, WritesMembersInTheirOrderAndLeavesOutWhatIsAbsent) {
    Harbour harbour =
        Read(R"({"id":7, "dp":3, "Berths":{"12":{"Deck":1},"3":{"Deck":2,"Name":"a\"\u00e9\n"}}, "Marks":[1,2]})");
    harbour.Token = "key";
    EXPECT_EQ(harbour.ToJson(),
              R"({"Id":7,"Name":"unnamed","Light":1,"dp":3,"Tide":1.0,"Marks":[1,2],)"
              R"("Berths":{"12":{"Deck":1},"3":{"Deck":2,"Name":"a\"é\n"}},"First":{"Deck":0},"Token":"key"})");
    EXPECT_EQ(harbour.Doubled, 14);
    const std::string dump = Core::ToJson(harbour, Core::JsonWriter::WithNulls | Core::JsonWriter::WithoutSecrets);
    EXPECT_NE(dump.find(R"("Note":null)"), std::string::npos);
    EXPECT_EQ(dump.find("Token"), std::string::npos);
}

TEST(Record, ReadsLeniently) {
    EXPECT_EQ(Read(R"({"Name":null})").Name, nullptr);
    EXPECT_EQ(Read(R"({"Unknown":{"a":[1,{}]},"Name":"x"})").Name, "x");
    EXPECT_EQ(Read(R"({"Light":"broken"})").Light, Lamp::Broken);
    EXPECT_EQ(Read(R"({"Light":77})").Light, static_cast<Lamp>(77));
    EXPECT_EQ(Read(R"({"Id":null,"Tide":null})").Tide, 1);
    EXPECT_EQ(Read(R"({"Id":4.0})").Id, 4);
    EXPECT_EQ(Read(R"({"First":null})").First, nullptr);
    EXPECT_EQ(Read("\xEF\xBB\xBF{\"Id\":4}").Id, 4);  // some editors put a mark before the text
    EXPECT_EQ(Core::FromJson<Harbour>(""), nullptr);
    EXPECT_EQ(Core::FromJson<Harbour>("null"), nullptr);
    EXPECT_EQ(Core::TryParseJson<Harbour>("{\"Name\":")->Name, "unnamed");
}

TEST(Record, TellsWhereATextIsWrong) {
    const struct {
        const char *Text, *Message;
    } cases[] = {
        {R"({"Berths":{"12":{"Deck":"x"}}})", "Berths.12.Deck: expected a whole number"},
        {R"({"Berths":{"x":{}}})", "Berths.x: expected a number as key"},
        {R"({"Marks":[1,true]})", "Marks.1: expected a whole number"},
        {R"({"Id":99999999999})", "Id: number out of range"},
        {R"({"Opened":"2024-02-30"})", "Opened: expected a date"},
        {R"({"Name":"\ud800"})", "Name: "},
        {"{\"Name\":\"\xC3\x28\"}", "UTF-8"},
        {R"({"Id":1)", ""},
        {R"({"Id":1} 2)", "more text"},
        {"[]", "expected an object"},
        {"", ""},
    };
    for (const auto& [text, message] : cases) {
        try {
            Read(text);
            ADD_FAILURE() << text << " was read";
        } catch (const Core::JsonError& error) {
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << text << ": " << error.what();
        }
    }
    EXPECT_THROW(Read(std::string(100000, '[')), Core::JsonError);
    const auto isNone = [](auto value) {
        for (const char* text : {"{}", "[]"}) EXPECT_THROW(Core::ReadJson(text, value), Core::JsonError);
    };
    isNone(0), isNone(0.0), isNone(true), isNone(std::string()), isNone(Core::DateTime());
}

TEST(Record, CopiesWhatItsTableSays) {
    Harbour from = Read(R"({"Id":7,"Berths":{"1":{}}})"), to;
    from.Local = 9;
    to.CopyFrom(&from);
    EXPECT_EQ(to.Local, 9);
    EXPECT_EQ(to.Doubled, 0);
    EXPECT_EQ(to.Berths.At(1), from.Berths.At(1));
}

}  // namespace
