#include "Orvane2/Battle/BattleSceneView.h"

#include "Core/Random.h"
#include "Engine/Effects/EffectPool.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Battle/BattleLabels.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Battle/CraftEntity.h"
#include "Orvane2/Battle/CrewPaths.h"
#include "Orvane2/Battle/MissileEntity.h"
#include "Orvane2/Battle/RoomCells.h"
#include "Orvane2/Cameras/BattleCameras.h"
#include "Orvane2/Characters/CharacterController.h"
#include "Orvane2/Characters/CharacterEntityBattle.h"
#include "Orvane2/Characters/CharacterEntityDummy.h"
#include "Orvane2/Effects/BattleEffectPool.h"
#include "Orvane2/Effects/ParticleCollisionFX.h"
#include "Orvane2/Effects/RoomComboEffectController.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Ships/BattleModules.h"
#include "Orvane2/Ships/Rooms/ExteriorWeaponEntity.h"
#include "Orvane2/Ships/Rooms/RoomBattleEntity.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "Orvane2/Sound/SoundManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Craft.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Lift.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace Orvane2 {

using Engine::EffectPool;
using Engine::Vector3;
using SharedModel::Character;
using SharedModel::CharacterMovementStatus;
using SharedModel::Missile;
using SharedModel::Room;

static void PlaySound(std::string_view key) {
    if (auto* const sounds = SoundManager::Instance()) sounds->PlaySoundByKey(key);
}

static RoomBattleEntity* ViewOf(const BattleSceneController& scene, const Room* room) {
    return room ? scene.GetRoomEntity(room->Id) : nullptr;
}
ShipBattleEntity* BattleSceneView::ShipOf(const Room* room) const {
    return room ? _scene.GetShipEntityByShipId(room->ShipId) : nullptr;
}

// ---- The present ----

void BattleSceneView::ShowPresent() {
    for (const auto& [id, shot] : std::exchange(_missiles, {}))
        if (shot) shot->Object().Destroy();
    for (const auto& [id, craft] : std::exchange(_crafts, {}))
        if (craft) craft->Object().Destroy();
    const SharedModel::GameState& state = _scene.GameState();
    for (const auto& [key, player] : state.GamePlayers) {
        const SharedModel::Ship& ship = *player->Ship();
        player->Ship()->UpdateAllModelVersion();
        EnableVulnerableEffect(ship.Id, ship.IsVulnerable);
        for (const auto& lift : ship.Lifts) UpdateLiftPos(*lift, lift->XInPixels, lift->YInPixels);
        for (const auto& room : *ship.Rooms) ShowPresent(*room);
        for (const auto& character : SharedModel::Each(ship.Characters)) ShowPresent(*character);
        for (const auto& character : ship.DeadCharacters) ShowPresent(*character);
        if (player->IsProcessingEscape())
            StartHyperCoreEscapeLogic(*player,
                                      (player->EscapeAtFrame - state.FrameNumber) / SharedModel::FramesPerSecond);
    }
    for (const SharedModel::Craft* const craft : state.Crafts) {
        ShowCraft(*craft);
        UpdateCraftPosition(*craft);
    }
    for (Missile* const shot : state.Missiles) ShowPresent(*shot);
}

// Those of rooms tell of themselves with their next frame, those of crafts and at crafts only when they leave. Which
// craft it was, a shot does not know.
void BattleSceneView::ShowPresent(Missile& shot) {
    const Room* const from = shot.AttackingRoom;
    const bool isOfCraft = from && from->RoomType() == SharedModel::RoomType::Carrier && !from->BattleCrafts.empty();
    shot.MissileFired = isOfCraft || shot.TargetCraft;
    if (shot.TargetCraft && from) AntiCraftShot(*from, shot);
    else if (isOfCraft && shot.TargetRoom) CraftShoot(*from->BattleCrafts.front(), *shot.TargetRoom, shot);
}

