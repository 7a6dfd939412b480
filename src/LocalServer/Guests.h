#pragma once
#include "LocalServer/Router.h"

namespace LocalServer {

// Neighbours drop in at the lobby while somebody is there: they come, stroll, say a line and go.
class Guests {
public:
    Guests(const Router& router, Realm& realm, Connections& connections, const std::string& assets);
    void GoOn();  // every second

private:
    struct Guest {
        int UserId = 0;
        int Looks = 0;  // the design of their captain
        DateTime NextDeed, End;
        bool IsLeaving = false;
    };
    template <class Request>
    void Ask(const Guest& guest, Request request);
    void Invite();
    void Act(Guest& guest);
    const Text& NextLine() const;
    bool HaveAllSigned() const;  // who listens

    const Router& _router;
    Realm& _realm;
    Connections& _connections;
    std::vector<Text> _lines;
    std::vector<Guest> _guests;
    DateTime _nextArrival, _nextTalk;
};

}  // namespace LocalServer
