#include "Orvane2/Api/CrewOperations.h"

#include <algorithm>

#include "Orvane2/Api/ResourceEvents.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<GetCaptainRequest> GetCaptain() { return Send(GetCaptainRequest()); }

// Who was moved last is the last of the list. The record stays the same, so the view that shows it sees the change.
static void TakeOver(Ship& ship, const std::shared_ptr<Character>& moved) {
    if (!ship.Characters) ship.Characters = MakeList<Character>();
    std::vector<std::shared_ptr<Character>>& crew = *ship.Characters;
    const auto known = std::ranges::find(crew, moved->Id, &Character::Id);
    if (known == crew.end()) return crew.push_back(moved);
    (*known)->CopyFrom(moved.get());
    std::rotate(known, known + 1, crew.end());
}

AnswerTo<MoveCharacterToRoomRequest> MoveCharacter(int fromRoomId, int toRoomId, int characterId) {
    const DataController& data = *DataController::Instance();
    const bool isTutorial = !data.HasTaskCompleted(Constant::TUTORIAL_ASSIGN_CREW_TO_ROOM_TASKDESIGNID);
    UserResourcesTracker resources(data.Ship());

    MoveCharacterToRoomRequest request;
    request.FromRoomId = fromRoomId;
    request.ToRoomId = toRoomId;
    request.CharacterId = characterId;
    auto answer = co_await Send(std::move(request));
    if (answer.IsSuccess) {
        if (answer.Response->Character) TakeOver(*data.Ship(), answer.Response->Character);
        if (isTutorial && data.HasTaskCompleted(Constant::TUTORIAL_ASSIGN_CREW_TO_ROOM_TASKDESIGNID))
            LogUserResourceChange("tutorial_assign_crew_to_room", resources);
    }
    co_return answer;
}

AnswerTo<DrawRequest> DrawCharacter(int drawDesignId, DateTime localTime, std::vector<int> reservations,
                                    bool useConversion) {
    const bool isTutorial =
        !DataController::Instance()->HasTaskCompleted(Constant::TUTORIAL_HIRE_NEW_CREW_TASKDESIGNID);
    DrawRequest request;
    request.DrawDesignId = drawDesignId;
    request.ClientDateTime = localTime;
    request.UseKorrinConvert = useConversion;
    request.WaitResponse = true;
    return SendAndReport(std::move(request), isTutorial ? "tutorial_hire_new_crew" : "recruit_crew",
                         {.Reservations = std::move(reservations)});
}

AnswerTo<UpgradeCharacterRequest> LevelUpCharacter(int characterId, int statDesignId, std::vector<int> reservations) {
    const bool isTutorial =
        !DataController::Instance()->HasTaskCompleted(Constant::TUTORIAL_LEVEL_UP_CREW_TASKDESIGNID);
    UpgradeCharacterRequest request;
    request.CharacterId = characterId;
    request.CharacterStatDesignId = statDesignId;
    request.UseKorrinConvert = !reservations.empty();
    return SendAndReport(std::move(request), isTutorial ? "tutorial_level_up_crew" : "level_up_crew",
                         {.Reservations = std::move(reservations)});
}

// Clothes change the record, which stays the same for those who show it. Some refusals come without an error code.
template <class Request>
static AnswerTo<Request> SendDressing(Request request, std::string title) {
    auto answer = co_await Send(std::move(request));
    if (!answer.IsSuccess) co_return answer;
    answer.IsSuccess = answer.Response->Success;
    if (!answer.IsSuccess) TenvoEngine::AlertController::ShowErrorAlert(title, answer.Response->ErrorMessage);
    const std::shared_ptr<Character>& dressed = answer.Response->Character;
    Character* const known = dressed ? PlayersShip().GetCharacter(dressed->Id) : nullptr;
    if (answer.IsSuccess && known) known->CopyFrom(dressed.get());
    co_return answer;
}

AnswerTo<EquipItemRequest> CharacterEquipItem(int characterId, int itemId) {
    EquipItemRequest request;
    request.CharacterId = characterId;
    request.ItemId = itemId;
    return SendDressing(std::move(request), "Character Equip Item");
}

AnswerTo<UnequipItemRequest> CharacterRemoveItem(int characterId, int itemId) {
    UnequipItemRequest request;
    request.CharacterId = characterId;
    request.ItemId = itemId;
    return SendDressing(std::move(request), "Character Remove Item");
}

}  // namespace Orvane2
