#include "SharedModel/Models/Story/StoryNode.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(StoryNode, AGuideStepForEachSentence) {
    StoryNode node;
    Core::ReadJson(R"({"NodeId":"a","Content":"One.||Three.","NpcDesignId":5,"StoryNodeType":2,"BackgroundAssetId":9,
                       "NodeLinkages":[{"NextNodeId":"b","GuideBlock":{"index":2,"stepGameSpeed":0.5}}]})",
                   node);
    ASSERT_TRUE(node.IsGuide());
    EXPECT_EQ(node.GuideBlockObj()->StepIndex, 2);
    EXPECT_EQ(node.GuideBlockObj()->StepGameSpeed(), 0.5f);
    EXPECT_EQ(node.SeparateGuideNode().front().GuideBlockObj()->StepIndex, 2);  // also without that way
    node.GuideBlock = R"({"index":7})";
    EXPECT_EQ(node.GuideBlockObj()->StepIndex, 7);

    const std::vector<StoryNode> steps = node.SeparateGuideNode();
    ASSERT_EQ(steps.size(), 3u);
    const struct {
        std::string_view Content;
        size_t Linkages;
    } expected[] = {{"One.", 0}, {"", 0}, {"Three.", 1}};
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(steps[i].Content, expected[i].Content);
        EXPECT_EQ(steps[i].NodeLinkages.size(), expected[i].Linkages);
        EXPECT_EQ(steps[i].NpcDesignId, 5);
        EXPECT_EQ(steps[i].GuideBlock, node.GuideBlock);
        EXPECT_EQ(steps[i].StoryNodeType, StoryNodeType::None);
        EXPECT_EQ(steps[i].BackgroundAssetId, 0);
    }
    node.Content = "One.";
    EXPECT_EQ(node.SeparateGuideNode().at(0).BackgroundAssetId, 9);

    node.GuideBlock = "no step";
    node.NodeLinkages.clear();
    EXPECT_FALSE(node.IsGuide());
    node.AddNode("c", "isvip", "Go", " { } ");
    EXPECT_FALSE(node.IsGuide());
}

TEST(StoryNode, TheFirstConditionThatHoldsClosesAllOtherOptions) {
    const TestPlayer player;
    StoryNode node;
    for (const char* const condition : {"", "shiplevel >= 99", "shiplevel >= 0", "shiplevel >= 0"})
        node.AddNode("to" + std::to_string(node.NodeLinkages.size()), condition, "Go", "");
    node.AddNode("to2", "", "Run", "");  // the same way, but not the same answer
    const auto open = [&] {
        std::string names;
        for (const StoryLinkage& option : node.NodeLinkages)
            if (option.IsOpen(node.NodeLinkages, *player.PlayerShip)) names += option.NextNodeId.Value() + " ";
        return names;
    };
    EXPECT_EQ(open(), "to2 ");
    node.NodeLinkages[2].CostString = "gas:2000000000";  // it must be paid all the same
    EXPECT_EQ(open(), "");
    node.NodeLinkages.resize(2);
    EXPECT_EQ(open(), "to0 to1 ");
}

TEST(StoryNode, SavesProgressWhereSomethingIsAtStake) {
    StoryNode node;
    EXPECT_TRUE(node.SaveProgress());  // nothing follows
    node.AddNode("b", nullptr, nullptr, "");
    EXPECT_FALSE(node.SaveProgress());
    node.RewardString = "gas:1";
    EXPECT_TRUE(node.SaveProgress());
    node.RewardString = nullptr;
    node.IsKey = true;
    EXPECT_TRUE(node.SaveProgress());
}

TEST(StoryEffects, AreReadFromTheStoryText) {
    Text error;
    const std::vector<UiEffect> effects = UiEffect::Parse("screenshake:2, FlashingRedBorder: 3", error);
    EXPECT_TRUE(error.IsNull());
    ASSERT_EQ(effects.size(), 2u);
    EXPECT_EQ(effects[1].UiEffectType, UiEffectType::FlashingRedBorder);
    EXPECT_EQ(effects[1].DurationInSeconds, 3);

    InstallDesigns<Asset>(R"({"3":{"Id":3,"AssetType":4},"4":{"Id":4,"AssetType":4},"5":{"Id":5,"AssetType":3}})");
    const std::vector<SoundEffect> sounds = SoundEffect::Parse("asset:4@loop,x:3@once", error);
    EXPECT_TRUE(error.IsNull());
    ASSERT_EQ(sounds.size(), 2u);
    EXPECT_EQ(sounds[0].AssetDesignId, 4);
    EXPECT_EQ(sounds[0].SoundPlayMode, SoundPlayMode::Loop);

    EXPECT_EQ(DungeonMapPosition::Parse(" -4 , 2 ", error)->X, -4);
    EXPECT_TRUE(error.IsNull());
}

TEST(StoryEffects, SayWhatIsWrong) {
    const auto ui = [](std::string_view text, Text& error) { return UiEffect::Parse(text, error).empty(); };
    const auto sound = [](std::string_view text, Text& error) { return SoundEffect::Parse(text, error).empty(); };
    const auto place = [](std::string_view text, Text& error) { return !DungeonMapPosition::Parse(text, error); };
    InstallDesigns<Asset>(R"({"4":{"Id":4,"AssetType":4},"5":{"Id":5,"AssetType":3}})");
    const struct {
        bool (*Fails)(std::string_view, Text&);
        std::string_view Text, Error;
    } cases[] = {
        {ui, "ScreenShake:2,",
         "'' inside 'ScreenShake:2,' of a UiEffect is invalid. (format eg: uieffects => ScreenShake:2, "
         "FlashingRedBorder:2)"},
        {ui, "ScreenShake:x", "x is not a valid int for duration in 'ScreenShake:x' inside 'ScreenShake:x'"},
        {ui, "Rain:2", "Rain is not a valid UiEffectType  in 'Rain:2' inside 'Rain:2'"},
        {sound, "asset:4",
         "'asset:4' inside 'asset:4' of a SoundEffect is invalid. (format eg: soundeffects => "
         "asset:4@loop,asset:3@once)"},
        {sound, "a:x@once", "x is not a valid int for sound asset id in 'a:x@once' inside 'a:x@once'"},
        {sound, "a:9@once", "Asset 9 not found in 'a:9@once' inside 'a:9@once'"},
        {sound, "a:5@once", "Asset 5 is not sound in 'a:5@once' inside 'a:5@once'"},
        {sound, "a:4@twice", "twice is not a valid SoundPlayMode  in 'a:4@twice' inside 'a:4@twice'"},
        {place, "1", "Invalid map position 1. Format {position => x,y}"},
        {place, "1,3", "Invalid map position 1,3. Y cannot be greater than 2"},
    };
    for (const auto& [fails, text, expected] : cases) {
        Text error;
        EXPECT_TRUE(fails(text, error)) << text;
        EXPECT_EQ(error, expected);
    }
}

}  // namespace SharedModel
