#include "TenvoEngine/Data/SaveManager.h"

#include "Core/Errors.h"

namespace TenvoEngine {

static std::string openFolder;
static std::unique_ptr<Engine::Storage> settings, saves;

void SaveManager::Open(const std::string& folder) {
    openFolder = folder;
    settings = std::make_unique<Engine::Storage>(folder + "/settings.db");
    saves = std::make_unique<Engine::Storage>(folder + "/saves.db");
}

const std::string& SaveManager::persistentDataPath() { return openFolder; }

static Engine::Storage& Opened(const std::unique_ptr<Engine::Storage>& store) {
    if (!store) throw Core::InvalidOperationError("The stored values are not open yet.");
    return *store;
}
Engine::Storage& SaveManager::Settings() { return Opened(settings); }
Engine::Storage& SaveManager::Saves() { return Opened(saves); }

}  // namespace TenvoEngine
