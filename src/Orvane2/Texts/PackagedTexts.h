#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Orvane2 {

struct TextHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
using TextTable = std::unordered_map<std::string, std::string, TextHash, std::equal_to<>>;

// The texts that come with the game, in `content/texts/`: a file for each language, by its engine key. One is in force.
namespace PackagedTexts {

std::vector<std::string> Languages();
// A language without a file has no texts: English stays as it is.
void ChangeLanguage(const std::string& language);
const std::string& Language();
// Null where there is none for the key.
const std::string* Find(std::string_view key);
// Texts with words and gaps ("{0}"), each with its key first; the one with the most words comes first.
const std::vector<std::pair<const std::string*, const std::string*>>& WithGaps();
// Differs for each table.
int Fingerprint();

}  // namespace PackagedTexts

}  // namespace Orvane2
