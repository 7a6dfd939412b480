#include "Orvane2/Texts/LocalizationManager.h"

#include <algorithm>

#include "Core/Strings.h"
#include "Core/Xml.h"
#include "Engine/Workers.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Texts/Languages.h"
#include "Orvane2/Texts/Translation.h"
#include "SharedModel/ModelServices.h"
#include "TenvoEngine/Data/LocalisationController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using TenvoEngine::SaveManager;

DESCRIBE_COMPONENT(LocalizationManager, TenvoEngine::SingletonBase)
END

TextTable LocalizationManager::translationDictionary;
std::string LocalizationManager::_language = "en";

// ---- Languages ----

void LocalizationManager::SingletonAwake() {
    ResetDirectoryPaths();
    ChangeLanguage(_language);
}

void LocalizationManager::ChangeLanguage(std::string_view newLanguage) {
    PackagedTexts::ChangeLanguage(GetSupportedEngineLanguage(newLanguage));
}

void LocalizationManager::BeginIn(const std::string& language) {
    const std::vector<std::string> languages = PackagedTexts::Languages();
    if (std::ranges::find(languages, language) == languages.end())
        throw std::invalid_argument("There are no texts for the language " + language + ", only for " +
                                    Core::Join(languages, ", ") + ".");
    _language = language;
    ChangeLanguage(language);
    TenvoEngine::SystemLanguage name;
    if (Core::TryParseEnum(ConvertServerLanguageKeyToLanguageName(language), name))
        TenvoEngine::LocalisationController::Instance().ForcedLanguage = name;
}

std::string LocalizationManager::LanguageOfMachine() {
    const std::string language = GetSupportedEngineLanguage(
        ConvertLanguageStringToServerLanguageKey(SharedModel::Services().Texts->SystemLanguage()));
    const std::vector<std::string> known = PackagedTexts::Languages();
    return std::ranges::find(known, language) == known.end() ? "en" : language;
}

// ---- Texts ----

std::string LocalizationManager::GetLocalizedText(std::string_view key) {
    const auto translation = translationDictionary.find(key);
    const std::string* const text =
        translation == translationDictionary.end() ? PackagedTexts::Find(key) : &translation->second;
    return text && !text->empty() ? *text : std::string(key);
}

// ---- Files of translations ----

static constexpr const char* Content = "Translations";

Engine::Operation<SimpleManager::Outcome> LocalizationManager::Install(ORVWebRequest record, bool isSaved) {
    return ReadXML(std::move(record), Content, Content, ParseTranslations, isSaved);
}

Engine::Operation<SimpleManager::Outcome> LocalizationManager::DownloadTranslations() {
    constexpr double patience = 60;
    const std::string file = ConvertServerLanguageKeyToCrowdinLanguageKey(CurrentServerLanguage()) + ".xml";
    const ORVWebRequest answer = co_await ServerRequestRoutine(
        "LocalizationManager:DownloadTranslations",
        {.Url = Configuration::AssetDownloadUrl() + "Production/Files/" + file, .TimeOut = patience}, false);
    if (!answer.isSuccess) co_return Outcome{"(" + std::to_string(answer.responseCode) + ") " + answer.error};
    co_return co_await Install(answer, true);
}

void LocalizationManager::ParseTranslations(const std::string& xml) {
    Engine::World::Post(
        [table = std::make_shared<TextTable>(TranslationContainer::LoadFromText(xml).Table())]() mutable {
            translationDictionary.swap(*table);
            SaveManager::SetInt("ClientTranslationVersion", 0);
            Engine::Workers::Run([old = std::move(table)] {});  // thousands of texts are not forgotten within a frame
        });
}

// ---- Named, but read by nobody ----

std::string LocalizationManager::GetCurrentCountryCode() { return GetSupportedCountryCode(CurrentServerLanguage()); }

bool LocalizationManager::ClientLanguageMatch() {
    return SaveManager::GetString("CurrentServerLanguage", "en") == CurrentServerLanguage();
}

std::string LocalizationManager::GetSpecialWordInString(std::string_view text) {
    for (const char* const word : {"tapping", "tap", "TAP", "Tap"})
        if (Core::Contains(text, word)) return word;
    return "";
}

Engine::Operation<SimpleManager::Outcome> LocalizationManager::LoadTranslations() {
    const Core::Text text = co_await LoadXML(Content);
    co_return co_await Install({.xmlText = text.IsNull() ? "" : text.Value()}, false);
}

void LocalizationManager::ParseTranslation(std::string_view xml) {
    if (const auto entry = Core::FromXml<OVTranslation>(xml, "Translation"))
        translationDictionary.insert_or_assign(entry->SentenceKey.Value(), entry->TranslatedValue.Value());
}

void LocalizationManager::ReadFromContainer(const TranslationContainer& container) {
    translationDictionary = container.Table();
}

void LocalizationManager::ClearTranslations() { translationDictionary.clear(); }

}  // namespace Orvane2
