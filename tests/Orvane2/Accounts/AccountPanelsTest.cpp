#include "Orvane2/Accounts/AccountPanels.h"

#include <gmock/gmock.h>

#include "Core/Files.h"
#include "Engine/ScreenTest.h"
#include "Orvane2/Api/ApiTest.h"
#include "Orvane2/Session/GameScene.h"
#include "SharedModel/Constant.h"
#include "SharedModel/World.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {
namespace {

using testing::HasSubstr;

constexpr auto Refusal = R"({"ErrorCode":100,"ErrorMessage":"The harbour is closed."})";
constexpr auto TwoAccounts = R"({"TenvoUsers":[{"UserId":7,"Jwt":"seven","Username":"Wick","ShipDesignId":2},
    {"UserId":8,"Jwt":"eight","Username":"Old Tern#5607","ShipDesignId":4}]})";

struct ReloadNoted : GameScene {
    int Reloads = 0;
    void ReloadGame() override { ++Reloads; }
    COMPONENT
};
DESCRIBE_COMPONENT(ReloadNoted, GameScene)
END

// A player in front of a panel, with the server that answers it.
struct AccountPanelsTest : Engine::ScreenTest {
    static void SetUpTestSuite() { SharedModel::LoadWorld(CONTENT_DIR "/designs"); }

    AccountPanelsTest() {
        Engine::Object& services = Engine::Object::Create("Services");
        services.Add<TenvoEngine::NotificationController>();
        data = &services.Add<DataController>();
        services.Add<ReserveManager>();
        services.Add<ApiController>();
        ProvideClientServices();
        TenvoEngine::SaveManager::Open(testing::TempDir());  // where the device's key lies
        Configuration::SetCommandLineUrl(server.Url());
        const auto user = Core::FromJson<SharedModel::ORVUser>(Core::ReadFile(CONTENT_DIR "/accounts/captain.json"));
        user->Id = 7;
        user->Email = "wick@example.org";
        data->PopulateUser(user);
        scene = &services.Add<ReloadNoted>();
        Show(R"({"Name":"Screen","At":"Fill","MenuPanelContainer":{},"GameScreen":{"menuPanelContainer":"Screen"}})");
        canvas->Get<Engine::Canvas>()->ReferenceHeight = 540;
    }
    ~AccountPanelsTest() override {
        Configuration::SetCommandLineUrl("");
        SharedModel::Services() = before;
    }

    template <class Panel>
    Panel& Open(const std::function<void(Panel&)>& configure = {}) {
        Engine::Handle<Panel> opened;
        TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<Panel>([&](Panel& panel) {
            opened = &panel;
            if (configure) configure(panel);
        });
        world.Steps(10);
        return *opened;
    }
    void Type(std::string_view field, const std::string& text) {
        canvas->Find(field)->Get<Engine::TextField>()->SetValue(text);
    }
    void PasteCode() {
        auto& first = *canvas->Find("Sign1")->Get<Engine::TextField>();
        first.Select();
        ScreenTest::Type("kx7p 3mrw");
        world.Steps(1);
        EXPECT_FALSE(first.IsSelected()) << "the cursor waits where nothing is missing";
    }
    void Look(const std::string& picture) {
        for (int i = 0; i < 2; ++i) SavePicture(picture);  // people are drawn while the first one is taken
        EXPECT_EQ(FaultsOf(*canvas), "");
        for (int i = 0; i < 2; ++i) {  // a new window has its own density
            SavePicture(picture + "-phone", 568, 320);
            Engine::Canvas::SetDensity(160);
            world.Steps(2);
        }
        EXPECT_EQ(FaultsOf(*canvas), "") << picture;
        Engine::Canvas::SetDensity(0);
        Engine::Canvas::SetScreen({960, 540});
        world.Steps(2);
    }
    // Waits for the next alert and gives its texts.
    std::string Alert() {
        Engine::Handle<TenvoEngine::SimpleAlert> alert;
        world.StepUntil([&] { return (alert = world.FindFirst<TenvoEngine::SimpleAlert>()) && alert->IsShown(); });
        std::string texts;
        if (!alert) return texts;
        for (const auto* part :
             {alert->alertTitle ? &alert->alertTitle->Object() : nullptr, alert->contentContainer.TryGet()})
            if (part)
                part->Visit([&](const Engine::Object& object) {
                    if (const auto* label = object.Get<Engine::Label>()) texts += label->Text().Value() + "|";
                    return true;
                });
        return texts;
    }
    void Answer(bool yes) {
        world.FindFirst<TenvoEngine::SimpleAlert>()->HideWithAnswer(yes);
        world.Steps(2);
    }

