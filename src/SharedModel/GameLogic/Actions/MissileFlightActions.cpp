/*
 * Makes missiles and flies them until they hit. Rooms, stations and craft each have a step that
 * checks whether they may fire, fills in new missiles and puts them on the list of the game state.
 * Once a frame RunMissile2Action goes through that list and sends each missile towards a room, a
 * craft or the ship as a whole. FlightType decides whether it hits at once, goes straight or
 * follows a curve. ReachTargetRoom marks a missile as finished, whatever its target, and takes it
 * off the list.
 */
#include "SharedModel/GameLogic/Actions/MissileFlightActions.h"

#include <cmath>

#include "Core/Numbers.h"
#include "Core/Trigonometry.h"
#include "SharedModel/GameLogic/Actions/CraftActions.h"
#include "SharedModel/GameLogic/Actions/MissileHitActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/Actions/WeaponActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

static Point CenterOf(const Room& room) { return room.CenterPoint().value_or(Point()); }

// ---- Making missiles ----

// A volley begins when it is full; the next shots wait for the delay.
static bool IsVolleyReady(const Room& room, const MissileDesign& design, int frame, bool canBegin = true) {
    // With a volley of 3 and a delay of 5, the first shot goes at VolleyLeft 3. After a shot at
    // frame 100 the next is due at frame 105. Passing canBegin as false blocks the first shot
    // only, not the rest of a volley already begun.
    if (canBegin && room.VolleyLeft == design.Volley) return true;
    return design.VolleyDelay >= 1 && room.VolleyLeft >= 1 && room.VolleyLeft < design.Volley &&
           room.LastShootingFrame >= 1 && frame - room.LastShootingFrame >= design.VolleyDelay;
}

// On the edge of the firing room, on the side of the target.
static Point LaunchPoint(const Room& room, const Point& aim) {
    const Point center = CenterOf(room);
    // The slope alone gives an angle between -90 and 90 degrees and cannot tell left from right.
    // For a target on the left both offsets are therefore subtracted: a target up and to the left
    // gives -45 degrees, and taking away the negative sine leads upwards.
    const double angle = Core::ArcTangent((aim.Y - center.Y) / (aim.X - center.X), 1);
    const double x = room.Design().Columns * Battle::GridWidth * 1.3 * 0.5 * Core::Cos(angle);
    const double height = room.Design().Rows * Battle::GridWidth * 1.3;
    if (center.X < aim.X) return Point(center.X + x, center.Y + height * 0.5 * Core::Sin(angle));
    return Point(center.X - x, center.Y + height * -0.5 * Core::Sin(angle));
}

// The list holds plain pointers, so a missile must live as long as it is listed. StartFrame is the
// current frame even when FireFrame lies later.
static void Launch(GameState& state, Missile& missile, Point from, Room* attackingRoom, int fireFrame) {
    missile.ReachTargetRoom = false;
    missile.CurrentPosition = missile.StartLocation = from;
    missile.AttackingRoom = attackingRoom;
    missile.FireFrame = fireFrame;
    missile.StartFrame = state.FrameNumber;
    state.Missiles.push_back(&missile);
}

void CreateMissileFromRoomAction::Execute() {
    // A missing target room is allowed here, but one that is disabled stops the shot.
    if (!_attackingRoom.CanShoot(gameState, false) || (_targetRoom && _targetRoom->DisableCount > 0)) return;
    const MissileDesign* design = _attackingRoom.MissileDesign();
    if (!_attackingRoom.RoomDesign() || !design) return;
    if (!IsVolleyReady(_attackingRoom, *design, gameState.FrameNumber)) return;
    if (_attackingRoom.VolleyLeft == design->Volley) {  // one unit is enough for all its shots
        if (_attackingRoom.InBattleAmmoCount() < 1) return;
        Run(RoomConsumeItemAction(gameState, _attackingRoom));
    }
    // Set only after all the checks, so ActionEnd shows no firing for a refused shot.
    _hasShot = true;
    // Must come before the missile is made, because a beam takes its target from the attacking
    // room.
    Run(SetTargetRoomAction(gameState, _attackingRoom, _targetRoom));
    Run(AddMissileToListAction(gameState, _attackingRoom, _targetRoom));
}
void CreateMissileFromRoomAction::ActionEnd(BattleView& view) {
    if (!_hasShot) return;
    view.UpdateRoomStatus(_attackingRoom, RoomState::Fire, true, 0, 0);
    view.UpdateRoomStatus(_attackingRoom, RoomState::Idle, false, 1, 0);
}

