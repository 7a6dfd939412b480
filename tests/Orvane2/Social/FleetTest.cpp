#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Social/AllianceManager.h"
#include "Orvane2/Social/FleetMembers.h"
#include "Orvane2/Social/FleetSearch.h"
#include "Orvane2/Social/FleetViews.h"
#include "Orvane2/Social/SocialMenuPanel.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {
namespace {

using LocalServer::TestPlayer, SharedModel::AllianceMembership;

struct FleetTest : MenuTest {
    void Found(const std::string& name) {
        const auto start = [this] {
            OpenFleetCreateOrJoinPanel();
            world.Steps(10, 0.05);
            Answer("Start a fleet");
        };
        start();
        const Engine::Object& alerts = world.FindFirst<TenvoEngine::AlertCanvas>()->Object();
        const auto create = [&] {
            Tap(ScreenBounds(alerts.GetInChildren<TenvoEngine::CostRewardAlertActionElement>()->Object()).Center());
        };
        create();
        ASSERT_TRUE(world.FindFirst<TenvoEngine::Hint>());
        EXPECT_EQ(world.FindFirst<TenvoEngine::Hint>()->Text->Text(), "Give your fleet a name first.");
        Look("fleet-unnamed");
        Write(*alerts.GetInChildren<Engine::TextField>(), "Rope and Kettle");
        create();
        EXPECT_NE(Alert().find("a fleet of this name"), std::string::npos) << Alert();
        TenvoEngine::AlertController::DismissFocusedAlert();
        start();
        Write(*alerts.GetInChildren<Engine::TextField>(), name);
        Look("fleet-found");
        create();
        EXPECT_TRUE(Becomes([] { return Player().Alliance != nullptr; }));
        Answer("Ok");
    }
    static int Join(TestPlayer& player) {
        SharedModel::JoinAllianceRequest join;
        join.AllianceId = *Player().AllianceId;
        return player.Ask(join).User->UserId;
    }
    FleetMemberScrollCellController* Portrait(int userId) {
        for (const auto& cell : Panels().GetAllInChildren<FleetMemberScrollCellController>())
            if (cell->Data()->UserId == userId) return cell.TryGet();
        return nullptr;
    }
    // As it hangs on the wall; None for nobody.
    AllianceMembership RankOf(int userId) {
        const auto* const portrait = Portrait(userId);
        return portrait ? portrait->Data()->AllianceMembership : AllianceMembership::None;
    }
    void Command(int userId, std::initializer_list<std::string_view> commands) {
        Tap(ScreenBounds(Portrait(userId)->Object()).Center());
        world.Steps(5, 0.02);
        for (const auto command : commands) Tap(ScreenBounds(*Panels().Find(command)).Center());
    }
    void LeaveThem() {
        Panels().GetInChildren<PopUpUiController>()->ClosePopup();
        world.Steps(30, 0.05);
    }
    void LeaveFleet() {
        Press("Leave");
        Answer("Confirm");
        EXPECT_NE(Alert().find("You sail alone again."), std::string::npos);
        Answer("Ok");
        EXPECT_FALSE(Player().AllianceId);
    }
    static int Notices(std::string_view words) {
        int count = 0;
        for (const ChatLine& line : AllianceManager::Instance()->CurrentAllianceMessage())
            count += !line->SharedUser && line->ChatMessage.Value().find(words) != std::string::npos;
        return count;
    }
};

TEST_F(FleetTest, AnAdmiralCommands) {
    using enum AllianceMembership;
    ComeHome("admiral");
    const int korrin = Record().TotalKorrin();
    Found("Lost Mittens");
    EXPECT_EQ(Record().TotalKorrin(), korrin - 1500);
    OpenFleetCommandMenuPanel();
    world.Steps(40, 0.05);
    Look("fleet-empty", 1920, 1080);

    // Who joins while one looks is there at once, also beyond the first page.
    std::vector<std::unique_ptr<TestPlayer>> others;
    std::vector<int> ids;
    const auto somebodyJoins = [&] {
        others.push_back(std::make_unique<TestPlayer>(server, "admiral:" + Core::NewGuid()));
        ids.push_back(Join(*others.back()));
    };
    for (int i = 0; i < 27; ++i) somebodyJoins();
    EXPECT_TRUE(Becomes([&] { return RankOf(ids.back()) == Ensign; }));
    Look("fleet-crowded", 1920, 1080);
    const auto place = [&] { return ScreenBounds(Portrait(ids[13])->Object()).X; };
    const float before = place();
    Press("MoreOnRight");
    EXPECT_LT(place(), before - 500);
    Press("MoreOnLeft");

    // Quick touches are one request. The next member's, and closing the panel, do not lose it.
    const int first = ids[13], second = ids[14];
    Command(first, {});
    EXPECT_FALSE(Panels().Find("Demote")->IsActive()) << "there is no lower rank";
    LeaveThem();
    Command(first, {"Promote", "Promote"});
    LeaveThem();
    EXPECT_TRUE(Becomes([] { return Notices("is now Major") == 1; }));
    world.Steps(20, 0.05);  // they hang higher now
    Command(first, {"Demote", "Promote", "Demote"});
    LeaveThem();
    EXPECT_TRUE(Becomes([] { return Notices("is now Lieutenant") == 1; }));
    Command(second, {"Promote", "Promote"});
    Escape();
    EXPECT_FALSE(TenvoEngine::MenuPanelController::IsMenuPanelOpen()) << "their menu goes with the panel";
    EXPECT_TRUE(Becomes([] { return Notices("is now Major") == 2; }));
    EXPECT_EQ(Notices("is now"), 3);

    // Fewer, for a wall that one sees at once.
    for (size_t i = 0; i < ids.size(); ++i) {
        const auto rank = i < 2 ? ViceAdmiral : i < 5 ? Commander : i < 8 ? Major : i < 11 ? Lieutenant : None;
        if (ids[i] != first && ids[i] != second && i < 22) Wait(SetMembership(ids[i], rank));
    }
    OpenFleetCommandMenuPanel();
    world.Steps(40, 0.05);
    Press("Edit");
    Press("Cloth");
    Look("fleet-icons", 1920, 1080);
    Tap(ScreenBounds(*Panels().GetInChildren<FleetFlagScrollViewController>()->allCells[18]).Center());
    Press("Save");
    Press("Private");
    Press("More");
    Look("fleet-edit", 1920, 1080);
    Look("fleet-edit-phone", 844, 390);
    Press("Update");
    EXPECT_TRUE(Becomes([] { return Player().Alliance->RequiresApproval; }));
    EXPECT_EQ(Player().Alliance->MinTrophyRequired, 100);
    EXPECT_EQ(Player().Alliance->AllianceSpriteId, 19);

    Press("Flag");
    Look("fleet-flags", 1920, 1080);
    Tap(ScreenBounds(*Panels().GetInChildren<FleetFlagScrollViewController>()->allCells[4]).Center());
    EXPECT_TRUE(Becomes([] { return Player().Alliance->AllianceSpriteId == 5; }));

    // Applicants wait on the floor.
    Player().Trophy = 0;
    Press("Edit");
    Press("Less");
    Press("Update");
    EXPECT_TRUE(Becomes([] { return Player().Alliance->MinTrophyRequired == 0; }));
    somebodyJoins();
    somebodyJoins();
    const int welcome = ids[ids.size() - 2], declined = ids.back();
    EXPECT_TRUE(Becomes([&] { return RankOf(declined) == Candidate; }));
    Look("fleet", 1920, 1080);
    Look("fleet-phone", 844, 390);
    for (const Engine::Vector2 window : {Engine::Vector2(960, 540), Engine::Vector2(1920, 1080)}) {
        Engine::Canvas::SetDensity(96), Engine::Canvas::SetScreen(window);
        world.Steps(3);
        EXPECT_NEAR(ScreenBounds(Portrait(Player().Id)->Object()).Center().x,
                    (PlaceOf("LeftOne").x + PlaceOf("RightOne").x) / 2, 1);
        for (const auto& portrait : Panels().GetAllInChildren<FleetMemberScrollCellController>())
            for (const char* const lamp : {"LeftOne", "RightOne"})
                for (const float side : {0.35f, 0.65f})
                    EXPECT_FALSE(ScreenBounds(portrait->Object()).Contains(PlaceOf(lamp, {side, 0.5f})))
                        << portrait->Data()->UserId << " hangs before " << lamp << " in a window " << window.x
                        << " wide";
    }
    Engine::Canvas::SetDensity(0), Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(3);
    Command(first, {});
    Look("fleet-command", 1920, 1080);
    Look("fleet-command-phone", 844, 390);
    LeaveThem();
    Command(welcome, {"Approve"});
    EXPECT_NE(Alert().find("is one of you now."), std::string::npos);
    Answer("Ok");
    EXPECT_EQ(RankOf(welcome), Ensign);
    Command(declined, {"Decline"});
    Answer("Ok");
    EXPECT_TRUE(Becomes([&] { return RankOf(declined) == None; }));

    // What the server refuses does not stay on the wall: who has left cannot rise.
    Command(welcome, {"Promote"});
    others[others.size() - 2]->Ask(SharedModel::LeaveAllianceRequest());
    EXPECT_TRUE(Becomes([&] { return RankOf(welcome) == None; }));
    Answer("Ok");

    Command(first, {"Kick"});
    EXPECT_NE(Alert().find("they have to ask"), std::string::npos);
    Answer("Confirm");
    EXPECT_TRUE(Becomes([&] { return RankOf(first) == None; }));
}

TEST_F(FleetTest, FleetsAreFoundAndJoined) {
    ComeHome("admiral");
    OpenFleetCreateOrJoinPanel();
    world.Steps(10, 0.05);
    Answer("Find a fleet");
    const auto shown = [this] { return Panels().GetAllInChildren<FleetSearchScrollCellController>().size(); };
    EXPECT_TRUE(Becomes([&] { return shown() > 3; }));
    Look("fleet-search", 1920, 1080);
    Look("fleet-search-phone", 844, 390);

    Engine::TextField& field = *Panels().Find("Wanted")->Get<Engine::TextField>();
    for (const std::string typed : {"x", "be", "bell"}) {
        Write(field, typed);
        EXPECT_GT(shown(), 3u) << "it waits until the player has written the name";
    }
    EXPECT_TRUE(Becomes([&] { return shown() == 1; }));

    Player().Trophy = 999;
    Press("Join");
    EXPECT_NE(Alert().find("asks for 1200 trophies"), std::string::npos);
    Answer("Ok");

    // One that asks first: the applicant sees it, and may think better of it.
    Write(field, "soup");
    EXPECT_TRUE(Becomes([&] { return TextOf("Name") == "Sunday Soup Society"; }));
    LoseServer();
    Press("Join");
    Answer("Confirm");
    Escape();
    server.Start();
    EXPECT_TRUE(Becomes([] { return Player().AllianceMembership == AllianceMembership::Candidate; }));
    EXPECT_NE(Alert().find("has your letter"), std::string::npos) << "also for who has left the quay";
    Answer("Ok");
    OpenFleetCreateOrJoinPanel();
    world.Steps(40, 0.05);
    Look("fleet-applied", 1920, 1080);
    EXPECT_FALSE(Panels().Find("LentSeat")) << "nothing is lent before they let one in";
    LeaveFleet();

    // An open one shows its house at once.
    OpenFleetCreateOrJoinPanel();
    world.Steps(10, 0.05);
    Answer("Find a fleet");
    EXPECT_TRUE(Becomes([&] { return shown() > 3; }));
    for (const auto& row : Panels().GetAllInChildren<FleetSearchScrollCellController>())
        if (row->CurData()->AllianceName == "Rope and Kettle") Tap(ScreenBounds(row->Object()).Center());
    Press("Join");
    Answer("Confirm");
    EXPECT_TRUE(Becomes([&] { return RankOf(Player().Id) == AllianceMembership::Ensign; }));
    Look("fleet-ensign");
    LeaveFleet();

    Found("Alone");
    TestPlayer guest(server, "admiral:" + Core::NewGuid());
    Join(guest);
    OpenFleetCommandMenuPanel();
    const std::string trophies = std::to_string(2 * Player().Trophy);
    EXPECT_TRUE(Becomes([&] { return Panels().GetInChildren<FleetProfileView>()->scoreText->Text() == trophies; }));
    guest.Ask(SharedModel::LeaveAllianceRequest());
    CloseAll();
    Restart();
    OpenFleetCommandMenuPanel();
    world.Steps(40, 0.05);
    EXPECT_EQ(TextOf("Title"), "Alone");
    Press("Leave");
    EXPECT_NE(Alert().find("the fleet is gone"), std::string::npos);
}

TEST_F(FleetTest, WhatIsGoneIsNotOfferedAgain) {
    ComeHome("admiral");
    TestPlayer admiral(server, "admiral:" + Core::NewGuid());
    SharedModel::CreateAllianceRequest found;
    found.AllianceName = "Twin Lamps";
    found.AllianceSpriteId = 1;
    admiral.Ask(found);
    OpenFleetCreateOrJoinPanel();
    world.Steps(10, 0.05);
    Answer("Find a fleet");
    Write(*Panels().Find("Wanted")->Get<Engine::TextField>(), "twin");
    EXPECT_TRUE(Becomes([&] { return TextOf("Name") == "Twin Lamps"; }));
    admiral.Ask(SharedModel::LeaveAllianceRequest());
    Press("Join");
    Answer("Confirm");
    EXPECT_NE(Alert().find("There is no such fleet."), std::string::npos);
    Answer("Ok");
    EXPECT_TRUE(Becomes([&] { return Panels().GetAllInChildren<FleetSearchScrollCellController>().empty(); }));
}

TEST_F(FleetTest, TheNewestRankIsReadLast) {
    using enum AllianceMembership;
    ComeHome("admiral");
    TestPlayer admiral(server, "admiral:" + Core::NewGuid());
    SharedModel::CreateAllianceRequest found;
    found.AllianceName = "Twin Lamps";
    found.AllianceSpriteId = 1;
    Wait(JoinAlliance(admiral.Ask(found).Alliance->Id));
    for (const AllianceMembership rank : {Lieutenant, Commander}) {
        SharedModel::SetMembershipRequest rise;
        rise.UserId = Player().Id;
        rise.AllianceMembership = rank;
        admiral.Ask(rise);
    }
    EXPECT_TRUE(Becomes([] { return Player().AllianceMembership == Commander; }));
    EXPECT_NE(Alert().find("Lieutenant"), std::string::npos);
    Answer("Ok");
    EXPECT_NE(Alert().find("Commander"), std::string::npos);
}

TEST_F(FleetTest, WhoeverHadToGoHasToAskAndIsAnswered) {
    ComeHome("admiral");
    TestPlayer admiral(server, "admiral:" + Core::NewGuid());
    SharedModel::CreateAllianceRequest found;
    found.AllianceName = "Twin Lamps";
    found.AllianceSpriteId = 1;
    const int fleetId = admiral.Ask(found).Alliance->Id;
    SharedModel::SetMembershipRequest go;
    go.UserId = Player().Id;
    SharedModel::GetUserRequest look;
    look.UserId = Player().Id;
    for (const bool isIn : {true, false}) {
        Wait(JoinAlliance(fleetId));
        EXPECT_EQ(admiral.Ask(look).User->AllianceName, isIn ? "Twin Lamps" : nullptr) << "nobody takes them for one";
        admiral.Ask(go);
        EXPECT_NE(Alert().find("The fleet sails without you."), std::string::npos);
        Answer("Ok");
        EXPECT_TRUE(Wait(SearchAlliances("Twin Lamps", 0, 1)).Response->Alliances.front()->RequiresApproval);
    }
}

TEST_F(FleetTest, WhoeverIsTakenInReadsWhatWasSaidBefore) {
    ComeHome("admiral");
    TestPlayer admiral(server, "admiral:" + Core::NewGuid());
    SharedModel::CreateAllianceRequest found;
    found.AllianceName = "Twin Lamps";
    found.AllianceSpriteId = 1;
    found.RequiresApproval = true;
    SharedModel::SendMessageToChannelRequest words;
    const int fleetId = admiral.Ask(found).Alliance->Id;
    words.ChannelName = SharedModel::ChannelNameHelper::AllianceChannelName(fleetId);
    words.Text = "Mind the third step.";
    admiral.Ask(words);
    Wait(JoinAlliance(fleetId));
    MainSceneUIController::Instance()->OpenMenuPanel<SocialMenuPanel>();
    world.Steps(20, 0.05);
    Press("Fleet");
    SharedModel::ApproveApplicantRequest welcome;
    welcome.ApplicantUserId = Player().Id;
    admiral.Ask(welcome);
    EXPECT_TRUE(Becomes([this] {
        const auto labels = Panels().GetAllInChildren<Engine::Label>();
        return std::ranges::any_of(labels, [](const auto& label) { return label->Text() == "Mind the third step."; });
    }));
}

}  // namespace
}  // namespace Orvane2
