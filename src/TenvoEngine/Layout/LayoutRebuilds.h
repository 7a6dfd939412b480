#pragma once
#include "Engine/Canvas/Layout.h"

// What lays groups out again at a time of its own.
namespace TenvoEngine {

// Lays rectangles out at once, in their order, for screens that need the sizes now.
class UILayoutForceRebuild : public Engine::Component {
public:
    bool autoRebuild = false;  // also in the frame after its start
    std::vector<Engine::Handle<Engine::Object>> layouts;
    void UpdateUI();
    void ScheduleToRebuildLayout();
    void OnStart() override;
    COMPONENT

private:
    Engine::Routine RebuildLater();
};

// Lays a group out again a little after it appeared, when late content has come.
class ULayoutLazyUpdate : public Engine::Component {
public:
    float delay = 0.1f;
    Engine::Handle<Engine::LayoutGroup> layoutGroup;
    void SafeStartSchedule();
    void OnEnable() override { SafeStartSchedule(); }
    COMPONENT

private:
    Engine::Routine RefreshTwice();
    Engine::Routine _running;
};

}  // namespace TenvoEngine
