#include "SharedModel/DesignManagers/ResearchManager.h"

#include <algorithm>
#include <unordered_set>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "SharedModel/DesignIndex.h"
#include "SharedModel/DesignManagers/ItemManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

using PathFinding::Position;

Position ResearchGridLayoutModel::At(int row, int column) const {
    return {Slot * (Rows + 1) + row, Tier * (Cols + 1) + column};
}

std::vector<Position> ResearchGridLayoutModel::GetBlockCell() const {
    std::vector<Position> cells;
    for (int column = 0; column < Cols - 1; ++column) cells.push_back(At(1, column));
    return cells;
}

// ---- Chains ----

// The designs that require another one.
static const std::vector<const ResearchDesign*>& Followers(int researchDesignId) {
    static DesignIndex byRequiredResearch(&ResearchDesign::RequiredResearchDesignId);
    return byRequiredResearch.All(researchDesignId);
}

const ResearchDesign* ResearchManager::GetNextResearchDesign(int researchDesignId) {
    const auto& followers = Followers(researchDesignId);
    return followers.empty() ? nullptr : followers.front();
}

const ResearchDesign* ResearchManager::GetNextResearchDesignNotSameLevelRequrement(int researchDesignId) {
    const ResearchDesign* design = ResearchDesign::FindById(researchDesignId);
    // A chain that bites its own tail has no such step.
    for (size_t steps = ResearchDesign::AllDesignsList().size(); design && steps; --steps) {
        const ResearchDesign* next = GetNextResearchDesign(design->Id);
        if (!next || next->RequiredLabLevel != design->RequiredLabLevel) return next;
        design = next;
    }
    return nullptr;
}

const ResearchDesign* ResearchManager::GetNextResearchDesignHasSameLevelRequrement(int researchDesignId) {
    const ResearchDesign* design = ResearchDesign::FindById(researchDesignId);
    for (const ResearchDesign* next : Followers(researchDesignId))
        if (design && next->RequiredLabLevel == design->RequiredLabLevel) return next;
    return nullptr;
}

// ---- The tree ----

namespace {

// A design in its tier, and the tier in which its chain goes on: -1 at the end.
struct Node {
    const ResearchDesign* Design = nullptr;
    int Tier = -1, NextTier = -1;
};
using Slots = std::vector<Node>;

struct Tree {
    int Generation = 0;
    int UserId = 0;  // who sees what depends on the player
    ResearchManager::Tiers Tiers;
    bool IsSearching = false, HasLines = false;
    OrderedMap<int, PathFinding::Path> Lines;
};

void MakeUsable(Slots& slots, size_t slot) {
    if (slot >= slots.size()) slots.resize(slots.size() + std::max<size_t>(slot - slots.size(), 1) + 1);
}

bool IsFree(Slots& slots, size_t slot) {
    MakeUsable(slots, slot);
    return !slots[slot].Design;
}

// One design for each tier that the chain enters, as far as there are such tiers.
std::vector<Node> ChainFrom(const ResearchDesign* root, int tierCount) {
    std::vector<Node> chain;
    std::unordered_set<int> seen;
    for (const ResearchDesign* design = root; design && seen.insert(design->Id).second;
         design = design->NextTierDesign()) {
        const int tier = design->RequiredLabLevel - 1;
        if (!chain.empty()) chain.back().NextTier = tier;
        chain.push_back({design, tier});
    }
    std::erase_if(chain, [&](const Node& node) { return node.Tier < 0 || node.Tier >= tierCount; });
    return chain;
}

// Whether a straight line from an earlier tier to a later one runs through the slot.
bool IntersectWithStraightResearch(const std::vector<Slots>& tiers, int tier, size_t slot) {
    for (int earlier = 0; earlier < tier; ++earlier)
        if (slot < tiers[earlier].size() && tiers[earlier][slot].NextTier > tier) return true;
    return false;
}

ResearchManager::Tiers BuildTiers() {
    const int tierCount = ShipDesign::HighestLevelForShipDesigns();
    std::vector<Slots> tiers(tierCount);
    const auto chainsFrom = [&](int tier) {
        std::vector<std::vector<Node>> chains;
        for (const ResearchDesign* root : ResearchManager::GetResearchDesignCollectionByLabLevel(tier + 1))
            chains.push_back(ChainFrom(root, tierCount));
        return chains;
    };

    // The chains from the first tier lie straight, one below the other.
    if (tierCount > 0) {
        const std::vector<std::vector<Node>> chains = chainsFrom(0);
        for (const std::vector<Node>& chain : chains) tiers[0].push_back(chain[0]);
        for (size_t slot = 0; slot < chains.size(); ++slot)
            for (size_t step = 1; step < chains[slot].size(); ++step) {
                Slots& slots = tiers[chains[slot][step].Tier];
                MakeUsable(slots, slot);
                slots.insert(slots.begin() + static_cast<std::ptrdiff_t>(slot), chains[slot][step]);
            }
    }
    // The others take the first slot that is free along their whole way. None begins in the last tier.
    for (int tier = 1; tier < tierCount - 1; ++tier)
        for (const std::vector<Node>& chain : chainsFrom(tier)) {
            size_t slot = 0;
            const auto isFree = [&](const Node& node) { return IsFree(tiers[node.Tier], slot); };
            while (!isFree(chain[0]) || IntersectWithStraightResearch(tiers, tier, slot) ||
                   !std::ranges::all_of(chain, isFree))
                ++slot;
            for (const Node& node : chain) tiers[node.Tier][slot] = node;
        }

    ResearchManager::Tiers designs(tierCount);
    for (int tier = 0; tier < tierCount; ++tier)
        for (const Node& node : tiers[tier]) designs[tier].push_back(node.Design);
    return designs;
}

// The search for the lines, with everything that it needs, so that it can run beside the main thread.
struct LineSearch {
    struct Line {
        int DesignId;
        Position From, To;
    };
    PathFinding::Grid Grid;
    std::vector<Line> Lines;

