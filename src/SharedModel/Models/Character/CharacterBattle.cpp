#include <algorithm>
#include <unordered_map>

#include "Core/DecimalSign.h"
#include "Core/Format.h"
#include "Core/Numbers.h"
#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/GroundBattleLogic/GroundBattlePlayer.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {
namespace {

constexpr double Cell = Constant::WIDTH_PIXELS, HalfCell = Cell / 2;

int AfterResistance(double rawDamage, double resistance) {
    return Core::ConvertDoubleToInt(rawDamage * (1 - resistance));
}

}  // namespace

void CharacterBattle::ForgetOutsideBattle() const {
    const GamePlayerBase* side = Self().Side();
    if (side && side == _keptFor) return;
    _keptFor = side;
    _currentStatus.reset();
    _numbers.reset();
    _inGameWeaponDesign.reset();
}

CharacterStatus& CharacterBattle::CurrentStatus() const {
    ForgetOutsideBattle();
    const Character& character = Self();
    if (_currentStatus) return *_currentStatus;
    // At home, too, people have the health that their equipment gives them: so they come into battle.
    const std::shared_ptr<SharedModel::Ship> home = character.Side() ? nullptr : character.Ship();
    return _currentStatus.emplace(character, character.GamePlayer ? character.GamePlayer->Ship() : home.get());
}

CharacterStatus CharacterBattle::CalculateCharacterStatus(const SharedModel::Ship* ship) const {
    return CharacterStatus(Self(), ship);
}
CharacterStatus CharacterBattle::CalculateDefaultCharacterStatus() const { return CharacterStatus(Self()); }

const CharacterBattle::BattleNumbers& CharacterBattle::Numbers() const {
    ForgetOutsideBattle();
    if (_numbers) return *_numbers;
    const CharacterStatus& status = CurrentStatus();
    const auto hundredths = [](double value) { return Core::ConvertDoubleToInt(value * 100); };
    return _numbers.emplace(BattleNumbers{
        .Hp = status.CalculatedHealthRaw(),
        .Pilot = status.CalculatedPilotRaw(),
        .Accuracy = status.CalculatedAccuracyRaw(),
        .Luck = status.CalculatedLuckRaw(),
        .Dodge = status.CalculatedDodgeRaw(),
        .Weapon = status.CalculatedWeaponRaw(),
        .Science = status.CalculatedScienceRaw(),
        .FireResistance = status.CalculatedFireResistanceRaw(),
        .BiologicalDamageResistance = status.CalculatedBiologicalDamageResistanceRaw(),
        .EMPResistance = status.CalculatedEMPResistanceRaw(),
        .FreezeResistance = status.CalculatedColdResistanceRaw(),
        .Engineering = hundredths(status.CalculatedEngineeringRaw()),
        .PhysicalDamage = hundredths(status.CalculatedPhysicalDamageRaw()),
        .FireDamage = hundredths(status.CalculatedFireDamageRaw()),
        .FreezeDamage = hundredths(status.CalculatedFreezeDamageRaw()),
        .EmpDamage = hundredths(status.CalculatedEmpDamageRaw()),
        // The one number that is cut instead of rounded.
        .BioDamage = Core::ToInt32(Core::RoundAway(status.CalculatedBioDamageRaw() * 100, 10)),
    });
}

double CharacterBattle::BattleCharacterWalkSpeed() const {
    return Freeze > 0 ? Core::RoundDouble(RawWalkSpeed() / 3, 3) : RawWalkSpeed();
}
double CharacterBattle::BattleCharacterRunSpeed() const {
    return Freeze > 0 ? Core::RoundDouble(RawRunSpeed() / 3, 3) : RawRunSpeed();
}

