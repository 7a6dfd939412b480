#pragma once
#include "Engine/Effects/Lines.h"
#include "Orvane2/Widgets/PopUpUiController.h"
#include "SharedModel/Models/Character/CharacterRequirements.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// What somebody of the crew is good at, as roses or as rows. A choice that the player has not made yet shows what it
// would change.
namespace Orvane2 {

// Points, by the id of the stat.
struct StatChanges : Core::OrderedMap<int, double> {
    bool AreLimits = false;  // of a training: the most that it can add, in percent
};

struct StatValue {
    const SharedModel::CharacterStatDesign* Design = nullptr;
    double Points = 0, StartPoints = 0;  // now, and those of the crew member's kind
    double Value = 0;                    // in the stat's own measure
    double Change = 0;                   // that the choice would bring, in points
    int Training = 0;                    // what training adds, in percent
    bool IsLimit = false;                // as that of StatChanges

    static constexpr double FullPoints = 12;  // fill a rose and a colour
    float Part() const { return static_cast<float>(Points / FullPoints); }
};
// Of all stats of a group, in the order of their table.
std::vector<StatValue> StatValuesOf(const SharedModel::Character& character, SharedModel::StatusType group,
                                    const StatChanges& changes);

struct IStatView {
    virtual ~IStatView() = default;
    virtual void ShowStats(const SharedModel::Character& character, const StatChanges& changes) = 0;
};

// ---- As a rose ----

// One corner. A tap tells more about it.
class CharacterStatusGraphLabel : public Engine::Component {
public:
    Engine::Handle<Engine::Label> labelValue, labelName, labelBonus;
    void Show(const StatValue& stat);
    void OnClick();
    COMPONENT

private:
    const SharedModel::CharacterStatDesign* _design = nullptr;
};

class CharacterStatusGraph : public Engine::Component, public IStatView {
public:
    SharedModel::StatusType statType = SharedModel::StatusType::CORE;
    std::vector<Engine::Handle<Engine::PolygonGraphic>> rings;
    Engine::Handle<Engine::PolygonGraphic> statusCurrentValuePolygon, statusStartValuePolygon;
    Engine::TemplateLink labelTemplate, statPointTemplate;
    Engine::Handle<Engine::Object> labelContainer, statPointContainer;
    float labelSpacing = 12;

    void ShowStats(const SharedModel::Character& character, const StatChanges& changes) override;
    void OnRectangleChanged() override { PlaceAll(); }
    COMPONENT

private:
    void PlaceAll();
};

// ---- As rows ----

class CharacterStatusCell : public TenvoEngine::GenericBasicDataDrivenCellController<StatValue> {
public:
    Engine::Handle<Engine::Image> iconImage;
    Engine::Handle<Engine::Label> titleText, pointText, bonusStatValue;
    Engine::Color maxStatValueTextColor, defaultStatValueTextColor;  // with full points, and below
    COMPONENT

protected:
    void UpdateUi(const StatValue& stat, int index) override;
};

class CharacterStatusCellController : public TenvoEngine::GenericBasicDataDrivenController<StatValue>,
                                      public IStatView {
public:
    SharedModel::StatusType statusCellControllerType = SharedModel::StatusType::CORE;
    void ShowStats(const SharedModel::Character& character, const StatChanges& changes) override;
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

// ---- More about one of them ----

class StatDetailsBonusSourceCell
    : public TenvoEngine::GenericBasicDataDrivenCellController<SharedModel::StatDetailsCellData> {
public:
    Engine::Handle<Engine::Image> statBonusIcon;
    Engine::Handle<Engine::Label> sourceNameLabel, sourceBonusValueLabel;
    static std::string FormatStatValue(const SharedModel::StatDetailsCellData& source);
    COMPONENT

protected:
    void UpdateUi(const SharedModel::StatDetailsCellData& source, int index) override;
};

class StatDetailsBonusSourceCellController
    : public TenvoEngine::GenericBasicDataDrivenController<SharedModel::StatDetailsCellData> {
public:
    COMPONENT
};

// What a stat does, how good somebody is at it, and since when.
class StatDetailsPopUp : public PopUpUiAbstract {
public:
    static constexpr const char* TemplatePath = "StatDetailsPopUp";

    Engine::Handle<Engine::Image> statIcon;
    Engine::Handle<Engine::Label> statNameLabel, statValueLabel, statUsageDescription, statPointsDescription;
    Engine::Handle<StatDetailsBonusSourceCellController> statDetailsBonusCellController;
    void AssignStat(const SharedModel::Character& character, const SharedModel::CharacterStatDesign& stat);
    void AssignFollowTransform(Engine::Object& element) { _followed = &element; }  // which may scroll
    void LateUpdate() override;
    COMPONENT

private:
    Engine::Handle<Engine::Object> _followed;
};

// ---- All together ----

// Shows its crew member in every rose and every list below it. The player chooses which of the two to see, for all
// screens and for good.
class StatsScreen : public Engine::Component {
public:
    enum { ShowList, HideList };  // the states of its looks

    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> listStateUIController, viewSwitch;
    Engine::Handle<PopUpUiController> popUps;  // without one, taps tell nothing

    void UpdateCharacterStatus(std::shared_ptr<SharedModel::Character> character, StatChanges changes = {});
    void ScrollStatListToStatType(SharedModel::StatusType group);  // where it is among the rows
    void SetListViewMode(int state);
    void ShowStatDetailsPopup(const SharedModel::CharacterStatDesign& stat, Engine::Object& element);
    void OnEnable() override;
    COMPONENT

private:
    std::shared_ptr<SharedModel::Character> _character;
};

}  // namespace Orvane2
