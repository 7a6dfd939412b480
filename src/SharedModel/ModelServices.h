#pragma once
#include <functional>

#include "SharedModel/AssetIdSet.h"

// What the model asks of the program around it. The program sets its own services once at start; until then, and on the
// server and in headless battles, these here answer as a machine without a client does.
namespace SharedModel {

struct Asset;
struct Item;
struct ORVTask;
struct ORVUser;
struct ParseObject;
struct Planet;
struct Setting;
struct Ship;
struct IReserveObject;

// The signed-in player.
struct ClientData {
    virtual ~ClientData() = default;
    virtual std::shared_ptr<ORVUser> User() { return nullptr; }
    virtual std::shared_ptr<SharedModel::Ship> Ship() { return nullptr; }
    virtual std::shared_ptr<SharedModel::Ship> GetShip(int shipId) { return nullptr; }  // also of others, if loaded
    virtual std::shared_ptr<Setting> CurrentSettings() { return nullptr; }
    virtual bool StationLogin() { return false; }
    virtual int DonateDuration() { return 86400; }  // seconds for which a crew member is lent
    virtual bool ShouldHideBank() { return false; }
    virtual bool IsDebug() { return false; }
    virtual bool EnableShowDebugInfo() { return false; }  // turns on checks for developers
    virtual std::string ServerEnvironment() { return ""; }
    virtual double TimeDiffInSeconds() { return 0; }  // to add to the device's time to get the server's
    virtual int CountItems(int itemDesignId) { return 0; }
    // An account whose e-mail address ends so is of the staff; without one nobody is.
    virtual std::string StaffEmailSuffix() { return ""; }
    // Whether that room has been changed since by requests that the server has not answered yet: the answer to one
    // knows nothing of the later ones.
    virtual bool AwaitsLaterChanges(int roomId) { return false; }
};

// Amounts set aside for requests that are on their way.
struct Reservations {
    enum class Release { None, OnAPIRequest, OnAPISuccess, OnAnyAPIState };
    virtual ~Reservations() = default;
    // Outgoing amounts are negative.
    virtual int GetReservedObjectValue(const IReserveObject& object) { return 0; }
    // Sets the cost aside (sign -1) or the income (+1); gives the handles of the reservations in the order of the
    // items.
    virtual std::vector<int> Reserve(const ParseObject& amount, int sign, std::string_view key, Release release) {
        return {};
    }
};

// What the player is told and asked.
struct Alerts {
    virtual ~Alerts() = default;
    virtual void Basic(std::string_view title, std::string_view message) {}
    virtual void Reward(const ParseObject& reward, std::string_view title) {}
    // Calls `done` once with the player's answer to paying the shortfall in korrin, which only covers the items of the
    // given designs.
    virtual void NotEnoughResources(const ParseObject& cost, const ParseObject& shortfall,
                                    const std::vector<int>& convertible, std::function<void(bool)> done) {
        done(false);
    }
};

// Texts of the interface in the player's language. The key is the English text itself.
struct Texts {
    virtual ~Texts() = default;
    virtual std::string Translate(std::string_view text) { return std::string(text); }
    virtual std::string Colour(std::string_view text, int preset) { return std::string(text); }
    virtual std::string SystemLanguage() { return "English"; }  // of the device
};

// Pictures that a rule names by its role instead of an id.
struct Assets {
    virtual ~Assets() = default;
    virtual int AssetId(std::string_view role) { return 0; }
    virtual AssetIdSet GetPreloadAssetIdSet() { return {}; }  // what the interface always needs
    virtual std::string CaptureSuffix(std::string_view kind) { return ""; }
    // The name comes from another player, so it must be encoded.
    virtual std::string ProfilePictureUrl(std::string_view fileName) { return ""; }
};

// Requests that a rule of the model sends by itself.
struct Requests {
    virtual ~Requests() = default;
    // Ammunition travels as a cost text. The reservations end with the request, whatever its outcome. `done` gets
    // whether the server agreed; by then it has changed the room's record.
    virtual void BuyAmmo(int roomId, const std::string& order, const std::vector<int>& reservations, bool useConversion,
                         std::function<void(bool)> done) {
        done(false);
    }
    virtual void DeleteAmmo(int roomId, const std::string& remaining, const std::vector<int>& reservations,
                            std::function<void(bool)> done) {
        done(false);
    }
    // `done` gets the error code, 0 for success.
    virtual void ConvertKorrinToSupply(int quantity, std::function<void(int)> done) {
        if (done) done(1);
    }
    virtual void ClaimAchievement(int achievementDesignId, std::function<void(bool)> done) { done(false); }
    virtual void CollectTask(int taskId, std::function<void(bool)> done) { done(false); }
    // `begun` is called when the guide takes over.
    virtual void StartGuide(int taskDesignId, std::function<void()> begun) {}
    virtual void CloseMenus() {}
};

// Work beside the main thread.
struct Workers {
    virtual ~Workers() = default;
    virtual void Run(std::function<void()> work) { work(); }
    virtual void ToMain(std::function<void()> work) { work(); }
};

// Small values that outlive the program's run.
struct Preferences {
    virtual ~Preferences() = default;
    virtual int GetInt(std::string_view key, int otherwise) { return otherwise; }
    virtual void SetInt(std::string_view key, int value) {}
};

// In-app notifications; the payload is the record that it is about, or null.
struct Notifier {
    virtual ~Notifier() = default;
    virtual void Send(std::string_view notification, std::shared_ptr<const void> payload) {}
};

// Where costs are paid and rewards handed out for good: on the server, of whose work a client only hears.
struct Treasury {
    virtual ~Treasury() = default;
    virtual void Consume(SharedModel::Ship& ship, const ParseObject& cost);
    virtual void AddReward(SharedModel::Ship& ship, const ParseObject& reward);
};

struct ModelServices {
    std::shared_ptr<ClientData> Client = std::make_shared<ClientData>();
    std::shared_ptr<SharedModel::Reservations> Reservations = std::make_shared<SharedModel::Reservations>();
    std::shared_ptr<SharedModel::Alerts> Alerts = std::make_shared<SharedModel::Alerts>();
    std::shared_ptr<SharedModel::Texts> Texts = std::make_shared<SharedModel::Texts>();
    std::shared_ptr<SharedModel::Assets> Assets = std::make_shared<SharedModel::Assets>();
    std::shared_ptr<SharedModel::Requests> Requests = std::make_shared<SharedModel::Requests>();
    std::shared_ptr<SharedModel::Workers> Workers = std::make_shared<SharedModel::Workers>();
    std::shared_ptr<SharedModel::Preferences> Preferences = std::make_shared<SharedModel::Preferences>();
    std::shared_ptr<SharedModel::Notifier> Notifier = std::make_shared<SharedModel::Notifier>();
    std::shared_ptr<SharedModel::Treasury> Treasury = std::make_shared<SharedModel::Treasury>();
};

ModelServices& Services();
// A text of the interface in the player's language.
inline std::string Translate(std::string_view text) { return Services().Texts->Translate(text); }

}  // namespace SharedModel