    SharedModel::ModelServices before = SharedModel::Services();
    ScriptedServer server;
    DataController* data;
    ReloadNoted* scene;
};

TEST_F(AccountPanelsTest, AnAddressIsLinkedByItsCode) {
    auto& panel = Open<AccountRegistrationPanel>([](auto& panel) { panel.SetCanRegister(true); });
    int registered = 0;
    panel.OnAccountRegisteredSuccessfully = [&] { ++registered; };
    Tap("Other");  // it begins with signing in
    Type("Field", "wick@harbour");
    EXPECT_FALSE(panel.sendCodeButton->IsInteractable());
    world.Steps(11);
    EXPECT_EQ(panel.emailInput->ErrorText->Text(), "That is no e-mail address yet.");
    Look("account-registration");
    EXPECT_FALSE(panel.sendCodeButton->IsInteractable());
    Type("Field", " wick@harbour.example ");
    world.Steps(11);

    server.Answer({"404", Refusal, "{}", R"({"TenvoId":"12"})"});
    for (const char* const reason : {"HTTP error 404", "The harbour is closed."}) {
        Tap("SendCode");
        EXPECT_THAT(Alert(), testing::AllOf(HasSubstr(reason), HasSubstr("PreEmailCodeLogin")));
        Answer(false);
        EXPECT_EQ(panel.emailInput->ErrorText->Text(), reason) << "without its details";
    }
    Tap("SendCode");
    EXPECT_TRUE(world.StepUntil([&] { return canvas->Find("ForCode")->IsActive(); }));
    EXPECT_FALSE(panel.confirmCodeButton->IsInteractable());
    PasteCode();
    Look("account-code");
    Tap("Sign3");
    ScreenTest::Type("q");
    world.Steps(1);
    EXPECT_TRUE(panel.confirmCodeButton->IsInteractable()) << "only that sign was wrong";
    ScreenTest::Type("v");
    world.Steps(1);
    Tap("Confirm");
    EXPECT_THAT(Alert(), HasSubstr("The address is yours"));
    EXPECT_THAT(server.Asked()[3], HasSubstr(R"("Code":"KXQV3MRW")"));
    Answer(false);
    EXPECT_EQ(registered, 1);
    EXPECT_FALSE(TenvoEngine::MenuPanelController::GetVisibleMenuPanel());
    EXPECT_EQ(data->User()->TenvoId, "12");
    EXPECT_EQ(data->User()->Email, "wick@harbour.example");
}

TEST_F(AccountPanelsTest, AnAddressIsLinkedAlsoForWhoeverClosesThePanelMeanwhile) {
    auto& panel = Open<AccountRegistrationPanel>([](auto& panel) { panel.SetCanRegister(true); });
    Tap("Other");
    Type("Field", "wick@harbour.example");
    world.Steps(11);
    server.Answer({"{}", R"({"TenvoId":"12"})"});
    Tap("SendCode");
    ASSERT_TRUE(world.StepUntil([&] { return canvas->Find("ForCode")->IsActive(); }));
    PasteCode();
    Tap("Confirm");
    panel.DestroyMenu();
    EXPECT_THAT(Alert(), HasSubstr("The address is yours"));
    EXPECT_EQ(data->User()->Email, "wick@harbour.example");
}

