/*
 * Pins down how currency text such as "item:55x2" becomes a type, an amount and a design id, and
 * how it is turned back into text with new amounts. The expected values fix the defaults and
 * rounding, the error for names that cannot be identified, and the order of entries after
 * arithmetic on two sets of amounts.
 */
#include "SharedModel/Models/Currency.h"
#include "SharedModel/Models/ItemTypes.h"

#include <gtest/gtest.h>

namespace SharedModel {

TEST(Currency, ReadsPartsWithAndWithoutDesigns) {
    const struct {
        const char* Text;
        // The fields are type, amount, design id. In "item:55" and "room:7" the number is the
        // design and the amount defaults to 1, while in "points:40" it is the amount itself.
        Currency::Amount Amount;
    } cases[] = {
        {"item:55x2", {CurrencyType::Item, 2, 55}},
        {"item:55>=2", {CurrencyType::Item, 2, 55}},
        {"item:55", {CurrencyType::Item, 1, 55}},
        {"room:7", {CurrencyType::Room, 1, 7}},
        {"points:40", {CurrencyType::Dove, 40, 0}},
        {"korrin:5", {CurrencyType::Korrin, 5, 0}},
        {"crewsonboard>=3", {CurrencyType::CrewsOnBoard, 3, 0}},
    };
    for (const auto& [text, amount] : cases) EXPECT_EQ(Currency::GetCurrencyFromString(text), amount) << text;
    EXPECT_EQ(Currency::GetCurrencyListFromString("gas:5||xp:2").size(), 2u);
    // Names are matched by case, so "Gas:5" fails where "gas:5" is read.
    for (const char* unknown : {"Gas:5", "trophy:3"}) {
        try {
            Currency::GetCurrencyListFromString(unknown);
            ADD_FAILURE() << unknown;
        } catch (const Core::FormatError& error) {
            EXPECT_EQ(error.what(), std::string("Cannot identify currency from:") + unknown);
        }
    }
}

TEST(Currency, RewritesAmounts) {
    EXPECT_EQ(Currency::SetCurrencyAmountFromString("gas:5", 9), "gas:9");
    EXPECT_EQ(Currency::SetCurrencyAmountFromString("item:55x2", 9), "item:55x9");
    // The 7 is a design id, so the new amount is appended rather than put in its place.
    EXPECT_EQ(Currency::SetCurrencyAmountFromString("room:7", 5), "room:7x5");

    const auto scaled = [](const char* text, double factor) {
        return Currency::ReturnStringFromTupleListWithMultiplier(text, factor);
    };
    // 3 x 0.5 = 1.5 is cut to 1. The character part has no amount to scale and passes through
    // unchanged.
    EXPECT_EQ(scaled("gas:10|item:55x3|character:9", 0.5), "gas:5|item:55x1|character:9");
    // 10 x 0.05 and 3 x 0.05 both fall below 1, and parts that reach zero are dropped.
    EXPECT_EQ(scaled("gas:10|item:55x3|character:9", 0.05), "character:9");
}

TEST(Currency, AddsAndTakesInTheOrderOfItsOperands) {
    using enum CurrencyType;
    const Currency::Amounts first{{Gas, 10}, {Korrin, 2}}, second{{Gas, 4}, {Mineral, 3}};
    const auto entries = [](const Currency::Amounts& amounts) {
        return std::vector<std::pair<CurrencyType, int>>(amounts.begin(), amounts.end());
    };
    // The first operand sets the order, and types found only in the second follow, counted from
    // zero: 0 - 3 = -3.
    EXPECT_EQ(entries(Currency::Minus(first, second)),
              (std::vector<std::pair<CurrencyType, int>>{{Gas, 6}, {Korrin, 2}, {Mineral, -3}}));
    EXPECT_EQ(Currency::Add(first, second).Get(Gas), 14);
}

}  // namespace SharedModel
