#include "Orvane2/Characters/CharacterEntityBase.h"

#include "Core/Random.h"
#include "Engine/Template.h"
#include "Orvane2/Characters/CharacterAtlasController.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using Engine::Vector3;
using SharedModel::CharacterTraitType, SharedModel::WeaponHandedness;

DESCRIBE_COMPONENT(CharacterEntityBase, GameEntity)
    MEMBERS(characterContainer, characterShadow, overhead)
END

std::string_view AnimationOf(CharacterState state) {
    static constexpr std::string_view names[] = {"Idle_Stand",
                                                 "Idle_Pistol",
                                                 "Idle_2Guns",
                                                 "Idle_Rifle",
                                                 "Walking",
                                                 "Walking_Rifle",
                                                 "Running",
                                                 "Running_Rifle",
                                                 "ArmSwingAttack",
                                                 "Firing_Pistol",
                                                 "Firing_2Guns",
                                                 "Firing_Rifle",
                                                 "Damage_ArmSwing",
                                                 "Damage_Bio",
                                                 "Damage_Crutch",
                                                 "Damage_EMP",
                                                 "Damage_Fire",
                                                 "Damage_Freeze",
                                                 "Damage_Shot",
                                                 "Damage_Stabbed",
                                                 "Holster_2Guns",
                                                 "Holster_Rifle",
                                                 "Holster_Sword",
                                                 "Landing",
                                                 "Landing_Falling",
                                                 "Landing_Hero",
                                                 "Landing_Hero_Falling",
                                                 "Gym_Backflip",
                                                 "Gym_BenchPress",
                                                 "Gym_Boxing_1",
                                                 "Gym_Boxing_2",
                                                 "Gym_Boxing_3",
                                                 "Gym_dumbbell_1",
                                                 "Gym_dumbbell_2",
                                                 "Gym_HighKnees",
                                                 "Gym_Kongfu_IronHead",
                                                 "Gym_Kongfu_Kick",
                                                 "Gym_Kongfu_Punch",
                                                 "Gym_Meditating_1",
                                                 "Gym_Meditating_2",
                                                 "Gym_PushUps",
                                                 "Gym_ReadingBooks",
                                                 "Gym_StarJumps_1",
                                                 "Gym_StarJumps_2",
                                                 "Gym_UsingiPad",
                                                 "Gym_WeightLifting",
                                                 "Aiming_Crutch",
                                                 "Aiming_Hammer",
                                                 "Aiming_Pistol",
                                                 "Aiming_Repair",
                                                 "Aiming_Rifle",
                                                 "Aiming_Sword",
                                                 "Aiming_Unarmed_Asian",
                                                 "Aiming_Unarmed_Western",
                                                 "Repairing_Hammer",
                                                 "Victory",
                                                 "Defeat",
                                                 "Defeat_Injury",
                                                 "LevelUp",
                                                 "Dead",
                                                 "Dodge",
                                                 "Dodge_Cartwheel",
                                                 "Dress_Female",
                                                 "Dress_Male",
                                                 "Crawling",
                                                 "Salute_up",
                                                 "Salute_hold",
                                                 "Salute_down",
                                                 "Eyes_Blinking",
                                                 "Dragging",
                                                 "Working"};
    static_assert(std::size(names) == static_cast<size_t>(CharacterState::Working) + 1);
    return names[static_cast<size_t>(state)];
}

CharacterState GetRandomAnimation(std::span<const CharacterState> states) { return Core::Random::Any().OneOf(states); }

// ---- The record ----

void CharacterEntityBase::InitializeByCharacterData(std::shared_ptr<SharedModel::Character> character,
                                                    ShipBaseEntity* ship, RoomEntity* room) {
    _characterModel = std::move(character);
    _targetShipEntity = ship;
    SetTargetRoomEntity(room);
    if (ship) ship->AddCharacterEntity(*this);
    LoadCharacter();
}

void CharacterEntityBase::LoadCharacter() {
    if (_atlas) _atlas->Object().Destroy();
    const Engine::TemplateLink figure((std::string(FigureTemplate())));
    Engine::Object& skeleton = figure->Instantiate(characterContainer.TryGet());
    _atlas = skeleton.Get<Orvane2::CharacterAtlasController>();
    _atlas->Show(*_characterModel);
    UpdateCharacterFacing(_isFacingLeft);
    InitCharacterAnimator();
    if (_targetRoomEntity) SetToAvailableGridPosition(false);
    UpdateOriginalTargetPosition(true, true, true);
    if (overhead) _atlas->Figure().MeshUpdated.Add([this] { MoveOverhead(); });
}

// It does not breathe with them.
void CharacterEntityBase::MoveOverhead() {
    constexpr float Hat = 8, Air = 1, Breath = 1;
    const auto head = _atlas->Figure().Skeleton().FindFrame("head");
    if (!head) return;
    const float height = head->Place({0, Hat}).y + Air, before = overhead->Placement().Position.y;
    if (std::abs(height - before) > Breath) overhead->SetPosition({0, height, 0});
}

