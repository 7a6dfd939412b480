/*
 * Tests research from its design to its effects: how designs form chains and tiers, how the tree
 * and its lines are laid out, what a player can research or see, and what a completed research
 * changes on the ship. Helpers install a small set of designs and give the player research records
 * in a chosen state. Tree and availability depend on the installed tables as well as on the
 * current player, so tests set up both before asking. Training designs are covered too, because
 * they are unlocked by research.
 */
#include "SharedModel/DesignManagers/ResearchManager.h"

#include <gmock/gmock.h>

#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

using testing::ElementsAre;

namespace {

// One research design in short form. A Required of 0 means that the step starts a chain.
struct Step {
    int Id, LabLevel, Required = 0;
};

// Builds a table in the order of the steps, which also decides the order of chains in the tree.
// The highest ship level sets how many tiers the tree has.
void InstallResearch(std::initializer_list<Step> steps, int highestShipLevel) {
    auto designs = std::make_shared<OrderedMap<int, std::shared_ptr<ResearchDesign>>>();
    for (const Step& step : steps) {
        auto design = std::make_shared<ResearchDesign>();
        design->Id = step.Id, design->RequiredLabLevel = step.LabLevel, design->AvailabilityMask = 1;
        // Only the first step of a chain names a root, itself; later steps are found through the
        // research they require.
        if (step.Required) design->RequiredResearchDesignId = step.Required;
        else design->RootResearchDesignId = step.Id;
        designs->Add(step.Id, design);
    }
    ResearchDesign::PopulateDesigns(designs);
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"ShipLevel":)" + std::to_string(highestShipLevel) + "}}");
}

// Each tier as its ids, 0 for an empty slot, without the empty ones at the end.
std::vector<std::vector<int>> Tree() {
    std::vector<std::vector<int>> ids;
    for (const auto& tier : ResearchManager::GetResearchDesignTreeCollection()) {
        ids.emplace_back();
        for (const ResearchDesign* design : tier) ids.back().push_back(design ? design->Id : 0);
        while (!ids.back().empty() && !ids.back().back()) ids.back().pop_back();
    }
    return ids;
}

// Gives the player a research record, creating the list when there is none. The record is shared
// with the caller, who can change its state later and have the player see it.
std::shared_ptr<Research> Hold(TestPlayer& player, int researchDesignId, ResearchState state) {
    auto research = std::make_shared<Research>();
    research->ResearchDesignId = researchDesignId, research->ResearchState = state;
    if (!player.PlayerShip->Researches) player.PlayerShip->Researches = MakeList<Research>();
    player.PlayerShip->Researches->push_back(research);
    return research;
}

}  // namespace

TEST(ResearchTree, FollowsAChainToItsNextTier) {
    // Two steps in each of two laboratory levels: 1 and 2, then 3 and 4.
    InstallResearch({{1, 1}, {2, 1, 1}, {3, 2, 2}, {4, 2, 3}}, 3);
    const auto* first = ResearchDesign::FindById(1);
    const auto* second = ResearchDesign::FindById(2);
    const auto* third = ResearchDesign::FindById(3);
    // Both steps of the first tier lead to 3, the first step with a higher laboratory level. Going
    // back from 3 leads to 2, the last step before it.
    EXPECT_EQ(first->NextTierDesign(), third);
    EXPECT_EQ(second->NextTierDesign(), third);
    EXPECT_EQ(third->NextTierDesign(), nullptr);
    EXPECT_EQ(third->PreTierDesign(), second);
    EXPECT_EQ(first->NextSameTierDesign(), second);
    EXPECT_EQ(second->PreSameTierDesign(), first);
    EXPECT_EQ(second->NextSameTierDesign(), nullptr);
    EXPECT_THAT(first->GetAllResearchDesignSameTier(true), ElementsAre(first, second));
    // The tree shows just the first step of a chain in each tier, and it has an empty row for the
    // third ship level.
    EXPECT_EQ(Tree(), (std::vector<std::vector<int>>{{1}, {3}, {}}));
}

