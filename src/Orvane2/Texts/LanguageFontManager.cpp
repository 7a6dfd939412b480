#include "Orvane2/Texts/LanguageFontManager.h"

#include <algorithm>

#include "Core/Log.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Text/Fonts.h"
#include "Orvane2/Assets/AssetPackController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(LanguageFontManager, TenvoEngine::SingletonBase)
    MEMBERS(supportedLanguages, fontReferences)
END

void LanguageFontManager::OnStart() {
    const TenvoEngine::SystemLanguage language = TenvoEngine::LanguageOfDevice();
    const bool isSupported = std::ranges::count(supportedLanguages, language);
    Core::Log(Core::LogLevel::Info,
              "Language " + Core::EnumName(language) +
                  (isSupported ? " is supported." : " is not supported. Downloading the required font..."));
    if (isSupported) return;
    for (const std::string& file : fontReferences) Bring(file);
}

Engine::Routine LanguageFontManager::Bring(std::string file) {
    co_await Engine::Until([file] {
        const AssetPackController* const assets = AssetPackController::Instance();
        return assets && assets->IsReady() && Engine::AssetFiles::IsHere(file);
    });
    Engine::Fonts::AddFallback(Engine::AssetFiles::PathOf(file));
}

}  // namespace Orvane2
