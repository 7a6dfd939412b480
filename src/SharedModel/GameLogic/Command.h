#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

ENUM(BattleCommandType, None = 0, SetPower = 1, SetTarget = 2, SetAIEnabled = 3, SetCharacterAIEnabled = 4,
     SetRoomAIEnabled = 5, SetItem = 6, Escape = 7, UseSpecialPower = 8, UseItem = 9, SelectCharacter = 10,
     SetDoorStates = 11, ChangeGroundBattlePosition = 12)
ENUM(Argument, None = 0, All = 1, Power = 2, Target = 3, Item = 4)

// What a player orders in a battle, with the frame from which it holds.
struct Command {
    BattleCommandType CommandType = BattleCommandType::None;
    int Parameter = 0;  // the power level, or the state of a door
    int RoomId = 0;
    int TargetRoomId = 0;
    int TargetCharacterId = 0;
    int CharacterId = 0;
    int Frame = 0;
    int Index = 0;
    SharedModel::Argument Argument = SharedModel::Argument::None;
    int ItemId = 0;
    int ItemDesignId = 0;
    bool IsAICommand = false;

    // The target crew member and who gave the command play no part.
    bool operator==(const Command& other) const;
    RECORD
};

// The commands of one kind by the frame on which they take effect.
using FrameCommands = OrderedMap<int, std::vector<Command>>;

struct UserCommands {
    int ShipId = 0;
    std::vector<Command> Commands;
    RECORD
};

}  // namespace SharedModel
