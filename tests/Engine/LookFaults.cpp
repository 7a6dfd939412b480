#include "Engine/LookFaults.h"

#include <fmt/format.h>

#include <algorithm>
#include <span>
#include <utility>

#include "Engine/Canvas/Effects.h"
#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Text/InterfaceText.h"

namespace Engine {
namespace {

constexpr float Visible = 0.1f;  // of 1
constexpr Rectangle Everywhere{-1e6f, -1e6f, 2e6f, 2e6f};

float Brightness(Color color) {
    const auto linear = [](float part) {
        return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
    };
    return 0.2126f * linear(color.R) + 0.7152f * linear(color.G) + 0.0722f * linear(color.B);
}

float Contrast(Color a, Color b) {
    const auto [dark, light] = std::minmax(Brightness(a), Brightness(b));
    return (light + 0.05f) / (dark + 0.05f);
}

Rectangle Common(const Rectangle& a, const Rectangle& b) {
    const Vector2 from = glm::max(a.Min(), b.Min()), size = glm::max(glm::min(a.Max(), b.Max()) - from, Vector2(0));
    return {from.x, from.y, size.x, size.y};
}
float Area(const Rectangle& of) { return of.Width * of.Height; }
Rectangle WholeScreen() { return {0, 0, Canvas::Screen().x, Canvas::Screen().y}; }

// Where the words of a label stand, in pixels.
Rectangle PlaceOfLetters(const Label& label) {
    DrawList letters;
    Painter painter(letters, Everywhere);
    painter.Transform = label.Object().WorldMatrix();
    label.Paint(painter);
    Box place;
    for (const Vertex& vertex : letters.Vertices) place.Include(vertex.Position);
    return {place.Min.x, place.Min.y, place.Size().x, place.Size().y};
}

// Whether a plate and what stands on it may lie over others: pop-ups glow, hints let touches through, and a window has
// controls of its own.
bool IsWindow(const Object& object) {
    const auto* const plate = object.Get<Image>();
    if (!plate || plate->Color().A < 0.9f) return false;
    const auto* const group = object.Get<CanvasGroup>();
    const bool glows = *static_cast<const float*>(Image::Type().FindName("_glow")->In(plate)) > 0;
    return glows || (group && !group->BlocksTouches) || object.GetAllInChildren<Control>().size() > 2;
}
bool LiesOverOnPurpose(const Object* cover, const Object& below) {
    for (; cover && !below.IsChildOf(*cover); cover = cover->Parent())
        if (IsWindow(*cover)) return true;
    return false;
}
bool IsPlain(const Image& image) { return image.Picture().IsNullOrEmpty() && !image.Sprite(); }
bool CanScroll(const ScrollView& view) {
    const Vector2 hidden = view.ContentSize() - view.ViewSize();
    return (view.IsHorizontal && hidden.x > 1) || (view.IsVertical && hidden.y > 1);
}

// Something that is seen, or is only scrolled away.
struct Piece {
    const Object* What = nullptr;
    const Label* Words = nullptr;  // else a picture or a plate
    Rectangle Place, Seen;         // in pixels: all of it, and what its frames leave
    bool IsScrolled = false;       // the player can move it
    bool IsInRow = false;          // to the sides
    bool IsMoving = false;         // by itself, with the world or past it
    float Opacity = 1;
};

// What words stand on; unknown where that is a picture.
std::optional<Color> Ground(const Piece& plate) {
    const auto* const image = plate.What->Get<Image>();
    if (!image || !IsPlain(*image)) return std::nullopt;
    const auto* const gradient = plate.What->Get<Gradient>();
    const Color color = image->Color(), light = gradient ? gradient->Stops().front().Color : Color{1, 1, 1, 1};
    return Color{color.R * light.R, color.G * light.G, color.B * light.B, color.A * light.A};
}

class Judge {
public:
    void LookAt(const Object& shown) { Collect(shown, {.Seen = Everywhere}); }
    std::string Verdict() {
        for (const Piece& piece : _pieces) {
            if (piece.What->Get<Control>()) JudgeControl(piece);
            if (piece.What->Get<ScrollView>()) JudgeList(piece);
            if (piece.Words) JudgeWords(piece);
        }
        for (size_t i = 0; i < _pieces.size(); ++i)
            if (_pieces[i].Words) JudgeWhatCovers(_pieces[i], std::span(_pieces).subspan(i + 1));
        return std::move(_faults);
    }
    std::string Words() {
        constexpr float Row = 12;
        std::erase_if(_pieces, [](const Piece& piece) {
            return ReadAloud(piece).empty() ||
                   !Rectangle(0, 0, Canvas::Screen().x, Canvas::Screen().y).Contains(piece.Place.Center());
        });
        const auto middle = [](const Piece& piece) { return piece.Place.Center(); };
        std::ranges::stable_sort(_pieces, std::greater(), [&](const Piece& piece) { return middle(piece).y; });
        std::string all;
        for (std::span<Piece> left = _pieces; !left.empty();) {
            const auto isBelow = [&](const Piece& piece) { return middle(left[0]).y - middle(piece).y >= Row; };
            const auto row = left.first(static_cast<size_t>(std::ranges::find_if(left, isBelow) - left.begin()));
            left = left.subspan(row.size());
            std::ranges::stable_sort(row, {}, [&](const Piece& piece) { return middle(piece).x; });
            for (const Piece& piece : row) all += ReadAloud(piece) + (&piece == &row.back() ? "\n" : " | ");
        }
        return all;
    }

private:
    static std::string ReadAloud(const Piece& piece) {
        constexpr std::string_view signs = "icons/";
        const auto* const image = piece.What->Get<Image>();
        if (image && piece.Opacity > Visible && image->Picture().Value().starts_with(signs))
            return "<" + image->Picture().Value().substr(signs.size()) + ">";
        if (!piece.Words) return "";
        const auto* const button = piece.What->GetInParents<Control>();
        const std::string words = InterfaceText(piece.Words->Text()).Value();  // as a template's words are shown
        return !button ? words : button->IsInteractable() ? "[" + words + "]" : "[-" + words + "-]";
    }
    // In the order in which they are drawn.
    void Collect(const Object& object, Piece above) {
        if (!object.IsActive()) return;
        if (const auto* group = object.Get<CanvasGroup>()) above.Opacity *= group->Alpha();
        if (above.Opacity < Visible) return;
        const Rectangle bounds = ScreenBounds(object);
        const auto* graphic = object.Get<Graphic>();
        const auto* label = object.Get<Label>();
        if (graphic && TakesTouches(*graphic) && Holds(bounds, Canvas::SafeArea())) _pieces.clear();
        above.IsMoving |= object.Tag == "Moving";
        Piece piece = above;
        piece.What = &object;
        piece.Words =
            label && !label->Text().IsNullOrEmpty() && label->Color().A * above.Opacity > Visible ? label : nullptr;
        piece.Place = piece.Words ? PlaceOfLetters(*label) : bounds;
        piece.Seen = Common(above.Seen, piece.Place);
        piece.Opacity *= graphic && (!label || piece.Words) ? graphic->Color().A : 0;
        _pieces.push_back(piece);
        if (object.Get<Mask>()) above.Seen = Common(above.Seen, bounds);
        const auto* const view = object.Get<ScrollView>();
        for (const auto& child : object.Children()) {
            Piece next = above;
            const bool isScrolled = view && view->Content && view->Content->IsChildOf(*child) && CanScroll(*view);
            next.IsScrolled |= isScrolled;
            next.IsInRow |= isScrolled && view->IsHorizontal;
            Collect(*child, next);
        }
    }
    static bool TakesTouches(const Graphic& graphic) {
        if (!graphic.IsTouchable() || !graphic.IsActive()) return false;
        for (const Object* above = &graphic.Object(); above; above = above->Parent())
            if (const auto* group = above->Get<CanvasGroup>(); group && !group->BlocksTouches) return false;
        return true;
    }

