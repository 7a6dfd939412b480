#include "TenvoEngine/Alerts/AlertElements.h"

#include "Engine/ScreenTest.h"
#include "SharedModel/ModelServices.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/SampleScene.h"
#include "TenvoEngine/Theme.h"

namespace TenvoEngine {
namespace {

using Engine::Object, Engine::Pending, Engine::Routine;

class AlertsTest : public Engine::ScreenTest {
protected:
    AlertsTest() {
        SaveManager::Open(testing::TempDir());
        scene = &Object::Create("Scene").Add<SampleScene>();
    }

    // What came of the question, as a caller sees it.
    static Routine Note(Pending<bool> answer, std::string name, std::vector<std::string>* told) {
        const bool isYes = co_await answer;
        told->push_back(name + (isYes ? " yes" : " no"));
    }
    void Listen(Pending<bool> answer, const std::string& name = "") { Note(std::move(answer), name, &answers); }
    std::vector<std::string> TakeAnswers() { return std::exchange(answers, {}); }

    // The canvas of the alerts takes the place of the test's own.
    void Look() {
        canvas = &world.FindFirst<AlertCanvas>(true)->Object();
        world.Steps(5);
    }
    // One pixel for each unit.
    void Picture(const std::string& name, int width = 960, int height = 640) {
        canvas->Get<Engine::Canvas>()->ReferenceHeight = static_cast<float>(height);
        SavePicture(name, width, height);
    }
    static std::string Texts() {
        std::string texts;
        for (const auto& root : Engine::World::Current().Roots())
            for (const auto& label : root->GetAllInChildren<Engine::Label>())
                if (!label->Text().IsNullOrEmpty()) texts += (texts.empty() ? "" : "|") + std::string(label->Text());
        return texts;
    }

