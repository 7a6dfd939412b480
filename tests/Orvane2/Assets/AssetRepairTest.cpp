#include "Orvane2/Assets/AssetRepair.h"

#include "Engine/ScreenTest.h"
#include "Engine/Template.h"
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

}  // namespace
}  // namespace Orvane2
