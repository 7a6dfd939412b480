#pragma once
#include "Orvane2/Texts/PackagedTexts.h"
#include "Orvane2/Texts/SimpleManager.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace Orvane2 {

struct TranslationContainer;

// Every text of the interface is written in English, which is its key. Its translation is that of a file that a host
// may hand out, else that of the texts that come with the game; a text that neither knows stays as it is.
class LocalizationManager : public TenvoEngine::SingletonBehaviour<LocalizationManager>, public SimpleManager {
public:
    // Also before the service wakes, and without one.
    static std::string GetLocalizedText(std::string_view key);

    // The one of the server. What the player reads follows from the packaged texts alone.
    static std::string CurrentServerLanguage() { return "en"; }
    // Of the packaged texts.
    static void ChangeLanguage(std::string_view newLanguage);
    // For the whole run, from its first text on. Fails where there are no texts for it, and names those that there are.
    static void BeginIn(const std::string& language);
    static std::string LanguageOfMachine();  // English where there are no texts for it

    // Puts a new file of translations in force. It wins over the packaged texts, so it is for English only.
    Engine::Operation<Outcome> DownloadTranslations();

    static void ParseTranslations(const std::string& xml);  // on any thread; in force a moment later

    void SingletonAwake() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    static std::string GetCurrentCountryCode();
    static bool ClientLanguageMatch();  // with the one that is stored
    // The same with the copy of the last one.
    Engine::Operation<Outcome> LoadTranslations();
    static void ParseTranslation(std::string_view xml);  // a single entry
    static void ReadFromContainer(const TranslationContainer& container);
    static void ClearTranslations();
    // The first word in the text that only a finger does; "" where there is none.
    static std::string GetSpecialWordInString(std::string_view text);

private:
    static Engine::Operation<Outcome> Install(ORVWebRequest record, bool isSaved);

    static TextTable translationDictionary;
    static std::string _language;  // of this run
};

}  // namespace Orvane2
