#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Stage/Sprites.h"

#include <fmt/format.h>

#include <filesystem>
#include <glm/ext/matrix_transform.hpp>
#include <glm/ext/quaternion_trigonometric.hpp>
#include <glm/geometric.hpp>

#include "Core/Files.h"
#include "Engine/Platform/Game.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Render/Pictures.h"
#include "Engine/ScreenTest.h"
#include "Engine/Stage/CameraView.h"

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
    ~StageTest() override { EXPECT_EQ(world.Log(), std::vector<std::string>()); }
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
    std::string text = R"({"Name": "Ship", "Children": [{"Use": "Stage/Hull", "Name": "Hull", "Picture": "ShipWick"})";
    for (const ShipRoom& room : rooms) {
        text += fmt::format(R"(,{{"Use": "Stage/Room", "Name": "Room", "Picture": "{}", "Position": [{}, {}, 0])",
                            room.Picture, room.Column * 25, room.Row * -25);
        if (room.Picture == std::string_view("RoomDumbwaiter1") && room.Row != 3)  // a shaft has one lift
            text += R"(, "Children": [{"Name": "lift", "Active": false}])";
        text += "}";
    }
    return Template::Parse(text + "]}", "ship")->Instantiate();
}

TEST_F(StageTest, AShipStandsInLayersInTheLightOfItsLamps) {
    Object& ship = BuildShip();
    Camera& camera = MakeCamera({195, -55, -300});
    camera.FieldOfView = 52;
    SavePicture("stage-ship", 1280, 720);
    for (const Handle<Lamp>& lamp : ship.GetAllInChildren<Lamp>()) lamp->Light = 0;
    world.Steps(20);
    SavePicture("stage-ship-dark", 1280, 720);
    for (const Handle<Lamp>& lamp : ship.GetAllInChildren<Lamp>()) lamp->Light = 1;
    world.Steps(20);
    camera.Object().SetPosition({345, -55, -260});
    camera.Object().SetRotation(glm::angleAxis(glm::radians(-30.0f), Vector3(0, 1, 0)));
    SavePicture("stage-ship-turned", 1280, 720);
    camera.Object().SetPosition({210, -70, -110});
    SavePicture("stage-ship-near", 1280, 720);
}

TEST_F(StageTest, AShipIsSeenMirroredInHalvesAndInAWidget) {
    BuildShip();
    Camera& camera = MakeCamera({195, -55, -300});
    camera.FieldOfView = 52;
    camera.Warp[0][0] = -1;
    SavePicture("stage-ship-mirrored", 1280, 720);
    camera.Warp[0][0] = 1;
    camera.Viewport = {0, 0, 0.5f, 1};
    Camera& other = MakeCamera({75, -50, -160});
    other.Warp[0][0] = -1;
    other.Viewport = {0.5f, 0, 0.5f, 1};
    SavePicture("stage-ship-split", 1280, 720);
    camera.Viewport = other.Viewport = {0, 0, 1, 1};
    Show(
        R"({"Name": "Frame", "At": "BottomRight", "Position": [-24, 24], "Size": [600, 420], "Image": {"Color": "Hull", "Radius": 16},
        "Children": [{"Name": "View", "At": "Fill", "Size": [-16, -16], "Image": {"Radius": 12}, "CameraView": {}}]})");
    other.Background = *Color::Parse("Ink");
    canvas->Find("View")->Get<CameraView>()->Camera = &other;
    world.Steps(2);
    SavePicture("stage-ship-widget", 1280, 720);
}

