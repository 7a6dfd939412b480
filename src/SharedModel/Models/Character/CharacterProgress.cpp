#include <algorithm>
#include <cmath>

#include "Core/Numbers.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Helpers/RandomHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/CrewOffers.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterLevelDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {
namespace {

constexpr int ResearchPoints = Constant::RESEARCH_POINT_STAT_DESIGN_ID,
              TrainingPoints = Constant::TRAINING_POINT_STAT_DESIGN_ID;

// The highest level that the table knows for the rarity; 0 without one.
int HighestLevel(Rarity rarity) {
    int highest = 0;
    for (const CharacterLevelDesign* level : CharacterLevelDesign::AllDesignsList())
        if (level->MaxRarity >= rarity) highest = std::max(highest, level->Level);
    return highest;
}

std::optional<int> ThresholdOf(const CharacterLevelDesign* level) {
    return level ? CharacterLevelDesign::GetXpFromRequirement(level->RequirementString) : std::nullopt;
}
const CharacterLevelDesign* NextLevel(const Character& character) {
    return CharacterLevelDesign::GetNextLevelDesignRequirement(character.Level, character.Design().Rarity);
}
std::optional<int> CurrentThreshold(const Character& character) {
    return ThresholdOf(
        CharacterLevelDesign::GetCurrentLevelDesignRequirement(character.Level, character.Design().Rarity));
}

// The ship's stack that a choice of points adds to; null for a choice of a stat.
std::shared_ptr<Item> PointStack(const Ship& ship, int statDesignId) {
    const int itemDesignId = statDesignId == ResearchPoints   ? Constant::RESEARCHPOINT_ITEM_DESIGN_ID
                             : statDesignId == TrainingPoints ? Constant::TRAINING_ITEM_DESIGN_ID
                                                              : 0;
    for (const std::shared_ptr<Item>& item : Each(ship.Items))
        if (itemDesignId && item->ItemDesignId == itemDesignId) return item;
    return nullptr;
}

// In the order of the stat types, from 1 on.
constexpr int CharacterRecord::* OwnPoints[] = {
    &CharacterRecord::DamagePoint,         &CharacterRecord::AccuracyPoint,
    &CharacterRecord::DodgePoint,          &CharacterRecord::HealthPoint,
    &CharacterRecord::StaminaPoint,        &CharacterRecord::LuckPoint,
    &CharacterRecord::FireResistancePoint, &CharacterRecord::BiologicalDamageResistancePoint,
    &CharacterRecord::EMPResistancePoint,  &CharacterRecord::ColdResistancePoint,
    &CharacterRecord::EngineeringPoint,    &CharacterRecord::WeaponPoint,
    &CharacterRecord::PilotPoint,          &CharacterRecord::SciencePoint};

const TrainingDesign* TrainingOf(const Character& character) {
    return character.TrainingDesignId ? TrainingDesign::FindById(*character.TrainingDesignId) : nullptr;
}

}  // namespace

const std::vector<CharacterStatType> CharacterProgress::LevelupStatDesigns = [] {
    std::vector<CharacterStatType> types;
    for (int type = 1; type <= static_cast<int>(CharacterStatType::ABILITY); ++type)
        types.push_back(static_cast<CharacterStatType>(type));
    return types;
}();

bool CharacterProgress::UpdateXp(int amount) {
    Character& character = Self();
    if (character.Level >= HighestLevel(character.Design().Rarity)) return false;
    character.Xp = Core::ClampToInt32(int64_t{character.Xp} + std::max(amount, 0));
    if (const std::optional<int> threshold = ThresholdOf(NextLevel(character)))
        character.Xp = std::min(character.Xp, *threshold);
    return true;
}

int CharacterProgress::GetExperienceCapacity() const { return ThresholdOf(NextLevel(Self())).value_or(0); }

bool CharacterProgress::GetCanLevelUp(int& experienceNeeded) const {
    const std::optional<int> threshold = ThresholdOf(NextLevel(Self()));
    experienceNeeded = threshold.value_or(-1);
    return threshold && Self().Xp >= *threshold;
}