TEST_F(AccountPanelsTest, WhoeverSignsInChoosesAnAccount) {
    Open<AccountRegistrationPanel>([](auto& panel) { panel.SetCanRegister(false); });
    EXPECT_FALSE(canvas->Find("Other")->IsActive());
    Type("Field", "wick@harbour.example");
    world.Steps(11);
    constexpr auto Theirs = R"({"ImpactedUserData":{"UpdatedShipLayouts":{"9":{"Id":9}}}})";
    server.Answer({"{}", Refusal, TwoAccounts, Theirs, TwoAccounts, "{}"});
    Tap("SendCode");
    EXPECT_TRUE(world.StepUntil([&] { return canvas->Find("ForCode")->IsActive(); }));
    PasteCode();
    Tap("Confirm");
    EXPECT_EQ(Alert(), "That did not work|The harbour is closed.|");
    Answer(false);
    Tap("Confirm");
    ASSERT_TRUE(world.StepUntil([&] { return canvas->Find("AccountSwitchPanel") != nullptr; }));
    world.Steps(10);
    EXPECT_EQ(canvas->Find("Count")->Get<Engine::Label>()->Text(), "[2/5]");
    EXPECT_EQ(canvas->Find("Address")->Get<Engine::Label>()->Text(), "wick@harbour.example");
    Look("account-switch");
    EXPECT_NE(data->Ship()->ActiveLayout()->Id, 9) << "the ship behind the panel is still the one of before";

    auto& list = *canvas->Find("AccountSwitchPanel")->Get<AccountSwitchMenuPanel>()->accountSwitchCellController;
    Tap(ScreenBounds(*list.allCells[0]).Center());  // plays already
    EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown());
    Tap(ScreenBounds(*list.allCells[1]).Center());
    EXPECT_EQ(Alert(), "Sail on as Old Tern#5607?|");
    Answer(true);
    EXPECT_TRUE(world.StepUntil([&] { return scene->Reloads == 1; }));
    EXPECT_EQ(data->JWT, "eight");
    // Whoever only closes the list has signed in all the same.
    canvas->Find("AccountSwitchPanel")->Get<AccountSwitchMenuPanel>()->CloseMenu();
    EXPECT_EQ(scene->Reloads, 2);
}

TEST_F(AccountPanelsTest, WhoeverHasNoAddressIsAskedBeforeTheDeviceForgetsThem) {
    data->User()->Email = "";
    auto& panel = Open<AccountRegistrationPanel>([](auto& panel) { panel.SetCanRegister(true); });
    panel.SetPanelState(AccountPanelState::CodeInput);
    world.Steps(2);
    PasteCode();
    Tap("Confirm");
    EXPECT_THAT(Alert(), HasSubstr("no e-mail address"));
    Answer(false);
    EXPECT_TRUE(server.Asked().empty());

    data->User()->CurrentShipDesignId = SharedModel::Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID;
    server.Answer({Refusal});
    Tap("Confirm");
    EXPECT_THAT(Alert(), HasSubstr("The harbour is closed.")) << "who has no ship loses nobody";
}

TEST_F(AccountPanelsTest, ANewAccountNeedsOneThatIsLinked) {
    auto& panel = Open<AccountSwitchMenuPanel>([](auto& panel) { panel.InitAccountSwitch({}); });
    Tap(ScreenBounds(*panel.accountSwitchCellController->allCells[0]).Center());
    EXPECT_EQ(Alert(), "Begin another account at this address?|");
    Answer(true);
    EXPECT_THAT(Alert(), HasSubstr("No new account yet"));
    EXPECT_TRUE(server.Asked().empty());
}

TEST_F(AccountPanelsTest, ACodeOffersAllAccountsBehindTheAddress) {
    auto& panel = Open<AccountMissionSelectPanel>([](auto&) {});
    Type("Field", "wick");
    server.Answer({Refusal, "{}", Refusal, TwoAccounts});
    Tap("SendCode");
    EXPECT_THAT(Alert(), testing::AllOf(HasSubstr("The harbour is closed."), HasSubstr("PreEmailCodeLogin")));
    Answer(false);
    Tap("SendCode");
    EXPECT_TRUE(world.StepUntil([&] { return canvas->Find("ForCode")->IsActive(); }));
    PasteCode();
    Look("account-by-code");
    Tap("Confirm");
    EXPECT_EQ(Alert(), "That did not work|The harbour is closed.|");
    Answer(false);
    EXPECT_TRUE(canvas->Find("ForCode")->IsActive());
    Tap("Confirm");
    EXPECT_TRUE(world.StepUntil([&] { return canvas->Find("Choice")->IsActive(); }));
    world.Steps(2);
    Look("account-missions");
    auto& list = *panel.missionAccountCellController;
    EXPECT_THAT(list.allCells[1]->Find("Value")->Get<Engine::Label>()->Text().Value(), testing::EndsWith(" : 4"));
    server.Answer({Refusal, "{}"});
    Tap(ScreenBounds(*list.allCells[1]).Center());
    EXPECT_EQ(Alert(), "The captain stays ashore|The harbour is closed.|");
    EXPECT_EQ(scene->Reloads, 0);
    Answer(false);
    Tap(ScreenBounds(*list.allCells[1]).Center());
    EXPECT_TRUE(world.StepUntil([&] { return scene->Reloads == 1; }));
    EXPECT_EQ(data->JWT, "eight");
}

}  // namespace
}  // namespace Orvane2
