#pragma once
#include "LocalServer/Call.h"

// What players sell to each other.
namespace LocalServer {

// What things cost at least, in percent: on a day of sale of the shop's price, and at neighbours of the usual one.
inline constexpr int LowestSalePercent = 60, LowestNeighbourPercent = 100;
// Whether nobody could buy a thing, or make it out of what they bought, and gain something by selling it at this price.
bool IsWorth(const ItemDesign& design, int price);

// Players may be generous to each other, but nobody lives on accounts that they have made for it: only so much in a day
// goes to one captain because others pay too much, or ask too little.
void RequireFairDeal(Player& buyer, const Sale& sale, int quantity);
// For one of so many, if a player buys them all.
int HighestPrice(const ItemDesign& design, int quantity);

bool IsOffered(const Sale& sale);
// With who sells it.
std::shared_ptr<Sale> ShownToOthers(Realm& realm, const Sale& sale);
// Those of its last days of trade, the earliest first.
inline constexpr size_t PricesKept = 30;
std::vector<std::shared_ptr<History>> PricesOf(const Realm& realm, int itemDesignId);
// Somebody has paid for a part of an offer: its seller gets the money by mail, and whoever looks at the market hears
// of it. An offer of which nothing is left is gone.
void HandOver(Call& call, Sale& sale, int quantity);

}  // namespace LocalServer
