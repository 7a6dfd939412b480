#include <gtest/gtest.h>

#include "Core/Ways.h"

namespace Core {
namespace {

void Crash() {
    TellCrashes();
    raise(SIGSEGV);
}

TEST(WaysTest, ACrashTellsWhereItCameFrom) {
    EXPECT_EXIT(Crash(), testing::KilledBySignal(SIGSEGV),
                "error: Segmentation fault: tests/Core/WaysTest.cpp:[0-9]+ < tests/Core/WaysTest.cpp:");
}

}  // namespace
}  // namespace Core
