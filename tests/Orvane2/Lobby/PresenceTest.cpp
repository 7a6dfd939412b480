#include "Core/Strings.h"
#include "Engine/Platform/ScreenKeyboard.h"
#include "Orvane2/Api/FriendOperations.h"
#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/DialogueController.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Lobby/LobbyCameras.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Social/ChatLines.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/User/LobbyUser.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Layout/InputAdjust.h"

namespace Orvane2 {
namespace {

using namespace SharedModel;

// The player stands in the hall; a second captain, without a ship too, does what they do by requests alone.
struct PresenceTest : HomeTest {
    PresenceTest() {
        StartGame("");
        EXPECT_TRUE(Becomes(
            [] { return LobbyPlayerManager::Instance() && LobbyPlayerManager::Instance()->CurrentPlayerEntity(); }));
        canvas = &LobbySceneUIController::Current()->Object();
        LobbySceneUIController::Current()->tutorialPanelController->Object().SetActive(false);
    }
    static std::string NameOver(const CharacterEntityLobby& figure) {
        return dynamic_cast<DialogueControllerPlayer&>(*figure.dialogueController).nameOnlyText->Text().Value();
    }
    static CharacterEntityLobby* Find(const std::string& name) {
        if (!LobbyPlayerManager::Instance()) return nullptr;
        for (const auto& figure : LobbyPlayerManager::Instance()->GetCharacterEntities(true))
            if (NameOver(*figure) == name) return figure.TryGet();
        return nullptr;
    }
    static int Self() { return DataController::Instance()->User()->Id; }
    // The next thing that the second captain hears of the player.
    LobbyUser Hear(WssMessageType kind) {
        while (true) {
            const auto push = Core::FromJson<SubscribeToLobbyResponse>(other.NextPush());
            if (push->WssMessageType != kind) continue;
            push->LobbyUsers.push_back(push->User);
            for (const auto& user : push->LobbyUsers)
                if (user->UserId == Self()) return *user;
        }
    }
    // As the server would tell of them.
    void Fill(int count) {
        SubscribeToLobbyResponse push;
        push.MessageArgument = ChannelNameHelper::LobbyChannel();
        push.WssMessageType = WssMessageType::SUBSCRIBE;
        const auto designs = CharacterDesign::AllDesignsList();
        for (int i = 0; i < count; ++i) {
            const auto guest = std::make_shared<LobbyUser>();
            guest->UserId = 900000 + i;
            guest->UserName = "Guest" + std::to_string(i);
            guest->CaptainDesignId = designs[static_cast<size_t>(i * 7) % designs.size()]->Id;
            guest->UserPosition = {-140.0 + i * 37 % 280, 0, -35.0 + i * 17 % 70};
            push.LobbyUsers.push_back(guest);
        }
        Pushes(push.WssMessageType)(
            {.Kind = push.WssMessageType, .Channel = push.MessageArgument, .Json = push.ToJson()});
    }
    LobbyPlayerManager& Players() { return *LobbyPlayerManager::Instance(); }
    // The guests of the house come and go as they like, and their names would lift others. They alone have two names.
    void SendGuestsOfTheHouseAway() {
        for (const auto& figure : Players().GetCharacterEntities(false))
            if (Core::Contains(NameOver(*figure), " ")) figure->Object().Destroy();
    }

