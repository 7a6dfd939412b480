#pragma once
#include <string>
#include <string_view>

namespace SharedModel {

// Long texts travel compressed, as the Base64 of a Brotli stream. JSON and XML may also arrive as they are.
struct BrotliHelper {
    static std::string CompressToBase64String(std::string_view text);
    // `success` tells that the text was compressed. A damaged one is a FormatError.
    static std::string DecompressToStringFromBase64String(std::string_view text, bool& success);
};

}  // namespace SharedModel
