#pragma once
#include "Orvane2/Characters/DialogueController.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Lobby/LobbyCameras.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

// Somebody without a ship, in the Copper Kettle of a real server.
class LobbyTest : public HomeTest {
protected:
    LobbySceneUIController& Screen() { return *LobbySceneUIController::Current(); }
    TutorialPanelController& Narrator() { return *Screen().tutorialPanelController; }
    template <class Panel>
    static Panel* Open() {
        return TenvoEngine::MenuPanelController::GetOpenMenuPanelOfType<Panel>();
    }

    void ComeAshore() {
        const auto isThere = [] {
            const auto* const scene = LobbySceneController::Instance();
            return scene && scene->LocalPlayerEntity();
        };
        ASSERT_TRUE(Becomes(isThere));
        canvas = &Screen().Object();
    }
    // Taps as long as the narrator has something to say.
    void HearOut() {
        const auto speaks = [&] {
            return Narrator().Object().IsActive() && Narrator().tutorialDialogueController->IsShowingMsg();
        };
        ASSERT_TRUE(Becomes(speaks));
        for (int taps = 0; taps < 20 && speaks(); ++taps) {
            Tap(Engine::Vector2(960, 200));
            world.Steps(5, 0.1);
        }
        EXPECT_FALSE(speaks());
    }
    void WalkTo(Engine::Vector3 point) {
        const Engine::Camera& camera = *LobbySceneController::Instance()->mainCamera;
        Tap(Engine::Vector2(camera.WorldToScreenPoint(point)));
    }
    // On a desk, and on a phone, which has two pixels to the unit.
    void Look(const std::string& name) {
        SavePicture(name, 1920, 1080);
        for (int i = 0; i < 2; ++i) {  // a new window has its own density
            SavePicture(name + "-phone", 1688, 780);
            Engine::Canvas::SetDensity(320);
            world.Steps(20, 0.05);
        }
        Engine::Canvas::SetDensity(0);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(20, 0.05);
    }

    // The same player on another device.
    template <class Request>
    void Ask(const Request& request) {
        const auto answer = LocalServer::TestPlayer(server, GetDeviceKey()).Ask(request);
        ASSERT_TRUE(answer.IsSuccess()) << answer.ErrorMessage.Value();
    }
};

}  // namespace Orvane2
