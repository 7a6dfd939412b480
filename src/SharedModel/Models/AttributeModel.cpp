#include "SharedModel/Models/AttributeModel.h"

#include <algorithm>
#include <functional>

#include "Core/Errors.h"
#include "Core/Format.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/ItemTypes.h"

namespace SharedModel {

// An item without such a design shows nothing but zeros.
static const MissileDesign& MissileOf(const ItemDesign& item) {
    return OrBlank(item.ItemType == ItemType::Craft ? item.CraftMissileDesign() : item.MissileDesign());
}

// The bar fills beside the best that the same rooms can fire.
template <class ValueOf>
static void Fill(AttributeModel& row, std::string_view title, const ItemDesign& item, ValueOf valueOf,
                 std::string_view format = "{0:0.##}", double unit = 1) {
    double best = 0;
    for (const ItemDesign* const other : ItemDesign::AllDesignsList())
        if (other->ItemType == item.ItemType && other->Rank == item.Rank)
            best = std::max(best, static_cast<double>(valueOf(*other)));
    const double value = valueOf(item);
    row.title = Translate(title);
    row.value = value;
    row.maxValue = best;
    row.stringValue = Core::FormatText(format, value / unit, Translate("secondsSymbol"));
    row.rateValue = row.CanHasBar() ? static_cast<float>(value / best) : 0;
}

static constexpr std::string_view seconds = "{0:0.##}{1}";

static void FillMissileRow(AttributeModel& row, AmmoStatEnum stat, const ItemDesign& item) {
    const auto fill = [&](std::string_view title, auto member, auto... style) {
        Fill(row, title, item, [member](const ItemDesign& other) { return MissileOf(other).*member; }, style...);
    };
    switch (stat) {
        case AmmoStatEnum::PhysicalDamage: return fill("Damage", &MissileDesign::PhysicalDamage);
        case AmmoStatEnum::CharacterDamage: return fill("Physical Damage", &MissileDesign::PhysicalDamage);
        case AmmoStatEnum::DirectSystemDamage: return fill("AP Damage", &MissileDesign::PhysicalDamage);
        case AmmoStatEnum::HullDamage: return fill("Hull Damage", &MissileDesign::HullDamage);
        case AmmoStatEnum::HullPercentageDamage: return fill("Hull Damage (%)", &MissileDesign::HullPercentageDamage);
        case AmmoStatEnum::ShieldDamage: return fill("Shield Damage", &MissileDesign::ShieldDamage);
        case AmmoStatEnum::EmpDamage: return fill("EMP Damage", &MissileDesign::EMPDamage);
        case AmmoStatEnum::FreezeDamage: return fill("Freeze Damage", &MissileDesign::FreezeDamage);
        case AmmoStatEnum::FireDamage: return fill("Fire Damage", &MissileDesign::FireDamage);
        case AmmoStatEnum::BioDamage: return fill("BIO Damage", &MissileDesign::BiologicalDamage);
        case AmmoStatEnum::BuildTime:
            return Fill(row, "Build Time", item, std::mem_fn(&ItemDesign::BuildTime), seconds);
        case AmmoStatEnum::BreachChance: return fill("Breach:", &MissileDesign::BreachChance);
        case AmmoStatEnum::ExplosionRadius: return fill("AoE", &MissileDesign::ExplosionRadius);
        case AmmoStatEnum::Speed: return fill("Speed", &MissileDesign::Speed);
        case AmmoStatEnum::Volley: return fill("Volley", &MissileDesign::Volley);
        case AmmoStatEnum::VolleyDelay:
            return fill("Volley Delay", &MissileDesign::VolleyDelay, seconds, Battle::FramesPerSecond);
        case AmmoStatEnum::Hp: return Fill(row, "Hp", item, [](const ItemDesign&) { return 0; });
        case AmmoStatEnum::Reload: return Fill(row, "Reload", item, [](const ItemDesign&) { return 0; });
    }
    throw Core::ArgumentError("statType");
}

static void FillCraftRow(AttributeModel& row, AmmoStatEnum stat, const ItemDesign& item) {
    const auto fill = [&](std::string_view title, auto member, auto... style) {
        Fill(
            row, title, item, [member](const ItemDesign& other) { return OrBlank(other.CraftDesign()).*member; },
            style...);
    };
    switch (stat) {
        case AmmoStatEnum::Speed: return fill("Flight Speed", &CraftDesign::FlightSpeed);
        case AmmoStatEnum::Volley: return fill("Volley", &CraftDesign::Volley);
        case AmmoStatEnum::VolleyDelay:
            return fill("Volley Delay", &CraftDesign::VolleyDelay, seconds, Battle::FramesPerSecond);
        case AmmoStatEnum::Hp: return fill("HP", &CraftDesign::Hp);
        case AmmoStatEnum::Reload: return fill("Weapon Reload", &CraftDesign::Reload, seconds, Battle::FramesPerSecond);
        default: throw Core::ArgumentError("statType");
    }
}

MissileAttributeModel::MissileAttributeModel(AmmoStatEnum stat, const ItemDesign& item) {
    FillMissileRow(*this, stat, item);
}
CraftAttributeModel::CraftAttributeModel(AmmoStatEnum stat, const ItemDesign& item) { FillCraftRow(*this, stat, item); }

OrderedMap<AmmoStatEnum, AttributeModel> AmmoAttributeModels(const ItemDesign& item) {
    OrderedMap<AmmoStatEnum, AttributeModel> rows;
    for (AmmoStatEnum stat : Core::EnumValues<AmmoStatEnum>()) {
        // One damage strikes rooms, armoured or not, and people.
        if (stat == AmmoStatEnum::DirectSystemDamage || stat == AmmoStatEnum::CharacterDamage) continue;
        const bool ofCraft = item.ItemType == ItemType::Craft && stat >= AmmoStatEnum::Speed;
        rows.Add(stat, ofCraft ? AttributeModel(CraftAttributeModel(stat, item)) : MissileAttributeModel(stat, item));
    }
    return rows;
}

}  // namespace SharedModel