    void Blame(const Piece& piece, const std::string& what) {
        _faults += piece.What->Path() + " " + what + (piece.Words ? ": " + piece.Words->Text().Value() : "") + "\n";
    }

    void JudgeControl(const Piece& control) {
        const float unit = Canvas::Of(*control.What)->ScaleFactor();
        const Vector2 size = ScreenBounds(*control.What).Size() / unit;
        if (std::min(size.x, size.y) <= 0) return Blame(control, "is squeezed to nothing");
        // On the smallest phones a finger has to do with a little less.
        const Vector2 units = Canvas::Screen() / unit;
        if (std::min(size.x, size.y) < (std::min(units.x, units.y) < 380 ? 39.5f : 43.9f))
            Blame(control, fmt::format("is too small to touch, {:.0f} x {:.0f}", size.x, size.y));
        const bool isScrolledAway = Area(control.Seen) < 0.6f * Area(control.Place);
        if (isScrolledAway || Holds(control.Place, Canvas::SafeArea())) return;
        if (IsHalfOutside(control)) Blame(control, "leaves the screen");
        const Piece* cover = nullptr;
        int covered = 0;
        bool isThere = false;  // else something else matters now
        for (const float x : {0.2f, 0.5f, 0.8f})
            for (const float y : {0.2f, 0.5f, 0.8f}) {
                const Object* const met = Pointers::At(control.Seen.Min() + control.Seen.Size() * Vector2(x, y));
                isThere |= met && met->IsChildOf(*control.What);
                const auto piece = std::ranges::find(_pieces, met, &Piece::What);
                if (piece != _pieces.end() && Hides(*piece, control)) ++covered, cover = &*piece;
            }
        if (covered > 1 && isThere) Blame(control, "lies under " + cover->What->Path());
    }
    // What slides in waits outside, and a row may go on there.
    static bool IsHalfOutside(const Piece& piece) {
        if (piece.IsMoving || piece.IsInRow) return false;
        const float inside = Area(Common(piece.Seen, WholeScreen()));
        return inside > 0 && inside < 0.96f * Area(piece.Seen);
    }
    static std::string NameOf(const Object& object) {
        return object.Name.substr(0, object.Name.find_first_of(" 0123456789"));
    }
    // And nobody wanted that.
    static bool Hides(const Piece& cover, const Piece& below) {
        const bool canBeMoved = below.IsMoving || cover.IsMoving || (below.IsScrolled && !cover.IsScrolled);
        const bool isCrowd = below.What->Get<Control>() && NameOf(*cover.What) == NameOf(*below.What);
        return !canBeMoved && !isCrowd && !cover.What->IsChildOf(*below.What) && !below.What->IsChildOf(*cover.What) &&
               !LiesOverOnPurpose(cover.What, *below.What);
    }
    // With rows of its own below a heading.
    static bool IsBlock(const Object& object) {
        const auto isColumn = [](const Object& part) {
            const auto* const stack = part.Get<StackLayout>();
            return stack && stack->IsVertical;
        };
        const auto hasRows = [&](const auto& part) { return isColumn(*part) || part->template Get<GridLayout>(); };
        return object.Get<GridLayout>() || (isColumn(object) && std::ranges::any_of(object.Children(), hasRows));
    }
    // Somebody had much to say, and who reads it scrolls.
    static bool IsLongText(Object& row, float room) {
        return std::ranges::any_of(row.GetAllInChildren<Label>(),
                                   [&](const auto& label) { return label->Layout().Size().y > room / 2; });
    }
    void JudgeList(const Piece& list) {
        const auto& view = *list.What->Get<ScrollView>();
        const Object* const content = view.Content.TryGet();
        if (!content) return;
        for (const int axis : {0, 1}) {
            if (!(axis ? view.IsVertical : view.IsHorizontal)) continue;
            const float room = view.ViewSize()[axis], all = view.ContentSize()[axis];
            float least = INFINITY;
            int rows = 0;
            for (const auto& row : content->Children()) {
                const auto* const grid = row->Get<GridLayout>();
                const float size = (grid ? grid->CellSize : row->Rectangle().Size())[axis];
                if (!row->IsActive() || size < 1 || IsBlock(*row) || IsLongText(*row, room)) continue;
                least = std::min(least, size), ++rows;
            }
            if (rows < 2) continue;  // a page
            if (room < std::min(least * 0.9f, all - 1))
                Blame(list, fmt::format("shows {:.0f} units of rows of {:.0f}", room, least));
        }
    }