void AddMissileToListAction::Execute() {
    const MissileDesign* design = _attackingRoom.MissileDesign();
    if (design && design->Volley > 0 && _attackingRoom.VolleyLeft > 0) {
        const MissileTraits traits = TraitsOf(design->MissileType);
        // A type that does not leave the room makes no missile, but its shot is still taken off
        // the volley below.
        if (traits.LeavesRoom) {
            Missile& missile = gameState.NewMissile();
            Run(InitMissileAction(gameState, missile));
            // The design has to be applied before aiming, which reads the type, explosion and
            // speed from the missile itself.
            missile.PropertyFromDesign(*design, _attackingRoom, gameState);
            missile.ReloadTime = _attackingRoom.Design().ReloadTime;
            missile.TargetRoom = _targetRoom;
            if (traits.IsBeam) missile.TargetRoom = _attackingRoom.TargetRoom;
            else AimRocket(missile);
            // A shot without an aim starts from a blank point, as there is no side of the room to
            // launch from.
            const bool isAimed = traits.IsBeam ? _targetRoom && missile.TargetRoom : !!missile.TargetRoom;
            Launch(gameState, missile, isAimed ? LaunchPoint(_attackingRoom, CenterOf(*missile.TargetRoom)) : Point(),
                   &_attackingRoom, gameState.FrameNumber);
        }
        Run(UpdateRoomVolleyLeftAction(gameState, _attackingRoom, _attackingRoom.VolleyLeft - 1));
    }
    // Checked after the count goes down, so the last shot of a volley starts the cooldown in the
    // same call.
    if (_attackingRoom.VolleyLeft == 0) {
        Run(RoomUpdateProgressAction(gameState, _attackingRoom, 0));
        Run(RoomUpdateCooldownTimeAction(gameState, _attackingRoom, _attackingRoom.Design().CooldownTime));
    }
    // IsVolleyReady measures the delay to the next shot from this frame.
    if (design && design->VolleyDelay > 0) _attackingRoom.LastShootingFrame = gameState.FrameNumber;
}

void AddMissileToListAction::AimRocket(Missile& missile) {
    // The explosion picks a new room at random on the same ship. If the list is empty, the chosen
    // target stays.
    if (_targetRoom && missile.ExplosionType == ExplosionType::Random) {
        const RoomList rooms = _targetRoom->GamePlayer->Ship()->ListRoomHaveMaxHp();
        if (!rooms.empty()) missile.TargetRoom = rooms[gameState.GetRandomInt(static_cast<int>(rooms.size()))];
    }
    if (TraitsOf(missile.MissileType).IsOfStation && !_targetRoom)
        missile.FrameReachDestination = gameState.FrameNumber + Core::ToInt32(missile.Speed) - 1;
}

void AddMissileToListAction::ActionStart(BattleView& view) {
    const MissileDesign* design = _attackingRoom.MissileDesign();
    if (!design) return;
    const int left = _attackingRoom.VolleyLeft;
    // For a volley of 3 the sounds are Start at 3 left, Repeat at 2, and Repeat with End at 1. A
    // volley of 1 plays Start alone.
    const bool isRepeated = design->Volley > 1 && left >= 0 && left < design->Volley;
    view.PlayFireSound(_attackingRoom, isRepeated ? FireSound::Repeat : FireSound::Start);
    if (design->Volley > 1 && left == 1) view.PlayFireSound(_attackingRoom, FireSound::End);
}

