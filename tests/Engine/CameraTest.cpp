#include <glm/ext/matrix_transform.hpp>
#include <glm/ext/quaternion_trigonometric.hpp>
#include <glm/geometric.hpp>

#include "Engine/Platform/Game.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Rotation.h"
#include "Engine/ScreenTest.h"
#include "Engine/Stage/CameraView.h"
#include "Engine/Stage/Sky.h"
#include "Engine/Stage/Sprites.h"
#include "Engine/Stage/VirtualCamera.h"

namespace Engine {
namespace {

// ---- Virtual cameras ----

class VirtualCameraTest : public testing::Test {
protected:
    VirtualCamera& Make(std::string name, int priority, Vector3 position) {
        Object& object = Object::Create(std::move(name));
        object.SetPosition(position);
        VirtualCamera& made = object.Add<VirtualCamera>();
        made.Priority = priority;
        return made;
    }
    Vector3 Place() const { return camera.Object().WorldPosition(); }

    TestWorld world;
    Camera& camera = Object::Create("camera").Add<Camera>();
    CameraBrain& brain = camera.Object().Add<CameraBrain>();
};

TEST_F(VirtualCameraTest, TheMostImportantOneIsShownAfterABlend) {
    VirtualCamera& own = Make("own", 10, {0, 0, -10});
    own.Lens.FieldOfView = 40;
    world.Steps(1);
    EXPECT_EQ(Place(), Vector3(0, 0, -10)) << "the first one at once";
    EXPECT_EQ(camera.FieldOfView, 40);
    VirtualCamera& enemy = Make("enemy", 11, {100, 0, -10});
    enemy.Lens.FieldOfView = 60;
    world.Steps(1);
    EXPECT_TRUE(brain.IsBlending());
    world.Steps(5);
    EXPECT_NEAR(Place().x, 50, 1e-3);
    EXPECT_NEAR(camera.FieldOfView, 50, 1e-3);
    world.Steps(5);
    EXPECT_FALSE(brain.IsBlending());
    EXPECT_EQ(Place().x, 100);
    brain.Blend.Time = 0;
    enemy.Object().SetActive(false);
    world.Steps(1);
    EXPECT_EQ(Place().x, 0) << "a cut";
    Make("later", 10, {7, 0, -10});
    world.Steps(1);
    EXPECT_EQ(Place().x, 7) << "of equal ones the last";
    camera.LayerMask = LayerMask::Of({"Default"});
    Make("other half", 99, {9, 0, 0}).Object().SetLayer(LayerNumber("Right"));
    world.Steps(1);
    EXPECT_EQ(Place().x, 7) << "one for another camera";
}

TEST_F(VirtualCameraTest, AFramingBodyFollowsWithDamping) {
    Object& ship = Object::Create("ship");
    VirtualCamera& eye = Make("eye", 10, {0, 0, 0});
    FramingBody& body = eye.Object().Add<FramingBody>();
    eye.Follow = &ship;
    body.Distance = 100;
    body.TrackedOffset = {0, 5, 0};
    body.Damping = {1, 0, 0};
    world.Steps(1);
    EXPECT_EQ(Place(), Vector3(0, 5, -100));
    ship.SetPosition({10, 20, 0});
    world.Steps(5);
    EXPECT_NEAR(Place().x, 9, 1e-3) << "a tenth is left after half of the time";
    EXPECT_NEAR(Place().y, 25, 1e-3);
    world.Steps(60);
    EXPECT_LT(glm::distance(Place(), {10, 25, -100}), 1e-4f);
    const int64_t changes = Object::WorldChanges();
    world.Steps(3);
    EXPECT_EQ(Object::WorldChanges(), changes) << "at rest nothing changes";

    eye.Object().SetRotation(glm::angleAxis(glm::radians(90.0f), Vector3(0, 1, 0)));
    world.Steps(1);
    EXPECT_LT(glm::distance(Place(), {-90, 25, 0}), 1e-3f) << "turned about what it follows, without lag";
    EXPECT_LT(glm::distance(camera.Forward(), {1, 0, 0}), 1e-5f);
    eye.ForcePlace({-40, 25, 0}, eye.Object().WorldRotation());
    EXPECT_EQ(eye.Object().WorldPosition(), Vector3(-40, 25, 0));
}

TEST_F(VirtualCameraTest, FilesDescribeThem) {
    camera.SetEnabled(false);
    const auto scene = Template::Parse(R"({"Name": "Scene", "Children": [
        {"Name": "Eye", "Camera": {"LayerMask": ["Default", "Ghosts"], "TouchMask": ["Ghosts"], "Viewport": [0.5, 0, 0.5, 1]},
         "CameraBrain": {"Blend": {"Easing": "Linear", "Time": 0.5}}},
        {"Name": "Over", "Camera": {"Base": "Eye", "Order": 1}},
        {"Name": "Ship", "Layer": "Ghosts", "Position": [5, 0, 0],
         "BoxCollider": {"Size": [2, 2, 2]}, "RigidBody": {"HasGravity": false}},
        {"Name": "Own", "VirtualCamera": {"Follow": "Ship", "Lens": {"FieldOfView": 52}},
         "FramingBody": {"Distance": 300, "Damping": 0.3}}]})",
                                       "test");
    Object& made = scene->Instantiate();
    world.Steps(1);
    const Camera& eye = *made.Find("Eye")->Get<Camera>();
    EXPECT_EQ(eye.Object().WorldPosition(), Vector3(5, 0, -300));
    EXPECT_EQ(eye.FieldOfView, 52);
    EXPECT_EQ(eye.TouchMask, LayerMask::Of({"Ghosts"}));
    EXPECT_EQ(made.Find("Over")->Get<Camera>()->PixelRectangle(), eye.PixelRectangle());
    EXPECT_EQ(made.Find("Ship")->Layer(), LayerNumber("Ghosts"));
    EXPECT_EQ(world.Log(), std::vector<std::string>());
}

