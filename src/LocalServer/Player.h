#pragma once
#include <algorithm>
#include <deque>

#include "LocalServer/Realm.h"
#include "SharedModel/Apis/ImpactedUserData.h"
#include "SharedModel/BLLs/HullBLL.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "SharedModel/Models/UserMission.h"

namespace LocalServer {

// What a player has beside the ship.
struct Desk {
    List<Message> Mails = MakeList<Message>();
    List<Friend> Friends = MakeList<Friend>();
};

// Where the records of each kind stand, and where an answer reports those that changed.
template <auto TheShelf, auto TheReport>
struct KindOf {
    static constexpr auto Shelf = TheShelf;
    static constexpr auto Report = TheReport;
};
// clang-format off
template <class T> struct Kind;
template <> struct Kind<Room> : KindOf<&Ship::Rooms, &ImpactedUserData::UpdatedRooms> {};
template <> struct Kind<Item> : KindOf<&Ship::Items, &ImpactedUserData::UpdatedItems> {};
template <> struct Kind<ShipLayout> : KindOf<&Ship::ShipLayouts, &ImpactedUserData::UpdatedShipLayouts> {};
template <> struct Kind<Character> : KindOf<&Ship::Characters, &ImpactedUserData::UpdatedCharacters> {};
template <> struct Kind<Research> : KindOf<&Ship::Researches, &ImpactedUserData::UpdatedResearches> {};
template <> struct Kind<UserStarSystem> : KindOf<&Ship::UserStarSystems, &ImpactedUserData::UpdatedUserStarSystems> {};
template <> struct Kind<ORVTask> : KindOf<&Ship::UserTasks, &ImpactedUserData::UpdatedUserTasks> {};
template <> struct Kind<UserMission> : KindOf<&Ship::UserMissions, &ImpactedUserData::UpdatedUserMissions> {};
template <> struct Kind<Achievement> : KindOf<&Ship::UserAchievements, &ImpactedUserData::UpdatedAchievements> {};
template <> struct Kind<Message> : KindOf<&Desk::Mails, &ImpactedUserData::UpdatedMessages> {};
template <> struct Kind<ORVUser> : KindOf<nullptr, &ImpactedUserData::UpdatedUsers> {};
template <> struct Kind<Ship> : KindOf<nullptr, &ImpactedUserData::UpdatedShips> {};
template <> struct Kind<RoomLayout> : KindOf<nullptr, &ImpactedUserData::UpdatedRoomLayouts> {};
template <> struct Kind<UserLeague> : KindOf<nullptr, &ImpactedUserData::UserLeagues> {};  // beside the seasons
template <> struct Kind<Friend> : KindOf<&Desk::Friends, nullptr> {};
template <> struct Kind<FriendUserData> : KindOf<nullptr, &ImpactedUserData::UpdatedFriends> {};
// clang-format on

// The ship as a record of its own: its lists are records, too.
std::shared_ptr<Ship> WithoutLists(const Ship& ship);

// One player with everything that belongs to it; ship and desk are read when they are first needed. Whoever changes a
// record says so with Touch: it is then saved, and the player's client hears of it.
class Player {
public:
    Player(LocalServer::Realm& realm, std::shared_ptr<ORVUser> user);

    LocalServer::Realm& Realm() const { return _realm; }
    int Id() const { return _user->Id; }
    ORVUser& User() const { return *_user; }
    bool HasShip() const { return HullBLL::HasShip(*_user); }  // without one, nobody can meet them
    SharedModel::Ship& Ship();
    // The ship by itself: what is on it may not be there yet.
    const SharedModel::Ship& Hull();
    // For whom the rest of the ship is not read; null where there is none.
    const Character* Captain();
    LocalServer::Desk& Desk() { return Ship(), _desk; }
    std::shared_ptr<ORVUser> SharedUser() const { return _user; }
    std::shared_ptr<SharedModel::Ship> SharedShip() { return Ship(), _ship; }

