#pragma once
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/Designs/ShipDesign.h"

namespace SharedModel {

struct Research;

ENUM(ResearchDesignType, Normal = 0, CrewLevelUpCost = 1, ConcurrentConstruction = 2, Paint = 3, TradeCapacity = 4,
     ModuleCapacity = 5, StickerCapacity = 6, AmmoSalvageCapacity = 7, CollectAll = 8, Blender = 9, ItemRecycling = 10,
     BoostGauge = 11, ShipLayout = 12)

// One step of research. Steps that require each other form a chain.
struct ResearchDesign : DesignBaseModel<ResearchDesign> {
    Text ResearchName = "";  // ends in a word such as "Lv3" where a chain has levels
    Text ResearchDescription = "";
    std::optional<int> RequiredResearchDesignId;
    int RequiredLabLevel = 0;
    std::optional<int> RequiredItemDesignId;
    int ResearchTime = 0;  // seconds
    SharedModel::ResearchDesignType ResearchDesignType = SharedModel::ResearchDesignType::Normal;
    int Argument = 0;  // what the type gives, such as the number of construction drones
    int KorrinCost = 0;
    int RootResearchDesignId = 0;
    int AvailabilityMask = 0;  // 1 for players, 2 for alliance accounts
    SharedModel::VisibilityFlags VisibilityFlags = SharedModel::VisibilityFlags::None;
    std::optional<int> IconAssetId;
    Text CostString = "";
    std::optional<int> Level;  // always the one that the name tells

    void AfterRead();
    std::string LevelString() const;  // in Roman numerals
    // The name without its level.
    std::string ResearchDesignNameShort() const;
    // A text that is no cost counts as free; the screen then keeps its button locked.
    ParseObject CostParseObject() const;

    // The neighbours in the research tree; null at the ends of the chain.
    const ResearchDesign* NextTierDesign() const;
    const ResearchDesign* NextSameTierDesign() const;
    std::vector<const ResearchDesign*> GetAllResearchDesignSameTier(bool includeSelf) const;

    // The research that adds construction drones. Smaller ships have one, whatever is known.
    static constexpr int ShipLevelForDrones = 3;
    static std::vector<const ResearchDesign*> GetDroneResearchDesigns();
    static int GetHighestDroneResearchCount();
    static const ResearchDesign* GetNextDroneResearchDesign();
    static int GetCurrentDroneCount();
    RECORD

    // ---- Named, but read by nobody ----
    std::shared_ptr<Research> CurrentResearch() const;
    const ResearchDesign* PreTierDesign() const;
    const ResearchDesign* PreSameTierDesign() const;
};

}  // namespace SharedModel
