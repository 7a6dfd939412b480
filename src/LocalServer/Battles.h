#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/BattleShip.h"

// Battles are fought again here, from the ships as they stood at the beginning, the seed and the players' commands.
// What a client saw counts for nothing.
//
// A search only shows an opponent. Who attacks begins the battle, with both ships as they stand then; from that moment
// on it runs by the server's clock, and its captains can leave it and come back. When the time is over, it ends without
// them. A ship has one such battle at a time. Those of missions wait for their player, and no clock ends them.
namespace LocalServer {

class Call;
inline constexpr const char* StillInBattle = "You are still in a battle.";
inline constexpr size_t BattlesKept = 20;  // in the log of each player, and all attacks of the last week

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
void ForgetBattle(Realm& realm, BattleBook& book);

// Who looks for another opponent has let the last one go, and does not meet them again for a while.
void ForgetSearches(Player& attacker);
// Two captains who have not begun to fight.
OpenedBattle Search(Player& attacker, Player& defender);
OpenedBattle OpenDuel(Player& first, Player& second);
// At another time than now only where nobody was there to see it.
BattleDetails BeginAttack(Realm& realm, BattleBook& book, DateTime date = Core::Clock::UtcNow());
void BeginDuel(Realm& realm, BattleBook& book);

// The ships as they were kept: as records, and as the file that clients download.
BattleDetails DetailsOf(const Realm& realm, int battleId);
Text DetailsFileOf(const Realm& realm, int battleId);

// Who gives the orders: the attacker, and in a duel both.
std::set<int> CaptainsOf(const BattleBook& book);
// The battle of that id, in which the player takes part or even commands.
BattleBook& BattleOf(Realm& realm, int battleId, int userId);
BattleBook& BattleCommandedBy(Realm& realm, int battleId, int userId);
// The battle of whose end this captain has not heard: it may still run. Null where there is none.
BattleBook* OpenBattleOf(const Realm& realm, int userId);
bool IsFree(const Realm& realm, int userId);
// What a battle uses up is taken at its end, so nothing of it is sold or stored meanwhile.
void RequireFree(const Call& call);
// Whose ships fight at this moment, on either side.
std::set<int> PlayersInBattle(const Realm& realm);
// Whoever was attacked lately, or is busy. Neighbours fight anybody at any time, or a busy evening would leave
// newcomers the largest hulls.
bool IsLeftAlone(Player& captain, DateTime date, const std::set<int>& busy);

// For a handler, before it concludes a battle: others are heard while that is fought, and the handler is called anew.
void FightBetweenRequests(const Realm& realm, const BattleBook& book);
// Fights the battle to its end and hands out what it brought; later calls only give the same answer. It is made for one
// of the players.
FinalizeBattleResponse Conclude(Realm& realm, BattleBook& book, int userId);
// The spoils of a victory over another captain once more, but for trophies. False where none are left to have.
bool DoubleSpoils(Realm& realm, int battleId, Player& winner);
// Battles whose time ran out without their captains: those of whoever asks, or else one of somebody else.
void EndOverdueBattles(Call& call);

}  // namespace LocalServer
