#include "Orvane2/Battle/EndSpoils.h"

#include <algorithm>
#include <cmath>

#include "Core/Format.h"
#include "Engine/Schedule.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/UserTypes.h"

namespace Orvane2 {

using SharedModel::Character, SharedModel::CurrencyType;

DESCRIBE_COMPONENT(BattleResultCharacterCell, Engine::Component)
    MEMBERS(characterEntity, characterAlphaCanvasGroup, levelText, barFillCurrentXP, barFillGainedXP, levelUpReady,
            rarityUIController)
END

DESCRIBE_COMPONENT(BattleCharacterScrollPanelController, Engine::Component)
    MEMBERS(cells, benches, characterCellTemplate, xpLabel)
END

DESCRIBE_COMPONENT(BattleEndResourceCell, Engine::Component)
    MEMBERS(card, showDisplay, hidingDisplay, resource, flashCanvasGroup)
END

DESCRIBE_COMPONENT(BattleEndResourceCellController, Engine::Component)
    MEMBERS(cellTemplate)
END

DESCRIBE_COMPONENT(EndTimeRankingController, Engine::Component)
    MEMBERS(timeCounter, winStreak, stars, timeElapsedMilestones)
END

// ---- The crew ----

// How full the bar is that leads to the next level.
static float PartOfLevel(const Character& character, int xp) {
    const int capacity = character.GetExperienceCapacity();
    return capacity > 0 ? std::min(static_cast<float>(xp) / static_cast<float>(capacity), 1.0f) : 1;
}

void BattleResultCharacterCell::AssignCharacter(const std::shared_ptr<Character>& character, bool isAlive) {
    _isAlive = isAlive;
    characterEntity->Show(character);
    levelText->SetText(std::to_string(character->Level));
    barFillCurrentXP->SetFillAmount(PartOfLevel(*character, character->Xp));
    barFillGainedXP->SetFillAmount(0);
    levelUpReady->SetActive(false);
    if (isAlive) rarityUIController->SetRarityColor(character->Design().Rarity);
}

// Out of the dark into the light of the lantern. All cheer, or hang their heads, once the first are there.
void BattleResultCharacterCell::AssignEnterAnimation(ResultsAnimationController& step, double startTime,
                                                     ResultPanelType result) {
    constexpr double EnterTime = 0.7;
    constexpr float Way = 140;
    static constexpr Engine::Color Dark{0.06f, 0.09f, 0.15f, 1}, Weary{0.72f, 0.55f, 0.62f, 1};
    const Engine::Color look = _isAlive && result != ResultPanelType::Defeat ? Engine::Color() : Weary;
    characterEntity->UpdateCharacterAnimation(StateAnimationType::Walk);
    step.AddAnimation(
        startTime, EnterTime,
        [this, look](float part) {
            characterAlphaCanvasGroup->SetAlpha(part > 0);
            characterEntity->SetColor(Lerp(Dark, look, part));
            characterEntity->Object().SetPosition({Way * (part - 1), 0, 0});
        },
        Engine::Easing::Linear);
    step.AddEvent(EnterTime, [this, result] { Pose(result); });
}

void BattleResultCharacterCell::Pose(ResultPanelType result) {
    if (result == ResultPanelType::Draw) return characterEntity->UpdateCharacterAnimation(StateAnimationType::Idle);
    if (result == ResultPanelType::Defeat || !_isAlive)
        return characterEntity->UpdateState(CharacterState::Defeat, {.AnimationLoop = false});
    constexpr double CheerTime = 4;
    characterEntity->UpdateState(CharacterState::Victory);
    Engine::Schedule::CallLater(
        CheerTime, [person = characterEntity] { person->UpdateCharacterAnimation(StateAnimationType::Idle); },
        {.Owner = &Object()});
}

void BattleResultCharacterCell::AssignXpGain(ResultsAnimationController& step, double startTime, int xpGain) {
    constexpr double FillTime = 1;
    const Character& character = *characterEntity->CharacterModel();
    const float from = PartOfLevel(character, character.Xp), to = PartOfLevel(character, character.Xp + xpGain);
    step.AddAnimation(startTime, FillTime, [bar = barFillGainedXP, from, to](float part) {
        bar->SetFillAmount(Engine::Lerp(from, to, part));
    });
    const int capacity = character.GetExperienceCapacity();
    if (capacity == 0 || character.Xp + xpGain < capacity) return;
    step.AddEvent(std::max(startTime, FillTime), [sign = levelUpReady] {
        sign->SetActive(true);
        Engine::Tween::Pulse(*sign, 1.3f, 0.3);
    });
}

void BattleCharacterScrollPanelController::DisplayCharacters(const People& alive, const People& dead,
                                                             ResultPanelType result, int xpGain, bool addXpToDead,
                                                             ResultsAnimationController& step) {
    constexpr double Between = 0.12, UntilAllAreIn = 0.8, XpTime = 0.6;
    constexpr float XpRise = 40;
    std::vector<std::pair<BattleResultCharacterCell*, int>> learners;
    const auto add = [&](const std::shared_ptr<Character>& member, bool isAlive) {
        if (member->Design().RaceType == SharedModel::RaceType::Robot) return;
        auto& cell = characterCellTemplate->Instantiate<BattleResultCharacterCell>(&cells->Object());
        cell.AssignCharacter(member, isAlive);
        learners.emplace_back(&cell, isAlive || addXpToDead ? xpGain : 0);
    };
    for (const std::shared_ptr<Character>& member : alive) add(member, true);
    for (const std::shared_ptr<Character>& member : dead) add(member, false);
    OnRectangleChanged();
    for (int i = 0; i < std::ssize(learners); ++i)  // one bench after the other
        learners[static_cast<size_t>(i)].first->AssignEnterAnimation(step, Between * (i / std::max(cells->Columns, 1)),
                                                                     result);

    const double start = Between * static_cast<double>(learners.size()) + UntilAllAreIn;
    for (const auto& [cell, gain] : learners) cell->AssignXpGain(step, start, gain);
    xpLabel->SetAlpha(0);
    if (std::ranges::none_of(learners, [](const auto& learner) { return learner.second > 0; })) return;
    xpLabel->Object().Get<Engine::Label>()->SetText(Core::FormatText(SharedModel::Translate("+{0} XP"), xpGain));
    step.AddAnimation(start, XpTime, [label = xpLabel](float part) {
        label->SetAlpha(part);
        label->Object().SetPosition({0, XpRise * (part - 1), 0});
    });
}

// The number of lines in which people stand largest.
void BattleCharacterScrollPanelController::OnRectangleChanged() {
    constexpr float Slimness = 0.62f;  // of a cell
    constexpr float Tallest = 420;
    const Engine::Vector2 room = cells->Object().Rectangle().Size();
    const int count = static_cast<int>(cells->Object().Children().size());
    float height = 0;
    for (int lines = 1; lines <= count; ++lines) {
        const int inLine = (count + lines - 1) / lines;
        const float fitting =
            std::min({room.y / static_cast<float>(lines), room.x / static_cast<float>(inLine) / Slimness, Tallest});
        if (fitting <= height) continue;
        height = fitting;
        cells->Columns = inLine;
    }
    cells->CellSize = {height * Slimness, height};
    cells->Refresh();
    float fromBelow = 0;
    for (const auto& bench : benches->Children()) {
        bench->SetPosition({0, fromBelow * height, 0});
        bench->SetActive(fromBelow++ * static_cast<float>(cells->Columns) < static_cast<float>(count));
    }
}

// ---- What was won or lost ----

SharedModel::ParseObject SpoilsOf(const SharedModel::BattleShip& side, ResultPanelType result) {
    switch (result) {
        case ResultPanelType::Win: return SharedModel::ParseObject::Parse(side.WinRewards);
        case ResultPanelType::Defeat: return SharedModel::ParseObject::Parse(side.LoseRewards);
        case ResultPanelType::Draw: break;
    }
    return {};
}

void BattleEndResourceCell::UpdateCellRewardDisplay(const SharedModel::ICostReward& reward, bool negativeQuantity) {
    resource->UpdateUI(reward);
    Engine::Label& quantity = *resource->resourcesQuantity;
    if (!negativeQuantity) return;
    quantity.SetText("-" + quantity.Text().Value());
    quantity.SetColor(*Engine::Color::Parse("Coral"));
}

void BattleEndResourceCell::ShowHidingDisplay(bool show) {
    showDisplay->SetActive(!show);
    hidingDisplay->SetActive(show);
}

// The card turns around, and shines for a moment.
void BattleEndResourceCell::VictoryRevealAnimation(ResultsAnimationController& step, double startTime) {
    constexpr double TurnTime = 0.5;
    step.AddAnimation(
        startTime, TurnTime,
        [this](float part) {
            ShowHidingDisplay(part < 0.5f);
            card->SetScale({std::max(std::abs(1 - 2 * part), 0.02f), 1, 1});
            flashCanvasGroup->SetAlpha(part < 0.5f ? 0 : 2 * (1 - part));
        },
        Engine::Easing::InOut);
}

void BattleEndResourceCellController::DisplayEndResources(const SharedModel::ParseObject& resources,
                                                          ResultPanelType result, ResultsAnimationController& step) {
    constexpr double Between = 0.35;
    auto rewards = resources.GetAllCostRewards();
    const size_t goods = rewards.size();
    for (const auto& [currency, count] :
         {std::pair(CurrencyType::XP, resources.Xp()), {CurrencyType::Trophy, resources.Trophy()}})
        rewards.push_back(std::make_shared<SharedModel::ParseEntity>(currency, count));
    Object().DestroyChildren();
    _goods.clear();
    double start = 0;
    for (const auto& reward : rewards) {
        auto& cell = cellTemplate->Instantiate<BattleEndResourceCell>(&Object());
        const bool isLost = result == ResultPanelType::Defeat;
        cell.UpdateCellRewardDisplay(*reward, isLost && reward->Quantity() > 0);
        if (_goods.size() < goods) _goods.emplace_back(cell.resource->resourcesQuantity, reward->Quantity());
        cell.ShowHidingDisplay(!isLost);
        if (!isLost) cell.VictoryRevealAnimation(step, start);
        start += Between;
    }
}

void BattleEndResourceCellController::CountUpToDouble() {
    constexpr double Time = 1;
    for (const auto& [label, count] : _goods)
        Engine::Tween::Value(
            1, 2, Time,
            [label = label, count = count](float times) {
                const auto shown = static_cast<int>(std::lround(static_cast<float>(count) * times));
                label->SetText(SharedModel::NumberHelper::ToFormattedString(shown, true));
            },
            &label->Object());
}

// ---- What to boast of ----

void EndTimeRankingController::AssignRanking(int timeElapsed, ResultsAnimationController& step) {
    constexpr double Start = 1, Between = 0.3;
    timeCounter->SetText(
        SharedModel::DateTimeHelper::ToReadableDateString(timeElapsed, {.FullDate = true, .UseAcronyms = true}));
    const auto earned = std::ranges::count_if(timeElapsedMilestones, [&](int last) { return timeElapsed <= last; });
    const auto show = [stars = stars, all = timeElapsedMilestones.size()](int count) {
        stars->AssignCharacterStars(count, static_cast<int>(all));
    };
    show(0);
    for (int star = 1; star <= earned; ++star)
        step.AddEvent(Start + Between * star, [this, show, star] {
            show(star);
            Engine::Tween::Pulse(*stars->Object().Children()[static_cast<size_t>(star) - 1], 1.5f, 0.3);
        });
}

void EndTimeRankingController::UpdateWinStreak(int wins) {
    winStreak->Object().Parent()->SetActive(wins > 1);
    winStreak->SetText(Core::FormatText(SharedModel::Translate("{0} wins in a row"), wins));
}

}  // namespace Orvane2
