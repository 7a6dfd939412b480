#pragma once
#include <string>
#include <string_view>

// How languages are called: by the server ("zh-Hans"), by the tables of texts that come with the game ("zh-CHS"), by
// the files of translations ("zh-CN"), by devices ("ChineseSimplified") and by players.
namespace Orvane2 {

// Each takes the server's key, unless it says otherwise, and gives English for one that it does not know.
std::string ConvertServerLanguageKeyToEngineLanguageKey(std::string_view key);
std::string ConvertServerLanguageKeyToCrowdinLanguageKey(std::string_view key);  // of the files
std::string ConvertServerLanguageKeyToLanguageName(std::string_view key);
std::string ConvertLanguageStringToServerLanguageKey(std::string_view deviceName);
// Only languages for which the game may have texts.
std::string GetSupportedEngineLanguage(std::string_view key);
std::string GetSupportedServerLanguage(std::string_view key);

// The name that devices give the language of a locale, as "German" for "de_DE.UTF-8".
std::string DeviceNameOfLocale(std::string_view locale);

// ---- Named, but read by nobody ----
std::string GetSupportedCountryCode(std::string_view key);   // as "de-DE"
std::string GetLocalizedLanguageName(std::string_view key);  // in the language of the player

}  // namespace Orvane2
