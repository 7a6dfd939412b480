#include "Core/Strings.h"
#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Api/FriendOperations.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Items/ItemCards.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Social/AllianceManager.h"
#include "Orvane2/Social/ChatLines.h"
#include "Orvane2/Social/MailItems.h"
#include "Orvane2/Social/UserProfileController.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Layout/InputAdjust.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

struct HarbourTest : HomeTest {
    void Look(const std::string& name, int width = 1920, int height = 1080) {
        world.Steps(20, 0.1);
        TenvoEngine::AlertController::HideAllAlerts();
        world.Steps(10, 0.1);
        canvas->Get<Engine::Canvas>()->ReferenceHeight = height < 500 ? static_cast<float>(height) : 1080;
        SavePicture(name, width, height);
        world.Steps(4, 0.1);
        SavePicture(name, width, height);
        Engine::Canvas::SetScreen({1920, 1080});
        canvas->Get<Engine::Canvas>()->ReferenceHeight = 1080;
        world.Steps(2, 0.1);
    }
};

// Two captains on one server.
TEST_F(HarbourTest, WhatIsSaidReachesEverybodyOnceAndWhatIsRefusedComesBack) {
    ComeHome("admiral");
    LocalServer::TestPlayer other(server, "admiral:" + Core::NewGuid());
    EXPECT_TRUE(other.Ask(SharedModel::SubscribeToDefaultChannelsRequest()).IsSuccess());  // now they listen
    const auto hears = [&](std::string_view words) {
        for (int i = 0; i < 20; ++i)
            if (Core::Contains(other.NextPush(), words)) return true;
        return false;
    };
    const auto say = [&](std::string_view tab, const std::string& words) {
        auto* const field = canvas->Find(tab)->GetInChildren<TenvoEngine::AInputAdjustController>(true);
        field->textInputField->SetValue(words);
        field->OnSendClicked();
    };
    const auto count = [&](std::string_view tab, std::string_view words) {
        const auto* const log = canvas->Find(tab)->GetInChildren<SocialPublicScrollViewController>(true);
        return std::ranges::count_if(log->CellDatas(),
                                     [&](const ChatLine& line) { return line->ChatMessage == words; });
    };
    // In public the newest line hangs over its speaker, and joins the others when the next one comes.
    OpenSpecificSocialPanel(SocialTabEnum::Public);
    world.Steps(10, 0.1);
    const auto* const bubble = canvas->Find("Bubble/Words")->Get<Engine::Label>();
    say("PublicTab", "Is the kettle on?");
    EXPECT_TRUE(Becomes([&] { return bubble->Text() == "Is the kettle on?"; }));
    EXPECT_TRUE(canvas->Find("Hall/Own")->GetInChildren<CharacterEntityUI>()) << "who speaks sits there";
    EXPECT_NEAR(PlaceOf("Bubble/Tail").x, PlaceOf("Hall/Own").x, 1);
    EXPECT_TRUE(hears("Is the kettle on?"));
    SharedModel::SendMessageToChannelRequest answer;
    answer.ChannelName = SharedModel::ChannelNameHelper::RedisPublicChannel();
    const std::string reply = "It never is off. Whoever is cold may sit beside it, and who is hungry may wait there.";
    answer.Text = reply;
    EXPECT_TRUE(other.Ask(answer).IsSuccess());
    EXPECT_TRUE(Becomes([&] { return bubble->Text() == reply; }));
    EXPECT_EQ(count("PublicTab", "Is the kettle on?"), 1);
    world.Steps(3);
    EXPECT_EQ(count("PublicTab", reply), 0);
    Engine::Canvas::SetDensity(160), Engine::Canvas::SetScreen({568, 320});
    EXPECT_TRUE(Becomes([&] { return count("PublicTab", reply) == 1; })) << "a small phone has no room for it";
    Engine::Canvas::SetDensity(0), Engine::Canvas::SetScreen({1920, 1080});

    // Who is blocked leaves the table, and what the bubble has no room for stands in the log at once.
    Wait(BlockUser(MessageManager::Instance()->CurrentPublicChatMessageList().back()->SenderUserId));
    EXPECT_TRUE(Becomes([&] { return bubble->Text() == "Is the kettle on?"; }));
    std::string tale = "Once";
    while (tale.size() < 290) tale += " upon a time";
    say("PublicTab", tale);
    EXPECT_TRUE(Becomes([&] { return bubble->Text() == tale; }));
    EXPECT_TRUE(Becomes([&] { return count("PublicTab", tale) == 1; }));
    auto* const field = canvas->Find("PublicTab")->GetInChildren<TenvoEngine::AInputAdjustController>(true);
    field->OnInputFieldSendClicked(std::string(5000, 'a'));  // more than anybody can type
    EXPECT_TRUE(Becomes([&] { return field->InputText().starts_with("aaa"); }));
    TenvoEngine::AlertController::HideAllAlerts();

    // In the fleet, own lines stand there at once.
    const auto fleets = Wait(SearchAlliances("", 0, 20));
    const auto open = std::ranges::find_if(fleets.Response->Alliances, [](const auto& fleet) {
        return !fleet->RequiresApproval && fleet->MinTrophyRequired <= Player().Trophy;
    });
    ASSERT_NE(open, fleets.Response->Alliances.end());
    EXPECT_TRUE(Wait(JoinAlliance((*open)->Id)).IsSuccess);
    world.Steps(10, 0.1);
    Tap("Quay/Fleet");
    world.Steps(10, 0.1);
    say("FleetTab", "Ahoy.");
    EXPECT_EQ(count("FleetTab", "Ahoy."), 1);
    world.Steps(20, 0.1);
    EXPECT_EQ(count("FleetTab", "Ahoy."), 1);
    const auto isSaidBy = [](const Core::Text& name) {
        return std::ranges::any_of(AllianceManager::Instance()->CurrentAllianceMessage(), [&](const ChatLine& line) {
            return line->ChatMessage == "Ahoy." && line->SenderName == name;
        });
    };
    EXPECT_TRUE(Becomes([&] { return isSaidBy(Player().UserNameOnly()); }));
    EXPECT_TRUE(Wait(AllianceManager::Instance()->GetRecentAllianceMessages()));
    EXPECT_TRUE(isSaidBy(Player().UserName)) << "what was said before names its speaker in full";
    say("FleetTab", "Anybody?");
    TenvoEngine::NotificationController::Instance()->SendNotification(TenvoEngine::NotificationType::AllianceUpdate);
    EXPECT_TRUE(Becomes([&] { return count("FleetTab", "Anybody?") == 1; })) << "all was shown anew meanwhile";
    Look("harbour-fleet-talk");
    Look("harbour-fleet-talk-phone", 844, 390);
    EXPECT_TRUE(Wait(LeaveAlliance()).IsSuccess);
    world.Steps(4, 0.1);
    EXPECT_TRUE(AllianceManager::Instance()->CurrentAllianceMessage().empty());
    EXPECT_TRUE(canvas->Find("Outside")->IsActive());
}

