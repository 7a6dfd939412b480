#pragma once
#include <boost/container/small_vector.hpp>

namespace SharedModel {

struct Character;
struct Room;

// Rooms and crew from which a step of a battle chooses. A list of the usual length takes no memory of its own.
struct RoomList : boost::container::small_vector<Room*, 64> {
    using small_vector::small_vector;
};
struct CharacterList : boost::container::small_vector<Character*, 16> {
    using small_vector::small_vector;
};

}  // namespace SharedModel
