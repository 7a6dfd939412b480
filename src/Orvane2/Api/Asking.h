#pragma once
#include "Engine/Canvas/Widgets.h"

namespace Orvane2 {

// Held by a routine while it asks the server, until its end, however it ends. A second tap finds the flag and waits for
// the answer to the first.
class Asking {
public:
    explicit Asking(bool& flag) : _flag(flag) { _flag = true; }
    Asking(const Asking&) = delete;
    ~Asking() { _flag = false; }

private:
    bool& _flag;
};

// The same for the button that asks: it is locked meanwhile.
class AskingButton {
public:
    explicit AskingButton(Engine::Control& button) : _button(&button) { button.SetInteractable(false); }
    AskingButton(const AskingButton&) = delete;
    ~AskingButton() {
        if (Engine::Control* const button = _button.TryGet()) button->SetInteractable(true);
    }

private:
    Engine::Handle<Engine::Control> _button;
};

}  // namespace Orvane2
