#include <fmt/format.h>

#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Ships/Selection.h"

namespace Orvane2 {
namespace {

using Engine::Vector2;
using Engine::Vector3;
using Kind = Engine::InputEvent::Kind;

struct CamerasTest : HomeTest {
    CameraControllerMain& Camera() { return *world.FindFirst<CameraControllerMain>(); }
    Engine::Rectangle HullOnScreen() {
        const Engine::Rectangle& hull = Ship().HullFrame();
        const Vector2 low = PlaceOf(Ship().Object().ToWorld(Vector3(hull.Min(), 0))),
                      high = PlaceOf(Ship().Object().ToWorld(Vector3(hull.Max(), 0)));
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }
};

struct WholeShipTest : CamerasTest, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Accounts, WholeShipTest, testing::Values("newcomer", "captain", "admiral"));

TEST_P(WholeShipTest, IsSeenOnEveryScreen) {
    const std::string account = GetParam();
    ComeHome(account);
    for (const Vector2 screen : {Vector2(1280, 720), Vector2(844, 390), Vector2(1024, 768), Vector2(1680, 720)}) {
        SavePicture(fmt::format("home-{}-{}x{}", account, screen.x, screen.y), static_cast<int>(screen.x),
                    static_cast<int>(screen.y));
        world.Steps(10, 0.1);
        const Engine::Rectangle hull = HullOnScreen();
        EXPECT_GE(hull.Min().x, 0) << account << screen.x;
        EXPECT_GE(hull.Min().y, 0) << account << screen.x;
        EXPECT_LE(hull.Max().x, screen.x) << account << screen.x;
        EXPECT_LE(hull.Max().y, screen.y) << account << screen.x;
        EXPECT_GT(std::max(hull.Width / screen.x, hull.Height / screen.y), 0.6f) << account << screen.x;
    }
}

}  // namespace
}  // namespace Orvane2