int CharacterProgress::ScaledCurrentXp() const {
    const std::optional<int> current = CurrentThreshold(Self());
    return current ? Self().Xp - *current : -1;
}

int CharacterProgress::ScaledXpToNextLevel() const {
    const std::optional<int> current = CurrentThreshold(Self()), next = ThresholdOf(NextLevel(Self()));
    return current && next ? *next - *current : -1;
}

int CharacterProgress::CalculateUpgradeGasCost(const SharedModel::Ship& ship) const {
    const int gas = ParseObject::Parse(OrBlank(NextLevel(Self())).CostString).Gas();
    std::optional<int> discount;
    for (const std::shared_ptr<Research>& research : Each(ship.Researches)) {
        const ResearchDesign& design = OrBlank(research->ResearchDesign());
        if (design.ResearchDesignType == ResearchDesignType::CrewLevelUpCost &&
            research->ResearchState == ResearchState::Completed)
            discount = std::max(design.Argument, discount.value_or(design.Argument));
    }
    return static_cast<int>(int64_t{100 - discount.value_or(0)} * gas / 100);
}

UpgradeCharacterResult CharacterProgress::UpgradeCharacter(SharedModel::Ship& ship, int statDesignId,
                                                           bool useKorrinConvert) {
    Character& character = Self();
    UpgradeCharacterResult result;
    result.Message = "";
    if (character.Level >= CharacterLevelDesign::GetCharacterMaxLevelByShip(ship, character.Design().Rarity))
        return result;

    // Nothing is paid for a level that cannot be reached.
    const std::vector<const CharacterStatDesign*> choices = GetStatUpChoices();
    const auto choice = std::ranges::find_if(
        choices, [&](const CharacterStatDesign* offered) { return offered && offered->Id == statDesignId; });
    const bool raisesPoints = statDesignId == ResearchPoints || statDesignId == TrainingPoints;
    const std::shared_ptr<Item> points = PointStack(ship, statDesignId);
    int experienceNeeded = 0;
    if (!GetCanLevelUp(experienceNeeded) || choice == choices.end() || (raisesPoints && !points)) {
        result.Message = "Character does not have enough experience to level up.";
        return result;
    }
    ParseObject cost;
    cost.AddGas(CalculateUpgradeGasCost(ship));
    const TryConsumeResourcesResult paid = ship.TryConsumeResources(cost, useKorrinConvert);
    if (!paid.IsSuccess()) {
        result.Message = "Not enough gas.";
        return result;
    }

    ++character.Level;
    if (raisesPoints) {
        points->Quantity += CalculateResearchOrTrainingPoint(statDesignId);
    } else {
        ++character.StatPoints;
        IncreaseStatPoint((*choice)->ToCharacterStatType());
    }
    if (!character.TrainingData.IsNullOrEmpty()) character.TrainingData = ModifyTrainingData(character.Now(), true);

    result.IsSuccess = true;
    for (const std::shared_ptr<Character>& member : Each(ship.Characters))
        if (member.get() == &character) result.UpgradedCharacter = member;
    result.UpdatedGas = paid.UpdatedGas;
    result.UpdatedKorrin = paid.UpdatedKorrin;
    (statDesignId == ResearchPoints ? result.UpdatedResearchPoint : result.UpdatedTrainingPoint) = points;
    return result;
}

// The offer is drawn from the crew member's own numbers, so that client and server see the same one.
std::vector<const CharacterStatDesign*> CharacterProgress::GetStatUpChoices() const {
    if (!IsCharacterStatUpgradeable())
        return {CharacterStatDesign::FindById(ResearchPoints), CharacterStatDesign::FindById(TrainingPoints)};

    const Character& character = Self();
    const int count = static_cast<int>(LevelupStatDesigns.size()), level = character.Level;
    std::vector<int> drawn;
    const auto take = [&](int statDesignId) {
        if (statDesignId != count && std::ranges::find(drawn, statDesignId) == drawn.end())
            drawn.push_back(statDesignId);
    };
    constexpr int Passes = 1000;  // a member whose numbers hold a 0 draws the same for ever
    for (int pass = count, previous = 0; drawn.size() < 3 && pass < count + Passes; ++pass) {
        const int hash = character.Id * character.CharacterDesignId * character.ShipId * level *
                         (level * pass + previous * level + character.StatPoints);
        previous = std::abs(hash % count);
        if (previous == 0) previous = count;
        take(previous);
    }
    for (int statDesignId = 1; drawn.size() < 3; ++statDesignId) take(statDesignId);

    std::vector<const CharacterStatDesign*> choices;
    for (int statDesignId : drawn) choices.push_back(CharacterStatDesign::FindById(statDesignId));
    return choices;
}

