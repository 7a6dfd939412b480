#include "Orvane2/Battle/EndScreen.h"

#include "Orvane2/Battle/BattleTest.h"
#include "Orvane2/Home/MenuTest.h"
#include "SharedModel/Models/BattleShip.h"

namespace Orvane2 {
namespace {

struct EndScreenTest : BattleTest {
    // As if the battle had come to this end.
    void End(ResultPanelType result, std::shared_ptr<SharedModel::FinalizeBattleResponse> response) {
        Scene().BattleFinalised({result, std::move(response)});
        world.Steps(2, 0.05);
    }
    std::string TextOf(std::string_view label) {
        return std::string(canvas->Find(label)->Get<Engine::Label>()->Text());
    }
    bool IsAsking() { return canvas->Find("Prompt")->Get<Engine::CanvasGroup>()->Alpha() == 1; }
    void Look(const std::string& picture) {
        SavePicture(picture, 1280, 720);
        for (int i = 0; i < 2; ++i) {
            SavePicture(picture + "-phone", 844, 390);
            Engine::Canvas::SetDensity(160);
        }
        Engine::Canvas::SetDensity(0);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2);
    }
};

TEST_F(EndScreenTest, AVictoryIsToldStepByStep) {
    GoToBattle("captain");
    const auto response = std::make_shared<SharedModel::FinalizeBattleResponse>();
    response->PreRank = 6;
    response->AfterRank = 2;
    End(ResultPanelType::Win, response);
    world.Steps(20, 0.05);
    EXPECT_EQ(TextOf("Outcome/Title"), "Victory");
    Tap("Wall");
    ASSERT_TRUE(Becomes([&] { return canvas->Find("Ranks")->Get<Engine::CanvasGroup>()->Alpha() == 1; }));
    Look("battle-end-ranks");
    Tap("Wall");  // the crew comes in
    world.Steps(20, 0.05);
    Look("battle-end-crew");
    Tap("Wall");  // and the parcels are opened
    world.Steps(12, 0.05);
    EXPECT_FALSE(IsAsking());
    Look("battle-end-spoils");
    EXPECT_TRUE(Becomes([&] { return IsAsking(); }));
    Look("battle-end-win");
}

}  // namespace
}  // namespace Orvane2
