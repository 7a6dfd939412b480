#pragma once
#include "SharedModel/GameLogic/GamePlayer.h"

namespace SharedModel {

// One side of a ground battle. Its crew comes on stage wave by wave; the records of the crew belong to the detail.
struct GroundBattlePlayer : GamePlayerBase {
    using Wave = std::vector<Character*>;

    // Gives the crew its layouts and what it wears.
    GroundBattlePlayer(std::shared_ptr<SharedModel::BattleShipDetail> detail, ShipGroupType group);

    Wave CurrentOnStageCharacters;
    std::vector<Wave> PendingWaveCharacters;
    Wave DeadCharacters;  // in the order of their deaths
    double Fire = 0;      // burns everyone on stage
    int FireGoneAtFrame = 0;

    // The places on the stage for its number of crew. They stay as first read until a larger wave needs more.
    const std::vector<int>& AvailableGBPositions() const;
    Character* TryGetCharacter(int characterId) const override;  // of any wave: orders may come before their crew
    Character* GetCharacterByPosition(int index) const;          // of those on stage
    Wave Row() const;                                            // the same from the front to the back
    Item* TryGetItem(int itemId) const;
    Room* TryGetRoom(int roomId) const override;  // throws: there are none

private:
    mutable std::vector<int> _availableGBPositions;
};

}  // namespace SharedModel
