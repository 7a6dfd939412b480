#include "SharedModel/Models/StringParseObject.h"

#include <gtest/gtest.h>

namespace SharedModel {

TEST(StringParseObject, ReadsPartByPart) {
    const ParseObjectList list = ParserObjectExtension::ToParseObjectList("gas:5||Item:9x2|room:7|character:3x4|xp:1");
    EXPECT_EQ(ParserObjectExtension::ToParseString(list), "gas:5|item:9x2|room:7x1|character:3x4|xp:1");
    EXPECT_EQ(list[0].DesignId, 2);
    EXPECT_TRUE(list[0].IsItem());
    EXPECT_FALSE(list[2].IsItem());

    EXPECT_THROW(BaseParseObject::Create("item:9X2"), Core::FormatError);
    EXPECT_THROW(BaseParseObject::Create("gas"), Core::FormatError);
    try {
        BaseParseObject::Create("promotion:3x1");
        ADD_FAILURE();
    } catch (const Core::FormatError& error) {
        EXPECT_STREQ(error.what(), "Invalid parse: promotion:3x1");
    }
}

TEST(StringParseObject, SumsWhatIsAddedAndTaken) {
    StringParseObject object(Text("gas:5|gas:7|item:9|room:9"));
    object.UpdateParseString();
    EXPECT_EQ(object.ParseString, "gas:12|item:9x1|room:9x1");
    EXPECT_EQ(object.ItemObjects().size(), 2u);
    EXPECT_EQ(object.AddItem(9, 2).AddXp(3).AddTrophy(4).ParseString, "gas:12|item:9x3|room:9x1|xp:3|trophy:4");

    EXPECT_EQ(StringParseObject("gas:100|item:9x3", "gas:40|item:9x1").ParseString, "gas:60|item:9x2");
    const StringParseObject debt(Text("gas:5|item:9x-3"));
    EXPECT_EQ(debt.ToParseString(false), "gas:5");
    EXPECT_EQ(debt.ToParseString(true), "gas:5|item:9x-3");
    EXPECT_TRUE(StringParseObject().ToParseString(true).IsNull());
}

TEST(StringParseObject, TurnsAmountsIntoDeductions) {
    for (const auto& [part, deduction] : {std::pair{"item:9x3", "item:9x-3"},
                                          {"item:9x-3", "item:9x-3"},
                                          {"gas:100", "gas:-100"},
                                          {"gas:-100", "gas:-100"},
                                          {"xp:5", "xp:-5"},
                                          {"", ""}})
        EXPECT_EQ(StringParseObject::ConvertToDeduction(part), deduction);
}

TEST(StringParseObject, TellsWhetherItsItemsCoverACost) {
    const auto covers = [](const char* held, const char* cost) {
        return StringParseObject(Text(held)).IsItemEnough(cost);
    };
    EXPECT_TRUE(covers("item:9x3", "item:9x2"));
    EXPECT_FALSE(covers("item:9x1", "item:9x2"));
    EXPECT_FALSE(covers("gas:5", "item:9x2"));
    EXPECT_TRUE(covers("item:2x5", "gas:5"));
    EXPECT_TRUE(covers("", "xp:5"));
}

}  // namespace SharedModel
