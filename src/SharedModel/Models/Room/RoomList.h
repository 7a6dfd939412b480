#pragma once
#include <boost/container/small_vector.hpp>

namespace SharedModel {

struct Room;

// Rooms from which a step of a battle chooses. A list of the usual length takes no memory of its own.
struct RoomList : boost::container::small_vector<Room*, 64> {
    using small_vector::small_vector;
};

}  // namespace SharedModel
