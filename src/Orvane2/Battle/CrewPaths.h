#pragma once
#include "Core/OrderedMap.h"
#include "Engine/Template.h"
#include "SharedModel/GameLogic/PathFinding.h"

namespace SharedModel {
enum class PathLine;
}

namespace Orvane2 {

class CharacterEntityDummy;
class CharacterEntityShipBattle;
class ShipBattleEntity;
class ShipGridCells;

// The ways of the player's crew through either ship: a dotted line up to where they go, and their shadow there. The
// line ends before the cell in which they are; the shadow stays until they have arrived. At a teleport both are over,
// however far they go behind it.
class BattleCharacterPathRenderer : public Engine::Component {
public:
    Engine::TemplateLink pathLineTemplate;

    // What has happened to somebody's way. The player may not want to see it.
    void UpdateCharacterPathRenderer(SharedModel::PathLine state, const CharacterEntityShipBattle& person);
    void HideShadow(int characterId);  // until they have another way
    COMPONENT

private:
    struct Way {
        std::optional<SharedModel::PathFinding::Position> Here;  // where they were last; none where nothing is shown
        Engine::Handle<ShipBattleEntity> Ship;
        Engine::Handle<ShipGridCells> Line;
        Engine::Handle<CharacterEntityDummy> Shadow;
    };
    static void Hide(Way& way);
    void Show(const CharacterEntityShipBattle& person, Way& way);
    Core::OrderedMap<int, Way> _ways;  // by the crew member
};

}  // namespace Orvane2
