#include <SDL2/SDL.h>
#include <gtest/gtest.h>

#include <thread>

#include "Core/Files.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Effects.h"
#include "Engine/Net/Http.h"
#include "Engine/Platform/Game.h"
#include "Engine/Render/Pictures.h"
#include "Engine/TestWorld.h"

namespace Engine {
namespace {

using Rgb = std::array<int, 3>;

// A whole run of a program, from its window to its last picture.
TEST(Game, SavesAPictureOfItsScreen) {
    const std::string file = testing::TempDir() + "screen.png";
    const auto screen = Template::Parse(R"({"Name":"Screen","Size":[1920,1080],"Children":[
        {"Name":"Sky","Position":[-480,0],"Size":[800,800],"Image":{},
            "Gradient":{"Angle":90,"Stops":[{"Color":"#FF0000"},{"Place":0.5,"Color":"#00FF00"},{"Place":1,"Color":"#0000FF"}]}},
        {"Name":"Card","Position":[300,200],"Size":[200,200],"Image":{},"Shadow":{"Offset":[200,0],"Color":"#FFFF00"}},
        {"Name":"Health","Position":[480,-200],"Size":[800,200],"Image":{}}]})",
                                        "test");
    Play({.Window = {"test", 192, 108, false},
          .Background = {0, 0, 0, 1},
          .Start =
              [&] {
                  Object& canvas = Object::Create("Canvas").Add<Canvas>().Object();
                  Object& shown = screen->Instantiate(&canvas);
                  auto bar = std::make_shared<Material>(Material{"PartialFill", {}});
                  bar->Values.Set(ShaderProperty("_DirectionalAlphaFadeFade"), Vector4(0.25f, 0, 1, 0));
                  shown.Find("Health")->Get<Image>()->SetMaterial(bar);
              },
          .Screenshot = file,
          .ScreenshotAfter = 0.05});
    const auto picture = Pictures::Decode("screen", Core::ReadFile(file));
    ASSERT_TRUE(picture);
    const auto at = [&](int x, int fromTop) {
        const Texture& texture = *picture->Texture;
        const auto left = static_cast<int>(picture->Uv.X * static_cast<float>(texture.Width) + 0.5f),
                   top = static_cast<int>(picture->Uv.Y * static_cast<float>(texture.Height) + 0.5f);
        const uint8_t* pixel = &texture.Pixels[(static_cast<size_t>(top + fromTop) * texture.Width + left + x) * 4];
        return Rgb{pixel[0], pixel[1], pixel[2]};
    };
    const auto isNear = [](Rgb a, Rgb b) {
        for (int i = 0; i < 3; ++i)
            if (std::abs(a[i] - b[i]) > 12) return false;
        return true;
    };
    EXPECT_TRUE(isNear(at(48, 92), {255, 0, 0}));
    EXPECT_TRUE(isNear(at(48, 54), {0, 255, 0}));
    EXPECT_TRUE(isNear(at(48, 15), {0, 0, 255}));
    EXPECT_EQ(at(126, 34), (Rgb{255, 255, 255}));
    EXPECT_EQ(at(146, 34), (Rgb{255, 255, 0}));
    EXPECT_EQ(at(110, 74), (Rgb{255, 255, 255}));  // the left quarter of the bar
    EXPECT_EQ(at(135, 74), (Rgb{0, 0, 0}));
}

TEST(Game, GivesServersTheirTimeBeforeAPicture) {
    HttpServer server(0, {.Answer = [](const HttpRequest&) {
                          std::this_thread::sleep_for(std::chrono::milliseconds(100));
                          return HttpResponse{.Status = 200};
                      }});
    Pending<HttpResponse> answer;
    Play({.Window = {"test", 64, 64, false},
          .Background = {},
          .Start = [&] { answer = Send({.Url = "http://127.0.0.1:" + std::to_string(server.Port())}); },
          .Screenshot = testing::TempDir() + "screen.png",
          .ScreenshotAfter = 0.5});
    EXPECT_TRUE(answer.IsComplete());
}

class Listener : public Component {
public:
    std::string Heard;
    bool IsBroken = false;
    void OnFocusChanged(bool hasFocus) override { Hear(hasFocus ? "focus " : "no focus "); }
    void OnPauseChanged(bool isPaused) override { Hear(isPaused ? "pause " : "resume "); }
    void OnLowMemory() override { Hear("memory "); }
    void Hear(const char* what) {
        if (IsBroken) throw std::runtime_error(what);
        Heard += what;
    }
    COMPONENT
};

DESCRIBE_COMPONENT(Listener, Component)
END

TEST(Game, TellsItsComponentsWhatTheSystemSays) {
    Window window({"test", 64, 64, false});
    TestWorld world;
    window.PollEvents();
    world.Steps(1);  // what the new window had to say
    Object::Create("broken").Add<Listener>().IsBroken = true;
    Listener& listener = Object::Create("radio").Add<Listener>();
    Listener& hidden = Object::Create("hidden").Add<Listener>();
    hidden.Object().SetActive(false);
    const auto push = [](Uint32 type, Uint8 what = 0) {
        SDL_Event event{};
        event.type = type;
        if (type == SDL_WINDOWEVENT) event.window.event = what;
        SDL_PushEvent(&event);
    };
    push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);
    push(SDL_APP_DIDENTERBACKGROUND);
    push(SDL_APP_LOWMEMORY);
    push(SDL_APP_WILLENTERFOREGROUND);
    push(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_TRUE(window.PollEvents());
    world.Steps(1);
    EXPECT_EQ(listener.Heard, "no focus pause memory resume focus ");
    EXPECT_EQ(hidden.Heard, "");
    ASSERT_EQ(world.Log().size(), 5u);
    EXPECT_EQ(world.Log()[0], "broken, Listener.OnFocusChanged: no focus ");
}

TEST(Game, TakesCommandsFromKeyboardsOfOtherScripts) {
    Window window({"test", 64, 64, false});
    TestWorld world;
    SDL_Event key{.key = {.type = SDL_KEYDOWN, .keysym = {SDL_SCANCODE_C, 0x624, KMOD_LCTRL}}};
    SDL_Event letter{.text = {.type = SDL_TEXTINPUT, .text = "\u0624"}};
    SDL_PushEvent(&key), SDL_PushEvent(&letter);
    window.PollEvents();
    world.Steps(1);
    EXPECT_TRUE(Input::IsPressed(Key::C));
    for (const InputEvent& event : Input::Events()) EXPECT_NE(event.What, InputEvent::Kind::Text);
}

}  // namespace
}  // namespace Engine
