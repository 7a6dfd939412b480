#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Home/HudCells.h"
#include "Orvane2/Home/HudPopUps.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Home/SelectionMenu.h"
#include "Orvane2/Social/LoanChoice.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Character/CharacterStatus.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {
namespace {

using LocalServer::TestPlayer;

struct LoansTest : MenuTest {
    void FoundFleet() {
        ComeHome("admiral");
        ASSERT_TRUE(Wait(CreateAlliance("Lost Mittens", 4)).IsSuccess);
        ASSERT_TRUE(Becomes([] { return Player().Alliance != nullptr; }));
    }
    // By the pop-up of the display.
    void ChooseFrom(std::string_view side) {
        Tap(ScreenBounds(ResourcePanelCell::ResourcePanelCellByType(SharedModel::ResourceType::FleetDonation)->Object())
                .Center());
        world.Steps(10, 0.05);
        SavePicture("loans-" + std::string(side), 1920, 1080);
        Tap(ScreenBounds(*FreePlaceOf(side)).Center());
        world.Steps(20, 0.05);
    }
    Engine::Object* FreePlaceOf(std::string_view side) {
        for (const auto& cell : world.FindFirst<PopupPanelFleetDonation>()
                                    ->Object()
                                    .Find(side)
                                    ->GetAllInChildren<FleetPopupCellController>())
            if (!cell->Data()) return &cell->Object();
        return nullptr;
    }
    FleetCharacterScrollController& Crew() { return *Panels().GetInChildren<FleetCharacterScrollController>(); }
    CrewMember Choose(size_t index) {
        const CrewMember chosen = Crew().CellDatas()[index];
        Tap(ScreenBounds(Crew().CellInUse(static_cast<int>(index))->Object()).Center());
        world.Steps(20, 0.05);
        return chosen;
    }
    bool IsToBeHad(const CrewMember& member) {
        const auto crew = Crew().CellDatas();
        return std::ranges::find(crew, member) != crew.end();
    }
};

TEST_F(LoansTest, CrewIsLentForADay) {
    FoundFleet();
    ChooseFrom("Lent");
    for (const CrewMember& member : Crew().CellDatas())
        EXPECT_NE(member->Design().RaceType, SharedModel::RaceType::Robot) << "whom nobody is offered";
    Look("loans-donate", 1920, 1080);
    Look("loans-donate-phone", 844, 390);
    const CrewMember chosen = Choose(1);
    Look("loans-donate-profile", 1920, 1080);
    Look("loans-donate-profile-phone", 844, 390);
    Press("Action");
    Answer("Cancel");
    Press("Action");
    Answer("Confirm");
    EXPECT_FALSE(IsToBeHad(chosen)) << "also after a first doubt";
    Answer("Ok");
    EXPECT_EQ(Record().CharactersDonatedToAlliance(), std::vector{chosen});
    CloseAll();
    const auto& cell = *ResourcePanelCell::ResourcePanelCellByType(SharedModel::ResourceType::FleetDonation);
    EXPECT_EQ(cell.resourceIcon->Picture(), "FleetFlag_4");

    // Whom the server refuses is gone until the page is opened again.
    ChooseFrom("Lent");
    const CrewMember refused = Choose(0);
    Wait(DonateCharacter(refused->Id));
    Press("Action");
    Answer("Confirm");
    Answer("Ok");
    EXPECT_FALSE(IsToBeHad(refused));
    CloseAll();
    OpenFleetCommandMenuPanel();
    world.Steps(40, 0.05);
    Look("loans-bench", 1920, 1080);
    Look("loans-bench-phone", 844, 390);
    PassTime(60 * 60);
    world.Steps(20, 0.1);
    const auto& time = Panels().Find("Away")->GetInChildren<FleetPopupCellController>()->timeText;
    EXPECT_TRUE(time->Text().Value().starts_with("22:")) << "also after it had no room";
}

TEST_F(LoansTest, TheCouncilAsksTheFleetForHelp) {
    FoundFleet();
    Tap(PlaceOf(Room("Fleet Council")));
    world.Steps(20, 0.05);
    for (const auto& label : canvas->Find("SelectionMenu")->GetAllInChildren<Engine::Label>())
        if (label->Text() == "Ask for help") Tap(ScreenBounds(label->Object()).Center());
    EXPECT_TRUE(Becomes([&] { return Panels().GetInChildren<FleetCharacterScrollController>() != nullptr; }));
    Look("loans-help", 1280, 720);
}

TEST_F(LoansTest, AGuestComesAboard) {
    FoundFleet();
    TestPlayer neighbour(server, "admiral:" + Core::NewGuid());
    SharedModel::JoinAllianceRequest join;
    join.AllianceId = *Player().AllianceId;
    neighbour.Ask(join);
    const auto theirs = neighbour.Ask(SharedModel::GetCompleteCurrentUserRequest()).User;
    for (const CrewMember& member : SharedModel::Each(theirs->Ship->Characters)) {
        SharedModel::DonateCharacterRequest lend;
        lend.CharacterId = member->Id;
        neighbour.Ask(lend);
    }
    OpenFleetCommandMenuPanel();
    world.Steps(40, 0.05);
    Press("Borrowed/Seats/Content/BorrowedSeat");
    ASSERT_TRUE(Becomes([this] { return !Crew().CellDatas().empty(); }));
    Look("loans-borrow", 1920, 1080);
    Look("loans-borrow-phone", 844, 390);
    const int guest = Choose(0)->Id;
    Look("loans-borrow-profile", 1920, 1080);
    Press("Action");
    Answer("Confirm");
    Answer("Ok");
    ASSERT_TRUE(Record().GetCharacter(guest));
    EXPECT_TRUE(Record().GetCharacterRoomLayout(guest)) << "aboard, and not on the shelf";
    Record().GetCharacter(guest)->Xp = 1'000'000;
    EXPECT_EQ(OptionsFor(*Record().GetCharacter(guest)).back().Action, EntitySelectionEnum::CharacterProfile)
        << "their own captain teaches them";
    CloseAll();
    OpenFleetCommandMenuPanel();
    world.Steps(40, 0.05);
    Look("loans-guest", 1920, 1080);
    CloseAll();
    const auto& crew = *ResourcePanelCell::ResourcePanelCellByType(SharedModel::ResourceType::Character);
    EXPECT_EQ(crew.valueText->Text(), "37/36") << "everybody aboard";

    OpenCharacterProfileMenuPanel(guest);
    world.Steps(20, 0.05);
    EXPECT_FALSE(Panels().Find("Action")->IsActive());
    Look("loans-guest-profile", 1920, 1080);
    constexpr int BoatHook = 1152;
    const CrewMember member = Deeds::CrewMember(guest);
    Record().GetCharacterLayout(guest)->ItemLayouts = {{1, BoatHook}};
    const auto strength = [&] { return SharedModel::CharacterStatus(*member, &Record()).DamagePoint(); };
    const int before = strength();
    CloseAll();
    Record().MoveCharacterLayout(Record().GetCharacterRoomLayout(guest)->Id, -1, guest);  // with a room that is stored
    EXPECT_LT(strength(), before);
    OpenCharacterProfileMenuPanel(guest);
    EXPECT_EQ(strength(), before) << "as the profile shows it";
    PassTime(25 * 60 * 60);
    EXPECT_TRUE(Becomes([&] { return !Record().GetCharacter(guest); })) << "a day is over";
}

TEST_F(LoansTest, WhoeverIsSentOffMeanwhileChoosesNobodyAnyMore) {
    ComeHome("admiral");
    TestPlayer neighbour(server, "admiral:" + Core::NewGuid());
    SharedModel::CreateAllianceRequest found;
    found.AllianceName = "Lost Mittens";
    found.AllianceSpriteId = 4;
    Wait(JoinAlliance(neighbour.Ask(found).Alliance->Id));
    OpenFleetCharacterDisplayPanel(FleetPopupViewType::Borrow);
    world.Steps(20, 0.05);
    ASSERT_TRUE(Panels().GetInChildren<FleetCharacterScrollController>());
    SharedModel::SetMembershipRequest sendOff;
    sendOff.UserId = Player().Id;
    neighbour.Ask(sendOff);
    EXPECT_TRUE(Becomes([this] { return !Panels().GetInChildren<FleetCharacterScrollController>(); }));
    world.Steps(20, 0.05);
    EXPECT_NE(Alert().find("The fleet sails without you."), std::string::npos);
    Answer("Ok");
    const auto alerts =
        world.FindFirst<TenvoEngine::AlertCanvas>(true)->Object().GetAllInChildren<TenvoEngine::SimpleAlert>();
    EXPECT_TRUE(std::ranges::none_of(alerts, [](const auto& alert) { return alert->IsShown(); })) << "it is told once";
}

}  // namespace
}  // namespace Orvane2
