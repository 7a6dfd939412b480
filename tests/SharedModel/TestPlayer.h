#pragma once
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// Signs a player with a ship in while it lives.
struct TestPlayer : ClientData {
    TestPlayer() {
        Player->Ship = PlayerShip;
        PlayerShip->User = Player.get();
        PlayerShip->Items = MakeList<Item>();
        _before = std::exchange(Services().Client, std::shared_ptr<ClientData>(this, [](ClientData*) {}));
    }
    ~TestPlayer() override { Services().Client = _before; }
    std::shared_ptr<ORVUser> User() override { return Player; }
    std::shared_ptr<SharedModel::Ship> Ship() override { return PlayerShip; }
    double TimeDiffInSeconds() override { return TimeDifference; }

    int TimeDifference = 0;
    std::shared_ptr<ORVUser> Player = std::make_shared<ORVUser>();
    std::shared_ptr<SharedModel::Ship> PlayerShip = std::make_shared<SharedModel::Ship>();

private:
    std::shared_ptr<ClientData> _before;
};

}  // namespace SharedModel
