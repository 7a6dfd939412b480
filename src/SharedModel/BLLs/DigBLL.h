#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct ORVTask;
struct Ship;

// Construction drones that dig on a planet. Until they are home, they build nothing.
struct DigBLL {
    static std::vector<std::shared_ptr<ORVTask>> Digs(const Ship& ship);
    static DateTime EndOf(const ORVTask& dig);
    static bool IsOver(const ORVTask& dig);
};

}  // namespace SharedModel
