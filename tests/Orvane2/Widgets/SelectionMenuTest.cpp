#include <filesystem>

#include "Orvane2/Widgets/SelectionMenu.h"

#include "Engine/ScreenTest.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Helpers/GuideRequireObject.h"

namespace Orvane2 {

using Action = EntitySelectionEnum;

struct SelectionMenuTest : Engine::ScreenTest {
    // The texts on one side, from top to bottom.
    std::string TextsOf(const Engine::Object& side) {
        std::string texts;
        for (const auto& item : side.Children())
            if (item->IsActive()) texts += std::string(item->Find("Text")->Get<Engine::Label>()->Text()) + ",";
        return texts;
    }
};

TEST_F(SelectionMenuTest, EachSideShowsItsActionsInTheirOrder) {
    Show(
        R"({"Name":"Menu","Size":[0,0],"StackLayout":{"Spacing":160,"Alignment":"MiddleCenter"},"ContentFitter":{"Horizontal":"Preferred","Vertical":"Preferred"},"Children":[
        {"Use":"Common/SelectionSide","Name":"Left","Side":"Left"},{"Use":"Common/SelectionSide","Name":"Right","Side":"Right"}]})");
    Engine::Object &left = *canvas->Find("Left"), &right = *canvas->Find("Right");
    std::vector<Action> clicked;
    const auto show = [&](std::vector<Action> actions) {
        for (Engine::Object* side : {&left, &right}) side->Get<SelectionMenuContainerDir>()->UpdateMenuItems(actions);
        world.Steps(1);
    };
    auto& buttons = *right.Get<SelectionMenuContainerDir>();
    buttons.OnSelectionMenuItemClickedDelegate.Add([&](Action action) { clicked.push_back(action); });

    show({Action::RoomAI, Action::RoomRemove, Action::RoomBuild, Action::RoomRefillFuelRed, Action::RoomUpgradeWhite});
    buttons.UpdateCostUiForMenuItem(Action::RoomUpgradeWhite, SharedModel::ParseObject::Parse("mineral:3000"), nullptr);
    buttons.UpdateCostUiForMenuItem(Action::RoomRush, SharedModel::ParseObject::Parse("korrin:3"),
                                    nullptr);  // no button
    EXPECT_EQ(TextsOf(left), "Orders,Store,");
    EXPECT_EQ(TextsOf(right), "Upgrade,Refill,Rearm,");
    canvas->Get<Engine::Canvas>()->ReferenceHeight = 480;
    SavePicture("selection-menu", 720, 480);
    EXPECT_EQ(FaultsOf(*canvas), "");
    Tap("Right/SelectionMenuItem - Rearm");
    EXPECT_EQ(clicked, std::vector{Action::RoomBuild});
    const auto* const marker = right.GetInChildren<GuideRequireObject>();
    ASSERT_TRUE(marker);
    EXPECT_EQ(marker->GuideActionType, TutorialGuideActionType::OpenRoomPanel);

    show({Action::RoomRefillFull});
    EXPECT_EQ(TextsOf(left) + TextsOf(right), "Full,");
    EXPECT_FALSE(right.GetInChildren<GuideRequireObject>());
    EXPECT_TRUE(world.Log().empty());
    show({Action::None, Action::RoomBuild});
    EXPECT_EQ(TextsOf(right), "");
    EXPECT_EQ(world.Log().back(), "No related config for selection type: None");
}

TEST_F(SelectionMenuTest, EveryActionHasItsButtonAndPicture) {
    for (const Action action : Core::EnumValues<Action>()) {
        if (action == Action::None) continue;
        const EntitySelectionConfigElement* const config =
            ConfigAsset<EntitySelectionConfig>().GetRelatedConfig(action);
        ASSERT_TRUE(config) << Core::EnumName(action);
        EXPECT_TRUE(std::filesystem::exists("content/art/" + config->icon.Value() + ".svg")) << config->icon.Value();
    }
}

}  // namespace Orvane2
