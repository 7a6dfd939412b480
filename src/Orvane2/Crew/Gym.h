#pragma once
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Crew/ProfileStats.h"
#include "Orvane2/Widgets/DropdownController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/AttributeMenuItem.h"
#include "TenvoEngine/Widgets/Costs.h"
#include "TenvoEngine/Widgets/Hint.h"

// The Drill Deck: somebody of the crew, the trainings that are open to them, and what each can bring.
namespace SharedModel {
struct TrainingActionDesign;
struct TrainingDesign;
}  // namespace SharedModel

namespace Orvane2 {

class TimeStampView;

// ---- What a training can bring ----

class GymTrainingStatGridCellController
    : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::TrainingActionDesign*> {
public:
    Engine::Handle<Engine::Image> statIconImg;
    Engine::Handle<Engine::Label> statValueTxt;
    COMPONENT

protected:
    void UpdateUi(const SharedModel::TrainingActionDesign* const& action, int index) override;
};

class GymTrainingStatGridViewController
    : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::TrainingActionDesign*> {
public:
    COMPONENT
};

// ---- A training ----

ENUM(GymTrainingCellState, Fold = 0, Unfold = 1)

struct GymTraining {
    const SharedModel::TrainingDesign* Design = nullptr;
    std::shared_ptr<SharedModel::Character> Character;
};

// A tap unfolds it. Whoever is at it sees how long it still takes.
class GymTrainingCellViewController : public TenvoEngine::GenericBasicDataDrivenCellController<GymTraining> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> uiState;  // by GymTrainingCellState
    Engine::Handle<GymTrainingStatGridViewController> trainingStatGridViewController;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> resourcesCostUIController, purchaseCostUIController,
        rushCostUi;
    Engine::Handle<Engine::Label> trainingNameText, trainingDescriptionText;
    Engine::Handle<Engine::Image> trainingProfileImg;
    Engine::Handle<TimeStampView> durationView;
    Engine::Handle<Engine::Object> btnTrainingOptionBtnContainer;  // to cancel and to rush
    Engine::Handle<TenvoEngine::DisabledReason> btnTrainingStart;
    Engine::Handle<Engine::Object> tired;  // a word about it
    Engine::Handle<TenvoEngine::AttributeMenuItem> trainingProgress;

    GymTrainingCellState CurCellState() const { return _curCellState; }
    void UpdateCellState(GymTrainingCellState state);
    Engine::Routine OnStartTrainingClicked();
    Engine::Routine OnCancelClicked();
    void OnRushTrainingClicked();
    COMPONENT

protected:
    void UpdateUi(const GymTraining& training, int index) override;

private:
    bool IsRunning() const;  // this training, not only any
    Engine::Routine UpdateTrainingProgress();

    GymTrainingCellState _curCellState = GymTrainingCellState::Fold;
    Engine::Routine _progress;
};

class GymTrainingScrollViewController : public TenvoEngine::GenericBasicDataDrivenController<GymTraining> {
public:
    Core::Event<> Unfolded;
    const SharedModel::TrainingDesign* UnfoldedTraining() const;
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT

private:
    Engine::Handle<GymTrainingCellViewController> _lastSelectedCell;
};

// ---- The panel ----

class GymMenuPanel : public TenvoEngine::MenuPanelFullScreen, public IDropdownEntity, public IDropdownCustomEntity {
public:
    static constexpr const char* TemplatePath = "GymMenuPanel";

    Engine::Handle<CharacterEntityUI> person;
    Engine::Handle<StatsScreen> characterStatScreen;
    Engine::Handle<TenvoEngine::AttributeMenuItem> trainingCapacityProgress;
    Engine::Handle<DropdownEntityController> dropdownController;  // those in the same room
    Engine::Handle<GymTrainingScrollViewController> trainingScrollViewController;

    void InitCharacter(std::shared_ptr<SharedModel::Character> character);
    std::vector<DropdownDataModel> GetDropdownDataModel() override;
    void UpdateSelectionItem(const DropdownDataModel& chosen) override;
    void OnWake() override;
    void OnDestroy() override { _shown.Cleanup(); }
    COMPONENT

private:
    void Refresh();
    void ShowStats();
    void Exercise();

    std::shared_ptr<SharedModel::Character> _character;
    std::optional<int> _trainingShown;  // that the figure is at
    ModelUpdateTracker _shown{*this};
};

}  // namespace Orvane2