// Hosts need not tell it with each answer: then they stay as they are.
void CharacterEntityBase::ShowLook() {
    if (!_atlas) return;
    std::shared_ptr<SharedModel::CharacterLookJson>& look = _characterModel->CharacterLookJson;
    if (!look && _characterModel->CharacterDesign())
        look = std::make_shared<SharedModel::CharacterLookJson>(_atlas->CharacterLook());
    if (look) _atlas->InitCharacter(*look);
}

// The first pose goes by the weapon that they own, not by the one of their look.
void CharacterEntityBase::InitCharacterAnimator() {
    UpdateState(GetWeaponAnimationState(StateAnimationType::Idle, {}));
    UpdateState(CharacterState::EyesBlinking, {.TrackIndex = 1});
    for (const int track : {0, 1})  // people who came together do not breathe and blink as one
        if (const auto movement = _atlas->Figure().AnimationState().Current(track))
            movement->Time = Core::Random::Any().NextDouble() * movement->Duration;
}

void CharacterEntityBase::UpdateCharacterModel(const std::shared_ptr<SharedModel::Character>& character) {
    if (character && character->Id == _characterModel->Id) _characterModel = character;
}

void CharacterEntityBase::RefreshCharacterWithNewData(std::shared_ptr<SharedModel::Character> character) {
    const int before = _characterModel->CharacterDesignId;
    _characterModel = std::move(character);
    if (_characterModel->CharacterDesignId != before) return LoadCharacter();
    _atlas->ShowLook(*_characterModel);
    UpdateCharacterAnimation(StateAnimationType::Idle);  // what hangs in its hands may be another weapon
}

SharedModel::RoomLayout* CharacterEntityBase::TargetRoomLayout() const {
    return _targetShipEntity ? _targetShipEntity->ShipModel()->GetCharacterRoomLayout(_characterModel->Id) : nullptr;
}

SharedModel::CharacterLayout* CharacterEntityBase::CharacterLayout() const {
    return _targetShipEntity ? _targetShipEntity->ShipModel()->GetCharacterLayout(_characterModel->Id) : nullptr;
}

// ---- Its place ----

void CharacterEntityBase::SetTargetRoomEntity(RoomEntity* room) {
    if (_targetRoomEntity)
        std::erase_if(_targetRoomEntity->friendlyCharactersInRoom,
                      [this](const auto& present) { return !present || &*present == this; });
    _targetRoomEntity = room;
    if (room) room->friendlyCharactersInRoom.push_back(this);
}

void CharacterEntityBase::SetPosition(Vector3 position) {
    GameEntity::SetPosition(position);
    Object().SetPosition({position.x, position.y, 1});
}

void CharacterEntityBase::SetToAvailableGridPosition(bool) {
    currentGridPosition = _targetRoomEntity->GetOrderedGridPositionOfCrew(_characterModel->Id);
}

void CharacterEntityBase::UpdateOriginalTargetPosition(bool doNotRandomize, bool interactable, bool wander) {
    if (!_targetRoomEntity || !TargetRoomLayout()) return;
    Object().SetParent(_targetShipEntity->characterLayer.TryGet());
    if (_targetRoomEntity->CheckGridPositionOccupied(*this)) SetToAvailableGridPosition(doNotRandomize);
    const ShipGridCell* const cell = _targetRoomEntity->GetGridByPositionNum(std::max(currentGridPosition, 0));
    SetPosition({cell->LocalPosition.x, _targetRoomEntity->LocalPosition().y - _targetRoomEntity->Height() / 2 + 1, 0});
    SetInteractable(interactable);
    EnableWanderAround(wander);
    UpdateCharacterFacing(_isFacingLeft);
}

void CharacterEntityBase::UpdateCharacterFacing(bool facingLeft) {
    _isFacingLeft = facingLeft;
    if (_atlas) _atlas->Figure().Skeleton().ScaleX = facingLeft ? -1 : 1;
}

// ---- Its movements ----

void CharacterEntityBase::UpdateState(CharacterState state, const CharacterAnimationConfig& config) {
    if (config.TrackIndex == 0) _currentState = state;
    if (_atlas) _atlas->SetSkeletonAnimation(MovementFor(state), config);
}

void CharacterEntityBase::AddQueueAnimation(CharacterState state, const CharacterAnimationConfig& config) {
    if (!_atlas) return;
    CharacterAnimationConfig queued = config;
    if (config.TrackIndex == 0)
        queued.OnStart = [this, state, told = config.OnStart] {
            _currentState = state;
            if (told) told();
        };
    _atlas->AddSkeletonAnimation(MovementFor(state), queued);
}

static std::optional<int> WeaponOf(const SharedModel::CharacterLookJson* look) {
    return look ? look->WeaponCharacterTraitDesignId : std::nullopt;
}

void CharacterEntityBase::UpdateCharacterAnimation(StateAnimationType type, const CharacterAnimationConfig& config) {
    UpdateState(GetWeaponAnimationState(type, WeaponOf(_characterModel->CharacterLookJson.get())), config);
}

void CharacterEntityBase::AddCharacterAnimation(StateAnimationType type, const CharacterAnimationConfig& config) {
    AddQueueAnimation(GetWeaponAnimationState(type, WeaponOf(_atlas ? &_atlas->CharacterLook() : nullptr)), config);
}