TEST_F(HarbourTest, WhoIsBlockedIsNotReadOnTheWayHome) {
    ComeHome("admiral");
    SharedModel::SendMessageToChannelRequest line;
    line.ChannelName = SharedModel::ChannelNameHelper::RedisPublicChannel();
    line.Text = "FleetAdmiral";
    EXPECT_TRUE(LocalServer::TestPlayer(server).Ask(line).IsSuccess());
    const auto strip = [&] {
        const auto lines = canvas->Find("ChatStrip")->GetInChildren<SocialPublicScrollViewController>()->CellDatas();
        return lines.empty() ? nullptr : lines.back();
    };
    ASSERT_TRUE(Becomes([&] { return strip() && strip()->ChatMessage == line.Text; }));
    EXPECT_TRUE(Becomes([&] {
        return std::ranges::any_of(
            canvas->Find("LastWords")->GetAllInChildren<SceneChatCellViewController>(),
            [](const auto& cell) { return cell->chatText->Text().Value().ends_with(" Fleet Admiral"); });
    })) << "words that the game itself uses are read in the player's language";
    Wait(BlockUser(strip()->SenderUserId));
    Restart();
    ASSERT_TRUE(Becomes([&] { return strip() != nullptr; }));
    EXPECT_TRUE(Becomes([&] { return strip()->ChatMessage != line.Text; })) << "as soon as it is known who is blocked";
}

