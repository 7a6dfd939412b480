#include "Orvane2/Social/BadgeController.h"

#include "Orvane2/Home/HomeTest.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/Helpers/ModelHash.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

// Devices keep these.
TEST(ModelHashTest, IsTheSameForEver) {
    EXPECT_EQ(SharedModel::ModelHash(""), 371857150);
    EXPECT_EQ(SharedModel::ModelHash("abc"), 1099313834);
}

struct BadgesTest : HomeTest {};

TEST_F(BadgesTest, WhatWasSeenLastIsKeptWhenTheGameEnds) {
    constexpr int Seen = 4711;
    ComeHome("captain");
    EXPECT_TRUE(Others().Badges->IsNew(Seen));
    Others().Badges->AddHash(Seen);
    EXPECT_FALSE(Others().Badges->IsNew(Seen));
    ModelHashStorage::Instance()->Destroy();
    world.Steps(2, 0.1);
    const std::string key = SharedModel::KeyOfPlayer("ModelHashStorage");  // others play on this device, too
    EXPECT_TRUE(TenvoEngine::SaveManager::Saves().Get<std::set<int>>(key).contains(Seen));
}

// Of two things that wait, the marker tells as long as one does.
TEST_F(BadgesTest, AMarkerForSeveralThingsShowsWhileAnyOfThemWaits) {
    ComeHome("captain");
    BadgeController& badges = *BadgeController::Instance();
    const auto mark = Engine::Template::Parse(
        R"({"Use": "Common/Mark", "Name": "Both", "Of": ["RoomAvailableForAllCategory", "None"]})", "mark");
    Engine::Object& both = mark->Instantiate(canvas.TryGet());
    world.Steps(2, 0.1);
    EXPECT_TRUE(badges.HasActivityAvailable(BadgeType::RoomAvailableForAllCategory));
    EXPECT_TRUE(both.Find("Badge")->IsActive());
    badges.RefreshBadge(BadgeType::None);
    EXPECT_TRUE(both.Find("Badge")->IsActive());
}

TEST_F(BadgesTest, AMarkerIsUpToDateOnceItsButtonIsPressed) {
    ComeHome("captain");
    ModelHashStorage::Instance()->Clean();
    const auto button = Engine::Template::Parse(
        R"({"Name": "Rooms", "Button": {}, "Children": [{"Use": "Common/NewMark", "Name": "Mark", "Of": ["RoomAvailableForAllCategory"]}]})",
        "button");
    Engine::Object& rooms = button->Instantiate(canvas.TryGet());
    EXPECT_TRUE(rooms.Find("Dot")->IsActive());
    Others().Badges->CheckNewUpdate(SharedModel::RoomDesign::AllDesignsList());
    rooms.Get<Engine::Button>()->Click();
    EXPECT_FALSE(rooms.Find("Dot")->IsActive());
}

TEST_F(BadgesTest, WhatWaitsForOneCaptainMarksNothingForTheNext) {
    ComeHome("captain");
    const auto isMarked = [this] { return canvas->Find("LastWords/Mark/Badge")->IsActive(); };
    SharedModel::AddFriendRequest request;
    request.FriendUserId = Player().Id;
    LocalServer::TestPlayer(server, "admiral:" + Core::NewGuid()).Ask(request);
    EXPECT_TRUE(Becomes(isMarked));
    PlayAs("admiral");
    Restart();
    EXPECT_FALSE(isMarked());
}

}  // namespace Orvane2
