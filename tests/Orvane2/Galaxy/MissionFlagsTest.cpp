#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmMissionFlags.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Galaxy/GmTasks.h"
#include "Orvane2/Home/MenuTest.h"

namespace Orvane2 {

struct MissionFlagsTest : MenuTest {
    GmController& Map() { return *GmController::Instance(); }
    void Arrive() {
        world.Steps(5, 0.05);
        EXPECT_TRUE(Becomes([&] { return !Map().floatingWarpSmoothstep->IsInTransitionState(); }));
        world.Steps(20, 0.05);
    }
    void See(const std::string& picture, int width = 1920, int height = 1080) {
        for (int i = 0; i < 3; ++i) SavePicture(picture, width, height);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2);
    }
};

TEST_F(MissionFlagsTest, Look) {
    ComeHome("admiral");

    ASSERT_FALSE(HasFailure());
    Arrive();
    See("flags-home");
    Map().WarpToGalaxyView();
    Arrive();
    See("flags-galaxy");
    Map().WarpToCurrentUserStarSystemView();
    Arrive();
    See("flags-system");
    Map().WarpToShipsPlanet();
    Arrive();
    See("flags-planet");
}

}  // namespace Orvane2
