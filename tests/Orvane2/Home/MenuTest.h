#pragma once
#include "Orvane2/Home/HomeTest.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

// A player at home in front of menus.
class MenuTest : public HomeTest {
protected:
    void ComeHome(const std::string& account) {
        HomeTest::ComeHome(account);
        world.Steps(15, 0.1);  // until the captain was asked whether they like it
        TenvoEngine::AlertController::HideAllAlerts();
    }
    // The menus, or the settings over them, which are an alert as large as one.
    Engine::Object& Panels() {
        auto* const settings = world.FindFirst<TenvoEngine::AlertEx>();
        return settings ? settings->Object() : *canvas->Find("Panels");
    }
    std::string TextOf(std::string_view label) {
        return std::string(PartOf(Panels(), label).Get<Engine::Label>()->Text());
    }
    void Press(std::string_view name) {
        Tap(ScreenBounds(PartOf(Panels(), name)).Center());
        world.Steps(20, 0.05);
    }
    // In place of what stood there, as by a keyboard.
    void Write(Engine::TextField& field, const std::string& text) {
        field.Select();
        field.SetValue("");
        Type(text);
        world.Steps(20, 0.05);
    }
    void LeaveTheSettings() {
        if (auto* const settings = world.FindFirst<TenvoEngine::AlertEx>()) settings->HideAlert();
    }
    void CloseAll() {
        LeaveTheSettings();
        TenvoEngine::MenuPanelController::CloseAllMenuPanels();
        world.Steps(20, 0.05);
    }
    void Escape() {
        for (const bool down : {true, false}) {
            Hold(Engine::Key::Escape, down);
            world.Steps(15, 0.05);
        }
    }
    // Waits for the next alert, and gives its texts.
    std::string Alert() {
        if (!Becomes([&] { return ShownAlert() != nullptr; })) throw std::runtime_error("There is no alert");
        std::string texts;
        for (const auto& label : ShownAlert()->Object().GetAllInChildren<Engine::Label>())
            texts += std::string(label->Text()) + "\n";
        return texts;
    }
    // By a button of the next alert, or the present one.
    void Answer(std::string_view text) {
        Alert();
        for (const auto& button : ShownAlert()->Object().GetAllInChildren<Engine::Button>())
            for (const auto& label : button->Object().GetAllInChildren<Engine::Label>())
                if (label->Text().Value() == text) {
                    Tap(ScreenBounds(button->Object()).Center());
                    world.Steps(20, 0.05);
                    return;
                }
        ADD_FAILURE() << "There is no answer " << text;
    }
    // A phone's screen has as many units as it has pixels here.
    void Look(const std::string& picture, int width = 1280, int height = 720) {
        constexpr int PhoneHeight = 500;
        world.Steps(20, 0.05);
        for (int i = 0; i < 2; ++i) {  // a new window has its own density, and art is drawn for the first picture
            SavePicture(picture, width, height);
            Engine::Canvas::SetDensity(height < PhoneHeight ? 160 : 0);
            world.Steps(2);
        }
        EXPECT_EQ(FaultsOf(Panels()), "") << picture;
        Engine::Canvas::SetDensity(0);
        Engine::Canvas::SetScreen({1920, 1080});
        world.Steps(2);
    }

private:
    TenvoEngine::SimpleAlert* ShownAlert() {
        const auto* const alerts = world.FindFirst<TenvoEngine::AlertCanvas>(true);
        if (!alerts) return nullptr;
        for (const auto& alert : alerts->Object().GetAllInChildren<TenvoEngine::SimpleAlert>())
            if (alert->IsShown()) return alert.TryGet();
        return nullptr;
    }
};

}  // namespace Orvane2
