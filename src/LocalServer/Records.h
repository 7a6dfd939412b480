#pragma once
#include "SharedModel/GameLogic/Command.h"
#include "SharedModel/Models/Account.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"

// What only the server keeps.
namespace LocalServer {

using namespace SharedModel;

// Who bears a token speaks for its player. The token is the sign-in's id and a secret, of which only the hash is kept.
struct SignIn : BaseModel {
    int UserId = 0;
    int DeviceId = 0;  // by which they came in; 0 for one from a list of accounts that nobody has chosen
    Text SecretHash;
    DateTime SignedInAt = Core::Clock::RecordTime();
    DateTime LastUsedAt = Core::Clock::RecordTime();  // while the server runs
    RECORD
};

// One person with all game accounts, known by an e-mail address.
struct Person : BaseModel {
    Text Email;  // in lower case
    Text PasswordHash;
    bool IsVerified = false;  // whether a code that was sent to the address has come back
    std::vector<int> UserIds;
    RECORD
};

// A battle from its beginning to its result; the id is that of its record. The ships as they stood at the beginning lie
// in a file of their own.
struct BattleBook : BaseModel {
    int UserId = 0;  // who attacks
    std::shared_ptr<SharedModel::Battle> Battle;
    OrderedMap<int, std::vector<Command>> Commands;  // of the players, by ship
    bool IsAccepted = false;           // and so it runs, by the server's clock; missions wait for their player
    std::set<int> LoadedUserIds;       // whose battle scene is ready, in an online battle
    std::set<int> AwaitedUserIds;      // the captains who have not heard of its end
    std::set<int> DoubledFor;          // the winners who had its spoils a second time
    bool IsFriendly = false;           // a duel for nothing: the captains have had enough that counted
    Text Answer;                       // to the end of the battle; the same however often it is asked for
    OrderedMap<int, int> RanksBefore;  // of the players, at its end
    // Of a mission's battle.
    int UserMissionId = 0;
    Text NodeId;

    bool IsOver() const { return !Answer.IsNull(); }
    RECORD
};

}  // namespace LocalServer
