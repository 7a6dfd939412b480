/*
 * Writes stored looks to interface components and reads them back. The tables name the members of
 * each element, and each Apply does nothing when its handle is empty, then writes its values to
 * that one component. UpdateUI runs the lists of a state in a fixed order, which matters where two
 * kinds touch the same property. LoadDefaultState goes the other way: it walks the target objects
 * and replaces the lists with what it finds there. What Apply writes and what the capture reads
 * must therefore match for each kind that is captured.
 */
#include "TenvoEngine/States/StateElements.h"

#include <cmath>

#include "Engine/Canvas/Sides.h"
#include "Engine/Text/InterfaceText.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace TenvoEngine {

using Engine::Object;

DESCRIBE(MultiUIStateElement)
    MEMBERS(StateController, stateIndex)
END
void MultiUIStateElement::Apply() const {
    // Not forced, so a controller that already has this state is left alone. That also ends a
    // circle of controllers whose states lead to each other.
    if (StateController) StateController->UpdateUIState(stateIndex);
}

DESCRIBE(OutlineEffectElement)
    MEMBERS(outline, color)
END
void OutlineEffectElement::Apply() const {
    if (outline) outline->SetColor(color);
}

DESCRIBE(GraphicElement)
    MEMBERS(graphic, graphicColor)
END
void GraphicElement::Apply() const {
    if (graphic) graphic->SetColor(graphicColor);
}

DESCRIBE(ImageElement)
    MEMBERS(image, imageSpr)
END
void ImageElement::Apply() const {
    if (image) image->SetPicture(imageSpr);
}

DESCRIBE(ShadowElement)
    MEMBERS(shadow, shadowColor)
END
void ShadowElement::Apply() const {
    if (shadow) shadow->SetColor(shadowColor);
}

DESCRIBE(GradientElement)
    MEMBERS(gradient, color1, color2)
END
void GradientElement::Apply() const {
    if (gradient) gradient->SetColor(color1, color2);
}

DESCRIBE(ButtonStateElement)
    MEMBERS(interactable, buttonUI, normalColor, highlightColor, pressColor, disableColor)
END
void ButtonStateElement::Apply() const {
    if (!buttonUI) return;
    // The fade time is no part of the state, so the button's own is read back into the new set of
    // colors.
    buttonUI->Colors = {normalColor, highlightColor, pressColor, disableColor, buttonUI->Colors.FadeTime};
    buttonUI->SetInteractable(interactable);
    // Comes last, when both the colors and the interactable switch are in place.
    buttonUI->Refresh(true);
}

DESCRIBE(LayoutElement)
    MEMBERS(layout, m_IgnoreLayout, m_MinWidth, m_MinHeight, m_PreferredWidth, m_PreferredHeight, m_FlexibleWidth,
            m_FlexibleHeight, m_LayoutPriority)
END
void LayoutElement::Apply() const {
    if (!layout) return;
    // 0 means "leave it", so this element can never set a size or the priority to 0. With a
    // MinWidth of 120, a value of 0 keeps 120 and 200 replaces it. The default of -1 is not 0 and
    // is written.
    const auto set = [](auto& field, auto value) {
        if (value != 0) field = value;
    };
    // Outside the rule for 0: this switch is written each time, false included.
    layout->IgnoresLayout = m_IgnoreLayout;
    set(layout->MinHeight, m_MinHeight), set(layout->MinWidth, m_MinWidth);
    set(layout->PreferredHeight, m_PreferredHeight), set(layout->PreferredWidth, m_PreferredWidth);
    set(layout->FlexibleHeight, m_FlexibleHeight), set(layout->FlexibleWidth, m_FlexibleWidth);
    set(layout->Priority, m_LayoutPriority);
    layout->Refresh();
}

DESCRIBE(LayoutElementElement)
    MEMBERS(layoutElement, ignoreLayout, minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth,
            flexibleHeight, layoutPriority, compareMargin)
