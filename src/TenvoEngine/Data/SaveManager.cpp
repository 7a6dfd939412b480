#include "TenvoEngine/Data/SaveManager.h"

#include <filesystem>

#include "Core/Errors.h"
#include "Core/Log.h"

namespace TenvoEngine {

static std::string openFolder;
static std::unique_ptr<Engine::Storage> settings, saves;

// A file that broke is put aside: the player's choices are lost, but the game starts.
static std::unique_ptr<Engine::Storage> OpenStore(const std::string& path) {
    try {
        auto store = std::make_unique<Engine::Storage>(path);
        if (!store->IsWhole()) throw Engine::BrokenStorage(path + " is damaged");
        store->GetText(""), store->Remove("");  // nothing, but it shows whether values can be read and written
        return store;
    } catch (const Engine::BrokenStorage& error) {
        Core::LogError(std::string(error.what()) + "; it is put aside");
        std::filesystem::rename(path, path + ".broken");
        return std::make_unique<Engine::Storage>(path);
    }
}

void SaveManager::Open(const std::string& folder) {
    openFolder = folder;
    settings = OpenStore(folder + "/settings.db");
    saves = OpenStore(folder + "/saves.db");
}

const std::string& SaveManager::persistentDataPath() { return openFolder; }

static Engine::Storage& Opened(const std::unique_ptr<Engine::Storage>& store) {
    if (!store) throw Core::InvalidOperationError("The stored values are not open yet.");
    return *store;
}
Engine::Storage& SaveManager::Settings() { return Opened(settings); }
Engine::Storage& SaveManager::Saves() { return Opened(saves); }

}  // namespace TenvoEngine
