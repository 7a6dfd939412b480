#include "Core/Codec.h"

#include <gtest/gtest.h>

#include "Core/Errors.h"
#include "Core/Strings.h"

namespace Core {

TEST(Codec, Base64) {
    const struct {
        std::string_view Bytes, Text;
    } cases[] = {{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xFB\xFF\xFE", "+//+"}};
    for (const auto& [bytes, text] : cases) {
        EXPECT_EQ(Base64Encode(bytes), text);
        EXPECT_EQ(Base64Decode(text), bytes);
    }
    EXPECT_EQ(Base64Decode("Zm\r\n9v"), "foo");
    for (const char* damaged : {"Zg=", "Zg", "Z===", "====", "Zg==Zg==", "Z-8=", "Zm9v!"})
        EXPECT_THROW(Base64Decode(damaged), FormatError) << damaged;
}

TEST(Codec, BrotliComesBackAndKeepsItsLimit) {
    const std::string text = std::string(300'000, 'a') + "end";
    const std::string compressed = BrotliCompress(text);
    EXPECT_LT(compressed.size(), 1000u);
    EXPECT_EQ(BrotliDecompress(compressed), text);
    EXPECT_EQ(BrotliDecompress(compressed, text.size()), text);
    EXPECT_EQ(BrotliDecompress(BrotliCompress("")), "");
    EXPECT_THROW(BrotliDecompress(compressed, text.size() - 1), FormatError);
    EXPECT_THROW(BrotliDecompress(compressed.substr(0, compressed.size() - 2)), FormatError);
    EXPECT_THROW(BrotliDecompress(compressed + "x"), FormatError);
    EXPECT_THROW(BrotliDecompress("no stream at all"), FormatError);
}

TEST(Codec, PercentSigns) {
    EXPECT_EQ(PercentEncode("a b&ü-_.~"), "a%20b%26%C3%BC-_.~");
    EXPECT_EQ(PercentDecode("a+b%26%C3%BC%2"), "a b&ü%2");
}

TEST(Codec, ByteOrderMarks) {
    EXPECT_EQ(TextFromBytes("\xEF\xBB\xBFg\xC3\xBC"), "gü");
    EXPECT_EQ(TextFromBytes(std::string("\xFF\xFEg\0\xFC\0", 6)), "gü");
    EXPECT_EQ(TextFromBytes(std::string("\xFE\xFF\0g\0\xFC", 6)), "gü");
}

}  // namespace Core
