#include <gtest/gtest.h>

#include <algorithm>
#include <glm/geometric.hpp>

#include "Engine/Rotation.h"
#include "Engine/Stage/Sprites.h"
#include "Engine/TestWorld.h"
#include "Orvane2/Deeds/Flights.h"
#include "Orvane2/Effects/CombineMeshesByMaterial.h"
#include "Orvane2/Effects/DissolveController.h"
#include "Orvane2/Effects/FaceCamera.h"
#include "Orvane2/Effects/FactureHelper.h"
#include "Orvane2/Effects/MaterialHandler.h"
#include "Orvane2/Effects/ParticleManager.h"
#include "Orvane2/Effects/RoomDamageFlashEffectController.h"
#include "Orvane2/Effects/ShaderAnimationController.h"
#include "Orvane2/Effects/UW.h"
#include "Orvane2/Effects/UltimateEffectController.h"
#include "Orvane2/Helpers/ParticleHelper.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Rooms/ItemResourceEntity.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Ship/ShipResources.h"

namespace Orvane2 {
namespace {

using Engine::Object, Engine::ShaderProperty;
using SharedModel::ResourceType;

// It shows gas and research points alone.
class GasScreen : public GameScreen {
public:
    Engine::Handle<Engine::Image> Sign;
    Engine::Image* IconOf(ResourceType resource) override {
        return resource == ResourceType::Gas || resource == ResourceType::ResearchPoint ? Sign.TryGet() : nullptr;
    }
    COMPONENT
};

DESCRIBE_COMPONENT(GasScreen, GameScreen)
END

struct EffectsOfShaders : testing::Test {
    ~EffectsOfShaders() override { EXPECT_EQ(World.Log(), std::vector<std::string>()); }
    Object& Make(const std::string& text) {
        _templates.push_back(Engine::Template::Parse(text, "test"));
        return _templates.back()->Instantiate();
    }
    Object* FindRoot(std::string_view name) {
        const auto found = std::ranges::find(World.Roots(), name, [](const auto& root) { return root->Name; });
        return found == World.Roots().end() ? nullptr : found->get();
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
    EXPECT_EQ(value("_BurnFade"), -1) << "it looks as before";
    controller.autoPlay = false;
    lamp.SetActive(true);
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

TEST_F(EffectsOfShaders, AHitRoomBlinksThreeTimesAfterTheLastHit) {
    Object& room = Make(R"({"Name": "Room", "Size": [50, 50], "Children": [{"Name": "Flash", "Active": false}],
        "RoomDamageFlashEffectController": {"roomDamageFlashSpr": "Flash", "flashFrequency": 3, "flashTime": 0.1}})");
    auto& controller = *room.Get<RoomDamageFlashEffectController>();
    const auto blinks = [&](int steps) {
        int count = 0;
        while (steps-- > 0) {
            const bool wasLit = controller.roomDamageFlashSpr->IsActive();
            World.Step(0.01);
            count += !wasLit && controller.roomDamageFlashSpr->IsActive();
        }
        return count;
    };
    controller.StartDamageFlashEffect();
    EXPECT_EQ(blinks(25), 1) << "besides the one that began at once";
    controller.StartDamageFlashEffect();
    EXPECT_EQ(blinks(100), 3);
    controller.StartDamageFlashEffect();
    room.SetActive(false);
    room.SetActive(true);
    EXPECT_FALSE(controller.roomDamageFlashSpr->IsActive());
    controller.StartDamageFlashEffect();
    EXPECT_TRUE(controller.roomDamageFlashSpr->IsActive());
}

TEST_F(EffectsOfShaders, WhatIsEarnedFliesToItsSign) {
    constexpr std::pair<int, int> drops[] = {{350, 4}, {1000, 10}, {5000, 35}};
    for (const auto& [quantity, count] : drops) EXPECT_EQ(ParticleManager::DropsFor(quantity), count);
    Object& services = Object::Create("Services");
    services.Add<ParticleManager>();
    Object& screen = Object::Create("Screen");
    screen.Add<Engine::Canvas>();
    Object& sign = Object::Create("Sign", &screen);
    screen.Add<GasScreen>().Sign = &sign.Add<Engine::Image>();
    sign.SetPosition({300, 200, 0});
    const auto flying = [&] {
        Object* const sky = FindRoot("Drops");
        return sky ? sky->GetAllInChildren<Engine::Image>().size() : 0;
    };
    ParticleManager::CreateUIResourceCollectionEffect(ResourceType::Mineral, 5, {0, 0, 0});
    World.Steps(2, 0.05);
    EXPECT_EQ(flying(), 0u) << "nobody shows it";
    ParticleManager::CreateUIResourceCollectionEffect(ResourceType::Gas, 5, {0, 0, 0});
    World.Steps(8, 0.05);
    EXPECT_EQ(flying(), 5u);
    World.Steps(12, 0.05);
    EXPECT_EQ(flying(), 0u);
    Deeds::FlyToStores(SharedModel::ParseObject::Parse("mineral:900|researchpoint:30"), {0, 0, 0});
    World.Steps(8, 0.05);
    EXPECT_EQ(flying(), 4u) << "no money, and yet it has a sign";
}

TEST_F(EffectsOfShaders, AnEffectLastsAsLongAsItsUserWants) {
    Object& services = Object::Create("Services");
    auto& manager = services.Add<ParticleManager>();
    Object& room = Object::Create("Room");
    const auto duration = [](const Object& effect) { return effect.GetInChildren<Engine::Particles>()->Duration; };
    const auto take = [&](float seconds) {
        return manager.CreateParticleEffectTypeWithDuration(ParticleType::RushRoomAmmo, room, {}, {1, 1, 1}, seconds);
    };
    const float usual = duration(*manager.CreateParticleEffectType(ParticleType::RushRoomAmmo, room));
    Object& longer = *take(7);
    EXPECT_EQ(duration(longer), 7);
    manager.ManuallyRecycleParticle(longer);
    EXPECT_EQ(duration(*manager.CreateParticleEffectType(ParticleType::RushRoomAmmo, room)), usual);
    EXPECT_EQ(take(7), &longer);

    const Engine::TemplateLink sparkle("Effects/Collect");
    const Engine::Handle<Object> once =
                                     &ParticleManager::CreateAssetPackParticle(sparkle, room, {3, 0, 0}, {1, 1, 1}, 1),
                                 lasting = &ParticleManager::CreateAssetPackParticle(sparkle, room, {}, {1, 1, 1});
    EXPECT_EQ(once->WorldPosition().x, 3);
    ParticleHelper::SetParticleGroupMaximum(*lasting, 1);
    ParticleHelper::Play(*lasting);
    World.Steps(1, 0.02);
    for (const auto& particles : lasting->GetAllInChildren<Engine::Particles>()) EXPECT_LE(particles->Count(), 1u);
    ParticleHelper::Stop(*lasting);
    for (const auto& particles : lasting->GetAllInChildren<Engine::Particles>()) EXPECT_FALSE(particles->IsPlaying());
    World.Steps(15, 0.1);
    EXPECT_FALSE(once);
    EXPECT_TRUE(lasting);
}

// Two red ones and a blue one, below an object that stands elsewhere.
TEST_F(EffectsOfShaders, MeshesThatLookAlikeBecomeOne) {
    Object& field = Object::Create("Field");
    field.SetPosition({100, 0, 0});
    field.Add<CombineMeshesByMaterial>();
    const auto triangle = std::make_shared<const Engine::Mesh>(
        Engine::Mesh{.Corners = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}}, .Uvs = {}, .Indices = {0, 1, 2}, .Locals = {}});
    const auto paint = std::make_shared<Engine::Material>();
    for (const float x : {1.0f, 2.0f, 3.0f}) {
        auto& renderer = Object::Create("Part", &field).Add<Engine::MeshRenderer>();
        renderer.SetMesh(triangle);
        renderer.Object().SetPosition({x, 0, 0});
        if (x < 3) renderer.SetMaterial(paint);
    }
    ASSERT_EQ(FactureHelper::GetAllRenderers(field).size(), 3u);
    World.Steps(1);
    const auto shown = FactureHelper::GetAllRenderers(field);
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(FactureHelper::GetFirstAvailableShareMaterial(shown), paint);
    const auto* const largest = VertexHelper::GetChildMeshRendererWithMostVertices(field);
    EXPECT_EQ(largest, shown.front());
    const auto whole = FactureHelper::GetMesh(largest->Object());
    EXPECT_EQ(whole->Corners[3], Engine::Vector3(2, 0, 0)) << "where it stood";
    EXPECT_EQ(whole->Indices, (std::vector<uint32_t>{0, 1, 2, 3, 4, 5}));

