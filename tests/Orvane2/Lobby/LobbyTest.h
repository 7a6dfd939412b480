#pragma once
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Lobby/LobbyCameras.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

// Somebody without a ship, in the Copper Kettle of a real server.
class LobbyTest : public HomeTest {
protected:
    LobbyTest() {
        PlayAs("");
        TenvoEngine::SaveManager::Open(testing::TempDir());
    }
    // What was done on an earlier visit.
    void HaveSigned(const std::string& name) {
        SharedModel::SetStarshipNameRequest sign;
        sign.StarshipName = name;
        Ask(sign);
        HaveDone(SharedModel::TutorialStatus::SetUsername);
    }
    void HaveDressed(SharedModel::GenderType gender) {
        SharedModel::SetGenderAndCharacterLooksRequest looks;
        looks.GenderType = gender;
        looks.CharacterLookJson = std::make_shared<SharedModel::CharacterLookJson>();
        looks.CharacterLookJson->HairCharacterTraitDesignId = 109;
        looks.CharacterLookJson->ClothesCharacterTraitDesignId = 222;
        looks.CharacterLookJson->PantsCharacterTraitDesignId = 251;
        looks.CharacterLookJson->ShoesCharacterTraitDesignId = 271;
        Ask(looks);
        HaveDone(SharedModel::TutorialStatus::SetGender);
        HaveDone(SharedModel::TutorialStatus::SetCharacterLooks);
    }
    // Starts the game, which leads there by itself.
    void Arrive() {
        ProvideClientServices();
        FeatureManager::IsFetched = false;
        Configuration::SetCommandLineUrl("http://127.0.0.1:" + std::to_string(server.Port()));
        LoadGameScene("LoadingScene");
        ASSERT_TRUE(Becomes([] { return LobbySceneController::Instance() && Player(); }));
        canvas = &LobbySceneUIController::Current()->Object();
        world.Steps(20, 0.05);
    }
    static CharacterEntityLobby* Player() { return LobbySceneController::Instance()->LocalPlayerEntity(); }
    // Until the narrator has nothing to add.
    void ReadOn() {
        const auto& narrator = *LobbySceneUIController::Current()->tutorialPanelController;
        while (narrator.Object().IsActive()) {
            Tap(Engine::Vector2(900, 700));
            world.Steps(5, 0.05);
        }
        world.Steps(20, 0.05);
    }
    // By a tap on the floor there.
    void WalkTo(Engine::Vector3 point) {
        const auto& eye = *LobbySceneController::Instance()->CameraController().mainCamera;
        Tap(Engine::Vector2(eye.WorldToScreenPoint(point)));
    }
    // On a desk, and on a phone, which has two pixels to the unit.
    void Look(const std::string& name) {
        for (int i = 0; i < 2; ++i) SavePicture(name, 1920, 1080);  // pictures may still be on their way
        for (int i = 0; i < 2; ++i) {                               // a new window has its own density
            SavePicture(name + "-phone", 1688, 780);
            Engine::Canvas::SetDensity(320);
            world.Steps(20, 0.05);
        }
        Engine::Canvas::SetDensity(0);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2);
    }
    // On another device.
    template <class Request>
    void Ask(const Request& request) {
        const auto answer = LocalServer::TestPlayer(server, GetDeviceKey()).Ask(request);
        ASSERT_TRUE(answer.IsSuccess()) << answer.ErrorMessage.Value();
    }

private:
    void HaveDone(SharedModel::TutorialStatus step) {
        SharedModel::SetTutorialStatusRequest done;
        done.TutorialStatus = step;
        Ask(done);
    }
};

}  // namespace Orvane2
