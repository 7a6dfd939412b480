#include "Orvane2/Api/TrainingOperations.h"

#include "SharedModel/Helpers/DateTimeHelper.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<AddTrainingRequest> AddTraining(int characterId, int trainingDesignId, std::vector<int> reservations) {
    AddTrainingRequest request;
    request.TrainingDesignId = trainingDesignId;
    request.CharacterIdToTrain = characterId;
    request.TrainingStartDate = DateTimeHelper::UtcNow();
    return Send(std::move(request), {.Reservations = std::move(reservations)});
}

AnswerTo<CancelTrainingRequest> CancelTraining(int characterId) {
    CancelTrainingRequest request;
    request.CharacterIdToCancel = characterId;
    return Send(std::move(request));
}

AnswerTo<FinishTrainingRequest> FinishTraining(int characterId) {
    FinishTrainingRequest request;
    request.FinishedCharacterId = characterId;
    return Send(std::move(request));
}

AnswerTo<SpeedUpTrainingUsingCreditsRequest> SpeedUpTrainingUsingCredit(int characterId) {
    SpeedUpTrainingUsingCreditsRequest request;
    request.CharacterId = characterId;
    return Send(std::move(request));
}

// ---- Named, but read by nobody ----

AnswerTo<GetTrainingUpdateRequest> GetTrainingUpdate(int characterId) {
    GetTrainingUpdateRequest request;
    request.CharacterId = characterId;
    return Send(std::move(request));
}

}  // namespace Orvane2
