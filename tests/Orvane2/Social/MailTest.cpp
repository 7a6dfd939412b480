#include "Orvane2/Api/ConnectionOperations.h"
#include "Orvane2/Api/MarketOperations.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Message.h"

namespace Orvane2 {
namespace {

struct MailTest : MenuTest {
    // What waits, what was claimed, and letters.
    std::string Mails() {
        std::string shown;
        for (const std::shared_ptr<SharedModel::Message>& mail : DataController::Instance()->AllMails())
            if (!mail->IsArchived) shown += Core::EnumName(mail->ActivityType) + " ";
        return shown;
    }
    void SellSacks(int price) {
        constexpr int sack = 1504;
        SharedModel::Item& sacks = *Record().GetItemByItemDesignId(sack);
        EXPECT_TRUE(Wait(SellItem(sacks.Id, price, 2)).IsSuccess);
    }
};

TEST_F(MailTest, WhatWasSoldIsClaimedAndPutAway) {
    ComeHome("admiral");
    OpenSpecificSocialPanel(SocialTabEnum::Mail);
    world.Steps(40, 0.05);
    Look("social-mail-empty");
    SellSacks(4);
    SellSacks(5);
    server.PassTime(3600);
    SendHeartBeat(SharedModel::DateTimeHelper::UtcNow());
    EXPECT_TRUE(Becomes([&] { return Mails() == "MarketSold MarketSold "; })) << Mails();
    CloseAll();
    OpenSpecificSocialPanel(SocialTabEnum::Mail);
    world.Steps(40, 0.05);
    Look("social-mail");
    Look("social-mail-phone", 844, 390);
    auto& claimAll = *Panels().Find("ClaimAll")->Get<Engine::Button>();
    claimAll.SetInteractable(false);  // as after a refusal
    Press("Quay/Mail");
    EXPECT_TRUE(claimAll.IsInteractable()) << "the mailbox is looked through anew";

    // What has no room on board stays in the letter, which tells it while one looks.
    SharedModel::Message& letter = *DataController::Instance()->AllMails().front();
    letter.ActivityArgument = "gas:3";
    letter.RaiseVersion();
    world.Steps(5, 0.05);
    EXPECT_EQ(TextOf("Count/Text"), "3");

    const int before = Record().TotalKorrin();
    Press("MailRow");
    EXPECT_TRUE(Becomes([&] { return Record().TotalKorrin() > before; }));
    EXPECT_EQ(Mails(), "RewardCollected MarketSold ");
    Tap(ScreenBounds(*Panels().Find("DeleteRead")).Center());
    EXPECT_TRUE(Becomes([&] { return Mails() == "MarketSold "; }));

    // A server that is away leaves everything usable.
    LoseServer();
    Press("Claim");
    CloseAll();
    OpenSpecificSocialPanel(SocialTabEnum::Mail);
    world.Steps(20, 0.05);
    EXPECT_FALSE(Panels().Find("Claim")->Get<Engine::Button>()->IsInteractable()) << "it waits, also for who is back";
    Press("ClaimAll");
    server.Start();
    EXPECT_TRUE(Becomes([&] { return Mails() == "MarketSold " || Mails() == "RewardCollected "; }));
}

}  // namespace
}  // namespace Orvane2
