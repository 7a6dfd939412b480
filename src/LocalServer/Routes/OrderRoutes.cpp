#include "LocalServer/Routes.h"
#include "SharedModel/Apis/AiOrderMessages.h"

namespace LocalServer {

// The game has changed its own copy already and only wants to know that the server agrees.
static RoomLayout& Agree(Call& call, bool isDone, int roomId) {
    Require(isDone, "This order cannot be given.");
    return call.Touch(Found(call.Ship().FindRoomLayout(roomId), "This room is not on your ship."));
}

static void RequirePlace(size_t orders, int most) {
    Require(static_cast<int>(orders) <= most, "Nobody can remember so many orders.");
}

static void ServeRoomOrders(Router& router) {
    const auto answer = [](RoomLayout& place, auto& response) { response.RoomLayout = CopyOf(place); };
    router.Serve<CreateRoomActionRequest>([answer](Call& call, const auto& request, auto& response) {
        if (const RoomLayout* const place = call.Ship().FindRoomLayout(request.RoomId))
            RequirePlace(place->AILayouts.size() + 1, call.Ship().MaximumAICommands());
        const bool isDone =
            call.Ship().AddRoomLayoutAction(request.RoomId, request.ConditionTypeId, request.ActionTypeId);
        answer(Agree(call, isDone, request.RoomId), response);
    });
    router.Serve<EditRoomActionRequest>([answer](Call& call, const auto& request, auto& response) {
        const bool isDone = call.Ship().EditRoomLayoutAction(request.RoomId, request.Index, request.ConditionTypeId,
                                                             request.ActionTypeId);
        answer(Agree(call, isDone, request.RoomId), response);
    });
    router.Serve<DeleteRoomActionRequest>([answer](Call& call, const auto& request, auto& response) {
        answer(Agree(call, call.Ship().RemoveRoomLayoutAction(request.RoomId, request.Index), request.RoomId),
               response);
    });
    router.Serve<MoveRoomActionRequest>([](Call& call, const auto& request, auto& response) {
        const bool isDone = call.Ship().MoveRoomLayoutAction(request.RoomId, request.FromIndex, request.ToIndex);
        Agree(call, isDone, request.RoomId);
        response.Success = true;
    });
    router.Serve<CopyRoomActionsRequest>([answer](Call& call, const auto& request, auto& response) {
        RequirePlace(call.Ship().ListAILayoutsToCopy(request.RoomId, request.ToRoomId).size(),
                     call.Ship().MaximumAICommands());
        const bool isDone = call.Ship().CopyRoomLayoutAction(request.RoomId, request.ToRoomId);
        answer(Agree(call, isDone, request.ToRoomId), response);
    });
}

static void ServeCrewOrders(Router& router) {
    const auto answer = [](const RoomLayout& place, int characterId, auto& response) {
        if (const std::shared_ptr<CharacterLayout> member = place.CharacterLayouts.Get(characterId))
            response.CharacterLayout = CopyOf(*member);
    };
    router.Serve<CreateCharacterActionRequest>([answer](Call& call, const auto& request, auto& response) {
        if (const CharacterLayout* const member = call.Ship().GetCharacterLayout(request.CharacterId))
            RequirePlace(member->AILayouts.size() + 1, call.Ship().MaximumCrewAICommands());
        const bool isDone = call.Ship().AddCharacterLayoutAction(request.RoomId, request.CharacterId,
                                                                 request.ConditionTypeId, request.ActionTypeId);
        answer(Agree(call, isDone, request.RoomId), request.CharacterId, response);
    });
    router.Serve<EditCharacterActionRequest>([answer](Call& call, const auto& request, auto& response) {
        const bool isDone = call.Ship().EditCharacterLayoutAction(request.RoomId, request.CharacterId, request.Index,
                                                                  request.ConditionTypeId, request.ActionTypeId);
        answer(Agree(call, isDone, request.RoomId), request.CharacterId, response);
    });
    router.Serve<DeleteCharacterActionRequest>([](Call& call, const auto& request, auto& response) {
        Agree(call, call.Ship().RemoveCharacterLayoutAction(request.RoomId, request.CharacterId, request.Index),
              request.RoomId);
        call.Ship().MoveCharacterLayoutAction(request.RoomId, request.CharacterId, 0, 0);  // counts the others anew
        response.Success = true;
    });
    router.Serve<MoveCharacterActionRequest>([](Call& call, const auto& request, auto& response) {
        Agree(call,
              call.Ship().MoveCharacterLayoutAction(request.RoomId, request.CharacterId, request.FromIndex,
                                                    request.ToIndex),
              request.RoomId);
        response.Success = true;
    });
    router.Serve<CopyCharacterActionsRequest>([answer](Call& call, const auto& request, auto& response) {
        if (const CharacterLayout* const member = call.Ship().GetCharacterLayout(request.CharacterId))
            RequirePlace(member->AILayouts.size(), call.Ship().MaximumCrewAICommands());
        const bool isDone = call.Ship().CopyCharacterLayoutAction(request.RoomId, request.CharacterId, request.ToRoomId,
                                                                  request.ToCharacterId);
        answer(Agree(call, isDone, request.ToRoomId), request.ToCharacterId, response);
    });
}

void ServeOrders(Router& router) {
    ServeRoomOrders(router);
    ServeCrewOrders(router);
}

}  // namespace LocalServer