int CharacterBattle::CalculateFireDamage(double rawDamage) const {
    return AfterResistance(rawDamage, FireResistance());
}
int CharacterBattle::CalculateBiologicalDamage(double rawDamage) const {
    return AfterResistance(rawDamage, BiologicalDamageResistance());
}
int CharacterBattle::CalculateFreezeDamage(double rawDamage) const {
    return AfterResistance(rawDamage, FreezeResistance());
}
int CharacterBattle::CalculateEMPDamage(double rawDamage) const { return AfterResistance(rawDamage, EMPResistance()); }

void CharacterBattle::ResetAttackOrRepairFrame(const GameStateBase& state, int adjustFrame) {
    if (state.FrameNumber < FrameToAction) return;
    switch (CharacterMovementStatus) {
        case SharedModel::CharacterMovementStatus::Stand:
        case SharedModel::CharacterMovementStatus::WorkInOwnRoom:
        case SharedModel::CharacterMovementStatus::AttackEnemyRoom:
        case SharedModel::CharacterMovementStatus::AttackEnemyCharacter: return ResetAttackFrame(state, adjustFrame);
        case SharedModel::CharacterMovementStatus::DefusedEnemyItem: return ResetDefuseFrame(state, adjustFrame);
        case SharedModel::CharacterMovementStatus::RepairYourRoom: return ResetRepairFrame(state, adjustFrame);
        case SharedModel::CharacterMovementStatus::FightingFire: return ResetFightFireFrame(state, adjustFrame);
        default: return;
    }
}

void CharacterBattle::ResetAttackFrame(const GameStateBase& state, int adjustFrame) {
    const CharacterStatus& status = CurrentStatus();
    if (IsAttackFrame && status.Volley > 0) FrameToAction = state.FrameNumber + status.VolleyDelay;
    else PlanAction(state, adjustFrame, status.AttackReload, status.AttackHalfReload());
}
void CharacterBattle::ResetDefuseFrame(const GameStateBase& state, int adjustFrame) {
    PlanAction(state, adjustFrame, CurrentStatus().DefuseReload(), CurrentStatus().DefuseHalfReload());
}
void CharacterBattle::ResetRepairFrame(const GameStateBase& state, int adjustFrame) {
    PlanAction(state, adjustFrame, CurrentStatus().RepairReload(), CurrentStatus().RepairHalfReload());
}
void CharacterBattle::ResetFightFireFrame(const GameStateBase& state, int adjustFrame) {
    const int reload = CurrentStatus().FightFireReload();
    PlanAction(state, adjustFrame, reload, reload);
}

// Bloodlust halves the reload while it lasts that long.
void CharacterBattle::PlanAction(const GameStateBase& state, int adjustFrame, int reload, int halfReload) {
    ThisActionReloadFrame = state.FrameNumber;
    FrameToAction = adjustFrame + (BloodlustFrame < halfReload ? reload : halfReload) + state.FrameNumber;
}

bool CharacterBattle::CanTakeAction() const {
    return Emp <= 0 && FreezeFrame < 1 && Self().AvailableDate < Self().Now();
}

bool CharacterBattle::IsIdle() const {
    return CharacterMovementStatus == SharedModel::CharacterMovementStatus::Stand ||
           CharacterMovementStatus == SharedModel::CharacterMovementStatus::WorkInOwnRoom;
}

void CharacterBattle::SetTargetRoomId(int roomId) {
    if (roomId == _targetRoomId) return;
    Path.clear();
    const GamePlayer* side = Self().GamePlayer;
    if (Room* teleport = side && side->Ship() ? side->Ship()->TeleportRoom : nullptr)
        std::erase(teleport->BackUsingTeleportCharacters, &Self());
    _targetRoomId = roomId;
}

int CharacterBattle::AbilityLevel() const { return std::clamp(Self().Stars / 2, 0, 3); }

int CharacterBattle::CoolDownFrame() const {
    const int level = AbilityLevel();
    return level == 3 ? 2400 : level == 2 ? 3600 : 40000;
}

bool CharacterBattle::CanUseSpecialPower(int frame) const {
    return AbilityLevel() > 0 && frame >= FrameCharacterUsedAbility + CoolDownFrame();
}

