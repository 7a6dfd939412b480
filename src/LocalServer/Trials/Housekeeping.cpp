#include "LocalServer/Trials/Housekeeping.h"

#include "LocalServer/Leagues.h"
#include "LocalServer/Settle.h"
#include "LocalServer/Trials/Bargains.h"
#include "LocalServer/Trials/CrewCare.h"
#include "LocalServer/Trials/Sitting.h"
#include "LocalServer/Trials/Voyages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/ItemMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Apis/ResearchMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Helpers/KorrinHelper.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Results.h"

namespace LocalServer {

// ---- Where rooms go ----

static int ShaftColumn(SharedModel::Ship& ship) {
    const auto lift = std::ranges::find_if(Each(ship.Rooms), [&](const std::shared_ptr<Room>& room) {
        return room->RoomType() == RoomType::Lift && ship.FindRoomLayout(room->Id);
    });
    return ship.FindRoomLayout((*lift)->Id)->Column;
}

std::optional<std::pair<int, int>> PlaceFor(const RoomDesign& room, SharedModel::Ship& ship) {
    constexpr int deck = 2;
    const ShipDesign& hull = *ship.ShipDesign();
    const bool isLift = room.RoomType == RoomType::Lift;
    const int shaft = ShaftColumn(ship);
    std::optional<std::pair<int, int>> best;
    const auto distance = [&](int column) { return std::abs(2 * column + room.Columns - 2 * shaft - 1); };
    for (int row = isLift ? 0 : deck - room.Rows; row < hull.Rows; row += isLift ? 1 : deck)
        for (int column = 0; column < hull.Columns; ++column)
            if ((!isLift || column == shaft) && ship.CanPlaceIntoShip(room.Id, column, row) &&
                (!best || distance(column) < distance(best->first)))
                best = {column, row};
    return best;
}

namespace {

class Captain : Sitting {
public:
    Captain(TrialGame& game, Taste taste, int savings) : Sitting(game, savings), _taste(taste) {}

    Housework Keep() {
        Ask<HeartbeatRequest>();
        TakeGifts();
        Collect();
        HearStories(*this);
        if (_taste != Taste::Idleness) {
            PlaceStoredRooms();
            EndTrainings(*this);
            while (Spend()) TakeGifts();
        }
        PlaceCrew(*this);
        DressCrew(*this);
        FitModules(*this);
        UseThings(*this);
        MakeThings(*this);
        GoToMarket(*this);
        Mend();
        SendOut(*this);
        TellWhatIsUnderWay();
        return std::move(Work);
    }

private:
    // ---- What comes in ----

    void TakeGifts() {
        std::vector<int> tasks, achievements;
        for (const auto& [id, task] : Ship().UserTasks)
            if (task->ShouldShowFromVisualString() && task->IsReadyForCollectReward()) tasks.push_back(id);
        for (const auto& [id, achievement] : Ship().UserAchievements)
            if (OrBlank(achievement->AchievementDesign()).IsAvailable() && achievement->IsCollectable())
                achievements.push_back(achievement->AchievementDesignId);
        for (const int id : tasks) Ask<CollectTaskRewardRequest>([&](auto& request) { request.TaskId = id; });
        for (const int id : achievements)
            Ask<CollectAchievementRewardRequest>([&](auto& request) { request.AchievementDesignId = id; });
        for (const PromotionDesign* pack : PromotionDesign::IapDesigns())
            if (Ship().CheckRequirementString(pack->RequirementString.Value())) {
                Ask<PurchaseCatalogRequest>([&](auto& request) { request.Argument = pack->Id; });
                break;  // one a day
            }
        if (std::ranges::any_of(Each(Me().Desk().Mails), std::not_fn(&Message::IsRewardClaimed)))
            Ask<ClaimAllMailRequest>();
    }

    void Collect() {
        std::vector<int> full;
        for (const std::shared_ptr<Room>& room : Each(Ship().Rooms)) {
            const ItemType made = room->Design().ManufactureType;
            if ((made == ItemType::Mineral || made == ItemType::Gas) && Ship().IsBuilt(*room) &&
                room->CalculateCollectingResources(*Services().Client->CurrentSettings(), Ship(),
                                                   Core::Clock::UtcNow()) > 0)
                full.push_back(room->Id);
        }
        for (const int id : full) Ask<CollectResourcesRequest>([&](auto& request) { request.RoomId = id; });
    }

    // ---- What is wanted ----

