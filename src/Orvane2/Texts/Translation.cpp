#include "Orvane2/Texts/Translation.h"

#include "Core/Xml.h"

namespace Orvane2 {

DESCRIBE(OVTranslation)
    MEMBER(TranslationId)
    MEMBER(TranslationTypeString, Key("TranslationType"))
    MEMBERS(SentenceKey, LanguageKey, TranslatedValue)
END

SharedModel::TranslationType OVTranslation::TranslationType() const {
    const auto* const type = TypeOf(SharedModel::TranslationType{}).Find(TranslationTypeString.Value());
    return type ? static_cast<SharedModel::TranslationType>(type->Value) : SharedModel::TranslationType::Both;
}

TranslationContainer TranslationContainer::LoadFromText(std::string_view xml) {
    return {Core::ListFromXml<OVTranslation>(xml, "Translations", "Translation")};
}

TextTable TranslationContainer::Table() const {
    TextTable table;
    table.reserve(allTranslations.size());
    for (const std::shared_ptr<OVTranslation>& entry : allTranslations)
        table.insert_or_assign(entry->SentenceKey.Value(), entry->TranslatedValue.Value());
    return table;
}

}  // namespace Orvane2
