#pragma once
#include <string>
#include <string_view>

namespace Core {

// AES-256 in CBC mode under a key that is derived from a password.
std::string Encrypt(std::string_view bytes, std::string_view password, std::string_view salt);
// A FormatError where the bytes were not encrypted with the same password and salt.
std::string Decrypt(std::string_view bytes, std::string_view password, std::string_view salt);

// Bytes that nobody can guess, for keys and tokens.
std::string SecretBytes(size_t count);
std::string Sha256(std::string_view bytes);
// By HMAC with SHA-256: whoever sees it learns neither the key nor what it gives for other bytes.
std::string KeyedSha256(std::string_view bytes, std::string_view key);
std::string HexDigits(std::string_view bytes);  // two for each byte, in lower case
// As digits. It protects nothing: some servers want it.
std::string Md5Text(std::string_view bytes);
// For passwords: slow on purpose, so that a stolen hash tells little.
std::string SlowHash(std::string_view password, std::string_view salt);

}  // namespace Core
