#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/MarketMessages.h"

namespace Orvane2 {
namespace {

struct MailTest : MenuTest {
    void Press(const std::string& name) {
        Tap(ScreenBounds(*Panels().Find(name)).Center());
        world.Steps(20, 0.05);
    }
};

TEST_F(MailTest, WhatWasSoldIsClaimedAndPutAway) {
    ComeHome("admiral");
    OpenSpecificSocialPanel(SocialTabEnum::Mail);
    world.Steps(40, 0.05);
    for (auto& l : world.Log) puts(l.c_str());
    Look("social-mail-empty");
}

}  // namespace
}  // namespace Orvane2
