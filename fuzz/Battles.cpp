// Battles of ships with any orders, those that rooms and crew keep as well as those of their captains.
#include "LocalServer/Battles.h"
#include "Fights.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/ConditionType.h"

using namespace Fuzz;

// As their player could have done before the battle.
static void Prepare(Ship& ship, Input& input) {
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms)) {
        // A room without a layout has nothing to prepare.
        RoomLayout* const place = ship.FindRoomLayout(room->Id);
        if (!place) continue;
        for (const auto& [id, member] : place->CharacterLayouts) {
            // Only a 0 out of 0 to 3 goes on, so about a quarter of the crew gets an order and a
            // piece.
            if (input.ConsumeIntegralInRange(0, 3)) continue;
            ship.AddCharacterLayoutAction(room->Id, id, AnyDesign<ConditionType>(input), AnyDesign<ActionType>(input));
            member->ItemLayouts = {{.DesignId = AnyPiece(input)}};
        }
        if (input.ConsumeIntegralInRange(0, 3)) continue;
        ship.AddRoomLayoutAction(room->Id, AnyDesign<ConditionType>(input), AnyDesign<ActionType>(input));
        // Done after the action is added, and only for rooms that were given one here.
        place->BattleAILayouts = place->AILayouts;
    }
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Input input(data, size);
    LocalServer::Player &first = AnyCaptain(input), &second = AnyCaptain(input);
    // Both draws may hit the same captain, and nobody fights against himself.
    if (&first == &second) return 0;
    const Details details = LocalServer::MakeDetails(first, second);
    Ids ids;
    for (const auto& detail : details) {
        // Prepared first, so that the ids are learnt from the ship as it goes into battle.
        Prepare(*detail->Ship, input);
        ids.Learn(Ship::Type(), detail->Ship.get());
    }
    Fight<GameLogic>(input.PickValueInArray({BattleType::PVP, BattleType::OnlinePVP, BattleType::Mission}), details,
                     ids, input);
    return 0;
}