TEST_F(HarbourTest, WhoSitsAtTheTableStaysThereWhileThePlayerLooksElsewhere) {
    constexpr int seats = 7;
    ComeHome("admiral");
    OpenSpecificSocialPanel(SocialTabEnum::Public);
    world.Steps(20, 0.1);
    SharedModel::SendMessageToChannelRequest line;
    line.ChannelName = SharedModel::ChannelNameHelper::RedisPublicChannel();
    for (int i = 0; i <= seats; ++i) {
        line.Text = "Ahoy " + std::to_string(i);
        EXPECT_TRUE(LocalServer::TestPlayer(server).Ask(line).IsSuccess());
    }
    ASSERT_TRUE(Becomes([&] { return canvas->Find("Bubble/Words")->Get<Engine::Label>()->Text() == line.Text; }));
    const auto guests = [&] { return canvas->Find("Hall")->GetAllInChildren<CharacterEntityUI>(); };
    const auto before = guests();
    EXPECT_EQ(before.size(), seats);
    auto& log = *canvas->Find("PublicTab")->GetInChildren<Engine::RowList>();
    EXPECT_TRUE(log.IsAtEnd());
    log.SetScrollPosition(0);
    EXPECT_FALSE(log.IsAtEnd());
    Tap("Quay/Friends");
    world.Steps(10, 0.1);
    EXPECT_EQ(guests().size(), 0);
    Tap("Quay/Public");
    world.Steps(10, 0.1);
    EXPECT_TRUE(guests() == before);
    EXPECT_TRUE(log.IsAtStart()) << "who reads older lines goes on with it";
}

TEST_F(HarbourTest, InAWindowOfAnySizeTheLogEndsWithTheLastLine) {
    ComeHome("captain");
    OpenSpecificSocialPanel(SocialTabEnum::Public);
    world.Steps(20, 0.1);
    const auto& log = *canvas->Find("PublicTab")->GetInChildren<Engine::RowList>(true);
    for (const Engine::Vector2 window : {Engine::Vector2(1200, 900), {1280, 720}, {1200, 1800}, {1280, 720}}) {
        Engine::Canvas::SetScreen(window);
        world.Steps(10, 0.1);
        EXPECT_TRUE(log.IsAtEnd()) << window.y;
    }
    SharedModel::SendMessageToChannelRequest line;
    line.ChannelName = SharedModel::ChannelNameHelper::RedisPublicChannel();
    line.Text =
        "Fought a whole battle with an empty Harpoon Rack and a loud voice, friends. Who has ever done that before?";
    EXPECT_TRUE(LocalServer::TestPlayer(server).Ask(line).IsSuccess());
    ASSERT_TRUE(Becomes([&] { return canvas->Find("Bubble/Words")->Get<Engine::Label>()->Text() == line.Text; }));
    for (const Engine::Vector2 window : {Engine::Vector2(768, 1024), {667, 375}}) {
        Engine::Canvas::SetDensity(160);
        Engine::Canvas::SetScreen(window);
        world.Steps(10, 0.1);
        EXPECT_EQ(FaultsOf(*canvas->Find("PublicTab")), "") << window.x;
    }
    Engine::Canvas::SetDensity(0);
}

