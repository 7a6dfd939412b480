#include "Orvane2/Session/DataController.h"

#include <gmock/gmock.h>

#include "Engine/Canvas/Canvas.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Services/Notices.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Session/TestClient.h"
#include "SharedModel/Apis/LoginMessages.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using namespace SharedModel;
using testing::ElementsAre;

// What the merge told the rest of the game, in its order.
struct Told : TenvoEngine::TenvoBehaviour {
    struct Listener : Badges, Notices {
        void RefreshBadge(BadgeType badge) override { Lines.push_back(Core::EnumName(badge)); }
        void TellOfMails(int count) override { Lines.push_back(std::to_string(count) + " mails"); }
        std::vector<std::string> Lines;
    };
    std::shared_ptr<Listener> Heard = std::make_shared<Listener>();
    Outside Before = Others();

    void OnWake() override { Others().Badges = Heard, Others().Notices = Heard; }
    void OnDestroy() override { Others() = Before; }
    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override {
        static constexpr TenvoEngine::NotificationType types[] = {TenvoEngine::NotificationType::FriendUpdate,
                                                                  TenvoEngine::NotificationType::CurrentItemUpdated};
        return types;
    }
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any&) override {
        Heard->Lines.push_back(Core::EnumName(type));
    }
    COMPONENT
};
DESCRIBE_COMPONENT(Told, TenvoEngine::TenvoBehaviour)
END

struct DataStore : testing::Test, TestClient {
    std::vector<std::string>& Lines = Engine::Object::Create("Told").Add<Told>().Heard->Lines;
    std::vector<std::string> TakeLines() { return std::exchange(Lines, {}); }
};

TEST_F(DataStore, TakesChangedRecordsOverInPlace) {
    Item& gas = AddItem(*Data->Ship(), 1, 2, 100);
    Merge(R"({"ImpactedUserData":{
        "UpdatedFriends":{"30":{"Id":30,"UserName":"Ada","Friend":{"Id":30,"FriendUserId":9}}},
        "UserLeagues":{"50":{"Id":50,"UserId":7,"Score":1}},
        "UpdatedMessages":{"40":{"Id":40,"MessageValue":"a"},"41":{"Id":41}},
        "UpdatedItems":{"1":{"Id":1,"Quantity":7}}}})");
    EXPECT_THAT(TakeLines(),
                ElementsAre("CurrentItemUpdated", "2 mails", "FriendUpdate", "NewFriendChatMsg", "NewInviteFriends"));
    EXPECT_EQ(gas.Quantity, 7);
    const std::shared_ptr<Message> mail = Data->AllMails()[0];
    const std::shared_ptr<UserLeague> league = Data->UserLeague();
    FriendUserData* const ada = Data->GetFriendUserData(9);
    EXPECT_EQ(mail->ModelVersion(), 1);
    EXPECT_EQ(league->ModelVersion(), 0);
    EXPECT_EQ(ada->ModelVersion(), 1);

    Merge(R"({"iuid":true,"ImpactedUserData":{
        "UpdatedItems":{"1":{"Id":1,"Quantity":8}},
        "UpdatedMessages":{"41":{"Id":41,"ipat":1},"99":{"Id":99,"ipat":1},"40":{"Id":40,"MessageValue":"b"}},
        "UserLeagues":{"50":{"Id":50,"UserId":7,"Score":2}}}})");
    EXPECT_THAT(TakeLines(), ElementsAre());
    EXPECT_EQ(gas.Quantity, 7);  // the answer asked to leave the ship alone
    EXPECT_THAT(Data->AllMails(), ElementsAre(mail));
    EXPECT_EQ(mail->MessageValue, "b");
    EXPECT_EQ(league->Score, 2);

    Merge(R"({"ImpactedUserData":{"UpdatedFriends":{"30":{"ipat":1}},"UpdatedMessages":{"42":{"Id":42}}}})");
    EXPECT_THAT(TakeLines(), ElementsAre("1 mails", "FriendUpdate", "NewFriendChatMsg", "NewInviteFriends"));
    EXPECT_EQ(Data->GetFriendUserData(9), nullptr);
}

