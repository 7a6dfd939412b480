#include "SharedModel/Helpers/BrotliHelper.h"

#include "Core/Codec.h"

namespace SharedModel {

std::string BrotliHelper::CompressToBase64String(std::string_view text) {
    return Core::Base64Encode(Core::BrotliCompress(text));
}

std::string BrotliHelper::DecompressToStringFromBase64String(std::string_view text, bool& success) {
    success = false;
    if (text.empty() || text[0] == '<' || text[0] == '{') return std::string(text);
    std::string bytes = Core::BrotliDecompress(Core::Base64Decode(text));
    success = true;
    return Core::TextFromBytes(std::move(bytes));
}

}  // namespace SharedModel
