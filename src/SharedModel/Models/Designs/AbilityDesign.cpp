#include "SharedModel/Models/Designs/AbilityDesign.h"

namespace SharedModel {

DESCRIBE(AbilityDesign, DesignRecord)
    MEMBERS(Name, Description, Argument, Key, IconAssetId)
END

AbilityKey AbilityDesign::Power() const {
    const Core::EnumType::Entry* const known = TypeOf(AbilityKey()).Find(Key.Value());
    return known ? static_cast<AbilityKey>(known->Value) : AbilityKey::NONE;
}

bool AbilityDesign::IsForBoarders() const {
    using enum AbilityKey;
    const AbilityKey power = Power();
    return power == SYSTEM_HACK || power == ULTRA_DISMANTLE || power == ARSON || power == BLAZE_WALK;
}

bool AbilityDesign::WorksAnywhere() const {
    using enum AbilityKey;
    const AbilityKey power = Power();
    return power == FIRST_AID || power == PHASE_SHIFT || power == BLOODLUST || power == TELEPORT || power == BLAZE_WALK;
}

}  // namespace SharedModel