END
void LayoutElementElement::Apply() const {
    if (!layoutElement) return;
    // With the default margin of 0.01, a field of 100 stays for a value of 100.005 and changes for
    // 100.5. Unlike in LayoutElement, 0 is a value like any other. The priority is an int, so with
    // that margin each change of it gets through.
    const auto set = [&](auto& field, auto value) {
        if (std::abs(static_cast<float>(field - value)) > compareMargin) field = value;
    };
    Engine::LayoutElement& element = *layoutElement;
    element.IgnoresLayout = ignoreLayout;
    set(element.MinWidth, minWidth), set(element.MinHeight, minHeight);
    set(element.PreferredWidth, preferredWidth), set(element.PreferredHeight, preferredHeight);
    set(element.FlexibleWidth, flexibleWidth), set(element.FlexibleHeight, flexibleHeight);
    set(element.Priority, layoutPriority);
    element.Refresh();
}

DESCRIBE(DynamicLayoutElement)
    MEMBERS(layoutGroup, padding, spacing, isVertical)
END
void DynamicLayoutElement::Apply() const {
    if (!layoutGroup) return;
    layoutGroup->Spacing = spacing, layoutGroup->Padding = padding;
    // Padding and spacing are overwritten in any case; only the direction is optional.
    if (isVertical) layoutGroup->IsVertical = *isVertical;
    layoutGroup->Refresh();
}

DESCRIBE(ActiveElement)
    MEMBERS(target, active)
END
void ActiveElement::Apply() const {
    if (target) target->SetActive(active);
}

DESCRIBE(FlippableElement)
    MEMBERS(target, flipX, flipY)
END
void FlippableElement::Apply() const {
    if (target) target->Set(flipX, flipY);
}

DESCRIBE(TextElement)
    MEMBERS(textComp, textDesc, color)
END
void TextElement::Apply() const {
    // The stored text passes through InterfaceText on its way to the label. An empty textDesc is
    // handed on too, so an element meant only for the color still sets the text.
    if (textComp) textComp->SetText(Engine::InterfaceText(textDesc)), textComp->SetColor(color);
}

DESCRIBE(UIGradientTwoElement)
    MEMBERS(active, gradientTwo, targetEffectGradient)
END
void UIGradientTwoElement::Apply() const {
    // The stops are set even when the effect is turned off, so they are in place if something else
    // enables it later.
    if (gradientTwo) gradientTwo->SetEnabled(active == 0), gradientTwo->SetStops(targetEffectGradient);
}

DESCRIBE(TextAlignmentElement)
    MEMBERS(text, textAlignment)
END
void TextAlignmentElement::Apply() const {
    if (!text) return;
    // The style is set as a whole, so it is copied, changed in one field and put back. Font and
    // limits stay as they are.
    Engine::TextStyle style = text->Style();
    style.Alignment = textAlignment;
    text->SetStyle(style);
}

DESCRIBE(LayoutGroupAlignmentElement)
    MEMBERS(layoutGroup, LayoutGroupChildrenAlignment)
END
void LayoutGroupAlignmentElement::Apply() const {
    if (layoutGroup) layoutGroup->Alignment = LayoutGroupChildrenAlignment, layoutGroup->Refresh();
}

DESCRIBE(FontElement)
    MEMBERS(text, style)
END
void FontElement::Apply() const {
    if (!text) return;
    Engine::TextStyle whole = style;
    // TextAlignmentElements run before FontElements. Without this line the style would overwrite
    // the alignment that the same state has just set.
    whole.Alignment = text->Style().Alignment;  // has an element of its own
    text->SetStyle(whole);
}

DESCRIBE(CanvasGroupElement)
    MEMBERS(canvasGroup, Alpha)
END
void CanvasGroupElement::Apply() const {
    if (canvasGroup) canvasGroup->SetAlpha(Alpha);
}

DESCRIBE(ComponentEnableElement)
    MEMBERS(target, component, enable)
END
void ComponentEnableElement::Apply() const {
    if (!target) return;
    // Compares the exact class name, so a component of a derived class does not match. The first
    // match ends the search; a second component of the same class keeps its setting, and a name
    // that is not found changes nothing.
    for (const auto& present : target->Components())
        if (present->Class().Name() == component) return present->SetEnabled(enable);
}

DESCRIBE(RectTransformAnchorsElement)
    MEMBERS(rectTransform, anchorMin, anchorMax, size)