// A player who looks at the middle of a small screen. The camera stands ten units before the origin.
class EyeTest : public testing::Test {
protected:
    EyeTest() {
        Canvas::SetScreen({100, 100});
        camera.Object().SetPosition({0, 0, -10});
    }
    SpriteRenderer& Square(Color color, float z = 0) {
        static const uint8_t white[] = {255, 255, 255, 255};
        static const std::shared_ptr<Sprite> pixel = Pictures::FromPixels("white", 1, 1, white);
        SpriteRenderer& square = Object::Create("Square").Add<SpriteRenderer>();
        square.SetSprite(pixel);
        square.SetSize({4, 4});
        square.SetColor(color);
        square.Object().SetPosition({0, 0, z});
        return square;
    }
    std::string Seen(int x = 50, int y = 50) {
        DrawScreen(window, {0, 0, 0, 1});
        const std::vector<uint8_t> pixels = window.ReadPixels();
        const uint8_t* pixel = &pixels[(static_cast<size_t>(99 - y) * 100 + x) * 4];
        return Color{pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f}.ToHex();
    }

    TestWorld world;
    Window window{{"test", 100, 100, false}};
    Camera& camera = Object::Create("Camera").Add<Camera>();
};

constexpr Color Red{1, 0, 0}, Green{0, 1, 0}, Blue{0, 0, 1};

TEST_F(EyeTest, ConvertsPointsBothWays) {
    const auto near = [](Vector3 a, Vector3 b) { return glm::distance(a, b) < 1e-3f; };
    for (const bool isOrthographic : {false, true})
        for (const float mirror : {1.0f, -1.0f})
            for (const Rectangle viewport : {Rectangle{0, 0, 1, 1}, Rectangle{0.5f, 0, 0.5f, 1}}) {
                camera.IsOrthographic = isOrthographic;
                camera.Warp = glm::scale(Matrix4(1), {mirror, 1, 1});
                camera.Viewport = viewport;
                const Vector3 point(1, 2, 3), screen = camera.WorldToScreenPoint(point);
                EXPECT_FLOAT_EQ(screen.z, 13);
                EXPECT_EQ(screen.x > camera.PixelRectangle().Center().x, mirror > 0);
                EXPECT_GT(screen.y, 50);
                EXPECT_TRUE(near(camera.ScreenToWorldPoint(screen), point));
                EXPECT_TRUE(near(camera.ViewportToWorldPoint(camera.WorldToViewportPoint(point)), point));
                const Ray ray = camera.ScreenPointToRay(screen);
                EXPECT_TRUE(near(ray.Origin + ray.Direction * ((3 - ray.Origin.z) / ray.Direction.z), point));
            }
}

TEST_F(EyeTest, SeesThingsInTheirOrder) {
    SpriteRenderer& red = Square(Red, 1);
    SpriteRenderer& green = Square(Green, 2);
    EXPECT_EQ(Seen(), "#ff0000") << "the nearer one";
    green.SetOrder(1);
    EXPECT_EQ(Seen(), "#00ff00") << "the higher order";
    red.SetSortingLayer(1);
    EXPECT_EQ(Seen(), "#ff0000") << "the higher layer";
    camera.LayerMask = ~(1 << 3);
    EXPECT_EQ(Seen(), "#ff0000");
    red.Object().SetLayer(3);
    EXPECT_EQ(Seen(), "#00ff00") << "what the camera may see";
    green.SetEnabled(false);
    EXPECT_EQ(Seen(), "#000000");
}

TEST_F(EyeTest, SolidMeshesHideWhatIsBehindThem) {
    MeshRenderer& wall = Object::Create("Wall").Add<MeshRenderer>();
    wall.SetMesh(
        std::make_shared<Mesh>(Mesh{{{-2, -2, 0}, {-2, 2, 0}, {2, 2, 0}, {2, -2, 0}}, {}, {0, 1, 2, 0, 2, 3}}));
    wall.SetColor(Blue);
    wall.OwnMaterial().IsSolid = true;
    wall.OwnMaterial().Cull = Cull::Back;
    SpriteRenderer& square = Square(Red, 1);
    square.SetSortingLayer(5);
    EXPECT_EQ(Seen(), "#0000ff");
    square.Object().SetPosition({0, 0, -1});
    EXPECT_EQ(Seen(), "#ff0000");
    square.SetEnabled(false);
    camera.Warp = glm::scale(Matrix4(1), {-1, 1, 1});
    EXPECT_EQ(Seen(), "#0000ff") << "its front, in a mirror";
    wall.Object().SetScale({-1, 1, 1});
    EXPECT_EQ(Seen(), "#0000ff") << "its front, mirrored itself";
    wall.Object().SetRotation(glm::angleAxis(glm::radians(180.0f), Vector3(0, 1, 0)));
    EXPECT_EQ(Seen(), "#000000") << "its back";
}