void BattleSceneView::EndFlights() {
    constexpr double Fade = 0.5;
    for (const auto& [id, shot] : std::exchange(_missiles, {}))
        if (shot) shot->RoomEvadedMissileAnimation(), shot->TriggerEndAction();
    for (const auto& [id, craft] : std::exchange(_crafts, {}))
        if (craft) TenvoEngine::FadeAway(craft->Object(), Fade).OnComplete([craft] { craft->Object().Destroy(); });
}

// Bombs have come and gone; traps and sandbags are as worn as they are now.
void BattleSceneView::ShowPresent(const Room& room) {
    RoomBattleEntity* const view = _scene.GetRoomEntity(room.Id);
    if (!view) return;
    view->MissSome();
    for (const SharedModel::Item* const item : room.Items)
        if (!item->ModuleShouldBeRemoved && !view->GetModuleEntity(item->Id)) ShowBomb(*view, *item);
    RoomModuleItemsTakeDamage(room);
    for (const auto& module : view->GetModuleEntities()) {
        if (!module) continue;
        const auto item = std::ranges::find(room.Items, module->ItemModel()->Id, &SharedModel::Item::Id);
        if (item == room.Items.end()) RemoveItemFromRoom(room, *module->ItemModel());
        else if (module->ModuleType() == SharedModel::ModuleType::Trap &&
                 (room.ItemsExploded || (*item)->ModuleShouldBeRemoved))
            module->UpdateModuleDisplayState(ModuleEntityBase::DESTROY_STATE);
    }
}

void BattleSceneView::ShowPresent(const Character& character) {
    if (!_scene.GetCharacterEntity(character.Id)) SpawnCharacter(character);
    UpdateCharacterRoom(character);
    UpdateCharacterPosition(character);
    UpdateCharacterAni(character);
    UpdateCharacterPathRenderer(SharedModel::PathLine::PathChange, character);
    if (auto* const person = _scene.GetCharacterEntity(character.Id)) person->GoOn();
}

// ---- Numbers ----

// Players choose whether they see all of them, or only those of what they have picked and of the ship that it is on. A
// room without a cell does not count.
static bool ShowsLabel(const GameEntity& entity) {
    using namespace TenvoEngine::SaveDataConfig;
    if (DamageLabelOff || DamageLabelAlways) return !DamageLabelOff;
    const GameEntity* const picked = Selection::Picked();
    const auto* const room = dynamic_cast<const RoomBattleEntity*>(picked);
    return DamageLabelSelected && picked && (!room || room->HasCell()) && picked->Object().IsChildOf(entity.Object());
}

void BattleSceneView::ShipDamageBattleLabel(int shipId, double damage) {
    ShipBattleEntity* const ship = _scene.GetShipEntityByShipId(shipId);
    if (ship && ShowsLabel(*ship))
        BattleLabelController::SpawnDamage(*ship->battleLabelSpawnPoint, damage, BattleLabelType::ShipDamage,
                                           {ship->Width() / 10, 10});
}

static void ShowRoomLabel(const RoomBattleEntity* room, double amount, BattleLabelType type) {
    constexpr float Edge = 10;
    if (room && ShowsLabel(*room))
        BattleLabelController::SpawnDamage(*room->battleLabelSpawnPoint, amount, type,
                                           {room->Width() / 2 - Edge, room->Height() / 2 - Edge});
}
void BattleSceneView::RoomDamageBattleLabel(const Room& room, double damage) {
    ShowRoomLabel(_scene.GetRoomEntity(room.Id), damage, BattleLabelType::RoomDamage);
}
void BattleSceneView::RoomRepairLabel(const Room& room, double repair) {
    ShowRoomLabel(_scene.GetRoomEntity(room.Id), repair, BattleLabelType::Repair);
    Others().Sounds->Play(AudioType::RoomRepair);
}

void BattleSceneView::CharacterDamageBattleLabel(const Character& character, double damage) {
    const CharacterEntityShipBattle* const person = _scene.GetCharacterEntity(character.Id);
    if (person && ShowsLabel(*person))
        BattleLabelController::SpawnDamage(*person->battleLabelSpawnPoint, damage, BattleLabelType::CharacterDamage,
                                           {person->Width() / 2, person->Height() / 2});
}

