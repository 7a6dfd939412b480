#pragma once
#include "Engine/Platform/Input.h"

namespace Engine {

// Japanese and its kin are typed in other letters at first, which an input method changes until the player is content.
// The field in which they type shows them meanwhile. The window tells of it, and so do tests.
class InputMethod {
public:
    static const std::string& Unfinished() { return _unfinished; }
    static void SetUnfinished(std::string text) {
        if (std::exchange(_unfinished, text) == text) return;
        InputEvent event;  // nothing is typed, but the field hears of it
        event.What = InputEvent::Kind::Text;
        Input::Feed(std::move(event));
    }
    static std::string Take() { return std::exchange(_unfinished, ""); }
    inline static Rectangle Cursor;  // in pixels of the screen: its suggestions stand there

private:
    inline static std::string _unfinished;
};

}  // namespace Engine
