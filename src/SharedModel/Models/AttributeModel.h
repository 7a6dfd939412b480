#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct ItemDesign;

// A row of the stat lists: a title, a value of a maximum, and how much of a bar it fills.
struct AttributeModel {
    Text title;
    std::optional<double> value = 0;
    Text stringValue;
    Text stringCurrentAndMaxValue;
    std::optional<double> maxValue = 0;
    float rateValue = 0;
    bool useManufactureRate = false;
    double manufactureRate = 0;  // by the hour
    Text valueMeasurement;
    bool isTimeValue = false;
    bool _forceHaveBar = true;

    bool HasValue() const { return value && *value > 0; }
    bool CanHasBar() const { return value && maxValue && *maxValue > 0 && _forceHaveBar; }
};

ENUM(AmmoStatEnum, PhysicalDamage = 0, DirectSystemDamage = 1, HullDamage = 2, HullPercentageDamage = 3,
     CharacterDamage = 4, ShieldDamage = 5, EmpDamage = 6, FreezeDamage = 7, FireDamage = 8, BioDamage = 9,
     BuildTime = 10, BreachChance = 11, ExplosionRadius = 12, Speed = 13, Volley = 14, VolleyDelay = 15, Hp = 16,
     Reload = 17)

// A stat of a missile, of other ammunition or of a craft's weapon, beside that of the best item of its chain.
struct MissileAttributeModel : AttributeModel {
    MissileAttributeModel(AmmoStatEnum stat, const ItemDesign& item);
};

// A stat of the craft itself: Speed, Volley, VolleyDelay, Hp or Reload.
struct CraftAttributeModel : AttributeModel {
    CraftAttributeModel(AmmoStatEnum stat, const ItemDesign& item);
};

// One row for each figure of an item, in the order of the stats.
OrderedMap<AmmoStatEnum, AttributeModel> AmmoAttributeModels(const ItemDesign& item);

}  // namespace SharedModel
