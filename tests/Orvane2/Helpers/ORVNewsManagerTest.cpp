#include "Orvane2/Helpers/ORVNewsManager.h"

#include <gtest/gtest.h>

#include "Core/Clock.h"
#include "Engine/TestWorld.h"
#include "SharedModel/Models/Designs/NewsDesign.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/SampleScene.h"

namespace Orvane2 {

struct NewsScene : TenvoEngine::SampleScene {
    int Opened = 0;
    void OpenMenuPanel(const TenvoEngine::MenuPanelClass& panel, const std::function<void(TenvoEngine::MenuPanel&)>&,
                       bool) override {
        EXPECT_EQ(panel.Name, "LaunchWelcomeMenuPanel");
        ++Opened;
    }
    COMPONENT
};
DESCRIBE_COMPONENT(NewsScene, TenvoEngine::SampleScene)
END

TEST(NewsTest, NewsOpenOnceADayAndForEachNewerOne) {
    Engine::TestWorld world;
    TenvoEngine::SaveManager::Open(testing::TempDir() + "/news");
    TenvoEngine::SaveManager::DeleteAll();
    SharedModel::TestPlayer player;
    Core::ManualClock clock(Core::DateTime::Of(2026, 5, 4, 12));
    const NewsScene& home = Engine::Object::Create("Home").Add<NewsScene>();
    const auto opensAt = [&](int day, int hour) {
        const int before = home.Opened;
        clock.Now = Core::DateTime::Of(2026, 5, day, hour);
        ORVNewsManager::InitNews();
        return home.Opened > before;
    };
    SharedModel::InstallDesigns<SharedModel::NewsDesign>(
        R"({"1":{"Id":1,"FromDate":"2026-05-04T10:00:00Z","ExpiryDate":"2026-05-06T10:00:00Z"},
            "2":{"Id":2,"FromDate":"2026-05-04T16:00:00Z","ExpiryDate":"2026-05-05T00:00:00Z"},
            "3":{"Id":3,"FromDate":"2026-05-10T00:00:00Z","ExpiryDate":"2026-05-11T00:00:00Z","RepeatsAfterDays":8}})");
    EXPECT_FALSE(opensAt(4, 9));
    EXPECT_TRUE(opensAt(4, 12));
    EXPECT_FALSE(opensAt(4, 15));
    EXPECT_TRUE(opensAt(4, 17));  // something newer
    EXPECT_FALSE(opensAt(4, 18));
    EXPECT_TRUE(opensAt(5, 1));
    EXPECT_FALSE(opensAt(7, 1));
    player.TimeDifference = -86400;  // the device is a day ahead
    EXPECT_TRUE(opensAt(7, 1));
    player.TimeDifference = 0;
    for (const int day : {9, 11, 17, 19, 25, 27}) EXPECT_FALSE(opensAt(day, 12)) << day;
    for (const int day : {10, 18, 26}) EXPECT_TRUE(opensAt(day, 12)) << day;  // it comes round

    clock.Now = Core::DateTime::Of(2026, 6, 1, 12);
    ORVNewsManager::ShowNews();  // there are none to read
    SharedModel::InstallDesigns<SharedModel::NewsDesign>(
        R"({"4":{"Id":4,"FromDate":"2026-06-01T10:00:00Z","ExpiryDate":"2026-06-02T10:00:00Z"}})");
    EXPECT_TRUE(ORVNewsManager::ShouldShowNews()) << "nobody has seen what came late";
}

}  // namespace Orvane2
