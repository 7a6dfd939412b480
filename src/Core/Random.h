#pragma once
#include <cstdint>
#include <iterator>
#include <string>

namespace Core {

// Chance outside the battles. The same seed gives the same numbers on every machine.
class Random {
public:
    explicit Random(uint64_t seed) : _state(seed) {}
    // The generator for everything that nobody needs to repeat; it starts differently in each run.
    static Random& Any();

    // 0 to count - 1.
    int Next(int count) { return static_cast<int>(NextDouble() * count); }
    // `from` to `to` - 1.
    int Next(int from, int to) { return from + static_cast<int>(NextDouble() * (static_cast<double>(to) - from)); }
    template <class List>
    const auto& OneOf(const List& list) {  // which is not empty
        return list[static_cast<size_t>(Next(static_cast<int>(std::size(list))))];
    }
    // 0 to just below 1.
    double NextDouble() { return static_cast<double>(NextBits() >> 11) * 0x1p-53; }
    // SplitMix64: small, fast and good enough for anything but secrets.
    uint64_t NextBits() {
        uint64_t bits = _state += 0x9E3779B97F4A7C15;
        bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
        return bits ^ bits >> 31;
    }

private:
    uint64_t _state;
};

// A fresh id of 36 characters: "0f8fad5b-d9cb-469f-a165-70867728950e".
std::string NewGuid();

}  // namespace Core
