#pragma once
#include <span>

#include "Orvane2/Ships/GameEntity.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"

namespace SharedModel {
struct Character;
struct CharacterLayout;
struct CharacterLookJson;
struct RoomLayout;
}  // namespace SharedModel

namespace Orvane2 {

class CharacterAtlasController;
class RoomEntity;
class ShipBaseEntity;

// Everything that a figure can do. The numbers are stored; each has a movement of its skeleton.
enum class CharacterState {
    IdleNoWeapon,
    IdleOnePistol,
    IdleTwoPistol,
    IdleRifle,
    WalkNoWeapon,
    WalkRifle,
    RunNoWeapon,
    RunRifle,
    AttackNoWeapon,
    FireOnePistol,
    FireTwoPistol,
    FireRifle,
    DamageArmSwing,
    DamageBio,
    DamageCrutch,
    DamageEMP,
    DamageFire,
    DamageFreeze,
    DamageShot,
    DamageStabbed,
    Holster2Guns,
    HolsterRifle,
    HolsterSword,
    Landing,
    LandingFall,
    LandingHero,
    LandingHeroFall,
    Backflip,
    BenchPress,
    Boxing1,
    Boxing2,
    Boxing3,
    Dumbbell1,
    Dumbbell2,
    HighKnees,
    KongfuIronHead,
    KongfuKick,
    KongfuPunch,
    Meditating1,
    Meditating2,
    PushUps,
    ReadingBook,
    StarJumps1,
    StarJumps2,
    UsingIPad,
    WeightLifting,
    AimCrutch,
    AimHammer,
    AimPistol,
    AimRepair,
    AimRifle,
    AimSword,
    AimUnarmedAsian,
    AimUnarmedWestern,
    RepairRoom,
    Victory,
    Defeat,
    DefeatInjury,
    LevelUp,
    Dead,
    Dodge,
    DodgeCartwheel,
    DressFemale,
    DressMale,
    Crawl,
    SaluteStart,
    SaluteHold,
    SaluteEnd,
    EyesBlinking,
    Dragging,
    Working
};
std::string_view AnimationOf(CharacterState state);
CharacterState GetRandomAnimation(std::span<const CharacterState> states);

// A kind of movement; which one it is depends on the weapon in the figure's hands.
enum class StateAnimationType { Idle = 1, Walk, Run, Attacking, Holster, Aiming };

struct CharacterAnimationConfig {
    bool AnimationLoop = true;
    int TrackIndex = 0;          // 0 moves the body; 1 lies over it, as the blinking of eyes
    float AnimationEndTime = 0;  // longer than the movement itself: the last pose is held
    std::function<void()> OnStart, OnEnd, OnComplete;
    std::function<void(std::string_view)> OnEvent;
};

// A person in a scene: one of the crew, a stranger, a figure in a menu. It stands on the floor of its room, turns, and
// moves as it is told; its looks are put together from its traits.
class CharacterEntityBase : public GameEntity {
public:
    // ---- Of the template ----
    Engine::Handle<Engine::Object> characterContainer;  // the skeleton stands in it
    Engine::Handle<Engine::Object> characterShadow;
    Engine::Handle<Engine::Object> overhead;  // bars and signs, just above whatever they wear

    void InitializeByCharacterData(std::shared_ptr<SharedModel::Character> character, ShipBaseEntity* ship = nullptr,
                                   RoomEntity* room = nullptr);

    const std::shared_ptr<SharedModel::Character>& CharacterModel() const { return _characterModel; }
    ShipBaseEntity* TargetShipBaseEntity() const { return _targetShipEntity.TryGet(); }
    RoomEntity* TargetRoomEntity() const { return _targetRoomEntity.TryGet(); }
    void SetTargetRoomEntity(RoomEntity* room);  // the rooms keep lists of who is in them
    SharedModel::RoomLayout* TargetRoomLayout() const;
    SharedModel::CharacterLayout* CharacterLayout() const;
    bool IsOnboard() const { return CharacterLayout(); }
    Orvane2::CharacterAtlasController* CharacterAtlasController() const { return _atlas.TryGet(); }

    // ---- Its place ----
    void SetPosition(Engine::Vector3 position) override;
    float Width() const override { return 35; }
    float Height() const override { return 35; }
    int currentGridPosition = -1;                                  // the column of its room in which it stands
    virtual void SetToAvailableGridPosition(bool doNotRandomize);  // a free one of its room
    virtual void UpdateOriginalTargetPosition(bool doNotRandomize, bool interactable, bool wander);
    bool IsFacingLeft() const { return _isFacingLeft; }
    virtual void UpdateCharacterFacing(bool facingLeft);

    // ---- Its movements ----
    virtual void UpdateState(CharacterState state, const CharacterAnimationConfig& config = {});
    virtual void AddQueueAnimation(CharacterState state, const CharacterAnimationConfig& config = {});
    virtual void UpdateCharacterAnimation(StateAnimationType type, const CharacterAnimationConfig& config = {});
    virtual void AddCharacterAnimation(StateAnimationType type, const CharacterAnimationConfig& config = {});
    virtual void StopAnimation(int track);
    virtual void StopAllAnimations() { StopAnimation(0), StopAnimation(1); }
    bool GetPlayingAnimation(CharacterState state, int track) const;
    bool GetPlayingWeaponAnimation(StateAnimationType type) const;
    CharacterState GetWeaponAnimationState(StateAnimationType type, std::optional<int> weaponTraitId) const;
    void PlayCharacterDeathAnimation();
    void RemoveDeathOverrideTraits();

    // ---- Its record and looks ----
    virtual void UpdateCharacterModel(const std::shared_ptr<SharedModel::Character>& character);  // the same person
    void RefreshCharacterWithNewData(std::shared_ptr<SharedModel::Character> character);          // anybody
    void ShowLook();  // as the record says now
    virtual void EnableSelectionHighlight(bool) {}
    virtual void EnableWanderAround(bool) {}
    virtual void UpdateCharacterHp() {}  // its room has oxygen now, or none any more

    COMPONENT

    // ---- Named, but read by nobody ----
    CharacterState GetCurrentState() const { return _currentState; }
    void UpdateCharacterTrait(SharedModel::CharacterTraitType type, std::optional<int> traitId);

protected:
    virtual void LoadCharacter();          // its skeleton, dressed and idle
    virtual void InitCharacterAnimator();  // what it does at first
    virtual std::string_view FigureTemplate() const { return "Characters/Figure"; }
    virtual std::string_view MovementFor(CharacterState state) const { return AnimationOf(state); }

    void MoveOverhead();

    std::shared_ptr<SharedModel::Character> _characterModel;
    Engine::Handle<ShipBaseEntity> _targetShipEntity;
    Engine::Handle<RoomEntity> _targetRoomEntity;
    Engine::Handle<Orvane2::CharacterAtlasController> _atlas;
    CharacterState _currentState = CharacterState::IdleNoWeapon;
    bool _isFacingLeft = false;
};

}  // namespace Orvane2
