#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Orvane2/Assets/ViewConfigs.h"

namespace Orvane2 {

// A number or a word that rises from what was hit, and fades.
class BattleLabelController : public Engine::Component {
public:
    Engine::Handle<Engine::Label> labelTextMesh;
    float flyDistance = 16, flyDuration = 0.9f, flyDelay = 0.2f;

    // Where others still rise, it looks for a free place in the range.
    static void Spawn(Engine::Object& spawnPoint, std::string_view text, BattleLabelType type,
                      Engine::Vector2 range = Engine::Vector2(0));
    // Hundredths of hit points, as players read them.
    static void SpawnDamage(Engine::Object& spawnPoint, double damage, BattleLabelType type,
                            Engine::Vector2 range = Engine::Vector2(0));

    static bool IsShown(std::string_view text);  // somewhere

    float Width() const;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    Engine::Routine Rise();
};

}  // namespace Orvane2
