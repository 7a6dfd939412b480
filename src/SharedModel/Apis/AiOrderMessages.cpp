/*
 * Describes the fields of the messages that create, edit, delete, move and copy automatic orders.
 * An answer that returns a layout inherits it from RoomLayoutResponse or CharacterLayoutResponse,
 * where the member is described once; the answers derived from these add nothing. The requests are
 * plain sets of numbers, and none of them has a Flaw here, so the caller must fill in the ids
 * before sending.
 */
#include "SharedModel/Apis/AiOrderMessages.h"

#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace SharedModel {

// The layout is described at the base, so a field added here reaches the create, edit, delete and
// copy answers for rooms together. The move answer derives from SuccessResponse and stays outside,
// as do the delete and move answers for crew.
DESCRIBE(RoomLayoutResponse, ApiResponseBase)
    MEMBER(RoomLayout)
END

DESCRIBE(CreateRoomActionResponse, RoomLayoutResponse)
END

DESCRIBE(CreateRoomActionRequest, ApiRequestBase)
    MEMBERS(RoomId, ActionTypeId, ConditionTypeId)
END

DESCRIBE(EditRoomActionResponse, RoomLayoutResponse)
END

DESCRIBE(EditRoomActionRequest, ApiRequestBase)
    MEMBERS(RoomId, Index, ActionTypeId, ConditionTypeId)
END

DESCRIBE(DeleteRoomActionResponse, RoomLayoutResponse)
END

DESCRIBE(DeleteRoomActionRequest, ApiRequestBase)
    MEMBERS(RoomId, Index)
END

DESCRIBE(MoveRoomActionResponse, SuccessResponse)
END

DESCRIBE(MoveRoomActionRequest, ApiRequestBase)
    MEMBERS(RoomId, FromIndex, ToIndex)
END

DESCRIBE(CopyRoomActionsResponse, RoomLayoutResponse)
END

DESCRIBE(CopyRoomActionsRequest, ApiRequestBase)
    MEMBERS(RoomId, ToRoomId)
END

DESCRIBE(CharacterLayoutResponse, ApiResponseBase)
    MEMBER(CharacterLayout)
END

DESCRIBE(CreateCharacterActionResponse, CharacterLayoutResponse)
END

DESCRIBE(CreateCharacterActionRequest, ApiRequestBase)
    MEMBERS(RoomId, CharacterId, ActionTypeId, ConditionTypeId)
END

DESCRIBE(EditCharacterActionResponse, CharacterLayoutResponse)
END

DESCRIBE(EditCharacterActionRequest, ApiRequestBase)
    MEMBERS(RoomId, CharacterId, Index, ActionTypeId, ConditionTypeId)
END

DESCRIBE(DeleteCharacterActionResponse, SuccessResponse)
END

DESCRIBE(DeleteCharacterActionRequest, ApiRequestBase)
    MEMBERS(RoomId, CharacterId, Index)
END

DESCRIBE(MoveCharacterActionResponse, SuccessResponse)
END

DESCRIBE(MoveCharacterActionRequest, ApiRequestBase)
    MEMBERS(RoomId, CharacterId, FromIndex, ToIndex)
END

DESCRIBE(CopyCharacterActionsResponse, CharacterLayoutResponse)
END

DESCRIBE(CopyCharacterActionsRequest, ApiRequestBase)
    MEMBERS(RoomId, CharacterId, ToRoomId, ToCharacterId)
END

// ---- Named, but read by nobody ----

DESCRIBE(UpdateRoomActionResponse, RoomLayoutResponse)
END

DESCRIBE(UpdateRoomActionRequest, ApiRequestBase)
    MEMBERS(RoomId, Index, RoomActionTypeId, RoomConditionTypeId)
END

DESCRIBE(UpdateCharacterActionResponse, CharacterLayoutResponse)
END

DESCRIBE(UpdateCharacterActionRequest, ApiRequestBase)
    MEMBERS(RoomId, Index, CharacterId, ActionTypeId, ConditionTypeId)
END

}  // namespace SharedModel
