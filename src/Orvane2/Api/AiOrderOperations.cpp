#include "Orvane2/Api/AiOrderOperations.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<CreateRoomActionRequest> CreateRoomAction(int roomId, int actionTypeId, int conditionTypeId) {
    CreateRoomActionRequest request;
    request.RoomId = roomId;
    request.ActionTypeId = actionTypeId;
    request.ConditionTypeId = conditionTypeId;
    return Send(std::move(request));
}

AnswerTo<EditRoomActionRequest> EditRoomAction(int roomId, int index, int actionTypeId, int conditionTypeId) {
    EditRoomActionRequest request;
    request.RoomId = roomId;
    request.Index = index;
    request.ActionTypeId = actionTypeId;
    request.ConditionTypeId = conditionTypeId;
    return Send(std::move(request));
}

AnswerTo<DeleteRoomActionRequest> DeleteRoomAction(int roomId, int index) {
    DeleteRoomActionRequest request;
    request.RoomId = roomId;
    request.Index = index;
    return Send(std::move(request));
}

AnswerTo<MoveRoomActionRequest> MoveRoomAction(int roomId, int fromIndex, int toIndex) {
    MoveRoomActionRequest request;
    request.RoomId = roomId;
    request.FromIndex = fromIndex;
    request.ToIndex = toIndex;
    return Send(std::move(request));
}

AnswerTo<CopyRoomActionsRequest> CopyRoomAction(int fromRoomId, int toRoomId) {
    CopyRoomActionsRequest request;
    request.RoomId = fromRoomId;
    request.ToRoomId = toRoomId;
    return Send(std::move(request));
}

AnswerTo<CreateCharacterActionRequest> CreateCharacterAction(int roomId, int characterId, int actionTypeId,
                                                             int conditionTypeId) {
    CreateCharacterActionRequest request;
    request.RoomId = roomId;
    request.CharacterId = characterId;
    request.ActionTypeId = actionTypeId;
    request.ConditionTypeId = conditionTypeId;
    return Send(std::move(request));
}

AnswerTo<EditCharacterActionRequest> EditCharacterAction(int roomId, int characterId, int index, int actionTypeId,
                                                         int conditionTypeId) {
    EditCharacterActionRequest request;
    request.RoomId = roomId;
    request.CharacterId = characterId;
    request.Index = index;
    request.ActionTypeId = actionTypeId;
    request.ConditionTypeId = conditionTypeId;
    return Send(std::move(request));
}

AnswerTo<DeleteCharacterActionRequest> DeleteCharacterAction(int roomId, int characterId, int index) {
    DeleteCharacterActionRequest request;
    request.RoomId = roomId;
    request.CharacterId = characterId;
    request.Index = index;
    return Send(std::move(request));
}

AnswerTo<MoveCharacterActionRequest> MoveCharacterAction(int roomId, int characterId, int fromIndex, int toIndex) {
    MoveCharacterActionRequest request;
    request.RoomId = roomId;
    request.CharacterId = characterId;
    request.FromIndex = fromIndex;
    request.ToIndex = toIndex;
    return Send(std::move(request));
}

AnswerTo<CopyCharacterActionsRequest> CopyCharacterAction(int fromRoomId, int fromCharacterId, int toRoomId,
                                                          int toCharacterId) {
    CopyCharacterActionsRequest request;
    request.RoomId = fromRoomId;
    request.CharacterId = fromCharacterId;
    request.ToRoomId = toRoomId;
    request.ToCharacterId = toCharacterId;
    return Send(std::move(request));
}

}  // namespace Orvane2