void CharacterEntityBase::StopAnimation(int track) {
    if (_atlas) _atlas->StopAnimation(track);
}

bool CharacterEntityBase::GetPlayingAnimation(CharacterState state, int track) const {
    return _atlas && _atlas->GetPlayingAnimation(MovementFor(state), track);
}

bool CharacterEntityBase::GetPlayingWeaponAnimation(StateAnimationType type) const {
    const auto isBetween = [this](CharacterState first, CharacterState last) {
        return _currentState >= first && _currentState <= last;
    };
    switch (type) {
        case StateAnimationType::Idle: return isBetween(CharacterState::IdleNoWeapon, CharacterState::IdleRifle);
        case StateAnimationType::Walk: return isBetween(CharacterState::WalkNoWeapon, CharacterState::WalkRifle);
        case StateAnimationType::Run: return isBetween(CharacterState::RunNoWeapon, CharacterState::RunRifle);
        case StateAnimationType::Attacking: return isBetween(CharacterState::AttackNoWeapon, CharacterState::FireRifle);
        case StateAnimationType::Holster: return isBetween(CharacterState::Holster2Guns, CharacterState::HolsterSword);
        case StateAnimationType::Aiming: return isBetween(CharacterState::AimCrutch, CharacterState::AimUnarmedWestern);
    }
    return false;
}

// The weapon of the look counts, else the one that the crew member wears.
static WeaponHandedness HandednessOf(const SharedModel::Character& character, std::optional<int> weaponTraitId) {
    if (weaponTraitId)
        return static_cast<WeaponHandedness>(
            SharedModel::OrBlank(SharedModel::CharacterTraitDesign::FindById(weaponTraitId)).GetWeaponHandedness());
    const std::shared_ptr<SharedModel::Ship> ship = character.Ship();
    const SharedModel::CharacterLayout* const worn = ship ? ship->GetCharacterLayout(character.Id) : nullptr;
    if (!worn) return WeaponHandedness::None;
    for (const SharedModel::ItemLayout& place : worn->ItemLayouts)
        if (const SharedModel::Item* const item = SharedModel::FindById(ship->Items, place.Id)) {
            const SharedModel::ItemDesign& design = SharedModel::OrBlank(item->ItemDesign());
            if (design.ItemSubType == SharedModel::ItemSubType::EquipmentWeapon) return design.GetWeaponHandedness();
        }
    return WeaponHandedness::None;
}

CharacterState CharacterEntityBase::GetWeaponAnimationState(StateAnimationType type,
                                                            std::optional<int> weaponTraitId) const {
    using enum CharacterState;
    const WeaponHandedness hands =
        _characterModel ? HandednessOf(*_characterModel, weaponTraitId) : WeaponHandedness::None;
    const auto choose = [hands](CharacterState rifle, CharacterState pistol, CharacterState blade,
                                CharacterState none) {
        switch (hands) {
            case WeaponHandedness::Rifle: return rifle;
            case WeaponHandedness::OneHandedRanged: return pistol;
            case WeaponHandedness::OneHandedMelee: return blade;
            default: return none;
        }
    };
    switch (type) {
        case StateAnimationType::Idle: return choose(IdleRifle, IdleOnePistol, IdleNoWeapon, IdleNoWeapon);
        case StateAnimationType::Walk: return choose(WalkRifle, WalkNoWeapon, WalkNoWeapon, WalkNoWeapon);
        case StateAnimationType::Run: return choose(RunRifle, RunNoWeapon, RunNoWeapon, RunNoWeapon);
        case StateAnimationType::Attacking: return choose(FireRifle, FireOnePistol, AttackNoWeapon, AttackNoWeapon);
        case StateAnimationType::Holster: return choose(HolsterRifle, HolsterSword, Holster2Guns, Holster2Guns);
        case StateAnimationType::Aiming:
            return choose(AimRifle, AimPistol, AimHammer,
                          GetRandomAnimation(std::array{AimUnarmedAsian, AimUnarmedWestern}));
    }
    return IdleNoWeapon;
}

// ---- Death ----

void CharacterEntityBase::PlayCharacterDeathAnimation() {
    constexpr int deadEyes = 609, deadMouth = 148;
    UpdateState(CharacterState::Dead, {.AnimationLoop = false});
    if (!_atlas) return;
    _atlas->AddOverrideTrait(CharacterTraitType::Eyes, deadEyes);
    _atlas->AddOverrideTrait(CharacterTraitType::Mouth, deadMouth);
    StopAnimation(1);
}

void CharacterEntityBase::RemoveDeathOverrideTraits() {
    if (!_atlas) return;
    _atlas->RemoveOverrideTrait(CharacterTraitType::Eyes);
    _atlas->RemoveOverrideTrait(CharacterTraitType::Mouth);
}

// ---- Named, but read by nobody ----

void CharacterEntityBase::UpdateCharacterTrait(CharacterTraitType type, std::optional<int> traitId) {
    if (_atlas) _atlas->UpdateCharacterByTraitDesignId(type, traitId);
}

}  // namespace Orvane2