TEST_F(EyeTest, ColoursMayShineAndLightIsAdded) {
    SpriteRenderer& square = Square({0.2f, 0.2f, 0});
    const auto shared = std::make_shared<Material>(Material{.Color = {0.5f, 1, 1}});
    square.SetMaterial(shared);
    EXPECT_EQ(Seen(), "#1a3300");
    square.SetColor({2, 0.2f, 0});
    EXPECT_EQ(Seen(), "#ff3300");
    EXPECT_EQ(shared->Color, (Color{0.5f, 1, 1}));
    LightSpot& fire = Object::Create("Fire").Add<LightSpot>();
    fire.SetColor(Blue);
    fire.SetRadius(10'000);
    EXPECT_EQ(Seen(), "#ff33ff");
}

TEST_F(EyeTest, AnOwnMaterialStartsAsWhatWasShown) {
    Square({0.2f, 0, 0}, 1);
    SpriteRenderer& lamp = Square(Blue);
    lamp.SetLight(true);
    lamp.SetShader("RadialFill");
    lamp.OwnMaterial().Values.Set(ShaderProperty("_Arc2"), Vector4(90));
    EXPECT_EQ(Seen(55, 55), "#3300ff");
    EXPECT_EQ(Seen(45, 55), "#330000");
}

TEST_F(EyeTest, ACountdownFillsItsCircle) {
    SpriteRenderer& square = Square(Red);
    square.SetMaterial(std::make_shared<Material>(Material{"RadialFill"}));
    square.SetValues({{ShaderProperty("_Arc2"), Vector4(90)}});
    EXPECT_EQ(Seen(55, 55), "#ff0000");
    EXPECT_EQ(Seen(45, 55), "#000000");
    square.SetValues({{ShaderProperty("_Arc2"), Vector4(360)}});
    EXPECT_EQ(Seen(45, 55), "#ff0000");
}

TEST_F(EyeTest, APictureMayRepeatItselfAndGoAwayByItself) {
    static const uint8_t redAndBlue[] = {255, 0, 0, 255, 0, 0, 255, 255};
    SpriteRenderer& flag = Square({});
    flag.SetSprite(Pictures::FromPixels("flag", 2, 1, redAndBlue));
    flag.SetValue(ShaderProperty("_UVScaleScale"), {2, 1, 0, 0});
    EXPECT_EQ(Seen(35) + Seen(49) + Seen(52) + Seen(66), "#ff0000#0000ff#ff0000#0000ff");

    flag.SetValue(ShaderProperty("_FadeStartTime"), Vector4(static_cast<float>(world.Time())));
    EXPECT_EQ(Seen(35), "#ff0000");
    world.Steps(16);
    EXPECT_EQ(Seen(35), "#000000");
}

TEST_F(EyeTest, WhatLooksAlikeIsDrawnInOneGo) {
    const ShaderProperty burns("_BurnFade");
    std::vector<SpriteRenderer*> people;
    for (int i = 0; i < 40; ++i) people.push_back(&Square(Red));
    const auto drawCalls = [&] { return StagePainter::Draw(camera).Batches.size(); };
    EXPECT_EQ(drawCalls(), 1u);
    for (SpriteRenderer* const person : people) person->SetValue(burns, Vector4(0.5f));
    EXPECT_EQ(drawCalls(), 1u);
    people.front()->SetValue(burns, Vector4(1));
    EXPECT_EQ(drawCalls(), 2u);
    for (SpriteRenderer* const person : people) person->ClearValue(burns);
    EXPECT_EQ(drawCalls(), 1u);
    EXPECT_FALSE(StagePainter::Draw(camera).Batches.front().Material) << "as if nothing had happened";
}

// ---- Drawings ----

class SheetsTest : public EyeTest {
protected:
    SheetsTest() {
        Pictures::SetFolder(folder + "art");
        Drawing::SetCacheFolder(folder + "kept");
    }
    ~SheetsTest() override {
        Drawing::WaitForAll();
        Pictures::SetFolder("content/art");
        Drawing::SetCacheFolder("build/cache/pictures");
    }
    void Write(const std::string& name, const std::string& color) {
        Core::WriteFile(folder + "art/" + name + ".svg",
                        R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8" width="8" height="8">
            <g id="back"><g id="inner"><path d="M0,0H8V8H0Z" fill=")" +
                            color + R"("/></g></g>
            <g id="move-wheel" data-pivot="8 4"><path d="M4,0H8V8H4Z" fill="#00F"/></g>
            <g id="warmth"><path d="M0,4H8V8H0Z" fill="#0F0"/></g></svg>)");
    }
    LayeredPicture& Show(const std::string& name) {
        LayeredPicture& picture = Object::Create("Picture").Add<LayeredPicture>();
        picture.SetPicture(name);
        picture.Object().SetPosition({-4, 4, 0});
        return picture;
    }
    const std::string folder = testing::TempDir();
};

TEST_F(SheetsTest, AreDrawnAsideAndLitAndMoved) {
    Write("lit", "#F00");
    LayeredPicture& picture = Show("lit");
    EXPECT_EQ(Seen(30, 70), "#000000") << "nobody waits";
    Drawing::WaitForAll();
    EXPECT_EQ(Seen(30, 70), "#ff0000");
    EXPECT_EQ(Seen(30, 30), "#ffff00");
    EXPECT_EQ(Seen(70, 70), "#0000ff");
    picture.SetLight(1, 0);
    EXPECT_EQ(Seen(30, 30), "#ff0000");
    Object& wheel = Object::Create("wheel", &picture.Object());
    wheel.SetRotation(glm::angleAxis(glm::radians(180.0f), Vector3(0, 0, 1)));
    EXPECT_EQ(Seen(70, 70), "#ff0000") << "turned about its pivot";
    wheel.SetActive(false);
    EXPECT_EQ(Seen(90, 70), "#000000") << "hidden";
}

TEST_F(SheetsTest, KeepTheirPaintWhateverBefallsThem) {
    const uint8_t green[] = {0, 255, 0, 255};
    const auto swatch = std::make_shared<Texture>(1, 1);
    swatch->Write(0, 0, 1, 1, green);
    Write("painted", "#F00");
    LayeredPicture& picture = Show("painted");
    picture.SetPaint("back", std::make_shared<Material>(Material{"ShipSkin",
                                                                 {{ShaderProperty("inter_accenton"), Vector4(1)},
                                                                  {ShaderProperty("inter_blendpercent"), Vector4(1)}},
                                                                 {{ShaderProperty("inter_tileable1"), swatch}}}));
    Seen();
    Drawing::WaitForAll();
    EXPECT_EQ(Seen(30, 70), "#00fe00");
    picture.SetValue(ShaderProperty("_Saturation"), Vector4(0));
    EXPECT_EQ(Seen(30, 70), "#969696") << "the paint without its colour";
    picture.ClearValue(ShaderProperty("_Saturation"));
    const auto light = std::make_shared<Material>(
        Material{"Effects",
                 {{ShaderProperty("_Brightness"), Vector4(0)}, {ShaderProperty("_AddColorColor"), {0, 0, 1, 0}}},
                 {},
                 {},
                 Blend::Light});
    picture.SetMaterials({nullptr, light});
    EXPECT_EQ(Seen(30, 70), "#00feff") << "light on the paint";
}

TEST_F(SheetsTest, LeaveTheMemoryOnceNobodyShowsThem) {
    // One has a texture of its own, the others share a page.
    const auto draw = [&](const std::string& name, int size, std::vector<float> sizes = {1, 2, 4}) {
        Core::WriteFile(folder + "art/" + name + ".svg",
                        fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {0} {0}"><path
                            d="M0,0H{0}V{0}Z"/></svg>)",
                                    size));
        const auto drawing = Drawing::Find(name, Drawing::Parts::Whole);
        for (const float each : sizes) drawing->At(each), Drawing::WaitForAll();
        return drawing;
    };
    const auto hall = draw("hall", 600), buoy = draw("buoy", 8), gull = draw("gull", 8), sky = draw("sky", 1200, {1});
    const auto textureOf = [](const auto& drawing, float size) { return drawing->At(size)[0].Sprite->Texture; };
    const std::weak_ptr<Texture> wall = textureOf(hall, 4), page = textureOf(buoy, 4);
    std::shared_ptr<Texture> drawn = textureOf(hall, 2);  // as by a screen at rest
    const auto pass = [&] {
        for (int frame = 0; frame < 1000; ++frame) gull->At(2), Drawing::Receive();
    };
    pass();
    EXPECT_TRUE(wall.expired() && page.expired());
    EXPECT_TRUE(hall->IsReadyAt(2) && gull->IsReadyAt(2)) << "which are seen";
    EXPECT_TRUE(hall->IsReadyAt(1) && buoy->IsReadyAt(1)) << "for the next look";
    EXPECT_FALSE(sky->IsReadyAt(1)) << "which fills a texture of its own even so";
    drawn.reset();
    pass();
    EXPECT_FALSE(hall->IsReadyAt(2));
}

