#pragma once
#include "Engine/Routine.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"
#include "TenvoEngine/Data/LocalisationController.h"

namespace Orvane2 {

// Brings more fonts where those of the game lack the letters of the device's language.
class LanguageFontManager : public TenvoEngine::SingletonBehaviour<LanguageFontManager> {
public:
    std::vector<TenvoEngine::SystemLanguage> supportedLanguages;  // by the game's own fonts
    std::vector<std::string> fontReferences;                      // files of the content
    void OnStart() override;
    COMPONENT

private:
    static Engine::Routine Bring(std::string file);
};

}  // namespace Orvane2