TEST_F(HarbourTest, ATouchOnAnybodyOpensTheirCard) {
    ComeHome("admiral");
    OpenSpecificSocialPanel(SocialTabEnum::Public);
    world.Steps(20, 0.1);
    TenvoEngine::AlertController::HideAllAlerts();
    world.Steps(10, 0.1);
    Tap("PublicTab/Cell 5");
    auto& card = *canvas->GetInChildren<UPlayerProfileInfoController>();
    EXPECT_TRUE(Becomes([&] { return card.rankLabel->Text() != "---"; }));
    Look("harbour-card");
    Look("harbour-card-phone", 844, 390);

    Engine::Object& more = *canvas->Find("PlayerInfoPopupMenuPanel")->Find("More");
    more.Find("Report")->GetInChildren<Engine::Label>()->SetText("Melden");
    more.Find("Block")->GetInChildren<Engine::Label>()->SetText("Blockieren");
    Engine::Canvas::SetDensity(160);
    Engine::Canvas::SetScreen({654, 368});
    world.Steps(5);
    EXPECT_LE(ScreenBounds(*more.Find("Block")).Max().x, 640) << "German is longer";
    Engine::Canvas::SetDensity(0);
    Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(5);

    Tap(ScreenBounds(*more.Find("Profile")).Center());
    ASSERT_TRUE(Becomes([&] { return canvas->Find("PlayerProfileMenuPanel") != nullptr; }));
    world.Steps(20, 0.05);
    TenvoEngine::MenuPanelController::GoBack();
    world.Steps(20, 0.05);
    EXPECT_TRUE(card.IsActive()) << "it waits below the profile";
}

TEST_F(HarbourTest, EveryHouseOfTheQuayOpens) {
    ComeHome("admiral");
    Look("harbour-strip");
    Tap("LastWords");
    Look("harbour-strip-open");
    for (const auto tab : Core::EnumValues<SocialTabEnum>()) {
        OpenSpecificSocialPanel(tab);
        Look("harbour-" + Core::EnumName(tab));
        Look("harbour-" + Core::EnumName(tab) + "-phone", 844, 390);
        TenvoEngine::MenuPanelController::CloseAllMenuPanels();
        world.Steps(10, 0.1);
    }
    Tap("LogButton");
    Look("harbour-ladder");
}

