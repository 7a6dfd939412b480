#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/CharacterMessages.h"

// What the player does with the crew. Their training is in TrainingOperations.h, their orders are in
// AiOrderOperations.h.
namespace Orvane2 {

AnswerTo<SharedModel::GetCaptainRequest> GetCaptain();
// A room of -1 is the inventory.
AnswerTo<SharedModel::MoveCharacterToRoomRequest> MoveCharacter(int fromRoomId, int toRoomId, int characterId);
// Hires somebody new.
AnswerTo<SharedModel::DrawRequest> DrawCharacter(int drawDesignId, SharedModel::DateTime localTime,
                                                 std::vector<int> reservations, bool useConversion);
// Korrin covers what the reserved amounts lack.
AnswerTo<SharedModel::UpgradeCharacterRequest> LevelUpCharacter(int characterId, int statDesignId,
                                                                std::vector<int> reservations);
AnswerTo<SharedModel::EquipItemRequest> CharacterEquipItem(int characterId, int itemId);
AnswerTo<SharedModel::UnequipItemRequest> CharacterRemoveItem(int characterId, int itemId);

}  // namespace Orvane2
