#include "LocalServer/Routes.h"

namespace LocalServer {

Router AllRoutes(const std::string& assets, const std::string& portraits, bool hasExamples, Hall& hall) {
    Router router;
    ServeDesigns(router, assets + "/designs");
    ServeLogin(router, assets + "/accounts", hasExamples);
    ServeSession(router, hall);
    ServeChat(router);
    ServeMail(router);
    ServeBattles(router);
    ServeMissions(router);
    ServeTasks(router);
    ServeResearch(router);
    ServeGalaxy(router);
    ServeMarket(router);
    ServeLeaderboards(router);
    ServeLeagues(router);
    ServeFleets(router, assets + "/art");
    ServeItems(router);
    ServeUsers(router, portraits);
    ServeRooms(router);
    ServeShips(router, assets + "/accounts/newcomer.json");
    ServeShop(router);
    ServeCrew(router);
    ServeOrders(router);
    ServeFriends(router);
    ServeAccounts(router, assets + "/accounts/ashore.json", portraits);
    return router;
}

}  // namespace LocalServer
