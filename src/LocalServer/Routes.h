#pragma once
#include "LocalServer/Hall.h"
#include "LocalServer/Router.h"

namespace LocalServer {

// A part of a list, for games that read it bit by bit.
template <class T>
std::vector<T> Page(std::vector<T> list, int skip, int take = 200) {
    const auto begin = list.begin() + std::clamp<int64_t>(skip, 0, std::ssize(list));
    return {begin, begin + std::clamp<int64_t>(take, 0, list.end() - begin)};
}

// An answer's own copy of a record.
template <class T>
std::shared_ptr<T> CopyOf(const T& record) {
    return std::make_shared<T>(record);
}

// Every family of messages has its handlers in one file of Routes/. The assets are the folder that the designs lie in;
// portraits are kept in another. With examples, whoever asks for one of the example accounts begins with it.
Router AllRoutes(const std::string& assets, const std::string& portraits, bool hasExamples, Hall& hall);

void ServeDesigns(Router& router, const std::string& folder);
// The folder of those that new players begin with.
void ServeLogin(Router& router, const std::string& accounts, bool hasExamples);
void ServeSession(Router& router, Hall& hall);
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
void ServeFleets(Router& router, const std::string& drawings);  // the folder with the flags
void ServeItems(Router& router);
void ServeUsers(Router& router, const std::string& portraits);
void RemoveStrayPortraits(const Realm& realm, const std::string& portraits);
void ServeRooms(Router& router);
void ServeShips(Router& router, const std::string& newcomer);
void ServeShop(Router& router);
void ServeCrew(Router& router);
void ServeOrders(Router& router);
void ServeFriends(Router& router);
void ServeAccounts(Router& router, const std::string& ashore, const std::string& portraits);

}  // namespace LocalServer
