#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct ResearchDesign;
struct Ship;
struct SpeedUpResearchByKorrinResult;
enum class ResearchDesignType : int;

ENUM(ResearchState, None = 0, Researching = 1, Completed = 2)

// One research project of a ship, running or done.
struct Research : BaseModel {
    int ShipId = 0;
    int ResearchDesignId = 0;
    DateTime ResearchStartDate = Core::Clock::RecordTime();
    SharedModel::ResearchState ResearchState = SharedModel::ResearchState::None;

    // Null where the designs lack it.
    const SharedModel::ResearchDesign* ResearchDesign() const;
    // Seconds by the server's clock; elapsed is negative while the start lies ahead.
    double ResearchTimeElapsed() const;
    double ResearchTimeRemaining() const;
    std::string ToString() const;

    // Marks the research done where the client sees its time run out.
    void UpdateToCompleteState();
    // Finishes a running research at once for korrin. A refusal changes nothing.
    SpeedUpResearchByKorrinResult SpeedUpResearchByKorrin(Ship& ship);

    // In list order; none for no list.
    static List<Research> GetAllCompletedResearchOfType(const List<Research>& researches, ResearchDesignType type);
    // The one whose design takes longest, the earliest in the list among equals.
    static std::shared_ptr<Research> GetHighestCompletedResearchOfType(const List<Research>& researches,
                                                                       ResearchDesignType type);
    RECORD

    // ---- Named, but read by nobody ----
    const SharedModel::ResearchDesign* ResearchDesignModel() const { return ResearchDesign(); }
};

}  // namespace SharedModel
