/*
 * Plays people who are new to the local server and checks what they get and what is refused to
 * them before and after they choose their first ship. Until then their ship has the satellite
 * design, which the tests use as the sign that nothing was chosen. A choice needs Dress first,
 * then Choose, and Look fetches the user again to see the result. The player from ServerTest
 * stands for somebody who already has a ship. Some tests restart the server in between and come
 * back with the same device key.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "Engine/Storage/Storage.h"
#include "LocalServer/ServerTest.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Apis/LeaderboardMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"

// Who is new has no ship yet.
namespace LocalServer {
namespace {

// PiratePaint belongs to Sprat and GrayPaint to hull 8, which is why Sprat in GrayPaint can serve
// as a refused choice.
constexpr int Sprat = 5, Wick = 1, PiratePaint = 4, GrayPaint = 11;

struct AshoreTest : ServerTest {
    // A paint of 0 stands for no wish, and the ship is granted without one.
    static ChooseShipRequest Choose(int shipDesignId, int paint = 0) {
        ChooseShipRequest request;
        request.ShipDesignId = shipDesignId;
        request.ShipSkinDesignId = paint;
        return request;
    }
    // Sends the gender and then the looks, and returns the looks as sent, so that a test can
    // compare them with what the captain wears later. The checks are EXPECT because ASSERT cannot
    // be used in a function that returns a value.
    static CharacterLookJson Dress(TestPlayer& player, GenderType gender) {
        SetGenderTypeRequest who;
        who.GenderType = gender;
        EXPECT_TRUE(player.Ask(who).IsSuccess());
        SetGenderAndCharacterLooksRequest looks;
        looks.GenderType = gender;
        looks.CharacterLookJson = std::make_shared<CharacterLookJson>();
        looks.CharacterLookJson->HairCharacterTraitDesignId = 109;
        looks.CharacterLookJson->ShoesCharacterTraitDesignId = 272;
        EXPECT_TRUE(player.Ask(looks).IsSuccess());
        return *looks.CharacterLookJson;
    }

    TestPlayer ashore{server, "fresh"};
};

TEST_F(AshoreTest, GivesEachPeoplesShipWithCrewAndPaintAtItsHomePort) {
    struct Case {
        int Ship, Race, Planet;
        int Paint;
    };
    // Only the first entry names its type; the bare braces after it take theirs from the list. The
    // numbers are ship, race, home planet and paint.
    for (const auto& [hull, race, planet, paint] :
         {Case{Sprat, 1, 11, PiratePaint}, {6, 2, 21, 6}, {7, 3, 31, 8}, {8, 5, 41, GrayPaint}}) {
        SCOPED_TRACE(hull);
        // Each hull needs a player of its own, since nobody may choose twice.
        TestPlayer fresh(server, "fresh" + std::to_string(hull));
        ASSERT_EQ(Look(fresh)->Ship->ShipDesignId, Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID);
        const CharacterLookJson looks = Dress(fresh, GenderType::Female);
        const auto chosen = fresh.Ask(Choose(hull, paint));
        ASSERT_TRUE(chosen.IsSuccess()) << chosen.ErrorMessage.Value();
        // All that follows is read from a newly started server, so the ship, its paint and the
        // captain must have been stored and not only remembered.
        server.Kill();
        server.Start();

        TestPlayer again(server, fresh.DeviceKey);
        const std::shared_ptr<ORVUser> me = Look(again);
        const Ship& ship = *me->Ship;
        EXPECT_EQ(ship.ShipDesignId, hull);
        EXPECT_EQ(ship.OriginalRaceId, race);
        EXPECT_EQ(ship.CurrentPlanetId, planet);
        EXPECT_FALSE(ship.IsTravelling());
        EXPECT_EQ(Each(ship.UserStarSystems).size(), 1) << "no other system is known yet, and this one but once";
        EXPECT_EQ(ship.ActiveLayout()->CurrentShipSkinDesignId, paint);
        InspectShipRequest look;
        look.UserId = me->Id;
        // Asked by another player, as the paint has to reach others as well as the owner.
        EXPECT_EQ(TestPlayer(server).Ask(look).Ship->ActiveLayout()->CurrentShipSkinDesignId, paint) << "to others";
        // As many places in the layout as there are rooms means that each room is built in.
        EXPECT_EQ(ship.ActiveLayout()->RoomLayouts().size(), ship.Rooms->size()) << "nothing lies in the hold";
        const Character* const captain = ship.GetCaptainCharacter();
        ASSERT_TRUE(captain);
        EXPECT_EQ(captain->CharacterDesignId, Constant::PLAYER_BASE_CAPTAIN_FEMALE_DESIGN_ID);
        EXPECT_EQ(captain->CharacterLookJson->ToJson(), looks.ToJson());
        const RoomLayout* const place = ship.GetCharacterRoomLayout(captain->Id);
        ASSERT_TRUE(place);
        EXPECT_EQ(ship.GetRoom(place->Id)->RoomDesignId, 1) << "at the wheel";
        EXPECT_EQ(again.Ask(GetCaptainRequest()).Character->Id, captain->Id);
    }
}

TEST_F(AshoreTest, GivesOneShipOfTheOnesThatAreForNewcomers) {
    // Checks the reason and also that the refused request has changed nothing: the ship is still
    // the satellite.
    const auto refuses = [&](const ChooseShipRequest& request, const char* why) {
        EXPECT_EQ(ashore.Ask(request).ErrorMessage, why);
        EXPECT_EQ(Look(ashore)->Ship->ShipDesignId, Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID);
    };
    // This has to come before Dress, because it is the missing gender that is refused here
    // although the ship itself would do.
    refuses(Choose(Sprat), "Please choose who you are.");
    Dress(ashore, GenderType::Male);
    refuses(Choose(12345), "There is no such ship.");
    refuses(Choose(Wick), "Nobody begins with this ship.");
    refuses(Choose(Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID), "Nobody begins with this ship.");
    refuses(Choose(Sprat, GrayPaint), "This paint is not for this ship.");
    EXPECT_TRUE(ashore.Ask(Choose(Sprat)).IsSuccess());
    EXPECT_EQ(ashore.Ask(Choose(6)).ErrorMessage, "You have a ship already.");
    EXPECT_EQ(player.Ask(Choose(6)).ErrorMessage, "You have a ship already.");
}

TEST_F(AshoreTest, TakesGiftsAlongToTheFirstShip) {
    PurchaseCatalogRequest gift;
    gift.Argument = 1;
    ASSERT_TRUE(ashore.Ask(gift).IsSuccess());
    const int korrin = Held(*Look(ashore), Constant::KORRIN_ITEM_DESIGN_ID);
    // With none at all, the comparison at the end would hold even if the gift were lost.
    EXPECT_GT(korrin, 0);
    Dress(ashore, GenderType::Male);
    ASSERT_TRUE(ashore.Ask(Choose(Sprat)).IsSuccess());
    EXPECT_EQ(Held(*Look(ashore), Constant::KORRIN_ITEM_DESIGN_ID), korrin);
}

TEST_F(AshoreTest, KeepsNoMoreMailsThanAnybodyReads) {
    const int id = Look(ashore)->Id;
    // The test writes into the server's storage itself, so the server must be down meanwhile. The
    // inner block closes the storage before the server opens it again.
    server.Kill();
    {
        Engine::Storage world(server.World());
        // Numbers in the keys are padded to ten digits, which makes their order as text the same
        // as their order as numbers. Only mail 1 gets the activity type 7.
        for (int mail = 1; mail <= 300; ++mail)
            world.SetText(fmt::format("{:010}/Message/{:010}", id, mail),
                          fmt::format(R"({{"Id":{},"ActivityType":{}}})", mail, mail == 1 ? 7 : 0));
    }
    server.Start();
    TestPlayer again(server, ashore.DeviceKey);
    Dress(again, GenderType::Male);
    ASSERT_TRUE(again.Ask(Choose(Sprat)).IsSuccess()) << "which brings a mail";
    const auto mails = again.Ask(ListMailsRequest()).Messages;
    // Of the 300 written here and the one that comes with the ship, 99 are no longer listed. The
    // oldest of all is still the first, as it differs from its neighbours in its activity type.
    EXPECT_EQ(mails.size(), 202u);
    EXPECT_EQ(mails.front()->Id, 1) << "it still holds something";
}

TEST_F(AshoreTest, HasOneCaptainHoweverOftenTheyDress) {
    EXPECT_FALSE(ashore.Ask(GetCaptainRequest()).IsSuccess());
    // The same gender twice and a change of gender are both among these, and neither may add a
    // second captain.
    for (const GenderType gender : {GenderType::Male, GenderType::Female, GenderType::Female}) Dress(ashore, gender);
    EXPECT_EQ(Look(ashore)->Ship->Characters->size(), 1u);
}

TEST_F(AshoreTest, IsNobodysOpponentNeighbourOrRival) {
    const int id = Look(ashore)->Id;
    EXPECT_FALSE(ashore.Ask(OfflineMatchMakingRequest()).IsSuccess());
    EXPECT_FALSE(ashore.Ask(OnlineMatchMakingRequest()).IsSuccess());
    GetNearbyShipsRequest near;
    near.StarSystemId = Look(player)->Ship->StarSystemId;
    for (const auto& other : player.Ask(near).NearbyShips) EXPECT_NE(other->UserId, id);
    GetCurrentUserRankDataRequest rank;
    rank.LeaderBoardType = LeaderBoardType::GlobalMonthly;
    rank.LeaderboardArgument = std::to_string(Core::Clock::UtcNow().Month());
    // Shows that the request itself is in order, so the empty answer to the newcomer comes from
    // having no ship. The same request gives data once they have chosen one.
    EXPECT_TRUE(player.Ask(rank).userData);
    EXPECT_FALSE(ashore.Ask(rank).userData);
    Dress(ashore, GenderType::Male);
    ASSERT_TRUE(ashore.Ask(Choose(Sprat)).IsSuccess());
    EXPECT_TRUE(ashore.Ask(rank).userData);
}

}  // namespace
}  // namespace LocalServer