void BattleSceneView::CharacterDodge(const Character& character) {
    CharacterEntityShipBattle* const person = _scene.GetCharacterEntity(character.Id);
    if (!person) return;
    person->UpdateState(CharacterState::DodgeCartwheel,
                        {.AnimationLoop = false, .OnComplete = [person] { person->GoOn(); }});
    BattleLabelController::Spawn(*person->battleLabelSpawnPoint, SharedModel::Translate("DODGE"),
                                 BattleLabelType::Dodge);
}

// ---- Ships and rooms ----

void BattleSceneView::EnableVulnerableEffect(int shipId, bool on) {
    if (ShipBattleEntity* const ship = _scene.GetShipEntityByShipId(shipId)) ship->EnableVulnerableEffect(on);
}

// The shot itself is gone by now. Light that strikes at once shows its hit alone.
void BattleSceneView::ShipShieldHit(const Missile& missile, const SharedModel::Ship& ship, bool) {
    ShipBattleEntity* const view = _scene.GetShipEntityByShipId(ship.Id);
    const RoomBattleEntity* const from = ViewOf(_scene, missile.AttackingRoom);
    const RoomBattleEntity* const to = ViewOf(_scene, missile.TargetRoom);
    const bool showsItself =
        missile.FlightType == SharedModel::FlightType::Immediate && TraitsOf(missile.MissileType).IsBeam;
    if (!view || !from || !to || showsItself || !ship.GetShipShieldActive()) return;
    view->ShipShieldHit(missile.MissileDesign, from->LaunchPoint(), to->Object().WorldPosition());
}

// A room fires with each missile that it makes, until it is hit or mended; all else it shows by itself.
void BattleSceneView::UpdateRoomStatus(const Room& room, SharedModel::RoomState state, bool shouldOverride,
                                       double delay, double) {
    RoomBattleEntity* const view = _scene.GetRoomEntity(room.Id);
    if (!view) return;
    if (shouldOverride && state == SharedModel::RoomState::Fire) view->ShowFiring();
    else if (delay <= 0) view->ShowFiring(0);
}

// The player sees what a room gains by its neighbours or its crew whenever that changes after the first frame. Nobody
// needs to hear that it is nothing.
void BattleSceneView::UpdateRoomComboBonusEffect(const Room& room,
                                                 const Core::OrderedMap<SharedModel::BonusType, double>& shares) {
    constexpr double Least = 0.0001;
    RoomBattleEntity* const view = _scene.GetRoomEntity(room.Id);
    if (!view || view->shipEntity->IsEnemy() || _scene.GameState().FrameNumber <= 1) return;
    RoomEntity::Bonuses bonuses;
    for (const auto& [type, share] : shares)
        if (share >= Least) bonuses.Set(type, share * 100);
    if (!bonuses.empty()) view->EnableComboEffect(RoomComboEffectDirection::Up, bonuses);
}

void BattleSceneView::UpdateLiftPos(const SharedModel::Lift& lift, double x, double y) {
    const Room* const room = _scene.GameState().GetRoom(lift.LiftId);
    const ShipBattleEntity* const ship = ShipOf(room);
    const RoomEntity* const view = ship ? ship->GetRoomEntity(room->Id) : nullptr;
    if (view) ship->CallElevatorToRoom(*view, {x, y});
}

// ---- Modules ----

static ModuleEntityBase* ModuleOf(BattleSceneController& scene, const Room& room, int itemId) {
    const RoomBattleEntity* const view = scene.GetRoomEntity(room.Id);
    return view ? view->GetModuleEntity(itemId) : nullptr;
}

// On the floor, where the fewest others lie.
static Engine::Object& FreestSlot(const RoomEntity& room) {
    Engine::Object* freest = room.GetModuleSlotTransform(0);
    for (int i = 1; Engine::Object* const slot = room.GetModuleSlotTransform(i); ++i)
        if (slot->Children().size() < freest->Children().size()) freest = slot;
    return *freest;
}

