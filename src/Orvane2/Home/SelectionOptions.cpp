#include <cmath>

#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Home/SelectionMenu.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using enum EntitySelectionEnum;
using SharedModel::ItemType;
using SharedModel::RoomType;
using Options = std::vector<SelectionOption>;

static void AddFleet(Options& options) {
    const bool isInFleet = Player().AllianceId.has_value();
    options.push_back({isInFleet ? RoomAllianceCommand : RoomAlliance});
    if (SharedModel::Services().Client->StationLogin()) options.push_back({RoomDeploy});
    else if (SharedModel::IsFleetMember(Player().AllianceMembership)) options.push_back({RoomRequest});
}

static void AddRefill(Options& options, const SharedModel::Room& room) {
    const std::optional<SharedModel::ParseObject> cost = Deeds::RefillCost(room);
    if (!cost) return;
    if (cost->Quantity() <= 0) return options.push_back({RoomRefillFull});
    if (SharedModel::Services().Client->StationLogin()) return options.push_back({RoomRefillSupplyRed});
    options.push_back({PlayersShip().HasEnoughItems(*cost) ? RoomRefillFuelWhite : RoomRefillFuelRed, cost});
}

// The price is that of the first design that the player may build.
static SelectionOption UpgradeOrProfile(const SharedModel::RoomDesign& design) {
    for (const SharedModel::RoomDesign* const next : design.UpgradedRoomDesigns()) {
        if (next->MinShipLevel > PlayersShip().ShipLevel() || !next->RequirementsMet()) continue;
        const SharedModel::ParseObject cost = next->UpgradeCostParseObject();
        return {PlayersShip().HasEnoughItemsWithReservedCount(cost) ? RoomUpgradeWhite : RoomUpgradeRed};
    }
    return {RoomProfile};
}

static bool CanTrain(const SharedModel::Character& character) {
    return character.IsAvailable() && !character.IsBorrowedCrew();
}

Options OptionsFor(const SharedModel::Room& room) {
    const SharedModel::Ship& ship = PlayersShip();
    const SharedModel::RoomLayout* const place = ship.FindRoomLayout(room.Id);
    if (!place) return {};
    const SharedModel::RoomDesign& design = room.Design();
    using enum SharedModel::RoomStatus;
    Options options;
    const bool hasPower = design.MaxPowerGenerated > 0 || design.MaxSystemPower > 0;
    if (place->RoomLayoutStatus != Building && ship.HasRoomOfType(RoomType::Command) &&
        design.RoomType != RoomType::Reactor && hasPower)
        options.push_back({RoomAI});
    if (place->RoomLayoutStatus != Normal) {
        const double remaining = std::trunc(room.ConstructionTimeRemaining(ship));
        options.push_back({RoomCancel});
        options.push_back(
            {RoomRush, SharedModel::ParseObject().AddKorrin(Player().GetKorrinNeededToSpeedUp(remaining))});
        return options;
    }
    const bool isCouncil = design.RoomType == RoomType::Council;
    if (!isCouncil || !SharedModel::Services().Client->StationLogin()) options.push_back({RoomRemove});
    if (isCouncil) AddFleet(options);
    if (design.ManufactureType == ItemType::Android) options.push_back({RoomDroidBuild});
    else if (design.ManufactureType == ItemType::Ammunition || design.ManufactureType == ItemType::Craft)
        options.push_back({RoomBuild});
    AddRefill(options, room);
    if (design.RoomType == RoomType::Research) options.push_back({RoomResearch});
    if (design.RoomType == RoomType::Recycling) options.push_back({RoomRecycle});
    options.push_back(UpgradeOrProfile(design));
    return options;
}

Options OptionsFor(const SharedModel::Character& character) {
    const bool canLevelUp = character.IsAvailable() && SharedModel::CharacterBLL::HasXpForLevel(character);
    const SelectionOption last{canLevelUp ? CharacterLevelUp : CharacterProfile};
    // The gains can be collected anywhere.
    if (CanTrain(character) && character.IsTrainingFinishedFromClient()) return {{CharacterTrainFinish}, last};

    const SharedModel::RoomLayout* const place = PlayersShip().GetCharacterRoomLayout(character.Id);
    const SharedModel::Room* const room = place ? PlayersShip().GetRoom(place->Id) : nullptr;
    const bool isBuilt = place && !place->HasBuilders();
    // Whoever is at it goes on while the gym is upgraded.
    const bool isInGym = room && room->RoomType() == RoomType::Training && (isBuilt || character.IsTraining());
    const bool canTrain = isInGym && CanTrain(character);
    Options options;
    if (!canTrain || !character.IsTraining()) options.push_back({CharacterRemove});
    if (PlayersShip().HasRoomOfType(RoomType::Command)) options.push_back({CharacterAI});
    if (canTrain && character.IsTraining()) {
        options.push_back({CharacterRush, character.RushTrainingCost()});
        options.push_back({CharacterTrainActive});
    } else if (canTrain) {
        options.push_back({CharacterTrain});
    }
    options.push_back(last);
    return options;
}

Options OptionsFor(const SharedModel::Item& module) {
    Options options{{ModuleProfile}, {ModuleRemove}};
    const SharedModel::ItemDesign& design = SharedModel::OrBlank(module.ItemDesign());
    if (design.IsDestroyed()) options.push_back({ModuleRepair, design.ManufactureCostObject()});
    return options;
}

}  // namespace Orvane2