void InitMissileAction::Execute() {
    // Gives a backward swing of 20 to 29 and a sideways one of -24 to 25. Both numbers are drawn
    // from the game state in this order, so swapping the lines would change the course of a
    // battle.
    _missile.xth = gameState.GetRandomInt(100) % 10 + 20;
    _missile.yth = 25 - gameState.GetRandomInt(100) % 50;
    _missile.xthFrame = _missile.ythFrame = 20;
}

void CreateMissileFromStationShipAction::Execute() {
    const RoomDesign& design = _room.Design();
    const int frame = gameState.FrameNumber;
    // Fires only on multiples of the reload time, so 40 means frames 40, 80 and 120. The test for
    // 0 must stay ahead of the remainder.
    if (frame < 1 || design.ReloadTime == 0 || frame % design.ReloadTime != 0) return;
    const MissileDesign* standard = design.MissileDesignId ? MissileDesign::FindById(*design.MissileDesignId) : nullptr;
    const MissileDesign* loaded = _room.MissileDesign();
    if (standard && _room.VolleyLeft == 0) {
        // The loaded missile has the last word: its volley replaces the standard one just set. The
        // refill comes before the beam check, so other types get it too.
        Run(UpdateRoomVolleyLeftAction(gameState, _room, standard->Volley));
        if (loaded) Run(UpdateRoomVolleyLeftAction(gameState, _room, loaded->Volley));
    }
    if (!standard || !TraitsOf(standard->MissileType).IsBeam) return;
    // With a different missile loaded, the standard design may not begin a volley, though it may
    // still carry on one that has begun.
    const bool canBegin = !_room.MissileDesignId || _room.MissileDesignId == standard->Id;
    if (IsVolleyReady(_room, *standard, frame, canBegin) || (loaded && IsVolleyReady(_room, *loaded, frame)))
        Run(AddMissileToListAction(gameState, _room, nullptr));
}

// The whole volley at once; each shot leaves after its delay.
void CreateMissileFromAntiCraftRoomAction::Execute() {
    const MissileDesign* design = _room.MissileDesign();
    if (!_room.CanShoot(gameState, false) || !design || design->Volley < 1 || !_room.TargetCraft) return;
    // If the missile cannot reach craft, no shot is made, yet the room still loses its progress
    // and goes into cooldown.
    const bool canHit = TraitsOf(design->MissileType).ReachesCraft;
    for (int i = 0; canHit && i < design->Volley; ++i) {
        Missile& missile = gameState.NewMissile();
        Run(InitMissileAction(gameState, missile));
        missile.PropertyFromDesign(*design, *_room.TargetCraft, gameState);
        missile.ReloadTime = _room.Design().ReloadTime;
        // All shots join the list now and differ in FireFrame: at frame 100 with a delay of 4 they
        // are due at 100, 104 and 108.
        Launch(gameState, missile, LaunchPoint(_room, _room.TargetCraft->CurrentPosition), &_room,
               gameState.FrameNumber + i * design->VolleyDelay);
        _shots.push_back(&missile);
    }
    _room.Progress = 0;
    _room.CooldownTime = _room.Design().CooldownTime;
}
void CreateMissileFromAntiCraftRoomAction::ActionEnd(BattleView& view) {
    for (Missile* missile : _shots) {
        // Marked as fired here so that the flight steps do not announce the same shot to the view
        // again.
        missile->MissileFired = true;
        view.AntiCraftShot(_room, *missile);
    }
}

