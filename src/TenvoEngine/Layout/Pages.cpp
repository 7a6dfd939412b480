/*
 * Cuts content into pages and moves between them. PageViewScript works out a page from the list's
 * offset, fixes the place to rest at in TurnTo, and gets there by a glide or at once.
 * UIPageExpandable first brings its cells home, then deals them out to pages by width, and a
 * refresh repeats both steps in that order. UINavigateLR keeps a page number and signals it, while
 * UIScrollToElement sets a list's position from the summed places of an element and its parents.
 */
#include "TenvoEngine/Layout/Pages.h"

#include <algorithm>
#include <cmath>

#include "Core/Log.h"
#include "Core/Numbers.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/States/UIStateController.h"
#include "TenvoEngine/Theme.h"

namespace TenvoEngine {

using Engine::Button, Engine::Handle, Engine::PointerAction, Engine::Vector2;

DESCRIBE_COMPONENT(PageViewScript, Engine::ScrollView)
    MEMBERS(onPageViewChangedDelegate, onPagePosStartChangeDelegate, OnEndDragDelegate)
END

DESCRIBE_COMPONENT(UIPageMeasureController, Engine::Component)
    MEMBERS(autoCacheParent, staysWithNext)
END

DESCRIBE_COMPONENT(UIPageExpandable, Engine::Component)
    MEMBERS(PageRefreshEvent, autoStart, parentTransform, parentTransformRect, mainPageContent, expandPagePref,
            upButton, downButton, refreshButton)
    ACTION(StartPage)
    ACTION(Refresh)
    ACTION(SetPage)
    ACTION(ChangePage)
END

DESCRIBE_COMPONENT(UINavigateLR, Engine::Component)
    MEMBERS(leftNavigateButton, rightNavigateButton, OnNavigateUpdate)
END

DESCRIBE_COMPONENT(UIScrollToElement, Engine::Component)
    MEMBERS(scrollRect, contentPanel)
END

// ---- PageViewScript ----

int PageViewScript::ComputeCurrentPageIndex() const {
    const Engine::GridLayout* const grid = Grid();
    if (!grid || grid->CellSize.x <= 0) return 0;
    const float width = grid->CellSize.x, moved = -Offset().x, part = width / passedWidthFactor;
    const int page = std::max(Core::ToInt32(moved / width), 0);
    // The direction since the drag began decides where the page turns. With cells 300 wide, going
    // forward from page 1 turns to page 2 beyond 300 + 100 = 400. Going back from page 2 turns to
    // page 1 at 600 - 100 = 500 or less.
    const bool isForward = moved >= -beginStartPosX;
    const float turn =
        isForward ? width * static_cast<float>(page) + part : width * static_cast<float>(page + 1) - part;
    const int last = static_cast<int>(Content->Children().size()) - 1;
    // The inner maximum keeps the range valid for a list without children, which gives page 0.
    return std::clamp(moved > turn ? page + 1 : page, 0, std::max(last, 0));
}

void PageViewScript::OnPointer(PointerAction action, Engine::PointerEvent& event) {
    // The base list handles the event first, so the offsets read below include this movement.
    ScrollView::OnPointer(action, event);
    if (action == PointerAction::BeginDrag) {
        _glide.Stop();
        beginStartPosX = Offset().x;
    } else if (action == PointerAction::Drag) {
        const int page = ComputeCurrentPageIndex();
        // Listeners hear of a page once as the drag enters it, not at each movement.
        if (page != std::exchange(currentPageIndex, page)) OnPageViewChanged(page);
    } else if (action == PointerAction::EndDrag) {
        TurnTo(ComputeCurrentPageIndex());
        Glide(0.15);
    }
}

void PageViewScript::TurnTo(int index) {
    const Engine::GridLayout* const grid = Grid();
    currentPageIndex = index;
    // Cells of 300 with a spacing of 20 put page 2 at 640. The list's offset is the negative of
    // this.
    finalPosX = grid ? (grid->CellSize.x + grid->Spacing.x) * static_cast<float>(index) : 0;
    OnPagePosStartChange(index);
}

void PageViewScript::Glide(double duration) {
    // Movement left from the drag and an earlier glide both end here, as they would compete with
    // the new glide for the offset.
    StopMovement();
    _glide.Stop();
    const auto step = [this](float x) { SetOffset({x, Offset().y}); };
    _glide = Engine::Tween::Value(Offset().x, -finalPosX, duration, step, &Object())
                 .Ease(Engine::Easing::Linear)
                 .OnComplete([this] { Rest(); });
}

void PageViewScript::Rest() {
    StopMovement();
    OnEndDragDelegate();
}

void PageViewScript::ScrollToPage(int page, bool animate, double duration) {
    TurnTo(page - 1);
    if (animate) {
        Glide(duration);
    } else {
        _glide.Stop();
        SetOffset({-finalPosX, Offset().y});
        Rest();
    }
    // This is sent even if the page stays the same. Without animation it comes after the signal
    // that the list rests.
    OnPageViewChanged(currentPageIndex);
}

// ---- UIPageExpandable ----

void UIPageMeasureController::CacheParent() {
    parentTransform = Object().Parent();
    childIndex = Object().SiblingIndex();
}

void UIPageMeasureController::RestoreParent() {
    // A cell that has cached no parent stays where it is.
    if (!parentTransform) return;
    Object().SetParent(parentTransform.TryGet());
    Object().SetSiblingIndex(childIndex);
}

void UIPageMeasureController::OnWake() {
    if (autoCacheParent && !parentTransform) CacheParent();
}

void UIPageExpandable::OnStart() {
    if (autoStart) StartPage();
}

void UIPageExpandable::StartPage() {
    // Without a StackLayout on the main page, the default spacing and padding from the class are
    // used.
    if (const auto* row = mainPageContent->Get<Engine::StackLayout>())
        _spacing = row->Spacing, _paddingLeft = row->Padding.Left, _paddingRight = row->Padding.Right;
    CollectCells();
    CreatePages();
    // Pages may be started again, but a second binding would make one click turn two pages.
    if (std::exchange(_initialized, true)) return;
    const auto bind = [&](const Handle<Button>& button, auto action) {
        if (button)
            button->Clicked.Add([self = Handle<UIPageExpandable>(this), action] {
                if (self) action(*self);
            });
    };
    bind(upButton, [](UIPageExpandable& pages) { pages.ChangePage(-1); });
    bind(downButton, [](UIPageExpandable& pages) { pages.ChangePage(1); });
    bind(refreshButton, [](UIPageExpandable& pages) { pages.Refresh(); });
}

// Everything is on the main page again, as at first.
void UIPageExpandable::CollectCells() {
    // Cells leave the extra pages before these are destroyed, so they do not go with them. They
    // return in their collected order, which makes each saved sibling index fit again.
    for (const auto& cell : _cells)
        if (cell) cell->RestoreParent();
    for (const Handle<Engine::Object>& page : std::exchange(_pages, {}))
        if (page && page != mainPageContent) page->Destroy();
    _cells = mainPageContent->GetAllInChildren<UIPageMeasureController>(true);
    // Places are saved anew, so cells that were added since the last time count too.
    for (const auto& cell : _cells) cell->CacheParent();
}

static float WidthOf(const UIPageMeasureController& cell) {
    const auto* const element = cell.Object().Get<Engine::LayoutElement>();
    // A cell without a LayoutElement, or with a negative minimum, takes no width.
    return element ? std::max(element->MinWidth, 0.0f) : 0;
}

void UIPageExpandable::CreatePages() {
    _pages = {mainPageContent};
    const float room = parentTransformRect->Rectangle().Width;
    float x = _paddingLeft;
    for (size_t i = 0; i < _cells.size(); ++i) {
        const Handle<UIPageMeasureController>& cell = _cells[i];
        const float width = WidthOf(*cell);
        const bool isHeading = cell->staysWithNext && i + 1 < _cells.size(),
                   isHeaded = i && _cells[i - 1]->staysWithNext;
        // A heading needs room for its next cell as well. That cell then never opens a page
        // itself, so the two stay together.
        const float needed = width + (isHeading ? _spacing + WidthOf(*_cells[i + 1]) : 0);
        // A cell that is too wide for any page has one to itself.
        if (room < x + needed + _paddingRight && x > _paddingLeft && !isHeaded) {
            // With room 500, padding 20, spacing 10 and cells of 200, two cells fit as 230 + 200 +
            // 20 = 450. The third would need 440 + 200 + 20 = 660 and starts a page.
            _pages.push_back(&expandPagePref->Instantiate(parentTransform.TryGet()));
            x = _paddingLeft;
        }
        cell->CurrentPageIndex = LastPage();
        // Cells of the first page are already in the main content and keep their parent.
        if (LastPage() > 0) cell->Object().SetParent(_pages.back().TryGet());
        x += width + _spacing;
    }
    SetPage(0);
}

void UIPageExpandable::SetPage(int index) {
    for (int i = 0; i <= LastPage(); ++i)
        if (_pages[static_cast<size_t>(i)]) _pages[static_cast<size_t>(i)]->SetActive(i == index);
    _currentPageIndex = index;
    const auto allow = [](const Handle<Button>& button, bool isUsable) {
        if (!button) return;
        button->SetInteractable(isUsable);
        if (auto* look = button->Object().Get<MultiUIStateControllerEx>()) look->UpdateUIState(isUsable ? 0 : 1);
    };
    allow(upButton, index > 0);
    allow(downButton, index < LastPage());
}

// The lower bound is applied last, so the result is 0 even before there are pages.
void UIPageExpandable::ChangePage(int step) { SetPage(std::max(std::min(_currentPageIndex + step, LastPage()), 0)); }

int UIPageExpandable::GetCurrentPageIndex(const Engine::Object& cell) const {
    // Only the direct parent is compared, so an object deeper inside a cell is on no page and
    // GoToElement ignores it.
    const auto page =
        std::ranges::find_if(_pages, [&](const Handle<Engine::Object>& each) { return each == cell.Parent(); });
    return page == _pages.end() ? -1 : static_cast<int>(page - _pages.begin());
}

void UIPageExpandable::GoToElement(const Engine::Object& cell) {
    if (const int page = GetCurrentPageIndex(cell); page >= 0) SetPage(page);
}

void UIPageExpandable::Refresh() {
    if (!_initialized) return Core::LogWarning("UIPageExpandable not initialized. Call StartPage() first.");
    // CreatePages goes back to page 0, so the shown page is remembered first. If page 3 was shown
    // and two pages are left, page 1 appears.
    const int shown = _currentPageIndex;
    CollectCells();
    CreatePages();
    SetPage(std::min(shown, LastPage()));
    PageRefreshEvent();
}

// ---- UINavigateLR ----

void UINavigateLR::OnWake() {
    const auto bind = [&](const Handle<Button>& button, int step) {
        if (button)
            button->Clicked.Add([self = Handle<UINavigateLR>(this), button, step] {
                if (!self) return;
                Theme::PlaySound("RoomSelection");
                Pulse(button->Object(), 1.5f, 0.2);
                self->Step(step);
            });
    };
    bind(leftNavigateButton, -1);
    bind(rightNavigateButton, 1);
}

// This stores the numbers alone; the buttons follow with Refresh.
void UINavigateLR::Initialize(int currentPage, int pageCount) { _curPageIndex = currentPage, _totalPage = pageCount; }

void UINavigateLR::Refresh() {
    if (leftNavigateButton) leftNavigateButton->Object().SetActive(_curPageIndex != 0);
    if (rightNavigateButton) rightNavigateButton->Object().SetActive(_curPageIndex + 1 != _totalPage);
}

void UINavigateLR::Step(int by) {
    _curPageIndex = std::max(std::min(_curPageIndex + by, _totalPage - 1), 0);
    // A listener may destroy this object, so the handle is tested before the buttons are touched.
    const Handle<UINavigateLR> self = this;
    OnNavigateUpdate(_curPageIndex);
    if (self) Refresh();
}

// ---- UIScrollToElement ----

void UIScrollToElement::ScrollToTarget(const Engine::Object& element) {
    Engine::Object& viewport = scrollRect->Viewport ? *scrollRect->Viewport : scrollRect->Object();
    // Places and sizes are read below, so the layout has to be up to date first.
    Engine::LayOut(*contentPanel);
    Engine::LayOut(viewport);
    if (!scrollRect->IsVertical && !scrollRect->IsHorizontal) return;
    Vector2 place(0);
    for (const Engine::Object* part = &element; part && part != contentPanel.TryGet(); part = part->Parent())
        place += Vector2(part->Placement().Position);
    const int along = scrollRect->IsVertical ? 1 : 0;
    const float view = viewport.Rectangle().Size()[along], range = contentPanel->Rectangle().Size()[along] - view;
    const float distance = std::fabs(place[along]);
    const Vector2 now = scrollRect->NormalizedPosition();
    const float scrolled = range * (scrollRect->IsVertical ? 1 - now.y : now.x);
    // An element within the first view that is not scrolled past leaves the list as it is. A range
    // of 0 or less has nothing to scroll and must not reach the division.
    const bool isOnFirstView = distance <= view && distance >= scrolled;
    if (isOnFirstView || range <= 0) return;
    // With a view of 400, content of 1000 and an element at 700, this is (700 - 200) / 600 = 0.83.
    // A vertical list counts from its bottom, so it gets 0.17.
    const float part = std::clamp((distance - view / 2) / range, 0.0f, 1.0f);
    scrollRect->SetNormalizedPosition(scrollRect->IsVertical ? Vector2(0, 1 - part) : Vector2(part, 0));
}

}  // namespace TenvoEngine
