#include "SharedModel/Helpers/StringExtension.h"

#include "Core/Log.h"
#include "Core/Strings.h"

namespace SharedModel {

std::string StringExtension::SeparateWordsByCapitals(std::string_view text) {
    std::string words;
    for (const char letter : text) {
        if (letter != Core::LowerChar(letter) && !words.empty()) words += ' ';
        words += letter;
    }
    return words;
}

std::string StringExtension::ConvertToRoman(int number) {
    if (number < 1 || number > 3999) {
        Core::LogError("ConvertToRoman: number out of range (1-3999).");
        return "Invalid";
    }
    static constexpr std::pair<int, std::string_view> numerals[] = {
        {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
        {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
    std::string roman;
    for (const auto& [value, numeral] : numerals)
        for (; number >= value; number -= value) roman += numeral;
    return roman;
}

}  // namespace SharedModel
