#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Stage/Sprites.h"

#include <glm/ext/quaternion_trigonometric.hpp>

#include "Engine/Render/Drawing.h"
#include "Engine/ScreenTest.h"

namespace Engine {
namespace {

class StageTest : public ScreenTest {
protected:
    Camera& MakeCamera(Vector3 place, float degrees = 0) {
        Object& object = Object::Create("Camera");
        object.SetPosition(place);
        object.SetRotation(glm::angleAxis(glm::radians(degrees), Vector3(0, 1, 0)));
        return object.Add<Camera>();
    }
    ~StageTest() override { EXPECT_EQ(world.Log, std::vector<std::string>()); }
    void SaveStage(const std::string& name, int width = 1280, int height = 720) {
        SavePicture(name, width, height);  // asks for the drawings
        Drawing::WaitForAll();
        SavePicture(name, width, height);
    }
};

// A ship as a newcomer has it, its rooms by their cells.
struct ShipRoom {
    const char* Picture;
    int Column, Row;
};
constexpr ShipRoom rooms[] = {
    {"RoomDumbwaiter1", 5, 0},   {"RoomDumbwaiter1", 5, 1}, {"RoomDumbwaiter1", 5, 2}, {"RoomDumbwaiter1", 5, 3},
    {"RoomDumbwaiter1", 5, 4},   {"RoomDumbwaiter1", 5, 5}, {"RoomWheelhouse1", 0, 0}, {"RoomBoiler1", 3, 0},
    {"RoomBunkRoom1", 6, 0},     {"RoomBunkRoom1", 8, 0},   {"RoomSignalLamp1", 0, 2}, {"RoomStormGlass1", 2, 2},
    {"RoomPaddleEngine1", 6, 2}, {"RoomGreenhouse1", 8, 2}, {"RoomOreCellar1", 10, 2}, {"RoomQuarryDrum1", 6, 4},
    {"RoomGasStill1", 8, 4},     {"RoomPassage1", 4, 3},    {"RoomPassage1", 4, 5}};

Object& BuildShip() {
    Object& ship = Object::Create("Ship");
    Object& hull = Template::Load("Stage/Hull")->Instantiate(&ship);
    hull.Get<LayeredPicture>()->SetPicture("ShipWick");
    for (const ShipRoom& room : rooms) {
        Object& made = Template::Load("Stage/Room")->Instantiate(&ship);
        made.Get<LayeredPicture>()->SetPicture(room.Picture);
        made.SetPosition({room.Column * 25, room.Row * -25, 0});
        if (made.Get<LayeredPicture>()->Picture() == "RoomDumbwaiter1" && room.Row != 3)  // a shaft has one cage
            Object::Create("cage", &made).SetActive(false);
    }
    return ship;
}

TEST_F(StageTest, AShipStandsInLayersInTheLightOfItsLamps) {
    Object& ship = BuildShip();
    Camera& camera = MakeCamera({195, -55, -300});
    camera.FieldOfView = 52;
    SaveStage("stage-ship");
    for (const Handle<Lamp>& lamp : ship.GetAllInChildren<Lamp>()) lamp->Light = 0;
    world.Steps(20);
    SaveStage("stage-ship-dark");
    for (const Handle<Lamp>& lamp : ship.GetAllInChildren<Lamp>()) lamp->Light = 1;
    world.Steps(20);
    camera.Object().SetPosition({345, -55, -260});
    camera.Object().SetRotation(glm::angleAxis(glm::radians(-30.0f), Vector3(0, 1, 0)));
    SaveStage("stage-ship-turned");
    camera.Object().SetPosition({210, -70, -110});
    SaveStage("stage-ship-near");
}

}  // namespace
}  // namespace Engine
