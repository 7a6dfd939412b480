#include "SharedModel/Models/Designs/Race.h"

#include "Core/Strings.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"

namespace SharedModel {

DESCRIBE(Race, DesignRecord)
    MEMBERS(RaceName, Red, Green, Blue, StarSystemId, Description, StartingPlanetId)
END

RaceEnum Race::FactionEnum() const {
    switch (Id) {
        case 1: return RaceEnum::Pirate;
        case 2: return RaceEnum::Federation;
        case 3: return RaceEnum::Zelvari;
        case 5: return RaceEnum::Gray;
        default: return RaceEnum::None;
    }
}

const Asset* Race::IconAsset() const {
    const RaceEnum faction = FactionEnum();
    if (faction == RaceEnum::None) return nullptr;
    return Asset::FindById(Services().Assets->AssetId(Core::EnumName(faction) + "IconAsset"));
}

std::string Race::GetShipFactionSkinTag() const {
    const RaceEnum faction = FactionEnum();
    return faction == RaceEnum::None ? "" : Core::Lower(Core::EnumName(faction));
}

}  // namespace SharedModel
