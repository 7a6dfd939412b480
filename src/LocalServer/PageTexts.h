#pragma once
#include <unordered_map>

#include "Engine/Net/Http.h"

namespace LocalServer {

// The texts of the game in one language, for pages that browsers show. The game takes English and translates it itself.
class PageTexts {
public:
    // In the language that the query or the browser asks for, from the folder's files; else in English.
    static const PageTexts& For(const Engine::HttpRequest& request, const std::string& folder);

    const std::string& Translate(const std::string& english) const;
    std::string Percent(double value) const;
    std::string Language = "en";  // as browsers call it

private:
    std::unordered_map<std::string, std::string> _texts;
};

}  // namespace LocalServer
