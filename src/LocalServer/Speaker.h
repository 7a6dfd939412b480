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
    std::shared_ptr<Setting> CurrentSettings() override { return _settings; }
    std::string ServerEnvironment() override { return "Localhost"; }

private:
    std::shared_ptr<Setting> _settings;
};

// What ended by its own time since the player was last seen: construction, research, trips.
void Settle(Player& player);

}  // namespace LocalServer
