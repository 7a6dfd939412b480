#include "Orvane2/Battle/MissileEntity.h"

#include "Engine/Effects/EffectPool.h"
#include "Orvane2/Battle/CraftEntity.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Ships/ShipPictures.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/TestDesigns.h"

namespace Orvane2 {
namespace {

using Engine::Vector3;
using SharedModel::FlightType;
using SharedModel::MissileType;

// Shots at a thing in the battle's origin, from 200 units away.
struct MissileTest : testing::Test {
    MissileTest() {
        SharedModel::InstallDesigns<SharedModel::ShipDesign>(
            R"({"1":{"Id":1,"Rows":1,"Columns":4,"ShipLevel":1,"Mask":"1111"}})");
        SharedModel::InstallDesigns<SharedModel::RoomDesign>(
            R"({"1":{"Id":1,"RoomType":6,"Rows":1,"Columns":1,"Capacity":4,"SupportedGridTypes":1}})");
        SharedModel::PlaceRoom(*client.Data->Ship(), 1, 1, 0, 2);
        missile.StartLocation = Way(0);
    }
    template <class T>
    T& Shoot(MissileType type, FlightType flight, Vector3 to = {200, 0, 0}) {
        missile.MissileType = type, missile.FlightType = flight;
        auto& view = dynamic_cast<T&>(CreateMissileG0(missile, layer, ship.TryGet()));
        view.Shot({0, 0, 0}, to, [this] { ++hits; });
        return view;
    }
    static SharedModel::Point Way(double part) { return {200 * (1 - part), 0}; }

