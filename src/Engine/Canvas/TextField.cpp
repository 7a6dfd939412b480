#include <algorithm>

#include "Core/Strings.h"
#include "Engine/Canvas/Sides.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Platform/Desktop.h"
#include "Engine/Platform/InputMethod.h"
#include "Engine/Text/AsTyped.h"
#include "Engine/Text/Letters.h"

namespace Engine {

DESCRIBE_COMPONENT(TextField, Control)
    MEMBERS(Text, Placeholder, Cursor, Frame, CharacterLimit, Began, Changed, Ended)
END

static constexpr float CursorRoom = 2;  // behind the last character

// ---- What is selected, and what is not finished ----

// From one offset in a text to another.
struct Stretch {
    size_t From = 0, To = 0;
    size_t Length() const { return To - From; }
};

// Of the field in which somebody types: what lies between here and the cursor is selected.
static size_t anchor = 0;

static Stretch Chosen(const TextField& field, size_t cursor) {
    const size_t other = field.IsSelected() ? anchor : cursor;
    return {std::min(cursor, other), std::max(cursor, other)};
}

// A light over what is selected, and a line below what is not finished.
class TextMarks : public Graphic {
public:
    Stretch Selected, Unfinished;

    static void Show(Label& text, const Stretch& selected, const Stretch& unfinished) {
        TextMarks* marks = text.Object().GetInChildren<TextMarks>(true);
        if (!marks) {
            if (selected.Length() + unfinished.Length() == 0) return;
            Engine::Object& over = Engine::Object::Create("Marks", &text.Object());
            over.SetAnchors({0, 0}, {1, 1});
            marks = &over.Add<TextMarks>();
            marks->SetTouchable(false);
        }
        marks->Selected = selected, marks->Unfinished = unfinished;
        marks->Changed();
    }

