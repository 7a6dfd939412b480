#pragma once

#include "SharedModel/AssetIdSet.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace SharedModel {

enum class GenderType : int;
struct CharacterDesign;
struct Character;
struct GamePlayer;
struct GamePlayerBase;
struct GroundBattlePlayer;
struct Item;
struct Ship;

// What is stored of a crew member, and its design.
struct CharacterRecord : BaseModel {
    int BattleCharacterHp = 0;  // in hundredths
    int CharacterDesignId = 0;
    Text CharacterName = "";
    int Level = 0;
    int Xp = 0;                              // never reset by a new level
    std::optional<DateTime> DeploymentDate;  // when it was lent to the fleet
    int ShipId = 0;                          // the ship on which it serves
    int OwnerShipId = 0;                     // the ship to which it belongs
    DateTime AvailableDate = Core::Clock::RecordTime();
    std::optional<int> TrainingDesignId;
    std::optional<DateTime> TrainingEndDate;
    // Points that training brought.
    int HpImprovement = 0, PilotImprovement = 0, RepairImprovement = 0, WeaponImprovement = 0, ScienceImprovement = 0,
        EngineImprovement = 0, AttackImprovement = 0, AbilityImprovement = 0, StaminaImprovement = 0;
    int Fatigue = 0;         // as the last training left it
    int Flags = 0;           // 2 marks the captain
    Text TrainingData = "";  // the steps of the running training, as a text of JSON
    std::shared_ptr<SharedModel::CharacterLookJson> CharacterLookJson;
    // The crew member's own points.
    int DamagePoint = 0, AccuracyPoint = 0, DodgePoint = 0, StaminaPoint = 0, HealthPoint = 0, LuckPoint = 0,
        FireResistancePoint = 0, BiologicalDamageResistancePoint = 0, EMPResistancePoint = 0, ColdResistancePoint = 0,
        EngineeringPoint = 0, WeaponPoint = 0, PilotPoint = 0, SciencePoint = 0;
    int StatPoints = 0;    // granted and not yet spent
    double CurrentHp = 0;  // on the home ship, as of UpdatedAt
    DateTime UpdatedAt = Core::Clock::RecordTime();
    int Stars = 0;
    Text OwnerUsername;
    // What the crew member wore and did when it last left the layout.
    std::shared_ptr<SharedModel::CharacterLayout> PreviousCharacterLayoutJson =
        std::make_shared<SharedModel::CharacterLayout>();
    std::optional<int> GroundBattlePositionIndex;
    std::optional<std::vector<AILayout>> GroundBattleAiLayouts;

    // Set by whoever sets up a battle.
    SharedModel::GamePlayer* GamePlayer = nullptr;
    SharedModel::GroundBattlePlayer* GroundBattlePlayer = nullptr;
    std::shared_ptr<SharedModel::CharacterLayout> CharacterLayout;
    std::vector<Item*> Items;  // what it wears

    const SharedModel::CharacterDesign* CharacterDesign() const { return CharacterDesign::FindById(CharacterDesignId); }
    // For rules: a blank design where there is none.
    const SharedModel::CharacterDesign& Design() const { return OrBlank(CharacterDesign()); }
    std::string FullName() const;
    SharedModel::GenderType GenderType() const;
    bool IsCaptain() const { return Flags / 2 % 2; }
    bool IsStarsMaxed() const;

    // The side for which it fights; null outside battles.
    const GamePlayerBase* Side() const;
    // The time that the crew member goes by: its battle's while it stands in one, else the device's or the server's.
    DateTime Now() const;
    DateTime ServerNow() const;
    bool IsAvailable() const;

    // Lending to the fleet; some of it needs the signed-in player.
    bool IsCharacterOwned() const { return ShipId == OwnerShipId; }
    TimeSpan DeploymentTimeLeft() const;
    bool DeploymentExpired() const;
    bool IsOwnedByPlayer() const;
    bool IsBorrowedCrew() const;
    bool IsOwnCrewDonatedToFleet() const;
    bool IsOwnCrewNotDonated() const;
    std::shared_ptr<SharedModel::Ship> Ship() const;
    bool IsOnboard(const SharedModel::Ship& ship) const;

    AssetIdSet GetPreloadAssetIdSet() const;

    // ---- Named, but read by nobody ----
    std::string CharacterFullNameWithLevel() const;
    bool CharacterAbilityReusable() const { return Stars > 3; }
    // Reads "design:level".
    static std::shared_ptr<Character> CharacterFromLegacyString(std::string_view text);
};

}  // namespace SharedModel
