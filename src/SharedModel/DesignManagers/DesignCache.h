#pragma once
#include <memory>
#include <string>
#include <string_view>

namespace SharedModel {

struct ListAllDesignsByTypeResponse;
struct OVDesignSummary;

// The last complete design response, kept on the device: the server then sends only the tables that changed since.
// The file is the Base64 of the response's text.
struct DesignCache {
    // The folder of everything that came from one server, with the separator at its end.
    static std::string DesignDirectory(std::string_view dataPath, std::string_view apiUrl);
    static constexpr std::string_view FileName = "LoadDesignsResponse.txt";

    // Installs the file's tables and gives their versions. A missing or damaged file, or one of another version of the
    // game or with other `texts` (a number for the language and its words), gives null and installs nothing.
    static std::shared_ptr<OVDesignSummary> ReadDesignsOnDisk(const std::string& path, int texts = 0);
    // Installs what the server sent, completes it with the tables that were current, and writes it to the file.
    static void Update(ListAllDesignsByTypeResponse& response, const std::string& path, int texts = 0);
};

}  // namespace SharedModel
