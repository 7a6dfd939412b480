#pragma once
#include "Engine/Object.h"
#include "Engine/Render/Painter.h"
#include "Engine/Routine.h"
#include "Engine/Text/TextLayout.h"

namespace Engine {

// How much room something wants along one axis. Flexible parts share what is left over.
struct Room {
    float Min = 0, Preferred = 0, Flexible = 0;
};
enum class Axis { X, Y };

// Components that tell the layout how large their object would like to be.
struct ILayoutItem {
    virtual ~ILayoutItem() = default;
    virtual Room RoomFor(Axis axis) const = 0;
    virtual int LayoutPriority() const { return 0; }
};

// Changes the shapes that a graphic of its object drew, before they reach the screen.
struct IShapeEffect {
    virtual ~IShapeEffect() = default;
    virtual void Apply(DrawList& shapes) const = 0;
};

// The base of what is visible on a canvas. Fields are changed through their setters, so that the picture follows.
class Graphic : public Component {
public:
    Engine::Color Color() const { return _color; }
    void SetColor(Engine::Color color);
    // A second colour over the first, which moves without regard to the time scale.
    void CrossFade(Engine::Color tint, double duration);
    const std::shared_ptr<Engine::Material>& Material() const { return _material; }
    void SetMaterial(std::shared_ptr<Engine::Material> material);
    // Whether it stops the pointer.
    bool IsTouchable() const { return _isTouchable; }
    void SetTouchable(bool touchable) { _isTouchable = touchable; }

    virtual void Paint(Painter& painter) const = 0;
    void OnEnable() override { Object().AskForLayout(); }
    void OnDisable() override { Object().AskForLayout(); }

    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    void Changed() { Object().MarkChanged(); }  // of the looks; for another size it asks for a layout
    Engine::Color Tinted(Engine::Color color) const { return color * _tint; }

    Engine::Color _color;
    bool _isTouchable = true;

private:
    Engine::Color _tint;
    std::shared_ptr<Engine::Material> _material;
    Routine _fade;
};

ENUM(ImageKind, Simple = 0, Sliced = 1, Filled = 2)

// A picture, or a plain shape where it has none.
class Image : public Graphic, public ILayoutItem {
public:
    const Core::Text& Picture() const { return _picture; }
    // By path; drawn sharp at the size on the screen.
    void SetPicture(Core::Text path);
    void SetSprite(std::shared_ptr<Engine::Sprite> sprite);
    const std::shared_ptr<Engine::Sprite>& Sprite() const { return _sprite; }
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float part);  // from the left, of a filled image
    void SetKind(ImageKind kind);
    void SetRadii(const Vector4& radii);  // of its corners: upper left, upper right, lower right, lower left
    void SetGlow(float reach, Engine::Color color);
    void SetLine(float width, Engine::Color color);
    void SetNativeSize();

    void Paint(Painter& painter) const override;
    Room RoomFor(Axis axis) const override;
    COMPONENT

private:
    Vector2 NativeSize() const;

    Core::Text _picture;
    std::shared_ptr<Engine::Sprite> _sprite;
    ImageKind _kind = ImageKind::Simple;
    bool _keepsAspect = false;
    float _fillAmount = 1;
    Vector4 _radii{0};
    float _lineWidth = 0, _glow = 0;
    Engine::Color _lineColor, _glowColor;
};

// A text.
class Label : public Graphic, public ILayoutItem {
public:
    const Core::Text& Text() const { return _text; }
    void SetText(Core::Text text);
    const TextStyle& Style() const { return _style; }
    void SetStyle(const TextStyle& style);
    // Broken at the present width of the rectangle.
    const TextLayout& Layout() const;
    // Only the first letters of the text, until it changes. They stand where they do in the whole.
    void ShowLetters(float count);

    void Paint(Painter& painter) const override;
    Room RoomFor(Axis axis) const override;
    COMPONENT

private:
    Core::Text Shown() const;
    Core::Text _text = "";
    bool _isOfTemplate = true;  // until code sets another one
    TextStyle _style;
    float _verticalPlace = 0.5f;  // 0 stands at the bottom, 1 at the top
    Writing _writing;
    mutable TextLayout _layout;
    mutable float _layoutWidth = -1, _preferredWidth = -1;  // not known below 0
};

}  // namespace Engine
