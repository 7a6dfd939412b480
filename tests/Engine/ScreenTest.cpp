#include "Engine/ScreenTest.h"

#include <fmt/format.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "Engine/Platform/Game.h"

namespace Engine {

namespace {

struct Size {
    int Width, Height;
    float Density;  // pixels for each inch; desktops tell none

    std::string Name() const { return fmt::format("{}x{}", Width, Height); }
};
constexpr float Phone = 160, Tablet = 132, Desktop = 0;
constexpr Size Windows[] = {{667, 375, Phone},    {844, 390, Phone},     {375, 667, Phone},
                            {1024, 768, Tablet},  {768, 1024, Tablet},   {960, 540, Desktop},
                            {1280, 720, Desktop}, {1920, 1080, Desktop}, {2560, 1080, Desktop}};

}  // namespace

void ScreenTest::Draw(int width, int height) {
    // Off the screen SDL keeps the first size of a window.
    if (!_window || _window->PixelSize() != Vector2(width, height)) {
        const float density = Canvas::Density();
        _window = nullptr;
        _window = std::make_unique<Window>(Window::Settings{"test", width, height, false});
        Canvas::SetDensity(density);
    }
    Canvas::SetScreen(_window->PixelSize());
    world.Steps(2, 1.0 / 60);
    for (int64_t known = -1; known != Drawing::Changes();) {  // drawings are asked for once they would be seen
        known = Drawing::Changes();
        Object::MarkAllChanged();  // so that the canvas shows them
        DrawScreen(*_window, *Color::Parse("Ink"));
        Drawing::WaitForAll();
    }
}

void ScreenTest::SavePicture(const std::string& name, int width, int height) {
    if (std::getenv("PICTURES")) {
        Draw(width, height);
        std::filesystem::create_directories("build/pictures");
        _window->SaveScreenshot("build/pictures/" + name + ".png");
    } else {
        Canvas::SetScreen({width, height});
        world.Steps(2, 1.0 / 60);
    }
    if (std::getenv("WINDOWS")) JudgeInEveryWindow(name);
}

void ScreenTest::JudgeInEveryWindow(const std::string& name) {
    // Some tests make a phone in a way of their own.
    const auto isUsual = [](const Canvas* canvas) { return canvas->ScaleFactor() == Canvas::UsualScale(); };
    if (!std::ranges::all_of(Canvas::All(), isUsual)) return;
    const Vector2 screen = Canvas::Screen();
    const float density = Canvas::Density();
    const std::string folder = std::getenv("WINDOWS");
    std::filesystem::create_directories(folder);
    std::map<std::string, std::string> faults;  // with the windows that have them
    for (const Size& window : Windows) {
        Canvas::SetDensity(window.Density);
        Canvas::SetScreen({window.Width, window.Height});
        world.Steps(10, 0.05);
        if (std::getenv("PICTURES")) {
            Draw(window.Width, window.Height);
            _window->SaveScreenshot(folder + "/" + name + "-" + window.Name() + ".png");
        }
        std::istringstream found(FaultsOfScreen());
        for (std::string fault; std::getline(found, fault);) faults[fault] += " " + window.Name();
    }
    Canvas::SetDensity(density);
    Canvas::SetScreen(screen);
    world.Steps(10, 0.05);

    std::string report = name + "\n";
    for (const auto& [fault, windows] : faults) report += "  " + fault + "\n     " + windows + "\n";
    // At once: others write there as well.
    if (!faults.empty()) std::ofstream(folder + "/faults.txt", std::ios::app) << report << std::flush;
}

}  // namespace Engine
