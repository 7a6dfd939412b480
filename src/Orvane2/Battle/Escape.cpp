#include "Orvane2/Battle/Escape.h"

#include <fmt/format.h>

#include "Orvane2/Battle/BattleSceneController.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using SharedModel::Translate;

DESCRIBE_COMPONENT(BattleFtlEscapeUi, Engine::Component)
    MEMBERS(ftlTitle, ftlSubTitle)
    ACTION(EscapeBtOnClick)
END

// ---- The button ----

void BattleFtlEscapeUi::OnStart() {
    const BattleSceneController& scene = *BattleSceneController::Instance();
    if (!scene.IsReplay()) _hyperspaceRoom = scene.CurrentUserPlayer().Ship()->HyperspaceRoom();
    ftlTitle->Object().SetActive(_hyperspaceRoom);
    ftlSubTitle->SetText(Translate(scene.IsReplay() ? "Exit Replay" : "Forfeit"));
}

void BattleFtlEscapeUi::Update() {
    if (!_hyperspaceRoom || _isLeaving) return;
    const int charges = _hyperspaceRoom->Manufactured;
    ftlSubTitle->SetText(fmt::format("{}/{}", charges, _hyperspaceRoom->Design().ManufactureCapacity));
    auto& lock = *Object().Get<TenvoEngine::DisabledReason>();
    const std::string reason = charges > 0 ? "" : Translate("The hyperspace room is not charged.");
    if (lock.Reason() != reason) lock.SetReason(reason);
}

Engine::Routine BattleFtlEscapeUi::Leave() {
    BattleSceneController& scene = *BattleSceneController::Instance();
    const bool jumps = _hyperspaceRoom;
    const bool isSure =
        scene.IsReplay() ||
        co_await TenvoEngine::AlertController::ShowBinaryDismissOptionAlert(
            [&](TenvoEngine::SimpleAlert& alert) {
                AddTitleElement(alert, Translate(jumps ? "Escape Battle?" : "Forfeit?"));
                AddDescriptionElement(alert, Translate(jumps ? "Are you sure you want to escape from this battle?"
                                                             : "Are you sure you want to forfeit this battle?"));
            },
            TenvoEngine::AlertType::Normal, "Yes", "No");
    if (!isSure) co_return;
    _isLeaving = true;
    Object().Get<Engine::Button>()->SetInteractable(false);
    if (scene.IsReplay()) {
        scene.GoBackMainScene();
        co_return;
    }
    ftlSubTitle->SetText(Translate(jumps ? "Escaping..." : "Forfeiting..."));
    scene.AddEscapeManualCommand();
}

}  // namespace Orvane2
