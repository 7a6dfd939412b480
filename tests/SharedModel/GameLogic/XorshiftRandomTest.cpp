#include "SharedModel/GameLogic/XorshiftRandom.h"

#include <gtest/gtest.h>

namespace SharedModel {

TEST(XorshiftRandom, RepeatsItsNumbersBitForBit) {
    const struct {
        uint32_t Seed, First, Second, Third;
    } cases[] = {{0, 270369, 67634689, 2647435461},
                 {1, 270369, 67634689, 2647435461},
                 {12345, 3336926330, 1697253807, 2816511904},
                 {static_cast<uint32_t>(-1), 253983, 4228382207, 1958451267}};
    for (const auto& [seed, first, second, third] : cases) {
        XorshiftRandom random(seed);
        EXPECT_EQ(random.Next(), first);
        EXPECT_EQ(random.Next(), second);
        EXPECT_EQ(random.Next(), third);
    }
    XorshiftRandom random(1);
    EXPECT_EQ(random.Next(100), 69);
    EXPECT_NEAR(random.NextDouble(), 0.0157474282, 1e-10);
    EXPECT_EQ(random.Next(10, 20), 11);  // 2647435461 modulo 10
    const uint32_t state = random.State();
    EXPECT_THROW(random.Next(0), Core::ArgumentError);
    EXPECT_THROW(random.Next(5, 5), Core::ArgumentError);
    EXPECT_EQ(random.State(), state);
}

}  // namespace SharedModel