END
void RectTransformAnchorsElement::Apply() const {
    if (!rectTransform) return;
    // Mirrored in x when the sides are changed. Anchors from 0.1 to 0.3 become 0.7 to 0.9: the new
    // minimum comes from the old maximum, which keeps the minimum the smaller one. The y values
    // stay.
    if (Engine::HasChangedSides(*rectTransform))
        rectTransform->SetAnchors({1 - anchorMax.x, anchorMin.y}, {1 - anchorMin.x, anchorMax.y});
    else rectTransform->SetAnchors(anchorMin, anchorMax);
    if (size) rectTransform->SetSize(*size);
}

DESCRIBE(RectTransformAnchorPositionElement)
    MEMBERS(rectTransform, anchorPosition, size, scale)
END
void RectTransformAnchorPositionElement::Apply() const {
    if (!rectTransform) return;
    // Only x changes its sign: a position of 40 becomes -40 on changed sides, while y and z are
    // kept.
    const float side = Engine::HasChangedSides(*rectTransform) ? -1 : 1;
    rectTransform->SetPosition({side * anchorPosition.x, anchorPosition.y, anchorPosition.z});
    if (size) rectTransform->SetSize(*size);
    // One number serves for all three axes.
    if (scale) rectTransform->SetScale(Engine::Vector3(*scale));
}

DESCRIBE(LayoutGroupReverseOrderElement)
    MEMBERS(layoutGroup, reverseOrder)
END
void LayoutGroupReverseOrderElement::Apply() const {
    if (layoutGroup) layoutGroup->IsReversed = reverseOrder, layoutGroup->Refresh();
}

DESCRIBE(UIStateElements)
    MEMBERS(multiUIStateElements, outlineEffectElements, graphicElements, imageElements, shadowElements,
            gradientElements, buttonStateElements, layoutElements, activeElements, flippableElements,
            DynamicLayoutElements, textElements, UIGradientTwoElements, TextAlignmentElements,
            LayoutGroupAlignmentElements, FontElements, CanvasGroupElements, ComponentEnableElements,
            RectTransformAnchorsElements, RectTransformAnchorPositionElements, LayoutGroupReverseOrderElements,
            LayoutElementElements)
END

template <class... Elements>
static void ApplyInOrder(const std::vector<Elements>&... lists) {
    // The comma fold below runs the lists strictly from left to right, so the order of the
    // arguments in UpdateUI is the order of application.
    const auto apply = [](const auto& list) {
        for (const auto& element : list) element.Apply();
    };
    (apply(lists), ...);
}

void UIStateElements::UpdateUI() const {
    // Controllers come first, so the state's own elements can override what a nested state has
    // set. If an anchors element gives an object one size and an anchor position element another,
    // the second stays. A new kind has to be added here too, or it is stored but never applied.
    ApplyInOrder(multiUIStateElements, outlineEffectElements, graphicElements, imageElements, shadowElements,
                 gradientElements, buttonStateElements, layoutElements, activeElements, flippableElements,
                 DynamicLayoutElements, textElements, UIGradientTwoElements, TextAlignmentElements,
                 LayoutGroupAlignmentElements, FontElements, CanvasGroupElements, ComponentEnableElements,
                 RectTransformAnchorsElements, RectTransformAnchorPositionElements, LayoutGroupReverseOrderElements,
                 LayoutElementElements);
}

// One element for each component of the wanted class, in the order of the objects and their components.
template <class Element, class Found>
static void Capture(std::span<const Engine::Handle<Object>> targets, std::vector<Element>& elements,
                    Element (*describe)(Found&)) {
    // Collected apart from the old list, which must survive when nothing is found.
    std::vector<Element> captured;
    for (const Engine::Handle<Object>& target : targets) {
        if (!target) continue;
        // The cast also accepts derived classes, so one component can end up in the lists of
        // several kinds.
        for (const auto& component : target->Components())
            if (auto* found = dynamic_cast<Found*>(component.get())) captured.push_back(describe(*found));
    }
    // Replaces the list as a whole and merges nothing: two labels found take the place of five old
    // entries.
    if (!captured.empty()) elements = std::move(captured);
}

