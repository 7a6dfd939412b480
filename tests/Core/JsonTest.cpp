#include <gtest/gtest.h>

#include "Core/Random.h"
#include "SharedModel/Apis/DesignMessages.h"

// Whatever a broken line or a hostile server sends, reading gives a record or an error, never a crash.
TEST(JsonReader, SurvivesDamagedTexts) {
    const std::string whole =
        R"({"reload":false,"retryable":true,"ErrorMessage":"a\"\u00e9\n","DesignSummary":)"
        R"({"LanguageKey":null,"ItemDesignVersion":3},"ItemDesigns":{"2":{"Id":2,"ItemSpace":-1,)"
        R"("LastUpdatedAt":"2024-01-02T03:04:05Z","EnhancementValue":2.5e3,"Tags":"ä,b","ipat":1}},)"
        R"("MissionDesigns":{"7":{"Metadata":{"StartingRoomDesignIds":[1,2]},"MissionDesignType":)"
        R"("Normal"}},"UserId":[{},[[]],true]})";
    const std::string_view pieces[] = {"{", "}", "[",    "]", "\"",    "\\u",  "\\",
                                       ",", ":", "null", "-", "1e999", "\xC3", "9"};
    Core::Random random(7);
    int readable = 0;
    for (int i = 0; i < 5000; ++i) {
        std::string text = whole;
        for (int changes = random.Next(1, 4); changes > 0; --changes) {
            const size_t at = random.Next(static_cast<int>(text.size()));
            switch (random.Next(4)) {
                case 0: text.erase(at, random.Next(1, 9)); break;
                case 1: text.insert(at, pieces[random.Next(std::size(pieces))]); break;
                case 2: text[at] = static_cast<char>(random.Next(256)); break;
                default: text.insert(at, text.substr(random.Next(static_cast<int>(text.size())), random.Next(40)));
            }
            if (text.empty()) break;
        }
        try {
            SharedModel::ListAllDesignsByTypeResponse response;
            Core::ReadJson(text, response);
            ++readable;
        } catch (const Core::FormatError&) {
        }
    }
    EXPECT_GT(readable, 100);
    EXPECT_LT(readable, 4000);
}
