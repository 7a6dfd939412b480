#pragma once
#include "Orvane2/Battle/BattleSceneController.h"
#include "SharedModel/GameLogic/BattleView.h"

namespace Orvane2 {

class CraftEntity;
class MissileEntityBase;
struct MissileSoundManager;

// What the battle tells the scene while a frame runs. Rooms, doors and health bars follow their records by themselves:
// here is only what happens at a moment.
class BattleSceneView : public SharedModel::BattleView {
public:
    explicit BattleSceneView(BattleSceneController& scene) : _scene(scene) {}

    // After frames that nobody told of: everybody is where they are now.
    void ShowPresent();
    // What is still in the air when the battle is decided harms nobody any more.
    void EndFlights();

    // ---- Ships ----
    void ShipDamageBattleLabel(int shipId, double damage) override;
    void ShipShieldHit(const SharedModel::Missile& missile, const SharedModel::Ship& ship,
                       bool shieldDestroyed) override;
    void EnableVulnerableEffect(int shipId, bool on) override;
    Core::Event<const SharedModel::GamePlayer&, int> EscapeStarted;  // and the seconds that it takes
    Core::Event<int> EscapeProgressed;                               // the seconds that are left
    void StartHyperCoreEscapeLogic(const SharedModel::GamePlayer& player, int seconds) override {
        EscapeStarted(player, seconds);
    }
    void UpdateHyperCoreEscapeProgress(int countdown) override { EscapeProgressed(std::abs(countdown)); }

    // ---- Rooms ----
    void UpdateRoomStatus(const SharedModel::Room& room, SharedModel::RoomState state, bool shouldOverride,
                          double delay, double duration) override;
    void RoomDamageBattleLabel(const SharedModel::Room& room, double damage) override;
    void RoomRepairLabel(const SharedModel::Room& room, double repair) override;
    void PlayFireSound(const SharedModel::Room& room, SharedModel::FireSound sound) override;
    void PlayHitSound(const SharedModel::Room* firingRoom, const SharedModel::Room& room) override;
    void UpdateRoomComboBonusEffect(const SharedModel::Room& room,
                                    const Core::OrderedMap<SharedModel::BonusType, double>& shares) override;
    void UpdateLiftPos(const SharedModel::Lift& lift, double x, double y) override;
    void AddAttackModuleToRoom(const SharedModel::Room& room, const SharedModel::Item& bomb) override;
    void BombExplode(const SharedModel::Room& room, const SharedModel::Item& bomb) override;
    void RemoveItemFromRoom(const SharedModel::Room& room, const SharedModel::Item& item) override;
    void RoomModuleItemsTakeDamage(const SharedModel::Room& room) override;
    void RoomModuleTriggered(const SharedModel::Room& room, SharedModel::ModuleActionType type) override;
    void RoomSecondEndReduceFire(const SharedModel::Room& room) override;
    void RoomTurretShoot(const SharedModel::Room& room, const SharedModel::Item& turret,
                         const SharedModel::Character* target) override;

    // ---- Shots and crafts ----
    void MissileShoot(const SharedModel::Missile& missile) override;
    void UpdateMissileEntityPosition(const SharedModel::Missile& missile) override;
    void DestroyMissileEntity(const SharedModel::Missile& missile) override;
    void RoomEvadeMissile(const SharedModel::Room& room, const SharedModel::Missile& missile) override;
    void AntiCraftShot(const SharedModel::Room& room, const SharedModel::Missile& missile) override;
    void CreateCraft(int craftId, const SharedModel::Room& attackingRoom, const SharedModel::Room* targetRoom) override;
    void UpdateCraftPosition(const SharedModel::Craft& craft) override;
    void CraftShoot(const SharedModel::Craft& craft, const SharedModel::Room& targetRoom,
                    const SharedModel::Missile& missile) override;
    void CraftDestroyed(const SharedModel::Craft& craft) override;

    // ---- Crew ----
    void SpawnCharacter(const SharedModel::Character& character) override;
    void UpdateCharacterAni(const SharedModel::Character& character) override;
    void UpdateCharacterAni(const SharedModel::Character& character,
                            SharedModel::CharacterMovementStatus status) override;
    void UpdateCharacterRoom(const SharedModel::Character& character) override;
    void UpdateCharacterCrawling(const SharedModel::Character& character) override;
    void UpdateCharacterPosition(const SharedModel::Character& character) override;
    void UpdateCharacterPathRenderer(SharedModel::PathLine state, const SharedModel::Character& character) override;
    void RefreshCharacterPaths();  // the player wants to see others of them
    void CharacterPreplayAnimationForRoom(const SharedModel::Character& character) override;
    void CharacterDamageBattleLabel(const SharedModel::Character& character, double damage) override;
    void CharacterPlayTakeDamageAnimation(const SharedModel::Character& character, bool rangedAttack,
                                          SharedModel::CharacterStatType damageType) override;
    void CharacterDodge(const SharedModel::Character& character) override;
    void AddCharacterBuff(const SharedModel::Character& character) override;
    void CharacterCannotGo(const SharedModel::Character& character) override;
    void TeleportCharacter(const SharedModel::Character& character) override;

private:
    void Shoot(const SharedModel::Missile& missile, Engine::Vector3 from, Engine::Vector3 to, RoomBattleEntity* target);
    void Hit(RoomBattleEntity& target, const SharedModel::Missile& missile, Engine::Vector3 way);
    void SpawnDebris(Engine::Vector3 place, Engine::Vector3 way, const ShipBattleEntity& ship);
    ShipBattleEntity* ShipOf(const SharedModel::Room* room) const;
    const MissileSoundManager& SoundsOf(const SharedModel::Room& room);
    static void ShowBomb(RoomBattleEntity& room, const SharedModel::Item& bomb);
    void ShowCraft(const SharedModel::Craft& craft);
    void ShowPresent(const SharedModel::Room& room);
    void ShowPresent(SharedModel::Missile& shot);
    void ShowPresent(const SharedModel::Character& character);

    BattleSceneController& _scene;
    Core::OrderedMap<const SharedModel::Missile*, Engine::Handle<MissileEntityBase>> _missiles;
    Core::OrderedMap<int, Engine::Handle<CraftEntity>> _crafts;
    Core::OrderedMap<int, std::shared_ptr<MissileSoundManager>> _soundsOfShots;  // by their designs
};

}  // namespace Orvane2
