#include "SharedModel/GameLogic/Command.h"

#include <tuple>

namespace SharedModel {

DESCRIBE(Command)
    MEMBER(CommandType, Key("ct"), OmitDefault)
    MEMBER(Parameter, Key("p"), OmitDefault)
    MEMBER(RoomId, Key("rid"), OmitDefault)
    MEMBER(TargetRoomId, Key("trid"), OmitDefault)
    MEMBER(TargetCharacterId, Key("tcid"))
    MEMBER(CharacterId, Key("c"), OmitDefault)
    MEMBER(Frame, Key("f"), OmitDefault)
    MEMBER(Index, Key("i"), OmitDefault)
    MEMBER(Argument, Key("a"), OmitDefault)
    MEMBER(ItemId, Key("iid"), OmitDefault)
    MEMBER(ItemDesignId, Key("idid"), OmitDefault)
    MEMBER(IsAICommand, NoJson)
END

DESCRIBE(UserCommands)
    MEMBERS(ShipId, Commands)
END

static auto Compared(const Command& c) {
    return std::tie(c.CommandType, c.Parameter, c.RoomId, c.TargetRoomId, c.CharacterId, c.Frame, c.Index, c.Argument,
                    c.ItemId, c.ItemDesignId);
}

bool Command::operator==(const Command& other) const { return Compared(*this) == Compared(other); }

}  // namespace SharedModel