    explicit LineSearch(const ResearchManager::Tiers& tiers);
    OrderedMap<int, PathFinding::Path> Run();
};

PathFinding::Grid MakeGrid(const ResearchManager::Tiers& tiers) {
    using Block = ResearchGridLayoutModel;
    size_t slots = 0;
    for (const auto& tier : tiers) slots = std::max(slots, tier.size());
    const int slotCount = static_cast<int>(slots), tierCount = static_cast<int>(tiers.size());
    // Room for every block, and some for lines that go around them.
    const int rows = std::max(Block::Cols * (tierCount + 2), (Block::Rows + 1) * slotCount);
    const int columns =
        std::max(Block::MapScaleFactor + Block::Rows * (2 * slotCount - 1), (Block::Cols + 1) * tierCount);
    return PathFinding::Grid(rows, std::max(columns, 1));
}

LineSearch::LineSearch(const ResearchManager::Tiers& tiers) : Grid(MakeGrid(tiers)) {
    std::unordered_map<int, ResearchGridLayoutModel> blocks;
    for (int tier = 0; tier < static_cast<int>(tiers.size()); ++tier)
        for (int slot = 0; slot < static_cast<int>(tiers[tier].size()); ++slot) {
            const ResearchDesign* design = tiers[tier][slot];
            if (!design) continue;
            const ResearchGridLayoutModel block{slot, tier};
            blocks.emplace(design->Id, block);
            for (Position cell : block.GetBlockCell()) Grid.BlockCell(cell);
        }

    std::unordered_set<int> visited;
    for (const auto& tier : tiers)
        for (const ResearchDesign* design : tier)
            while (design && visited.insert(design->Id).second) {
                const ResearchDesign* next = design->NextTierDesign();
                const auto from = blocks.find(design->Id), to = next ? blocks.find(next->Id) : blocks.end();
                if (from != blocks.end() && to != blocks.end())
                    Lines.push_back({design->Id, from->second.OutDoor(), to->second.InDoor()});
                design = next;
            }
}

OrderedMap<int, PathFinding::Path> LineSearch::Run() {
    OrderedMap<int, PathFinding::Path> found;
    for (const Line& line : Lines) {
        Grid.UnblockCell(line.To);  // behind a closed door the search would look at every other cell first
        PathFinding::Path path = Grid.GetPath(line.From, line.To);
        if (path.empty()) continue;
        for (Position cell : path) Grid.BlockCell(cell);  // later lines go around it
        found.TryAdd(line.DesignId, std::move(path));
    }
    return found;
}

std::shared_ptr<Tree> currentTree;

const std::shared_ptr<Tree>& CurrentTree() {
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    const int userId = user ? user->Id : 0;
    if (!currentTree || currentTree->Generation != DesignTables::Generation() || currentTree->UserId != userId)
        currentTree = std::make_shared<Tree>(Tree{DesignTables::Generation(), userId, BuildTiers()});
    return currentTree;
}

}  // namespace