    // The first wish that can be paid. What is saved for those before it is not touched.
    bool Spend() {
        Wishes wishes;
        WishForHull(wishes);
        WishForRooms(wishes);
        WishForUpgrades(wishes);
        WishForResearch(wishes);
        WishForAmmunition(wishes);
        WishForCrew(*this, _taste == Taste::Crew, wishes);
        std::ranges::stable_sort(wishes, {}, &Wish::Rank);
        ParseObject saved = PriceOfFights();
        bool isSaving = false;
        Work.Lacks.clear();
        for (const Wish& wish : wishes) {
            if (_refused.contains(wish.Name)) continue;
            if (!FitsIntoStores(wish.Cost)) {
                Work.Lacks.push_back({wish.Name, wish.Cost, "The stores are too small for its price."});
                continue;
            }
            const ParseObject missing = MissingFor(wish.Cost, saved);
            const bool isThere = missing.Items.empty();
            if (isThere || (!isSaving && wish.MayConvert && CanConvert(missing))) {
                if (!wish.Get(!isThere)) _refused.insert(wish.Name);
                else if (wish.Lasts) Work.Did.push_back(wish.Name);
                return true;
            }
            Work.Lacks.push_back({wish.Name, missing});
            if (!IsOfOreAndGas(missing)) continue;  // points come by themselves, or not
            saved.Add(wish.Cost);
            isSaving = true;
        }
        return false;
    }

    // Leagues take something for each search.
    ParseObject PriceOfFights() const {
        constexpr int fights = 3;
        const UserLeague* const standing = StandingOf(Me().Realm(), Me().Id());
        return standing ? OrBlank(standing->LeagueDesign()).MatchCostObject() * fights : ParseObject();
    }
    ParseObject MissingFor(const ParseObject& cost, const ParseObject& saved) const {
        ParseObject missing = Ship().MissingFor(cost + saved + ParseObject().AddKorrin(Savings));
        std::erase_if(missing.Items, [&](const ParseEntity& part) { return !cost.ItemCount(part.designId); });
        return missing;
    }
    bool FitsIntoStores(const ParseObject& cost) const {
        return cost.Mineral() <= Ship().TotalMineralStorage() && cost.Gas() <= Ship().TotalGasStorage();
    }
    static bool IsOfOreAndGas(const ParseObject& cost) { return cost.Gas() + cost.Mineral() == cost.Quantity(); }
    // Korrin covers what ore and gas lack.
    bool CanConvert(const ParseObject& missing) const {
        return IsOfOreAndGas(missing) &&
               KorrinHelper::NeedKorrinFor(missing, User().CurrentVipDesign()) <= SpareKorrin();
    }

    // ---- The hull ----

    void WishForHull(Wishes& wishes) {
        if (Ship().UpgradeShipDesignId || _taste == Taste::SmallShips) return;
        for (const ShipDesign* hull : ShipDesign::AllDesignsList()) {
            if (hull->ShipLevel <= Ship().ShipLevel() || !HullBLL::IsOpen(User(), Ship(), *hull)) continue;
            wishes.push_back({hull->ShipDesignName.Value(), HullBLL::Cost(User(), Ship(), *hull), 12,
                              [this, hull](bool useKorrin) { return MoveInto(*hull, useKorrin); }});
        }
    }
    bool MoveInto(const ShipDesign& hull, bool useKorrin) {
        const bool isAgreed = Do<UpgradeShipRequest>(
            [&](auto& request) { request.ShipDesignId = hull.Id, request.UseKorrinConvert = useKorrin; });
        if (isAgreed && CanHurry(SecondsInDock(Me()))) {
            Ask<SpeedUpShipUpgradeUsingCreditsRequest>([&](auto& request) { request.ShipId = Ship().Id; });
            _tooLarge.clear();
            PlaceStoredRooms();
        }
        return isAgreed;
    }

    // ---- Rooms ----

