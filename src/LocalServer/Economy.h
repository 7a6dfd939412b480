#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/Models/ParseObjectExtension.h"

// Costs and rewards. Whoever cannot pay is refused, and nothing is taken.
namespace LocalServer {

// With korrin, it covers what gas and minerals lack.
void Pay(Player& player, const ParseObject& cost, bool useKorrin = false);
void PayKorrin(Player& player, int korrin);
void PayForTime(Player& player, double seconds);  // that need not be waited
// Gives what the ship has no room for.
ParseObject TakeAboard(Player& player, const ParseObject& reward);
// What does not fit waits in the mail. Gives whether everything found room.
bool Receive(Player& player, const ParseObject& reward);
// Everybody aboard gains the experience, but for those with these ids.
void Teach(Player& player, int xp, const std::set<int>& without = {});
// The stack of the design to which more may be added; made where there is none.
Item& StackOf(Player& player, int itemDesignId);
// Takes units that no room and no crew member uses.
void Take(Player& player, int itemDesignId, int count);
// An empty stack is gone, unless it is one that every ship has.
void TakeFrom(Player& player, Item& stack, int count);
Character& Hire(Player& player, const CharacterDesign& design);

// How many units each stack had.
using Stock = std::vector<std::pair<Item*, int>>;
Stock StockOf(Player& player);
void TouchDifferences(Player& player, const Stock& before);
// Runs an operation of the model, and touches the stacks that it changed.
template <class Operation>
auto Trade(Player& player, Operation operation) {
    const Stock before = StockOf(player);
    auto result = Granted(operation());
    TouchDifferences(player, before);
    return result;
}

// Runs a change of the rooms on board. Ammunition that has no room afterwards is sold for its price, and the hull is as
// strong as its plates: what it has mended until now does not count for those that come.
template <class Change>
auto Rearrange(Player& player, Change change) {
    Ship& ship = player.Ship();
    ship.UpdateShipHp();
    const int strength = ship.FullHp();
    const ParseObject before = ship.ActiveLayout()->PriceOfAmmo();
    auto result = change();
    if (ship.FullHp() != strength) player.Touch(ship).UpdateShipHp();
    Receive(player, before - ship.ActiveLayout()->PriceOfAmmo());
    return result;
}

}  // namespace LocalServer
