#include "SharedModel/Models/BattleReport.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/Helpers/ExpressionHelper.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"

namespace SharedModel {

DESCRIBE(BattleReport::RoomReport)
    MEMBER(activations, Key("j"))
    MEMBER(androidsUsed, Key("i"))
    MEMBER(craftsUsed, Key("h"))
    MEMBER(damageHp, Key("c"))
    MEMBER(empDuration, Key("f"))
    MEMBER(isDestroyed, Key("e"))
    MEMBER(missilesUsed, Key("g"))
    MEMBER(repairedHp, Key("d"))
    MEMBER(roomCategory, Key("b"))
    MEMBER(roomType, Key("a"))
END

DESCRIBE(BattleReport::CharacterReport)
    MEMBER(abilityKey, Key("g"))
    MEMBER(abilityTriggered, Key("h"))
    MEMBER(collectionDesignId, Key("e"))
    MEMBER(damageHp, Key("c"))
    MEMBER(healedHp, Key("d"))
    MEMBER(isAndroid, Key("i"))
    MEMBER(isDead, Key("a"))
    MEMBER(isInActiveCollection, Key("f"))
    MEMBER(teleports, Key("b"))
END

DESCRIBE(BattleReport::ModuleReport)
    MEMBER(damageHp, Key("b"))
    MEMBER(isDestroyed, Key("a"))
END

DESCRIBE(BattleReport::CraftReport)
    MEMBER(attacks, Key("c"))
    MEMBER(damageHp, Key("a"))
    MEMBER(isDestroyed, Key("b"))
END

DESCRIBE(BattleReport::ShipReport)
    MEMBER(characterReports, Key("b"))
    MEMBER(cloakCount, Key("e"))
    MEMBER(craftReports, Key("d"))
    MEMBER(currentShipHp, Key("h"))
    MEMBER(hullDamage, Key("g"))
    MEMBER(manualCommandCount, Key("l"))
    MEMBER(maxShipHp, Key("i"))
    MEMBER(missileDodges, Key("k"))
    MEMBER(moduleReports, Key("c"))
    MEMBER(roomReports, Key("a"))
    MEMBER(shieldDamage, Key("f"))
    MEMBER(shipId)
    MEMBER(totalStartingCrews, Key("j"))
END

DESCRIBE(BattleReport)
    MEMBER(attackingShipReport, Key("a"))
    MEMBER(battleOutcome, Key("e"))
    MEMBER(defendingShipReport, Key("b"))
    MEMBER(lastFrame, Key("f"))
    MEMBER(loseItems, Key("d"), OmitDefault)
    MEMBER(winItems, Key("c"), OmitDefault)
END

// The sum of a member, or of what a function makes of an entry, over a map of reports.
template <class Reports, class Value>
static auto Sum(const Reports& reports, Value value) {
    using Number = std::remove_cvref_t<std::invoke_result_t<Value, const decltype(reports.begin()->second)&>>;
    std::conditional_t<std::is_same_v<Number, double>, double, int64_t> sum = 0;
    for (const auto& [key, report] : reports) sum += std::invoke(value, report);
    return sum;
}

static int64_t WholePoints(double hundredths) { return Core::CeilToInt(hundredths / 100); }
static int ParseId(const Text& id) { return Core::TryParseInt(id).value_or(0); }

const BattleReport::ShipReport& BattleReport::ReportForContext(ReportContext context) const {
    static const ShipReport nothing;
    const auto& report = context == ReportContext::AttackingShip ? attackingShipReport : defendingShipReport;
    return report ? *report : nothing;
}

static BattleReport::ReportContext SideOf(const BattleReport& report, int shipId) {
    const bool attacks = report.attackingShipReport && report.attackingShipReport->shipId == shipId;
    return attacks ? BattleReport::ReportContext::AttackingShip : BattleReport::ReportContext::DefendingShip;
}

int64_t BattleReport::GetItemsWonOfItemDesign(const Text& itemDesignKey) const {
    return itemDesignKey.IsNull() ? 0 : winItems.Get(itemDesignKey.Value());
}

int64_t BattleReport::GetItemsLostOfItemDesign(const Text& itemDesignKey) const {
    return itemDesignKey.IsNull() ? 0 : loseItems.Get(itemDesignKey.Value());
}

// The rooms whose type or category has the id.
static int64_t CountRooms(const BattleReport::ShipReport& ship, const Text& id, int BattleReport::RoomReport::* member,
                          bool onlyDestroyed) {
    if (id.IsNull()) return 0;
    return Sum(ship.roomReports, [&, wanted = ParseId(id)](const BattleReport::RoomReport& room) {
        return room.*member == wanted && (room.isDestroyed || !onlyDestroyed);
    });
}

int64_t BattleReport::RoomsOfType(const Text& roomType, ReportContext context) const {
    return CountRooms(ReportForContext(context), roomType, &RoomReport::roomType, false);
}

int64_t BattleReport::DestroyedRoomsOfType(const Text& roomType, ReportContext context) const {
    return CountRooms(ReportForContext(context), roomType, &RoomReport::roomType, true);
}

int64_t BattleReport::RoomsOfCategory(const Text& roomCategory, ReportContext context) const {
    return CountRooms(ReportForContext(context), roomCategory, &RoomReport::roomCategory, false);
}

int64_t BattleReport::DestroyedRoomsOfCategory(const Text& roomCategory, ReportContext context) const {
    return CountRooms(ReportForContext(context), roomCategory, &RoomReport::roomCategory, true);
}

int64_t BattleReport::RoomActivationsOfType(const Text& roomType, ReportContext context) const {
    if (roomType.IsNull()) return 0;
    return Sum(ReportForContext(context).roomReports, [type = ParseId(roomType)](const RoomReport& room) {
        return room.roomType == type ? room.activations : 0;
    });
}

int64_t BattleReport::CrewActivationsOfAbilityType(const Text& abilityKey, ReportContext context,
                                                   bool isAndroid) const {
    if (abilityKey.IsNull()) return 0;
    return Sum(ReportForContext(context).characterReports,
               [isAndroid, key = AbilityKey{ParseId(abilityKey)}](const CharacterReport& character) {
                   return character.abilityKey == key && character.abilityTriggered && character.isAndroid == isAndroid;
               });
}

int64_t BattleReport::ActiveCrewCollection(const Text& collectionDesignId, ReportContext context) const {
    const int wanted = ParseId(collectionDesignId);
    std::set<int> active;
    for (const auto& [id, character] : ReportForContext(context).characterReports)
        if (character.isInActiveCollection && (wanted == 0 || character.collectionDesignId == wanted))
            active.insert(character.collectionDesignId);
    return static_cast<int64_t>(active.size());
}

// The sum of a member over the crew, or over the androids.
template <class Value>
static auto SumOfCrew(const BattleReport::ShipReport& ship, bool isAndroid, Value value) {
    return Sum(ship.characterReports, [&](const BattleReport::CharacterReport& character) {
        return character.isAndroid == isAndroid ? character.*value : 0;
    });
}

int64_t BattleReport::TeleportedCrew(ReportContext context, bool isAndroid) const {
    return SumOfCrew(ReportForContext(context), isAndroid, &CharacterReport::teleports);
}

int64_t BattleReport::CrewDeaths(ReportContext context, bool isAndroid) const {
    return SumOfCrew(ReportForContext(context), isAndroid, &CharacterReport::isDead);
}

int64_t BattleReport::HealedCrewHp(ReportContext context, bool isAndroid) const {
    return WholePoints(SumOfCrew(ReportForContext(context), isAndroid, &CharacterReport::healedHp));
}

int64_t BattleReport::CrewDamage(ReportContext context, bool isAndroid) const {
    return WholePoints(SumOfCrew(ReportForContext(context), isAndroid, &CharacterReport::damageHp));
}

int64_t BattleReport::RepairedRoomHp(ReportContext context) const {
    return WholePoints(Sum(ReportForContext(context).roomReports, &RoomReport::repairedHp));
}

int64_t BattleReport::ModulesDamage(ReportContext context) const {
    return WholePoints(Sum(ReportForContext(context).moduleReports, &ModuleReport::damageHp));
}

int64_t BattleReport::ModulesDestroyed(ReportContext context) const {
    return Sum(ReportForContext(context).moduleReports, &ModuleReport::isDestroyed);
}

int64_t BattleReport::CraftsDestroyed(ReportContext context) const {
    return Sum(ReportForContext(context).craftReports, &CraftReport::isDestroyed);
}

int64_t BattleReport::CraftAttacks(ReportContext context) const {
    return Sum(ReportForContext(context).craftReports, &CraftReport::attacks);
}

int64_t BattleReport::CraftDamage(ReportContext context) const {
    return WholePoints(Sum(ReportForContext(context).craftReports, &CraftReport::damageHp));
}

int64_t BattleReport::ShieldDamage(ReportContext context) const {
    return WholePoints(ReportForContext(context).shieldDamage);
}

int64_t BattleReport::HullDamage(ReportContext context) const {
    return WholePoints(ReportForContext(context).hullDamage);
}

int64_t BattleReport::SystemDamage(ReportContext context) const {
    return WholePoints(Sum(ReportForContext(context).roomReports, &RoomReport::damageHp));
}

int64_t BattleReport::EMPDuration(ReportContext context) const {
    const int64_t frames = Sum(ReportForContext(context).roomReports, &RoomReport::empDuration);
    return Core::CeilToInt(static_cast<double>(frames) / Battle::FramesPerSecond);
}

int64_t BattleReport::ShipHPPercentage(ReportContext context) const {
    const ShipReport& ship = ReportForContext(context);
    if (ship.maxShipHp == 0) return 0;
    return std::min(100, Core::CeilToInt(ship.currentShipHp / ship.maxShipHp * 100));
}

int64_t BattleReport::ShipHPAbsolute(ReportContext context) const {
    return WholePoints(ReportForContext(context).currentShipHp);
}

int64_t BattleReport::MissilesUsed(ReportContext context) const {
    return Sum(ReportForContext(context).roomReports, &RoomReport::missilesUsed);
}

int64_t BattleReport::CraftsUsed(ReportContext context) const {
    return Sum(ReportForContext(context).roomReports, &RoomReport::craftsUsed);
}

int64_t BattleReport::AndroidsUsed(ReportContext context) const {
    return Sum(ReportForContext(context).roomReports, &RoomReport::androidsUsed);
}

// ---- Named, but read by nobody ----

const BattleReport::ShipReport* BattleReport::GetShipReport(int shipId) const {
    for (const auto& report : {attackingShipReport, defendingShipReport})
        if (report && report->shipId == shipId) return report.get();
    return nullptr;
}

const BattleReport::RoomReport* BattleReport::GetRoomReport(int shipId, int roomId) const {
    return ReportForContext(SideOf(*this, shipId)).roomReports.Find(roomId);
}

const BattleReport::CharacterReport* BattleReport::GetCharacterReport(int shipId, int characterId) const {
    return ReportForContext(SideOf(*this, shipId)).characterReports.Find(characterId);
}

const BattleReport::CraftReport* BattleReport::GetCraftReport(int shipId, int craftId) const {
    return ReportForContext(SideOf(*this, shipId)).craftReports.Find(craftId);
}

double BattleReport::Eval(std::string_view expression) const {
    return ExpressionHelper::EvaluateBattleReport(expression, *this);
}

int BattleReport::EvalInt(std::string_view expression) const { return Core::CeilToInt(Eval(expression)); }

}  // namespace SharedModel
