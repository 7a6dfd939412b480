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

}  // namespace
