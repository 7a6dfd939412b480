#pragma once
#include "Engine/Canvas/Graphic.h"

namespace Engine {

// The base of what the layout reads. After a change of a field, call Refresh().
class LayoutPart : public Component {
public:
    void Refresh() { Object().AskForLayout(); }
    void OnEnable() override { Refresh(); }
    void OnDisable() override { Refresh(); }
};

// Tells the layout another size than the object's graphics would, or that it shall leave the object alone. Values below
// 0 say nothing.
class LayoutElement : public LayoutPart, public ILayoutItem {
public:
    bool IgnoresLayout = false;
    float MinWidth = -1, MinHeight = -1, PreferredWidth = -1, PreferredHeight = -1, FlexibleWidth = -1,
          FlexibleHeight = -1;
    int Priority = 1;

    Room RoomFor(Axis axis) const override;
    int LayoutPriority() const override { return Priority; }
    COMPONENT
};

struct Padding {
    float Left = 0, Right = 0, Top = 0, Bottom = 0;
    bool operator==(const Padding&) const = default;
    RECORD
};

// Where children stand in the room that they do not fill.
ENUM(ChildAlignment, UpperLeft = 0, UpperCenter = 1, UpperRight = 2, MiddleLeft = 3, MiddleCenter = 4, MiddleRight = 5,
     LowerLeft = 6, LowerCenter = 7, LowerRight = 8)

// Places the children of its object. Inactive ones and those that ignore the layout take no room; the order of the
// children is the order in which they stand.
class LayoutGroup : public LayoutPart, public ILayoutItem {
public:
    Engine::Padding Padding;
    ChildAlignment Alignment = ChildAlignment::UpperLeft;

    Core::Event<> Changed;  // by somebody who then called Refresh()

    virtual void Arrange(Axis axis) = 0;
    void Refresh() { LayoutPart::Refresh(), Changed(); }
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    std::vector<Engine::Object*> Items() const;
    float PaddingAt(Axis axis) const {
        return axis == Axis::X ? Padding.Left + Padding.Right : Padding.Top + Padding.Bottom;
    }
    float AlignmentAt(Axis axis) const;
    // From the upper left corner of the group.
    static void Place(Engine::Object& item, Axis axis, float from, float size);
};

// A row or a column.
class StackLayout : public LayoutGroup {
public:
    float Spacing = 0;
    bool IsVertical = false;
    bool IsReversed = false;
    bool ControlsWidth = true, ControlsHeight = true;  // gives children the size that they want
    bool ExpandsWidth = false, ExpandsHeight = false;  // and shares out what is left over

    Room RoomFor(Axis axis) const override;
    void Arrange(Axis axis) override;
    COMPONENT
};

// Cells of one size, filled row by row or column by column.
class GridLayout : public LayoutGroup {
public:
    Vector2 CellSize{100};
    Vector2 Spacing{0};
    int Columns = 0;            // 0 is as many as fit,
    int Rows = 0;               // or as many as it takes to stand in so many rows
    bool FillsColumns = false;  // one after the other, so that the grid grows to the right

    Room RoomFor(Axis axis) const override;
    void Arrange(Axis axis) override;
    int CellsInLine() const;  // in each row or column that is filled
    COMPONENT
};

ENUM(FitMode, Free = 0, Min = 1, Preferred = 2)

// Gives its own object the size that its content wants.
class ContentFitter : public LayoutPart {
public:
    FitMode Horizontal = FitMode::Free, Vertical = FitMode::Free;
    COMPONENT
};

// Fills the parent but for a margin, up to a largest size. What is 0 has no limit.
class ParentFitter : public LayoutPart {
public:
    Vector2 Margin{0}, Most{0};
    COMPONENT
};

ENUM(AspectMode, WidthControlsHeight = 0, HeightControlsWidth = 1, FitInParent = 2, EnvelopeParent = 3)

// Keeps the ratio of width to height.
class AspectFitter : public LayoutPart {
public:
    AspectMode Mode = AspectMode::WidthControlsHeight;
    float Ratio = 1;
    void Fit();
    COMPONENT
};

// What an object wants, from all that it carries.
Room RoomOf(const Object& object, Axis axis);
void LayOut(Object& root);

// Lays a canvas out whenever something on it has changed that can move rectangles.
class CanvasLayout {
public:
    void Follow(Object& canvas);

private:
    int64_t _change = -1;  // that it was laid out for
    Vector2 _size{0};
};

}  // namespace Engine
