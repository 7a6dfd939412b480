#include "Orvane2/Session/EventLog.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "Core/Files.h"

namespace Orvane2 {
namespace {

TEST(EventLogTest, WritesALineForEachAndNeverFillsTheDisk) {
    const std::string path = testing::TempDir() + "/events.log";
    std::filesystem::remove(path);
    EventLog(path).SetUserId("7");
    EventLog log(path);  // a game that was started again goes on in the same file
    log.LogEvent("level", {{"value", 3}, {"name", "say \"hi\""}});
    const std::string text = Core::ReadFile(path);
    EXPECT_NE(text.find("\"User\":\"7\"}\n{"), text.npos) << text;
    EXPECT_NE(text.find("\"Event\":\"level\",\"value\":3,\"name\":\"say \\\"hi\\\"\"}\n"), text.npos) << text;

    const std::string longest(1'000'000, 'x');
    for (int i = 0; i < 12; ++i) log.SetUserProperty("name", longest);
    EXPECT_LE(std::filesystem::file_size(path), static_cast<uintmax_t>(EventLog::FullSize));
}

}  // namespace
}  // namespace Orvane2