void BattleSceneView::ShowBomb(RoomBattleEntity& room, const SharedModel::Item& bomb) {
    const std::string kind = GetBattleModuleTemplateByType(SharedModel::ModuleType::Bomb);
    auto& module = Engine::TemplateLink(kind)->Instantiate<ModuleEntityBase>(&FreestSlot(room));
    module.Initialize(std::make_shared<SharedModel::Item>(bomb), &room);
    room.AddModuleEntity(module);
}

void BattleSceneView::AddAttackModuleToRoom(const Room& room, const SharedModel::Item& bomb) {
    RoomBattleEntity* const view = _scene.GetRoomEntity(room.Id);
    if (!view) return;
    ShowBomb(*view, bomb);
    PlaySound("CloakingRiser");
}

void BattleSceneView::BombExplode(const Room& room, const SharedModel::Item& bomb) {
    if (ModuleEntityBase* const module = ModuleOf(_scene, room, bomb.Id)) module->Explode();
}

void BattleSceneView::RemoveItemFromRoom(const Room& room, const SharedModel::Item& item) {
    if (auto* const bomb = dynamic_cast<ModuleEntityExplosive*>(ModuleOf(_scene, room, item.Id))) bomb->Remove();
}

template <class Call>
static void ForEachModule(BattleSceneController& scene, const Room& room, Call call) {
    const RoomBattleEntity* const view = scene.GetRoomEntity(room.Id);
    if (!view) return;
    const std::vector<Engine::Handle<ModuleEntityBase>> modules = view->GetModuleEntities();
    for (const auto& module : modules)
        if (module) call(*module);
}
// Several of a kind have one number, but each its own wear.
void BattleSceneView::RoomModuleItemsTakeDamage(const Room& room) {
    std::vector<SharedModel::Item*> items = room.Items;
    ForEachModule(_scene, room, [&](ModuleEntityBase& module) {
        const auto item = std::ranges::find(items, module.ItemModel()->Id, &SharedModel::Item::Id);
        if (item == items.end()) return;
        module.TakeDamage((*item)->BattleHp);
        items.erase(item);
    });
}
// A trap that goes off sets off the sprinklers, too.
void BattleSceneView::RoomModuleTriggered(const Room& room, SharedModel::ModuleActionType type) {
    ForEachModule(_scene, room, [type](ModuleEntityBase& module) {
        if (type == SharedModel::ModuleActionType::Trigger) return module.Trigger();
        if (auto* const sprinkler = dynamic_cast<ModuleEntitySprinkler*>(&module)) sprinkler->SetRaining(true);
        if (module.ModuleType() == SharedModel::ModuleType::Trap) module.Explode();
    });
}

// They rain from the second on in which they first put out some of the fire, unless a pulse holds them up.
void BattleSceneView::RoomSecondEndReduceFire(const Room& room) {
    const bool rains =
        room.GetTotalItemsValue(SharedModel::ModuleType::WaterSprinkler, SharedModel::StatsEnhancementType::None) > 0;
    ForEachModule(_scene, room, [rains](ModuleEntityBase& module) {
        if (auto* const sprinkler = dynamic_cast<ModuleEntitySprinkler*>(&module)) sprinkler->SetRaining(rains);
    });
}

void BattleSceneView::RoomTurretShoot(const Room& room, const SharedModel::Item& turret, const Character*) {
    const std::ranges::subrange before(room.Items.begin(), std::ranges::find(room.Items, &turret));
    auto others = std::ranges::count(before, turret.Id, &SharedModel::Item::Id);
    ForEachModule(_scene, room, [&](ModuleEntityBase& module) {
        if (module.ItemModel()->Id == turret.Id && others-- == 0) module.Shoot();
    });
}

// ---- Shots ----

// A kind of shot that names none is silent.
const MissileSoundManager& BattleSceneView::SoundsOf(const Room& room) {
    const SharedModel::MissileDesign& missile = SharedModel::OrBlank(room.MissileDesign());
    std::shared_ptr<MissileSoundManager>& sounds = _soundsOfShots[missile.Id];
    if (!sounds) sounds = GetAssetByAssetDesignId<MissileSoundManager>(missile.SoundAssetId.value_or(0));
    return *sounds;
}
static void PlayOneOf(const std::vector<std::string>& keys) {
    if (auto* const sounds = SoundManager::Instance()) sounds->PlayRandomSoundEffect(keys);
}

