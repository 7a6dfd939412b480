#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct CharacterStatDesign;
struct ParseObject;
struct Research;

// How far a training can raise one stat.
struct TrainingActionDesign : DesignBaseModel<TrainingActionDesign> {
    int TrainingDesignId = 0;
    int TrainingCharacterStatDesignId = 0;
    int MaximumValue = 0;

    const SharedModel::CharacterStatDesign* CharacterStatDesign() const;
    RECORD
};

// A training of crew members in the gym.
struct TrainingDesign : DesignBaseModel<TrainingDesign> {
    Text TrainingName = "";
    int GasCost = 0;
    int MineralCost = 0;
    int Duration = 0;  // seconds
    int RequiredRoomLevel = 0;
    int HpChance = 0;
    int AttackChance = 0;
    int PilotChance = 0;
    int RepairChance = 0;
    int WeaponChance = 0;
    int ScienceChance = 0;
    int EngineChance = 0;
    int StaminaChance = 0;
    int AbilityChance = 0;
    Text TrainingDescription = "";
    int Rank = 0;
    std::optional<int> RequiredResearchDesignId;
    std::optional<int> RequiredTrainingDesignId;  // the training that this one improves
    int TrainingAnimationStyle = 0;
    int XpChance = 0;
    int Fatigue = 0;
    int MinimumGuarantee = 0;
    Text CostString = "";
    std::optional<int> ProfileImageAssetId;

    std::vector<const TrainingActionDesign*> GetTrainingMaximumStatus() const { return GetTrainingActionDesigns(); }
    std::vector<const TrainingActionDesign*> GetTrainingActionDesigns() const;
    // The stat of each action; null where it is unknown.
    std::vector<const CharacterStatDesign*> GetTrainingCharacterStatDesigns() const;
    bool IsResearched() const;
    ParseObject RefundForCancelling() const;
    // The last training of the chain that begins here and that the player's research and a gym of that level open.
    const TrainingDesign* GetTopAvailableTrainingDesign(int roomLevel) const;
    RECORD

    // ---- Named, but read by nobody ----
    // Whether the list holds the research needed, finished or not.
    bool IsResearchFulfilled(const List<Research>& researches) const;
};

}  // namespace SharedModel
