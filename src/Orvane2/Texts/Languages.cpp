#include "Orvane2/Texts/Languages.h"

#include <algorithm>

#include "SharedModel/ModelServices.h"

namespace Orvane2 {

namespace {

struct Pair {
    std::string_view Key, Value;
};

struct Codes {
    std::string_view Server, Engine, File, Culture;
};

// clang-format off
constexpr Codes AllCodes[] = {
    {"af", "af", "af", "af-ZA"}, {"ar", "ar", "ar", "ar-SA"}, {"eu", "eu", "eu", "eu-ES"}, {"be", "be", "be", "be-BY"},
    {"bg", "bg", "bg", "bg-BG"}, {"ca", "ca", "ca", "ca-ES"}, {"zh-Hans", "zh-CHS", "zh-CN", "zh-CN"},
    {"zh-Hant", "zh-CHT", "zh-TW", "zh-TW"}, {"cs", "cs", "cs", "cs-CZ"}, {"da", "da", "da", "da-DK"},
    {"nl", "nl", "nl", "nl-NL"}, {"en", "en", "en", "en-US"}, {"et", "et", "et", "et-EE"}, {"fo", "fo", "fo", "fo-FO"},
    {"fi", "fi", "fi", "fi-FI"}, {"fr", "fr", "fr", "fr-FR"}, {"de", "de", "de", "de-DE"}, {"el", "el", "el", "el-GR"},
    {"he", "he", "he", "he-IL"}, {"hu", "hu", "hu", "hu-HU"}, {"is", "is", "is", "is-IS"}, {"id", "id", "id", "id-ID"},
    {"it", "it", "it", "it-IT"}, {"ja", "ja", "ja", "ja-JP"}, {"ko", "ko", "ko", "ko-KR"}, {"lv", "lv", "lv", "lv-LV"},
    {"lt", "lt", "lt", "lt-LT"}, {"no", "no", "no", "nn-NO"}, {"pl", "pl", "pl", "pl-PL"},
    {"pt", "pt", "pt-PT", "pt-BR"}, {"pt-PT", "pt", "pt-PT", "pt-PT"}, {"ro", "ro", "ro", "ro-RO"},
    {"ru", "ru", "ru", "ru-RU"}, {"sr", "sr", "sr", "sr-Cyrl-CS"}, {"sk", "sk", "sk", "sk-SK"},
    {"sl", "sl", "sl", "sl-SI"}, {"es", "es", "es-ES", "es-ES"}, {"es-ES", "es", "es-ES", "es-ES"},
    {"sv-SE", "sv", "sv-SE", "sv-SE"}, {"th", "th", "th", "th-TH"}, {"tr", "tr", "tr", "tr-TR"},
    {"uk", "uk", "uk", "uk-UA"}, {"vi", "vi", "vi", "vi-VN"}};

// By the server's keys, as players read them.
constexpr Pair ShownNames[] = {
    {"", "English"}, {"en", "English"}, {"zh-Hans", "Chinese(Simp.)"}, {"zh-Hant", "Chinese(Trad.)"}, {"ar", "Arabic"},
    {"af", "Afrikaans"}, {"cs", "Czech"}, {"nl", "Dutch"}, {"fr", "French"}, {"de", "German"}, {"id", "Indonesian"},
    {"it", "Italian"}, {"ja", "Japanese"}, {"ko", "Korean"}, {"pt", "Portuguese"}, {"pl", "Polish"}, {"ru", "Russian"},
    {"es", "Spanish"}, {"sv", "Swedish"}, {"th", "Thai"}, {"tr", "Turkish"}, {"vi", "Vietnamese"}};

// By the keys of the tables that may come with the game.
constexpr Pair SupportedLanguages[] = {
    {"", "English"}, {"af", "Afrikaans"}, {"ar", "Arabic"}, {"cs", "Czech"}, {"zh-CHS", "ChineseSimplified"},
    {"zh-CHT", "ChineseTraditional"}, {"nl", "Dutch"}, {"en", "English"}, {"fr", "French"}, {"de", "German"},
    {"id", "Indonesian"}, {"it", "Italian"}, {"ja", "Japanese"}, {"ko", "Korean"}, {"pt", "Portuguese"},
    {"pl", "Polish"}, {"ru", "Russian"}, {"es", "Spanish"}, {"sv", "Swedish"}, {"th", "Thai"}, {"tr", "Turkish"},
    {"vi", "Vietnamese"}};

constexpr Pair DeviceNames[] = {
    {"Afrikaans", "af"}, {"Arabic", "ar"}, {"Basque", "eu"}, {"Belarusian", "be"}, {"Bulgarian", "bg"},
    {"Catalan", "ca"}, {"Chinese", "zh-Hans"}, {"ChineseSimplified", "zh-Hans"}, {"ChineseTraditional", "zh-Hant"},
    {"Czech", "cs"}, {"Danish", "da"}, {"Dutch", "nl"}, {"English", "en"}, {"Estonian", "et"}, {"Faroese", "fo"},
    {"Finnish", "fi"}, {"French", "fr"}, {"German", "de"}, {"Greek", "el"}, {"Hebrew", "he"}, {"Hungarian", "hu"},
    {"Icelandic", "is"}, {"Indonesian", "id"}, {"Italian", "it"}, {"Japanese", "ja"}, {"Korean", "ko"},
    {"Latvian", "lv"}, {"Lithuanian", "lt"}, {"Norwegian", "no"}, {"Polish", "pl"}, {"Portuguese", "pt"},
    {"Romanian", "ro"}, {"Russian", "ru"}, {"SerboCroatian", "sr"}, {"Slovak", "sk"}, {"Slovenian", "sl"},
    {"Spanish", "es"}, {"Swedish", "sv"}, {"Thai", "th"}, {"Turkish", "tr"}, {"Ukrainian", "uk"},
    {"Vietnamese", "vi"}, {"Unknown", "en"}, {"", "en"}};
// clang-format on

template <class Row, size_t Count>
const Row* Find(const Row (&rows)[Count], std::string_view Row::* column, std::string_view key) {
    const Row* const row = std::ranges::find(rows, key, column);
    return row == std::end(rows) ? nullptr : row;
}

const Pair* SupportOf(std::string_view key) {
    return Find(SupportedLanguages, &Pair::Key, ConvertServerLanguageKeyToEngineLanguageKey(key));
}

}  // namespace

std::string ConvertServerLanguageKeyToEngineLanguageKey(std::string_view key) {
    const Codes* const codes = Find(AllCodes, &Codes::Server, key);
    return std::string(codes ? codes->Engine : "en");
}

std::string ConvertServerLanguageKeyToCrowdinLanguageKey(std::string_view key) {
    const Codes* const codes = Find(AllCodes, &Codes::Server, key);
    return std::string(codes ? codes->File : "en");
}

std::string ConvertServerLanguageKeyToLanguageName(std::string_view key) {
    const Pair* const language = SupportOf(key);
    return std::string(language ? language->Value : "English");
}

std::string GetSupportedEngineLanguage(std::string_view key) {
    return SupportOf(key) ? ConvertServerLanguageKeyToEngineLanguageKey(key) : "en";
}

std::string DeviceNameOfLocale(std::string_view locale) {
    const std::string_view name = locale.substr(0, locale.find_first_of(".@"));
    std::string culture(name);
    std::ranges::replace(culture, '_', '-');
    const Codes* codes = Find(AllCodes, &Codes::Culture, culture);
    if (!codes) codes = Find(AllCodes, &Codes::Server, name.substr(0, name.find('_')));
    const Pair* const device = codes ? Find(DeviceNames, &Pair::Value, codes->Server) : nullptr;
    return std::string(device ? device->Key : "Unknown");
}

std::string ConvertLanguageStringToServerLanguageKey(std::string_view deviceName) {
    const Pair* const language = Find(DeviceNames, &Pair::Key, deviceName);
    return GetSupportedServerLanguage(language ? language->Value : "en");
}

std::string GetSupportedServerLanguage(std::string_view key) { return std::string(SupportOf(key) ? key : "en"); }

// ---- Named, but read by nobody ----

std::string GetSupportedCountryCode(std::string_view key) {
    const Codes* const codes = SupportOf(key) ? Find(AllCodes, &Codes::Server, key) : nullptr;
    return std::string(codes ? codes->Culture : "en-US");
}

std::string GetLocalizedLanguageName(std::string_view key) {
    const Pair* const name = Find(ShownNames, &Pair::Key, key);
    return SharedModel::Translate(name ? name->Value : "English");
}

}  // namespace Orvane2
