#include "LocalServer/Realm.h"

#include <fmt/format.h>

#include <filesystem>

#include "Core/Log.h"
#include "Core/Numbers.h"
#include "LocalServer/Player.h"
#include "SharedModel/Constant.h"

namespace LocalServer {

static std::string PlaceOf(int owner, const Core::RecordType& type) {
    return fmt::format("{:010}/{}/", owner, type.Name());
}
static std::string KeyOf(int owner, const Core::RecordType& type, int id) {
    return fmt::format("{}{:010}", PlaceOf(owner, type), id);
}

static constexpr std::string_view LastId = "LastId", LastTime = "LastTime", LeadOfTime = "LeadOfTime",
                                  LastAwakening = "LastAwakening";  // times in ticks
static const std::string Damaged = "Damaged/";

// Everybody's requests look at all battles.
static void RemoveBattlesWithoutShips(Table<BattleBook>& battles) {
    std::vector<BattleBook*> broken;
    for (const auto& [id, book] : battles.All()) {
        const auto* const sides = book->Battle ? book->Battle->BattleShips.get() : nullptr;
        if (!sides || sides->size() < 2 || std::ranges::count(*sides, nullptr)) broken.push_back(book.get());
    }
    for (BattleBook* book : broken) {
        Core::LogError(fmt::format("Battle {} has lost its ships and is given up", book->Id));
        battles.Remove(*book);
    }
}

static DateTime TimeAt(const Engine::Storage& storage, std::string_view key) {
    return DateTime(storage.Get<int64_t>(key), Core::DateKind::Utc);
}

Realm::Realm(const std::string& dataFolder)
    : _folder(dataFolder),
      _storage(dataFolder + "/realm.db", Engine::Storage::Use::Alone),
      _lastId(_storage.GetInt(LastId, Constant::RESERVED_ID_LIMIT)),
      _savedId(_lastId),
      _clock(TimeAt(_storage, LastTime), {_storage.Get<int64_t>(LeadOfTime)}) {
    constexpr double longestPause = 7;  // days
    if (const DateTime now = Core::Clock::UtcNow(); TimeAt(_storage, LastTime).AddDays(longestPause) < now)
        _storage.Set(LastAwakening, now.Ticks());
    _awakeSince = TimeAt(_storage, LastAwakening);
    ReadPlayers();
    RemoveBattlesWithoutShips(Battles);
    Commit();
    // Nobody may have asked yet for what is lost. The sooner the host goes back, the less was played in vain.
    if (!_storage.IsWhole() || !_lostPlayers.empty())
        Core::LogError(WayBack(Engine::BrokenStorage(_folder + "/realm.db is damaged"), _folder));
}

Realm::~Realm() = default;

std::string WayBack(const Engine::BrokenStorage& error, const std::string& dataFolder) {
    return fmt::format(
        "{}\n{}/copies holds the world as it was on the last days. To go back, stop the server, put one of them in the "
        "place of realm.db, and remove realm.db-wal.",
        error.what(), dataFolder);
}

// ---- Players ----

void Realm::ReadPlayers() {
    std::vector<std::string> users;
    _storage.ForEach(PlaceOf(0, ORVUser::Type()),
                     [&](std::string_view key, std::string_view) { users.emplace_back(key); });
    Read(0, ORVUser::Type(), [this](std::string_view text) {
        const auto user = RecordFrom<ORVUser>(text);
        _players.emplace(user->Id, std::make_unique<Player>(*this, user));
    });
    for (const std::string& key : users) {
        const int id = Core::ParseInt(key.substr(key.rfind('/') + 1));
        bool isWhole = false;
        if (_players.contains(id))
            Read(id, Ship::Type(), [&](std::string_view text) {
                SetCaptain(RecordFrom<Ship>(text)->Id, id);
                isWhole = true;
            });
        if (isWhole) continue;
        // The rest would mix with the new beginning.
        _lostPlayers.insert(id);
        _players.erase(id);
        std::vector<std::string> rest = {key};
        _storage.ForEach(fmt::format("{:010}/", id),
                         [&](std::string_view other, std::string_view) { rest.emplace_back(other); });
        for (const std::string& other : rest) _storage.Rename(other, Damaged + other);
        Core::LogError(fmt::format("{}: player {} has to begin anew", _folder, id));
    }
}

Player* Realm::FindPlayer(int id) {
    const auto found = _players.find(id);
    if (found == _players.end()) return nullptr;
    _inHand.insert(id);
    return found->second.get();
}

Player& Realm::AddPlayer(std::shared_ptr<ORVUser> user, std::shared_ptr<Ship> ship) {
    const int id = user->Id;
    _players.emplace(id, std::make_unique<Player>(*this, std::move(user)));
    Player& player = PlayerOf(id);
    player.Begin(std::move(ship));
    return player;
}

void Realm::RemovePlayer(int id) {
    std::vector<std::string> keys = {KeyOf(0, ORVUser::Type(), id)};
    _storage.ForEach(fmt::format("{:010}/", id),
                     [&](std::string_view key, std::string_view) { keys.emplace_back(key); });
    _storage.Together([&] {
        for (const std::string& key : keys) _storage.Remove(key);
    });
    std::erase_if(_captains, [id](const auto& entry) { return entry.second == id; });
    _trophies.erase(id);
    _inHand.erase(id);
    _players.erase(id);
}

Player& Realm::PlayerOf(int id) { return Found(FindPlayer(id), "There is no such player."); }

Player* Realm::FindPlayerOfShip(int shipId) {
    const auto captain = _captains.find(shipId);
    return captain == _captains.end() ? nullptr : FindPlayer(captain->second);
}

void Realm::LetPlayersRest(int64_t share, int64_t shares) {
    int64_t place = 0;
    for (const auto& [id, player] : _players)
        if (place++ % shares == share) player->RestIfUnused();
}

// ---- The road to the disk ----

void Realm::Note(int owner, const Core::RecordType& type, int id, std::function<std::string()> text) {
    _changes.Set(KeyOf(owner, type, id), std::move(text));
}

void Realm::Read(int owner, const Core::RecordType& type, const std::function<void(std::string_view text)>& take) {
    std::map<std::string, std::string> damaged;  // what is wrong with them
    _storage.ForEach(PlaceOf(owner, type), [&](std::string_view key, std::string_view text) {
        try {
            take(text);
        } catch (const std::exception& error) {
            damaged.emplace(key, error.what());
        }
    });
    for (const auto& [key, flaw] : damaged) {
        _storage.Rename(key, Damaged + key);
        Core::LogError(fmt::format("{}/realm.db: {} cannot be read and was set aside: {}", _folder, key, flaw));
    }
}

Text Realm::ReadOne(int owner, const Core::RecordType& type, int id) const {
    return _storage.GetText(KeyOf(owner, type, id));
}

void Realm::OnChange(Player& player) {
    _changed.push_back(&player);
    _inHand.insert(player.Id());
}

std::vector<Player*> Realm::Commit() {
    if (!_changes.empty())
        _storage.Together([this] {
            for (const auto& [key, text] : _changes) text ? _storage.SetText(key, text()) : _storage.Remove(key);
            if (_lastId != _savedId) _storage.SetInt(LastId, _lastId);
            _storage.Set(LastTime, Core::Clock::UtcNow().Ticks());
            _storage.Set(LeadOfTime, _clock.Lead().Ticks);
        });
    for (const Player* player : _changed) {
        if (!player->HasShip()) continue;
        const int now = player->User().Trophy;
        const auto [known, isNew] = _trophies.try_emplace(player->Id(), now);
        if (std::exchange(known->second, now) != now || isNew) ++_rankingVersion;
    }
    _savedId = _lastId;
    _changes.clear();
    _restores.clear();
    _inHand.clear();
    return std::exchange(_changed, {});
}

void Realm::Forget() {
    _changes.clear();
    _changed.clear();
    for (const auto& restore : std::exchange(_restores, {})) restore();
    for (const int id : std::exchange(_inHand, {}))
        if (const auto player = _players.find(id); player != _players.end() && !player->second->Restore())
            _players.erase(player);
}

// "2025-12-31.db", and what was to become it.
static bool IsOfADay(std::string_view name) {
    name = name.substr(0, name.find(".new"));
    return name.size() == 13 && name.ends_with(".db") && name.find_first_not_of("0123456789-") == 10;
}

void Realm::KeepCopy() {
    constexpr size_t days = 3;
    const std::filesystem::path copies = _folder + "/copies";
    const DateTime now = Core::Clock::UtcNow();
    const auto today = copies / fmt::format("{:04}-{:02}-{:02}.db", now.Year(), now.Month(), now.Day());
    const int64_t hour = now.Ticks() / Core::TimeSpan::FromHours(1).Ticks;  // where one failed, the next may not
    if (std::exchange(_hourOfCopy, hour) == hour || std::filesystem::exists(today)) return;
    _copying = {};  // should the last one still be at work
    _copying = std::jthread([this, copies, today](const std::stop_token& stop) {
        try {
            _storage.CopyTo(today, stop);
            std::set<std::filesystem::path> all;
            for (const auto& entry : std::filesystem::directory_iterator(copies))
                if (!IsOfADay(entry.path().filename().string())) continue;  // the host's own
                else if (entry.path().extension() == ".db" && entry.path() <= today) all.insert(entry.path());
                else std::filesystem::remove(entry.path());  // what a crash or a wrong clock has left of another day
            for (; all.size() > days; all.erase(all.begin())) std::filesystem::remove(*all.begin());
        } catch (const Engine::BrokenStorage& error) {
            Core::LogError(WayBack(error, _folder));
        } catch (const std::exception& error) {
            Core::LogError(std::string("Today's copy of the world failed: ") + error.what());
        }
    });
}

}  // namespace LocalServer
