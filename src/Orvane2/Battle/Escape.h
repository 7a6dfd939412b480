#pragma once
#include "Engine/Canvas/Widgets.h"

namespace SharedModel {
struct Room;
}

namespace Orvane2 {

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
    const SharedModel::Room* _hyperspaceRoom = nullptr;
    bool _isLeaving = false;
};

}  // namespace Orvane2
