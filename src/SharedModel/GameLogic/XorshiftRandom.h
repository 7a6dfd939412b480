#pragma once
#include <cstdint>

#include "Core/Errors.h"

namespace SharedModel {

// The only source of chance in a battle. Client and server repeat its numbers bit for bit; each call takes one step.
class XorshiftRandom {
public:
    explicit XorshiftRandom(uint32_t seed) : _state(seed ? seed : 1) {}

    uint32_t Next() {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return _state;
    }
    // From 0 to maxValue - 1.
    int Next(int maxValue) {
        if (maxValue <= 0) throw Core::ArgumentError("Max value must be positive");
        return static_cast<int>(Next() % static_cast<uint32_t>(maxValue));
    }
    int Next(int minValue, int maxValue) {
        if (maxValue < minValue) throw Core::ArgumentError("Min value must be less than or equal to max value");
        return minValue + Next(maxValue - minValue);
    }
    // From 0 to 1.
    double NextDouble() { return Next() / 4294967295.0; }

    uint32_t State() const { return _state; }

private:
    uint32_t _state;
};

}  // namespace SharedModel
