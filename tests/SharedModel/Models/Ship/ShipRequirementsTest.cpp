#include <gtest/gtest.h>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/Models/UserMission.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(ShipRequirements, AreAnsweredByThePlayerAndTheShip) {
    const Core::ManualClock clock(DateTime::Of(2026, 1, 10, 12));  // a Saturday
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"ShipLevel":7}})");
    InstallDesigns<RoomDesign>(R"({"11":{"Id":11,"RootRoomDesignId":11,"Level":1},
                                   "12":{"Id":12,"RootRoomDesignId":11,"Level":2},
                                   "13":{"Id":13,"RootRoomDesignId":11,"Level":3}})");
    InstallDesigns<TaskDesign>(R"({"5":{"Id":5,"ObjectiveAmount":3}})");
    const TestPlayer player;
    ORVUser& user = *player.Player;
    Ship& ship = *player.PlayerShip;
    ship = *MakeShip();
    ship.User = &user;
    user.Trophy = 1200;
    user.VipExpiryDate = clock.Now.AddDays(1);
    user.LastPurchaseDate = clock.Now.AddSeconds(-90);
    user.ActivatedPromotions = "8x2,9";
    user.CompletedMissionDesigns = "12";
    AddItem(ship, 1, 3, 400);
    AddItem(ship, 2, 1420, 250);
    PlaceRoom(ship, 1, 12, 0, 0);
    PlaceRoom(ship, 2, 13, 0, 0);
    PlaceRoom(ship, 3, 11, 0, 0).RoomLayout->CharacterLayouts.Set(6, std::make_shared<CharacterLayout>());
    AddRoom(ship, 4, 12);
    ship.Characters = MakeList<Character>();
    for (int id : {6, 7}) {
        ship.Characters->push_back(std::make_shared<Character>());
        ship.Characters->back()->Id = id;
        ship.Characters->back()->CharacterDesignId = 50;
    }
    ship.Researches = MakeList<Research>();
    ship.Researches->push_back(std::make_shared<Research>());
    ship.Researches->back()->ResearchDesignId = 21;
    ship.Researches->back()->ResearchState = ResearchState::Completed;
    ship.UserStarSystems = MakeList<UserStarSystem>();
    ship.UserStarSystems->push_back(std::make_shared<UserStarSystem>());
    ship.UserStarSystems->back()->StarSystemId = 31;
    ship.UserStarSystems->back()->ExplorationPercentage = 40;
    ship.UserTasks[1] = std::make_shared<ORVTask>();
    ship.UserTasks[1]->TaskDesignId = 5;
    ship.UserTasks[1]->ProgressValue = 2;
    ship.UserMissions[1] = std::make_shared<UserMission>();
    ship.UserMissions[1]->MissionDesignId = 13;
    ship.UserMissions[1]->IsFinished = true;

    const struct {
        const char* Requirement;
        bool IsMet;
    } cases[] = {
        {"", true},
        {"   ", true},
        {"shiplevel>=5 and room:12x2 and korrin>100", true},
        {"ShipLevel => 8", false},
        {"xp>=100&&shiplevel>=3", true},
        {"shiplevel>=8||xp<5", false},
        {"shiplevel>=8 && xp>5 && isvip", false},
        {"isvip", true},
        {"trophy:1000", true},
        {"trophy:1201", false},
        {"dayofweek==6 && dayofmonth==10", true},
        {"secondssincelastpurchase==90", true},
        {"item:3x400", true},
        {"item:3x500", false},
        {"mineral==400 && gas==0", true},
        {"mission:12 && mission:13 && !mission:14", true},
        {"task:5", false},
        {"research:21x1", true},
        {"room:12x3", false},
        {"allrooms:12x3", true},
        {"character:50x2 && allcharacters:50==2", true},
        {"crewsonboard==1", true},
        {"promotion:8==2 && promotion:9==1 && promotion:7==0", true},
        {"system:31>=40 && system:32<1", true},
        {"avgpack==400 && avgpack+1==500 && avgpack-1==400", true},
        {"originalfactiondesignid==0", true},
    };
    for (const auto& [requirement, isMet] : cases) EXPECT_EQ(ship.IsMeetRequirement(requirement), isMet) << requirement;

    const std::pair<const char*, const char*> unreadable[] = {
        {"room:abc", "invalid requirement string  in substring  'room:abc'"},
        {"room:a>=2", "Invalid requirement string in substring room:a>=2. a is not an int for designId"},
        {"rooms:4x1", "Unknown keyword rooms"},
        {"event:4x1", "event keyword is not implemented yet"},
        {"allitems:4x1", "module is not implemented"},
    };
    for (const auto& [requirement, message] : unreadable) {
        try {
            ship.CheckRequirementString(requirement);
            ADD_FAILURE() << requirement << " was read";
        } catch (const std::exception& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

}  // namespace SharedModel
