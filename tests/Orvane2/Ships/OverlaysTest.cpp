#include <cmath>

#include "Core/Files.h"
#include "Engine/ScreenTest.h"
#include "Engine/Stage/Sky.h"
#include "Orvane2/Session/TestClient.h"
#include "Orvane2/Ships/ModuleEntityBase.h"
#include "Orvane2/Ships/Rooms/Doors.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/World.h"

namespace Orvane2 {
namespace {

using Flag = Room3dOverlayFlag;

// The newcomer's ship with everything that can lie over its rooms, as build/pictures/view-overlays.png.
class OverlayPictures : public Engine::ScreenTest {
protected:
    static void SetUpTestSuite() { SharedModel::LoadWorld(CONTENT_DIR "/designs"); }

    OverlayPictures() {
        Engine::Object& services = Engine::Object::Create("Services");
        services.Add<TenvoEngine::NotificationController>();
        services.Add<DataController>();
        services.Add<ReserveManager>();
        ProvideClientServices();
        Engine::Object::Create("Sky").Add<Engine::Sky>().SetPicture("SkyOpenNight");
        const auto user = Core::FromJson<SharedModel::ORVUser>(Core::ReadFile(CONTENT_DIR "/accounts/newcomer.json"));
        DataController::Instance()->PopulateUser(user);
        ship = &CreateShipByType(ShipEntityType::Main, user->Ship, Engine::Object::Create("Scene"));
        Engine::Camera& eye = Engine::Object::Create("Eye").Add<Engine::Camera>();
        eye.FieldOfView = 52;
        eye.Object().SetPosition({10, -10, -185});
        for (RoomEntity* const room : ship->RoomEntities())
            if (!room->RoomDesign()->IsSingleGrid()) rooms.push_back(room);
    }
    ~OverlayPictures() override { SharedModel::Services() = before; }

    Engine::Handle<ShipBaseEntity> ship;
    std::vector<RoomEntity*> rooms;
    const SharedModel::ModelServices before = SharedModel::Services();
};

TEST_F(OverlayPictures, ShowSignsOverRooms) {
    static constexpr int sets[] = {0,
                                   Flag::AimTargetEnemyEffect,
                                   Flag::SelectionGreenHighlight,
                                   Flag::OxygenWarningIcon,
                                   Flag::UpgradableIcon,
                                   Flag::FadeOverlay,
                                   Flag::AimTargetPlayerEffect,
                                   Flag::ConstructionBanner};
    for (size_t i = 0; i < rooms.size(); ++i) {
        auto& overlay = Engine::Template::Load("Ships/Rooms/Overlay")->Instantiate<Room3dOverlay>(&rooms[i]->Object());
        overlay.SetUi(*rooms[i]->RoomDesign(),
                      Flag::RoomTitle | Flag::RoomIcon | Flag::RoomHpBar | sets[i % std::size(sets)]);
        if (i % 3 == 1) overlay.UpdateHpBar(100, rooms[i]->RoomDesign()->MaxHp());
        auto& doors = Engine::Template::Load("Ships/Rooms/Doors")->Instantiate<Door3dController>(&rooms[i]->Object());
        for (const int side : {0, 1}) {
            doors.SetSideDoorEnable(side, true);
            doors.GetDoorManager(side)->UpdateDoorSettingState(static_cast<int>(i % 6));
            doors.GetDoorManager(side)->UpdateDoorPhysicalState(static_cast<SharedModel::DoorState>(1 + i % 2));
        }
    }
    world.Steps(40);
    SavePicture("view-overlays", 1920, 1080);
}

}  // namespace
}  // namespace Orvane2
