#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmFlights.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Home/HomeTest.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"

namespace Orvane2 {

struct GalaxyMap : HomeTest {
    GmController& Map() { return *GmController::Instance(); }
    void Arrive() {
        world.Steps(5, 0.05);
        EXPECT_TRUE(Becomes([&] { return !Map().floatingWarpSmoothstep->IsInTransitionState(); }));
        world.Steps(20, 0.05);
    }
    void Look(const std::string& picture, int width = 1920, int height = 1080) {
        for (int i = 0; i < 3; ++i) SavePicture(picture, width, height);
        Engine::Canvas::SetScreen({1920, 1080});
    }
};

TEST_F(GalaxyMap, IsOneWorldFromFarAndNear) {
    ComeHome("admiral");
    if (HasFatalFailure()) return;
    Arrive();
    world.Steps(20, 0.1);
    TenvoEngine::AlertController::HideAllAlerts();
    const std::pair<int, int> explored[]{{1, 100}, {2, 100}, {3, 100}, {5, 100}, {6, 100}, {7, 35}, {4, 60}};
    for (const auto& [id, part] : explored) {
        Record().UserStarSystems->push_back(SharedModel::UserStarSystem::CreateUserStarSystem(1, id));
        Record().UserStarSystems->back()->IncreaseExplorationPercentage(part);
    }
    Map().gmUiController->ShowExplored();
    Map().WarpToGalaxyView();
    Arrive();
    Look("galaxy-chart");
    Map().WarpToCurrentUserStarSystemView();
    Arrive();
    Look("galaxy-system");
    Map().WarpToShipsPlanet();
    Arrive();
    Look("galaxy-planet");
    EXPECT_TRUE(canvas->Find("Way/Here")->IsActive()) << "the ship is there";
    EXPECT_FALSE(canvas->Find("Way/Travel")->IsActive());

    Map().TravelToPlanet(21, false);
    Arrive();
    Map().WarpToGalaxyView();
    Arrive();
    Look("galaxy-under-way");
    Map().WarpToCurrentUserStarSystemView();
    Arrive();
    Look("galaxy-system-under-way");
    Map().PlanetClicked(*Map().GetPlanetNodeById(21));
    Arrive();
    Look("galaxy-goal");
    EXPECT_TRUE(canvas->Find("Way/Coming")->IsActive());
}

}  // namespace Orvane2
