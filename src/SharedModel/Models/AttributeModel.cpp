#include "SharedModel/Models/AttributeModel.h"

#include "Core/Errors.h"
#include "Core/Format.h"
#include "SharedModel/DesignManagers/ItemManager.h"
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
static const ItemDesign& TopOf(const ItemDesign& item) {
    return OrBlank(ItemManager::GetTopLevelItemDesign(item.RootItemDesignId));
}

static void Fill(AttributeModel& row, std::string_view title, double value, double maximum, std::string_view format,
                 double unit = 1) {
    row.title = Translate(title);
    row.value = value;
    row.maxValue = maximum;
    row.stringValue = Core::FormatText(format, value / unit, maximum / unit, Translate("secondsSymbol"));
    row.rateValue = row.CanHasBar() ? static_cast<float>(value) / static_cast<float>(maximum) : 0;
}

static constexpr std::string_view twoDigits = "{0:0.00}/{1:0.00}", plain = "{0}/{1}", seconds = "{0}{2}/{1}{2}",
                                  shortSeconds = "{0:0.0#}{2}/{1:0.0#}{2}", valueOnly = "{0}";

static void FillMissileRow(AttributeModel& row, AmmoStatEnum stat, const ItemDesign& item) {
    const ItemDesign& top = TopOf(item);
    const MissileDesign &missile = MissileOf(item), &best = MissileOf(top);
    const auto compare = [&](std::string_view title, auto member, std::string_view format = twoDigits,
                             double unit = 1) { Fill(row, title, missile.*member, best.*member, format, unit); };
    const int root = item.RootItemDesignId;
    const bool isCraft = item.ItemType == ItemType::Craft;
    switch (stat) {
        case AmmoStatEnum::PhysicalDamage:
            return Fill(row, "Sys.Damage", missile.PhysicalDamage,
                        isCraft ? ItemManager::GetHighestCraftSystemDamageByRootItemDesignId(root)
                                : ItemManager::GetHighestMissileSystemDamageByRootItemDesignId(root),
                        twoDigits);
        case AmmoStatEnum::CharacterDamage:
            return Fill(row, "Physical Damage", missile.PhysicalDamage,
                        isCraft ? ItemManager::GetHighestCraftCharacterDamageByRootItemDesignId(root)
                                : ItemManager::GetHighestMissileCharacterDamageByRootItemDesignId(root),
                        twoDigits);
        case AmmoStatEnum::DirectSystemDamage: return compare("AP Damage", &MissileDesign::PhysicalDamage);
        case AmmoStatEnum::HullDamage: return compare("Hull Damage", &MissileDesign::HullDamage);
        case AmmoStatEnum::HullPercentageDamage:
            return compare("Hull Damage (%)", &MissileDesign::HullPercentageDamage);
        case AmmoStatEnum::ShieldDamage: return compare("Shield Damage", &MissileDesign::ShieldDamage);
        case AmmoStatEnum::EmpDamage: return compare("EMP Damage", &MissileDesign::EMPDamage);
        case AmmoStatEnum::FreezeDamage: return compare("Freeze Damage", &MissileDesign::FreezeDamage);
        case AmmoStatEnum::FireDamage: return compare("Fire Damage", &MissileDesign::FireDamage);
        case AmmoStatEnum::BioDamage: return compare("BIO Damage", &MissileDesign::BiologicalDamage);
        case AmmoStatEnum::BuildTime: return Fill(row, "Build Time", item.BuildTime, top.BuildTime, seconds);
        case AmmoStatEnum::BreachChance: return compare("Breach:", &MissileDesign::BreachChance);
        case AmmoStatEnum::ExplosionRadius: return compare("AoE", &MissileDesign::ExplosionRadius, plain);
        case AmmoStatEnum::Speed: return compare("Speed", &MissileDesign::Speed, plain);
        case AmmoStatEnum::Volley: return compare("Volley", &MissileDesign::Volley);
        case AmmoStatEnum::VolleyDelay:
            return compare("Volley Delay", &MissileDesign::VolleyDelay, shortSeconds, Battle::FramesPerSecond);
        case AmmoStatEnum::Hp: return Fill(row, "Hp", 0, 0, valueOnly);
        case AmmoStatEnum::Reload: return Fill(row, "Reload", 0, 0, valueOnly);
    }
    throw Core::ArgumentError("statType");
}

static void FillCraftRow(AttributeModel& row, AmmoStatEnum stat, const ItemDesign& item) {
    const CraftDesign &craft = OrBlank(item.CraftDesign()), &best = OrBlank(TopOf(item).CraftDesign());
    const auto compare = [&](std::string_view title, auto member, std::string_view format, double unit = 1) {
        Fill(row, title, craft.*member, best.*member, format, unit);
    };
    switch (stat) {
        case AmmoStatEnum::Speed: return compare("Flight Speed", &CraftDesign::FlightSpeed, valueOnly);
        case AmmoStatEnum::Volley: return compare("Volley", &CraftDesign::Volley, twoDigits);
        case AmmoStatEnum::VolleyDelay:
            return compare("Volley Delay", &CraftDesign::VolleyDelay, shortSeconds, Battle::FramesPerSecond);
        case AmmoStatEnum::Hp: return compare("HP", &CraftDesign::Hp, plain);
        case AmmoStatEnum::Reload:
            return compare("Weapon Reload", &CraftDesign::Reload, shortSeconds, Battle::FramesPerSecond);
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
        if (stat == AmmoStatEnum::DirectSystemDamage) continue;  // nothing passes what defends a room
        const bool ofCraft = item.ItemType == ItemType::Craft && stat >= AmmoStatEnum::Speed;
        rows.Add(stat, ofCraft ? AttributeModel(CraftAttributeModel(stat, item)) : MissileAttributeModel(stat, item));
    }
    return rows;
}

}  // namespace SharedModel
