/*
 * Checks that English sentences from the server reach the player in German. Names in models are
 * replaced in place by TranslateTexts, and whole sentences with names or amounts in them go
 * through TranslateFilled. Numbers take the decimal sign of the current language, which is static
 * and therefore set by one fixture and put back by its destructor. A second fixture swaps the hook
 * that translates the words of templates.
 */
#include "Orvane2/Texts/ServerTexts.h"

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Engine/ScreenTest.h"
#include "Engine/Text/InterfaceText.h"
#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Texts/LocalizationManager.h"
#include "SharedModel/Helpers/NumberHelper.h"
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
    // Only the name is looked up, while the level behind it is kept.
    room.RoomName = "Boiler Lv2";
    TranslateTexts(room);
    EXPECT_EQ(room.RoomName, "Kessel Lv2");
    EXPECT_EQ(room.RoomNameOnly(), "Kessel");

    SharedModel::StoryNode node;
    // "Boiler" has a German text, as the room above proves. That it stays here, and in the
    // person's name below, shows that the field is left out and not that a text is lacking.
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
    // What fills a gap can be translated too: Mineral becomes Erz, while the name of a player
    // above stays.
    EXPECT_EQ(TranslateFilled("You do not have enough Mineral."), "Dafür ist nicht genug Erz da.");
    EXPECT_EQ(TranslateFilled("Nobody has ever written this."), "Nobody has ever written this.");
    // The word ends in d like a short count of days, but what stands before it is no number.
    EXPECT_EQ(TranslateFilled("Sand"), "Sand") << "no number of days";
}

TEST_F(ServerTextsTest, NumbersHaveTheSignOfTheLanguage) {
    EXPECT_EQ(SharedModel::NumberHelper::ToFormattedString(int64_t{3200}, true), "3,2k");
    EXPECT_EQ(Core::FormatText("{0:0.##}", 1.25), "1,25");
    EXPECT_EQ(Core::ShortestDouble(1.25), "1.25") << "machines read this";
    // The sign follows the language at the moment of formatting, so the same call now gives a
    // point.
    LocalizationManager::BeginIn("en");
    EXPECT_EQ(Core::FormatText("{0:0.##}", 1.25), "1.25");
}

// What a template says and code writes anew stays in the player's language.
struct TemplateTextsTest : Engine::ScreenTest {
    TemplateTextsTest() {
        Engine::InterfaceText = [](const Core::Text& english) { return Core::Text("In German: " + english.Value()); };
    }
    ~TemplateTextsTest() override { Engine::InterfaceText = _inEnglish; }

private:
    // Initialised before the constructor's body runs, so it holds the hook as it was before the
    // swap.
    decltype(Engine::InterfaceText) _inEnglish = Engine::InterfaceText;
};

TEST_F(TemplateTextsTest, WhatIsWrittenAnewStaysTranslated) {
    Engine::Object& loading = Show(R"({"Use": "Common/Loading", "Text": "A moment …"})");
    // Lets the loading screen write its label anew, now with moving dots in place of the
    // template's "…".
    world.Steps(2, 0.1);
    const std::string words = loading.Find("Text")->Get<Engine::Label>()->Text().Value();
    EXPECT_TRUE(words.starts_with("In German: A moment ")) << words;
    EXPECT_EQ(words.find("…"), std::string::npos) << "beside the dots that move";
}

}  // namespace
}  // namespace Orvane2
