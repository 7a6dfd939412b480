/*
 * Measures how long the data controller takes to merge an answer with 500 changed records into a
 * user who is already loaded. Records makes the lists of the ship, Changes the same kind of
 * records keyed by id, and UserImpactComesIn joins the two.
 */
#include "Engine/World.h"
#include "Orvane2/Session/DataController.h"
#include "Promise.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

using namespace SharedModel;

template <class T>
static List<T> Records(int count) {
    List<T> records = MakeList<T>();
    for (int id = 1; id <= count; ++id) {
        records->push_back(std::make_shared<T>());
        records->back()->Id = id;
    }
    return records;
}

// The records are new objects; their ids 1 to count are what ties them to those of the ship.
template <class T>
static ImpactMap<T> Changes(int count) {
    auto changes = std::make_shared<OrderedMap<int, std::shared_ptr<T>>>();
    const List<T> records = Records<T>(count);
    for (const auto& record : *records) changes->Set(record->Id, record);
    return changes;
}

PROMISE("merging 500 changed records", "µs", 100) {
    Engine::World world;
    auto& data = Engine::Object::Create("Services").Add<Orvane2::DataController>();
    const auto user = std::make_shared<ORVUser>();
    user->Ship = std::make_shared<Ship>();
    user->Ship->Items = Records<Item>(1000);
    user->Ship->Rooms = Records<Room>(60);
    user->Ship->Characters = Records<Character>(60);
    data.PopulateUser(user);

    // 400 + 60 + 40 makes 500, and all these ids exist on the ship.
    const auto changed = std::make_shared<ImpactedUserData>();
    changed->UpdatedItems = Changes<Item>(400);
    changed->UpdatedRooms = Changes<Room>(60);
    changed->UpdatedCharacters = Changes<Character>(40);
    return Benchmarks::Microseconds([&] { data.UserImpactComesIn(changed, false); });
}
