/*
 * Runs an action in a battle that is watched or logged, and passes its start and end on to the
 * view. The order is fixed: start hook, pause, log line, Execute with its children, end hook,
 * pause.
 */
#include "SharedModel/GameLogic/AtomAction.h"

#include <cxxabi.h>

#include <cstdlib>

#include "SharedModel/GameLogic/BattleView.h"

namespace SharedModel {

static std::string ClassName(const IAtomAction& action) {
    char* const name = abi::__cxa_demangle(typeid(action).name(), nullptr, nullptr, nullptr);
    std::string text = name ? name : typeid(action).name();
    std::free(name);
    // Without a colon rfind gives npos, and adding 1 wraps to 0, which keeps the whole name.
    return text.substr(text.rfind(':') + 1);
}

void RunWatchedAction(GameStateBase& state, IAtomAction& action) {
    const auto wait = [&](float seconds) {
        if (seconds > 0 && state.WaitForAnimation) state.WaitForAnimation(seconds);
    };
    action.Start();
    wait(action.StartAniDuration);
    // Logged before Execute, so a parent's line stands above those of its children, whose CallDeep
    // is one higher.
    if (state.Log.OutputActionTree) state.Log.LogActionTree(ClassName(action), state.CallDeep, state.FrameNumber);
    ++state.CallDeep;
    action.Execute();
    --state.CallDeep;
    action.End();
    wait(action.EndAniDuration);
}

void AtomActionBase::Start() {
    TellView(gameState.View, [this](BattleView& view) { ActionStart(view); });
}

void AtomActionBase::End() {
    TellView(gameState.View, [this](BattleView& view) { ActionEnd(view); });
}

}  // namespace SharedModel
