/*
 * Times LoadWorld on content/designs, a path relative to the working directory.
 */
#include "SharedModel/World.h"

#include "Promise.h"
#include "SharedModel/Apis/DesignMessages.h"

PROMISE("the whole world loaded", "µs", 50000) {
    return Benchmarks::Microseconds([] { Benchmarks::Keep(SharedModel::LoadWorld("content/designs")); });
}
