#pragma once
#include "LocalServer/Speaker.h"
#include "LocalServer/Trials/Housekeeping.h"

namespace LocalServer {

// Something to spend on.
struct Wish {
    std::string Name;
    ParseObject Cost;
    double Liking = 1;  // who likes it twice as much pays twice as much for it before anything else
    std::function<bool(bool useKorrin)> Get;
    bool MayConvert = true, Lasts = true;

    double Rank() const { return (Cost.Mineral() + Cost.Gas() + 100.0 * Cost.Korrin()) / Liking; }
};
using Wishes = std::vector<Wish>;

// A captain before a game: asks the server as the game does, and notes what came of it.
class Sitting {
public:
    explicit Sitting(TrialGame& game, int savings = 0) : Savings(savings), _game(game), _speaks(game.Me()) {}

    Player& Me() const { return _game.Me(); }
    SharedModel::Ship& Ship() const { return Me().Ship(); }
    ORVUser& User() const { return Me().User(); }
    // What may go for a thing that only saves time.
    int SpareKorrin() const { return std::max(Ship().TotalKorrin() - Savings, 0) / 4; }
    bool CanHurry(double seconds) const { return User().GetKorrinNeededToSpeedUp(seconds) <= SpareKorrin(); }

    // The answer, or none where the server refuses. It may have read the player's records anew: no pointer into them
    // holds any more.
    template <class Request>
    std::optional<typename Request::Response> Ask(auto fill) {
        return _game.Try<Request>(fill, [this](const std::string& refusal) { ++Work.Refused[refusal]; });
    }
    template <class Request>
    auto Ask() {
        return Ask<Request>([](const Request&) {});
    }
    // Whether it was done.
    template <class Request>
    bool Do(auto... fill) {
        return Ask<Request>(fill...).has_value();
    }

    const int Savings;  // in korrin, for something larger
    Housework Work;

private:
    TrialGame& _game;
    const SpeakerScope _speaks;  // whose purse and research the rules of the model mean
};

}  // namespace LocalServer
