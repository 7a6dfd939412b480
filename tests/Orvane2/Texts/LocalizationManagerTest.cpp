/*
 * Checks where a translated text comes from and which languages can be chosen. The fixture lets a
 * manager ask the server of ApiTest, steps the world until the answer is in, and then reads texts
 * through the free function Translate. Texts and language are static, so they outlive the fixture
 * and its destructor has to put them back. The last two tests need no fixture, as they only
 * compare names and digits.
 */
#include "Orvane2/Texts/LocalizationManager.h"

#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Texts/Languages.h"
#include "TenvoEngine/Data/LocalisationController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {
namespace {

using SharedModel::Translate;

struct LocalizationTest : ApiTest {
    LocalizationTest() {
        SimpleManager::ResetDirectoryPaths(true);
        manager = &Engine::Object::Create("Texts").Add<LocalizationManager>();
    }
    ~LocalizationTest() override {
        LocalizationManager::ClearTranslations();
        LocalizationManager::BeginIn("en");
    }
    // Takes the result by calling await_resume directly, without a coroutine, so the operation has
    // to be complete first. The expectation inside only records a failure and does not stop the
    // test.
    SimpleManager::Outcome Wait(const Engine::Operation<SimpleManager::Outcome>& operation) {
        EXPECT_TRUE(client.World.StepUntil([&] { return operation.IsComplete(); }));
        return operation.await_resume();
    }
    // The attributes are pasted right behind the element's name, so they have to begin with a
    // space.
    static std::string File(const std::string& entries, const char* attributes = "") {
        return std::string("<Translations") + attributes + ">" + entries + "</Translations>";
    }
    static std::string Entry(const char* key, const char* value, const char* type = "Client") {
        return std::string("<Translation TranslationId=\"1\" TranslationType=\"") + type + "\" SentenceKey=\"" + key +
               "\" LanguageKey=\"en\" TranslatedValue=\"" + value + "\"/>";
    }

    LocalizationManager* manager;
};

TEST_F(LocalizationTest, TextsComeFromTheHostFromTheGameOrAreTheirOwnKeys) {
    EXPECT_EQ(Translate("secondsSymbol"), "s");
    EXPECT_EQ(Translate("Collect"), "Collect");

    // Collect comes twice, the second time with another type, and the later one wins all the same.
    // The empty hoursSymbol falls back to its key.
    server.Answer({File(Entry("Collect", "Gather") + Entry("Collect", "Take", "Unheard") + Entry("hoursSymbol", ""))});
    const SimpleManager::Outcome outcome = Wait(manager->DownloadTranslations());
    EXPECT_TRUE(outcome.IsSuccess) << outcome.Message;
    EXPECT_EQ(server.Asked().front(), "GET/Production/Files/en.xml");
    EXPECT_EQ(Translate("Collect"), "Take") << "the later of two";
    EXPECT_EQ(Translate("hoursSymbol"), "hoursSymbol") << "an empty text is none";

    // Whatever cannot be used leaves the texts as they are; the copy on the device stays good.
    const std::pair<std::string, const char*> failures[] = {
        {"404", "(404) "},
        {"no XML", "The answer cannot be read. Try again in a while."},
        {File(Entry("Collect", "Lost"), " errorMessage=\"Closed today.\""), "Closed today."},
        {"<Other/>", "The answer cannot be read. Try again in a while."}};
    // The third answer is well formed and has a text for Collect, yet its errorMessage rejects the
    // whole of it: "Lost" must never show.
    for (const auto& [answer, message] : failures) {
        server.Answer({answer});
        EXPECT_EQ(Wait(manager->DownloadTranslations()).Message, message) << answer;
        EXPECT_EQ(Translate("Collect"), "Take") << answer;
    }
    // With the memory emptied, "Take" can only come from the stored copy, which the four bad
    // answers must not have overwritten.
    LocalizationManager::ClearTranslations();
    EXPECT_TRUE(Wait(manager->LoadTranslations()).IsSuccess);
    EXPECT_EQ(Translate("Collect"), "Take");
}

TEST_F(LocalizationTest, OnlyLanguagesWithTextsCanBeSpoken) {
    EXPECT_THROW(LocalizationManager::BeginIn("xx"), std::invalid_argument);
    EXPECT_THROW(LocalizationManager::BeginIn("../designs/Assets"), std::invalid_argument);
    EXPECT_EQ(TenvoEngine::LocalisationController::Instance().CurrentLanguage(), TenvoEngine::SystemLanguage::English);
}

TEST_F(LocalizationTest, TheGameSpeaksTheLanguageOfTheMachine) {
    // Only the first element names std::pair, since the type of the list is deduced from it.
    // French has no texts here and ends at English.
    for (const auto& [locale, language] : {std::pair("de_AT.UTF-8", "de"), {"ja_JP.UTF-8", "ja"}, {"fr_FR", "en"}}) {
        // The last argument overwrites, without which the second and third round would still see
        // de_AT.
        setenv("LC_ALL", locale, true);
        EXPECT_EQ(LocalizationManager::LanguageOfMachine(), language);
    }
    unsetenv("LC_ALL");
}

// A language that is not known becomes English in these conversions, as Basque, eu and tlh show,
// whereas a locale that names no language gives "Unknown".
TEST(LanguagesTest, EveryoneCallsThemByOtherNames) {
    EXPECT_EQ(ConvertLanguageStringToServerLanguageKey("Swedish"), "sv");
    EXPECT_EQ(ConvertLanguageStringToServerLanguageKey("Basque"), "en");
    EXPECT_EQ(ConvertLanguageStringToServerLanguageKey("ChineseSimplified"), "zh-Hans");
    EXPECT_EQ(GetSupportedEngineLanguage("zh-Hans"), "zh-CHS");
    EXPECT_EQ(GetSupportedEngineLanguage("eu"), "en");
    EXPECT_EQ(GetSupportedServerLanguage("pt-PT"), "pt-PT");
    EXPECT_EQ(GetSupportedCountryCode("zh-Hans"), "zh-CN");
    EXPECT_EQ(ConvertServerLanguageKeyToLanguageName("zh-Hant"), "ChineseTraditional");
    EXPECT_EQ(GetLocalizedLanguageName("tlh"), "English");
    EXPECT_EQ(DeviceNameOfLocale("de_AT.UTF-8"), "German");
    EXPECT_EQ(DeviceNameOfLocale("zh_TW"), "ChineseTraditional");
    EXPECT_EQ(DeviceNameOfLocale("en_US.UTF-8"), "English");
    EXPECT_EQ(DeviceNameOfLocale("C"), "Unknown");
}

// Eight digits stand for one character: A is 65, or 01000001, and B is 66, or 01000010.
TEST(SimpleManagerTest, TextsBecomeDigitsAndBack) {
    EXPECT_EQ(SimpleManager::StringToBinary("A"), "01000001");
    EXPECT_EQ(SimpleManager::BinaryToString("0100000101000010"), "AB");
}

}  // namespace
}  // namespace Orvane2