    template <class T>
    T& Touch(T& record) {
        if (record.Id < 1) record.Id = _realm.NextId();  // the model's own operations make records, too
        if constexpr (std::is_same_v<T, ShipLayout>) _hasNewLayout = true;  // another one may be in use now
        Report(record);
        Note<T>(record.Id, [&record] { return record.ToJson(); });
        return record;
    }
    ORVUser& Touch(ORVUser& user);
    SharedModel::Ship& Touch(SharedModel::Ship& ship);
    RoomLayout& Touch(RoomLayout& place);  // in the active layout
    UserLeague& Touch(UserLeague& standing);
    template <class T>
    T& Add(std::shared_ptr<T> record) {
        if (record->Id < 1) record->Id = _realm.NextId();
        if constexpr (requires { record->ShipId; }) record->ShipId = Ship().Id;
        else if constexpr (!std::is_same_v<T, Message>) record->UserId = Id();  // a mail names its sender there
        return Put(Shelf<T>(), record), Touch(*record);
    }
    template <class T>
    void Remove(T& record) {
        const int id = record.Id;
        record.ImpactActionType = ImpactActionType::Delete;
        Report(id, Take(Shelf<T>(), id));
        Note<T>(id, nullptr);
    }
    // By their numbers, as they lie on the disk, but guests last. For after somebody has come aboard.
    void SortCrew();
    // A room that left the layout.
    void RemovePlace(int roomId);
    // Whether the layout has changed since the last call, which holds at first.
    bool TakeNewLayout() { return std::exchange(_hasNewLayout, false); }
    std::map<int, bool> HasAir;       // by the ids of the crew, in the layout as it was last settled
    std::deque<DateTime> Spoke;       // when the player last said something
    std::deque<DateTime> TalksBegun;  // when the player last wrote where nobody had written before
    std::map<int, DateTime> Refused;  // whom they did not want to attack, and when

    // An entry of the friend list has the other player's summary with it.
    void Show(const std::shared_ptr<FriendUserData>& entry) { Report(entry->Id, entry); }

    // With a ship that nothing is known of yet, or everything on it is new.
    void Begin(std::shared_ptr<SharedModel::Ship> ship);

    // The changes since the last call, for the player's client; null where there are none.
    std::shared_ptr<ImpactedUserData> TakeChanges();
    // Reads everything anew; false where there is nothing to read.
    bool Restore();
    // Forgets what can be read again, unless somebody has looked at it since the last call.
    void RestIfUnused();

private:
    template <class T>
    auto& Shelf() {
        if constexpr (requires { _desk.*Kind<T>::Shelf; }) return Desk().*Kind<T>::Shelf;
        else return Ship().*Kind<T>::Shelf;
    }
    template <class T>
    static void Put(List<T>& list, std::shared_ptr<T> record) {
        if (!list) list = MakeList<T>();
        list->push_back(std::move(record));
    }
    template <class T>
    static void Put(OrderedMap<int, std::shared_ptr<T>>& map, std::shared_ptr<T> record) {
        map.Set(record->Id, std::move(record));
    }
    template <class T>
    static std::shared_ptr<T> Take(List<T>& list, int id) {
        const auto found = std::ranges::find(*list, id, &T::Id);
        std::shared_ptr<T> taken = std::move(*found);
        list->erase(found);
        return taken;
    }
    template <class T>
    static std::shared_ptr<T> Take(OrderedMap<int, std::shared_ptr<T>>& map, int id) {
        std::shared_ptr<T> taken = map.Get(id);
        map.Erase(id);
        return taken;
    }
    template <class T>
    void Report(int id, std::shared_ptr<T> record) {
        if constexpr (Kind<T>::Report != nullptr) {
            ImpactMap<T>& changes = Changes().*Kind<T>::Report;
            if (!changes) changes = std::make_shared<OrderedMap<int, std::shared_ptr<T>>>();
            changes->Set(id, std::move(record));
        }
    }
    // The shelf keeps the record alive, not the report.
    template <class T>
    void Report(T& record) {
        Report(record.Id, std::shared_ptr<T>(std::shared_ptr<void>(), &record));
    }
    template <class T>
    void Note(int id, std::function<std::string()> text) {
        _realm.Note(Id(), T::Type(), id, std::move(text));
    }
    void NoteActiveLayout();
    template <class T>
    void Load();
    template <class T>
    void TouchAll();
    ImpactedUserData& Changes();

    LocalServer::Realm& _realm;
    std::shared_ptr<ORVUser> _user;
    std::shared_ptr<SharedModel::Ship> _ship;
    bool _isWhole = false;                               // whether everything that belongs to the player was read
    std::optional<std::shared_ptr<Character>> _captain;  // read alone, until the rest is
    bool _isInUse = false;
    bool _hasNewLayout = true;
    LocalServer::Desk _desk;
    std::shared_ptr<ImpactedUserData> _changes;
};

}  // namespace LocalServer
