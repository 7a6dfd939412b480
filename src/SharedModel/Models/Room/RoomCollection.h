#pragma once

namespace SharedModel {

struct Item;
struct Room;
enum class ItemType : int;

// What was collected from one room.
struct RoomCollection {
    SharedModel::Room* Room = nullptr;
    SharedModel::Item* Item = nullptr;  // the stack that received it
    ItemType ManufactureType{};
    int Quantity = 0;
};

}  // namespace SharedModel
