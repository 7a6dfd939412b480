#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(SeasonType, None = 0)

// One season of the game.
struct SeasonDesign : DesignBaseModel<SeasonDesign> {
    Text SeasonName = "";
    Text SeasonDescription = "";
    SharedModel::SeasonType SeasonType = SharedModel::SeasonType::None;
    Text RequirementString = "";
    DateTime FromDate = Core::Clock::RecordTime();
    DateTime EndDate = Core::Clock::RecordTime();
    Text Metadata = "";
    Text Subtitle = "";
    Text PrologueDescription = "";
    Text RewardString = "";

    // Takes over what identifies the season, without telling anyone.
    void MapFrom(const SeasonDesign& seasonDesign);
    RECORD
};

}  // namespace SharedModel
