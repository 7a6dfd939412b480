#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Effects.h"
#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Widgets.h"
#include "TenvoEngine/Widgets/ImageEffects.h"

// What a state can set: each element names one component and the values that the state gives it. One whose component is
// gone does nothing. A new kind needs its struct, its member table and its place in UIStateElements.
namespace TenvoEngine {

class MultiUIStateController;

struct MultiUIStateElement {
    Engine::Handle<MultiUIStateController> StateController;
    int stateIndex = 0;
    void Apply() const;
    RECORD
};

struct OutlineEffectElement {
    Engine::Handle<Engine::OutlineEffect> outline;
    Engine::Color color;
    void Apply() const;
    RECORD
};

struct GraphicElement {
    Engine::Handle<Engine::Graphic> graphic;
    Engine::Color graphicColor;
    void Apply() const;
    RECORD
};

struct ImageElement {
    Engine::Handle<Engine::Image> image;
    Core::Text imageSpr;  // the path of a picture
    void Apply() const;
    RECORD
};

struct ShadowElement {
    Engine::Handle<Engine::Shadow> shadow;
    Engine::Color shadowColor;
    void Apply() const;
    RECORD
};

struct GradientElement {
    Engine::Handle<UIGradientBasic> gradient;
    Engine::Color color1, color2;
    void Apply() const;
    RECORD
};

struct ButtonStateElement {
    bool interactable = true;
    Engine::Handle<Engine::Button> buttonUI;
    Engine::Color normalColor, highlightColor, pressColor, disableColor;
    void Apply() const;
    RECORD
};

// Sizes for the layout; what is 0 stays as it is.
struct LayoutElement {
    Engine::Handle<Engine::LayoutElement> layout;
    bool m_IgnoreLayout = false;
    float m_MinWidth = -1, m_MinHeight = -1, m_PreferredWidth = -1, m_PreferredHeight = -1, m_FlexibleWidth = -1,
          m_FlexibleHeight = -1;
    int m_LayoutPriority = 1;
    void Apply() const;
    RECORD
};

// Sizes for the layout; what differs by no more than the margin stays as it is.
struct LayoutElementElement {
    Engine::Handle<Engine::LayoutElement> layoutElement;
    bool ignoreLayout = false;
    float minWidth = -1, minHeight = -1, preferredWidth = -1, preferredHeight = -1, flexibleWidth = -1,
          flexibleHeight = -1;
    int layoutPriority = 1;
    float compareMargin = 0.01f;
    void Apply() const;
    RECORD
};

struct DynamicLayoutElement {
    Engine::Handle<Engine::StackLayout> layoutGroup;
    Engine::Padding padding;
    float spacing = 0;
    std::optional<bool> isVertical;  // without one, the stack keeps its direction
    void Apply() const;
    RECORD
};

struct ActiveElement {
    Engine::Handle<Engine::Object> target;
    bool active = false;
    void Apply() const;
    RECORD
};

struct FlippableElement {
    Engine::Handle<Engine::Flip> target;
    bool flipX = false, flipY = false;
    void Apply() const;
    RECORD
};

struct TextElement {
    Engine::Handle<Engine::Label> textComp;
    Core::Text textDesc;
    Engine::Color color;
    void Apply() const;
    RECORD
};

struct UIGradientTwoElement {
    int active = 0;  // 0 turns the effect on
    Engine::Handle<Engine::Gradient> gradientTwo;
    std::vector<Engine::GradientStop> targetEffectGradient;
    void Apply() const;
    RECORD
};

struct TextAlignmentElement {
    Engine::Handle<Engine::Label> text;
    Engine::TextAlignment textAlignment = Engine::TextAlignment::Left;
    void Apply() const;
    RECORD
};

struct LayoutGroupAlignmentElement {
    Engine::Handle<Engine::StackLayout> layoutGroup;
    Engine::ChildAlignment LayoutGroupChildrenAlignment = Engine::ChildAlignment::UpperLeft;
    void Apply() const;
    RECORD
};

// The type of a text with its limits; only its side is left to a TextAlignmentElement.
struct FontElement {
    Engine::Handle<Engine::Label> text;
    Engine::TextStyle style;
    void Apply() const;
    RECORD
};

struct CanvasGroupElement {
    Engine::Handle<Engine::CanvasGroup> canvasGroup;
    float Alpha = 0;
    void Apply() const;
    RECORD
};

struct ComponentEnableElement {
    Engine::Handle<Engine::Object> target;
    std::string component;  // its class
    bool enable = false;
    void Apply() const;
    RECORD
};

struct RectTransformAnchorsElement {
    Engine::Handle<Engine::Object> rectTransform;
    Engine::Vector2 anchorMin{0}, anchorMax{0};
    std::optional<Engine::Vector2> size;  // beyond its anchors; without one it stays
    void Apply() const;
    RECORD
};

struct RectTransformAnchorPositionElement {
    Engine::Handle<Engine::Object> rectTransform;
    Engine::Vector3 anchorPosition{0};
    std::optional<Engine::Vector2> size;  // without one, it keeps its own
    std::optional<float> scale;
    void Apply() const;
    RECORD
};

struct LayoutGroupReverseOrderElement {
    Engine::Handle<Engine::StackLayout> layoutGroup;
    bool reverseOrder = false;
    void Apply() const;
    RECORD
};

// One whole look.
struct UIStateElements {
    std::vector<MultiUIStateElement> multiUIStateElements;
    std::vector<OutlineEffectElement> outlineEffectElements;
    std::vector<GraphicElement> graphicElements;
    std::vector<ImageElement> imageElements;
    std::vector<ShadowElement> shadowElements;
    std::vector<GradientElement> gradientElements;
    std::vector<ButtonStateElement> buttonStateElements;
    std::vector<LayoutElement> layoutElements;
    std::vector<ActiveElement> activeElements;
    std::vector<FlippableElement> flippableElements;
    std::vector<DynamicLayoutElement> DynamicLayoutElements;
    std::vector<TextElement> textElements;
    std::vector<UIGradientTwoElement> UIGradientTwoElements;
    std::vector<TextAlignmentElement> TextAlignmentElements;
    std::vector<LayoutGroupAlignmentElement> LayoutGroupAlignmentElements;
    std::vector<FontElement> FontElements;
    std::vector<CanvasGroupElement> CanvasGroupElements;
    std::vector<ComponentEnableElement> ComponentEnableElements;
    std::vector<RectTransformAnchorsElement> RectTransformAnchorsElements;
    std::vector<RectTransformAnchorPositionElement> RectTransformAnchorPositionElements;
    std::vector<LayoutGroupReverseOrderElement> LayoutGroupReverseOrderElements;
    std::vector<LayoutElementElement> LayoutElementElements;

    // In the order above: where two elements set the same, the later kind wins.
    void UpdateUI() const;
    // Takes over what the components on these objects look like now. Kinds of which there are none keep what they had.
    void LoadDefaultState(std::span<const Engine::Handle<Engine::Object>> targets);
    RECORD
};

}  // namespace TenvoEngine
