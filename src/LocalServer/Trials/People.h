#pragma once
#include "LocalServer/Trials/Promises.h"

// Dozens of people live on one server for weeks, each in their own way, and all that they do is asked for by their
// games.
namespace LocalServer {

struct PeopleOptions {
    int People = 40, Days = 60;
    int Seed = 0;  // of the one world that is wanted; 0 for several at once
};

PeopleReport LiveTogether(const PeopleOptions& options, const std::string& assets);

}  // namespace LocalServer
