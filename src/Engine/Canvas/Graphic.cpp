/*
 * Draws plain shapes, pictures and texts on a canvas and says how much room pictures and texts
 * want. Setters store a value and then either mark the object as changed, where only the looks
 * differ, or ask for a layout, where the wanted size may differ too. Paint comes later: it reads
 * the fields and the rectangle that the layout has left, and hands shapes to the painter, most
 * colours multiplied by the tint that CrossFade moves. A label keeps its broken lines and its
 * measured width between calls, and whoever changes its text or style has to reset both.
 */
#include "Engine/Canvas/Graphic.h"

#include <algorithm>
#include <cmath>

#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Sides.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Text/Direction.h"
#include "Engine/Text/InterfaceText.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE(TextStyle)
    MEMBERS(Font, Size, LeastSize, Bold, Alignment, LineSpacing, Wrap, MaxLines)
END

DESCRIBE(Graphic, Component)
    MEMBER(_color, Core::Key("Color"))
    MEMBER(_isTouchable, Core::Key("IsTouchable"))
END

DESCRIBE_COMPONENT(Image, Graphic)
    MEMBER(_picture, Key("Picture"))
    MEMBER(_kind, Key("Kind"))
    MEMBER(_keepsAspect, Key("KeepsAspect"))
    MEMBER(_fillAmount, Key("FillAmount"))
    MEMBER(_radii, Key("Radius"))
    MEMBER(_lineWidth, Key("LineWidth"))
    MEMBER(_lineColor, Key("LineColor"))
    MEMBER(_glow, Key("Glow"))
    MEMBER(_glowColor, Key("GlowColor"))
END

DESCRIBE_COMPONENT(Label, Graphic)
    MEMBER(_text, Key("Text"))
    MEMBER(_style, Key("Style"))
    MEMBER(_verticalPlace, Key("VerticalPlace"))
    MEMBER(_writing.Ink, Key("Ink"))
END

// ---- Graphic ----

void Graphic::SetColor(Engine::Color color) {
    if (color == _color) return;
    _color = color;
    Changed();
}

void Graphic::SetMaterial(std::shared_ptr<Engine::Material> material) { _material = std::move(material), Changed(); }

// Writes straight into the tint of the graphic, so the handle is tested before each write. The
// share of time gone is capped at 1, which ends the loop: with a duration of 2, half a second
// gives 0.25. A duration of 0 goes to the end colour in the first pass.
static Routine Fade(Handle<Graphic> graphic, Color& tint, Color to, double duration) {
    const Color from = tint;
    const double start = World::Current().RealTime();
    while (graphic) {
        const double part = duration > 0 ? std::min((World::Current().RealTime() - start) / duration, 1.0) : 1;
        tint = Lerp(from, to, static_cast<float>(part));
        graphic->Object().MarkChanged();
        if (part >= 1) break;
        co_await NextFrame();
    }
}

void Graphic::CrossFade(Engine::Color tint, double duration) {
    // The running fade has to stop first, or two routines would write the same tint. The new one
    // begins at the tint reached so far, so nothing jumps.
    _fade.Stop();
    if (!(tint == _tint)) _fade = Fade(this, _tint, tint, duration);
}

// ---- Image ----

void Image::SetPicture(Core::Text path) {
    // A sprite hides the path, so even the same path is a change while one is set.
    if (path == _picture && !_sprite) return;
    _picture = std::move(path);
    _sprite = nullptr;
    Object().AskForLayout();
}
void Image::SetSprite(std::shared_ptr<Engine::Sprite> sprite) {
    _sprite = std::move(sprite);
    Object().AskForLayout();
}
void Image::SetFillAmount(float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    if (std::exchange(_fillAmount, part) != part) Changed();
}
void Image::SetKind(ImageKind kind) { _kind = kind, Changed(); }
void Image::SetRadii(const Vector4& radii) { _radii = radii, Changed(); }
void Image::SetGlow(float reach, Engine::Color color) { _glow = reach, _glowColor = color, Changed(); }
void Image::SetLine(float width, Engine::Color color) {
    // Both values are exchanged before either is tested. In one condition, a changed width would
    // skip the exchange of the colour. Each flag is true where the value stayed the same.
    const bool hadWidth = std::exchange(_lineWidth, width) == width,
               hadColor = std::exchange(_lineColor, color) == color;
    if (!hadWidth || !hadColor) Changed();
}