std::optional<AbilityKey> CharacterBattle::ReadyPower(int frame) const {
    const AbilityDesign* const ability = GetCharacterAbility();
    if (!ability || Self().AvailableDate > Self().Now() || !CanUseSpecialPower(frame)) return {};
    return ability->Power();
}

bool CharacterBattle::IsWherePowersWork() const {
    const Room* const room = CurrentGridRoom;
    return room && room->Id == TargetRoomId() && room->DisableCount < 1 &&
           (room->ProtectRoomFrame < 1 || room->ShipId == Self().ShipId);
}

const AbilityDesign* CharacterBattle::GetCharacterAbility() const {
    const std::optional<int> abilityDesignId = Self().Design().AbilityDesignId;
    return abilityDesignId ? AbilityDesign::FindById(*abilityDesignId) : nullptr;
}

int CharacterBattle::AbilityValue() const {
    const AbilityDesign* ability = GetCharacterAbility();
    if (!ability) return 0;
    if (ability->Key == "PHASE_SHIFT") return ability->Argument;
    // The points with which each ability grows.
    static const std::unordered_map<std::string_view, int (CharacterStatus::*)() const> points{
        {"FIRST_AID", &CharacterStatus::SciencePoint},         {"HEALING_RAIN", &CharacterStatus::SciencePoint},
        {"POISON_GAS", &CharacterStatus::SciencePoint},        {"ULTRA_DISMANTLE", &CharacterStatus::EngineeringPoint},
        {"URGENT_REPAIR", &CharacterStatus::EngineeringPoint}, {"RUSH_COMMAND", &CharacterStatus::PilotPoint},
        {"CRITICAL_ATTACK", &CharacterStatus::DamagePoint},    {"CRYO_BLAST", &CharacterStatus::WeaponPoint},
        {"SYSTEM_HACK", &CharacterStatus::SciencePoint},       {"ARSON", &CharacterStatus::WeaponPoint},
        {"BLAZE_WALK", &CharacterStatus::EngineeringPoint},    {"STASIS_SHIELD", &CharacterStatus::EngineeringPoint},
        {"BLOODLUST", &CharacterStatus::DamagePoint},
    };
    const auto found = points.find(ability->Key);
    if (found == points.end()) return 0;
    return (CurrentStatus().*found->second)() * ability->Argument * (100 + Self().AbilityImprovement) / 100;
}

double CharacterBattle::XCoordinateShipRelative() const {
    const bool isInRoom = CurrentGridRoom && CurrentGridRoom->RoomLayout;
    return X + (isInRoom ? CurrentGridRoom->RoomLayout->Column : XInGrid) * Constant::WIDTH_PIXELS;
}

double CharacterBattle::YCoordinateShipRelative() const {
    const std::optional<Point> corner = CurrentGridRoom ? CurrentGridRoom->TopLeftPointShipRelative() : std::nullopt;
    return corner ? corner->Y - CurrentGridRoom->Design().RoomHeight() + HalfCell + Y : -1;
}

const ItemDesign* CharacterBattle::InGameWeaponDesign() const {
    ForgetOutsideBattle();
    if (_inGameWeaponDesign) return *_inGameWeaponDesign;
    const Character& character = Self();
    _inGameWeaponDesign = nullptr;
    if (character.CharacterLayout)
        for (const Item* item : character.Items) {
            const ItemDesign* design = item->ItemDesign();
            if (!design || design->ItemSubType != ItemSubType::EquipmentWeapon) continue;
            _inGameWeaponDesign = design;
            break;
        }
    return *_inGameWeaponDesign;
}

WeaponTargetPreferenceType CharacterBattle::TargetPreference() const {
    return OrBlank(InGameWeaponDesign()).WeaponTargetPreferenceType;
}
WeaponDamageRangeType CharacterBattle::WeaponDamageRangeType() const {
    return OrBlank(InGameWeaponDesign()).WeaponDamageRangeType;
}

