#pragma once
#include <map>
#include <thread>
#include <unordered_map>

#include "Core/ForwardClock.h"
#include "Engine/Storage/Storage.h"
#include "LocalServer/Records.h"
#include "LocalServer/Refusal.h"

namespace LocalServer {

class Player;
class Realm;

// A text of the database that is no such record is damaged.
template <class T>
std::shared_ptr<T> RecordFrom(std::string_view text) {
    const std::shared_ptr<T> record = Core::FromJson<T>(text);
    if (!record || record->Id < 1) throw Core::FormatError("has no id");
    return record;
}

// Records of one kind that belong to nobody, by their ids. Where there are many, a text of each tells its group.
template <class T>
class Table {
public:
    explicit Table(Realm& realm, Text T::* groupOf = nullptr);
    T* Find(int id) const { return Get(id).get(); }
    std::shared_ptr<T> Get(int id) const {
        const auto found = _records.find(id);
        return found == _records.end() ? nullptr : found->second;
    }
    const std::map<int, std::shared_ptr<T>>& All() const { return _records; }
    std::vector<T*> Group(const std::string& name) const;  // the earliest first
    T& Add(std::shared_ptr<T> record);                     // and gives it an id, unless it has one
    T& Touch(T& record);                                   // says that the record changes
    void Remove(T& record);

private:
    void Take(std::string_view text) { Put(RecordFrom<T>(text)); }
    T& Put(std::shared_ptr<T> record);
    void Drop(int id);
    void Restore(int id);

    Realm& _realm;
    Text T::* const _groupOf;
    std::map<int, std::shared_ptr<T>> _records;
    std::unordered_map<std::string, std::set<int>> _groups;
};

// Everything that the server knows. It lies in one database, with a row for each record under its owner, kind and id:
//
//     0000001200/Room/0000001234  ->  {"Id":1234,"RoomDesignId":6,…}
//
// The records in use are held in memory. What a request changes is noted and written as one transaction before the
// answer leaves, so whatever was answered outlives the server. A request that fails changes nothing: all records that
// it had in its hands are read anew.
//
// A record that cannot be read is set aside under "Damaged/", and the log names it. `copies/` holds the whole database
// as it was on the last days: to go back to one, stop the server and put it in the place of `realm.db` and its "-wal".
class Realm {
public:
    explicit Realm(const std::string& dataFolder);
    ~Realm();

    // Unique over all kinds. The first million belongs to the ships and accounts of the designs.
    int NextId() { return ++_lastId; }

    // ---- Players, by the ids of their users ----
    Player* FindPlayer(int id);
    Player& PlayerOf(int id);  // refuses where there is none
    Player* FindPlayerOfShip(int shipId);
    void SetCaptain(int shipId, int userId) { _captains[shipId] = userId; }
    const std::map<int, std::unique_ptr<Player>>& Players() const { return _players; }
    Player& AddPlayer(std::shared_ptr<ORVUser> user, std::shared_ptr<Ship> ship);
    // With everything that is theirs, at once: no request may be under way.
    void RemovePlayer(int id);
    // Whose own record or ship was damaged. Others know them, so each begins anew under the same id.
    const std::set<int>& LostPlayers() const { return _lostPlayers; }
    // Grows whenever somebody has won or lost trophies, or has a first ship.
    int RankingVersion() const { return _rankingVersion; }
    // Those whom nobody has looked at since the last call lie on the disk alone. Each call is for one share of all
    // players, since everybody waits.
    void LetPlayersRest(int64_t share, int64_t shares);

    // How far the world's time is ahead of this machine's, whose clock was put back.
    Core::TimeSpan Lead() const { return _clock.Lead(); }
    // Since when the server has never been off for more than a week: before, nobody could play.
    DateTime AwakeSince() const { return _awakeSince; }