void BattleSceneView::PlayFireSound(const Room& room, SharedModel::FireSound sound) {
    const MissileSoundManager& sounds = SoundsOf(room);
    using enum SharedModel::FireSound;
    PlayOneOf(sound == Start    ? sounds.FireSoundEffects
              : sound == Repeat ? sounds.FireRepeatSoundEffects
                                : sounds.FireFinishSoundEffects);
}

void BattleSceneView::PlayHitSound(const Room* firingRoom, const Room&) {
    if (!firingRoom) return;
    PlayOneOf(SoundsOf(*firingRoom).HitSoundEffects);
    const SharedModel::MissileDesign& missile = SharedModel::OrBlank(firingRoom->MissileDesign());
    auto* const sounds = SoundManager::Instance();
    if (sounds && !missile.SoundAssetId && missile.HitSoundAssetId) sounds->PlaySoundById(*missile.HitSoundAssetId);
}

void BattleSceneView::MissileShoot(const Missile& missile) {
    RoomBattleEntity* const from = ViewOf(_scene, missile.AttackingRoom);
    RoomBattleEntity* const to = ViewOf(_scene, missile.TargetRoom);
    if (!from || !to) return;
    if (from->exterior) {
        from->exterior->AimWeapon(to->Object().WorldPosition(), false);
        from->exterior->ShowShot();
    }
    from->ShowFiring();
    Shoot(missile, from->LaunchPoint(), to->Object().WorldPosition(), to);
}

void BattleSceneView::AntiCraftShot(const Room& room, const Missile& missile) {
    const RoomBattleEntity* const from = _scene.GetRoomEntity(room.Id);
    const CraftEntity* const craft = missile.TargetCraft ? _crafts.Get(missile.TargetCraft->Id).TryGet() : nullptr;
    if (from && craft) Shoot(missile, from->LaunchPoint(), craft->Object().WorldPosition(), nullptr);
}

void BattleSceneView::Shoot(const Missile& missile, Vector3 from, Vector3 to, RoomBattleEntity* target) {
    ShipBattleEntity* const ship = target ? dynamic_cast<ShipBattleEntity*>(target->shipEntity.TryGet()) : nullptr;
    MissileEntityBase& shot = CreateMissileG0(missile, *_scene.frontLayer, ship);
    const SharedModel::MissileDesign& design = SharedModel::OrBlank(missile.MissileDesign);
    if (auto* const sounds = SoundManager::Instance(); sounds && design.LaunchSoundAssetId)
        sounds->PlaySoundById(*design.LaunchSoundAssetId);
    _missiles.Set(&missile, &shot);
    const Engine::Handle<BattleSceneController> scene = &_scene;
    shot.Shot(from, to, [this, scene, target = Engine::Handle<RoomBattleEntity>(target), missile, way = to - from] {
        if (scene && target) Hit(*target, missile, way);
    });
}

// The shots of a volley do not all hit the same nail. A closed hull hides its rooms, but not what hits it.
static void ShowImpact(const RoomBattleEntity& room, const Missile& missile, Vector3 way) {
    constexpr float Aside = 0.2f, WholeSize = 50;  // of the room for which impacts are drawn
    const auto stray = [](float most) { return most * static_cast<float>(Core::Random::Any().NextDouble() * 2 - 1); };
    const Vector3 place(stray(room.Width() * Aside), stray(room.Height() * Aside), 0);
    BattleEffectPool::PlayMissileImpact(missile.MissileDesign, room.shipEntity->Object(), room.Object().ToWorld(place),
                                        way, BattleEffectPool::Ground::Room,
                                        std::min({room.Width(), room.Height(), WholeSize}) / WholeSize);
}

