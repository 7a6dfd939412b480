/*
 * Tells how far a research project has come and ends it, either as its time runs out or at once
 * for korrin. The time left is not stored but derived from the start date and the design's
 * research time, so ending a project can move its start back as well as change its state. The paid
 * way checks first, then charges, then marks the project completed and lets the ship apply what
 * follows from it.
 */
#include "SharedModel/Models/Research.h"

#include "SharedModel/Constant.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

DESCRIBE(Research, BaseModel)
    MEMBERS(ShipId, ResearchDesignId, ResearchStartDate, ResearchState)
END

const SharedModel::ResearchDesign* Research::ResearchDesign() const {
    return SharedModel::ResearchDesign::FindById(ResearchDesignId);
}

double Research::ResearchTimeElapsed() const { return (DateTimeHelper::UtcNow() - ResearchStartDate).TotalSeconds(); }

// Nothing clamps this: a design of 600 seconds begun 700 seconds ago gives -100.
double Research::ResearchTimeRemaining() const {
    return OrBlank(ResearchDesign()).ResearchTime - ResearchTimeElapsed();
}

std::string Research::ToString() const {
    return "Research: " + OrBlank(ResearchDesign()).ResearchName.Value() + " - " + Core::EnumName(ResearchState);
}

void Research::UpdateToCompleteState() {
    ResearchState = SharedModel::ResearchState::Completed;
    // With the start one whole research time before now, ResearchTimeRemaining comes out at about
    // zero and agrees with the state.
    ResearchStartDate = DateTimeHelper::UtcNow().AddSeconds(-OrBlank(ResearchDesign()).ResearchTime);
    RaiseVersion();
}

static constexpr int FleetCostFactor = 8;

SpeedUpResearchByKorrinResult Research::SpeedUpResearchByKorrin(Ship& ship) {
    const auto refuse = [](const char* message) {
        SpeedUpResearchByKorrinResult refusal;
        refusal.ErrorMessage = message;
        return refusal;
    };
    if (ResearchState == SharedModel::ResearchState::Completed) return refuse("Research already completed.");
    if (ResearchState != SharedModel::ResearchState::Researching) return refuse("Research is not researching.");
    const SharedModel::ResearchDesign* design = ResearchDesign();
    if (!design || design->Id < 1) return refuse("Cannot retrieve the research.");

    SpeedUpResearchByKorrinResult result;
    // Unlike ResearchTimeElapsed this drops the sign: a start 30 seconds ahead counts as 30
    // seconds elapsed.
    const double elapsed = (Core::Clock::UtcNow() - ResearchStartDate).Absolute().TotalSeconds();
    // Once the time has run out there is nothing to pay, and the research is just completed.
    if (elapsed < design->ResearchTime) {
        const ORVUser& user = *ship.User;
        const bool isFleet = user.UserType == UserType::UserTypeAlliance;
        const bool fleetPays = isFleet && user.AllianceId;  // from its credits, which the server keeps
        // Where a player would pay 5, a fleet pays 40, even one without an alliance, which pays
        // from its korrin item.
        const int cost =
            user.GetKorrinNeededToSpeedUp(design->ResearchTime - elapsed) * (isFleet ? FleetCostFactor : 1);
        std::shared_ptr<Item> korrin;
        for (const std::shared_ptr<Item>& item : Each(ship.Items))
            if (!korrin && item->ItemDesignId == Constant::KORRIN_ITEM_DESIGN_ID) korrin = item;

        const int held = fleetPays ? (user.Alliance ? user.Alliance->Credits : 0) : (korrin ? korrin->Quantity : 0);
        // The last refusal, still ahead of the first change. A missing korrin item counts as 0
        // held, which is enough only for a cost below 1.
        if (cost >= 1 && held < cost) return refuse("You do not have enough korrin to complete the upgrade.");
        if (!fleetPays && korrin) {
            korrin->Quantity -= cost;
            result.Items.push_back(korrin);
        }
        // Moves a past start back by the whole research time: 200 of 600 seconds elapsed become
        // 800, so none remain.
        ResearchStartDate = ResearchStartDate.AddSeconds(-design->ResearchTime);
    }
    ResearchState = SharedModel::ResearchState::Completed;

    UpdateWhenResearchIsCompleteResult completion = ship.UpdateWhenResearchIsComplete(*this, ship.User);
    if (completion.IsSuccess()) {
        // Appended, so that the korrin item charged above stays first in the list.
        result.Items.insert(result.Items.end(), completion.Items.begin(), completion.Items.end());
        result.Rooms = std::move(completion.Rooms);
        result.ShipLayout = completion.UpdatedShipLayout;
        result.User = completion.User;
    }
    result.CompletedResearch = this;
    return result;
}

List<Research> Research::GetAllCompletedResearchOfType(const List<Research>& researches, ResearchDesignType type) {
    if (!researches) return nullptr;
    List<Research> completed = MakeList<Research>();
    for (const std::shared_ptr<Research>& research : *researches) {
        // Research without a design is left out. GetHighestCompletedResearchOfType relies on that
        // when it reads the designs unchecked.
        const SharedModel::ResearchDesign* design = research->ResearchDesign();
        if (research->ResearchState == SharedModel::ResearchState::Completed && design &&
            design->ResearchDesignType == type)
            completed->push_back(research);
    }
    return completed;
}

std::shared_ptr<Research> Research::GetHighestCompletedResearchOfType(const List<Research>& researches,
                                                                      ResearchDesignType type) {
    const List<Research> completed = GetAllCompletedResearchOfType(researches, type);
    std::shared_ptr<Research> highest;
    for (const std::shared_ptr<Research>& research : Each(completed))
        if (!highest || research->ResearchDesign()->ResearchTime > highest->ResearchDesign()->ResearchTime)
            highest = research;
    return highest;
}

}  // namespace SharedModel
