#pragma once
#include "Engine/Routine.h"
#include "Engine/Stage/PostEffects.h"
#include "TenvoEngine/Controller/SingletonBehaviour.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

// From coarser pictures at 30 frames a second to as many frames as the screen shows.
ENUM(QualityLevel, Low = 0, Medium = 1, High = 2, Ultra = 3)

// What only decorates, and can be left out. A mask of what the player wants.
ENUM(GraphicToggleSettingsFlags, None = 0, VFXEffect = 1, Particle = 2, All = 3)

// How much the game draws, as the player wants it. Until they say so, the first scene that is played, the harbour or
// home, shows what this machine can do.
class GraphicsController : public TenvoEngine::SingletonBehaviour<GraphicsController> {
public:
    inline static bool ChoosesQuality = false;  // where somebody sits before a screen

    Engine::Handle<Engine::PostEffects> lens;                                       // before the world of every scene
    int minimumFrameRate = 40;                                                      // below it, a lower level is better
    double refreshTime = 0.5, qualityLevelDelay = 1, qualityLevelCheckSetWait = 1;  // seconds

    Orvane2::QualityLevel QualityLevel() const { return _level; }
    void SetGraphicsQualityLevel(Orvane2::QualityLevel level);
    void UpdateQualityLevel();  // where the player has not chosen one: tries what this machine can do

    // Everything that shows it follows at once: see Effects/GameSettings.h.
    static bool GetGraphicToggleFlag(GraphicToggleSettingsFlags flag);
    static void SetGraphicToggleFlag(GraphicToggleSettingsFlags flag, bool on);

    // By the name that the lens has for it, or that of a flag.
    bool IsEffectOn(const std::string& effect) const;
    void SetEffect(const std::string& effect, bool on);

    void OnStart() override;
    COMPONENT

private:
    Engine::Routine DeterministicQualityLevel();
    void Apply(Orvane2::QualityLevel level);

    inline static int _currentGraphicToggleSettingsFlag = static_cast<int>(GraphicToggleSettingsFlags::All);
    Orvane2::QualityLevel _level = QualityLevel::High;
    Engine::Routine _trial;
};

}  // namespace Orvane2