TEST_F(SheetsTest, OfAScreenGoWithItsSize) {
    Write("book", "#F00");
    Write("leaf", "#0F0");
    const auto find = [](const char* name, float size) { return Pictures::Find(name, {size, size})->Texture; };
    const std::weak_ptr<Texture> large = find("book", 1200);
    Seen();
    find("leaf", 8);
    EXPECT_FALSE(large.expired());
    Canvas::SetScreen({150, 100});
    Seen();
    find("leaf", 8);
    EXPECT_TRUE(large.expired());
}

TEST_F(SheetsTest, MayBePixels) {
    const uint8_t pixels[] = {255, 0, 0, 255, 0, 0, 255, 255};
    Core::WriteFile(folder + "art/pixels.png", Pictures::EncodePng(2, 1, pixels));
    SpriteRenderer& sprite = Object::Create("Pixels").Add<SpriteRenderer>();
    sprite.SetPicture("pixels");
    Seen();
    Drawing::WaitForAll();
    EXPECT_EQ(Seen(44), "#ff0000");
    EXPECT_EQ(Seen(56), "#0000ff");
    sprite.SetFlip(true, false);
    EXPECT_EQ(Seen(44), "#0000ff");
}

// As where a ship is seen from near by, and the other one in a small picture.
TEST_F(SheetsTest, AreDrawnOnceInHoweverManySizesTheyAreSeen) {
    std::string sheets;
    for (const std::string name : {"back", "wheel", "front", "ink", "warmth"})
        sheets += "<g id=\"" + name + "\"><path d=\"M0,0H8V8H0Z\"/></g>";
    std::vector<std::shared_ptr<Drawing>> drawings;
    for (const std::string name : {"near", "far"}) {
        Core::WriteFile(
            folder + "art/" + name + ".svg",
            R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8" width="8" height="8">)" + sheets + "</svg>");
        drawings.push_back(Drawing::Find(name, Drawing::Parts::SmallGroups));
    }
    const auto see = [&] {
        for (const auto& drawing : drawings)
            for (const float size : Drawing::Sizes) drawing->At(size);
        Drawing::WaitForAll();
        return Drawing::Changes();
    };
    const int64_t drawn = see();
    EXPECT_EQ(see(), drawn);
}

