#pragma once
#include "Engine/TestWorld.h"
#include "Orvane2/Session/ClientServices.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/ReserveManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2 {

// The client's data with a signed-in player: user 7 with a ship of the same id, which holds nothing yet. The model asks
// this client while it lives.
struct TestClient {
    TestClient() {
        Engine::Object& services = Engine::Object::Create("Services");
        services.Add<TenvoEngine::NotificationController>();
        Data = &services.Add<DataController>();
        Reserves = &services.Add<ReserveManager>();
        ProvideClientServices();

        const auto user = std::make_shared<SharedModel::ORVUser>();
        user->Id = 7;
        user->Ship = SharedModel::MakeShip();
        user->Ship->Id = 7;
        Data->PopulateUser(user);
    }
    ~TestClient() { SharedModel::Services() = _before; }

    // Merges the changed records of a text as responses carry them.
    void Merge(std::string_view response) {
        SharedModel::ApiResponseBase answer;
        Core::ReadJson(response, answer);
        Data->UserImpactComesIn(answer);
    }

    Engine::TestWorld World;
    DataController* Data;
    ReserveManager* Reserves;

private:
    SharedModel::ModelServices _before = SharedModel::Services();
};

}  // namespace Orvane2