    // Some captains are called "MWMWMWMWMWMW". That is no word, and may go on in the next line.
    static bool IsNameOnTwoLines(const Label& label) {
        const Core::Text& text = label.Text();
        TextStyle style = label.Style();
        const int lines = std::exchange(style.MaxLines, 0);
        if (lines == 1 || text.Value().find_first_not_of("BCDFGHJKLMNPQRSTVWXZ") != std::string::npos) return false;
        if (style.LeastSize > 0) style.Size = std::exchange(style.LeastSize, 0);
        return TextLayout(text.Value(), style, label.Object().Rectangle().Width).LineCount() <= 2;
    }
    void JudgeWords(const Piece& piece) {
        const Vector2 text = piece.Words->Layout().Size(), room = piece.What->Rectangle().Size();
        const bool isExcerpt = piece.What->Tag == "Excerpt";
        if (std::min(room.x, room.y) < 2) return isExcerpt ? void() : Blame(piece, "is squeezed to nothing");
        const bool isTyped = piece.What->GetInParents<TextField>();
        if (piece.Words->Layout().IsCramped() && !isExcerpt && !IsNameOnTwoLines(*piece.Words)) Blame(piece, "is cut");
        const float line = text.y / static_cast<float>(piece.Words->Layout().LineCount());  // with room for its marks
        if (!isTyped && (text.x > room.x + 1 || text.y > room.y + line / 3)) Blame(piece, "does not fit");
        // The plate or picture on which they stand, also while both fade.
        const auto isBehind = [&](const Piece& plate) {
            const auto* const image = plate.What->Get<Image>();
            if (!image || plate.Opacity <= 0.9f * piece.Opacity) return false;
            if (piece.What->IsChildOf(*plate.What)) return true;
            const bool isVeil = IsPlain(*image) && Holds(plate.Place, WholeScreen());
            return !isVeil && Holds(plate.Seen, piece.Seen);
        };
        const Piece* plate = &piece;
        while (plate != _pieces.data() && !isBehind(*plate)) --plate;
        const std::optional<Color> ground = isBehind(*plate) ? Ground(*plate) : Color::Parse("Ink");
        const float contrast = ground && Area(piece.Seen) > 0 ? Contrast(piece.Words->Color(), *ground) : 21;
        if (contrast < 4.5f) Blame(piece, fmt::format("has too little contrast, {:.1f}", contrast));
        if (IsHalfOutside(piece)) Blame(piece, "leaves the screen");
        const Rectangle whole = Common(piece.Place, WholeScreen());
        const float part = Area(piece.Seen) / Area(whole);      // 0 is folded away
        const Vector2 lost = whole.Size() - piece.Seen.Size();  // a pixel is nothing
        const bool isCut = part > 0.05f && part < 0.93f && std::max(lost.x, lost.y) > 1.5f;
        if (isCut && !piece.IsScrolled && !isTyped) Blame(piece, "is cut by its frame");
    }