TEST_F(SheetsTest, StayCoarseWhereNobodySeesThem) {
    Write("beside", "#F00");
    Show("beside").Object().SetPosition({30, 4, -9});
    for (int i = 0; i < 3; ++i) Seen(), Drawing::WaitForAll();
    const auto drawing = Drawing::Find("beside", Drawing::Parts::Groups);
    EXPECT_TRUE(drawing->IsReadyAt(1));
    EXPECT_FALSE(drawing->IsReadyAt(16));
}

TEST_F(SheetsTest, AreNotDrawnInSizesThatAFlyingCameraPasses) {
    Write("passed", "#F00");
    const auto drawing = Drawing::Find("passed", Drawing::Parts::Whole);
    const auto see = [&](float size, int frames) {
        for (int i = 0; i < frames; ++i) drawing->At(size), Drawing::Receive();
    };
    see(1, 1), Drawing::WaitForAll();
    see(4, 5), see(8, 60), Drawing::WaitForAll();
    EXPECT_FALSE(drawing->IsReadyAt(4));
    EXPECT_TRUE(drawing->IsReadyAt(8));
}

TEST_F(SheetsTest, AreKeptOnTheDiskUnderTheirContent) {
    const std::string kept = folder + "kept";
    const auto look = [&](const std::string& name) {
        Drawing::SetCacheFolder(kept);  // forgets what was drawn, as a new start does
        Object& shown = Show(name).Object();
        Seen();
        Drawing::WaitForAll();
        const std::string seen = Seen(30, 70);
        shown.Destroy();
        return seen;
    };
    const auto keptFiles = [&](const std::string& name) {  // a coarse one, and the one that is wanted
        std::vector<std::string> files;
        for (const auto& file : std::filesystem::directory_iterator(kept))
            if (file.path().filename().string().starts_with(name)) files.push_back(file.path().string());
        return files;
    };
    Write("red", "#F00");
    Write("blue", "#00F");
    EXPECT_EQ(look("red"), "#ff0000");
    EXPECT_EQ(look("blue"), "#0000ff");
    const std::string blue = Core::ReadFile(keptFiles("blue").front());
    for (const std::string& file : keptFiles("red")) Core::WriteFile(file, blue);
    EXPECT_EQ(look("red"), "#0000ff") << "read from the disk";
    std::string scratched = blue;
    scratched[blue.find("back")] = 'h';
    for (const std::string& damaged : {std::string("torn"), scratched, blue.substr(0, blue.size() / 2)}) {
        world.Log().clear();
        for (const std::string& file : keptFiles("red")) Core::WriteFile(file, damaged);
        EXPECT_EQ(look("red"), "#ff0000") << "drawn again";
        EXPECT_EQ(world.Log().size(), keptFiles("red").size());
    }
    Write("red", "#FF0");
    const std::string before = keptFiles("red").front();
    EXPECT_EQ(look("red"), "#ffff00") << "another content";
    const auto age = [](const std::string& file, int days) {
        std::filesystem::last_write_time(file, std::filesystem::last_write_time(file) - std::chrono::days(days));
    };
    age(before, 40);
    look("blue");
    EXPECT_FALSE(std::filesystem::exists(before)) << "nobody needs the old one any more";
    for (const std::string& file : keptFiles("red")) Core::WriteFile(file, blue);
    for (int i = 0; i < 2; ++i) {
        for (const std::string& file : keptFiles("red")) age(file, 20);
        EXPECT_EQ(look("red"), "#0000ff") << "what is in use stays";
    }
}

}  // namespace
}  // namespace Engine
