#pragma once
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"

namespace SharedModel {

// Someone whom no player commands.
struct NpcDesign : DesignBaseModel<NpcDesign> {
    Text Name = "";
    SharedModel::CharacterLookJson CharacterLookJson;
    SharedModel::SkeletonType SkeletonType = SharedModel::SkeletonType::Human;
    Text BonjourText;
    Text Dialog;
    RECORD
};

}  // namespace SharedModel
