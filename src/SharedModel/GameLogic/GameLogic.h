#pragma once
#include <limits>

#include "SharedModel/GameLogic/GameState.h"

namespace SharedModel {

// A battle of either kind, as its driver sees it: a client that draws it, a server or a test.
struct IGameLogic {
    virtual ~IGameLogic() = default;
    // One fortieth of a second.
    virtual void RunFrame() = 0;
    virtual bool IsEnd() const = 0;
    virtual GameStateBase& State() = 0;
    // For so many frames, or to the end of the battle, after which it gives false. A watcher looks at the state after
    // each frame.
    virtual bool GoOn(int frames, const std::function<void()>& afterFrame = {}) = 0;
    void Run(const std::function<void()>& afterFrame = {}) { GoOn(std::numeric_limits<int>::max(), afterFrame); }
};

// One battle of ships.
class GameLogic : public IGameLogic {
public:
    explicit GameLogic(std::unique_ptr<GameState> state) : _state(std::move(state)) {}
    // From the record of a battle and what its ships bring.
    GameLogic(std::shared_ptr<Battle> battle, const std::vector<std::shared_ptr<BattleShipDetail>>& details);

    void RunFrame() override;
    bool IsEnd() const override { return _state->IsEnd(); }
    GameState& State() override { return *_state; }
    bool GoOn(int frames, const std::function<void()>& afterFrame = {}) override;

private:
    std::unique_ptr<GameState> _state;
};

}  // namespace SharedModel
