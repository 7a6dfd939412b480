#include "Core/Cipher.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <memory>

#include "Core/Errors.h"

namespace Core {

static constexpr int Iterations = 1000, KeySize = 32, VectorSize = 16;

static const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

static std::string Run(std::string_view bytes, std::string_view password, std::string_view salt, bool encrypt) {
    unsigned char derived[KeySize + VectorSize];
    std::string result(bytes.size() + VectorSize, '\0');
    auto* out = reinterpret_cast<unsigned char*>(result.data());
    int written = 0, last = 0;
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    const bool isDone =
        PKCS5_PBKDF2_HMAC_SHA1(password.data(), static_cast<int>(password.size()), Bytes(salt),
                               static_cast<int>(salt.size()), Iterations, sizeof derived, derived) &&
        EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, derived, derived + KeySize, encrypt) &&
        EVP_CipherUpdate(context.get(), out, &written, Bytes(bytes), static_cast<int>(bytes.size())) &&
        EVP_CipherFinal_ex(context.get(), out + written, &last);
    if (!isDone) throw FormatError("The text is not encrypted with this key.");
    result.resize(static_cast<size_t>(written + last));
    return result;
}

std::string Encrypt(std::string_view bytes, std::string_view password, std::string_view salt) {
    return Run(bytes, password, salt, true);
}
std::string Decrypt(std::string_view bytes, std::string_view password, std::string_view salt) {
    return Run(bytes, password, salt, false);
}

std::string SecretBytes(size_t count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(count)) != 1)
        throw std::runtime_error("The system gives no random numbers.");
    return bytes;
}

std::string Sha256(std::string_view bytes) {
    std::string digest(32, '\0');
    EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<unsigned char*>(digest.data()), nullptr, EVP_sha256(),
               nullptr);
    return digest;
}

std::string KeyedSha256(std::string_view bytes, std::string_view key) {
    std::string digest(32, '\0');
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), Bytes(bytes), bytes.size(),
         reinterpret_cast<unsigned char*>(digest.data()), nullptr);
    return digest;
}

std::string HexDigits(std::string_view bytes) {
    std::string digits;
    for (const char byte : bytes) digits += fmt::format("{:02x}", static_cast<unsigned char>(byte));
    return digits;
}

std::string Md5Text(std::string_view bytes) {
    std::string digest(16, '\0');
    EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<unsigned char*>(digest.data()), nullptr, EVP_md5(),
               nullptr);
    return HexDigits(digest);
}

std::string SlowHash(std::string_view password, std::string_view salt) {
    constexpr int rounds = 200'000;
    std::string digest(32, '\0');
    PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), Bytes(salt), static_cast<int>(salt.size()),
                      rounds, EVP_sha256(), static_cast<int>(digest.size()),
                      reinterpret_cast<unsigned char*>(digest.data()));
    return digest;
}

}  // namespace Core
