#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/AiOrderMessages.h"

// Tells the server what the player changed in the orders of a room, or of a crew member inside a room. The screen has
// changed its own copy before. An index is a place in that list of orders; a copy takes the whole list along.
namespace Orvane2 {

AnswerTo<SharedModel::CreateRoomActionRequest> CreateRoomAction(int roomId, int actionTypeId, int conditionTypeId);
AnswerTo<SharedModel::EditRoomActionRequest> EditRoomAction(int roomId, int index, int actionTypeId,
                                                            int conditionTypeId);
AnswerTo<SharedModel::DeleteRoomActionRequest> DeleteRoomAction(int roomId, int index);
AnswerTo<SharedModel::MoveRoomActionRequest> MoveRoomAction(int roomId, int fromIndex, int toIndex);
AnswerTo<SharedModel::CopyRoomActionsRequest> CopyRoomAction(int fromRoomId, int toRoomId);

AnswerTo<SharedModel::CreateCharacterActionRequest> CreateCharacterAction(int roomId, int characterId, int actionTypeId,
                                                                          int conditionTypeId);
AnswerTo<SharedModel::EditCharacterActionRequest> EditCharacterAction(int roomId, int characterId, int index,
                                                                      int actionTypeId, int conditionTypeId);
AnswerTo<SharedModel::DeleteCharacterActionRequest> DeleteCharacterAction(int roomId, int characterId, int index);
AnswerTo<SharedModel::MoveCharacterActionRequest> MoveCharacterAction(int roomId, int characterId, int fromIndex,
                                                                      int toIndex);
AnswerTo<SharedModel::CopyCharacterActionsRequest> CopyCharacterAction(int fromRoomId, int fromCharacterId,
                                                                       int toRoomId, int toCharacterId);

}  // namespace Orvane2
