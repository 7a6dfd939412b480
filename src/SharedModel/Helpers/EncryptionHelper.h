#pragma once
#include <string>
#include <string_view>

namespace SharedModel {

// Texts that two machines exchange. Key and salt are shared settings of both.
struct EncryptionHelper {
    // ---- Named, but read by nobody ----
    static std::string Encrypt(std::string_view clearText, std::string_view key, std::string_view salt);  // Base64
    // Fails on a text that was not encrypted with the same key and salt.
    static std::string Decrypt(std::string_view base64, std::string_view key, std::string_view salt);
};

}  // namespace SharedModel
