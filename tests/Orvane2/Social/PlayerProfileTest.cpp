#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Social/CrewPhotograph.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {
namespace {

struct PlayerProfileTest : MenuTest {
    void Open(int userId) {
        OpenPlayerProfile(userId);
        ASSERT_TRUE(Becomes([this] { return Panels().GetInChildren<PlayerProfileMenuPanel>() != nullptr; }));
        world.Steps(20, 0.05);
    }
};

TEST_F(PlayerProfileTest, OwnProfilesLeadToTheAccounts) {
    ComeHome("admiral");
    Open(Player().Id);
    EXPECT_TRUE(Becomes([this] { return std::atoi(TextOf("Place/Number").c_str()) > 0; }));
    EXPECT_FALSE(Panels().Find("Theirs")->IsActive());
    Look("profile-own", 1920, 1080);
    Look("profile-own-phone", 844, 390);
    auto& people = *Panels().GetInChildren<PlayerProfileCrewsScrollPanelController>();
    for (const auto& member : people.CellDatas()) EXPECT_FALSE(member->IsCaptain());
    Tap(ScreenBounds(*people.allCells.back()).Center());
    world.Steps(5, 0.05);
    EXPECT_EQ(TextOf("Tag/Name"), people.CellDatas().back()->FullName());
    Look("profile-name", 1920, 1080);
    Look("profile-own-upright", 768, 1024);

    Engine::Canvas::SetDensity(160);
    Engine::Canvas::SetScreen({667, 375});
    world.Steps(5, 0.05);
    const auto& last = *people.allCells.back();
    EXPECT_GT(ScreenBounds(last).Center().x, 400) << "beyond the picture";
    for (int i = 0; i < 5; ++i) Drag({250, 300}, {-200, 0});
    EXPECT_LT(ScreenBounds(last).Center().x, 330);
    for (const auto& somebody : people.allCells) {
        people.CellClicked(*somebody->Get<PlayerProfileCrewsScrollCell>());
        world.Steps(2, 0.05);
        const Engine::Rectangle tag = ScreenBounds(*Panels().Find("Tag"));
        EXPECT_TRUE(Engine::Holds({0, 0, 667, 375}, tag)) << TextOf("Tag/Name") << " at " << tag.X;
    }
    Engine::Canvas::SetDensity(0);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(5, 0.05);
    Press("Accounts");
    EXPECT_TRUE(Panels().Find("AccountRegistrationPanel"));
    CloseAll();
    Open(Player().Id);
    Press("Settings");
    EXPECT_TRUE(world.FindFirst<TenvoEngine::AlertEx>());
}

TEST_F(PlayerProfileTest, OfOthersOneSeesWhoIsAboard) {
    ComeHome("captain");
    LocalServer::TestPlayer other(server, "admiral:" + Core::NewGuid());
    SharedModel::SearchAlliancesRequest search;
    search.Take = 20;
    SharedModel::JoinAllianceRequest join;
    for (const auto& fleet : other.Ask(search).Alliances)
        if (!fleet->RequiresApproval && fleet->MinTrophyRequired == 0) join.AllianceId = fleet->Id;
    EXPECT_EQ(other.Ask(join).ErrorMessage.Value(), "");
    Open(other.Ask(SharedModel::GetCompleteCurrentUserRequest()).UserId);
    EXPECT_FALSE(Panels().Find("Own")->IsActive());
    EXPECT_GT(Panels().GetInChildren<PlayerProfileCrewsScrollPanelController>()->CellDatas().size(), 10u);
    Look("profile-other", 1920, 1080);
    Look("profile-other-phone", 844, 390);
    Press("Friend");
    Answer("Confirm");
    EXPECT_TRUE(Becomes([this] { return TextOf("Friend/Text") == "Cancel request"; }));
}

}  // namespace
}  // namespace Orvane2
