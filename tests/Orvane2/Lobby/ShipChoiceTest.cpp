#include "Orvane2/Lobby/LobbyShipSelectPanel.h"
#include "Orvane2/Lobby/LobbyTest.h"
#include "Orvane2/Ships/ShipKinds.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {
namespace {

// Whoever has dressed, and has only to choose.
struct ShipChoiceTest : LobbyTest {
    void SetUp() override {
        StartGame("");
        SharedModel::SetStarshipNameRequest sign;
        sign.StarshipName = "Pim";
        Ask(sign);
        SharedModel::SetGenderAndCharacterLooksRequest dress;
        dress.GenderType = SharedModel::GenderType::Female;
        dress.CharacterLookJson = std::make_shared<SharedModel::CharacterLookJson>();
        dress.CharacterLookJson->HairCharacterTraitDesignId = 109;
        dress.CharacterLookJson->ClothesCharacterTraitDesignId = 222;
        dress.CharacterLookJson->PantsCharacterTraitDesignId = 251;
        Ask(dress);
        using SharedModel::TutorialStatus;
        for (const auto step :
             {TutorialStatus::SetUsername, TutorialStatus::SetGender, TutorialStatus::SetCharacterLooks}) {
            SharedModel::SetTutorialStatusRequest done;
            done.TutorialStatus = step;
            Ask(done);
        }
        ComeAshore();
        HearOut();
    }
    void WalkOntoPier(size_t gate) {
        constexpr float places[] = {-55.5f, -18.5f, 18.5f, 55.5f};
        WalkTo({places[gate], 0, 50});
        ASSERT_TRUE(Becomes([] { return Panel(); }));
        world.Steps(40, 0.05);
    }
    void WalkBack() {
        WalkTo({0, 0, 0});
        world.Steps(80, 0.05);
    }
    // Up to where the own ship is.
    void ComeAboard() {
        Tap("Confirm");
        WaitForHome();
    }
    static LobbyShipSelectPanel* Panel() { return Open<LobbyShipSelectPanel>(); }
    static int PaintShown(size_t gate) {
        return LobbySceneController::Instance()->allShipEntities[gate]->ShownSkin()->Id;
    }
};

struct People {
    size_t Gate;
    int Ship, FirstPaint, OtherPaint;
};
struct EachPeoplesShip : ShipChoiceTest, testing::WithParamInterface<People> {};

TEST_P(EachPeoplesShip, TriesPaintsOnAndGoesHomeInTheLast) {
    const auto& [gate, ship, firstPaint, otherPaint] = GetParam();
    const std::string picture = "first-ship-" + std::to_string(gate + 1);
    if (gate == 0) Look("gates");
    WalkOntoPier(gate);
    EXPECT_EQ(PaintShown(gate), firstPaint);
    Look(picture);
    const auto cells = Panel()->Object().GetAllInChildren<ShipSelectSkinPanelCell>();
    ASSERT_GE(cells.size(), 2u);
    Tap(ScreenBounds(cells[1]->Object()).Center());
    EXPECT_EQ(PaintShown(gate), otherPaint);
    ComeAboard();
    EXPECT_EQ(Record().ShipDesignId, ship);
    EXPECT_EQ(Record().ActiveLayout()->CurrentShipSkinDesignId, otherPaint);
    EXPECT_EQ(Ship().ShownSkin()->Id, otherPaint);
    SavePicture(picture + "-home", 1280, 720);
}

INSTANTIATE_TEST_SUITE_P(All, EachPeoplesShip,
                         testing::Values(People{0, 5, 3, 4}, People{1, 6, 1, 6}, People{2, 7, 2, 8},
                                         People{3, 8, 10, 11}));

TEST_F(ShipChoiceTest, WhoGoesBackMeetsTheShipAgainWithTheNextStep) {
    WalkOntoPier(2);
    EXPECT_FALSE(LobbySceneController::Instance()->LobbySceneShowing());
    Tap("Back");
    world.Steps(40, 0.05);
    EXPECT_FALSE(Panel()) << "the player still stands before it";
    EXPECT_TRUE(LobbySceneController::Instance()->LobbySceneShowing());
    WalkBack();
    WalkOntoPier(2);
}

TEST_F(ShipChoiceTest, ChoosesOnceTheServerIsThereAgain) {
    WalkOntoPier(1);
    LoseServer();
    Tap("Confirm");
    world.Steps(20, 0.05);
    EXPECT_FALSE(Panel());
    server.Start();
    WaitForHome();
    EXPECT_EQ(Record().ShipDesignId, 6);
    EXPECT_EQ(Record().GetCaptainCharacter()->GenderType(), SharedModel::GenderType::Female);
}

TEST_F(ShipChoiceTest, WhoHasChosenOnAnotherDeviceIsToldAndGoesToThatShip) {
    WalkOntoPier(3);
    SharedModel::ChooseShipRequest onAnotherDevice;
    onAnotherDevice.ShipDesignId = 5;
    Ask(onAnotherDevice);
    Tap("Confirm");
    ASSERT_TRUE(Becomes([] { return TenvoEngine::AlertController::IsAlertShown(); }));
    WaitForHome();
    EXPECT_EQ(Record().ShipDesignId, 5);
}

}  // namespace
}  // namespace Orvane2
