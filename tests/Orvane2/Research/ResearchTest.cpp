#include "Orvane2/Api/ShopOperations.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Research/ResearchInfo.h"
#include "SharedModel/Apis/ResearchMessages.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Research.h"

namespace Orvane2 {
namespace {

struct ResearchMenusTest : HomeTest {
    void OpenTree() {
        world.Steps(15, 0.1);  // the game asks how the player likes it
        TenvoEngine::AlertController::HideAllAlerts();
        OpenResearchMenuPanel();
        world.Steps(30, 0.02);
    }
    // The node whose title begins so, in its column.
    std::string Node(std::string_view title, int column) {
        for (const auto& node : canvas->GetAllInChildren<ResearchCellController>()) {
            const int at = static_cast<int>(node->Object().Placement().Position.x / 318);
            if (at != column || !node->researchTitleTxt->Text().Value().starts_with(title)) continue;
            node->Object().Name = std::string(title) + std::to_string(column);
            return node->Object().Name;
        }
        throw std::runtime_error("There is no " + std::string(title));
    }
    void TapAlert(std::string_view button) {
        for (const auto& root : world.Roots())
            if (Engine::Object* const found = root->Find(button)) return Tap(Engine::ScreenBounds(*found).Center());
        FAIL() << "There is no " << button;
    }
    ResearchCellState StateOf(int design) {
        return Deeds::StateOfResearch(*SharedModel::ResearchDesign::FindById(design));
    }
};

TEST_F(ResearchMenusTest, AResearchIsPaidAndRunsAndOpensWhatItPromised) {
    constexpr int ThunderPot = 381;
    ComeHome("captain");
    const auto alphaOfRooms = [&] { return Ship().roomLayer->Get<Engine::CanvasGroup>()->Alpha(); };
    const float before = alphaOfRooms();
    EXPECT_GT(before, 0);
    OpenTree();
    EXPECT_EQ(alphaOfRooms(), 0);  // nobody could see them
    const int minerals = Record().TotalMinerals();
    SavePicture("menu-research", 1920, 1080);
    const auto lampOfLevel3 = canvas->GetAllInChildren<ResearchHeaderView>().at(2);
    for (const int lampStudy : {1502, 1503}) {  // while the tree is open
        Room("Lamp Study").Room->RoomDesignId = lampStudy;
        Record().RaiseVersion();
        world.Steps(5, 0.1);
        EXPECT_EQ(lampOfLevel3->Object().Find("Lock")->IsActive(), lampStudy == 1502);
    }
    ASSERT_EQ(StateOf(ThunderPot), ResearchCellState::Available);
    Tap(Node("Thunder Pot", 1) + "/Start/Price");  // what is still locked tells its price, too, but not on a button
    world.Steps(30, 0.02);
    ASSERT_TRUE(ResearchInfoPanel::Shown());
    EXPECT_EQ(ResearchInfoPanel::Shown()->RequiredResearchDesignId, ThunderPot);
    Tap(Node("Thunder Pot", 0) + "/Sheet");
    world.Steps(30, 0.02);
    ASSERT_EQ(ResearchInfoPanel::Shown()->Id, ThunderPot);
    EXPECT_EQ(GameScreen::Current()->menuPanelBlocker->Object().Get<Engine::CanvasGroup>()->Alpha(), 1)
        << "the layer of the tree below";
    SavePicture("menu-research-open", 1920, 1080);

    Tap("ResearchInfoPanel/Start");
    world.Steps(20, 0.02);
    TapAlert("CostReward");
    ASSERT_TRUE(Becomes([&] { return StateOf(ThunderPot) == ResearchCellState::Researching; }));
    EXPECT_EQ(Record().TotalMinerals(), minerals - 800);
    world.Steps(20, 0.1);
    SavePicture("menu-research-running", 1920, 1080);

    const int korrin = Record().TotalKorrin(), price = Deeds::ResearchRushCost(*ResearchInfoPanel::Shown());
    const SharedModel::RoomDesign& pot = *Deeds::RoomOpenedBy(*ResearchInfoPanel::Shown());
    EXPECT_FALSE(Record().CheckRequirementString(pot.RequirementString));
    Tap("ResearchInfoPanel/Rush");
    world.Steps(20, 0.02);
    TapAlert("CostReward");
    ASSERT_TRUE(Becomes([&] { return StateOf(ThunderPot) == ResearchCellState::Complete; }));
    EXPECT_TRUE(Record().CheckRequirementString(pot.RequirementString));
    EXPECT_EQ(Record().TotalKorrin(), korrin - price);
    world.Steps(15, 0.1);
    EXPECT_FALSE(Room("Lamp Study").Object().Find("Banner")->IsActiveSelf()) << "it calls for no other by itself";
    Restart();
    EXPECT_TRUE(Room("Lamp Study").Object().Find("Banner")->IsActiveSelf()) << "it does when the player comes home";
    EXPECT_TRUE(Record().CheckRequirementString(pot.RequirementString));
}

TEST_F(ResearchMenusTest, WhatAnotherDeviceBeganEndsHereToo) {
    constexpr int ThunderPot = 381;
    ComeHome("captain");
    SharedModel::AddResearchByPointRequest begin;
    begin.ResearchDesignId = ThunderPot;
    ASSERT_TRUE(LocalServer::TestPlayer(server, GetDeviceKey()).Ask(begin).IsSuccess());
    ASSERT_TRUE(Becomes([&] { return StateOf(ThunderPot) == ResearchCellState::Researching; }));
    PassTime(3600);
    world.Steps(20, 0.1);
    EXPECT_TRUE(SharedModel::ResearchManager::IsFinished(ThunderPot));
}

TEST_F(ResearchMenusTest, OnlyWhatIsInSightHasObjects) {
    ComeHome("admiral");
    OpenTree();
    const auto count = [&] { return canvas->GetAllInChildren<ResearchCellController>(true).size(); };
    const size_t before = count();
    Drag({900, 800}, {-500, 700}, 20);
    world.Steps(60, 0.02);
    EXPECT_LE(count(), before + 10);
    SavePicture("menu-research-dragged", 1920, 1080);
    SavePicture("menu-research-phone", 844, 390);
    Engine::Canvas::SetDensity(160);
    SavePicture("menu-research-phone", 844, 390);
    Tap({420, 235});
    world.Steps(30, 0.02);
    SavePicture("menu-research-phone-open", 844, 390);
    Engine::Canvas::SetDensity(0);
}

}  // namespace
}  // namespace Orvane2
