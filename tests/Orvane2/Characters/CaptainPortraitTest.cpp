#include "Orvane2/Characters/CaptainPortrait.h"

#include "Orvane2/Assets/AssetPackController.h"
#include "Orvane2/Home/HomeTest.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {
namespace {

struct CaptainPortraitTest : HomeTest {};

TEST_F(CaptainPortraitTest, OthersKnowThePlayerByTheHeadOfTheCaptain) {
    ComeHome("newcomer");
    const SharedModel::Text& picture = DataController::Instance()->User()->ProfileImageUrl;
    ASSERT_TRUE(picture.IsNullOrEmpty());
    ASSERT_TRUE(Becomes([&] {
        Draw(640, 360);  // it is taken while the game draws
        return !picture.IsNullOrEmpty() && !world.FindFirst<CaptainPortrait>();
    }));
    const std::string url = DataController::Instance()->User()->GetProfileImageUrl().Value();
    EXPECT_TRUE(Wait(AssetPackController::Instance()->LoadSprite(url))) << url;
    CaptainPortrait::SendIfNew();  // nothing has changed
    EXPECT_FALSE(world.FindFirst<CaptainPortrait>());
    CaptainPortrait::SendAnew();
    EXPECT_TRUE(world.FindFirst<CaptainPortrait>());
}

}  // namespace
}  // namespace Orvane2
