#pragma once
#include <cstdint>
#include <string>

namespace Engine {

// Half a second of silence, as a file.
inline std::string Silence() {
    const auto number = [](uint32_t value, int bytes) {
        return std::string(reinterpret_cast<const char*>(&value), static_cast<size_t>(bytes));
    };
    const std::string samples(8000, '\0');
    return "RIFF" + number(36 + 8000, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) + number(8000, 4) +
           number(16000, 4) + number(2, 2) + number(16, 2) + "data" + number(8000, 4) + samples;
}

}  // namespace Engine
