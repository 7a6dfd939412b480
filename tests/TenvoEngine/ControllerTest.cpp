#include <gtest/gtest.h>

#include "Engine/TestWorld.h"
#include "TenvoEngine/Controller/DelayAction.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace TenvoEngine {

using Engine::Handle, Engine::Object, Engine::TestWorld;

struct SampleService : SingletonBehaviour<SampleService> {
    int Starts = 0;
    void SingletonAwake() override { ++Starts; }
    COMPONENT
};
DESCRIBE_COMPONENT(SampleService, SingletonBase)
END

TEST(SingletonBehaviour, TheFirstStaysAndLaterCopiesGo) {
    TestWorld world;
    const Handle<SampleService> first = &Object::Create("Service").Add<SampleService>();
    const Handle<Object> copy = &Object::Create("Copy");
    copy->Add<SampleService>();
    EXPECT_FALSE(copy);
    world.Clear();  // another scene
    EXPECT_EQ(SampleService::Instance(), first.TryGet());
    EXPECT_EQ(first->Starts, 1);

    first->Object().Destroy();
    EXPECT_EQ(SampleService::Instance(), nullptr);
    EXPECT_EQ(Object::Create("Next").Add<SampleService>().Starts, 1);
}

struct SampleListener : TenvoBehaviour {
    std::vector<NotificationType> Types{NotificationType::ItemRemoved, NotificationType::FriendUpdate}, Heard;
    std::function<void()> Answer;
    std::span<const NotificationType> ListenNotificationTypes() const override { return Types; }
    void OnNotificationReceived(NotificationType type, const std::any& payload) override {
        Heard.push_back(type);
        if (Answer) Answer();
    }
    COMPONENT
};
DESCRIBE_COMPONENT(SampleListener, TenvoBehaviour)
END

TEST(NotificationController, TellsThoseWhoListenAtThatMoment) {
    TestWorld world;
    auto& bus = Object::Create("Bus").Add<NotificationController>();
    std::vector<Handle<SampleListener>> listeners;
    for (int i = 0; i < 3; ++i) listeners.push_back(&Object::Create("Listener").Add<SampleListener>());
    bus.RegisterNotification(*listeners[0]);  // a second time changes nothing

    // The first leaves while it is told, and takes the second with it; the third is told all the same.
    listeners[0]->Answer = [&] { listeners[0]->SetEnabled(false), listeners[1]->Object().Destroy(); };
    const Handle<SampleListener> last = listeners[2];
    bus.SendNotification(NotificationType::FriendUpdate);
    bus.SendNotification(NotificationType::ItemRemoved);
    bus.SendNotification(NotificationType::NewItemAdded);
    EXPECT_EQ(listeners[0]->Heard, std::vector{NotificationType::FriendUpdate});
    EXPECT_EQ(last->Heard, (std::vector{NotificationType::FriendUpdate, NotificationType::ItemRemoved}));

    bus.UnregisterAllNotification();
    bus.SendNotification(NotificationType::ItemRemoved);
    EXPECT_EQ(last->Heard.size(), 2u);
}

struct SampleDelay : Engine::Component, IDelayAction {
    std::string Calls;
    bool IsValid = true;
    Engine::Object& DelayObjectRef() override { return Object(); }
    void StartDelayAction() override { Calls += "start "; }
    void EndDelayAction() override { Calls += "end "; }
    bool DelayAnimationValidate() override { return IsValid; }
    void DelayActionUpdate(float) override {
        Calls += "update ";
        if (OnUpdate) OnUpdate();
    }
    std::function<void()> OnUpdate;
    COMPONENT
};
DESCRIBE_COMPONENT(SampleDelay, Engine::Component)
END

TEST(DelayAction, RunsUntilItsTimeIsOverOrSomeoneStopsIt) {
    TestWorld world;
    const auto run = [&](std::optional<float> time, const std::function<void(SampleDelay&)>& then) {
        auto& action = Object::Create("Action").Add<SampleDelay>();
        action.AnimationTime = time;
        action.StartDelayAnimation();
        world.Steps(2);
        if (then) then(action);
        world.Steps(3);
        return action.Calls;
    };
    EXPECT_EQ(run(0.15f, {}), "start update update end ");
    EXPECT_EQ(run(0.0f, {}), "start end ");
    EXPECT_EQ(run({}, [](SampleDelay& action) { action.IsValid = false; }), "start update update update end ");
    EXPECT_EQ(run({}, [](SampleDelay& action) { action.StopDelayAnimation(false); }), "start update update ");
    EXPECT_EQ(run({}, [](SampleDelay& action) { action.StopDelayAnimation(true); }), "start update update end ");
    EXPECT_EQ(run({}, [](SampleDelay& action) { action.Object().SetActive(false); }), "start update update ");
    // From within its own update.
    EXPECT_EQ(run({},
                  [](SampleDelay& action) {
                      action.OnUpdate = [&] { action.IsValid = false, action.StopDelayAnimation(true); };
                  }),
              "start update update update end ");
    auto& action = Object::Create("Action").Add<SampleDelay>();
    action.OnUpdate = [&] { action.Object().Destroy(); };
    action.StartDelayAnimation();
    world.Steps(2);
    EXPECT_TRUE(world.Log().empty());
}

}  // namespace TenvoEngine
