#include "Orvane2/Widgets/AttributeUIController.h"

#include <cmath>

#include "Core/Format.h"
#include "Core/Numbers.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"

namespace Orvane2 {

using SharedModel::AttributeModel, SharedModel::NumberHelper;
using TenvoEngine::AttributeMenuItem;

DESCRIBE_COMPONENT(AttributeUIController, Engine::Component)
    MEMBERS(roomAttributePref)
END

AttributeMenuItem& AttributeUIController::CreateNewAttributeMenuItem(const AttributeModel& row,
                                                                     const std::string& text) {
    AttributeMenuItem& item = roomAttributePref->Instantiate<AttributeMenuItem>(&Object());
    item.titleText->SetText(row.title);
    item.barText->SetText(text);
    item.centerText->SetText(text);
    item.SetActiveBar(row.CanHasBar());
    item.SetTextOnly(!row.CanHasBar());
    item.SetCurrentBarProgress(row.rateValue);
    return item;
}

// "+3%", in the colour of differences; nothing where they are alike, or where one of them has no value.
static std::string Difference(const AttributeModel& row, const AttributeModel& other) {
    const bool isRate = row.useManufactureRate;
    if (!row.value || !other.value) return "";
    const double difference = isRate ? other.manufactureRate - row.manufactureRate : *other.value - *row.value;
    if (difference == 0) return "";
    const std::string unit = isRate ? "/" + SharedModel::Translate("hr") : row.valueMeasurement.Value();
    const double size = Core::RoundDouble(std::abs(difference), 2);  // 7.8 - 4.8 is a hair less than 3
    const std::string text = row.isTimeValue
                                 ? Core::FormatText("{0:0.##}", difference)
                                 : (difference > 0 ? "+" : "-") + NumberHelper::ToFormattedString(size, true);
    constexpr int DifferencePreset = 13;
    return ColorHelper::ColorUiString(text + unit, DifferencePreset);
}

void AttributeUIController::AddAttributeG0(const AttributeModel& row) {
    if (row.HasValue()) CreateNewAttributeMenuItem(row, row.stringValue.Value());
}

void AttributeUIController::AddComparisonAttributeG0(const AttributeModel& row, const AttributeModel& other) {
    if (!row.HasValue()) return;
    // Without a bar only rates are compared.
    const std::string difference = row.CanHasBar() || row.useManufactureRate ? Difference(row, other) : "";
    AttributeMenuItem& item = CreateNewAttributeMenuItem(
        row, difference.empty() ? row.stringValue.Value() : row.stringValue.Value() + " " + difference);
    if (other.HasValue() && other.stringValue != row.stringValue) item.SetCurrentUpgradeBarProgress(other.rateValue);
}

void AttributeUIController::AddOnlyDifferentG0(const AttributeModel& row, const AttributeModel& other) {
    const std::string difference = Difference(row, other);
    if (difference.empty() || (!row.HasValue() && !row.useManufactureRate)) return;
    CreateNewAttributeMenuItem(row, difference).SetCurrentUpgradeBarProgress(other.rateValue);
}

}  // namespace Orvane2