TEST(RotationTest, AnglesYawThenPitchThenRoll) {
    const Vector3 ahead = FromAngles({30, 90, 45}) * Vector3(0, 0, 1);
    EXPECT_LT(glm::distance(ahead, {std::cos(glm::radians(30.0f)), -0.5f, 0}), 1e-5f) << "right and down";
    for (const Vector3 angles : {Vector3(30, 90, 45), Vector3(330, 200, 10), Vector3(90, 70, 0), Vector3(0)})
        EXPECT_LT(glm::distance(AnglesOf(FromAngles(angles)), angles), 0.05f) << angles.x;
}

TEST(RotationTest, ADampedTurnEndsAtItsTarget) {
    const Quaternion goal = FromAngles({0, 100, 0});
    Quaternion turn = FromAngles({0, 0, 0});
    Vector4 velocity{0};
    float last = 0;
    for (int i = 0; i < 60; ++i) {
        turn = SmoothDamp(turn, -goal, velocity, 0.2f, 1.0f / 60);
        const float yaw = AnglesOf(turn).y;
        EXPECT_GE(yaw, last - 0.01f);
        EXPECT_LT(yaw, 100.1f);
        if (i == 0) EXPECT_LT(yaw, 10) << "it begins softly";
        last = yaw;
    }
    EXPECT_NEAR(last, 100, 0.5);
}

// ---- Pictures of cameras ----

// Half of what is seen is red, the other half nothing.
class TargetTest : public ScreenTest {
protected:
    TargetTest() {
        Canvas::SetScreen({100, 100});
        Object& square = Object::Create("square");
        square.SetPosition({-5, 0, 0});
        SpriteRenderer& sprite = square.Add<SpriteRenderer>();
        static const uint8_t red[] = {255, 0, 0, 128};
        sprite.SetSprite(Pictures::FromPixels("red", 1, 1, red));
        sprite.SetSize({10, 20});
        camera.Object().SetPosition({0, 0, -5});
        camera.IsOrthographic = true;
        camera.OrthographicSize = 10;
    }
    ~TargetTest() override { EXPECT_EQ(world.Log(), std::vector<std::string>()); }
    std::string Seen(int x, int y) {
        world.Steps(2);
        DrawScreen(window, {0, 0, 0, 1});
        return At({100, 100, window.ReadPixels()}, x, y);
    }
    static std::string At(const Pixels& pixels, int x, int y) {
        const uint8_t* pixel = &pixels.Rgba[(static_cast<size_t>(pixels.Height - 1 - y) * pixels.Width + x) * 4];
        return Color{pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f}.ToHex();
    }

