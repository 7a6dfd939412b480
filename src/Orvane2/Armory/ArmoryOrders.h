#pragma once
#include "Engine/Object.h"
#include "Engine/Routine.h"
#include "SharedModel/Models/ShipLayout/AmmoLayout.h"

namespace SharedModel {
struct Room;
}

namespace Orvane2 {

// What the player has tapped in the armories, and the records of the rooms do not tell yet. A tap leaves the record to
// the server's answer: no earlier answer can undo it, and what is refused is gone by itself.
//
// The first tap is sent at once. Those that follow go together, when the player pauses and the server has answered: one
// order is on its way at a time, so that each can name what the room shall hold in the end.
class ArmoryOrders : public Engine::Component {
public:
    static ArmoryOrders& OfScene();  // they are sent also when the panel has closed

    // What the room will hold when all of it is done.
    SharedModel::AmmoLayout AmmoOf(const SharedModel::Room& room) const;
    // `count` is below 0 for what shall go. With `useConversion` the player pays in korrin what the ship lacks.
    void Add(std::shared_ptr<SharedModel::Room> room, const SharedModel::ItemDesign& design, int count,
             bool useConversion = false);
    Engine::Routine SendNow();  // ends when the server has answered everything

    void OnDestroy() override;
    COMPONENT

private:
    struct Order {
        std::shared_ptr<SharedModel::Room> Room;
        const SharedModel::ItemDesign* Design;
        int Count;
        bool UseConversion = false, IsSent = false;
        bool IsSameKind(const Order& other) const { return Room == other.Room && Design == other.Design; }
        Engine::Pending<bool> Send() const;  // gives whether the server agreed
    };
    void Changed();
    Engine::Routine SendAll();

    std::vector<Order> _orders;  // one for each kind that waits, and the one on its way
    std::vector<int> _reservations;
    double _pauseEnd = 0;  // in the world's time
    Engine::Routine _sending;
};

}  // namespace Orvane2
