#pragma once
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/GameLogic/Command.h"
#include "SharedModel/Models/Room/BattleLists.h"

namespace SharedModel {

enum class BonusType : int;
enum class DoorState : int;
enum class ModuleType : int;
enum class StatsEnhancementType : int;
struct Character;
struct Craft;
struct GameState;
struct Item;
struct ItemDesign;
struct MissileDesign;
struct Room;

ENUM(RoomState, Idle = 1, Fire = 2, Destroyed = 3, Damaged = 4)  // Fire: it shoots

// Crew members by their id, in the order in which they came.
using CrewById = OrderedMap<int, Character*>;

// Power, weapons, modules and crew of a room in a battle.
struct RoomBattle {
    // Power and damage. BattleSystemPower counts hundredths of hit points, OriginalRoomHp whole ones.
    int BattleSystemPower = 0;
    int OriginalRoomHp = 0;
    double AssignedPower = 0;
    std::optional<int> TargetPowerSetByUser;
    bool RoomFunctional = false;
    bool IsInPlay = false;  // among the ship's RoomsWithHp
    int DisableCount = 0;
    int ProtectRoomFrame = 0;
    double EMP = 0;
    double Fire = 0;
    double Oxygen = 0;

    // The room's own work.
    double Progress = 0;  // 1 when it is charged
    int CooldownTime = 0;
    int CurrentCapacity = 0;
    int RushAbilityToFrame = 0;

    // What neighbours and crew add to it, as shares. They stay as they are until someone has them worked out anew.
    mutable std::optional<OrderedMap<BonusType, double>> ComboShares, CrewShares;

    // Weapons.
    std::optional<int> MissileDesignId;
    std::optional<int> EquippedAttackModuleItemDesignId;  // a loaded bomb
    std::optional<int> CraftDesignId;
    std::optional<int> AndroidItemDesignId;
    std::optional<int> InBattleAmmo;  // the item design that it fires from its ammunition
    Room* TargetRoom = nullptr;
    Craft* TargetCraft = nullptr;
    Room* DesignatedTargetRoom = nullptr;
    int VolleyLeft = 0;
    int LastShootingFrame = 0;
    std::vector<Craft*> BattleCrafts;

    // Crew of the room's own side and of the other one: in the room, heading for it, and both.
    CrewById YourCurrentCharacters, EnemyCurrentCharacters;
    CrewById YourTargetCharacters, EnemyTargetCharacters;
    CrewById YourBothCurrentTargetCharacters, EnemyBothCurrentTargetCharacters;
    bool HasCrewOnLeftEdge = false, HasCrewOnRightEdge = false;  // as last looked for
    std::vector<Character*> UsingTeleportCharacters, BackUsingTeleportCharacters;
    std::vector<Character*> AndroidCharacters;  // made by this room

    // Modules.
    std::vector<Item*> Items;
    int ExplodeModuleTriggeredFrame = 0;
    bool ItemsExploded = false;

    // Commands and the room's own decisions.
    bool IsTargetAIActive = false, IsSetItemAIActive = false, IsDoorAIActive = false;
    bool RunRoomAction = false;
    FrameCommands SetItemManualCommands, SetPowerManualCommands, SetTargetManualCommands, SetDoorStateManualCommands;
    DoorState OriginalDoorState{};

    const SharedModel::MissileDesign* MissileDesign() const;

    bool IsPoweredRoom() const { return BattleSystemPower > 0; }
    bool DoesHaveHp() const;
    bool CanBeTargeted() const;
    RoomState PVPRealTimeState() const;
    double FullOxygen() const;
    double OxygenPercentage() const;
    bool GetOxygenRebalanceFlag() const;
    // The design's own defence, or 1 for every other bonus, and the room's combos as they stood at the first call.
    double GetRoomComboBonusModifier(BonusType type);

    bool CanShoot(const GameState& state, bool isSpecialCase) const;
    bool CanCraftShoot(const GameState& state, const Craft& craft) const;
    bool CanChangeTarget() const;
    int TargetRoomId() const;
    int TargetCraftId() const;
    void AddBattleCraft(Craft* craft) { BattleCrafts.push_back(craft); }
    void RemoveBattleCraft(Craft* craft);
    int InBattleAmmoCount() const;

    void LookForCrewOnEdges();
    CharacterList CharactersOnLeftEdge() const;
    CharacterList CharactersOnRightEdge() const;
    // Who heads for the room. The ship's list of rooms with a place for boarders follows.
    void AddTargetCharacter(Character& character, bool isOwn);
    void RemoveTargetCharacter(int characterId, bool isOwn);
    int TotalYourCharactersInRoomIncludingWhoSetTarget() const;
    int TotalEnemyCharactersInRoomIncludingWhoSetTarget() const;
    bool ShouldAssignTriggeredFrame() const;
    int GetTotalItemsValue(ModuleType moduleType, StatsEnhancementType enhancementType) const;
    bool CanProduceAndroidCharacter() const;

    // ---- Named, but read by nobody ----
    const ItemDesign* BombItemDesign() const;

private:
    OrderedMap<BonusType, double> _roomComboModifiers;
    TOPIC_OF(Room)
};

}  // namespace SharedModel
