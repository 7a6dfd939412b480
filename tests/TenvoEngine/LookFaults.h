/*
 * Walks a shown screen and returns its faults as text, one line for each, so an empty string means
 * that none were found. FaultsOf measures the active objects it visits; for a text it asks Behind
 * for the colour below it and Holds whether it stays on the screen. No state is kept between
 * calls.
 */
#pragma once
#include "Engine/Canvas/Effects.h"
#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Widgets.h"

// What a machine can judge of a screen.
namespace TenvoEngine {

using Engine::Color, Engine::Rectangle, Engine::Vector2;

// Each channel is taken out of the sRGB curve before the weights apply, so black gives 0 and white
// gives 1.
inline float Brightness(Color color) {
    const auto linear = [](float part) {
        return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
    };
    return 0.2126f * linear(color.R) + 0.7152f * linear(color.G) + 0.0722f * linear(color.B);
}

inline float Contrast(Color a, Color b) {
    const auto [dark, light] = std::minmax(Brightness(a), Brightness(b));
    return (light + 0.05f) / (dark + 0.05f);
}

// The search starts at the object itself and climbs. Images with an alpha of 0.9 or less are
// passed over, not blended, and a gradient answers with its first stop alone.
inline Color Behind(const Engine::Object& object) {
    for (const Engine::Object* above = &object; above; above = above->Parent()) {
        const auto* image = above->Get<Engine::Image>();
        if (!image || image->Color().A <= 0.9f) continue;
        const auto* gradient = above->Get<Engine::Gradient>();
        return gradient ? gradient->Stops().front().Color : image->Color();
    }
    return *Color::Parse("Ink");
}

inline bool Holds(const Rectangle& outer, const Rectangle& inner) {
    return inner.X > outer.X - 1 && inner.Y > outer.Y - 1 && inner.Max().x < outer.Max().x + 1 &&
           inner.Max().y < outer.Max().y + 1;
}

// What is wrong with what is shown: controls too small for a thumb, texts without contrast, cut or beyond their box.
inline std::string FaultsOf(const Engine::Object& screen) {
    const float unit = Engine::Canvas::Of(screen)->ScaleFactor();
    std::string faults;
    screen.Visit([&](const Engine::Object& object) {
        if (!object.IsActive()) return false;
        const Rectangle bounds = ScreenBounds(object);
        const auto blame = [&](const std::string& what) { faults += object.Path() + " " + what + "\n"; };
        // Bounds are in screen pixels, so the limit follows the canvas: at a scale of 2 the
        // shorter side needs 87.8.
        if (object.Get<Engine::Control>() && std::min(bounds.Width, bounds.Height) < 43.9f * unit)
            blame("is too small to touch");
        const Engine::Label* label = object.Get<Engine::Label>();
        if (!label || label->Text().IsNullOrEmpty()) return true;
        const Vector2 text = label->Layout().Size(), room = object.Rectangle().Size();
        if (label->Layout().IsCramped()) blame("is cut: " + std::string(label->Text()));
        const bool scrolls = object.GetInParents<Engine::TextField>();
        if (!scrolls && (text.x > room.x + 1 || text.y > room.y + 1))
            blame("does not fit: " + std::string(label->Text()));
        if (const float contrast = Contrast(label->Color(), Behind(object)); contrast < 4.5f)
            blame("has too little contrast: " + std::to_string(contrast));
        // Only objects with a text get this far. Under a mask a text may lie beyond the screen,
        // since it is clipped there.
        const auto* mask = object.GetInParents<Engine::Mask>();
        if (!mask && !Holds({0, 0, Engine::Canvas::Screen().x, Engine::Canvas::Screen().y}, bounds))
            blame("leaves the screen");
        return true;
    });
    return faults;
}

}  // namespace TenvoEngine
