#pragma once
#include "Orvane2/Session/GameScene.h"

// What the developers' scenes share. They stand in content/scenes/Tools, begin with the template "Tools/Scene", and
// `orvane2 play --scene NAME` opens them without an account.
namespace Orvane2 {

// For LoadGameScene. Fails, and says what there is, where no scene has that name.
std::string ToolScenePath(const std::string& name);

// Brings all designs, then the assets, before it shows what the tool has.
class ToolScene : public GameScene {
public:
    Engine::Handle<Engine::Object> loadingDesignPanel, display;  // the latter comes in the place of the former
    bool IsLoaded() const { return display->IsActive(); }

    void LoadNextScene(std::string_view) override {}
    void ReloadGame() override {}  // there is no session that could begin anew
    void OnStart() override { Load(); }
    COMPONENT

private:
    Engine::Routine Load();
};

class ToolScreen : public GameScreen {
public:
    virtual void OnDesignsLoaded() {}  // or not: the developer has been told then
    COMPONENT
};

}  // namespace Orvane2
