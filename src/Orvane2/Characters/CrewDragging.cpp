#include "Orvane2/Characters/CrewDragging.h"

#include "Core/Strings.h"
#include "Engine/Canvas/Pointer.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/InputController.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

// Whoever enters the council of a fleet is given to it.
static std::string_view WhyNotDonated(const CharacterEntityBase& person) {
    const SharedModel::Character& character = *person.CharacterModel();
    if (!character.IsOwnedByPlayer()) return "You can't donate this character as it belongs to another player.";
    if (person.IsOnboard() && !SharedModel::CharacterBLL::CanSpareOne(*person.TargetShipBaseEntity()->ShipModel()))
        return "You need to keep at least one character on your ship to keep it safe and running!";
    // Those aboard are kept back also where no fleet asks for them.
    const std::optional<int> fleet = Player().AllianceId;
    const bool isWanted = person.IsOnboard() ? fleet != 0 : fleet.has_value();
    if (isWanted && (character.IsBorrowedCrew() || !character.DeploymentExpired() || !character.IsAvailable()))
        return "This character cannot be donated!";
    return "";
}

static std::string WhyNotAboard(const CharacterEntityBase& person) {
    const SharedModel::Ship& ship = *person.TargetShipBaseEntity()->ShipModel();
    if (person.IsOnboard() || ship.HasBedFor(*person.CharacterModel())) return "";
    return SharedModel::Translate(
        "You don't have enough living space to accommodate this crew member. Build or Upgrade a bedroom to increase "
        "space.");
}

static bool IsFull(const RoomEntity& room) {
    return static_cast<int>(room.RoomLayout()->CharacterLayouts.size()) >=
           SharedModel::OrBlank(room.RoomDesign()).Columns;
}

// Empty where they may go there.
static std::string WhyNot(const CharacterEntityBase& person, const RoomEntity& room) {
    const SharedModel::RoomDesign& design = SharedModel::OrBlank(room.RoomDesign());
    if (IsFull(room))
        return Core::ReplaceAll(SharedModel::Translate("You can only put {0} characters in this room!"), "{0}",
                                std::to_string(design.Columns));
    if (design.RoomType == SharedModel::RoomType::Council && !person.IsOnboard())
        if (const std::string_view reason = WhyNotDonated(person); !reason.empty())
            return SharedModel::Translate(reason);
    return WhyNotAboard(person);
}

// Into a passage, beside the ship, or where a room has just been taken away, nobody expects to go.
static bool MayGo(const CharacterEntityBase& person, const RoomEntity* room, std::string& whyNot) {
    if (!room || !room->RoomLayout() || room->GetCrewValidPlacement() == RoomCrewPlaceValidFailReason::SingleGridRoom)
        return false;
    if (room == person.TargetRoomEntity()) return true;
    whyNot = WhyNot(person, *room);
    return whyNot.empty();
}

// The ship while somebody is carried over it: the room below shows whether they may go there. All is as before
// afterwards, also where the ship was hidden meanwhile.
struct ShipBelow {
    explicit ShipBelow(const CharacterEntityBase& person)
        : Ship(dynamic_cast<ShipMainEntity*>(person.TargetShipBaseEntity())) {
        if (Ship) Ship->gridEntity->EnableMaximizeGridColliderArea(true);
    }
    ShipBelow(const ShipBelow&) = delete;
    ~ShipBelow() {
        if (!Ship) return;
        Ship->gridEntity->EnableMaximizeGridColliderArea(false);
        Ship->selectionEffect->Reset();
    }
    void Mark(const RoomEntity* room, bool isOpen) const {
        using enum FadeSpriteStyleEnum;
        Ship->selectionEffect->HighlightRoomEntity(room, RoomSelectionEffectState::Moving,
                                                   isOpen ? RoomPlaceValid : RoomPlaceInvalid);
    }
    Engine::Handle<ShipMainEntity> Ship;
};

Engine::Routine DragCrew(CharacterEntityBase& person, IMainSceneCharacterDraggable& dragged) {
    std::optional<PointerTaken> taken(std::in_place);
    dragged.OnDragStart();
    Engine::Handle<RoomEntity> hovered;
    std::string whyNot;
    {
        const ShipBelow below(person);
        while (PointerTaken::IsPressedOn()) {
            const ShipMainEntity& ship = *below.Ship;
            dragged.OnDragMove(Engine::Pointers::PointOn(*ship.characterLayer, InputController::ScreenPosition()));
            RoomEntity* const room = ship.GetRoomEntityBaseTouchOrMousePosition();
            if (room != hovered.TryGet()) below.Mark(room, MayGo(person, room, whyNot));
            hovered = room;
            co_await Engine::NextFrame();
        }
    }
    if (PointerTaken::IsGivenUp()) hovered = {};  // they were not put down
    // Who is aboard already may stand in the council all the same.
    const RoomEntity* const room = hovered.TryGet();
    const bool entersCouncil = room && person.IsOnboard() && room != person.TargetRoomEntity() &&
                               SharedModel::OrBlank(room->RoomDesign()).RoomType == SharedModel::RoomType::Council;
    if (const std::string_view reason = entersCouncil ? WhyNotDonated(person) : ""; !reason.empty()) {
        taken.reset();  // the display is back while one reads
        co_await TenvoEngine::AlertController::ShowBasicAlert("Error", reason);
    }
    whyNot.clear();
    if (MayGo(person, hovered.TryGet(), whyNot)) {
        dragged.PlaceCrew(*hovered);
        if (SharedModel::OrBlank(hovered->RoomDesign()).RootRoomDesignId == MiningLaser)
            Others().Guide->PlayerActionIn(TutorialGuideActionType::DragCrewToMiningLaser);
    } else {
        dragged.PlaceCrewFailed();
        if (!whyNot.empty()) TenvoEngine::AlertController::ShowBasicAlert(IsFull(*hovered) ? "Error" : "Oops", whyNot);
    }
    dragged.OnDragFinish();
}

}  // namespace Orvane2
