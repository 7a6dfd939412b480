/*
 * Defines the messages that download the game's design tables in one answer, and those of the
 * design editor. A ListAllDesignsByTypeRequest states a design type and the table versions already
 * held, and its answer brings the tables along with a new summary of versions. That summary has
 * the same type as the request's, so it can be handed to the next request, which then asks for
 * later changes. The tables sit in DesignTablesResponse, shared by the plain and the Compress
 * answers. The editor messages further down exchange JSON text, ids or lists of designs instead.
 */
#pragma once
#include <set>

#include "SharedModel/Apis/ApiBase.h"
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/Designs/DesignType.h"

namespace SharedModel {

// Declared without their headers to keep this widely typed header light to include. The members
// below hold these types through shared_ptr or DesignMap; code that reads a design's fields needs
// the model header as well.
struct AbilityDesign;
struct AchievementDesign;
struct ActionType;
struct Animation;
struct Asset;
struct AssetPackVersionDesign;
struct Background;
struct ChallengeDesign;
struct CharacterDesign;
struct CharacterDesignAction;
struct CharacterLevelDesign;
struct CharacterStatDesign;
struct CharacterTraitDesign;
struct CollectionDesign;
struct ConditionType;
struct CraftDesign;
struct CraftRecipeDesign;
struct DivisionDesign;
struct DrawDesign;
struct FactionDesign;
struct ItemCategoryDesign;
struct ItemDesign;
struct ItemDesignAction;
struct LeagueDesign;
struct MissileDesign;
struct MissionDesign;
struct MissionDesignLink;
struct MissionWebUINode;
struct NewsDesign;
struct NpcDesign;
struct OVDesignSummary;
struct Planet;
struct PlanetTrait;
struct PromotionDesign;
struct Race;
struct RandomDesign;
struct ResearchDesign;
struct RewardDesign;
struct RoomComboDesign;
struct RoomDesign;
struct RoomDesignAsset;
struct RoomDesignPurchase;
struct RoomSkinDesign;
struct SeasonDesign;
struct ShipDesign;
struct ShipDesignAsset;
struct ShipSkinDesign;
struct SituationDesign;
struct StarSystem;
struct StarSystemLink;
struct TaskDesign;
struct TrainingActionDesign;
struct TrainingDesign;
struct UiBlockDesign;
struct VipDesign;

// The design tables by id. A table that has not changed since the version asked for arrives empty.
struct DesignTablesResponse : ApiResponseBase {
    // Each table starts from what MakeDesigns returns for its type, not from a default-constructed
    // DesignMap. A new table should follow the same pattern, so that it begins in the same state
    // as the others when an answer leaves it out.
    DesignMap<AbilityDesign> AbilityDesigns = MakeDesigns<AbilityDesign>();
    DesignMap<AchievementDesign> AchievementDesigns = MakeDesigns<AchievementDesign>();
    DesignMap<ActionType> ActionTypes = MakeDesigns<ActionType>();
    // The field says Addressable but the element type says AssetPack; the description uses the
    // field's name.
    DesignMap<AssetPackVersionDesign> AddressableVersionDesigns = MakeDesigns<AssetPackVersionDesign>();
    DesignMap<Animation> Animations = MakeDesigns<Animation>();
    DesignMap<Asset> Assets = MakeDesigns<Asset>();
    DesignMap<Background> Backgrounds = MakeDesigns<Background>();
    DesignMap<ChallengeDesign> ChallengeDesigns = MakeDesigns<ChallengeDesign>();
    DesignMap<CharacterDesignAction> CharacterDesignActions = MakeDesigns<CharacterDesignAction>();
    DesignMap<CharacterDesign> CharacterDesigns = MakeDesigns<CharacterDesign>();
    DesignMap<CharacterStatDesign> CharacterStatDesigns = MakeDesigns<CharacterStatDesign>();
    DesignMap<CharacterTraitDesign> CharacterTraitDesigns = MakeDesigns<CharacterTraitDesign>();
    DesignMap<CollectionDesign> CollectionDesigns = MakeDesigns<CollectionDesign>();
    DesignMap<ConditionType> ConditionTypes = MakeDesigns<ConditionType>();
    DesignMap<CraftDesign> CraftDesigns = MakeDesigns<CraftDesign>();
    DesignMap<DivisionDesign> DivisionDesigns = MakeDesigns<DivisionDesign>();
    DesignMap<DrawDesign> DrawDesigns = MakeDesigns<DrawDesign>();
    DesignMap<FactionDesign> FactionDesigns = MakeDesigns<FactionDesign>();
    DesignMap<ItemCategoryDesign> ItemCategoryDesigns = MakeDesigns<ItemCategoryDesign>();
    DesignMap<ItemDesignAction> ItemDesignActions = MakeDesigns<ItemDesignAction>();
    DesignMap<ItemDesign> ItemDesigns = MakeDesigns<ItemDesign>();
    DesignMap<LeagueDesign> LeagueDesigns = MakeDesigns<LeagueDesign>();
    DesignMap<MissileDesign> MissileDesigns = MakeDesigns<MissileDesign>();
    DesignMap<MissionDesign> MissionDesigns = MakeDesigns<MissionDesign>();
    DesignMap<NewsDesign> NewsDesigns = MakeDesigns<NewsDesign>();
    DesignMap<NpcDesign> NpcDesigns = MakeDesigns<NpcDesign>();
    DesignMap<Planet> Planets = MakeDesigns<Planet>();
    DesignMap<PlanetTrait> PlanetTraits = MakeDesigns<PlanetTrait>();
    DesignMap<PromotionDesign> PromotionDesigns = MakeDesigns<PromotionDesign>();
    DesignMap<Race> Races = MakeDesigns<Race>();
    DesignMap<RandomDesign> RandomDesigns = MakeDesigns<RandomDesign>();
    DesignMap<ResearchDesign> ResearchDesigns = MakeDesigns<ResearchDesign>();
    DesignMap<RewardDesign> RewardDesigns = MakeDesigns<RewardDesign>();
    DesignMap<RoomComboDesign> RoomComboDesigns = MakeDesigns<RoomComboDesign>();
    DesignMap<RoomDesignAsset> RoomDesignAssets = MakeDesigns<RoomDesignAsset>();
    DesignMap<RoomDesignPurchase> RoomDesignPurchases = MakeDesigns<RoomDesignPurchase>();
    DesignMap<RoomDesign> RoomDesigns = MakeDesigns<RoomDesign>();
    DesignMap<RoomSkinDesign> RoomSkinDesigns = MakeDesigns<RoomSkinDesign>();
    DesignMap<SeasonDesign> SeasonDesigns = MakeDesigns<SeasonDesign>();
    DesignMap<ShipDesignAsset> ShipDesignAssets = MakeDesigns<ShipDesignAsset>();
    DesignMap<ShipDesign> ShipDesigns = MakeDesigns<ShipDesign>();
    DesignMap<ShipSkinDesign> ShipSkinDesigns = MakeDesigns<ShipSkinDesign>();
    DesignMap<SituationDesign> SituationDesigns = MakeDesigns<SituationDesign>();
    DesignMap<StarSystemLink> StarSystemLinks = MakeDesigns<StarSystemLink>();
    DesignMap<StarSystem> StarSystems = MakeDesigns<StarSystem>();
    DesignMap<TaskDesign> TaskDesigns = MakeDesigns<TaskDesign>();
    DesignMap<TrainingDesign> TrainingDesigns = MakeDesigns<TrainingDesign>();
    DesignMap<UiBlockDesign> UiBlockDesigns = MakeDesigns<UiBlockDesign>();
    DesignMap<VipDesign> VipDesigns = MakeDesigns<VipDesign>();
    DesignMap<CharacterLevelDesign> CharacterLevelDesigns = MakeDesigns<CharacterLevelDesign>();
    DesignMap<CraftRecipeDesign> CraftRecipeDesigns = MakeDesigns<CraftRecipeDesign>();
    std::shared_ptr<OVDesignSummary> DesignSummary;  // the versions after this answer
    // The namespace is required because the member has the same name as its type. The request uses
    // the same default, so both sides begin at ALL_DESIGN.
    SharedModel::DesignType DesignType = SharedModel::DesignType::ALL_DESIGN;
    RECORD
};

// The answer that the client installs and keeps in its design cache.
struct ListAllDesignsByTypeResponse : DesignTablesResponse {
    // Kept out of the shared base, so code that works on a DesignTablesResponse can't reach this
    // table without the derived type.
    DesignMap<TrainingActionDesign> TrainingActionDesigns = MakeDesigns<TrainingActionDesign>();
    RECORD
};
struct ListAllDesignsByTypeRequest : ApiRequestBase {
    // The versions the caller holds now, whereas the answer's field of the same name holds the
    // later ones. It may stay null: ToUrlParameters then uses a default summary.
    std::shared_ptr<OVDesignSummary> DesignSummary;
    // A caller who wants a single kind of design must set this, since the default asks for
    // ALL_DESIGN.
    SharedModel::DesignType DesignType = SharedModel::DesignType::ALL_DESIGN;

