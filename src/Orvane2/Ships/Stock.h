#pragma once
#include <functional>
#include <optional>

#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

// What the rooms held and the ship owned before the player did something: the ship shows at once what a refusal takes
// back.
struct Stock {
    explicit Stock(const SharedModel::Ship& ship) {
        for (const auto& room : SharedModel::Each(ship.Rooms))
            Rooms.push_back({room, room->ManufactureStartDate, room->Manufactured});
        for (const auto& item : SharedModel::Each(ship.Items))
            if (item.get() == ship.MineralOvItem() || item.get() == ship.GasOvItem() ||
                item.get() == ship.KorrinOvItem())
                Items.emplace_back(item, item->Quantity);
    }
    // Takes back what was done since, and nothing that comes later.
    std::function<void()> Undo() const {
        std::vector<Store> rooms = Rooms;
        std::erase_if(rooms, [](const Store& before) {
            return before.Room->ManufactureStartDate == before.Start && before.Room->Manufactured == before.Held;
        });
        std::vector<std::pair<std::shared_ptr<SharedModel::Item>, int>> spent;
        for (const auto& [item, quantity] : Items) spent.emplace_back(item, quantity - item->Quantity);
        return [rooms = std::move(rooms), spent = std::move(spent)] {
            for (const auto& [room, start, held] : rooms) {
                room->ManufactureStartDate = start, room->Manufactured = held;
                room->RaiseVersion();
            }
            for (const auto& [item, quantity] : spent) item->Quantity += quantity, item->RaiseVersion();
        };
    }

    struct Store {
        std::shared_ptr<SharedModel::Room> Room;
        std::optional<Core::DateTime> Start;
        int Held;
    };
    std::vector<Store> Rooms;
    std::vector<std::pair<std::shared_ptr<SharedModel::Item>, int>> Items;
};

}  // namespace Orvane2