void CreateMissileFromCraftWithTargetRoomAction::Execute() {
    if (!_targetRoom || _targetRoom->DisableCount >= 1) return;
    // The room is asked only if the craft has one; a craft without an attacking room skips the
    // check.
    if (_craft.AttackingRoom && !_craft.AttackingRoom->CanCraftShoot(gameState, _craft)) return;
    _craft.TargetRoom = _targetRoom;
    const MissileDesign& design = OrBlank(_craft.MissileDesign);
    const MissileTraits traits = TraitsOf(design.MissileType);
    for (int i = 0; i < design.Volley; ++i) {
        Missile& missile = gameState.NewMissile();
        Run(InitMissileAction(gameState, missile));
        if (traits.IsRocket) missile.PropertyFromDesign(design, gameState, 1);
        else if (traits.IsBeam)  // the bonus is the target's own
            missile.PropertyFromDesign(design, *_targetRoom, gameState);
        missile.ReloadTime = _craft.Reload;
        missile.TargetRoom = _targetRoom;
        Launch(gameState, missile, _craft.CurrentPosition, _craft.AttackingRoom,
               gameState.FrameNumber + i * design.VolleyDelay);
        _shots.push_back(&missile);
    }
    Run(UpdateCraftsProgressAction(gameState, _craft, 0));
}
void CreateMissileFromCraftWithTargetRoomAction::ActionEnd(BattleView& view) {
    // A refused attack leaves the list empty, so the target room is only dereferenced when it was
    // given.
    for (Missile* missile : _shots) {
        missile->MissileFired = true;
        view.CraftShoot(_craft, *_targetRoom, *missile);
    }
}

// ---- One frame of flight ----

// A missile within one step of its aim has arrived.
static bool IsInReach(const Missile& missile, const Point& aim) {
    const Point& position = missile.CurrentPosition;
    // With a speed of 5, an aim 3 across and 4 up is exactly 5 away and counts as reached. A
    // finished missile is never in reach, which prevents a second hit.
    return !missile.ReachTargetRoom && missile.Speed >= Core::Length(position.X - aim.X, position.Y - aim.Y);
}

static bool HasFlownItsCurve(const Missile& missile, int frame) {
    // Goes by time flown since StartFrame, not by the distance left.
    return !missile.ReachTargetRoom && missile.FrameCost > 0 && frame - missile.StartFrame >= missile.FrameCost;
}

// The shield is an ellipse around the ship.
static bool IsInsideShield(const Ship& ship, const Point& point) {
    // A ship 200 wide and 100 high has a shield reaching 120 to the sides and 60 up and down from
    // its centre. A point exactly on the edge counts as inside.
    const double a = ship.Width() * 0.6, b = ship.Height() * 0.6;
    // Without a width or height there is no ellipse, and the division below would be by zero.
    if (a <= 0 || b <= 0) return false;
    const Point center = ship.CenterPoint().value_or(Point());
    const double x = point.X - center.X, y = point.Y - center.Y;
    return x * x / (a * a) + y * y / (b * b) <= 1;
}

void RunMissile2Action::Execute() {
    // The list must not change while it is being filtered. A target room takes precedence over a
    // target craft, and the end step runs before the missile leaves the list.
    std::erase_if(gameState.Missiles, [&](Missile* missile) {  // no hit makes new ones
        if (missile->TargetRoom) FlyToRoom(*missile);
        else if (missile->TargetCraft) FlyToCraft(*missile);
        else ReachShip(*missile);
        if (missile->ReachTargetRoom) Run(MissileEndAction(gameState, *missile));
        return missile->ReachTargetRoom;
    });
}

void RunMissile2Action::FlyToRoom(Missile& missile) {
    Ship& ship = *missile.TargetRoom->GamePlayer->Ship();
    const bool isRocket = TraitsOf(missile.MissileType).IsRocket;
    const bool isActive = gameState.FrameNumber >= missile.FireFrame && !missile.ReachTargetRoom;
    // Nothing harms a cloaked ship.
    const auto hitRoom = [&] {
        // A cloak only prevents the damage; the missile is used up all the same.
        if (ship.AvailableCloak < 1)
            Run(MissileCalculateRoomDamageAction(gameState, missile, missile.TargetRoom, ship));
        missile.ReachTargetRoom = true;
    };
    const auto hitShield = [&] {
        if (ship.AvailableCloak < 1) Run(MissileCalculateShipShieldDamageAction(gameState, ship, missile));
        missile.ReachTargetRoom = true;
    };
    switch (missile.FlightType) {
        case FlightType::Immediate:
            Run(MissileImmediateFireAction(gameState, missile));
            // Rockets pass the shield. For other types it has to be down before the room can be
            // hit.
            if (!isRocket && ship.Shield > 0) hitShield();
            else if (isActive) hitRoom();
            break;
        case FlightType::Linear:
            Run(MissileLinearFireAction(gameState, missile));
            if (!isRocket && ship.Shield > 0) {
                Run(MissilesCalculatePositionAction(gameState, missile));
                if (IsInsideShield(ship, missile.CurrentPosition)) hitShield();
            } else if (isActive) {
                // Reach is tested before the move, so a missile that comes within one step of the
                // room hits in the following frame.
                if (IsInReach(missile, CenterOf(*missile.TargetRoom))) hitRoom();
                Run(MissilesCalculatePositionAction(gameState, missile));
            }
            break;
        case FlightType::Homing:
            Run(MissileLinearFireAction(gameState, missile));
            Run(MissileNextFrameAction(gameState, missile));
            // A homing missile does not look at the shield, it hits the room once its curve is
            // flown.
            if (HasFlownItsCurve(missile, gameState.FrameNumber)) hitRoom();
            break;
        case FlightType::Ion: break;
    }
}

