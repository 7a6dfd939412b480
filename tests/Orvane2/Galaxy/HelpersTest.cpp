#include <glm/geometric.hpp>

#include "Engine/ScreenTest.h"
#include "Orvane2/Galaxy/GmLoaders.h"
#include "Orvane2/Galaxy/GmPlaces.h"

namespace Orvane2 {
namespace {

TEST(GmMeasureHelper, CountsInTheUnitsOfTheSky) {
    const std::tuple<GmLengthUnit, double, double> cases[] = {
        {GmLengthUnit::Metre, 12, 12},          {GmLengthUnit::Kilometre, 1500, 1.5},
        {GmLengthUnit::AU, 2.992e11, 2},        {GmLengthUnit::LightYear, 9.461e15, 1},
        {GmLengthUnit::Parsec, 6.171348e16, 2}, {GmLengthUnit::Gigaparsec, 3.0860903e22, 1},
        {static_cast<GmLengthUnit>(9), 5, 0}};
    for (const auto& [unit, metres, scaled] : cases)
        EXPECT_DOUBLE_EQ(GmMeasureHelper::ToScaleValue(metres, unit), scaled) << static_cast<int>(unit);
}

TEST(GmOrbitWay, OfTwoEqualWaysLeadsToLargerAngles) {
    for (const float degrees : {20.0f, 200.0f}) {
        const GmOrbitWay way(Engine::Vector3(0), OnCircle(100, degrees), OnCircle(100, degrees + 180), 0);
        EXPECT_GT(glm::dot(way.At(0.5f), OnCircle(100, degrees + 90)), 0);
    }
}

struct GmLoadersTest : Engine::ScreenTest {};

TEST_F(GmLoadersTest, FillWhatTheyStandBesideAndLeaveItsLook) {
    Engine::Object& shown = Show(R"({"Name": "Cup", "At": "Center", "Size": [40, 40], "Image": {"Color": "Lamp"},
        "GmSpriteLoader": {"loaderMode": "Sync", "target": "Cup", "assetKey": "icons/trophy"},
        "GmTemplateLoader": {"target": "Cup", "assetKey": "WarpDrive"}})");
    world.StepUntil([&] { return !shown.Children().empty(); });
    const auto& image = *shown.Get<Engine::Image>();
    EXPECT_EQ(image.Picture(), "icons/trophy");
    EXPECT_EQ(image.Color(), *Engine::Color::Parse("Lamp"));
    EXPECT_EQ(shown.Children().size(), 1);
}

}  // namespace
}  // namespace Orvane2
