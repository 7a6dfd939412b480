#include "Orvane2/Crew/ProfileStats.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Engine/Canvas/Sides.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using Engine::Color, Engine::Vector2;
using SharedModel::Character, SharedModel::CharacterStatDesign, SharedModel::StatDetailsCellData;

DESCRIBE_COMPONENT(CharacterStatusGraphLabel, Engine::Component)
    MEMBERS(labelValue, labelName, labelBonus)
    ACTION(OnClick)
END

DESCRIBE_COMPONENT(CharacterStatusGraph, Engine::Component)
    MEMBERS(statType, rings, statusCurrentValuePolygon, statusStartValuePolygon, labelTemplate, statPointTemplate,
            labelContainer, statPointContainer, labelSpacing)
END

DESCRIBE_COMPONENT(CharacterStatusCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(iconImage, titleText, pointText, bonusStatValue, maxStatValueTextColor, defaultStatValueTextColor)
END

DESCRIBE_COMPONENT(CharacterStatusCellController, TenvoEngine::BasicDataDrivenPanel)
    MEMBERS(statusCellControllerType)
END

DESCRIBE_COMPONENT(StatDetailsBonusSourceCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(statBonusIcon, sourceNameLabel, sourceBonusValueLabel)
END

DESCRIBE_COMPONENT(StatDetailsBonusSourceCellController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(StatDetailsPopUp, PopUpUiAbstract)
    MEMBERS(statIcon, statNameLabel, statValueLabel, statUsageDescription, statPointsDescription,
            statDetailsBonusCellController)
END

DESCRIBE_COMPONENT(StatsScreen, Engine::Component)
    MEMBERS(listStateUIController, viewSwitch, popUps)
    ACTION(SetListViewMode)
END

static std::string NumberText(double value) { return Core::FormatNumber(Core::RoundDouble(value, 1), "0.#"); }
// Nothing for no change, and never "+0".
static std::string ChangeText(double change) {
    if (change == 0) return "";
    const int digits = std::abs(change) < 0.1 ? 2 : 1;
    return (change > 0 ? "+" : "") + Core::FormatNumber(Core::RoundDouble(change, digits), "0.##");
}

static std::string LimitText(double most) { return most == 0 ? "" : "≤" + Core::FormatNumber(most, "0.##") + "%"; }

static Color ColorOf(const StatValue& stat) { return ConfigAsset<ColorConfig>().StatPointColor(stat.Part()); }

// In the stat's own measure. What training adds stands beside it.
static double ValueOf(double points, const CharacterStatDesign& stat) {
    return std::clamp<double>(points * stat.ValuePerPoint, stat.MinimumRange, stat.MaximumRange);
}

// With what training adds, as the crew member has it in battle.
static double FullValueOf(const SharedModel::CharacterStatus& status, const CharacterStatDesign& stat) {
    using enum SharedModel::CharacterStatType;
    const SharedModel::CharacterStatType type = stat.ToCharacterStatType();
    if (type < DAMAGE || type > SCIENCE) return 0;
    return status.CalculateStatValue(type) * (stat.RangeType == SharedModel::RangeType::PERCENTAGE ? 100 : 1);
}

// What training brought is not to be taken for a part of the choice.
std::vector<StatValue> StatValuesOf(const Character& character, SharedModel::StatusType group,
                                    const StatChanges& changes) {
    const SharedModel::CharacterStatus status = character.CalculateCharacterStatus(character.Ship().get());
    std::vector<StatValue> values;
    for (const CharacterStatDesign* const stat : CharacterStatDesign::AllDesignsList()) {
        if (stat->StatusType != group) continue;
        const double points = SharedModel::CharacterStatusHelper::GetCharacterStatPoint(status, *stat);
        values.push_back({stat, points,
                          static_cast<double>(SharedModel::CharacterDesign::GetCharacterStatPoint(
                              character.Design(), stat->ToCharacterStatType())),
                          ValueOf(points, *stat), changes.Get(stat->Id),
                          changes.empty() ? character.GetCharacterImprovement(stat->Id) : 0, changes.AreLimits});
    }
    return values;
}

static void TellMore(const CharacterStatDesign* stat, Engine::Object& element) {
    if (auto* const screen = element.GetInParents<StatsScreen>(); screen && stat)
        screen->ShowStatDetailsPopup(*stat, element);
}

// ---- As a rose ----

void CharacterStatusGraphLabel::Show(const StatValue& stat) {
    _design = stat.Design;
    labelName->SetText(_design->ShortName);
    labelValue->SetText(NumberText(stat.Points));
    labelValue->SetColor(ColorOf(stat));
    labelBonus->SetText(stat.IsLimit ? LimitText(stat.Change) : ChangeText(stat.Change));
    labelBonus->SetColor(*Color::Parse(stat.Change > 0 ? "Glass" : "Coral"));
    labelBonus->Object().SetActive(stat.Change != 0);
}

void CharacterStatusGraphLabel::OnClick() { TellMore(_design, Object()); }

// Somebody without any talent still has a small heart.
static float DistanceOf(double points) {
    constexpr double least = 0.3;
    return static_cast<float>(least + (1 - least) * std::clamp(points / StatValue::FullPoints, 0.0, 1.0));
}

void CharacterStatusGraph::ShowStats(const Character& character, const StatChanges& changes) {
    const std::vector<StatValue> stats = StatValuesOf(character, statType, changes);
    if (stats.size() < 3) return Object().SetActive(false);  // small screens hide some, too
    const auto child = [](Engine::Object& parent, const Engine::TemplateLink& made, size_t i) -> Engine::Object& {
        return i < parent.Children().size() ? *parent.Children()[i] : made->Instantiate(&parent);
    };
    std::vector<float> now, start;
    for (size_t i = 0; i < stats.size(); ++i) {
        now.push_back(DistanceOf(stats[i].Points)), start.push_back(DistanceOf(stats[i].StartPoints));
        child(*labelContainer, labelTemplate, i).Get<CharacterStatusGraphLabel>()->Show(stats[i]);
        child(*statPointContainer, statPointTemplate, i);
    }
    for (const auto& ring : rings) ring->SetDistances(std::vector(stats.size(), 1.0f));
    statusCurrentValuePolygon->SetDistances(std::move(now));
    statusStartValuePolygon->SetDistances(std::move(start));
    PlaceAll();
}

// Names stand outside, each on its own side.
void CharacterStatusGraph::PlaceAll() {
    if (!statusCurrentValuePolygon) return;
    const Engine::PolygonGraphic& shape = *statusCurrentValuePolygon;
    const Vector2 middle = shape.Object().Rectangle().Center();
    for (size_t i = 0; i < std::min(shape.Distances().size(), labelContainer->Children().size()); ++i) {
        const Vector2 edge = shape.CornerAt(i, 1) - middle;
        const float length = std::hypot(edge.x, edge.y);
        if (length <= 0) return;
        const Vector2 way = edge / length;
        const bool isBeside = std::abs(way.x) > 0.3f;
        Engine::Object& label = *labelContainer->Children()[i];
        label.SetPivot({isBeside ? (way.x > 0 ? 0 : 1) : 0.5f, isBeside ? 0.5f : (way.y > 0 ? 0 : 1)});
        label.SetPosition({edge + way * labelSpacing, 0});
        const bool beginsHere = way.x > 0 != Engine::IsMirrored(label);
        const auto alignment = !isBeside    ? Engine::ChildAlignment::MiddleCenter
                               : beginsHere ? Engine::ChildAlignment::MiddleLeft
                                            : Engine::ChildAlignment::MiddleRight;
        if (auto* const layout = label.Get<Engine::LayoutGroup>(); layout && layout->Alignment != alignment)
            layout->Alignment = alignment, layout->Refresh();
        statPointContainer->Children()[i]->SetPosition({shape.CornerAt(i, shape.Distances()[i]) - middle, 0});
    }
}

// ---- As rows ----

void CharacterStatusCell::UpdateUi(const StatValue& stat, int) {
    const CharacterStatDesign& design = *stat.Design;
    const std::string unit = design.RangeType == SharedModel::RangeType::PERCENTAGE ? "%" : "";
    LoadAsset(*iconImage, ConfigAsset<AssetConfig>().GetStatusSprite(design.ToCharacterStatType()));
    titleText->SetText(design.ShortName);
    pointText->SetText(NumberText(stat.Value) + unit);
    pointText->SetColor(stat.Points >= StatValue::FullPoints ? maxStatValueTextColor : defaultStatValueTextColor);
    const double change = stat.Change != 0 ? stat.Change * design.ValuePerPoint : stat.Training;
    bonusStatValue->SetText(stat.IsLimit  ? LimitText(stat.Change)
                            : change == 0 ? ""
                                          : ChangeText(change) + (stat.Change != 0 ? unit : "%"));
    bonusStatValue->SetColor(*Color::Parse(change > 0 ? "Glass" : "Coral"));
}

void CharacterStatusCellController::ShowStats(const Character& character, const StatChanges& changes) {
    UpdateData(StatValuesOf(character, statusCellControllerType, changes));
}

void CharacterStatusCellController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    TellMore(dynamic_cast<CharacterStatusCell&>(cell).Data().Design, cell.Object());
}

// ---- More about one of them ----

std::string StatDetailsBonusSourceCell::FormatStatValue(const StatDetailsCellData& source) {
    return fmt::format("{}{}{} {}", source.AdditionalBonus ? "+" : "", NumberText(source.BonusValue),
                       source.PointBonus ? "" : "%",
                       source.PointBonus ? SharedModel::Translate("Pt") : source.StatShortName);
}

void StatDetailsBonusSourceCell::UpdateUi(const StatDetailsCellData& source, int) {
    LoadAsset(*statBonusIcon, Asset::FindById(source.IconAssetId));
    sourceNameLabel->SetText(source.SourceName + ":");
    sourceBonusValueLabel->SetText(FormatStatValue(source));
}

void StatDetailsPopUp::AssignStat(const Character& character, const CharacterStatDesign& stat) {
    const SharedModel::CharacterStatus status = character.CalculateCharacterStatus(character.Ship().get());
    const double points = SharedModel::CharacterStatusHelper::GetCharacterStatPoint(status, stat);
    LoadAsset(*statIcon, ConfigAsset<AssetConfig>().GetStatusSprite(stat.ToCharacterStatType()));
    statNameLabel->SetText(stat.Name);
    statValueLabel->SetText(stat.GetShortDescription(ValueOf(points, stat)));
    statValueLabel->SetColor(
        ConfigAsset<ColorConfig>().StatPointColor(static_cast<float>(points / StatValue::FullPoints)));
    statUsageDescription->SetText(stat.GetLongDescription(FullValueOf(status, stat), character));
    statPointsDescription->SetText(
        Core::FormatText(SharedModel::Translate("{0} Points in total <color=#cccccc>({1} {2} per Point)</color>"),
                         NumberText(points), Core::FormatNumber(stat.ValuePerPoint, "0.##"), stat.ShortName));
    statDetailsBonusCellController->UpdateData(character.GetCharacterStatBonus(stat));
}

void StatDetailsPopUp::LateUpdate() {
    if (_followed) Object().SetWorldPosition(_followed->WorldPosition());
    PopUpUiAbstract::LateUpdate();
}

// ---- All together ----

static constexpr TenvoEngine::Stored<int> ListViewMode(TenvoEngine::SaveManager::Settings, "statsScreenListViewMode",
                                                       StatsScreen::HideList);

void StatsScreen::OnEnable() {
    for (const auto& look : {listStateUIController, viewSwitch})
        if (look) look->UpdateUIState(ListViewMode, true);
}

void StatsScreen::UpdateCharacterStatus(std::shared_ptr<Character> character, StatChanges changes) {
    _character = std::move(character);
    for (const auto& view : Object().GetAllInChildren<IStatView>(true)) view->ShowStats(*_character, changes);
}

void StatsScreen::ScrollStatListToStatType(SharedModel::StatusType group) {
    constexpr double duration = 0.3;
    for (const auto& rows : Object().GetAllInChildren<CharacterStatusCellController>()) {
        auto* const list = rows->Object().GetInParents<Engine::ScrollView>();
        if (rows->statusCellControllerType != group || !list) continue;
        const Engine::Object& section = *rows->Object().Parent();
        const float range = list->ContentSize().y - list->ViewSize().y;
        const float above = list->Content->Rectangle().Max().y -
                            list->Content->ToLocal(section.ToWorld({0, section.Rectangle().Max().y, 0})).y;
        if (range <= 0) return;
        Engine::Tween::Value(
            list->NormalizedPosition().y, 1 - std::min(above / range, 1.0f), duration,
            [list](float place) { list->SetNormalizedPosition({0, place}); }, &list->Object());
    }
}

void StatsScreen::SetListViewMode(int state) {
    if (popUps) popUps->CleanCurrentPopUpPanel();
    ListViewMode = state;
    OnEnable();
}

void StatsScreen::ShowStatDetailsPopup(const CharacterStatDesign& stat, Engine::Object& element) {
    if (!popUps || !_character) return;
    auto* const details =
        popUps->ShowPopUpOption<StatDetailsPopUp>(element.WorldPosition(), &element, PopUpPanelAnchor::Right, false);
    if (!details) return;
    details->AssignStat(*_character, stat);
    details->AssignFollowTransform(element);
}

}  // namespace Orvane2
