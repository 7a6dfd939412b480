#include "Orvane2/Tools/PlayCommand.h"

#include <fmt/format.h>
#include <malloc.h>

#include <cstdlib>
#include <filesystem>

#include "Core/ForwardClock.h"
#include "Core/Numbers.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Platform/Game.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Routine.h"
#include "Engine/Storage/FullDisk.h"
#include "Engine/Workers.h"
#include "Engine/World.h"
#include "Orvane2/Alerts/AdFilm.h"
#include "Orvane2/Api/DeviceLogin.h"
#include "Orvane2/Assets/AssetRepair.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Session/ClientServices.h"
#include "Orvane2/Session/Configuration.h"
#include "Orvane2/Session/EventLog.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Session/GraphicsController.h"
#include "Orvane2/Texts/LocalizationManager.h"
#include "Orvane2/Tools/ContentFolder.h"
#include "Orvane2/Tools/ToolScene.h"
#include "TenvoEngine/Controller/VirtualPointerController.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

static std::string DataFolder() {
    if (const char* const folder = std::getenv("XDG_DATA_HOME"); folder && *folder)
        return std::string(folder) + "/orvane2";
    const char* const home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/orvane2";
}

// The device's time at the start, and what has passed since: it does not leap when somebody sets the device's clock.
static Core::DateTime SteadyTime(void* start) { return *static_cast<const Core::DateTime*>(start) + Core::SinceBoot(); }

static const Engine::Camera* Eye() {
    const auto scene = TenvoEngine::GameSceneController::CurrentSceneController();
    return scene ? scene->GetCamera(TenvoEngine::CameraType::Main) : nullptr;
}

// A widget, or a thing in the world; "Panel/Title" is the title of a panel. Others of the name may be hidden.
static Engine::Object* FindShown(std::string_view name, const std::vector<std::unique_ptr<Engine::Object>>& among =
                                                            Engine::World::Current().Roots()) {
    const size_t slash = name.find('/');
    for (const auto& object : among) {
        if (!object->IsActive()) continue;
        if (object->Name == name && (Eye() || Engine::Canvas::Of(*object))) return object.get();
        if (slash != std::string_view::npos && object->Name == name.substr(0, slash))
            if (Engine::Object* const found = FindShown(name.substr(slash + 1), object->Children())) return found;
        if (Engine::Object* const found = FindShown(name, object->Children())) return found;
    }
    return nullptr;
}

static Engine::Vector2 PlaceOf(const Engine::Object& object) {
    if (Engine::Canvas::Of(object)) return Engine::ScreenBounds(object).Center();
    return Engine::Vector2(Eye()->WorldToScreenPoint(object.WorldPosition()));
}

// Nothing can be touched while the camera flies.
static bool IsFlying() {
    const GmController* const map = GmController::Instance();
    return map && map->gmViewModeAction != ViewModeAction::PostState;
}

// What was tapped leaves the names.
static Engine::Routine Tap(std::vector<std::string>& names) {
    for (; !names.empty(); names.erase(names.begin())) {
        const std::string& name = names.front();
        co_await Engine::Until([] { return !IsFlying(); });
        co_await Engine::Until([&name] { return FindShown(name) != nullptr; });
        co_await Engine::Wait(0.3);  // what opens is in its place by then
        Engine::Object* const target = FindShown(name);
        if (!target) continue;
        Engine::InputEvent event;
        event.Place = PlaceOf(*target);
        for (const auto kind : {Engine::InputEvent::Kind::PointerDown, Engine::InputEvent::Kind::PointerUp}) {
            event.What = kind;
            Engine::Input::Feed(event);
            co_await Engine::NextFrame();
        }
    }
}

static const std::string& ExampleNamed(const std::string& account) {
    if (account != "newcomer" && account != "captain" && account != "admiral")
        throw std::invalid_argument("There is no account " + account + ", only newcomer, captain and admiral.");
    return account;
}

// Whoever starts the game from a desktop sees no terminal.
static void OpenSaves(const Engine::Window::Settings& window) {
    try {
        TenvoEngine::SaveManager::Open(DataFolder());
    } catch (const std::exception& error) {
        if (window.IsVisible)
            Engine::Window::Tell(window.Title, fmt::format("The game cannot keep anything on this device. Is its disk "
                                                           "full, or locked?\n\n{}",
                                                           error.what()));
        throw;
    }
    Engine::OnFullDisk([] { Engine::World::Post(TellOfFullDisk); });
}

int RunGame(std::span<const std::string> arguments) {
    mallopt(M_MMAP_THRESHOLD, 256 << 10);  // what pictures took goes back to the system with them
    Engine::GameSettings settings;
    settings.Window.Title = "Orvane 2";
    settings.ScreenshotAfter = 5;
    std::vector<std::string> taps;
    std::string language, tool;
    for (size_t i = 0; i < arguments.size(); i += 2) {
        const std::string& option = arguments[i];
        if (i + 1 == arguments.size()) throw std::invalid_argument(option + " needs a value.");
        const std::string& value = arguments[i + 1];
        if (option == "--server") Configuration::SetCommandLineUrl(value);
        else if (option == "--account") PlayAs(ExampleNamed(value));
        else if (option == "--language") language = value;
        else if (option == "--screenshot") settings.Screenshot = std::filesystem::absolute(value);
        else if (option == "--after") settings.ScreenshotAfter = Core::ParseDouble(value);
        else if (option == "--tap") taps.push_back(value);
        else if (option == "--scene") tool = value;
        else throw std::invalid_argument("There is no option " + option + ".");
    }
    settings.Window.IsVisible = settings.Screenshot.empty();
    GraphicsController::ChoosesQuality = settings.Screenshot.empty();
    if (settings.Window.IsVisible && tool.empty() && !Engine::Window::HasDisplay())
        throw std::runtime_error("There is no display here to play on. --screenshot FILE takes a picture without one.");

    static Core::DateTime boot = Core::Clock::UtcNow() - Core::SinceBoot();
    Core::Clock::Set(SteadyTime, &boot);
    OpenSaves(settings.Window);
    Engine::Drawing::SetCacheFolder(DataFolder() + "/pictures");
    WorkBesideContent();
    TenvoEngine::Theme::Load();
    ProvideClientServices();
    Others().Ads = std::make_shared<FilmAds>();
    Others().Analytics = std::make_shared<EventLog>(DataFolder() + "/events.log");
    LocalizationManager::BeginIn(language.empty() ? LocalizationManager::LanguageOfMachine() : language);
    settings.Background = *Engine::Color::Parse("Ink");
    settings.Start = [&taps, scene = tool.empty() ? "LoadingScene" : ToolScenePath(tool)] {
        Engine::World::Current().OnPhase(Engine::Phase::Input, TenvoEngine::InputModeController::UpdateInputMode);
        LoadGameScene(scene);
        Tap(taps);
    };
    Engine::Play(settings);
    Engine::Workers::End();
    if (!taps.empty()) fmt::print(stderr, "Nothing came that is called {}.\n", taps.front());
    return 0;
}

}  // namespace Orvane2
