#pragma once
#include <functional>

#include "Core/Text.h"
#include "Engine/Net/Http.h"

namespace Orvane2 {

struct ORVWebRequest {
    std::string url, xmlText = "", error;
    int64_t responseCode = 0;
    bool isSuccess = false;  // whether there was an answer; it may still tell of an error
};

// For services that exchange XML documents with a server and keep copies of them on the device.
class SimpleManager {
public:
    struct Outcome {
        std::string Message;
        bool IsSuccess = false;
    };

    // Where copies are kept, below the folder of the player.
    static void ResetDirectoryPaths(bool isAnew = false);
    static const std::string& GetDataServerPath() { return dataServerPath; }

    static void SaveXml(const std::string& fileName, const std::string& text);
    // "" where there is no such copy, null where it cannot be read.
    static Engine::Operation<Core::Text> LoadXML(std::string fileName);

    // Hands each element of a name to `parse`, on another thread, and keeps the document if that is wanted. A document
    // that tells of an error is not parsed.
    static Engine::Operation<Outcome> ReadXML(ORVWebRequest record, std::string headerName, std::string contentName,
                                              std::function<void(const std::string& element)> parse, bool isSaved);

    // Up to three times anew where the connection fails, if that is wanted.
    Engine::Operation<ORVWebRequest> ServerRequestRoutine(std::string requestName, Engine::HttpRequest request,
                                                          bool retries);

    // Of a stored table; 0 where there is none.
    static Engine::Operation<int> GetDesignTableVersionOnDisk(std::string fileName, std::string tableName);

    // ---- Named, but read by nobody ----
    static const std::string& GetDataRootPath() { return dataRootPath; }
    static Engine::HttpRequest NewPostForm(std::string url);
    // Each character as eight digits, and back.
    static std::string StringToBinary(std::string_view text);
    static std::string BinaryToString(std::string_view digits);

private:
    int finaliseBattleRetries = 0;  // of all requests that run
    static std::string dataRootPath, dataServerPath;
};

}  // namespace Orvane2
