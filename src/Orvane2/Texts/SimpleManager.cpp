#include "Orvane2/Texts/SimpleManager.h"

#include <pugixml.hpp>

#include <filesystem>
#include <sstream>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "Engine/Workers.h"
#include "SharedModel/ModelServices.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using SharedModel::Translate;

std::string SimpleManager::dataRootPath, SimpleManager::dataServerPath;

// ---- Copies on the device ----

void SimpleManager::ResetDirectoryPaths(bool isAnew) {
    if (dataRootPath.empty() || isAnew) dataRootPath = TenvoEngine::SaveManager::persistentDataPath() + "/Data";
    if (dataServerPath.empty() || isAnew) dataServerPath = dataRootPath + "/Prod1";
}

static std::string PathOf(const std::string& fileName) {
    return SimpleManager::GetDataServerPath() + "/" + fileName + ".txt";
}

void SimpleManager::SaveXml(const std::string& fileName, const std::string& text) {
    try {
        Core::WriteFile(PathOf(fileName), text);
    } catch (const std::exception& error) {
        Core::LogError(std::string("Failed to save XML file. ") + error.what());
    }
}

Engine::Operation<Core::Text> SimpleManager::LoadXML(std::string fileName) {
    const auto text = co_await Engine::Workers::Compute<std::string>([path = PathOf(fileName)]() -> std::string {
        return std::filesystem::exists(path) ? Core::ReadFile(path) : "";
    });
    co_return text ? Core::Text(*text) : Core::Text(nullptr);
}

// ---- Documents ----

static void Walk(const pugi::xml_node& node, const std::function<bool(const pugi::xml_node&)>& visit) {
    for (const pugi::xml_node& child : node.children())
        if (visit(child)) Walk(child, visit);
}

static void Read(pugi::xml_document& document, const std::string& text) {
    const pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) throw Core::FormatError(std::string("The XML text is damaged: ") + result.description());
}

// What the server tells instead of an answer; only on elements of a name, if there is one.
static std::string ErrorMessageIn(const pugi::xml_document& document, const std::string& name = "") {
    std::string message;
    Walk(document, [&](const pugi::xml_node& node) {
        if (const auto told = node.attribute("errorMessage"); told && (name.empty() || name == node.name()))
            message = told.value();
        return true;
    });
    return message;
}

Engine::Operation<SimpleManager::Outcome> SimpleManager::ReadXML(ORVWebRequest record, std::string headerName,
                                                                 std::string contentName,
                                                                 std::function<void(const std::string&)> parse,
                                                                 bool isSaved) {
    const auto message = co_await Engine::Workers::Compute<std::string>([=] {
        pugi::xml_document document;
        Read(document, record.xmlText);
        std::string error = ErrorMessageIn(document, headerName);
        if (!error.empty()) return error;
        bool isFound = false;
        Walk(document, [&](const pugi::xml_node& node) {
            if (node.name() != contentName) return true;
            std::ostringstream element;
            node.print(element, "", pugi::format_raw);
            parse(element.str());
            isFound = true;
            return false;
        });
        if (!isFound) throw Core::FormatError("The XML text holds no " + contentName);
        return error;
    });
    if (!message) co_return Outcome{Translate("An XML Parse error has occurred. Please try again.")};
    if (!message->empty()) co_return Outcome{*message};
    if (isSaved) SaveXml(contentName, record.xmlText);
    co_return Outcome{"Success", true};
}

Engine::Operation<int> SimpleManager::GetDesignTableVersionOnDisk(std::string fileName, std::string tableName) {
    const Core::Text text = co_await LoadXML(fileName);
    if (text.IsNullOrEmpty()) co_return 0;
    int version = 0;
    try {
        pugi::xml_document document;
        Read(document, text.Value());
        const pugi::xml_node table =
            document.find_node([&](const pugi::xml_node& node) { return node.name() == tableName; });
        version = Core::TryParseInt(table.attribute("version").value()).value_or(0);
    } catch (const Core::FormatError& error) {
        Core::LogError("Failed GetDesignTableVersionOnDisk for " + fileName + ": " + error.what());
    }
    co_return version;
}

// ---- Requests ----

Engine::Operation<ORVWebRequest> SimpleManager::ServerRequestRoutine(std::string requestName,
                                                                     Engine::HttpRequest request, bool retries) {
    constexpr int mostRetries = 3;
    constexpr double patience = 60;  // for the later attempts
    for (;;) {
        const Engine::HttpResponse response = co_await Engine::Send(request);
        ORVWebRequest record{request.Url, response.Body, response.Error, response.Status, response.IsSuccess()};
        if (record.isSuccess) {
            finaliseBattleRetries = 0;
            try {
                pugi::xml_document document;
                Read(document, response.Body);
                record.error = ErrorMessageIn(document);
            } catch (const Core::FormatError&) {
                record.error = Translate("An error has occurred during XML parsing.");
            }
            co_return record;
        }
        const bool isConnectionError = response.Status == 0;
        if (isConnectionError && retries && finaliseBattleRetries < mostRetries) {
            ++finaliseBattleRetries;
            request.TimeOut = patience;
            continue;
        }
        Core::LogError("(" + requestName + ") \n\nError: " + response.Error + " \n\nData: " + response.Body);
        if (isConnectionError) finaliseBattleRetries = 0;
        co_return record;
    }
}

// ---- Named, but read by nobody ----

Engine::HttpRequest SimpleManager::NewPostForm(std::string url) {
    return {.Method = "POST", .Url = std::move(url), .Headers = {{"Content-Type", "text/xml; charset=utf-8"}}};
}

std::string SimpleManager::StringToBinary(std::string_view text) {
    std::string digits;
    for (const char16_t unit : Core::ToUtf16(text)) {
        int width = 8;
        while (unit >> width) ++width;
        while (width--) digits += unit >> width & 1 ? '1' : '0';
    }
    if (digits.size() % 8) Core::LogError("Something is wrong.");
    return digits;
}

std::string SimpleManager::BinaryToString(std::string_view digits) {
    if (digits.size() % 8) throw Core::FormatError("The digits are no whole groups of eight.");
    std::string text;
    for (size_t i = 0; i < digits.size(); i += 8) {
        int byte = 0;
        for (const char digit : digits.substr(i, 8)) byte = byte * 2 + (digit == '1');
        text += byte < 128 ? static_cast<char>(byte) : '?';
    }
    return text;
}

}  // namespace Orvane2