ResearchManager::Tiers ResearchManager::GetResearchDesignTreeCollection() { return CurrentTree()->Tiers; }

// Some are only for fleets, and some for nobody.
static bool IsOffered(const ResearchDesign& design) {
    constexpr int Players = 1, Alliances = 2;
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    const int mask = user && user->UserType == UserType::UserTypeAlliance ? Alliances : Players;
    return design.AvailabilityMask & mask && ResearchManager::IsVisibleResearch(design);
}

std::vector<const ResearchDesign*> ResearchManager::GetResearchDesignCollectionByLabLevel(int level) {
    std::vector<const ResearchDesign*> roots;
    for (const ResearchDesign* design : ResearchDesign::AllDesignsList())
        if (design->RequiredLabLevel == level && design->RootResearchDesignId == design->Id && IsOffered(*design))
            roots.push_back(design);
    std::ranges::stable_sort(roots, {}, &ResearchDesign::ResearchDesignType);
    return roots;
}

// ---- The player's research ----

static const std::vector<std::shared_ptr<Research>>& PlayerResearches() {
    static const std::vector<std::shared_ptr<Research>> none;
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    return ship && ship->Researches ? *ship->Researches : none;
}

template <class Predicate>
static std::shared_ptr<Research> FirstResearch(Predicate predicate) {
    for (const std::shared_ptr<Research>& research : PlayerResearches())
        if (predicate(*research)) return research;
    return nullptr;
}

static bool IsCompleted(const Research& research) { return research.ResearchState == ResearchState::Completed; }

std::shared_ptr<Research> ResearchManager::GetResearch(std::optional<int> researchDesignId) {
    if (!researchDesignId) return nullptr;
    return FirstResearch([&](const Research& research) { return research.ResearchDesignId == *researchDesignId; });
}

bool ResearchManager::HasCompletedResearch(int researchDesignId) { return GetResearch(researchDesignId) != nullptr; }

bool ResearchManager::IsFinished(int researchDesignId) {
    const std::shared_ptr<Research> research = GetResearch(researchDesignId);
    return research && IsCompleted(*research);
}

bool ResearchManager::AvailableForResearch(const ResearchDesign& design, int currentLabLevel) {
    if (currentLabLevel < design.RequiredLabLevel) return false;
    if (const auto own = GetResearch(design.Id); own && IsCompleted(*own)) return false;
    if (!design.RequiredResearchDesignId) return true;
    const std::shared_ptr<Research> required = GetResearch(design.RequiredResearchDesignId);
    return required && IsCompleted(*required);
}

bool ResearchManager::HasAnyAvailableResearch(int currentLabLevel) {
    return std::ranges::any_of(ResearchDesign::AllDesignsList(), [&](const ResearchDesign* design) {
        return IsOffered(*design) && AvailableForResearch(*design, currentLabLevel);
    });
}

bool ResearchManager::IsVisibleResearch(const ResearchDesign& design) {
    if (design.VisibilityFlags != VisibilityFlags::HideWhenNotSatisfied &&
        design.VisibilityFlags != VisibilityFlags::AlwaysHide)
        return true;
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship || !ship->Rooms) {
        Core::LogWarning(Core::FormatText("IsVisibleResearch: {0} is null. ResearchDesignId: {1}",
                                          ship ? "Ship.Rooms" : "Ship", design.Id));
        return true;
    }
    for (const std::shared_ptr<Room>& room : *ship->Rooms) {
        const RoomDesign* lab = RoomDesign::FindById(room->RoomDesignId);
        if (lab && lab->RoomType == RoomType::Research)
            return design.VisibilityFlags != VisibilityFlags::AlwaysHide && AvailableForResearch(design, lab->Level);
    }
    return true;
}

const ResearchDesign* ResearchManager::GetNextAvailableResearchDesignByType(ResearchDesignType type) {
    const auto& designs = ResearchDesign::AllDesignsList();
    const auto first = std::ranges::find(designs, type, &ResearchDesign::ResearchDesignType);
    if (first == designs.end()) return nullptr;
    const ResearchDesign* design = ResearchDesign::FindById((*first)->RootResearchDesignId);
    std::unordered_set<int> seen;
    while (design && HasCompletedResearch(design->Id))
        design = seen.insert(design->Id).second ? GetNextResearchDesign(design->Id) : nullptr;
    return design;
}

