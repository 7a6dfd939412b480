#include "Core/Codec.h"

#include <brotli/decode.h>
#include <brotli/encode.h>
#include <openssl/evp.h>

#include <array>
#include <cstring>
#include <memory>

#include "Core/Errors.h"
#include "Core/Strings.h"

namespace Core {

std::string Base64Encode(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the library adds a zero
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
                    static_cast<int>(bytes.size()));
    text.pop_back();
    return text;
}

std::string Base64Decode(std::string_view text) {
    static constexpr auto values = [] {
        std::array<signed char, 256> table{};
        table.fill(-1);
        for (int i = 0; i < 26; ++i) table['A' + i] = i, table['a' + i] = 26 + i;
        for (int i = 0; i < 10; ++i) table['0' + i] = 52 + i;
        table['+'] = 62, table['/'] = 63;
        return table;
    }();
    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    unsigned bits = 0, digits = 0, fill = 0;
    for (const char c : text) {
        if (IsSpace(c)) continue;
        const int value = c == '=' ? 0 : values[static_cast<unsigned char>(c)];
        if (value < 0 || (fill && c != '=')) throw FormatError("The text is no Base64.");
        fill += c == '=';
        bits = bits << 6 | static_cast<unsigned>(value);
        if (++digits % 4) continue;
        const char three[] = {static_cast<char>(bits >> 16), static_cast<char>(bits >> 8), static_cast<char>(bits)};
        if (fill > 2) break;
        bytes.append(three, 3 - fill);
    }
    if (digits % 4 || fill > 2) throw FormatError("The text is no Base64.");
    return bytes;
}

std::string BrotliCompress(std::string_view bytes) {
    size_t size = BrotliEncoderMaxCompressedSize(bytes.size());
    std::string out(size, '\0');
    if (!BrotliEncoderCompress(1, BROTLI_DEFAULT_WINDOW, BROTLI_MODE_GENERIC, bytes.size(),
                               reinterpret_cast<const uint8_t*>(bytes.data()), &size,
                               reinterpret_cast<uint8_t*>(out.data())))
        throw InvalidOperationError("The text could not be compressed.");
    out.resize(size);
    return out;
}

std::string BrotliDecompress(std::string_view bytes, size_t limit) {
    const std::unique_ptr<BrotliDecoderState, decltype(&BrotliDecoderDestroyInstance)> decoder(
        BrotliDecoderCreateInstance(nullptr, nullptr, nullptr), &BrotliDecoderDestroyInstance);
    size_t left = bytes.size(), room = 0;
    auto next = reinterpret_cast<const uint8_t*>(bytes.data());
    std::string out;
    for (;;) {
        const BrotliDecoderResult result =
            BrotliDecoderDecompressStream(decoder.get(), &left, &next, &room, nullptr, nullptr);
        for (size_t size = 0; BrotliDecoderHasMoreOutput(decoder.get()); size = 0) {
            const uint8_t* part = BrotliDecoderTakeOutput(decoder.get(), &size);
            if (size > limit - out.size()) throw FormatError("The compressed text is too long.");
            // In large steps, since pictures are long; what is not written takes no memory.
            if (out.size() + size > out.capacity()) out.reserve(4 * (out.size() + size));
            out.append(reinterpret_cast<const char*>(part), size);
        }
        if (result == BROTLI_DECODER_RESULT_SUCCESS && left == 0) return out;
        if (result != BROTLI_DECODER_RESULT_NEEDS_MORE_OUTPUT) throw FormatError("The compressed text is damaged.");
    }
}

void BrotliDecompress(std::string_view bytes, std::span<uint8_t> place) {
    size_t size = place.size();
    if (BrotliDecoderDecompress(bytes.size(), reinterpret_cast<const uint8_t*>(bytes.data()), &size, place.data()) !=
            BROTLI_DECODER_RESULT_SUCCESS ||
        size != place.size())
        throw FormatError("The compressed bytes are damaged.");
}

std::string TextFromBytes(std::string bytes) {
    if (bytes.starts_with("\xEF\xBB\xBF")) return bytes.substr(3);
    const bool isLittle = bytes.starts_with("\xFF\xFE");
    if (!isLittle && !bytes.starts_with("\xFE\xFF")) return bytes;
    std::u16string units;
    for (size_t i = 2; i + 1 < bytes.size(); i += 2) {
        const auto low = static_cast<unsigned char>(bytes[i + !isLittle]);
        const auto high = static_cast<unsigned char>(bytes[i + isLittle]);
        units += static_cast<char16_t>(high << 8 | low);
    }
    return FromUtf16(units);
}

std::string PercentEncode(std::string_view text) {
    static constexpr char digits[] = "0123456789ABCDEF";
    std::string out;
    for (const char c : text) {
        const bool stays = IsDigit(c) || (LowerChar(c) >= 'a' && LowerChar(c) <= 'z') || (c && strchr("-_.~", c));
        if (stays) out += c;
        else (((out += '%') += digits[static_cast<unsigned char>(c) >> 4]) += digits[c & 15]);
    }
    return out;
}

std::string PercentDecode(std::string_view text) {
    const auto digit = [](char c) { return IsDigit(c) ? c - '0' : LowerChar(c) - 'a' + 10; };
    const auto isHex = [](char c) { return IsDigit(c) || (LowerChar(c) >= 'a' && LowerChar(c) <= 'f'); };
    std::string out;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '%' && i + 2 < text.size() && isHex(text[i + 1]) && isHex(text[i + 2])) {
            out += static_cast<char>(digit(text[i + 1]) << 4 | digit(text[i + 2]));
            i += 2;
        } else {
            out += text[i] == '+' ? ' ' : text[i];
        }
    }
    return out;
}

}  // namespace Core