    EXPECT_EQ(FactureHelper::GetMesh(field), nullptr);
    EXPECT_EQ(std::exchange(World.Log(), {}).size(), 1u);
}

TEST_F(EffectsOfShaders, AMaterialDissolvesEachTimeItIsToldTo) {
    const auto material = std::make_shared<Engine::Material>(Engine::Material{"Effects"});
    Object& card = Object::Create("Card");
    card.Add<Engine::SpriteRenderer>().SetMaterial(material);
    card.Add<DissolveController>();
    const auto startTime = [&](float shallStart) {
        material->Values.Set(ShaderProperty("_StartAnimation"), Engine::Vector4(shallStart));
        World.Steps(2, 0.5);
        return material->Values.Get(ShaderProperty("_FadeStartTime")).x;
    };
    EXPECT_LT(startTime(0), 0);
    const float first = startTime(1);
    EXPECT_GT(first, 0);
    EXPECT_EQ(startTime(1), first);
    EXPECT_EQ(startTime(0), first);
    EXPECT_GT(startTime(1), first);
}

TEST_F(EffectsOfShaders, AResourceFliesWhereItIsSent) {
    Object& room =
        Make(R"({"Name": "Room", "Position": [50, 0, 0], "Children": [{"Name": "Store", "Position": [0, 30, 0]},
        {"Name": "Sack", "Scale": [3, 3, 1], "ItemResourceEntity": {"model": "Picture", "target": "Store", "delay": 0.5},
            "Children": [{"Name": "Picture", "SpriteRenderer": {}}]}]})");
    Object &sack = *room.Find("Sack"), &store = *room.Find("Store");
    std::vector<Object*> arrived;
    auto& resource = *sack.Get<ItemResourceEntity>();
    resource.onTargetAnimationFinish.Add([&](Object& what, Object& where) { arrived = {&what, &where}; });
    resource.StartAnimate();
    World.Steps(14, 0.1);
    EXPECT_TRUE(arrived.empty());
    World.Steps(3, 0.1);
    EXPECT_EQ(arrived, (std::vector{&sack, &store}));
    EXPECT_EQ(sack.WorldPosition(), store.WorldPosition());
    EXPECT_EQ(sack.Placement().Scale, Engine::Vector3(1));
}

