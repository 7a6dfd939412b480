#include "Orvane2/Galaxy/GmLabels.h"

#include <fmt/format.h>

#include <map>

#include "Orvane2/Galaxy/GalaxyTest.h"
#include "Orvane2/Galaxy/GmMarkers.h"
#include "Orvane2/Texts/LocalizationManager.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace Orvane2 {
namespace {

using Engine::Rectangle, Engine::Vector2, Engine::Vector3;

struct MapLabels : GalaxyTest {
    // Shown, and at least partly within the picture.
    std::vector<GmLabel*> Shown() {
        const Rectangle screen = ScreenBounds(*Map().gmUiController->markers);
        std::vector<GmLabel*> shown;
        for (const auto& label : canvas->GetAllInChildren<GmLabel>())
            if (!label->isPanel && label->IsShown() && Cover(ScreenBounds(label->Object()), screen))
                shown.push_back(label.TryGet());
        return shown;
    }
    static bool Cover(const Rectangle& a, const Rectangle& b) {
        constexpr float Touching = 1;
        const Vector2 common = glm::min(a.Max(), b.Max()) - glm::max(a.Min(), b.Min());
        return std::min(common.x, common.y) > Touching;
    }
    static std::string NameOf(const GmLabel& label) {
        const auto* const text = label.Object().GetInChildren<Engine::Label>();
        return label.Object().Path() + (text ? " " + std::string(text->Text()) : "");
    }
    void ExpectRoomForAll(const std::string& when) {
        const std::vector<GmLabel*> shown = Shown();
        for (size_t i = 0; i < shown.size(); ++i)
            for (size_t j = 0; j < i; ++j)
                EXPECT_FALSE(Cover(ScreenBounds(shown[i]->Object()), ScreenBounds(shown[j]->Object())))
                    << when << ": " << NameOf(*shown[i]) << " and " << NameOf(*shown[j]);
    }
    // Of what is that important, wherever its picture is seen.
    void ExpectNames(float weight, const std::string& when) {
        const Rectangle screen = ScreenBounds(*Map().gmUiController->markers);
        for (const auto& marker : canvas->GetAllInChildren<GmCanvasObject>()) {
            if (!marker->name || marker->name->weight < weight || !marker->name->IsActive()) continue;
            if (marker->Alpha() < 1 || !screen.Contains(Vector2(marker->Object().WorldPosition()))) continue;
            EXPECT_TRUE(marker->name->IsShown()) << when << ": " << NameOf(*marker->name);
        }
    }
    void Move(Vector3 step) {
        Engine::Object& eye = Map().gmCamera->Object();
        eye.SetWorldPosition(eye.WorldPosition() + eye.WorldRotation() * step);
    }
};

struct MapInLanguage : MapLabels, testing::WithParamInterface<const char*> {
    MapInLanguage() { LocalizationManager::BeginIn(GetParam()); }
    ~MapInLanguage() override { LocalizationManager::BeginIn("en"); }
};

TEST_P(MapInLanguage, NothingCoversAnotherAtAnyZoom) {
    constexpr int HarbourHouse = 21;
    ComeHome("admiral");
    for (const bool isUnderWay : {false, true}) {
        if (isUnderWay) Map().TravelToPlanet(HarbourHouse, false), Arrive();
        for (const Vector2 screen : {Vector2(1920, 1080), Vector2(1280, 720), Vector2(844, 390)}) {
            UseScreen(screen), world.Steps(2);
            for (const auto view : {GalaxyViewState::Galaxy, GalaxyViewState::StarSystem}) {
                if (view == GalaxyViewState::Galaxy) Map().WarpToGalaxyView();
                else Map().WarpToCurrentUserStarSystemView();
                Arrive();
                const float away = Map().gmCamera->Object().WorldPosition().y;
                Move({0, 0, away / 2});  // from near to far
                constexpr int AsItOpens = 1;
                const GmGeneralConfig& config = Map().gmGeneralConfig;
                const bool isGalaxy = view == GalaxyViewState::Galaxy;
                const float highest = (isGalaxy ? config.galaxyBoundaryMax : config.starSystemBoundaryMax).y;
                for (int zoom = 0;; ++zoom) {
                    Move({0, 0, -away / 4}), world.Steps(10, 0.05);
                    if (Map().gmCamera->Object().WorldPosition().y > highest) break;
                    const std::string when = fmt::format("{} {}x{} {} {}", isUnderWay ? "under way" : "moored",
                                                         screen.x, screen.y, static_cast<int>(view), zoom);
                    ExpectRoomForAll(when);
                    ExpectNames(zoom > AsItOpens ? GmWeight::Course : GmWeight::Mission, when);
                }
            }
        }
    }
}
INSTANTIATE_TEST_SUITE_P(Languages, MapInLanguage, testing::Values("en", "de", "ja", "ar"));

TEST_F(MapLabels, EachCaptainsNameIsNearestToTheirOwnShip) {
    ComeHome("admiral");
    const auto isNamed = [](const auto& captain) { return captain->name->IsActive() && captain->name->IsShown(); };
    const auto look = [&](const char* when) {
        Arrive();
        Draw(1920, 1080);  // nobody names a ship before its drawing has come
        world.Steps(20, 0.05);
        const auto captains = canvas->GetAllInChildren<GmNeighbourUi>();
        EXPECT_TRUE(std::ranges::any_of(captains, isNamed)) << when;
        const auto away = [](const GmNeighbourUi& ship, const GmNeighbourUi& name) {
            return glm::distance(Vector2(ship.Object().WorldPosition()), ScreenBounds(name.name->Object()).Center());
        };
        for (const auto& captain : captains) {
            if (!isNamed(captain)) continue;
            for (const auto& other : captains)
                if (other->floatingTarget->Find("Hull")->IsActive())
                    EXPECT_LE(away(*captain, *captain), away(*other, *captain))
                        << when << ": " << NameOf(*captain->name) << " at the ship of " << NameOf(*other->name);
        }
    };
    Map().WarpToCurrentUserStarSystemView(), look("around the star");
    Map().WarpToShipsPlanet(), look("before the planet");
    Map().OnButtonShipClicked(), look("at home");
}

TEST_F(MapLabels, AtHomeNoneLiesOnTheWorkOnANewHull) {
    ComeHome("captain");
    Record().UpgradeShipDesignId = 4, Record().UpgradeStartDate = Core::Clock::UtcNow();
    Record().RaiseVersion();
    Engine::Input::Feed({.What = Engine::InputEvent::Kind::Wheel, .Place = {960, 540}, .Amount = {0, -10}});
    world.Steps(30, 0.1);
    const Engine::Object& bar = Ship().upgradeProgressBar->Object();
    const Vector2 low = PlaceOf(bar.ToWorld({bar.Rectangle().Min(), 0})),
                  size = PlaceOf(bar.ToWorld({bar.Rectangle().Max(), 0})) - low;
    EXPECT_TRUE(bar.IsActive());
    EXPECT_FALSE(Shown().empty());
    for (const GmLabel* const label : Shown())
        EXPECT_FALSE(Cover(ScreenBounds(label->Object()), {low.x, low.y, size.x, size.y})) << NameOf(*label);
}

TEST_F(MapLabels, NoNameFlickersBelowATremblingHand) {
    constexpr float Tremble = 3, Still = 8;
    ComeHome("admiral");
    UseScreen({844, 390}), world.Steps(2);
    Map().WarpToGalaxyView(), Arrive();
    const auto look = [&] {
        std::map<std::string, Vector2> names;
        for (const GmLabel* const label : Shown())
            names[NameOf(*label)] = Vector2(label->Object().Placement().Position);
        return names;
    };
    for (int place = 0; place < 30; ++place) {
        Move({20, 0, 0}), world.Steps(5, 1.0 / 60);
        const auto before = look();
        for (const float way : {-Tremble, Tremble, -Tremble, Tremble}) {
            Move({way, 0, 0}), world.Steps(2, 1.0 / 60);
            const auto now = look();
            EXPECT_EQ(now.size(), before.size()) << place;
            for (const auto& [name, side] : now)
                EXPECT_TRUE(before.contains(name) && glm::distance(before.at(name), side) < Still) << name;
        }
    }
}

}  // namespace
}  // namespace Orvane2