    Window window{{"test", 100, 100, false}};
    Camera& camera = Object::Create("eye").Add<Camera>();
};

TEST_F(TargetTest, AWidgetShowsWhatACameraSees) {
    Object& shown = Show(R"({"Name": "view", "At": "BottomLeft", "Size": [540, 540], "Image": {}, "CameraView": {}})");
    CameraView& view = *shown.Get<CameraView>();
    EXPECT_EQ(Seen(25, 75), "#800000") << "the whole screen";
    view.Camera = &camera;
    EXPECT_EQ(Seen(12, 25), "#800000") << "half transparent, like the square itself";
    EXPECT_EQ(Seen(37, 25), "#000000");
    EXPECT_EQ(Seen(25, 75), "#000000") << "nowhere else";
    camera.Warp = glm::scale(Matrix4(1), {-1, 1, 1});
    EXPECT_EQ(Seen(37, 25), "#800000") << "mirrored";
    EXPECT_LT(glm::distance(view.ScreenPointToRay({50, 25}).Origin, {-10, 0, -4.7f}), 1e-3f);
    shown.SetActive(false);
    EXPECT_EQ(Seen(12, 25), "#000000");
}

TEST_F(TargetTest, APhotographHasItsOwnSizeAndAlpha) {
    std::optional<Pixels> taken;
    Photograph(camera, 20, 10, [&](Pixels pixels) { taken = std::move(pixels); });
    EXPECT_EQ(Seen(25, 75), "#800000") << "the screen stays as it is";
    ASSERT_TRUE(taken);
    EXPECT_EQ(Vector2(taken->Width, taken->Height), Vector2(20, 10));
    EXPECT_EQ(At(*taken, 5, 5), "#ff000080");
    EXPECT_EQ(At(*taken, 15, 5), "#00000000");
    taken = {};
    Seen(0, 0);
    EXPECT_FALSE(taken) << "once";
}

TEST_F(TargetTest, HalvesOfTheScreenHaveTheirOwnCamerasAndWhatLiesOverThem) {
    camera.Viewport = {0, 0, 0.5f, 1};
    Camera& right = Object::Create("right").Add<Camera>();
    right.Object().SetPosition({-5, 0, -5});
    right.IsOrthographic = true;
    right.OrthographicSize = 40;
    right.Viewport = {0.5f, 0, 0.5f, 1};
    Camera& over = Object::Create("over").Add<Camera>();
    over.Order = 1;
    over.Base = &right;
    over.Object().SetPosition({-9, 0, -5});
    over.IsOrthographic = true;
    over.OrthographicSize = 40;
    EXPECT_EQ(Seen(12, 50), "#800000");
    EXPECT_EQ(Seen(49, 50), "#000000");
    EXPECT_EQ(Seen(75, 50), "#c00000") << "seen by both";
    right.SetEnabled(false);
    EXPECT_EQ(Seen(75, 50), "#000000") << "nothing lies over what is not there";
}

TEST_F(TargetTest, TheSkyFillsEveryViewBehindEverything) {
    Sky& sky = Object::Create("sky").Add<Sky>();
    sky.SetColor({0, 0, 1});
    EXPECT_EQ(Seen(25, 50), "#80007f") << "behind the square";
    EXPECT_EQ(Seen(99, 99), "#0000ff");
    camera.Object().SetRotation(FromAngles({20, 170, 0}));
    camera.IsOrthographic = false;
    EXPECT_EQ(Seen(0, 0), "#0000ff");
    camera.LayerMask = LayerMask::Of({"Elsewhere"});
    EXPECT_EQ(Seen(50, 50), "#000000");
}

}  // namespace
}  // namespace Engine
