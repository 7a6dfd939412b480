#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(SituationType, None = 0, Environmental = 1, User = 2)
ENUM(ChangeType, None = 0, AddCrew = 1, AddLoot = 2, AddEXP = 3, AddLootBonusGas = 4, AddLootBonusMineral = 5,
     AddLeagueBonusGas = 6)
ENUM(TriggerType, None = 0, PvP = 1, ScanShip = 2, CollectResources = 3)

// An event that changes for a while what the player gets.
struct SituationDesign : DesignBaseModel<SituationDesign> {
    Text SituationName = "";
    Text SituationDescription = "";
    SharedModel::SituationType SituationType = SharedModel::SituationType::None;
    int Flags = 0;
    SharedModel::ChangeType ChangeType = SharedModel::ChangeType::None;
    Text ChangeArgumentString = "";
    Text RequirementString = "";
    DateTime FromDate = Core::Clock::RecordTime();
    DateTime EndDate = Core::Clock::RecordTime();
    int DailyOccurrenceLimit = 0;
    SharedModel::TriggerType TriggerType = SharedModel::TriggerType::None;
    int Chance = 0;
    // The server's texts in other languages.
    Text SituationNameZH = "", SituationNameRU = "", SituationNameFR = "", SituationNameDE = "", SituationNameES = "",
         SituationNameJA = "", SituationNameKO = "", SituationNameZHhant = "", SituationNameTR = "",
         SituationNameAR = "", SituationNameVI = "";
    Text SituationDescriptionZH = "", SituationDescriptionRU = "", SituationDescriptionFR = "",
         SituationDescriptionDE = "", SituationDescriptionES = "", SituationDescriptionJA = "",
         SituationDescriptionKO = "", SituationDescriptionZHhant = "", SituationDescriptionTR = "",
         SituationDescriptionAR = "", SituationDescriptionVI = "";
    RECORD
};

}  // namespace SharedModel
