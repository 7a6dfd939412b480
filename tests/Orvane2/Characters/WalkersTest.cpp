#include "Orvane2/Characters/Walkers.h"

#include "Engine/Physics/Physics.h"
#include "Engine/ScreenTest.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Characters/CharacterEntityDummy.h"
#include "Orvane2/Characters/DialogueController.h"
#include "Orvane2/Session/TestClient.h"
#include "Orvane2/Widgets/DelayRing.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/World.h"

namespace Orvane2 {
namespace {

struct WalkersTest : Engine::ScreenTest {
    static void SetUpTestSuite() { SharedModel::LoadWorld(CONTENT_DIR "/designs"); }
    static std::shared_ptr<SharedModel::Character> Somebody() {
        const auto somebody = std::make_shared<SharedModel::Character>();
        somebody->CharacterDesignId = SharedModel::CharacterDesign::AllDesignsList().front()->Id;
        return somebody;
    }
    Engine::Object& scene = Engine::Object::Create("Scene");
};

TEST_F(WalkersTest, TheyRunToWhereTheyAreSentAndStandThere) {
    Engine::Object& floor = Engine::Object::Create("Floor", &scene);
    floor.Add<Engine::BoxCollider>().Size = {400, 2, 100};
    auto& mesh = floor.Add<Engine::NavigationMesh>();
    mesh.AgentRadius = 4, mesh.AgentHeight = 20;
    world.Steps(2);
    auto& player = dynamic_cast<CharacterEntityLobby&>(
        CharacterController::InitCharacter(CharacterEntityType::LobbySceneCharacter, Somebody(), scene));
    world.Steps(2);
    player.TeleportToDestination(false, {-100, 0, 0});
    player.SetDestination(false, {100, 0, 0});
    world.Steps(10, 0.05);
    EXPECT_TRUE(player.GetPlayingWeaponAnimation(StateAnimationType::Run));
    world.Steps(200, 0.05);
    EXPECT_NEAR(player.Object().WorldPosition().x, 100, 3);
    EXPECT_TRUE(player.GetPlayingWeaponAnimation(StateAnimationType::Idle));

    player.EnableNavMesh(false);
    player.SetDestination(true, {50, 0, 0});
    EXPECT_EQ(player.Object().WorldPosition().x, 50);

    EXPECT_FALSE(player.dialogueController->Object().IsActive());
    player.SetPlayerName("Odile");
    EXPECT_TRUE(player.dialogueController->Object().IsActive());
}

TEST_F(WalkersTest, StrangersGreetLetterByLetterUntilOneGoesOn) {
    const auto designs = SharedModel::CharacterDesign::AllDesignsList();
    const auto talker =
        std::ranges::find_if(designs, [](const auto* design) { return design->BonjourText.Value().size() > 10; });
    ASSERT_NE(talker, designs.end());
    auto& stranger = Engine::Template::Load("Characters/NPC")->Instantiate<CharacterEntityNPC>(&scene);
    stranger.npcDesignId = (*talker)->Id;
    world.Steps(2);
    const auto& words = dynamic_cast<DialogueControllerNPC&>(*stranger.npcChatterDialogueBox);
    EXPECT_EQ(words.canvasGroup->Alpha(), 0);
    stranger.DisplayNPCChatter();
    world.Steps(5, 0.015);
    EXPECT_TRUE(words.msgText->IsWriting());
    world.Steps(20, 0.015);
    EXPECT_EQ(words.canvasGroup->Alpha(), 1);
    stranger.HideNPCChatter();
    world.Steps(40, 0.015);
    EXPECT_EQ(words.canvasGroup->Alpha(), 0);
    stranger.DisplayNPCChatter();
    world.Steps(5, 0.015);
    stranger.HideNPCChatter();
    EXPECT_FALSE(words.msgText->IsWriting()) << "in the middle of a word";
}

TEST_F(WalkersTest, WhatPlayersSayFoldsWhenItsOwnTimeIsOver) {
    auto& player = dynamic_cast<CharacterEntityLobby&>(
        CharacterController::InitCharacter(CharacterEntityType::LobbySceneCharacter, Somebody(), scene));
    auto& bubble = dynamic_cast<DialogueControllerPlayer&>(*player.dialogueController);
    bubble.messageDisplayTime = 1;
    player.SetPlayerName("Odile");
    const auto isRead = [&](bool line) {
        EXPECT_EQ(bubble.paper->IsActive(), line);
        EXPECT_EQ(bubble.nameOnlyText->Object().IsActive(), !line);
    };
    world.Steps(2, 0.1);
    isRead(false);
    player.OnMsgReceived("Is this seat taken?");
    world.Steps(7, 0.1);
    player.OnMsgReceived("I have <sat> on worse.");
    world.Steps(7, 0.1);  // the first one's time is over
    isRead(true);
    world.Steps(7, 0.1);
    isRead(false);
    player.OnMsgReceived("Well.");
    player.SetDialogueControllerEnable(false);
    player.SetDialogueControllerEnable(true);
    world.Steps(1, 0.1);
    isRead(false);
}

TEST_F(WalkersTest, ACopyStaysBehindUntilItHasDissolved) {
    CharacterEntityBase& original =
        CharacterController::InitCharacter(CharacterEntityType::InspectCharacter, Somebody(), scene);
    const Engine::Handle<CharacterEntityDummy> copy = &CharacterEntityDummy::LeaveBehind(original);
    world.Steps(14, 0.1);
    EXPECT_TRUE(copy);
    world.Steps(3, 0.1);
    EXPECT_FALSE(copy);

    const Engine::Handle<DelayRing> mark = CharacterEntityDummy::Of(original, scene).Object().Get<DelayRing>();
    const auto arc = [&] { return mark->ring->Values().Get(Engine::ShaderProperty("_Arc2")).x; };
    mark->Begin(2);
    world.Steps(5, 0.1);
    EXPECT_NEAR(arc(), 90, 20);
    mark->Confirm(0.5f);  // it goes sooner than it was thought
    world.Steps(2, 0.1);
    EXPECT_NEAR(arc(), 250, 20);
    world.Steps(5, 0.1);
    EXPECT_FALSE(mark);
}

}  // namespace
}  // namespace Orvane2
