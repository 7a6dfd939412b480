/*
 * Checks three independent helpers: sums of alliance costs, random numbers within bounds, and text
 * encryption with a key and a salt.
 */
#include <gtest/gtest.h>

#include "Core/Errors.h"
#include "SharedModel/Helpers/AllianceHelper.h"
#include "SharedModel/Helpers/EncryptionHelper.h"
#include "SharedModel/Helpers/RandomHelper.h"
#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

TEST(AllianceHelper, SumsCosts) {
    // Negative amounts are skipped, not subtracted: 100 + 20.
    EXPECT_EQ(AllianceHelper::CalculateCost(100, -5, 20, 1), 120);
    EXPECT_EQ(AllianceHelper::CalculateCost({{CurrencyType::Gas, 100, 0}, {CurrencyType::Korrin, -5, 0}}, 1), 100);
    EXPECT_EQ(AllianceHelper::CalculateCost({{CurrencyType::Gas, 100, 0}, {CurrencyType::Supply, 20, 0}}, 1), 120);
    // The amounts are powers of two, so the sum reveals which were counted: 1 + 2 + 4, without the
    // doves.
    EXPECT_EQ(AllianceHelper::CalculateCost(ParseObject::Parse("gas:1|mineral:2|korrin:4|dove:8"), 1), 7);
}

TEST(RandomHelper, StaysInItsRange) {
    EXPECT_EQ(RandomHelper::GetRandom(0), 0);
    bool lowest = false, highest = false;
    // Both ends belong to the range. With four possible values, missing one of them in 1000 draws
    // is practically impossible.
    for (int i = 0; i < 1000; ++i) {
        const int number = RandomHelper::GetRandomNumberWithinRange(-1, 2);
        ASSERT_TRUE(number >= -1 && number <= 2);
        lowest |= number == -1;
        highest |= number == 2;
    }
    EXPECT_TRUE(lowest && highest);
}

TEST(EncryptionHelper, ReadsOnlyWhatItsKeyEncrypted) {
    // The rocket takes two UTF-16 units, so the round trip also covers surrogate pairs.
    const std::string secret = EncryptionHelper::Encrypt("Möwe 🚀", "key", "thirteen salt");
    EXPECT_EQ(EncryptionHelper::Decrypt(secret, "key", "thirteen salt"), "Möwe 🚀");
    // AES-256-CBC, PBKDF2 with SHA-1, 1000 iterations, over UTF-16
    EXPECT_EQ(EncryptionHelper::Encrypt("a", "key", "thirteen salt"), "o66sc5B0H5IZvTtBJbQuNQ==");
    EXPECT_THROW(EncryptionHelper::Decrypt("no Base64!", "key", "thirteen salt"), Core::FormatError);
    // Twenty Base64 characters hold at most 15 bytes, less than one AES block.
    EXPECT_THROW(EncryptionHelper::Decrypt(secret.substr(0, 20), "key", "thirteen salt"), Core::FormatError);
}

}  // namespace SharedModel
