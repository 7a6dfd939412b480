#include "LocalServer/Realm.h"

#include <fmt/format.h>

#include "LocalServer/Player.h"
#include "SharedModel/Constant.h"

namespace LocalServer {

static std::string PlaceOf(int owner, const Core::RecordType& type) {
    return fmt::format("{:010}/{}/", owner, type.Name());
}
static std::string KeyOf(int owner, const Core::RecordType& type, int id) {
    return fmt::format("{}{:010}", PlaceOf(owner, type), id);
}

static constexpr std::string_view LastId = "LastId";

Realm::Realm(const std::string& dataFolder)
    : _storage(dataFolder + "/realm.db", Engine::Storage::Safety::ProgramDeath),
      _lastId(_storage.GetInt(LastId, Constant::RESERVED_ID_LIMIT)),
      _savedId(_lastId) {
    Read(0, ORVUser::Type(), [this](std::string_view text) {
        const std::shared_ptr<ORVUser> user = Core::FromJson<ORVUser>(text);
        _players.emplace(user->Id, std::make_unique<Player>(*this, user));
    });
}

Realm::~Realm() = default;

// ---- Players ----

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

Player& Realm::PlayerOf(int id) { return Found(FindPlayer(id), "There is no such player."); }

Player* Realm::FindPlayerOfShip(int shipId) {
    const auto found = std::ranges::find(_players, shipId, [](const auto& entry) { return entry.second->Hull().Id; });
    return found == _players.end() ? nullptr : FindPlayer(found->first);
}

// ---- The road to the disk ----

void Realm::Note(int owner, const Core::RecordType& type, int id, std::function<std::string()> text) {
    _changes.Set(KeyOf(owner, type, id), std::move(text));
}

void Realm::Read(int owner, const Core::RecordType& type,
                 const std::function<void(std::string_view text)>& take) const {
    _storage.ForEach(PlaceOf(owner, type), [&](std::string_view, std::string_view text) { take(text); });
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
        });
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

}  // namespace LocalServer