Vector2 Image::NativeSize() const {
    // A sprite that was handed over goes before the path. With neither, the size is 0, and so is
    // the room that the image asks for.
    const std::shared_ptr<Engine::Sprite> sprite = _sprite                    ? _sprite
                                                   : _picture.IsNullOrEmpty() ? nullptr
                                                                              : Pictures::Find(_picture);
    return sprite ? sprite->PixelSize : Vector2(0);
}
void Image::SetNativeSize() {
    // With both anchors in one place the size counts by itself; between parted anchors it would be
    // added to the stretch of the parent.
    Object().SetAnchors(Object().Placement().AnchorMin, Object().Placement().AnchorMin);
    Object().SetSize(NativeSize());
}
Room Image::RoomFor(Axis axis) const { return {0, NativeSize()[static_cast<int>(axis)], 0}; }

// What points along a line of text turns with it.
static bool PointsAlongText(const Core::Text& picture) {
    return picture == "icons/back" || picture == "icons/next" || picture == "icons/previous";
}

// Lays the glow lowest, then the shape or picture, then the outline on top.
void Image::Paint(Painter& painter) const {
    Rectangle place = Object().Rectangle();
    Vector4 radii = _radii;
    // The corners change sides only where left and right differ: (8, 0, 0, 8), round on the left,
    // becomes (0, 8, 8, 0).
    if ((radii.x != radii.y || radii.z != radii.w) && IsMirrored(Object()))
        radii = {radii.y, radii.x, radii.w, radii.z};
    const bool fillsFromRight = _kind == ImageKind::Filled && IsMirrored(Object());
    if (_glow > 0) painter.Glow(place, _glowColor, _glow, radii);
    if (_picture.IsNullOrEmpty() && !_sprite) {
        // The left edge moves while the width is still whole. At 200 wide and a quarter filled it
        // moves by 150, then the width becomes 50 and the right edge stays.
        if (fillsFromRight) place.X += place.Width * (1 - _fillAmount);
        if (_kind == ImageKind::Filled) place.Width *= _fillAmount;
        painter.Fill(place, Tinted(_color), radii);
    } else {
        const Vector2 scale = painter.Sharpness();
        std::shared_ptr<Engine::Sprite> sprite = _sprite;
        if (!sprite && _keepsAspect) {  // drawn as large as fits, whatever its shape
            const Vector2 native = NativeSize();
            // A picture of 100 by 50 in a place of 300 by 100 fits twice, so it is looked up at
            // 200 by 100 times the sharpness. A width of 0 must not be divided by.
            const float fit = native.x > 0 ? std::min(place.Width / native.x, place.Height / native.y) : 1;
            sprite = Pictures::Find(_picture, native * fit * scale);
        } else if (!sprite) {
            sprite = Pictures::Find(_picture, place.Size() * scale);
        }
        // Without a sprite the outline is left out as well.
        if (!sprite) return;
        if (_keepsAspect && sprite->PixelSize.x > 0) {
            const float fit = std::min(place.Width / sprite->PixelSize.x, place.Height / sprite->PixelSize.y);
            const Vector2 size = sprite->PixelSize * fit;
            place = {place.Center().x - size.x / 2, place.Center().y - size.y / 2, size.x, size.y};
        }
        if (_kind == ImageKind::Sliced) {
            painter.DrawSliced(*sprite, place, Tinted(_color), 1);
        } else if (_kind == ImageKind::Filled) {
            // A copy, because the sprite is shared. Its Uv is cut by the same part as the place,
            // so the picture is cropped and not squeezed.
            Engine::Sprite part = *sprite;
            if (fillsFromRight)
                part.Uv.X += part.Uv.Width * (1 - _fillAmount), place.X += place.Width * (1 - _fillAmount);
            part.Uv.Width *= _fillAmount;
            place.Width *= _fillAmount;
            painter.Draw(part, place, Tinted(_color), radii);
        } else if (PointsAlongText(_picture) && IsMirrored(Object())) {
            Engine::Sprite turned = *sprite;
            // Starts at the right edge and reads backwards: X 0.2 and width 0.3 become X 0.5 and
            // width -0.3.
            turned.Uv.X += std::exchange(turned.Uv.Width, -turned.Uv.Width);
            painter.Draw(turned, place, Tinted(_color), radii);
        } else {
            painter.Draw(*sprite, place, Tinted(_color), radii);
        }
    }
    // Goes round the whole rectangle, even where the picture fills only a part of it.
    if (_lineWidth > 0) painter.Outline(Object().Rectangle(), Tinted(_lineColor), _lineWidth, radii);
}

