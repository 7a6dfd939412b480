#include <gtest/gtest.h>

#include "Engine/TestWorld.h"
#include "TenvoEngine/Extensions/Collections.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Extensions/ObjectPoolController.h"
#include "TenvoEngine/Extensions/StringHelper.h"

namespace TenvoEngine {

using Engine::Object, Engine::TestWorld, Engine::Vector2;

TEST(Extensions, ShapesTexts) {
    EXPECT_EQ(Truncate("Tin Whistle", 11, "..."), "Tin Whistle");
    EXPECT_EQ(Truncate("Tin Whistle", 3, "..."), "Tin...");
    EXPECT_EQ(GetUserNameNoNumber("Wick#the#12"), "Wick#the");
    EXPECT_EQ(GetUserNameNoNumber("Wick"), "Wick");
    EXPECT_EQ(GetNonLetterSubstring("Old Tern 7 b"), (std::pair<std::string, std::string>("Old Tern ", "7 b")));
    EXPECT_EQ(GetNonLetterSubstring("7 b"), (std::pair<std::string, std::string>("", "7 b")));
    for (const auto& [number, word] : std::vector<std::pair<int, std::string>>{{0, "ZERO"},
                                                                               {10, "TEN"},
                                                                               {19, "NINETEEN"},
                                                                               {40, "FORTY"},
                                                                               {42, "FORTY TWO"},
                                                                               {100, "Number out of range"}})
        EXPECT_EQ(NumberToText(number), word);
    for (const auto& [number, ending] : std::vector<std::pair<int, std::string>>{
             {0, "th"}, {1, "st"}, {2, "nd"}, {3, "rd"}, {11, "th"}, {13, "th"}, {21, "st"}, {111, "th"}, {101, "st"}})
        EXPECT_EQ(ToOrdinalWords(number), ending) << number;
    const SharedModel::Point point(1.5, 2.5, 7);
    EXPECT_EQ(LogProperties(&point), "X: 1.5\nY: 2.5\nRoomId: 7\n");
    EXPECT_EQ(LogProperties<SharedModel::Point>(nullptr), "Object is null.");
}

TEST(Extensions, ChoosesAndCounts) {
    const std::vector<std::pair<int, char>> list{{1, 'a'}, {3, 'b'}, {3, 'c'}, {2, 'd'}};
    const auto best = [&](auto isBetter) { return GetBestValue<std::pair<int, char>>(list, isBetter).second; };
    EXPECT_EQ(best([](auto& a, auto& b) { return b.first > a.first; }), 'b');
    EXPECT_EQ(best([](auto& a, auto& b) { return b.first >= a.first; }), 'c');
    const std::vector<SharedModel::ParseEntity> entries{{5, 1}, {7, 2}, {5, 3}};
    const auto counts = Consolidate(entries);
    EXPECT_EQ(counts.Get(5), 4);
    EXPECT_EQ(counts.Get(7), 2);
    std::vector<int> numbers{1, 2, 3};
    AddOrUpdate(numbers, 7, 9);
    AddOrUpdate(numbers, 0, 4);
    EXPECT_EQ(numbers, (std::vector{4, 2, 3, 9}));
}

TEST(Extensions, LayersReachWhatComesLater) {
    TestWorld world;
    Object& room = Object::Create("Room");
    SetSceneObjectLayerRecursively(room, 5, 3);
    world.Steps(2);
    Object& late = Object::Create("Late", &room);
    late.SetLayer(0);
    world.Steps(2);
    EXPECT_EQ(late.Layer(), 5);
    SetSceneObjectLayerRecursively(room, 6, 9);
    SetSceneObjectLayerRecursively(room, 1, 0);
    world.Steps(5);
    EXPECT_EQ(late.Layer(), 1);
}

TEST(Extensions, MovesEdgesOneByOne) {
    TestWorld world;
    Object& parent = Object::Create("Parent");
    parent.SetSize({400, 200});
    Object& child = Object::Create("Child", &parent);
    child.SetAnchors({0, 0}, {1, 1});
    child.SetPivot({0.2f, 1});
    TopBotRightLeft(child, 10);
    Left(child, 30);
    Top(child, 50);
    EXPECT_EQ(child.Rectangle().Size(), Vector2(360, 140));
    EXPECT_EQ(GetWorldCenter(child), Vector2(-200 + 30 + 180, -100 + 10 + 70));
}

TEST(Extensions, PoolsCopiesOfATemplate) {
    TestWorld world;
    const auto arrow = Engine::Template::Parse(R"({"Name": "Arrow", "Button": {}})", "Arrow");
    ObjectPoolController<Engine::Button> pool(
        *arrow, [](const auto& button) { button->Object().SetActive(true); },
        [](const auto& button) { button->Object().SetActive(false); });
    const auto first = pool.ObjectPool.Take();
    EXPECT_EQ(first->Object().Path(), "Object Arrow Pool Container/Arrow");
    pool.ObjectPool.Release(first);
    EXPECT_FALSE(first->Object().IsActive());
    EXPECT_EQ(pool.ObjectPool.Take(), first);
}

}  // namespace TenvoEngine
