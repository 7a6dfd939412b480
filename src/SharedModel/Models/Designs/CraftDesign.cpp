#include "SharedModel/Models/Designs/CraftDesign.h"

#include "SharedModel/DesignManagers/AssetManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/Race.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(CraftDesign, DesignRecord)
    MEMBERS(CraftName, FlightSpeed, Reload, MissileDesignId, Volley, VolleyDelay, Hp, AssetId)
END

const SharedModel::MissileDesign* CraftDesign::MissileDesign() const {
    return SharedModel::MissileDesign::FindById(MissileDesignId);
}

const Asset& CraftDesign::OfPlayersRace(const Asset& common) {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    const ShipDesign* hull = ship ? ship->ShipDesign() : nullptr;
    const Race* race = hull ? hull->CurrentRace() : nullptr;
    const Asset* const own =
        race ? AssetManager::GetAssetByAssetDesignName(race->RaceName.Value() + "_" + common.AssetDesignName.Value())
             : nullptr;
    return own ? *own : common;
}

const Asset* CraftDesign::CraftModelAssetBaseRace() const {
    const Asset* const common = Asset::FindById(AssetId);
    return common ? &OfPlayersRace(*common) : Asset::FindById(Services().Assets->AssetId("DefaultCraftAssetId"));
}

AssetIdSet CraftDesign::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    if (const SharedModel::MissileDesign* missile = MissileDesign()) assets.Add(missile->GetPreloadAssetIdSet());
    assets.Add(AssetId);
    assets.Add(CraftModelAssetBaseRace());
    AssetManager::ValidatePreloadAssetsForDesign(*this, assets);
    return assets;
}

}  // namespace SharedModel
