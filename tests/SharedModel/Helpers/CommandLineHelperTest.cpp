#include "SharedModel/Helpers/CommandLineHelper.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace SharedModel {

// Runs this program again with other arguments, up to this very test.
TEST(CommandLineHelper, TakesThePortFromTheCommandLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"", "7777"},         {"-port 81", "81"},       {"-port", "7777"},    {"-port ''", "7777"},
        {"-port 0", "error"}, {"-port 65536", "error"}, {"-port x", "error"}, {"-Port 5 -port 6 -port 7", "6"}};
    if (getenv("TELL_PORT")) {
        try {
            printf("port=%d;", CommandLineHelper::GetPortFromCommandLineArguments());
        } catch (const std::exception&) {
            printf("port=error;");
        }
        return;
    }
    for (const auto& [arguments, port] : cases) {
        const std::string command = "TELL_PORT=1 GTEST_TOTAL_SHARDS=1 GTEST_SHARD_INDEX=0 /proc/" +
                                    std::to_string(getpid()) + "/exe --gtest_filter=CommandLineHelper.* " + arguments +
                                    " 2>&1";
        std::string output(10'000, '\0');
        FILE* const run = popen(command.c_str(), "r");
        output.resize(fread(output.data(), 1, output.size(), run));
        pclose(run);
        EXPECT_NE(output.find("port=" + std::string(port) + ";"), std::string::npos) << arguments << ": " << output;
    }
}

}  // namespace SharedModel
