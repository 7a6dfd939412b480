#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// An announcement, current between its two dates, and again each time when it comes round.
struct NewsDesign : DesignBaseModel<NewsDesign> {
    Text Title = "";
    Text Description = "";
    int UserId = 0;  // the author
    DateTime UpdateDate = Core::Clock::RecordTime();
    Text TitleZH = "", TitleRU = "", TitleFR = "", TitleDE = "", TitleES = "", TitleJA = "", TitleKO = "",
         TitleZHhant = "", TitleTR = "", TitleAR = "", TitleVI = "", TitleIT = "", TitlePT = "";
    Text DescriptionZH = "", DescriptionRU = "", DescriptionFR = "", DescriptionDE = "", DescriptionES = "",
         DescriptionJA = "", DescriptionKO = "", DescriptionZHhant = "", DescriptionTR = "", DescriptionAR = "",
         DescriptionVI = "", DescriptionIT = "", DescriptionPT = "";
    Text Link = "";
    Text Woodcut;  // the drawing above it
    DateTime ExpiryDate = Core::Clock::RecordTime();
    DateTime FromDate = Core::Clock::RecordTime();
    int RepeatsAfterDays = 0;  // 0 for once

    // Neither of the two moments belongs to the time.
    bool IsCurrent() const;
    RECORD
};

}  // namespace SharedModel
