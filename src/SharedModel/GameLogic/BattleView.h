/*
 * The interface through which a battle of ships reports to whoever draws it. Every method has an
 * empty body, so a view overrides just what it shows and a new method breaks no existing view.
 * Steps of the battle reach it through TellView, which copes with a missing view and keeps a
 * view's exceptions away from the battle. Data flows one way: no method returns anything, and the
 * models come as const.
 */
#pragma once
#include <stdexcept>
#include <string>

#include "Core/Log.h"
#include "Core/OrderedMap.h"

namespace SharedModel {

// Declared only by name, which is enough for references and pointers and spares users of this
// header the models. A view that looks inside them must include their headers itself.
struct Character;
struct Craft;
struct GamePlayer;
struct Item;
struct Lift;
struct Missile;
struct Point;
struct Room;
struct Ship;
// An enum can be declared without its values because its underlying type is given; that type must
// be the same where the enum is defined.
enum class BonusType : int;
enum class CharacterMovementStatus : int;
enum class CharacterStatType : int;
enum class RoomState : int;

enum class FireSound { Start, Repeat, End };
enum class PathLine { PathChange, Moving, Die };
enum class ModuleActionType { Trigger = 1, Activate = 2 };
enum class BattleLabelType { Dodge = 4, Repair = 7 };

// Whoever draws a battle of ships: told what happened, it changes nothing in it. Headless battles have none.
class BattleView {
public:
    // Virtual, so that a view can be destroyed through a pointer to this base.
    virtual ~BattleView() = default;

    // ---- Ships ----
    virtual void InitDoors() {}
    // Takes the id of the ship, not the ship, so a view must find its own picture by that number.
    virtual void ShipDamageBattleLabel(int shipId, double damage) {}
    virtual void ShipShieldHit(const Missile& missile, const Ship& ship, bool shieldDestroyed) {}
    virtual void EnableVulnerableEffect(int shipId, bool on) {}
    virtual void StartHyperCoreEscapeLogic(const GamePlayer& player, int seconds) {}
    virtual void UpdateHyperCoreEscapeProgress(int countdown) {}

    // ---- Rooms ----
    virtual void UpdateRoomStatus(const Room& room, RoomState state, bool shouldOverride, double delay,
                                  double duration) {}
    virtual void RoomDamageBattleLabel(const Room& room, double damage) {}
    virtual void RoomRepairLabel(const Room& room, double repair) {}
    virtual void AddRoomBuff(const Room& room) {}
    // Both targets are pointers and can be null, so check them before use. The previous one has to
    // be handed over because the room no longer holds it once the target is changed.
    virtual void SetTargetRoomAction(const Room& room, const Room* target, const Room* previousTarget) {}
    // What neighbours or crew add to the room, as shares; told of either ship and from the set-up on.
    virtual void UpdateRoomComboBonusEffect(const Room& room, const Core::OrderedMap<BonusType, double>& shares) {}
    virtual void BattleAmmoAssigned(const Room& room, bool byPlayer) {}
    virtual void BattleAmmoConsumed(const Room& room) {}
    virtual void PlayFireSound(const Room& room, FireSound sound) {}
    // The room that is hit is always given, while the one that fired is a pointer and can be null.
    virtual void PlayHitSound(const Room* firingRoom, const Room& room) {}

    // ---- Missiles and crafts ----
    virtual void MissileShoot(const Missile& missile) {}
    virtual void UpdateMissileEntityPosition(const Missile& missile) {}
    // Its way is over, wherever it ends. Ids do not tell missiles apart: comets have their own.
    virtual void DestroyMissileEntity(const Missile& missile) {}
    virtual void RoomEvadeMissile(const Room& room, const Missile& missile) {}
    virtual void AntiCraftShot(const Room& room, const Missile& missile) {}
    // Gives only the id of the craft, while the other craft methods hand over the craft itself. A
    // view has to keep the id to match it with Craft::Id later.
    virtual void CreateCraft(int craftId, const Room& attackingRoom, const Room* targetRoom) {}
    virtual void UpdateCraftPosition(const Craft& craft) {}
    virtual void CraftShoot(const Craft& craft, const Room& targetRoom, const Missile& missile) {}
    virtual void CraftDestroyed(const Craft& craft) {}

    // ---- Modules ----
    virtual void AddAttackModuleToRoom(const Room& room, const Item& bomb) {}
    virtual void BombExplode(const Room& room, const Item& bomb) {}
    virtual void RemoveItemFromRoom(const Room& room, const Item& item) {}
    virtual void OneItemTakeDamage(const Item& item) {}
    virtual void RoomModuleItemsTakeDamage(const Room& room) {}
    virtual void RoomModuleTriggered(const Room& room, ModuleActionType type) {}
    virtual void RoomSecondEndReduceFire(const Room& room) {}
    // The target is a pointer and can be null, unlike room and turret.
    virtual void RoomTurretShoot(const Room& room, const Item& turret, const Character* target) {}

    // ---- Crew ----
    virtual void SpawnCharacter(const Character& character) {}
    // Two overloads share this name. A view that overrides only one of them hides the other for
    // calls through its own type, unless it adds a using declaration; calls through BattleView
    // still find both.
    virtual void UpdateCharacterAni(const Character& character) {}
    virtual void UpdateCharacterAni(const Character& character, CharacterMovementStatus status) {}
    virtual void UpdateCharacterRoom(const Character& character) {}
    virtual void UpdateCharacterCrawling(const Character& character) {}
    virtual void UpdateCharacterPosition(const Character& character) {}
    virtual void UpdateCharacterPathRenderer(PathLine state, const Character& character) {}
    virtual void CharacterPreplayAnimationForRoom(const Character& character) {}
    virtual void CharacterDamageBattleLabel(const Character& character, double damage) {}
    virtual void CharacterPlayTakeDamageAnimation(const Character& character, bool rangedAttack,
                                                  CharacterStatType damageType) {}
    virtual void CharacterDodge(const Character& character) {}
    virtual void AddCharacterBuff(const Character& character) {}
    // The player sent it where there is no way or no place.
    virtual void CharacterCannotGo(const Character& character) {}
    virtual void TeleportCharacter(const Character& character) {}
    virtual void UpdateLiftPos(const Lift& lift, double x, double y) {}
    virtual void SetCharacterAbilityUsed(int characterId, int frame) {}
};

// Whatever goes wrong with those who watch, the battle takes its course.
template <class Tell>
void TellView(BattleView* view, Tell tell) {
    // Battles without a view end here, and the callable is not run.
    if (!view) return;
    try {
        // Runs at once, before TellView returns, so the callable may capture locals by reference.
        // If it throws halfway, the rest of what it had to tell is lost, but the caller goes on:
        // after a failing ActionStart the action is still executed.
        tell(*view);
    } catch (const std::exception& error) {
        // Only exceptions derived from std::exception end up here; anything else thrown passes
        // through to the battle.
        Core::LogError(std::string("A view of a battle: ") + error.what());
    }
}

}  // namespace SharedModel