    TestClient client;
    Engine::Object& layer = Engine::Object::Create("Layer");
    Engine::Handle<ShipBattleEntity> ship;
    SharedModel::Missile missile;
    int hits = 0;
};

TEST_F(MissileTest, ARocketFollowsTheBattleAndHitsOnce) {
    const Engine::Handle<MissileEntity> rocket = &Shoot<MissileEntity>(MissileType::Rocket, FlightType::Linear);
    const std::pair<double, float> cases[] = {{-1, 0}, {0, 0}, {0.5, 100}, {1, 200}};
    for (const auto& [part, x] : cases) {
        rocket->UpdateBattleEntityPosition(Way(part));
        EXPECT_NEAR(rocket->Object().WorldPosition().x, x, 0.01f) << part;
    }
    rocket->TriggerEndAction();
    rocket->TriggerEndAction();
    EXPECT_EQ(hits, 1);
    EXPECT_FALSE(rocket->model->Object().IsActive());
    client.World.Steps(8);
    EXPECT_FALSE(rocket);
}

TEST_F(MissileTest, ARocketThatStrikesAtOnceHitsWhenItArrives) {
    MissileEntity& clap = Shoot<MissileEntity>(MissileType::Rocket, FlightType::Immediate);
    clap.TriggerEndAction();
    EXPECT_EQ(hits, 0);
    client.World.Steps(2);
    EXPECT_EQ(hits, 1);
    EXPECT_NEAR(clap.Object().WorldPosition().x, 200, 0.01f);
}

TEST_F(MissileTest, AShotAtACraftFliesWhereThatIsNow) {
    SharedModel::Craft craft;
    missile.TargetCraft = &craft;
    MissileEntity& clap = Shoot<MissileEntity>(MissileType::Rocket, FlightType::Linear);
    clap.Chase({200, 100, 0}, {200, 400});
    clap.UpdateBattleEntityPosition({200, 200});
    EXPECT_EQ(clap.Object().WorldPosition(), Vector3(100, 50, 0));
    const Engine::Vector4 ahead = clap.Object().WorldMatrix()[0];
    EXPECT_NEAR(ahead.y / ahead.x, 0.5f, 0.01f) << "it looks where it flies";
}

TEST_F(MissileTest, WhatTheRoomEvadedHitsNothing) {
    MissileEntity& rivet = Shoot<MissileEntity>(MissileType::TurretBullet, FlightType::Linear);
    rivet.RoomEvadedMissileAnimation();
    rivet.TriggerEndAction();
    EXPECT_EQ(hits, 0);
}

TEST_F(MissileTest, LightThatFliesStraightIsAPieceAndTheRestAWholeBeam) {
    auto& piece = Shoot<LaserLinearEntity>(MissileType::Laser, FlightType::Linear);
    piece.UpdateBattleEntityPosition(Way(0.5));
    EXPECT_NEAR(piece.laser->Points().front().x, 100 - piece.projectileTrailLength, 0.01f);
    EXPECT_NEAR(piece.laser->Points().back().x, 100, 0.01f);
    const Engine::Handle<LaserLinearEntity> beam = &Shoot<LaserLinearEntity>(MissileType::Laser, FlightType::Homing);
    beam->UpdateBattleEntityPosition(Way(0.5));
    EXPECT_EQ(beam->laser->Points(), (std::vector<Vector3>{{0, 0, 0}, {200, 0, 0}}));
    beam->TriggerEndAction();
    client.World.Steps(7);
    EXPECT_FALSE(beam);
}

TEST_F(MissileTest, ALaserStrikesAtOnceAndEndsAtAShield) {
    const Engine::Handle<LaserImmediateEntity> free =
        &Shoot<LaserImmediateEntity>(MissileType::Laser, FlightType::Immediate);
    client.World.Steps(2);
    EXPECT_EQ(hits, 1);
    client.World.Steps(8);
    EXPECT_FALSE(free);

    Engine::Object& scene = Engine::Object::Create("Scene");
    scene.SetPosition({1000, 0, 0});
    ship = dynamic_cast<ShipBattleEntity*>(&CreateShipByType(ShipEntityType::Battle, client.Data->Ship(), scene));
    ship->ShipModel()->Shield = 400;
    ship->ActivateShield();
    client.World.Steps(6);
    auto& stopped = Shoot<LaserImmediateEntity>(MissileType::Laser, FlightType::Immediate, {1000, 0, 0});
    client.World.Steps(2);
    EXPECT_EQ(hits, 2);
    const float edge = stopped.laser->Points().back().x;
    EXPECT_LT(edge, 1000 - ship->Width() / 2);
    auto& piece = Shoot<LaserLinearEntity>(MissileType::Laser, FlightType::Linear, {1000, 0, 0});
    piece.UpdateBattleEntityPosition(Way(0.99));
    EXPECT_NEAR(piece.laser->Points().back().x, edge, 0.1f);
    auto& rocket = Shoot<MissileEntity>(MissileType::Rocket, FlightType::Linear, {1000, 0, 0});
    rocket.UpdateBattleEntityPosition(Way(0.99));
    EXPECT_NEAR(rocket.Object().WorldPosition().x, 990, 0.1f);
    Shoot<LaserImmediateEntity>(MissileType::Laser, FlightType::Immediate, {0, 900, 0});
    client.World.Steps(2);
    EXPECT_EQ(hits, 2) << "it passed by";
}

TEST_F(MissileTest, ACraftCirclesAroundWhatItReached) {
    SharedModel::Craft craft;
    auto& view = Engine::Template::Load("Ships/Craft")->Instantiate<CraftEntity>(&layer);
    view.Initialise(craft, {0, 0, 0}, {500, 40, 0});
    craft.ReachTargetRoom = true;
    float nearest = 1000, farthest = 0;
    for (int frame = 0; frame < 400; ++frame) {
        client.World.Steps(1, 1.0 / 60);
        view.UpdateBattleEntityPosition(craft);
        if (frame < 100) continue;
        const float distance = glm::distance(view.Object().Placement().Position, {500, 40, 0});
        nearest = std::min(nearest, distance), farthest = std::max(farthest, distance);
    }
    EXPECT_GT(nearest, 80);
    EXPECT_LT(farthest, 100);
}

// Each kind in flight, as build/pictures/view-shots.png.
TEST_F(ShipPictures, ShowShots) {
    Show<ShipBattleEntity>("newcomer", ShipEntityType::Battle);
    eye->Object().SetPosition({150, 0, -420});
    Engine::Object& layer = Engine::Object::Create("Layer");
    const int designs[] = {301, 37, 45, 34, 28, 6, 307};
    std::vector<std::pair<SharedModel::Missile, Engine::Handle<MissileEntityBase>>> shots(std::size(designs));
    float y = 150;
    for (size_t i = 0; i < shots.size(); ++i, y -= 50) {
        auto& [missile, view] = shots[i];
        missile.MissileDesign = SharedModel::MissileDesign::FindById(designs[i]);
        missile.MissileType = i == 6 ? MissileType::Projectile : missile.MissileDesign->MissileType;
        missile.FlightType = missile.MissileDesign->FlightType;
        missile.StartLocation = MissileTest::Way(0);
        view = &CreateMissileG0(missile, layer, nullptr);
        view->Shot({480, y, 0}, {130, y - 40, 0}, {});
    }
    for (int step = 0; step < 18; ++step) {
        for (auto& [missile, view] : shots)
            if (view) view->UpdateBattleEntityPosition(MissileTest::Way(step / 30.0));
        world.Steps(1, 1.0 / 60);
    }
    Engine::EffectPool::PlayOnce("Effects/Debris", layer, {120, 60, 0});
    world.Steps(8, 1.0 / 60);
    SavePicture("view-shots", 1920, 1080);
}

}  // namespace
}  // namespace Orvane2
