#include "Orvane2/Research/ResearchTree.h"

#include <fmt/format.h>

#include <algorithm>
#include <climits>
#include <cmath>
#include <utility>

#include "Engine/Canvas/LayeredImage.h"
#include "Engine/Canvas/Sides.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Research/ResearchInfo.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Rooms/RoomUI.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using Engine::Vector2;
using SharedModel::ResearchDesign;
using SharedModel::ResearchManager;

DESCRIBE_COMPONENT(ResearchPlan, Engine::Component)
    MEMBERS(roomPlan, room, thingPlan, thing, chalk, colour, content, edge, next, locked)
END

DESCRIBE_COMPONENT(ResearchCord, Engine::LineGraphic)
    MEMBER(_cord, Core::Key("Cord"))
    MEMBER(_lamp, Core::Key("Lamp"))
    MEMBER(_litCord, Core::Key("LitCord"))
    MEMBER(_litLamp, Core::Key("LitLamp"))
END

DESCRIBE_COMPONENT(ResearchCellController, Engine::Component)
    MEMBERS(plan, frame, researchTitleTxt, levelChain, timeText, researchCostUIController, researchRushCostUIController,
            generalCellViewState, currentLineConnector)
    ACTION(OnCellClicked)
    ACTION(OnUpgradeClicked)
    ACTION(OnRushClicked)
END

DESCRIBE_COMPONENT(ResearchHeaderView, Engine::Component)
    MEMBERS(columnLevel, looks)
END

DESCRIBE_COMPONENT(ResearchScrollViewController, Engine::Component)
    MEMBERS(scroll, headerColumnContainer, emptyUi, researchCellPref, headerColumnCellPref, cellSize, margin,
            sheetWidth)
END

