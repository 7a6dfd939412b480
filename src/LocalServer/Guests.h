#pragma once
#include "LocalServer/Lobby.h"

namespace LocalServer {

// Neighbours drop in at the lobby while somebody is there: they come, stroll, say a line and go.
class Guests {
public:
    Guests(Lobby& lobby, const std::string& assets);
    void LiveOn(Call& call);  // every second

private:
    struct Guest {
        int UserId;
        DateTime NextDeed, End;
        bool IsLeaving = false;
    };
    void Invite(Call& call);
    void Act(Call& call, Guest& guest);
    void Talk(Call& call, const Guest& guest);

    Lobby& _lobby;
    std::vector<Text> _lines;
    size_t _nextLine = 0;
    std::vector<Guest> _guests;
    DateTime _nextArrival;
};

}  // namespace LocalServer