    std::optional<LocalServer::TestPlayer> _other{std::in_place, server, Core::NewGuid()};
    LocalServer::TestPlayer& other = *_other;
};

TEST_F(PresenceTest, TwoCaptainsSeeEachOther) {
    other.Ask(SubscribeToLobbyRequest());
    SetStarshipNameRequest sign;
    sign.StarshipName = "Odile";
    other.Ask(sign);
    EXPECT_FALSE(Find("Odile"));
    JoinLobbyRequest join;
    join.UserPosition = {45, 0, 0};
    other.Ask(join);
    ASSERT_TRUE(Becomes([] { return Find("Odile"); }));
    EXPECT_NEAR(Find("Odile")->Object().WorldPosition().x, 45, 1) << "where the player stands, too";

    UpdateLobbyCoordinateRequest step;
    step.UserPosition = {115, 0, 130};  // into the washroom
    other.Ask(step);
    EXPECT_TRUE(Becomes([] { return !Find("Odile")->navMeshAgent->IsActive(); }));
    EXPECT_LT(Find("Odile")->Object().WorldPosition().z, 45) << "in its door";
    step.UserPosition = {90, 0, -10};
    other.Ask(step);
    EXPECT_TRUE(Becomes([] { return std::abs(Find("Odile")->Object().WorldPosition().x - 90) < 2; }));

    LobbySceneUIController::Current()->StartBathroomMovement();
    world.Steps(160, 0.05);  // until the camera has arrived: from outside the house one reads no names
    SendMessageToChannelRequest line;
    line.ChannelName = ChannelNameHelper::LobbyChannel();
    line.Text = "Is this <stool> taken?";
    other.Ask(line);
    EXPECT_TRUE(Becomes([] { return Find("Odile")->dialogueController->IsShowingMsg(); }));
    auto& bubble = dynamic_cast<DialogueControllerPlayer&>(*Find("Odile")->dialogueController);
    const Engine::Object* const pieces[] = {bubble.paper.TryGet(), &bubble.nameOnlyText->Object()};
    const auto placeOf = [](float x) { return GameScene::Current()->mainCamera->WorldToScreenPoint({x, 0, -10}).x; };
    for (const Engine::Object* const piece : pieces) {
        for (const float edge : {0.0f, Engine::Canvas::Screen().x}) {
            const float x = (edge - placeOf(0)) / (placeOf(1) - placeOf(0));
            Find("Odile")->TeleportToDestination(false, {x, 0, -10});
            SendGuestsOfTheHouseAway();
            world.Steps(3, 0.05);
            EXPECT_TRUE(piece->IsActive()) << piece->Name;
            const float feet = placeOf(bubble.Object().WorldPosition().x);
            const float middle = feet + piece->Placement().Position.x * Engine::Canvas::UsualScale();
            const float half = piece->Rectangle().Width / 2 * Engine::Canvas::UsualScale();
            EXPECT_GE(middle - half, 0) << piece->Name;
            EXPECT_LE(middle + half, Engine::Canvas::Screen().x) << piece->Name;
        }
        bubble.DismissDialogue();
        world.Steps(10, 0.05);
    }
    Find("Odile")->TeleportToDestination(false, {90, 0, -10});
    LobbySceneUIController::Current()->SetChatDisplay(true, false);
    world.Steps(5, 0.05);
    const auto& log = *canvas->Find("Chat")->GetInChildren<SocialPublicScrollViewController>(true);
    ASSERT_EQ(log.CellDatas().size(), 1) << "it was said while the chat was hidden";
    EXPECT_EQ(log.CellDatas()[0]->ChatMessage, line.Text);

    UpdateCharacterLooksRequest looks;
    looks.GenderType = GenderType::Female;
    looks.CharacterLookJson = std::make_shared<CharacterLookJson>();
    looks.CharacterLookJson->ClothesCharacterTraitDesignId = 222;
    other.Ask(looks);
    EXPECT_TRUE(Becomes([] {
        return Find("Odile")->CharacterAtlasController()->CharacterLook().ClothesCharacterTraitDesignId == 222;
    }));

    // And the other way round.
    Players().SetCurrentPlayerName("Pim");
    world.Steps(5, 0.02);
    EXPECT_EQ(Hear(WssMessageType::JOIN_CHANNEL).UserPosition.X, 45);
    for (int frame = 0; frame < 60; ++frame) {  // a key that is held for a second
        Players().SendCurrentPlayerPosition({45.0f - 2 * frame, 0, 0});
        world.Steps(1, 1.0 / 60);
    }
    world.Steps(20, 0.02);
    int steps = 1;
    while (Hear(WssMessageType::UPDATE_LOCATION).UserPosition.X > -73) ++steps;
    EXPECT_LE(steps, 7);

    _other.reset();  // whose game was killed
    EXPECT_TRUE(Becomes([] { return !Find("Odile"); }));
}

TEST_F(PresenceTest, WhoWalksWhileThePlayerDressesIsWhereTheyWentAfterwards) {
    Players().SetCurrentPlayerName("Pim");
    Fill(1);
    const auto guest = [] { return Find("Guest0"); };
    const auto isAt = [&](Engine::Vector3 place) {
        return world.StepUntil([&] { return glm::distance(guest()->Object().WorldPosition(), place) < 3; });
    };
    LobbySceneController& scene = *LobbySceneController::Instance();
    const auto hideAll = [&] {
        scene.OnCharacterCustomisationStart();
        world.Steps(5, 0.05);
        scene.OnCharacterCustomisationEnd();
    };
    guest()->SetDestination(false, {60, 0, -20});
    world.Steps(2, 0.05);
    hideAll();
    EXPECT_TRUE(isAt({60, 0, -20}));

    guest()->SetDestination(false, {115, 0, 50});  // the washroom's door
    ASSERT_TRUE(world.StepUntil([&] { return !guest()->navMeshAgent->IsActive(); }));
    hideAll();
    guest()->SetDestination(true, {-45, 0, 0});  // before the door feels them again
    EXPECT_TRUE(isAt({-45, 0, 0}));
}

// The quay, where letters are kept, is only reached by ship.
TEST_F(PresenceTest, FriendsMeetButDoNotWrite) {
    AddFriendRequest request;
    request.FriendUserId = Self();
    other.Ask(request);
    const auto friendly = Wait(GetUser(other.Ask(GetCompleteCurrentUserRequest()).User->Id, true)).Response->User;
    Wait(AddFriend(friendly->UserId));
    OpenPlayerCard(friendly, *canvas);
    world.Steps(10, 0.05);
    Engine::Object& card = PartOf(*canvas, "PlayerInfoPopupMenuPanel");
    EXPECT_TRUE(card.Find("Part")->IsActive());
    EXPECT_FALSE(card.Find("Write")->IsActive());

    Wait(BlockUser(friendly->UserId));
    world.Steps(10, 0.05);
    EXPECT_TRUE(card.Find("Friend")->IsActive()) << "\"Unblock\"";
    EXPECT_FALSE(card.Find("Block")->IsActive());
}

TEST_F(PresenceTest, WhoHasNoShipYetSpeaksAtThePublicTableToo) {
    other.Ask(SubscribeToDefaultChannelsRequest());
    Players().SetCurrentPlayerName("Pim");
    LobbySceneUIController::Current()->SetChatDisplay(true, false);
    world.Steps(10, 0.05);
    auto& line = *canvas->Find("Chat/Talk/Field/Field")->Get<Engine::TextField>();
    line.Select();
    Engine::ScreenKeyboard::SetHeight(400);
    world.Steps(2);
    EXPECT_GT(Engine::ScreenBounds(line.Object()).Y, 400) << "one sees what one writes to the hall";
    line.Deselect();
    Engine::ScreenKeyboard::SetHeight(0);
    world.Steps(2);
    Tap("All");
    world.Steps(20, 0.05);
    auto& field = *canvas->Find("PublicTab")->GetInChildren<TenvoEngine::AInputAdjustController>(true);
    field.textInputField->SetValue("Which ship floats?");
    field.OnSendClicked();
    world.Steps(5, 0.02);
    std::string heard;
    while (!Core::Contains(heard, "Which ship floats?")) heard = other.NextPush();
    SavePicture("lobby-public-table", 1280, 720);
}

TEST_F(PresenceTest, AfterABreakOfTheLineThePlayerStandsThereAgain) {
    Wait(SetUserName("Pim"));  // the game may begin anew
    Players().SetCurrentPlayerName("Pim");
    Fill(3);
    _other.reset();
    world.Steps(10, 0.02);
    const int self = Self();
    server.Kill();
    server.Start();
    EXPECT_TRUE(Becomes([] { return !Find("Guest0"); })) << "who is not there any more";
    LocalServer::TestPlayer late(server);
    const auto isSeen = [&, self] {
        late.Ask(SubscribeToLobbyRequest());
        const auto push = Core::FromJson<SubscribeToLobbyResponse>(late.NextPush());
        return std::ranges::any_of(push->LobbyUsers, [=](const auto& user) { return user->UserId == self; });
    };
    EXPECT_TRUE(Becomes(isSeen));
}

TEST_F(PresenceTest, EverybodysNameIsReadAndCoversNoOther) {
    Players().SetCurrentPlayerName("Pim");
    LobbySceneUIController::Current()->StartBathroomMovement();
    world.Steps(160, 0.05);  // until the camera has arrived
    Fill(2);
    // How far the name is above its usual place, in names.
    const auto rises = [this](const std::string& name, Engine::Vector3 place) {
        Find(name)->TeleportToDestination(false, place);
        SendGuestsOfTheHouseAway();
        world.Steps(3, 0.05);
        const Engine::Object& label =
            dynamic_cast<DialogueControllerPlayer&>(*Find(name)->dialogueController).nameOnlyText->Object();
        EXPECT_TRUE(label.IsActive()) << name;
        return label.Placement().Position.y / label.Rectangle().Height;
    };
    EXPECT_EQ(rises("Guest0", {0, 0, -20}), 0);
    EXPECT_NEAR(rises("Guest1", {0, 0, -20}), 1, 0.01) << "at the same place";
    const float behind = rises("Guest1", {2, 0, -19});
    EXPECT_GT(behind, 0);
    EXPECT_LT(behind, 1);
    EXPECT_EQ(rises("Guest1", {-5, 0, 22}), 0) << "also before somebody of the house";
}

TEST_F(PresenceTest, ThePlayerWalksByTapHeldPointerKeysAndPad) {
    using Kind = Engine::InputEvent::Kind;
    Players().SetCurrentPlayerName("Pim");
    LobbySceneUIController::Current()->tutorialPanelController->Object().SetActive(false);
    LobbySceneUIController::Current()->StartBathroomMovement();
    world.Steps(160, 0.05);  // until the camera has arrived
    const auto here = [&] { return Players().CurrentPlayerEntity()->Object().WorldPosition(); };
    const auto goesTo = [&](Engine::Vector3 place) {
        return world.StepUntil([&] { return glm::distance(here(), place) < 3; });
    };
    const auto onScreen = [](Engine::Vector3 place) {
        return Engine::Vector2(GameScene::Current()->mainCamera->WorldToScreenPoint(place));
    };
    Tap(onScreen({0, 0, -20}));
    EXPECT_TRUE(goesTo({0, 0, -20}));
    LobbySceneController::Instance()->EnableNPCChatterTriggers(true);
    Engine::Object& gate = *LobbySceneController::Instance()->Object().Find("Gate2");
    const auto& speaker = *gate.Find("Speaker")->GetInChildren<DialogueControllerLobbyNPC>();
    EXPECT_FALSE(speaker.IsShowingMsg());
    Tap(onScreen({-18, 0, 15}));
    EXPECT_TRUE(
        world.StepUntil([&] { return speaker.IsShowingMsg() && speaker.factionBannerCanvasGroup->Alpha() == 0; }));
    Tap(onScreen({0, 0, -20}));
    EXPECT_TRUE(
        world.StepUntil([&] { return !speaker.IsShowingMsg() && speaker.factionBannerCanvasGroup->Alpha() == 1; }));
    EXPECT_TRUE(goesTo({0, 0, -20}));

    Pointer(Kind::PointerDown, onScreen({0, 0, -20}));
    Pointer(Kind::PointerMove, onScreen({-30, 0, -10}), 100);
    Pointer(Kind::PointerMove, onScreen({-30, 0, -10}));
    Pointer(Kind::PointerUp, onScreen({-30, 0, -10}));
    EXPECT_TRUE(goesTo({-30, 0, -10}));

    const auto finger = [&](int which, Kind what, Engine::Vector3 place) {
        Engine::Input::Feed({.What = what, .Pointer = which, .Place = onScreen(place)});
        world.Steps(1, 1.0 / 60);
    };
    finger(1, Kind::PointerDown, {-30, 0, -10});
    finger(2, Kind::PointerDown, {0, 0, -20});
    finger(1, Kind::PointerMove, {30, 0, -10});
    finger(2, Kind::PointerUp, {0, 0, -20});
    world.Steps(30, 1.0 / 60);
    finger(1, Kind::PointerUp, {30, 0, -10});
    EXPECT_LT(here().x, -25) << "two fingers lead nowhere, nor does the last of them";
    LobbySceneUIController::Current()->SetChatDisplay(true, false);
    world.Steps(5, 1.0 / 60);
    Pointer(Kind::PointerDown, PlaceOf("Chat/Talk/Field/Send"));
    Pointer(Kind::PointerMove, onScreen({0, 0, -20}));
    Pointer(Kind::PointerUp, onScreen({0, 0, -20}));
    EXPECT_TRUE(goesTo({0, 0, -20})) << "wherever it went down";
    LobbySceneUIController::Current()->SetChatDisplay(false, false);
    Tap(onScreen({-30, 0, -10}));
    EXPECT_TRUE(goesTo({-30, 0, -10}));

    // The next pier is seen through the gate from here.
    Tap(onScreen({33, 25, 42}));
    EXPECT_EQ(LobbySceneController::Instance()->CameraController().landing->WorldPosition().x, 18.5f);
    Tap(onScreen({-30, 0, -10}));
    EXPECT_TRUE(goesTo({-30, 0, -10}));

    Hold(Engine::Key::Right);
    world.Steps(60, 1.0 / 60);
    EXPECT_GT(here().x, 0);
    Hold(Engine::Key::Right, false);
    world.Steps(60, 1.0 / 60);
    const float rest = here().x;
    world.Steps(10, 1.0 / 60);
    EXPECT_EQ(here().x, rest);

    TenvoEngine::InputModeController::SetInputMode(TenvoEngine::InputModeController::ControllerInputMode);
    Engine::InputEvent input{.What = Kind::Axis, .Amount = {-1, 0}, .Text = "JoystickLeftHorizontal"};
    Engine::Input::Feed(input);
    world.Steps(60, 1.0 / 60);
    EXPECT_LT(here().x, rest - 20);
    input.Amount = {0, 0};
    Engine::Input::Feed(input);
}

TEST_F(PresenceTest, ShowsTheHallWithOneGuestAndWithForty) {
    const auto save = [this](const std::string& guests) {
        SavePicture("lobby-" + guests, 1920, 1080);
        for (int i = 0; i < 2; ++i) {  // a new window has its own density
            SavePicture("lobby-" + guests + "-phone", 1688, 780);
            Engine::Canvas::SetDensity(320);
        }
        Engine::Canvas::SetDensity(0);
    };
    Players().SetCurrentPlayerName("Pim");
    world.Steps(60, 0.05);
    save("one-guest");
    Fill(40);
    world.Steps(40, 0.05);
    save("forty-guests");
}

// Old Tern and the book are not buried in a crowd.
TEST_F(PresenceTest, FriendsAreSeenFirst) {
    SetStarshipNameRequest sign;
    sign.StarshipName = "Odile";
    other.Ask(sign);
    AddFriendRequest request;
    request.FriendUserId = Self();
    other.Ask(request);
    Wait(AddFriend(other.Ask(GetCompleteCurrentUserRequest()).User->Id));
    Fill(100);
    EXPECT_EQ(Players().GetCharacterEntities(true).size(), 20);
    other.Ask(SubscribeToLobbyRequest());
    other.Ask(JoinLobbyRequest());
    EXPECT_TRUE(Becomes([] { return Find("Odile"); }));
    EXPECT_EQ(Players().GetCharacterEntities(true).size(), 20);
}

}  // namespace
}  // namespace Orvane2