DESCRIBE_COMPONENT(ResearchMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(labText)
END

void OpenResearchMenuPanel() {
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<ResearchMenuPanel>();
}

// ---- ResearchPlan ----

static const std::shared_ptr<Engine::Material>& Chalk() {
    static const auto chalk = [] {
        const Engine::Color paper = *Engine::Color::Parse("#1B2B50");
        return std::make_shared<Engine::Material>(Engine::Material{
            "Chalk", {{Engine::ShaderProperty("_Paper"), Engine::Vector4(paper.R, paper.G, paper.B, 1)}}});
    }();
    return chalk;
}

void ResearchPlan::Show(const ResearchDesign& research, ResearchCellState state, float done) {
    const SharedModel::RoomDesign* const opened = Deeds::RoomOpenedBy(research);
    for (const auto& image : {roomPlan, room}) {
        image->Object().SetActive(opened);
        if (opened) ShowRoom(*image, *opened);
    }
    for (const auto& image : {thingPlan, thing}) {
        (image == thing ? image->Object().Parent() : &image->Object())->SetActive(!opened);  // with the wall behind it
        if (!opened) LoadAsset(*image, SharedModel::Asset::FindById(research.IconAssetId));
    }
    for (Engine::Graphic* const plan :
         {static_cast<Engine::Graphic*>(roomPlan.TryGet()), static_cast<Engine::Graphic*>(thingPlan.TryGet())}) {
        plan->SetMaterial(Chalk());
        plan->SetColor(state == ResearchCellState::Locked ? locked : next);
    }
    chalk->SetActive(state != ResearchCellState::Complete);
    colour->SetActive(state == ResearchCellState::Complete || state == ResearchCellState::Researching);
    edge->SetActive(state == ResearchCellState::Researching);
    _done = state == ResearchCellState::Complete ? 1 : done;
    Split();
}

void ResearchPlan::Split() {
    const float width = Object().Rectangle().Width;
    colour->SetSize({width * _done, 0});
    content->SetSize({width, 0});
}

// ---- ResearchCord ----

void ResearchCord::Hang(float distance) {
    constexpr int Pieces = 20;
    constexpr float Sag = 7;
    const float ahead = Engine::IsMirrored(Object()) ? -distance : distance;
    std::vector<Vector2> points;
    for (int i = 0; i <= Pieces && distance > 0; ++i) {
        const float part = static_cast<float>(i) / Pieces;
        points.emplace_back(ahead * part, -4 * Sag * part * (1 - part));
    }
    SetPoints(std::move(points));
}

static constexpr size_t KnotsWithLamps[] = {3, 6, 10, 14, 17};

void ResearchCord::SetLit(float part) {
    const auto lamps = static_cast<size_t>(std::ceil(part * std::size(KnotsWithLamps)));
    if (std::exchange(_litLamps, lamps) != lamps) Changed();
    SetColor(part < 1 ? _cord : _litCord);
}

void ResearchCord::Paint(Engine::Painter& painter) const {
    constexpr float Size = 6, Shine = 12;
    if (Points().empty()) return;
    LineGraphic::Paint(painter);
    for (size_t i = 0; i < std::size(KnotsWithLamps); ++i) {
        const Vector2 hung = Points()[KnotsWithLamps[i]];
        const Engine::Rectangle lamp{hung.x - Size / 2, hung.y - Size, Size, Size};
        const bool isLit = i < _litLamps;
        if (isLit) painter.Glow(lamp, Tinted(_litLamp).WithAlpha(0.35f), Shine, Size / 2);
        painter.Fill(lamp, Tinted(isLit ? _litLamp : _lamp), Size / 2);
    }
}

// ---- ResearchCellController ----

void ResearchCellController::Initialise(const ResearchDesign& first, float distance) {
    _first = &first;
    currentLineConnector->Hang(distance);
    UpdateUI();
}

void ResearchCellController::UpdateUI() {
    using enum ResearchCellState;
    std::string levels;
    const char* color = "";  // a dash has that of the level before it
    bool areKnown = true;    // all up to here
    for (const ResearchDesign* const step : _first->GetAllResearchDesignSameTier(true)) {
        const ResearchCellState state = Deeds::StateOfResearch(*step);
        if (areKnown) _current = step, _state = state;
        areKnown &= state == Complete;
        if (!levels.empty()) levels += fmt::format(" <color={}>–</color> ", color);
        color = areKnown ? "Paper" : "Fog";
        levels += fmt::format("<color={}>{}</color>", color, step->LevelString());
    }
    researchTitleTxt->SetText(_current->ResearchDesignNameShort());
    levelChain->SetText(levels);
    generalCellViewState->UpdateUIState(static_cast<int>(_state));
    frame->SetActive(ResearchInfoPanel::Shown() == _current);

    const int remaining = Deeds::ResearchTimeRemaining(*_current), all = std::max(_current->ResearchTime, 1);
    const float done = 1 - static_cast<float>(remaining) / static_cast<float>(all);
    plan->Show(*_current, _state, done);
    currentLineConnector->SetLit(_state == Complete ? 1 : _state == Researching ? std::max(done, 0.01f) : 0);
    researchCostUIController->UpdateUI(_current->CostParseObject(), &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    if (_state != Researching) return;
    timeText->SetText(
        SharedModel::SharedManager::ConvertTimeToString(remaining, SharedModel::TimeFormat::NoSuffix, true));
    researchRushCostUIController->UpdateUI(SharedModel::ParseObject().AddKorrin(Deeds::ResearchRushCost(*_current)));
}

Engine::Routine LockWhileAsking(Engine::Handle<Engine::Button> button, Engine::Operation<bool> asked) {
    const AskingButton asking(*button);
    co_await asked;
}

void ResearchCellController::OnUpgradeClicked() {
    LockWhileAsking(Object().Find("Start")->Get<Engine::Button>(), Deeds::UpgradeResearch(*_current));
}

void ResearchCellController::OnRushClicked() {
    LockWhileAsking(Object().Find("Rush")->Get<Engine::Button>(), Deeds::RushResearch(*_current));
}

void ResearchCellController::OnCellClicked() { ResearchInfoPanel::Open(*_current); }

// ---- ResearchHeaderView ----

void ResearchHeaderView::Initialise(int level) {
    _level = level;
    columnLevel->SetText(LevelText(level));
    UpdateUI();
}

void ResearchHeaderView::UpdateUI() { looks->UpdateUIState(_level > Deeds::LaboratoryLevel() ? 1 : 0, true); }

// ---- ResearchScrollViewController ----

void ResearchScrollViewController::OnStart() {
    Build();
    FollowTheTime();
}

Engine::Routine ResearchScrollViewController::FollowTheTime() {
    for (bool wasRunning = false;; co_await Engine::Wait(1)) {
        for (const Cell& cell : _cells)
            if (cell.View->IsRunning()) cell.View->UpdateUI();
        const auto research = ResearchManager::GetFirstResearchingResearch();
        const bool isRunning = research && research->ResearchTimeRemaining() > 0;
        if (research && !isRunning) ResearchManager::CompleteResearch(*research);
        // What comes next is open now, here and on every other screen.
        if (std::exchange(wasRunning, isRunning) && !isRunning) PlayersShip().RaiseVersion();
    }
}

// Counted from the side at which one begins to read.
static void Put(Engine::Object& object, Vector2 place) {
    const bool beginsAtRight = Engine::IsMirrored(object);
    Engine::Placement at = object.Placement();
    at.AnchorMin.x = at.AnchorMax.x = at.Pivot.x = beginsAtRight ? 1 : 0;
    at.Position = {beginsAtRight ? -place.x : place.x, place.y, 0};
    object.SetPlacement(at);
}

void ResearchScrollViewController::Build() {
    _tiers = ResearchManager::GetResearchDesignTreeCollection();
    const auto isEmpty = [](const auto& tier) { return std::ranges::count(tier, nullptr) == std::ssize(tier); };
    while (!_tiers.empty() && isEmpty(_tiers.back())) _tiers.pop_back();
    size_t rows = 0;
    for (const auto& tier : _tiers) rows = std::max(rows, tier.size());
    emptyUi->SetActive(_tiers.empty());
    scroll->Content->SetSize(cellSize * Vector2(_tiers.size(), rows) +
                             Vector2(margin.x + margin.z, margin.y + margin.w));

    headerColumnContainer->DestroyChildren();
    for (size_t tier = 0; tier < _tiers.size(); ++tier) {
        auto& header = headerColumnCellPref->Instantiate<ResearchHeaderView>(headerColumnContainer.TryGet());
        Put(header.Object(), {PlaceOf(static_cast<int>(tier), 0).x, 0});
        header.Initialise(static_cast<int>(tier) + 1);
    }
    for (const auto& tier : _tiers)
        for (const ResearchDesign* const design : tier)
            if (const ResearchDesign* const next = design ? design->NextTierDesign() : nullptr)
                _longestWay = std::max(_longestWay, next->RequiredLabLevel - design->RequiredLabLevel);
}

void ResearchScrollViewController::UpdateUI() {
    for (const Cell& cell : _cells) cell.View->UpdateUI();
}

Vector2 ResearchScrollViewController::PlaceOf(int column, int row) const {
    return Vector2(margin.x, -margin.y) + cellSize * Vector2(column, -row);
}

// Their cords reach into sight from where one begins to read.
ResearchScrollViewController::Cells ResearchScrollViewController::InSight() const {
    const Vector2 view = scroll->ViewSize();
    const Vector2 away(Engine::IsMirrored(*scroll->Content) ? 1 : -1, 1);
    const Vector2 corner = Vector2(scroll->Content->Placement().Position) * away - Vector2(margin);
    const auto cell = [](float place, float size) { return static_cast<int>(std::floor(place / size)); };
    return {cell(corner.x, cellSize.x) - _longestWay, cell(corner.x + view.x, cellSize.x) + 1,
            cell(corner.y, cellSize.y), cell(corner.y + view.y, cellSize.y) + 1};
}

void ResearchScrollViewController::LateUpdate() {
    const float place = scroll->Content->Placement().Position.x;
    if (headerColumnContainer->Placement().Position.x != place)
        headerColumnContainer->SetPosition({place, headerColumnContainer->Placement().Position.y, 0});
    if (const Cells now = InSight(); now != _shown) Show(now);
}

// What goes out of sight is used again for what comes into it. At first everything comes at once; later, while the tree
// moves, a few in each frame, so that it never stumbles.
void ResearchScrollViewController::Show(Cells cells) {
    constexpr int MostInAFrame = 2;
    int left = _cells.empty() ? INT_MAX : MostInAFrame;
    _shown = cells;
    std::erase_if(_cells, [&](const Cell& cell) {
        if (cells.Has(cell.Column, cell.Row)) return false;
        cell.View->Object().SetActive(false);
        _spare.push_back(cell.View);
        return true;
    });
    for (int column = std::max(cells.FirstColumn, 0);
         column < std::min(cells.LastColumn, static_cast<int>(_tiers.size())); ++column) {
        const auto& tier = _tiers[static_cast<size_t>(column)];
        for (int row = std::max(cells.FirstRow, 0); row < std::min(cells.LastRow, static_cast<int>(tier.size()));
             ++row) {
            const ResearchDesign* const design = tier[static_cast<size_t>(row)];
            const auto isThis = [&](const Cell& cell) { return cell.Column == column && cell.Row == row; };
            if (!design || std::ranges::any_of(_cells, isThis)) continue;
            if (left-- <= 0) return _shown.reset();
            if (_spare.empty())
                _spare.push_back(&researchCellPref->Instantiate<ResearchCellController>(scroll->Content.TryGet()));
            ResearchCellController& view = *_spare.back();
            _spare.pop_back();
            view.Object().SetActive(true);
            Put(view.Object(), PlaceOf(column, row));
            view.Initialise(*design, DistanceToNext(*design, column));
            _cells.push_back({column, row, &view});
        }
    }
}

float ResearchScrollViewController::DistanceToNext(const ResearchDesign& design, int column) const {
    const ResearchDesign* const next = design.NextTierDesign();
    const int steps = next ? next->RequiredLabLevel - 1 - column : 0;
    return steps > 0 ? cellSize.x * static_cast<float>(steps) - sheetWidth : 0;
}

// ---- ResearchMenuPanel ----

void ResearchMenuPanel::UpdateUI() {
    const SharedModel::RoomDesign* const laboratory = Deeds::Laboratory();
    labText->SetText(laboratory ? laboratory->RoomFullNameWithLevel()
                                : SharedModel::Translate("Build a laboratory to begin"));
}

}  // namespace Orvane2
