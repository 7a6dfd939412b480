#include "SharedModel/Helpers/EncryptionHelper.h"

#include "Core/Cipher.h"
#include "Core/Codec.h"
#include "Core/Strings.h"

namespace SharedModel {

// Clear texts are encrypted as UTF-16 with the low byte first.
std::string EncryptionHelper::Encrypt(std::string_view clearText, std::string_view key, std::string_view salt) {
    std::string bytes;
    for (char16_t unit : Core::ToUtf16(clearText)) {
        bytes += static_cast<char>(unit & 0xFF);
        bytes += static_cast<char>(unit >> 8);
    }
    return Core::Base64Encode(Core::Encrypt(bytes, key, salt));
}

std::string EncryptionHelper::Decrypt(std::string_view base64, std::string_view key, std::string_view salt) {
    // Web forms turn "+" into a blank.
    const std::string bytes = Core::Decrypt(Core::Base64Decode(Core::ReplaceAll(base64, " ", "+")), key, salt);
    std::u16string units;
    for (size_t i = 0; i + 1 < bytes.size(); i += 2)
        units +=
            static_cast<char16_t>(static_cast<unsigned char>(bytes[i]) | static_cast<unsigned char>(bytes[i + 1]) << 8);
    return Core::FromUtf16(units);
}

}  // namespace SharedModel
