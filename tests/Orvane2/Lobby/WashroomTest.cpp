#include <gtest/gtest.h>

#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Lobby/CharacterCustomisation.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Lobby/TraitPanel.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace Orvane2 {
namespace {

using SharedModel::CharacterLookJson;

struct WashroomTest : MenuTest {
    template <class Panel>
    static Panel* Open() {
        return TenvoEngine::MenuPanelController::GetOpenMenuPanelOfType<Panel>();
    }
    void GoToTheHall() {
        ComeHome("newcomer");
        LoadGameScene("LobbyScene");
        ASSERT_TRUE(Becomes([] { return LobbySceneController::Instance(); }));
        canvas = &GameScreen::Current()->Object();
        ASSERT_TRUE(Becomes([] { return LobbySceneController::Instance()->LocalPlayerEntity(); }));
        world.Steps(60, 0.05);
        LobbySceneUIController::Current()->tutorialPanelController->Object().SetActive(false);
    }
    CharacterEntityLobby& Player() { return *LobbySceneController::Instance()->LocalPlayerEntity(); }
    void StepIn() {
        Player().TeleportToDestination(false, {115, 0, 40});  // where the arrow leads
        ASSERT_TRUE(Becomes([] { return Open<GenderSelectPanel>(); }));
        Escape();  // before somebody stands between the mirrors
        world.Steps(20, 0.05);
        ASSERT_TRUE(Open<GenderSelectPanel>());
    }
    void Save(const std::string& picture) {
        Look(picture, 1920, 1080);
        Look(picture + "-phone", 844, 390);
    }
};

TEST_F(WashroomTest, WhatIsTriedOnIsWornAndKept) {
    GoToTheHall();
    StepIn();
    Save("washroom-mirrors");
    const auto hasChat = [&] { return canvas->Find("Chat")->IsActive(); };
    EXPECT_TRUE(hasChat());
    Tap("Woman");
    ASSERT_TRUE(Becomes([] { return Open<CharacterCustomisationPanel>(); }));
    world.Steps(40, 0.05);
    EXPECT_FALSE(hasChat()) << "the clothes hang there";
    for (const auto& row : canvas->GetAllInChildren<TraitSelectCellController>(true))
        EXPECT_TRUE(row->CellDatas().empty() || row->CurSelectedIndex >= 0) << row->Object().Path();
    Save("washroom-skin");
    Tap("HairTab");
    world.Steps(10, 0.05);
    Save("washroom-hair");
    const auto worn = [&] { return Player().CharacterAtlasController()->CharacterLook().HairCharacterTraitDesignId; };
    for (const auto& cell : canvas->GetAllInChildren<TraitPieceCell>()) {
        Tap(ScreenBounds(cell->Object()).Center());
        EXPECT_EQ(worn(), cell->Data()->Id);
    }
    const auto chosen = worn();

    LoseServer();
    Tap("Confirm");
    Tap(ScreenBounds(canvas->GetAllInChildren<TraitPieceCell>().front()->Object()).Center());  // too late
    Escape();
    world.Steps(10, 0.05);
    server.Start();
    ASSERT_TRUE(Becomes([] { return !Open<CharacterCustomisationPanel>(); })) << "it waits for the server";
    world.Steps(60, 0.05);
    EXPECT_EQ(worn(), chosen);
    EXPECT_LT(Player().Object().WorldPosition().z, 42) << "in the hall again";

    Restart();
    const SharedModel::Character* const captain = Record().GetCaptainCharacter();
    ASSERT_TRUE(captain);
    EXPECT_EQ(captain->CharacterLookJson->HairCharacterTraitDesignId, chosen);
}

TEST_F(WashroomTest, WhoGoesBackWearsWhatTheyCameIn) {
    GoToTheHall();
    const auto worn = [&] {
        return Player().CharacterAtlasController()->CharacterLook().ClothesCharacterTraitDesignId;
    };
    const auto before = worn();
    StepIn();
    Tap("Man");
    ASSERT_TRUE(Becomes([] { return Open<CharacterCustomisationPanel>(); }));
    world.Steps(40, 0.05);
    Save("washroom-man");
    Tap("ClothesTab");
    world.Steps(10, 0.05);
    Save("washroom-clothes");
    Escape();
    ASSERT_TRUE(Becomes([] { return Open<GenderSelectPanel>(); }));
    world.Steps(45, 0.05);
    EXPECT_EQ(worn(), before);
    Escape();
    world.Steps(60, 0.05);
    EXPECT_FALSE(Open<GenderSelectPanel>());
    EXPECT_LT(Player().Object().WorldPosition().z, 42);
    StepIn();  // and again
}

}  // namespace
}  // namespace Orvane2
