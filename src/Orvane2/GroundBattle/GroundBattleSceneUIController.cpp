#include "Orvane2/GroundBattle/GroundBattleSceneUIController.h"

#include "Core/Format.h"
#include "Orvane2/Battle/Escape.h"
#include "Orvane2/Characters/CharacterEntityGroundBattle.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Ships/Selection.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ActionType.h"

namespace Orvane2 {

using SharedModel::Character, SharedModel::GBChangePositionType, SharedModel::Translate;

DESCRIBE_COMPONENT(GroundBattleEndScreen, BattleEndScreen)
END

DESCRIBE_COMPONENT(CrewUIController, Engine::Component)
    MEMBERS(person, characterNameLabel, characterLevelLabel, characterRarityUIController, statsScreen,
            characterEquipmentController)
    ACTION(OnLeftPositionButtonClick)
    ACTION(OnRightPositionButtonClick)
END

DESCRIBE_COMPONENT(GroundBattleLevelClearScreen, Engine::Component)
    MEMBERS(banner, text)
END

DESCRIBE_COMPONENT(GroundBattleSceneUIController, GameScreen)
    MEMBERS(hud, view, farPlace, nearPlace)
    ACTION(OnRetreatClicked)
END

GroundBattleSceneUIController* GroundBattleSceneUIController::Instance() {
    return dynamic_cast<GroundBattleSceneUIController*>(TenvoEngine::GameSceneController::CurrentUIController());
}

void GroundBattleSceneUIController::OnRectangleChanged() {
    constexpr float LeastHeight = 600;
    view->SetPosition(Object().Rectangle().Height < LeastHeight ? nearPlace : farPlace);
}

Engine::Routine GroundBattleSceneUIController::OnRetreatClicked() {
    GroundBattleSceneController& scene = *GroundBattleSceneController::Instance();
    if (co_await AskInBattle(scene.BattleEnded, "Retreat?", "Your crew comes home at once, and nobody has won."))
        scene.AddEscapeManualCommand();
}

void GroundBattleLevelClearScreen::OnStart() {
    GroundBattleSceneController::Instance()->WaveBeaten.Add([this](int wave, int all) {
        constexpr double Time = 2.4;
        text->SetText(Core::FormatText(Translate("Wave {0} of {1} beaten"), wave, all));
        ResultsAnimationController visit;
        visit.AddAnimationVisit(*banner, 0, Time);
        _visit.Stop();
        _visit = visit.PlayAnimation(Object());
    });
}

// ---- The end ----

void GroundBattleEndScreen::OnStart() {
    GroundBattleSceneController& scene = *GroundBattleSceneController::Instance();
    scene.BattleEnded.Add([this](ResultPanelType result) { DisplayEndScreen(result); });
    scene.BattleFinalised.Add([this](bool isCounted) { _isCounted = isCounted; });
}

static const char* RemarkOn(ResultPanelType result) {
    switch (result) {
        case ResultPanelType::Win: return "Whoever can still stand may cheer.";
        case ResultPanelType::Defeat: return "They will be on their feet again by supper.";
        case ResultPanelType::Draw: break;
    }
    return "Both sides go home for supper.";
}

Engine::Routine GroundBattleEndScreen::DisplayEndScreen(ResultPanelType result) {
    ResultsAnimationController appearance, crew, loot;
    ShowResult(result, *GroundBattleSceneUIController::Instance()->hud, appearance);
    remark->SetText(Translate(RemarkOn(result)));
    ShowSpoils(result, crew, loot);
    for (ResultsAnimationController* const step : {&appearance, &crew, &loot}) {
        _isLastStep = step == &loot || (step == &crew && loot.IsEmpty());
        co_await (_step = step->PlayAnimation(Object()));
    }
    if (!_isCounted) DisplayEndScreenLabel("Waiting for server");
    co_await Engine::Until([this] { return _isCounted.has_value(); });
    if (!*_isCounted) TellOfSilence();
    DisplayEndScreenLabel("Tap to continue");
}

// The crew is that of the last wave.
void GroundBattleEndScreen::ShowSpoils(ResultPanelType result, ResultsAnimationController& crew,
                                       ResultsAnimationController& loot) {
    const GroundBattleSceneController& scene = *GroundBattleSceneController::Instance();
    const SharedModel::GroundBattlePlayer& player = scene.CurrentUserPlayer();
    const SharedModel::ParseObject spoils = SpoilsOf(*player.BattleShipDetail->BattleShip, result);
    const auto shown = [&](const SharedModel::GroundBattlePlayer::Wave& wave) {
        BattleCharacterScrollPanelController::People people;
        for (const Character* const one : wave)
            if (const CharacterEntityGroundBattle* const view = scene.GetCharacterEntity(one->Id))
                people.push_back(view->CharacterModel());
        return people;
    };
    characterScrollPanelController->DisplayCharacters(shown(player.CurrentOnStageCharacters),
                                                      shown(player.DeadCharacters), result, spoils.Xp(), false, crew);
    resourceCellController->DisplayEndResources(spoils, result, loot);
}

// ---- Who is picked ----

void CrewUIController::OnStart() {
    _picked = Selection::Follow(*this, [this] { UpdateCrewUI(); });
    Object().SetActive(false);
    UpdateCrewUI();
}

void CrewUIController::UpdateCrewUI() {
    const auto* const picked = dynamic_cast<CharacterEntityGroundBattle*>(Selection::Picked());
    if (!picked) return;
    Object().SetActive(true);
    _character = picked->CharacterModel();
    person->Show(_character);
    characterNameLabel->SetText(_character->FullName());
    characterLevelLabel->SetText(LevelText(_character->Level));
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

}  // namespace Orvane2
