#pragma once
#include <gtest/gtest.h>

#include "Engine/Canvas/Canvas.h"
#include "Engine/LookFaults.h"
#include "Engine/Platform/Window.h"
#include "Engine/Render/Drawing.h"
#include "Engine/TestWorld.h"

namespace Engine {

// A player in front of a screen: a canvas with what template texts or files describe, a finger on it, and pictures of
// it. At first it has 1920 to 1080 units, at one pixel each.
class ScreenTest : public testing::Test {
protected:
    ScreenTest() { Canvas::SetScreen({1920, 1080}); }

    Object& CanvasObject() {
        if (!canvas) canvas = &Object::Create("Canvas").Add<Canvas>().Object();
        return *canvas;
    }
    Object& Show(std::string_view text) {
        templates.push_back(Template::Parse(text, "test"));
        Object& shown = templates.back()->Instantiate(&CanvasObject());
        world.Steps(1);
        return shown;
    }

    static Object& PartOf(Object& whole, std::string_view name) {
        if (Object* const part = whole.Find(name)) return *part;
        throw std::runtime_error(whole.Name + " has no " + std::string(name));
    }
    // In pixels; (0, 0) is the lower left corner of the object and (1, 1) the upper right one.
    Vector2 PlaceOf(std::string_view name, Vector2 part = {0.5f, 0.5f}) {
        const Rectangle bounds = ScreenBounds(PartOf(*canvas, name));
        return bounds.Min() + part * bounds.Size();
    }
    void Pointer(InputEvent::Kind what, Vector2 place, int frames = 1) {
        InputEvent event;
        event.What = what;
        event.Place = place;
        Input::Feed(event);
        world.Steps(frames, 1.0 / 60);
    }
    void Tap(Vector2 place) {
        Pointer(InputEvent::Kind::PointerDown, place);
        Pointer(InputEvent::Kind::PointerUp, place);
    }
    void Tap(std::string_view name) { Tap(PlaceOf(name)); }
    // A finger that moves evenly and then lets go.
    void Drag(Vector2 from, Vector2 by, int frames = 5) {
        Pointer(InputEvent::Kind::PointerDown, from);
        for (int i = 1; i <= frames; ++i)
            Pointer(InputEvent::Kind::PointerMove, from + by * (static_cast<float>(i) / static_cast<float>(frames)));
        Pointer(InputEvent::Kind::PointerUp, from + by);
    }

    // On the keyboard, which the next frame hears.
    static void Hold(Key key, bool down = true) {
        Input::Feed({.What = down ? InputEvent::Kind::KeyDown : InputEvent::Kind::KeyUp, .Key = key});
    }
    static void Type(const std::string& text) { Input::Feed({.What = InputEvent::Kind::Text, .Text = text}); }

    // Draws what a player with a window of this size sees now; all its art has come by then.
    void Draw(int width, int height);
    // The same as build/pictures/NAME.png for those who set PICTURES. Fails where a small phone would show something
    // cut, covered or too small. For those who set WINDOWS to a folder, all windows that people have are judged.
    void SavePicture(const std::string& name, int width = 960, int height = 540);
    // The faults of this screen in each of those windows go to WINDOWS/faults.txt, and its pictures beside it.
    void JudgeInEveryWindow(const std::string& name);
    // What it says goes to the end of the file WORDS, for those who set that.
    static void NoteWords(const std::string& name);

    TestWorld world;
    std::vector<std::unique_ptr<Template>> templates;
    Handle<Object> canvas;

private:
    std::unique_ptr<Window> _window;
};

}  // namespace Engine
