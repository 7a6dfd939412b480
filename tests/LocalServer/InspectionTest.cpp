#include "LocalServer/Trials/Inspection.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "LocalServer/Trials/TrialServer.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/SessionMessages.h"

namespace LocalServer {
namespace {

constexpr double Day = 86'400;

// In a process of its own, since the services of a server are not those of these tests.
std::string LiveWith(const std::function<void(TrialServer&)>& life) {
    return InProcesses(1,
                       [&](int) {
                           TrialServer server(CONTENT_DIR);
                           life(server);
                           return fmt::format("{}",
                                              fmt::join(FlawsOf(server.Realm(), AllPlayers(server.Realm())), "\n"));
                       })
        .front();
}

TEST(Worlds, StayWholeAndAsLargeAsWhatIsOwned) {
    constexpr int sack = 1504, usualPrice = 5;
    const std::string flaws = LiveWith([](TrialServer& server) {
        for (int visit = 1; visit <= 40; ++visit) {
            const auto game = server.SignIn("admiral:old");
            game->Ask(HeartbeatRequest());  // by which neighbours buy what was offered the last time
            SellItemRequest sell;
            for (const auto& item : Each(game->Me().Ship().Items))
                if (item->ItemDesignId == sack) sell.ItemId = item->Id;
            sell.Quantity = 1;
            sell.PricePerItem = usualPrice;
            game->Ask(sell);
            server.TrialGround::PassTime(10 * Day);  // the machine sleeps
            if (visit % 10 == 0) server.Restart();
        }
    });
    EXPECT_EQ(flaws, "");
}

TEST(Inspections, FindWhatIsBroken) {
    const std::string flaws = LiveWith([](TrialServer& server) {
        Player &first = server.SignIn("captain:1")->Me(), &second = server.SignIn("captain:2")->Me();
        second.Add(first.Ship().Items->front());
        first.Touch(*first.Ship().Items->back()).Quantity = -1;
        first.Touch(first.User()).AllianceId = 1;
        server.Realm().Commit();
        ++first.User().Trophy;
    });
    for (const char* const flaw : {" is with ", "less than nothing", "a fleet that is gone", "Memory and disk differ"})
        EXPECT_THAT(flaws, testing::HasSubstr(flaw));
}

}  // namespace
}  // namespace LocalServer
