#include "LocalServer/Leagues.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/TestDesigns.h"

namespace LocalServer {

struct Leagues : testing::Test {
    static std::string NewFolder() {
        const std::string folder = testing::TempDir() + "leagues";
        std::filesystem::remove_all(folder);
        std::filesystem::create_directory(folder);
        return folder;
    }

    Realm realm{NewFolder()};
    Core::ManualClock clock{DateTime::Of(2026, 1, 10)};
};

TEST_F(Leagues, RunAsLongAndAsOftenAsTheySay) {
    InstallDesigns<LeagueDesign>(R"({
        "1":{"Id":1,"LeagueType":1,"Duration":"7200"},
        "2":{"Id":2,"LeagueType":1,"Duration":"7200","OneTimeStartDate":"2026-01-10T11:00:00Z"},
        "3":{"Id":3,"LeagueType":1,"Duration":"129600"},
        "4":{"Id":4,"LeagueType":1}})");
    const auto seasonsAt = [&](double hour) {
        clock.Now = DateTime::Of(2026, 1, 10).AddHours(hour);
        std::string seasons;
        for (const std::shared_ptr<LeagueSeason>& season : OpenSeasons(realm))
            seasons += fmt::format("{}#{} until {} ", season->LeagueDesignId, season->Seq,
                                   (season->EndDate - DateTime::Of(2026, 1, 10)).TotalHours());
        return seasons;
    };
    EXPECT_EQ(seasonsAt(10.5), "1#1 until 12 3#1 until 36 ");
    EXPECT_EQ(seasonsAt(11.5), "1#1 until 12 3#1 until 36 2#1 until 13 ");
    EXPECT_EQ(seasonsAt(12.5), "3#1 until 36 2#1 until 13 1#2 until 14 ");
    EXPECT_EQ(seasonsAt(13.5), "3#1 until 36 1#2 until 14 ");
    EXPECT_EQ(seasonsAt(37), "1#3 until 38 3#2 until 72 ") << "each as long as the first";
    EXPECT_EQ(realm.LeagueSeasons.All().size(), 5u) << "those, and the last of each league that has ended";
    EXPECT_EQ(realm.LeagueSeasons.All().rbegin()->first, 6) << "they are counted: players read which one it is";
}

TEST_F(Leagues, HavePlacesForPeople) {
    InstallDesigns<LeagueDesign>(R"({"1":{"Id":1,"LeagueType":1,"Duration":"7200","MaxUserCount":2}})");
    const auto enter = [&](const char* notes) {
        const auto user = std::make_shared<ORVUser>();
        user->Id = realm.NextId();
        user->Notes = notes;
        const auto ship = std::make_shared<Ship>();
        ship->Id = realm.NextId();
        ship->Items = MakeList<Item>();
        EnterAny(realm.AddPlayer(user, ship));
        return StandingOf(realm, user->Id) != nullptr;
    };
    const char *const neighbour = "neighbour", *const person = "";
    EXPECT_TRUE(enter(neighbour));
    EXPECT_TRUE(enter(neighbour));
    EXPECT_FALSE(enter(neighbour));
    EXPECT_TRUE(enter(person));
    EXPECT_TRUE(enter(person));
    EXPECT_FALSE(enter(person));
    realm.RemovePlayer(realm.Standings.All().rbegin()->second->UserId);
    EXPECT_TRUE(enter(person)) << "somebody has left for good";

    Player& last = realm.PlayerOf(realm.Standings.All().rbegin()->second->UserId);
    InstallDesigns<LeagueDesign>(R"({"2":{"Id":2,"LeagueType":1,"Duration":"7200"}})");
    OpenSeasons(realm);
    EnterAny(last);
    EXPECT_EQ(StandingOf(realm, last.Id())->LeagueDesignId, 2) << "there is no such league any more";
}

}  // namespace LocalServer
