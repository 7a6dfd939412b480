#include "Engine/Effects/EffectPool.h"
#include "Engine/Effects/Particles.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Effects/BattleEffectPool.h"
#include "Orvane2/Effects/ParticleCollisionFX.h"
#include "Orvane2/Ships/ShipPictures.h"
#include "SharedModel/Models/Designs/MissileDesign.h"

namespace Orvane2 {
namespace {

using BattleEffectPool::Ground;
using Engine::Object, Engine::Particles, Engine::Vector3;
using SharedModel::MissileDesign;

// One missile for each kind of impact, what it hits, and the seconds until all of it is gone.
struct Shot {
    int Design;
    const char* Room;
    double Time;
};
constexpr Shot Shots[] = {
    {43, "RoomBoiler1", 0.6},      {40, "RoomBunkRoom1", 0.9},     {41, "RoomStormGlass1", 0.4},
    {42, "RoomGasStill1", 0.8},    {45, "RoomTinWorkshop1", 0.45}, {343, "RoomGreenhouse1", 1.1},
    {342, "RoomQuarryDrum1", 0.9}, {37, "RoomOreCellar1", 0.7},    {6, "RoomLampStudy1", 0.3},
    {34, "RoomWheelhouse1", 0.6},  {341, "RoomSickBay1", 0.8},     {22, "RoomPaddleEngine1", 0.9}};

class Impacts : public ShipPictures {
protected:
    // Left on a room, right on a shield.
    struct Place {
        Object& Room;
        ShieldBattleEntity& Shield;
    };
    Place Build(size_t i) {
        const Vector3 corner(static_cast<float>(i % 3) * 140, static_cast<float>(i / 3) * -62, 0);
        Object& room = Engine::Template::Load("Stage/Room")->Instantiate();
        room.SetPosition(corner);
        room.Get<Engine::LayeredPicture>()->SetPicture(Shots[i].Room);
        auto& shield = Engine::Template::Load("Ships/Shield")->Instantiate<ShieldBattleEntity>();
        shield.Object().SetPosition(corner + Vector3(70, -25, 0));
        shield.SetShieldScale({50, 56});
        shield.ActivateShield();
        shield.ShieldRecover();
        return {room, shield};
    }
    static void Fire(const Shot& shot, Place& at) {
        const MissileDesign* const design = MissileDesign::FindById(shot.Design);
        BattleEffectPool::PlayMissileImpact(design, at.Room, at.Room.ToWorld({25, -25, 0}), {1, 0, 0}, Ground::Room);
        const Vector3 middle = at.Shield.Object().WorldPosition();
        at.Shield.ApplyHitImpact(*at.Shield.Meet(middle + Vector3(90, 4, 0), middle), design);
    }
    static size_t Flying(const Object& below) {
        size_t count = 0;
        for (const auto& particles : below.GetAllInChildren<Particles>()) count += particles->Count();
        return count;
    }
};

TEST_F(Impacts, EachKindOfShotHasItsOwnAndEndsInTime) {
    std::vector<Place> places;
    for (size_t i = 0; i < std::size(Shots); ++i) {
        places.push_back(Build(i));
        Fire(Shots[i], places.back());  // their models come now
    }
    eye->Object().SetPosition({196, -118, -262});
    world.Steps(30, 0.2);
    constexpr double Frame = 1.0 / 60, Longest = 1.2;
    for (const double part : {0.2, 0.5, 0.8}) {
        for (double now = 0; now < Longest; now += Frame) {
            for (size_t i = 0; i < std::size(Shots); ++i) {
                const double start = Longest - Shots[i].Time * part;
                if (now <= start && start < now + Frame) Fire(Shots[i], places[i]);
            }
            world.Step(Frame);
        }
        SavePicture("impacts-" + std::to_string(static_cast<int>(part * 100)), 1920, 1080);
        for (size_t i = 0; i < std::size(Shots); ++i) EXPECT_GT(Flying(places[i].Room), 0u) << Shots[i].Room;
        world.Steps(30, 0.2);
    }
    for (size_t i = 0; i < std::size(Shots); ++i) {
        Fire(Shots[i], places[i]);
        world.Steps(static_cast<int>(Shots[i].Time / Frame) + 4, Frame);
        EXPECT_EQ(Flying(places[i].Room), 0u) << Shots[i].Room;
    }
}

TEST_F(Impacts, RainSplashesOnTheFloorAndDebrisMakesAShieldRing) {
    const auto rain = Engine::Template::Parse(R"({"Name": "Rain", "Position": [0, 30, 0],
        "ParticleSystem": {"Bursts": [{"Count": 5}], "Duration": 0.1, "Lifetime": 9, "Speed": 40, "Direction": -90, "Size": 1},
        "ParticleCollisionFX": {"collisionFXTemplate": "Effects/Splash", "lifeTime": 0.3}})",
                                              "test");
    Object &room = Object::Create("Room"), &drops = rain->Instantiate(&room);
    drops.Get<ParticleCollisionFX>()->floor = &room;
    world.Steps(7, 0.1);
    EXPECT_EQ(drops.Get<Particles>()->Count(), 5u);
    world.Steps(2, 0.1);
    EXPECT_EQ(drops.Get<Particles>()->Count(), 0u);
    EXPECT_EQ(room.Children().size(), 6u) << "a splash for each drop";
    world.Steps(4, 0.1);
    EXPECT_EQ(room.Children().size(), 1u);

    ShieldBattleEntity& shield = Build(0).Shield;
    drops.Get<ParticleCollisionFX>()->floor = {};
    drops.Get<ParticleCollisionFX>()->shield = &shield;
    drops.SetWorldPosition(shield.Object().WorldPosition() + Vector3(0, 60, 0));
    drops.Get<Particles>()->Play();
    const auto rings = [&] {
        return shield.forceFieldEntity->field->Values().Get(Engine::ShaderProperty("_enableRipple"), {}).x > 0;
    };
    world.Steps(6, 0.1);
    EXPECT_FALSE(rings());
    world.Steps(4, 0.1);
    EXPECT_TRUE(rings());
    EXPECT_EQ(drops.Get<Particles>()->Count(), 0u);
}

}  // namespace
}  // namespace Orvane2
