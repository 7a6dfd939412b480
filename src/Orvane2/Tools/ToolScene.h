#pragma once
#include "Orvane2/Session/GameScene.h"

// What the developers' scenes share. They stand in content/scenes/Tools, begin with the template "Tools/Scene", and
// `orvane2 play --scene NAME` opens them without an account.
namespace Orvane2 {

// For LoadGameScene. Fails, and says what there is, where no scene has that name.
std::string ToolScenePath(const std::string& name);

class ToolScene : public GameScene {
public:
    void LoadNextScene(std::string_view) override {}
    void ReloadGame() override {}  // there is no session that could begin anew
    COMPONENT
};

// Brings all designs, then the assets, while a panel covers the scene.
class ToolScreen : public GameScreen {
public:
    Engine::Handle<Engine::Object> loadingDesignPanel, display;  // the latter comes in its place

    void OnStart() override { Load(); }
    COMPONENT

protected:
    virtual void OnDesignsLoaded() {}  // or not: the developer has been told then

private:
    Engine::Routine Load();
};

}  // namespace Orvane2
