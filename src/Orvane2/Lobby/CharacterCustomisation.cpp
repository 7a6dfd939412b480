#include "Orvane2/Lobby/CharacterCustomisation.h"

#include "Orvane2/Api/UserOperations.h"
#include "Orvane2/Lobby/LobbyPlayerManager.h"
#include "Orvane2/Lobby/LobbyScene.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"

namespace Orvane2 {

using namespace SharedModel;

DESCRIBE_COMPONENT(CharacterCustomisationController, PlayerTrigger)
    MEMBERS(stands)
END

Engine::Vector3 CharacterCustomisationController::StandOf(GenderType gender) const {
    return stands[gender == GenderType::Female ? 1 : 0]->WorldPosition();
}

void CharacterCustomisationController::PlayerEntered() {
    if (LobbySceneUIController::Current()->CurrentTutorialPhase() == OnBoardingPhase::CharacterCustomisation)
        Dress(GenderType::Female);
}

void CharacterCustomisationController::RejoinWithGender(GenderType gender) { Dress(gender); }

Engine::Routine CharacterCustomisationController::Dress(GenderType gender) {
    if (!(co_await SetGender(gender)).IsSuccess) co_return;
    SetTutorialStatus(TutorialStatus::SetGender);
    const auto looks = std::make_shared<CharacterLookJson>();
    if (!(co_await UpdateCharacter(looks, gender)).IsSuccess) co_return;
    LobbyPlayerManager::Instance()->SendCharacterLooks(looks, gender);
    TutorialPanelController& narrator = *LobbySceneUIController::Current()->tutorialPanelController;
    narrator.Object().SetActive(true);
    narrator.NextOnBoardingPhase();
}

}  // namespace Orvane2
