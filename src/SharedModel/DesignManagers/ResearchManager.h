#pragma once
#include "SharedModel/GameLogic/PathFinding.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Research.h"

// The research tree: a tier for each level of the laboratory, and in it a slot for each chain of research. A design
// takes a block of cells of a grid, over which the lines between the steps of a chain find their way.
namespace SharedModel {

// The block of the design in one slot of a tier: a free row, then door, four closed cells and door, then a free row.
struct ResearchGridLayoutModel {
    static constexpr int MapScaleFactor = 1, Rows = 3, Cols = 6;

    int Slot = 0;
    int Tier = 0;

    // Positions hold the row as X and the column as Y.
    PathFinding::Position At(int row, int column) const;
    PathFinding::Position InDoor() const { return At(1, 0); }
    PathFinding::Position OutDoor() const { return At(1, Cols - 1); }
    std::vector<PathFinding::Position> GetBlockCell() const;  // with the door in

    // ---- Named, but read by nobody ----
    // On the screen, in units of the canvas.
    static constexpr int NodeWidth = 30, HalfNodeWidth = 15, NodeHeight = 20, HalfNodeHeight = 10, BASE_WIDTH = 180,
                         BASE_HEIGHT = 60;
};

struct ResearchManager {
    // Empty slots are null.
    using Tiers = std::vector<std::vector<const ResearchDesign*>>;

    static Tiers GetResearchDesignTreeCollection();
    // The first designs of the chains that begin at the level, as far as the player may see them.
    static std::vector<const ResearchDesign*> GetResearchDesignCollectionByLabLevel(int level);

    // The step after the design, and the next one that needs another, or the same, level of the laboratory.
    static const ResearchDesign* GetNextResearchDesign(int researchDesignId);
    static const ResearchDesign* GetNextResearchDesignNotSameLevelRequrement(int researchDesignId);
    static const ResearchDesign* GetNextResearchDesignHasSameLevelRequrement(int researchDesignId);

    // The signed-in player's research. A record exists from the start of a research on.
    static std::shared_ptr<Research> GetResearch(std::optional<int> researchDesignId);
    static bool HasCompletedResearch(int researchDesignId);  // true for a running one too
    static bool IsFinished(int researchDesignId);
    static bool AvailableForResearch(const ResearchDesign& design, int currentLabLevel);
    static bool HasAnyAvailableResearch(int currentLabLevel);
    static bool IsVisibleResearch(const ResearchDesign& design);
    static const ResearchDesign* GetNextAvailableResearchDesignByType(ResearchDesignType type);
    static std::vector<std::shared_ptr<Research>> GetAllCompletedResearchOfType(ResearchDesignType type);
    static std::shared_ptr<Research> GetHighestCompletedResearchOfType(ResearchDesignType type);
    static std::shared_ptr<Research> GetHighestCompletedResearchOfSameRootDesignId(int rootResearchDesignId);
    static std::shared_ptr<Research> GetFirstResearchingResearch();

    static void CompleteResearch(Research& research);
    // Turns the item that the research improves into its better form, also where rooms are making it.
    static void UpdateAffectedItems(const Research& research);

    // ---- Named, but read by nobody ----
    // Builds the tree and starts the search for its lines beside the main thread.
    static void InitForFirstRuntime();
    // Whether the lines are there. Asking also starts the search where nobody has.
    static bool ResearchParsedComplete();
    // The cells from each design to the next tier's design of its chain.
    static const OrderedMap<int, PathFinding::Path>& ResearchConnectionPathDic();
    static int GetTotalCompletedResearch();
    static std::shared_ptr<Research> GetFirstUncompletedResearch();
};

}  // namespace SharedModel