    void Paint(Painter& painter) const override {
        const Label& text = *Object().Parent()->Get<Label>();
        constexpr float Light = 0.3f, Line = 2;
        if (Selected.Length()) painter.Fill(PlaceOf(Selected, text), text.Color().WithAlpha(Light));
        if (!Unfinished.Length()) return;
        Rectangle below = PlaceOf(Unfinished, text);
        below.Height = Line;
        painter.Fill(below, text.Color());
    }
    COMPONENT

private:
    Rectangle PlaceOf(const Stretch& part, const Label& text) const {
        float left = INFINITY, right = -INFINITY;
        for (size_t at = part.From; at <= part.To; ++at) {
            const float x = text.Layout().PlaceOf(static_cast<int>(at)).x;
            left = std::min(left, x), right = std::max(right, x);
        }
        const Rectangle& all = Object().Rectangle();
        const float height = text.Layout().Size().y;
        return {all.X + left, all.Center().y - height / 2, right - left, height};
    }
};

DESCRIBE_COMPONENT(TextMarks, Graphic)
END

// ---- TextField ----

void TextField::OnEnable() {
    Control::OnEnable();
    // What is typed moves along where it has no room. It would become smaller with each letter.
    if (TextStyle style = Text ? Text->Style() : TextStyle(); std::exchange(style.LeastSize, 0.0f) > 0)
        Text->SetStyle(style);
    Draw();
}

void TextField::Draw() {
    const std::string unfinished = IsSelected() ? InputMethod::Unfinished() : "";
    const std::string shown = std::string(_value).insert(_cursor, unfinished);
    const size_t end = _cursor + unfinished.size();
    if (Text) Text->SetText(AsTyped(shown));
    if (Placeholder) Placeholder->Object().SetActive(shown.empty());
    if (Cursor) Cursor->Object().SetActive(IsSelected());
    if (Frame) Frame->Object().SetActive(IsSelected());
    if (!Text || !Text->Object().Parent()) return;
    TextMarks::Show(*Text, Chosen(*this, _cursor), {_cursor, end});
    // A text that is longer than the field moves so that the cursor stays in sight.
    Engine::Object& text = Text->Object();
    const float cursor = Text->Layout().PlaceOf(static_cast<int>(end)).x;
    const float room = text.Parent()->Rectangle().Width, longest = Text->Layout().Size().x + CursorRoom;
    Placement placement = text.Placement();
    Vector3& position = placement.Position;
    position.x = std::clamp(position.x, -cursor, std::max(room - CursorRoom - cursor, -cursor));
    const float free = room - longest;
    const bool beginsRight = IsMirrored(Object());
    position.x = IsSelected() && free < 0 ? std::clamp(position.x, free, 0.0f) : beginsRight ? free : 0;
    placement.AnchorMin.x = placement.Pivot.x = 0;
    placement.Size.x = std::max(-free, 0.0f);           // as long as the text: beside the field nothing is drawn
    if (beginsRight && (!IsSelected() || free >= 0)) {  // it stays at its edge when the field grows
        placement.AnchorMin.x = placement.Pivot.x = 1;
        position.x = 0, placement.Size.x = longest;
    }
    text.SetPlacement(placement);
    const Rectangle& place = text.Rectangle();
    if (!Cursor) return;
    Placement beside = Cursor->Object().Placement();
    beside.AnchorMin.x = beside.AnchorMax.x = placement.AnchorMin.x;
    Cursor->Object().SetPlacement(beside);
    Cursor->Object().SetWorldPosition(text.ToWorld({place.X + cursor, place.Center().y, 0}));
    if (IsSelected()) InputMethod::Cursor = ScreenBounds(Cursor->Object());
}

void TextField::SetValue(std::string value, bool tell) {
    if (CharacterLimit > 0) value = FirstLetters(value, static_cast<size_t>(CharacterLimit));
    const bool isNew = value != _value, isBegun = IsSelected() && !_value.empty();
    _value = std::move(value);
    _cursor = isBegun ? std::min(_cursor, _value.size()) : _value.size();
    if (IsSelected()) anchor = _cursor;
    Draw();
    if (isNew && tell) Changed(_value);
}

void TextField::Deselect() {
    if (IsSelected()) Pointers::Select(nullptr);
}

void TextField::OnPointer(PointerAction action, PointerEvent& event) {
    if (action != PointerAction::Click) return Control::OnPointer(action, event);
    if (!CanBeUsed()) return;
    Select();
    if (!Text || !InputMethod::Unfinished().empty()) return;
    const Rectangle& place = Text->Object().Rectangle();
    const Vector2 local = Pointers::PointOn(Text->Object(), event.Place);
    _cursor = std::min<size_t>(static_cast<size_t>(Text->Layout().CharacterAt({local.x - place.X, 0})), _value.size());
    anchor = _cursor;
    if (event.Clicks == 2) {
        const std::string_view word = WordAt(_value, _cursor);
        anchor = static_cast<size_t>(word.data() - _value.data());
        _cursor = anchor + word.size();
    }
    Draw();
}

void TextField::OnSelected(bool selected) {
    if (selected) {
        _before = _value;
        _cursor = anchor = _value.size();
        EndReason = TextEndReason::Lost;
        Began();
    } else {
        if (!InputMethod::Unfinished().empty()) OnText(InputMethod::Take());  // it stood there to be read
        Ended(_value);
    }
    Draw();
}

// It replaces what is selected. Of what is pasted, the beginning stays that fits.
void TextField::OnText(std::string_view text) {
    const Stretch chosen = Chosen(*this, _cursor);
    std::string value = _value;
    value.erase(chosen.From, chosen.Length());
    if (CharacterLimit > 0) {
        const size_t limit = static_cast<size_t>(CharacterLimit), used = Core::Utf16Length(value);
        text = FirstLetters(text, limit - std::min(used, limit));
    }
    value.insert(chosen.From, text);
    _cursor = chosen.From + text.size();
    SetValue(std::move(value));
}

// Also where all went down and up again within one slow frame.
static bool IsPressedWith(Key modifier) {
    return Input::IsHeld(modifier) ||
           std::ranges::any_of(Input::Events(), [&](const InputEvent& event) { return event.Key == modifier; });
}

void TextField::OnKey(Key key) {
    const auto before = [&](size_t at) {
        if (at > 0) --at;
        while (IsInsideLetter(_value, at)) --at;
        return at;
    };
    const auto after = [&](size_t at) {
        if (at < _value.size()) ++at;
        while (IsInsideLetter(_value, at)) ++at;
        return at;
    };
    const Stretch chosen = Chosen(*this, _cursor);
    const bool selects = IsPressedWith(Key::Shift), commands = IsPressedWith(Key::Control);
    const auto move = [&](bool onwards) {
        if (chosen.Length() && !selects) _cursor = onwards ? chosen.To : chosen.From;
        else _cursor = onwards ? after(_cursor) : before(_cursor);
    };
    const auto erase = [&](const Stretch& part) {
        std::string value = _value;
        value.erase(part.From, part.Length());
        _cursor = part.From;
        SetValue(std::move(value));
    };
    const auto place = [this](size_t at) { return Text ? Text->Layout().PlaceOf(static_cast<int>(at)).x : 0; };
    const bool runsLeft = place(0) > place(_value.size());  // as Arabic does
    switch (key) {
        case Key::Left: move(runsLeft); break;
        case Key::Right: move(!runsLeft); break;
        case Key::Home: _cursor = 0; break;
        case Key::End: _cursor = _value.size(); break;
        case Key::Backspace: return erase(chosen.Length() ? chosen : Stretch{before(_cursor), _cursor});
        case Key::Delete: return erase(chosen.Length() ? chosen : Stretch{_cursor, after(_cursor)});
        case Key::A:
            if (!commands) return;
            anchor = 0, _cursor = _value.size();
            return Draw();
        case Key::C:
        case Key::X:
            if (!commands || !chosen.Length()) return;
            Desktop::SetClipboard(_value.substr(chosen.From, chosen.Length()));
            if (key == Key::X) erase(chosen);
            return;
        case Key::Enter: EndReason = TextEndReason::Done; return Deselect();
        case Key::Escape:
            EndReason = TextEndReason::Cancelled;
            SetValue(_before);
            return Deselect();
        default: return;
    }
    if (!selects) anchor = _cursor;
    Draw();
}

}  // namespace Engine
