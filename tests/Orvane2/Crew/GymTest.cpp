#include "Orvane2/Crew/Gym.h"

#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/CrewOperations.h"
#include "Orvane2/Api/TrainingOperations.h"
#include "Orvane2/Characters/CharacterEntityMain.h"
#include "Orvane2/Crew/GymGains.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Home/SelectionMenu.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {
namespace {

struct GymTest : MenuTest {
    std::shared_ptr<SharedModel::Character> InTheGym() {
        for (const auto& member : SharedModel::Each(PlayersShip().Characters)) {
            const auto* const place = PlayersShip().GetCharacterRoomLayout(member->Id);
            if (place && PlayersShip().GetRoom(place->Id)->IsTrainingRoom()) return member;
        }
        throw std::runtime_error("Nobody is in the gym");
    }
};

TEST_F(GymTest, SomebodyTrainsAndTheGainsFlyIn) {
    ComeHome("admiral");
    const auto nurse = InTheGym();
    OpenGymMenuPanel(nurse->Id);
    world.Steps(20, 0.05);
    const auto trainings = Panels().GetAllInChildren<GymTrainingCellViewController>();
    ASSERT_EQ(trainings.size(), 4u);
    Look("gym-idle");
    Look("gym-idle-phone", 844, 390);

    Tap(ScreenBounds(trainings[1]->Object()).Center());
    Tap(ScreenBounds(trainings[0]->Object()).Center());
    EXPECT_EQ(trainings[1]->CurCellState(), GymTrainingCellState::Fold);
    EXPECT_EQ(trainings[0]->CurCellState(), GymTrainingCellState::Unfold);
    const auto skills = Panels().GetAllInChildren<CharacterStatusGraphLabel>();
    EXPECT_TRUE(std::ranges::any_of(skills, [](const auto& skill) {
        return skill->labelBonus->Object().IsActive() && skill->labelBonus->Text().Value().starts_with("≤");
    })) << "how far it can come";
    Look("gym-unfolded");
    trainings[0]->OnStartTrainingClicked();
    world.Steps(1, 0.05);  // the question is laid out at the end of its frame
    Answer("Confirm");
    ASSERT_TRUE(Becomes([&] { return nurse->IsTraining(); }));
    Look("gym-training");
    Look("gym-training-phone", 844, 390);

    const int before = nurse->TotalStatUsed();
    PassTime(3600);
    ASSERT_TRUE(Becomes([&] { return !nurse->IsTraining(); }));
    world.Steps(17, 0.1);
    SavePicture("gym-gains-flying", 1280, 720);
    world.Steps(60, 0.1);
    Look("gym-gains");
    EXPECT_EQ(Panels().Find("Brought")->Children().size(), 2u) << "what it was";
    EXPECT_EQ(TextOf("Used/Value"), std::to_string(nurse->TotalStatUsed()) + ".0<color=Fog>/" +
                                        std::to_string(nurse->Design().TrainingCapacity) + "</color>");
    EXPECT_GT(nurse->TotalStatUsed(), before);
}

TEST_F(GymTest, WhatSomebodyIsAtStaysThereWhenHarderTrainingsOpen) {
    constexpr int SackLifting = 1, HardDrill = 10201;
    ComeHome("admiral");
    const auto nurse = InTheGym();
    ASSERT_TRUE(Wait(AddTraining(nurse->Id, SackLifting)).IsSuccess);
    const auto learned = std::make_shared<SharedModel::Research>();
    learned->ResearchDesignId = HardDrill;
    learned->ResearchState = SharedModel::ResearchState::Completed;
    Record().Researches->push_back(learned);
    OpenGymMenuPanel(nurse->Id);
    world.Steps(20, 0.05);
    const auto trainings = Panels().GetAllInChildren<GymTrainingCellViewController>();
    EXPECT_TRUE(trainings.front()->btnTrainingOptionBtnContainer->IsActive());
}

TEST_F(GymTest, WhoLacksPointsReadsHowManyAreMissing) {
    ComeHome("admiral");
    Record().GetItemByItemDesignId(SharedModel::Constant::TRAINING_ITEM_DESIGN_ID)->Quantity = 0;
    OpenGymMenuPanel(InTheGym()->Id);
    world.Steps(20, 0.05);
    Panels().GetAllInChildren<GymTrainingCellViewController>().front()->OnStartTrainingClicked();
    world.Steps(1, 0.05);
    Answer("Confirm");
    EXPECT_NE(Alert().find("You need:"), std::string::npos);
    SavePicture("gym-no-points", 1280, 720);
}

TEST_F(GymTest, ABarShowsWhoeverTrainsAndWhoeverStopsHasHalfOfThePrice) {
    constexpr int sackLifting = 1;
    ComeHome("admiral");
    const auto nurse = InTheGym();
    const SharedModel::Room& gym = *Record().GetRoom(Record().GetCharacterRoomLayout(nurse->Id)->Id);
    const auto offers = [&](EntitySelectionEnum action) {
        return std::ranges::any_of(OptionsFor(*nurse), [&](const auto& option) { return option.Action == action; });
    };
    EXPECT_TRUE(offers(EntitySelectionEnum::CharacterTrain));
    const int gas = Record().TotalGas();
    ASSERT_TRUE(Wait(AddTraining(nurse->Id, sackLifting)).IsSuccess);
    const int price = gas - Record().TotalGas();
    OpenGymMenuPanel(nurse->Id);
    world.Steps(20, 0.05);
    const auto stop = [&] {
        Panels().GetAllInChildren<GymTrainingCellViewController>()[0]->OnCancelClicked();
        world.Steps(20, 0.05);
    };
    stop();
    Answer("Cancel");
    EXPECT_TRUE(nurse->IsTraining());
    stop();
    SavePicture("gym-stop", 1280, 720);
    Answer("Confirm");
    ASSERT_TRUE(Becomes([&] { return !nurse->IsTraining(); }));
    EXPECT_EQ(Record().TotalGas(), gas - price / 2);
    CloseAll();

    const Engine::Object& bar = *dynamic_cast<CharacterEntityMain&>(*Ship().GetCharacterEntity(nurse->Id)).trainingBar;
    ASSERT_TRUE(Wait(AddTraining(nurse->Id, sackLifting)).IsSuccess);
    world.Steps(15, 0.1);
    EXPECT_TRUE(bar.IsActive());
    SavePicture("home-training", 1280, 720);
    PassTime(3600);
    world.Steps(30, 0.1);
    EXPECT_FALSE(bar.IsActive());
    EXPECT_TRUE(offers(EntitySelectionEnum::CharacterTrainFinish));
    ASSERT_TRUE(Wait(FinishTraining(nurse->Id)).IsSuccess);
    EXPECT_TRUE(offers(EntitySelectionEnum::CharacterTrain));

    const auto& crew = *Record().Characters;
    const auto mate = crew.front() == nurse ? crew.back() : crew.front();
    dynamic_cast<CharacterEntityMain&>(*Ship().GetCharacterEntity(mate->Id)).PlaceCrew(*Ship().GetRoomEntity(gym.Id));
    world.Steps(5, 0.1);
    for (const auto& member : {nurse, mate}) ASSERT_TRUE(Wait(AddTraining(member->Id, sackLifting)).IsSuccess);
    PassTime(3500);
    for (const auto& member : {nurse, nurse, mate}) RushTraining(member->Id);
    ASSERT_TRUE(Becomes([&] { return !nurse->IsTraining() && !mate->IsTraining(); }));
    Wait(ListActiveLeagueSeasons());  // whatever else was asked is answered now
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown()) << "the last minutes are free, also for a quick hand";
    CloseAll();

