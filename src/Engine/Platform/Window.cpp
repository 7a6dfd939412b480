#include "Engine/Platform/Window.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>

#include "Core/Files.h"
#include "Core/Log.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Platform/InputMethod.h"
#include "Engine/Platform/ScreenKeyboard.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Render/Renderer.h"
#include "Engine/World.h"

namespace Engine {

static Window* current = nullptr;

struct Window::State {
    SDL_Window* Window = nullptr;
    SDL_GLContext Context = nullptr;
    std::unique_ptr<Engine::Renderer> Renderer;
    std::vector<SDL_GameController*> Pads;
    const Object* Field = nullptr;  // in which somebody types
    SDL_Rect Cursor{};

    void FollowTyping(Vector2 unitsPerPixel, float screenHeight);

    ~State() {
        Renderer.reset();
        for (SDL_GameController* pad : Pads) SDL_GameControllerClose(pad);
        if (Context) SDL_GL_DeleteContext(Context);
        if (Window) SDL_DestroyWindow(Window);
        SDL_Quit();
    }
};

bool Window::HasDisplay() { return getenv("DISPLAY") || getenv("WAYLAND_DISPLAY"); }

Window::Window(const Settings& settings) : _state(std::make_unique<State>()) {
    // Without a display SDL draws off screen, through OpenGL on the processor.
    if (!settings.IsVisible || !HasDisplay()) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else long unfinished texts come in pieces
    const auto check = [](bool good) {
        if (!good) throw std::runtime_error(std::string("The window cannot be opened: ") + SDL_GetError());
    };
    check(SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) == 0);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                         (settings.IsFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    _state->Window = SDL_CreateWindow(settings.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                      settings.Width, settings.Height, flags);
    check(_state->Window);
    _state->Context = SDL_GL_CreateContext(_state->Window);
    check(_state->Context);
    SDL_GL_SetSwapInterval(1);
    _state->Renderer = std::make_unique<Renderer>();
    float density = 0;
    const bool isKnown =
        SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_state->Window), &density, nullptr, nullptr) == 0 && density > 0;
    if (settings.IsVisible && !isKnown) density = 96;  // of a usual desk: small windows keep buttons of some size
    Canvas::SetDensity(density);
    current = this;
}

Window::~Window() { current = nullptr; }
Window* Window::Current() { return current; }

Vector2 Window::PixelSize() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(_state->Window, &width, &height);
    return {width, height};
}

void Window::Resize(int width, int height) { SDL_SetWindowSize(_state->Window, width, height); }