TEST_F(DataStore, WhatAStoryHoldsBackIsOlderThanWhatComesMeanwhile) {
    const Item &gas = AddItem(*Data->Ship(), 1, 2, 100), &ore = AddItem(*Data->Ship(), 2, 3, 100);
    ApiResponseBase answer;
    Core::ReadJson(R"({"ImpactedUserData":{"UpdatedItems":{"1":{"Id":1,"Quantity":150},"2":{"Id":2,"Quantity":9}}}})",
                   answer);
    Data->HoldBack(answer.ImpactedUserData);
    Merge("{}");
    EXPECT_EQ(gas.Quantity, 100) << "nothing has changed";
    Merge(R"({"ImpactedUserData":{"UpdatedItems":{"1":{"Id":1,"Quantity":120}}}})");
    Data->ShowHeldBack();
    EXPECT_EQ(gas.Quantity, 120);
    EXPECT_EQ(ore.Quantity, 9);
}

TEST_F(DataStore, ForgetsTheAccountAndKeepsTheRest) {
    LoginResponse login;
    login.Jwt = "token";
    const Core::DateTime now = Core::Clock::UtcNow();
    login.ServerDateTime = now.AddSeconds(310.7);
    Data->PopulateFromLoginResponse(login, now.AddSeconds(-2));  // the answer took two seconds
    EXPECT_NEAR((DateTimeHelper::UtcNow() - Core::Clock::UtcNow()).TotalSeconds(), 310, 0.1);

    int told = 0;
    const int token = Setting::OnSettingUpdateDelegate.Add([&] { ++told; });
    const auto settings = std::make_shared<Setting>();
    settings->IsDebug = true;
    Data->PopulateSettings(settings);
    Setting::OnSettingUpdateDelegate.Remove(token);
    EXPECT_EQ(told, 1);

    Merge(R"({"ImpactedUserData":{"UpdatedMessages":{"42":{"Id":42}},"UserLeagues":{"1":{"Id":1,"UserId":7}}}})");
    Data->ClearUserData();
    EXPECT_EQ(Data->JWT, nullptr);
    EXPECT_FALSE(Data->User() || Data->Ship() || Data->CurrentSettings() || Data->UserLeague());
    EXPECT_TRUE(Data->AllMails().empty());
    EXPECT_TRUE(Data->IsDebug);
    EXPECT_NEAR(Data->TimeDiffInSeconds, 310.9, 0.1);
    Merge(R"({"ImpactedUserData":{"UpdatedItems":{"1":{"Id":1}},"UpdatedMessages":{"43":{"Id":43}}}})");
    EXPECT_EQ(Data->AllMails().size(), 1u);  // also before a ship is there
}

TEST_F(DataStore, AnswersWhatScreensAsk) {
    const auto other = MakeShip();
    other->Id = 8;
    Data->AddBattleShips({other});
    EXPECT_EQ(Data->GetShip(7), Data->Ship());
    EXPECT_EQ(Data->GetShip(8), other);
    EXPECT_EQ(Data->GetShip(9), nullptr);

    for (const auto& [status, isCompleted] : {std::pair{TaskStatus::OnGoing, false}, {TaskStatus::Expired, true}}) {
        const auto task = std::make_shared<ORVTask>();
        task->TaskDesignId = 5;
        task->TaskStatus = status;
        Data->Ship()->UserTasks.Set(1, task);
        EXPECT_EQ(Data->HasTaskCompleted(5), isCompleted);
    }
}

