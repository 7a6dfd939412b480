#pragma once
#include "Engine/Assets/AssetFiles.h"
#include "Engine/Canvas/Graphic.h"
#include "TenvoEngine/Widgets/Bars.h"

// What happens when files of the game are missing or broken: one sentence for the player, and a way to mend it.
namespace Orvane2 {

// Once the player has seen the alert the game starts anew, over a repair where that helps.
void TellOfBrokenAssets(const Engine::AssetFiles::Failure& failure);
void TellOfBrokenScene();
// Once: the game goes on without what it cannot keep.
void TellOfFullDisk();
// Counts what could not be loaded, unless only the connection is bad; without a failure it is here and cannot be read.
// The player hears of it from the third on.
void ErrorLoadingAsset(const Engine::AssetFiles::Failure& failure = {Engine::AssetFiles::Failure::Kind::Broken, ""});

void FixBundleCorruption();  // when the player agrees
void PurelyRefreshAssetPackBundle();

// Throws everything away that was kept, and starts the game anew.
class AssetCorruptionFixSceneController : public Engine::Component {
public:
    Engine::Handle<TenvoEngine::BarFill> barFill;
    Engine::Handle<Engine::Label> percentText;
    void OnStart() override { ScheduleToPurelyRefreshAssetPackBundle(); }
    COMPONENT

private:
    Engine::Routine ScheduleToPurelyRefreshAssetPackBundle();
    void Show(int percent);
};

}  // namespace Orvane2
