#include "Orvane2/Rooms/RoomAttributes.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "Core/Format.h"
#include "Orvane2/Helpers/EnumExtensions.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"

namespace Orvane2 {

using namespace SharedModel;

enum class Better { More, Less };

static void FillBar(AttributeModel& row, Better better = Better::More) {
    if (!row.CanHasBar() || !row.HasValue()) return;
    const auto value = static_cast<float>(*row.value), best = static_cast<float>(*row.maxValue);
    row.rateValue = better == Better::More ? value / best : best / value;
}

static std::string Short(double number) { return NumberHelper::ToFormattedString(number, true); }

// ---- The room itself ----

static AttributeModel InfoStat(RoomInfoStat stat, const RoomDesign& design) {
    const RoomDesign& best = *design.CurrentMaxLevelRoomDesign();
    using Type = SharedModel::RoomType;
    AttributeModel row;
    const auto fill = [&](std::string title, auto member) {
        row.title = std::move(title), row.value = design.*member, row.maxValue = best.*member;
        row.stringValue = Short(design.*member);
    };
    const auto fillTime = [&](std::string_view title, int RoomDesign::* time, float unit = 1) {
        fill(Translate(title), time);
        *row.value /= unit, *row.maxValue /= unit;
        row.valueMeasurement = Translate("secondsSymbol");
        row.stringValue = Core::FormatText("{0:0.##}{1}", *row.value, row.valueMeasurement.Value());
    };
    const auto addPercent = [&] {
        if (design.RoomType != Type::Mineral && design.RoomType != Type::Gas) return;
        row.valueMeasurement = Translate("%");
        row.stringValue = row.stringValue.Value() + row.valueMeasurement.Value();
    };
    switch (stat) {
        case RoomInfoStat::Defence:
            fill(Translate(design.RoomType == Type::Wall ? "Armor" : "Defense"), &RoomDesign::DefaultDefenceBonus);
            break;
        case RoomInfoStat::UnitPrice: fill(Translate("Unit Price"), &RoomDesign::RefillUnitCost); break;
        case RoomInfoStat::Capacity: fill(design.GetCapacityTitleText(), &RoomDesign::Capacity), addPercent(); break;
        case RoomInfoStat::Range: fill(Translate("Range"), &RoomDesign::Range), addPercent(); break;
        case RoomInfoStat::ManCapacity: fill(design.GetManCapacityTitleText(), &RoomDesign::ManufactureCapacity); break;
        case RoomInfoStat::ManRate: {
            fill(design.ManufactureType == ItemType::None ? design.GetManRateTitleText()
                                                          : Translate(Core::EnumName(design.ManufactureType)),
                 &RoomDesign::ManufactureRate);
            row._forceHaveBar = false, row.useManufactureRate = true;
            const double rate = design.ManufactureRate * 3600;
            const bool isSlow = rate < 10;  // then a fraction is a good part of it
            row.manufactureRate = isSlow ? rate : std::ceil(static_cast<float>(rate));
            const bool isRecycling = design.RoomType == Type::Recycling;
            const std::string hourly = isSlow        ? Core::FormatText("{0:0.#}", rate)
                                       : isRecycling ? Short(row.manufactureRate)
                                                     : fmt::format("{:.0f}", row.manufactureRate);
            row.stringValue = isRecycling ? hourly : hourly + "/" + Translate("hr");
            break;
        }
        case RoomInfoStat::PowerOutput: fill(Translate("Power Output"), &RoomDesign::MaxPowerGenerated); break;
        case RoomInfoStat::MaxPower: fill(Translate("Max Power"), &RoomDesign::MaxSystemPower); break;
        case RoomInfoStat::ReloadTime:
            if (design.RoomType == Type::Hyperspace) fillTime("Escape Time", &RoomDesign::ReloadTime);
            else fillTime("Reload Time", &RoomDesign::ReloadTime, Battle::FramesPerSecond);
            row.isTimeValue = true;
            break;
        case RoomInfoStat::CooldownTime: fillTime("Cooldown", &RoomDesign::CooldownTime); break;
        case RoomInfoStat::EnhancementType:
            row.title = Translate("Support Stat");
            row.value = design.EnhancementType != EnhancementType::None;
            row.stringValue = ToShortString(design.EnhancementType);
            break;
    }
    const bool isTime = stat == RoomInfoStat::ReloadTime || stat == RoomInfoStat::CooldownTime;
    FillBar(row, isTime ? Better::Less : Better::More);
    return row;
}

// ---- What it fires ----

namespace {
struct WeaponStat {
    enum Text { Number, Seconds, Frames };
    const char* Title;
    std::optional<double> (*ValueOf)(const MissileDesign& missile);
    Text Text = Number;
};
}  // namespace

template <auto Member>
static std::optional<double> ValueOf(const MissileDesign& missile) {
    return missile.*Member;
}

// In the order of RoomWeaponStat.
static constexpr WeaponStat weaponStats[] = {
    {"Hull Dmg", ValueOf<&MissileDesign::HullDamage>},
    {"Phy Dmg", ValueOf<&MissileDesign::PhysicalDamage>},
    {"Shield Dmg", ValueOf<&MissileDesign::ShieldDamage>},
    {"AP Dmg", ValueOf<&MissileDesign::PhysicalDamage>},
    {"Hull % Dmg", ValueOf<&MissileDesign::HullPercentageDamage>},
    {"Volley", ValueOf<&MissileDesign::Volley>},
    {"V. Delay", ValueOf<&MissileDesign::VolleyDelay>, WeaponStat::Frames},
    {"EMP", ValueOf<&MissileDesign::EMPDamage>, WeaponStat::Seconds},
    {"Incendiary", ValueOf<&MissileDesign::FireDamage>},
    {"Stun", ValueOf<&MissileDesign::FreezeDamage>},
    {"Breach Chance", ValueOf<&MissileDesign::BreachChance>},
    {"AOE Dmg", ValueOf<&MissileDesign::ExplosionRadius>},
    {"Speed", ValueOf<&MissileDesign::Speed>},
};

static AttributeModel WeaponStatOf(RoomWeaponStat stat, const RoomDesign& design) {
    const MissileDesign *const missile = design.MissileDesign(), *const best = design.CurrentMaxLevelRoomDesign()
                                                                                   ->MissileDesign();
    const WeaponStat& kind = weaponStats[static_cast<size_t>(stat)];
    const bool isFlak = stat == RoomWeaponStat::PhysicalDamage && design.RoomType == RoomType::AntiCraft;
    AttributeModel row;
    row.title = Translate(isFlak ? "Craft Dmg" : kind.Title);
    row.value = missile ? kind.ValueOf(*missile) : std::nullopt;
    row.maxValue = best ? kind.ValueOf(*best) : std::nullopt;
    if (kind.Text == WeaponStat::Frames)
        for (std::optional<double>* const frames : {&row.value, &row.maxValue})
            if (*frames) **frames /= Battle::FramesPerSecond;
    const bool isTime = kind.Text != WeaponStat::Number;
    if (isTime) row.valueMeasurement = Translate("secondsSymbol");
    if (row.value)
        row.stringValue =
            Core::FormatText(isTime ? "{0:0.#}{1}" : "{0:0.##}{1}", *row.value, row.valueMeasurement.Value());
    FillBar(row, stat == RoomWeaponStat::VolleyDelay ? Better::Less : Better::More);
    return row;
}

template <class Stat>
static std::vector<AttributeModel> Rows(AttributeModel (*rowOf)(Stat, const RoomDesign&), const RoomDesign& design) {
    std::vector<AttributeModel> rows;
    for (const Stat stat : Core::EnumValues<Stat>()) rows.push_back(rowOf(stat, design));
    return rows;
}
std::vector<AttributeModel> RoomInfoStats(const RoomDesign& design) { return Rows(InfoStat, design); }
std::vector<AttributeModel> RoomWeaponStats(const RoomDesign& design) { return Rows(WeaponStatOf, design); }

bool HasAmmoInfo(const RoomDesign& design) {
    return std::ranges::any_of(RoomWeaponStats(design), &AttributeModel::HasValue);
}

}  // namespace Orvane2
