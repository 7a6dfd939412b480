#include "Orvane2/Session/ClientServices.h"

#include <cstdlib>

#include "Core/Codec.h"
#include "Engine/Text/InterfaceText.h"
#include "Engine/Workers.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/FileStore.h"
#include "Orvane2/Api/ItemOperations.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Assets/OVStudioConfig.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Helpers/TaskHelpers.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Session/ReserveManager.h"
#include "Orvane2/Texts/Languages.h"
#include "Orvane2/Texts/LocalizationManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Lists/ScrollableObject.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace Orvane2 {

namespace {

struct SignedInPlayer : SharedModel::ClientData {
    static DataController* Data() { return DataController::Instance(); }
    std::shared_ptr<SharedModel::ORVUser> User() override { return Data() ? Data()->User() : nullptr; }
    std::shared_ptr<SharedModel::Ship> Ship() override { return Data() ? Data()->Ship() : nullptr; }
    std::shared_ptr<SharedModel::Ship> GetShip(int shipId) override {
        return Data() ? Data()->GetShip(shipId) : nullptr;
    }
    std::shared_ptr<SharedModel::Setting> CurrentSettings() override {
        return Data() ? Data()->CurrentSettings() : nullptr;
    }
    bool ShouldHideBank() override { return Configuration::ShouldHideBank; }
    bool IsDebug() override { return Data() && Data()->IsDebug; }
    bool EnableShowDebugInfo() override { return FeatureManager::Flags.EnableShowDebugInfo; }
    std::string ServerEnvironment() override { return Configuration::ServerEnv; }
    double TimeDiffInSeconds() override { return Data() ? Data()->TimeDiffInSeconds : 0; }
    bool AwaitsLaterChanges(int roomId) override { return DataController::ChangesUnderWay[roomId] > 1; }
    int CountItems(int itemDesignId) override { return Ship() ? Ship()->GetItemCountByItemDesignId(itemDesignId) : 0; }
};

struct ReservedCosts : SharedModel::Reservations {
    int GetReservedObjectValue(const SharedModel::IReserveObject& object) override {
        const ReserveManager* const manager = ReserveManager::Instance();
        return manager ? manager->GetReservedObjectValue(object) : 0;
    }
    std::vector<int> Reserve(const SharedModel::ParseObject& amount, int sign, std::string_view key,
                             Release release) override {
        ReserveManager* const manager = ReserveManager::Instance();
        if (!manager) return {};
        return sign < 0 ? manager->ReserveOutgoingObjectsValue(amount, key, release)
                        : manager->ReserveInComingObjectsValue(amount, key, release);
    }
};

struct Threads : SharedModel::Workers {
    void Run(std::function<void()> work) override { Engine::Workers::Run(std::move(work)); }
    void ToMain(std::function<void()> work) override { Engine::World::Post(std::move(work)); }
};

struct StoredValues : SharedModel::Preferences {
    int GetInt(std::string_view key, int otherwise) override {
        return TenvoEngine::SaveManager::GetInt(key, otherwise);
    }
    void SetInt(std::string_view key, int value) override { TenvoEngine::SaveManager::SetInt(key, value); }
};

// The model names notifications; listeners know them by their type and get a pointer to the record.
struct Bus : SharedModel::Notifier {
    void Send(std::string_view notification, std::shared_ptr<const void> payload) override {
        using TenvoEngine::NotificationController, TenvoEngine::NotificationType;
        const auto* const type = TypeOf(NotificationType{}).Find(notification);
        if (NotificationController* const bus = NotificationController::Instance(); bus && type)
            bus->SendNotification(static_cast<NotificationType>(type->Value), payload ? payload : std::any());
    }
};

struct FixedAssets : SharedModel::Assets {
    int AssetId(std::string_view role) override {
        const AssetLink* const asset = ConfigAsset<AssetConfig>().Find(role);
        return asset ? asset->Id : 0;
    }
    SharedModel::AssetIdSet GetPreloadAssetIdSet() override {
        return ConfigAsset<AssetConfig>().GetPreloadAssetIdSet();
    }
    std::string CaptureSuffix(std::string_view kind) override {
        const OVStudioConfig& studio = DataController::StudioConfig();
        const auto& pictures = kind == "Room" ? studio.roomCaptureConfig : studio.craftModelCaptureConfig;
        return pictures ? pictures->NameSuffix.Value() : "";
    }
    std::string ProfilePictureUrl(std::string_view fileName) override { return UserProfileFullImageUrl(fileName); }
};

struct InterfaceTexts : SharedModel::Texts {
    std::string Translate(std::string_view text) override { return LocalizationManager::GetLocalizedText(text); }
    std::string Colour(std::string_view text, int preset) override { return ColorHelper::ColorUiString(text, preset); }
    std::string SystemLanguage() override {
        for (const char* const name : {"LC_ALL", "LC_MESSAGES", "LANG"})
            if (const char* const locale = std::getenv(name); locale && *locale) return DeviceNameOfLocale(locale);
        return "English";
    }
};

// What a rule of the model asks of the server. The player has been told by then when it failed.
struct RequestsOfTheModel : SharedModel::Requests {
    template <class Answer>
    static Engine::Routine Tell(Engine::Operation<Answer> operation, std::function<void(const Answer&)> done) {
        const Answer answer = co_await operation;
        if (done) done(answer);
    }

