#pragma once
#include "SharedModel/Models/Battle.h"

namespace SharedModel {

enum class AbilityKey : int;

// What both ships of a finished battle did and suffered. Objectives of missions and achievements ask for it by key
// words. Hit points and damage count hundredths, durations count frames.
struct BattleReport {
    struct RoomReport {
        int roomType = 0, roomCategory = 0;
        double damageHp = 0, repairedHp = 0;
        bool isDestroyed = false;
        int empDuration = 0;
        int missilesUsed = 0, craftsUsed = 0, androidsUsed = 0;
        int activations = 0;
        RECORD
    };
    struct CharacterReport {
        bool isDead = false;
        int teleports = 0;
        double damageHp = 0, healedHp = 0;
        int collectionDesignId = 0;
        bool isInActiveCollection = false;
        AbilityKey abilityKey{};
        bool abilityTriggered = false;
        bool isAndroid = false;
        RECORD
    };
    struct ModuleReport {
        bool isDestroyed = false;
        double damageHp = 0;
        RECORD
    };
    struct CraftReport {
        double damageHp = 0;
        bool isDestroyed = false;
        int attacks = 0;
        RECORD
    };
    struct ShipReport {
        int shipId = 0;
        OrderedMap<int, RoomReport> roomReports;
        OrderedMap<int, CharacterReport> characterReports;
        OrderedMap<std::string, ModuleReport> moduleReports;
        OrderedMap<int, CraftReport> craftReports;
        int cloakCount = 0;
        double shieldDamage = 0, hullDamage = 0;
        double currentShipHp = 0, maxShipHp = 0;
        int totalStartingCrews = 0;
        int missileDodges = 0;
        int manualCommandCount = 0;
        RECORD
    };
    // Whose report a query reads; without a context it is the defending ship's.
    enum class ReportContext { None, AttackingShip, DefendingShip };

    std::shared_ptr<ShipReport> attackingShipReport, defendingShipReport;
    OutcomeType battleOutcome = OutcomeType::Playing;
    int lastFrame = 0;
    OrderedMap<std::string, int64_t> winItems, loseItems;  // by the item design's key

    // The ship's report for the context; an empty one where there is none.
    const ShipReport& ReportForContext(ReportContext context) const;

    // Amounts and counts by an id given as text: no id gives 0, and a word counts as id 0.
    int64_t GetItemsWonOfItemDesign(const Text& itemDesignKey) const;
    int64_t GetItemsLostOfItemDesign(const Text& itemDesignKey) const;
    int64_t RoomsOfType(const Text& roomType, ReportContext context) const;
    int64_t DestroyedRoomsOfType(const Text& roomType, ReportContext context) const;
    int64_t RoomsOfCategory(const Text& roomCategory, ReportContext context) const;
    int64_t DestroyedRoomsOfCategory(const Text& roomCategory, ReportContext context) const;
    int64_t RoomActivationsOfType(const Text& roomType, ReportContext context) const;
    int64_t CrewActivationsOfAbilityType(const Text& abilityKey, ReportContext context, bool isAndroid) const;
    // Id 0 counts every collection.
    int64_t ActiveCrewCollection(const Text& collectionDesignId, ReportContext context) const;

    // Whole hit points and seconds are rounded up.
    int64_t CloakCount(ReportContext context) const { return ReportForContext(context).cloakCount; }
    int64_t RepairedRoomHp(ReportContext context) const;
    int64_t TeleportedCrew(ReportContext context, bool isAndroid) const;
    int64_t CrewDeaths(ReportContext context, bool isAndroid) const;
    int64_t HealedCrewHp(ReportContext context, bool isAndroid) const;
    int64_t CrewDamage(ReportContext context, bool isAndroid) const;
    int64_t ModulesDamage(ReportContext context) const;
    int64_t ModulesDestroyed(ReportContext context) const;
    int64_t CraftsDestroyed(ReportContext context) const;
    int64_t CraftAttacks(ReportContext context) const;
    int64_t ShieldDamage(ReportContext context) const;
    int64_t HullDamage(ReportContext context) const;
    int64_t SystemDamage(ReportContext context) const;
    int64_t CraftDamage(ReportContext context) const;
    int64_t EMPDuration(ReportContext context) const;
    int64_t ShipHPPercentage(ReportContext context) const;
    int64_t ShipHPAbsolute(ReportContext context) const;
    int64_t MissilesUsed(ReportContext context) const;
    int64_t CraftsUsed(ReportContext context) const;
    int64_t AndroidsUsed(ReportContext context) const;
    int64_t MissileDodges(ReportContext context) const { return ReportForContext(context).missileDodges; }
    int64_t StartingCrews(ReportContext context) const { return ReportForContext(context).totalStartingCrews; }
    // The same for every context.
    int64_t BattleOutcome() const { return static_cast<int>(battleOutcome); }
    int64_t BattleTime() const { return lastFrame / Battle::FramesPerSecond; }
    int64_t ManualCommandCount() const { return ReportForContext(ReportContext::AttackingShip).manualCommandCount; }

    RECORD

    // ---- Named, but read by nobody ----
    // Null where there is none. An id of neither ship asks the defending one.
    const ShipReport* GetShipReport(int shipId) const;
    const RoomReport* GetRoomReport(int shipId, int roomId) const;
    const CharacterReport* GetCharacterReport(int shipId, int characterId) const;
    const CraftReport* GetCraftReport(int shipId, int craftId) const;
    // The value of an expression over the queries; a condition gives 1 or 0.
    double Eval(std::string_view expression) const;
    int EvalInt(std::string_view expression) const;
};

}  // namespace SharedModel
