#include "LocalServer/Newcomers.h"

#include "Core/Files.h"
#include "LocalServer/Economy.h"
#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"
#include "SharedModel/Models/Designs/FactionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/RoomDesign.h"

namespace LocalServer {

namespace {

// Gives each id of an account a new one, wherever it stands.
class Renumbering {
public:
    explicit Renumbering(Realm& realm) : _realm(realm) {}

    void Change(int& id) {
        int& changed = _ids[id];
        id = changed ? changed : changed = _realm.NextId();
    }
    template <class T>
    void Change(const List<T>& records, int shipId) {
        for (const std::shared_ptr<T>& record : Each(records)) Change(record->Id), record->ShipId = shipId;
    }
    // Places and crew lie in maps by their ids.
    template <class T>
    void Change(OrderedMap<int, std::shared_ptr<T>>& map) {
        for (auto& [id, entry] : std::exchange(map, {})) {
            Change(entry->Id);
            map.Set(entry->Id, entry);
        }
    }
    void Change(ShipLayout& layout) {
        Change(layout.RoomLayouts());
        for (auto& [roomId, place] : layout.RoomLayouts()) {
            for (ItemLayout& item : place->ItemLayouts) Change(item.Id);
            Change(place->CharacterLayouts);
            for (auto& [characterId, member] : place->CharacterLayouts)
                for (ItemLayout& item : member->ItemLayouts) Change(item.Id);
        }
    }

private:
    Realm& _realm;
    std::map<int, int> _ids;
};

}  // namespace

static std::shared_ptr<Ship> ReadAccount(const std::string& file, std::shared_ptr<ORVUser>& user) {
    user = Core::FromJson<ORVUser>(Core::ReadFile(file));
    user->Ship->SetShipName("");  // a ship goes by its player's name
    for (const std::shared_ptr<Character>& member : Each(user->Ship->Characters)) {
        if (!member->CharacterLookJson)
            member->CharacterLookJson = std::make_shared<CharacterLookJson>(
                CharacterDesignTraitHelper::BuildCharacterLookJson(member->CharacterDesignId));
        std::vector<const ItemDesign*> worn;
        if (const CharacterLayout* const place = user->Ship->GetCharacterLayout(member->Id))
            for (const ItemLayout& item : place->ItemLayouts) worn.push_back(item.ItemDesign());
        member->RefreshEquipmentCharacterLookJson(worn);
    }
    return std::exchange(user->Ship, nullptr);
}

template <class T>
static void RemoveAll(Player& player, const List<T>& records) {
    const std::vector<std::shared_ptr<T>> all = Each(records);  // a copy: they leave the list
    for (const std::shared_ptr<T>& record : all) player.Remove(*record);
}

void ClearShip(Player& player) {
    const Ship& ship = player.Ship();
    RemoveAll(player, ship.Rooms), RemoveAll(player, ship.Characters), RemoveAll(player, ship.Items);
    RemoveAll(player, ship.Researches), RemoveAll(player, ship.ShipLayouts);
}

void AddFixedAccount(Realm& realm, const std::string& accountFile) {
    std::shared_ptr<ORVUser> user;
    const std::shared_ptr<Ship> ship = ReadAccount(accountFile, user);
    if (Player* const known = realm.FindPlayer(user->Id)) ClearShip(*known), known->Begin(ship);
    else realm.AddPlayer(user, ship);
}

// The first planet of the first star system, and its people. Some have come further since.
static void BeginAtHome(Ship& ship) {
    for (const FactionDesign* faction : FactionDesign::AllDesignsList())
        if (faction->StarSystemId == ship.StarSystemId) ship.OriginalFactionDesignId = faction->Id;
    ship.FromStarSystemId = ship.StarSystemId;
    ship.UserStarSystems = MakeList<UserStarSystem>();
    ship.UserStarSystems->push_back(UserStarSystem::CreateUserStarSystem(ship.UserId.value_or(0), ship.StarSystemId));
    if (const Planet* const place = Planet::FindById(ship.CurrentPlanetId)) {
        ship.FromPlanetId = place->Id;
        ship.StarSystemId = ship.FromStarSystemId = place->StarSystemId;
        ship.UserStarSystems->push_back(
            UserStarSystem::CreateUserStarSystem(ship.UserId.value_or(0), place->StarSystemId));
        return;
    }
    for (const Planet* planet : Planet::GetPlanetByStarSystemId(ship.StarSystemId))
        if (planet->PlanetType == PlanetType::Planet) {
            ship.CurrentPlanetId = ship.FromPlanetId = planet->Id;
            return;
        }
}

Player& AddPlayer(Realm& realm, const std::string& accountFile, int oldId) {
    std::shared_ptr<ORVUser> user;
    const std::shared_ptr<Ship> ship = ReadAccount(accountFile, user);
    Renumbering renumbering(realm);
    if (oldId) user->Id = oldId;
    else renumbering.Change(user->Id);
    renumbering.Change(ship->Id);
    ship->UserId = user->Id;
    renumbering.Change(ship->Rooms, ship->Id);
    renumbering.Change(ship->Items, ship->Id);
    renumbering.Change(ship->Characters, ship->Id);
    renumbering.Change(ship->Researches, ship->Id);
    renumbering.Change(ship->ShipLayouts, ship->Id);
    for (const std::shared_ptr<ShipLayout>& layout : Each(ship->ShipLayouts)) renumbering.Change(*layout);
    for (const std::shared_ptr<Character>& character : Each(ship->Characters)) {
        character->OwnerShipId = ship->Id;
        character->GrowTo(character->Level);
        character->CurrentHp = character->Hp();
    }

    const DateTime now = Core::Clock::UtcNow();
    user->CreationDate = user->UpdateDate = now;
    user->AllianceId = {};  // nobody is born into a fleet
    user->AllianceMembership = AllianceMembership::None;
    for (const std::shared_ptr<Room>& room : Each(ship->Rooms))
        if (room->Design().ManufactureRate > 0) room->ManufactureStartDate = now;
    BeginAtHome(*ship);
    // Whoever has not chosen a name shares it with others, and has a number behind it.
    user->UserNameSequence = user->Id - Constant::RESERVED_ID_LIMIT;
    user->UserName.Edit() += "#" + std::to_string(*user->UserNameSequence);
    Player& player = realm.AddPlayer(user, ship);
    for (const int itemDesignId : Constant::SpecialItemDesignIds) StackOf(player, itemDesignId);  // also of nothing
    return player;
}

}  // namespace LocalServer
