/*
 * Shows a window of a long source list around one item and widens it by buttons. UpdatePartialData
 * needs a registered handler; it schedules Display, which waits until the size of the scroll view
 * is known, computes _snapRange and shows it. From then on the buttons change _snapRange and call
 * ShowWindow, which passes the items of the range to ShowItems and then updates the buttons.
 * Selected positions count from the start of the window, not from that of the source.
 */
#include "TenvoEngine/Lists/GenericBasicPartialDataDrivenController.h"

#include <algorithm>
#include <cmath>

#include "Core/Errors.h"
#include "Core/Log.h"
#include "Engine/Schedule.h"
#include "TenvoEngine/States/UIStateController.h"

namespace TenvoEngine {

using Engine::Handle;

DESCRIBE_COMPONENT(RectTransformStretchSize, Engine::Component)
    MEMBER(OnSizeReady)
    ACTION(RefreshSize)
END

DESCRIBE(PartialDataDrivenPanel, BasicDataDrivenPanel)
    MEMBERS(loadMoreTemplate, cellSize, snapRankOffsetExtra, shiftTarget, loadMoreCount)
END

void RectTransformStretchSize::OnStart() {
    RefreshSize();
    OnSizeReady(size);
    _ready = true;
}

void RectTransformStretchSize::RefreshSize() {
    const Engine::Object* const parent = Object().Parent();
    const Engine::Placement& place = Object().Placement();
    if (parent && parent->Placement().HasRectangle) {
        // The anchors tell the filled share: a parent 800 wide with anchors from 0 to 0.5 gives
        // 400.
        size = parent->Rectangle().Size() * (place.AnchorMax - place.AnchorMin);
        return;
    }
    Core::LogWarning("Parent RectTransform not found!");
    size = Object().Rectangle().Size();
}

void PartialDataDrivenPanel::UpdatePartialData(int startIndex) {
    if (!_partialDataHandler) {
        _partialDataState = PartialDataState::Error;
        throw Core::InvalidOperationError("Partial data handler is not registered");
    }
    const std::string tag = "GenericBasicPartialDataDrivenController-" + std::to_string(Object().InstanceId());
    Engine::Schedule::Run({.Tag = tag, .Owner = &Object(), .IsSinglePerTag = true},
                          [&] { return Display(this, startIndex); });
}

Engine::Routine PartialDataDrivenPanel::Display(Handle<PartialDataDrivenPanel> panel, int startIndex) {
    panel->_partialDataState = PartialDataState::Loading;
    const Engine::ScrollView* const view = panel->ScrollRect();
    const Handle<RectTransformStretchSize> stretch = view ? view->Object().Get<RectTransformStretchSize>() : nullptr;
    if (!stretch) throw std::logic_error("The list's scroll view lacks its RectTransformStretchSize.");
    co_await Engine::Until([stretch] { return !stretch || stretch->Ready(); });
    // With a view 600 high and cells of 100, 6 fit, and the length passed on is 6 / 2 + 2 = 5. The
    // lower bound of 1 prevents a division by zero when cellSize is not set.
    const int fitting = static_cast<int>(stretch->Size().y / std::max(panel->cellSize, 1.0f));
    panel->_snapRange =
        CalculateRange(startIndex, panel->SourceCount(), fitting / 2 + panel->snapRankOffsetExtra, panel->shiftTarget);
    panel->ShowWindow();
    panel->_partialDataState = PartialDataState::Loaded;
}

// At the ends of the list the window keeps its length.
PartialDataDrivenPanel::Range PartialDataDrivenPanel::CalculateRange(int center, int count, int length, float shift) {
    shift = std::clamp(shift, 0.0f, 1.0f);
    const auto middle = static_cast<float>(center), size = static_cast<float>(length);
    // Both ends are rounded outwards: center 10, length 5 and shift 0.25 give 8.75 and 13.75, so
    // the range is 8 to 14.
    int start = static_cast<int>(std::floor(middle - shift * size));
    int end = static_cast<int>(std::ceil((1 - shift) * size + middle));
    // What is cut off before 0 is added behind: with center 0, -2 to 4 becomes 0 to 6.
    if (start < 0) end -= start;
    if (end > count) {
        // What lies past the end is added in front: with center 99 of 100, 97 to 103 becomes 94 to
        // 100. In a list shorter than the window the start falls below 0, which the return
        // corrects.
        start = std::max(start, 0) - (end - count);
        end = count;
    }
    return {std::max(start, 0), end};
}

int PartialDataDrivenPanel::SourceCount() const {
    return _partialDataHandler ? _partialDataHandler->GetPartialSourceData().Count() : 0;
}

// The source may have become shorter than the window.
ItemList PartialDataDrivenPanel::GetSnapRangeData() const {
    const ItemList source = _partialDataHandler ? _partialDataHandler->GetPartialSourceData() : ItemList();
    const int end = std::min(_snapRange.endValue, source.Count());
    return _snapRange.startValue < end ? source.Part(_snapRange.startValue, end) : ItemList::Empty();
}

void PartialDataDrivenPanel::ShowWindow() {
    // The cells come first, because new ones join the container at whose ends the buttons are then
    // placed.
    ShowItems(GetSnapRangeData());
    RefreshLoadMoreButton(_backwardLoadBtn, _snapRange.startValue > 0, false);
    RefreshLoadMoreButton(_forwardLoadBtn, _snapRange.endValue < SourceCount(), true);
}

// The buttons stand around the cells, and only where there is more.
void PartialDataDrivenPanel::RefreshLoadMoreButton(Handle<Engine::Object>& button, bool isNeeded, bool isForward) {
    if (!isNeeded) {
        if (button) button->Destroy();
        return;
    }
    if (!button) {
        button = &loadMoreTemplate->Instantiate(contentContainer.TryGet());
        if (auto* looks = button->Get<MultiUIStateControllerEx>()) looks->UpdateUIState(isForward);
        button->Get<Engine::Button>()->Clicked.Add([panel = Handle<PartialDataDrivenPanel>(this), isForward] {
            if (panel) isForward ? panel->OnForwardLoadMore() : panel->OnBackwardLoadMore();
        });
    }
    button->SetSiblingIndex(isForward ? static_cast<int>(contentContainer->Children().size()) : 0);
}

void PartialDataDrivenPanel::OnForwardLoadMore() {
    _snapRange.endValue = std::min(_snapRange.endValue + loadMoreCount, SourceCount());
    ShowWindow();
}

void PartialDataDrivenPanel::OnBackwardLoadMore() {
    const int start = std::max(_snapRange.startValue - loadMoreCount, 0);
    // With a window that starts at 8 and a loadMoreCount of 10, the start becomes 0, and a
    // selection at 2 moves to 10.
    if (CurSelectedIndex >= 0) CurSelectedIndex += _snapRange.startValue - start;  // the selection stays with its item
    _snapRange.startValue = start;
    ShowWindow();
}

}  // namespace TenvoEngine
