#pragma once
#include "LocalServer/Router.h"

namespace SharedModel {
struct LobbyUser;
}

namespace LocalServer {

// The hall where newcomers meet. Whoever has signed there stands in it, and all who listen hear of each of their steps.
class Lobby {
public:
    void Serve(Router& router);

    void Enter(Call& call, int userId, EngineVector3 place);
    void Walk(Call& call, int userId, EngineVector3 place);
    void Leave(Call& call, int userId);
    bool Has(int userId) const { return _places.contains(userId); }

private:
    void Tell(Call& call, int userId, WssMessageType what) const;
    std::shared_ptr<LobbyUser> VisitorOf(Realm& realm, int userId) const;

    std::map<int, EngineVector3> _places;
};

}  // namespace LocalServer
