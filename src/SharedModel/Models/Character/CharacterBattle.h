#pragma once
#include "SharedModel/GameLogic/Command.h"
#include "SharedModel/GameLogic/PathFinding.h"
#include "SharedModel/Models/Character/CharacterStatus.h"
#include "SharedModel/Models/Point.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace SharedModel {

enum class AbilityKey : int;
enum class EnhancementType : int;
enum class WeaponDamageRangeType : int;
enum class WeaponTargetPreferenceType : int;
struct AbilityDesign;
struct GamePlayerBase;
struct GameStateBase;
struct Room;

ENUM(CharacterMovementStatus, Stand = 0, Walking = 1, WalkingToCenterPointToCallLift = 2, MovingByLift = 3,
     CallLift = 4, WaitForLift = 5, WalkToLift = 6, WorkInOwnRoom = 7, DefusedEnemyItem = 8, RepairYourRoom = 9,
     AttackEnemyRoom = 10, AttackEnemyCharacter = 11, WaitingForDoor = 12, Die = 13, FightingFire = 14)

// The state of a crew member in a battle.
struct CharacterBattle {
    // Place. X and Y count 25 units for each cell from the corner of the room.
    SharedModel::Ship* CurrentOnShip = nullptr;
    Room* CurrentGridRoom = nullptr;
    Room* NextGridRoom = nullptr;
    Room* OriginalRoom = nullptr;
    std::optional<int> OriginalRoomId;
    double X = 0, Y = 0;
    int XInGrid = 0, YInGrid = 0;
    PathFinding::Path Path, PathAfterTeleport;
    Point TeleportToGrid{-1, -1};
    int DesignatedRoomId = 0;
    bool IsBoardingLift = false, IsAlreadyWalked = false;
    bool ShouldChangeTargetBecauseOtherCrewChangesTarget = false;
    SharedModel::CharacterMovementStatus CharacterMovementStatus = SharedModel::CharacterMovementStatus::Stand;

    // Work.
    int FrameToAction = 0, ThisActionReloadFrame = 0;
    bool IsAttackFrame = false;
    int FrameCharacterUsedAbility = 0, RushAbilityToFrame = 0;

    // Life and what it suffers from.
    int Stamina = 0;
    int FrameCharacterDied = 0;
    double Bio = 0, Emp = 0, Freeze = 0;
    int InvulnerabilityFrame = 0, BloodlustFrame = 0, FreezeFrame = 0;
    bool IsPrestiging = false;  // it was not yet available when the battle began
    EnhancementType CollectionEnhancementType{};
    double CollectionEnhancementValue = 0;

    // Commands and its own decisions.
    bool IsTargetAIActive = false, IsChangePositionAIActive = false;
    bool IsRunCharacterTargetActionFinished = false;
    std::vector<AILayout> TargetCharacterAILayout;
    FrameCommands SetTargetManualCommands, UseSpecialPowerManualCommands;
    OrderedMap<int, Command> GBChangePositionManualCommands, GBChangePositionAICommands;

    // Kept for as long as the battle lasts; elsewhere made anew at every call, so that it follows the crew member.
    CharacterStatus& CurrentStatus() const;
    CharacterStatus CalculateCharacterStatus(const SharedModel::Ship* ship) const;
    CharacterStatus CalculateDefaultCharacterStatus() const;

    // Numbers of the status, kept with it. Damages, BattleEngineering and BattleCharacterHp count hundredths.
    double Hp() const { return Numbers().Hp; }
    int BattleEngineering() const { return Numbers().Engineering; }
    double BattleAccuracy() const { return Numbers().Accuracy; }
    double BattleLuck() const { return Numbers().Luck; }
    double BattleDodge() const { return Numbers().Dodge; }
    int BattlePhysicalDamage() const { return Numbers().PhysicalDamage; }
    int BattleFireDamage() const { return Numbers().FireDamage; }
    int BattleFreezeDamage() const { return Numbers().FreezeDamage; }
    int BattleEmpDamage() const { return Numbers().EmpDamage; }
    int BattleBioDamage() const { return Numbers().BioDamage; }
    double FireResistance() const { return Numbers().FireResistance; }
    double BiologicalDamageResistance() const { return Numbers().BiologicalDamageResistance; }
    double EMPResistance() const { return Numbers().EMPResistance; }
    double FreezeResistance() const { return Numbers().FreezeResistance; }