    double LikingFor(const RoomDesign& room) const {
        int made = 0, used = 0;
        for (const Room* present : Ship().ActiveRoomLayoutsToRooms())
            made += present->Design().MaxPowerGenerated, used += present->Design().MaxSystemPower;
        switch (room.RoomType) {
            case RoomType::Lift: return room.Level > 1 ? 0.5 : 10;
            case RoomType::Bridge: return 4;  // larger hulls ask for it
            case RoomType::Reactor: return made < used ? 10 : 1;
            case RoomType::Storage:
            case RoomType::Mineral:
            case RoomType::Gas: return 2;
            case RoomType::Research: return 2;
            case RoomType::Hyperspace: return room.Level > 1 ? 1 : 20;  // they want to see the world
            case RoomType::Weapon:
            case RoomType::Carrier: return _taste == Taste::Guns ? 3 : 1;
            case RoomType::Shield:
            case RoomType::Engine: return _taste == Taste::Shields ? 3 : 1;
            case RoomType::Bedroom:
            case RoomType::Medical:
            case RoomType::Training:
            case RoomType::Teleport: return _taste == Taste::Crew ? 3 : 1;
            case RoomType::Council: return room.Level > 1 ? 0.5 : 100;  // they want company, and it needs much room
            case RoomType::Hull: return 0.03;                           // what is left is for them
            default: return 0.5;
        }
    }

    void PlaceStoredRooms() {
        for (const std::shared_ptr<Room>& stored : Ship().InventoryRooms()) {
            const int id = stored->Id;
            if (const auto place = PlaceFor(stored->Design(), Ship()))
                Ask<MoveRoomRequest>([&](auto& request) {
                    request.RoomId = id, request.Column = place->first, request.Row = place->second;
                });
        }
    }

    bool CanBuild(const RoomDesign& design) const {
        const RoomDesignPurchase* const offer = RoomDesignPurchase::FindValid(design.Id);
        const bool isUseless = design.RoomType == RoomType::Corridor || design.RoomType == RoomType::Wall;
        return !isUseless && offer && !offer->IsReachedBy(Ship()) && design.MinShipLevel <= Ship().ShipLevel() &&
               design.RequirementsMet();
    }

    void WishForRooms(Wishes& wishes) {
        if (!Ship().HasFreeDrone()) return;
        std::set<int> kinds;
        for (const RoomDesignPurchase* offer : RoomDesignPurchase::AllDesignsList()) kinds.insert(offer->RoomDesignId);
        for (const int kind : kinds) {
            const RoomDesign& design = *RoomDesign::FindById(kind);
            if (_tooLarge.contains(kind) || !CanBuild(design)) continue;
            if (const auto place = PlaceFor(design, Ship()))
                wishes.push_back({design.RoomName.Value(), design.UpgradeCostParseObject(), LikingFor(design),
                                  [this, &design, place](bool useKorrin) { return Build(design, *place, useKorrin); }});
            else _tooLarge.insert(kind);
        }
    }
    bool Build(const RoomDesign& design, std::pair<int, int> place, bool useKorrin) {
        const bool isAgreed = Do<BuyRoomRequest>([&](auto& request) {
            request.RoomDesignId = design.Id, request.Column = place.first, request.Row = place.second;
            request.UseKorrinConvert = useKorrin;
        });
        if (isAgreed) Hurry(Ship().Rooms->back()->Id);
        return isAgreed;
    }

    void WishForUpgrades(Wishes& wishes) {
        if (!Ship().HasFreeDrone()) return;
        for (const Room* room : Ship().ActiveRoomLayoutsToRooms()) {
            const RoomDesign* const next = room->Design().NextUpgradeRoomDesign();
            if (!next || Ship().FindRoomLayout(room->Id)->HasBuilders() || next->MinShipLevel > Ship().ShipLevel() ||
                !next->RequirementsMet())
                continue;
            wishes.push_back({next->RoomName.Value(), room->CostToBecome(*next), LikingFor(*next),
                              [this, id = room->Id, next](bool useKorrin) { return Upgrade(id, *next, useKorrin); }});
        }
    }
    bool Upgrade(int roomId, const RoomDesign& next, bool useKorrin) {
        const bool isAgreed = Do<UpgradeRoomRequest>([&](auto& request) {
            request.RoomId = roomId, request.UpgradeRoomDesignId = next.Id, request.UseKorrinConvert = useKorrin;
        });
        if (isAgreed) Hurry(roomId);
        return isAgreed;
    }

    // The last minutes are free.
    void Hurry(int roomId) {
        const RoomLayout* const place = Ship().FindRoomLayout(roomId);
        if (place->HasBuilders() && CanHurry(place->ConstructionTimeElapsed()))
            Ask<SpeedUpRoomConstructionUsingCreditsRequest>([&](auto& request) { request.RoomId = roomId; });
    }

    // ---- Research ----