void RunMissile2Action::HitCraft(Missile& missile) {
    if (missile.CanHitCraft()) Run(MissileCalculateCraftDamageAction(gameState, missile, *missile.TargetCraft));
    // The missile ends here even if it was unable to harm the craft.
    missile.ReachTargetRoom = true;
}

void RunMissile2Action::FlyToCraft(Missile& missile) {
    const Point& aim = missile.TargetCraft->CurrentPosition;
    const bool isActive = gameState.FrameNumber >= missile.FireFrame && !missile.ReachTargetRoom;
    const auto step = [&] {
        Run(MissilesCalculatePositionAction(gameState, missile));
        if (IsInReach(missile, aim)) HitCraft(missile);
    };
    switch (missile.FlightType) {
        case FlightType::Immediate:
            Run(MissileImmediateFireAction(gameState, missile));
            if (isActive) HitCraft(missile);
            break;
        case FlightType::Linear:
            if (!isActive) break;
            // One that flies past the craft turns back in the same frame.
            if (missile.CurrentPosition.X <= aim.X) step();
            // Not an else on purpose of the turn back: the first step may change the side the
            // missile is on. If that step already hit, IsInReach stops the second from hitting
            // again.
            if (missile.CurrentPosition.X > aim.X) step();
            break;
        case FlightType::Homing:
            Run(MissileNextFrameAction(gameState, missile));
            if (HasFlownItsCurve(missile, gameState.FrameNumber)) HitCraft(missile);
            break;
        case FlightType::Ion: break;
    }
}

// A long-distance missile without a room hits the ship as a whole.
void RunMissile2Action::ReachShip(Missile& missile) {
    // Waits for the later of the two frames, then ends the missile whether or not there was an
    // uncloaked ship to damage.
    if (!TraitsOf(missile.MissileType).IsOfStation || missile.ReachTargetRoom ||
        gameState.FrameNumber < std::max(missile.FireFrame, missile.FrameReachDestination))
        return;
    GamePlayer* player = gameState.GetPlayerToAttackFromGroup(ShipGroupType::Attacking);
    if (player && player->Ship() && player->Ship()->AvailableCloak < 1)
        Run(MissileCalculateRoomDamageAction(gameState, missile, nullptr, *player->Ship()));
    missile.ReachTargetRoom = true;
}

void MissileImmediateFireAction::Execute() {}
void MissileImmediateFireAction::ActionStart(BattleView& view) {
    // The exchange sets the flag and returns its old value, so the view gets each shot once
    // although this step runs every frame.
    if (!std::exchange(_missile.MissileFired, true)) view.MissileShoot(_missile);
}

void MissileEndAction::Execute() {}
void MissileEndAction::ActionEnd(BattleView& view) { view.DestroyMissileEntity(_missile); }

void MissileLinearFireAction::Execute() {}
void MissileLinearFireAction::ActionEnd(BattleView& view) {
    if (!std::exchange(_missile.MissileFired, true)) view.MissileShoot(_missile);
}