// A shield that holds spares the room; the picture shakes all the same. At a cloaked ship all is in vain.
void BattleSceneView::Hit(RoomBattleEntity& target, const Missile& missile, Vector3 way) {
    const auto& flags = FeatureManager::Flags;
    const SharedModel::Ship& ship = *target.shipEntity->ShipModel();
    if (ship.AvailableCloak > 0) return;
    const double damage = Missile(missile).TotalDamage();
    if (auto* const cameras = GameScreen::Part<BattleSplitScreenController>())
        cameras->Shake(*target.shipEntity, damage);
    if (ship.GetShipShieldActive()) return;
    if (flags.EnableImpactSpawning) ShowImpact(target, missile, way);
    if (flags.EnableDebrisSpawning)
        SpawnDebris(target.LaunchPoint(), way, dynamic_cast<const ShipBattleEntity&>(*target.shipEntity));
    target.RoomDamageFlash(damage);
    const auto* const panel = BattleActionPanelController::OnScreen();
    RoomCell* const cell = panel && !target.IsDestroyed() ? panel->GetRoomSelectionCell(target.RoomId) : nullptr;
    if (cell) cell->PlayDamageEffect();
}

// It flies back to where the shot came from.
void BattleSceneView::SpawnDebris(Vector3 place, Vector3 way, const ShipBattleEntity& ship) {
    Engine::Object& layer = *_scene.frontLayer;
    Engine::Object& debris =
        EffectPool::PlayOnce("Effects/Debris", layer, layer.ToLocal(place), {way.x > 0 ? -1 : 1, 1, 1});
    debris.Get<ParticleCollisionFX>()->shield = ship.ShieldObject();
}

void BattleSceneView::UpdateMissileEntityPosition(const Missile& missile) {
    MissileEntityBase* const shot = _missiles.Get(&missile).TryGet();
    if (!shot) return;
    if (const SharedModel::Craft* const aim = missile.TargetCraft)
        if (const CraftEntity* const craft = _crafts.Get(aim->Id).TryGet())
            shot->Chase(craft->Object().WorldPosition(), aim->CurrentPosition);
    shot->UpdateBattleEntityPosition(missile.CurrentPosition);
}

void BattleSceneView::DestroyMissileEntity(const Missile& missile) {
    if (MissileEntityBase* const shot = _missiles.Get(&missile).TryGet()) shot->TriggerEndAction();
    _missiles.Erase(&missile);
}

void BattleSceneView::RoomEvadeMissile(const Room& room, const Missile& missile) {
    if (MissileEntityBase* const shot = _missiles.Get(&missile).TryGet()) shot->RoomEvadedMissileAnimation();
    if (const RoomBattleEntity* const view = _scene.GetRoomEntity(room.Id))
        BattleLabelController::Spawn(*view->battleLabelSpawnPoint, SharedModel::Translate("EVADE"),
                                     BattleLabelType::Evade);
}

// ---- Crafts ----

void BattleSceneView::ShowCraft(const SharedModel::Craft& craft) {
    const RoomBattleEntity* const from = ViewOf(_scene, craft.AttackingRoom);
    const RoomBattleEntity* const to = ViewOf(_scene, craft.TargetRoom);
    if (!from || !to) return;
    auto& view = Engine::TemplateLink("Ships/Craft")->Instantiate<CraftEntity>(_scene.frontLayer.TryGet());
    view.Initialise(craft, _scene.frontLayer->ToLocal(from->LaunchPoint()),
                    _scene.frontLayer->ToLocal(to->Object().WorldPosition()));
    _crafts.Set(craft.Id, &view);
}

void BattleSceneView::CreateCraft(int craftId, const Room&, const Room*) {
    const auto& crafts = _scene.GameState().Crafts;
    const auto craft = std::ranges::find(crafts, craftId, &SharedModel::Craft::Id);
    if (craft == crafts.end()) return;
    ShowCraft(**craft);
    PlaySound("craftLaunch");
}

void BattleSceneView::UpdateCraftPosition(const SharedModel::Craft& craft) {
    if (CraftEntity* const view = _crafts.Get(craft.Id).TryGet()) view->UpdateBattleEntityPosition(craft);
}

