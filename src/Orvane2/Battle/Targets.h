#pragma once
#include <optional>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Graphic.h"
#include "Engine/Effects/Lines.h"
#include "Engine/Template.h"
#include "Engine/Tween.h"

namespace SharedModel {
struct Room;
}

namespace Orvane2 {

class RoomBattleEntity;

// What fires at a room, and how far it has loaded.
class BattleRoomTargetIconCell : public Engine::Component {
public:
    Engine::Handle<Engine::Image> roomIcon, roomProgressBar;

    void Show(SharedModel::Room& attacker);
    void Update() override;
    COMPONENT

private:
    void ShowIcon();
    SharedModel::Room* _room = nullptr;
    std::optional<int> _shownMissile;
};

// The signs above a room at which the player aims: one for each weapon. They are no wider than the room; a number
// stands for those that have no place.
class BattleRoomTargetIconsController : public Engine::Component {
public:
    Engine::TemplateLink cellTemplate;
    Engine::Handle<Engine::Object> contentContainer;
    Engine::Handle<Engine::Label> others;

    void Show(const std::vector<SharedModel::Room*>& attackers);
    COMPONENT

private:
    std::vector<Engine::Handle<BattleRoomTargetIconCell>> _cells;  // used again
};

// Marks the rooms at which somebody aims, as the player wants to see it: always, for the picked room, or never.
class BattleGuideAimTargetHandler : public Engine::Component {
public:
    Engine::TemplateLink iconsTemplate, lineTemplate;  // above a target, and from a weapon to it

    Engine::Color AimLineColor() const;
    void SetAimLineColor(Engine::Color color);  // of all lines

    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    struct Aim {
        int From = 0, At = 0;
        bool operator==(const Aim&) const = default;
    };
    std::vector<Aim> AimsToShow() const;
    void ShowAims();
    void ShowAimsAt(RoomBattleEntity& target);
    void ShowLines();
    void Hide();

    std::vector<Aim> _aims;
    std::optional<int> _focus;  // the target of the picked room, 0 for none; the other frames are dimmed
    bool _hasEnded = false;
    Engine::Handle<Engine::Object> _lineGroup;
    std::vector<std::pair<Aim, Engine::Handle<Engine::LineRenderer>>> _lines;
};

}  // namespace Orvane2
