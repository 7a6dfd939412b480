/*
 * Answers each word of a requirement text with a number for one ship, so that the expression can
 * be judged. CheckRequirementString gives Expression::IsMet a callback to AnswerOf, which finds
 * the word in the keywords table and calls the function stored there with the ship and the word's
 * id. Some answers come from the ship passed in and its owner, others from the signed-in player
 * through Helper and Services. The two sources differ as soon as the ship belongs to somebody
 * else, so a new keyword has to pick its source with care.
 */
#include "SharedModel/Models/Ship/ShipRequirements.h"

#include <algorithm>

#include "SharedModel/Helpers/CostRewardRequirementMethodHelper.h"
#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Ship/ShipAnswers.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"

namespace SharedModel {

using Helper = CostRewardRequirementMethodHelper;

// Throws rather than giving a default, so that a ship without its user is not mistaken for one
// whose owner has 0 trophies.
static const ORVUser& OwnerOf(const Ship& ship) {
    if (ship.User) return *ship.User;
    throw Core::InvalidOperationError("The requirement asks for the owner of a ship that has none.");
}

// What the signed-in player has, whichever ship is asked.
static double QuantityOf(int itemDesignId) {
    const std::shared_ptr<Item> item = Helper::GetItem(itemDesignId);
    // No such item counts as 0, so "korrin > 100" is then simply not met.
    return item ? item->Quantity : 0;
}

// Moves tiersAbove steps from the tier of the user's average pack: at tier 3, "avgpack:2" gives
// the price of tier 5.
static double PackPrice(const ORVUser& user, int tiersAbove) {
    const auto [price, tier] = PromotionDesign::GetAvgCostAndPackTier(user.AvgPromotionPackPrice());
    return PromotionDesign::GetPriceByTier(tier + tiersAbove);
}

// Either record is enough. The owner is asked first, so a ship without a user throws even where
// Helper would know the mission.
static bool IsMissionFinished(const Ship& ship, int missionDesignId) {
    if (OwnerOf(ship).IsMissionFinished(missionDesignId)) return true;
    const std::shared_ptr<UserMission> mission = Helper::GetUserMission(missionDesignId);
    return mission && mission->IsFinished;
}

static bool IsTaskDone(int taskDesignId) {
    const std::shared_ptr<ORVTask> task = Helper::GetUserTask(taskDesignId);
    // Reaching the objective is enough: with an amount of 10, a progress of 10 is done and 9 is
    // not. A task that is not found is not done.
    return task && task->ProgressValue >= OrBlank(task->TaskDesign()).ObjectiveAmount;
}

// Research still under way adds nothing; only the completed state counts.
static double CountResearches(const Ship& ship, int researchDesignId) {
    return static_cast<double>(std::ranges::count_if(Each(ship.Researches), [&](const auto& research) {
        return research->ResearchDesignId == researchDesignId && research->ResearchState == ResearchState::Completed;
    }));
}

static double CountCrew(const Ship& ship, int characterDesignId) {
    // Only a ship without a character list falls back to Helper's crew. A list that is there but
    // empty is a real answer of 0.
    if (ship.Characters) return ship.CountCharactersByCharacterDesign(characterDesignId);
    return static_cast<double>(
        std::ranges::count(Helper::ListCharactersOnBoard(), characterDesignId, &Character::CharacterDesignId));
}

static double Exploration(const Ship& ship, int starSystemId) {
    for (const std::shared_ptr<UserStarSystem>& system : Each(ship.UserStarSystems))
        if (system->StarSystemId == starSystemId) return system->ExplorationPercentage;
    // A system the ship has no entry for counts as 0 percent explored.
    return 0;
}

// The activation data pairs promotion ids with counts; an id that is not among them was activated
// 0 times.
static double TimesActivated(const ORVUser& user, int promotionDesignId) {
    const ParseEntity* promotion = ParseObjectExtensions::TryGet(user.ActivatedPromotionData(), promotionDesignId);
    return promotion ? promotion->count : 0;
}

namespace {
// A word of the requirement language and its value for a ship; `id` is the 12 of "room:12".
struct Keyword {
    // Compared letter for letter, so upper and lower case matter.
    std::string_view Name;
    // A plain function pointer, so the lambdas of the table cannot capture; all they use must come
    // from the ship, the id or global services.
    double (*Value)(const Ship& ship, int id);
};
}  // namespace

// Searched from the top, so the first entry of a name wins. Yes-or-no answers become 1 or 0 and
// can be compared like amounts. Entries with an unnamed int ignore the id of the word.
static constexpr Keyword keywords[] = {
    // of the player
    {"isvip", [](const Ship& ship, int) -> double { return OwnerOf(ship).IsVip(); }},
    {"trophy", [](const Ship& ship, int) -> double { return OwnerOf(ship).Trophy; }},
    {"pvpwins", [](const Ship& ship, int) -> double { return OwnerOf(ship).PVPAttackWins; }},
    {"createhours", [](const Ship& ship, int) -> double { return OwnerOf(ship).CreateHours(); }},
    {"lastpurchasehours", [](const Ship& ship, int) -> double { return OwnerOf(ship).LastPurchaseHours(); }},
    {"secondssincelastpurchase",
     [](const Ship& ship, int) { return ExpressionHelper::SecondsSinceLastPurchase(OwnerOf(ship)); }},
    {"purchaserewardpoints", [](const Ship& ship, int) -> double { return OwnerOf(ship).PurchaseRewardPoints; }},
    {"iapcount", [](const Ship& ship, int) -> double { return OwnerOf(ship).IapPurchaseCount(); }},
    {"avgpack", [](const Ship& ship, int id) { return PackPrice(OwnerOf(ship), id); }},
    {"promotion", [](const Ship& ship, int id) { return TimesActivated(OwnerOf(ship), id); }},
    {"alliancequalifydivisiondesignid",
     [](const Ship& ship, int) -> double { return OwnerOf(ship).AllianceQualifyDivisionDesignId.value_or(0); }},
    {"mission", [](const Ship& ship, int id) -> double { return IsMissionFinished(ship, id); }},
    {"task", [](const Ship&, int id) -> double { return IsTaskDone(id); }},
    // of the ship
    {"shiplevel", [](const Ship& ship, int) -> double { return ship.ShipLevel(); }},
    {"originalfactiondesignid",
     [](const Ship& ship, int) -> double { return ship.OriginalFactionDesignId.value_or(0); }},
    {"gascapacity", [](const Ship& ship, int) -> double { return ship.TotalGasStorage(); }},
    {"mineralcapacity", [](const Ship& ship, int) -> double { return ship.TotalMineralStorage(); }},
    {"drones", [](const Ship& ship, int) -> double { return ship.GetTotalDroneCount(); }},
    {"freedrones", [](const Ship& ship, int) -> double { return ship.GetTotalDroneCount() - ship.TotalDroneInUse(); }},
    {"research", CountResearches},
    {"system", Exploration},
    {"room", [](const Ship& ship, int id) -> double { return ship.CountRoomsFromDesignUp(id, false); }},
    {"character", CountCrew},
    {"crewsonboard",
     [](const Ship& ship, int) -> double {
         // Without an active layout nobody counts as on board.
         return ship.ActiveLayout() ? ship.ActiveLayout()->TotalCrewsOnBoard() : 0;
     }},
    // of the signed-in player's ship
    {"korrin", [](const Ship&, int) { return QuantityOf(Constant::KORRIN_ITEM_DESIGN_ID); }},
    {"gas", [](const Ship&, int) { return QuantityOf(Constant::GAS_ITEM_DESIGN_ID); }},
    {"mineral", [](const Ship&, int) { return QuantityOf(Constant::MINERAL_ITEM_DESIGN_ID); }},
    {"item", [](const Ship&, int id) { return QuantityOf(id); }},
    {"allrooms",
     [](const Ship&, int id) -> double {
         // The ship passed in is ignored here; the client's own is asked, and 0 is given while
         // there is none. Holding the pointer keeps that ship alive during the count.
         const std::shared_ptr<Ship> own = Services().Client->Ship();
         return own ? own->CountRoomsFromDesignUp(id, true) : 0;
     }},
    {"allcharacters",
     [](const Ship&, int id) -> double {
         const std::shared_ptr<Ship> own = Services().Client->Ship();
         return own ? own->CountCharactersByCharacterDesign(id) : 0;
     }},
};

// The order of the steps decides the answer: xp, then the table, then 0 for an unknown word with
// Id 0, and last the errors. An unknown word with Id 3 therefore throws, while the same word with
// Id 0 does not.
std::optional<double> AnswerOf(const Ship& ship, const Expression::Word& word) {
    // No value is kept apart from 0, which would be a real answer to compare with.
    if (word.Name == "xp") return std::nullopt;
    const auto keyword = std::ranges::find(keywords, word.Name, &Keyword::Name);
    if (keyword != std::end(keywords)) return keyword->Value(ship, word.Id);
    // Must stay below the table lookup, or known words without an id, such as "shiplevel", would
    // be 0 as well.
    if (!word.Id) return 0;
    if (word.Name == "allitems") throw Core::NotImplementedError("module is not implemented");
    if (word.Name == "event" || word.Name == "marker")
        throw Core::NotImplementedError("event keyword is not implemented yet");
    throw Core::NotImplementedError("Unknown keyword " + word.Name);
}

// Self() is the ship this topic belongs to; the callback asks it anew for each word the expression
// needs.
bool ShipRequirements::CheckRequirementString(std::string_view requirementString) const {
    return Expression::IsMet(requirementString,
                             [this](const Expression::Word& word) { return AnswerOf(Self(), word); });
}

// ---- Named, but read by nobody ----

bool ShipRequirements::CheckCharacterLevelUpRequirementString(const Character& character,
                                                              std::string_view requirementString) const {
    // The ship is asked first; if it fails, the character is not asked at all.
    return CheckRequirementString(requirementString) && character.CheckRequirementString(requirementString);
}

}  // namespace SharedModel
