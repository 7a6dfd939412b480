#include <algorithm>

#include "Core/Format.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Home/Flights.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Home/Questions.h"
#include "Orvane2/Home/RoomActions.h"
#include "Orvane2/Session/Outside.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertElements.h"

namespace Orvane2::Home {

using SharedModel::ItemType;
using SharedModel::Room;
using SharedModel::RoomLayout;
using SharedModel::RoomType;
using SharedModel::Ship;
using SharedModel::Translate;
using TenvoEngine::AlertController;

// ---- What speaks against it ----

struct Refusal {
    std::string_view Title, Text;
};

static std::vector<SharedModel::Character*> CrewOf(const Ship& ship, const RoomLayout& place) {
    std::vector<SharedModel::Character*> crew;
    for (const auto& [id, layout] : place.CharacterLayouts)
        if (SharedModel::Character* const character = ship.GetCharacter(id)) crew.push_back(character);
    return crew;
}

static std::optional<Refusal> WhyNoBedroomLess(const Ship& ship, const Room& room, const RoomLayout& place) {
    const std::vector<SharedModel::Character*> crew = CrewOf(ship, place);
    const auto own = std::ranges::count_if(crew, [](const auto* character) { return character->IsOwnedByPlayer(); });
    const auto sleepers = ship.TotalCrewInShip() - own;
    if (ship.CountPlacedRoomsOfType(RoomType::Bedroom) == 1 || sleepers > ship.CrewCapacity() - room.Design().Capacity)
        return Refusal{"But where will we sleep?",
                       "There won't be enough bedroom space for the crew if we remove this!"};
    if (std::ranges::any_of(crew, [](const auto* character) { return !character->IsAvailable(); }))
        return Refusal{"Error",
                       "You have crew in this room that are currently unavailable due to Prestige merging. Try again "
                       "when the merge is complete."};
    return {};
}

static std::optional<Refusal> WhyNotStored(const Ship& ship, const Room& room, const RoomLayout& place) {
    if (place.RoomLayoutStatus != SharedModel::RoomStatus::Normal)
        return Refusal{"Error", "You can't store a room that is under construction."};
    const std::vector<SharedModel::Character*> crew = CrewOf(ship, place);
    const bool isOnStation = SharedModel::Services().Client->StationLogin();
    if (!isOnStation && !crew.empty() && ship.TotalCrewInShip() <= static_cast<int>(crew.size()))
        return Refusal{"Error", "You need to keep at least one character on your ship to keep it safe and running!"};
    switch (room.RoomType()) {
        case RoomType::Training:
            if (std::ranges::any_of(
                    crew, [](const auto* one) { return one->IsTraining() && one->TrainingTimeRemaining() > 0; }))
                return Refusal{"Error",
                               "You can't remove this room as there is a character that is currently in training."};
            break;
        case RoomType::Research:
            if (SharedModel::ResearchManager::GetFirstResearchingResearch())
                return Refusal{"Oops", "You can't remove the Laboratory while it is researching."};
            break;
        case RoomType::Council:
            if (SharedModel::OrBlank(ship.User).AllianceId.value_or(0))
                return Refusal{"Error", "You can't remove the Fleet Council room while you are still in a Fleet."};
            break;
        case RoomType::Reactor:
            if (ship.TotalFunctioningReactors() == 1)
                return Refusal{"Error", "You need at least one functioning reactor to power the ship."};
            break;
        case RoomType::Bedroom:
            if (!isOnStation) return WhyNoBedroomLess(ship, room, place);
            break;
        default: break;
    }
    return {};
}

// ---- What would be lost with it ----

static void AddToStock(Ship& ship, ItemType type, int quantity) {
    if (quantity == 0) return;
    if (type == ItemType::Mineral) ship.SetTotalMinerals(ship.TotalMinerals() + quantity);
    else ship.SetTotalGas(ship.TotalGas() + quantity);
}

// What the other stores cannot take is lost. Gives how much that is, or none when the room has to stay.
static Engine::Operation<std::optional<int>> AskToEmptyStore(std::shared_ptr<Ship> ship,
                                                             const SharedModel::RoomDesign& design) {
    const bool isMineral = design.ManufactureType == ItemType::Mineral;
    if (design.ManufactureType == ItemType::Equipment) {
        const int excess = design.Capacity + ship->TotalItemSpaceUsed() - ship->ItemCapacity();
        if (excess > 0)
            AlertController::ShowBasicAlert(
                Translate("Oops"),
                Core::FormatText(Translate("You can't remove this room as you will exceed your item storage capacity "
                                           "by {0}."),
                                 excess));
        co_return excess > 0 ? std::nullopt : std::optional(0);
    }
    if (!isMineral && design.ManufactureType != ItemType::Gas) co_return 0;
    const int excess = isMineral ? design.Capacity + ship->TotalMinerals() - ship->MineralCapacity()
                                 : design.Capacity + ship->TotalGas() - ship->GasCapacity();
    if (excess <= 0) co_return 0;
    SharedModel::ParseObject lost;
    if (isMineral) lost.AddMineral(excess);
    else lost.AddGas(excess);
    const std::string name = ColorHelper::ColorUiString(Translate(isMineral ? "Minerals" : "Gas"), 0);
    const std::string text = Core::FormatText(
        Translate("This room is currently holding {0} {1}. Are you sure you want to discard these {1}?"), excess, name);
    if (!co_await ShowDiscardResourcesAlert(lost, "Storage", text)) co_return std::nullopt;
    co_return excess;
}

static std::string_view NameOfAmmo(ItemType type) {
    switch (type) {
        case ItemType::Android: return "Androids";
        case ItemType::Craft: return "Crafts";
        case ItemType::Ammunition: return "Missiles";
        default: return "items";
    }
}

static Engine::Operation<bool> DiscardAmmo(const SharedModel::RoomDesign& design, int quantity) {
    if (!design.CanManufactureAmmo() || quantity <= 0) co_return true;
    const std::string text = Core::FormatText(
        Translate("This room is currently holding {0} {1}. Are you sure you want to discard these {1}?"), quantity,
        Translate(NameOfAmmo(design.ManufactureType)));
    co_return co_await AlertController::ShowBinaryDismissOptionAlert(
        [&](TenvoEngine::SimpleAlert& alert) {
            AddTitleElement(alert, Translate("Store Room"));
            AddDescriptionElement(alert, text);
        },
        TenvoEngine::AlertType::Normal, Translate("Confirm"), Translate("Cancel"));
}

// ---- Storing ----

Engine::Operation<bool> StoreRoom(int roomId) {
    if (IsForbidden(&SharedModel::AlliancePermissions::canRemoveRoom)) co_return false;
    const std::shared_ptr<Ship> ship = DataController::Instance()->Ship();
    const Room* const room = ship->GetRoom(roomId);
    const std::shared_ptr<RoomLayout> place = ship->ActiveLayout()->RoomLayouts().Get(roomId);
    if (!room || !place) co_return false;
    const SharedModel::RoomDesign& design = room->Design();
    if (const std::optional<Refusal> refusal = WhyNotStored(*ship, *room, *place)) {
        AlertController::ShowBasicAlert(Translate(refusal->Title), Translate(refusal->Text));
        co_return false;
    }
    const int ammo = place->AmmoLayout ? place->AmmoLayout->Ammo.Quantity() : 0;
    const bool isStore = room->RoomType() == RoomType::Storage;
    std::optional<int> lost = 0;
    if (isStore) lost = co_await AskToEmptyStore(ship, design);
    else if (!co_await DiscardAmmo(design, ammo)) co_return false;
    if (!lost) co_return false;
    if (!ship->FindRoomLayout(roomId)) co_return false;  // it was taken away meanwhile

    Others().Sounds->Play(AudioType::UICharacterStore);
    if (auto* const home = MainSceneController::Instance())
        if (RoomEntity* const view = home->CurrentShipEntity()->GetRoomEntity(roomId)) FlyToInventory(*view, 1);
    const ItemType stored = design.ManufactureType;
    AddToStock(*ship, stored, -*lost);
    ship->RemoveRoomLayout(roomId);
    UndoIfRefused(RemoveRoom(ship->Id, roomId), [place, stored, lost = *lost](Ship& now) {
        now.AddRoomLayout(place);
        AddToStock(now, stored, lost);
    });
    co_return true;
}

}  // namespace Orvane2::Home
