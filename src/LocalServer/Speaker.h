#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/ModelServices.h"

namespace LocalServer {

// For the rules of the model, the player whose request is being answered is the one who is signed in.
struct Speaker : ClientData {
    explicit Speaker(std::shared_ptr<Setting> settings) : _settings(std::move(settings)) {}
    inline static Player* Current = nullptr;

    std::shared_ptr<ORVUser> User() override;
    std::shared_ptr<SharedModel::Ship> Ship() override;
    std::shared_ptr<SharedModel::Ship> GetShip(int shipId) override;
    std::shared_ptr<Setting> CurrentSettings() override { return _settings; }
    std::string ServerEnvironment() override { return "Localhost"; }

private:
    std::shared_ptr<Setting> _settings;
};

// The model's own operations pay and reward on the spot.
struct Till : Treasury {
    void Consume(SharedModel::Ship& ship, const ParseObject& cost) override;
    void AddReward(SharedModel::Ship& ship, const ParseObject& reward) override;
};

// Another player speaks for a while.
class SpeakerScope {
public:
    explicit SpeakerScope(Player& player) : _before(std::exchange(Speaker::Current, &player)) {}
    ~SpeakerScope() { Speaker::Current = _before; }

private:
    Player* const _before;
};

}  // namespace LocalServer
