#include "Engine/ScreenTest.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

#include "Engine/Platform/Game.h"
#include "Engine/Stage/Camera.h"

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

// Some tests make a phone in a way of their own.
bool IsUsual() {
    return std::ranges::all_of(Canvas::All(),
                               [](const Canvas* canvas) { return canvas->ScaleFactor() == Canvas::UsualScale(); });
}

// The screen as other windows show it, until the end. Then all is as it was, also where the player had moved a camera.
class Elsewhere {
public:
    explicit Elsewhere(TestWorld& world) : _world(world) {
        for (Camera* const camera : Camera::All()) _cameras.emplace_back(camera, camera->Object().Placement());
    }
    ~Elsewhere() {
        Go(_before, _density, 0);
        for (const auto& [camera, place] : _cameras)
            if (camera) camera->Object().SetPlacement(place);
        _world.Step(0);
    }
    void Go(const Size& window, double seconds) { Go({window.Width, window.Height}, window.Density, seconds); }

private:
    void Go(Vector2 screen, float density, double seconds) {
        Canvas::SetDensity(density);
        Canvas::SetScreen(screen);
        _world.Steps(4, seconds / 4);
    }
    TestWorld& _world;
    const Vector2 _before = Canvas::Screen();
    const float _density = Canvas::Density();
    std::vector<std::pair<Handle<Camera>, Placement>> _cameras;
};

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
    std::filesystem::create_directories("build/pictures");
    if (std::getenv("PICTURES")) {
        Draw(width, height);
        _window->SaveScreenshot("build/pictures/" + name + ".png");
    } else {
        Canvas::SetScreen({width, height});
        world.Steps(2, 1.0 / 60);
    }
    NoteWords(name);
    if (std::getenv("WINDOWS")) return JudgeInEveryWindow(name);
    const bool isMadeUp = !templates.empty();  // and has a size of its own
    if (isMadeUp || (canvas && canvas->Tag == "Desktop") || !IsUsual()) return;
    Elsewhere phone(world);
    phone.Go(Windows[0], 0);  // no time goes by
    const std::string faults = FaultsOfScreen(), picture = "build/pictures/" + name + "-" + Windows[0].Name() + ".png";
    if (faults.empty()) return;
    ADD_FAILURE() << picture << " shows it on a small phone:\n" << faults;
    Draw(Windows[0].Width, Windows[0].Height);
    _window->SaveScreenshot(picture);
}

void ScreenTest::NoteWords(const std::string& name) {
    // At once: others write there as well.
    if (const char* const file = std::getenv("WORDS"))
        std::ofstream(file, std::ios::app) << "\n==== " + name + "\n" + WordsOfScreen() << std::flush;
}

void ScreenTest::JudgeInEveryWindow(const std::string& name) {
    if (!IsUsual()) return;
    const std::string folder = std::getenv("WINDOWS");
    std::filesystem::create_directories(folder);
    static std::set<std::string> told;          // what is always there, once
    std::map<std::string, std::string> faults;  // with the windows that have them
    {
        Elsewhere others(world);
        for (const Size& window : Windows) {
            others.Go(window, 0.4);  // until everything has come to rest
            bool isFaulty = false;
            if (!FaultsOfScreen().empty()) world.Steps(4, 0.2);  // what comes and goes is none
            std::istringstream found(FaultsOfScreen());
            for (std::string fault; std::getline(found, fault);)
                if (told.insert(window.Name() + fault).second) faults[fault] += " " + window.Name(), isFaulty = true;
            if (!isFaulty && !std::getenv("PICTURES")) continue;
            Draw(window.Width, window.Height);
            _window->SaveScreenshot(folder + "/" + name + "-" + window.Name() + ".png");
        }
    }
    std::string report = name + "\n";
    for (const auto& [fault, windows] : faults) report += "  " + fault + "\n     " + windows + "\n";
    if (!faults.empty()) std::ofstream(folder + "/faults.txt", std::ios::app) << report << std::flush;
}

}  // namespace Engine
