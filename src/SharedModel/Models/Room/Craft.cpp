/*
 * Looks up a craft's design and target room and works out its next position in flight.
 */
#include "SharedModel/Models/Room/Craft.h"

#include "Core/Trigonometry.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

DESCRIBE(Craft)
    MEMBERS(BattleHp, Progress, ArrivedFrame)
    // Unlisted: all others, which only battles know
END

const CraftDesign* Craft::CraftDesign() const { return CraftDesign::FindById(CraftDesignId); }
int Craft::TargetRoomId() const { return TargetRoom ? TargetRoom->Id : 0; }

// Changes nothing itself; the caller stores the result. At speed 3, a craft at (0,0) bound for
// (0,10) gets about (0,3).
Point Craft::CalculatePosition() const {
    const double direction = Point::GetRadianOfLineBetweenTwoPoints(CurrentPosition, TargetPositionPhase1);
    return Point(CurrentPosition.X + Core::Cos(direction) * FlightSpeed,
                 CurrentPosition.Y + Core::Sin(direction) * FlightSpeed);
}

}  // namespace SharedModel