bool Window::IsMinimised() const {
    return SDL_GetWindowFlags(_state->Window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
}

void Window::Tell(const std::string& title, const std::string& text) {
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

void Window::HoldPointer(bool hold) { SDL_SetRelativeMouseMode(hold ? SDL_TRUE : SDL_FALSE); }

static Key KeyOf(SDL_Keycode code) {
    switch (code) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Key::Escape;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_TAB: return Key::Tab;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_SPACE: return Key::Space;
        case SDLK_LCTRL:
        case SDLK_RCTRL: return Key::Control;
        case SDLK_LSHIFT:
        case SDLK_RSHIFT: return Key::Shift;
        case SDLK_LALT:
        case SDLK_RALT: return Key::Alt;
        case SDLK_PAGEUP: return Key::PageUp;
        case SDLK_PAGEDOWN: return Key::PageDown;
        case SDLK_a: return Key::A;
        case SDLK_c: return Key::C;
        case SDLK_d: return Key::D;
        case SDLK_e: return Key::E;
        case SDLK_f: return Key::F;
        case SDLK_q: return Key::Q;
        case SDLK_r: return Key::R;
        case SDLK_s: return Key::S;
        case SDLK_u: return Key::U;
        case SDLK_v: return Key::V;
        case SDLK_w: return Key::W;
        case SDLK_x: return Key::X;
        case SDLK_z: return Key::Z;
        default: return Key::None;
    }
}

// A keyboard of another script has the letters for commands where English ones have them.
static Key KeyOf(const SDL_Keysym& pressed) {
    const bool isOtherScript = pressed.sym >= 0x370 && !(pressed.sym & SDLK_SCANCODE_MASK);
    const bool isLetter = pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z;
    return KeyOf(isOtherScript && isLetter ? 'a' + (pressed.scancode - SDL_SCANCODE_A) : pressed.sym);
}

struct PadAxis {
    const char* Name;
    float Sign;
};
static const PadAxis* AxisOf(int axis) {
    static constexpr PadAxis axes[] = {{"JoystickLeftHorizontal", 1},    {"JoystickLeftVertical", -1},
                                       {"Right Joystick Horizontal", 1}, {"Right Joystick Vertical", -1},
                                       {"Joystick Left Trigger", 1},     {"Joystick Right Trigger", 1}};
    return axis >= 0 && axis < static_cast<int>(std::size(axes)) ? &axes[axis] : nullptr;
}

// A stick that nobody touches is never quite in the middle.
static float PushOf(int value) {
    constexpr float AtRest = 0.15f;
    const float push = static_cast<float>(value) / 32767;
    return std::copysign(std::clamp((std::abs(push) - AtRest) / (1 - AtRest), 0.0f, 1.0f), push);
}

// Input methods and the keyboard of a phone write only while somebody types, and show their suggestions at the cursor.
void Window::State::FollowTyping(Vector2 unitsPerPixel, float screenHeight) {
    const Object* const selected = Pointers::Selected();
    const Object* const field = selected && selected->Get<ITextReceiver>() ? selected : nullptr;
    if (field && !SDL_IsTextInputActive()) SDL_StartTextInput();
    if (!field && SDL_IsTextInputActive()) SDL_StopTextInput();
    if (std::exchange(Field, field) != field) {
        SDL_ClearComposition();
        InputMethod::Take();  // a field that was closed has left it, and it would keep the keys
    }
    const auto whole = [](float value) { return static_cast<int>(std::lround(value)); };
    const Rectangle& place = InputMethod::Cursor;
    const SDL_Rect cursor{whole(place.X * unitsPerPixel.x), whole((screenHeight - place.Max().y) * unitsPerPixel.y),
                          whole(place.Width * unitsPerPixel.x), whole(place.Height * unitsPerPixel.y)};
    if (field && !SDL_RectEquals(&cursor, &Cursor)) SDL_SetTextInputRect(&(Cursor = cursor));
    // SDL does not tell how high a keyboard is; most cover two fifths.
    ScreenKeyboard::SetHeight(SDL_IsScreenKeyboardShown(Window) ? screenHeight * 0.4f : 0);
}

// As if it had been typed, on one line.
static void Paste() {
    const std::unique_ptr<char, decltype(&SDL_free)> copied(SDL_GetClipboardText(), SDL_free);
    InputEvent event;
    event.What = InputEvent::Kind::Text;
    if (copied) event.Text = copied.get();
    std::erase_if(event.Text, [](char each) { return static_cast<unsigned char>(each) < ' '; });
    if (!event.Text.empty()) Input::Feed(std::move(event));
}

bool Window::PollEvents() {
    using Kind = InputEvent::Kind;
    int width = 1, height = 1;
    SDL_GetWindowSize(_state->Window, &width, &height);
    const Vector2 pixels = PixelSize();
    _state->FollowTyping(Vector2(width, height) / pixels, pixels.y);
    // SDL counts from the upper left corner, in units of the desktop.
    const auto place = [&](float x, float y) { return Vector2(x / width, 1 - y / height) * pixels; };
    const auto feed = [](Kind what, auto fill) {
        InputEvent event;
        event.What = what;
        fill(event);
        Input::Feed(std::move(event));
    };
    bool isCommand = false;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
            case SDL_QUIT: return false;
            case SDL_MOUSEMOTION:
                if (event.motion.which != SDL_TOUCH_MOUSEID)
                    feed(Kind::PointerMove, [&](InputEvent& to) {
                        to.Place = place(event.motion.x, event.motion.y);
                        to.Amount = Vector2(event.motion.xrel, -event.motion.yrel) * pixels / Vector2(width, height);
                    });
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.which != SDL_TOUCH_MOUSEID)
                    feed(event.type == SDL_MOUSEBUTTONDOWN ? Kind::PointerDown : Kind::PointerUp, [&](InputEvent& to) {
                        to.Place = place(event.button.x, event.button.y);
                        to.Button = event.button.button - 1;
                    });
                break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP:
                feed(event.type == SDL_FINGERDOWN ? Kind::PointerDown
                     : event.type == SDL_FINGERUP ? Kind::PointerUp
                                                  : Kind::PointerMove,
                     [&](InputEvent& to) {
                         to.Pointer = static_cast<int>(event.tfinger.fingerId % 1000) + 1;
                         to.Place = Vector2(event.tfinger.x, 1 - event.tfinger.y) * pixels;
                     });
                break;
            case SDL_MOUSEWHEEL:
                feed(Kind::Wheel, [&](InputEvent& to) {
                    to.Place = Input::PointerPlace();
                    to.Amount = {event.wheel.preciseX, event.wheel.preciseY};
                });
                break;
            case SDL_KEYDOWN:
                if (!InputMethod::Unfinished().empty()) break;  // it takes the keys
                isCommand = event.key.keysym.mod & (KMOD_CTRL | KMOD_GUI) && !(event.key.keysym.mod & KMOD_ALT);
                if (isCommand && KeyOf(event.key.keysym) == Key::V) Paste();
                [[fallthrough]];
            case SDL_KEYUP:
                feed(event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp,
                     [&](InputEvent& to) { to.Key = KeyOf(event.key.keysym); });
                break;
            case SDL_TEXTEDITING: InputMethod::SetUnfinished(event.edit.text); break;
            case SDL_TEXTEDITING_EXT:
                InputMethod::SetUnfinished(event.editExt.text);
                SDL_free(event.editExt.text);
                break;
            case SDL_TEXTINPUT:
                if (isCommand) break;  // other scripts write a letter all the same
                InputMethod::SetUnfinished("");
                feed(Kind::Text, [&](InputEvent& to) { to.Text = event.text.text; });
                break;
            case SDL_CONTROLLERDEVICEADDED: _state->Pads.push_back(SDL_GameControllerOpen(event.cdevice.which)); break;
            case SDL_CONTROLLERAXISMOTION:
                if (const PadAxis* const axis = AxisOf(event.caxis.axis))
                    feed(Kind::Axis, [&](InputEvent& to) {
                        to.Text = axis->Name;
                        to.Amount.x = PushOf(event.caxis.value) * axis->Sign;
                    });
                break;
            case SDL_CONTROLLERBUTTONDOWN:
            case SDL_CONTROLLERBUTTONUP:
                if (event.cbutton.button <= SDL_CONTROLLER_BUTTON_B)
                    feed(Kind::PadButton, [&](InputEvent& to) {
                        to.Text = event.cbutton.button == SDL_CONTROLLER_BUTTON_A ? "JoystickSubmitButton"
                                                                                  : "JoystickCancelButton";
                        to.IsDown = event.type == SDL_CONTROLLERBUTTONDOWN;
                    });
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED ||
                    event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
                    World::Post([hasFocus = event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED] {
                        World::Current().TellFocus(hasFocus);
                    });
                break;
            case SDL_APP_DIDENTERBACKGROUND: World::Post([] { World::Current().TellPause(true); }); break;
            case SDL_APP_WILLENTERFOREGROUND: World::Post([] { World::Current().TellPause(false); }); break;
            case SDL_APP_LOWMEMORY: World::Post([] { World::Current().TellLowMemory(); }); break;
            default: break;
        }
    }
    return true;
}

