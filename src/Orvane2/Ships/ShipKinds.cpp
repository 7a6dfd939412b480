#include "Orvane2/Ships/ShipKinds.h"

#include "Core/Strings.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Rooms/Room3dOverlay.h"
#include "SharedModel/BLLs/ShipSkinBLL.h"
#include "SharedModel/Models/Designs/Race.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(ShipInspectEntity, ShipBaseEntity)
END

DESCRIBE_COMPONENT(RoomInspectEntity, RoomEntity)
END

DESCRIBE_COMPONENT(ShipLayoutCaptureEntity, ShipBaseEntity)
END

DESCRIBE_COMPONENT(RoomCaptureEntity, RoomEntity)
END

DESCRIBE_COMPONENT(ShipYardEntity, ShipBaseEntity)
END

DESCRIBE_COMPONENT(ShipLobbyEntity, ShipBaseEntity)
    MEMBERS(shipType, zoomInTransform, zone)
END

// The modules of others stay hidden, also from whoever has paid for a look.
void ShipInspectEntity::LoadRoom() {
    LoadRooms(RoomEntityType::InspectRoom);
    gridEntity->EnableGridRendrer(false);
}

void ShipInspectEntity::LoadCharacter() {
    CharacterController::InitOnboardCharactersForShip(CharacterEntityType::InspectCharacter, *this);
}

bool RoomInspectEntity::ConstructingState() const {
    return SharedModel::OrBlank(RoomDesign()).ConstructionTime >= 1 &&
           Room->ConstructionTimeRemaining(*shipEntity->ShipModel()) > 0;
}

void ShipLayoutCaptureEntity::LoadRoom() {
    LoadRooms(RoomEntityType::CaptureRoom);
    gridEntity->Object().SetActive(false);
}

void RoomCaptureEntity::InitializeRoom(std::shared_ptr<SharedModel::Room> room, ShipBaseEntity& ship) {
    RoomEntity::InitializeRoom(std::move(room), ship);
    ArrangeModules();
    room3dOverlay->AddUi(SharedModel::OrBlank(RoomDesign()), Room3dOverlayFlag::RoomHpBar);
}

void ShipYardEntity::InitializeWithShipData(std::shared_ptr<SharedModel::Ship> ship, bool isEnemy) {
    ShipBaseEntity::InitializeWithShipData(std::move(ship), isEnemy);
    gridEntity->EnableGridBlockPlaceHolder(false);
}

void ShipLobbyEntity::OnStart() {
    if (!DataController::Instance()) return;
    const auto ship = std::make_shared<SharedModel::Ship>();
    ship->ShipDesignId = static_cast<int>(shipType);
    InitializeWithShipData(ship);
    gridEntity->Object().SetActive(false);
    SetSideAlpha(1);
    const auto isPlayer = [](const Engine::Collider& body) { return body.Object().Tag == "Player"; };
    zone->Entered.Add([this, isPlayer](Engine::Collider& body) {
        if (isPlayer(body)) LocalPlayerEnterZoneDelegate(_shipModel);
    });
    zone->Left.Add([this, isPlayer](Engine::Collider& body) {
        if (isPlayer(body)) LocalPlayerExitZoneDelegate();
    });
    ShipBaseEntity::OnStart();
}

void ShipLobbyEntity::LoadShipSkinTextures() {
    const SharedModel::Race& people =
        SharedModel::OrBlank(SharedModel::OrBlank(_shipModel->ShipDesign()).CurrentRace());
    for (const SharedModel::ShipSkinDesign* const skin : SharedModel::ShipSkinDesign::AllDesignsList())
        if (SharedModel::ShipSkinBLL::IsFirstPaint(*skin, people) && Core::Contains(skin->Tags.Value(), "default"))
            return UpdateShipSkin(skin);
}

void ShipLobbyEntity::UpdateShipAlpha(float alpha) { model->SetColor(model->Color().WithAlpha(alpha)); }

}  // namespace Orvane2
