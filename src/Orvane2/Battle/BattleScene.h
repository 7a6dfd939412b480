#pragma once
#include "Engine/World.h"
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Session/GameScene.h"

namespace Orvane2 {

// What all battles have in common: they go on without the server for a while, which hears of the player's orders and of
// the end as soon as it is back.
class BattleScene : public GameScene {
public:
    void ReloadGame() override;

protected:
    // Asks for the result until it comes. Null when the server refuses, or is not heard of for too long.
    template <class Answered>
    Engine::Operation<std::shared_ptr<Answered>> Settle(
        std::function<Engine::Operation<Answer<Answered>>()> askForResult) {
        constexpr double Patience = 60, Pause = 1;
        const Engine::World& world = Engine::World::Current();
        for (const double latest = world.RealTime() + Patience; world.RealTime() < latest;) {
            const auto asked = askForResult();
            co_await Engine::Until(
                [&] { return asked.IsComplete() || asked.IsGivenUp() || world.RealTime() > latest; });
            if (asked.IsComplete()) {
                const Answer<Answered> answer = asked.await_resume();
                co_return answer.IsSuccess ? answer.Response : nullptr;
            }
            co_await Engine::Wait(Pause);
        }
        co_return nullptr;
    }
    // Who comes back to the battle finds the order there.
    Engine::Routine TellServer(int battleId, SharedModel::Command order);

    bool _isSettled = false;  // nothing more is expected of the server
};

}  // namespace Orvane2
