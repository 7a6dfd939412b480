#pragma once
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/Point.h"

namespace SharedModel {

struct Achievement;
struct Character;
struct GamePlayer;
struct Item;
struct ORVTask;
struct ORVUser;
struct Research;
struct Room;
struct RoomLayout;
struct Ship;
struct ShipDesign;
struct ShipLayout;
struct UserMission;
struct UserStarSystem;
enum class RoomStatus : int;

ENUM(ShipStatus, Online = 0, Offline = 1, Attacking = 2, Defending = 3, Searching = 4)

// What is stored of a ship, its hull and its place on the screen.
struct ShipRecord : BaseModel {
    List<Room> Rooms;  // all that the ship owns; those without an entry in the active layout are in the inventory
    List<Item> Items;  // currencies are items too
    List<ShipLayout> ShipLayouts;
    List<Character> Characters;
    List<Research> Researches;
    List<UserStarSystem> UserStarSystems;
    std::optional<int> UserId;
    int ShipDesignId = 0;
    double Hp = 0;  // as of UpdateDate; in hundredths during a battle
    SharedModel::ShipStatus ShipStatus = SharedModel::ShipStatus::Online;
    DateTime UpdateDate = Core::Clock::RecordTime();
    DateTime StatusStartDate = Core::Clock::RecordTime();
    DateTime UpgradeStartDate = Core::Clock::RecordTime();
    std::optional<int> UpgradeShipDesignId;
    DateTime ImmunityDate = Core::Clock::RecordTime();  // no player can attack before
    int StandardCharacterDraws = 0;
    int UniqueCharacterDraws = 0;
    double BrightnessValue = 0, SaturationValue = 0, HueValue = 0;  // of the paint
    std::optional<int> OriginalRaceId;
    Text StickerString = "";
    std::optional<int> SkinItemDesignId;
    int PowerScore = 100;

    // Where the ship is and where it travels; the current place follows from the dates.
    int StarSystemId = 1;
    DateTime StarSystemArrivalDate = Core::Clock::RecordTime();
    int FromStarSystemId = 0;
    int NextStarSystemId = 1;
    int OriginStarSystemId = 1;
    int OriginNextStarSystemId = 1;
    int CurrentPlanetId = 4;
    DateTime CurrentPlanetArrivalDate = Core::Clock::RecordTime();
    int FromPlanetId = 4;
    std::optional<int> StarSystemOrbitDistance;
    std::optional<int> StarSystemOrbitDegree;
    std::optional<int> OriginalFactionDesignId;
    DateTime FromPlanetDepartureDate = Core::Clock::RecordTime();
    double CurrentFTLCharge = 0;
    double ShipToExitHypergateSeconds = 0;
    double EntryHypergateToTargetSeconds = 0;

    // The player's other records, by their ids. They come beside the ship, never in its text.
    OrderedMap<int, std::shared_ptr<ORVTask>> UserTasks;
    OrderedMap<int, std::shared_ptr<UserMission>> UserMissions;
    OrderedMap<int, std::shared_ptr<Achievement>> UserAchievements;

    // The owner, who holds the ship and clears this when it goes. Only a battle copy keeps its owner alive itself.
    ORVUser* User = nullptr;
    void KeepUser(std::shared_ptr<ORVUser> user) { _keptUser = std::move(user), User = _keptUser.get(); }

    const SharedModel::ShipDesign* ShipDesign() const;
    void SetShipDesign(const SharedModel::ShipDesign& design);
    const SharedModel::ShipDesign* UpgradeShipDesign() const;
    int ShipLevel() const;
    int ImmunityHours() const;

    // The stored name, else the owner's or, for a mission's ship, the design's; "" without an owner.
    Text ShipName() const;
    void SetShipName(Text name) { _shipName = std::move(name); }

    const std::shared_ptr<ShipLayout>& ActiveLayout() const;
    void SetActiveLayout(std::shared_ptr<ShipLayout> layout) { _activeLayout = std::move(layout); }
    // The place of a room in the active layout, or null. Outside battles its ammunition is built up to now.
    RoomLayout* GetRoomLayout(int roomId) const;
    // The same without a look at the ammunition.
    RoomLayout* FindRoomLayout(int roomId) const;
    // Placed, and not under its first construction: it stands while it is upgraded.
    bool IsBuilt(const Room& room) const;
    bool IsAtWork(const Room& room) const;  // placed, and neither being built nor upgraded

    Room* GetRoom(int roomId) const;
    Character* GetCharacter(int characterId) const;
    Item* GetItem(int itemId) const;
    Character* GetCaptainCharacter() const;
    // Also tells each crew member its place in the list; unknown ids are left out.
    std::vector<Character*> GetGroundBattleCharacters(const std::vector<int>& characterIds) const;

    // The hull repairs itself with time.
    int FullHp() const;
    double MaxHp() const { return FullHp() * 100.0; }
    double UpdateShipHp(std::optional<DateTime> dateTime = {});
    double ShipCurrentHpBase100();
    double SecondsToRepair();

    // On the battle field, in units of 25 for each cell.
    int Width() const;
    int Height() const;
    std::optional<Point> TopLeftPoint;
    std::optional<Point> OriginalCenterPoint;
    std::optional<Point> CenterPoint() const;
    void SetCenterPoint(Point center);
    double TopLeftX() const { return TopLeftPoint ? TopLeftPoint->X : 0; }
    double TopLeftY() const { return TopLeftPoint ? TopLeftPoint->Y : 0; }
    double CenterX() const;
    double CenterY() const;

    // The battle's time while the ship stands in one, else the device's.
    DateTime Now() const;
    // Makes everything that watches the ship, its rooms or its crew look again.
    void UpdateAllModelVersion();

    // What a battle record carries of the ship. It shares its lists with this ship, so no battle may run on it.
    std::shared_ptr<Ship> HideNonBattleData() const;
    // The ship as strangers see it.
    std::shared_ptr<Ship> HideDetail() const;
    // A copy of HideNonBattleData that shares nothing: what battles run on.
    std::shared_ptr<Ship> BattleClone() const;

    // The signed-in player's ship.
    static std::shared_ptr<Ship> CurrentShipModel();
    // A stand-in for a room whose purchase waits for the server.
    void AddRoomHolder(std::shared_ptr<Room> room);
    void RemoveRoomHolder(const Room& room);

    void AfterRead();

private:
    std::shared_ptr<ORVUser> _keptUser;
    Text _shipName;
    mutable std::shared_ptr<ShipLayout> _activeLayout;
    TOPIC_OF(Ship)
};

}  // namespace SharedModel