template <class Element>
static Element SizesOf(Engine::LayoutElement& item) {
    // Filled by position, so both element structs must keep their members in this order.
    // LayoutElementElement has a compareMargin after them, which keeps its default.
    return {&item,
            item.IgnoresLayout,
            item.MinWidth,
            item.MinHeight,
            item.PreferredWidth,
            item.PreferredHeight,
            item.FlexibleWidth,
            item.FlexibleHeight,
            item.Priority};
}

// Anchors, anchor positions and enabled components are not captured; their lists keep what they
// had. Empty targets are skipped, and without a live target nothing changes.
void UIStateElements::LoadDefaultState(std::span<const Engine::Handle<Object>> targets) {
    const auto capture = [&]<class Element>(std::vector<Element>& elements, auto describe) {
        // The plus turns a lambda into a plain function pointer, from which Capture can deduce the
        // component class. This works only for lambdas that capture nothing.
        Capture(targets, elements, +describe);
    };
    using namespace Engine;
    // Stores the index that the nested controller has now, not a copy of its look.
    capture(multiUIStateElements,
            [](MultiUIStateControllerEx& states) { return MultiUIStateElement{&states, states.CurrentStateIndex()}; });
    capture(outlineEffectElements,
            [](Engine::OutlineEffect& outline) { return OutlineEffectElement{&outline, outline.Color()}; });
    capture(graphicElements, [](Graphic& graphic) { return GraphicElement{&graphic, graphic.Color()}; });
    capture(imageElements, [](Image& image) { return ImageElement{&image, image.Picture()}; });
    capture(shadowElements, [](Shadow& shadow) { return ShadowElement{&shadow, shadow.Color()}; });
    capture(gradientElements, [](UIGradientBasic& gradient) {
        return GradientElement{&gradient, gradient.MColor1(), gradient.MColor2()};
    });
    capture(buttonStateElements, [](Button& button) {
        // The fade time is left out, as Apply keeps the one of the button.
        const StateColors& look = button.Colors;
        return ButtonStateElement{button.IsInteractable(), &button,      look.Normal,
                                  look.Highlighted,        look.Pressed, look.Disabled};
    });
    // The same components fill both lists. A captured 0 is skipped by the first kind on Apply and
    // restored by the second: if another state has set MinWidth to 50, LayoutElementElement brings
    // it back to 0.
    capture(layoutElements, SizesOf<TenvoEngine::LayoutElement>);
    capture(LayoutElementElements, SizesOf<LayoutElementElement>);
    capture(flippableElements,
            [](Flip& flip) { return FlippableElement{&flip, flip.IsHorizontal(), flip.IsVertical()}; });
    capture(DynamicLayoutElements, [](StackLayout& group) {
        return DynamicLayoutElement{&group, group.Padding, group.Spacing, group.IsVertical};
    });
    capture(textElements, [](Label& label) { return TextElement{&label, label.Text(), label.Color()}; });
    capture(UIGradientTwoElements, [](Gradient& gradient) {
        // The reverse of Apply, where 0 stands for enabled.
        return UIGradientTwoElement{gradient.IsEnabled() ? 0 : 1, &gradient, gradient.Stops()};
    });
    capture(TextAlignmentElements, [](Label& label) { return TextAlignmentElement{&label, label.Style().Alignment}; });
    capture(LayoutGroupAlignmentElements,
            [](StackLayout& group) { return LayoutGroupAlignmentElement{&group, group.Alignment}; });
    // Takes the whole style with its alignment, but Apply ignores that part and leaves it to the
    // TextAlignmentElement captured above.
    capture(FontElements, [](Label& label) { return FontElement{&label, label.Style()}; });
    capture(CanvasGroupElements, [](CanvasGroup& group) { return CanvasGroupElement{&group, group.Alpha()}; });
    capture(LayoutGroupReverseOrderElements,
            [](StackLayout& group) { return LayoutGroupReverseOrderElement{&group, group.IsReversed}; });

    // Being active belongs to the object and not to a component, so Capture cannot do this. There
    // is one entry for each live target, inactive ones included.
    std::vector<ActiveElement> active;
    for (const Handle<Object>& target : targets)
        if (target) active.push_back({target, target->IsActiveSelf()});
    if (!active.empty()) activeElements = std::move(active);
}

}  // namespace TenvoEngine
