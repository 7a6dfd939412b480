#include "Core/Files.h"
#include "Engine/ScreenTest.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Session/TestClient.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/World.h"

namespace Orvane2 {
namespace {

struct PeopleOnCanvas : Engine::ScreenTest {
    static void SetUpTestSuite() { SharedModel::LoadWorld(CONTENT_DIR "/designs"); }
    std::vector<std::shared_ptr<SharedModel::Character>> crew =
        *Core::FromJson<SharedModel::ORVUser>(Core::ReadFile(CONTENT_DIR "/accounts/admiral.json"))->Ship->Characters;
};

TEST_F(PeopleOnCanvas, StandInMenusAndLookOutOfSmallWindows) {
    Engine::Object& screen = Show(R"({"Name": "Screen", "At": "Fill", "Children": [
        {"Name": "Stand", "At": "TopBar", "Position": [0, -40], "Size": [-40, 500], "StackLayout": {"ExpandsWidth": true, "ExpandsHeight": true}},
        {"Name": "Heads", "At": "BottomBar", "Position": [0, 80], "Size": [-40, 144], "StackLayout": {"Spacing": 12}},
        {"Name": "Small", "At": "BottomBar", "Position": [0, 20], "Size": [-40, 48], "StackLayout": {"Spacing": 12}}]})");
    const auto put = [&](const char* what, const char* where) -> Engine::Object& {
        templates.push_back(Engine::Template::Parse(what, "test"));
        return templates.back()->Instantiate(screen.Find(where));
    };
    for (size_t i = 0; i < crew.size(); i += 3) {
        if (i % 2 == 0)
            put(R"({"Size": [100, 300], "Children": [{"Use": "Characters/UI", "Name": "Person"}]})", "Stand")
                .Find("Person")
                ->Get<CharacterEntityUI>()
                ->Show(crew[i]);
        put(R"({"Use": "Characters/Head", "Name": "Head", "LayoutElement": {"PreferredWidth": 144, "PreferredHeight": 144}})",
            "Heads")
            .Get<CharacterHead>()
            ->Show(crew[i]);
        put(R"({"Use": "Characters/Head", "Name": "Head"})", "Small").Get<CharacterHead>()->Show(crew[i]);
    }
    for (int i = 0; i < 2; ++i)
        SavePicture("people-on-canvas", 1920, 1080);  // people are drawn while the first one is taken
    for (const auto& person : screen.GetAllInChildren<CharacterEntityUI>()) person->Appear();
    world.Steps(4, 0.1);
    SavePicture("people-appear", 1920, 1080);
}

// Cells of long lists show one after the other.
TEST_F(PeopleOnCanvas, TakeEachOthersPlaceAndFollowTheirRecord) {
    CharacterEntityUI& person =
        *Show(R"({"Size": [100, 100], "Children": [{"Use": "Characters/UI", "Name": "Person"}]})")
             .Find("Person")
             ->Get<CharacterEntityUI>();
    person.Show(crew[0]);
    person.SetColor(Engine::Color(0, 0, 0));
    const auto another = std::ranges::find_if(
        crew, [&](const auto& one) { return one->Design().SkeletonType != crew[0]->Design().SkeletonType; });
    ASSERT_NE(another, crew.end());
    person.Show(*another);
    const CharacterAtlasController& figure = *person.CharacterAtlasController();
    EXPECT_EQ(Core::ToJson(figure.CharacterLook()), Core::ToJson(*(*another)->CharacterLookJson));
    EXPECT_EQ(figure.Object().Get<Engine::Graphic>()->Color(), Engine::Color(0, 0, 0));

    const auto stranger = std::make_shared<SharedModel::Character>();  // known by their design alone
    stranger->CharacterDesignId = (*another)->CharacterDesignId;
    (*another)->CharacterLookJson->HeaddressCharacterTraitDesignId = 1;
    person.Show(stranger);
    EXPECT_NE(figure.CharacterLook().HeaddressCharacterTraitDesignId, 1);
    person.Show(*another);
    EXPECT_EQ(figure.CharacterLook().HeaddressCharacterTraitDesignId, 1);

    (*another)->CharacterLookJson->HeaddressCharacterTraitDesignId = 2;
    (*another)->RaiseVersion();
    ModelUpdateTracker::RunPending();
    EXPECT_EQ(figure.CharacterLook().HeaddressCharacterTraitDesignId, 2);
    (*another)->CharacterLookJson = nullptr;  // a host does not tell it with each answer
    (*another)->RaiseVersion();
    ModelUpdateTracker::RunPending();
    EXPECT_EQ(figure.CharacterLook().HeaddressCharacterTraitDesignId, 2);
}

// Each blow in a battle changes their record.
TEST_F(PeopleOnCanvas, AHeadIsOnlyDressedAnewWhenItLooksDifferent) {
    CharacterHead& head = *Show(R"({"Use": "Characters/Head", "Name": "Head"})").Get<CharacterHead>();
    const auto wearsTheSame = [&] {
        const auto worn = head.Skeleton().Skin();
        crew[0]->RaiseVersion();
        ModelUpdateTracker::RunPending();
        return head.Skeleton().Skin() == worn;
    };
    head.Show(crew[0]);
    EXPECT_TRUE(wearsTheSame());
    crew[0]->CharacterLookJson->HeaddressCharacterTraitDesignId = 2;
    EXPECT_FALSE(wearsTheSame());
    crew[0]->CharacterLookJson = nullptr;
    EXPECT_TRUE(wearsTheSame());
}

}  // namespace
}  // namespace Orvane2
