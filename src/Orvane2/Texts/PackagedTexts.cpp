#include "Orvane2/Texts/PackagedTexts.h"

#include <algorithm>
#include <filesystem>

#include "Core/DecimalSign.h"
#include "Core/Files.h"
#include "Core/Strings.h"
#include "Engine/Text/Direction.h"
#include "Orvane2/Texts/Translation.h"

namespace Orvane2::PackagedTexts {

static constexpr const char* Folder = "content/texts/";

static std::string language;  // of the table
static TextTable texts;
static std::vector<std::pair<const std::string*, const std::string*>> withGaps;
static int fingerprint = 0;

static auto WordsOf(const std::string& key) {
    return std::ranges::count_if(key, [](char letter) { return std::isalpha(static_cast<unsigned char>(letter)); });
}

std::vector<std::string> Languages() {
    std::vector<std::string> languages;
    for (const auto& file : std::filesystem::directory_iterator(Folder)) languages.push_back(file.path().stem());
    std::ranges::sort(languages);
    return languages;
}

void ChangeLanguage(const std::string& newLanguage) {
    if (newLanguage == language) return;
    language = newLanguage;
    Engine::ReadsFromRight = language == "ar" || language == "fa" || language == "he" || language == "ur";
    const std::optional<std::string> file = Core::TryReadFile(Folder + language + ".xml");
    texts = file ? TranslationContainer::LoadFromText(*file).Table() : TextTable();
    fingerprint = Core::StableHash(language + file.value_or(""));
    const auto sign = [](std::string_view key, const char* otherwise) {
        const std::string* const text = Find(key);
        return text ? *text : otherwise;
    };
    Core::DecimalSign = sign("decimalSymbol", ".");
    Core::ThousandsSign = sign("thousandsSymbol", ",");
    withGaps.clear();
    for (const auto& [key, text] : texts)  // a single letter ("{0}s") would be found at the end of names
        if (key.find("{0}") != std::string::npos && WordsOf(key) > 1) withGaps.emplace_back(&key, &text);
    std::ranges::sort(withGaps, [](const auto& a, const auto& b) {
        return std::pair(WordsOf(*a.first), *a.first) > std::pair(WordsOf(*b.first), *b.first);
    });
}

const std::vector<std::pair<const std::string*, const std::string*>>& WithGaps() { return withGaps; }

const std::string& Language() { return language; }

int Fingerprint() { return fingerprint; }

const std::string* Find(std::string_view key) {
    const auto text = texts.find(key);
    return text == texts.end() ? nullptr : &text->second;
}

}  // namespace Orvane2::PackagedTexts
