#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/ModelServices.h"

namespace LocalServer {

// For the rules of the model, the player whose request is being answered is the one who is signed in.
struct Speaker : ClientData {
    inline static Player* Current = nullptr;

    std::shared_ptr<ORVUser> User() override;
    std::shared_ptr<SharedModel::Ship> Ship() override;
    std::shared_ptr<Setting> CurrentSettings() override;
    std::string ServerEnvironment() override { return "Localhost"; }
};

// What ended by its own time since the player was last seen: construction, research, trips.
void Settle(Player& player);

}  // namespace LocalServer