TEST(ResearchTree, GivesEachChainItsOwnSlots) {
    // 10 runs straight from tier 1 to 3, 20 ends at once, 30 goes on to tier 2.
    InstallResearch({{10, 1},
                     {11, 3, 10},
                     {20, 1},
                     {30, 1},
                     {31, 2, 30},
                     // 40 starts in tier 2: slot 0 is crossed, slot 1 is free there and in tier 3, slot 2 is taken.
                     {40, 2},
                     {41, 3, 40},
                     // 50 finds slot 1 taken; 60 starts in the last tier and is not shown.
                     {50, 2},
                     {60, 4}},
                    4);
    // The 0 marks where the line from 10 to 11 crosses the second tier. 50 ends up in slot 3,
    // because 40 has slot 1 and 31 has slot 2.
    EXPECT_EQ(Tree(), (std::vector<std::vector<int>>{{10, 20, 30}, {0, 40, 31, 50}, {11, 41}, {}}));
}

TEST(ResearchTree, OrdersChainsByTypeAndHidesThoseOfOthers) {
    InstallDesigns<ResearchDesign>(R"({
        "1":{"Id":1,"RequiredLabLevel":1,"RootResearchDesignId":1,"AvailabilityMask":3,"ResearchDesignType":4},
        "2":{"Id":2,"RequiredLabLevel":1,"RootResearchDesignId":2,"AvailabilityMask":2},
        "3":{"Id":3,"RequiredLabLevel":1,"RootResearchDesignId":3,"AvailabilityMask":1,"ResearchDesignType":2},
        "4":{"Id":4,"RequiredLabLevel":1,"RootResearchDesignId":4,"AvailabilityMask":1,"ResearchDesignType":2}})");
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"ShipLevel":1}})");
    // Sorted by type, with 3 and 4 of equal type kept in table order. Design 2 is missing because
    // its mask lacks the bit 1, while the mask 3 of design 1 includes it.
    EXPECT_EQ(Tree(), (std::vector<std::vector<int>>{{3, 4, 1}}));
    TestPlayer player;
    // No designs are installed in between, so a tree kept from the first call must also be renewed
    // when the account changes.
    player.Player->Id = 5, player.Player->UserType = UserType::UserTypeAlliance;
    EXPECT_EQ(Tree(), (std::vector<std::vector<int>>{{2, 1}}));  // another account, another tree
}

TEST(ResearchTree, SurvivesResearchThatRequiresItself) {
    // 2 and 3 require each other within one tier, 4 and 5 across two tiers. None of them has a
    // root, and following their requirements must still come to an end.
    InstallResearch({{1, 1}, {2, 2, 3}, {3, 2, 2}, {4, 1, 5}, {5, 2, 4}}, 0);
    // A highest ship level of 0 leaves no tiers at all, not even empty ones.
    EXPECT_TRUE(Tree().empty());
    InstallResearch({{1, 1}, {2, 2, 3}, {3, 2, 2}, {4, 1, 5}, {5, 2, 4}}, 3);
    EXPECT_EQ(Tree(), (std::vector<std::vector<int>>{{1}, {}, {}}));
    EXPECT_EQ(ResearchDesign::FindById(2)->NextTierDesign(), nullptr);
    // The walk stops when it comes round again, so the circle yields one design instead of an
    // endless list.
    EXPECT_EQ(ResearchDesign::FindById(2)->GetAllResearchDesignSameTier(false).size(), 1);
}

TEST(ResearchTree, DrawsLinesBetweenTheStepsOfAChain) {
    InstallResearch({{1, 1}, {2, 2, 1}, {3, 3, 2}, {4, 1}, {5, 3, 4}}, 3);
    // An assertion that stops the test, since the lookups below need the finished paths.
    ASSERT_TRUE(ResearchManager::ResearchParsedComplete());
    const auto& lines = ResearchManager::ResearchConnectionPathDic();
    // One line for each step that has a successor, kept under the id where it starts: 1 to 2, 2 to
    // 3 and 4 to 5.
    ASSERT_EQ(lines.size(), 3);
    const PathFinding::Path neighbours = {{1, 5}, {1, 6}, {1, 7}};
    EXPECT_EQ(lines.At(1), neighbours);
    // The second chain lies in slot 1, four positions from the first. Its line skips tier 2 and so
    // ends at 14, seven further than the line from 1, which ends at 7.
    EXPECT_EQ(lines.At(4).front(), (PathFinding::Position{5, 5}));
    EXPECT_EQ(lines.At(4).back(), (PathFinding::Position{5, 14}));
}

