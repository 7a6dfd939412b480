#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Core/OrderedMap.h"
#include "Core/Text.h"
#include "Engine/Routine.h"
#include "Orvane2/Assets/SoundConfigs.h"

namespace Engine {
class AudioSource;
}
namespace SharedModel {
struct MissionDesign;
struct StoryNode;
enum class TutorialGuideActionType : int;
}  // namespace SharedModel

namespace Orvane2 {

// What requests and session need of the other parts of the game. Each part sets its own when it starts; until then
// nothing happens.
struct Analytics {
    virtual ~Analytics() = default;
    virtual void Log(std::string_view event, const Core::OrderedMap<std::string, std::string>& values = {}) {}
    virtual void ProcessQueue() {}  // sends what waited for the app services
};

// The service of a platform that brings news to a device while the game does not run. A desktop has none: nothing must
// be set up there, and it has no token.
struct AppServices {
    virtual ~AppServices() = default;
    // Sets up what is missing. 0 when all is there, else the service's own number for what is not.
    virtual Engine::Pending<int> CheckAndFixDependencies() {
        Engine::Pending<int> checked;
        checked.Complete(0);
        return checked;
    }
    // To be called with the token by which this device is reached, a secret, on the main thread.
    std::function<void(std::string)> TokenReceived;
};

struct Ads {
    virtual ~Ads() = default;
    virtual void Prepare() {}
};

struct Badges {
    virtual ~Badges() = default;
    enum Badge { NewInviteFriends = 9, NewFriendChatMsg = 10 };
    virtual void Refresh(Badge badge) {}
    // Whether the player has not looked at a model yet; by its GetModelHash().
    virtual bool IsNew(int modelHash) { return false; }
    virtual void AddHash(int modelHash) {}  // now they have
};

struct Story {
    virtual ~Story() = default;
    // How the story goes on after the battle that ended, mission or not.
    virtual void StoreStoryNodeFromFinaliseBattle(const std::vector<std::shared_ptr<SharedModel::StoryNode>>& nodes) {}
    virtual void QueryMission(const SharedModel::MissionDesign& mission) {}  // opens it
    // What comes before a task is told once on this device.
    virtual void QueryPreMission(int taskId, const SharedModel::MissionDesign& mission) {}
    virtual void EndGuide() {}  // of the tutorial, if it runs
    // What the game forgets when it starts anew.
    virtual void ClearMissionData() {}
    virtual void ClearAllWaitActions() {}
};

// The scene in which the player is at home; elsewhere nothing happens.
struct Notices {
    virtual ~Notices() = default;
    // Shows the notice for 5 seconds. A tap on it opens the mails.
    virtual void TellOfMails(std::string_view notice) {}
};

enum class GalaxyViewState { Galaxy = 0, StarSystem = 1, Planet = 2, Ship = 4 };

struct Galaxy {
    virtual ~Galaxy() = default;
    virtual GalaxyViewState ViewState() { return GalaxyViewState::Ship; }  // what the player looks at
    virtual void TravelToPlanet(int planetId) {}
};

struct Sounds {
    virtual ~Sounds() = default;
    // One of the sounds for something that happens. With a source it comes from there and ends with it; a loop without
    // one gives the number that ends it.
    virtual int Play(AudioType kind, bool isLooped = false, Engine::AudioSource* source = nullptr) { return 0; }
    virtual void Stop(int playing) {}
    // Brings the lists of a scene: of the first label that has any.
    virtual void LoadSoundManagers(const std::vector<std::string_view>& labels) {}
    virtual void PlayLoadingMusic() {}
    virtual void PlayGameplayMusic() {}
};

// What the guide through the game waits for.
enum class GuideWaitAction { MineralCollectReady = 1, PlayerShipUpgrade = 8 };

struct Guide {
    virtual ~Guide() = default;
    virtual bool IsRunning() { return false; }
    virtual void AddWaitAction(GuideWaitAction action) {}
    virtual void SetCondition(std::string_view name, bool isMet) {}  // one of those that a TaskGuideBlock names
    virtual void PlayerActionIn(SharedModel::TutorialGuideActionType action) {}  // the player did what it points at
};

struct Outside {
    std::shared_ptr<Orvane2::Analytics> Analytics = std::make_shared<Orvane2::Analytics>();
    std::shared_ptr<Orvane2::AppServices> AppServices = std::make_shared<Orvane2::AppServices>();
    std::shared_ptr<Orvane2::Ads> Ads = std::make_shared<Orvane2::Ads>();
    std::shared_ptr<Orvane2::Badges> Badges = std::make_shared<Orvane2::Badges>();
    std::shared_ptr<Orvane2::Story> Story = std::make_shared<Orvane2::Story>();
    std::shared_ptr<Orvane2::Notices> Notices = std::make_shared<Orvane2::Notices>();
    std::shared_ptr<Orvane2::Galaxy> Galaxy = std::make_shared<Orvane2::Galaxy>();
    std::shared_ptr<Orvane2::Sounds> Sounds = std::make_shared<Orvane2::Sounds>();
    std::shared_ptr<Orvane2::Guide> Guide = std::make_shared<Orvane2::Guide>();
};

inline Outside& Others() {
    static Outside others;
    return others;
}

}  // namespace Orvane2
