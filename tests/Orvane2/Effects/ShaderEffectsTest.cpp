#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "Engine/Rotation.h"
#include "Engine/Stage/Sprites.h"
#include "Engine/TestWorld.h"
#include "Orvane2/Effects/FaceCamera.h"
#include "Orvane2/Effects/MaterialHandler.h"
#include "Orvane2/Effects/ShaderAnimationController.h"
#include "Orvane2/Session/GameScene.h"

namespace Orvane2 {
namespace {

using Engine::Object, Engine::ShaderProperty;

struct EffectsOfShaders : testing::Test {
    ~EffectsOfShaders() override { EXPECT_EQ(World.Log, std::vector<std::string>()); }
    Object& Make(const std::string& text) {
        _templates.push_back(Engine::Template::Parse(text, "test"));
        return _templates.back()->Instantiate();
    }
    Engine::TestWorld World;

private:
    std::vector<std::unique_ptr<Engine::Template>> _templates;
};

TEST_F(EffectsOfShaders, ATemplateTellsThem) {
    Object& lamp = Make(R"({"Name": "Lamp", "SpriteRenderer": {}, "ShaderAnimationController": {
        "targeType": "SpriteRenderer", "waitUntilSingal": true, "loopAnimation": true, "shaderAnimationModels": [
            {"propertyName": "_SineGlowFade", "duration": 1}, {"propertyName": "_BurnFade", "valueFromTo": [1, 0], "duration": 2}]}})");
    auto& controller = *lamp.Get<ShaderAnimationController>();
    const auto value = [&](const char* name) {
        return lamp.Get<Engine::StageGraphic>()->Values().Get(ShaderProperty(name), Engine::Vector4(-1)).x;
    };
    World.Steps(3, 0.1);
    EXPECT_EQ(value("_SineGlowFade"), -1) << "nothing told it to begin";
    controller.autoPlay = true;
    World.Steps(6, 0.1);
    EXPECT_NEAR(value("_SineGlowFade"), 0.5f, 0.11f);
    World.Steps(9, 0.1);
    EXPECT_EQ(value("_SineGlowFade"), 1) << "waits for the longer one";
    EXPECT_NEAR(value("_BurnFade"), 0.25f, 0.11f);
    World.Steps(10, 0.1);
    EXPECT_LT(value("_SineGlowFade"), 0.9f) << "both begin again";
    EXPECT_GT(value("_BurnFade"), 0.5f);
    controller.Stop();
    EXPECT_EQ(value("_BurnFade"), 0);
    World.Steps(10, 0.1);
    EXPECT_EQ(value("_BurnFade"), 0);
    lamp.SetActive(false);
    EXPECT_EQ(value("_BurnFade"), 1) << "ready for the next time";
}

TEST_F(EffectsOfShaders, OneThatIsOverTakesItsTargetAlong) {
    const Engine::Handle<Object> card =
        &Make(R"({"Name": "Card", "Canvas": {}, "Image": {}, "ShaderAnimationController": {
        "autoPlay": true, "autoDestroyWhenDone": true, "shaderAnimationModels": [
            {"propertyName": "_FullGlowDissolveFade", "valueFromTo": [1, 0], "duration": 0.5}]}})");
    World.Steps(4, 0.1);
    const auto material = card->Get<Engine::Image>()->Material();
    ASSERT_TRUE(material);
    EXPECT_LT(material->Values.Get(ShaderProperty("_FullGlowDissolveFade")).x, 0.9f);
    World.Steps(4, 0.1);
    EXPECT_FALSE(card);
}

TEST_F(EffectsOfShaders, MaterialsComeAndGoInAnyOrder) {
    auto& hull = Object::Create("Hull").Add<Engine::SpriteRenderer>();
    const auto light = std::make_shared<Engine::Material>(), glow = std::make_shared<Engine::Material>();
    MaterialHandler first(hull.Object()), second(hull.Object());
    first.AddMaterial(light);
    second.AddMaterial(glow);
    EXPECT_EQ(hull.Materials(), (std::vector{std::shared_ptr<Engine::Material>(), light, glow}));
    first.ResetMaterial();
    EXPECT_EQ(hull.Materials(), (std::vector{std::shared_ptr<Engine::Material>(), glow}));
    second.ResetMaterial();
    EXPECT_TRUE(hull.Materials().empty());
}

TEST_F(EffectsOfShaders, FlatThingsFaceTheCamera) {
    Object::Create("Services").Add<FaceCameraController>();
    auto& scene = Object::Create("Scene").Add<GameScene>();
    scene.mainCamera = &Object::Create("Eye").Add<Engine::Camera>();
    Object &ship = Object::Create("Ship"), &star = Object::Create("Star", &ship);
    ship.SetRotation(Engine::FromAngles({0, 70, 0}));
    star.Add<FaceCamera>();
    const auto isFacing = [&] {
        World.Steps(1);
        return glm::distance(Engine::Vector3(star.WorldMatrix()[2]), scene.mainCamera->Forward()) < 1e-3f;
    };
    EXPECT_TRUE(isFacing());
    scene.mainCamera->Object().SetRotation(Engine::FromAngles({20, -40, 0}));
    EXPECT_TRUE(isFacing());
    star.Get<FaceCamera>()->SetEnabled(false);
    scene.mainCamera->Object().SetRotation(Engine::FromAngles({0, 0, 0}));
    EXPECT_FALSE(isFacing());
}

}  // namespace
}  // namespace Orvane2
