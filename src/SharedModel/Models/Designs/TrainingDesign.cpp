#include "SharedModel/Models/Designs/TrainingDesign.h"

#include <algorithm>

#include <unordered_set>

#include "SharedModel/DesignIndex.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Research.h"

namespace SharedModel {

DESCRIBE(TrainingActionDesign, DesignRecord)
    MEMBERS(TrainingDesignId, TrainingCharacterStatDesignId, MaximumValue)
END

DESCRIBE(TrainingDesign, DesignRecord)
    MEMBERS(TrainingName, GasCost, MineralCost, Duration, RequiredRoomLevel, HpChance, AttackChance, PilotChance,
            RepairChance, WeaponChance, ScienceChance, EngineChance, StaminaChance, AbilityChance, TrainingDescription,
            Rank, RequiredResearchDesignId, RequiredTrainingDesignId, TrainingAnimationStyle, XpChance, Fatigue,
            MinimumGuarantee, CostString, ProfileImageAssetId)
END

const SharedModel::CharacterStatDesign* TrainingActionDesign::CharacterStatDesign() const {
    return SharedModel::CharacterStatDesign::FindById(TrainingCharacterStatDesignId);
}

std::vector<const TrainingActionDesign*> TrainingDesign::GetTrainingActionDesigns() const {
    static DesignIndex byTraining(&TrainingActionDesign::TrainingDesignId);
    return byTraining.All(Id);
}

std::vector<const CharacterStatDesign*> TrainingDesign::GetTrainingCharacterStatDesigns() const {
    std::vector<const CharacterStatDesign*> stats;
    for (const TrainingActionDesign* action : GetTrainingActionDesigns())
        stats.push_back(action->CharacterStatDesign());
    return stats;
}

bool TrainingDesign::IsResearched() const {
    return !RequiredResearchDesignId || ResearchManager::IsFinished(*RequiredResearchDesignId);
}

ParseObject TrainingDesign::RefundForCancelling() const { return ParseObject::Parse(CostString) / 2; }

const TrainingDesign* TrainingDesign::GetTopAvailableTrainingDesign(int roomLevel) const {
    static DesignIndex byRequiredTraining(&TrainingDesign::RequiredTrainingDesignId);
    const auto isOpen = [roomLevel](const TrainingDesign* next) {
        const bool isKnown =
            !next->RequiredResearchDesignId || ResearchDesign::FindById(next->RequiredResearchDesignId);
        return isKnown && next->IsResearched() && next->RequiredRoomLevel <= roomLevel;
    };
    const TrainingDesign* top = this;
    std::unordered_set<int> seen;  // designs that require each other in a circle must not hold us up
    while (seen.insert(top->Id).second) {
        const auto& followers = byRequiredTraining.All(top->Id);
        const auto next = std::ranges::find_if(followers, isOpen);
        if (next == followers.end()) break;
        top = *next;
    }
    return top;
}

// ---- Named, but read by nobody ----

bool TrainingDesign::IsResearchFulfilled(const List<Research>& researches) const {
    return !RequiredResearchDesignId || RoomDesign::IsResearchFinished(researches, *RequiredResearchDesignId);
}

}  // namespace SharedModel
