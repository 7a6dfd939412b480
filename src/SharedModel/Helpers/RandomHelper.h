#pragma once
#include <cstdint>

namespace SharedModel {

// Chance outside the battles.
struct RandomHelper {
    static int GetRandom(int count);                          // 0 to count - 1
    static int GetRandomNumberWithinRange(int from, int to);  // both included

    // ---- Named, but read by nobody ----
    static double GetRandomDouble(double from, double to);
    static int64_t NextInt64();
    static uint64_t NextUInt64();  // rises with time, for ids
};

}  // namespace SharedModel
