#include <gtest/gtest.h>

#include "Core/Log.h"

// The log lines of a test are shown only when it fails.
class LogOfFailures : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        _lines.clear();
        Core::SetLogSink([this](Core::LogLevel, std::string_view line) { (_lines += line) += '\n'; });
    }
    void OnTestEnd(const testing::TestInfo& test) override {
        if (test.result()->Failed()) std::fputs(_lines.c_str(), stderr);
    }
    std::string _lines;
};

// Read by the leak check of the sanitized build: the text library forgets the font features of a text.
extern "C" const char* __lsan_default_suppressions() { return "leak:raqm_add_font_feature"; }

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new LogOfFailures);
    return RUN_ALL_TESTS();
}