std::vector<std::shared_ptr<Research>> ResearchManager::GetAllCompletedResearchOfType(ResearchDesignType type) {
    std::vector<std::shared_ptr<Research>> completed;
    for (const std::shared_ptr<Research>& research : PlayerResearches()) {
        const ResearchDesign* design = research->ResearchDesign();
        if (IsCompleted(*research) && design && design->ResearchDesignType == type) completed.push_back(research);
    }
    return completed;
}

std::shared_ptr<Research> ResearchManager::GetHighestCompletedResearchOfType(ResearchDesignType type) {
    const auto completed = GetAllCompletedResearchOfType(type);
    const auto highest = std::ranges::max_element(completed, {}, [](const std::shared_ptr<Research>& research) {
        return research->ResearchDesign()->ResearchTime;
    });
    return highest == completed.end() ? nullptr : *highest;
}

std::shared_ptr<Research> ResearchManager::GetHighestCompletedResearchOfSameRootDesignId(int rootResearchDesignId) {
    std::shared_ptr<Research> highest;
    for (const std::shared_ptr<Research>& research : PlayerResearches()) {
        const ResearchDesign* design = research->ResearchDesign();
        if (!IsCompleted(*research) || !design || design->RootResearchDesignId != rootResearchDesignId) continue;
        if (!highest || research->ResearchDesignId > highest->ResearchDesignId) highest = research;
    }
    return highest;
}

std::shared_ptr<Research> ResearchManager::GetFirstResearchingResearch() {
    return FirstResearch([](const Research& research) { return research.ResearchState == ResearchState::Researching; });
}

void ResearchManager::CompleteResearch(Research& research) {
    research.ResearchState = ResearchState::Completed;
    UpdateAffectedItems(research);
}

static bool Replace(OVResourceGroup& group, int itemDesignId, int betterItemDesignId) {
    if (group.resourceId != itemDesignId) return false;
    group.resourceId = betterItemDesignId;
    return true;
}

void ResearchManager::UpdateAffectedItems(const Research& research) {
    const ItemDesign& upgraded = ItemManager::GetItemDesignByResearchDesignId(research.ResearchDesignId);
    const ItemDesign* parent = upgraded.ParentDesign();
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    Item* owned = parent && ship ? ship->GetItemByItemDesignId(parent->Id) : nullptr;
    if (!owned) return;

    for (const std::shared_ptr<Room>& room : Each(ship->Rooms)) {
        if (!ship->FindRoomLayout(room->Id)) continue;
        std::vector<OVResourceGroup> queue = room->ManufactureItemQueue();
        bool isQueued = false;
        for (OVResourceGroup& group : queue) isQueued |= Replace(group, parent->Id, upgraded.Id);
        if (isQueued) room->SetManufactureItemQueue(queue);

        std::vector<std::string> salvage;
        bool isSalvaged = false;
        for (std::string_view part : Core::SplitKeepEmpty(room->SalvageString, '|')) {
            OVResourceGroup group;
            group.ParseRewardString(part);
            const bool isBetter = Replace(group, parent->Id, upgraded.Id);
            isSalvaged |= isBetter;
            salvage.push_back(isBetter ? group.ConvertCurrencyTypeToStringFormat(true, true) : std::string(part));
        }
        if (isSalvaged) room->SalvageString = Core::Join(salvage, "|");
    }
    owned->ItemDesignId = upgraded.Id;
}

// ---- Named, but read by nobody ----

void ResearchManager::InitForFirstRuntime() {
    const std::shared_ptr<Tree> tree = CurrentTree();
    if (std::exchange(tree->IsSearching, true)) return;
    Services().Workers->Run([tree, search = LineSearch(tree->Tiers)]() mutable {
        Services().Workers->ToMain([tree, lines = search.Run()] { tree->Lines = lines, tree->HasLines = true; });
    });
}

bool ResearchManager::ResearchParsedComplete() {
    InitForFirstRuntime();  // designs that arrived meanwhile need new lines
    return CurrentTree()->HasLines;
}

const OrderedMap<int, PathFinding::Path>& ResearchManager::ResearchConnectionPathDic() { return CurrentTree()->Lines; }

int ResearchManager::GetTotalCompletedResearch() {
    return static_cast<int>(std::ranges::count_if(
        PlayerResearches(), [](const std::shared_ptr<Research>& research) { return IsCompleted(*research); }));
}

std::shared_ptr<Research> ResearchManager::GetFirstUncompletedResearch() {
    return FirstResearch(std::not_fn(IsCompleted));
}

}  // namespace SharedModel
