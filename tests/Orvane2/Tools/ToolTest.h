#pragma once
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Tools/ToolScene.h"

namespace Orvane2 {

// A developer in one of the tools' scenes, without an account.
class ToolTest : public HomeTest {
protected:
    void Open(const std::string& scene) {
        StartGame("", ToolScenePath(scene));
        const auto isLoaded = [] {
            const auto* const tool = dynamic_cast<ToolScene*>(GameScene::Current());
            return tool && tool->IsLoaded();
        };
        ASSERT_TRUE(Becomes(isLoaded));
        canvas = &GameScreen::Current()->Object();
        canvas->Tag = "Desktop";  // where developers sit
        world.Steps(5, 0.1);
    }
    void Look(const std::string& picture) {
        for (int i = 0; i < 2; ++i) SavePicture(picture, 1280, 720);  // art is drawn for the first one
    }
};

}  // namespace Orvane2
