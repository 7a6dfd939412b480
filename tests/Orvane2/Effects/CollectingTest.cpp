#include "Engine/Audio/Audio.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Ships/Rooms/RoomMainEntity.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"

namespace Orvane2 {
namespace {

using CollectingTest = MenuTest;

TEST_F(CollectingTest, WhatIsInASackFliesToItsStoreAndIsHeardThere) {
    ComeHome("captain");
    Engine::Object* sack = nullptr;
    const auto findOre = [&] {
        for (RoomEntity* const room : Ship().RoomEntities())
            if (room->ResourceObject() && room->Room->Design().ManufactureType == SharedModel::ItemType::Mineral)
                sack = room->ResourceObject();
        return sack != nullptr;
    };
    ASSERT_TRUE(Becomes(findOre));
    Tap(PlaceOf(sack->WorldPosition()));
    const auto isHeard = [] {
        const std::vector<std::string> heard = Engine::Audio::Heard();
        return std::ranges::find(heard, "interface/mineral") != heard.end();
    };
    EXPECT_TRUE(Becomes(isHeard));
    world.Steps(4, 1.0 / 60);
    SavePicture("home-collect", 1280, 720);
}

}  // namespace
}  // namespace Orvane2
