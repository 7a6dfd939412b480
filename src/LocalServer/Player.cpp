#include "LocalServer/Player.h"

#include "Core/Log.h"

namespace LocalServer {

Player::Player(LocalServer::Realm& realm, std::shared_ptr<ORVUser> user) : _realm(realm), _user(std::move(user)) {}

template <class T>
void Player::Load() {
    _realm.Read(Id(), T::Type(), [this](std::string_view text) { Put(Shelf<T>(), RecordFrom<T>(text)); });
}

const SharedModel::Ship& Player::Hull() {
    if (_ship) return *_ship;
    _realm.Read(Id(), Ship::Type(), [this](std::string_view text) { _ship = RecordFrom<SharedModel::Ship>(text); });
    Require(_ship.get(), "This player has no ship.");
    _ship->User = _user.get();
    return *_ship;
}

const Character* Player::Captain() {
    if (_isWhole) return _ship->GetCaptainCharacter();
    if (!_captain) {
        std::shared_ptr<Character> captain;
        _realm.Read(Id(), Character::Type(), [&](std::string_view text) {
            if (captain) return;  // who is mostly the first
            const auto member = RecordFrom<Character>(text);
            if (member->IsCaptain()) captain = member;
        });
        _captain = captain;
    }
    return _captain->get();
}

SharedModel::Ship& Player::Ship() {
    _isInUse = true;
    if (_isWhole) return *_ship;
    _captain.reset();
    Hull();
    _isWhole = true;
    try {
        Load<Room>(), Load<Item>(), Load<ShipLayout>(), Load<Character>(), Load<Research>(), Load<UserStarSystem>();
        Load<ORVTask>(), Load<UserMission>(), Load<Achievement>();
        Load<Message>(), Load<Friend>();
        SortCrew();
    } catch (...) {  // the disk failed: half a ship must not pass for a whole one
        _ship = nullptr;
        _isWhole = false;
        _desk = {};
        throw;
    }
    if (!_ship->ActiveLayout()) {
        Core::LogError("The layout of player " + std::to_string(Id()) + " is lost. All rooms lie in store.");
        Add(std::make_shared<ShipLayout>());
    }
    // Layouts saved before the ship moved into its present hull.
    for (const std::shared_ptr<ShipLayout>& layout : Each(_ship->ShipLayouts))
        layout->ShipDesignId = _ship->ShipDesignId;
    return *_ship;
}

void Player::SortCrew() {
    if (_ship->Characters)
        std::ranges::sort(*_ship->Characters, {}, [this](const std::shared_ptr<Character>& member) {
            return std::pair(member->OwnerShipId != _ship->Id, member->Id);
        });
}

template <class T>
void Player::TouchAll() {
    for (const std::shared_ptr<T>& record : Each(Shelf<T>())) Touch(*record);
}

void Player::Begin(std::shared_ptr<SharedModel::Ship> ship) {
    if (_ship) {  // what has been begun belongs to the player
        ship->UserTasks = _ship->UserTasks;
        ship->UserMissions = _ship->UserMissions;
        ship->UserAchievements = _ship->UserAchievements;
    }
    _ship = std::move(ship);
    _isWhole = _hasNewLayout = true;
    _ship->User = _user.get();
    _realm.SetCaptain(_ship->Id, Id());
    Touch(*_user), Touch(*_ship);
    TouchAll<Room>(), TouchAll<Item>(), TouchAll<ShipLayout>(), TouchAll<Character>(), TouchAll<Research>(),
        TouchAll<UserStarSystem>();
}

ImpactedUserData& Player::Changes() {
    if (!_changes) {
        _changes = std::make_shared<ImpactedUserData>();
        _realm.OnChange(*this);
    }
    return *_changes;
}

std::shared_ptr<Ship> WithoutLists(const Ship& ship) {
    auto copy = std::make_shared<Ship>();
    copy->CopyFrom(&ship);
    return copy;
}

ORVUser& Player::Touch(ORVUser& user) {
    Report(Id(), _user);
    _realm.Note(0, ORVUser::Type(), Id(), [this] { return _user->ToJson(); });
    return user;
}

Ship& Player::Touch(SharedModel::Ship& ship) {
    Report(ship.Id, std::shared_ptr<SharedModel::Ship>());  // copied when the changes are taken
    Note<SharedModel::Ship>(ship.Id, [&ship] { return WithoutLists(ship)->ToJson(); });
    return ship;
}

// Its rooms are part of it.
void Player::NoteActiveLayout() {
    _hasNewLayout = true;
    const std::shared_ptr<ShipLayout> layout = Ship().ActiveLayout();
    Note<ShipLayout>(layout->Id, [layout] { return layout->ToJson(); });
}

RoomLayout& Player::Touch(RoomLayout& place) {
    Report(place);
    NoteActiveLayout();
    return place;
}

void Player::RemovePlace(int roomId) {
    auto gone = std::make_shared<RoomLayout>();
    gone->Id = roomId;
    gone->ImpactActionType = ImpactActionType::Delete;
    Report(roomId, std::move(gone));
    NoteActiveLayout();
}

UserLeague& Player::Touch(UserLeague& standing) {
    Report(standing);
    return _realm.Standings.Touch(standing);
}

std::shared_ptr<ImpactedUserData> Player::TakeChanges() {
    if (_changes && _changes->UpdatedShips) _changes->UpdatedShips->Set(_ship->Id, WithoutLists(*_ship));
    return std::exchange(_changes, nullptr);
}

// The ship by itself stays: all are looked at when somebody looks for others.
void Player::RestIfUnused() {
    if (std::exchange(_isInUse, false) || !_isWhole) return;
    _ship = WithoutLists(*_ship);
    _ship->User = _user.get();
    _isWhole = false;
    _hasNewLayout = true;
    _desk = {};
}

bool Player::Restore() {
    _changes = nullptr;
    _ship = nullptr;
    _isWhole = false;
    _desk = {};
    _hasNewLayout = true;
    HasAir.clear();
    const Text text = _realm.ReadOne(0, ORVUser::Type(), Id());
    if (!text.IsNull()) _user = Core::FromJson<ORVUser>(text);
    return !text.IsNull();
}

}  // namespace LocalServer
