#include "LocalServer/Trials/CrewCare.h"

#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/Helpers/DrawHelper.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"
#include "SharedModel/Validations/Validations.h"

namespace LocalServer {

// ---- Wishes ----

static void WishForNewcomers(Sitting& sitting, double liking, Wishes& wishes) {
    const Ship& ship = sitting.Ship();
    if (ship.TotalCrewInShip() >= ship.CrewCapacity()) return;
    for (const DrawDesign* drink : DrawDesign::AllDesignsList()) {
        if (DrawHelper::MissingResearch(ship, *drink)) continue;
        const auto order = [&sitting, drink](bool useKorrin) {
            return sitting.Do<DrawRequest>(
                [&](auto& request) { request.DrawDesignId = drink->Id, request.UseKorrinConvert = useKorrin; });
        };
        wishes.push_back({drink->DrawName.Value(), DrawHelper::CalculateCost(ship, *drink), liking, order});
    }
}

// They cost so much gas together that a larger hull would have to wait for ever.
static void WishForLessons(Sitting& sitting, Wishes& wishes) {
    constexpr double liking = 0.4;
    Ship& ship = sitting.Ship();
    // Where no stat is offered, points for research, or now and then for training.
    const bool isForTraining = ship.TotalResearchPoint() > 4 * ship.TotalTrainingPoint();
    for (const std::shared_ptr<Character>& member : Each(ship.Characters)) {
        if (!CharacterBLL::CanLevelUp(ship, *member)) continue;
        const int stat = member->GetStatUpChoices()[isForTraining]->Id;
        const auto learn = [&sitting, id = member->Id, stat](bool useKorrin) {
            return sitting.Do<UpgradeCharacterRequest>([&](auto& request) {
                request.CharacterId = id, request.CharacterStatDesignId = stat, request.UseKorrinConvert = useKorrin;
            });
        };
        wishes.push_back({member->CharacterName.Value() + " Lv" + std::to_string(member->Level + 1),
                          ParseObject().AddGas(member->CalculateUpgradeGasCost(ship)), liking, learn});
    }
}

// Null where they are elsewhere, or have no use for it.
static const Room* GymFor(const Ship& ship, const Character& member) {
    constexpr int mostFatigue = 50;
    const RoomLayout* const place = ship.GetCharacterRoomLayout(member.Id);
    const Room* const gym = place ? ship.GetRoom(place->Id) : nullptr;
    const bool isReady = gym && gym->IsTrainingRoom() && ship.IsBuilt(*gym) && member.IsCharacterOwned() &&
                         !member.IsTraining() && member.CurrentFatigue() <= mostFatigue &&
                         member.TotalStatUsed() < member.Design().TrainingCapacity;
    return isReady ? gym : nullptr;
}

static void WishForTraining(Sitting& sitting, Wishes& wishes) {
    for (const std::shared_ptr<Character>& member : Each(sitting.Ship().Characters)) {
        const Room* const gym = GymFor(sitting.Ship(), *member);
        if (!gym) continue;
        const int level = gym->Design().Capacity;
        for (const TrainingDesign* first : TrainingDesign::AllDesignsList()) {
            if (first->RequiredTrainingDesignId || first->RequiredRoomLevel > level || !first->IsResearched() ||
                first->Rank != gym->Design().ItemRank)
                continue;
            const TrainingDesign& training = *first->GetTopAvailableTrainingDesign(level);
            const auto begin = [&sitting, &training, id = member->Id](bool) {
                return sitting.Do<AddTrainingRequest>(
                    [&](auto& request) { request.CharacterIdToTrain = id, request.TrainingDesignId = training.Id; });
            };
            wishes.push_back({.Name = training.TrainingName.Value(),
                              .Cost = ParseObject::Parse(training.CostString),
                              .Get = begin,
                              .MayConvert = false});
        }
    }
}

void WishForCrew(Sitting& sitting, bool isFondOfThem, Wishes& wishes) {
    WishForNewcomers(sitting, isFondOfThem ? 3 : 1, wishes);
    WishForLessons(sitting, wishes);
    WishForTraining(sitting, wishes);
}

void EndTrainings(Sitting& sitting) {
    std::vector<int> ready;
    for (const std::shared_ptr<Character>& member : Each(sitting.Ship().Characters))
        if (member->IsTraining() && member->TrainingTimeRemaining() <= 0) ready.push_back(member->Id);
    for (const int id : ready)
        sitting.Ask<FinishTrainingRequest>([&](auto& request) { request.FinishedCharacterId = id; });
}

// ---- Where they are, and what they wear ----

static bool NeedsHands(const Room& room) {
    return room.RoomType() != RoomType::Bedroom && room.Design().MaxSystemPower + room.Design().MaxPowerGenerated > 0;
}

void PlaceCrew(Sitting& sitting) {
    std::vector<int> guns, others, idle;
    for (const Room* room : sitting.Ship().ActiveRoomLayoutsToRooms()) {
        const RoomLayout& place = *sitting.Ship().FindRoomLayout(room->Id);
        if (room->RoomType() == RoomType::Bedroom)
            for (const auto& [id, member] : place.CharacterLayouts) idle.push_back(id);
        if (NeedsHands(*room) && place.CharacterLayouts.empty())
            (room->RoomType() == RoomType::Weapon ? guns : others).push_back(room->Id);
    }
    guns.insert(guns.end(), others.begin(), others.end());
    for (size_t i = 0; i < std::min(guns.size(), idle.size()); ++i)
        sitting.Ask<MoveCharacterToRoomRequest>([&](auto& request) {
            request.CharacterId = idle[i], request.ToRoomId = guns[i];
            request.FromRoomId = sitting.Ship().GetCharacterRoomLayout(idle[i])->Id;
        });
}

bool Lacks(const Ship& ship, Character& member, const ItemDesign& design) {
    const CharacterLayout* const place = ship.GetCharacterLayout(member.Id);
    Item item;
    item.ItemDesignId = design.Id, item.Quantity = 1;
    return place && member.IsCharacterOwned() && IsCharacterCanWearItem(item, member)().IsValid() &&
           std::ranges::none_of(place->ItemLayouts, [&](const ItemLayout& worn) {
               return OrBlank(worn.ItemDesign()).ItemSubType == design.ItemSubType;
           });
}

void DressCrew(Sitting& sitting) {
    std::map<int, int> fittings;  // items by who puts them on
    for (const std::shared_ptr<Item>& item : Each(sitting.Ship().Items)) {
        const ItemDesign& design = OrBlank(item->ItemDesign());
        if (design.ItemType != ItemType::Equipment || item->QuantityAvailable() < 1) continue;
        for (const std::shared_ptr<Character>& member : Each(sitting.Ship().Characters))
            if (Lacks(sitting.Ship(), *member, design) && fittings.try_emplace(member->Id, item->Id).second) break;
    }
    for (const auto& [member, item] : fittings)
        sitting.Ask<EquipItemRequest>([&](auto& request) { request.CharacterId = member, request.ItemId = item; });
}

}  // namespace LocalServer
