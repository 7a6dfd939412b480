#include "Orvane2/Battle/BattleLabels.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Core/Numbers.h"
#include "Core/Random.h"
#include "Engine/Effects/EffectPool.h"
#include "Engine/Stage/WorldCanvas.h"
#include "Engine/Tween.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Session/GameScene.h"

namespace Orvane2 {

using Engine::Vector2;
using Engine::Vector3;

DESCRIBE_COMPONENT(BattleLabelController, Engine::Component)
    MEMBERS(labelTextMesh, flyDistance, flyDuration, flyDelay)
END

static std::vector<const BattleLabelController*> shown;

void BattleLabelController::OnEnable() { shown.push_back(this); }
void BattleLabelController::OnDisable() { std::erase(shown, this); }

bool BattleLabelController::IsShown(std::string_view text) {
    return std::ranges::any_of(shown, [&](const auto* label) { return label->labelTextMesh->Text() == text; });
}

float BattleLabelController::Width() const {
    return labelTextMesh->RoomFor(Engine::Axis::X).Preferred * std::abs(Object().Placement().Scale.x);
}

// By what rises from the same room, its crew or the whole ship.
static bool IsTaken(const BattleLabelController& label, Vector2 place, float growth) {
    constexpr float Air = 4, Line = 10;
    return std::ranges::any_of(shown, [&](const BattleLabelController* other) {
        if (other == &label) return false;
        const Vector2 there(label.Object().Parent()->ToLocal(other->Object().WorldPosition()));
        const Vector2 distance = glm::abs(there - place);
        return distance.x < ((label.Width() + other->Width()) / 2 + Air) * growth && distance.y < Line * growth;
    });
}

// By no random numbers of the battle: it does not know that somebody watches. From afar labels are shown larger, and
// stand further apart. Each stays with whom it tells of: in a crowd some lie over others.
static Vector2 FreePlace(const BattleLabelController& label, Vector2 range) {
    constexpr int Tries = 60;
    constexpr float Reach = 40;
    const float growth = label.Object().Get<Engine::WorldCanvas>()->GrowthIn(GameScene::Current()->mainCamera->View());
    if (!IsTaken(label, Vector2(0), growth)) return Vector2(0);
    const auto random = [] { return static_cast<float>(Core::Random::Any().NextDouble()); };
    for (int i = 0; i < Tries; ++i) {
        const float angle = random() * 2 * std::numbers::pi_v<float>, widest = Reach * static_cast<float>(i) / Tries;
        const Vector2 place =
            Vector2(std::sin(angle) * random(), std::cos(angle) * random()) * glm::max(range, Vector2(widest)) * growth;
        if (!IsTaken(label, place, growth)) return place;
    }
    return Vector2(0);
}

void BattleLabelController::Spawn(Engine::Object& spawnPoint, std::string_view text, BattleLabelType type,
                                  Vector2 range) {
    const BattleLabelConfig& config = *ConfigAsset<BattleLabelConfigs>().GetBattleLabelConfig(type);
    const bool isMirrored = spawnPoint.WorldMatrix()[0].x < 0;
    auto& label = *Engine::EffectPool::Take("Battle/Label", spawnPoint, Vector3(0),
                                            Vector3(isMirrored ? -1 : 1, 1, 1) * config.LabelScale)
                       .Get<BattleLabelController>();
    label.labelTextMesh->SetText(text);
    label.Object().SetPosition(Vector3(FreePlace(label, range), 0));
    label.labelTextMesh->SetColor(config.LabelTextColor);
    label.Rise();
}

void BattleLabelController::SpawnDamage(Engine::Object& spawnPoint, double damage, BattleLabelType type,
                                        Vector2 range) {
    Spawn(spawnPoint, Core::FormatNumber(std::nearbyint(damage) / 100, "0.##"), type, range);
}

Engine::Routine BattleLabelController::Rise() {
    const Vector3 start = Object().Placement().Position;
    const Engine::Color color = labelTextMesh->Color();
    co_await Engine::Wait(flyDelay);
    co_await Engine::Tween::Value(
        0, 1, flyDuration,
        [=, this](float part) {
            Object().SetPosition(start + Vector3(0, flyDistance * part * part, 0));
            labelTextMesh->SetColor({color.R, color.G, color.B, color.A * (1 - part)});
        },
        &Object());
    Engine::EffectPool::Release(Object());
}

}  // namespace Orvane2
