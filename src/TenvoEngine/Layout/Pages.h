#pragma once
#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Template.h"
#include "Engine/Tween.h"

// Long rows cut into pages, and ways through a list.
namespace TenvoEngine {

// A horizontal list that comes to rest with a cell of its grid at its left edge.
class PageViewScript : public Engine::ScrollView {
public:
    Engine::Signal<int> onPageViewChangedDelegate, onPagePosStartChangeDelegate;  // with the page, from 0
    Engine::Signal<> OnEndDragDelegate;                                           // when it rests

    int ComputeCurrentPageIndex() const;
    int ComputeCurrentPageNumber() const { return ComputeCurrentPageIndex() + 1; }
    void ScrollToPage(int page, bool animate, double duration);  // pages count from 1
    void OnPageViewChanged(int) { onPageViewChangedDelegate(currentPageIndex); }
    void OnPagePosStartChange(int) { onPagePosStartChangeDelegate(currentPageIndex); }

    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    COMPONENT

private:
    const Engine::GridLayout* Grid() const { return Content ? Content->Get<Engine::GridLayout>() : nullptr; }
    void TurnTo(int index);
    void Glide(double duration);
    void Rest();

    static constexpr float passedWidthFactor = 3;  // a third of a cell turns the page
    int currentPageIndex = 0;
    float finalPosX = 0, beginStartPosX = 0;
    Engine::Tween _glide;
};

// A cell of a row that is cut into pages. It finds back to its place.
class UIPageMeasureController : public Engine::Component {
public:
    bool autoCacheParent = false;  // when it wakes
    bool staysWithNext = false;    // as headings do
    Engine::Handle<Engine::Object> parentTransform;
    int childIndex = 0;
    int CurrentPageIndex = 0;
    void CacheParent();
    void RestoreParent();
    void OnWake() override;
    COMPONENT
};

// Spreads the cells of its main page over as many pages as the width asks for, and shows one of them.
class UIPageExpandable : public Engine::Component {
public:
    Engine::Signal<> PageRefreshEvent;
    bool autoStart = false;
    Engine::Handle<Engine::Object> parentTransform;      // of the pages
    Engine::Handle<Engine::Object> parentTransformRect;  // as wide as a page may be
    Engine::Handle<Engine::Object> mainPageContent;
    Engine::TemplateLink expandPagePref;
    Engine::Handle<Engine::Button> upButton, downButton, refreshButton;

    void StartPage();
    void Refresh();
    void SetPage(int index);
    void ChangePage(int step);
    void GoToElement(const Engine::Object& cell);
    int GetCurrentPageIndex(const Engine::Object& cell) const;  // -1 when no page has it
    void OnStart() override;
    COMPONENT

private:
    void CollectCells();
    void CreatePages();
    int LastPage() const { return static_cast<int>(_pages.size()) - 1; }

    float _spacing = 10, _paddingLeft = 20, _paddingRight = 20;
    std::vector<Engine::Handle<Engine::Object>> _pages;
    std::vector<Engine::Handle<UIPageMeasureController>> _cells;
    int _currentPageIndex = 0;
    bool _initialized = false;
};

// A button to each side that steps through pages; there is none where it would lead nowhere.
class UINavigateLR : public Engine::Component {
public:
    Engine::Handle<Engine::Button> leftNavigateButton, rightNavigateButton;
    Engine::Signal<int> OnNavigateUpdate;  // with the new page, from 0
    void Initialize(int currentPage, int pageCount);
    void Refresh();
    void OnWake() override;
    COMPONENT

private:
    void Step(int by);
    int _curPageIndex = 0, _totalPage = 0;
};

// Scrolls a list until one of its elements stands in its middle, as far as the list goes.
class UIScrollToElement : public Engine::Component {
public:
    Engine::Handle<Engine::ScrollView> scrollRect;
    Engine::Handle<Engine::Object> contentPanel;
    void ScrollToTarget(const Engine::Object& element);
    COMPONENT
};

}  // namespace TenvoEngine
