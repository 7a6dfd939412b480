#include "Orvane2/Session/FeatureManager.h"

#include <fmt/format.h>
#include <sys/utsname.h>

#include <functional>

#include "Core/Log.h"
#include "Engine/Net/Http.h"
#include "Orvane2/Session/Configuration.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using TenvoEngine::SaveManager;

DESCRIBE(FeatureFlags)
    LOCAL_MEMBERS(FlattenShipInterior, UsePerformanceMode, ShowAds, GridColor, ShowGrid, SplitScreenMode, AimTargetMode)
    MEMBER(EnableShowDebugInfo, Key("show_debug_info"))
    MEMBER(CrewWanderDisabled, Key("crew_wander_disable"))
    MEMBER(ShowPlaceholderBlocks, Key("show_placeholder_blocks"))
    MEMBER(ShowSimpleLoadingScreen, Key("show_simple_loading_screen"))
    MEMBER(EnableHeartbeat, Key("enable_heartbeat"))
    MEMBER(EnableCameraShake, Key("enable_camera_shake"))
    MEMBER(EnableDebrisSpawning, Key("enable_debris_spawning"))
    MEMBER(EnableImpactSpawning, Key("enable_impact_spawning"))
    MEMBER(EnableContextPVPUI, Key("enable_pvp_context_buttons"))
    MEMBER(EnableJoinVIP, Key("enable_join_vip_buttons"))
    MEMBER(EnableForceRegisterForIAP, Key("enable_force_register_iap"))
    MEMBER(ShowMissionIndicator, Key("show_mission_indicator"))
    MEMBER(GuidePositionReset, Key("guide_position_reset"))
    MEMBER(EnableScaleDownCrews, Key("enable_scale_down_crews"))
    MEMBER(EnableAlternateCameraZoom, Key("enable_alternate_camera_zoom"))
    MEMBER(CameraDamping, Key("camera_damping"))
END

// What a host may send. The switches that are chosen by name have a first value for names that this client lacks.
struct RemoteConfiguration : FeatureFlags {
    Core::Text grid_color, show_grid, split_screen_flag, show_target_mode, api_url;
    RECORD
};
DESCRIBE(RemoteConfiguration, FeatureFlags)
    MEMBERS(grid_color, show_grid, split_screen_flag, show_target_mode, api_url)
END

namespace FeatureManager {

static constexpr const char* ApiUrlKey = "apiurlKey";

std::string ApiUrl = Configuration::GetAPIURL(Configuration::Server::Prod);

static std::string provenUrl = ApiUrl;

// The server may be starting at the same time, and this is the first that it answers with.
Engine::WaitFor Fetched() {
    const double latest = Engine::World::Current().RealTime() + 5;
    return Engine::Until([latest] { return IsFetched || Engine::World::Current().RealTime() > latest; });
}

void InitAPIUrl() {
    const Core::Text stored = SaveManager::GetString(ApiUrlKey, ApiUrl);
    if (Configuration::IsAddress(stored)) ApiUrl = provenUrl = stored.Value();
}

// Not where the player chose another server for this run.
static bool IsInUse() { return Configuration::ApiUrl() == ApiUrl; }

void KeepAPIUrl() {
    if (!IsInUse() || ApiUrl == provenUrl) return;
    provenUrl = ApiUrl;
    SaveManager::SetString(ApiUrlKey, ApiUrl);
}

bool LeaveAPIUrl() { return IsInUse() && std::exchange(ApiUrl, provenUrl) != provenUrl; }

static void Follow(std::string address) {
    while (address.ends_with('/')) address.pop_back();
    if (!IsInUse() || address == ApiUrl || !Configuration::IsAddress(address)) return;
    ApiUrl = std::move(address);
    onAPIUrlFetched();
}

template <class E>
static void Choose(E& flag, const Core::Text& name) {
    if (name.IsNull()) return;
    const auto* const entry = TypeOf(E{}).Find(name);
    flag = entry ? static_cast<E>(entry->Value) : E{};
}

// A value that cannot be read leaves its switch as it is.
static void Read(std::string_view json, RemoteConfiguration& remote) {
    const auto orTell = [](const std::function<void()>& read) {
        try {
            read();
        } catch (const Core::FormatError& error) {
            Core::LogError("The remote configuration: " + std::string(error.what()));
        }
    };
    orTell([&] {
        Core::JsonReader reader(json);
        reader.ReadObject([&](std::string_view key) {
            if (reader.Peek() == '{' || reader.Peek() == '[') return;
            const std::string member = fmt::format("{{{}:{}}}", Core::ToJson(std::string(key)), reader.Token());
            orTell([&] { Core::ReadJson(member, remote); });
        });
    });
}

void EngineRemoteConfigFetchReady(std::string_view json) {
    RemoteConfiguration remote;
    static_cast<FeatureFlags&>(remote) = Flags;
    Read(json, remote);
    Choose(remote.GridColor, remote.grid_color);
    Choose(remote.ShowGrid, remote.show_grid);
    Choose(remote.SplitScreenMode, remote.split_screen_flag);
    Choose(remote.AimTargetMode, remote.show_target_mode);
    remote.UsePerformanceMode = false;
    Flags = remote;

    Follow(remote.api_url.Value());
    IsFetched = true;
    onFeatureManagerFetched();
}

}  // namespace FeatureManager

DESCRIBE_COMPONENT(EngineRemoteConfigController, TenvoEngine::SingletonBase)
END

// The host that this version was built for is asked first: it can take back an address that it gave.
static std::vector<std::string> Hosts() {
    if (!FeatureManager::IsInUse()) return {Configuration::ApiUrl()};
    return {Configuration::GetAPIURL(Configuration::Server::Prod), FeatureManager::ApiUrl};
}

// A host can answer other versions and platforms otherwise.
static std::string AddressAt(const std::string& host) {
    utsname system{};
    uname(&system);
    return fmt::format("{}/remote-configuration.json?appVersion={}&appBuildVersion={}&platform={}&isMobile=false", host,
                       VERSION, BUILD_NUMBER, system.sysname);
}

// The server may still be starting, so it is asked until it answers, less and less often.
Engine::Routine EngineRemoteConfigController::Fetch() {
    for (double pause = 0.1;; pause *= 1.5) {
        for (const std::string& host : Hosts()) {
            const Engine::HttpResponse answer = co_await Engine::Send({.Url = AddressAt(host)});
            // A host without one has nothing to change.
            if (answer.Status)
                co_return FeatureManager::EngineRemoteConfigFetchReady(answer.IsSuccess() ? answer.Body : "{}");
        }
        co_await Engine::WaitRealTime(pause);
    }
}

}  // namespace Orvane2
