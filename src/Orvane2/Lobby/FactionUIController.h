#pragma once
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "SharedModel/Models/Designs/Race.h"

namespace Orvane2 {

// Shows the leader of the player's faction, and anyone of the four to somebody who has none yet.
class FactionUIController : public Engine::Component {
public:
    Engine::Handle<CharacterAtlasController> factionLeader;
    void InitialiseFactionUI();
    COMPONENT

private:
    static SharedModel::RaceEnum PlayerFaction();
};

}  // namespace Orvane2
