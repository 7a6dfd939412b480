#include "Orvane2/Texts/PackagedTexts.h"

#include <algorithm>
#include <filesystem>

#include "Core/Files.h"
#include "Orvane2/Texts/Translation.h"

namespace Orvane2::PackagedTexts {

static constexpr const char* Folder = "content/texts/";

static std::string language;  // of the table
static TextTable texts;

std::vector<std::string> Languages() {
    std::vector<std::string> languages;
    for (const auto& file : std::filesystem::directory_iterator(Folder)) languages.push_back(file.path().stem());
    std::ranges::sort(languages);
    return languages;
}

void ChangeLanguage(const std::string& newLanguage) {
    if (newLanguage == language) return;
    language = newLanguage;
    const std::optional<std::string> file = Core::TryReadFile(Folder + language + ".xml");
    texts = file ? TranslationContainer::LoadFromText(*file).Table() : TextTable();
}

const std::string* Find(std::string_view key) {
    const auto text = texts.find(key);
    return text == texts.end() ? nullptr : &text->second;
}

}  // namespace Orvane2::PackagedTexts