    void WishForResearch(Wishes& wishes) {
        const int level = OrBlank(Ship().BestLaboratory()).Level;
        const ResearchDesign* const drone = ResearchDesign::GetNextDroneResearchDesign();
        if (drone && Ship().ShipLevel() >= ResearchDesign::ShipLevelForDrones)
            wishes.push_back({drone->ResearchName.Value(), drone->CostParseObject(), 8,
                              [this](bool) { return Do<ResearchConstructionDroneRequest>(); }, false});
        if (!level || ResearchManager::GetFirstResearchingResearch()) return;
        for (const ResearchDesign* design : ResearchDesign::AllDesignsList()) {
            if (!(design->AvailabilityMask & 1) || !ResearchManager::IsVisibleResearch(*design) ||
                !ResearchManager::AvailableForResearch(*design, level))
                continue;
            wishes.push_back({design->ResearchName.Value(), design->CostParseObject(), 2,
                              [this, design](bool useKorrin) { return Learn(*design, useKorrin); }});
        }
    }
    bool Learn(const ResearchDesign& design, bool useKorrin) {
        const bool isAgreed = Do<AddResearchByPointRequest>(
            [&](auto& request) { request.ResearchDesignId = design.Id, request.UseKorrinConvert = useKorrin; });
        if (isAgreed && CanHurry(design.ResearchTime))
            Ask<SpeedUpResearchUsingCreditsRequest>([&](auto& request) { request.ResearchId = design.Id; });
        return isAgreed;
    }

    // ---- Ammunition ----

    void WishForAmmunition(Wishes& wishes) {
        for (const Room* room : Ship().ActiveRoomLayoutsToRooms()) {
            const RoomDesign& design = room->Design();
            const RoomLayout* const place = Ship().GetRoomLayout(room->Id);
            if (!design.CanManufactureAmmo() || place->HasBuilders()) continue;
            const AmmoLayout held = place->AmmoLayout.value_or(AmmoLayout());
            const auto kinds = design.AvailableItemDesigns(Ship().Researches);
            if (kinds.empty()) continue;
            const ItemDesign& kind = *kinds.front();
            const int count = kind.ItemSpace > 0 ? (design.Capacity - held.CapacityUsed()) / kind.ItemSpace : 0;
            const ParseObject cost = kind.ManufactureCostObject() * count;
            if (count < 1 || cost.Quantity() < 1) continue;  // what costs nothing is always there
            const int queued = held.AmmoManufacture.ItemCount(kind.Id);
            wishes.push_back({kind.ItemDesignName.Value(), cost, 10,
                              [=, this, id = room->Id, &kind](bool useKorrin) {
                                  return Load(id, ParseObject(ParseEntity(kind.Id, queued + count)), useKorrin);
                              },
                              true, false});
        }
    }
    bool Load(int roomId, const ParseObject& order, bool useKorrin) {
        const bool isAgreed = Do<BuyMissileRequest>([&](auto& request) {
            request.RoomId = roomId, request.ItemDesignString = order.ToParseString(false);
            request.UseKorrinConvert = useKorrin;
        });
        if (isAgreed && Ship().GetRoom(roomId)->HasFreeDailyAmmoRush())
            Ask<SpeedUpBuildingMissilesUsingCreditsRequest>([&](auto& request) { request.RoomId = roomId; });
        return isAgreed;
    }

    // ---- What is under way ----

    void Mend() {
        const double seconds = Ship().SecondsToRepair();
        if (seconds > 0 && CanHurry(seconds)) Ask<SpeedUpShipHpRequest>();
    }

    void TellWhatIsUnderWay() {
        for (const Room* room : Ship().ActiveRoomLayoutsToRooms())
            if (Ship().FindRoomLayout(room->Id)->HasBuilders())
                Work.WaitsFor.push_back(
                    OrBlank(RoomDesign::FindById(room->UpgradeRoomDesignId.value_or(room->RoomDesignId)))
                        .RoomName.Value());
        if (const auto research = ResearchManager::GetFirstResearchingResearch())
            Work.WaitsFor.push_back(research->ResearchDesign()->ResearchName.Value());
        if (Ship().UpgradeShipDesignId) Work.WaitsFor.push_back(Ship().UpgradeShipDesign()->ShipDesignName.Value());
    }

    const Taste _taste;
    std::set<std::string> _refused;
    std::set<int> _tooLarge;  // rooms for which this hull has no place left
};

}  // namespace

Housework KeepHouse(TrialGame& game, Taste taste, int savings) { return Captain(game, taste, savings).Keep(); }

}  // namespace LocalServer
