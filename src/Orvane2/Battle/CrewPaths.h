#pragma once
#include "Core/OrderedMap.h"
#include "Engine/Template.h"
#include "SharedModel/GameLogic/PathFinding.h"

namespace Orvane2 {

class CharacterEntityDummy;
class CharacterEntityShipBattle;
class ShipBattleEntity;
class ShipGridCells;

// The ways of the player's crew through either ship: a dotted line up to where they go, and their shadow there. At a
// teleport it is over, however far they go behind it.
class BattleCharacterPathRenderer : public Engine::Component {
public:
    Engine::TemplateLink pathLineTemplate;

    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    struct Way {
        bool IsOver = false;                   // until there is a new one
        SharedModel::PathFinding::Path Cells;  // the goal first
        Engine::Handle<ShipBattleEntity> Ship;
        Engine::Handle<ShipGridCells> Line;
        Engine::Handle<CharacterEntityDummy> Shadow;
    };
    void Show(const CharacterEntityShipBattle& person, Way& way);
    void ShowShadow(const CharacterEntityShipBattle& person, Way& way);
    Core::OrderedMap<int, Way> _ways;  // by the crew member
    std::pair<bool, bool> _choice;     // whether they are off, and whether only those of orders are shown
};

}  // namespace Orvane2