// All that its screens are made of, on one sheet: build/pictures/harbour-pieces.png.
TEST_F(HarbourTest, ItsPiecesFit) {
    ComeHome("admiral");
    templates.push_back(
        Engine::Template::Parse(R"({"Name": "Pieces", "At": "Fill", "Image": {"Color": "Hull"}, "Children": [
      {"Name": "People", "At": "TopLeft", "Position": [40, -40], "Size": [860, 0], "ContentFitter": {"Vertical": "Preferred"}, "StackLayout": {"IsVertical": true, "ExpandsWidth": true}, "Children": [
        {"Use": "Social/Person", "Name": "Plain", "Children": [{"Use": "Social/TimeLeft", "Name": "TimeLeft"}]},
        {"Use": "Social/Person", "Name": "Picked", "Selected": true, "Words": "Anybody near the Soup Bowl?", "Children": [{"Use": "Common/Button", "Name": "Add", "Icon": "icons/plus", "Text": "Add"}]},
        {"Use": "Social/RankedPerson", "Name": "Ranked", "Own": true}, {"Use": "Social/Member", "Name": "Member"}, {"Use": "Social/Loan", "Name": "Loan", "Title": "Night Nurse"}]},
      {"Name": "Wall", "At": "TopLeft", "Position": [960, -40], "Size": [900, 170], "StackLayout": {"Spacing": 20, "Alignment": "MiddleLeft"}, "Children": [
        {"Use": "Social/Portrait", "Name": "Ensign", "Text": "Ensign"}, {"Use": "Social/Portrait", "Name": "Major", "Rank": "PortraitMajor", "Text": "Major"},
        {"Use": "Social/Portrait", "Name": "Admiral", "Rank": "PortraitFleetAdmiral", "Text": "Admiral"}, {"Use": "Social/FreeSeat", "Name": "Seat", "Text": "Donate"}]},
      {"Name": "Stall", "At": "TopLeft", "Position": [40, -520], "Size": [900, 230], "StackLayout": {"Spacing": 12, "Alignment": "UpperLeft"}, "Children": [
        {"Use": "Social/Thing", "Name": "Thing"}]},
      {"Name": "Post", "At": "TopLeft", "Position": [960, -260], "Size": [900, 110], "StackLayout": {"Spacing": 20, "Alignment": "MiddleLeft"}, "Children": [
        {"Use": "Social/Parcel", "Name": "Full"}, {"Use": "Social/Parcel", "Name": "Claimed"}]},
      {"Name": "Letters", "At": "TopLeft", "Position": [960, -400], "Size": [900, 110], "Children": [{"Use": "Social/Parcel", "Name": "Letter", "At": "TopLeft"}]},
      {"Name": "Nothing", "At": "TopLeft", "Position": [960, -560], "Size": [400, 320], "Children": [
        {"Use": "Social/Empty", "Name": "Empty", "Picture": "QuayPostDark", "Text": "No mail. The gulls are having a day off."}]}]})",
                                "pieces"));
    Engine::Object& pieces = templates.back()->Instantiate(canvas.TryGet());
    const auto show = [&](std::string_view name, const Profile& who) {
        for (const auto& head : pieces.Find(name)->GetAllInChildren<UUserProfileController>()) head->UpdateUI(who);
    };
    const Profile other = MessageManager::Instance()->CurrentPublicChatMessageList().front()->SharedUser;
    for (const char* const name : {"Plain", "Picked", "Member"}) show(name, other);
    show("Ranked", DataController::Instance()->User());
    for (const char* const name : {"Ensign", "Major", "Admiral"})
        pieces.Find(name)->GetInChildren<CharacterHead>()->Show(LeaderOf(*other));
    const auto* const ladle = SharedModel::ItemDesign::AllDesignsList().front();
    Engine::Object& card = *pieces.Find("Thing");
    card.Get<ItemBasicView>()->UpdateItemViewWithQuantityString(ladle, "x12");
    card.GetInChildren<TenvoEngine::ResourcesCostUI>()->UpdateUI(24);
    card.GetInChildren<CharacterHead>()->Show(LeaderOf(*other));
    card.GetInChildren<RarityPips>()->Show(ladle->Rarity);
    for (int look = 0; const char* const name : {"Full", "Claimed", "Letter"}) {
        Engine::Object& parcel = *pieces.Find(name);
        parcel.GetInChildren<MailMessageItemContentController>()->Show(
            {{SharedModel::CurrencyType::Item, ladle->Id, 3}}, look > 0);
        parcel.Get<TenvoEngine::MultiUIStateController>()->UpdateUIState(look++, true);
    }
    Look("harbour-pieces");

    Engine::Object& parcel = *pieces.Find("Full");
    const SharedModel::BaseParseObject many(SharedModel::CurrencyType::Item, ladle->Id, 123456789);
    parcel.GetInChildren<MailMessageItemContentController>()->Show(SharedModel::ParseObjectList(5, many), false);
    world.Steps(2);
    float end = 0;
    for (const auto& thing : parcel.GetAllInChildren<ItemBasicView>()) {
        const Engine::Label& amount = *thing->itemQuantityText;
        const float begin = ScreenBounds(*amount.Object().Parent()).X;
        EXPECT_GE(begin, end) << "it covers the amount before";
        end = ScreenBounds(amount.Object()).X + amount.Layout().Size().x;
    }
    auto& size = *parcel.Get<Engine::LayoutElement>();
    size.MinWidth = size.PreferredWidth = 200;
    size.Refresh();
    world.Steps(2);
    auto& tube = *parcel.GetInChildren<Engine::ScrollView>();
    const auto ends = [&](const Engine::Object& object) { return ScreenBounds(object).Max().x; };
    const Engine::Object& last = parcel.GetAllInChildren<ItemBasicView>().back()->Object();
    EXPECT_GT(ends(last), ends(tube.Object()) + 1) << "a small phone's tube has no room for all";
    tube.SetNormalizedPosition({1, 0});
    world.Steps(1);
    EXPECT_LE(ends(last), ends(tube.Object()) + 1) << "but they can be looked through";

    Engine::Object& line = *pieces.Find("Plain/Texts/Line");
    line.Find("Fleet")->SetActive(true);
    line.Find("Fleet/Name")->Get<Engine::Label>()->SetText("The Honourable Company of Farlight");
    Engine::Label& name = *line.Find("Name")->Get<Engine::Label>();
    name.SetText("Ronja Northlight");
    pieces.Find("People")->SetSize({360, 0});
    world.Steps(2);
    EXPECT_LE(name.Layout().Size().x, name.Object().Rectangle().Width + 1) << "it lies over the level";
}

}  // namespace Orvane2
