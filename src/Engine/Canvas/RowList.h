#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Engine/Template.h"

namespace Engine {

class RowList;

// What shows a row of a long list. One that scrolls out of sight is used again for another row.
class RowView : public Component {
public:
    int Index = -1;
    static const Core::RecordType& Type();
    void OwnTable() const {}

private:
    friend class RowList;
    const Template* _template = nullptr;
};

// Knows the rows: how many, how high, and what shows them. A view comes from RowList::Take and is filled here.
struct IRowSource {
    virtual ~IRowSource() = default;
    virtual int CountRows(RowList& list) = 0;
    virtual float HeightOfRow(RowList& list, int index) = 0;
    virtual RowView* ViewOfRow(RowList& list, int index) = 0;
};

// A vertical list of any length on a scroll view: only the rows in sight have objects.
class RowList : public Component {
public:
    Handle<IRowSource> Source;
    float Spacing = 0;
    Signal<float> Scrolled;  // with the scroll position

    // Asks the source anew. The part of the way is kept: 0 is the start, 1 the end.
    void Reload(float part = 0);
    // The first ones are gone, and others have come at the end: the rows between them, and what is in sight, stay.
    void Extend(int gone);
    void Clear();
    // For the source: a view made from the template, used before or new, as wide as the list. One that is taken only to
    // be measured is put away again.
    RowView& Take(const Template& row);
    void PutAway(RowView& row);
    RowView* ViewInSight(int index) const;  // or null

    float ScrollPosition() const;  // of the view's upper edge, in units from the start
    void SetScrollPosition(float position);
    float ScrolledPart() const;
    bool IsAtStart() const { return ScrollPosition() < 0.5f; }
    bool IsAtEnd() const { return ScrollPosition() > Range() - 0.5f; }
    float PositionOf(int index) const;  // the upper edge of a row
    void JumpTo(int index, const std::function<void()>& done = {});

    void OnWake() override;
    void OnRectangleChanged() override;
    COMPONENT

private:
    ScrollView& View() const;
    float Range() const;  // how far the list can scroll
    void ShowRows();
    void ShowRow(int index);
    void AddRows();  // that the source has and the list does not know yet
    void Put(RowView& row, int index);

    std::vector<float> _ends;  // the lower edge of each row
    std::vector<Handle<RowView>> _rows, _idle;
    bool _isShowing = false, _showsEnd = false;
    int _reloads = 0;
    int _shown = -1;  // the row that is being filled
};

}  // namespace Engine
