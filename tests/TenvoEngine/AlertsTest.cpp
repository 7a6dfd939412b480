#include "TenvoEngine/Alerts/AlertElements.h"

#include <filesystem>

#include "Engine/ScreenTest.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace TenvoEngine {
namespace {

using Engine::Object, Engine::Pending, Engine::Routine;

class AlertScene : public Engine::Component, public UIControllerInterface {
public:
    std::vector<std::string> Told;
    MenuPanelContainer* GetMenuPanelContainer() override { return nullptr; }
    void OpenMenuPanel(const MenuPanelClass&, const std::function<void(MenuPanel&)>&, bool) override {}
    Engine::Object* SceneObjectRef() override { return &Object(); }
    void UIAlertVisible(bool isVisible, UIEvent event, Alert*) override {
        Told.push_back((isVisible ? "+" : "-") + std::string(Core::EnumName(event)));
    }
    void OnWake() override { GameSceneController::RegisterUIController(this); }
    COMPONENT
};
DESCRIBE_COMPONENT(AlertScene, Engine::Component)
END

class AlertsTest : public Engine::ScreenTest {
protected:
    AlertsTest() {
        SaveManager::Open(Folder);
        scene = &Object::Create("Scene").Add<AlertScene>();
    }
    ~AlertsTest() { std::filesystem::remove_all(Folder); }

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
    static std::string Texts() {
        std::string texts;
        for (const auto& root : Engine::World::Current().Roots())
            for (const auto& label : root->GetAllInChildren<Engine::Label>())
                if (!label->Text().IsNullOrEmpty()) texts += (texts.empty() ? "" : "|") + std::string(label->Text());
        return texts;
    }

    const std::string Folder = testing::TempDir() + "alerts-test";
    Engine::Handle<AlertScene> scene;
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
    EXPECT_TRUE(world.Log.empty());
}

}  // namespace
}  // namespace TenvoEngine
