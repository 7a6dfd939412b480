#pragma once
#include "Engine/Platform/Input.h"
#include "Engine/Render/Painter.h"

namespace Engine {

// The screen: a window, or none. Without a display everything is drawn all the same, on the processor, so that a test
// or `--screenshot` sees what a player would see.
class Window {
public:
    struct Settings {
        std::string Title;
        int Width = 1280, Height = 720;
        bool IsVisible = true;
        bool IsFullScreen = false;
    };
    explicit Window(const Settings& settings);
    ~Window();
    static Window* Current();
    static bool HasDisplay();
    // In a box of the desktop, for what keeps the game from its own window.
    static void Tell(const std::string& title, const std::string& text);

    Vector2 PixelSize() const;
    void Resize(int width, int height);
    bool IsMinimised() const;     // or hidden
    void HoldPointer(bool hold);  // it is hidden and stays where it is; Input still tells how the mouse moves
    // Feeds what happened to Input and, in the next frame, to the world's components. False when the player closed the
    // window.
    bool PollEvents();
    void Begin(Color background);
    void Draw(const DrawList& list);
    void Redraw(const Material& lens);        // all that was drawn so far, through a shader
    void Show();                              // what was drawn since Begin
    std::vector<uint8_t> ReadPixels() const;  // of what is drawn; rows from the top, four bytes each
    void SaveScreenshot(const std::string& path) const;

private:
    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace Engine
