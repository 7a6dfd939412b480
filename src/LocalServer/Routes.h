#pragma once
#include "LocalServer/Router.h"

namespace LocalServer {

// Every family of messages has its handlers in one file of Routes/. The assets are the folder that the designs lie in.
Router AllRoutes(const std::string& assets);

void ServeDesigns(Router& router, const std::string& folder);
void ServeLogin(Router& router, const std::string& newcomer);  // the file of the account that new players get
void ServeSession(Router& router);
void ServeChat(Router& router);
void ServeMail(Router& router);
void ServeBattles(Router& router);
void ServeMissions(Router& router);
void ServeTasks(Router& router);
void ServeResearch(Router& router);
void ServeGalaxy(Router& router);
void ServeMarket(Router& router);
void ServeLeaderboards(Router& router);
void ServeLeagues(Router& router);

}  // namespace LocalServer
