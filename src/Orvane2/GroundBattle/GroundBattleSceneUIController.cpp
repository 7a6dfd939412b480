#include "Orvane2/GroundBattle/GroundBattleSceneUIController.h"

#include <fmt/format.h>

#include "Orvane2/Characters/CharacterEntityGroundBattle.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/User/UserTypes.h"

namespace Orvane2 {

using SharedModel::Character, SharedModel::GBChangePositionType, SharedModel::Translate;

DESCRIBE_COMPONENT(GroundBattleCrewResult, Engine::Component)
    MEMBERS(person, characterName, xpLabel)
END

DESCRIBE_COMPONENT(GroundBattleEndScreen, Engine::Component)
    MEMBERS(resultUIStateController, crew, crewTemplate, rewards, tapToContinueLabel)
    ACTION(EndScreenFinalTap)
END

DESCRIBE_COMPONENT(CrewUIController, Engine::Component)
    MEMBERS(person, characterNameLabel, characterLevelLabel, characterRarityUIController, statsScreen,
            characterEquipmentController)
    ACTION(OnLeftPositionButtonClick)
    ACTION(OnRightPositionButtonClick)
END

DESCRIBE_COMPONENT(GroundBattleSceneUIController, GameScreen)
    MEMBERS(groundBattleUICanvasGroup, groundBattleResultCanvasGroup, groundBattleEndScreen)
END

// ---- The end ----

void GroundBattleCrewResult::Show(std::shared_ptr<Character> character, bool isAlive, int xp) {
    characterName->SetText(character->CharacterName);
    xpLabel->Object().SetActive(isAlive && xp > 0);
    xpLabel->SetText(fmt::format("+{} XP", xp));
    person->Show(std::move(character));
    person->UpdateState(isAlive ? CharacterState::Victory : CharacterState::DefeatInjury);
}

void GroundBattleEndScreen::DisplayEndScreen(ResultPanelType result) {
    // Whichever side the player is on, a mission pays those who came.
    const SharedModel::BattleShip& attacker = *GroundBattleSceneController::Instance()
                                                   ->GameLogic()
                                                   .State()
                                                   .AttackingPlayers.front()
                                                   ->BattleShipDetail->BattleShip;
    const bool isDefeat = result == ResultPanelType::Defeat;
    const auto loot = SharedModel::ParseObject::Parse(isDefeat ? attacker.LoseRewards : attacker.WinRewards);
    const auto parts = loot.GetAllCostRewards();
    rewards->Object().SetActive(!parts.empty());
    rewards->UpdateRewards(parts, isDefeat ? &TenvoEngine::ResourcesCostUIConfig::NegativeStyle
                                           : &TenvoEngine::ResourcesCostUIConfig::BonusStyle);
    CharacterSetup(loot.Xp());
    resultUIStateController->UpdateUIState(static_cast<int>(result), true);
    tapToContinueLabel->SetText(Translate("Waiting for server"));
}

// Those of the last wave that fought.
void GroundBattleEndScreen::CharacterSetup(int xp) {
    const GroundBattleSceneController& scene = *GroundBattleSceneController::Instance();
    const SharedModel::GroundBattlePlayer& player = scene.CurrentUserPlayer();
    const auto show = [&](const SharedModel::GroundBattlePlayer::Wave& people, bool isAlive) {
        for (const Character* const one : people) {
            const CharacterEntityGroundBattle* const view = scene.GetCharacterEntity(one->Id);
            if (view && one->Design().RaceType != SharedModel::RaceType::Robot)
                crewTemplate->Instantiate<GroundBattleCrewResult>(crew.TryGet())
                    .Show(view->CharacterModel(), isAlive, xp);
        }
    };
    show(player.CurrentOnStageCharacters, true);
    show(player.DeadCharacters, false);
}

void GroundBattleEndScreen::OnFinalised(bool isCounted) {
    _isFinalised = true;
    tapToContinueLabel->SetText(
        Translate(isCounted ? "Tap to continue" : "The server could not count this battle. Tap to continue"));
}

void GroundBattleEndScreen::EndScreenFinalTap() {
    if (!_isFinalised || std::exchange(_isLoadingMainScene, true)) return;
    GroundBattleSceneController::Instance()->GoBackMainScene();
}

// ---- Who is picked ----

void CrewUIController::OnStart() {
    _picked = {Selection::Changed, [this] { UpdateCrewUI(); }};
    UpdateCrewUI();
}

void CrewUIController::UpdateCrewUI() {
    const auto* const picked = dynamic_cast<CharacterEntityGroundBattle*>(Selection::Picked());
    Object().SetActive(picked);
    if (!picked) return;
    _character = picked->CharacterModel();
    person->Show(_character);
    characterNameLabel->SetText(_character->CharacterName);
    characterLevelLabel->SetText(fmt::format("Lv{}", _character->Level));
    characterRarityUIController->SetRarityColor(_character->Design().Rarity);
    statsScreen->UpdateCharacterStatus(_character);
    characterEquipmentController->AssignCharacter(*_character);
}

void CrewUIController::OnLeftPositionButtonClick() {
    GroundBattleSceneController::Instance()->SetCharacterPosition(_character->Id, GBChangePositionType::Backward);
}
void CrewUIController::OnRightPositionButtonClick() {
    GroundBattleSceneController::Instance()->SetCharacterPosition(_character->Id, GBChangePositionType::Forward);
}

// ---- The display ----

GroundBattleSceneUIController* GroundBattleSceneUIController::Instance() {
    return dynamic_cast<GroundBattleSceneUIController*>(TenvoEngine::GameSceneController::CurrentUIController());
}

void GroundBattleSceneUIController::OnStart() {
    GroundBattleSceneController& scene = *GroundBattleSceneController::Instance();
    scene.BattleEnded.Add([this](ResultPanelType result) { ShowEndScreen(result); });
    scene.BattleFinalised.Add([this](bool isCounted) { groundBattleEndScreen->OnFinalised(isCounted); });
}

void GroundBattleSceneUIController::ShowEndScreen(ResultPanelType result) {
    constexpr double FadeTime = 1;
    groundBattleEndScreen->Object().SetActive(true);
    groundBattleEndScreen->DisplayEndScreen(result);
    groundBattleResultCanvasGroup->BlocksTouches = true;
    const auto fade = [this](float alpha) {
        groundBattleUICanvasGroup->SetAlpha(1 - alpha);
        groundBattleResultCanvasGroup->SetAlpha(alpha);
    };
    Engine::Tween::Value(0, 1, FadeTime, fade, &Object()).Ease(Engine::Easing::In).OnComplete([this] {
        groundBattleResultCanvasGroup->IsInteractable = true;
    });
}

}  // namespace Orvane2
