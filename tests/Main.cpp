#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "Core/Log.h"
#include "Engine/Workers.h"
#include "LocalServer/TestServer.h"
#include "Orvane2/Texts/LocalizationManager.h"
#include "Orvane2/Texts/PackagedTexts.h"
#include "TenvoEngine/Theme.h"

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

// testing::TempDir() belongs to this run alone, since several may go on side by side. Each test finds it empty.
class OwnFolder : public testing::EmptyTestEventListener {
public:
    OwnFolder() { setenv("TEST_TMPDIR", (testing::TempDir() + "tests" + std::to_string(getpid())).c_str(), true); }

private:
    void OnTestStart(const testing::TestInfo&) override {
        std::filesystem::remove_all(testing::TempDir());  // a run that crashed may have left something
        std::filesystem::create_directory(testing::TempDir());
    }
    void OnTestEnd(const testing::TestInfo&) override {
        Engine::Workers::WaitForAll();  // they may still write into it
        std::filesystem::remove_all(testing::TempDir());
    }
};

// Whatever the test before spoke: English, or what SPEAK says. Tests that look for words pass in English alone.
class Speaking : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        if (const char* const language = std::getenv("SPEAK")) Orvane2::LocalizationManager::BeginIn(language);
        else Orvane2::PackagedTexts::ChangeLanguage("en");
    }
};

#if __has_feature(address_sanitizer)
// The text library forgets the font features of a text.
extern "C" const char* __lsan_default_suppressions() { return "leak:libraqm"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
// What a graphics driver keeps in its variables would count as lost once the driver is unloaded.
extern "C" int dlclose(void*) { return 0; }
#endif

int main(int argc, char** argv) {
    if (argc > 3 && std::string_view(argv[1]) == "server") return LocalServer::TestServer::Run({argv + 2, argv + argc});
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new LogOfFailures);
    testing::UnitTest::GetInstance()->listeners().Append(new OwnFolder);
    testing::UnitTest::GetInstance()->listeners().Append(new Speaking);
    TenvoEngine::Theme::Load();
    const int result = RUN_ALL_TESTS();
    Engine::Workers::End();
    return result;
}
