#include "Orvane2/Tools/ToolScene.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <filesystem>

#include "Orvane2/Api/ConnectionOperations.h"
#include "Orvane2/Assets/AssetPackController.h"
#include "Orvane2/Session/FeatureManager.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(ToolScene, GameScene)
    MEMBERS(loadingDesignPanel, display)
END

DESCRIBE_COMPONENT(ToolScreen, GameScreen)
END

std::string ToolScenePath(const std::string& name) {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator("content/scenes/Tools"))
        names.push_back(file.path().stem().string());
    std::ranges::sort(names);
    if (!std::ranges::binary_search(names, name))
        throw std::invalid_argument(fmt::format("There is no scene {}. There are: {}.", name, fmt::join(names, ", ")));
    return "Tools/" + name;
}

Engine::Routine ToolScene::Load() {
    co_await FeatureManager::Fetched();
    co_await LoadDesigns();  // without a server, those of the last time must do
    AssetPackController& assets = *AssetPackController::Instance();
    assets.Reload();
    co_await Engine::Until([&assets] { return !assets.IsLoading(); });
    loadingDesignPanel->SetActive(false);
    display->SetActive(true);
    if (auto* const screen = dynamic_cast<ToolScreen*>(GameScreen::Current())) screen->OnDesignsLoaded();
}

}  // namespace Orvane2
