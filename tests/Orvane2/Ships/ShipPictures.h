#pragma once
#include <cmath>

#include "Core/Files.h"
#include "Engine/ScreenTest.h"
#include "Engine/Stage/Sky.h"
#include "Orvane2/Session/TestClient.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/World.h"

namespace Orvane2 {

// The ships of the example accounts, as build/pictures/view-*.png.
class ShipPictures : public Engine::ScreenTest {
protected:
    static void SetUpTestSuite() { SharedModel::LoadWorld(CONTENT_DIR "/designs"); }

    ShipPictures() {
        Engine::Object& services = Engine::Object::Create("Services");
        services.Add<TenvoEngine::NotificationController>();
        services.Add<DataController>();
        services.Add<ReserveManager>();
        ProvideClientServices();
        Engine::Object::Create("Sky").Add<Engine::Sky>().SetPicture("SkyOpenNight");
        eye = &Engine::Object::Create("Eye").Add<Engine::Camera>();
        eye->FieldOfView = 52;
    }
    ~ShipPictures() override {
        EXPECT_EQ(world.Log(), std::vector<std::string>());
        SharedModel::Services() = before;
    }

    template <class T>
    T& Show(const std::string& account, ShipEntityType type, std::optional<int> hull = {}) {
        const auto user = Core::FromJson<SharedModel::ORVUser>(
            Core::ReadFile(std::string(CONTENT_DIR) + "/accounts/" + account + ".json"));
        user->BoostEndDate = {};
        if (hull) user->Ship->ShipDesignId = *hull;
        DataController::Instance()->PopulateUser(user);
        T& view = dynamic_cast<T&>(CreateShipByType(type, user->Ship, Engine::Object::Create("Scene")));
        const float height = std::max(view.Height() + 165, (view.Width() + 245) * 9 / 16);
        eye->Object().SetPosition({0, 0, -height / 2 / std::tan(glm::radians(eye->FieldOfView / 2))});
        world.Steps(45);
        return view;
    }

    Engine::Handle<Engine::Camera> eye;
    const SharedModel::ModelServices before = SharedModel::Services();
};

}  // namespace Orvane2