    // ---- The road to the disk ----
    // The text is asked for at the end of the request; a record without one is gone.
    void Note(int owner, const Core::RecordType& type, int id, std::function<std::string()> text);
    void Read(int owner, const Core::RecordType& type, const std::function<void(std::string_view text)>& take);
    Text ReadOne(int owner, const Core::RecordType& type, int id) const;
    void OnForget(std::function<void()> restore) { _restores.push_back(std::move(restore)); }
    void OnChange(Player& player);
    std::vector<Player*> Commit();  // and tells whose records changed
    void Forget();
    // Once a day, on a thread of its own.
    void KeepCopy();
    const std::string& Folder() const { return _folder; }

private:
    void ReadPlayers();

    const std::string _folder;
    Engine::Storage _storage;
    OrderedMap<std::string, std::function<std::string()>> _changes;
    std::vector<std::function<void()>> _restores;
    std::vector<Player*> _changed;
    std::set<int> _inHand;  // the players whom the request has looked at, and who may be half changed
    std::map<int, std::unique_ptr<Player>> _players;
    std::map<int, int> _captains;  // by the ids of their ships
    std::set<int> _lostPlayers;
    std::map<int, int> _trophies;  // of players, as they were last saved
    int _rankingVersion = 0;
    int _lastId, _savedId;
    Core::ForwardClock _clock;
    DateTime _awakeSince;

public:
    Table<Alliance> Alliances{*this};
    Table<Device> Devices{*this};
    Table<SignIn> SignIns{*this};
    Table<Person> Persons{*this};
    Table<Message> ChatLines{*this, &Message::ChannelName};  // also the notices of fleets
    Table<BattleBook> Battles{*this};
    Table<Sale> Sales{*this};
    // What items cost by day, what trophies players had at the end of a month, and what korrin others gave them today.
    Table<History> Histories{*this};
    Table<LeagueSeason> LeagueSeasons{*this};
    Table<UserLeague> Standings{*this};  // in those seasons

private:
    int64_t _hourOfCopy = 0;
    std::jthread _copying;  // last: it reads the database
};

// What the host of a damaged world reads.
std::string WayBack(const Engine::BrokenStorage& error, const std::string& dataFolder);

template <class T>
Table<T>::Table(Realm& realm, Text T::* groupOf) : _realm(realm), _groupOf(groupOf) {
    realm.Read(0, T::Type(), [this](std::string_view text) { Take(text); });
}

template <class T>
T& Table<T>::Put(std::shared_ptr<T> record) {
    if (_groupOf) _groups[((*record).*_groupOf).Value()].insert(record->Id);
    return *(_records[record->Id] = std::move(record));
}

template <class T>
void Table<T>::Drop(int id) {
    const auto found = _records.find(id);
    if (found == _records.end()) return;
    if (_groupOf) {
        const auto group = _groups.find(((*found->second).*_groupOf).Value());
        group->second.erase(id);
        if (group->second.empty()) _groups.erase(group);
    }
    _records.erase(found);
}

template <class T>
std::vector<T*> Table<T>::Group(const std::string& name) const {
    std::vector<T*> records;
    if (const auto group = _groups.find(name); group != _groups.end())
        for (const int id : group->second) records.push_back(Find(id));
    return records;
}

template <class T>
void Table<T>::Restore(int id) {
    Drop(id);
    if (const Text text = _realm.ReadOne(0, T::Type(), id); !text.IsNull()) Take(text);
}

template <class T>
T& Table<T>::Add(std::shared_ptr<T> record) {
    if (record->Id < 1) record->Id = _realm.NextId();
    return Touch(Put(std::move(record)));
}

template <class T>
T& Table<T>::Touch(T& record) {
    _realm.Note(0, T::Type(), record.Id, [&record] { return record.ToJson(); });
    _realm.OnForget([this, id = record.Id] { Restore(id); });
    return record;
}

template <class T>
void Table<T>::Remove(T& record) {
    const int id = record.Id;
    _realm.Note(0, T::Type(), id, nullptr);
    _realm.OnForget([this, id] { Restore(id); });
    Drop(id);
}

}  // namespace LocalServer
