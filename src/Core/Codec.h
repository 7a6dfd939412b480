#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// Forms in which texts and bytes travel.
namespace Core {

// The standard alphabet with "=" at the end, in one line.
std::string Base64Encode(std::string_view bytes);
// White space is skipped; anything else that is no Base64 is a FormatError.
std::string Base64Decode(std::string_view text);

// The fastest setting: the texts are compressed for one transfer.
std::string BrotliCompress(std::string_view bytes);
// More than `limit` bytes are refused, since a few bytes can stand for any number of them.
std::string BrotliDecompress(std::string_view bytes, size_t limit = 256u << 20);
// Straight into a place that they fill exactly.
void BrotliDecompress(std::string_view bytes, std::span<uint8_t> place);

// Bytes as a text: UTF-8 unless a byte-order mark says UTF-16.
std::string TextFromBytes(std::string bytes);

// Letters, digits and "-_.~" stay, every other byte becomes "%" and two capital digits.
std::string PercentEncode(std::string_view text);
// Reads "+" as a blank.
std::string PercentDecode(std::string_view text);

}  // namespace Core
