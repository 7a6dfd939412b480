/*
 * Lists what the record machinery should know of a Ship, on top of ShipRecord. The lists of other
 * records, such as rooms, items and crew, are marked NoCopy, while nearly all plain values are
 * not.
 */
#include "SharedModel/Models/Ship/Ship.h"

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

// ImpactActionType is the plain value that carries NoCopy too, and it has a key of its own,
// "ipat". PowerScore is marked NoJson. ShipName and ActiveLayout are listed as properties, not as
// members.
DESCRIBE(Ship, ShipRecord)
    MEMBER(Rooms, NoCopy)
    MEMBER(Items, NoCopy)
    MEMBER(ShipLayouts, NoCopy)
    MEMBER(Characters, NoCopy)
    MEMBER(Researches, NoCopy)
    PROPERTY(ShipName)
    MEMBER(UserStarSystems, NoCopy)
    MEMBERS(Id, UserId, ShipDesignId, Hp, ShipStatus, UpdateDate, StatusStartDate, UpgradeStartDate,
            UpgradeShipDesignId, ImmunityDate, StandardCharacterDraws, UniqueCharacterDraws, BrightnessValue,
            SaturationValue, HueValue, OriginalRaceId, StickerString, SkinItemDesignId)
    MEMBER(PowerScore, NoJson)
    MEMBERS(StarSystemId, StarSystemArrivalDate, FromStarSystemId, NextStarSystemId, OriginStarSystemId,
            OriginNextStarSystemId, CurrentPlanetId, CurrentPlanetArrivalDate, FromPlanetId, StarSystemOrbitDistance,
            StarSystemOrbitDegree, OriginalFactionDesignId, FromPlanetDepartureDate, CurrentFTLCharge,
            ShipToExitHypergateSeconds, EntryHypergateToTargetSeconds)
    MEMBER(ImpactActionType, NoCopy, Key("ipat"))
    PROPERTY(ActiveLayout)
END

}  // namespace SharedModel
