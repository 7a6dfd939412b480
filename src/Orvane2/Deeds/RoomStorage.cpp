#include <algorithm>

#include "Core/Format.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/RoomOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Deeds/Flights.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Deeds/RoomActions.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Ships/Stock.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2::Deeds {

using SharedModel::ItemType;
using SharedModel::Room;
using SharedModel::RoomLayout;
using SharedModel::RoomType;
using SharedModel::Ship;
using SharedModel::Translate;
using TenvoEngine::AlertController;

// ---- What is lost with it ----

static std::string_view NameOfAmmo(const Room& room) {
    switch (room.Design().ManufactureType) {
        case ItemType::Android: return "Androids";
        case ItemType::Craft: return "Crafts";
        case ItemType::Ammunition: return "Missiles";
        default: return "items";
    }
}

// Its answer is no where the player wants to keep the room after all.
static Engine::Operation<bool> AgreesToEmpty(const Ship& ship, const Room& room, const RoomLayout& place) {
    const auto question = [](const std::string& amount, const std::string& name) {
        return Core::FormatText(
            Translate("This room is currently holding {0} {1}. Are you sure you want to discard these {1}?"), amount,
            name);
    };
    const SharedModel::ParseObject lost = ship.StockLostWith(room);
    if (lost.Quantity() > 0) {
        const std::string amount = ColorHelper::Highlighted(std::to_string(lost.Quantity())),
                          name = ColorHelper::Highlighted(Translate(lost.Mineral() ? "Minerals" : "Gas"));
        co_return co_await ShowDiscardResourcesAlert(lost, "Storage", question(amount, name));
    }
    if (!place.AmmoLayout || !room.Design().CanManufactureAmmo()) co_return true;
    const int ammo = place.AmmoLayout->TotalAmmo().Quantity();
    const auto tell = [&](TenvoEngine::SimpleAlert& alert) {
        AddTitleElement(alert, Translate("Store Room"));
        AddDescriptionElement(alert, question(std::to_string(ammo), Translate(NameOfAmmo(room))));
    };
    co_return ammo < 1 || co_await AlertController::ShowBinaryDismissOptionAlert(tell, TenvoEngine::AlertType::Normal,
                                                                                 "Confirm", "Cancel");
}

// ---- Storing ----

Engine::Operation<bool> StoreRoom(int roomId) {
    if (IsForbidden(&SharedModel::AlliancePermissions::canRemoveRoom)) co_return false;
    const std::shared_ptr<Ship> ship = DataController::Instance()->Ship();
    const Room* const room = ship->GetRoom(roomId);
    const std::shared_ptr<RoomLayout> place = ship->ActiveLayout()->RoomLayouts().Get(roomId);
    if (!room || !place) co_return false;
    if (const auto refusal = ship->WhyNotStored(*room)) {
        AlertController::ShowBasicAlert(refusal->Title, refusal->Text);
        co_return false;
    }
    if (!co_await AgreesToEmpty(*ship, *room, *place)) co_return false;
    if (!ship->FindRoomLayout(roomId)) co_return false;  // it was taken away meanwhile

    TenvoEngine::Theme::PlaySound("Rooms_removed");
    ShipMainEntity* const shown = ShipMainEntity::OnStage();
    if (RoomEntity* const view = shown ? shown->GetRoomEntity(roomId) : nullptr) {
        FlyToInventory(*view, 1);
        for (const auto& person : view->friendlyCharactersInRoom)
            if (person && !person->CharacterModel()->IsBorrowedCrew()) FlyToInventory(*person, 0.5);
    }
    const Stock before(*ship);
    ship->RemoveRoomLayout(roomId);
    UndoIfRefused(RemoveRoom(ship->Id, roomId),
                  [place, undo = before.Undo()](Ship& now) {
                      now.AddRoomLayout(place);
                      undo();
                  },
                  {roomId});
    co_return true;
}

}  // namespace Orvane2::Deeds