TEST_F(EffectsOfShaders, APictureRunsPastWhileItIsTold) {
    Object& band = Make(R"({"Name": "Band", "SpriteRenderer": {}, "UW": {"ScrollX": 2}})");
    const auto speed = [&] { return band.Get<Engine::StageGraphic>()->Values().Get(ShaderProperty("_UVScrollSpeed")); };
    EXPECT_EQ(speed(), Engine::Vector4(-2, -0.5f, 0, 0));
    band.Get<UW>()->SetEnabled(false);
    EXPECT_EQ(speed(), Engine::Vector4(0));
}

TEST_F(EffectsOfShaders, AnImageGlowsWithTheMaterialThatItIsGiven) {
    auto& controller = *Make(R"({"Name": "Card", "Canvas": {}, "Image": {}, "ImageUltimateEffectController": {}})")
                            .Get<ImageUltimateEffectController>();
    ASSERT_TRUE(controller.image);
    controller.OutlineEffect(true);  // of nothing yet
    controller.image->SetMaterial(std::make_shared<Engine::Material>(Engine::Material{"Effects"}));
    controller.RegisterTargetSkinMaterial(controller.image->Material());
    controller.OutlineEffect(true);
    EXPECT_EQ(controller.image->Material()->Values.Get(ShaderProperty("_InnerOutlineFade")).x, 0.188f);
}

TEST_F(EffectsOfShaders, AnEffectIsGivenBackOnce) {
    Object& services = Object::Create("Services");
    auto& manager = services.Add<ParticleManager>();
    Object& room = Object::Create("Room");
    const auto take = [&] { return manager.CreateParticleEffectType(ParticleType::RushRoomAmmo, room); };
    EXPECT_EQ(manager.CreateParticleEffectType(ParticleType::None, room), nullptr);
    Object& rush = *take();
    World.Steps(5, 0.5);
    EXPECT_FALSE(rush.IsActive()) << "its time is over";
    manager.ManuallyRecycleParticle(rush);
    EXPECT_EQ(take(), &rush);
    EXPECT_NE(take(), &rush);
    manager.ClearAll();
    EXPECT_EQ(take(), nullptr);
    const Engine::Handle<Object> late = &rush;
    manager.ManuallyRecycleParticle(rush);
    EXPECT_FALSE(late);
}

}  // namespace
}  // namespace Orvane2
