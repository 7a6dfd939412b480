/*
 * Two families of results differ in how they tell success. Those built on ResultBase succeed until
 * an error message is set, those built on LayoutResult fail until their flag is raised. Shared
 * pointers keep the changed records alive, while raw pointers only refer to records owned
 * elsewhere, so a result must not be read after those are gone.
 */
#pragma once
#include "SharedModel/Models/ParseObject.h"

// What operations on player records answer: whether they succeeded, why not, and the records that they changed. After a
// failure those stay absent.
namespace SharedModel {

struct AStarNode2D;
struct Character;
struct Item;
struct ORVUser;
struct Planet;
struct Research;
struct Room;
struct RoomLayout;
struct Ship;
struct ShipLayout;
struct StarSystem;
struct UserStarSystem;
// Declared with its underlying type, so that ResultBase can hold it by value without the list of
// its values.
enum class ORVErrorCode : int;

// Successful while there is no message.
struct ResultBase {
    Text ErrorMessage;
    ORVErrorCode ErrorCode{100};  // not critical, after success and failure alike

    // Only the message counts: setting ErrorCode alone does not make a failure.
    bool IsSuccess() const { return ErrorMessage.IsNullOrEmpty(); }
};

struct HasEnoughResourcesResult : ResultBase {
    std::shared_ptr<Item> UpdatedMineral, UpdatedGas, UpdatedKorrin;
    // Held by value, which is why its header is included and not just declared.
    ParseObject AdjustCostObject;  // the cost as it will be paid
};
struct TryConsumeResourcesResult : ResultBase {
    std::shared_ptr<Item> UpdatedMineral, UpdatedGas, UpdatedKorrin;
};

struct GetMaximumAmmoToBuildResult : ResultBase {
    int AmmoItemDesignId = 0;
    int Quantity = 0;
};
struct RearmAmmoByRoomResult : ResultBase {
    // The member bears the name of its type, so the type has to be qualified here.
    std::shared_ptr<SharedModel::RoomLayout> RoomLayout;
    std::shared_ptr<Item> Gas, Mineral, Korrin;
};
struct RearmAllAmmoResult : ResultBase {
    std::vector<std::shared_ptr<RoomLayout>> RoomLayouts;
    std::shared_ptr<Item> Gas, Mineral, Korrin;
};
struct UpdateBuildingMissilesResult : ResultBase {
    bool ShouldUpdate = false;  // something changed
    std::vector<std::shared_ptr<Item>> Items;
    std::vector<std::shared_ptr<Room>> Rooms;
};
// Adds no fields, and still passes wherever its base is expected.
struct UpdateBuildingMissileOfARoomResult : UpdateBuildingMissilesResult {};

// Research::SpeedUpResearchByKorrin copies these records into its own result if the completion
// succeeded.
struct UpdateWhenResearchIsCompleteResult : ResultBase {
    ORVUser* User = nullptr;
    std::vector<std::shared_ptr<Item>> Items;
    std::vector<std::shared_ptr<Room>> Rooms;
    std::shared_ptr<ShipLayout> UpdatedShipLayout;
};
struct SpeedUpResearchByKorrinResult : ResultBase {
    // The very object on which the call was made, not a copy.
    Research* CompletedResearch = nullptr;
    // A korrin item that was charged comes first, then the items changed by the completion.
    std::vector<std::shared_ptr<Item>> Items;
    std::vector<std::shared_ptr<Room>> Rooms;
    ORVUser* User = nullptr;
    std::shared_ptr<SharedModel::ShipLayout> ShipLayout;
};

struct GoToPlanetResult : ResultBase {
    SharedModel::Ship* Ship = nullptr;
    const Planet* TargetPlanet = nullptr;
    std::vector<std::shared_ptr<UserStarSystem>> UpdatedUserStarSystems;
    std::shared_ptr<Room> UsedHyperspaceRoom;
    std::vector<std::shared_ptr<AStarNode2D>> StarNodeRoutes;
    std::vector<const StarSystem*> StarSystemRoutes;
    double ShipToExitHypergateSeconds = 0, EntryHypergateToTargetSeconds = 0;
    const Planet *ExitHypergatePlanet = nullptr, *EntryHypergatePlanet = nullptr;
};
// Belongs to neither family: it carries no message and no flag, so a caller has just the list to
// go by.
struct RecalculateFromStarSystemIdResult {
    std::vector<std::shared_ptr<UserStarSystem>> UserStarSystems;
};

// The changes of layouts and crew members fail until told otherwise.
struct LayoutResult {
    // A field here, but a method in ResultBase. It is independent of Message, so whoever reports
    // success has to set it.
    bool IsSuccess = false;
    Text Message;
};
struct BuyShipLayoutResult : LayoutResult {
    std::shared_ptr<ShipLayout> PurchasedShipLayout;
};
struct SaveShipLayoutResult : LayoutResult {
    std::shared_ptr<ShipLayout> SavedShipLayout;
};
struct EditShipLayoutNameResult : LayoutResult {
    std::shared_ptr<ShipLayout> EditedShipLayout;
};
struct DeleteShipLayoutResult : LayoutResult {
    std::shared_ptr<ShipLayout> DeletedShipLayout;
};
struct LoadShipLayoutResult : LayoutResult {
    std::vector<std::shared_ptr<Item>> ShipItems;
    std::shared_ptr<ShipLayout> LoadedShipLayout, PreviousShipLayout;
};
struct SwapItemShipLayoutResult : LayoutResult {
    std::vector<std::shared_ptr<Item>> ShipItems;
    std::shared_ptr<ShipLayout> ItemSwappedShipLayout;
};
struct ValidateShipLayoutChangeResult : LayoutResult {
    // Starts at 0, as for a layout of which nothing can be applied.
    double ApplicablePercentage = 0;  // the share of the rooms that can be applied
    std::vector<std::shared_ptr<RoomLayout>> ConflictingRoomLayouts;
    OrderedMap<int, std::shared_ptr<RoomLayout>> ValidatedRoomLayouts;  // by room id
};
struct UpgradeCharacterResult : LayoutResult {
    std::shared_ptr<Character> UpgradedCharacter;
    std::shared_ptr<Item> UpdatedGas, UpdatedKorrin, UpdatedResearchPoint, UpdatedTrainingPoint;
};

}  // namespace SharedModel
