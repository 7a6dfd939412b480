#pragma once
#include "LocalServer/Router.h"

namespace LocalServer {

// What neighbours do on their own while somebody plays: they talk, answer, befriend, buy, lend and apply to fleets.
// Where a request leads there, it is a request of theirs, so that the rules are those of all players.
class NeighbourLife {
public:
    NeighbourLife(const Router& router, Realm& realm, Connections& connections, const std::string& assets);

    // Everything that is due by now around a player whose game has given a sign of life.
    void GoOnAround(int userId);
    // Where nobody has said anything for a while, one of them does. Who comes back finds the talk of the last day.
    void BreakSilence();

private:
    template <class Request>
    void Ask(const Player& neighbour, Request request);
    void Do(const Player& neighbour, const std::function<void(Call&)>& deed);
    void AcceptFriendship(Player& player);
    void Listen();
    void AnswerLines(const Player& player);
    void BuyFrom(const Player& player);
    void MeetInFleet(Player& player);
    bool IsOfPeople(int fleetId) const;
    void ReplaceAdmiral(int fleetId);
    void WelcomeTo(int fleetId, const Player& applicant);
    void ApplyTo(int fleetId);
    const Player* WhoWouldJoin(int fleetId) const;
    void LendTo(const Player& player, int fleetId);

    const Router& _router;
    Realm& _realm;
    Connections& _connections;
    std::vector<Text> _publicLines, _answers;
    std::set<std::string> _ownFleets;
    int _heard = 0;          // the last line of all talks that was looked at
    std::set<int> _talking;  // the users who may wait for an answer
};

}  // namespace LocalServer