TEST_F(DataStore, ViewsAreDrawnAnewLateInTheFrame) {
    const std::shared_ptr<Ship> ship = Data->Ship();
    AddItem(*ship, 7, 2, 100);
    const std::shared_ptr<Item> gas = ship->Items->front();  // with the id of the ship
    std::string drawn;
    ModelUpdateTracker tracker(*Data);
    tracker.AddTracker(ship, [&] { drawn += "old "; });
    tracker.AddTracker(ship, [&] { drawn += "ship "; });
    tracker.AddTracker(gas, [&] {
        drawn += "gas ";
        if (drawn.size() < 20) gas->RaiseVersion();  // in the next frame again
    });
    ship->RaiseVersion();
    gas->RaiseVersion();
    EXPECT_EQ(drawn, "");
    World.Steps(1);
    EXPECT_EQ(drawn, "gas ship ");
    World.Steps(1);
    EXPECT_EQ(drawn, "gas ship gas ");

    Engine::Component& view = Engine::Object::Create("View").Add<Engine::CanvasGroup>();
    ModelUpdateTracker ofView(view);
    ofView.AddTracker(ship, [&] { drawn += "view "; });
    ship->RaiseVersion();
    view.Object().Destroy();
    tracker.Cleanup();
    World.Steps(2);
    EXPECT_EQ(drawn, "gas ship gas ");
}

TEST_F(DataStore, CostsAreSetAsideUntilTheirRequestEnds) {
    const Item& gas = AddItem(*Data->Ship(), 1, 2, 500);
    Core::ManualClock clock(*DateTime::TryParse("2030-01-02", "yyyy-MM-dd", Core::DateKind::Utc));
    const auto rest = [&] { return Data->Ship()->GetItemCountByItemDesignIdWithReservedCount(2); };

    // Of item 3 the player has none.
    const std::vector<int> sent = Reserves->ReserveOutgoingObjectsValue(ParseObject::Parse("item:2x120|item:3x1"), "a",
                                                                        ReleaseMode::OnAPIRequest);
    EXPECT_EQ(sent.size(), 1u);
    EXPECT_EQ(rest(), 380);
    std::vector<int> groups =
        Reserves->ReserveOutgoingObjectsValue(ParseObject::Parse("item:2x10"), "b", ReleaseMode::OnAPISuccess);
    EXPECT_EQ(Reserves->ReserveInComingObjectsValue(ParseObject::Parse("item:2x4"), "b", ReleaseMode::OnAnyAPIState),
              groups);  // within the same second
    EXPECT_EQ(rest(), 374);
    groups.push_back(sent[0]);

    const int64_t version = gas.ModelVersion();
    Reserves->ReleaseResource(groups, ReleaseMode::OnAPIRequest);
    EXPECT_EQ(rest(), 494);
    EXPECT_EQ(gas.ModelVersion(), version + 1);
    Reserves->ReleaseResource(groups, ReleaseMode::OnAPISuccess);  // the later mode holds
    EXPECT_EQ(rest(), 494);
    Reserves->ReleaseResource(groups, ReleaseMode::OnAnyAPIState);
    EXPECT_EQ(rest(), 500);

    clock.Now = clock.Now.AddSeconds(1);
    Reserves->ReserveOutgoingObjectsValue(ParseObject::Parse("item:2x10"), "b", ReleaseMode::None);
    Reserves->ReserveOutgoingObjectsValue(ParseObject::Parse("item:2x30"), "b", ReleaseMode::None, true);
    EXPECT_EQ(rest(), 470);
    Reserves->ReleaseAll();
    EXPECT_EQ(rest(), 500);
}

// Each world gives its first player the same number.
TEST_F(DataStore, WhatADeviceKeepsOfAPlayerIsTakenForNobodyInAnotherWorld) {
    TenvoEngine::SaveManager::Open(testing::TempDir());
    const auto keyOfWhoCame = [this](int day) {
        Data->User()->CreationDate = DateTime::Of(2026, 12, day);
        return KeyOfPlayer("HullSeen");
    };
    const std::string first = keyOfWhoCame(1);
    EXPECT_NE(keyOfWhoCame(2), first);
    EXPECT_EQ(keyOfWhoCame(1), first);
}

}  // namespace Orvane2
