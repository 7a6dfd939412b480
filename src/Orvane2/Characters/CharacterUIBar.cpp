#include "Orvane2/Characters/CharacterUIBar.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/vector_relational.hpp>

#include "Engine/Stage/WorldCanvas.h"
#include "Engine/Tween.h"
#include "Orvane2/Helpers/Experience.h"
#include "Orvane2/Session/GameScene.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(CharacterUIBar, Engine::Component)
    MEMBERS(characterLevel, barFillImage, rarityUIController)
END

DESCRIBE_COMPONENT(MainCharacterUIBar, CharacterUIBar)
    MEMBERS(hpBarFillImage, losingHealthIcon, levelUpIndicator, stateTransitionTime)
END

DESCRIBE_COMPONENT(BattleCharacterUIBar, CharacterUIBar)
    MEMBERS(valueText, allyHealthBarColor, enemyHealthBarColor)
END

void CharacterUIBar::Init(std::shared_ptr<SharedModel::Character> character) {
    _character = std::move(character);
    UpdateBarValue();
    if (rarityUIController) rarityUIController->SetRarityColor(_character->Design().Rarity);
}

void CharacterUIBar::UpdateBarValue() { characterLevel->SetText(std::to_string(_character->Level)); }

void MainCharacterUIBar::UpdateBarValue() {
    CharacterUIBar::UpdateBarValue();
    const double hp = _character->Hp();
    if (_state == BarUIState::HealthBar)
        hpBarFillImage->SetFillAmount(hp == 0 ? 0
                                              : static_cast<float>(std::clamp(_character->CurrentHp / hp, 0.0, 1.0)));
    if (_state == BarUIState::XPBar) barFillImage->SetFillAmount(ExperienceOf(*_character));
}

void MainCharacterUIBar::Show(Engine::Graphic& part, bool isShown, bool animation) {
    Engine::Tween::StopAll(part.Object());
    const float from = part.Color().A, to = isShown ? 1 : 0;
    const auto fade = [&part](float alpha) { part.SetColor(part.Color().WithAlpha(alpha)); };
    if (animation) Engine::Tween::Value(from, to, stateTransitionTime, fade, &part.Object());
    else fade(to);
}

void MainCharacterUIBar::SetHealthBarState(Orvane2::BarUIState state, bool animation) {
    if (std::exchange(_state, state) == state) return;
    Show(*barFillImage, state != BarUIState::HealthBar, animation);
    Show(*hpBarFillImage, state == BarUIState::HealthBar, animation);
}

void MainCharacterUIBar::SetLosingHealthIconEnable(bool enable, bool animation) {
    const bool isSoft = animation && _state == (enable ? BarUIState::XPBar : BarUIState::HealthBar);
    Show(*characterLevel, !enable, isSoft);
    Show(*losingHealthIcon, enable, isSoft);
}

void BattleCharacterUIBar::UpdateBarValue() {
    CharacterUIBar::UpdateBarValue();
    float part;
    valueText->SetText(_character->GetBattleHpText(part));
    const auto* const side = _character->Side();
    const bool hasBegun = side && side->State->FrameNumber > 0;  // before that they have no hit points
    for (Engine::Object* const told : {&valueText->Object(), barFillImage->Object().Parent()})
        told->SetActive(hasBegun);
    barFillImage->SetFillAmount(part);
    barFillImage->SetColor(IsOfFriend ? allyHealthBarColor : enemyHealthBarColor);
}

static std::vector<BattleCharacterUIBar*> battleBars;

void BattleCharacterUIBar::OnEnable() { battleBars.push_back(this); }
void BattleCharacterUIBar::OnDisable() { std::erase(battleBars, this); }

void BattleCharacterUIBar::LateUpdate() {
    if (battleBars.front() == this) MakeRoomForNumbers();  // once for all
}

// Where people stand close, one of them keeps the numbers, and all keep their bars.
void BattleCharacterUIBar::MakeRoomForNumbers() {
    const GameScene* const scene = GameScene::Current();
    if (!scene || !scene->mainCamera) return;
    const Engine::View view = scene->mainCamera->View();
    std::vector<Engine::Rectangle> taken;
    for (const BattleCharacterUIBar* const bar : battleBars) {
        const Engine::Object& writing = bar->Writing();
        const float unit =
            glm::length(Engine::Vector3(writing.WorldMatrix()[0])) * writing.Get<Engine::WorldCanvas>()->GrowthIn(view);
        const Engine::Vector2 size = writing.Rectangle().Size() * unit,
                              corner = Engine::Vector2(writing.WorldPosition()) - size / 2.0f;
        const Engine::Rectangle place{corner.x, corner.y, size.x, size.y};
        const bool isFree = std::ranges::none_of(taken, [&](const Engine::Rectangle& other) {
            return glm::all(glm::lessThan(place.Min(), other.Max())) &&
                   glm::all(glm::lessThan(other.Min(), place.Max()));
        });
        bar->Writing().SetActive(isFree);
        if (isFree) taken.push_back(place);
    }
}

void BattleCharacterUIBar::UpdateBarFlip(bool flip) { Object().SetScale({flip ? -1 : 1, 1, 1}); }

}  // namespace Orvane2
