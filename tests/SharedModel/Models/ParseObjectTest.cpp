#include "SharedModel/Models/ParseObject.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

TEST(ParseObject, ReadsAndWritesCosts) {
    const struct {
        const char *Text, *Written;
    } cases[] = {
        {"", ""},
        {"Gas:100|ITEM:55X2", "gas:100|item:55x2"},
        {"gas: 100", "gas:100"},
        {"gas:-10|item:5x0", ""},
        {"item:5x3|item:5x-1", "item:5x2"},
        {"item:5x-1|item:5x3", "item:5x3"},
        {"room:7|room:7|character:3", "character:3|room:7|room:7"},
        {"researchpoint:10|trainingpoint:4|korrin:5", "item:1456x10|item:1457x4|korrin:5"},
        {"xp:-5|trophy:-2", "xp:-5"},
        {"purchaserewardpoints:50", ""},
        {"promotion:12x1", "promotion:12x1"},
    };
    for (const auto& [text, written] : cases) EXPECT_EQ(ParseObject::Parse(text).ToParseString(false), written) << text;
    EXPECT_EQ(ParseObject::Parse("xp:-5|trophy:-2").ToParseString(true), "xp:-5|trophy:-2");
}

TEST(ParseObject, TellsWhatIsWrongWithAText) {
    const struct {
        const char *Text, *Error;
    } cases[] = {
        {"gas :100", "Invalid reward string: gas :100 - gas  is not implemented."},
        {"gas:100|", "Invalid reward string: gas:100|"},
        {"GAS", "Invalid reward string: gas"},
        {"bogus:x", "Invalid reward string: bogus:x"},
        {"bogus:5", "Invalid reward string: bogus:5 - bogus is not implemented."},
        {"item:5", "Invalid reward string: item:5"},
    };
    for (const auto& [text, error] : cases) {
        try {
            ParseObject::Parse(text);
            ADD_FAILURE() << text << " was read";
        } catch (const Core::FormatError& thrown) {
            EXPECT_STREQ(thrown.what(), error);
        }
    }
}

TEST(ParseObject, TravelsUnderShortKeys) {
    ParseObject object = ParseObject::Parse("gas:5|xp:2");
    object.AddIap(12, 1);
    const std::string text = R"({"i":[{"count":5,"designId":2}],"iap":[{"count":1,"designId":12}],"_xp":2})";
    EXPECT_EQ(object.ToJson(), text);
    EXPECT_EQ(Core::FromJson<ParseObject>(text)->ToParseString(false), "xp:2|gas:5|promotion:12x1");
}

TEST(ParseObject, ShowsItemsByName) {
    InstallDesigns<ItemDesign>(R"({"5":{"ItemDesignName":"Sack"}})");
    EXPECT_EQ(ParseObject::Parse("gas:1500|dove:3|dove:-2|item:5x2").ToString(), "1.5k gas, 1 dove, 2 Sack");
    EXPECT_EQ(ParseObject::Parse("dove:3|korrin:1").ToString(), "3 doves, 1 korrin");
}

TEST(ParseObject, TellsWhichDesignsAreMissing) {
    InstallDesigns<ItemDesign>(R"({"2":{"ItemDesignName":"Gas"}})");
    const std::pair<const char*, Text> cases[] = {
        {"gas:5", {}},
        {"item:999999x1|promotion:999999x1", "itemDesign 999999 not found,iap Design 999999 not found"},
        {"gas", "Invalid reward string: gas"},
    };
    for (const auto& [text, message] : cases) {
        Text error;
        EXPECT_EQ(ParseObject::Validate(text, error), message.IsNull()) << text;
        EXPECT_EQ(error, message) << text;
    }
}

}  // namespace SharedModel
