#include "Orvane2/Session/FeatureManager.h"

#include "Core/Log.h"
#include "Engine/Net/Http.h"
#include "Orvane2/Session/Configuration.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using TenvoEngine::SaveManager;

DESCRIBE(FeatureFlags)
    LOCAL_MEMBERS(FlattenShipInterior, ShowAds, GridColor, ShowGrid, SplitScreenMode, AimTargetMode)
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

void InitAPIUrl() {
    const Core::Text stored = SaveManager::GetString(ApiUrlKey, ApiUrl);
    if (Configuration::IsAddress(stored)) ApiUrl = stored.Value();
}

template <class E>
static void Choose(E& flag, const Core::Text& name) {
    if (name.IsNull()) return;
    const auto* const entry = TypeOf(E{}).Find(name);
    flag = entry ? static_cast<E>(entry->Value) : E{};
}

void EngineRemoteConfigFetchReady(std::string_view json) {
    RemoteConfiguration remote;
    static_cast<FeatureFlags&>(remote) = Flags;
    try {
        Core::ReadJson(json, remote);
    } catch (const Core::FormatError& error) {
        return Core::LogError("The remote configuration cannot be read: " + std::string(error.what()));
    }
    Choose(remote.GridColor, remote.grid_color);
    Choose(remote.ShowGrid, remote.show_grid);
    Choose(remote.SplitScreenMode, remote.split_screen_flag);
    Choose(remote.AimTargetMode, remote.show_target_mode);
    Flags = remote;

    if (remote.api_url != ApiUrl && Configuration::IsAddress(remote.api_url)) {
        ApiUrl = remote.api_url.Value();
        SaveManager::SetString(ApiUrlKey, ApiUrl);
        onAPIUrlFetched();
    }
    IsFetched = true;
    onFeatureManagerFetched();
}

}  // namespace FeatureManager

DESCRIBE_COMPONENT(EngineRemoteConfigController, TenvoEngine::SingletonBase)
END

// The server may still be starting, so it is asked until it answers, less and less often.
Engine::Routine EngineRemoteConfigController::Fetch() {
    for (double pause = 0.1;; pause *= 1.5) {
        const Engine::HttpResponse answer =
            co_await Engine::Send({.Url = Configuration::AssetDownloadUrl() + "remote-configuration.json"});
        // A host without one has nothing to change.
        if (answer.Status)
            co_return FeatureManager::EngineRemoteConfigFetchReady(answer.IsSuccess() ? answer.Body : "{}");
        co_await Engine::WaitRealTime(pause);
    }
}

}  // namespace Orvane2
