#pragma once
#include "Core/Event.h"
#include "Engine/Routine.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Orvane2 {

ENUM(EGridColor, Black = 0, Blue = 1)
ENUM(EShowGrid, Never = 0, Always = 1, RoomSelected = 2)
ENUM(SplitScreenMode, Off = 0, Horizontal = 1, Vertical = 2)
ENUM(AimTargetMode, Frame = 0, Line = 1, Icon = 2)

// Switches that the host of the game can turn without a new version. They hold for the whole run.
struct FeatureFlags {
    bool EnableShowDebugInfo = false;
    bool CrewWanderDisabled = false;  // crew stand where they were sent, not anywhere in the room
    bool ShowPlaceholderBlocks = true;
    bool FlattenShipInterior = false;
    bool ShowSimpleLoadingScreen = true;
    bool EnableHeartbeat = true;
    bool EnableCameraShake = true;
    bool EnableDebrisSpawning = true;
    bool EnableImpactSpawning = true;
    bool EnableContextPVPUI = true;
    bool EnableJoinVIP = false;
    bool EnableForceRegisterForIAP = false;
    bool ShowMissionIndicator = false;
    bool ShowAds = true;
    bool GuidePositionReset = false;
    bool EnableScaleDownCrews = false;
    bool EnableAlternateCameraZoom = false;
    bool UsePerformanceMode = false;  // draws what nobody can see; no host turns it on
    float CameraDamping = 0.3f;
    EGridColor GridColor = EGridColor::Black;
    EShowGrid ShowGrid = EShowGrid::Always;
    Orvane2::SplitScreenMode SplitScreenMode = Orvane2::SplitScreenMode::Horizontal;
    Orvane2::AimTargetMode AimTargetMode = Orvane2::AimTargetMode::Icon;
    RECORD
};

namespace FeatureManager {

inline FeatureFlags Flags;
extern std::string ApiUrl;
inline bool IsFetched = false;  // the host has answered, or has nothing to say
inline Core::Event<> onFeatureManagerFetched;
Engine::WaitFor Fetched();             // waits for that, but not for ever: without an answer, what is built in holds
inline Core::Event<> onAPIUrlFetched;  // with an address that differs from the one in use

// Another address holds once somebody has signed in there. Where that fails, the game goes back to the one before.
void InitAPIUrl();   // the one that was stored last
void KeepAPIUrl();   // somebody has signed in
bool LeaveAPIUrl();  // false where nobody needs to
// Takes over what a remote configuration says: a JSON object of the switches' keys. What it leaves out stays.
void EngineRemoteConfigFetchReady(std::string_view json);

}  // namespace FeatureManager

// Fetches the remote configuration once in a run.
class EngineRemoteConfigController : public TenvoEngine::SingletonBehaviour<EngineRemoteConfigController> {
public:
    void OnStart() override { Fetch(); }
    COMPONENT

protected:
    void SingletonAwake() override { FeatureManager::InitAPIUrl(); }

private:
    Engine::Routine Fetch();
};

}  // namespace Orvane2
