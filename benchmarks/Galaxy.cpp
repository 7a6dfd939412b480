/*
 * Measures the galaxy map inside the running game: frames of the chart, camera flights, the
 * planning of trips, and the memory that flights leave behind. Flights are started through the
 * map's controller and then stepped until its camera transition is over. For the large cases the
 * designs are first extended to 200 stars and the main scene is loaded again. Whatever depends on
 * the set of stars, such as the lamps, has to come after that.
 */
#include <algorithm>
#include <cmath>

#include "AdmiralAtHome.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Ship/TripPlan.h"

namespace Orvane2 {
namespace {

GmController& Map() { return *GmController::Instance(); }

// Our own work for the slowest frame until the camera rests.
double SlowestFrameOfFlight(AdmiralAtHome& home) {
    double slowest = 0;
    // At least one frame is run, so there is a result in milliseconds even if the camera already
    // rests.
    do {
        const auto begin = std::chrono::steady_clock::now();
        home.Work();
        const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - begin;
        slowest = std::max(slowest, time.count());
    } while (Map().floatingWarpSmoothstep->IsInTransitionState());
    return slowest;
}

// Goes through the designs of the moment, so stars that are added later stay dark.
void LightAllLamps() {
    SharedModel::Ship& ship = PlayersShip();
    for (const SharedModel::StarSystem* const system : SharedModel::StarSystem::AllDesignsList()) {
        ship.UserStarSystems->push_back(SharedModel::UserStarSystem::CreateUserStarSystem(0, system->Id));
        ship.UserStarSystems->back()->IncreaseExplorationPercentage(100);
    }
}

// The ship is under way, all lamps burn, and the camera rests above them.
double FrameOfChart(AdmiralAtHome& home) {
    LightAllLamps();
    Map().gmUiController->ShowExplored();
    // Each flight has to end before the next one starts. The second more of frames then lets the
    // chart settle before it is measured.
    Map().TravelToPlanet(21, false);
    SlowestFrameOfFlight(home);
    Map().WarpToGalaxyView();
    SlowestFrameOfFlight(home);
    for (int i = 0; i < 60; ++i) home.Work();
    return Benchmarks::Microseconds([&] { home.Work(); }) / 1000;
}

// 200 stars with 5 planets each and some 400 ways, in rows behind those that there are.
void OpenALargeGalaxy(AdmiralAtHome& home) {
    using SharedModel::StarSystem, SharedModel::StarSystemLink, SharedModel::Planet;
    constexpr int Stars = 200, InRow = 20, Planets = 5, Step = 90, Pattern = 1;
    // Copies of the current designs are extended and handed back as a whole at the end.
    const auto stars = SharedModel::MakeDesigns<StarSystem>();
    const auto ways = SharedModel::MakeDesigns<StarSystemLink>();
    const auto planets = SharedModel::MakeDesigns<Planet>();
    *stars = StarSystem::AllDesigns(), *ways = StarSystemLink::AllDesigns(), *planets = Planet::AllDesigns();
    // Adds a copy of the pattern under the highest number so far plus one, so the designs must not
    // be empty. The copy gets its new number only after it is stored.
    const auto add = [](auto& designs, const auto& pattern) -> auto& {
        const int id = std::ranges::max(designs, {}, [](const auto& one) { return one.first; }).first + 1;
        designs.Set(id, std::make_shared<std::decay_t<decltype(pattern)>>(pattern));
        designs.Get(id)->Id = id;
        return *designs.Get(id);
    };
    const auto link = [&](int from, int to) {
        // A way is two designs, one for each direction.
        for (const auto& [one, other] : {std::pair(from, to), std::pair(to, from)}) {
            StarSystemLink& way = add(*ways, *StarSystemLink::AllDesignsList().front());
            way.FromStarSystemId = one, way.ToStarSystemId = other;
        }
    };
    // Takes for granted that the numbers there are run from 1 without a gap. Only then is the
    // number that add gives to the star the same as id, which the links and planets use.
    for (int id = static_cast<int>(stars->size()) + 1; id <= Stars; ++id) {
        StarSystem& star = add(*stars, *StarSystem::FindById(Pattern));
        // Star 45 is put at -450, 180: column 5 less 10, and row 2, each times 90.
        star.X = (id % InRow - InRow / 2) * Step, star.Y = id / InRow * Step;
        link(id, id - 1);
        // Star 45 is linked to 44 beside it and to 25 in the row before. Below 21 the second way
        // leads to star 1.
        link(id, std::max(id - InRow, 1));
        for (int i = 0; i < Planets; ++i) {
            Planet& planet = add(*planets, *Planet::GetPlanetByStarSystemId(Pattern).front());
            planet.StarSystemId = id, planet.OrbitDegree = i * 70;
        }
    }
    StarSystem::PopulateDesigns(stars), StarSystemLink::PopulateDesigns(ways), Planet::PopulateDesigns(planets);
    // Loaded after the designs are replaced, so that the chart is built with the new stars.
    const auto loading = LoadGameScene("MainScene");
    while (!loading.IsComplete()) home.Frame(0.1);
    for (int i = 0; i < 60; ++i) home.Frame(0.1);
    TenvoEngine::AlertController::HideAllAlerts();
}

}  // namespace

PROMISE("our own work for a frame of the chart, with a route, flags and all names", "ms", 2) {
    AdmiralAtHome home;
    return FrameOfChart(home);
}

PROMISE("the same with 200 stars, 400 ways and 1,000 planets", "ms", 4) {
    AdmiralAtHome home;
    OpenALargeGalaxy(home);
    return FrameOfChart(home);
}

PROMISE("time and price of a trip among 200 stars and 400 ways", "ms", 0.5) {
    AdmiralAtHome home;
    OpenALargeGalaxy(home);
    LightAllLamps();
    int goal = 0;
    return Benchmarks::Microseconds([&] {
               // Runs from 1 to 200 and starts again, so each plan has another goal than the one
               // before.
               goal = goal % 200 + 1;
               Benchmarks::Keep(
                   PlanTrip(PlayersShip(), SharedModel::Planet::GetPlanetByStarSystemId(goal).front()->Id).Seconds);
           }) /
           1000;
}

PROMISE("from the first touch of the map's button to its picture", "s", 0.1) {
    AdmiralAtHome home;
    const auto start = std::chrono::steady_clock::now();
    Map().GalaxyClicked();
    home.Frame(1.0 / 60);
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;
    // If the click did not lead to the galaxy view, the time means nothing, and infinity keeps the
    // promise from being held by mistake.
    return Map().curGmViewState == GalaxyViewState::Galaxy ? passed.count() : INFINITY;
}

PROMISE("the longest frame of a flight from the chart down to a planet", "ms", 8) {
    AdmiralAtHome home;
    double best = INFINITY;
    for (int i = 0; i < 5; ++i) {
        Map().WarpToGalaxyView();
        SlowestFrameOfFlight(home);
        Map().StarSystemClicked(*Map().GetCurrentDepartStarSystemNode());
        const double toStar = SlowestFrameOfFlight(home);
        Map().WarpToPlanetView(*Map().GetCurrentDepartPlanetNode());
        // The flight has two legs, to the star and on to the planet, and the slower frame of both
        // counts. The way up to the chart is not part of it. The best of five flights leaves out
        // chance delays.
        best = std::min(best, std::max(toStar, SlowestFrameOfFlight(home)));
    }
    return best;
}

PROMISE("memory that 100 flights from the ship to the chart and back take", "MB", 1) {
    AdmiralAtHome home;
    const auto flights = [&](int count) {
        for (int i = 0; i < count; ++i) {
            Map().WarpToGalaxyView();
            SlowestFrameOfFlight(home);
            Map().WarpToShipView();
            SlowestFrameOfFlight(home);
        }
        return Benchmarks::HeldMegabytes();
    };
    // Ten flights first, so that what is loaded once and then kept does not count as growth.
    const double before = flights(10);
    return flights(100) - before;
}

}  // namespace Orvane2
