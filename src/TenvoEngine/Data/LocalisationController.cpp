#include "TenvoEngine/Data/LocalisationController.h"

#include "SharedModel/ModelServices.h"

namespace TenvoEngine {

SystemLanguage LanguageOfDevice() {
    SystemLanguage language;
    return Core::TryParseEnum(SharedModel::Services().Texts->SystemLanguage(), language) ? language
                                                                                         : SystemLanguage::Unknown;
}

LocalisationController& LocalisationController::Instance() {
    static LocalisationController instance;
    return instance;
}

SystemLanguage LocalisationController::CurrentLanguage() {
    if (ForcedLanguage != SystemLanguage::Unknown) return ForcedLanguage;
    if (_currentLanguage == SystemLanguage::Unknown)
        _currentLanguage = ServerLanguage != SystemLanguage::Unknown ? ServerLanguage : LanguageOfDevice();
    return _currentLanguage;
}

std::string LocalisationController::GetLocalizedText(const std::string& key) {
    const auto texts = _localisations.find(CurrentLanguage());
    if (texts == _localisations.end()) return key;
    const auto text = texts->second.find(key);
    return text == texts->second.end() ? key : text->second;
}

void LocalisationController::LoadLocalisations(SystemLanguage language, std::map<std::string, std::string> texts) {
    _localisations[language] = std::move(texts);
}

}  // namespace TenvoEngine