void BattleSceneView::CraftShoot(const SharedModel::Craft& craft, const Room& targetRoom, const Missile& missile) {
    const CraftEntity* const view = _crafts.Get(craft.Id).TryGet();
    RoomBattleEntity* const target = _scene.GetRoomEntity(targetRoom.Id);
    if (view && target) Shoot(missile, view->Object().WorldPosition(), target->Object().WorldPosition(), target);
}

void BattleSceneView::CraftDestroyed(const SharedModel::Craft& craft) {
    CraftEntity* const view = _crafts.Get(craft.Id).TryGet();
    if (!view) return;
    EffectPool::PlayOnce("Effects/Explosion", *_scene.frontLayer, view->Object().Placement().Position);
    view->Object().Destroy();
    _crafts.Erase(craft.Id);
}

// ---- Crew ----

void BattleSceneView::UpdateCharacterAni(const Character& character) {
    if (auto* const person = _scene.GetCharacterEntity(character.Id)) person->UpdateCharacterStateByHp();
}
void BattleSceneView::UpdateCharacterAni(const Character& character, CharacterMovementStatus status) {
    using enum CharacterMovementStatus;
    // Whoever comes into a lift walks to its middle first.
    if (status == MovingByLift && character.CharacterMovementStatus == WalkToLift) return;
    if (auto* const person = _scene.GetCharacterEntity(character.Id)) person->UpdateCharacterAnimation(status);
}
void BattleSceneView::UpdateCharacterCrawling(const Character& character) {
    if (character.CharacterMovementStatus == CharacterMovementStatus::Stand) return;  // a teleport brought them there
    if (auto* const person = _scene.GetCharacterEntity(character.Id)) person->UpdateState(CharacterState::Crawl);
}
void BattleSceneView::UpdateCharacterPosition(const Character& character) {
    if (auto* const person = _scene.GetCharacterEntity(character.Id)) person->UpdateTargetPosition();
}

void BattleSceneView::UpdateCharacterPathRenderer(SharedModel::PathLine state, const Character& character) {
    const CharacterEntityShipBattle* const person = _scene.GetCharacterEntity(character.Id);
    auto* const ways = GameScreen::Part<BattleCharacterPathRenderer>();
    if (person && person->IsFriend() && ways) ways->UpdateCharacterPathRenderer(state, *person);
}
void BattleSceneView::RefreshCharacterPaths() {
    for (const ShipBattleEntity* const ship : _scene.AllShips())
        for (const CharacterEntityBase* const person : ship->CharacterEntities())
            UpdateCharacterPathRenderer(SharedModel::PathLine::PathChange, *person->CharacterModel());
}

// Whoever has fallen belongs to no room any more, but lies in one.
static const Room* RoomOf(const Character& character) {
    if (character.CurrentGridRoom || !character.CurrentOnShip) return character.CurrentGridRoom;
    return character.CurrentOnShip->ShipPaths::GetRoom(character.XInGrid, character.YInGrid);
}

void BattleSceneView::UpdateCharacterRoom(const Character& character) {
    auto* const person = _scene.GetCharacterEntity(character.Id);
    RoomBattleEntity* const room = ViewOf(_scene, RoomOf(character));
    if (person && room) person->UpdateCurrentRoom(*room);
}

void BattleSceneView::CharacterPlayTakeDamageAnimation(const Character& character, bool rangedAttack,
                                                       SharedModel::CharacterStatType damageType) {
    if (auto* const person = _scene.GetCharacterEntity(character.Id))
        person->UpdateCharacterDamageAnimation(damageType, rangedAttack);
}

void BattleSceneView::AddCharacterBuff(const Character& character) {
    auto* const person = _scene.GetCharacterEntity(character.Id);
    const Room* const room = character.CurrentGridRoom;
    if (!person || !room || character.BattleCharacterHp <= 0) return;
    person->AddPoisonEffect(character.Bio > 0);
    person->AddFireBuffEffect(room->Fire > 0);
    person->AddFreezeEffect(character.Freeze > 0);
    person->AddEmpEffect(character.Emp > 0);
}

