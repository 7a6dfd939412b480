#include "SharedModel/Helpers/RandomHelper.h"

#include "Core/Random.h"
#include "SharedModel/Helpers/DateTimeHelper.h"

namespace SharedModel {

using Core::Random;

int RandomHelper::GetRandom(int count) { return count ? Random::Any().Next(count) : 0; }

int RandomHelper::GetRandomNumberWithinRange(int from, int to) {
    return from + static_cast<int>(Random::Any().NextDouble() * (static_cast<double>(to) - from + 1));
}

// ---- Named, but read by nobody ----

double RandomHelper::GetRandomDouble(double from, double to) { return from + (to - from) * Random::Any().NextDouble(); }

int64_t RandomHelper::NextInt64() { return static_cast<int64_t>(Random::Any().NextBits()); }

uint64_t RandomHelper::NextUInt64() {
    return static_cast<uint64_t>(DateTimeHelper::ToEpoch(Core::Clock::UtcNow())) * 1000 + Random::Any().Next(1000);
}

}  // namespace SharedModel