    void BuyAmmo(int roomId, const std::string& order, const std::vector<int>& reservations, bool useConversion,
                 std::function<void(bool)> done) override {
        Tell(Orvane2::BuyAmmo(roomId, order, reservations, useConversion),
             {[done](const auto& answer) { done(answer.IsSuccess); }});
    }
    void DeleteAmmo(int roomId, const std::string& remaining, const std::vector<int>& reservations,
                    std::function<void(bool)> done) override {
        Tell(Orvane2::DeleteAmmo(roomId, remaining, reservations),
             {[done](const auto& answer) { done(answer.IsSuccess); }});
    }
    void ConvertKorrinToSupply(int quantity, std::function<void(int)> done) override {
        Tell(Orvane2::ConvertKorrinToSupply(quantity), {[done](const auto& answer) {
                 if (done) done(static_cast<int>(answer.ErrorCode));
             }});
    }
    void ClaimAchievement(int achievementDesignId, std::function<void(bool)> done) override {
        Tell<bool>(AchievementHelper::AchievementClaim(achievementDesignId), done);
    }
    void CollectTask(int taskId, std::function<void(bool)> done) override {
        Tell<bool>(TaskGuideCollectHelper::TaskCollect(taskId), done);
    }
    void StartGuide(int taskDesignId, std::function<void()> begun) override {
        TaskGuideCollectHelper::TaskGuide(taskDesignId, begun);
    }
    void CloseMenus() override { TenvoEngine::MenuPanelController::CloseAllMenuPanels(); }
};

}  // namespace

void ProvideClientServices() {
    SharedModel::ModelServices& services = SharedModel::Services();
    services.Client = std::make_shared<SignedInPlayer>();
    services.Reservations = std::make_shared<ReservedCosts>();
    services.Workers = std::make_shared<Threads>();
    services.Preferences = std::make_shared<StoredValues>();
    services.Notifier = std::make_shared<Bus>();
    services.Assets = std::make_shared<FixedAssets>();
    services.Texts = std::make_shared<InterfaceTexts>();
    Engine::InterfaceText = [](const Core::Text& english) {
        return english.IsNullOrEmpty() ? english : Core::Text(SharedModel::Translate(english));
    };
    services.Requests = std::make_shared<RequestsOfTheModel>();
    ShowAlertsOfTheModel();
    TenvoEngine::ShowAssetPicture = [](Engine::Image& image, const SharedModel::Asset* asset) {
        LoadAsset(image, asset);
    };
    TenvoEngine::ScrollableObject::dragDistanceThreshold = ConfigAsset<GameConfig>().dragDistanceThreshold;
}

}  // namespace Orvane2