    OpenGymMenuPanel(nurse->Id);
    world.Steps(20, 0.05);
    const auto training = Panels().GetAllInChildren<GymTrainingCellViewController>()[0];
    Tap(ScreenBounds(training->Object()).Center());
    EXPECT_TRUE(training->tired->IsActive());
    Look("gym-tired");
    Look("gym-tired-phone", 844, 390);
    nurse->HpImprovement = nurse->Design().TrainingCapacity;
    nurse->RaiseVersion();
    world.Steps(2);
    EXPECT_FALSE(training->btnTrainingStart->Reason().empty());
}

TEST_F(GymTest, WhatEndsWhileThePlayerIsAskedIsNotStopped) {
    constexpr int sackLifting = 1;
    ComeHome("admiral");
    const auto nurse = InTheGym();
    ASSERT_TRUE(Wait(AddTraining(nurse->Id, sackLifting)).IsSuccess);
    OpenGymMenuPanel(nurse->Id);
    world.Steps(20, 0.05);
    Panels().GetAllInChildren<GymTrainingCellViewController>()[0]->OnCancelClicked();
    Alert();
    PassTime(3600);
    EXPECT_TRUE(Becomes([&] { return !nurse->IsTraining(); }));
    Answer("Confirm");
    Wait(ListActiveLeagueSeasons());  // whatever else was asked is answered now
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown()) << "there is nothing to stop";
    EXPECT_GT(nurse->TotalStatUsed(), 0);
}

TEST_F(GymTest, WhoseGymIsStoredBeforeTheGainsAreCollectedComesBack) {
    constexpr int sackLifting = 1;
    ComeHome("admiral");
    const auto nurse = InTheGym();
    const int gym = PlayersShip().GetCharacterRoomLayout(nurse->Id)->Id;
    ASSERT_TRUE(Wait(AddTraining(nurse->Id, sackLifting)).IsSuccess);
    PassTime(3600);
    ASSERT_TRUE(Wait(Deeds::StoreRoom(gym)));
    const auto places = PlayersShip().ActiveRoomLayoutsToList();
    const auto free =
        std::ranges::find_if(places, [](auto& place) { return PlayersShip().IsRoomCapacityValid(*place); });
    ASSERT_NE(free, places.end());
    EXPECT_TRUE(Wait(MoveCharacter(Deeds::Inventory, (*free)->Id, nurse->Id)).IsSuccess);
    OpenGymMenuPanel(nurse->Id);
    EXPECT_TRUE(Becomes([&] { return !nurse->IsTraining(); })) << "in any room";
    EXPECT_GT(nurse->TotalStatUsed(), 0);
}

}  // namespace
}  // namespace Orvane2