    void JudgeWhatCovers(const Piece& words, std::span<const Piece> later) {
        const Rectangle letters = Common(words.Seen, WholeScreen());
        if (Area(letters) <= 0) return;
        for (const Piece& cover : later) {
            const Rectangle common = Common(letters, cover.Seen);
            if (common.Width < 2 || common.Height < 2 || !Hides(cover, words)) continue;
            const auto* const image = cover.What->Get<Image>();
            const bool isPlate = image && IsPlain(*image);  // pictures have holes
            const float part = Area(common) / Area(letters);
            if (cover.Words)
                Blame(words, "lies under the words " + cover.Words->Text().Value() + " of " + cover.What->Path());
            else if (!isPlate || cover.Opacity < 0.6f) continue;
            else if (part > 0.97f) return;  // nobody sees it
            else if (part > 0.08f) Blame(words, "lies under " + cover.What->Path());
        }
    }

    std::vector<Piece> _pieces;
    std::string _faults;
};

}  // namespace

std::string FaultsOf(const Object& shown) {
    Judge judge;
    judge.LookAt(shown);
    return judge.Verdict();
}

std::string FaultsOfScreen() {
    Judge judge;
    for (const Canvas* const canvas : Canvas::All()) judge.LookAt(canvas->Object());
    return judge.Verdict();
}

std::string WordsOfScreen() {
    Judge judge;
    for (const Canvas* const canvas : Canvas::All()) judge.LookAt(canvas->Object());
    return judge.Words();
}

}  // namespace Engine
