#include "Orvane2/Assets/AssetPackConfig.h"

#include <fmt/format.h>

#include <filesystem>

#include "Core/Files.h"
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Render/Pictures.h"
#include "Engine/World.h"
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/Models/Designs/AssetPackVersionDesign.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2::AssetPackConfig {

std::string AssetPackBundleVersion() {
    const std::string version = fmt::format("{}.{}", VERSION, BUILD_NUMBER);
    for (const auto* const design : SharedModel::AssetPackVersionDesign::AllDesignsList())
        if (design->AppVersion == version) return design->AssetVersion.Value();
    return std::to_string(BUILD_NUMBER);
}

std::string Address() {
    return fmt::format("{}/AddressableBundle/{}/Debug/{}", Configuration::ApiUrl(),
                       Core::EnumName(Configuration::CurrentServer()), AssetPackBundleVersion());
}

static std::string Folder() { return TenvoEngine::SaveManager::persistentDataPath() + "/Assets"; }
static std::string CatalogFolder() { return Folder() + "/catalog"; }
static std::string CatalogPath() { return CatalogFolder() + "/" + Engine::AssetFile::HashOf(Address()); }
std::string FilesFolder() { return Folder() + "/files"; }

std::shared_ptr<Engine::AssetCatalog> TryReadCatalog(std::string_view json) {
    std::shared_ptr<Engine::AssetCatalog> catalog;
    Engine::World::Guard("The asset catalog", [&] {
        catalog = std::make_shared<Engine::AssetCatalog>(Engine::AssetCatalog::FromJson(json));
    });
    return catalog;
}

std::shared_ptr<Engine::AssetCatalog> KeptCatalog() {
    const std::optional<std::string> json = Core::TryReadFile(CatalogPath());
    return json ? TryReadCatalog(*json) : nullptr;
}

void KeepCatalog(std::string_view json) {
    ForgetCatalog();
    Core::WriteFile(CatalogPath(), json);
}

static void Delete(const std::string& folder) {
    std::error_code failure;  // what cannot be deleted does no harm
    std::filesystem::remove_all(folder, failure);
}

void ForgetCatalog() { Delete(CatalogFolder()); }

void ClearCache() {
    Engine::AssetFiles::UseFolder("content");  // until the next start, the program's own files must do
    Delete(Folder());
    Engine::Drawing::ClearCache();
    Engine::Pictures::SetFolder(Engine::Pictures::Folder());  // forgets all, also which were missing
}

}  // namespace Orvane2::AssetPackConfig
