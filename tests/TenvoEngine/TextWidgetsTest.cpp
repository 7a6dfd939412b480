#include "TenvoEngine/Widgets/TextWidgets.h"

#include "Engine/ScreenTest.h"
#include "Engine/Text/Direction.h"
#include "TenvoEngine/Layout/ScreenFit.h"
#include "TenvoEngine/Widgets/AttributeMenuItem.h"
#include "TenvoEngine/Widgets/NotificationMsgController.h"

namespace TenvoEngine {

using Engine::Label;

struct TextWidgetsTest : Engine::ScreenTest {
    template <class T>
    T& Get(std::string_view name) {
        return *canvas->Find(name)->Get<T>();
    }
    // Without what is not seen.
    std::string TextOf(std::string_view name) {
        const std::string text(Get<Label>(name).Text());
        return text.substr(0, text.find("<color=clear>"));
    }
    void Picture(const std::string& name) {
        canvas->Get<Engine::Canvas>()->ReferenceHeight = 480;
        SavePicture(name, 720, 480);
        EXPECT_EQ(FaultsOf(*canvas), "");
    }
};

TEST_F(TextWidgetsTest, WaitingTextsGrowAndBeginAnewWithoutMoving) {
    Show(R"({"Use":"Common/Loading","Name":"Search","Text":"Searching"})");
    const float width = Get<Label>("Text").Layout().Size().x;
    std::string shown;
    for (int i = 0; i < 5; ++i, world.Steps(5)) shown += TextOf("Text") + " ";
    EXPECT_EQ(shown, "Searching Searching. Searching.. Searching... Searching ");
    EXPECT_EQ(Get<Label>("Text").Layout().Size().x, width);
    Get<LoadingText>("Search").SetPrimaryTextAndAnimateText("No items found", {"", "!"});
    world.Steps(6);
    EXPECT_EQ(TextOf("Text"), "No items found!");
}

TEST_F(TextWidgetsTest, FieldsCountWhatWasTyped) {
    Show(
        R"({"Name":"Form","Size":[300,100],"TextLengthIndicator":{"inputField":"Field","lengthLabelText":"Count","limitColor":"Coral"},
        "Children":[{"Use":"Common/TextField","Name":"Field"},{"Use":"Common/Note","Name":"Count"}]})");
    auto& field = Get<Engine::TextField>("Field");
    field.SetValue("Sturm \xF0\x9F\x90\x8B");
    world.Steps(1);
    EXPECT_EQ(TextOf("Count"), "8/~");
    field.CharacterLimit = 8;
    world.Steps(1);
    EXPECT_EQ(TextOf("Count"), "8/8");
    EXPECT_EQ(Get<Label>("Count").Color(), Engine::Color::Parse("Coral"));
}

TEST_F(TextWidgetsTest, WhatIsTypedKeepsItsSize) {
    for (const bool fromRight : {false, true}) {
        Engine::ReadsFromRight = fromRight;
        const auto& field = *Show(R"({"Use":"Common/TextField"})").Get<Engine::TextField>();
        Engine::Pointers::Select(&field.Object());
        for (int i = 0; i < 50; ++i, world.Steps(1)) Type("m");
        EXPECT_FLOAT_EQ(field.Text->Layout().Size().y, 16 * field.Text->Style().LineSpacing) << fromRight;
    }
    Engine::ReadsFromRight = false;
}

TEST_F(TextWidgetsTest, NoticesComeAndGoAndLeadSomewhere) {
    Show(R"({"Name":"Screen","At":"Fill","Children":[{"Use":"Common/Button","Name":"Close","At":"TopRight"},
        {"Use":"Common/Notice","Name":"Notice"},
        {"Name":"Stats","Size":[300,100],"StackLayout":{"IsVertical":true,"Spacing":16},"Children":[
            {"Use":"Common/Attribute","Name":"Power","Title":"Power"},{"Use":"Common/Attribute","Name":"Size","Title":"Size"}]}]})");
    auto& notice = Get<NotificationMsgController>("Notice");
    const float screen = Engine::Canvas::Screen().x;
    const auto isSeen = [&] { return Engine::ScreenBounds(*canvas->Find("View")).X < screen - 1; };
    EXPECT_FALSE(isSeen());
    int opened = 0;
    notice.ShowMessage("Three letters wait at the pier.", 1, [&] { ++opened; });
    world.Steps(5);
    notice.ShowMessage("Four letters wait at the pier.", 1, [&] { ++opened; });
    world.Steps(8);
    EXPECT_TRUE(isSeen());
    const auto isAbove = [&](const char* button) {
        return Engine::ScreenBounds(*canvas->Find(button)).Y >= Engine::ScreenBounds(*canvas->Find("View")).Max().y;
    };
    EXPECT_TRUE(isAbove("Close")) << "one can still touch it";

    auto& power = Get<AttributeMenuItem>("Power");
    power.barText->SetText("7 +2");
    power.SetCurrentBarReverseProgress(0.25f);
    power.SetCurrentUpgradeBarProgress(0.9f);
    EXPECT_EQ(power.currentBar->FillAmount(), 0.75f);
    auto& size = Get<AttributeMenuItem>("Size");
    size.SetActiveBar(false), size.SetTextOnly(true);
    size.centerText->SetText("3 x 2");
    Picture("notice");

    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(8);
    EXPECT_FALSE(isSeen());
    notice.ShowMessage("Five.", {}, [&] { ++opened; });
    world.Steps(4);
    Tap("View");
    EXPECT_FALSE(isSeen());
    EXPECT_EQ(opened, 1);
}

TEST_F(TextWidgetsTest, WideDensePhonesGetASmallerInterface) {
    auto& canvas = Engine::Object::Create("Hud").Add<Engine::Canvas>();
    auto& setting = canvas.Object().Add<CanvasResolutionSettingEx>();
    setting.refOrientation = Orientation::Landscape;
    const struct {
        float Width, Height, Density, Scale;
    } cases[] = {{1920, 1080, 0, 3},  {800, 600, 0, 1.5f},   {480, 320, 0, 1},   {1296, 600, 400, 1},
                 {1296, 600, 300, 2}, {480, 200, 400, 0.5f}, {1920, 800, 400, 1}};
    for (const auto& [width, height, density, scale] : cases) {
        Engine::Canvas::SetScreen({width, height});
        Engine::Canvas::SetDensity(density);
        setting.newRes = {width, height};
        setting.UpdateScaling();
        EXPECT_EQ(canvas.ScaleFactor(), scale) << width << " x " << height << " at " << density;
    }
    Engine::Canvas::SetDensity(0);
}

}  // namespace TenvoEngine
