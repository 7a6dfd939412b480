#include "LocalServer/Player.h"

namespace LocalServer {

Player::Player(LocalServer::Realm& realm, std::shared_ptr<ORVUser> user) : _realm(realm), _user(std::move(user)) {}

template <class T>
void Player::Load() {
    _realm.Read(Id(), T::Type(), [this](std::string_view text) { Put(Shelf<T>(), Core::FromJson<T>(text)); });
}

const SharedModel::Ship& Player::Hull() {
    if (_ship) return *_ship;
    _realm.Read(Id(), Ship::Type(), [this](std::string_view text) { _ship = Core::FromJson<SharedModel::Ship>(text); });
    Require(_ship.get(), "This player has no ship.");
    _ship->User = _user.get();
    return *_ship;
}

SharedModel::Ship& Player::Ship() {
    if (_isWhole) return *_ship;
    Hull();
    _isWhole = true;
    Load<Room>(), Load<Item>(), Load<ShipLayout>(), Load<Character>(), Load<Research>(), Load<UserStarSystem>();
    Load<ORVTask>(), Load<UserMission>(), Load<Achievement>();
    Load<Message>(), Load<Friend>();
    return *_ship;
}

template <class T>
void Player::TouchAll() {
    for (const std::shared_ptr<T>& record : Each(Shelf<T>())) Touch(*record);
}

void Player::Begin(std::shared_ptr<SharedModel::Ship> ship) {
    _ship = std::move(ship);
    _isWhole = true;
    _ship->User = _user.get();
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
    Changes().UpdatedUsers = std::make_shared<OrderedMap<int, std::shared_ptr<ORVUser>>>();
    Changes().UpdatedUsers->Set(Id(), _user);
    _realm.Note(0, ORVUser::Type(), Id(), [this] { return _user->ToJson(); });
    return user;
}

Ship& Player::Touch(SharedModel::Ship& ship) {
    Changes().UpdatedShips = std::make_shared<OrderedMap<int, std::shared_ptr<SharedModel::Ship>>>();  // filled in time
    Note<SharedModel::Ship>(ship.Id, [&ship] { return WithoutLists(ship)->ToJson(); });
    return ship;
}

static std::shared_ptr<RoomLayout> Unowned(RoomLayout& place) { return {std::shared_ptr<void>(), &place}; }

void Player::ReportPlace(int roomId, std::shared_ptr<RoomLayout> place) {
    ImpactMap<RoomLayout>& changes = Changes().UpdatedRoomLayouts;
    if (!changes) changes = std::make_shared<OrderedMap<int, std::shared_ptr<RoomLayout>>>();
    changes->Set(roomId, std::move(place));
    const std::shared_ptr<ShipLayout> layout = Ship().ActiveLayout();
    Note<ShipLayout>(layout->Id, [layout] { return layout->ToJson(); });
}

RoomLayout& Player::Touch(RoomLayout& place) { return ReportPlace(place.Id, Unowned(place)), place; }

UserLeague& Player::Touch(UserLeague& standing) {
    Report(standing.Id, std::shared_ptr<UserLeague>(std::shared_ptr<void>(), &standing));
    return _realm.Standings.Touch(standing);
}

void Player::RemovePlace(int roomId) {
    auto gone = std::make_shared<RoomLayout>();
    gone->Id = roomId;
    gone->ImpactActionType = ImpactActionType::Delete;
    ReportPlace(roomId, std::move(gone));
}

std::shared_ptr<ImpactedUserData> Player::TakeChanges() {
    if (_changes && _changes->UpdatedShips) _changes->UpdatedShips->Set(_ship->Id, WithoutLists(*_ship));
    return std::exchange(_changes, nullptr);
}

bool Player::Restore() {
    _changes = nullptr;
    _ship = nullptr;
    _isWhole = false;
    _desk = {};
    const Text text = _realm.ReadOne(0, ORVUser::Type(), Id());
    if (!text.IsNull()) _user = Core::FromJson<ORVUser>(text);
    return !text.IsNull();
}

}  // namespace LocalServer
