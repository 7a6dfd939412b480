#include <gtest/gtest.h>

#include "Engine/Figures/SkeletonData.h"
#include "Orvane2/Characters/CharacterEntityBase.h"

namespace Orvane2 {
namespace {

// Whoever lacks a movement would freeze in the middle of another one.
TEST(Animations, EveryKindOfFigureHasThemAll) {
    for (const char* figure : {"Human", "Worm", "Special", "Critter"}) {
        const auto data = Engine::SkeletonData::Find(figure);
        ASSERT_TRUE(data) << figure;
        for (int state = 0; state <= static_cast<int>(CharacterState::Working); ++state) {
            const std::string_view name = AnimationOf(static_cast<CharacterState>(state));
            EXPECT_TRUE(data->FindAnimation(name)) << figure << " lacks " << name;
        }
    }
}

}  // namespace
}  // namespace Orvane2