    double RawWalkSpeed() const { return CharacterStatus::WalkSpeed; }
    double RawRunSpeed() const { return CharacterStatus::RunSpeed; }
    double BattleCharacterWalkSpeed() const;
    double BattleCharacterRunSpeed() const;

    // What a damage does to this crew member; below 0 it heals.
    int CalculateFireDamage(double rawDamage) const;
    int CalculateBiologicalDamage(double rawDamage) const;
    int CalculateFreezeDamage(double rawDamage) const;
    int CalculateEMPDamage(double rawDamage) const;

    // Plans the next action after the present one.
    void ResetAttackOrRepairFrame(const GameStateBase& state, int adjustFrame);
    void ResetAttackFrame(const GameStateBase& state, int adjustFrame);
    void ResetDefuseFrame(const GameStateBase& state, int adjustFrame);
    void ResetRepairFrame(const GameStateBase& state, int adjustFrame);
    void ResetFightFireFrame(const GameStateBase& state, int adjustFrame);

    bool CanTakeAction() const;
    bool IsIdle() const;
    bool HasNoPath() const { return Path.empty(); }
    int TargetRoomId() const { return _targetRoomId; }
    // A new target ends the present path and the wait for the way back.
    void SetTargetRoomId(int roomId);

    int AbilityLevel() const;
    int AbilityValue() const;
    int CoolDownFrame() const;
    bool CanUseSpecialPower(int frame) const;
    // The power that a use in this frame would have, and nothing where it has none or has to wait.
    std::optional<AbilityKey> ReadyPower(int frame) const;
    // Most powers only work in the room where it wants to be.
    bool IsWherePowersWork() const;
    const AbilityDesign* GetCharacterAbility() const;

    double XCoordinateShipRelative() const;
    double YCoordinateShipRelative() const;

    const ItemDesign* InGameWeaponDesign() const;
    WeaponTargetPreferenceType TargetPreference() const;
    SharedModel::WeaponDamageRangeType WeaponDamageRangeType() const;
    static std::shared_ptr<Character> GenerateGroundBattleCharacter(const Character& character, int positionIndex,
                                                                    std::vector<AILayout> aiLayouts);

    std::string ToLogName() const;
    // "123.4", and the share of the full hit points.
    std::string GetBattleHpText(float& fraction) const;
    // Brings the hit points on the home ship up to now. False when there was nothing to heal.
    bool UpdateProgress(bool inOxygenRoom = true);

    // ---- Named, but read by nobody ----
    double BattlePilot() const { return Numbers().Pilot; }
    double BattleWeapon() const { return Numbers().Weapon; }
    double BattleScience() const { return Numbers().Science; }
    bool IsOnLeftEdgeOfCurrentRoom() const;
    bool IsOnRightEdgeOfCurrentRoom() const;
    bool IsOnOpponentShip() const;
    // -1 without a current room.
    double XCoordinate() const;
    double YCoordinate() const;
    std::optional<int> GroundBattlePosition() const;

private:
    struct BattleNumbers {
        double Hp, Pilot, Accuracy, Luck, Dodge, Weapon, Science, FireResistance, BiologicalDamageResistance,
            EMPResistance, FreezeResistance;
        int Engineering, PhysicalDamage, FireDamage, FreezeDamage, EmpDamage, BioDamage;
    };
    const BattleNumbers& Numbers() const;
    void ForgetOutsideBattle() const;
    void PlanAction(const GameStateBase& state, int adjustFrame, int reload, int halfReload);

    mutable const GamePlayerBase* _keptFor = nullptr;  // the side for which the following were made
    mutable std::optional<CharacterStatus> _currentStatus;
    mutable std::optional<BattleNumbers> _numbers;
    mutable std::optional<const ItemDesign*> _inGameWeaponDesign;
    int _targetRoomId = 0;
    TOPIC_OF(Character)
};

}  // namespace SharedModel
