#include "Orvane2/Assets/AssetRepair.h"

#include <filesystem>

#include "Core/Files.h"
#include "Engine/Render/Pictures.h"
#include "Engine/ScreenTest.h"
#include "Engine/Template.h"
#include "Orvane2/Assets/AssetPackConfig.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {
namespace {

struct AssetRepairTest : Engine::ScreenTest {};

TEST_F(AssetRepairTest, ShowsHowFarItIs) {
    TenvoEngine::SaveManager::Open(testing::TempDir());
    const auto* const repair =
        Engine::LoadScene("../scenes/AssetCorruptionFixScene").GetInChildren<AssetCorruptionFixSceneController>();
    world.Steps(1);
    EXPECT_EQ(repair->percentText->Text(), "0%");
    world.Steps(15);
    EXPECT_EQ(repair->percentText->Text(), "75%");
    SavePicture("asset-repair", 1280, 720);
}

TEST_F(AssetRepairTest, APictureThatWasMissingIsLookedForAgain) {
    TenvoEngine::SaveManager::Open(testing::TempDir());
    const std::string usual = Engine::Pictures::Folder(), folder = testing::TempDir() + "repaired";
    std::filesystem::remove_all(folder);
    Engine::Pictures::SetFolder(folder);
    EXPECT_FALSE(Engine::Pictures::Find("Dot"));
    Core::WriteFile(folder + "/Dot.svg",
                    R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"><path d="M0,0H4V4H0Z"/></svg>)");
    EXPECT_FALSE(Engine::Pictures::Find("Dot")) << "nobody looks at the disk in each frame";
    AssetPackConfig::ClearCache();
    EXPECT_TRUE(Engine::Pictures::Find("Dot"));
    Engine::Pictures::SetFolder(usual);
}

}  // namespace
}  // namespace Orvane2