TEST(ResearchDesign, TakesItsLevelFromItsName) {
    // The level comes from an "Lv" ending and is 1 without one. "Lv2" alone has no name before it
    // and is kept whole. A small "lv" is cut from the name, but its number is not read and the
    // level is 0. With "Lv" in the middle there is no level, and the Roman numeral falls back to
    // the RequiredLabLevel of 7. The Level of 9 in the JSON never shows.
    const struct {
        const char *Name, *Short;
        std::optional<int> Level;
        const char* Roman;
    } cases[] = {{"Ion Drive Lv3", "Ion Drive", 3, "III"},
                 {"Ion Drive", "Ion Drive", 1, "I"},
                 {"Lv2", "Lv2", 1, "I"},
                 {"Ion lv4", "Ion", 0, "Invalid"},
                 {"Drive Lv2 Core", "Drive Lv2 Core", std::nullopt, "VII"}};
    for (const auto& [name, shortName, level, roman] : cases) {
        const auto design = Core::FromJson<ResearchDesign>(R"({"Level":9,"RequiredLabLevel":7,"ResearchName":")" +
                                                           std::string(name) + "\"}");
        EXPECT_EQ(design->Level, level) << name;
        EXPECT_EQ(design->LevelString(), roman) << name;
        EXPECT_EQ(design->ResearchDesignNameShort(), shortName);
    }
}

TEST(ResearchDesign, IsFreeWhenItsCostCannotBeRead) {
    ResearchDesign design;
    design.CostString = "researchpoint:5";
    EXPECT_EQ(design.CostParseObject().ResearchPoint(), 5);
    // Text that does not parse still yields an object, which prints as nothing.
    design.CostString = "five points";
    EXPECT_EQ(design.CostParseObject().ToParseString(false), "");
}

TEST(ResearchManager, KnowsWhatThePlayerCanResearch) {
    InstallResearch({{1, 1}, {2, 2, 1}, {3, 2, 2}, {4, 1}}, 3);
    TestPlayer player;
    Hold(player, 1, ResearchState::Completed);
    const std::shared_ptr<Research> running = Hold(player, 2, ResearchState::Researching);
    // 1 is refused because it is completed, 2 needs laboratory level 2, 3 waits for 2 to be
    // completed, and 4 requires nothing but level 1. That 2 is already running does not make it
    // unavailable.
    const struct {
        int Id, LabLevel;
        bool Available;
    } cases[] = {{1, 2, false}, {2, 1, false}, {2, 2, true}, {3, 2, false}, {4, 1, true}, {4, 0, false}};
    for (const auto& [id, labLevel, available] : cases)
        EXPECT_EQ(ResearchManager::AvailableForResearch(*ResearchDesign::FindById(id), labLevel), available) << id;
    // True for 2 although its own record is still running, and false for 3, which requires 2. Do
    // not take this as a check of the Completed state alone.
    EXPECT_TRUE(ResearchManager::HasCompletedResearch(2));
    EXPECT_FALSE(ResearchManager::HasCompletedResearch(3));
    EXPECT_EQ(ResearchManager::GetFirstResearchingResearch(), running);
    EXPECT_EQ(ResearchManager::GetFirstUncompletedResearch(), running);
    EXPECT_EQ(ResearchManager::GetTotalCompletedResearch(), 1);
    // 1 and 2 have records already, and 3 comes before 4 in the table. It is returned even though
    // AvailableForResearch refuses it above.
    EXPECT_EQ(ResearchManager::GetNextAvailableResearchDesignByType(ResearchDesignType::Normal)->Id, 3);
    EXPECT_EQ(ResearchManager::GetNextAvailableResearchDesignByType(ResearchDesignType::Paint), nullptr);
    EXPECT_TRUE(ResearchManager::HasAnyAvailableResearch(1));
    // Without an AvailabilityMask the design fits no account, so it is not available although the
    // laboratory level is enough.
    InstallDesigns<ResearchDesign>(R"({"4":{"Id":4,"RequiredLabLevel":1}})");  // for nobody
    EXPECT_FALSE(ResearchManager::HasAnyAvailableResearch(1));
}