bool CharacterProgress::IsCharacterStatUpgradeable() const { return Self().Level == 1 || (Self().Level + 1) % 5 == 0; }

int CharacterProgress::CalculateResearchOrTrainingPoint(int statDesignId) const {
    if (statDesignId != ResearchPoints && statDesignId != TrainingPoints) return 0;
    const CharacterDesign& design = Self().Design();
    const int factor = statDesignId == ResearchPoints ? design.SciencePoint : design.PilotPoint;
    return (Self().Level + 1) * (factor ? factor : 1);
}

bool CharacterProgress::IncreaseStatPoint(CharacterStatType type) {
    Character& character = Self();
    if (character.StatPoints < 1) return false;
    if (type < CharacterStatType::DAMAGE || type > CharacterStatType::SCIENCE)
        throw Core::NotSupportedError("Unsupported stat");
    ++(character.*OwnPoints[static_cast<int>(type) - 1]);
    --character.StatPoints;
    return true;
}

// The offers depend on its ids, so it needs those first. Of each it takes what it is best at already.
void CharacterProgress::GrowTo(int level) {
    Character& character = Self();
    for (int CharacterRecord::* const points : OwnPoints) character.*points = 0;
    level = std::min(level, HighestLevel(character.Design().Rarity));
    for (character.Level = 1; character.Level < level; ++character.Level) {
        if (!IsCharacterStatUpgradeable()) continue;
        const CharacterStatus status = character.CalculateDefaultCharacterStatus();
        const CharacterStatDesign* const lesson =
            std::ranges::max(GetStatUpChoices(), {}, [&](const CharacterStatDesign* offered) {
                return status.CalculateStatPoint(offered->ToCharacterStatType());
            });
        ++character.StatPoints;
        IncreaseStatPoint(lesson->ToCharacterStatType());
    }
    character.Xp = std::max(character.Xp, CurrentThreshold(character).value_or(0));
    UpdateXp(0);  // not more than the next level asks for
}

bool CharacterProgress::IsTraining() const { return Self().TrainingDesignId.has_value(); }

bool CharacterProgress::IsTrainingFinishedFromClient() const { return IsTraining() && TrainingTimeRemaining() <= 0; }

std::optional<DateTime> CharacterProgress::TrainingStartDate() const {
    const TrainingDesign* training = TrainingOf(Self());
    if (!training || !Self().TrainingEndDate) return {};
    return Self().TrainingEndDate->AddSeconds(-training->Duration);
}

double CharacterProgress::TrainingTimeRemaining() const {
    const Character& character = Self();
    if (!IsTraining() || !character.TrainingEndDate) return 0;
    return (*character.TrainingEndDate - character.ServerNow()).TotalSeconds();
}

ParseObject CharacterProgress::RushTrainingCost() const {
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    if (!user) return {};
    return ParseObjectExtension::ToParseObject(user->GetKorrinNeededToSpeedUp(TrainingTimeRemaining()),
                                               CurrencyType::Korrin);
}

int CharacterProgress::CurrentFatigue() const {
    const Character& character = Self();
    if (!character.TrainingEndDate) return 0;
    const double hours = (character.ServerNow() - *character.TrainingEndDate).TotalHours();
    return std::clamp(character.Fatigue - Core::ToInt32(hours), 0, 100);
}

