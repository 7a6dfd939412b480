#pragma once
#include <map>

#include "LocalServer/Connections.h"
#include "SharedModel/Models/User/LobbyUser.h"

namespace LocalServer {

using namespace SharedModel;

// The lobby: whoever has signed there stands in it, and all who listen to its channel hear of each other. Many walk at
// once, so the steps of a tenth of a second are told in one push.
class Hall {
public:
    explicit Hall(const Connections& connections) : _connections(connections) {}
    std::map<int, EngineVector3> Places;  // by the ids of the users

    void TellSoon(const std::shared_ptr<LobbyUser>& step);
    void Leave(int userId) { Places.erase(userId), _steps.erase(userId); }

private:
    void TellSteps();

    const Connections& _connections;
    std::map<int, std::shared_ptr<LobbyUser>> _steps;  // the last one of each, of which nobody has heard
    bool _isTelling = false;
};

}  // namespace LocalServer
