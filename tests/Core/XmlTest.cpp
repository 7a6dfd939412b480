#include "Core/Xml.h"

#include <gtest/gtest.h>

namespace {

ENUM(Side, Both = 0, Server = 1)

struct Sentence {
    int Number = 0;
    Core::Text Key;
    Side Where = Side::Both;
    std::optional<double> Weight;
    bool IsOld = false;
    RECORD
};

DESCRIBE(Sentence)
    MEMBERS(Number, Key, Where, Weight, IsOld)
END

TEST(Xml, CarriesFlatRecords) {
    Sentence sentence{7, "12 \"<&", Side::Server, 1.5, true};
    const std::string xml = Core::ToXml(sentence, "S");
    EXPECT_EQ(xml, R"(<S Number="7" Key="12 &quot;&lt;&amp;" Where="Server" Weight="1.5" IsOld="true"/>)");
    EXPECT_EQ(Core::FromXml<Sentence>(xml, "S")->ToJson(), sentence.ToJson());

    const auto list = Core::ListFromXml<Sentence>(
        R"(<?xml version="1.0"?><All><S Key="34" More="x"><Inner/></S><T Key="b"/><S Number="9"/></All>)", "All", "S");
    ASSERT_EQ(list.size(), 2u);
    EXPECT_EQ(list[0]->Key, "34");
    EXPECT_EQ(list[1]->Number, 9);

    for (const char* wrong : {"", "<S", "<T/>", "<S Number=\"x\"/>", "<S Where=\"Nowhere\"/>"})
        EXPECT_THROW(Core::FromXml<Sentence>(wrong, "S"), Core::FormatError) << wrong;
}

struct Page {
    Core::Text Title;
    std::shared_ptr<std::vector<std::shared_ptr<Sentence>>> Lines;
    Core::OrderedMap<int, std::shared_ptr<Page>> Notes;
    std::vector<int> Marks;
    Core::Text Name() const { return _name; }
    void SetName(Core::Text name) { _name = std::move(name); }
    RECORD

private:
    Core::Text _name;
};

DESCRIBE(Page)
    MEMBERS(Title, Lines, Notes, Marks)
    PROPERTY(Name)
END

TEST(Xml, ReadsWhatRecordsHold) {
    const auto page = Core::FromXml<Page>(R"(<Page Title="7" Name="8"><Lines><S Number="1"/><S Key="b"/></Lines><Other/>
        <Notes><N Id="12" Title="below"/></Notes><Marks><int>3</int><int>4</int></Marks></Page>)",
                                          "Page");
    EXPECT_EQ(page->Title, "7");
    EXPECT_EQ(page->Name(), "8");
    ASSERT_EQ(page->Lines->size(), 2u);
    EXPECT_EQ(page->Lines->back()->Key, "b");
    EXPECT_EQ(page->Notes.At(12)->Title, "below");
    EXPECT_EQ(page->Marks, (std::vector{3, 4}));
}

}  // namespace
