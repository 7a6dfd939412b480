#pragma once
#include <cstdint>
#include <string>

namespace SharedModel {

// Numbers as players read them.
struct NumberHelper {
    // "1.5k", "100k", "2.5 Million"; numbers up to 999 and negative ones stay as they are.
    static std::string ToFormattedString(int64_t number, bool useAcronym);
    static std::string ToFormattedString(int number, bool useAcronym) {
        return ToFormattedString(int64_t{number}, useAcronym);
    }
    static std::string ToFormattedString(double number, bool useAcronym);
    // "4.2k/95k".
    static std::string ToShareString(int64_t part, int64_t whole) {
        return ToFormattedString(part, true) + "/" + ToFormattedString(whole, true);
    }

    // ---- Named, but read by nobody ----
    // A for 1 and less, Z for 26 and more.
    static std::string ToAlphabetString(int number, bool isCaps);
    static std::string ToDistanceString(double kilometres);
};

}  // namespace SharedModel
