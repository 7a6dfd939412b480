#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/BattleShip.h"

// Battles are fought again here, from the ships as they stood at the beginning, the seed and the players' commands.
// What a client saw counts for nothing.
namespace LocalServer {

using BattleDetails = std::vector<std::shared_ptr<BattleShipDetail>>;

// A battle that begins now, with its ships as both sides get them.
struct OpenedBattle {
    BattleBook& Book;
    BattleDetails Details;

    void Announce(OfflineMatchMakingResponse& response) const {
        response.Battle = Book.Battle;
        response.BattleShipDetails = Details;
    }
};
// The two ships as they stand now.
BattleDetails MakeDetails(Player& attacker, Player& defender);
// The first of the ships belongs to who attacks.
OpenedBattle OpenBattle(Realm& realm, std::shared_ptr<Battle> battle, BattleDetails details);
// An ordinary battle of two ships, with what either side would win.
OpenedBattle OpenBattle(Player& attacker, Player& defender, BattleType type);
void ForgetBattle(Realm& realm, BattleBook& book);

// The ships as they were kept: as records, and as the file that clients download.
BattleDetails DetailsOf(const Realm& realm, int battleId);
Text DetailsFileOf(const Realm& realm, int battleId);

// The battle of that id, in which the player takes part.
BattleBook& BattleOf(Realm& realm, int battleId, int userId);

// Fights the battle to its end and hands out what it brought; later calls only give the same answer. It is made for one
// of the players.
FinalizeBattleResponse Conclude(Realm& realm, BattleBook& book, int userId);
// Battles that were accepted, but whose end nobody asked for.
void ConcludeAbandoned(Realm& realm, int userId);

}  // namespace LocalServer
