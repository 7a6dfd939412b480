#pragma once
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"

namespace TenvoEngine {

// Knows how large its rectangle becomes when it fills its part of the parent, also while it does not.
class RectTransformStretchSize : public Engine::Component {
public:
    Engine::Signal<Engine::Vector2> OnSizeReady;
    bool Ready() const { return _ready; }
    Engine::Vector2 Size() const { return size; }
    void RefreshSize();
    void OnStart() override;
    COMPONENT

private:
    Engine::Vector2 size{0};
    bool _ready = false;
};

// Gives the whole list from which a window is shown.
struct IBasicPartialDataDriven {
    virtual ~IBasicPartialDataDriven() = default;
    virtual ItemList GetPartialSourceData() = 0;
};

ENUM(PartialDataState, None = 0, Loading = 1, Loaded = 2, Error = 3)

// Shows a part of a long list around an item of interest. A button at each end that is not the list's makes it larger.
class PartialDataDrivenPanel : public BasicDataDrivenPanel {
public:
    struct Range {
        int startValue = 0, endValue = 0;  // without the end
        bool operator==(const Range&) const = default;
    };

    Engine::TemplateLink loadMoreTemplate;  // with a button; state 0 of its looks points back, state 1 forward
    float cellSize = 0;                     // the height of a cell
    int snapRankOffsetExtra = 2;            // items beyond half of those that fit into the view
    float shiftTarget = 0.25f;              // the share of the window before the item of interest
    int loadMoreCount = 0;

    void RegisterPartialDataHandler(Engine::Handle<IBasicPartialDataDriven> handler) { _partialDataHandler = handler; }
    void UpdatePartialData(int startIndex);
    static Range CalculateRange(int center, int count, int length, float shift);
    ItemList GetSnapRangeData() const;
    PartialDataState State() const { return _partialDataState; }
    void OnForwardLoadMore();
    void OnBackwardLoadMore();
    static const Core::RecordType& Type();
    void OwnTable() const {}

private:
    static Engine::Routine Display(Engine::Handle<PartialDataDrivenPanel> panel, int startIndex);
    void ShowWindow();
    void RefreshLoadMoreButton(Engine::Handle<Engine::Object>& button, bool isNeeded, bool isForward);
    int SourceCount() const;

    PartialDataState _partialDataState = PartialDataState::None;
    Engine::Handle<IBasicPartialDataDriven> _partialDataHandler;
    Engine::Handle<Engine::Object> _forwardLoadBtn, _backwardLoadBtn;
    Range _snapRange;
};

template <class T>
class GenericBasicPartialDataDrivenController : public GenericBasicDataDrivenController<T, PartialDataDrivenPanel> {
public:
    void UpdateData(std::vector<T>) final {}  // only the handler gives items
};

}  // namespace TenvoEngine