    Engine::Handle<SampleScene> scene;
    std::vector<std::string> answers;
};

using Lines = std::vector<std::string>;

TEST_F(AlertsTest, TheTopOneHasTheFocusAndTheLastOneFreesTheScreen) {
    Listen(AlertController::ShowBasicAlert("One", "First"), "one");
    Listen(AlertController::ShowBasicAlert("Two", "Second"), "two");
    EXPECT_EQ(Texts(), "One|First|Ok|Two|Second|Ok");
    AlertController::DismissFocusedAlert();
    EXPECT_EQ(TakeAnswers(), Lines{"two no"});
    EXPECT_EQ(scene->Told, (Lines{"+Opened", "+Opened"}));
    Look();
    Tap({5, 5});  // the grey screen
    EXPECT_EQ(TakeAnswers(), Lines{"one no"});
    EXPECT_EQ(scene->Told.back(), "-Closed");
    EXPECT_FALSE(AlertController::IsAlertShown());
    EXPECT_FALSE(canvas->Find("GreyScreen")->Get<Engine::Image>()->IsTouchable());
    EXPECT_TRUE(world.Log().empty());
}

TEST_F(AlertsTest, WhoeverTypesReadsTheAlertFirst) {
    Show(R"({"Name":"Field","Size":[100,40],"Image":{},"TextField":{}})");
    canvas->Find("Field")->Get<Engine::TextField>()->Select();
    AlertController::ShowBasicAlert("One", "First");
    EXPECT_FALSE(Engine::Pointers::Selected());
}

TEST_F(AlertsTest, AQuestionHasOneAnswerOrNone) {
    const auto ask = [&] {
        Listen(AlertController::ShowConfirmedAlert("Leave", "Are you sure?"));
        Look();
    };
    ask();
    Tap("Option");
    EXPECT_EQ(TakeAnswers(), Lines{" yes"});
    ask();
    EXPECT_EQ(Texts(), "Leave|Are you sure?|Cancel|Confirm");  // the same alert, without what it held before
    Tap("Dismiss");
    EXPECT_EQ(TakeAnswers(), Lines{" no"});
    ask();
    Tap({5, 5});
    EXPECT_EQ(TakeAnswers(), Lines{" no"});
    ask();
    AlertController::HideAllAlerts();
    EXPECT_EQ(TakeAnswers(), Lines{});
    EXPECT_FALSE(AlertController::IsAlertShown());
}

TEST_F(AlertsTest, AnAnswerClicksHoweverItIsGivenAndOtherButtonsAreSilent) {
    int last = Theme::PlaySound("Tap");
    const auto takeSounds = [&] {  // which bear numbers, one after the other
        const int before = std::exchange(last, Theme::PlaySound("Tap"));
        return last - before - 1;
    };
    for (const char* way : {"Option", "Dismiss", "GreyScreen"}) {
        AlertController::ShowConfirmedAlert("Leave", "Are you sure?");
        Look();
        takeSounds();
        if (way == std::string_view("GreyScreen")) Tap({5, 5});
        else Tap(way);
        EXPECT_EQ(takeSounds(), 1) << way;
    }
    AlertController::ShowConfirmedAlert("Leave", "Are you sure?");
    takeSounds();
    AlertController::HideAllAlerts();
    EXPECT_EQ(takeSounds(), 0);
    AlertController::ShowBasicAlert("One", "First");
    Look();
    takeSounds();
    Tap("Dismiss");
    EXPECT_EQ(takeSounds(), 0);
    EXPECT_FALSE(AlertController::IsAlertShown());
}

TEST_F(AlertsTest, ASecondTapAnswersNothingThatTheFirstOneOpened) {
    Show(R"({"Name":"Buy","At":"Fill","Image":{},"Button":{}})");
    for (const double answer : {0.0, 1.0}) {  // of the server, before there is a question
        world.Steps(5);
        Tap({5, 5});
        world.Steps(1, answer);
        Listen(AlertController::ShowConfirmedAlert("Buy", "Are you sure?"));
        for (const auto what : {Engine::InputEvent::Kind::PointerDown, Engine::InputEvent::Kind::PointerUp})
            Pointer(what, {5, 5}, 0);
        world.Steps(5, 0.5);  // on a slow machine
        EXPECT_EQ(TakeAnswers(), Lines{}) << answer;
        Tap({5, 5});
        EXPECT_EQ(TakeAnswers(), Lines{" no"}) << answer;
    }
}

TEST_F(AlertsTest, ASecondTapBesideThemAnswersNoQuestionThatComesNext) {
    const auto askTwice = [&]() -> Routine {
        co_await AlertController::ShowConfirmedAlert("First", "");
        Listen(AlertController::ShowConfirmedAlert("Next", ""), "next");
    };
    Listen(AlertController::ShowConfirmedAlert("Below", ""), "below");
    askTwice();
    Look();
    Tap({5, 5});
    Tap({5, 5});
    EXPECT_EQ(TakeAnswers(), Lines{"below no"});
    world.Steps(5);
    Tap({5, 5});
    Tap({5, 5});
    EXPECT_EQ(TakeAnswers(), Lines{"next no"});
}

TEST_F(AlertsTest, OneTapBesideThemTurnsAllOfThemAway) {
    Listen(AlertController::ShowConfirmedAlert("Below", ""), "below");
    Listen(AlertController::ShowConfirmedAlert("Top", ""), "top");
    Look();
    Tap({5, 5});
    EXPECT_EQ(TakeAnswers(), (Lines{"below no", "top no"}));
}

TEST_F(AlertsTest, AnActionMayHideItsAlertAndShowTheNext) {
    int dismissed = 0;
    AlertController::ShowOptionAlert([&](SimpleAlert& alert) {
        AddTitleElement(alert, "First");
        const auto next = [&] {
            ++dismissed;
            AlertController::HideAllAlerts();
            AlertController::ShowBasicAlert("Next", "It stays");
        };
        AddDismissActionElement(alert, "Go on", next, true);
    });
    Look();
    Tap("Dismiss");
    EXPECT_EQ(dismissed, 1);
    EXPECT_EQ(Texts(), "Next|It stays|Ok");
}

TEST_F(AlertsTest, TheGreyScreenLeavesWhatMustStay) {
    AlertController::ShowOptionAlert([](SimpleAlert& alert) {
        AddTitleElement(alert, "Stays");
        alert.UserDismissible = false;
    });
    Listen(AlertController::ShowErrorAlert("Goes", ""));
    Look();
    Tap({5, 5});
    EXPECT_EQ(TakeAnswers(), Lines{" no"});
    EXPECT_EQ(Texts(), "Stays");
    EXPECT_FALSE(AlertController::IsFocusedAlertUserDismissible());
    EXPECT_TRUE(canvas->Find("GreyScreen")->Get<Engine::Image>()->IsTouchable());
}

TEST_F(AlertsTest, AllThatIsGivenInEnglishIsTranslatedOnce) {
    struct Marked : SharedModel::Texts {
        std::string Translate(std::string_view text) override { return std::string(text) + "!"; }
    };
    const auto before = std::exchange(SharedModel::Services().Texts, std::make_shared<Marked>());
    AlertController::ShowErrorAlert("Oops", "Lost");
    EXPECT_EQ(Texts(), "Oops!|Lost!|Ok!");
    AlertController::HideAllAlerts();
    AlertController::ShowCollapsibleErrorAlert("Oops", "Lost", "404");
    EXPECT_EQ(Texts(), "Oops!|Lost!|Detailed Error!|404|Ok!");
    AlertController::HideAllAlerts();
    AlertController::ShowConfirmedAlert("Leave", "Sure?");
    EXPECT_EQ(Texts(), "Leave!|Sure?!|Cancel!|Confirm!");
    SharedModel::Services().Texts = before;
}

TEST_F(AlertsTest, Pictures) {
    AlertController::ShowConfirmedAlert("Sending friend request", "Request to add Late Supper as a friend?");
    Look();
    Picture("alert-question");
    AlertController::HideAllAlerts();
    const std::string report =
        "The server answered 502 (Bad Gateway) after 3 tries.\n\nGET /api/v1/setting/GetLatestVersion\n"
        "Request 8c1f04, sent 16:02:11, answered 16:02:12. The text is no message.";
    AlertController::ShowCollapsibleErrorAlert("Bad Internet", "Connect to server failed. Please try again later!",
                                               report);
    world.Steps(5);
    Picture("alert-error");
    Tap("Toggle");
    world.Steps(10);
    Picture("alert-error-open");
    Picture("alert-error-phone", 780, 360);
    AlertController::HideAllAlerts();
    AlertController::ShowOptionAlert([](SimpleAlert& alert) {
        AddTitleElement(alert, "Report Late Supper");
        AddDescriptionElement(alert, "Select a reason for reporting this user.");
        AddReportReasonElement(alert);
        AddCopyLinkElement(alert, "https://example.org/wick");
        AddInputAlertElement(alert, "Send", "Name of the ship", {});
        AddAdvancedInputAlertElement(alert, "Message", "What happened");
        AddDismissActionElement(alert, "Cancel");
        AddDestructiveOptionActionElement(alert, "Report");
    });
    world.Steps(5);
    Picture("alert-elements");
    Picture("alert-elements-phone", 780, 360);
    EXPECT_TRUE(world.Log().empty()) << world.Log().front();
}

}  // namespace
}  // namespace TenvoEngine