TEST(ResearchManager, HidesWhatTheLaboratoryCannotReach) {
    InstallDesigns<RoomDesign>(R"({"5":{"Id":5,"RoomType":14,"Level":2},"6":{"Id":6,"RoomType":14,"Level":9}})");
    TestPlayer player;
    player.PlayerShip->Rooms = MakeList<Room>();
    ResearchDesign design;
    design.RequiredLabLevel = 3, design.VisibilityFlags = VisibilityFlags::AlwaysHide;
    EXPECT_TRUE(ResearchManager::IsVisibleResearch(design));  // no laboratory, no secrets
    // Two laboratories, of levels 2 and 9. The cases below need level 3 and count as out of reach,
    // so the first laboratory decides and not the best one.
    for (int roomDesignId : {5, 6}) {
        player.PlayerShip->Rooms->push_back(std::make_shared<Room>());
        player.PlayerShip->Rooms->back()->RoomDesignId = roomDesignId;
    }
    const std::pair<VisibilityFlags, bool> cases[] = {{VisibilityFlags::None, true},
                                                      {VisibilityFlags::ShowWhenNotSatisfied, true},
                                                      {VisibilityFlags::AlwaysHide, false},
                                                      {VisibilityFlags::HideWhenNotSatisfied, false}};
    for (const auto& [flags, isVisible] : cases) {
        design.VisibilityFlags = flags;
        EXPECT_EQ(ResearchManager::IsVisibleResearch(design), isVisible) << Core::EnumName(flags);
    }
    // The design still has HideWhenNotSatisfied from the last case; it is visible now because
    // level 2 meets the requirement.
    design.RequiredLabLevel = 2;
    EXPECT_TRUE(ResearchManager::IsVisibleResearch(design));
}

TEST(ResearchManager, CountsConstructionDrones) {
    // The arguments are drone counts and out of order on purpose of the lookups: 3, 2, 4. Design 4
    // has another type, so its 9 must not count.
    InstallDesigns<ResearchDesign>(R"({
        "1":{"Id":1,"ResearchDesignType":2,"Argument":3},"2":{"Id":2,"ResearchDesignType":2,"Argument":2},
        "3":{"Id":3,"ResearchDesignType":2,"Argument":4}, "4":{"Id":4,"Argument":9}})");
    TestPlayer player;
    // With no research there is one drone, and the next design is the one with the lowest count
    // above that, 2.
    EXPECT_EQ(ResearchDesign::GetCurrentDroneCount(), 1);
    EXPECT_EQ(ResearchDesign::GetNextDroneResearchDesign()->Id, 2);
    Hold(player, 2, ResearchState::Completed), Hold(player, 1, ResearchState::Researching);
    EXPECT_EQ(ResearchDesign::GetCurrentDroneCount(), 2);
    // Design 1 would give 3 drones but is already being researched, so the next one to offer is
    // design 3 with 4.
    EXPECT_EQ(ResearchDesign::GetNextDroneResearchDesign()->Id, 3);
    EXPECT_EQ(ResearchDesign::GetHighestDroneResearchCount(), 4);
}

