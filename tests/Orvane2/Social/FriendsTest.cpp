#include "Orvane2/Social/Friends.h"

#include "Orvane2/Api/ConnectionOperations.h"
#include "Orvane2/Api/FriendOperations.h"
#include "Orvane2/Helpers/SocialHelper.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2 {
namespace {

struct FriendsTest : MenuTest {
    // The neighbours do something when time passes, after the server has heard of it.
    template <class Condition>
    bool ComesWithTime(Condition condition) {
        return Becomes([&] {
            if (condition()) return true;
            server.PassTime(30);
            SendHeartBeat(SharedModel::DateTimeHelper::UtcNow());
            world.Steps(20, 0.05);
            return condition();
        });
    }
    SocialFriendCellController* Row() { return Panels().GetInChildren<SocialFriendCellController>(); }
    bool Shows(std::string_view text) {
        for (const auto& label : Panels().GetAllInChildren<Engine::Label>())
            if (label->Object().IsActive() && label->Text().Value().find(text) != std::string::npos) return true;
        return false;
    }
};

TEST_F(FriendsTest, SomebodyIsFoundAskedAndWrittenTo) {
    ComeHome("admiral");
    OpenSpecificSocialPanel(SocialTabEnum::Friend);
    world.Steps(40, 0.05);
    Look("social-friends-empty");
    EXPECT_TRUE(Shows("Add friends, and write")) << "there is none to choose";
    Press("AddFriends");
    Write(*Panels().Find("Wanted")->Get<Engine::TextField>(), "nell d");
    ASSERT_TRUE(Becomes([&] { return Shows("Nell Driftwood"); }));
    Look("social-friends-search");
    EXPECT_TRUE(Panels().Find("Found")->Find("Trophies")->IsActive());
    Press("Clear");
    EXPECT_EQ(Panels().Find("Wanted")->Get<Engine::TextField>()->Value(), "");
    EXPECT_FALSE(Panels().Find("Clear")->IsActive());
    Press("Add");
    Answer("Confirm");
    EXPECT_TRUE(Becomes([&] { return Shows("Waiting for approval"); }));
    for (int i = 0; i < 2; ++i) Escape();

    // She says yes, and is there without anybody opening the tab anew.
    ASSERT_TRUE(ComesWithTime([&] { return Row() != nullptr; }));
    Look("social-friends");
    EXPECT_TRUE(Shows("Choose a friend"));
    Tap(ScreenBounds(Row()->Object()).Center());
    world.Steps(20, 0.05);
    EXPECT_TRUE(Becomes([&] { return Shows("Nell Driftwood"); }));
    Write(*Panels().Find("Field")->GetInChildren<Engine::TextField>(), "Is the ferry still running?");
    Press("Send");
    EXPECT_TRUE(Becomes([&] { return Shows("Is the ferry still running?"); }));
    const auto hasAnswered = [&] {
        return Panels().Find("Talk")->GetAllInChildren<SocialFriendChatCellController>().size() == 2;
    };
    EXPECT_TRUE(ComesWithTime(hasAnswered));
    Look("social-friends-talk");
    Look("social-friends-talk-phone", 844, 390);
    const SharedModel::FriendUserData& nell = *DataController::Instance()->GetFriendUserData(Row()->CurData()->UserId);
    EXPECT_EQ(nell.Friend->UnreadMessages, 0) << "it was read as it came";

    // Before a long silence stands how long ago it began, once the talk is opened anew.
    auto& talk = *Panels().Find("Talk")->Get<SocialFriendChatScrollController>();
    const auto earlier = std::make_shared<SocialChatCellData>(*talk.CellDatas().front());
    earlier->MessageId = 1;
    earlier->TimStamp = earlier->TimStamp.AddSeconds(-3.5 * 3600);
    talk.Append(earlier);
    world.Steps(2);
    EXPECT_FALSE(Shows("3h"));
    const std::vector<ChatLine> lines(talk.CellDatas().begin(), talk.CellDatas().end());
    talk.UpdateData({});
    talk.UpdateData(lines);
    world.Steps(2);
    EXPECT_TRUE(Shows("3h"));

    // She answers while the player is in another house.
    Write(*Panels().Find("Field")->GetInChildren<Engine::TextField>(), "And the gulls?");
    Press("Send");
    OpenSpecificSocialPanel(SocialTabEnum::Public);
    EXPECT_TRUE(ComesWithTime([&] { return nell.Friend->UnreadMessages == 1; }));
    OpenSpecificSocialPanel(SocialTabEnum::Friend);
    EXPECT_TRUE(Becomes([&] { return nell.Friend->UnreadMessages == 0; }));
    world.Steps(20, 0.05);

    // Her card leads back to the talk, also while the player looks for somebody else.
    const FriendEntry entry = Row()->CurData();
    Write(*Panels().Find("Search")->Get<Engine::TextField>(), "Kraken");
    EXPECT_TRUE(Becomes([&] { return Shows("Nobody is called like that."); }));
    OpenSpecificSocialPanel(SocialTabEnum::Mail);
    OpenPlayerCard(entry, Panels());
    world.Steps(20, 0.05);
    Look("social-friend-card");
    Look("social-friend-card-phone", 844, 390);
    Press("Write");
    EXPECT_TRUE(Becomes([&] { return Shows("And the gulls?"); }));

    // What a server that is gone does not take stands in the field again.
    LoseServer();
    Write(*Panels().Find("Field")->GetInChildren<Engine::TextField>(), "Hello?");
    Press("Send");
    server.Start();
    EXPECT_TRUE(Becomes([&] {
        return Panels().Find("Field")->GetInChildren<Engine::TextField>()->Value() == "Hello?" || Shows("Hello?");
    }));
}

TEST_F(FriendsTest, WhoAskEachOtherAreFriendsAtOnce) {
    ComeHome("admiral");
    LocalServer::TestPlayer other(server, "admiral:" + Core::NewGuid());
    const auto self = other.Ask(SharedModel::GetCompleteCurrentUserRequest()).User;
    SocialHelper::ShowFriendRequestAlert(&Panels(), self->Id, self->UserName.Value());
    world.Steps(20, 0.05);
    SharedModel::AddFriendRequest request;
    request.FriendUserId = Player().Id;
    other.Ask(request);
    Answer("Confirm");
    EXPECT_NE(Alert().find("they are in your list"), std::string::npos) << Alert();
    TenvoEngine::AlertController::HideAllAlerts();

    // Their fleet is there when the alley is opened again.
    SharedModel::CreateAllianceRequest fleet;
    fleet.AllianceName = "Night Bakers";
    fleet.AllianceSpriteId = 1;
    ASSERT_TRUE(other.Ask(fleet).IsSuccess());
    OpenSpecificSocialPanel(SocialTabEnum::Friend);
    EXPECT_TRUE(Becomes([&] { return Shows("Night Bakers"); }));

    // Whoever looks at those far below goes on with it when an answer comes.
    constexpr int Many = 20;
    auto& list = *Panels().GetInChildren<SocialFriendScrollController>();
    list.UpdateData(std::vector(Many, Row()->CurData()));
    list.scrollList->SetScrollPosition(100);
    list.UpdateData(std::vector(Many, Row()->CurData()));
    EXPECT_FLOAT_EQ(list.scrollList->ScrollPosition(), 100);
    for (const bool isOpen : {false, true}) list.Object().SetActive(isOpen);
    EXPECT_TRUE(list.scrollList->IsAtStart()) << "who comes back begins anew";
}

TEST_F(FriendsTest, SomebodyWithoutAShipIsWrittenToAsWell) {
    ComeHome("captain");
    LocalServer::TestPlayer newcomer(server, Core::NewGuid());
    SharedModel::AddFriendRequest request;
    request.FriendUserId = Player().Id;
    newcomer.Ask(request);
    Wait(AddFriend(newcomer.Ask(SharedModel::GetCompleteCurrentUserRequest()).User->Id));
    OpenSpecificSocialPanel(SocialTabEnum::Friend);
    ASSERT_TRUE(Becomes([&] { return Row(); }));
    world.Steps(20, 0.05);
    Tap(ScreenBounds(Row()->Object()).Center());
    Look("friend-without-ship", 1280, 720);

    // A narrow row has no room for trophies, also when it is filled anew.
    Engine::Canvas::SetDensity(160);
    Engine::Canvas::SetScreen({844, 390});
    world.Steps(2);
    TenvoEngine::NotificationController::Instance()->SendNotification(TenvoEngine::NotificationType::FriendUpdate);
    world.Steps(2);
    EXPECT_FALSE(Row()->Object().Find("Trophies")->IsActive());
    Engine::Canvas::SetDensity(0);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(2);
    EXPECT_TRUE(Row()->Object().Find("Trophies")->IsActive());
    Write(*Panels().Find("Field")->GetInChildren<Engine::TextField>(), "Take the Sprat.");
    Press("Send");
    EXPECT_TRUE(Becomes([&] { return Shows("Take the Sprat."); }));

    // What has become of friends meanwhile is there when the alley is opened again.
    SharedModel::SetStarshipNameRequest name;
    name.StarshipName = "Wick";
    newcomer.Ask(name);
    OpenSpecificSocialPanel(SocialTabEnum::Public);
    OpenSpecificSocialPanel(SocialTabEnum::Friend);
    EXPECT_TRUE(Becomes([&] { return Shows("Wick"); }));
}

}  // namespace
}  // namespace Orvane2
