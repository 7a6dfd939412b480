#pragma once
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Home/MenuTest.h"
#include "SharedModel/Models/Designs/Planet.h"

namespace Orvane2 {

// A captain who looks at the map.
class GalaxyTest : public MenuTest {
protected:
    ~GalaxyTest() override { Engine::Canvas::SetDensity(0); }  // whoever comes next may have no phone

    void ComeHome(const std::string& account) {
        HomeTest::ComeHome(account);
        WaitForLatecomers();
        Arrive();
    }
    GmController& Map() {
        GmController* const map = GmController::Instance();
        return map ? *map : throw std::runtime_error("There is no map: the game has begun anew.");
    }
    // Until the camera rests, and what goes with it.
    void Arrive() {
        world.Steps(5, 0.05);
        EXPECT_TRUE(Becomes([&] { return !Map().floatingWarpSmoothstep->IsInTransitionState(); }));
        world.Steps(20, 0.05);
    }
    void LookAt(int planetId) {
        GmPlanetNode& planet = *Map().GetPlanetNodeById(planetId);
        GmStarNode& star = *Map().GetSystemNodeById(planet.Planet().StarSystemId);
        if (Map().CurSelectedGmStarNode() != &star) {
            Map().WarpToGalaxyView(), Arrive();
            Map().StarSystemClicked(star), Arrive();
        }
        Map().PlanetClicked(planet), Arrive();
    }
    void See(const std::string& picture, Engine::Vector2 screen = {1920, 1080}) {
        UseScreen(screen);
        world.Steps(20, 0.05);
        for (int i = 0; i < 2; ++i) {  // a new window has its own density
            SavePicture(picture, static_cast<int>(screen.x), static_cast<int>(screen.y));
            UseScreen(screen);
            world.Steps(10, 0.05);
        }
        UseScreen({1920, 1080});
        world.Steps(2);
    }
    void UseScreen(Engine::Vector2 pixels) {
        constexpr float PhoneHeight = 500;
        Engine::Canvas::SetDensity(pixels.y < PhoneHeight ? 160 : 0);
        Engine::Canvas::SetScreen(pixels);
    }
};

}  // namespace Orvane2
