// The ways of the lobby's screen to the first ship.
#include "Orvane2/Api/ConnectionOperations.h"
#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Characters/Walkers.h"
#include "Orvane2/Lobby/LobbyCameras.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyProps.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "Orvane2/Lobby/LobbyShipSelectPanel.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/ShipKinds.h"
#include "SharedModel/BLLs/HullBLL.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace Orvane2 {

using Engine::Handle;
using SharedModel::Translate;

void LobbySceneUIController::StartSelectShip() {
    EnableShipSelectShowObjects(true);
    StartMovement(Translate("Select a Faction"));
    for (const Handle<LobbyDoorTriggerController>& door : lobbyDoorTriggerControllers)
        door->OnPlayerEnter = [this, ship = door->doorShipEntity] {
            if (ship) LobbyDoorSelectShip(*ship);
        };
}

void LobbySceneUIController::LobbyDoorSelectShip(ShipLobbyEntity& ship) {
    if (_shipSelectionBlock || CurrentTutorialPhase() < OnBoardingPhase::SelectShip) return;
    LobbySceneController& scene = *LobbySceneController::Instance();
    scene.CameraController().LockOntoShip(&ship);
    scene.CameraController().StartLobbyCamAutoRotate();
    scene.ShipSelect(true);
    ship.Object().Parent()->GetInChildren<CharacterEntityNPC>()->UpdateCharacterFacing(true);
    _shipLobbyEntity = &ship;
    SetChatDisplay(false, true);
    EnableLobbyIndicatorLabel(false);
    scene.UpdateLobbySceneHidden(ship, false);
    OpenShipSelectMenuPanel(ship);
    _shipSelectionBlock = true;
}

void LobbySceneUIController::OpenShipSelectMenuPanel(ShipLobbyEntity& ship) {
    OpenMenuPanel<LobbyShipSelectPanel>(
        [this, &ship](LobbyShipSelectPanel& panel) {
            panel.ShipSelectDelegate = [this, &panel, ship = Handle<ShipLobbyEntity>(&ship)] {
                const SharedModel::ShipSkinDesign* const skin = panel.SelectedShipSkinDesign();
                ConfirmSelectedShip(ship, skin ? std::optional(skin->Id) : std::nullopt);
                panel.CloseMenu();
            };
            panel.CancelDelegate = [this] { ShipDeselect(); };
            panel.SetShipSelected(ship);
        },
        true);
}

void LobbySceneUIController::ShipDeselect() {
    LobbySceneController& scene = *LobbySceneController::Instance();
    scene.CameraController().LockOntoShip(nullptr);
    scene.ShipSelect(false);
    scene.UpdateLobbySceneHidden(*_shipLobbyEntity, true);
    EnableLobbyIndicatorLabel(true);
    SetChatDisplay(true, true);
}

Engine::Routine LobbySceneUIController::ConfirmSelectedShip(Handle<ShipLobbyEntity> ship,
                                                            std::optional<int> skinDesignId) {
    LobbyCameraController& camera = LobbySceneController::Instance()->CameraController();
    camera.StopLobbyCamAutoRotate();
    SetChatDisplay(true, true);
    const auto gender = LobbyPlayerManager::Instance()->CurrentUser()->GenderType;
    const auto answer = co_await ChooseShip(ship->ShipModel()->ShipDesignId, gender, skinDesignId);
    if (!answer.IsSuccess) {
        ShipDeselect();
        // Whoever chose on another device, or in the moment in which the connection broke, has a ship to go to.
        if (!co_await GetCompleteCurrentUser() || !SharedModel::HullBLL::HasShip(Player())) co_return;
    }
    LobbyPlayerManager::Instance()->UnsubscribeFromLobby();
    if (answer.IsSuccess) co_await camera.ZoomInAnimation(*ship);
    LobbySceneController::Instance()->ReloadGame();
}

}  // namespace Orvane2
