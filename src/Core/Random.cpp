#include "Core/Random.h"

#include <fmt/format.h>

#include <random>

namespace Core {

Random& Random::Any() {
    thread_local Random random(std::random_device{}() | uint64_t{std::random_device{}()} << 32);
    return random;
}

std::string NewGuid() {
    Random& random = Random::Any();
    const uint64_t high = (random.NextBits() & ~0xF000ull) | 0x4000;
    const uint64_t low = (random.NextBits() & ~0ull >> 2) | 1ull << 63;
    return fmt::format("{:08x}-{:04x}-{:04x}-{:04x}-{:012x}", high >> 32, high >> 16 & 0xFFFF, high & 0xFFFF, low >> 48,
                       low & 0xFFFFFFFFFFFF);
}

}  // namespace Core