void MissilesCalculatePositionAction::Execute() {
    Point aim;
    // The room is preferred to the craft. If neither has a positive id, the missile stays where it
    // is.
    if (_missile.TargetRoom && _missile.TargetRoom->Id > 0) aim = CenterOf(*_missile.TargetRoom);
    else if (_missile.TargetCraft && _missile.TargetCraft->Id >= 1) aim = _missile.TargetCraft->CurrentPosition;
    else return;
    const Point& position = _missile.CurrentPosition;
    const double angle = Point::GetRadianOfLineBetweenTwoPoints(position, aim);
    // Moves by the full speed even if that goes past the aim: with a speed of 5 and an aim 30
    // across and 40 up, the step is 3 across and 4 up.
    Run(UpdateMissilePositionAction(gameState, _missile, position.X + Core::Cos(angle) * _missile.Speed,
                                    position.Y + Core::Sin(angle) * _missile.Speed));
}

// A missile that finds its own way backs off a little, swings up or down, and then closes in.
void MissileNextFrameAction::Execute() {
    Missile& missile = _missile;
    // Needs a target room or a target craft, and reads its position anew each frame, so the curve
    // follows a craft that moves.
    missile.TargetLocation = missile.TargetRoom ? CenterOf(*missile.TargetRoom) : missile.TargetCraft->CurrentPosition;
    const Point start = missile.StartLocation, target = missile.TargetLocation;
    const int speed = Core::ToInt32(missile.Speed);
    // Only the distance across counts, in whole frames: 400 pixels at a speed of 4 take 100. The
    // test keeps a speed that becomes 0 from being a divisor.
    missile.FrameCost = speed == 0 ? 0 : std::abs(Core::ToInt32(start.X - target.X) / speed);
    const int time = gameState.FrameNumber - missile.StartFrame, n = missile.xthFrame, m = missile.ythFrame;
    const int forward = target.X > start.X ? 1 : -1, upward = target.Y > start.Y ? 1 : -1;
    // The part of the way behind the missile; one that arrives just now has all of it behind.
    const auto share = [&](int begin) {
        // With a FrameCost of 100 and a beginning at frame 20, frame 60 gives 40 / 80, half of the
        // way. The first case avoids dividing by zero.
        return missile.FrameCost == begin ? 1 : static_cast<double>(time - begin) / (missile.FrameCost - begin);
    };

    double x;
    if (time >= n) {
        x = std::abs(target.X - start.X) * share(n);
    } else if (time < n / 2) {
        // Negative means away from the target. With n at 20 and xth at 24 the missile backs off
        // quickly at first, is about 8.5 behind at frame 5 and nears 12 at frame 10.
        x = -(missile.xth * 0.5 * (std::sqrt(time) / std::sqrt(n * 0.5)));
    } else {
        const double back = time - n / 2;
        // Brings the missile back to its start, slowly at first: with the same numbers it is 12
        // behind at frame 10, 9 at frame 15 and would be at 0 by frame 20.
        x = -missile.xth * 0.5 + missile.xth * 0.5 * (back * back / (n * 0.5 * (n * 0.5)));
    }
    Point from = start;
    int y;
    if (time < m) {
        // The swing grows evenly: a yth of 10 gives 5 after half of the 20 frames. A negative yth
        // leads away from the height of the target first.
        y = Core::ToInt32(static_cast<double>(time) / m * missile.yth);
    } else {
        // The rest of the climb starts where the swing ended. From height 0 to a target at 100
        // with a yth of 10, 90 remain, and half of the way gives 10 + 45 = 55.
        from.Y += upward * missile.yth;
        y = Core::ToInt32(share(m) * std::abs(from.Y - target.Y));
    }
    Run(UpdateMissilePositionAction(gameState, missile, from.X + forward * Core::ToInt32(x), from.Y + upward * y));
}

void UpdateMissilePositionAction::Execute() {
    // Positions are kept to three decimals, and the next frame continues from the rounded value.
    _missile.CurrentPosition = Point(Core::RoundDouble(_x, 3), Core::RoundDouble(_y, 3));
}
void UpdateMissilePositionAction::ActionEnd(BattleView& view) { view.UpdateMissileEntityPosition(_missile); }

}  // namespace SharedModel