TEST(ResearchManager, ImprovesItemsWhereverTheyAre) {
    InstallDesigns<ItemDesign>(R"({
        "21":{"Id":21},"22":{"Id":22,"ParentItemDesignId":21,"RequiredResearchDesignId":7},"23":{"Id":23}})");
    TestPlayer player;
    Ship& ship = *player.PlayerShip;
    ship.Items->push_back(std::make_shared<Item>());
    ship.Items->back()->ItemDesignId = 21;
    ship.Rooms = MakeList<Room>();
    for (int id : {1, 2}) {
        auto room = std::make_shared<Room>();
        // Both strings name item designs by id with an amount after the x. An upgrade has to
        // replace the id 21 and keep the amounts, the other items and the gas.
        room->Id = id, room->ManufactureString = "21x3|23x1", room->SalvageString = "gas:5|item:21x4";
        ship.Rooms->push_back(room);
    }
    auto layout = std::make_shared<ShipLayout>();
    // Only room 1 is placed in the active layout; room 2 belongs to the ship without standing in
    // it.
    layout->RoomLayouts().Add(1, std::make_shared<RoomLayout>());
    ship.SetActiveLayout(layout);

    const std::shared_ptr<Research> research = Hold(player, 7, ResearchState::Researching);
    // Item 22 has 21 as its parent and requires research 7, so completing 7 turns each 21 in use
    // into 22.
    ResearchManager::CompleteResearch(*research);
    EXPECT_EQ(research->ResearchState, ResearchState::Completed);
    EXPECT_EQ(ship.Items->back()->ItemDesignId, 22);
    EXPECT_EQ(ship.Rooms->front()->ManufactureString, "22x3|23x1");
    EXPECT_EQ(ship.Rooms->front()->SalvageString, "gas:5|item:22x4");
    EXPECT_EQ(ship.Rooms->back()->ManufactureString, "21x3|23x1");  // in the inventory
}

TEST(TrainingDesign, ClimbsAsFarAsResearchAllows) {
    InstallResearch({{71, 1}, {72, 1}, {73, 1}}, 1);
    // A chain from 1 to 4, each step with its own research, and a circle of 5 and 6.
    InstallDesigns<TrainingDesign>(R"({
        "1":{"Id":1}, "2":{"Id":2,"RequiredTrainingDesignId":1,"RequiredResearchDesignId":72},
        "3":{"Id":3,"RequiredTrainingDesignId":2,"RequiredResearchDesignId":73},
        "4":{"Id":4,"RequiredTrainingDesignId":3,"RequiredResearchDesignId":99},
        "5":{"Id":5,"RequiredTrainingDesignId":6}, "6":{"Id":6,"RequiredTrainingDesignId":5}})");
    const TrainingDesign* first = TrainingDesign::FindById(1);
    TestPlayer player;
    EXPECT_EQ(first->GetTopAvailableTrainingDesign(3), first);
    const std::shared_ptr<Research> second = Hold(player, 72, ResearchState::Researching);
    // A research that is still running does not unlock the next step.
    EXPECT_EQ(first->GetTopAvailableTrainingDesign(3), first);
    second->ResearchState = ResearchState::Completed;
    EXPECT_EQ(first->GetTopAvailableTrainingDesign(3)->Id, 2);
    Hold(player, 73, ResearchState::Completed), Hold(player, 99, ResearchState::Completed);
    // The climb ends at 3 although the player holds 99 as completed; no research design 99 is
    // installed.
    EXPECT_EQ(first->GetTopAvailableTrainingDesign(3)->Id, 3);
    EXPECT_NE(TrainingDesign::FindById(5)->GetTopAvailableTrainingDesign(3), nullptr);  // in a circle

    EXPECT_TRUE(first->IsResearchFulfilled(nullptr));
    // Without a list of research, a training that requires some is not fulfilled, while one that
    // requires none is.
    EXPECT_FALSE(TrainingDesign::FindById(2)->IsResearchFulfilled(nullptr));
    EXPECT_TRUE(TrainingDesign::FindById(2)->IsResearchFulfilled(player.PlayerShip->Researches));
}

TEST(TrainingDesign, ListsTheStatsThatItRaises) {
    InstallDesigns<TrainingActionDesign>(R"({
        "1":{"Id":1,"TrainingDesignId":8,"MaximumValue":5},"2":{"Id":2,"TrainingDesignId":7},
        "3":{"Id":3,"TrainingDesignId":8,"MaximumValue":9}})");
    // The training itself is not installed; its id is enough to find the actions that name it, in
    // table order.
    TrainingDesign training;
    training.Id = 8;
    std::vector<int> maxima;
    for (const TrainingActionDesign* action : training.GetTrainingActionDesigns())
        maxima.push_back(action->MaximumValue);
    EXPECT_THAT(maxima, ElementsAre(5, 9));
}

}  // namespace SharedModel
