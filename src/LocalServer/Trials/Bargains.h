#pragma once

// What captains who are played by a program do with their things.
namespace LocalServer {

class Sitting;

// Mends the modules of rooms, and puts others where there is a place for them.
void FitModules(Sitting& sitting);
// Uses up what is made for it.
void UseThings(Sitting& sitting);
// Better things out of what nobody wears.
void MakeThings(Sitting& sitting);
// Buys what crew and rooms lack where it is cheapest, and offers on the market what is left over.
void GoToMarket(Sitting& sitting);

}  // namespace LocalServer
