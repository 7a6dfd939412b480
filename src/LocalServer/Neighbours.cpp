#include "LocalServer/Neighbours.h"

#include <ranges>

#include "Core/Files.h"
#include "Core/Random.h"
#include "LocalServer/Chat.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Market.h"
#include "LocalServer/Newcomers.h"
#include "LocalServer/Opponents.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Ranking.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Designs/FactionDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/ItemTypes.h"

namespace LocalServer {

// ---- What they are called and what they say ----

struct Village {
    std::vector<Text> Players;
    std::vector<NamedFleet> Fleets;
    std::vector<Text> FleetLines;
    RECORD
};

DESCRIBE(NamedFleet)
    MEMBERS(Name, Description, MinTrophyRequired, RequiresApproval)
END

DESCRIBE(Village)
    MEMBERS(Players, Fleets, FleetLines)
END

static int AnyBelow(int limit) { return Core::Random::Any().Next(limit); }

// ---- Players ----

static constexpr const char* Neighbour = "neighbour";

bool IsNeighbour(const ORVUser& user) { return user.Notes == Neighbour; }
bool IsPerson(const ORVUser& user) { return user.UserType != UserType::Mission && !IsNeighbour(user); }

static Player* FindNeighbour(const Realm& realm, const Text& name) {
    for (const auto& [id, player] : realm.Players())
        if (IsNeighbour(player->User()) && player->User().UserName == name) return player.get();
    return nullptr;
}

// Some lie at the home ports, where newcomers meet them, and the others anywhere.
static void Moor(Ship& ship, size_t number) {
    const std::vector<const FactionDesign*>& peoples = FactionDesign::AllDesignsList();
    const size_t berth = number % (2 * peoples.size() + 1);
    const Planet* const port = berth < peoples.size() ? Planet::FindById(peoples[berth]->StartingPlanetId) : nullptr;
    const Planet& planet = port ? *port : *Core::Random::Any().OneOf(Planet::AllDesignsList());
    ship.CurrentPlanetId = ship.FromPlanetId = planet.Id;
    ship.StarSystemId = ship.FromStarSystemId = ship.NextStarSystemId = planet.StarSystemId;
}

static Player& Invite(Realm& realm, const std::string& assets, const Text& name, int trophies) {
    Player& player = AddPlayer(realm, assets + "/accounts/newcomer.json");
    ORVUser& user = player.User();
    user.Notes = Neighbour;
    user.UserName = name;
    user.UserNameSequence = {};
    user.PVPAttackWins = AnyBelow(trophies / 20 + 1);
    user.PVPAttackLosses = AnyBelow(trophies / 30 + 1);
    user.PVPDefenceWins = AnyBelow(trophies / 40 + 1);
    user.PVPDefenceLosses = AnyBelow(trophies / 30 + 1);
    return player;
}

// Each plan stands once on each hull, and the names that are left go to the two smallest, where most players are. Who
// has made more of a plan has more trophies, and is as good as they tell.
static void InvitePlayers(Realm& realm, const std::string& assets, const Village& village, const Opponents& opponents) {
    const size_t hulls = opponents.Hulls.size(), plans = opponents.Plans.size(), once = hulls * plans;
    for (size_t i = 0; i < village.Players.size(); ++i) {
        const size_t round = i / once, hullsOfRound = round ? 2 : hulls;
        const size_t hullNumber = i % once % hullsOfRound, planNumber = i % once / hullsOfRound % plans;
        const OpponentHull& hull = opponents.Hulls[hullNumber];
        const OpponentPlan& plan = opponents.Plans[planNumber];
        const int grades = static_cast<int>(opponents.Grades.size()) - hull.WeakestGrade;
        const int turn = static_cast<int>(5 * planNumber + hullNumber + 3 * round) % grades;  // each is as frequent
        const int grade = std::max(hull.WeakestGrade + turn, plan.WeakestGrade);
        const int step = (hull.HighestTrophy - hull.LowestTrophy) / grades;
        const int trophies = hull.LowestTrophy + (grade - hull.WeakestGrade) * step + AnyBelow(step);
        Player* const known = FindNeighbour(realm, village.Players[i]);
        Player& player = known ? *known : Invite(realm, assets, village.Players[i], trophies);
        Moor(player.Touch(player.Ship()), i);
        player.User().Trophy = player.User().FairTrophy = trophies;
        player.User().HighestTrophy = std::max(player.User().HighestTrophy, trophies);
        Outfit(player, opponents, plan, hull, opponents.Grades[static_cast<size_t>(grade)]);
        EnterAny(player);
    }
}

// Whoever has won many trophies with a small hull, from others with such a one, does not meet the largest for that.
static void LimitToHulls(Realm& realm, const Opponents& opponents) {
    const auto levelOf = [](int shipDesignId) { return OrBlank(ShipDesign::FindById(shipDesignId)).ShipLevel; };
    for (const auto& [id, player] : realm.Players()) {
        if (!IsPerson(player->User())) continue;
        const int level = levelOf(player->User().CurrentShipDesignId.value_or(0));
        for (const OpponentHull& hull : opponents.Hulls)
            if (levelOf(hull.ShipDesignId) == level && player->User().FairTrophy > hull.HighestTrophy)
                player->Touch(player->User()).FairTrophy = hull.HighestTrophy;
    }
}

// Nobody says everything at once.
static DateTime DuringLastDay(size_t line, size_t lines) {
    return Core::Clock::UtcNow().AddHours(24.0 * (static_cast<double>(line) / static_cast<double>(lines) - 1));
}

// ---- Fleets ----

// Each has strong and weak members, as far as it lets them in: whoever joins fights none of them, and needs equals
// elsewhere.
static void FoundFleets(Realm& realm, const Village& village) {
    const size_t members = realm.Players().size() / (village.Fleets.size() + 1);  // some stay on their own
    for (const NamedFleet& named : village.Fleets | std::views::reverse) {        // the last ones ask for most trophies
        auto fleet = std::make_shared<Alliance>();
        fleet->AllianceName = named.Name;
        fleet->AllianceDescription = named.Description;
        fleet->MinTrophyRequired = named.MinTrophyRequired;
        fleet->RequiresApproval = named.RequiresApproval;
        fleet->AllianceSpriteId = static_cast<int>(&named - village.Fleets.data()) + 1;
        fleet->MaxMemberCount = MostFleetMembers;
        const int fleetId = realm.Alliances.Add(fleet).Id;
        size_t joined = 0;
        for (const auto& [id, player] : realm.Players()) {
            ORVUser& user = player->User();
            if (joined == members) break;
            if (user.AllianceId || user.Trophy < named.MinTrophyRequired) continue;
            user.AllianceId = fleetId;
            user.AllianceMembership = joined == 0   ? AllianceMembership::FleetAdmiral
                                      : joined == 1 ? AllianceMembership::ViceAdmiral
                                                    : AllianceMembership::Ensign;
            if (joined < village.FleetLines.size())
                KeepLine(realm, ChannelNameHelper::AllianceChannelName(fleetId), user, village.FleetLines[joined])
                    .MessageDate = DuringLastDay(joined, village.FleetLines.size());
            ++joined;
        }
    }
}

// ---- The market ----

// What a neighbour asks for an item: its usual price, or a little more.
static int AnyPrice(const ItemDesign& design) {
    return std::max(design.MarketPrice * (LowestNeighbourPercent + AnyBelow(40)) / 100, 1);
}

static std::vector<const ItemDesign*> Tradables() {
    std::vector<const ItemDesign*> designs;
    for (const ItemDesign* design : ItemDesign::AllDesignsList())
        if (design->Flags & static_cast<int>(ItemDesignFlagType::AllowTrading) && design->MarketPrice > 0)
            designs.push_back(design);
    return designs;
}

void FillMarket(Realm& realm) {
    const DateTime now = Core::Clock::UtcNow();
    std::vector<Sale*> stale;
    size_t offers = 0;  // of neighbours: what people ask for their things may be more than anybody pays
    for (const auto& [id, sale] : realm.Sales.All()) {
        const Player* const seller = realm.FindPlayerOfShip(sale->SellerShipId);
        if (seller && !IsNeighbour(seller->User())) continue;
        if (sale->ExpiryDate() > now) ++offers;
        else stale.push_back(sale.get());
    }
    for (Sale* sale : stale) realm.Sales.Remove(*sale);

    std::vector<Player*> sellers;
    for (const auto& [id, player] : realm.Players())
        if (IsNeighbour(player->User())) sellers.push_back(player.get());
    const std::vector<const ItemDesign*> designs = Tradables();
    for (; offers < FewestOffers && !sellers.empty() && !designs.empty(); ++offers) {
        const ItemDesign& design = *Core::Random::Any().OneOf(designs);
        Player& seller = *Core::Random::Any().OneOf(sellers);
        auto sale = std::make_shared<Sale>();
        sale->SaleStatus = SaleStatus::Listed;
        sale->ItemDesignId = design.Id;
        sale->Quantity = design.ItemType == ItemType::Equipment ? 1 : 1 + AnyBelow(5);
        sale->KorrinValue = sale->CurrencyValue = AnyPrice(design);
        sale->CurrencyType = CurrencyType::Korrin;
        sale->ListedAt = now.AddMinutes(-AnyBelow(600));
        sale->SellerShipId = seller.Hull().Id;
        sale->SellerShipName = seller.Hull().ShipName();
        realm.Sales.Add(sale);
    }
}

static void RememberPrices(Realm& realm) {
    constexpr int days = 7;
    for (const ItemDesign* design : Tradables())
        for (int day = days; day > 0; --day) {
            auto point = std::make_shared<History>();
            point->HistoryType = HistoryType::ItemPrices;
            point->Argument = design->Id;
            point->Value = AnyPrice(*design);
            point->Date = Core::Clock::UtcNow().Date().AddDays(-day);
            realm.Histories.Add(point);
        }
}

// No game is here yet to be told. Changes that went on waiting for it would keep it from hearing of any later ones.
static void SaveUntold(Realm& realm) {
    for (Player* player : realm.Commit()) player->TakeChanges();
}

// Those of the designs come back with the neighbours.
static bool ReplaceLostPlayers(Realm& realm, const std::string& assets) {
    for (const int id : realm.LostPlayers())
        if (id > Constant::RESERVED_ID_LIMIT) AddPlayer(realm, assets + "/accounts/newcomer.json", id);
    SaveUntold(realm);
    return !realm.LostPlayers().empty();
}

void InviteNeighbours(Realm& realm, const std::string& assets) {
    const std::string rules = "2";  // raised when they are made in another way, so that old worlds get them anew, too
    std::vector<std::string> accounts;
    std::string sources =
        rules + Core::ReadFile(assets + "/opponents.json") + Core::ReadFile(assets + "/neighbours.json");
    for (const char* const account : {"cellar", "pirate", "practice"})
        sources += Core::ReadFile(accounts.emplace_back(assets + "/accounts/" + account + ".json"));
    if (!ReplaceLostPlayers(realm, assets) && realm.ReadOne(0, Opponents::Type(), 0) == sources) return;

    const bool isNew = realm.Players().empty();
    const auto village = Core::FromJson<Village>(Core::ReadFile(assets + "/neighbours.json"));
    const auto opponents = Opponents::Read(assets);
    InvitePlayers(realm, assets, *village, *opponents);
    LimitToHulls(realm, *opponents);
    if (isNew) {
        FoundFleets(realm, *village);
        RememberPrices(realm);
        RememberMonths(realm);
        FillMarket(realm);
    }
    for (const std::string& account : accounts) AddFixedAccount(realm, account);
    realm.Note(0, Opponents::Type(), 0, [sources] { return sources; });
    SaveUntold(realm);
}

}  // namespace LocalServer
