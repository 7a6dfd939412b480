/*
 * Two components lay things out later than usual. One goes through its list on request or a frame
 * later, the other refreshes a group twice with a wait before each.
 */
#include "TenvoEngine/Layout/LayoutRebuilds.h"

namespace TenvoEngine {

using Engine::Handle, Engine::Routine;

DESCRIBE_COMPONENT(UILayoutForceRebuild, Engine::Component)
    MEMBERS(autoRebuild, layouts)
    ACTION(UpdateUI)
END

DESCRIBE_COMPONENT(ULayoutLazyUpdate, Engine::Component)
    MEMBERS(delay, layoutGroup)
END

void UILayoutForceRebuild::UpdateUI() {
    for (const Handle<Engine::Object>& layout : layouts)
        if (layout) Engine::LayOut(*layout);
}

void UILayoutForceRebuild::OnStart() {
    if (autoRebuild) ScheduleToRebuildLayout();
}

void UILayoutForceRebuild::ScheduleToRebuildLayout() { RebuildLater(); }

Routine UILayoutForceRebuild::RebuildLater() {
    co_await Engine::NextFrame();
    UpdateUI();
}

void ULayoutLazyUpdate::SafeStartSchedule() {
    // A schedule still under way is dropped, so repeated calls end in one pair of refreshes.
    _running.Stop();
    if (layoutGroup) _running = RefreshTwice();
}

Routine ULayoutLazyUpdate::RefreshTwice() {
    for (int i = 0; i < 2; ++i) {
        co_await Engine::Wait(delay);
        // The group can be gone after the wait.
        if (layoutGroup) layoutGroup->Refresh();
    }
}

}  // namespace TenvoEngine
