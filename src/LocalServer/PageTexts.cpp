#include "LocalServer/PageTexts.h"

#include <algorithm>

#include "Core/Files.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "Core/Xml.h"
#include "LocalServer/Query.h"
#include "SharedModel/Models/Translation.h"

namespace LocalServer {

// The wanted ones, the best first: what the game says, then "de-DE,de;q=0.9,en;q=0.8". Browsers sort theirs.
static std::vector<std::string> LanguagesOf(const Engine::HttpRequest& request) {
    const size_t mark = std::min(request.Url.find('?'), request.Url.size());
    std::string wanted = QueryValue(request.Url.substr(mark == request.Url.size() ? mark : mark + 1), "language");
    for (const auto& [name, value] : request.Headers)
        if (Core::EqualsIgnoreCase(name, "Accept-Language")) wanted += "," + value;
    std::vector<std::string> languages;
    for (std::string_view one : Core::SplitKeepEmpty(wanted, ',')) {
        one.remove_prefix(std::min(one.find_first_not_of(' '), one.size()));
        const auto end = std::ranges::find_if_not(one, [](unsigned char letter) { return std::isalpha(letter); });
        if (end != one.begin()) languages.push_back(Core::Lower({one.begin(), end}));
    }
    return languages;
}

const PageTexts& PageTexts::For(const Engine::HttpRequest& request, const std::string& folder) {
    static std::unordered_map<std::string, PageTexts> known;
    static const PageTexts english;
    for (const std::string& language : LanguagesOf(request)) {
        if (const auto texts = known.find(language); texts != known.end()) return texts->second;
        const std::optional<std::string> file = Core::TryReadFile(folder + "/" + language + ".xml");
        if (!file) continue;
        PageTexts& texts = known[language];
        texts.Language = language;
        for (const auto& entry : Core::ListFromXml<SharedModel::Translation>(*file, "Translations", "Translation"))
            texts._texts[entry->SentenceKey.Value()] = entry->TranslatedValue.Value();
        return texts;
    }
    return english;
}

const std::string& PageTexts::Translate(const std::string& english) const {
    const auto text = _texts.find(english);
    return text == _texts.end() || text->second.empty() ? english : text->second;
}

std::string PageTexts::Percent(double value) const {
    const auto sign = _texts.find("decimalSymbol");
    return Core::ReplaceAll(Core::FormatNumber(value, "0.00"), ".", sign == _texts.end() ? "." : sign->second) + " %";
}

}  // namespace LocalServer
