#pragma once
#include <array>

#include "SharedModel/Models/Character/CharacterStatus.h"

namespace SharedModel {

struct CharacterStatDesign;
struct Item;
struct ParseObject;
struct UpgradeCharacterResult;

// Experience, stars, stats and training.
struct CharacterProgress {
    static constexpr int MAX_LEVEL = 40;  // at which the stats of a design reach their final values
    static const std::vector<CharacterStatType> LevelupStatDesigns;

    // Adds experience up to the threshold of the next level. False at the highest level.
    bool UpdateXp(int amount);
    int GetExperienceCapacity() const;                // the threshold of the next level, 0 without one
    bool GetCanLevelUp(int& experienceNeeded) const;  // -1 where there is no next level
    int ScaledCurrentXp() const;                      // since the present level; -1 without a threshold
    int ScaledXpToNextLevel() const;                  // from this level to the next; -1 without a threshold

    int CalculateUpgradeGasCost(const SharedModel::Ship& ship) const;
    // One level up: pays the gas and raises the chosen stat, or the stack of research or training points.
    UpgradeCharacterResult UpgradeCharacter(SharedModel::Ship& ship, int statDesignId, bool useKorrinConvert);
    // Three stats at some levels, else the research and training points. A design that the table lacks is null.
    std::vector<const CharacterStatDesign*> GetStatUpChoices() const;
    bool IsCharacterStatUpgradeable() const;  // three stats are offered at this level
    int CalculateResearchOrTrainingPoint(int statDesignId) const;
    bool IncreaseStatPoint(CharacterStatType type);
    // For crew that no player has led through its levels: it gets the lessons that one would have chosen on the way.
    void GrowTo(int level);

    bool IsTraining() const;
    bool IsTrainingFinishedFromClient() const;
    std::optional<DateTime> TrainingStartDate() const;
    double TrainingTimeRemaining() const;  // in seconds, negative afterwards
    ParseObject RushTrainingCost() const;  // for the signed-in player
    int CurrentFatigue() const;            // 0 to 100; it wears off by the hour
    int TotalStatUsed() const;
    int GetCharacterImprovement(int statDesignId) const;
    // The stats that training raised, by the id of their design.
    OrderedMap<int, int> TrainingStatDic() const;
    // What a finished training brings to a stat, by chance.
    int CalculateStatIncrease(int statDesignId) const;
    // TrainingData as the player may see it at that time: later steps, or all of them, show no stat.
    std::string ModifyTrainingData(DateTime time, bool changeToUnknownStats) const;

    // ---- Named, but read by nobody ----
    double BasePercentageForLevel(int level) const;
    double FinalPercentageForLevel(int level) const;
    bool IsTrainingFinished() const;
    TOPIC_OF(Character)
};

}  // namespace SharedModel
