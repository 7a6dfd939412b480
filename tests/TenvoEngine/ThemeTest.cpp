#include "Engine/Canvas/Layout.h"
#include "Engine/ScreenTest.h"
#include "TenvoEngine/Theme.h"

namespace TenvoEngine {

using Engine::Template;

TEST(Theme, GivesTemplatesItsColoursTextsAndSizes) {
    const auto label = Template::Parse(R"({"Name":"A",
        "Label":{"Color":"Lamp","Style":"$TitleText"},"StackLayout":{"Spacing":"$WideGap"}})",
                                       "label");
    EXPECT_EQ(label->Root().Get<Engine::Label>()->Color(), Engine::Color::Parse("#F4B740"));
    EXPECT_EQ(label->Root().Get<Engine::Label>()->Style().Size, 28);
    EXPECT_EQ(label->Root().Get<Engine::StackLayout>()->Spacing, 16);
    try {
        Template::Parse("{\"Name\":\"A\",\n\"StackLayout\":{\"Spacing\":\"$Enormous\"}}", "label");
        FAIL();
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(), "label:2: there is no shared value Enormous");
    }
}

TEST(Theme, HasASoundForEachEventOfTheInterface) {
    const Engine::TestWorld world;
    for (const char* event : {"Click", "Tap", "error", "menuOpen", "Menu Dismiss", "RoomSelection", "RewardReveal",
                              "RewardUnlock", "League"})
        EXPECT_NE(Theme::PlaySound(event), 0) << event;
    EXPECT_EQ(Theme::PlaySound("Thunder"), 0);
}

}  // namespace TenvoEngine
