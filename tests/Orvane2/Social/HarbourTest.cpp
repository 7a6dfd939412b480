#include <gmock/gmock.h>

#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Social/MessageManager.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

struct HarbourTest : HomeTest {
    void Look(const std::string& name, int width = 1920, int height = 1080) {
        world.Steps(20, 0.1);
        SavePicture(name, width, height);
    }
};

TEST_F(HarbourTest, EveryHouseOfTheQuayOpens) {
    ComeHome("admiral");
    for (const auto tab : Core::EnumValues<SocialTabEnum>()) {
        OpenSpecificSocialPanel(tab);
        Look("harbour-" + Core::EnumName(tab));
    }
}

}  // namespace Orvane2