std::shared_ptr<Character> CharacterBattle::GenerateGroundBattleCharacter(const Character& character, int positionIndex,
                                                                          std::vector<AILayout> aiLayouts) {
    auto copy = std::make_shared<Character>();
    copy->CopyFrom(&character);
    copy->GroundBattleAiLayouts = std::move(aiLayouts);
    copy->GroundBattlePositionIndex = positionIndex;
    return copy;
}

std::string CharacterBattle::ToLogName() const {
    const Character& character = Self();
    const Text& name = character.Design().CharacterDesignName;
    if (character.GamePlayer)
        return Core::FormatText("[{0}]{1}-{2}-HP:{3}-Room:{4}", character.GamePlayer->UserName(), character.Id, name,
                                character.BattleCharacterHp, CurrentGridRoom ? CurrentGridRoom->RoomName() : Text());
    if (!character.GroundBattlePlayer) return "";
    const std::optional<int> position = character.GroundBattlePositionIndex;
    return Core::FormatText("[{0}]{1}-{2}-HP:{3}-Pos:{4}", character.GroundBattlePlayer->UserName(), character.Id, name,
                            character.BattleCharacterHp, position ? std::to_string(*position) : "");
}

std::string CharacterBattle::GetBattleHpText(float& fraction) const {
    const int hp = std::max<int>(Self().BattleCharacterHp, 0);
    fraction = hp > 0 ? static_cast<float>(std::min(hp / (Hp() * 100), 1.0)) : 0;
    return std::to_string(hp / 100) + Core::DecimalSign + std::to_string(hp / 10 % 10);
}

bool CharacterBattle::UpdateProgress(bool inOxygenRoom) {
    Character& character = Self();
    const DateTime now = character.ServerNow();
    constexpr double longest = 86400;  // nobody lives longer without air, and nobody needs longer to recover
    const double fullHp = Hp(), seconds = std::min((now - character.UpdatedAt).Absolute().TotalSeconds(), longest);
    character.UpdatedAt = now;
    if (inOxygenRoom && std::abs(character.CurrentHp - fullHp) < 0.001) return false;

    if (inOxygenRoom) character.CurrentHp += seconds * Constant::CHARACTER_RECOVERY_PER_SECOND;
    else character.CurrentHp = std::max(character.CurrentHp - CalculateBiologicalDamage(seconds * 100) / 100.0, 0.0);
    character.CurrentHp = std::min(character.CurrentHp, fullHp);
    return true;
}

// ---- Named, but read by nobody ----

bool CharacterBattle::IsOnLeftEdgeOfCurrentRoom() const {
    return Self().BattleCharacterHp > 0 && CurrentGridRoom && X < HalfCell;
}

bool CharacterBattle::IsOnRightEdgeOfCurrentRoom() const {
    return Self().BattleCharacterHp > 0 && CurrentGridRoom && X > CurrentGridRoom->Design().RoomWidth() - HalfCell;
}

bool CharacterBattle::IsOnOpponentShip() const {
    const GamePlayer* side = Self().GamePlayer;
    return side && side->Ship() && _targetRoomId == side->Ship()->Id;
}

double CharacterBattle::XCoordinate() const { return CurrentGridRoom ? CurrentGridRoom->TopLeftX() + X : -1; }

double CharacterBattle::YCoordinate() const {
    if (!CurrentGridRoom) return -1;
    return CurrentGridRoom->TopLeftY() - CurrentGridRoom->Design().RoomHeight() + HalfCell + Y;
}

std::optional<int> CharacterBattle::GroundBattlePosition() const {
    const Character& character = Self();
    if (!character.GroundBattlePositionIndex || !character.GroundBattlePlayer) return {};
    return character.GroundBattlePlayer->AvailableGBPositions().at(
        static_cast<size_t>(*character.GroundBattlePositionIndex));
}

}  // namespace SharedModel