// ---- Label ----

void Label::SetText(Core::Text text) {
    // Comes before the comparison, so that setting the same text again also shows it whole.
    ShowLetters(INFINITY);
    // A text of the template goes through InterfaceText, one set by code does not. So the same
    // words still count as a change the first time.
    if (text == _text && !_isOfTemplate) return;
    _text = std::move(text);
    _isOfTemplate = false;
    _layoutWidth = _preferredWidth = -1;
    Object().AskForLayout();
}

void Label::ShowLetters(float count) {
    if (std::exchange(_writing.Letters, count) != count) Changed();
}

void Label::SetStyle(const TextStyle& style) {
    _style = style;
    _layoutWidth = _preferredWidth = -1;
    Object().AskForLayout();
}

Core::Text Label::Shown() const { return _isOfTemplate ? InterfaceText(_text) : _text; }

// Texts begin at the side from which one reads, and end at the other one: in a row or column, where they are as wide as
// what holds them, and where they have changed sides. In a picture only those below each other do; beside a sign they
// stay with it.
static TextAlignment SideOf(const Object& label, TextAlignment drawn) {
    const Object* const parent = label.Parent();
    // The drawn side stays where one reads from the left, where there is no parent, and for
    // centred text.
    if (!ReadsFromRight || !parent || drawn == TextAlignment::Center) return drawn;
    const auto* const stack = parent->Get<StackLayout>();
    const bool isWide = label.Placement().AnchorMin.x < label.Placement().AnchorMax.x;
    const TextAlignment other = drawn == TextAlignment::Left ? TextAlignment::Right : TextAlignment::Left;
    if (IsMirrored(label)) return stack || isWide || HasChangedSides(label) ? other : drawn;
    return stack && stack->IsVertical ? TextAlignment::Right : drawn;
}

const TextLayout& Label::Layout() const {
    // Never below 0, so it cannot equal the -1 that marks the layout as unknown. The side of the
    // text is settled only when the lines are broken anew.
    const float width = std::max(Object().Rectangle().Width, 0.0f);
    if (width != _layoutWidth) {
        TextStyle style = _style;
        style.Alignment = SideOf(Object(), style.Alignment);
        _layout = TextLayout(Shown(), style, width);
        _layoutWidth = width;
    }
    return _layout;
}

// A text without a width is one line, however long. But a row that has given it none had no room left.
static bool IsSqueezedOut(const Object& label) {
    const auto* const row = label.Parent() ? label.Parent()->Get<StackLayout>() : nullptr;
    const auto* const element = label.Get<LayoutElement>();
    return row && row->ControlsWidth && label.Rectangle().Width <= 0 && !(element && element->IgnoresLayout);
}

void Label::Paint(Painter& painter) const {
    if (_text.IsNullOrEmpty() || IsSqueezedOut(Object())) return;
    const Rectangle& place = Object().Rectangle();
    const TextLayout& layout = Layout();
    // The room left over is shared by the vertical place: with 60 free, 1 begins at the top edge,
    // 0.5 begins 30 lower. A text that is too tall has negative room and at 0.5 sticks out equally
    // above and below.
    const float free = place.Height - layout.Size().y;
    layout.Paint(painter, {place.X, place.Max().y - free * (1 - _verticalPlace)}, Tinted(_color), _writing);
}

Room Label::RoomFor(Axis axis) const {
    if (_text.IsNullOrEmpty()) return {};
    // The height comes from lines broken at the present width, so the width must be laid out
    // before this is asked.
    if (axis == Axis::Y) return {Layout().Size().y, Layout().Size().y, 0};  // lines are never squeezed
    // A little more than measured, so that the width that is given back never breaks the line.
    if (_preferredWidth < 0) _preferredWidth = std::ceil(TextLayout::PreferredWidth(Shown(), _style)) + 1;
    // The least width is 0, so a row that is short of room may narrow the text.
    return {0, _preferredWidth, 0};
}

}  // namespace Engine
