#pragma once
#include "Engine/Effects/Lines.h"
#include "Orvane2/Deeds/ResearchActions.h"
#include "Orvane2/Session/GameScene.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace Engine {
class Button;
class LayeredImage;
class ScrollView;
}  // namespace Engine

namespace Orvane2 {

// The plan of what a research brings: in chalk until it is known, then in colour. While it runs, the part that is done
// has its colour already.
class ResearchPlan : public Engine::Component {
public:
    // A research that opens a room shows the room, any other a thing. Each is there twice: in chalk and in colour.
    Engine::Handle<Engine::LayeredImage> roomPlan, room;
    Engine::Handle<Engine::Image> thingPlan, thing;
    Engine::Handle<Engine::Object> chalk, colour, content;  // `colour` cuts its `content` off where the chalk begins,
    Engine::Handle<Engine::Object> edge;                    // which shows while it runs
    Engine::Color next, locked;                             // of the chalk

    void Show(const SharedModel::ResearchDesign& research, ResearchCellState state, float done);
    void OnRectangleChanged() override { Split(); }
    COMPONENT

private:
    void Split();
    float _done = 0;
};

// A cord with little lamps that hangs over the way from one research to the next. They go on one by one while the first
// is found out.
class ResearchCord : public Engine::LineGraphic {
public:
    void Hang(float distance);  // to the next research; without one there is no cord
    void SetLit(float part);
    void Paint(Engine::Painter& painter) const override;
    COMPONENT

private:
    Engine::Color _cord, _lamp, _litCord, _litLamp;
    size_t _litLamps = 0;
};

// With the button that asks the server.
Engine::Routine LockWhileAsking(Engine::Handle<Engine::Button> button, Engine::Operation<bool> asked);

// The steps of a chain that one level of the laboratory allows, shown by the first one that is not finished.
class ResearchCellController : public Engine::Component {
public:
    // ---- Of the template ----
    Engine::Handle<ResearchPlan> plan;
    Engine::Handle<Engine::Object> frame;  // marks the one that is open
    Engine::Handle<Engine::Label> researchTitleTxt, levelChain, timeText;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> researchCostUIController, researchRushCostUIController;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> generalCellViewState;  // by ResearchCellState
    Engine::Handle<ResearchCord> currentLineConnector;

    // The way to the next research is as long as the distance to it, 0 where there is none.
    void Initialise(const SharedModel::ResearchDesign& first, float distance);
    void UpdateUI();
    bool IsRunning() const { return _state == ResearchCellState::Researching; }

    void OnCellClicked();
    void OnUpgradeClicked();
    void OnRushClicked();
    COMPONENT

private:
    const SharedModel::ResearchDesign *_first = nullptr, *_current = nullptr;
    ResearchCellState _state{};
};

// The lamp over the researches of one level of the laboratory.
class ResearchHeaderView : public Engine::Component, public IMainSceneUIElement {
public:
    Engine::Handle<Engine::Label> columnLevel;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> looks;  // 0 is lit, 1 is beyond the laboratory
    void Initialise(int level);
    void UpdateUI() override;
    COMPONENT

private:
    int _level = 0;
};

// All researches: a column for each level of the laboratory, a row for each chain. Only what is in sight has objects.
class ResearchScrollViewController : public Engine::Component, public IMainSceneUIElement {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::ScrollView> scroll;
    Engine::Handle<Engine::Object> headerColumnContainer, emptyUi;
    Engine::TemplateLink researchCellPref, headerColumnCellPref;
    Engine::Vector2 cellSize{100};
    Engine::Vector4 margin{0};  // around all cells: left, top, right, bottom
    float sheetWidth = 0;       // of a plan; the cord begins at its end

    void UpdateUI() override;
    void OnStart() override;
    void LateUpdate() override;
    COMPONENT

private:
    struct Cells {  // from the first to behind the last
        int FirstColumn = 0, LastColumn = 0, FirstRow = 0, LastRow = 0;
        bool Has(int column, int row) const {
            return column >= FirstColumn && column < LastColumn && row >= FirstRow && row < LastRow;
        }
        bool operator==(const Cells&) const = default;
    };
    struct Cell {
        int Column, Row;
        Engine::Handle<ResearchCellController> View;
    };
    void Build();
    Engine::Vector2 PlaceOf(int column, int row) const;
    Cells InSight() const;
    void Show(Cells cells);
    float DistanceToNext(const SharedModel::ResearchDesign& design, int column) const;
    Engine::Routine FollowTheTime();

    std::vector<std::vector<const SharedModel::ResearchDesign*>> _tiers;
    std::vector<Cell> _cells;
    std::vector<Engine::Handle<ResearchCellController>> _spare;
    std::optional<Cells> _shown;
    int _longestWay = 1;
};

class ResearchMenuPanel : public TenvoEngine::MenuPanelFullScreen, public IMainSceneUIElement {
public:
    static constexpr const char* TemplatePath = "ResearchMenuPanel";
    Engine::Handle<Engine::Label> labText;

    void OnStart() override { UpdateUI(); }
    void UpdateUI() override;
    COMPONENT
};

}  // namespace Orvane2
