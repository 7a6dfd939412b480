#include <gtest/gtest.h>

#include <optional>

#include "Core/ForwardClock.h"

namespace Core {

TEST(ForwardClock, NeverGoesBackAndMakesUpForNoMoreThanItMust) {
    const DateTime today = DateTime::Of(2026, 12, 25);
    constexpr double Lost = -50 * 365 * 24;  // a machine that has forgotten the date
    struct Moment {
        bool IsStart;
        double Shown;  // by the machine's clock, in hours from today
    };
    struct Case {
        const char* Name;
        std::vector<Moment> Course;
        double Lead;  // in hours, at its end
    };
    for (const Case& wrong : std::vector<Case>{
             {"two hours for an evening", {{true, 2}, {false, 0}, {true, 1}}, 2},
             {"and a night later", {{true, 2}, {false, 0}, {true, 8}}, 0},
             {"an hour at each start", {{true, 1}, {false, 0}, {true, 1.5}, {false, 0.5}, {true, 2}, {false, 1}}, 1},
             {"twenty days", {{true, 480}, {false, 0}, {true, 8}}, 480},
             {"a year", {{true, 8760}, {false, 0}, {true, 8}, {true, 16}}, 8760},
             {"no date", {{true, Lost}, {false, 1}}, 0},
             {"no date after two hours for an evening", {{true, 2}, {false, 0}, {true, Lost}, {false, 0.5}}, 1.5},
             {"no date at every other start", {{true, 2}, {true, Lost}, {true, 0.5}, {true, Lost}, {true, 1}}, 1},
         }) {
        SCOPED_TRACE(wrong.Name);
        ManualClock machine(today);
        DateTime latest = today;
        TimeSpan lead;
        std::optional<ForwardClock> clock;
        for (const auto& [isStart, shown] : wrong.Course) {
            if (isStart) clock.reset();
            machine.Now = today.AddHours(shown);
            if (isStart) clock.emplace(latest, lead);
            const DateTime now = Clock::UtcNow();
            EXPECT_GE(now, latest);
            latest = now;
            lead = clock->Lead();
        }
        EXPECT_NEAR(lead.TotalHours(), wrong.Lead, 0.01);
    }
}

}  // namespace Core
