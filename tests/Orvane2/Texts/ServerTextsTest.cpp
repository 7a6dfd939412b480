#include "Orvane2/Texts/ServerTexts.h"

#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Texts/LocalizationManager.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Story/StoryNode.h"

namespace Orvane2 {
namespace {

struct ServerTextsTest : ApiTest {
    ServerTextsTest() { LocalizationManager::BeginIn("de"); }
    ~ServerTextsTest() override { LocalizationManager::BeginIn("en"); }
};

TEST_F(ServerTextsTest, WhatTheServerWritesIsReadInThePlayersLanguage) {
    SharedModel::RoomDesign room;
    room.RoomName = "Boiler Lv2";
    TranslateTexts(room);
    EXPECT_EQ(room.RoomName, "Kessel Lv2");
    EXPECT_EQ(room.RoomNameOnly(), "Kessel");

    SharedModel::StoryNode node;
    node.NodeId = "Boiler";
    node.NodeLinkages.emplace_back().OptionTitle = "Light it";
    TranslateTexts(node);
    EXPECT_EQ(node.NodeLinkages[0].OptionTitle, "Anzünden");
    EXPECT_EQ(node.NodeId, "Boiler") << "no text for players";

    SharedModel::Character person;
    person.CharacterName = "Boiler";
    TranslateTexts(person);
    EXPECT_EQ(person.CharacterName, "Boiler") << "people keep their names";
}

TEST_F(ServerTextsTest, ASentenceIsRecognisedThoughItsGapsAreFilled) {
    EXPECT_EQ(TranslateFilled("Odile Marsh attacked your ship and won."),
              "Odile Marsh hat dein Schiff angegriffen und gewonnen.");
    EXPECT_EQ(TranslateFilled("Nobody has ever written this."), "Nobody has ever written this.");
    EXPECT_EQ(TranslateFilled("Sand"), "Sand") << "no number of days";
}

}  // namespace
}  // namespace Orvane2
