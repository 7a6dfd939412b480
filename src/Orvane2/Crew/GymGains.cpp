#include "Orvane2/Crew/GymGains.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "Core/Numbers.h"
#include "Core/Random.h"
#include "Engine/Tween.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/TrainingOperations.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Menus/Openers.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using SharedModel::Character, SharedModel::CharacterStatDesign;

DESCRIBE_COMPONENT(GymSingleStatView, Engine::Component)
    MEMBERS(statIconImg, statValueTxt)
END

DESCRIBE_COMPONENT(GymCharacterSingleStatView, GymSingleStatView)
    MEMBERS(currentCharacterStatValueTxt, statName)
END

DESCRIBE_COMPONENT(UiCharacterStatProgressView, Engine::Component)
    MEMBERS(statSupportType, progressBar)
END

DESCRIBE_COMPONENT(GymStatReceiveAnimation, Engine::Component)
    MEMBERS(singleStatViewTemplate, statCellPref, statCellContainer, finalRow, expProgress, trainingProgress, startPos,
            endPos, shine, DelayBetweenStat, DelayStatBonusUpdate)
END

DESCRIBE_COMPONENT(GymTrainingFinishMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(characterEntityUI, gymStatReceiveAnimation, loadingIndicator)
    ACTION(OnConfirmClicked)
END

// ---- A stat ----

void GymSingleStatView::UpdateUi(const CharacterStatDesign& stat, int value) {
    _isPoint = stat.StatusType == SharedModel::StatusType::POINT;
    const AssetConfig& assets = ConfigAsset<AssetConfig>();
    LoadAsset(*statIconImg,
              _isPoint ? assets.GetPointSpriteAsset(stat.Id) : assets.GetStatusSprite(stat.ToCharacterStatType()));
    UpdateStatBonusValue(value);
}

void GymSingleStatView::UpdateStatBonusValue(int value) {
    statValueTxt->SetText(fmt::format("+{}{}", value, _isPoint ? "" : "%"));
}

// As the trainings' page has them; talent has its points from the design alone.
static double PointsOf(const Character& character, const CharacterStatDesign& stat) {
    if (stat.StatusType == SharedModel::StatusType::ABILITY) return character.Design().AbilityPoint;
    const SharedModel::CharacterStatus status = character.CalculateCharacterStatus(character.Ship().get());
    return SharedModel::CharacterStatusHelper::GetCharacterStatPoint(status, stat);
}

void GymCharacterSingleStatView::UpdateCharacterSingleStat(const Character& character, const CharacterStatDesign& stat,
                                                           int value) {
    UpdateUi(stat, value);
    statName->SetText(stat.ShortName);
    currentCharacterStatValueTxt->SetText(fmt::format("{:.0f}", PointsOf(character, stat)));
}

void GymCharacterSingleStatView::UpdateCharacterSingleStatWithAnimation(const Character& character,
                                                                        const CharacterStatDesign& stat, int value) {
    constexpr double countTime = 1;
    UpdateCharacterSingleStat(character, stat, value);
    if (value == 0) return;
    const int all = value + character.GetCharacterImprovement(stat.Id);
    Engine::Tween::Value(
        static_cast<float>(value), static_cast<float>(all), countTime,
        [this](float now) { UpdateStatBonusValue(static_cast<int>(std::lround(now))); }, &Object());
}

// ---- A bar ----

void UiCharacterStatProgressView::UpdateUi(const Character& character) {
    const bool isExp = statSupportType == StatSupportType::Exp;
    const SharedModel::CharacterDesign& design = character.Design();
    _progressValueCap = static_cast<float>(isExp ? character.ScaledXpToNextLevel() : design.TrainingCapacity);
    if (isExp)
        progressBar->titleText->SetText(LevelText(character.Level) +
                                        fmt::format("<color=Fog>/{}</color>", design.MaxCharacterLevel));
    const int now = isExp ? character.ScaledCurrentXp() : character.TotalStatUsed();
    const auto written = [isExp](int number) {
        return isExp ? SharedModel::NumberHelper::ToFormattedString(number, true) : std::to_string(number);
    };
    Show(static_cast<float>(now), written(now), written(static_cast<int>(_progressValueCap)));
}

void UiCharacterStatProgressView::Show(float value, const std::string& text, const std::string& cap) {
    _currentProgressValue = value;
    if (_progressValueCap < 0) {  // there is no next level
        progressBar->SetCurrentBarProgress(1);
        return progressBar->barText->SetText("");
    }
    progressBar->SetCurrentBarProgress(_progressValueCap > 0 ? std::clamp(value / _progressValueCap, 0.0f, 1.0f) : 0);
    progressBar->barText->SetText(fmt::format("{}<color=Fog>/{}</color>", text, cap));
}

void UiCharacterStatProgressView::AnimateByAddingValue(int amount, double duration) {
    if (amount <= 0) return;
    Engine::Tween::Value(
        _currentProgressValue, _currentProgressValue + static_cast<float>(amount), duration,
        [this](float value) {
            Show(value, Core::FormatNumber(value, "0.0"), fmt::format("{:.0f}", _progressValueCap));
        },
        &Object());
}

// ---- All of them fly ----

void GymStatReceiveAnimation::Fly(CharacterEntityUI& figure, const CharacterStatDesign& stat, int gain) {
    constexpr double growTime = 0.25, flightTime = 0.8, pulseTime = 0.3;
    const auto& places = startPos->Children();
    Engine::Object& view = singleStatViewTemplate->Instantiate(&Object());
    view.Get<GymSingleStatView>()->UpdateUi(stat, gain);
    view.SetWorldPosition(places.at(Core::Random::Any().Next(static_cast<int>(places.size())))->WorldPosition());
    view.SetScale(Engine::Vector3(0));
    Engine::Tween::Scale(view, Engine::Vector3(1), growTime);
    const Engine::Handle<Engine::Object> body = &figure.Object(), flying = &view;
    Engine::Tween::Value(
        view.WorldPosition(), endPos->WorldPosition(), flightTime,
        [flying](Engine::Vector3 place) { flying->SetWorldPosition(place); }, &view)
        .Delay(growTime)
        .Ease(Engine::Easing::In)
        .OnComplete([=] {
            Engine::Tween::Pulse(*body, 1.06f, pulseTime);
            flying->Destroy();
        });
}

Engine::Routine GymStatReceiveAnimation::PlayStatReceiveAnimation(CharacterEntityUI& figure,
                                                                  std::shared_ptr<Character> before,
                                                                  std::shared_ptr<Character> after, Gains gains) {
    constexpr double countTime = 0.5;
    expProgress->UpdateUi(*before);
    trainingProgress->UpdateUi(*before);
    co_await Engine::Wait(0.5);
    std::vector<Engine::Handle<GymCharacterSingleStatView>> rows;
    for (const auto& [stat, gain] : gains) {
        rows.push_back(&statCellPref->Instantiate<GymCharacterSingleStatView>(statCellContainer.TryGet()));
        rows.back()->UpdateCharacterSingleStat(*before, *stat, 0);
    }
    CountUp(std::move(rows), before, gains);
    co_await Engine::Wait(0.45);
    shine->Run();
    for (const auto& [stat, gain] : gains) {
        Fly(figure, *stat, gain);
        co_await Engine::Wait(DelayBetweenStat);
    }
    co_await Engine::Wait(1.5);
    figure.UpdateState(CharacterState::LevelUp, {.AnimationLoop = false});
    figure.AddCharacterAnimation(StateAnimationType::Idle);
    expProgress->AnimateByAddingValue(after->ScaledCurrentXp() - before->ScaledCurrentXp(), countTime);
    trainingProgress->AnimateByAddingValue(after->TotalStatUsed() - before->TotalStatUsed(), countTime);
    ShowFinalRow(std::move(gains));
}

Engine::Routine GymStatReceiveAnimation::CountUp(std::vector<Engine::Handle<GymCharacterSingleStatView>> rows,
                                                 std::shared_ptr<Character> before, Gains gains) {
    co_await Engine::Wait(DelayStatBonusUpdate);
    for (size_t i = 0; i < gains.size(); ++i)
        rows[i]->UpdateCharacterSingleStatWithAnimation(*before, *gains[i].first, gains[i].second);
}

// The rows count on to all that was ever learnt; what came today stays here.
Engine::Routine GymStatReceiveAnimation::ShowFinalRow(Gains gains) {
    constexpr double interval = 0.25;
    for (const auto& [stat, gain] : gains) {
        singleStatViewTemplate->Instantiate<GymSingleStatView>(finalRow.TryGet()).UpdateUi(*stat, gain);
        co_await Engine::Wait(interval);
    }
}

// ---- The panel ----

Engine::Routine GymTrainingFinishMenuPanel::InitGymTrainingFinishMenuPanel(std::shared_ptr<Character> before,
                                                                           std::shared_ptr<Character> after) {
    characterEntityUI->Show(before);
    loadingIndicator->SetActive(!after);
    if (!after) {
        const auto answer = co_await FinishTraining(before->Id);
        if (!answer.IsSuccess) {
            CloseMenu();
            co_return;
        }
        after = answer.Response->FinishedCharacter;
        loadingIndicator->SetActive(false);
    }
    GymStatReceiveAnimation::Gains gains;
    for (const CharacterStatDesign* const stat :
         SharedModel::OrBlank(SharedModel::TrainingDesign::FindById(before->TrainingDesignId))
             .GetTrainingCharacterStatDesigns())
        if (stat)
            gains.emplace_back(stat,
                               after->GetCharacterImprovement(stat->Id) - before->GetCharacterImprovement(stat->Id));
    gymStatReceiveAnimation->PlayStatReceiveAnimation(*characterEntityUI, before, after, std::move(gains));
}

// By crew member: nobody is asked for a second price before the server has answered.
static std::map<int, bool> isRushing;

Engine::Routine RushTraining(int characterId) {
    const std::shared_ptr<Character> character = Deeds::CrewMember(characterId);
    if (!character || isRushing[characterId]) co_return;
    const bool isAgreed = co_await ShowConfirmedResources(character->RushTrainingCost(), "Rush Training",
                                                          "Are you sure you want to rush this training?");
    if (!isAgreed || !character->IsTraining() || character->IsTrainingFinishedFromClient()) co_return;
    const Asking asking(isRushing[characterId]);
    const auto before = std::make_shared<Character>(*character);  // the answer changes the record
    const auto answer = co_await SpeedUpTrainingUsingCredit(characterId);
    if (answer.IsSuccess) OpenGymTrainingFinish(before, answer.Response->Character);
}

void OpenGymTrainingFinish(std::shared_ptr<Character> before, std::shared_ptr<Character> after) {
    if (TenvoEngine::MenuPanelController::GetOpenMenuPanelOfType<GymTrainingFinishMenuPanel>()) return;
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<GymTrainingFinishMenuPanel>(
        [&](GymTrainingFinishMenuPanel& panel) { panel.InitGymTrainingFinishMenuPanel(before, after); });
}

}  // namespace Orvane2