    // Replaces the base's way of building the query, so a field added to this request reaches the
    // URL only if this method writes it.
    std::string ToUrlParameters() const override;
    REQUEST("GET", "/api/v1/Design/ListAllDesignsByType", ListAllDesignsByTypeResponse)
};

// ---- Named, but read by nobody ----

struct ListAllDesignsByTypeCompressResponse : DesignTablesResponse {
    RECORD
};
// Has the same two fields as ListAllDesignsByTypeRequest but does not derive from it, so it keeps
// the base's ToUrlParameters and not the version that handles a null summary.
struct ListAllDesignsByTypeCompressRequest : ApiRequestBase {
    std::shared_ptr<OVDesignSummary> DesignSummary;
    SharedModel::DesignType DesignType = SharedModel::DesignType::ALL_DESIGN;
    REQUEST("GET", "/api/v1/Design/ListAllDesignsByTypeCompress", ListAllDesignsByTypeCompressResponse)
};
struct ListAllDesignsByTypeCompressBrotliRequest : ApiRequestBase {
    std::shared_ptr<OVDesignSummary> DesignSummary;
    SharedModel::DesignType DesignType = SharedModel::DesignType::ALL_DESIGN;
    // Names the bare ApiResponseBase as its answer, so no table fields are declared for it, unlike
    // the other Compress request.
    REQUEST("GET", "/api/v1/Design/ListAllDesignsByTypeCompressBrotli", ApiResponseBase)
};

struct UpdateAssetPackBundleVersionResponse : ApiResponseBase {
    Text AddressableBundleVersion;
    RECORD
};
struct UpdateAssetPackBundleVersionRequest : ApiRequestBase {
    Text UpdateKey;
    // The path says Addressable where the type says AssetPack, and it spells design in lower case
    // while the paths above use Design. URL paths can be case-sensitive, so keep each spelling as
    // it stands.
    REQUEST("POST", "/api/v1/design/UpdateAddressableBundleVersion", UpdateAssetPackBundleVersionResponse)
};

// The messages of the design editor. They have no path of their own.
struct LoadDesignForTableResponse : ApiResponseBase {
    // The designs arrive as one piece of JSON text, not as typed objects, so a reader has to parse
    // it.
    Text designJson;
    RECORD
};
struct LoadDesignForTableRequest : ApiRequestBase {
    Text className;
    REQUEST("GET", "", LoadDesignForTableResponse)
};

struct CreateUpdateDesignResponse : ApiResponseBase {
    Text className;
    Text dataJson;
    // Stands beside className and dataJson, which the request also has; operation exists in the
    // answer alone.
    Text operation;
    RECORD
};
struct CreateUpdateDesignRequest : ApiRequestBase {
    Text className;
    Text dataJson;
    // Off unless the caller sets it, so forcing is an explicit choice.
    bool forceUpdate = false;
    REQUEST("GET", "", CreateUpdateDesignResponse)
};

struct DeleteDesignResponse : ApiResponseBase {
    int designId = 0;
    RECORD
};
struct DeleteDesignRequest : ApiRequestBase {
    Text className;
    // An id alone does not say which kind of design is meant, so className goes with it.
    int designId = 0;
    REQUEST("GET", "", DeleteDesignResponse)
};

struct BuildMissionTreeResponse : ApiResponseBase {
    // Links and nodes come as two separate lists, so drawing the tree means combining them.
    std::vector<std::shared_ptr<MissionDesignLink>> links;  // no two alike
    std::vector<std::shared_ptr<MissionWebUINode>> nodes;
    RECORD
};
struct BuildMissionTreeRequest : ApiRequestBase {
    int missionDesignId = 0;
    REQUEST("GET", "", BuildMissionTreeResponse)
};

struct GetCharacterAssetsAndTraitsResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Asset>> assets;
    // The same element type as traits, so the compiler won't notice if the two lists are swapped.
    std::vector<std::shared_ptr<CharacterTraitDesign>> noAssetTraits;
    std::vector<std::shared_ptr<CharacterTraitDesign>> traits;
    RECORD
};
struct GetCharacterAssetsAndTraitsRequest : ApiRequestBase {
    int characterDesignId = 0;
    REQUEST("GET", "", GetCharacterAssetsAndTraitsResponse)
};

struct UpdateCharacterAssetAndTraitsResponse : ApiResponseBase {
    RECORD
};
struct UpdateCharacterAssetAndTraitsRequest : ApiRequestBase {
    // These three lists match GetCharacterAssetsAndTraitsResponse in name and type, so lists read
    // from that answer can be placed here without conversion. Copying them copies the pointers:
    // both messages then share the same designs, and an edit through one shows in the other.
    std::vector<std::shared_ptr<Asset>> assets;
    std::vector<std::shared_ptr<CharacterTraitDesign>> noAssetTraits;
    std::vector<std::shared_ptr<CharacterTraitDesign>> traits;
    REQUEST("GET", "", UpdateCharacterAssetAndTraitsResponse)
};

}  // namespace SharedModel
