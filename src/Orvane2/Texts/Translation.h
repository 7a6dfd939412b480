#pragma once
#include "Orvane2/Texts/PackagedTexts.h"
#include "SharedModel/Models/Translation.h"

// What stands in a file of translations:
//
//     <Translations>
//       <Translation TranslationId="1" TranslationType="Client" SentenceKey="Collect" LanguageKey="de"
//       TranslatedValue="Einsammeln"/>
//     </Translations>
namespace Orvane2 {

struct OVTranslation {
    int TranslationId = 0;
    Core::Text TranslationTypeString = "Both";
    Core::Text SentenceKey, LanguageKey, TranslatedValue;

    // Both for a name that is not known.
    SharedModel::TranslationType TranslationType() const;
    RECORD
};

struct TranslationContainer {
    std::vector<std::shared_ptr<OVTranslation>> allTranslations;

    // Fails where the text is no such document.
    static TranslationContainer LoadFromText(std::string_view xml);
    TextTable Table() const;  // of two entries with the same key, the later one
};

}  // namespace Orvane2
