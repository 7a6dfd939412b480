/*
 * Declares the calls that change the automatic orders, in two matching sets: one for rooms, one
 * for crew members. Crew calls carry a CharacterId beside the RoomId, since their lists belong to
 * one member inside one room. Some answers bring the changed layout back and others report only
 * success, so after the latter the caller has to bring its own copy of the list up to date.
 */
#pragma once
#include "SharedModel/Apis/ApiBase.h"

// The orders that rooms and crew follow by themselves in a battle. An index is a place in the list of one room, or of
// one crew member inside a room.
namespace SharedModel {

// Declared only, because the answers hold them through shared_ptr. Code that reads a layout needs
// the full type.
struct CharacterLayout;
struct RoomLayout;

// ---- Of rooms ----

struct RoomLayoutResponse : ApiResponseBase {
    // The namespace in front of the type is required: the member has the same name and would
    // otherwise hide the type inside the struct.
    std::shared_ptr<SharedModel::RoomLayout> RoomLayout;
    RECORD
};

struct CreateRoomActionResponse : RoomLayoutResponse {
    RECORD
};
// Carries no index, so the caller cannot choose the place of the new order; MoveRoomActionRequest
// changes a place afterwards.
struct CreateRoomActionRequest : ApiRequestBase {
    // Zero marks a field as not set. No Flaw in this struct tests for it, so the caller must
    // supply all three.
    int RoomId = 0, ActionTypeId = 0, ConditionTypeId = 0;
    REQUEST("POST", "/api/v1/room/CreateRoomAction", CreateRoomActionResponse)
};

struct EditRoomActionResponse : RoomLayoutResponse {
    RECORD
};
struct EditRoomActionRequest : ApiRequestBase {
    int RoomId = 0, Index = 0, ActionTypeId = 0, ConditionTypeId = 0;
    REQUEST("POST", "/api/v1/room/EditRoomAction", EditRoomActionResponse)
};

// Brings the room's layout back, unlike the answer to deleting a crew order.
struct DeleteRoomActionResponse : RoomLayoutResponse {
    RECORD
};
struct DeleteRoomActionRequest : ApiRequestBase {
    int RoomId = 0, Index = 0;
    REQUEST("POST", "/api/v1/room/DeleteRoomAction", DeleteRoomActionResponse)
};

// Returns no layout, so the new order of the list has to be worked out from FromIndex and ToIndex
// on the caller's side.
struct MoveRoomActionResponse : SuccessResponse {
    RECORD
};
struct MoveRoomActionRequest : ApiRequestBase {
    // Both indexes belong to the same room; an order is carried to another room by copying.
    int RoomId = 0, FromIndex = 0, ToIndex = 0;
    REQUEST("POST", "/api/v1/room/MoveRoomAction", MoveRoomActionResponse)
};

struct CopyRoomActionsResponse : RoomLayoutResponse {
    RECORD
};
struct CopyRoomActionsRequest : ApiRequestBase {
    // RoomId is the source and ToRoomId the target, so swapping them would overwrite or extend the
    // wrong list.
    int RoomId = 0, ToRoomId = 0;
    REQUEST("POST", "/api/v1/room/CopyRoomActions", CopyRoomActionsResponse)
};

// ---- Of the crew ----

struct CharacterLayoutResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::CharacterLayout> CharacterLayout;
    RECORD
};

struct CreateCharacterActionResponse : CharacterLayoutResponse {
    RECORD
};
struct CreateCharacterActionRequest : ApiRequestBase {
    // The room is needed as well as the crew member, as the orders are kept for that member in
    // that room.
    int RoomId = 0, CharacterId = 0, ActionTypeId = 0, ConditionTypeId = 0;
    REQUEST("POST", "/api/v1/character/CreateCharacterAction", CreateCharacterActionResponse)
};

struct EditCharacterActionResponse : CharacterLayoutResponse {
    RECORD
};
struct EditCharacterActionRequest : ApiRequestBase {
    int RoomId = 0, CharacterId = 0, Index = 0, ActionTypeId = 0, ConditionTypeId = 0;
    REQUEST("POST", "/api/v1/character/EditCharacterAction", EditCharacterActionResponse)
};

// Reports success only, so the caller removes the entry from its own list. Later entries then move
// up by one: after deleting index 2, the entry that was at 3 is found at 2.
struct DeleteCharacterActionResponse : SuccessResponse {
    RECORD
};
struct DeleteCharacterActionRequest : ApiRequestBase {
    int RoomId = 0, CharacterId = 0, Index = 0;
    REQUEST("POST", "/api/v1/character/DeleteCharacterAction", DeleteCharacterActionResponse)
};

struct MoveCharacterActionResponse : SuccessResponse {
    RECORD
};
struct MoveCharacterActionRequest : ApiRequestBase {
    int RoomId = 0, CharacterId = 0, FromIndex = 0, ToIndex = 0;
    REQUEST("POST", "/api/v1/character/MoveCharacterAction", MoveCharacterActionResponse)
};

struct CopyCharacterActionsResponse : CharacterLayoutResponse {
    RECORD
};
struct CopyCharacterActionsRequest : ApiRequestBase {
    // Source and target are each a pair, room and crew member. The two rooms may be given the same
    // number to copy between members of one room.
    int RoomId = 0, CharacterId = 0, ToRoomId = 0, ToCharacterId = 0;
    REQUEST("POST", "/api/v1/character/CopyCharacterActions", CopyCharacterActionsResponse)
};

// ---- Named, but read by nobody ----

struct UpdateRoomActionResponse : RoomLayoutResponse {
    RECORD
};
struct UpdateRoomActionRequest : ApiRequestBase {
    // The type and condition fields have longer names than in EditRoomActionRequest, so code
    // written for one does not fit the other unchanged.
    int RoomId = 0, Index = 0, RoomActionTypeId = 0, RoomConditionTypeId = 0;
    REQUEST("POST", "/api/v1/room/UpdateRoomAction", UpdateRoomActionResponse)
};

struct UpdateCharacterActionResponse : CharacterLayoutResponse {
    RECORD
};
// Holds the same five values as EditCharacterActionRequest but declares them in another order,
// which matters to anyone who fills it by position.
struct UpdateCharacterActionRequest : ApiRequestBase {
    int RoomId = 0, Index = 0, CharacterId = 0, ActionTypeId = 0, ConditionTypeId = 0;
    REQUEST("POST", "/api/v1/character/UpdateCharacterAction", UpdateCharacterActionResponse)
};

}  // namespace SharedModel
