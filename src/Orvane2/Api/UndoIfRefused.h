#pragma once
#include <set>

#include "Orvane2/Api/ApiController.h"
#include "Orvane2/Api/ShipOperations.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {

// What the player does on the ship shows at once, and the server decides: what it refuses is taken back here. Later
// changes may stand in the way of that, also those of another device, so the server then tells how all is. Views follow
// the ship's record by themselves. Gives whether the server agreed. Whoever changes a room's place, orders, people or
// things names it: until the last answer about it nothing of that is set back.
//
//     ship.MoveAndValidateRoomLayout(id, column, row);
//     UndoIfRefused(MoveRoom(id, row, column, false),
//                   [=](SharedModel::Ship& ship) { ship.MoveAndValidateRoomLayout(id, …); }, {id});
template <class T>
Engine::Operation<bool> UndoIfRefused(Engine::Operation<Answer<T>> asked,
                                      std::function<void(SharedModel::Ship& ship)> undo, std::set<int> rooms = {}) {
    for (const int room : rooms) ++DataController::ChangesUnderWay[room];
    PlayersShip().RaiseVersion();
    const bool isAgreed = (co_await asked).IsSuccess;
    for (const int room : rooms) --DataController::ChangesUnderWay[room];
    if (!isAgreed) {
        undo(PlayersShip());
        PlayersShip().RaiseVersion();
        ReadShipAnew();
    }
    co_return isAgreed;
}

}  // namespace Orvane2
