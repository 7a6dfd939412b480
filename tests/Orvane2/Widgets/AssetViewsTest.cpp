#include "Orvane2/Widgets/AssetViews.h"

#include "Core/Clock.h"
#include "Engine/ScreenTest.h"
#include "Orvane2/Widgets/RarityUIController.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/TestDesigns.h"
#include "TenvoEngine/Widgets/TextWidgets.h"

namespace Orvane2 {

using Engine::Color, Engine::Label;

struct AssetViewsTest : Engine::ScreenTest {
    template <class T>
    T& Get(std::string_view name) {
        return *canvas->Find(name)->Get<T>();
    }
    std::string TextOf(std::string_view name) { return std::string(Get<Label>(name).Text()); }
};

TEST_F(AssetViewsTest, SlotsTimesAndDifferences) {
    SharedModel::InstallDesigns<SharedModel::Asset>(
        R"({"8":{"Id":8,"AssetDesignName":"TinHerring","AssetType":"Sprite"}})");
    Show(R"({"Name":"Sheet","Size":[640,360],"StackLayout":{"IsVertical":true,"Spacing":24},"Children":[
        {"Name":"Slots","Size":[0,0],"StackLayout":{"Spacing":16},"Children":[
            {"Use":"Common/Slot","Name":"Full"},{"Use":"Common/Slot","Name":"Low","Picture":"icons/crate"},
            {"Use":"Common/Slot","Name":"Empty","Picture":"icons/plus","Selected":true}]},
        {"Name":"Counts","Size":[0,0],"StackLayout":{"Spacing":32},"Children":[
            {"Use":"Common/Difference","Name":"Up"},{"Use":"Common/Difference","Name":"Down"},{"Use":"Common/Difference","Name":"Same"},
            {"Use":"Common/TimeStamp","Name":"Time"}]},
        {"Use":"Common/CopyText","Name":"Code","Text":"Late Supper#12"}]})");
    Get<UiSelection>("Full").UpdateUiWithAsset(8);
    Get<UiSelection>("Full").UpdateQuantityAndCapacity(12, 50);
    Get<RarityUIController>("Full").SetRarityColor(SharedModel::Rarity::Hero);
    Get<UiSelection>("Low").UpdateQuantityAndCapacity(0, 0);
    Get<UiSelection>("Empty").ClearQuantity();
    Get<TenvoEngine::CountDiffController>("Up").UpdateCountDifference(12);
    Get<TenvoEngine::CountDiffController>("Down").UpdateCountDifference(-3);
    Get<TenvoEngine::CountDiffController>("Same").UpdateCountDifference(0);
    Get<TimeStampView>("Time").UpdateRemainTime(3700);
    EXPECT_EQ(TextOf("Full/Counts/Quantity") + TextOf("Full/Counts/Capacity"), "12/50");
    EXPECT_EQ(TextOf("Low/Counts/Quantity") + TextOf("Low/Counts/Capacity"), "<color=Coral>0</color>");
    EXPECT_EQ(TextOf("Down/Text"), "3");
    EXPECT_FALSE(canvas->Find("Same")->IsActive());
    Tap("Copy");
    EXPECT_TRUE(canvas->Find("Copied")->IsActive());
    EXPECT_FALSE(Get<Engine::Button>("Copy").IsInteractable());
    canvas->Get<Engine::Canvas>()->ReferenceHeight = 480;
    SavePicture("slots", 720, 480);
    EXPECT_EQ(FaultsOf(*canvas), "");

    Get<UiSelection>("Low").UpdateUiWithAsset(8);
    Get<UiSelection>("Low").UpdateUiWithAsset({});
    EXPECT_EQ(Get<Engine::Image>("Low/Icon").Picture(), "icons/crate");
}

TEST_F(AssetViewsTest, TimeStampsTellTheTimeInTheirOwnWay) {
    Show(R"({"Use":"Common/TimeStamp","Name":"TimeStamp"})");
    auto& stamp = Get<TimeStampView>("TimeStamp");
    const auto now = Core::DateTime::Of(2026, 5, 4, 15, 30);
    Core::ManualClock clock(now);
    const struct {
        Core::DateTime Date;
        TimeStampViewType Type;
        const char* Text;
    } cases[] = {{now, TimeStampViewType::None, "15:30"},
                 {now, TimeStampViewType::StartIn, "Starts in 15:30"},
                 {now.AddHours(2), TimeStampViewType::EndIn, "Ends in 2h"},
                 {now.AddHours(-3), TimeStampViewType::Past, "3hoursSymbol"},
                 {now.AddDays(-400), TimeStampViewType::Past, ">2weeksSymbol"}};
    for (const auto& [date, type, text] : cases) {
        stamp.UpdateUI(date, type);
        EXPECT_EQ(stamp.timeText->Text(), text);
    }
    // Out of sight it ages, too.
    stamp.UpdateUI(now, TimeStampViewType::Past);
    stamp.Object().SetActive(false);
    clock.Now = now.AddHours(3);
    stamp.Object().SetActive(true);
    EXPECT_EQ(stamp.timeText->Text(), "3hoursSymbol");
    stamp.UpdateUI(Core::DateTime::Of(2201, 1, 1), TimeStampViewType::None);
    EXPECT_FALSE(stamp.Object().IsActive());
}

TEST_F(AssetViewsTest, TheVersionNamesBuildArtAndServer) {
    Show(
        R"({"Name":"About","Size":[300,90],"VersionTextHelper":{"versionText":"A","assetVersionText":"B","curEnvironmentText":"C"},
        "Children":[{"Name":"A","Label":{}},{"Name":"B","Label":{}},{"Name":"C","Label":{}}]})");
    EXPECT_EQ(TextOf("A"), "versionSymbol" VERSION ".11239");
    EXPECT_TRUE(TextOf("B").starts_with("Asset: "));
    EXPECT_TRUE(TextOf("C").starts_with("Env: "));
}

TEST_F(AssetViewsTest, RarityColoursWhatItIsGiven) {
    Show(R"({"Name":"Card","Size":[99,99],"Image":{},"Gradient":{},"UIGradientBasic":{},"OutlineEffect":{},
        "RarityUIController":{"rarityGraphics":[{"colorAlpha":0.5},{"graphic":"Card","colorAlpha":0.5},{"OutlineEffect":"Card","colorType":"BlackColor"}],
            "rarityGradients":[{"UIGradient":"Card"},{"GradientEffect":"Card","color2Alpha":0.25}]}})");
    const Color epic = *Color::Parse("#b65cff");
    auto& card = Get<RarityUIController>("Card");
    card.SetRarityColor(SharedModel::Rarity::Epic);
    card.SetRarityColor(static_cast<SharedModel::Rarity>(77));  // of a newer server
    EXPECT_EQ(Get<Engine::Image>("Card").Color(), epic.WithAlpha(0.5f));
    EXPECT_EQ(Get<Engine::OutlineEffect>("Card").Color(), (Color{0, 0, 0, 1}));
    EXPECT_EQ(Get<TenvoEngine::UIGradientBasic>("Card").MColor1(), epic);
    const auto& stops = Get<Engine::Gradient>("Card").Stops();
    EXPECT_EQ(stops.front().Color, (Color{0, 0, 0, 0.25f}));
    EXPECT_EQ(stops.back().Color, epic);
}

}  // namespace Orvane2
