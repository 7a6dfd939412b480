#pragma once
#include <string>
#include <string_view>

namespace Core {

// AES-256 in CBC mode under a key that is derived from a password.
std::string Encrypt(std::string_view bytes, std::string_view password, std::string_view salt);
// A FormatError where the bytes were not encrypted with the same password and salt.
std::string Decrypt(std::string_view bytes, std::string_view password, std::string_view salt);

}  // namespace Core
