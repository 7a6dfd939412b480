#include "LocalServer/Newcomers.h"

#include "Core/Files.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Tokens.h"
#include "LocalServer/Turnstile.h"
#include "SharedModel/Helpers/CharacterDesignTraitHelper.h"
#include "SharedModel/Models/CurrencyItems.h"
#include "SharedModel/Models/Designs/FactionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/Race.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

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
    RemoveAll(player, ship.Researches), RemoveAll(player, ship.ShipLayouts), RemoveAll(player, ship.UserStarSystems);
}

void AddFixedAccount(Realm& realm, const std::string& accountFile) {
    std::shared_ptr<ORVUser> user;
    const std::shared_ptr<Ship> ship = ReadAccount(accountFile, user);
    if (Player* const known = realm.FindPlayer(user->Id)) ClearShip(*known), known->Begin(ship);
    else realm.AddPlayer(user, ship);
}

// At the first planet of the ship's star system, unless the account has come further since.
static void BeginAtHome(Ship& ship) {
    const int home = ship.StarSystemId;
    for (const FactionDesign* faction : FactionDesign::AllDesignsList())
        if (faction->StarSystemId == home) ship.OriginalFactionDesignId = faction->Id;
    const Planet* place = Planet::FindById(ship.CurrentPlanetId);
    for (const Planet* planet : Planet::GetPlanetByStarSystemId(home))
        if (!place && planet->PlanetType == PlanetType::Planet) place = planet;
    if (place) {
        ship.CurrentPlanetId = ship.FromPlanetId = place->Id;
        ship.StarSystemId = place->StarSystemId;
    }
    ship.FromStarSystemId = ship.NextStarSystemId = ship.StarSystemId;
    ship.UserStarSystems = MakeList<UserStarSystem>();
    for (const int system : std::set{home, ship.StarSystemId})
        ship.UserStarSystems->push_back(UserStarSystem::CreateUserStarSystem(ship.UserId.value_or(0), system));
}

// The ship of an account becomes that of a player.
static void GiveTo(Realm& realm, Ship& ship, int userId, int shipId) {
    ship.Id = shipId;
    ship.UserId = userId;
    Renumbering renumbering(realm);
    renumbering.Change(ship.Rooms, shipId);
    renumbering.Change(ship.Items, shipId);
    renumbering.Change(ship.Characters, shipId);
    renumbering.Change(ship.Researches, shipId);
    renumbering.Change(ship.ShipLayouts, shipId);
    for (const std::shared_ptr<ShipLayout>& layout : Each(ship.ShipLayouts)) renumbering.Change(*layout);
    for (const std::shared_ptr<Character>& character : Each(ship.Characters)) {
        character->OwnerShipId = shipId;
        character->GrowTo(character->Level);
        character->CurrentHp = character->Hp();
    }
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms))
        if (room->Design().ManufactureRate > 0) room->ManufactureStartDate = Core::Clock::UtcNow();
    BeginAtHome(ship);
}

// Every ship has them, also of nothing.
static void AddCurrencies(Player& player) {
    for (const CurrencyItem& currency : CurrencyItems) StackOf(player, currency.DesignId);
}

Player& AddPlayer(Realm& realm, const std::string& accountFile, int oldId) {
    std::shared_ptr<ORVUser> user;
    const std::shared_ptr<Ship> ship = ReadAccount(accountFile, user);
    user->Id = oldId ? oldId : realm.NextId();
    GiveTo(realm, *ship, user->Id, realm.NextId());
    user->CreationDate = user->UpdateDate = Core::Clock::UtcNow();
    user->AllianceId = {};  // nobody is born into a fleet
    user->AllianceMembership = AllianceMembership::None;
    // Whoever has not chosen a name shares it with others, and has a number behind it.
    user->UserNameSequence = user->Id - Constant::RESERVED_ID_LIMIT;
    user->UserName.Edit() += "#" + std::to_string(*user->UserNameSequence);
    Player& player = realm.AddPlayer(user, ship);
    AddCurrencies(player);
    return player;
}

Player& Welcome(Call& call, const std::string& accountFile) {
    constexpr size_t mostOfOneAddress = 10, most = 1000;
    constexpr double minutes = 60;
    static Turnstile door(mostOfOneAddress, most, minutes);
    door.Pass(call.Guest, "So many people have come in lately. Please try again in an hour.");
    return AddPlayer(call.Realm, accountFile);
}

void ForgetPassersBy(Realm& realm, Connections& connections) {
    constexpr double days = 30;
    constexpr size_t most = 50;  // at a time, since everybody waits
    const DateTime longAgo = Core::Clock::UtcNow().AddDays(-days);
    std::vector<int> gone;
    for (const auto& [id, player] : realm.Players()) {
        const ORVUser& user = player->User();
        const DateTime lastSeen = std::max({user.CreationDate, user.LastLoginDate, user.LastHeartBeatDate});
        const bool isPasserBy = !player->HasShip() && user.TenvoId.IsNullOrEmpty() && IsPerson(user);
        if (isPasserBy && lastSeen < longAgo && gone.size() < most) gone.push_back(id);
    }
    std::vector<Message*> said;  // nobody could tell whose words these are
    for (const auto& [id, line] : realm.ChatLines.All())
        if (std::ranges::binary_search(gone, line->UserId)) said.push_back(line.get());
    for (Message* line : said) realm.ChatLines.Remove(*line);
    for (const int id : gone) SignOutEverywhere(realm, id);
    realm.Commit();
    for (const int id : gone) {
        realm.RemovePlayer(id);
        connections.SignOut(id);  // a game of theirs may still be open
    }
}

// The looks that were chosen are not hidden below the clothes of somebody else.
static void TakeTheWheel(const Character& captain, Ship& ship) {
    Character& former = Found(ship.GetCaptainCharacter(), "Nobody stands at the wheel.");
    former.CharacterDesignId = captain.CharacterDesignId;
    former.CharacterName = captain.CharacterName;
    former.CharacterLookJson = captain.CharacterLookJson;
    former.Stars = captain.Stars;
    former.RefreshEquipmentCharacterLookJson({});
    ship.GetCharacterLayout(former.Id)->ItemLayouts.clear();
}

void MoveAboard(Player& player, const std::string& accountFile, const ShipDesign& hull) {
    std::shared_ptr<ORVUser> model;
    const std::shared_ptr<Ship> ship = ReadAccount(accountFile, model);
    TakeTheWheel(Found(player.Ship().GetCaptainCharacter(), "Your ship needs a captain."), *ship);
    const Race& people = Found(hull.CurrentRace(), "This ship has no home.");
    ship->OriginalRaceId = people.Id;
    ship->StarSystemId = people.StarSystemId.value_or(ship->StarSystemId);
    ship->CurrentPlanetId = people.StartingPlanetId.value_or(ship->CurrentPlanetId);
    ship->SetShipDesign(hull);
    for (const std::shared_ptr<ShipLayout>& layout : Each(ship->ShipLayouts)) layout->ShipDesignId = hull.Id;
    GiveTo(player.Realm(), *ship, player.Id(), player.Ship().Id);
    const int gift = player.Ship().TotalKorrin();  // to somebody without a ship
    ClearShip(player);
    player.User().CurrentShipDesignId = hull.Id;
    player.Begin(ship);
    AddCurrencies(player);
    StackOf(player, Constant::KORRIN_ITEM_DESIGN_ID).Quantity += gift;
    ship->Hp = ship->FullHp();
    ship->UpdateDate = Core::Clock::UtcNow();
}

}  // namespace LocalServer
