#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Engine/Effects/Particles.h"
#include "Orvane2/Battle/Result.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace SharedModel {
struct Room;
}

namespace Orvane2 {

class ShipBattleEntity;

// Yes or no. With the battle the question is over, too.
Engine::Pending<bool> AskInBattle(Core::Event<ResultPanelType>& battleEnded, std::string_view title,
                                  std::string_view description);

// The way out of a battle: a ship with a charged hyperspace room jumps away, any other gives up. Out of a replay the
// player just goes.
class BattleFtlEscapeUi : public Engine::Component {
public:
    Engine::Handle<Engine::Label> ftlTitle, ftlSubTitle;

    void EscapeBtOnClick() { Leave(); }

    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    Engine::Routine Leave();
    bool CanJump() const;
    void SetLeaving(bool isLeaving);
    const SharedModel::Room* _hyperspaceRoom = nullptr;
    bool _isLeaving = false;
};

// What is seen of a jump that draws near: the night lays itself in folds around the picture, which close in for a
// moment with each second, and its lights fly past.
class EscapePvpEffect : public Engine::Component {
public:
    Engine::Handle<Engine::ParticleGraphic> particleSystem;
    Engine::Handle<Engine::Object> maskImg;

    void UpdateEscapePvpEffect(bool isInProgress);
    Engine::Routine CountDown();
    COMPONENT
};

// The seconds until a ship jumps, whoever's it is. A wheel turns faster with each of them; then night falls, and the
// ship is gone.
class HyperCoreEscapeCountdown : public Engine::Component {
public:
    Engine::Handle<Engine::CanvasGroup> canvasGroup;  // of all that is shown
    Engine::Handle<Engine::Object> container, blackScreenMask;
    Engine::Handle<TenvoEngine::Spinner> countDownRingRotate;
    Engine::Handle<Engine::Label> countdownText;
    Engine::Handle<EscapePvpEffect> escapePvpEffect;  // below the display

    void OnStart() override;
    COMPONENT

private:
    void Begin(ShipBattleEntity& ship, int seconds);
    void Count(int seconds);
    Engine::Routine Jump();
    Engine::Tween Fade(float to);

    Engine::Handle<ShipBattleEntity> _ship;  // that flees
    float _speedStep = 0;                    // degrees in a second
    int _timeLeft = 0, _lastCount = -1;      // in seconds
    bool _isBattleOver = false, _isDecided = false;
};

}  // namespace Orvane2
