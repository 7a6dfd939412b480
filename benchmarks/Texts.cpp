/*
 * Measures how fast texts, settings and analytics events are handled, each benchmark returning one
 * number in the unit that its PROMISE names. Three of the five build their input with FileOf and
 * do so before any clock starts, so that only the work itself is timed. LocalizationManager and
 * SaveManager are reached through static calls, so what one benchmark loads or opens there is not
 * bound to its own scope.
 */
#include <chrono>
#include <filesystem>

#include "Engine/TestWorld.h"
#include "Orvane2/Session/EventLog.h"
#include "Orvane2/Texts/LocalizationManager.h"
#include "Orvane2/Texts/Translation.h"
#include "Promise.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {
namespace {

// Ids run from 0 to count - 1, so FileOf(5000) ends with number 4999 and an empty file comes of 0.
std::string FileOf(int count) {
    std::string file = "<Translations>";
    for (int i = 0; i < count; ++i) {
        const std::string id = std::to_string(i);
        file += "<Translation TranslationId=\"" + id +
                R"(" TranslationType="Client" SentenceKey="A text of the game with number )" + id +
                R"(" LanguageKey="en" TranslatedValue="Ein Text des Spiels mit der Nummer )" + id + "\"/>";
    }
    return file + "</Translations>";
}

PROMISE("a text is found among 5,000", "µs", 0.2) {
    LocalizationManager::ReadFromContainer(TranslationContainer::LoadFromText(FileOf(5000)));
    // The key must match the SentenceKey that FileOf writes, letter for letter; 2500 lies in the
    // middle of the file.
    const double time = Benchmarks::Microseconds(
        [] { Benchmarks::Keep(LocalizationManager::GetLocalizedText("A text of the game with number 2500")); });
    LocalizationManager::ClearTranslations();
    return time;
}

PROMISE("a file of 5,000 translations is read", "ms", 30) {
    Engine::TestWorld world;
    const std::string file = FileOf(5000);
    // Microseconds become milliseconds: 30,000 / 1000 = 30.
    return Benchmarks::Microseconds([&] { LocalizationManager::ParseTranslations(file); }) / 1000;
}

PROMISE("a setting that is saved again as it was", "µs", 50) {
    TenvoEngine::SaveManager::Open(std::filesystem::temp_directory_path() / "settings");
    return Benchmarks::Microseconds([] { TenvoEngine::SaveManager::SetInt("volume", 3); });
}

PROMISE("5,000 translations come into force on the main thread", "ms", 0.1) {
    Engine::TestWorld world;
    TenvoEngine::SaveManager::Open(std::filesystem::temp_directory_path() / "settings");
    const std::string file = FileOf(5000);
    // Starts far above any real time, so that the first round replaces it.
    std::chrono::duration<double, std::milli> best(1e9);
    for (int round = 0; round < 10; ++round) {
        // Parsed anew in each round and outside the measured time: the clock sees only the step of
        // the world that follows.
        LocalizationManager::ParseTranslations(file);
        const auto start = std::chrono::steady_clock::now();
        world.Steps(1);
        // The clock's own unit differs from that of best, so std::min is told the type and
        // converts to fractional milliseconds.
        best = std::min<decltype(best)>(best, std::chrono::steady_clock::now() - start);
    }
    return best.count();
}

PROMISE("an event of the analytics, of 10,000 in a row", "µs", 5) {
    EventLog log(std::filesystem::temp_directory_path() / "events.log");
    constexpr int count = 10'000;
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < count; ++i) log.LogEvent("level_up_crew", {{"value", i}});
    // The mean of all calls, without the opening of the log: 50,000 µs for 10,000 events make 5.
    return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count() / count;
}

}  // namespace
}  // namespace Orvane2
