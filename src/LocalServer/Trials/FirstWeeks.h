#pragma once
#include "LocalServer/Trials/Promises.h"

// Captains who begin anew build as players do, and fight whomever the server sends them. This is how fair it is.
namespace LocalServer {

using namespace SharedModel;

struct StepTally : FightTally {
    Text Name;
    double Seconds = 0, Dark = 0;  // that guns which could fire were without power
    RECORD
};

std::vector<StepTally> LiveFirstWeeks(int worlds, const std::string& assets);

}  // namespace LocalServer
