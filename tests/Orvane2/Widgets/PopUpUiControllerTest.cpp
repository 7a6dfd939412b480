#include "Orvane2/Widgets/PopUpUiController.h"

#include "Engine/ScreenTest.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/ShipResources.h"

namespace Orvane2 {

using SharedModel::ResourceType;

class SampleHint : public PopUpUiAbstract {
public:
    static constexpr const char* TemplatePath = "SampleHint";
    COMPONENT
};
DESCRIBE_COMPONENT(SampleHint, PopUpUiAbstract)
END

class SamplePanel : public PopupPanelBase {
public:
    static constexpr const char* TemplatePath = "SamplePanel";
    COMPONENT
};
DESCRIBE_COMPONENT(SamplePanel, PopupPanelBase)
END

class Nameless : public PopUpUiAbstract {
public:
    COMPONENT
};
DESCRIBE_COMPONENT(Nameless, PopUpUiAbstract)
END

TEST(PopUpUiControllerTest, ASecondTapOrOneBesideClosesAndAnotherReplaces) {
    Engine::TestWorld world;
    Engine::Object& screen = Engine::Object::Create("Screen");
    screen.Add<Engine::Canvas>();
    const auto popUps = Engine::Template::Parse(R"({"Name":"PopUps","At":"Fill",
        "PopUpUiController":{"backgroundBlockerCanvasGroup":"Blocker"},
        "Children":[{"Name":"Blocker","At":"Fill","Image":{"Color":"Veil"},"CanvasGroup":{}}]})",
                                                "test");
    auto& controller = popUps->Instantiate<PopUpUiController>(&screen);
    const auto& blocker = *controller.backgroundBlockerCanvasGroup;
    int closed = 0;
    controller.Closed.Add([&] { ++closed; });
    const auto count = [&] { return static_cast<int>(controller.Object().Children().size()) - 1; };
    const auto ask = [&](Engine::Object& source) {
        return controller.ShowPopUpOption<SampleHint>({10, 20, 0}, &source, PopUpPanelAnchor::Left, true);
    };
    EXPECT_EQ(blocker.Alpha(), 0);

    EXPECT_TRUE(ask(screen));
    world.Steps(5);
    EXPECT_TRUE(blocker.Alpha() == 1 && blocker.BlocksTouches);
    EXPECT_FALSE(ask(screen));
    EXPECT_TRUE(ask(screen));
    SampleHint* const other = ask(controller.Object());
    ASSERT_TRUE(other);
    EXPECT_LT(glm::distance(other->Object().WorldPosition(), Engine::Vector3(10, 20, 0)), 0.01f);
    EXPECT_EQ(count(), 1);
    other->OnCloseAction();
    world.Steps(5);
    EXPECT_TRUE(count() == 0 && blocker.Alpha() == 0 && !blocker.BlocksTouches);
    EXPECT_EQ(closed, 0);

    const auto tap = [&](auto type) { return controller.ShowResourcePopup<SamplePanel>(type, screen); };
    EXPECT_EQ(tap(ResourceType::Gas)->ResourceType, ResourceType::Gas);
    EXPECT_EQ(tap(ResourceType::Mineral)->ResourceType, ResourceType::Mineral);
    EXPECT_FALSE(tap(ResourceType::Mineral));
    EXPECT_EQ(closed, 1);
    EXPECT_TRUE(tap(ResourceType::Gas));
    EXPECT_EQ(tap(StateType::POWER)->ResourceType, ResourceType::None);
    EXPECT_TRUE(tap(ResourceType::Gas));
    auto& ofMenu = popUps->Instantiate<PopUpUiController>(&screen);
    EXPECT_TRUE(ofMenu.ShowPopUpOption<SampleHint>({10, 20, 0}, &screen, PopUpPanelAnchor::Left, true));
    EXPECT_TRUE(count() == 0 && !blocker.BlocksTouches) << "there is one on all of the screen";
    EXPECT_TRUE(world.Log().empty());

    EXPECT_FALSE(controller.ShowPopUpOption<Nameless>({0, 0, 0}, &screen, PopUpPanelAnchor::Top, true));
    EXPECT_EQ(world.Log().back(), "Tried to present PopUp:Nameless without a PopUpAttribute defined.");
    EXPECT_FALSE(blocker.BlocksTouches);
}

struct PopUpPictureTest : Engine::ScreenTest {};

TEST_F(PopUpPictureTest, ArrowsPointAtThePlace) {
    Show(R"({"Name":"Sheet","At":"Fill","Children":[
        {"Use":"Common/Star","At":"Center","Name":"A","Position":[-180,80],"Color":"Lamp"},{"Use":"Common/Star","At":"Center","Name":"B","Position":[-180,-80],"Color":"Lamp"},
        {"Use":"Common/Star","At":"Center","Name":"C","Position":[80,80],"Color":"Lamp"},{"Use":"Common/Star","At":"Center","Name":"D","Position":[80,-80],"Color":"Lamp"},
        {"Use":"Common/PopUp","Name":"Top"},{"Use":"Common/PopUp","Name":"Bottom"},
        {"Use":"Common/PopUp","Name":"Left"},{"Use":"Common/PopUp","Name":"Right"}]})");
    canvas->Get<Engine::Canvas>()->ReferenceHeight = 480;
    Engine::Canvas::SetScreen({720, 480});
    world.Steps(2);
    for (const PopUpPanelAnchor anchor : Core::EnumValues<PopUpPanelAnchor>()) {
        Engine::Object& popUp = *canvas->Find(Core::EnumName(anchor));
        auto& pointing = popUp.Add<SampleHint>();
        pointing.panelContents = popUp.Find("Plate");
        pointing.arrowTransform = popUp.Find("Arrow");
        pointing.panelPositionOffsets = {20, 20};
        pointing.arrowPositionOffset = 5;
        popUp.Find("Text")->Get<Engine::Label>()->SetText(std::string(Core::EnumName(anchor)));
        const int i = static_cast<int>(anchor);
        pointing.UpdatePopupUIPosition({i < 2 ? 180 : 440, 320 - 160 * (i % 2), 0}, anchor);
    }
    SavePicture("pop-ups", 720, 480);
    EXPECT_EQ(FaultsOf(*canvas), "");
}

}  // namespace Orvane2