int CharacterProgress::TotalStatUsed() const {
    const Character& character = Self();
    return character.HpImprovement + character.PilotImprovement + character.RepairImprovement +
           character.WeaponImprovement + character.ScienceImprovement + character.EngineImprovement +
           character.AttackImprovement + character.AbilityImprovement + character.StaminaImprovement;
}

int CharacterProgress::GetCharacterImprovement(int statDesignId) const {
    const Character& character = Self();
    switch (static_cast<CharacterStatType>(statDesignId)) {
        case CharacterStatType::DAMAGE: return character.AttackImprovement;
        case CharacterStatType::HEALTH: return character.HpImprovement;
        case CharacterStatType::STAMINA: return character.StaminaImprovement;
        case CharacterStatType::ENGINEERING: return character.EngineImprovement;
        case CharacterStatType::WEAPON: return character.WeaponImprovement;
        case CharacterStatType::PILOT: return character.PilotImprovement;
        case CharacterStatType::SCIENCE: return character.ScienceImprovement;
        case CharacterStatType::ABILITY: return character.AbilityImprovement;
        default: return 0;
    }
}

OrderedMap<int, int> CharacterProgress::TrainingStatDic() const {
    OrderedMap<int, int> gains;
    for (const CharacterStatDesign* stat : CharacterStatDesign::AllDesignsList())
        if (const int gain = GetCharacterImprovement(stat->Id); gain > 0) gains.Set(stat->Id, gain);
    return gains;
}

int CharacterProgress::CalculateStatIncrease(int statDesignId) const {
    const Character& character = Self();
    const TrainingDesign* training = TrainingOf(character);
    const int capacity = character.Design().TrainingCapacity, rest = capacity - TotalStatUsed();
    if (!training || capacity < 1 || rest < 1) return 0;

    int maximum = 0;
    for (const TrainingActionDesign* action : training->GetTrainingMaximumStatus())
        if (action->TrainingCharacterStatDesignId == statDesignId) {
            maximum = action->MaximumValue;
            break;
        }
    const int random = RandomHelper::GetRandomNumberWithinRange(1, 1'000'000);
    const double cap = capacity;
    const int outcomes =
        Core::ToInt32(rest / cap * ((cap - GetCharacterImprovement(statDesignId)) / cap) * maximum + 1);
    const int increase = outcomes < 1 ? 0 : Core::ToInt32(outcomes * 0.25 + random % outcomes);
    return std::max(std::min({increase, maximum, rest}) * (100 - CurrentFatigue()) / 100, 0);
}

std::string CharacterProgress::ModifyTrainingData(DateTime time, bool changeToUnknownStats) const {
    const Character& character = Self();
    if (!IsTraining() || character.TrainingData.IsNullOrEmpty()) return "";
    const std::shared_ptr<std::vector<Training>> steps =
        Core::TryParseJson<std::vector<Training>>(character.TrainingData);
    if (!steps || steps->empty()) return "";

    const std::optional<DateTime> start = TrainingStartDate();
    const double elapsed = start ? (time - *start).Absolute().TotalSeconds() : 0;
    for (Training& step : *steps)
        if (changeToUnknownStats || (elapsed > 0 && step.Seconds > elapsed)) step.CharacterStatDesignId = 0;
    return Core::ToJson(*steps);
}

// ---- Named, but read by nobody ----

double CharacterProgress::FinalPercentageForLevel(int level) const {
    const double steps = level - 1, allSteps = MAX_LEVEL - 1;
    switch (Self().Design().ProgressionType) {
        case ProgressionType::Linear: return steps / allSteps;
        case ProgressionType::EaseIn: return steps * steps / (allSteps * allSteps);
        case ProgressionType::EaseOut: return std::sqrt(steps) / std::sqrt(allSteps);
    }
    return 0;
}

double CharacterProgress::BasePercentageForLevel(int level) const { return 1 - FinalPercentageForLevel(level); }

bool CharacterProgress::IsTrainingFinished() const {
    const Character& character = Self();
    return !IsTraining() || !character.TrainingEndDate || *character.TrainingEndDate <= character.Now();
}

}  // namespace SharedModel
