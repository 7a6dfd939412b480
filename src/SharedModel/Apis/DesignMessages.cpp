/*
 * Describes the design messages field by field and builds the query string for the main design
 * download. The table fields are described once on DesignTablesResponse, and answers derived from
 * it add just what is new. ListAllDesignsByTypeRequest is the one request here with code of its
 * own: it turns its design type and the versions already held into URL parameters. The many model
 * headers give the full types behind the header's forward declarations, which this code needs in
 * order to copy an OVDesignSummary and call its methods.
 */
#include "SharedModel/Apis/DesignMessages.h"

#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/ActionType.h"
#include "SharedModel/Models/Designs/Animation.h"
#include "SharedModel/Models/Designs/Asset.h"
#include "SharedModel/Models/Designs/AssetPackVersionDesign.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Designs/ChallengeDesign.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterLevelDesign.h"
#include "SharedModel/Models/Designs/CharacterStatDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Models/Designs/CollectionDesign.h"
#include "SharedModel/Models/Designs/ConditionType.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/CraftRecipeDesign.h"
#include "SharedModel/Models/Designs/DivisionDesign.h"
#include "SharedModel/Models/Designs/DrawDesign.h"
#include "SharedModel/Models/Designs/FactionDesign.h"
#include "SharedModel/Models/Designs/ItemCategoryDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ItemDesignAction.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/MissionTree.h"
#include "SharedModel/Models/Designs/NewsDesign.h"
#include "SharedModel/Models/Designs/NpcDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Designs/Race.h"
#include "SharedModel/Models/Designs/RandomDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RewardDesign.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAsset.h"
#include "SharedModel/Models/Designs/RoomDesignPurchase.h"
#include "SharedModel/Models/Designs/RoomSkinDesign.h"
#include "SharedModel/Models/Designs/SeasonDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Designs/SituationDesign.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"
#include "SharedModel/Models/Designs/VipDesign.h"
#include "SharedModel/Models/OVDesignSummary.h"

namespace SharedModel {

// Lists the tables in the order in which the header declares them, followed by the summary and the
// design type. A new table needs its field in the header, its name here and its model header among
// the includes. TrainingActionDesigns is absent because it belongs to ListAllDesignsByTypeResponse
// and is described there, so ListAllDesignsByTypeCompressResponse does not have it.
DESCRIBE(DesignTablesResponse, ApiResponseBase)
    MEMBERS(AbilityDesigns, AchievementDesigns, ActionTypes, AddressableVersionDesigns, Animations, Assets, Backgrounds,
            ChallengeDesigns, CharacterDesignActions, CharacterDesigns, CharacterStatDesigns, CharacterTraitDesigns,
            CollectionDesigns, ConditionTypes, CraftDesigns, DivisionDesigns, DrawDesigns, FactionDesigns,
            ItemCategoryDesigns, ItemDesignActions, ItemDesigns, LeagueDesigns, MissileDesigns, MissionDesigns,
            NewsDesigns, NpcDesigns, Planets, PlanetTraits, PromotionDesigns, Races, RandomDesigns, ResearchDesigns,
            RewardDesigns, RoomComboDesigns, RoomDesignAssets, RoomDesignPurchases, RoomDesigns, RoomSkinDesigns,
            SeasonDesigns, ShipDesignAssets, ShipDesigns, ShipSkinDesigns, SituationDesigns, StarSystemLinks,
            StarSystems, TaskDesigns, TrainingDesigns, UiBlockDesigns, VipDesigns, CharacterLevelDesigns,
            CraftRecipeDesigns, DesignSummary, DesignType)
END

DESCRIBE(ListAllDesignsByTypeResponse, DesignTablesResponse)
    MEMBER(TrainingActionDesigns)
END

DESCRIBE(ListAllDesignsByTypeRequest, ApiRequestBase)
    MEMBERS(DesignSummary, DesignType)
END

std::string ListAllDesignsByTypeRequest::ToUrlParameters() const {
    // DesignSummary may be null, for example when a caller has no versions yet. A
    // default-constructed summary then takes its place, so the query still has its version part
    // and nothing dereferences a null pointer. Otherwise this is a copy, and the request's own
    // summary stays as it was.
    const OVDesignSummary held = DesignSummary ? *DesignSummary : OVDesignSummary();
    // The type goes out as its integer value, not its name: a value of 3 gives "DesignType=3&"
    // followed by the summary's own parameters. The ampersand is added here in every case, so the
    // summary's text must not begin with one. No escaping is done at this point; the number needs
    // none, and the rest is passed on as the summary wrote it.
    return "DesignType=" + std::to_string(static_cast<int>(DesignType)) + "&" + held.ToUrlParameters();
}

// ---- Named, but read by nobody ----

DESCRIBE(ListAllDesignsByTypeCompressResponse, DesignTablesResponse)
END

DESCRIBE(ListAllDesignsByTypeCompressRequest, ApiRequestBase)
    MEMBERS(DesignSummary, DesignType)
END

DESCRIBE(ListAllDesignsByTypeCompressBrotliRequest, ApiRequestBase)
    MEMBERS(DesignSummary, DesignType)
END

DESCRIBE(UpdateAssetPackBundleVersionResponse, ApiResponseBase)
    MEMBERS(AddressableBundleVersion)
END

DESCRIBE(UpdateAssetPackBundleVersionRequest, ApiRequestBase)
    MEMBERS(UpdateKey)
END

DESCRIBE(LoadDesignForTableResponse, ApiResponseBase)
    MEMBERS(designJson)
END

DESCRIBE(LoadDesignForTableRequest, ApiRequestBase)
    MEMBERS(className)
END

DESCRIBE(CreateUpdateDesignResponse, ApiResponseBase)
    MEMBERS(className, dataJson, operation)
END

DESCRIBE(CreateUpdateDesignRequest, ApiRequestBase)
    MEMBERS(className, dataJson, forceUpdate)
END

DESCRIBE(DeleteDesignResponse, ApiResponseBase)
    MEMBERS(designId)
END

DESCRIBE(DeleteDesignRequest, ApiRequestBase)
    MEMBERS(className, designId)
END

DESCRIBE(BuildMissionTreeResponse, ApiResponseBase)
    MEMBERS(links, nodes)
END

DESCRIBE(BuildMissionTreeRequest, ApiRequestBase)
    MEMBERS(missionDesignId)
END

DESCRIBE(GetCharacterAssetsAndTraitsResponse, ApiResponseBase)
    MEMBERS(assets, noAssetTraits, traits)
END

DESCRIBE(GetCharacterAssetsAndTraitsRequest, ApiRequestBase)
    MEMBERS(characterDesignId)
END

DESCRIBE(UpdateCharacterAssetAndTraitsResponse, ApiResponseBase)
END

DESCRIBE(UpdateCharacterAssetAndTraitsRequest, ApiRequestBase)
    MEMBERS(assets, noAssetTraits, traits)
END

}  // namespace SharedModel
