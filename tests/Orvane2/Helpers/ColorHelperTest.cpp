#include "Orvane2/Helpers/ColorHelper.h"

#include <gtest/gtest.h>

#include "Core/Errors.h"
#include "Orvane2/Helpers/EnumExtensions.h"
#include "SharedModel/Models/ItemTypes.h"

namespace Orvane2 {
namespace {

using Engine::Color, SharedModel::Rarity;

TEST(ColorHelper, AColouredTextNamesItsColour) {
    EXPECT_EQ(ColorHelper::ColorString("5", ColorPresets::Hero), "<color=#FEB41C>5</color>");
    EXPECT_EQ(ColorHelper::ColorString("5", Color{2, 0, 0, 0.5f}), "<color=#FF0000>5</color>");
    EXPECT_EQ(ColorHelper::ColorUiString("5", 999), "5");
    EXPECT_EQ(ColorHelper::GetColorPatern(13), Color(1, 1, 1));
}

TEST(ORVColor, ReadsTheColoursOfDesigns) {
    const Color orange = ORVColor::MainColor(Rarity::Legendary);
    const std::pair<const char*, std::optional<Color>> cases[] = {
        {"#ff7300", orange},     {"ff7300", orange}, {" 1, 0.5 ,0", Color{1, 0.5f, 0}}, {"1,0.5", std::nullopt},
        {"1,x,0", std::nullopt}, {"", std::nullopt}, {"#f70", Color::Parse("#ff7700")}};
    for (const auto& [text, color] : cases) EXPECT_EQ(ORVColor::ConvertToColor(text), color) << text;
}

TEST(EnumExtensions, KindsOfOneListHaveTheirCounterpartInAnother) {
    using SharedModel::CurrencyType, SharedModel::ResourceType;
    EXPECT_EQ(ToResourceType(CurrencyType::FtlPoint), ResourceType::Ftl);
    EXPECT_EQ(ToCurrencyType(ResourceType::Ftl), CurrencyType::FtlPoint);
    EXPECT_THROW(ToCurrencyType(ResourceType::Supply), Core::ArgumentError);
    EXPECT_EQ(RarityColor(Rarity::Epic), ColorHelper::GetColor(ColorPresets::Epic));
    EXPECT_EQ(RarityColor(Rarity::None), Color(0.3f, 0.3f, 0.3f));
    EXPECT_EQ(ToShortString(SharedModel::StatsEnhancementType::ColdResistance), "COL");
    EXPECT_EQ(ToShortString(SharedModel::EnhancementType::MedicalSkill), "ABL");
}

}  // namespace
}  // namespace Orvane2
