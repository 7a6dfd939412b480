#include "Engine/Canvas/Layout.h"
#include "Engine/ScreenTest.h"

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

}  // namespace TenvoEngine