// Where many were sent, one speaks for all.
void BattleSceneView::CharacterCannotGo(const Character& character) {
    const CharacterEntityShipBattle* const person = _scene.GetCharacterEntity(character.Id);
    const std::string answer = SharedModel::Translate("No way there");
    if (!person || !person->IsFriend() || BattleLabelController::IsShown(answer)) return;
    PlaySound("error");
    BattleLabelController::Spawn(*person->battleLabelSpawnPoint, answer, BattleLabelType::Dodge);
}

void BattleSceneView::TeleportCharacter(const Character& character) {
    auto* const person = _scene.GetCharacterEntity(character.Id);
    if (!person) return;
    Engine::Object& layer = *_scene.frontLayer;
    EffectPool::PlayOnce("Effects/Teleport", layer, layer.ToLocal(person->Object().WorldPosition()));
    CharacterEntityDummy::LeaveBehind(*person);
    UpdateCharacterRoom(character);
    UpdateCharacterPosition(character);
    UpdateCharacterPathRenderer(SharedModel::PathLine::Die, character);
}

// Somebody whom a room has made.
void BattleSceneView::SpawnCharacter(const Character& character) {
    ShipBattleEntity* const ship = _scene.GetShipEntityByShipId(character.ShipId);
    RoomBattleEntity* const view = ViewOf(_scene, RoomOf(character));
    if (!ship || !view) return;
    const SharedModel::Ship& record = *ship->ShipModel();
    for (const std::span crew : {std::span(SharedModel::Each(record.Characters)), std::span(record.DeadCharacters)})
        for (const auto& made : crew)
            if (made.get() == &character)
                CharacterController::InitCharacter(CharacterEntityType::BattleSceneCharacter, made, *ship, view)
                    .SetInteractable(character.Design().RaceType != SharedModel::RaceType::Robot);
    if (auto* const person = _scene.GetCharacterEntity(character.Id)) person->GoOn();
}

// They would stand still in the pose, since what they do does not begin anew.
static bool IsAtWork(const Character& character) {
    using enum CharacterMovementStatus;
    const CharacterMovementStatus status = character.CharacterMovementStatus;
    return status == AttackEnemyCharacter || status == AttackEnemyRoom || status == RepairYourRoom;
}

// How they wait where their way ends.
void BattleSceneView::CharacterPreplayAnimationForRoom(const Character& character) {
    CharacterEntityShipBattle* const person = _scene.GetCharacterEntity(character.Id);
    const Room* const room = character.CurrentGridRoom;
    if (!person || !room || character.BattleCharacterHp <= 0 || IsAtWork(character)) return;
    const auto aim = [&](const SharedModel::CrewById& opponents) {
        person->UpdateCharacterAnimation(StateAnimationType::Aiming, {.AnimationLoop = false});
        for (const auto& [id, other] : opponents)  // but for those who run past
            if (auto* const view = _scene.GetCharacterEntity(id);
                view && !IsAtWork(*other) && !view->GetPlayingWeaponAnimation(StateAnimationType::Run))
                view->UpdateCharacterAnimation(StateAnimationType::Aiming, {.AnimationLoop = false});
    };
    const bool isAtHome = SharedModel::GameStateBase::AreInTheSameSide(character, *room);
    const SharedModel::CrewById& opponents = isAtHome ? room->EnemyCurrentCharacters : room->YourCurrentCharacters;
    if (!opponents.empty()) return aim(opponents);
    if (!isAtHome) {
        if (room->BattleSystemPower > 0) aim({});
    } else if (room->BattleSystemPower < room->OriginalRoomHp * 100) {
        person->UpdateState(CharacterState::AimRepair, {.AnimationLoop = false});
    } else {
        const bool works = room->OriginalRoomHp > 0 && room->IsPoweredRoom();
        person->UpdateCharacterAnimation(works ? CharacterMovementStatus::WorkInOwnRoom
                                               : CharacterMovementStatus::Stand);
    }
}

}  // namespace Orvane2
