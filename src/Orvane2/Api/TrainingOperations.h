#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/CharacterMessages.h"

// The training of the crew.
namespace Orvane2 {

AnswerTo<SharedModel::AddTrainingRequest> AddTraining(int characterId, int trainingDesignId,
                                                      std::vector<int> reservations = {});
AnswerTo<SharedModel::CancelTrainingRequest> CancelTraining(int characterId);
AnswerTo<SharedModel::FinishTrainingRequest> FinishTraining(int characterId);
AnswerTo<SharedModel::SpeedUpTrainingUsingCreditsRequest> SpeedUpTrainingUsingCredit(int characterId);

// ---- Named, but read by nobody ----

AnswerTo<SharedModel::GetTrainingUpdateRequest> GetTrainingUpdate(int characterId);

}  // namespace Orvane2
