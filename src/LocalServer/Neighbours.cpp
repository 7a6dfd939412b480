#include "LocalServer/Neighbours.h"

#include "Core/Files.h"
#include "Core/Random.h"
#include "LocalServer/Chat.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Newcomers.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Settle.h"
#include "LocalServer/Speaker.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

namespace LocalServer {

// ---- What they are called and what they say ----

struct NamedFleet {
    Text Name, Description;
    RECORD
};
struct Village {
    std::vector<Text> Players;
    std::vector<NamedFleet> Fleets;
    std::vector<Text> PublicLines, FleetLines;
    RECORD
};

DESCRIBE(NamedFleet)
    MEMBERS(Name, Description)
END

DESCRIBE(Village)
    MEMBERS(Players, Fleets, PublicLines, FleetLines)
END

static int AnyBelow(int limit) { return Core::Random::Any().Next(limit); }

template <class T>
static const T& AnyOf(const std::vector<T>& list) {
    return list[static_cast<size_t>(AnyBelow(static_cast<int>(list.size())))];
}

// ---- Players ----

struct Rank {
    const char* Account;
    int LowestTrophy, HighestTrophy;
    bool IsGrown;  // the next hull after that of the account
};
// From the weakest to the strongest.
static constexpr Rank Ranks[] = {{"newcomer", 700, 1200, false},
                                 {"newcomer", 1000, 1900, true},
                                 {"captain", 1700, 3200, false},
                                 {"admiral", 3000, 5000, false}};

// Moves into the next hull, with every room as far along as it allows.
static void Grow(Player& player) {
    const SpeakerScope scope(player);
    Ship& ship = player.Ship();
    ship.UpgradeShipDesignId =
        Found(ShipDesign::GetUpgradeShipDesignFromShipDesignId(ship.ShipDesignId), "No hull follows.").Id;
    MoveIntoUpgrade(player);
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms)) {
        const RoomDesign* const next = room->Design().NextUpgradeRoomDesign();
        const bool fits = next && next->MinShipLevel <= ship.ShipLevel() && next->Rows == room->Design().Rows &&
                          next->Columns == room->Design().Columns;
        if (fits) player.Touch(*room).RoomDesignId = next->Id;
    }
    for (const std::shared_ptr<Character>& member : Each(ship.Characters)) player.Touch(*member).Level += 3;
}

// Somebody who is easily beaten, as everybody likes to be met by at first.
static void ForgetShields(Ship& ship) {
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms))
        if (room->RoomType() == RoomType::Shield) ship.RemoveRoomLayout(room->Id);
}

static void SendAnywhere(Ship& ship) {
    const Planet& planet = *AnyOf(Planet::AllDesignsList());
    ship.CurrentPlanetId = ship.FromPlanetId = planet.Id;
    ship.StarSystemId = ship.FromStarSystemId = ship.NextStarSystemId = planet.StarSystemId;
}

static void InvitePlayers(Realm& realm, const std::string& assets, const Village& village) {
    for (size_t i = 0; i < village.Players.size(); ++i) {
        const Rank& rank = Ranks[i % std::size(Ranks)];
        Player& player = AddPlayer(realm, assets + "/accounts/" + rank.Account + ".json");
        if (rank.IsGrown) Grow(player);
        if (i / std::size(Ranks) % 2) ForgetShields(player.Ship());
        ORVUser& user = player.User();
        user.UserName = village.Players[i];
        user.UserNameSequence = {};
        user.Trophy = rank.LowestTrophy + AnyBelow(rank.HighestTrophy - rank.LowestTrophy);
        user.HighestTrophy = user.Trophy + AnyBelow(200);
        user.PVPAttackWins = AnyBelow(user.Trophy / 20 + 1);
        user.PVPAttackLosses = AnyBelow(user.Trophy / 30 + 1);
        user.PVPDefenceWins = AnyBelow(user.Trophy / 40 + 1);
        user.PVPDefenceLosses = AnyBelow(user.Trophy / 30 + 1);
        SendAnywhere(player.Ship());
    }
}

// ---- Fleets ----

static void FoundFleets(Realm& realm, const Village& village) {
    std::vector<Player*> players;
    for (const auto& [id, player] : realm.Players()) players.push_back(player.get());
    size_t next = 0;
    for (const NamedFleet& named : village.Fleets) {
        auto fleet = std::make_shared<Alliance>();
        fleet->AllianceName = named.Name;
        fleet->AllianceDescription = named.Description;
        fleet->AllianceSpriteId = static_cast<int>(&named - village.Fleets.data()) + 1;
        fleet->MaxMemberCount = MostFleetMembers;
        const int fleetId = realm.Alliances.Add(fleet).Id;
        // Some stay on their own.
        const size_t members = players.size() / (village.Fleets.size() + 1);
        for (size_t i = 0; i < members; ++i, ++next) {
            ORVUser& user = players[next]->User();
            user.AllianceId = fleetId;
            user.AllianceMembership = i == 0   ? AllianceMembership::FleetAdmiral
                                      : i == 1 ? AllianceMembership::ViceAdmiral
                                               : AllianceMembership::Ensign;
            if (i < village.FleetLines.size())
                KeepLine(realm, ChannelNameHelper::AllianceChannelName(fleetId), user, village.FleetLines[i]);
        }
    }
}

static void Talk(Realm& realm, const Village& village) {
    auto speaker = realm.Players().begin();
    for (const Text& line : village.PublicLines)
        KeepLine(realm, ChannelNameHelper::RedisPublicChannel(), (speaker++)->second->User(), line);
}

// ---- The market ----

static constexpr size_t FewestOffers = 12;
static constexpr const char* Neighbour = "neighbour";

// What a neighbour asks for an item: something near its usual price.
static int AnyPrice(const ItemDesign& design) { return std::max(design.MarketPrice * (80 + AnyBelow(60)) / 100, 1); }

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
    size_t offers = 0;
    for (const auto& [id, sale] : realm.Sales.All()) {
        const bool isOpen = sale->ExpiryDate() > now;
        offers += isOpen;
        const Player* const seller = isOpen ? nullptr : realm.FindPlayerOfShip(sale->SellerShipId);
        if (!isOpen && (!seller || seller->User().Notes == Neighbour)) stale.push_back(sale.get());
    }
    for (Sale* sale : stale) realm.Sales.Remove(*sale);

    std::vector<Player*> sellers;
    for (const auto& [id, player] : realm.Players())
        if (player->User().Notes == Neighbour) sellers.push_back(player.get());
    const std::vector<const ItemDesign*> designs = Tradables();
    for (; offers < FewestOffers && !sellers.empty() && !designs.empty(); ++offers) {
        const ItemDesign& design = *AnyOf(designs);
        Player& seller = *AnyOf(sellers);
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

void InviteNeighbours(Realm& realm, const std::string& assets) {
    const auto village = Core::FromJson<Village>(Core::ReadFile(assets + "/neighbours.json"));
    InvitePlayers(realm, assets, *village);
    FoundFleets(realm, *village);
    for (const auto& [id, player] : realm.Players()) {
        player->User().Notes = Neighbour;
        EnterAny(*player);
    }
    Talk(realm, *village);
    RememberPrices(realm);
    FillMarket(realm);
    for (const char* const account : {"cellar", "pirate"})
        AddFixedAccount(realm, assets + "/accounts/" + account + ".json");
    realm.Commit();
}

}  // namespace LocalServer