void Window::Begin(Color background) {
    const Vector2 size = PixelSize();
    _state->Renderer->Begin(static_cast<int>(size.x), static_cast<int>(size.y), background);
}
void Window::Draw(const DrawList& list) { _state->Renderer->Draw(list); }
void Window::Redraw(const Material& lens) { _state->Renderer->Redraw(lens); }
void Window::Show() { SDL_GL_SwapWindow(_state->Window); }

std::vector<uint8_t> Window::ReadPixels() const {
    const int width = static_cast<int>(PixelSize().x), height = static_cast<int>(PixelSize().y);
    std::vector<uint8_t> pixels(static_cast<size_t>(width) * height * 4);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    for (int row = 0; row < height / 2; ++row)
        std::swap_ranges(pixels.begin() + static_cast<ptrdiff_t>(row) * width * 4,
                         pixels.begin() + static_cast<ptrdiff_t>(row + 1) * width * 4,
                         pixels.begin() + static_cast<ptrdiff_t>(height - 1 - row) * width * 4);
    return pixels;
}

void Window::SaveScreenshot(const std::string& path) const {
    const Vector2 size = PixelSize();
    Core::WriteFile(path, Pictures::EncodePng(static_cast<int>(size.x), static_cast<int>(size.y), ReadPixels()));
}

}  // namespace Engine
